// What the friends network looks like: dark, with one blue, and six ways to react.
#pragma once

#include "core/i18n/i18n.h"
#include "ui/kit.h"

namespace game::fb::look {

inline constexpr Color ACCENT{0.18, 0.53, 1}, TEXT{0.93, 0.94, 0.96}, MUTED{0.66, 0.68, 0.72},
    PANEL{0.17, 0.18, 0.2}, LINE{0.25, 0.26, 0.28}, DIVIDER{0.15, 0.16, 0.17}, INK{0.07, 0.07, 0.08},
    RAISED{0.12, 0.12, 0.13}, SELECTED{0.08, 0.18, 0.34}, ALERT{0.89, 0.16, 0.22}, GREEN{0.27, 0.74, 0.38},
    PURPLE{0.45, 0.3, 0.85};
inline constexpr double MARGIN = 14;

std::string initials(const std::string& name); // "MJ" of mary-jane o'neil
inline constexpr int DAY = 24;
int hours(int64_t newer);                     // since something of this week came, and so many things after it
std::string age(int abs, int now, int hours); // "14h", "3w", "2y"
Color faceTone(int64_t account);
Gradient tone(int64_t number); // of a post or story, from 1 to 8; the first for any other

struct Reaction {
    const char* key;
    i18n::TextOf<"a reaction"> label; // not Haha, the song
    Color color;
};
inline constexpr Reaction REACTIONS[6] = {
    {"like", "Like", ACCENT},          {"love", "Love", {0.95, 0.2, 0.33}}, {"haha", "Haha", {0.93, 0.66, 0.1}},
    {"wow", "Wow", {0.93, 0.66, 0.1}}, {"sad", "Sad", {0.93, 0.66, 0.1}},   {"angry", "Angry", {0.91, 0.43, 0.1}}};
const Reaction* reaction(std::string_view key);                                         // or nothing
void emblem(Group& parent, double x, double y, double size, std::string_view reaction); // around (x, y)

// ---- the pieces of its pages; most answer the y of what follows

double band(Group& parent, double y, double width); // between cards
double hairline(Group& parent, double y, double width, double inset = 0);
inline constexpr double HEADING = 44; // high
Ref<Label> heading(Group& parent, double y, const std::string& text);
double nothing(Group& parent, double y, double width, const std::string& text); // in place of a list

struct Button {
    std::string label;
    bool primary = false;
    ui::kit::Handler onTap;
};
inline constexpr double BUTTON = 36;
void buttons(Group& parent, double x, double y, double width, const std::vector<Button>& all); // share the width

struct Chip {
    std::string label;
    bool selected = false;
    ui::kit::Handler onTap;
};
double chips(Group& parent, double y, double width, const std::vector<Chip>& all);

} // namespace game::fb::look
