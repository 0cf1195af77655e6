// What a week on the road does to the audience.
#include "week_rules.h"

using namespace game;

TEST(WeekRules, Tours) {
    // Two shows a week in front of as many people as come; only who is tired cancels.
    const std::string tour =
        "INSERT INTO tours (who, id, name, weeksLeft, finished) VALUES (1, 1, 'Tour', 108, "
        "0); UPDATE data SET jobID = "
        "101, jobWP = 50, jobCash = 1000, jobWeeks = 8; UPDATE listener_base SET fans = "
        "10000, casual = 20000, loyalty "
        "= 0.5; INSERT INTO tour_state (who, tourId, area, freq, ticketsPlanned, revWeek, costsWeek, fatigue, sold, cancelled, weeks) "
        "VALUES (1, 1, 1, 2, 100, 10000, 1000, ";
    const std::string rested = tour + "0, 0, 0, 0)", tired = tour + "100, 0, 0, 0)";
    const char loyalty[] = "SELECT loyalty FROM listener_base", credit[] = "SELECT value FROM tour_credit";
    check("week.tours.update",
          {{"shows that are played", rested, loyalty, 0.504},
           {"two that are cancelled", tired, loyalty, 0.48, 8, 13, 0},
           {"promoters remember", tired, credit, 50, 8, 13, 0},
           {"or have no reason to", rested, credit, 60},
           {"a twentieth of the tickets become fans", rested,
            "SELECT (fans - 10000) / sold FROM listener_base, tour_state", 0.05},
           {"a quarter listens", rested, "SELECT (casual - 20000) / sold FROM listener_base, tour_state", 0.25},
           {"nobody comes to a cancelled show", tired, "SELECT fans + sold FROM listener_base, tour_state", 10'000,
            8, 13, 0}});
}
