#include "progress/briefing/store.h"
#include "career/chapters.h"
#include "career/era.h"

#include "business/business/schema.h"
#include "business/business/store.h"
#include "business/solvency/store.h"
#include "career/job.h"
#include "career/state.h"
#include "character/skills/schema.h"
#include "character/skills/store.h"
#include "core/db/connection.h"
#include "core/game.h"
#include "core/i18n/i18n.h"
#include "music/analog/store.h"
#include "music/awards/catalog.h"
#include "music/awards/strings.h"
#include "music/charts/schema.h"
#include "music/promotion/store.h"
#include "music/releases/model.h"
#include "music/releases/store.h"
#include "music/songs/store.h"
#include "music/studio/store.h"
#include "phone/social2/store.h"
#include "progress/achievments/store.h"
#include "progress/briefing/strings.h"
#include "progress/events/schema.h"
#include "progress/events/strings.h"
#include "progress/goals/catalog.h"
#include "progress/liveops/store.h"
#include "saga/schema.h"
#include "world/world/catalog.h"
#include "world/world/store.h"

#include <algorithm>
#include <set>

namespace game::briefing::store {

namespace {

// The newest success in another country, for two weeks; not in the one in which a notice tells it. A star gets gold
// there all the time: only the first of its level in a country is told again.
std::string abroad(db::Connection& db, int who, int now) {
    constexpr int WEEKS = 2;
    if (db.row<int>("SELECT 1 FROM noti WHERE who = ? AND scene = 'world_map'", who)) return {};
    std::string home(world::catalog::LIST[world::store::home(db, who)].code);
    if (db.has("world_moment"))
        if (auto moment = db.row<std::string, std::string>("SELECT kind, country FROM world_moment WHERE who = ? "
                                                           "AND kind IN ('entry', 'number1') AND abs >= ? "
                                                           "AND country != ? ORDER BY abs DESC, rowid DESC LIMIT 1",
                                                           who, now - WEEKS, home))
            return (std::get<0>(*moment) == "number1" ? strings::TOP_ABROAD : strings::ENTRY_ABROAD)(
                world::catalog::within(std::get<1>(*moment)));
    if (db.has("world_cert_log"))
        if (auto plaque =
                db.row<std::string, std::string>("SELECT level, country FROM world_cert_log l WHERE who = ? "
                                                 "AND abs >= ? AND country != ? AND NOT EXISTS (SELECT 1 FROM "
                                                 "world_cert_log WHERE who = l.who AND country = l.country AND "
                                                 "level = l.level AND abs < l.abs) ORDER BY abs DESC LIMIT 1",
                                                 who, now - WEEKS, home))
            return strings::PLAQUE_ABROAD(i18n::tr(std::get<0>(*plaque)),
                                          world::catalog::within(std::get<1>(*plaque)));
    return {};
}

// The nearest of the world's records, the nearest first.
std::vector<achievments::store::Record> recordsInSight(db::Connection& db, int who) {
    constexpr double IN_SIGHT = 0.4;
    constexpr size_t MOST = 4;
    using Record = achievments::store::Record;
    std::vector<Record> records = achievments::store::records(db, who);
    std::erase_if(records, [](const Record& each) { return each.broken() || each.progress() < IN_SIGHT; });
    std::ranges::stable_sort(records, std::greater(), &Record::progress);
    if (records.size() > MOST) records.resize(MOST);
    return records;
}

using Figures = goals::metrics::CareerFigures;

// Whether the player can do anything for it now.
bool isInReach(const goals::catalog::Goal& goal, const Figures& figures, bool analog) {
    constexpr int LAST_WEEKS = 8; // those of a goal of time are worth a line
    if (goal.metric == &Figures::weeks) return goal.threshold - figures.weeks <= LAST_WEEKS;
    // Before the internet there is hardly anything to do for a fan club, who has a partner dates nobody else, and a
    // family begins with two.
    if (goal.metric == &Figures::followers) return !analog;
    if (goal.metric == &Figures::celebrityRomance) return figures.partner <= 0;
    if (goal.metric == &Figures::married) return figures.partner > 0;
    if (goal.metric == &Figures::children) return figures.married > 0;
    return true;
}

// The open goal that is closest to being reached, when it is in sight, and one of the others: another one every
// week.
void openGoals(db::Connection& db, int who, const Figures& figures, rules::BriefingFacts& facts) {
    auto keys = db.rows<std::string>("SELECT key FROM goal WHERE who = ?", who);
    std::set<std::string> done(keys.begin(), keys.end());
    bool analog = era::store::isAnalog(db, who), otherwise = career::livesOtherwise(db, who);
    std::vector<const goals::catalog::Goal*> far; // the easiest of each kind
    for (const goals::catalog::Goal& goal : goals::catalog::GOALS) {
        if (!goal.possible(figures, analog) || !isInReach(goal, figures, analog) || done.contains(goal.key))
            continue;
        double ratio = goal.figure(figures) / goal.threshold;
        bool near = ratio >= rules::GOAL_NEAR;
        if (near && ratio < 1 && ratio > facts.goalRatio) {
            facts.goalRatio = ratio;
            facts.goalTitle = goal.words(db, who, analog);
        }
        bool easier = std::ranges::any_of(far, [&](const auto* each) { return each->metric == goal.metric; });
        if (!near && !easier && !(otherwise && goal.ofSongs())) far.push_back(&goal);
    }
    constexpr size_t NEXT = 15; // not the last ones of all from the first week on
    if (far.size() > NEXT) far.resize(NEXT);
    constexpr size_t FEW = 5; // from then on the world's records take turns with them
    std::vector<achievments::store::Record> records;
    if (far.size() <= FEW && figures.songs > 0 && !otherwise) records = recordsInSight(db, who);
    if (far.empty() && records.empty()) return;
    // Each week of a month goes its own way through them: none stands there two weeks in a row.
    const size_t count = far.size() + records.size(), now = size_t(facts.year * 48 + facts.week);
    size_t turn = (now / 4 + now % 4 * count / 4) % count;
    if (turn >= far.size()) {
        facts.openRecord = records[turn - far.size()].title;
        facts.recordRatio = records[turn - far.size()].progress();
        return;
    }
    const goals::catalog::Goal& goal = *far[turn];
    facts.openGoal = goal.words(db, who, analog);
    std::string_view place = career::record(db, who).free() ? goals::catalog::place(goal.metric) : "";
    facts.openGoalPlace = place.empty() ? "goals" : place;
}

// With a quarter of the cash nothing is risked.
bool easily(int64_t price, int64_t cash) { return price > 0 && price <= cash / 4; }

// How good the newest songs are, and whether better help would show: an unreleased one counts, so that nobody who
// paid for it is told again.
void quality(db::Connection& db, int who, int64_t cash, rules::Beginning& career) {
    constexpr double CLEARLY = 5; // in all parts together: a point of the rating
    struct Parts {
        double lyrics, prod, studio, sum;
    };
    auto best = db.row<Parts>("SELECT lyrics, prod, quality, lyrics + flow + prod + voice + quality AS parts FROM "
                              "(SELECT * FROM songs WHERE who = ? ORDER BY id DESC LIMIT 3) ORDER BY parts DESC",
                              who);
    if (!best) return;
    career.rating = releases::model::rating(best->sum);
    songs::store::Form form = songs::store::form(db, who);
    double gain = 0;
    auto hire = [&](const std::vector<songs::store::Choice>& list, double now) {
        double most = now;
        for (const songs::store::Choice& each : list)
            if (easily(3 * each.price, cash)) most = std::max(most, each.value); // a third for each of them
        gain += most - now;
    };
    hire(form.lyrics, best->lyrics);
    hire(form.producers, best->prod);
    hire(form.studios, best->studio);
    career.canHire = gain >= CLEARLY;
}

// The best finished single that nobody can hear yet, of those written after that week.
std::string finished(db::Connection& db, int who, int after) {
    return db.value<std::string>(
        "SELECT title FROM songs WHERE who = ? AND released = 0 AND album = 1 AND year * 48 + month > ? "
        "ORDER BY lyrics + flow + prod + voice + quality DESC, id DESC LIMIT 1",
        who, after);
}

int newestAlbum(db::Connection& db, int who) { // the week in which it came out
    return db.value<int>("SELECT MAX(year * 48 + month) FROM albums WHERE who = ? AND id > 1 AND released = 1",
                         who);
}

// What somebody whom the charts know can lose again.
void standing(db::Connection& db, int who, int abs, rules::BriefingFacts& facts) {
    int newest =
        std::max(db.value<int>("SELECT MAX(year * 48 + month) FROM songs WHERE who = ? AND released = 1", who),
                 newestAlbum(db, who));
    facts.quietWeeks = newest > 0 ? abs - newest : 0;
    // What was left lying for a year isn't wanted, and an album that is full comes before a single song.
    facts.finished = finished(db, who, abs - time::calendar::WEEKS_IN_YEAR);
    auto drafts = releases::store::drafts(db, who);
    auto full = std::ranges::find_if(
        drafts, [](const releases::store::Draft& each) { return each.tracks > releases::model::LP_TRACKS; });
    if (full != drafts.end()) {
        facts.finished = full->name;
        facts.finishedPlace = "unr_albums";
    }
    auto [now, best] = *db.row<int64_t, int64_t>(
        "SELECT (SELECT streams FROM stats WHERE who = ?1 ORDER BY id DESC LIMIT 1), MAX(streams) FROM stats WHERE "
        "who = ?1",
        who);
    int tier = week::state::fameTierForStreams(now), next = tier - 1;
    if (tier > week::state::fameTierForStreams(best) && next >= 1)
        facts.fame = rules::Fame{week::state::NO_FAME_TIER - next,
                                 double(week::state::FAME_STREAMS[size_t(next) - 1]), double(now)};
}

std::optional<rules::Beginning> beginning(db::Connection& db, int who, const Figures& figures) {
    constexpr int64_t POOR = 5'000, RELEASE = 750; // what it costs to put out a song
    constexpr int SILENT_WEEKS = 4;
    WeekState me = week::state::load(db, who);
    if (figures.hot100Best > 0 || figures.hot200Best > 0 || !me.free()) return std::nullopt;
    rules::Beginning career{.songs = db.row<int>("SELECT 1 FROM songs WHERE who = ?", who).has_value(),
                            .released = figures.songs > 0,
                            .poor = me.cash < POOR && me.job.id == 0,
                            .broke = me.cash < RELEASE && me.job.id == 0,
                            .settled = figures.weeks > time::calendar::WEEKS_IN_YEAR};
    if (career::livesOtherwise(db, who)) return std::nullopt;
    career.waiting = finished(db, who, 0);
    struct Newest {
        int64_t id;
        std::string title;
        int abs, promo;
    };
    if (auto newest =
            db.row<Newest>("SELECT id, title, year * 48 + month, promo FROM songs WHERE who = ? AND released = 1 "
                           "ORDER BY year * 48 + month DESC, id DESC LIMIT 1",
                           who)) {
        career.newest = newest->title;
        career.quietWeeks = me.abs() - std::max(newest->abs, newestAlbum(db, who));
        career.canPromote =
            newest->promo == 0 && easily(promotion::store::offer(db, who, newest->id).price(1), me.cash);
    }
    quality(db, who, me.cash, career);
    career.singles = db.value<int>("SELECT COUNT(*) FROM songs WHERE who = ? AND released = 1 AND album = 1 AND "
                                   "COALESCE(album2, 0) <= 1",
                                   who);
    if (auto drafts = releases::store::drafts(db, who); !drafts.empty()) career.album = drafts[0].name;
    if (career.released && me.analog)
        career.canTour = easily(analog::store::tourCost(db, who), me.cash) &&
                         analog::store::cooldown(db, who, analog::store::Action::TOUR) == 0;
    else if (career.released && social2::store::active(db, who))
        career.posted = db.row<int>("SELECT 1 FROM social2_post WHERE who = ? AND year * 48 + week > ?", who,
                                    me.abs() - SILENT_WEEKS)
                            .has_value();
    studio::store::Studio studio = studio::store::load(db, who);
    for (const studio::catalog::Piece& piece : studio::catalog::PIECES)
        career.canEquip |= easily(piece.levels[size_t(studio.level(piece.equipment) - 1)].price, me.cash);
    career::Record skill = career::record(db, who);
    career.practised = !skills::schema::enabled || !skills::store::streakMove(db, who, me.abs()).empty() ||
                       std::min({skill.lyrics, skill.flow, skill.voice, skill.prod}) >= skills::model::MAX_SKILL;
    constexpr int POST = 5; // energy; who has less left does it another week
    career.posted |= skill.energy < POST;
    career.practised |= skill.energy <= skills::model::SESSION_ENERGY;
    auto plays = db.value<int64_t>("SELECT streams FROM stats WHERE who = ? ORDER BY id DESC LIMIT 1", who);
    int next = std::max(week::state::fameTierForStreams(plays) - 1, 1);
    career.plays = double(plays);
    career.nextLevel = week::state::NO_FAME_TIER - next;
    career.levelAt = double(week::state::FAME_STREAMS[size_t(next) - 1]);
    career.best = db.value<double>("SELECT MAX(newviews) FROM songs WHERE who = ? AND released = 1", who);
    career.entry = db.value<double>("SELECT MIN(score) FROM hot WHERE who = ? AND id > 0", who);
    return career;
}

} // namespace

rules::BriefingFacts facts(db::Connection& db, int who) {
    constexpr int FRESH_WEEKS = 8; // of a song that isn't released
    StoredWeek now = week::state::stored(db, who);
    auto open = [&](const char* table, const char* condition) {
        return db.has(table)
                   ? db.value<int>(std::string("SELECT COUNT(*) FROM ") + table + " WHERE who = ? AND " + condition,
                                   who)
                   : 0;
    };
    rules::BriefingFacts facts{.week = now.week, .year = now.year, .scandals = open("scandal", "open = 1")};
    facts.bandEvent = open("band_event", "state = 'open'") > 0;
    facts.waiting = week::waiting(db, who);
    // Nobody tours from prison, and who is on tour takes no other one.
    if (open("tour_offer", "1") > 0 && career::record(db, who).free() && !career::job(db, who).isTour())
        facts.tourOffer = db.value<int>("SELECT MIN(weeksLeft) FROM tour_offer WHERE who = ?", who);
    facts.red = solvency::store::warning(db, who);
    if (business::schema::enabled) {
        business::store::BankState bank = business::store::bank(db, who);
        facts.loanBalance = bank.balance;
        facts.loanLimit = double(bank.limit);
        facts.taxWeek = true;
        facts.syncCount = open("offer", "1");
        if (facts.syncCount > 0) {
            constexpr int64_t HARDLY = 1000; // a part of the cash
            auto [left, pay] =
                *db.row<int, int64_t>("SELECT MIN(weeksLeft), MAX(pay) FROM offer WHERE who = ?", who);
            facts.syncWeeksLeft = left;
            facts.syncPays = pay >= career::record(db, who).cash / HARDLY;
        }
    }
    if (db.has("wellbeing")) facts.stress = db.row<double>("SELECT stress FROM wellbeing WHERE who = ?", who);
    if (db.has("rival"))
        std::tie(facts.beefHeat, facts.beefWith) =
            db.row<double, std::string>(
                  "SELECT heat, name FROM rival WHERE who = ? AND state = 'beef' ORDER BY heat "
                  "DESC LIMIT 1",
                  who)
                .value_or(std::tuple(0.0, ""));
    Figures figures = goals::metrics::read(db, who);
    if (auto challenge = liveops::store::current(db, who, &figures))
        facts.challenge = rules::Challenge{challenge->text, challenge->progress, challenge->weeksLeft};
    if (auto daily = liveops::store::daily(db, who, &figures); daily && daily->state == "open")
        facts.daily = rules::Challenge{daily->text, daily->progress, daily->streak};
    facts.storyOpen = saga::schema::enabled && open("arc", "state = 'open'") > 0;
    facts.world = abroad(db, who, now.abs());
    facts.staleDemos =
        db.value<int>("SELECT COUNT(*) FROM songs WHERE who = ? AND released = 0 AND year * 48 + month < ?", who,
                      now.abs() - FRESH_WEEKS);
    facts.labelWeeks = db.value<int>("SELECT weeks FROM labels WHERE who = ? AND now = 1", who);
    if (events::schema::enabled) openGoals(db, who, figures, facts);
    facts.beginning = beginning(db, who, figures);
    bool known = figures.hot100Best > 0 || figures.hot200Best > 0;
    if (known && career::record(db, who).free()) standing(db, who, now.abs(), facts);
    return facts;
}

std::vector<rules::BriefingItem> items(db::Connection& db, int who, size_t most) {
    rules::BriefingFacts now; // the dead are only told what happened
    if (career::record(db, who).alive()) now = facts(db, who);
    now.notices = db.rows<rules::Notice>(
        "SELECT message, COALESCE(weight, 0), scene FROM noti WHERE who = ? ORDER BY id DESC", who);
    return rules::items(now, most);
}

std::vector<timeline::TimelineEntry> timeline(db::Connection& db, int who, size_t most) {
    constexpr int LAST_WEEK = 48;
    using timeline::TimelineEntry;
    std::vector<TimelineEntry> entries;
    // What has no week of its own stands in the last one of its year, but never in the future.
    career::Record me = career::record(db, who);
    auto add = [&, today = std::pair(me.year, me.week)](int year, int week, const char* kind, std::string text) {
        std::tie(year, week) = std::min(std::pair(year, week), today);
        entries.push_back({year, week, kind, std::move(text)});
    };
    if (db.has("news")) // what it says of the player; trophies, films and goals come from their own tables
        entries = db.rows<TimelineEntry>(
            "SELECT year, week, kind, headline FROM news WHERE who = ?1 AND CASE "
            "WHEN kind IN ('award', 'film', 'goal') THEN 0 "
            "WHEN kind IN ('release', 'chart', 'video') THEN ref < ?2 "
            "WHEN kind IN ('artist', 'era', 'farewell', 'market', 'trend', 'world') THEN instr(headline, ?3) > 0 "
            "ELSE 1 END ORDER BY id",
            who, charts::schema::NPC_OFFSET, me.name);
    for (auto [id, year, win, what] : db.rows<int64_t, int, bool, std::string>(
             "SELECT awardID, year, win = 1, what FROM awards WHERE who = ? ORDER BY year, rowid", who)) {
        std::string result = win ? "Won: " : "Nominated: ";
        if (awards::catalog::Award award = awards::catalog::fromAwardId(id); award.category)
            add(year, award.ceremony->week, "award",
                result + awards::strings::category(*award.category, year) + " (" + award.ceremony->shortName +
                    "), " + what);
        else // the classic awards are given when the year is over
            add(year + 1, 1, "award", i18n::format(result + "#", what));
    }
    if (db.has("actor_contract")) // large parts, and what won or nearly did
        for (
            auto [title, release, nominated, won] : db.rows<std::string, int, bool, bool>(
                "SELECT title, release, nominated, won FROM actor_contract WHERE who = ? AND kind <> 'ad' AND "
                "release BETWEEN 1 AND ? AND phase <> 'fired' AND (size = 'LEAD' OR nominated = 1) ORDER BY release",
                who, me.abs())) {
            int year = time::calendar::yearOf(release);
            if (nominated)
                add(year, LAST_WEEK, "award",
                    i18n::format(won ? "Won: #" : "Nominated: #", i18n::format("# (Golden Reel)", title)));
            else
                add(year, time::calendar::weekOf(release), "release", i18n::format("Premiere: #", title));
        }
    size_t told = entries.size();
    auto mentioned = [&](const std::string& name) {
        return std::any_of(entries.begin(), entries.begin() + ptrdiff_t(told),
                           [&](const TimelineEntry& entry) { return entry.text.find(name) != std::string::npos; });
    };
    for (auto [name, year, profit] : db.rows<std::string, int, int64_t>(
             "SELECT name, year, profit FROM tours WHERE who = ? AND finished = 1 ORDER BY id", who)) {
        if (!name.empty() && mentioned(name)) continue;
        add(year, LAST_WEEK, "tour",
            "Tour finished - " + (name.empty() ? "Tour" : name) + (profit < 0 ? " (loss $" : " (profit $") +
                functions::comma(std::abs(profit)) + ")");
    }
    // Headlines are forgotten after a while; goals stay.
    if (db.has("goal"))
        for (auto [key, year, week] : db.rows<std::string, int, int>(
                 "SELECT key, year, week FROM goal WHERE who = ? ORDER BY year, week, rowid", who))
            if (const goals::catalog::Goal* goal = goals::catalog::find(key)) {
                std::string words = goal->words(db, who, era::model::isAnalog(year));
                if (!mentioned(goal->text) && !mentioned(words))
                    entries.push_back({year, week, "goal", events::strings::GOAL(i18n::tr(words))});
            }
    // What the papers wrote of isn't told twice.
    if (db.has("scandal"))
        for (auto [year, week, kind] :
             db.rows<int, int, std::string>("SELECT year, week, kind FROM scandal WHERE who = ? ORDER BY id", who))
            if (std::ranges::none_of(entries, [&](const TimelineEntry& entry) {
                    return entry.kind == "scandal" && entry.year == year && entry.week == week;
                }))
                entries.push_back({year, week, "scandal", "Scandal: " + kind});
    // The papers forget weddings and children after a year, a family doesn't.
    auto remember = [&](int abs, const char* kind, std::string text) {
        int year = time::calendar::yearOf(abs), week = time::calendar::weekOf(abs);
        if (std::ranges::none_of(entries, [&](const TimelineEntry& entry) {
                return entry.kind == kind && entry.year == year && std::abs(entry.week - week) <= 1;
            }))
            entries.push_back({year, week, kind, std::move(text)});
    };
    if (db.has("partner_events"))
        for (auto& [abs, note] : db.rows<int, std::string>(
                 "SELECT atWeek, note FROM partner_events WHERE who = ? AND kind = 'milestone' AND note = 'You got "
                 "married.' ORDER BY rowid",
                 who))
            remember(abs, "wedding", note);
    if (db.has("partner_children"))
        for (
            auto& [abs, name] : db.rows<int, std::string>(
                "SELECT bornAbs, name FROM partner_children WHERE who = ? AND bornAbs > 0 AND name <> '' ORDER BY id",
                who))
            remember(abs, "birth", i18n::fill("# was born.", {name}));
    return timeline::merge(std::move(entries), most);
}

} // namespace game::briefing::store
