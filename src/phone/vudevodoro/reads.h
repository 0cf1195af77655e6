// What the platform's screens show, from the tables: each list is one query with a limit. A query that fails gives
// an empty list, since a shelf may stay empty and a screen may not.
#pragma once

#include "music/era/dynamics.h"
#include "phone/vudevodoro/model.h"

namespace game::db {
class Connection;
}

namespace game::vudevodoro::reads {

// Whether the platform is open for this career. The first visit opens it.
bool ready(db::Connection&, int who);
int now(db::Connection&, int who); // the world's week, 0 without a world

std::vector<era::dynamics::StyleWave> waves(db::Connection&, int who); // hottest first

// ---- artists

std::optional<ScArtist> artist(db::Connection&, int who, int64_t id);

struct Artists { // without those who quit
    std::string genre;
    int stageMin = BEDROOM;
    bool rising = false; // by this month's plays, not by followers
    int limit = 20;
};
std::vector<ScArtist> artists(db::Connection&, int who, const Artists&);
std::vector<ScArtist> following(db::Connection&, int who, int limit = 60); // the newest first
std::vector<ScArtist> crew(db::Connection&, int who, const ScArtist&);     // two others, active ones first
int64_t trackCount(db::Connection&, int who, int64_t artist);

// ---- tracks

struct Track {
    int64_t id = 0, artist = 0;
    std::string title;
    int64_t seed = 1;
    int week = 0;
    double plays = 0, last = 0;
    std::string handle, genre;
    int64_t song = 0; // of the player, when it is one
};
enum class Order { HOT, NEW, PLAYS };
struct Tracks {
    std::optional<int64_t> artist;
    std::string genre;
    int since = 0;
    Order order = Order::PLAYS; // HOT: only those that still earn plays
    int limit = 20;
};
std::vector<Track> tracks(db::Connection&, int who, const Tracks&);
std::vector<Track> fromFollowed(db::Connection&, int who, int limit = 6);
enum class Saved { LIKES, REPOSTS };
std::vector<Track> saved(db::Connection&, int who, Saved which); // the newest first

struct Page {
    ScTrack track;
    ScArtist by;
    std::optional<ScArtist> with;
};
std::optional<Page> track(db::Connection&, int who, int64_t id);

struct Found {
    std::vector<ScArtist> artists;
    std::vector<Track> tracks;
};
Found search(db::Connection&, int who, const std::string& text);

// ---- what happens

struct Event {
    int abs = 0, hour = 0;
    std::string kind;
    int64_t actor = 0, target = 0, track = 0;
    std::string text, actorName, actorHandle, actorGenre, targetName, targetHandle, trackTitle;
    int64_t trackSeed = 0; // 0: the track is gone
    double trackPlays = 0, trackLikes = 0;
    int trackWeek = 0;
    int64_t trackSong = 0;
    std::string trackGenre;
};
std::vector<Event> feed(db::Connection&, int who, int limit = 40);
std::vector<Event> story(db::Connection&, int who, int64_t artist);
std::vector<Event> activity(db::Connection&, int who, int limit = 30); // around the player

struct Message {
    int64_t id = 0;
    int abs = 0;
    std::string kind;
    int64_t artist = 0, track = 0;
    std::string state, text, artistName, trackTitle;
    bool open() const { return state == "open"; }
};
std::vector<Message> messages(db::Connection&, int who); // those that wait for an answer first

struct Author {
    int64_t id = 0;
    std::string name, handle;
};
// Who may have commented on a track of that week: the newest artists of its time.
std::vector<Author> pool(db::Connection&, int who, int week, int limit = 160);

} // namespace game::vudevodoro::reads
