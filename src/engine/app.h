// The program as a whole: its window or its script, the screen's geometry, the device and its events.
#pragma once

#include "engine/value.h"

#include <exception>
#include <functional>
#include <string>

namespace engine {

struct Config {
    std::string title = "Game";
    std::string version = "1.0";
    bool window = true;            // false: no window, no sound; the clock stands until it is moved
    int width = 390, height = 844; // of the window or picture, in its own pixels
    double scale = 1;              // device pixels for each of those
    std::string documents;         // folder for saves and preferences; "" = the user's own, or without a
                                   // window a temporary one
    std::string date;              // start of the virtual clock, "2026-01-05"; "" = now
    uint32_t seed = 0;             // for tests; 0 = from the clock
};

namespace app {

void start(const Config& config); // opens the window, or prepares the display without one
int run();                        // the event loop, until `quit`
// Runs the exit listeners, as soon as the event that asks for it has returned. From then on no code of the game
// runs: neither events, timers nor scenes.
void quit();

// The content is 320 wide on tall screens; a shorter one keeps 480 in height. All lengths are in these units.
double contentWidth();
double contentHeight();
Box screen();   // the visible area; its origin is negative where margins lie outside the content
Box safeArea(); // free of notches and bars; height 0 when the device doesn't tell
double pixelsPerUnit();

void setBackground(Color color);

enum class Key { BACK, VOLUME_UP, VOLUME_DOWN, OTHER };
void onKey(std::function<bool(Key key)> listener); // the last added is asked first; true = consumed

enum class Event { SUSPEND, RESUME, EXIT, LOW_MEMORY };
void on(Event event, std::function<void()> listener); // called in the order of registration

struct Device {
    std::string platform; // "linux", "android", ...
    std::string model;
    bool real = false; // a phone, not a computer that plays one
};
const Device& device();
const std::string& version();
void hideSystemBars();

// Runs a function the way every callback runs: what it throws is reported once and the game goes on. The answer
// tells whether it ended well.
bool guarded(const std::string& what, const std::function<void()>& work);
// Where the reports go beside the console.
void onError(std::function<void(const std::string& message)> listener);
// Hears of every failure, also of repeated ones: for telling the player.
void onFailure(std::function<void(std::exception_ptr failure)> listener);

} // namespace app
} // namespace engine
