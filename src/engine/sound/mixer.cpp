/*
 * Decodes Ogg Vorbis files and adds up the playing voices in SDL's audio callback. That callback
 * walks the device's list on another thread, so the functions called from outside change a voice
 * only under a `Hold`. A voice takes its samples from the shared decoded sound or from a decoder
 * of its own. Pausing and stopping only set the goal of a slope; the callback follows it, and
 * drops a voice that was stopped and is silent, or that has run out.
 */
#include "engine/sound/mixer.h"

#include "engine/app.h"
#include "engine/inside.h"

#include <SDL.h>
#include <algorithm>
#include <cstdio>
#include <dlfcn.h>
#include <utility>
#include <vorbis/vorbisfile.h>

namespace engine::mixer {

namespace {

constexpr int RATE = 44100;
constexpr double SOFT = 8; // milliseconds of every sudden change

// Moves to its goal in even steps, one a sample.
struct Slope {
    // From 0 to 1 in 8 milliseconds takes about 353 samples, a `step` of about 0.0028.
    float now = 0, goal = 0, step = 1;
    void to(double value, double milliseconds) {
        goal = float(value);
        step = std::max(1e-9f, std::abs(goal - now) / float(std::max(SOFT, milliseconds) * RATE / 1000));
    }
    // Stops exactly at the goal, which `mix` relies on when it compares with 0.
    float next() { return now = now < goal ? std::min(goal, now + step) : std::max(goal, now - step); }
};

// Reads a file bit by bit, in the mixer's form.
class Decoder {
public:
    // `channels_` also tells the destructor whether the file was opened; after a failure it stays
    // 0 and there is nothing to clear.
    explicit Decoder(const std::string& path) {
        if (ov_fopen(path.c_str(), &file_)) return;
        const vorbis_info* info = ov_info(&file_, -1);
        good_ = info->channels <= 2;
        channels_ = info->channels;
        converter_ = SDL_NewAudioStream(AUDIO_S16SYS, uint8_t(channels_), int(info->rate), AUDIO_F32SYS, 2, RATE);
    }
    ~Decoder() {
        if (channels_) ov_clear(&file_);
        SDL_FreeAudioStream(converter_);
    }
    Decoder(const Decoder&) = delete;

    bool good() const { return good_ && converter_; }
    double seconds() { return ov_time_total(&file_, -1); }
    // The converter may still hold samples from the old place, which would be heard first. With
    // `atEnd_` left set, `read` would decode nothing more.
    void rewind() {
        ov_pcm_seek(&file_, 0);
        SDL_AudioStreamClear(converter_);
        atEnd_ = false;
    }

    // How many of the asked samples (pairs) there were. With `times` left, the file begins anew without a gap.
    int read(float* target, int count, int& times) {
        int wanted = count * 2 * int(sizeof(float));
        while (!atEnd_ && SDL_AudioStreamAvailable(converter_) < wanted) {
            char bytes[8192];
            int section = 0;
            long got = ov_read(&file_, bytes, sizeof bytes, SDL_BYTEORDER == SDL_BIG_ENDIAN, 2, 1, &section);
            if (got == OV_HOLE) continue; // a damaged piece is skipped
            // At the file's end, `times` goes from 3 to 2 to 1, and then the reading ends; 0 stays
            // 0 and repeats. The converter isn't flushed between runs, so one passes into the
            // next. Errors and a failed seek end the reading too.
            if (got > 0)
                SDL_AudioStreamPut(converter_, bytes, int(got));
            else if (got == 0 && times != 1 && ov_pcm_seek(&file_, 0) == 0)
                times = std::max(0, times - 1);
            else {
                atEnd_ = true;
                SDL_AudioStreamFlush(converter_);
            }
        }
        return std::max(0, SDL_AudioStreamGet(converter_, target, wanted)) / int(2 * sizeof(float));
    }

private:
    OggVorbis_File file_{};
    int channels_ = 0;
    SDL_AudioStream* converter_ = nullptr;
    bool good_ = false, atEnd_ = false;
};

} // namespace

// Shared by the device's list and whoever started it, so it can still be asked after the list has
// dropped it.
struct Voice {
    std::shared_ptr<const Sound> sound;
    std::unique_ptr<Decoder> decoder; // of a sound that is read while it plays
    size_t position = 0;              // in a whole one
    int times = 1;                    // 0 = for ever
    Slope volume, presence;           // presence is 0 while it is paused, and when it is stopped
    bool stopped = false, ended = false;

    int read(float* target, int count) {
        if (decoder) return decoder->read(target, count, times);
        int got = 0;
        size_t length = sound->samples.size();
        // Without the check of `length`, an empty sound with `times` at 0 would never leave this
        // loop.
        while (got < count && length) {
            if (position == length) {
                if (times == 1) break;
                times = std::max(0, times - 1), position = 0;
            }
            // `position` counts floats, `got` pairs. With 200 floats left and 1024 pairs asked,
            // this takes 100 pairs; a repeat of a long enough sound then fills the other 924 from
            // its start.
            size_t piece = std::min(length - position, size_t(count - got) * 2);
            std::copy_n(sound->samples.begin() + position, piece, target + got * 2);
            position += piece, got += int(piece / 2);
        }
        return got;
    }
};

namespace {

struct Device {
    SDL_AudioDeviceID id = 0;
    std::vector<std::shared_ptr<Voice>> voices;
    std::vector<float> buffer;
};

void mix(void* data, uint8_t* bytes, int size) { // on a thread of its own, under the device's lock
    auto& device = *static_cast<Device*>(data);
    auto target = reinterpret_cast<float*>(bytes);
    int count = size / int(2 * sizeof(float));
    // SDL doesn't clear the buffer, and voices are added to what is in it.
    std::fill_n(target, count * 2, 0.f);
    device.buffer.resize(size_t(count) * 2);
    for (auto& voice : device.voices) {
        // Nothing is read here, so a paused voice keeps its place. A stopped one ends only now,
        // after its slope has run down.
        if (voice->presence.now == 0 && voice->presence.goal == 0) {
            voice->ended |= voice->stopped;
            continue;
        }
        int got = voice->read(device.buffer.data(), count);
        for (int i = 0; i < got; i++) {
            float volume = voice->volume.next() * voice->presence.next();
            target[2 * i] += device.buffer[2 * i] * volume;
            target[2 * i + 1] += device.buffer[2 * i + 1] * volume;
        }
        if (got < count) voice->ended = true;
    }
    for (int i = 0; i < 2 * count; i++) target[i] = std::clamp(target[i], -1.f, 1.f);
    std::erase_if(device.voices, [](const auto& voice) { return voice->ended; });
}

// ALSA has ten lines of its own to say about a missing sound card.
void unheard(const char*, int, const char*, int, const char*, ...) {}
void silenceAlsa() {
    void* alsa = dlopen("libasound.so.2", RTLD_LAZY);
    void* setHandler = alsa ? dlsym(alsa, "snd_lib_error_set_handler") : nullptr;
    if (setHandler) reinterpret_cast<int (*)(decltype(&unheard))>(setHandler)(unheard);
}

Device* current = nullptr;

// A device that couldn't be opened is kept too, with an `id` of 0, so there is no new try until
// `startOver`.
Device& device() {
    if (current) return *current;
    current = [] {
        auto* made = new Device; // plays until the program ends or starts over
        if (!inside::hasWindow()) return made;
        SDL_AudioSpec wanted{};
        // 1024 samples are about 23 milliseconds. SDL may not change the wanted form when opening,
        // so `mix` can count on float pairs at `RATE`.
        wanted.freq = RATE, wanted.format = AUDIO_F32SYS, wanted.channels = 2, wanted.samples = 1024;
        wanted.callback = mix, wanted.userdata = made;
        silenceAlsa();
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) made->id = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        if (!made->id) fprintf(stderr, "No sound: %s\n", SDL_GetError());
        SDL_PauseAudioDevice(made->id, 0);
        app::on(app::Event::SUSPEND, [made] { SDL_PauseAudioDevice(made->id, 1); });
        app::on(app::Event::RESUME, [made] { SDL_PauseAudioDevice(made->id, 0); });
        app::on(app::Event::EXIT, [made] { SDL_CloseAudioDevice(std::exchange(made->id, 0)); });
        return made;
    }();
    return *current;
}

// While it lives, the mixer waits.
struct Hold {
    // Even a lock may be the first use, and then opens the device.
    Hold() { SDL_LockAudioDevice(device().id); }
    ~Hold() { SDL_UnlockAudioDevice(device().id); }
};

} // namespace

void startOver() {
    if (!current) return;
    // Closing waits for a running callback, which still uses what is deleted next.
    SDL_CloseAudioDevice(current->id);
    delete std::exchange(current, nullptr);
}

std::shared_ptr<const Sound> open(const std::string& path, bool whole) {
    // For a stream this only checks the file and learns its length; each voice opens it again for
    // itself.
    Decoder decoder(path);
    if (!decoder.good()) return nullptr;
    auto sound = std::make_shared<Sound>();
    sound->path = path, sound->whole = whole, sound->seconds = decoder.seconds();
    int once = 1;
    if (whole && device().id)
        for (int got = RATE / 4; got > 0;) {
            size_t length = sound->samples.size();
            // Room for a quarter of a second, 11025 pairs or 22050 floats, cut afterwards to what
            // came. A round that brings nothing ends the loop.
            sound->samples.resize(length + RATE / 2);
            got = decoder.read(sound->samples.data() + length, RATE / 4, once);
            sound->samples.resize(length + size_t(got) * 2);
        }
    return sound;
}

std::shared_ptr<Voice> start(std::shared_ptr<const Sound> sound, int times, double volume) {
    if (!device().id) return nullptr;
    auto voice = std::make_shared<Voice>();
    // Opened before the lock, so the callback doesn't wait for the file, and before `sound` is
    // moved away.
    if (!sound->whole) voice->decoder = std::make_unique<Decoder>(sound->path);
    voice->sound = std::move(sound), voice->times = times;
    // Value and goal are equal, so the sound begins at its full volume without a slope.
    voice->volume.now = voice->volume.goal = float(volume);
    voice->presence.now = voice->presence.goal = 1;
    Hold hold;
    device().voices.push_back(voice);
    return voice;
}

void setVolume(Voice& voice, double volume, double milliseconds) {
    Hold hold;
    voice.volume.to(volume, milliseconds);
}

void pause(Voice& voice, bool paused) {
    Hold hold;
    // Resuming a stopped voice would raise its presence again, and it would play on.
    if (!voice.stopped) voice.presence.to(paused ? 0 : 1, 0);
}

void rewind(Voice& voice) {
    Hold hold;
    voice.position = 0;
    if (voice.decoder) voice.decoder->rewind();
}

void stop(Voice& voice) {
    Hold hold;
    voice.stopped = true;
    // The callback needs these 8 milliseconds to fade it out; a voice already silent from a pause
    // ends in the next round.
    voice.presence.to(0, 0);
}

bool sounding(const Voice& voice) {
    Hold hold;
    return !voice.ended;
}

} // namespace engine::mixer
