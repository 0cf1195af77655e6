// The band's week: pay, moods, who leaves, who gets better, and what happens between them.
#include "career/news.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "career/week/state.h"
#include "core/db/connection.h"
#include "core/scattered.h"
#include "world/band/schema.h"
#include "world/band/store.h"
#include "world/band/strings.h"

#include <set>

namespace game::band {

using model::BandMember;

namespace {

constexpr int ALONE = 4;     // weeks before this one without practice or a talk, until a member feels forgotten
constexpr int NEW_FACES = 8; // weeks that musicians wait to be hired
// LOST is charged for each member who leaves, UNPAID once a week however many went without pay.
constexpr double LOST = -10, UNPAID = -4; // chemistry

// Lives for one update of one career. payMembers() fills the set of unpaid members that moods()
// reads, so pay has to come first. Whoever leaves in moods() is still in the list read at the
// start, which is why events() reads the band again.
class Week {
public:
    // The seed depends on the career and the week alone, so the same week draws the same numbers;
    // a draw added or dropped in one step changes what later steps get. Fields are set in the
    // order of their declaration, so abs has to stay declared before random.
    Week(db::Connection& db, int who, const WeekState& state, WeekTotals& totals)
        : db(db), who(who), abs(state.abs()), state(state), totals(totals),
          random(scattered(int64_t(who) * 104729 + int64_t(abs) * 31)), members(store::members(db, who)),
          tier(week::state::tierScore(db, who)) {}

    void run() {
        if (members.empty()) return;
        payCoaches();
        payMembers();
        moods();
        // New faces come in weeks divisible by 8, such as 16 and 24, and also whenever nobody is
        // left to hire.
        if (abs % NEW_FACES == 0 || !db.row<int>("SELECT 1 FROM band_pool WHERE who = ?", who))
            store::refreshPool(db, who, tier, random);
        grow();
        events();
    }

private:
    void tell(const std::string& text, week::Weight weight = week::Weight::NEWS, const char* scene = "band") {
        week::notify(db, who, text, weight, scene);
    }

    // The salary is booked before the weeks go down, so a coach with 1 week left is paid for it
    // and then removed. An id the model does not know costs nothing but runs out all the same.
    void payCoaches() {
        for (auto& [member, id, weeks] :
             db.rows<int, std::string, int>("SELECT member, id, weeks FROM band_coach WHERE who = ?", who)) {
            if (const skills::model::CoachDef* coach = skills::model::coach(id))
                totals.spend("BAND", coach->salary);
            if (weeks > 1)
                db.exec("UPDATE band_coach SET weeks = weeks - 1 WHERE who = ? AND member = ?", who, member);
            else
                db.exec("DELETE FROM band_coach WHERE who = ? AND member = ?", who, member);
        }
    }

    void payMembers() {
        int wage = model::wage(tier);
        int64_t income = 0;
        for (const char* line : {"VIEWS", "RECORD SALES", "MERCH"}) income += week::ledger::earned(db, who, line);
        for (const BandMember& member : members) {
            if (member.isPlayer) continue;
            if (member.share > 0) {
                // Shares come from the three lines above only, and an income below 0 makes a share
                // of 0. Somebody on a share can therefore not end up among the unpaid.
                totals.spend("BAND", std::max(int64_t(0), model::shareOf(income, member.share)));
            } else if (wage <= career::record(db, who).cash) {
                totals.spend("BAND", wage);
                db.exec("UPDATE band_member SET pay = ? WHERE who = ? AND id = ?", wage, who, member.id);
            } else {
                unpaid.insert(member.id);
            }
        }
    }

    void moods() {
        bool topTen =
            db.row<int>("SELECT 1 FROM (SELECT id FROM hot WHERE who = ?1 AND id > 0 ORDER BY score DESC, "
                        "rowid LIMIT 10) h JOIN songs s ON s.id = h.id AND s.who = ?1 AND s.released = 1",
                        who)
                .has_value();
        std::set<int> inContact, trained;
        for (auto& [member, week, skill] : db.rows<int, int, std::string>(
                 "SELECT member, abs, skill FROM band_week WHERE who = ? AND abs >= ?", who, abs - ALONE)) {
            // Any row counts as contact, but training needs a practice in this very week. In week
            // 20 the rows from week 16 on are read, so somebody last seen in week 15 loses 2 more
            // morale below.
            inContact.insert(member);
            if (week == abs && skill != "TALK") trained.insert(member);
        }
        size_t active = members.size();
        int practised = 0;
        for (const BandMember& member : members) {
            if (member.isPlayer) continue;
            bool paid = !unpaid.contains(member.id), practice = trained.contains(member.id);
            practised += practice;
            int delta = model::moraleWeek({.paid = paid, .trained = practice, .topTen = topTen, .unpaid = !paid}) -
                        2 * !inContact.contains(member.id);
            double morale = model::morale(member.morale, delta);
            // One week at or above BAD_MOOD sets the count back to 0, so only low weeks in a row
            // add up.
            int weeksLow = morale < model::BAD_MOOD ? member.weeksLow + 1 : 0;
            // active goes down with each one who leaves, so departures in the same week cannot
            // take the band below LEAST. With room for one, the lowest id that wants to go leaves
            // and the others stay.
            bool leaves = active > model::LEAST && model::leaves(morale, weeksLow, member.trait);
            db.exec("UPDATE band_member SET morale = ?, weeksLow = ?, status = ? WHERE who = ? AND id = ?", morale,
                    weeksLow, leaves ? "left" : "active", who, member.id);
            if (!leaves) continue;
            active--;
            db.exec("DELETE FROM band_coach WHERE who = ? AND member = ?", who, member.id);
            tell(strings::LEFT_THE_BAND(member.name), week::Weight::DANGER);
            career::report(db, who, state.year, state.week, "band",
                           strings::WITHOUT(career::record(db, who).name, member.name));
            store::changeChemistry(db, who, LOST);
        }
        // From 1 to 3 points are gained, as at most two practising members count. Two who
        // practised and somebody unpaid make 1 + 2 - 4 = -1.
        store::changeChemistry(db, who, 1 + std::min(2, practised) + (unpaid.empty() ? 0 : UNPAID));
    }

    void grow() {
        for (const BandMember& member : members) {
            // No number is drawn for the player, as the first test already skips them. For the
            // others the chance depends on the trait, and a hit raises one random move by a level.
            if (member.isPlayer || random.fraction() >= model::improveChance(member.trait)) continue;
            const skills::model::SkillDef& skill = random.pick(skills::model::SKILLS);
            std::string_view move = random.pick(skill.moves);
            db.exec("UPDATE band_move SET level = MIN(?, level + 1), touched = ? WHERE who = ? AND member = ? AND "
                    "skill = ? AND move = ?",
                    skills::model::MAX_MOVE, abs, who, member.id, skill.key, move);
        }
    }

    void events() {
        if (std::optional<store::OpenBandEvent> open = store::openEvent(db, who)) {
            // An event still waiting for its answer also keeps new ones away. When it expires the
            // second choice is taken, and the week ends without another event.
            if (abs - open->abs < events::EXPIRES) return;
            // The sign is turned because spend() takes a cost while the effect counts wages as a
            // gain: -2 at a wage of 300 is booked as 600 spent.
            if (const events::BandEffects* effects = store::settle(db, who, 2))
                totals.spend("BAND", int64_t(-effects->wages) * model::wage(tier));
            if (open->event) tell(strings::NOBODY_ANSWERED(i18n::tr(open->wording->title)));
            return;
        }
        int last = db.value<int>("SELECT lastEventAbs FROM band_meta WHERE who = ?", who);
        if (abs - last < events::EVERY || random.fraction() >= events::CHANCE) return;
        std::vector<BandMember> now = store::members(db, who), others = now;
        // The player cannot be the one an event is about, but stays in others and can be picked as
        // the second member.
        std::erase_if(now, [](const BandMember& member) { return member.isPlayer; });
        if (now.empty()) return;
        const BandMember& member = random.pick(now);
        std::erase_if(others, [&](const BandMember& other) { return other.id == member.id; });
        const events::BandEventDef* event = events::pick(member.trait, !others.empty(), random);
        if (!event) return;
        int second = event->pair ? random.pick(others).id : 0;
        store::addEvent(db, who, abs, member.id, event->id, second);
        // Reading the event back gives its wording. The result can be dereferenced because an open
        // event would have ended this function earlier, so the one just added is the one found.
        tell(strings::NEWS(i18n::tr(store::openEvent(db, who)->wording->title)), week::Weight::ROUTINE,
             "band_event");
    }

    db::Connection& db;
    int who, abs;
    const WeekState& state;
    WeekTotals& totals;
    ChartRandom random;
    std::vector<BandMember> members; // as the week began
    int tier;                        // of the leader's fame
    std::set<int> unpaid;
};

void update(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (schema::enabled && state.alive()) Week(db, who, state, totals).run(); // nobody leads it any more
}

// Built during static initialisation, which enters update into the weekly pipeline under this
// name.
const week::pipeline::Part part("week.band.update", update);

} // namespace
} // namespace game::band
