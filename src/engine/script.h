// Plays the program without a window: touches, typing, the clock, and what is seen. `./play --script` and the tests
// both play through this.
#pragma once

#include "engine/display.h"

#include <iosfwd>
#include <optional>

namespace engine::script {

struct Seen {
    double x = 0, y = 0, width = 0, height = 0; // the part of it that is seen
    std::string text;                           // of a picture its file's name, such as "play.png"
    Ref<Object> object;
};

// Visible texts in reading order. Left out: what is hidden, clipped away, or covered by something opaque.
std::vector<Seen> texts();
std::vector<Seen> pictures(); // the same of pictures and of other objects that have a name
// The `nth` visible thing that shows this text or picture, and that a tap would reach if it has to be tappable;
// exact matches first, then texts that contain it.
std::optional<Seen> find(const std::string& text, int nth = 1, bool tappable = true);

bool tap(const std::string& text, int nth = 1);
void tap(double x, double y);
void down(double x, double y, int finger = 1);
void moveTo(double x, double y, int finger = 1);
void up(double x, double y, int finger = 1);
void drag(double x, double y, double toX, double toY, double milliseconds);
// Into the field with this placeholder, name, text, or label beside it; "" = the only one. In place of what it
// holds.
bool type(const std::string& field, const std::string& text);
void submit();
// Scrolls the list that has this text or name somewhere until it can be seen, as a player would who looks for it.
bool scrollTo(const std::string& text);

void wait(double milliseconds);      // moves the clock: timers, transitions and frames run in their order
bool settle(double longest = 20000); // until only endless motion is left
bool resting();

void back();
void suspend();
void resume();

bool picture(const std::string& path); // what the screen shows, as PNG; the same bytes in every run

// ---- commands: one a line, as `./play --script` reads them

struct Failure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The function gets what follows the name, and answers lines or throws a Failure that says why. The engine brings
// the commands that need no game; the game adds its own.
void define(const std::string& name, std::function<std::string(const std::string& rest)> command);
std::string run(const std::string& line); // one command
// Reads commands to the end and answers each with its lines and "ok" or "failed: why". False when any failed.
bool play(std::istream& commands, std::ostream& answers);

} // namespace engine::script
