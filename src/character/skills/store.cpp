#include "character/skills/store.h"

#include "career/purse.h"
#include "character/skills/strings.h"
#include "core/db/transaction.h"

#include <algorithm>

namespace game::skills::store {

using namespace model;

namespace {

void write(db::Connection& db, int who, std::string_view skill, std::string_view move, int level,
           std::optional<int> abs) {
    if (abs)
        db.exec("UPDATE skill_move SET level = ?, touched = ? WHERE who = ? AND skill = ? AND move = ?", level,
                *abs, who, skill, move);
    else
        db.exec("UPDATE skill_move SET level = ? WHERE who = ? AND skill = ? AND move = ?", level, who, skill,
                move);
}

std::optional<size_t> indexOf(const SkillDef& skill, std::string_view move) {
    auto found = std::ranges::find(skill.moves, move);
    if (found == skill.moves.end()) return {};
    return size_t(found - skill.moves.begin());
}

void count(db::Connection& db, int who, int abs, SkillWeek week, std::string_view move) {
    week.sessions++;
    week.last = move;
    setWeek(db, who, abs, week);
}

} // namespace

MoveLevels moves(db::Connection& db, int who) {
    MoveLevels all;
    for (const SkillDef& skill : ALL) all[skill.key] = {};
    for (auto& [key, move, level] :
         db.rows<std::string, std::string, int>("SELECT skill, move, level FROM skill_move WHERE who = ?", who))
        if (const SkillDef* skill = find(key))
            if (auto index = indexOf(*skill, move)) all[skill->key][*index] = level;
    return all;
}

Levels levels(db::Connection& db, int who, std::string_view skill) {
    return moves(db, who)[model::skill(skill).key];
}

int acting(db::Connection& db, int who) { return total(levels(db, who, ACTING.key)); }

int raiseActing(db::Connection& db, int who, std::string_view move, int by, int abs) {
    auto index = indexOf(ACTING, move);
    if (!index) return 0;
    int level = std::min(MAX_MOVE, levels(db, who, ACTING.key)[*index] + by);
    write(db, who, ACTING.key, move, level, abs);
    return level;
}

void applyTotals(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        MoveLevels all = moves(db, who);
        for (const SkillDef& skill : SKILLS) {
            std::string column(skill.key);
            int held = db.value<int>("SELECT " + column + " FROM data WHERE who = ?", who);
            Levels& levels = all[skill.key];
            if (int raise = std::min(MAX_MOVE - levels[0], held - total(levels)); raise > 0)
                write(db, who, skill.key, skill.moves[0], levels[0] += raise, {});
            if (int now = total(levels); now != held)
                db.exec("UPDATE data SET " + column + " = ? WHERE who = ?", now, who);
        }
    });
}

SkillWeek week(db::Connection& db, int who, int abs) {
    return db.row<SkillWeek>("SELECT focus, sessions, last FROM skill_week WHERE who = ? AND week = ?", who, abs)
        .value_or(SkillWeek{});
}

void setWeek(db::Connection& db, int who, int abs, const SkillWeek& week) {
    if (db.exec("UPDATE skill_week SET focus = ?, sessions = ?, last = ? WHERE who = ? AND week = ?", week.focus,
                week.sessions, week.last, who, abs) == 0)
        db.exec("INSERT INTO skill_week (who, week, focus, sessions, last) "
                "VALUES (?, ?, ?, ?, ?)",
                who, abs, week.focus, week.sessions, week.last);
}

void setFocus(db::Connection& db, int who, int abs, std::string_view skill) {
    SkillWeek now = week(db, who, abs);
    now.focus = skill;
    setWeek(db, who, abs, now);
}

int sessionsLeft(db::Connection& db, int who, int abs) {
    return std::max(0, SESSIONS_A_WEEK - week(db, who, abs).sessions);
}

std::string streakMove(db::Connection& db, int who, int abs) {
    std::string last = week(db, who, abs).last;
    return last.empty() ? week(db, who, abs - 1).last : last;
}

SkillCoach coach(db::Connection& db, int who) {
    return db.row<SkillCoach>("SELECT id, weeks FROM skill_coach WHERE who = ?", who).value_or(SkillCoach{});
}

const CoachDef* coachOf(db::Connection& db, int who, std::string_view skill) {
    SkillCoach hired = coach(db, who);
    return hired.weeks > 0 && hired.id == skill ? model::coach(hired.id) : nullptr;
}

Outcome engage(db::Connection& db, int who, std::string_view id) {
    const CoachDef* wanted = model::coach(id);
    if (!wanted) return refuse("NOT AVAILABLE");
    return db::transaction::run(db, [&] {
        Outcome paid = purse::pay(db, who, {.cash = wanted->fee()});
        if (paid) hireCoach(db, who, id);
        return paid;
    });
}

const CoachDef* hireCoach(db::Connection& db, int who, std::string_view id) {
    const CoachDef* hired = model::coach(id);
    if (!hired) return nullptr;
    db::transaction::run(db, [&] {
        letGoCoach(db, who);
        db.exec("INSERT INTO skill_coach (who, id, weeks) VALUES (?, ?, ?)", who, hired->id, hired->weeks);
    });
    return hired;
}

void letGoCoach(db::Connection& db, int who) { db.exec("DELETE FROM skill_coach WHERE who = ?", who); }

PracticeResult practice(db::Connection& db, int who, std::string_view key, std::string_view move, int abs) {
    const SkillDef* skill = find(key);
    std::optional<size_t> index = skill ? indexOf(*skill, move) : std::nullopt;
    if (!index) return {refuse("NOT AVAILABLE")};
    return db::transaction::run(db, [&]() -> PracticeResult {
        int level = levels(db, who, key)[*index];
        PracticeResult result{done(), cost(level)};
        result.coach = coachOf(db, who, key);
        SkillWeek now = week(db, who, abs);
        result.levels = gain({now.focus == key, streakMove(db, who, abs) == move, result.coach != nullptr});
        result.level = std::min(MAX_MOVE, level + result.levels);
        if (level >= MAX_MOVE) return {refuse(strings::FULL)};
        if (sessionsLeft(db, who, abs) == 0) return {refuse(strings::NO_SESSIONS)};
        if (Outcome paid = purse::pay(db, who, {.energy = result.cost}); !paid) return {paid};
        write(db, who, key, move, result.level, abs);
        count(db, who, abs, now, move);
        applyTotals(db, who);
        return result;
    });
}

std::map<int64_t, std::set<std::string>> sessions(db::Connection& db, int who) {
    std::map<int64_t, std::set<std::string>> spent;
    for (auto& [song, style] :
         db.rows<int64_t, std::string>("SELECT song, style FROM skill_session WHERE who = ?", who))
        spent[song].insert(style);
    return spent;
}

Outcome songSession(db::Connection& db, int who, int64_t song, std::string_view style, int abs) {
    const SongSessionDef* session = model::session(style);
    if (!session) return refuse("NOT AVAILABLE");
    return db::transaction::run(db, [&]() -> Outcome {
        if (sessionsLeft(db, who, abs) == 0) return refuse(strings::NO_SESSIONS);
        if (sessions(db, who)[song].contains(std::string(style))) return refuse(strings::DONE);
        if (!purse::pay(db, who, {.energy = SESSION_ENERGY}))
            return refuse(strings::NOT_ENOUGH, Outcome::Lack::ENERGY);
        db.exec("INSERT INTO skill_session (who, song, style, week) VALUES (?, ?, ?, ?)", who, song, style, abs);
        size_t index = *indexOf(skill(session->skill), session->move);
        write(db, who, session->skill, session->move,
              std::min(MAX_MOVE, levels(db, who, session->skill)[index] + 1), abs);
        db.exec("UPDATE songs SET quality = quality + ? WHERE who = ? AND id = ?", session->quality, who, song);
        count(db, who, abs, week(db, who, abs), session->move);
        applyTotals(db, who);
        return done();
    });
}

} // namespace game::skills::store
