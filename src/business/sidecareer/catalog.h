// What the catalogues of all careers beside the music are written in.
#pragma once

#include "core/outcome.h"

#include <algorithm>
#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace game::sidecareer {

struct Rank {
    std::string_view name;
    int xp;
};
struct CareerRank {
    std::string name;
    int xp = 0;
    std::optional<int> nextXp; // nothing at the top
};
CareerRank rankOf(std::span<const Rank>, int xp);

struct Path { // a specialty
    std::string_view id, name;
    int minXp;
    std::string_view description;
};
const Path& pathOf(std::span<const Path>, std::string_view id); // the first one for an unknown id
inline constexpr int XP_BETWEEN_PATHS = 300;
Outcome changeTo(const Path&, std::string_view current, int xp, int changedAt); // whether it is open by now

struct Member { // who can be hired
    int id;
    std::string_view name, role;
    int skill, loyalty, pay; // a week
};

// What the jobs pay that are open by now, on Medium.
struct Pay {
    int least = 0, most = 0;
};
template <class Jobs>
Pay payAt(const Jobs& jobs, int xp) {
    Pay pay{jobs[0].minPay, jobs[0].maxPay}; // that one is always open
    for (const auto& job : jobs)
        if (job.minXp <= xp) pay = {std::min(pay.least, job.minPay), std::max(pay.most, job.maxPay)};
    return pay;
}

struct Choice {
    std::string_view id, label, detail;
    int cost = 0;
};
struct Event {
    std::string_view name, text;
    std::array<Choice, 2> choices;
};

// "an enforcer": small, so that other languages find the word inside a sentence.
std::string oneOf(std::string_view path);

} // namespace game::sidecareer
