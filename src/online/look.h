// How Rizidi draws players and itself, on all of its pages.
#pragma once

#include "core/i18n/i18n.h"
#include "engine/widgets.h"
#include "online/records.h"
#include "ui/kit.h"

#include <array>

namespace game::online::look {

using ui::kit::Handler;

inline constexpr Color INK{0.035, 0.045, 0.055}, PANEL{0.09, 0.105, 0.125}, DIM{0.62, 0.66, 0.7},
    ACTIVE{0.25, 0.85, 0.45};

struct Tone {
    const char* key;
    i18n::TextOf<"a colour"> label; // not Violet, the artist
    Color color;
};
inline constexpr std::array<Tone, 8> ACCENTS{{{"mint", "Mint", {0.22, 0.86, 0.58}},
                                              {"ocean", "Ocean", {0.3, 0.62, 1}},
                                              {"gold", "Gold", {1, 0.78, 0.25}},
                                              {"rose", "Rose", {1, 0.45, 0.62}},
                                              {"violet", "Violet", {0.66, 0.5, 1}},
                                              {"sunset", "Sunset", {1, 0.55, 0.28}},
                                              {"ice", "Ice", {0.55, 0.9, 1}},
                                              {"crimson", "Crimson", {0.95, 0.3, 0.34}}}};
struct Banner {
    const char* key;
    i18n::TextOf<"colours of a banner"> label; // nobody is fired
    Color from, to;
};
inline constexpr std::array<Banner, 4> BANNERS{{{"aurora", "Aurora", {0.15, 0.8, 0.7}, {0.5, 0.3, 0.95}},
                                                {"fire", "Fire", {1, 0.62, 0.2}, {0.85, 0.15, 0.25}},
                                                {"night", "Night", {0.12, 0.16, 0.45}, {0.45, 0.1, 0.5}},
                                                {"goldrush", "Gold Rush", {1, 0.85, 0.4}, {0.55, 0.35, 0.05}}}};

Color accent(const std::string& key); // mint for a key that there isn't
Color nameColor(const RizidiStyle& style);
std::optional<engine::Gradient> banner(const std::string& key);

// A player's picture, or the initials on the player's colour. Without a version the profile is asked for it.
struct Face {
    std::string name, color, uid;
    std::optional<int> version;
};
Ref<Circle> avatar(Group& parent, double x, double y, double size, const Face& face); // around (x, y)
// Around (x, y), perhaps on a bright ground; its width.
double adminBadge(Group& parent, double x, double y, bool bright = false);

// What somebody wrote, as it stands: no language changes it. Made smaller down to 11, then cut, to fit.
Ref<Label> words(Group& parent, const std::string& text, double x, double y,
                 const ui::kit::LabelOptions& options = {});
void fit(Label& label, double width, double smallest = 11);

struct Standing { // a line of a ranking, around `middle`
    size_t place = 1;
    std::string name, value;
    bool mine = false;
    Color accent;
};
void standing(Group& parent, double x, double middle, double width, const Standing& standing);

inline constexpr double FIELD = 48;
Ref<engine::TextField> field(Group& parent, double x, double y, double width, engine::FieldOptions options);

struct Button {
    std::string label;
    Color accent;
    bool plain = false;
    double height = 48;
    Handler onTap;
};
double button(Group& parent, double x, double y, double width, const Button& options); // y of what follows

std::string errorText(const std::string& word); // what a failure says to the player

} // namespace game::online::look
