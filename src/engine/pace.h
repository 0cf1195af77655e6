// For films: more frames, a beginning with everybody in the picture, and whether anybody looks on.
#pragma once

namespace engine {

// As long as one lives, there are 60 frames a second in place of 30, and pictures may be stretched a little on
// their way to the screen, also at rest: a new one for each size that a camera comes to would hold up the film.
class Smooth {
public:
    Smooth();
    ~Smooth();
    Smooth(const Smooth&) = delete;
    static bool wanted();
};

// Whether the last frame showed all its pictures: with a window, they are decoded beside the game.
bool frameComplete();

bool away();    // the game is in the background
bool watched(); // it isn't, and no question of the device covers the screen

} // namespace engine
