// What the papers make of a reputation, from -100 to 100, and what a PR team costs.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace game::reputation::model {

// Whether a headline names somebody, as whole words: "Ed" isn't in "Edna".
bool mentions(std::string_view headline, std::string_view name);

inline constexpr int REPUTATION_WEEKS = 48; // in which a story counts
int weight(std::string_view kind);          // of a story

struct Story {
    std::string kind;
    int abs = 0;
};
// Until `prUntil` a PR team halves what is bad.
int reputation(std::span<const Story>, int now, int openScandals, std::optional<int> prUntil = {});

double offerFactor(int reputation); // how much more often brands offer a deal
bool moralsAllowed(int reputation); // whether a brand still signs a morality clause
double buzzShift(int reputation);   // with the juries of awards

inline constexpr int PR_WEEKS = 8, PR_COOLDOWN = 4;
int64_t prCost(double popularity, double prices);

} // namespace game::reputation::model
