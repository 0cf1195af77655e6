// The character's portrait: hair, face, clothes and jewellery in layers, each as the player has chosen it.
//
//     if (std::optional<avatar::AvatarLook> look = avatar::load(db(), who()))
//         avatar::draw(view(), *look, {.x = 160, .baseY = 400, .scale = 0.35, .sex = 2});
#pragma once

#include "ui/theme.h"

#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::ui::avatar {

inline constexpr double CANVAS_WIDTH = 734, CANVAS_HEIGHT = 1028; // of every layer
inline constexpr double FACE_X = 349;                             // on it: the middle of the face

struct AvatarLook {
    struct Features { // numbers of the pictures, and tints
        Color skin;
        int eyes = 1, nose = 1, mouth = 1;
        int hair = 1;
        Color hairTint;
        int brows = 1;
        Color browsTint;
        int beard = 1;
        Color beardTint, iris;
        int chest = 1;
    } look;
    std::string clothesId;            // of the worn outfit, or a name such as "mma1"
    std::vector<std::string> jewelry; // ids of the worn pieces
};
std::optional<AvatarLook> load(db::Connection& db, int who); // nothing for a slot without a look

struct Options {
    double x = 0, baseY = 0; // the middle of its lower edge
    double scale = 1;
    int sex = 1;        // 1 male, 2 female
    int jail = 0;       // 0 free, 1 in prison, 2 dead
    bool shadow = true; // behind the figure
};
struct AvatarParts {
    Ref<Image> head; // takes the taps, where there are any
};
AvatarParts draw(Group& parent, const AvatarLook& look, const Options& options);

} // namespace game::ui::avatar
