#include "character/skills/schema.h"

#include "career/boot.h"
#include "career/record.h"
#include "character/skills/model.h"
#include "core/db/transaction.h"
#include "core/time/calendar.h"

namespace game::skills::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS skill_move (who INT, skill, move, level INT, touched INT)");
        db.exec("CREATE TABLE IF NOT EXISTS skill_week (who INT, week INT, focus, sessions INT, last)");
        db.exec("CREATE TABLE IF NOT EXISTS skill_coach (who INT, id, weeks INT)");
        db.exec("CREATE TABLE IF NOT EXISTS skill_session (who INT, song INT, style, week INT)");
        db.index("skill_move", "who");
        db.index("skill_week", "who, week");
        db.index("skill_coach", "who");
        db.index("skill_session", "who, song");
        auto insert = [&](const model::SkillDef& skill, const model::Levels& levels, int touched) {
            for (size_t i = 0; i < skill.moves.size(); i++)
                db.exec("INSERT INTO skill_move (who, skill, move, level, touched) "
                        "VALUES (?, ?, ?, ?, ?)",
                        who, skill.key, skill.moves[i], levels[i], touched);
        };
        auto known = [&](std::string_view skill) {
            return db.row<int>("SELECT level FROM skill_move WHERE who = ? AND skill = ?", who, skill).has_value();
        };
        if (!db.row<int>("SELECT level FROM skill_move WHERE who = ?", who))
            for (const model::SkillDef& skill : model::SKILLS) {
                std::string column(skill.key);
                model::Levels levels =
                    model::levelsFor(db.value<double>("SELECT " + column + " FROM data WHERE who = ?", who));
                insert(skill, levels, career::record(db, who).abs());
                db.exec("UPDATE data SET " + column + " = ? WHERE who = ?", model::total(levels), who);
            }
        if (!known(model::ACTING.key)) insert(model::ACTING, {}, 0);
    });
    enabled = true;
}

static const career::boot::Schema entry("skills", ensure);

} // namespace game::skills::schema
