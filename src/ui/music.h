// The soundtrack: it plays on through every change of screen, and starts over when it has played all tracks.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace game::ui::music {

inline constexpr int CHANNEL = 32;
inline constexpr double VOLUME = 0.5;

struct Track {
    std::string file, title;
    int seconds = 0;
    std::string by; // "" = the composer
};
const std::vector<Track>& TRACKS();
const std::string& composer(); // of the tracks that name nobody

struct TrackState {
    int index = 1; // from 1
    std::string title;
    int seconds = 0, elapsed = 0;
    bool playing = false;
};

void startOver();                          // the program starts anew: forgets what played and who listened
void start();                              // from the first track on, unless the player has switched music off
void play(int index, bool forced = false); // `forced`: also while it is switched off
void toggle();
void next();
void previous(); // the same track again once it has played for more than 5 seconds
TrackState current();

// Called after every change and each second that a track plays. Without a listener it removes all of them.
void onChange(std::function<void()> listener = {});

} // namespace game::ui::music
