// Sounds on 32 numbered channels. A missing or broken file, or a machine without sound, plays nothing and says so.
#pragma once

#include <functional>
#include <string>

namespace engine::sound {

using Handle = int; // 0 is no sound

// A sound is found by its name without the ending: "audio/cash.mp3" plays audio/cash.ogg.
Handle load(const std::string& file);   // loaded whole, for effects
Handle stream(const std::string& file); // read while it plays, for music
void release(Handle handle);
double seconds(Handle handle);

struct Play {
    int channel = 0;                          // 0 = any free one that isn't reserved
    int times = 1;                            // 0 = for ever, without a gap
    double fadeIn = 0;                        // milliseconds
    double limit = 0;                         // ends after so many milliseconds; 0 = plays out
    std::function<void(bool finished)> onEnd; // always called once; false when it was stopped
};
// The channel, or 0 when nothing plays; then no notice comes either. An automatic channel begins at the volume of
// effects, a given one keeps its own and ends what it played before.
int play(Handle handle, const Play& how = {});

void reserve(int channel);                  // never chosen automatically
void setVolume(int channel, double volume); // 0 to 1; ends a running fade
double volume(int channel);
void fade(int channel, double volume, double milliseconds);
void setEffectsVolume(double volume); // 1 at first
void pause(int channel);
void resume(int channel);
bool paused(int channel);
bool playing(int channel);
void stop(int channel); // 0 = all
void rewind(int channel);

} // namespace engine::sound
