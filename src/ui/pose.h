// How somebody holds the head. Nobody chooses it: the turn comes with the eyes, the tilt with the mouth, so a face
// always has the same.
#pragma once

#include "ui/jewelry_slots.h"

#include <cstddef>
#include <iterator>
#include <optional>

namespace game::ui::avatar {

struct Pose {
    double turn = 0; // of the face, to the right when above 0, at most 1 each way
    double tilt = 0; // of the head, degrees clockwise
    double low = 0;  // pixels of the canvas by which the head sits lower than it is painted
};

inline Pose poseOf(int sex, int eyes, int mouth) {
    constexpr double HER_NECK = 9; // is painted longer than his

    constexpr double TURNS[] = {0, .5, -.8, .8, -1, 1, -.6, .7, -1, .4, -.7, 1, -.5, .8, -.9, .6};
    constexpr double TILTS[] = {0,  2, -2.5, 3.5, -4.5, 4.5, 0,   -3.5, 3, 2.5, -3.5,
                                -3, 4, 5,    -2,  -5,   2,   3.5, -4.5, 5, -3};
    return {TURNS[size_t(eyes) % std::size(TURNS)], TILTS[size_t(mouth) % std::size(TILTS)],
            sex == 2 ? HER_NECK : 0};
}

// By how many pixels of the canvas a full turn moves what is painted on the face, in front of it and behind it.
namespace turning {
inline constexpr double EYES = 6, BROWS = 4, NOSE = 10, MOUTH = 7, BEARD = 3, FRINGE = 2, BEHIND = -4;

// They hang over the hair, which would hide them.
constexpr bool onEars(int jewel) { return jewelry_slots::of(jewel) == "ears"; }

// Nothing for a jewel that is worn on the body.
constexpr std::optional<double> ofJewel(int id) {
    if (!jewelry_slots::onFace(id)) return {};
    if (onEars(id)) return 0;
    std::string_view place = jewelry_slots::of(id);
    return place == "nose" ? NOSE : place == "mouth" ? MOUTH : EYES;
}
} // namespace turning

// The neck, around which the head tilts.
inline constexpr double PIVOT_X = 349, PIVOT_Y = 705;

// The head is painted broader, less high and lower than it is measured, from its chin. Its tattoos are measured on
// it.
inline constexpr double CHIN = 690, LOWER = 10, WIDE = 1.03, HIGH = 0.94;

} // namespace game::ui::avatar
