#include "progress/briefing/store.h"

#include "business/business/schema.h"
#include "business/business/store.h"
#include "business/solvency/store.h"
#include "career/chapters.h"
#include "career/era.h"
#include "career/job.h"
#include "career/record.h"
#include "career/week/state.h"
#include "character/skills/store.h"
#include "core/db/connection.h"
#include "core/time/calendar.h"
#include "music/analog/store.h"
#include "music/awards/catalog.h"
#include "music/awards/strings.h"
#include "music/promotion/store.h"
#include "music/releases/store.h"
#include "phone/social2/store.h"
#include "progress/briefing/strings.h"
#include "progress/events/schema.h"
#include "progress/goals/catalog.h"
#include "progress/liveops/store.h"
#include "saga/schema.h"
#include "world/world/catalog.h"
#include "world/world/peaks.h"

#include <algorithm>
#include <set>

namespace game::briefing::store {

namespace {

// The newest success in another country, for two weeks.
std::string abroad(db::Connection& db, int who, int now) {
    constexpr int WEEKS = 2;
    if (db.has("world_moment"))
        if (auto moment = db.row<std::string, std::string>("SELECT kind, country FROM world_moment WHERE who = ? "
                                                           "AND kind IN ('entry', 'number1') AND abs >= ? "
                                                           "ORDER BY abs DESC, rowid DESC LIMIT 1",
                                                           who, now - WEEKS))
            return (std::get<0>(*moment) == "number1" ? strings::TOP_ABROAD : strings::ENTRY_ABROAD)(
                world::catalog::within(std::get<1>(*moment)));
    if (db.has("world_cert_log"))
        if (auto plaque = db.row<std::string, std::string>(
                "SELECT level, country FROM world_cert_log WHERE who = ? AND abs >= "
                "? ORDER BY abs DESC LIMIT 1",
                who, now - WEEKS))
            return strings::PLAQUE_ABROAD(i18n::tr(std::get<0>(*plaque)),
                                          world::catalog::within(std::get<1>(*plaque)));
    return {};
}

// The open goal that is closest to being reached.
void nearGoal(db::Connection& db, int who, const goals::metrics::CareerFigures& figures,
              rules::BriefingFacts& facts) {
    auto keys = db.rows<std::string>("SELECT key FROM goal WHERE who = ?", who);
    std::set<std::string> done(keys.begin(), keys.end());
    for (const goals::catalog::Goal& goal : goals::catalog::GOALS) {
        double ratio = goal.figure(figures) / goal.threshold;
        if (ratio < rules::GOAL_NEAR || ratio >= 1 || ratio <= facts.goalRatio || done.contains(goal.key)) continue;
        facts.goalRatio = ratio;
        facts.goalTitle = goal.words(db, who, era::store::isAnalog(db, who));
    }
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
    rules::BriefingFacts facts{.week = now.week,
                               .red = solvency::store::warning(db, who),
                               .waiting = week::waiting(db, who),
                               .scandals = open("scandal", "open = 1"),
                               .bandEvent = open("band_event", "state = 'open'") > 0};
    if (db.has("wellbeing")) facts.stress = db.value<double>("SELECT stress FROM wellbeing WHERE who = ?", who);
    business::store::BankState bank = business::store::bank(db, who);
    facts.loanBalance = bank.balance;
    facts.loanLimit = double(bank.limit);
    facts.syncCount = open("offer", "1");
    if (facts.syncCount > 0)
        facts.syncWeeksLeft = db.value<int>("SELECT MIN(weeksLeft) FROM offer WHERE who = ?", who);
    // Nobody tours from prison, and who is on tour takes no other one.
    if (open("tour_offer", "1") > 0 && career::record(db, who).free() && !career::job(db, who).isTour())
        facts.tourOffer = db.value<int>("SELECT MIN(weeksLeft) FROM tour_offer WHERE who = ?", who);
    if (db.has("rival"))
        facts.beefHeat = db.value<double>("SELECT MAX(heat) FROM rival WHERE who = ? AND state = 'beef'", who);
    goals::metrics::CareerFigures figures = goals::metrics::read(db, who);
    // In its first week a notice tells of it.
    if (auto challenge = liveops::store::current(db, who, &figures);
        challenge && challenge->weeksLeft < liveops::model::WEEKS - 1)
        facts.challenge = rules::Challenge{challenge->text, challenge->progress, challenge->weeksLeft};
    if (auto daily = liveops::store::daily(db, who, &figures); daily && daily->state == "open")
        facts.daily = rules::Challenge{daily->text, daily->progress, daily->streak};
    facts.storyOpen = saga::schema::enabled && open("arc", "state = 'open'") > 0;
    facts.world = abroad(db, who, now.abs());
    facts.staleDemos =
        db.value<int>("SELECT COUNT(*) FROM songs WHERE who = ? AND released = 0 AND year * 48 + month < ?", who,
                      now.abs() - FRESH_WEEKS);
    facts.labelWeeks = db.value<int>("SELECT weeks FROM labels WHERE who = ? AND now = 1", who);
    if (events::schema::enabled) nearGoal(db, who, figures, facts);
    return facts;
}

std::vector<rules::BriefingItem> items(db::Connection& db, int who, size_t most) {
    if (!career::record(db, who).alive()) return {{"STORY", rules::URGENT, "legacy", strings::LEGACY}};
    return rules::items(facts(db, who), most);
}

std::vector<rules::BriefingItem> notices(db::Connection& db, int who,
                                         const std::vector<rules::BriefingItem>& told) {
    auto notices =
        db.rows<rules::BriefingItem>("SELECT 'NOTICE', weight, scene, message, 0 FROM noti WHERE who = ? "
                                     "ORDER BY COALESCE(weight, 0) DESC, id DESC",
                                     who);
    auto reads = [](const rules::BriefingItem& item) { return i18n::tr(item.line); };
    std::erase_if(notices, [&](const auto& notice) { return std::ranges::count(told, reads(notice), reads) > 0; });
    return notices;
}

std::optional<rules::BriefingItem> nextStep(db::Connection& db, int who) {
    constexpr int64_t RELEASE = 750; // what it costs to put out a song
    constexpr int SILENT_WEEKS = 4;
    WeekState me = week::state::load(db, who);
    bool known = world::store::peaks(db, who).best > 0 || world::store::peaks(db, who, true).best > 0;
    if (!me.free() || known || career::livesOtherwise(db, who)) return std::nullopt;
    auto step = [](const char* scene, std::string line) {
        return rules::BriefingItem{"NEXT", 0, scene, std::move(line)};
    };
    struct Song {
        int64_t id;
        std::string title;
        int abs, promo;
    };
    auto newest = [&](int released) {
        return db.row<Song>("SELECT id, title, year * 48 + month, promo FROM songs WHERE who = ? AND released = ? "
                            "AND (released = 1 OR album = 1) ORDER BY year * 48 + month DESC, id DESC LIMIT 1",
                            who, released);
    };
    std::optional<Song> out = newest(1), finished = newest(0);
    int album =
        db.value<int>("SELECT MAX(year * 48 + month) FROM albums WHERE who = ? AND released = 1 AND id > 1", who);
    int quiet = out ? me.abs() - std::max(out->abs, album) : 0;
    if (!out && !finished) return step("newsong", strings::FIRST_SONG);
    if (!out) return step("unreleased", strings::FIRST_RELEASE(finished->title));
    if (me.cash < RELEASE && me.job.id == 0) return step("job", strings::WORK);
    if (quiet >= SILENT_WEEKS)
        return finished ? step("unreleased", strings::RELEASE(quiet, finished->title))
                        : step("newsong", strings::WRITE(quiet));
    constexpr int ALBUM = 6;
    if (auto drafts = releases::store::drafts(db, who); !drafts.empty())
        return step("unr_albums", strings::FINISH(drafts[0].name));
    int singles = db.value<int>("SELECT COUNT(*) FROM songs WHERE who = ? AND released = 1 AND album = 1 AND "
                                "COALESCE(album2, 0) <= 1",
                                who);
    if (singles >= ALBUM) return step("newalbum", strings::ALBUM(singles));
    if (int64_t price = promotion::store::offer(db, who, out->id).price(1);
        out->promo == 0 && price > 0 && price <= me.cash / 4) // nothing is risked
        return step("promo", strings::PROMOTE(out->title));
    if (me.analog && analog::store::cooldown(db, who, analog::store::Action::TOUR) == 0)
        return step("radio", strings::RADIO);
    if (!me.analog && social2::store::active(db, who) &&
        !db.row<int>("SELECT 1 FROM social2_post WHERE who = ? AND year * 48 + week > ?", who,
                     me.abs() - SILENT_WEEKS))
        return step("socialmedia", strings::POST);
    if (me.energy > skills::model::SESSION_ENERGY && skills::store::streakMove(db, who, me.abs()).empty())
        return step("skills2", strings::PRACTISE);
    return std::nullopt;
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
    entries = db.rows<TimelineEntry>("SELECT year, week, kind, headline FROM news WHERE who = ? ORDER BY id", who);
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
    if (db.has("scandal"))
        for (auto [year, week, kind] :
             db.rows<int, int, std::string>("SELECT year, week, kind FROM scandal WHERE who = ? ORDER BY id", who))
            entries.push_back({year, week, "scandal", "Scandal: " + kind});
    return timeline::merge(std::move(entries), most);
}

} // namespace game::briefing::store
