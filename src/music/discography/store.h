// The released music of a career: its pages and lists, and what can still be made of it.
#pragma once

#include "core/outcome.h"
#include "core/releases.h"
#include "music/songs/model.h"

#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::discography::store {

using songs::model::Features;

struct Song {
    int64_t id = 0;
    std::string title;
    int64_t album = releases::SINGLES;
    int week = 0, year = 0; // of the release
    int64_t views = 0;
    int released = 0;
    std::string feat1, feat2, feat3;
    Features features() const { return {feat1, feat2, feat3}; }
    bool isSingle() const { return released == releases::OUT && album == releases::SINGLES; }
};
std::optional<Song> song(db::Connection&, int who, int64_t id);
double rating(db::Connection&, int who, int64_t song);
std::optional<Song> video(db::Connection&, int who, int64_t id); // the released video of a song, by the song's id

struct Album {
    int64_t id = 0;
    std::string name;
    int type = 0; // releases::AlbumType
    int year = 0;
    bool released = false;
    int64_t sales = 0, firstWeek = 0, lastWeek = 0; // units
};
std::optional<Album> album(db::Connection&, int who, int64_t id);
std::vector<Song> tracks(db::Connection&, int who, int64_t album); // in their order
std::vector<Song> videos(db::Connection&, int who, int64_t album); // released ones

// ---- lists

std::vector<Album> albums(db::Connection&, int who); // released, newest first
struct Single {
    int64_t id = 0;
    std::string title;
    int year = 0;
    int64_t views = 0;
};
std::vector<Single> singles(db::Connection&, int who); // released, newest first

enum class Order { NEWEST, OLDEST, MOST_STREAMED };
std::vector<Song> songs(db::Connection&, int who, Order); // released; `views` with those of their videos

std::vector<Song> popular(db::Connection&, int who); // the five most streamed this week, guest verses among them

// ---- what else can be made of it

inline constexpr int SINGLE_ENERGY = 5;
// An album's track comes out again, this week and by itself, unless it is a single already.
Outcome makeSingle(db::Connection&, int who, int64_t song, int64_t album);

struct Deluxe {
    int64_t id = 0;
    bool released = false;
};
// Released, no mixtape, no deluxe edition itself, and not of singles alone: those would not come along.
bool canBeDeluxe(db::Connection&, int who, const Album&);
std::optional<Deluxe> deluxe(db::Connection&, int who, const Album&);
int64_t makeDeluxe(db::Connection&, int who,
                   const Album&); // the id of the new album in preparation, or its draft's

} // namespace game::discography::store
