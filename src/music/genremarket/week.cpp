// How all listening is split between the genres: what is heard, what is talked about, booms and slumps move it.
#include "progress/events/week.h"
#include "career/news.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "core/releases.h"
#include "core/scattered.h"
#include "music/era/dynamics.h"
#include "music/era/model.h"
#include "music/era/schema.h"
#include "music/era/store.h"
#include "music/era/strings.h"
#include "music/scene/catalog.h"
#include "music/scene/schema.h"
#include "music/songs/record.h"
#include "phone/vudevodoro/reads.h"
#include "phone/vudevodoro/schema.h"
#include "progress/sandbox/schema.h"

#include <cmath>
#include <numeric>

namespace game::genremarket {

namespace dynamics = game::era::dynamics;
namespace model = game::era::model;
namespace store = game::era::store;
using game::genres::indexOf;
using model::PerGenre;

namespace {

void tell(db::Connection& db, int who, StoredWeek date, const std::string& text,
          week::Weight weight = week::Weight::ROUTINE) {
    career::report(db, who, date.year, date.week, "era", text);
    week::notify(db, who, text, weight, "genremarket");
}

// How this week's hits are spread over the genres.
std::optional<model::Shares> hits(db::Connection& db, int who, StoredWeek date) {
    if (!db.has("heard_songs")) return {};
    model::Shares sums{};
    using game::scene::catalog::Kind;
    int since = date.abs() - 1 - game::scene::catalog::chart(Kind::SONGS).life; // older ones score no more
    auto scene = game::scene::schema::heard(db, who, Kind::SONGS);
    for (const game::scene::schema::Heard& song : *scene)
        if (int index = indexOf(song.genre); index >= 0 && song.t0 > since) sums[index] += double(song.score);
    std::unordered_map<int64_t, int64_t> heard;
    auto played = game::songs::played(db, who);
    for (const game::songs::Played& song : *played)
        if (song.released == releases::OUT) heard[song.id] = song.newStreams;
    auto genres = db.same<int64_t, std::string>("SELECT id, genre FROM item_genre WHERE kind = 'song'");
    model::Shares own{};
    for (const auto& [song, genre] : *genres)
        if (int index = indexOf(genre); index >= 0)
            if (auto found = heard.find(song); found != heard.end()) own[index] += double(found->second);
    for (size_t i = 0; i < sums.size(); i++) sums[i] += own[i];
    double total = std::accumulate(sums.begin(), sums.end(), 0.0);
    if (total <= 0) return {};
    for (double& sum : sums) sum /= total;
    return sums;
}

PerGenre<double> trends(db::Connection& db, int who) {
    PerGenre<double> factors;
    factors.fill(1);
    for (const auto& trend : events::trends(db, who))
        if (int index = indexOf(trend.genre); index >= 0 && trend.source != "era") factors[index] *= trend.mult;
    return factors;
}

// Ends the booms and slumps that are over, may begin one, and answers what those that run do to the market.
PerGenre<double> moveGenres(db::Connection& db, int who, StoredWeek date, const model::Shares& shares) {
    struct Row {
        int64_t id;
        std::string genre, kind;
        double strength;
        std::optional<int> startAbs, length, cause;
    };
    std::vector<dynamics::GenreMove> active;
    for (const Row& row : db.rows<Row>(
             "SELECT id, genre, kind, strength, startAbs, length, cause FROM genre_move WHERE who = ? ORDER BY id",
             who)) {
        dynamics::GenreMove move{row.id,
                                 row.genre,
                                 row.kind != "slump",
                                 row.strength,
                                 row.startAbs.value_or(date.abs()),
                                 row.length.value_or(20),
                                 row.cause.value_or(1)};
        if (dynamics::finished(move, date.abs()))
            db.exec("DELETE FROM genre_move WHERE id = ?", move.id);
        else
            active.push_back(std::move(move));
    }

    ChartRandom random = scattered(int64_t(who) * 7919 + int64_t(date.abs()) * 104729);
    if (auto move = dynamics::maybeStart(active, shares, random, date.abs())) {
        db.exec("INSERT INTO genre_move (who, id, genre, kind, strength, startAbs, length, cause) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?, ?)",
                who, move->genre, move->boom ? "boom" : "slump", decimals(move->strength, 4), move->startAbs,
                move->length, move->cause);
        tell(db, who, date,
             i18n::format(std::string(dynamics::headline(*move)), move->genre,
                          i18n::tr(std::string(dynamics::cause(*move)))));
        active.push_back(std::move(*move));
    }

    std::vector<dynamics::StyleWave> waves;
    if (vudevodoro::schema::enabled)
        db::transaction::attempt(db, "the upload platform's waves",
                                 [&] { waves = vudevodoro::reads::waves(db, who); });
    return dynamics::pulls(active, date.abs(), waves);
}

void moveMarket(db::Connection& db, int who, StoredWeek date) {
    auto shares = store::shares(db, who);
    if (!shares) return;
    std::string mode = sandbox::schema::market(db, who);
    if (mode == "frozen") return;

    model::StepInputs inputs;
    if (mode != "history" && db.has("genre_move")) {
        inputs.pulls = moveGenres(db, who, date, *shares);
        inputs.lively = true;
    }
    inputs.hits = hits(db, who, date);
    inputs.trends = trends(db, who);
    model::Shares next = model::step(*shares, model::yearFloat(date.year, date.week), inputs, chance());
    store::setShares(db, who, next);
    if (date.week % 4 == 1) store::addSnapshot(db, who, date.abs(), next);

    store::Leader leader = store::leader(next);
    // Two that are equally big change places every few weeks. That is told once.
    constexpr int QUIET_WEEKS = 24;
    if (leader.genre != store::leader(*shares).genre &&
        !db.row<int>(
            "SELECT 1 FROM news WHERE who = ? AND kind = 'era' AND year * 48 + week > ? AND headline LIKE ?", who,
            date.abs() - QUIET_WEEKS, "%" + std::string(game::era::strings::NEW_LEADER) + "%"))
        tell(db, who, date,
             std::string(leader.genre) + " " + game::era::strings::NEW_LEADER + " (" +
                 std::to_string(int(std::floor(leader.share * 100 + 0.5))) + "%)");
}

} // namespace

static void update(db::Connection& db, int who) {
    if (!game::era::schema::enabled) return;
    moveMarket(db, who, week::state::stored(db, who)); // the calendar has moved on already
}
static const week::pipeline::Part entry("week.genremarket.update", update);

} // namespace game::genremarket
