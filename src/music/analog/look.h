// What the pages of radio, television and records draw alike.
#pragma once

#include "music/analog/store.h"
#include "ui/scene.h"

#include <functional>

namespace game::analog::look {

inline constexpr Color RADIO{0.98, 0.62, 0.22}, TV{0.72, 0.36, 0.98}, BLUE{0.4, 0.6, 0.98};
inline constexpr std::array<Color, 3> FORMATS{{{0.95, 0.4, 0.55}, RADIO, BLUE}}; // vinyl, cassette, CD
inline constexpr const char *RADIO_PICTURE = "images/radioset.png", *TV_PICTURE = "images/a3.png";
inline constexpr std::array FORMAT_PICTURES{"images/lp.png", "images/cassette.png", "images/cd.png"};

Ref<Image> picture(Group& parent, const std::string& file, double x, double y, double size); // around (x, y)

struct Tile {
    std::string caption, value, note;
    Color tint;
    std::string picture;
};
// Equal figures side by side. Answers the y of what follows.
double tiles(Group& content, double y, double width, const std::vector<Tile>& tiles);

double title(Group& content, double y, const std::string& text);
double hint(Group& content, double y, double width, const std::string& text);

// Something to do for one's career: what it brings, what it costs, and the button or why there is none.
struct Offer {
    std::string picture, title, info, terms;
    Color tint;
    Color termsTint;
    std::string button, closed;
    std::function<void()> onTap;
};
double offer(Group& content, double y, double width, const Offer& offer);

// The formats of a record that isn't out yet, each with its price, to be tapped on and off.
double pressing(Group& content, double y, double width, const std::string& title, const std::string& note,
                const store::Unreleased&, const model::Formats& all, std::function<void(size_t format)> onTap,
                Color noteTint = ui::theme::color::textDim);

} // namespace game::analog::look
