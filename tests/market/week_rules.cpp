// What a distributor and a label take and pay in a week.
#include "week_rules.h"

using namespace game;

static const char CASH[] = "SELECT cash FROM data";

TEST(WeekRules, Distributors) {
    const std::string
        song = "INSERT INTO songs (who, title, released, album, year, label, month) VALUES (1, 'A', 1, 1, "
               "2016, ",
        at = "UPDATE distribution SET lastNet = 500, key = ", advance = "SELECT amount FROM dist_advance";
    check("week.distribution.update",
          {{"pay that is due",
            "INSERT INTO dist_pending (who, due, amount) "
            "VALUES (1, 2016 * 48 + 8, 500)",
            CASH, 500},
           {"a week early", "INSERT INTO dist_pending (who, due, amount) VALUES (1, 2016 * 48 + 9, 500)", CASH, 0},
           {"a year's fee", at + "'distrokidd'", CASH, -1'500, 1},
           {"not of the dead who have nothing", at + "'distrokidd'; UPDATE data SET jail = 2", CASH, 0, 1},
           {"once a year", at + "'distrokidd'", CASH, 0, 2},
           {"new songs", at + "'cdbabie'; " + song + "0, 8); " + song + "0, 6)", CASH, -1'200},
           {"older ones", at + "'cdbabie'; " + song + "0, 5)", CASH, 0},
           {"a label's", at + "'cdbabie'; " + song + "3, 8)", CASH, 0},
           {"an advance of twenty weeks", at + "'amuze'", advance, 10'000, 8, 13, 0.049},
           {"for the lucky", at + "'amuze'", advance, 0, 8, 13, 0.051},
           {"by some", at + "'distrokidd'", advance, 0, 8, 13, 0.049}});
}

TEST(WeekRules, LabelContracts) {
    const std::string label =
                          "INSERT INTO labels (who, id, now, name, lp, ep, singles, fine, weeks) VALUES (1, 90, 1, "
                          "'Label', 0, 0, 1, 50000, ",
                      single = "INSERT INTO songs (who, title, released, album, label) VALUES (1, 'A', 1, 1, 90); ";
    check("week.calendar.advanceWeek",
          {{"a promised single is missing", label + "1)", CASH, -50'000},
           {"it came out", single + label + "1)", CASH, 0},
           {"there is time left", label + "2)", CASH, 0},
           {"a week less", label + "2)", "SELECT weeks FROM labels WHERE id = 90", 1}});
}
