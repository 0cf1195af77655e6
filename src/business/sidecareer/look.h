// What the pages of all careers beside the music are made of: cards that say where something stands and what can be
// done about it.
//
//     y = look::card(content, y, width, {.chips = {{"OFFER", color::good}},
//                                        .title = offer.title,
//                                        .lines = {{offer.maker}},
//                                        .buttons = {{.label = "VIEW OFFER", .onTap = [=] { view(); }}}});
#pragma once

#include "business/sidecareer/catalog.h"
#include "ui/kit.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace game::sidecareer::look {

using ui::kit::Handler;

inline constexpr Color ACCENT{0.96, 0.72, 0.3}, RED{0.86, 0.24, 0.3};

struct Chip {
    std::string text;
    Color color = ACCENT;
};
struct Line {
    std::string text;
    Color color = ui::theme::color::textDim;
    std::string value = {}; // at the right
};
struct Button {
    std::string label;
    Color paint = ui::theme::color::accent;
    bool disabled = false;
    Handler onTap;
    bool twice = false; // asks for a second tap first
};
// Draws something SIGN high and wide around (x, y).
using Sign = std::function<void(Group& on, double x, double y)>;
inline constexpr double SIGN = 52;
Sign thing(const std::string& picture);
Sign face(const std::string& name, int sex); // 1 is a man, 2 a woman

struct Card {
    std::vector<Chip> chips;
    Sign sign = {};      // beside the title
    double signHigh = 0; // SIGN, or taller
    std::string title;
    Color titleColor = ui::theme::color::text;
    double titleSize = 17;
    std::vector<Line> lines;
    std::optional<double> progress;
    Color progressColor = ACCENT;
    std::vector<Button> buttons; // side by side
    Handler onTap;               // of the whole card
};
double card(Group& content, double y, double width, const Card&); // the y of what follows

// The head of a career: where it stands, its rank, and the way to the next one.
struct Standing {
    std::string status;
    Color statusColor;
    std::string rank;
    int xp = 0, rankXp = 0;
    std::optional<int> nextXp;
    std::string more, below; // behind the experience, and under it
    std::string picture;     // of what the career is about
};
double standing(Group& content, double y, double width, const Standing&);

// The specialties that a career offers, to begin with or to change to.
struct Specialties {
    std::span<const Path> paths;
    std::string current; // none yet
    int xp = 0, changedAt = 0;
    bool paused = false;
    int64_t costs = 0; // a week, said where the career begins
    std::function<void(std::string_view path)> choose;
};
double specialties(Group& content, double y, double width, const Specialties&);

// All that can be done in a career that runs.
struct Door {
    const char *label, *scene, *icon;
    Color tint;
};
struct Running {
    std::string decision, decisionScene; // that waits; none without a name
    std::vector<Door> doors;             // work first: prison closes it
    Button relief;                       // eases the pressure
    std::string costs;
    Specialties specialties;
    std::function<void(const char* scene)> open;
    Handler leave;
};
double running(Group& content, double y, double width, const Running&);

double button(Group& content, double y, double width, const Button&); // over the whole width
double text(Group& content, double y, double width, const std::string& text,
            Color = ui::theme::color::textDim); // without a card
std::string money(double amount);               // "$999,999", "$2.5M"

} // namespace game::sidecareer::look
