// What the people of the stories look like: the invented ones as they were drawn up, everybody else by their name;
// and the faces that moods and speaking give them.
#pragma once

#include "ui/avatar.h"

#include <string>
#include <string_view>
#include <vector>

namespace game::saga::looks {

using ui::avatar::AvatarLook;

inline constexpr Color PINK{0.95, 0.4, 0.55}; // of who has no colour of their own

struct CastLook {
    int sex = 1;
    AvatarLook figure;
    Color accent = PINK;
    double scale = 1;
};

const CastLook* invented(std::string_view role); // nothing for anybody else
CastLook forName(std::string_view name);         // always the same for the same name

// A face for a moment. What is 0 stays the person's own.
struct Mood {
    std::string_view name;
    int mouth = 0, eyes = 0, brows = 0;
    std::vector<int> talk; // mouths, eight a second; 0 is the one at rest
};
const Mood& moodOf(std::string_view name); // "neutral" for a name that isn't one

// Below "look/", without ".png": their own mouth for 0, and one of a moment in their lipstick.
std::string mouthPicture(const AvatarLook::Features& own, int sex, int mouth);

inline constexpr int CLOSED_EYES = 16;

} // namespace game::saga::looks
