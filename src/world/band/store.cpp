/*
 * Keeps the band of one career in database tables keyed by who, and changes it by the rules of the
 * game. Reading starts from members(), which gives nothing for a solo career and takes the skills
 * from band_move, or for the player from the career's own record. A change with a price checks
 * first, then takes the payment and writes last, so a refusal leaves the band as it was. Practices
 * and talks are logged in band_week, which the streak, the limit on talks and the weekly moods
 * read back. Events are opened by addEvent, read by openEvent and closed by settle.
 */
#include "world/band/store.h"

#include "career/purse.h"
#include "career/record.h"
#include "career/week/state.h"
#include "core/db/transaction.h"
#include "world/band/schema.h"
#include "world/band/strings.h"

namespace game::band::store {

using skills::model::CoachDef;
using skills::model::SkillDef;

namespace {

// Founders and musicians hired later start with the same morale, as both go through write(); the
// chemistry is set once, when the band is founded.
constexpr double FIRST_MORALE = 60, FIRST_CHEMISTRY = 50;
// Charged by hire() and release(). A member who walks out during the weekly update costs LOST in
// week.cpp instead.
constexpr double CHANGED = -5; // what anybody's coming or going does to the chemistry
constexpr double GOOD_TALK = 3;
// streak() skips rows with this marker, so a talk between two practices does not break the run.
// The weekly moods compare with the same word spelled out in week.cpp, so both have to change
// together.
constexpr const char* TALK = "TALK"; // in place of a skill, in the log of the weeks
constexpr const char* NOBODY = "NOT AVAILABLE";

// The player's own skills, or what the others have practised.
void addSkills(db::Connection& db, int who, std::vector<BandMember>& members) {
    // The rows cover everybody who ever had moves, also those who left; whoever is not in the
    // given list is passed over. A skill is the sum of its move levels, so 3, 2 and 1 make 6, with
    // MAX_SKILL as the ceiling.
    auto of = [&](int id) { return std::ranges::find(members, id, &BandMember::id); };
    for (auto& [id, skill, points] : db.rows<int, std::string, int>(
             "SELECT member, skill, SUM(level) FROM band_move WHERE who = ? GROUP BY member, skill", who))
        if (auto member = of(id); member != members.end())
            member->skills[skill] = std::min(points, skills::model::MAX_SKILL);
    // write() stores no moves for the player, so the loop above finds none and the four skills
    // come from the career's record. They replace the whole map, and any fraction is cut off.
    for (BandMember& member : members)
        if (member.isPlayer) {
            career::Record me = career::record(db, who);
            member.skills = {{"lyrics", int(me.lyrics)},
                             {"flow", int(me.flow)},
                             {"voice", int(me.voice)},
                             {"prod", int(me.prod)}};
        }
}

// The sum is held between 0 and 100: 2 with -5 ends at 0, 99 with 3 at 100. An id without a row
// changes nothing, which settle() needs for events where the second member is 0.
void changeMorale(db::Connection& db, int who, int member, double by) { // the player's mood is the player's
    db.exec(
        "UPDATE band_member SET morale = MAX(0, MIN(100, morale + ?)) WHERE who = ? AND id = ? AND isPlayer = 0",
        by, who, member);
}

// Adds one member, for founding and hiring alike; ?2 serves as both id and slot. Everybody but the
// player starts on the standard share, with no fixed pay. It takes several statements, so the
// caller has to hold the transaction.
void write(db::Connection& db, int who, int id, const BandSpec::Member& member, int abs) {
    db.exec("INSERT INTO band_member (who, id, slot, name, sex, age, role, trait, morale, pay, share, joinedAbs, "
            "status, isPlayer, weeksLow) "
            "VALUES (?1, ?2, ?2, ?3, ?4, ?5, ?6, ?7, ?8, 0, ?9, ?10, 'active', ?11, 0)",
            who, id, member.name, member.sex, member.age, member.role, member.trait, FIRST_MORALE,
            member.isPlayer ? 0 : model::SHARE, abs, member.isPlayer);
    // The player's points overwrite the career's own skills and make no band_move rows. This is
    // why moves() and practice() hand the player on to the skills store.
    if (member.isPlayer) {
        auto points = [&](const char* skill) { return model::pointsOf(member.points, skill); };
        db.exec("UPDATE data SET lyrics = ?, flow = ?, voice = ?, prod = ? WHERE who = ?", points("lyrics"),
                points("flow"), points("voice"), points("prod"), who);
        return;
    }
    // The rows have to exist from the start, because practice(), learn() and the weekly growth
    // only update a move and never insert one.
    for (const SkillDef& skill : skills::model::SKILLS) {
        auto levels = skills::model::levelsFor(model::pointsOf(member.points, skill.key));
        for (size_t i = 0; i < levels.size(); i++)
            db.exec("INSERT INTO band_move (who, member, skill, move, level, touched) "
                    "VALUES (?, ?, ?, ?, ?, 0)",
                    who, id, skill.key, skill.moves[i], levels[i]);
    }
}

// "lyrics=8,flow=2,voice=2,prod=2"
std::string pointsText(const SkillPoints& points) {
    std::string text;
    for (std::string_view skill : model::SKILLS)
        text +=
            (text.empty() ? "" : ",") + std::string(skill) + "=" + std::to_string(model::pointsOf(points, skill));
    return text;
}
// Reads back what pointsText() wrote. In "lyrics=8,flow=2" flow is found at 9; adding its 4
// letters and the equals sign leads to 14, where atoi reads the 2 and stops at the next comma. A
// skill that is not in the text gets no entry.
SkillPoints pointsFrom(const std::string& text) {
    SkillPoints points;
    for (std::string_view skill : model::SKILLS)
        if (size_t at = text.find(std::string(skill) + "="); at != std::string::npos)
            points.emplace(skill, std::atoi(text.c_str() + at + skill.size() + 1));
    return points;
}

// Share and wage are written together, and callers pass 0 for the one that does not apply, so a
// member is never on both. No changed row means the id is the player's, has left or does not
// exist, and that is refused.
Outcome setPay(db::Connection& db, int who, int id, int share, int pay) {
    bool paid =
        db.exec("UPDATE band_member SET share = ?, pay = ? WHERE who = ? AND id = ? AND status = 'active' AND "
                "isPlayer = 0",
                share, pay, who, id) > 0;
    return paid ? done() : refuse(NOBODY);
}

} // namespace

// The order by id is the order of joining, as founding counts up from 1 and hire() goes on from
// the highest. With all set, those who left come too. An empty list is how atItsBest() and the
// weekly update notice a solo career.
std::vector<BandMember> members(db::Connection& db, int who, bool all) {
    if (!schema::isBand(db, who)) return {};
    auto found = db.rows<BandMember>(
        "SELECT id, name, role, trait, COALESCE(morale, 0), COALESCE(pay, 0), COALESCE(share, 0), status, "
        "COALESCE(isPlayer, 0), COALESCE(weeksLow, 0), COALESCE(sex, 1) FROM band_member WHERE who = ?1 AND "
        "(?2 OR status = 'active') ORDER BY id",
        who, all);
    addSkills(db, who, found);
    return found;
}

// Looks among the active members only, so somebody who left is refused by practice(), hireCoach(),
// release() and talk() just like an id that never existed.
std::optional<BandMember> member(db::Connection& db, int who, int id) {
    std::vector<BandMember> band = members(db, who);
    auto found = std::ranges::find(band, id, &BandMember::id);
    if (found == band.end()) return std::nullopt;
    return *found;
}

// Once a band is founded, the career's record carries the band's name, so the player's own name
// has to come from the member row. Without a band, or with an empty name there, the record's name
// is used.
std::string person(db::Connection& db, int who) {
    std::optional<std::string> own;
    if (schema::isBand(db, who))
        own = db.row<std::string>("SELECT name FROM band_member WHERE who = ? AND isPlayer = 1", who);
    return own && !own->empty() ? *own : career::record(db, who).name;
}

// A player called Max in a band called Foxes becomes "Max (Foxes)". In a solo career both names
// are the same and only one is shown.
std::string billed(db::Connection& db, int who) {
    std::string own = person(db, who), known = career::record(db, who).name;
    return own == known ? own : own + " (" + known + ")";
}

double chemistry(db::Connection& db, int who) {
    return schema::isBand(db, who) ? db.value<double>("SELECT chemistry FROM band_meta WHERE who = ?", who) : 0;
}

// Clamped at each change, so a band at 3 that loses 5 stands at 0, and a later gain counts from
// there.
void changeChemistry(db::Connection& db, int who, double by) {
    db.exec("UPDATE band_meta SET chemistry = MAX(0, MIN(100, chemistry + ?)) WHERE who = ?", by, who);
}

// One member can appear several times: writer 1, rapper 1, vocal 2 and producer 0 give LYRICS and
// FLOW for 1, VOICE for 2 and no line for the production. A solo career or a song without a row
// gives an empty list.
std::vector<SongCredit> credits(db::Connection& db, int who, int64_t song) {
    auto row =
        schema::isBand(db, who)
            ? db.row<int, int, int, int>(
                  "SELECT writer, rapper, vocal, producer FROM band_song WHERE who = ? AND song = ?", who, song)
            : std::nullopt;
    if (!row) return {};
    auto [writer, rapper, vocal, producer] = *row;
    std::vector<SongCredit> credits{
        {writer, "LYRICS"}, {rapper, "FLOW"}, {vocal, "VOICE"}, {producer, "PRODUCTION"}};
    std::erase_if(credits, [](const SongCredit& credit) { return credit.member == 0; }); // hired
    return credits;
}

// A band works with its best players.
static void atItsBest(db::Connection& db, int who, WeekState& state) {
    // The check for an empty band has to come first, since the result of bestOf is dereferenced;
    // it also leaves a solo career's state alone. Flow and voice are not touched here.
    std::vector<BandMember> band = members(db, who);
    if (band.empty()) return;
    state.prod = model::bestOf(band, "prod")->skill("prod");
    state.lyrics = model::bestOf(band, "lyrics")->skill("lyrics");
}
// Built during static initialisation, which hands atItsBest to the week's state; nothing in this
// file calls that function directly.
static const week::state::Adjust entry(atItsBest);

// ---- founding

Outcome createBand(db::Connection& db, int who, const BandSpec& spec) {
    // All checks run before the first write, and the first that fails gives the answer: the size,
    // each member's points, exactly one player, then the name.
    if (spec.members.size() < model::LEAST || spec.members.size() > model::MOST) return refuse(strings::BAND_HELP);
    for (const BandSpec::Member& member : spec.members)
        if (Outcome fits = model::allocate(member.points); !fits) return fits;
    if (std::ranges::count(spec.members, true, &BandSpec::Member::isPlayer) != 1)
        return refuse(strings::WHO_YOU_ARE);
    if (spec.name.empty()) return refuse(strings::NAME_BAND);
    return db::transaction::run(db, [&] {
        schema::ensure(db, who);
        int abs = career::record(db, who).abs();
        // An earlier band under the same who is cleared first, because the new members take their
        // ids from 1 again.
        for (const char* table : {"band_meta", "band_member", "band_move"})
            db.exec("DELETE FROM " + std::string(table) + " WHERE who = ?", who);
        db.exec("INSERT INTO band_meta (who, mode, name, chemistry, formedAbs, lastEventAbs) "
                "VALUES (?, 'band', ?, ?, ?, 0)",
                who, spec.name, FIRST_CHEMISTRY, abs);
        db.exec("UPDATE data SET name = ? WHERE who = ?", spec.name, who);
        int id = 0;
        for (const BandSpec::Member& member : spec.members) write(db, who, ++id, member, abs);
        // The weekly update in week.cpp does nothing until this is set.
        schema::enabled = true;
        return done();
    });
}

// ---- practice

skills::store::MoveLevels moves(db::Connection& db, int who, const BandMember& member) {
    // Levels are placed by the position of the move within its skill. Each skill gets an entry
    // before the rows are read, so one without rows can still be looked up; rows with a skill or
    // move the model does not know are skipped.
    if (member.isPlayer) return skills::store::moves(db, who);
    skills::store::MoveLevels all;
    for (const SkillDef& skill : skills::model::SKILLS) all[skill.key] = {};
    for (auto& [key, move, level] : db.rows<std::string, std::string, int>(
             "SELECT skill, move, level FROM band_move WHERE who = ? AND member = ?", who, member.id))
        if (const SkillDef* skill = skills::model::find(key))
            for (size_t i = 0; i < skill->moves.size(); i++)
                if (skill->moves[i] == move) all[skill->key][i] = level;
    return all;
}

// Whether the band's latest practice was this one, this week or the week before.
static bool streak(db::Connection& db, int who, int member, std::string_view move, int abs) {
    // Only the latest logged practice counts, with rowid deciding within a week, so a session of
    // another member in between ends the run. In week 12 a last practice from week 11 or 12
    // qualifies, one from week 10 does not.
    auto last =
        db.row<int, int, std::string>("SELECT abs, member, move FROM band_week WHERE who = ? AND skill <> ? "
                                      "ORDER BY abs DESC, rowid DESC LIMIT 1",
                                      who, TALK);
    if (!last) return false;
    auto& [week, whose, which] = *last;
    return week >= abs - 1 && whose == member && which == move;
}

skills::store::PracticeResult practice(db::Connection& db, int who, int id, std::string_view key,
                                       std::string_view move, int abs) {
    std::optional<BandMember> member = store::member(db, who, id);
    if (!member) return {refuse(NOBODY)};
    return db::transaction::run(db, [&]() -> skills::store::PracticeResult {
        // The sessions are counted for the whole band, so this check stands before the player's
        // practice is handed to the skills store.
        if (skills::store::sessionsLeft(db, who, abs) <= 0) return {refuse(strings::NO_SESSIONS)};
        if (member->isPlayer) return skills::store::practice(db, who, key, move, abs);
        auto level =
            db.row<int>("SELECT level FROM band_move WHERE who = ? AND member = ? AND skill = ? AND move = ?", who,
                        id, key, move);
        if (!level) return {refuse(NOBODY)};

        // The price follows from the level before the practice. Energy is taken ahead of all
        // updates, so a member is not trained when the payment is refused.
        skills::store::PracticeResult result{done(), skills::model::cost(*level)};
        if (Outcome paid = purse::pay(db, who, {.energy = result.cost}); !paid) return {paid};
        skills::store::SkillWeek week = skills::store::week(db, who, abs);
        // A coach helps only in the skill they teach and while weeks are left; otherwise
        // result.coach stays null and gain() is told there was none.
        if (skills::store::SkillCoach hired = coach(db, who, *member); hired.weeks > 0 && hired.id == key)
            result.coach = skills::model::coach(hired.id);
        // The streak has to be asked before this session is logged below, or it would find itself
        // as the latest practice and always hold.
        result.levels =
            skills::model::gain({week.focus == key, streak(db, who, id, move, abs), result.coach != nullptr});
        result.level = std::min(skills::model::MAX_MOVE, *level + result.levels);
        db.exec(
            "UPDATE band_move SET level = ?, touched = ? WHERE who = ? AND member = ? AND skill = ? AND move = ?",
            result.level, abs, who, id, key, move);
        week.sessions++;
        week.last = move;
        skills::store::setWeek(db, who, abs, week);
        db.exec("INSERT INTO band_week (who, abs, member, skill, move) "
                "VALUES (?, ?, ?, ?, ?)",
                who, abs, id, key, move);
        return result;
    });
}

skills::store::SkillCoach coach(db::Connection& db, int who, const BandMember& member) {
    if (member.isPlayer) return skills::store::coach(db, who);
    return db
        .row<skills::store::SkillCoach>("SELECT id, weeks FROM band_coach WHERE who = ? AND member = ?", who,
                                        member.id)
        .value_or(skills::store::SkillCoach{});
}

// The fee is paid before the old coach is removed, so somebody who cannot afford the new one keeps
// the one they have. Each member has one coach at most, and weeks left with the former are lost.
Outcome hireCoach(db::Connection& db, int who, int id, std::string_view coachId) {
    std::optional<BandMember> member = store::member(db, who, id);
    const CoachDef* coach = skills::model::coach(coachId);
    if (!member || !coach) return refuse(NOBODY);
    if (member->isPlayer) return skills::store::engage(db, who, coachId);
    return db::transaction::run(db, [&]() -> Outcome {
        if (Outcome paid = purse::pay(db, who, {.cash = coach->fee()}); !paid) return paid;
        db.exec("DELETE FROM band_coach WHERE who = ? AND member = ?", who, id);
        db.exec("INSERT INTO band_coach (who, member, id, weeks) "
                "VALUES (?, ?, ?, ?)",
                who, id, coach->id, coach->weeks);
        return done();
    });
}

// ---- who plays in it

std::vector<PoolMusician> pool(db::Connection& db, int who) {
    std::vector<PoolMusician> found;
    for (auto& [id, name, sex, role, trait, points] :
         db.rows<int64_t, std::string, int, std::string, std::string, std::string>(
             "SELECT id, name, sex, role, trait, points FROM band_pool WHERE who = ? ORDER BY id", who))
        found.push_back({id, name, sex, role, trait, pointsFrom(points)});
    return found;
}

void refreshPool(db::Connection& db, int who, int tierScore, Random& random) {
    constexpr int MUSICIANS = 6, OFFSET = 11, TRIES = 20;
    db::transaction::run(db, [&] {
        db.exec("DELETE FROM band_pool WHERE who = ?", who);
        std::vector<std::string> names;
        for (const BandMember& member : members(db, who)) names.push_back(member.name);
        for (int i = 1; i <= MUSICIANS; i++) {
            std::string_view role = random.pick(model::ROLES).name;
            std::string_view trait = random.pick(model::TRAITS).name;
            SkillPoints points = model::randomAllocation(role, random);
            // Musician 2 starts with number 22 and goes on to 23, 24 and at most 42 while the name
            // is related to one in the band or among the new faces. The name from the twentieth
            // try is taken without another check.
            std::string name = model::memberName(random, i * OFFSET);
            auto known = [&](const std::string& other) { return model::related(other, name); };
            for (int next = 1; next <= TRIES && std::ranges::any_of(names, known); next++)
                name = model::memberName(random, i * OFFSET + next);
            names.push_back(name);
            // The drawn number is not used, but without the draw all later ones from the same
            // source would shift and other musicians would come.
            random.fraction(); // for the sex, which the name tells
            db.exec("INSERT INTO band_pool (who, id, name, sex, role, trait, points, ask) "
                    "VALUES (?, NULL, ?, ?, ?, ?, ?, ?)",
                    who, name, model::sexOf(name), role, trait, pointsText(points), model::wage(tierScore));
        }
    });
}

Outcome hire(db::Connection& db, int who, int64_t id) {
    constexpr int AGE = 20;
    if (members(db, who).size() >= model::MOST) return refuse(strings::BAND_FULL);
    std::vector<PoolMusician> pool = store::pool(db, who);
    auto wanted = std::ranges::find(pool, id, &PoolMusician::id);
    if (wanted == pool.end()) return refuse(NOBODY);
    return db::transaction::run(db, [&]() -> Outcome {
        Outcome paid = purse::pay(db, who, {.cash = model::hireCost(week::state::tierScore(db, who))});
        if (!paid) return paid;
        // The highest id is taken over all members, also those who left. With 1, 2 and a departed
        // 3 the next is 4, so a newcomer does not inherit the moves and the log of somebody else.
        int next = db.value<int>("SELECT MAX(id) FROM band_member WHERE who = ?", who) + 1;
        write(db, who, next, {wanted->name, wanted->sex, AGE, wanted->role, wanted->trait, wanted->points},
              career::record(db, who).abs());
        db.exec("DELETE FROM band_pool WHERE who = ? AND id = ?", who, id);
        changeChemistry(db, who, CHANGED);
        return done(strings::HIRED);
    });
}

Outcome release(db::Connection& db, int who, int id) {
    std::optional<BandMember> member = store::member(db, who, id);
    if (!member) return refuse(NOBODY);
    if (member->isPlayer) return refuse(strings::THE_LEADER_STAYS);
    if (members(db, who).size() <= model::LEAST) return refuse(strings::NEEDS_TWO);
    return db::transaction::run(db, [&] {
        // The row is kept and only marked, which takes the member out of members() but keeps the
        // id in use for hire().
        db.exec("UPDATE band_member SET status = 'left' WHERE who = ? AND id = ?", who, id);
        db.exec("DELETE FROM band_coach WHERE who = ? AND member = ?", who, id);
        changeChemistry(db, who, CHANGED);
        return done(strings::RELEASED);
    });
}

Outcome setShare(db::Connection& db, int who, int id, int percent) {
    return setPay(db, who, id, std::clamp(percent, model::MIN_SHARE, model::MAX_SHARE), 0);
}
Outcome setWage(db::Connection& db, int who, int id) {
    // Share 0 is what tells the weekly pay to use a wage. The amount set here holds for the
    // moment, as each paid week writes the current one.
    return setPay(db, who, id, 0, model::wage(week::state::tierScore(db, who)));
}

Outcome talk(db::Connection& db, int who, int id, int abs) {
    std::optional<BandMember> member = store::member(db, who, id);
    if (!member || member->isPlayer) return refuse(NOBODY);
    return db::transaction::run(db, [&]() -> Outcome {
        // The log row is both the limit and the effect: it blocks a second talk with this member
        // in the same week, and the weekly moods count it as contact.
        if (db.row<int>("SELECT 1 FROM band_week WHERE who = ? AND abs = ? AND member = ? AND skill = ?", who, abs,
                        id, TALK))
            return refuse(strings::ALREADY_TALKED);
        db.exec("INSERT INTO band_week (who, abs, member, skill, move) "
                "VALUES (?1, ?2, ?3, ?4, ?4)",
                who, abs, id, TALK);
        changeMorale(db, who, id, GOOD_TALK);
        return done(strings::TALKED);
    });
}

// ---- what happens between them

std::optional<OpenBandEvent> openEvent(db::Connection& db, int who) {
    auto row = db.row<int64_t, int, int, std::string>(
        "SELECT id, abs, member, kind FROM band_event WHERE who = ? AND state = 'open' ORDER BY id LIMIT 1", who);
    if (!row) return std::nullopt;
    auto& [id, abs, member, kind] = *row; // "CLASH|3": with the third member
    size_t bar = kind.find('|');
    int second = bar == std::string::npos ? 0 : std::atoi(kind.c_str() + bar + 1);
    // Without a bar npos makes substr return the whole kind, and second is 0. The event stays null
    // when the kind is unknown, and so does the wording.
    OpenBandEvent open{id, abs, member, second, events::byId(kind.substr(0, bar))};
    if (open.event) {
        // Counts earlier events of the same kind, with or without a second member, so the wordings
        // take turns. With 3 wordings the fifth time has 4 before it and gets index 1. Only lower
        // ids count, so an open event keeps its wording each time it is read.
        int before = db.value<int>("SELECT COUNT(*) FROM band_event WHERE who = ? AND id < ? AND (kind = ? OR "
                                   "kind LIKE ? || '|%')",
                                   who, id, open.event->id, open.event->id);
        open.wording = &open.event->wordings[size_t(before) % open.event->wordings.size()];
    }
    return open;
}

void addEvent(db::Connection& db, int who, int abs, int member, std::string_view event, int second) {
    std::string kind(event);
    if (second > 0) kind += "|" + std::to_string(second);
    db::transaction::run(db, [&] {
        db.exec("INSERT INTO band_event (who, id, abs, member, kind, state) "
                "VALUES (?, NULL, ?, ?, ?, 'open')",
                who, abs, member, kind);
        // The weekly update measures the pause before the next event from this week.
        db.exec("UPDATE band_meta SET lastEventAbs = ? WHERE who = ?", abs, who);
    });
}

// In the weakest move, the first of equals.
static void learn(db::Connection& db, int who, const BandMember& member, int levels) {
    skills::store::MoveLevels all = moves(db, who, member);
    const SkillDef* weakest = nullptr;
    size_t move = 0;
    for (const SkillDef& skill : skills::model::SKILLS)
        for (size_t i = 0; i < skill.moves.size(); i++)
            if (!weakest || all[skill.key][i] < all[weakest->key][move]) weakest = &skill, move = i;
    db.exec(
        "UPDATE band_move SET level = MIN(?, level + ?) WHERE who = ? AND member = ? AND skill = ? AND move = ?",
        skills::model::MAX_MOVE, levels, who, member.id, weakest->key, weakest->moves[move]);
}

const events::BandEffects* settle(db::Connection& db, int who, int choice) {
    std::optional<OpenBandEvent> open = openEvent(db, who);
    if (!open || choice < 1 || choice > 2) return nullptr;
    // Closed before the event is looked up, so one with an unknown kind does not stay open and
    // block those behind it.
    db.exec("UPDATE band_event SET state = 'done' WHERE who = ? AND id = ?", who, open->id);
    if (!open->event) return nullptr;
    const events::BandEffects& effects = open->event->choices[size_t(choice - 1)].effects;
    changeMorale(db, who, open->member, effects.morale);
    changeMorale(db, who, open->second, effects.second);
    // Comes on top of the two changes above: a member with -5 for themselves and +2 for all ends 3
    // lower, unless a limit is reached on the way.
    for (const BandMember& member : members(db, who)) changeMorale(db, who, member.id, effects.all);
    changeChemistry(db, who, effects.chemistry);
    career::addPopularity(db, who, effects.popularity);
    if (effects.level > 0)
        if (std::optional<BandMember> member = store::member(db, who, open->member))
            learn(db, who, *member, effects.level);
    // Points into the event's definition and not into open, so it outlives this function.
    return &effects;
}

Outcome resolve(db::Connection& db, int who, int choice) {
    return db::transaction::run(db, [&]() -> Outcome {
        const events::BandEffects* effects = settle(db, who, choice);
        if (!effects) return refuse(strings::NO_EVENT);
        // Wages in an effect are a number of weekly wages: 2 at a wage of 300 earn 600. They are
        // booked here because settle() leaves money to its caller.
        purse::earn(db, who, int64_t(effects->wages) * model::wage(week::state::tierScore(db, who)));
        return done(strings::DONE);
    });
}

} // namespace game::band::store
