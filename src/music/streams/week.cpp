#include "music/streams/week.h"

#include "career/audience.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/batch.h"
#include "core/difficulty/profiles.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "music/analog/catalog.h"
#include "music/analog/week.h"
#include "music/listeners/history.h"
#include "music/listeners/lifecycle.h"
#include "music/songs/record.h"
#include "music/streams/album.h"
#include "music/streams/influence.h"
#include "music/streams/schema.h"
#include "music/streams/state.h"
#include "music/streams/strings.h"
#include "music/video/store.h"
#include "phone/following/growth.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace game::streams {

namespace lifecycle = game::listeners::lifecycle;
namespace audience = game::listeners::audience;
using audience::Kind;

namespace {

constexpr double ALBUM_UNITS = 7.0 / 3750; // for a stream
constexpr double FANS_BUYING = 0.06;       // an album in its first week

// Everything that the outside world does to this week's streams.
void outside(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    Model& model = *totals.model;
    audience::AudienceContext& context = model.context;
    context.popularity = state.popularity;
    context.social = double(state.igFollowers + state.twFollowers);
    context.week = state.week;
    context.quietWeeks = state::quietWeeks(model.items);
    Influence::world(db, who, state, totals);
    auto analog = analog::context(db, who, state, model.items);
    totals.analog = analog.has_value();
    if (!analog) return Influence::lifts(db, who, state, totals);
    context.social = analog->social;
    context.viralBoost = 0;
    context.boosts = std::move(analog->boosts);
}

bool play(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    auto listeners = state::listeners(db, who);
    if (!listeners) return false;
    auto model = std::make_shared<Model>();
    model->listeners = *listeners;
    model->before = listeners->fans;
    model->profile = &difficulty::profiles::get(state.level);
    model->items = state::items(db, who, state.week, state.year);
    totals.model = model;
    outside(db, who, state, totals);
    model->result = audience::step(model->listeners, model->items, model->context, *model->profile, chance());
    return true;
}

// Units go to albums that are out and for sale; songs also stand on mixtapes and on albums in preparation.
class Albums {
public:
    Albums(db::Connection& db, int who, WeekTotals& totals) : totals(totals) {
        for (int64_t id :
             db.rows<int64_t>("SELECT id FROM albums WHERE who = ? AND id > 1 AND released = 1 AND type != ?", who,
                              releases::MIXTAPE))
            sold.insert(id);
    }
    bool sells(int64_t album) const { return sold.contains(album); }
    void add(int64_t album, int64_t units) {
        if (units > 0 && sells(album)) totals.albumUnits[album] += units;
    }
    void addStreams(const audience::StreamItem& item, int64_t streams, double albums) {
        int64_t units = int64_t(std::floor(double(streams) * ALBUM_UNITS * albums));
        add(item.album, units);
        add(item.album2, units);
    }

private:
    WeekTotals& totals;
    std::set<int64_t> sold;
};

// The part of its buyers that an album finds, by its age and those of all that were for sale: who has just bought
// one isn't ready for the next, and albums of the same week share their buyers.
double ready(int age, const std::vector<int>& ages) {
    constexpr int SATED = 6; // weeks
    int since = SATED;
    for (int other : ages)
        if (other > age) since = std::min(since, other - age);
    return double(since) / SATED / double(std::max<int64_t>(1, std::ranges::count(ages, age)));
}

// Fans who buy an album in its first weeks.
void sellToFans(db::Connection& db, int who, const WeekState& state, const WeekTotals& totals, Albums& albums) {
    const Model& model = *totals.model;
    std::vector<std::pair<int64_t, int>> released; // with their ages
    std::vector<int> forSale;
    for (auto [id, month, year] : db.rows<int64_t, std::optional<int>, std::optional<int>>(
             "SELECT id, month, year FROM albums WHERE who = ? AND released = 1 AND id > 1 ORDER BY id", who)) {
        int age = lifecycle::age(state.week, state.year, month.value_or(state.week), year.value_or(state.year));
        released.emplace_back(id, age);
        if (albums.sells(id)) forSale.push_back(age);
    }
    for (auto [id, age] : released) {
        double share = album::fanShare(age);
        if (share <= 0) continue;
        double buying = totals.analog ? game::analog::catalog::FANS_BUYING_ALBUM : FANS_BUYING;
        albums.add(
            id, int64_t(std::floor(model.listeners.fans * buying * model.listeners.loyalty * model.profile->albums *
                                   share * (0.8 + 0.4 * chance().fraction()) * ready(age, forSale))));
    }
}

// Whoever puts out a first single wants to know one thing.
void tellFirstWeek(db::Connection& db, int who, const Model& model) {
    const audience::StreamItem* single = nullptr;
    int64_t heard = 0;
    for (size_t i = 0; i < model.items.size(); i++) {
        const audience::StreamItem& item = model.items[i];
        int64_t streams = model.result.items[i].streams;
        if (item.key.kind != Kind::SONG || item.album != releases::SINGLES || item.age > 0) continue;
        if (!single || streams > heard) single = &item, heard = streams;
    }
    if (single)
        week::notify(db, who, strings::FIRST_WEEK(single->title, functions::comma(heard)), week::Weight::NEWS,
                     "singles");
}

void tell(db::Connection& db, int who, const WeekState& state, const Model& model) {
    using namespace strings;
    static constexpr Text DIGITAL[] = {VIRAL, PLAYLIST, COMEBACK, DRIFT}; // by kind
    static constexpr Text ANALOG[] = {CRAZE, ROTATION, AIRWAVES, DRIFT};
    static constexpr Text SEVERAL_DIGITAL[] = {VIRALS, PLAYLISTS, COMEBACKS, DRIFT};
    static constexpr Text SEVERAL_ANALOG[] = {CRAZES, ROTATIONS, MORE_AIRWAVES, DRIFT};
    auto events = model.result.events;
    if (!state.alive()) // nobody asks the dead for a song
        std::erase_if(events, [](const auto& event) { return event.kind == audience::AudienceEvent::DRIFT; });
    std::stable_sort(events.begin(), events.end(), [](const auto& a, const auto& b) { return a.kind < b.kind; });
    auto title = [&](const audience::ItemKey& key) { // they stand in the order of their keys
        auto item = std::ranges::lower_bound(model.items, key, {}, &audience::StreamItem::key);
        return item != model.items.end() && item->key == key ? item->title : "";
    };
    std::vector<std::tuple<int, std::nullopt_t, int, int, std::string_view, int64_t, std::string>> rows;
    std::map<int, std::pair<int, std::string>> told; // what happened to how many songs, in one notice
    for (const auto& event : events) {
        std::string text = (state.analog ? ANALOG : DIGITAL)[event.kind];
        if (event.kind != audience::AudienceEvent::DRIFT) text = title(event.key) + " " + text;
        auto& [songs, notice] = told[event.kind];
        notice =
            ++songs == 1 ? text : std::string((state.analog ? SEVERAL_ANALOG : SEVERAL_DIGITAL)[event.kind](songs));
        rows.emplace_back(who, std::nullopt, state.year, state.week, audience::name(event.kind), event.key.id,
                          std::move(text));
    }
    // A star's songs do it every week; who is hardly known lives on it.
    constexpr int KNOWN = 9; // the fame tier of a local artist
    for (const auto& [kind, notice] : told) {
        bool known = state.fameTier <= KNOWN, leaving = kind == audience::AudienceEvent::DRIFT;
        bool matters = known == leaving; // a beginner has hardly any fans to lose
        week::Weight weight = !matters  ? week::Weight::ROUTINE
                              : leaving ? week::Weight::DANGER
                                        : week::Weight::NEWS;
        week::notify(db, who, notice.second, weight, "listeners");
    }
    db::batch::insertAll(db, "stream_event (who, id, year, week, kind, ref, text)", rows);
    if (state.fameTier > KNOWN && state.alive()) tellFirstWeek(db, who, model);
}

} // namespace

static void songs(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!play(db, who, state, totals)) return;
    Model& model = *totals.model;

    db.exec("UPDATE albums SET newSales = CASE WHEN month = ? AND year = ? THEN sales ELSE 0 END WHERE who = ? AND "
            "released = 1",
            state.week, state.year, who);
    totals.albumSales +=
        db.value<int64_t>("SELECT SUM(sales) FROM albums WHERE who = ? AND released = 1 AND month = ? AND year = ?",
                          who, state.week, state.year);
    Albums albums(db, who, totals);
    sellToFans(db, who, state, totals, albums);

    int64_t total = 0;
    size_t best = 0;
    std::map<int64_t, int64_t> watched; // the videos of each song, which count for it
    for (size_t i = 0; i < model.items.size(); i++)
        if (model.items[i].key.kind == Kind::VIDEO) watched[model.items[i].song] += model.result.items[i].streams;
    std::vector<std::tuple<int64_t, int64_t, int, int64_t, int64_t>> rows;
    game::listeners::history::Week history;
    game::listeners::history::Drift drift;
    for (size_t i = 0; i < model.items.size(); i++) {
        const auto& item = model.items[i];
        const auto& week = model.result.items[i];
        total += week.streams;
        if (week.streams > model.result.items[best].streams) best = i;
        int power = lifecycle::power(week.streams, week.peak);
        if (item.key.kind == Kind::SONG) {
            totals.songViews += week.streams;
            albums.addStreams(item, week.streams, model.profile->albums);
            auto videos = watched.extract(item.key.id);
            int64_t all = week.streams + (videos ? videos.mapped() : 0);
            rows.emplace_back(item.key.id, week.streams, power, all, all);
        } else {
            model.videoRows.push_back({item.key.id, item.song, week.streams, power});
        }
        game::listeners::history::add(drift.noise, item.key, week.noise);
        if (week.heat != 0) game::listeners::history::add(drift.heat, item.key, week.heat);
        history.push_back({game::listeners::history::item(item.key), week.streams});
    }
    if (!model.items.empty())
        db.exec("UPDATE records SET views = ?1, viewst = ?2 WHERE who = ?3 AND views < ?1",
                model.result.items[best].streams, model.items[best].title, who);

    using db::batch::ADD;
    std::vector<game::songs::Played> played = *game::songs::played(db, who);
    db::batch::updateMost(db, who, "songs", rows, {{"views", ADD}, {"power"}, {"newviews"}, {"views2", ADD}});
    auto song = played.begin();
    for (auto [id, streams, power, all, counted] : rows) {
        song = std::ranges::lower_bound(song, played.end(), id, {}, &game::songs::Played::id);
        if (song == played.end()) break;
        song->streams += streams;
        song->newStreams = all;
        song->counted += counted;
        song->power = power;
    }
    game::songs::know(db, who, std::move(played));
    for (auto [song, streams] : watched) // it isn't out itself
        db.exec("UPDATE songs SET newviews = newviews + ?1, views2 = views2 + ?1 WHERE who = ?2 AND id = ?3",
                streams, who, song);
    state::write(db, who, model.items, model.result.items);
    game::listeners::history::write(db, who, std::move(drift));
    game::listeners::history::write(db, who, state.abs(), std::move(history));
    game::audience::keep(db, who, {model.listeners.fans, model.listeners.casual, model.listeners.loyalty}, total);
    tell(db, who, state, model);
    schema::forgetEvents(db, who, state.abs());
}

static void videos(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!totals.model) return;
    const Model& model = *totals.model;

    std::vector<std::tuple<int64_t, int64_t, int>> rows;
    for (const VideoRow& video : model.videoRows) {
        if (video.id < video::store::EXTRA_OFFSET) rows.emplace_back(video.id, video.streams, video.power);
        totals.songViews += video.streams;
    }
    using db::batch::ADD;
    db::batch::updateMost(db, who, "videos", rows, {{"views", ADD}, {"power"}});

    Albums albums(db, who, totals);
    for (size_t i = 0; i < model.items.size(); i++)
        if (model.items[i].key.kind == Kind::VIDEO)
            albums.addStreams(model.items[i], model.result.items[i].streams, model.profile->albums);
    if (totals.analog) analog::shops(db, who, state, totals);
    std::vector<std::tuple<int64_t, int64_t, int64_t>> sold;
    for (auto [album, units] : totals.albumUnits) {
        sold.emplace_back(album, units, units);
        totals.albumSales += units;
    }
    db::batch::updateMost(db, who, "albums", sold, {{"sales", ADD}, {"newSales", ADD}});
    db.exec("UPDATE albums SET firstWeek = CASE WHEN time = 0 THEN sales ELSE firstWeek END, time = time + 1 WHERE "
            "who = ? AND released = 1 AND id > 1",
            who);
}

static void subscribers(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!totals.model || totals.analog) return;
    int64_t gained = following::growth::gained(state.subs, state.popularity, state.level, chance(), Platform::UTUBE,
                                               following::growth::reach(db, who));
    db.exec("UPDATE data SET subs = subs + ? WHERE who = ?", gained, who);
}

static const week::pipeline::Part entries[] = {
    {"week.streams.songs", songs}, {"week.streams.videos", videos}, {"week.streams.subscribers", subscribers}};

} // namespace game::streams
