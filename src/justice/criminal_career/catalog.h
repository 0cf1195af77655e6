// The underworld of the game: ranks, specialties, people for the crew, jobs and the decisions that come up. Jobs
// are moves of a game: a name, a price and odds.
#pragma once

#include "business/sidecareer/catalog.h"

#include <array>
#include <cstdint>
#include <string_view>

namespace game::criminal_career::catalog {

using sidecareer::Rank, sidecareer::Path, sidecareer::Member, sidecareer::Choice, sidecareer::Event;

inline constexpr std::array<Rank, 5> RANKS{
    {{"Street Rookie", 0}, {"Runner", 100}, {"Operator", 300}, {"Enforcer", 700}, {"Underworld Figure", 1500}}};
inline constexpr int ENFORCER = 700, UNDERWORLD_FIGURE = 1500;

inline constexpr std::array<Path, 3> PATHS{
    {{"hustler", "Hustler", 0, "Earn more from jobs; work alone or keep a lean crew."},
     {"enforcer", "Enforcer", 100, "Better odds on forceful jobs; noisy work draws more heat."},
     {"organizer", "Organizer", 300, "Crew loyalty lasts longer and payroll costs less."}}};

inline constexpr std::array<Member, 6> CREW{{{1, "Hal 'Left Lane' Morrowby", "Driver", 7, 65, 900},
                                             {2, "Inez 'Checklist' Quarrell", "Planner", 8, 55, 1300},
                                             {3, "Bo 'Doorframe' Lindahl", "Muscle", 7, 60, 1100},
                                             {4, "Tamsin 'Soft Shoes' Oyelaran", "Infiltrator", 9, 50, 1500},
                                             {5, "Greta 'Two Pillows' Sorbie", "Medic", 6, 70, 800},
                                             {6, "Lou 'No Receipt' Vantongeren", "Fixer", 8, 55, 1400}}};

struct Job {
    int id;
    std::string_view name;
    int minXp, difficulty, risk; // percent
    int minPay, maxPay, xp, heat;
};
inline constexpr std::array<Job, 7> JOBS{{{1, "Supply Run", 0, 2, 20, 2'000, 4'500, 25, 2},
                                          {6, "Courier Route", 0, 1, 16, 1'200, 3'000, 20, 1},
                                          {7, "Late Collection", 0, 3, 24, 3'000, 6'000, 30, 3},
                                          {2, "Protection Deal", 100, 4, 32, 8'000, 16'000, 45, 4},
                                          {3, "Warehouse Job", 300, 6, 48, 25'000, 50'000, 70, 7},
                                          {4, "District Takeover", 700, 8, 62, 80'000, 150'000, 100, 10},
                                          {5, "Interstate Score", 1500, 10, 76, 180'000, 320'000, 150, 14}}};

enum class Approach { QUIET, INSIDE, FORCE };
inline constexpr std::array<std::string_view, 3> APPROACHES{"QUIET", "INSIDE", "FORCE"};

inline constexpr int DISTRICT_COST = 500'000, DISTRICT_INCOME = 50'000, DISTRICT_UPKEEP = 20'000, DISTRICT_HEAT = 3;

inline constexpr int HELP = 1, TIP = 2, RIVALS = 3; // events, counted from 1
inline constexpr std::array<Event, 3> EVENTS{
    {{"A crew member needs help",
      "A trusted member asks you to cover an unexpected personal expense.",
      {{{"cover", "Cover $3,000", "Spend cash and strengthen crew loyalty.", 3'000},
        {"decline", "Decline", "Keep the cash; loyalty may suffer."}}}},
     {"A clerk offers a tip",
      "A nervous clerk claims to know what investigators are asking about.",
      {{{"pay", "Pay $5,000 for the tip", "Lower investigation pressure and police heat.", 5'000},
        {"refuse", "Refuse the offer", "Keep the cash; the investigation may deepen."}}}},
     {"Rivals test your district",
      "A rival outfit is probing the edge of your territory.",
      {{{"negotiate", "Negotiate", "Pay $25,000 to cool tensions.", 25'000},
        {"defend", "Stand your ground", "Risk a confrontation for reputation."}}}}}};

} // namespace game::criminal_career::catalog
