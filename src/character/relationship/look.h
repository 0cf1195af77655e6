// What the pages of love draw: people in circles, hearts, a ring for closeness, and round buttons.
#pragma once

#include "character/relationship/rules.h"
#include "ui/kit.h"

#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::relationship::look {

using ui::kit::Handler;

namespace palette {
inline constexpr Color ink{0.06, 0.05, 0.08}, text{1, 1, 1}, muted{0.68, 0.66, 0.72}, faint{0.45, 0.44, 0.5},
    line{1, 1, 1, 0.1}, panel{0.13, 0.12, 0.16}, raised{0.19, 0.18, 0.23}, good{0.3, 0.85, 0.5}, bad{1, 0.36, 0.4},
    gold{1, 0.8, 0.3};
}

struct App { // a tab with a look of its own
    const char *key, *name, *glyph;
    Color accent, accent2, deep, ground;
};
inline constexpr std::array<App, 4> APPS{
    {{"love", "Us", "heart", {1, 0.42, 0.58}, {1, 0.42, 0.58}, {0.42, 0.12, 0.32}, {0.1, 0.06, 0.1}},
     {"dating", "Spark", "star", {1, 0.36, 0.42}, {1, 0.55, 0.3}, {0.5, 0.15, 0.15}, {0.04, 0.04, 0.05}},
     {"health", "Vitals", "plus", {1, 0.27, 0.36}, {0.2, 0.78, 0.98}, {0.3, 0.08, 0.12}, {0, 0, 0}},
     {"artists", "Artists", "chat", {0.04, 0.52, 1}, {0.04, 0.52, 1}, {0.05, 0.15, 0.35}, {0, 0, 0}}}};

// A person without a photo has initials on a colour; `seed` keeps the colour, the name gives it otherwise.
void avatar(Group& parent, double x, double y, double size, const std::string& name,
            std::optional<int64_t> seed = {}, const std::string& photo = {});
// An artist of the charts: a face, or a group's initials.
void artist(Group& parent, double x, double y, double size, const std::string& name, int64_t id);
// Somebody to love has a face, the same wherever they are met.
void person(Group& parent, double x, double y, double size, const std::string& name, int age);
// A child of the player, drawn as small as it is; once grown up, with a face like everybody's.
void child(Group& parent, db::Connection& db, int who, double x, double y, double size, const rules::Child& child,
           int now);
void me(Group& parent, db::Connection& db, int who, double x, double y, double size);

// heart, x, chat, star, gift, moon, book, break, plus, minus, bolt; a dot for any other name
Ref<Group> glyph(Group& parent, const std::string& name, double x, double y, double size,
                 Color color = palette::text);
void ring(Group& parent, double x, double y, double radius, double value, std::optional<double> cap, Color color,
          double width = 8);

double section(Group& parent, double x, double y, const std::string& text); // y of what follows

struct Pill {
    std::string text;
    Color fill = palette::raised;
    Color ink = palette::text;
};
// Side by side, on as many lines as they need; the y below them.
double pills(Group& parent, double x, double y, double width, const std::vector<Pill>& pills, bool centred = false);
int lines(const std::vector<Pill>& pills, double width); // that they will need

struct IconButton {
    std::string glyph, label; // "NAME  (detail)" shows the detail below the name
    double size = 52;
    Paint fill = palette::raised;
    Color ink = palette::text;
    double room = 0; // of the label
    bool disabled = false;
    Handler onTap; // also for a disabled one, to say why
};
void iconButton(Group& parent, double x, double y, const IconButton& button);

struct WideButton {
    std::string label;
    double left = 0, top = 0, width = 0, height = 44;
    Paint fill = palette::raised;
    Color ink = palette::text;
    bool disabled = false;
    Handler onTap;
};
double wideButton(Group& parent, const WideButton& button); // y below it

} // namespace game::relationship::look
