/*
 * Keeps the state of all channels by the clock and leaves the audible part to the mixer. A file
 * becomes a sound under a handle; playing it ties that handle to a channel, with a timer and,
 * where there is a device, a mixer voice. The timer, a stop or a new sound on the same channel all
 * lead to `end`, which lets go of the voice and sends the notice. Fades are reckoned here as well
 * as in the mixer, since a voice may be missing.
 */
#include "engine/sound.h"

#include "engine/base/files.h"
#include "engine/inside.h"
#include "engine/sound/mixer.h"
#include "engine/time.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <map>

namespace engine::sound {

namespace {

constexpr int CHANNELS = 32;

// What a channel does is known from the clock alone, with or without a loudspeaker.
struct Channel {
    Handle handle = 0; // 0: silent
    Play how;
    // Infinite for an endless sound without a limit, which then gets no timer.
    double length = 0; // milliseconds from its start to its end, however often it is repeated
    double ends = 0;   // running milliseconds; while paused: how many are left
    bool paused = false, reserved = false;
    Timer timer = 0;
    std::shared_ptr<mixer::Voice> voice;
    double volume = 1, before = 1, fadeStart = 0, fadeTime = 0; // `before` was the volume at the fade's start
};

struct State {
    std::array<Channel, CHANNELS> channels;
    std::map<Handle, std::shared_ptr<const mixer::Sound>> sounds;
    Handle last = 0;
    double effectsVolume = 1;
};

// Never destroyed, so the references to channels that timers hold stay valid until the program
// ends.
State& state() {
    static State* state = new State;
    return *state;
}

Channel* channelAt(int number) {
    return number >= 1 && number <= CHANNELS ? &state().channels[size_t(number - 1)] : nullptr;
}

Handle add(const std::string& file, bool whole) {
    std::string stem = file.substr(0, std::min(file.rfind('.'), file.size()));
    std::optional<std::string> path = files::find(stem + ".ogg");
    std::shared_ptr<const mixer::Sound> sound = path ? mixer::open(*path, whole) : nullptr;
    if (!sound) return 0;
    // Handles only rise, so a released one isn't given to another sound.
    state().sounds[++state().last] = std::move(sound);
    return state().last;
}

// A silent channel returns at once, so ending twice brings no second notice. Volume and
// reservation stay for the channel's next sound.
void end(Channel& channel, bool finished) {
    if (!channel.handle) return;
    cancel(channel.timer);
    if (channel.voice) mixer::stop(*channel.voice);
    auto notice = std::move(channel.how.onEnd);
    channel.handle = 0, channel.how = {}, channel.voice = nullptr, channel.paused = false, channel.timer = 0;
    // Later, so that whoever stops a channel can play the next sound before the notice of the last one arrives.
    if (notice)
        after(
            0, [notice, finished] { notice(finished); }, Owner::NONE);
}

// An endless timer that ends in its first call: scripts which wait for all motion to end don't wait for music.
void waitForEnd(Channel& channel, double milliseconds) {
    cancel(channel.timer);
    channel.timer = 0;
    if (!std::isfinite(milliseconds)) return;
    // With a length of 2000 and no limit, a voice still sounding at 2000 is asked again 15
    // milliseconds later. Where a limit of 1500 set the length, the two are equal and the sound is
    // cut without asking.
    auto work = [&channel](int) {
        cancel(channel.timer);
        // The loudspeaker lags a little behind the clock.
        if (channel.length != channel.how.limit && channel.voice && mixer::sounding(*channel.voice))
            return waitForEnd(channel, 15);
        end(channel, true);
    };
    channel.timer = every(milliseconds, 0, work, Owner::NONE);
}

// From 0.2 to 1 in 1000 milliseconds, it is 0.4 after 250. Without a fade time the goal counts at
// once, which also avoids dividing by 0.
double volumeNow(const Channel& channel) {
    double part = channel.fadeTime > 0 ? (clock::running() - channel.fadeStart) / channel.fadeTime : 1;
    return channel.before + (channel.volume - channel.before) * std::clamp(part, 0.0, 1.0);
}

void changeVolume(Channel& channel, double volume, double milliseconds) {
    // Must come first, while the old fade's values still stand: a new fade then starts where the
    // old one had got to.
    channel.before = volumeNow(channel);
    channel.volume = std::clamp(volume, 0.0, 1.0);
    channel.fadeStart = clock::running(), channel.fadeTime = milliseconds;
    if (channel.voice) mixer::setVolume(*channel.voice, channel.volume, milliseconds);
}

} // namespace

Handle load(const std::string& file) { return add(file, true); }
Handle stream(const std::string& file) { return add(file, false); }
void release(Handle handle) { state().sounds.erase(handle); } // what plays of it plays on

double seconds(Handle handle) {
    auto found = state().sounds.find(handle);
    return found == state().sounds.end() ? 0 : found->second->seconds;
}

// Sound and channel are checked before anything is ended, so a failed call leaves the channel as
// it was. A paused channel keeps its handle and doesn't count as free.
int play(Handle handle, const Play& how) {
    auto sound = state().sounds.find(handle);
    if (sound == state().sounds.end()) return 0;
    int number = how.channel;
    if (number == 0)
        for (int i = 1; i <= CHANNELS && !number; i++)
            if (!channelAt(i)->handle && !channelAt(i)->reserved) number = i;
    Channel* channel = channelAt(number);
    if (!channel) return 0;
    end(*channel, false);
    // The channel may still have the volume of its last use.
    if (how.channel == 0) changeVolume(*channel, state().effectsVolume, 0);
    channel->handle = handle, channel->how = how;
    double volume = how.fadeIn > 0 ? 0 : volumeNow(*channel);
    channel->voice = mixer::start(sound->second, how.times, volume);
    // The first change puts the start at 0, the second rises from there. `full` is saved before,
    // because the first overwrites it.
    if (how.fadeIn > 0) {
        double full = channel->volume;
        changeVolume(*channel, 0, 0);
        changeVolume(*channel, full, how.fadeIn);
    }
    // 2.5 seconds played three times give 7500. A limit of 6000 shortens that, one of 9000
    // doesn't.
    channel->length = how.times > 0 ? seconds(handle) * 1000 * how.times : std::numeric_limits<double>::infinity();
    if (how.limit > 0) channel->length = std::min(channel->length, how.limit);
    channel->ends = clock::running() + channel->length;
    waitForEnd(*channel, channel->length);
    return number;
}

void reserve(int number) {
    if (Channel* channel = channelAt(number)) channel->reserved = true;
}

void setVolume(int number, double volume) { fade(number, volume, 0); }

double volume(int number) {
    Channel* channel = channelAt(number);
    return channel ? volumeNow(*channel) : 0;
}

void fade(int number, double volume, double milliseconds) {
    if (Channel* channel = channelAt(number)) changeVolume(*channel, volume, milliseconds);
}

void setEffectsVolume(double volume) { state().effectsVolume = std::clamp(volume, 0.0, 1.0); }

void pause(int number) {
    Channel* channel = channelAt(number);
    if (!channel || !channel->handle || channel->paused) return;
    channel->paused = true;
    // From a moment to a remainder: an end at 9000, paused at 7000, leaves 2000. Resumed at 20000,
    // it ends at 22000.
    channel->ends -= clock::running();
    cancel(channel->timer);
    if (channel->voice) mixer::pause(*channel->voice, true);
}

void resume(int number) {
    Channel* channel = channelAt(number);
    if (!channel || !channel->paused) return;
    channel->paused = false;
    // Here `ends` is still the remainder, which the timer needs; the clock is added afterwards.
    waitForEnd(*channel, channel->ends);
    channel->ends += clock::running();
    if (channel->voice) mixer::pause(*channel->voice, false);
}

bool paused(int number) {
    Channel* channel = channelAt(number);
    return channel && channel->paused;
}

bool playing(int number) {
    Channel* channel = channelAt(number);
    return channel && channel->handle && !channel->paused;
}

void stop(int number) {
    for (int i = 1; i <= CHANNELS; i++)
        if (number == 0 || number == i) end(*channelAt(i), false);
}

void rewind(int number) {
    Channel* channel = channelAt(number);
    if (!channel || !channel->handle) return;
    if (channel->voice) mixer::rewind(*channel->voice);
    // A paused channel stores the whole length as its remainder and gets its timer from `resume`.
    channel->ends = channel->length + (channel->paused ? 0 : clock::running());
    if (!channel->paused) waitForEnd(*channel, channel->length);
}

} // namespace engine::sound

// No notices are sent, and reservations are dropped too; loaded sounds keep their handles.
void engine::inside::forgetSounds() {
    for (sound::Channel& channel : sound::state().channels) {
        if (channel.voice) mixer::stop(*channel.voice);
        channel = {};
    }
    sound::state().effectsVolume = 1;
    // Comes last, because stopping a voice locks the device and would open a new one if it were
    // already gone.
    mixer::startOver();
}
