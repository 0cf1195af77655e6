// What needs the player's attention now, the most urgent first, and where it is dealt with.
#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game::briefing::rules {

inline constexpr int URGENT = 50; // priority from which HOME shows it

struct Challenge {
    std::string text;
    double progress = 0; // 0 to 1
    int number = 0;      // weeks left, or days in a row
};

struct BriefingFacts {
    int week = 0, year = 0;
    int scandals = 0; // without an answer
    bool bandEvent = false;
    std::optional<double> stress;
    double loanBalance = 0, loanLimit = 0;
    bool taxWeek = false;                        // the end of the year brings taxes
    int syncCount = 0;                           // licensing offers
    std::optional<int> syncWeeksLeft, tourOffer; // weeks left
    double beefHeat = 0;
    std::optional<Challenge> challenge, daily; // while they are open
    bool storyOpen = false;
    std::string world; // the newest success abroad
    int staleDemos = 0;
    int labelWeeks = 0; // left of the contract
    double goalRatio = 0;
    std::string goalTitle;
};

struct BriefingItem {
    std::string key;
    int priority = 0;
    std::string dest; // a scene
    std::string line; // in the player's language
};
std::vector<BriefingItem> items(const BriefingFacts&, size_t most);

} // namespace game::briefing::rules
