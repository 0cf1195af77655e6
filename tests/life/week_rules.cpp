// What a week does to body and mind.
#include "week_rules.h"
#include "character/death/store.h"
#include "character/relationship/health/model.h"
#include "character/relationship/health/store.h"

using namespace game;

TEST(WeekRules, Stress) {
    const char stress[] = "SELECT stress FROM wellbeing", loyalty[] = "SELECT loyalty FROM listener_base";
    const std::string
        burnt = "UPDATE listener_base SET loyalty = 0.5; UPDATE wellbeing SET stress = 95",
        scandal =
            "UPDATE listener_base SET loyalty = 0.5; INSERT INTO scandal (who, id, kind, severity, year, week, open) "
            "VALUES (1, NULL, 'A LATE "
            "SHOW', 2, 2016, ";
    check("week.life.update",
          {{"a free week", "UPDATE wellbeing SET stress = 50", stress, 46},
           {"all energy spent", "UPDATE wellbeing SET stress = 50; UPDATE data SET weekpoints = 0", stress, 52},
           {"burnout", burnt, stress, 65},
           {"half a week", burnt, "SELECT weekpoints FROM data", 50},
           {"the fans notice", burnt, loyalty, 0.5 - 0.004 * 3.1 - 0.03},
           {"tired, not burnt out",
            "UPDATE listener_base SET loyalty = 0.5; UPDATE wellbeing SET "
            "stress = 84",
            loyalty, 0.492},
           {"a scandal of last week can wait", scandal + "7, 1)", loyalty, 0.5},
           {"nobody answered for two", scandal + "6, 1)", loyalty, 0.44},
           {"the dead needn't answer", scandal + "6, 1); UPDATE data SET jail = 2", loyalty, 0.5},
           {"and cause no more", "UPDATE data SET jail = 2", "SELECT COUNT(*) FROM scandal", 0, 8, 1, 0}});
}

TEST(WeekRules, ScandalsFitWhatHasBeen) {
    const std::string toured = "INSERT INTO tours (who, name, finished, year) VALUES (1, 'Small Rooms', 1, 2015)";
    struct {
        const char* what;
        std::string given;
        const char* last; // of the kinds that can be drawn
    } cases[] = {{"no show was ever late", "SELECT 1", "A NIGHT OUT THAT WENT WRONG"},
                 {"who has toured was late once", toured, "A LATE SHOW"},
                 {"nor who toured years ago", "INSERT INTO tours (who, finished, year) VALUES (1, 1, 2011)",
                  "A NIGHT OUT THAT WENT WRONG"},
                 {"but not twice in a row",
                  toured + "; INSERT INTO scandal (who, id, kind, severity, year, week, open) "
                           "VALUES (1, 1, 'A LATE SHOW', 1, 2015, 1, 0)",
                  "A NIGHT OUT THAT WENT WRONG"}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        Market career(2016);
        career.open();
        for (size_t at = 0, end; at < each.given.size(); at = end + 1) {
            end = std::min(each.given.find(';', at), each.given.size());
            career.db.exec(each.given.substr(at, end - at));
        }
        WeekState state = career.state();
        state.fameTier = 1;
        WeekTotals totals{&career.db, career.who};
        scriptChance({0, 0.99});
        week::pipeline::run("week.life.update", career.db, career.who, state, totals);
        seedChance(1);
        EXPECT_EQ(career.db.value<std::string>("SELECT kind FROM scandal ORDER BY id DESC"), each.last);
    }
}

TEST(WeekRules, Health) {
    const std::string ill = "INSERT INTO std_status (who, infection, status, infectedAbs) VALUES (1, ",
                      partner =
                          "INSERT INTO partners (id, who, name, affinity, upset, ended) VALUES (1, 1, 'Kim', 50, "
                          "0, 0); INSERT INTO partner_meta (who, partnerId, std, aware, awareAbs) VALUES (1, 1, "
                          "'herpes', ";
    const char cash[] = "SELECT cash FROM data",
               active[] = "SELECT COUNT(*) FROM std_status WHERE status = 'active'",
               affinity[] = "SELECT affinity FROM partners";
    check("week.std.update",
          {{"medicine", ill + "'herpes', 'managed', 0); UPDATE data SET cash = 1000", cash, 800},
           {"never into debt", ill + "'herpes', 'managed', 0); UPDATE data SET cash = 100", cash, 0},
           {"stress", ill + "'herpes', 'active', 0); UPDATE wellbeing SET stress = 10",
            "SELECT stress FROM wellbeing", 10.5},
           {"two weeks until it shows", ill + "'chlamydia', 'incubating', 2016 * 48 + 6)", active, 1},
           {"not before", ill + "'chlamydia', 'incubating', 2016 * 48 + 7)", active, 0},
           {"six for HIV", ill + "'hiv', 'incubating', 2016 * 48 + 2)", active, 1},
           {"not five", ill + "'hiv', 'incubating', 2016 * 48 + 3)", active, 0},
           {"a partner is treated in four weeks", partner + "1, 2016 * 48 + 4)", affinity, 55},
           {"not in three", partner + "1, 2016 * 48 + 5)", affinity, 50},
           {"finds out", partner + "0, 0)", affinity, 25, 8, 13, 0.119},
           {"or doesn't", partner + "0, 0)", affinity, 50, 8, 13, 0.121}});
}

TEST(WeekRules, Death) {
    struct {
        double popularity, after;
    } cases[] = {{40, 72}, {55.9, 100}, {60, 100}};
    for (auto [popularity, after] : cases) {
        Market career(2016);
        career.open();
        int64_t song = career.release({.luck = 1.5});
        career.db.exec("UPDATE data SET popularity = ?", popularity);
        death::store::die(career.db, 1);
        EXPECT_EQ(career.db.value<double>("SELECT popularity FROM data"), after);
        EXPECT_DOUBLE_EQ(career.db.value<double>("SELECT luck FROM songs WHERE id = ?", song), 2.7);
    }
}

TEST(HealthRules, InfectionsPassAndAreTreated) {
    struct {
        const char* infection;
        double chance; // of a night
        int cost, energy;
        const char* after;
    } cases[] = {{"chlamydia", 0.2, 200, 5, "treated"},
                 {"gonorrhea", 0.22, 350, 5, "treated"},
                 {"syphilis", 0.15, 700, 8, "treated"},
                 {"herpes", 0.3, 900, 8, "managed"},
                 {"hiv", 0.08, 5'000, 15, "managed"}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.infection);
        scriptChance({each.chance - 0.001, each.chance + 0.001});
        EXPECT_TRUE(relationship::health::model::roll(chance(), each.infection));
        EXPECT_FALSE(relationship::health::model::roll(chance(), each.infection));

        Market career(2016);
        career.open();
        career.db.exec("UPDATE data SET cash = 10000, weekpoints = 100");
        ASSERT_TRUE(relationship::health::store::infect(career.db, 1, each.infection, career.state().abs()));
        ASSERT_TRUE(relationship::health::store::treat(career.db, 1, each.infection));
        EXPECT_EQ(career.state().cash, 10'000 - each.cost);
        EXPECT_EQ(career.state().energy, 100 - each.energy);
        EXPECT_EQ(career.db.value<std::string>("SELECT status FROM std_status"), each.after);
    }
}
