// The picture of the home studio: what has been bought stands on the desk.
#pragma once

#include "engine/shapes.h"
#include "music/studio/store.h"

namespace game::studio::room {

inline constexpr int FULLY_ADAPTED = 10; // acoustics from which panels hang on the wall

struct Room {
    engine::Ref<engine::Rect> wall;
    engine::Ref<engine::Image> desk;
    void paint(int walls, int desk) const; // in other styles
};
Room draw(engine::Group& parent, const store::Studio& studio, double left, double top, double width, double height);

} // namespace game::studio::room
