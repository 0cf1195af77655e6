#include "music/video/store.h"

#include "career/era.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/reward.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "core/difficulty/effects.h"
#include "core/numbers.h"
#include "core/random.h"
#include "core/releases.h"
#include "core/scattered.h"
#include "music/listeners/history.h"
#include "music/songs/store.h"
#include "music/video/inside.h"
#include "music/video/schema.h"

#include <algorithm>
#include <cmath>

namespace game::video::store {

using difficulty::profiles::DifficultyProfile;
using model::VideoPlan;

namespace {

constexpr int MAX_HYPE = 6;
constexpr const char *MADE = "ALREADY MADE", *NO_SONG = "THIS SONG IS GONE";

constexpr auto PRODUCTION =
    "SELECT id, song, (SELECT title FROM songs WHERE songs.who = video_prod.who AND songs.id = song), kind, weeks, "
    "weeksLeft, eventKey, done, cost, '', concept, theme, location, \"cast\", director, price, dir, budget, split, "
    "events, marketing FROM video_prod WHERE who = ? AND ";
constexpr auto VIDEO = "SELECT v.id, title, director, views, released, album, COALESCE(dir, 1), m.quality, "
                       "m.premiereAbs FROM videos v LEFT JOIN video_meta m ON m.who = v.who AND m.id = v.id WHERE "
                       "v.who = ? AND ";
constexpr auto EXTRA = "SELECT id, song, kind, quality, abs, title, views, likes FROM video_extra WHERE +who = ? ";
constexpr auto CLIP = "SELECT id, song, (SELECT title FROM songs WHERE songs.who = short_clip.who AND songs.id = "
                      "song), platform, hook, views, viral FROM short_clip WHERE who = ? ";
constexpr auto SONG =
    "SELECT id, title, released, album, feat1, feat2, feat3, COALESCE(luck, 1), COALESCE(quality, 1), "
    "month, year FROM songs WHERE who = ? AND ";

int64_t priced(db::Connection& db, int who, double amount) { return int64_t(std::floor(amount * prices(db, who))); }

// Who stands before a camera has to be there.
Outcome present(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    if (!me.alive()) return refuse("TOO LATE FOR THAT");
    return me.free() ? done() : refuse("NOT FROM PRISON");
}

int64_t produce(db::Connection& db, int who, int64_t song, const char* kind, const VideoPlan& plan, int weeks,
                int64_t cost, const std::string& opening) {
    int now = career::record(db, who).abs();
    db.exec(
        "INSERT INTO video_prod (who, song, kind, concept, theme, location, cast, director, price, dir, budget, "
        "split, weeks, weeksLeft, cost, startAbs) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9, ?10, ?11, ?12, "
        "?13, ?13, ?14, ?15)",
        who, song, kind, plan.concept_, plan.theme, plan.location, plan.cast, plan.director, plan.price,
        decimals(plan.dir, 4), decimals(plan.budget, 3), plan.split, weeks, cost, now);
    int64_t id = db.lastId();
    log(db, who, id, now, opening);
    return id;
}

} // namespace

int extraEnergy(std::string_view kind) { return kind == "live" ? 25 : 10; }

// ---- what there is

bool Song::hasFeature() const {
    return std::ranges::any_of(std::array{&feat1, &feat2, &feat3}, [](const std::string* name) {
        return !name->empty() && *name != "0" && *name != "-";
    });
}

std::optional<Song> song(db::Connection& db, int who, int64_t id) {
    return db.row<Song>(std::string(SONG) + "id = ?", who, id);
}
std::vector<Song> songs(db::Connection& db, int who, bool released) {
    return db.rows<Song>(std::string(SONG) + "released = ? ORDER BY year DESC, month DESC, id DESC", who, released);
}

std::string genreOf(db::Connection& db, int who, int64_t song) {
    if (!db.has("item_genre")) return "Pop";
    return db
        .row<std::string>("SELECT genre FROM item_genre WHERE who = ? AND id = ? ORDER BY kind = 'song' DESC", who,
                          song)
        .value_or("Pop");
}

std::optional<Production> prod(db::Connection& db, int who, int64_t id) {
    auto found = db.row<Production>(std::string(PRODUCTION) + "id = ?", who, id);
    if (found) found->plan.genre = genreOf(db, who, found->song);
    return found;
}
std::vector<Production> productions(db::Connection& db, int who) {
    return db.rows<Production>(std::string(PRODUCTION) + "done = 0 ORDER BY id DESC", who);
}
std::vector<DiaryLine> diary(db::Connection& db, int who, int64_t production) {
    return db.rows<DiaryLine>("SELECT abs, text FROM video_diary WHERE who = ? AND prod = ? ORDER BY rowid DESC",
                              who, production);
}

std::vector<DiaryLine> diaryOf(db::Connection& db, int who, int64_t video) {
    return diary(db, who,
                 db.value<int64_t>("SELECT MAX(id) FROM video_prod WHERE who = ? AND song = ? AND kind = 'music'",
                                   who, video));
}

std::optional<Video> video(db::Connection& db, int who, int64_t id) {
    return db.row<Video>(std::string(VIDEO) + "v.id = ?", who, id);
}
std::vector<Video> ready(db::Connection& db, int who) {
    return db.rows<Video>(std::string(VIDEO) + "released = 0 ORDER BY year DESC, week DESC, v.id DESC", who);
}
std::vector<Video> released(db::Connection& db, int who) {
    return db.rows<Video>(std::string(VIDEO) + "released = 1 ORDER BY views DESC, v.id DESC", who);
}

std::optional<Meta> meta(db::Connection& db, int who, int64_t id) {
    return db.row<Meta>(
        "SELECT concept, theme, location, \"cast\", quality, hype, premiereAbs, likes, comments, ads, "
        "plaque, milestone, promoAbs, peak, chartWeeks FROM video_meta WHERE who = ? AND id = ?",
        who, id);
}

std::vector<Extra> extras(db::Connection& db, int who) {
    return db.rows<Extra>(std::string(EXTRA) + "ORDER BY views DESC, id DESC", who);
}
std::optional<Extra> extra(db::Connection& db, int who, int64_t id) {
    return db.row<Extra>(std::string(EXTRA) + "AND id = ?", who, id);
}

std::vector<Clip> shorts(db::Connection& db, int who, int limit) {
    return db.rows<Clip>(std::string(CLIP) + "ORDER BY id DESC LIMIT ?", who, limit);
}
std::vector<Clip> shortsOf(db::Connection& db, int who, int64_t song, int limit) {
    return db.rows<Clip>(std::string(CLIP) + "AND song = ? ORDER BY id DESC LIMIT ?", who, song, limit);
}

std::vector<Clip> viral(db::Connection& db, int who, int abs) {
    return db.rows<Clip>(std::string(CLIP) + "AND viral = 1 AND abs = ? ORDER BY id", who, abs);
}

std::vector<WeekViews> history(db::Connection& db, int who, std::string_view kind, int64_t id, int weeks) {
    int64_t item = kind == "extra" ? EXTRA_OFFSET + id : id;
    std::vector<WeekViews> found;
    for (auto [abs, views] : listeners::history::past(db, who, {listeners::audience::Kind::VIDEO, item}, weeks))
        found.push_back({abs, views});
    std::ranges::reverse(found);
    return found;
}

std::vector<VideoPlaque> plaques(db::Connection& db, int who) {
    std::vector<VideoPlaque> found;
    if (!schema::enabled) return found;
    for (auto& [id, title, views, album] : db.rows<int64_t, std::string, int64_t, int64_t>(
             "SELECT v.id, v.title, v.views, COALESCE(s.album, 0) FROM videos v LEFT JOIN songs s ON s.who = v.who "
             "AND s.id = v.id WHERE v.who = ? AND v.released = 1 AND v.views >= ? ORDER BY v.views DESC, v.id",
             who, catalog::PLAQUES[0].views)) {
        int level = model::plaque(views);
        found.push_back({id, album, title, views, std::string(catalog::PLAQUES[size_t(level - 1)].name), level});
    }
    return found;
}

Made made(db::Connection& db, int who, int64_t song) {
    Made made{.music = db.value<bool>("SELECT EXISTS (SELECT 1 FROM videos WHERE who = ? AND id = ?)", who, song)};
    for (const std::string& kind : db.rows<std::string>(
             "SELECT kind FROM video_prod WHERE who = ?1 AND song = ?2 AND done = 0 UNION SELECT kind FROM "
             "video_extra WHERE who = ?1 AND song = ?2",
             who, song))
        (kind == "music" ? made.music : kind == "live" ? made.live : made.lyric) = true;
    return made;
}

// ---- what it costs

double prices(db::Connection& db, int who) {
    return difficulty::effects::factorOf(db, who, &DifficultyProfile::prices, 1);
}
int64_t planCost(db::Connection& db, int who, const VideoPlan& plan) { return model::cost(plan, prices(db, who)); }
int64_t extraCost(db::Connection& db, int who, std::string_view kind) {
    return priced(db, who, double(catalog::find(catalog::KINDS, kind)->price));
}
int64_t shortCost(db::Connection& db, int who) { return extraCost(db, who, "short"); }
int64_t premiereCost(db::Connection& db, int who) { return priced(db, who, PREMIERE_COST); }
int directorDiscount(db::Connection& db, int who) {
    return db.value<int>("SELECT off FROM labels WHERE who = ? AND now = 1", who);
}

// ---- making them

std::string conceptName(db::Connection& db, int who, std::string_view concept_) {
    if (concept_ == "viral" && era::store::isAnalog(db, who)) return "Home video";
    return std::string(model::concept_(concept_).name);
}

Shoot startShoot(db::Connection& db, int who, int64_t id, const VideoPlan& plan) {
    return db::transaction::run(db, [&]() -> Shoot {
        if (!song(db, who, id)) return {refuse(NO_SONG)};
        if (Outcome here = present(db, who); !here) return {here};
        int64_t cost = planCost(db, who, plan);
        if (Outcome paid = purse::pay(db, who, {cost, ENERGY}); !paid) return {paid};
        if (made(db, who, id).music) return {refuse(MADE)};
        auto theme = catalog::find(catalog::THEMES, plan.theme);
        std::string opening = "The shoot begins. " + conceptName(db, who, plan.concept_) + " · " +
                              std::string(theme ? theme->name : "") + " · " +
                              std::string(model::location(plan.location).name);
        return {done(), produce(db, who, id, "music", plan, model::weeks(plan), cost, opening)};
    });
}

Shoot makeExtra(db::Connection& db, int who, int64_t id, const std::string& kind) {
    return db::transaction::run(db, [&]() -> Shoot {
        auto of = song(db, who, id);
        if (!of) return {refuse(NO_SONG)};
        bool live = kind == "live";
        if (Outcome here = present(db, who); live && !here) return {here};
        int64_t cost = extraCost(db, who, kind);
        if (Outcome paid = purse::pay(db, who, {cost, extraEnergy(kind)}); !paid) return {paid};
        Made already = made(db, who, id);
        if (live ? already.live : already.lyric) return {refuse(MADE)};
        if (live)
            return {done(), produce(db, who, id, "live", {.split = 100}, 1, cost, "The live session is booked.")};
        addExtra(db, who, id, "lyric", of->title, model::extraQuality(kind), career::record(db, who).abs());
        return {done("THE LYRIC VIDEO IS OUT")};
    });
}

void addExtra(db::Connection& db, int who, int64_t song, std::string_view kind, const std::string& title,
              int quality, int abs) {
    db.exec("INSERT INTO video_extra (who, song, kind, title, quality, abs) VALUES (?, ?, ?, ?, ?, ?)", who, song,
            kind, title, quality, abs);
}

void addVideo(db::Connection& db, int who, int64_t song, double dir, const std::string& director, int mostPower) {
    career::Record now = career::record(db, who);
    db.exec(
        "INSERT INTO videos (who, id, title, power, luck, feat1, feat1power, feat1price, feat2, feat2power, "
        "feat2price, feat3, feat3power, feat3price, quality, views, year, week, dir, album, director, released, "
        "promo, album2) SELECT who, id, title, MIN(?1, power + 20), COALESCE(luck, 1), feat1, feat1power, "
        "feat1price, feat2, feat2power, feat2price, feat3, feat3power, feat3price, quality, 0, ?2, ?3, ?4, CASE "
        "WHEN album2 > 1 THEN album2 ELSE album END, ?5, 0, 0, 0 FROM songs WHERE who = ?6 AND id = ?7",
        mostPower, now.year, now.week, decimals(dir, 4), director, who, song);
}

Outcome hire(db::Connection& db, int who, int64_t id, const catalog::Director& director) {
    return db::transaction::run(db, [&]() -> Outcome {
        int64_t price = model::discounted(director.price, directorDiscount(db, who));
        if (Outcome paid = purse::pay(db, who, {price, ENERGY}); !paid) return paid;
        if (video(db, who, id)) return refuse(MADE);
        constexpr int ANY = 1000;
        addVideo(db, who, id, director.dir, std::string(director.name), ANY);
        return done();
    });
}

// ---- on the set

void log(db::Connection& db, int who, int64_t production, int abs, const std::string& text) {
    db.exec("INSERT INTO video_diary (who, prod, abs, text) VALUES (?, ?, ?, ?)", who, production, abs, text);
}

Outcome decide(db::Connection& db, int who, int64_t id, int choice, const std::function<void(int64_t)>& pay) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto work = prod(db, who, id);
        if (!work || work->event.empty()) return refuse("ALREADY DECIDED");
        auto event = catalog::find(catalog::EVENTS, work->event);
        if (!event) {
            db.exec("UPDATE video_prod SET eventKey = NULL WHERE who = ? AND id = ?", who, id);
            return done();
        }
        model::ChoiceEffect effect = model::applyChoice(work->plan, event, choice);
        int64_t cost = priced(db, who, double(effect.cost));
        db.exec("UPDATE video_prod SET eventKey = NULL, events = events + ?, weeksLeft = weeksLeft + ?, "
                "marketing = marketing + ?, cost = cost + ? WHERE who = ? AND id = ?",
                effect.quality, effect.weeks, effect.marketing, cost, who, id);
        if (cost > 0) pay(cost);

        int now = career::record(db, who).abs();
        std::string line(event->choices[choice == 2 ? 1 : 0].label);
        if (effect.quality != 0)
            line += " · quality " + std::string(effect.quality > 0 ? "+" : "") + std::to_string(effect.quality);
        if (cost > 0) line += " · -$" + functions::comma(cost);
        if (effect.weeks > 0) line += " · +" + std::to_string(effect.weeks) + " week";
        log(db, who, id, now, line);

        if (effect.scandal > 0 && scattered(who * 811 + id * 97 + now).fraction() < effect.scandal) {
            career::scalePopularity(db, who, 0.96);
            std::string text = "Backlash: the video's imagery upset people. Popularity -4%.";
            week::notify(db, who, text, week::Weight::NEWS);
            log(db, who, id, now, text);
        }
        return done();
    });
}

Outcome answer(db::Connection& db, int who, int64_t production, int choice) {
    return decide(db, who, production, choice, [&](int64_t cost) { purse::owe(db, who, cost); });
}

// ---- short clips

bool canShort(db::Connection& db, int who, int64_t song) {
    return !db.value<bool>("SELECT EXISTS (SELECT 1 FROM short_clip WHERE who = ? AND song = ? AND abs = ?)", who,
                           song, career::record(db, who).abs());
}

Outcome postShort(db::Connection& db, int who, int64_t id, Platform platform, const std::string& hook, int moment) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (!song(db, who, id)) return refuse(NO_SONG);
        if (Outcome here = present(db, who); !here) return here;
        if (era::store::isAnalog(db, who)) return refuse("FROM 2001");
        if (!canShort(db, who, id)) return refuse("ONE CLIP A WEEK FOR A SONG");
        if (Outcome paid = purse::pay(db, who, {shortCost(db, who), SHORT_ENERGY}); !paid) return paid;
        bool known = moment >= 1 && moment <= int(catalog::MOMENTS.size());
        double factor = catalog::MOMENTS[size_t((known ? moment : catalog::THE_HOOK) - 1)].factor;
        db.exec("INSERT INTO short_clip (who, song, platform, hook, abs, lift) VALUES (?, ?, ?, ?, ?, ?)", who, id,
                about(platform).id, hook, career::record(db, who).abs(), factor);
        return done("POSTED");
    });
}

// ---- out into the world

int promoWait(db::Connection& db, int who, int64_t id) {
    auto last = db.row<int>("SELECT promoAbs FROM video_meta WHERE who = ? AND id = ?", who, id);
    return last ? std::max(0, *last + PROMO_WAIT - career::record(db, who).abs()) : 0;
}

void promoted(db::Connection& db, int who, int64_t id) {
    if (schema::enabled)
        db.exec("UPDATE video_meta SET promoAbs = ? WHERE who = ? AND id = ?", career::record(db, who).abs(), who,
                id);
}

Outcome release(db::Connection& db, int who, int64_t id) {
    return db::transaction::run(db, [&]() -> Outcome {
        career::Record now = career::record(db, who);
        auto dir =
            db.row<double>("SELECT COALESCE(dir, 1) FROM videos WHERE who = ? AND id = ? AND released = 0 AND "
                           "EXISTS (SELECT 1 FROM songs WHERE songs.who = videos.who AND songs.id = "
                           "videos.id AND songs.released > 0)",
                           who, id);
        if (!dir) return refuse("NOT AVAILABLE");
        db.exec("UPDATE videos SET released = 1, year = ?, week = ? WHERE who = ? AND id = ?", now.year, now.week,
                who, id);
        if (schema::enabled)
            db.exec("UPDATE video_meta SET premiereAbs = 0, hype = MIN(?, hype + CASE WHEN EXISTS (SELECT 1 FROM "
                    "songs WHERE who = ?2 AND id = ?3 AND year = ?4 AND month = ?5) THEN 2 ELSE 0 END) WHERE who = "
                    "?2 AND id = ?3",
                    MAX_HYPE, who, id, now.year, now.week);
        db.exec("UPDATE songs SET luck = luck * 0.8 WHERE who = ? AND id = ?", who, id);
        double gain = listeners::audience::videoPopularity(*dir) *
                      difficulty::effects::factorOf(db, who, &DifficultyProfile::videoPop, 1);
        career::scalePopularity(db, who, 1 + gain);
        career::reward(db, who);
        return done();
    });
}

Outcome premiere(db::Connection& db, int who, int64_t id) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto waiting = video(db, who, id);
        auto of = song(db, who, id);
        if (!waiting || waiting->released || waiting->premiereAbs > 0 || !of || of->released == releases::WRITTEN)
            return refuse("NOT AVAILABLE");
        if (Outcome paid = purse::pay(db, who, {.cash = premiereCost(db, who)}); !paid) return paid;
        db.exec("UPDATE video_meta SET premiereAbs = ?, hype = MIN(?, hype + 3) WHERE who = ? AND id = ?",
                career::record(db, who).abs() + 1, MAX_HYPE, who, id);
        return done("PREMIERE NEXT WEEK");
    });
}

void remove(db::Connection& db, int who, int64_t id) {
    db::transaction::run(db, [&] {
        if (db.exec("DELETE FROM videos WHERE who = ? AND id = ? AND released = 0", who, id) > 0 && schema::enabled)
            db.exec("DELETE FROM video_meta WHERE who = ? AND id = ?", who, id);
    });
}

static void forget(db::Connection& db, int who, int64_t song) {
    if (!schema::enabled) return;
    db.exec("DELETE FROM video_meta WHERE who = ? AND id = ?", who, song);
    db.exec(
        "DELETE FROM video_diary WHERE who = ?1 AND prod IN (SELECT id FROM video_prod WHERE who = ?1 AND song = "
        "?2)",
        who, song);
    db.exec("DELETE FROM video_prod WHERE who = ? AND song = ?", who, song);
}
static const songs::store::Forgotten withSongs(forget);

// ---- for the weekly streams

// A save that is just being opened has no videos yet, though the last one had.
static bool has(db::Connection& db) { return schema::enabled && db.has("video_meta"); }

std::vector<Extra> extraItems(db::Connection& db, int who) {
    if (!has(db)) return {};
    // Without what changes every week.
    return *db.same<Extra>(
        "SELECT id, song, kind, quality, abs, '', 0, 0 FROM video_extra WHERE +who = ? AND released "
        "= 1 ORDER BY id",
        who);
}

std::map<int64_t, double> hypeOf(db::Connection& db, int who) {
    std::map<int64_t, double> found;
    if (has(db))
        for (auto [id, hype] :
             db.rows<int64_t, double>("SELECT id, hype FROM video_meta WHERE who = ? AND hype > 0", who))
            found[id] = hype;
    return found;
}

listeners::audience::ItemBoosts boosts(db::Connection& db, int who) {
    constexpr double MOST = 2;
    listeners::audience::ItemBoosts lifts;
    if (!has(db)) return lifts;
    for (auto [song, lift] : db.rows<int64_t, double>(
             "SELECT song, lift FROM short_clip WHERE who = ? AND viral = 1 AND boostLeft > 0", who)) {
        double& own = lifts.try_emplace({listeners::audience::Kind::SONG, song}, 1).first->second;
        own = std::min(MOST, own * lift);
    }
    return lifts;
}

} // namespace game::video::store
