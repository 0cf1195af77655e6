// What the screens of the four platforms share: short figures, the player's picture, and the way to a post: what
// can be posted now, then the sheet on which its caption is written.
//
//     const view::Composer composer{*this, Platform::TICTOK, ACCENT};
//     view::sheet(composer, "Create");
//
// Whatever was posted, the screen is drawn anew and says it.
#pragma once

#include "phone/social2/store.h"
#include "ui/scene.h"
#include "ui/sheet.h"

#include <functional>

namespace game::career {
struct Record;
}

namespace game::social2::view {

inline constexpr size_t CAPTION_MAX = 150; // characters

std::string count(double n);                                    // "1.2K"
std::string ago(int year, int week, const career::Record& now); // "this week", "3w", "2y"
std::string sentence(std::string_view upper);                   // "Lyric video"
std::string handle(std::string_view name);                      // "@nightbus"

// The player's picture in an app. A tap picks another one; then the screen is
// drawn anew, with these changes to its parameters.
Ref<Circle> avatar(Scene&, Group& parent, double x, double y, double radius, Platform, const Params& changes = {});

struct Composer {
    Scene& scene;
    Platform platform;
    Color accent;
    Params changes = {}; // to the screen's parameters when it is drawn anew
};

struct Row { // of the sheet, beside the posts
    std::string title, subtitle;
    std::function<void()> onTap;
};
void sheet(const Composer&, const std::string& title, const std::vector<Row>& more = {});
void caption(const Composer&, std::string_view kind);

} // namespace game::social2::view
