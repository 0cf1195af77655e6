#include "ui/music.h"

#include "core/db/connection.h"
#include "core/game.h"
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/time.h"
#include "ui/sounds.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <optional>

namespace game::ui::music {

namespace sound = engine::sound;

namespace {

constexpr const char* LIST = "resources:audio/tracks.json";
constexpr int RESTART_AFTER = 5; // seconds

struct Playlist {
    std::string composer;
    std::vector<Track> tracks;
};

Playlist readPlaylist() {
    Playlist list;
    nlohmann::json json = nlohmann::json::parse(engine::files::read(LIST).value_or(""), nullptr, false);
    if (!json.is_object()) return list;
    list.composer = json.value("composer", "");
    for (const nlohmann::json& track : json.value("tracks", nlohmann::json::array()))
        list.tracks.push_back(
            {track.value("file", ""), track.value("title", ""), track.value("seconds", 0), track.value("by", "")});
    return list;
}

std::optional<Playlist> list; // read when somebody first asks

const Playlist& playlist() {
    if (!list) list = readPlaylist();
    return *list;
}

struct Player {
    int index = 1;
    bool playing = false;
    int elapsed = 0;
    int token = 0; // raised by each play: what belongs to an earlier one is ignored
    engine::Timer ticks = 0;
    std::vector<std::function<void()>> listeners;
} player;

int count() { return int(TRACKS().size()); }

const Track& track() {
    static const Track none;
    return player.index <= count() ? TRACKS()[size_t(player.index - 1)] : none;
}

bool switchedOn() {
    if (!globals.db) return true;
    return globals.db->row<int>("SELECT tutorial FROM game").value_or(1) != 0;
}

void notify() {
    std::vector<std::function<void()>> listeners = player.listeners; // one may remove them all
    for (const std::function<void()>& listener : listeners)
        engine::app::guarded("a listener of the music", listener);
}

void startTicks() {
    engine::cancel(player.ticks);
    auto tick = [token = player.token](int) {
        if (token != player.token || !player.playing) return;
        player.elapsed = std::min(player.elapsed + 1, track().seconds);
        notify();
    };
    player.ticks = engine::every(1000, 0, tick, engine::Owner::NONE);
}

int following(int index) { return index >= count() ? 1 : index + 1; }

void ended(int token) {
    if (token != player.token) return;
    if (switchedOn()) return play(following(player.index));
    player.playing = false;
    notify();
}

} // namespace

const std::vector<Track>& TRACKS() { return playlist().tracks; }
const std::string& composer() { return playlist().composer; }

void startOver() {
    player = {.token = player.token + 1};
    list.reset();
}

void start() {
    sound::reserve(CHANNEL);
    sound::setVolume(CHANNEL, VOLUME);
    if (switchedOn()) return play(1);
    player.index = 1;
    player.playing = false;
}

void play(int index, bool forced) {
    if (index < 1 || index > count()) return;
    int token = ++player.token;
    engine::cancel(player.ticks);
    player.index = index;
    player.elapsed = 0;
    player.playing = false;
    sound::Handle stream = sounds::stream(track().file);
    if (!stream) return notify();
    sound::stop(CHANNEL);
    sound::setVolume(CHANNEL, VOLUME);
    if (!sound::play(stream, {.channel = CHANNEL, .onEnd = [token](bool) { ended(token); }})) return notify();
    if (forced || switchedOn()) {
        player.playing = true;
        startTicks();
    } else {
        sound::pause(CHANNEL); // it waits at its beginning
    }
    notify();
}

void toggle() {
    bool paused = sound::paused(CHANNEL);
    if (player.playing && !paused) {
        player.playing = false;
        sound::pause(CHANNEL);
        engine::cancel(player.ticks);
        notify();
    } else if (paused && player.elapsed > 0 && player.elapsed < track().seconds) {
        player.playing = true;
        sound::resume(CHANNEL);
        startTicks();
        notify();
    } else {
        play(player.index, true);
    }
}

void next() { play(following(player.index), true); }

void previous() {
    bool again = player.elapsed > RESTART_AFTER;
    play(again ? player.index : player.index > 1 ? player.index - 1 : count(), true);
}

TrackState current() {
    return {player.index, track().title, track().seconds, player.elapsed,
            player.playing && !sound::paused(CHANNEL)};
}

void onChange(std::function<void()> listener) {
    if (listener)
        player.listeners.push_back(std::move(listener));
    else
        player.listeners.clear();
}

} // namespace game::ui::music
