// Covers and remixes: what can be recorded anew, and what the new songs owe to the old ones.
#pragma once

#include "music/origins/model.h"

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::origins::store {

// The song that a new one is made from.
struct OriginSource {
    std::string title, artist; // no artist: the player's own song
    std::string genre;
    int year = 0;
    double power = 0;             // of the artist, 0 to 1000
    double lyrics = 5;            // the new song takes them over
    double luck = 1, quality = 0; // of an own song
    int64_t rapper = 0;           // the artist in the address book, or 0
    int relationship = 0;         // with them
};
std::optional<OriginSource> source(db::Connection&, int who, std::string_view srcKind, int64_t srcId);

struct CoverCandidate {
    std::string_view srcKind;
    int64_t id = 0;
    std::string title, artist, genre;
    int year = 0;
    double factor = 1;     // of the streams of a cover
    bool official = false; // the artist would join in
    int64_t views = 0;     // own songs
    int remixes = 0;       // own songs
};
std::vector<CoverCandidate> hits(db::Connection&, int who, int count = 20); // best place first
std::vector<CoverCandidate> classics(db::Connection&, int who);             // furthest reach first
std::vector<CoverCandidate> ownSongs(db::Connection&, int who);             // most streamed first

// What is to be made, and what from. The song writer gets it as parameters and hands it back to `record`.
struct Origin {
    std::string kind, srcKind;
    int64_t srcId = 0;
};
// False where it can't be made. An official remix picks its artist as the first featured one.
bool begin(db::Connection&, int who, const Origin&);
void record(db::Connection&, int who, const Origin&); // once the new song is written and not yet paid
std::string title(std::string_view kind, const OriginSource&, const std::string& player); // of the new song

bool isDerived(db::Connection&, int who, int64_t song);                // a cover or remix itself
std::map<int64_t, double> factors(db::Connection&, int who, int year); // stream factor by song in a year
std::map<int64_t, double> royalties(db::Connection&, int who);         // share owed by song

} // namespace game::origins::store
