// The videos' part of the week: their views with the money they bring, the Hot Videos, and at its end the shoots,
// the premieres and the clips.
#include "music/streams/week.h"
#include "career/audience.h"
#include "career/era.h"
#include "career/news.h"
#include "career/notices.h"
#include "career/pipeline.h"
#include "career/record.h"
#include "career/waiting.h"
#include "core/db/batch.h"
#include "core/decimals.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"
#include "core/in_order.h"
#include "core/random.h"
#include "core/scattered.h"
#include "music/scene/schema.h"
#include "music/songs/record.h"
#include "music/streams/influence.h"
#include "music/video/inside.h"
#include "music/video/schema.h"
#include "phone/following/ceiling.h"
#include "phone/x/schema.h"
#include "phone/x/store.h"
#include "phone/x/voices.h"
#include "ui/numbers.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace game::video::store {

namespace {

using difficulty::profiles::DifficultyProfile;
using ui::numbers::short_;
using week::notify;
using week::Weight;

// Of a video, by its title, its artist and its views.
constexpr const char* MANY_VIEWS[] = {"\"#\" by # has passed # views",
                                      "The video for \"#\" by # has been seen # times",
                                      "Once round the world: \"#\" by # has # views",
                                      "Nobody can look away from \"#\" by #: # views",
                                      "People keep coming back to \"#\" by #, so far # times",
                                      "Still running: \"#\" by #, now at # views",
                                      "The counter under \"#\" by # says # views",
                                      "Seen at work, on buses and in kitchens: \"#\" by # has # views",
                                      "Another round number for \"#\" by #: # views",
                                      "They only wanted to see \"#\" by # once. That makes # views",
                                      "No empty seats for \"#\" by #: # views",
                                      "Press play, they said. \"#\" by # has # views"};

constexpr const char *ADS = "VIDEOS (UTUBE ADS)", *FEES = "VIDEOS (MUZIKTV)", *SHOOTS = "VIDEO SHOOTS";

std::string hashtag(const std::string& title) {
    std::string tag;
    for (char c : title)
        if ((c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z')) tag += c;
    return tag.empty() ? "" : " #" + tag;
}

// A fan says it on the micro-blog.
void fanPost(db::Connection& db, int who, int abs, int64_t number, const std::string& text) {
    if (era::store::isAnalog(db, who) || !x::schema::enabled) return;
    if (auto fan = x::store::fan(db, who, abs))
        x::store::tweet(db, who,
                        {.account = *fan,
                         .text = text,
                         .abs = abs,
                         .likes = 200 + number * 37 % 900,
                         .retweets = 20 + number * 13 % 90,
                         .views = 5000 + number * 101 % 40'000});
}

struct Life { // without what changes every week
    int64_t id;
    int quality, plaque, milestone;
};

// What many views are celebrated with.
void celebrate(db::Connection& db, int who, const WeekState& state, bool analog, const Life& video, int64_t views) {
    int level = model::plaque(views), milestone = model::milestone(views);
    if (level <= video.plaque && milestone <= video.milestone) return;
    auto title = db.value<std::string>("SELECT title FROM videos WHERE who = ? AND id = ?", who, video.id);
    struct Highest { // what repeats is routine
        int plaque, milestone;
    };
    auto highest = db.row<Highest>("SELECT MAX(plaque), MAX(milestone) FROM video_meta WHERE who = ?", who);
    if (level > video.plaque) {
        const catalog::Plaque& plaque = catalog::PLAQUES[size_t(level - 1)];
        db.exec("UPDATE video_meta SET plaque = ? WHERE who = ? AND id = ?", level, who, video.id);
        notify(db, who,
               i18n::tr(std::string(plaque.name)) + ": " +
                   i18n::format("\"#\" passed # views!", title, short_(double(plaque.views))),
               level > highest->plaque ? Weight::TRIUMPH : Weight::ROUTINE);
    }
    if (milestone <= video.milestone) return;
    db.exec("UPDATE video_meta SET milestone = ? WHERE who = ? AND id = ?", milestone, who, video.id);
    if (analog) return;
    // One after the other, so that each wording comes back last.
    auto told = db.value<size_t>("SELECT SUM(milestone) FROM video_meta WHERE who = ?", who);
    i18n::InEnglish saved;
    std::string seen = short_(double(catalog::MILESTONES[size_t(milestone - 1)]));
    std::string headline =
        i18n::fill(MANY_VIEWS[told % std::size(MANY_VIEWS)], {title, career::record(db, who).name, seen});
    career::report(db, who, state.year, state.week, "video", headline, video.id);
    if (level <= video.plaque) // or the plaque has told it
        notify(db, who, i18n::fill("\"#\" passes # views", {title, seen}),
               milestone > highest->milestone ? Weight::NEWS : Weight::ROUTINE);
    fanPost(db, who, state.abs(), video.id,
            i18n::fill(std::string(x::voices::WATCHED[told % x::voices::WATCHED.size()]), {title}) +
                hashtag(title));
}

} // namespace

void weekly(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!schema::enabled || !totals.model) return;
    double scale = difficulty::effects::factorOf(db, who, &DifficultyProfile::incomeScale, 1);
    auto known =
        db.same<Life>("SELECT id, quality, plaque, milestone FROM video_meta WHERE who = ? ORDER BY id", who);
    auto seen = db.rows<int64_t, int64_t>(
        "SELECT id, views FROM videos WHERE +who = ? AND released = 1 ORDER BY id", who); // this week's included
    InOrder lives(*known, &Life::id);
    InOrder counts(seen, [](const auto& video) { return std::get<0>(video); });

    int64_t ads = 0, subscribers = 0;
    std::map<int64_t, int64_t> watched;
    std::vector<std::tuple<int64_t, int64_t, int64_t>> extras;
    std::vector<std::tuple<int64_t, int64_t, int64_t, int64_t, int>> videos;
    for (const week::streams::VideoRow& row : totals.model->videoRows) {
        int64_t views = std::max<int64_t>(0, row.streams);
        if (row.id >= EXTRA_OFFSET) { // earn in both eras
            int64_t id = row.id - EXTRA_OFFSET;
            extras.emplace_back(id, views, model::engagement(double(views)).likes);
            ads += model::adRevenue(double(views), scale);
            continue;
        }
        watched[row.id] = views;
        auto count = counts.find(row.id);
        const Life* life = count ? lives.find(row.id) : nullptr;
        int quality = life ? life->quality : 50;
        int64_t earned = totals.analog ? 0 : model::adRevenue(double(views), scale);
        ads += earned;
        if (!totals.analog) subscribers += model::subscribers(double(views), quality);
        if (!life) continue;
        model::Engagement engagement = model::engagement(double(views), quality);
        videos.emplace_back(row.id, engagement.likes, engagement.comments, earned, 0);
        celebrate(db, who, state, totals.analog, *life, std::get<1>(*count));
    }
    using db::batch::ADD;
    db::batch::updateMost(db, who, "video_extra", extras, {{"views", ADD}, {"likes", ADD}});
    db::batch::updateMost(db, who, "video_meta", videos,
                          {{"likes", ADD}, {"comments", ADD}, {"ads", ADD}, {"hype"}});

    if (ads > 0) totals.earn(totals.analog ? FEES : ADS, ads);
    if (subscribers > 0)
        db.exec("UPDATE data SET subs = subs + ? WHERE who = ?",
                following::ceiling::damp(double(state.subs), double(subscribers), state.level), who);
    buildChart(db, who, watched);
}

// ---- Hot Videos

namespace {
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
void judge(db::Connection& db, int who, const Waiting& clip, int abs, double viral, Random& random) {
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
    const char* where = about(platform).name;
    notify(db, who, i18n::format("Your clip of \"#\" is going viral on #!", clip.title, where), Weight::NEWS);
    fanPost(db, who, abs, clip.id, i18n::format("This clip of \"#\" is everywhere on #", clip.title, where));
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
        judge(db, who, clip, abs, viral, random);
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
static const streams::Influence clips("video.store.boosts", store::boosts);

} // namespace game::video::store
