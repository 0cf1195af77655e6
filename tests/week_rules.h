// The week's rules as tables: how a career stands, and what one part of the week makes of it.
//
//     check("week.business.update", {{"5,001 dollars", "UPDATE data SET cash = 5001", "SELECT cash FROM data",
//     4989}});
//
// The career is on Medium, famous for nothing, and in the eighth week of 2016.
#pragma once

#include "career/week/single_part.h"
#include "core/difficulty/effects.h"
#include "market.h"

#include <gtest/gtest.h>

struct WeekRule {
    const char* what;
    std::string given, look; // SQL
    double expected;
    int week = 8, fameTier = 13;
    double luck = 0.99; // of every draw
};

inline void check(game::week::pipeline::PlaceName part, const std::vector<WeekRule>& rules) {
    using namespace game;
    for (const WeekRule& rule : rules) {
        SCOPED_TRACE(rule.what);
        Market career(2016);
        career.open();
        bool before = std::exchange(difficulty::effects::enabled, true);
        career.db.exec("UPDATE data SET week = ?, cash = 0, popularity = 0", rule.week);
        for (size_t at = 0, end; at < rule.given.size(); at = end + 1) {
            end = std::min(rule.given.find(';', at), rule.given.size());
            career.db.exec(rule.given.substr(at, end - at));
        }
        WeekState state = career.state();
        state.fameTier = rule.fameTier;
        WeekTotals totals{&career.db, career.who};
        week::ledger::open(career.db, career.who);
        double luck = rule.luck;
        scriptChance(
            {luck, luck, luck, luck, luck, luck, luck, luck, luck, luck, luck, luck, luck, luck, luck, luck});
        week::pipeline::run(part, career.db, career.who, state, totals);
        seedChance(1);
        EXPECT_NEAR(career.db.value<double>(rule.look), rule.expected, 1e-6);
        difficulty::effects::enabled = before;
    }
}
