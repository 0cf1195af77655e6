// What the pages of the streaming services show, and all that an artist can do there.
#pragma once

#include "core/outcome.h"
#include "music/platforms/model.h"

#include <optional>

namespace game::db {
class Connection;
}

namespace game::platforms::store {

using model::Options;

struct Profile {
    int64_t monthly = 0, followers = 0;
    bool verified = false;
    int64_t change = 0;  // of the monthly listeners, since last week
    int64_t rank = 0;    // in the world
    double editors = 20; // how well they know the artist, 0 to 100
};
Profile profile(db::Connection&, int who, int service);

struct History { // oldest first
    std::vector<double> streams, earned, monthly;
    double lastStreams() const { return streams.empty() ? 0 : streams.back(); }
    double lastEarned() const { return earned.empty() ? 0 : earned.back(); }
};
History history(db::Connection&, int who, int service, int weeks = 12);

struct Song {
    int64_t id = 0;
    std::string title;
    int64_t album = 1;
    int age = 0; // weeks
    double quality = 0;
    int64_t week = 0, month = 0, total = 0; // streams on the service; `month`: the last four weeks
    int64_t saves = 0;
    double saveRate = 0;
    int score = 0; // of Soundify's algorithm
    std::vector<std::string_view> lists;
    Options options;
    std::string cover() const; // its picture in the documents
};
std::vector<Song> songs(db::Connection&, int who, int service); // released ones, most streamed first

struct Playlist {
    std::string name, kind; // "editorial" or "listener"
    int service = 0;
    int64_t song = 0;
    std::string title; // of the song
    int64_t followers = 0;
};
std::vector<Playlist> playlists(db::Connection&, int who, int service); // most followers first

struct Unreleased {
    int64_t id = 0;
    std::string title;
    bool pending = false; // a pitch to this service
};
std::vector<Unreleased> unreleased(db::Connection&, int who, int service); // newest first
struct Answered {
    std::string title;
    bool won = false;
};
std::vector<Answered> answered(db::Connection&, int who, int service); // pitches, newest first

struct Summary { // of the newest week
    int64_t streams = 0, earned = 0;
    double share = 0;
    int64_t monthly = 0;
};
catalog::PerService<Summary> overview(db::Connection&, int who);

struct Deal {
    int64_t id = 0;
    int service = 0;
    std::string kind; // "exclusive", "marquee", "interview" or "upnext"
    int64_t song = 0;
    std::string title;
    int64_t advance = 0;
    int weeks = 0;
    int end = 0; // its last week; 0 for an exclusive whose song isn't out
};
std::vector<Deal> offers(db::Connection&, int who);
std::vector<Deal> deals(db::Connection&, int who);                            // that run
std::optional<Deal> running(db::Connection&, int who, std::string_view kind); // this week

struct Meta {
    int64_t artistPick = 0;
    bool upNextOffered = false;
    int64_t storeUnits = 0, storeCash = 0; // last week's
};
Meta meta(db::Connection&, int who);

// The year that Soundify summed up last.
struct Wrapped {
    int year = 0;
    int64_t minutes = 0, topFans = 0, listeners = 0;
    std::string song; // the most played one
};
std::optional<Wrapped> wrapped(db::Connection&, int who); // in the first weeks after it

int64_t price(db::Connection&, int who, std::string_view what); // "canvas", "lyrics", "spatial" or "marquee"
int cooldown(db::Connection&, int who, bool live);              // weeks, of a livestream or an interview

struct Source {
    std::string_view name;
    double part = 0;
};
std::array<Source, 5> sources(db::Connection&, int who, int service); // of this week's streams

struct AlbumStreams {
    int64_t id = 0;
    std::string name;
    int64_t streams = 0;
};
std::vector<AlbumStreams> albums(db::Connection&, int who, int service); // newest first

struct Listened { // a simulated artist
    int64_t id = 0;
    std::string name, genre;
    int64_t monthly = 0;
};
std::vector<Listened> fansAlsoLike(db::Connection&, int who, int64_t monthly, int64_t except = 0);

// ---- what can be done

Outcome toggleDiscovery(db::Connection&, int who, int64_t song);
Outcome buyOption(db::Connection&, int who, int64_t song, std::string_view option); // for good
Outcome pitch(db::Connection&, int who, int service, int64_t song);
Outcome setPick(db::Connection&, int who, int64_t song);
Outcome marquee(db::Connection&, int who);
Outcome interview(db::Connection&, int who);
Outcome live(db::Connection&, int who);
Outcome answer(db::Connection&, int who, int64_t deal, bool accept);

} // namespace game::platforms::store
