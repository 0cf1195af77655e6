// How somebody holds the head. Nobody chooses it: the turn comes with the eyes, the tilt with the mouth, so a face
// always has the same.
#pragma once

#include <cstddef>
#include <iterator>
#include <optional>

namespace game::ui::avatar {

struct Pose {
    double turn = 0; // of the face, to the right when above 0, at most 1 each way
    double tilt = 0; // of the head, degrees clockwise
};

inline Pose poseOf(int eyes, int mouth) {
    constexpr double TURNS[] = {0, .5, -.8, .8, -1, 1, -.6, .7, -1, .4, -.7, 1, -.5, .8, -.9, .6};
    constexpr double TILTS[] = {0,    1.5, -2, 3,    -3.5, 3.5, 0, -3,   2.5, 2.5, -3,
                                -2.5, 3.5, 4,  -1.5, -4,   2,   3, -3.5, 4,   -2.5};
    return {TURNS[size_t(eyes) % std::size(TURNS)], TILTS[size_t(mouth) % std::size(TILTS)]};
}

// By how many pixels of the canvas a full turn moves what is painted on the face, in front of it and behind it.
namespace turning {
inline constexpr double EYES = 6, NOSE = 10, MOUTH = 7, BEARD = 3, FRINGE = 2, BEHIND = -4;

// Nothing for a jewel that is worn on the body.
inline std::optional<double> ofJewel(int id) {
    switch (id) {
    case 3:
    case 4:
    case 6:
    case 9:
    case 10:
    case 14:
    case 15:
    case 29:
    case 30:
    case 31:
    case 32:
    case 33: return EYES;
    case 27:
    case 28: return NOSE;
    case 25:
    case 26: return MOUTH;
    case 23:
    case 24: return 0; // on the ears
    default: return {};
    }
}
} // namespace turning

// The neck, around which the head tilts.
inline constexpr double PIVOT_X = 349, PIVOT_Y = 705;

} // namespace game::ui::avatar
