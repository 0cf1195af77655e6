// What a week takes and brings.
#include "week_rules.h"
#include "business/producer_career/catalog.h"
#include "business/producer_career/model.h"

using namespace game;

static const char CASH[] = "SELECT cash FROM data";

TEST(WeekRules, Business) {
    const std::string debt = "UPDATE tax_log SET cashEnd = 0; UPDATE loan SET balance = ",
                      bonds = "INSERT INTO stock_bond (who, id, ticker, face, rate, startAbs, maturityAbs) "
                              "VALUES (1, 1, 'TB1', 100000, 0.02, 96776, 96824)";
    check("week.business.update",
          {{"no tax on 5,000", "UPDATE data SET cash = 5000", CASH, 5'000},
           {"a quarter per cent of all above", "UPDATE data SET cash = 5001", CASH, 4'989},
           {"of millions, too", "UPDATE data SET cash = 5000000", CASH, 4'987'500},
           {"a manager", "INSERT INTO staff (who, role, level, sinceAbs) VALUES (1, 'manager', 1, 0)", CASH, -400},
           {"interest", "UPDATE loan SET balance = 200000", "SELECT balance FROM loan", 201'200},
           {"of which SUMMARY tells", "UPDATE loan SET balance = 200000", "SELECT SUM(amount) FROM week_money",
            1'200},
           {"it is owed, not paid", "UPDATE loan SET balance = 200000", CASH, 0},
           {"a year's profit", "UPDATE tax_log SET cashEnd = 0; UPDATE data SET cash = 100000", CASH, 89'775, 48},
           {"only at its end", "UPDATE tax_log SET cashEnd = 0; UPDATE data SET cash = 100000", CASH, 99'750, 47},
           {"borrowed money is none",
            "UPDATE tax_log SET cashEnd = 0; UPDATE data SET cash = 100000; UPDATE loan SET borrowedYear = 50000",
            CASH, 94'775, 48},
           {"bonds aren't cash", bonds, CASH, 0},
           {"but were earned", "UPDATE tax_log SET cashEnd = 0; " + bonds, CASH, -10'000, 48},
           {"as what went into shares was",
            "UPDATE tax_log SET cashEnd = 0; INSERT INTO stock_holding (who, ticker, shares, cost, firstAbs) "
            "VALUES (1, 'STAR', 10, 100000, 96776)",
            CASH, -10'000, 48},
           {"but in the year in which it came", "UPDATE tax_log SET cashEnd = 0, invested = 100000; " + bonds, CASH,
            0, 48},
           {"also where nobody wrote that down",
            "UPDATE tax_log SET cashEnd = 0; " + bonds + "; UPDATE stock_bond SET startAbs = 96000", CASH, 0, 48},
           {"a debt of twice the limit", debt + "99000", CASH, 0, 48},
           {"the bank's fine", debt + "200000", CASH, -10'060, 48}});
}

TEST(WeekRules, Merchandise) {
    const char line[] = "UPDATE data SET popularity = 50; UPDATE merch SET bought = 1, gain = 100 WHERE id = 1";
    constexpr double FAME[] = {3.2, 2.8, 2.6, 2.4, 2.2, 2, 1.8, 1.6, 1.4, 1.2, 1, 0.7, 0.4};
    std::vector<WeekRule> rules;
    for (int tier = 1; tier <= 13; tier++)
        rules.push_back({"by fame", line, CASH, std::floor(2'500 * FAME[tier - 1] * 0.65 + 0.5), 8, tier});
    check("week.expenses.income", rules);
}

TEST(WeekRules, Upkeep) {
    const std::string rich =
        "UPDATE clothes SET bought = 0; UPDATE houses SET bought = id = 1, faxes = 0, price = 20000000";
    check("week.expenses.charge",
          {{"a car", "UPDATE vehicles SET bought = 1, faxes = 100 WHERE id = 1", CASH, -120},
           {"a house", "UPDATE houses SET bought = 1, faxes = 100 WHERE id = 1", CASH, -120},
           {"a factory", "UPDATE merch SET bought = 1, taxes = 100 WHERE id = 1", CASH, -120},
           {"a million is free", "UPDATE data SET cash = 1000000", CASH, 1'000'000},
           {"two more cost 2,000", "UPDATE data SET cash = 3000000", CASH, 2'998'000},
           {"possessions count", rich, CASH, -19'000},
           {"and are taxed once a year", rich, CASH, -119'000, 48}});
}

TEST(WeekRules, ARiseInFameIsToldOnce) {
    Market career(2016);
    career.open();
    for (auto [streams, told] : {std::pair{150'000, 1}, {90'000, 1}, {160'000, 1}, {310'000, 2}}) {
        WeekTotals totals{&career.db, career.who};
        totals.songViews = streams;
        week::ledger::open(career.db, career.who);
        week::pipeline::run("week.expenses.charge", career.db, career.who, career.state(), totals);
        EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM noti"), told) << streams;
    }
    EXPECT_EQ(career.db.value<std::string>("SELECT message FROM noti ORDER BY id DESC"),
              "You reached fame level 2: Starter");
}

TEST(WeekRules, Wealth) {
    const std::string deal =
        "INSERT INTO brand_deal (who, brand, pay, weeksLeft, morals) VALUES (1, 'PEAR', 1000, ";
    check("week.wealth.update", {{"a brand pays", deal + "3, 0)", CASH, 650},
                                 {"for so many weeks", deal + "3, 0)", "SELECT weeksLeft FROM brand_deal", 2},
                                 {"also the last", deal + "1, 0)", CASH, 650},
                                 {"and goes", deal + "1, 0)", "SELECT COUNT(*) FROM brand_deal", 0},
                                 {"a scandal ends it",
                                  deal + "3, 1); INSERT INTO scandal (who, id, kind, severity, year, week, open) "
                                         "VALUES (1, NULL, 'A LATE SHOW', 1, 2016, 7, 1)",
                                  CASH, 0}});
}

TEST(WeekRules, Royalties) {
    const std::string beat =
        "INSERT INTO producer_catalog (who, prod_id, name, quality, released, weeks_out, boost) "
        "VALUES (1, 1, 'Beat', 5, 1, ";
    check("producer_career.weekly.settle",
          {{"a new beat", beat + "0, 0)", CASH, 358},
           {"half after twelve weeks", beat + "12, 0)", CASH, 179},
           {"a quarter after 24", beat + "35, 0)", CASH, 89},
           {"double for who publishes it", beat + "0, 1)", CASH, 715},
           {"a year later", beat + "48, 0)", CASH, 22},
           {"a new beat of an old hand", "UPDATE producer_career SET weeks = 300; " + beat + "-300, 0)", CASH, 358},
           {"forgotten", "UPDATE producer_career SET weeks = 300; " + beat + "0, 0)", CASH, 0}});
}

TEST(WeekRules, UnpaidProducers) {
    const char left[] = "SELECT status = 'left' FROM producer_staff";
    const std::string owing =
        "UPDATE producer_career SET active = 1, heat = 20; INSERT INTO producer_staff (who, "
        "member_id, name, role, skill, pay, loyalty) VALUES (1, 1, 'Oren', 'Engineer', 7, 850, ";
    check("producer_career.weekly.settle",
          {{"wages and bill become debts", owing + "9)", "SELECT debt FROM producer_career", 1'850},
           {"people talk", owing + "9)", "SELECT heat FROM producer_career", 35},
           {"the staff is disappointed", owing + "9)", "SELECT loyalty FROM producer_staff", 1},
           {"but stays", owing + "9)", left, 0},
           {"until it has had enough", owing + "8)", left, 1},
           {"who is paid is content", owing + "8); UPDATE data SET cash = 1850", left, 0}});
}

TEST(WeekRules, Acting) {
    auto film = [](const char* phase, const char* more) {
        return "INSERT INTO actor_contract (who, type, kind, title, phase, scenes, per_week, fee, backend, "
               "commission, "
               "opening, gross, weeks_out, mood, scenes_done, per_ep, episodes) VALUES (1, 'lead', 'film', 'A', '" +
               std::string(phase) + "', 12, 3, 100000, 5, 0.1, 1000000, 1000000, " + more;
    };
    const char cash[] = "SELECT cash FROM data", mood[] = "SELECT mood FROM actor_contract",
               phase[] = "SELECT phase = 'fired' FROM actor_contract";
    const std::string first = film("release", "0, 60, 12, 0, 0)"), third = film("release", "2, 60, 12, 0, 0)"),
                      last = film("release", "9, 60, 12, 0, 0)"), away = film("shooting", "0, 60, 0, 0, 0)"),
                      tired = film("shooting", "0, 40, 0, 0, 0)");
    check("actor_career.weekly.settle", {{"a film's second week", first, cash, 26'100},
                                         {"its fourth", third, cash, 8'779},
                                         {"the end of it", last, cash, 0},
                                         {"three scenes were missed", away, mood, 30},
                                         {"that is forgiven", away, phase, 0},
                                         {"and that isn't", tired, phase, 1}});
}

TEST(WeekRules, ProducersWork) {
    using namespace producer_career::model;
    std::vector<StaffMember> none, engineers(2);
    for (StaffMember& engineer : engineers) engineer.role = "Engineer";
    engineers[1].status = "hurt";
    producer_career::catalog::Job beat{.type = "BEAT"}, topline{.type = "TOPLINE"};
    auto speed = [](const auto& job, double skill, const auto& staff, const char* path) {
        return jobSpeed(job, skill, staff, 0, path);
    };
    EXPECT_EQ(speed(beat, 0, none, "songwriter"), 50);
    EXPECT_EQ(speed(beat, 0, none, "beatmaker"), 65);
    EXPECT_EQ(speed(topline, 0, none, "beatmaker"), 50);
    EXPECT_EQ(speed(beat, 4, engineers, "songwriter"), 78);
    EXPECT_EQ(speed(beat, 100, engineers, "songwriter"), 160);
}
