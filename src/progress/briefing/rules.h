// What needs the player now, the most urgent first, and where it is dealt with.
#pragma once

#include "career/week/waiting.h"

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game::briefing::rules {

inline constexpr double GOAL_NEAR = 0.9; // part of what a goal asks for
inline constexpr int URGENT = 50;        // the priority from which on it stands on HOME

struct Challenge {
    std::string text;
    double progress = 0; // 0 to 1
    int number = 0;      // weeks left, or days in a row
};

struct BriefingFacts {
    int week = 0;
    std::string red; // when the bank sells the things of somebody in the red
    std::vector<week::Decision> waiting;
    int scandals = 0; // without an answer
    bool bandEvent = false;
    double stress = 0;
    double loanBalance = 0, loanLimit = 0;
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
    std::string dest; // a scene, if it leads anywhere
    std::string line; // in the player's language
    int64_t id = 0;   // handed to the scene
};
std::vector<BriefingItem> items(const BriefingFacts&, size_t most);

} // namespace game::briefing::rules
