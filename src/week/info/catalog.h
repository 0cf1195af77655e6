// The amounts of a week under the names by which they travel to its summary.
#pragma once

#include "week/state.h"

#include <array>

namespace game::info::catalog {

struct Amount {
    const char* name;
    int64_t WeekTotals::*amount;
};
inline constexpr std::array<Amount, 19> AMOUNTS = {{{"profViews", &WeekTotals::viewsProfit},
                                                    {"profMerch", &WeekTotals::merchProfit},
                                                    {"profCrime", &WeekTotals::criminalIncome},
                                                    {"profProducer", &WeekTotals::producerIncome},
                                                    {"profActor", &WeekTotals::actorIncome},
                                                    {"profCollab", &WeekTotals::collabIncome},
                                                    {"profVideoAds", &WeekTotals::videoAds},
                                                    {"spendVeh", &WeekTotals::vehicleSpend},
                                                    {"spendHouse", &WeekTotals::houseSpend},
                                                    {"spendMerch", &WeekTotals::merchSpend},
                                                    {"spendLove", &WeekTotals::loveSpend},
                                                    {"spendBand", &WeekTotals::bandSpend},
                                                    {"spendCriminal", &WeekTotals::criminalSpend},
                                                    {"spendCrew", &WeekTotals::criminalCrewSpend},
                                                    {"spendRaid", &WeekTotals::criminalRaidSpend},
                                                    {"spendProducer", &WeekTotals::producerSpend},
                                                    {"spendActor", &WeekTotals::actorSpend},
                                                    {"spendCollab", &WeekTotals::collabSpend},
                                                    {"spendLifestyle", &WeekTotals::lifestyleSpend}}};

} // namespace game::info::catalog
