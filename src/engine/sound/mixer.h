// Mixes all that sounds into the machine's loudspeaker. Only a program with a window has one; what plays and when
// it ends is kept in sound.cpp, and runs without it all the same.
#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine::mixer {

// A sound file: decoded whole, or read while it plays.
struct Sound {
    std::string path;
    double seconds = 0;
    bool whole = false;
    std::vector<float> samples; // left and right in turn, at the mixer's rate; only of a whole one
};
std::shared_ptr<const Sound> open(const std::string& path, bool whole); // nothing when it is missing or broken

// One playing of a sound. Volume changes take a few milliseconds or the given time, so that nothing clicks.
struct Voice;
std::shared_ptr<Voice> start(std::shared_ptr<const Sound> sound, int times,
                             double volume); // nothing without a device
void setVolume(Voice& voice, double volume, double milliseconds = 0);
void pause(Voice& voice, bool paused);
void rewind(Voice& voice);
void stop(Voice& voice);
bool sounding(const Voice& voice); // has samples left
void startOver();                  // silent, until the next sound

} // namespace engine::mixer
