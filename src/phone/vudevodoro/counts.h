// Followers, plays and the like of hundreds of artists and hot tracks change every week. They stand in one value of
// the save, since a row for each would take most of the week's time. The rows hold what they were when something
// else about the artist or the track last changed; the player's own are always up to date.
//
// A query finds them in tables that only the memory holds, without what the rows know themselves:
//
//     counts::show(db, who);
//     "SELECT COALESCE(n.plays, t.plays) FROM sc_track t LEFT JOIN sc_track_now n ON n.id = t.id"
#pragma once

#include "phone/vudevodoro/model.h"

namespace game::db {
class Connection;
}

namespace game::vudevodoro::counts {

// Whole numbers, as packed values hold them; what has fractions stands there by its bits.
struct Artist {
    int64_t id, followers, plays, lastUpload, peak, momentum;
};
struct Track {
    int64_t id, plays, likes, reposts, comments, last;
};
Artist of(const ScArtist&);
Track of(const ScTrack&);

struct All { // by id
    std::vector<Artist> artists;
    std::vector<Track> tracks;
    void apply(ScWorld&) const;
};
All read(db::Connection&, int who);
void write(db::Connection&, int who, const All&);

// Before a row is changed by itself.
void settleArtist(db::Connection&, int who, int64_t id);
void settleTrack(db::Connection&, int who, int64_t id);

void show(db::Connection&, int who); // in the tables `sc_artist_now` and `sc_track_now`

void ensure(db::Connection&);

} // namespace game::vudevodoro::counts
