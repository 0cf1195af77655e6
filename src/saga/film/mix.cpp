/*
 * Plays a film's sound on channels 3 to 8: one for music, one for ambience and four that effects
 * take in turn. Music that was playing before is paused for the film's lifetime and resumed at its
 * end. Fades are given in seconds and passed on in milliseconds.
 */
#include "saga/film/mix.h"

#include "engine/sound.h"
#include "engine/time.h"
#include "saga/film/verbs.h"
#include "ui/music.h"
#include "ui/phone_prefs.h"
#include "ui/sounds.h"

namespace game::saga::film {

using namespace ui;
namespace sound = engine::sound;

namespace {

constexpr int MUSIC = 3, AMBIENCE = 4, EFFECTS = 5, EFFECT_CHANNELS = 4;
constexpr double MUSIC_VOLUME = 0.55, AMBIENCE_VOLUME = 0.35, EFFECT_VOLUME = 0.9, DUCKED = 0.35;
constexpr double FADE_IN = 0.5, FADE_OUT = 0.8;

int films = 0; // begun so far

// Channels chosen by number don't follow the phone's switch by themselves.
double heard(double volume) { return phone_prefs::on("sounds") ? volume : 0; }

sound::Handle load(const std::string& name) {
    const audio_catalog::FilmSound* entry = audio_catalog::get(name);
    return entry ? sounds::get(entry->file()) : 0;
}

} // namespace

// Music somebody else had already paused isn't noted, so the destructor won't resume it.
FilmMix::FilmMix() : pausedMusic_(sound::playing(music::CHANNEL) && !sound::paused(music::CHANNEL)) {
    films++;
    if (pausedMusic_) sound::pause(music::CHANNEL);
}
FilmMix::~FilmMix() {
    constexpr double FADE = 0.2;
    stopAll(FADE);
    // Then the channels are as others left them, unless the next film has begun.
    engine::after(
        1000 * FADE,
        [film = films] {
            // The callback runs when this object is gone, so it compares film numbers instead of
            // touching members. A higher count means a newer film is using the channels.
            if (film != films) return;
            for (int channel = MUSIC; channel < EFFECTS + EFFECT_CHANNELS; channel++) sound::stop(channel);
            phone_prefs::applyAudio();
        },
        engine::Owner::NONE);
    if (pausedMusic_) sound::resume(music::CHANNEL);
}

// Asking for the name already set does nothing, so a sound isn't restarted. A negative fade stands
// for the default length.
void FilmMix::bed(int channel, std::string& now, const std::string& name, double volume, double fade) {
    if (name == now) return;
    now = name;
    if (name.empty()) {
        sound::fade(channel, 0, 1000 * (fade < 0 ? FADE_OUT : fade));
        return;
    }
    sound::Handle handle = load(name);
    if (!handle) return;
    sound::stop(channel);
    sound::setVolume(channel, 0);
    sound::play(handle, {.channel = channel, .times = 0});
    sound::fade(channel, heard(volume), 1000 * (fade < 0 ? FADE_IN : fade));
}

void FilmMix::music(const std::string& name, double fade) {
    bed(MUSIC, music_, name, ducked_ ? MUSIC_VOLUME * DUCKED : MUSIC_VOLUME, fade);
}
void FilmMix::ambience(const std::string& name, double fade) {
    bed(AMBIENCE, ambience_, name, AMBIENCE_VOLUME, fade);
}

// Channels go 5, 6, 7, 8 and then 5 again.
void FilmMix::effect(const std::string& name, double volume) {
    sound::Handle handle = load(name);
    if (!handle) return;
    const int channel = EFFECTS + next_;
    next_ = (next_ + 1) % EFFECT_CHANNELS;
    sound::setVolume(channel, heard(volume * EFFECT_VOLUME));
    sound::play(handle, {.channel = channel});
}

// The flag also applies to music begun later, which then fades in to 0.55 * 0.35 = 0.1925. Without
// a name the channel may still be fading out, so its volume is left alone.
void FilmMix::duck(bool on) {
    ducked_ = on;
    if (!music_.empty()) sound::setVolume(MUSIC, heard(on ? MUSIC_VOLUME * DUCKED : MUSIC_VOLUME));
}

void FilmMix::pause(bool on) {
    for (int channel = MUSIC; channel < EFFECTS + EFFECT_CHANNELS; channel++)
        on ? sound::pause(channel) : sound::resume(channel);
}

void FilmMix::stopAll(double fade) {
    for (int channel = MUSIC; channel < EFFECTS + EFFECT_CHANNELS; channel++) sound::fade(channel, 0, 1000 * fade);
    // With the names forgotten, bed() will start the same sound again if asked.
    music_.clear();
    ambience_.clear();
}

} // namespace game::saga::film
