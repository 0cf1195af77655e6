// Plays the program without a window: touches, typing, the clock, and what is seen. `./play --script` and the tests
// both play through this.
#pragma once

#include "engine/display.h"

#include <optional>

namespace engine::script {

struct Seen {
    double x = 0, y = 0, width = 0, height = 0;
    std::string text; // of a label or field; of a picture its file's name, such as "play.png"
    Ref<Object> object;
};

// Visible texts in reading order. Left out: what is hidden, clipped away, or covered by something opaque.
std::vector<Seen> texts();
// The `nth` visible thing that shows this text or picture and that a tap would reach; exact matches first, then
// texts that contain it.
std::optional<Seen> find(const std::string& text, int nth = 1, bool tappable = true);

bool tap(const std::string& text, int nth = 1);
void tap(double x, double y);
void down(double x, double y, int finger = 1);
void moveTo(double x, double y, int finger = 1);
void up(double x, double y, int finger = 1);
void drag(double x, double y, double toX, double toY, double milliseconds);
bool type(const std::string& field,
          const std::string& text); // by placeholder, label beside it or name; "" = the only one
void submit();

void wait(double milliseconds);      // moves the clock: timers, transitions and frames run in their order
bool settle(double longest = 20000); // until only endless motion is left
bool resting();

void back();
void suspend();
void resume();

bool picture(const std::string& path); // what the screen shows, as PNG; the same bytes in every run

} // namespace engine::script
