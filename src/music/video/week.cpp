// The videos' part of the week: the Hot Videos, and at its end the shoots, the premieres and the clips.
#include "career/audience.h"
#include "career/era.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "career/week/waiting.h"
#include "core/decimals.h"
#include "core/difficulty/profiles.h"
#include "core/i18n/i18n.h"
#include "core/random.h"
#include "core/scattered.h"
#include "music/scene/schema.h"
#include "music/songs/record.h"
#include "music/video/inside.h"
#include "music/video/schema.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace game::video::store {

namespace {

using week::notify;
using week::Weight;

constexpr const char* SHOOTS = "VIDEO SHOOTS";

// ---- Hot Videos

struct ChartEntry {
    int rank = 0;
    std::string ref; // "p" and the id of one of the player's videos, "n" and the song's id of another's
    std::string title, artist;
    int64_t views = 0; // this week's
    int last = 0;      // last week's rank, 0 when it is new
    bool player = false;
    int weeks = 1; // on the chart, this one included
};
} // namespace

void buildChart(db::Connection& db, int who, const std::map<int64_t, int64_t>& views) {
    constexpr int PLACES = 50, OTHERS = 80;
    std::unordered_map<std::string, int> last, stayed;
    for (auto& [ref, rank, weeks] : db.rows<std::string, int, int>(
             "SELECT ref, rank, COALESCE(weeks, 1) FROM video_chart WHERE who = ?", who)) {
        last[ref] = rank;
        stayed[ref] = weeks;
    }

    std::vector<ChartEntry> entries;
    std::string me = career::record(db, who).name;
    for (auto [id, count] : views)
        if (count > 0)
            entries.push_back({.ref = "p" + std::to_string(id), .artist = me, .views = count, .player = true});
    struct Song {
        int64_t id;
        std::string title, artist;
        int64_t score;
    };
    std::vector<Song> songs;
    if (db.has("heard_songs")) {
        auto heard = scene::schema::heard(db, who, scene::catalog::Kind::SONGS);
        for (const scene::schema::Heard* song : scene::schema::strongest(*heard, OTHERS))
            if (auto name = db.row<std::string>("SELECT name FROM npc_artist WHERE id = ?", song->artist))
                songs.push_back({song->id, song->title, *name, song->score});
    }
    for (Song& song : songs) {
        // Each song's video has a pull of its own that stays with it.
        double pull = double((song.id * 2'654'435'761 + 4 * 40'503 + 12'345) % 1'000'003 % 1000) / 1000;
        entries.push_back({.ref = "n" + std::to_string(song.id),
                           .title = std::move(song.title),
                           .artist = std::move(song.artist),
                           .views = int64_t(std::floor(double(song.score) * (0.25 + 0.2 * pull)))});
    }
    std::ranges::sort(entries, [](const ChartEntry& a, const ChartEntry& b) {
        return a.views != b.views ? a.views > b.views : a.ref < b.ref;
    });
    if (entries.size() > PLACES) entries.resize(PLACES);

    db.exec("DELETE FROM video_chart WHERE who = ?", who);
    int rank = 0;
    for (ChartEntry& entry : entries) {
        rank++;
        if (entry.player) {
            int64_t id = std::stoll(entry.ref.substr(1));
            entry.title = db.value<std::string>("SELECT title FROM videos WHERE who = ? AND id = ?", who, id);
            db.exec("UPDATE video_meta SET chartWeeks = chartWeeks + 1, peak = CASE WHEN peak = 0 THEN ?1 ELSE "
                    "MIN(peak, ?1) END WHERE who = ?2 AND id = ?3",
                    rank, who, id);
        }
        db.exec("INSERT INTO video_chart (who, rank, ref, title, artist, views, last, player, weeks) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)",
                who, rank, entry.ref, entry.title, entry.artist, entry.views, last[entry.ref], entry.player,
                stayed[entry.ref] + 1);
    }
}

std::vector<charts::data::ChartRow> chartEntries(db::Connection& db, int who) {
    using charts::data::Move;
    std::vector<charts::data::ChartRow> rows;
    for (ChartEntry& entry : db.rows<ChartEntry>("SELECT rank, ref, title, artist, views, last, player, "
                                                 "COALESCE(weeks, 1) FROM video_chart WHERE who = ? ORDER BY rank",
                                                 who)) {
        charts::data::ChartRow row{.position = entry.rank,
                                   .id = std::stoll(entry.ref.substr(1)),
                                   .title = std::move(entry.title),
                                   .artist = std::move(entry.artist),
                                   .last = entry.last,
                                   .score = entry.views};
        row.move = entry.last == 0           ? Move::NEW
                   : entry.rank < entry.last ? Move::UP
                   : entry.rank > entry.last ? Move::DOWN
                                             : Move::SAME;
        if (entry.player) row.song = songs::record(db, who, row.id);
        if (row.song) {
            row.player = true;
            auto life = meta(db, who, row.id);
            row.peak = life && life->peak > 0 ? life->peak : entry.rank;
            row.weeks = std::max(1, life ? life->chartWeeks : 1);
        } else {
            row.weeks = entry.last > 0 ? std::max(2, entry.weeks) : 1;
            row.peak = entry.last > 0 ? std::min(entry.rank, entry.last) : entry.rank;
            if (!entry.player && db.has("npc_songs"))
                if (auto song = db.row<int64_t, std::string, int>(
                        "SELECT artist, genre, (t0 - 1) / 48 FROM npc_songs WHERE id = ?", row.id))
                    std::tie(row.artistId, row.genre, row.year) = *song;
        }
        rows.push_back(std::move(row));
    }
    return rows;
}

// ---- the end of the week

namespace {

std::string decisionLine(const std::string& title) {
    return i18n::format("Your video shoot needs a decision: \"#\"", title);
}

// A week in which all went well is worth a line, too.
void quietWeek(db::Connection& db, int who, const Production& work, int abs) {
    std::vector<std::string_view> lines;
    for (const catalog::QuietWeek& each : catalog::QUIET_WEEKS)
        if (each.of == work.plan.concept_ || each.of == work.plan.location) lines.push_back(each.text);
    if (!lines.empty()) log(db, who, work.id, abs, std::string(lines[size_t(work.id + abs) % lines.size()]));
}

void cut(db::Connection& db, int who, const Production& work, int abs) {
    db.exec("UPDATE video_prod SET done = 1 WHERE who = ? AND id = ?", who, work.id);
    if (!song(db, who, work.song)) return;
    if (!work.music()) {
        double skill = std::clamp(songs::record(db, who, work.song)->skill(), 0.1, 10.0);
        int quality = model::extraQuality("live", skill);
        addExtra(db, who, work.song, "live", work.title, quality, abs);
        audience::change(db, who, {.loyalty = 0.01 + 0.02 * quality / 100});
        std::string channel = !era::store::isAnalog(db, who)                    ? "UTube"
                              : era::model::hasTv(career::record(db, who).year) ? "MuzikTV"
                                                                                : "film";
        log(db, who, work.id, abs, "The live session is out on " + channel + ".");
        notify(db, who, i18n::format("Your live session of \"#\" is out on #.", work.title, channel));
        return;
    }
    int quality = model::quality(work.plan);
    addVideo(db, who, work.song, model::dirFromQuality(quality), work.plan.director);
    db.exec("DELETE FROM video_meta WHERE who = ? AND id = ?", who, work.song);
    db.exec(
        "INSERT INTO video_meta (who, id, concept, theme, location, cast, quality, hype) VALUES (?, ?, ?, ?, ?, ?, "
        "?, ?)",
        who, work.song, work.plan.concept_, work.plan.theme, work.plan.location, work.plan.cast, quality,
        model::hype(work.plan));
    log(db, who, work.id, abs, "Final cut ready. Quality " + std::to_string(quality) + "/100");
    notify(db, who, i18n::format("Release your video: \"#\"", work.title), Weight::NEWS, "unr_vid");
}

void shoot(db::Connection& db, int who, int64_t id, int abs, Random& random, WeekTotals& totals) {
    auto work = prod(db, who, id);
    // What nobody has decided goes the first way, unless the cash doesn't cover it.
    const catalog::Event* open = catalog::find(catalog::EVENTS, work->event);
    double cost = double(model::applyChoice(work->plan, open, 1).cost) * prices(db, who);
    bool covered = cost == 0 || cost <= double(career::record(db, who).cash);
    decide(db, who, id, covered ? 1 : 2, [&](int64_t paid) { totals.spend(SHOOTS, paid); });
    work = prod(db, who, id);
    if (work->weeksLeft > 0) {
        const catalog::Event* event = nullptr;
        if (work->music()) {
            double roll = random.fraction(), pick = random.fraction();
            event = model::event(work->plan, roll, pick);
            if (event && event->key == "viral_set" && era::store::isAnalog(db, who))
                event = catalog::find(catalog::EVENTS, "cameo"); // nothing is viral yet
        }
        if (event) {
            db.exec("UPDATE video_prod SET eventKey = ? WHERE who = ? AND id = ?", event->key, who, id);
            log(db, who, id, abs, std::string(event->text));
            notify(db, who, decisionLine(work->title), Weight::MOMENT, "unr_vid");
        } else if (work->music()) {
            quietWeek(db, who, *work, abs);
        }
        db.exec("UPDATE video_prod SET weeksLeft = weeksLeft - 1 WHERE who = ? AND id = ?", who, id);
        work = prod(db, who, id);
    }
    if (work->weeksLeft <= 0 && work->event.empty()) cut(db, who, *work, abs);
}

struct Waiting { // a clip that nobody has judged yet
    int64_t id, song;
    std::string title, platform, hook;
    double luck, quality, lift;
};
void judge(db::Connection& db, int who, const Waiting& clip, double viral, Random& random) {
    Platform platform = catalog::clipOn(clip.platform);
    double fans = double(followers(db, who, platform));
    double chance =
        model::shortChance(clip.hook, model::songFactor(clip.luck, clip.quality) * clip.lift, fans, viral);
    double views = std::floor((500 + fans * 0.08) * (0.5 + random.fraction()));
    if (random.fraction() >= chance) {
        db.exec("UPDATE short_clip SET viral = 0, boostLeft = 0, lift = 1, views = ? WHERE id = ?", int64_t(views),
                clip.id);
        return;
    }
    constexpr double SPREAD = 40;
    model::Boost boost = model::shortBoost(clip.hook, random.fraction());
    db.exec("UPDATE short_clip SET viral = 1, boostLeft = ?, lift = ?, views = ? WHERE id = ?", boost.weeks,
            decimals(boost.lift, 3), int64_t(views * SPREAD), clip.id);
    notify(db, who, i18n::format("Your clip of \"#\" is going viral on #!", clip.title, about(platform).name),
           Weight::NEWS);
}

} // namespace

void advance(db::Connection& db, int who, WeekTotals& totals) {
    career::Record me = career::record(db, who);
    if (!schema::enabled || !me.exists()) return;
    int abs = me.abs();
    ChartRandom random = scattered(who * 4241 + abs * 59 + 7);
    for (const Production& work : productions(db, who)) shoot(db, who, work.id, abs, random, totals);

    for (auto& [id, title] : db.rows<int64_t, std::string>("SELECT m.id, title FROM video_meta m JOIN videos v ON "
                                                           "v.who = m.who AND v.id = m.id WHERE m.who = ? AND "
                                                           "premiereAbs > 0 AND premiereAbs <= ? ORDER BY m.id",
                                                           who, abs))
        if (release(db, who, id)) notify(db, who, i18n::format("Premiere tonight: \"#\"", title), Weight::NEWS);

    db.exec("UPDATE short_clip SET boostLeft = boostLeft - 1 WHERE who = ? AND viral = 1 AND boostLeft > 0", who);
    double viral = difficulty::profiles::get(me.level).viral;
    for (const Waiting& clip :
         db.rows<Waiting>("SELECT c.id, song, title, platform, hook, COALESCE(luck, 1), COALESCE(quality, 1), lift "
                          "FROM short_clip c LEFT JOIN songs s ON s.who = c.who AND s.id = song WHERE c.who = ? "
                          "AND viral = -1 ORDER BY c.id",
                          who))
        judge(db, who, clip, viral, random);
}

static void update(db::Connection& db, int who, const WeekState&, WeekTotals& totals) { advance(db, who, totals); }
static const week::pipeline::Part part("week.video.update", update);
static const week::Waiting decisions([](db::Connection& db, int who) {
    std::vector<week::Decision> lines;
    if (!schema::enabled) return lines;
    for (const Production& work : productions(db, who))
        if (!work.event.empty())
            lines.push_back({decisionLine(work.title), "video_diary", week::Decision::WAITS, work.id});
    return lines;
});

} // namespace game::video::store
