// Albums in preparation, and the moment in which a single or an album reaches its audience.
#pragma once

#include "music/songs/model.h"

#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::releases::store {

// ---- albums in preparation

struct Draft {
    int64_t id = 0;
    std::string name;
    bool mixtape = false;
    int steps = 0;  // of its announcement
    int tracks = 0; // released singles among them too
};
std::vector<Draft> drafts(db::Connection&, int who); // newest first
std::optional<Draft> draft(db::Connection&, int who, int64_t album);

int64_t create(db::Connection&, int who, const std::string& title, bool mixtape); // answers its id
int64_t nextAlbum(db::Connection&); // over all careers, since covers are named after it
void rename(db::Connection&, int who, int64_t album, const std::string& title);
void remove(db::Connection&, int who, int64_t album); // its songs become unreleased singles

struct Track {
    int64_t id = 0;
    std::string title;
    int position = 0;
    double rating = 0;
    songs::model::Features features;
};
std::vector<Track> tracks(db::Connection&, int who, int64_t album);
void move(db::Connection&, int who, int64_t album, int64_t song, int by); // -1 up, 1 down

// A released single that can stand on an album as well.
struct Single {
    int64_t id = 0;
    std::string title;
    int year = 0;
    int64_t album = 0; // the one it stands on, or 0
    std::string albumName;
};
std::vector<Single> singles(db::Connection&, int who, int64_t album); // this album's, free ones, those of others
void add(db::Connection&, int who, int64_t album, int64_t single);
void takeOff(db::Connection&, int who, int64_t album, int64_t single);

// ---- the release; false for what is out already

bool releaseSingle(db::Connection&, int who, int64_t song);
bool releaseAlbum(db::Connection&, int who, int64_t album);

} // namespace game::releases::store
