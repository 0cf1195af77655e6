// Promotion before and after a release.
#pragma once

#include "core/outcome.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::promotion::store {

// ---- paid, after the release

enum class What { VIDEO = 1, SONG = 2 }; // as scenes hand it on

struct Item {
    int64_t id = 0;
    std::string title;
    int64_t views = 0;
    int year = 0;
    int tier = 0;      // 1 to 7, or 0
    int64_t album = 0; // of a song; 1 is the singles
};
// Released ones, newest first; with an album its songs, in their order.
std::vector<Item> items(db::Connection&, int who, What, int64_t album = 0);
std::string title(db::Connection&, int who, What, int64_t id);

struct Offer {
    int64_t cash = 0;
    int free = 0; // the tier that the song's label pays, or 0
    int64_t price(int tier) const;
};
Offer offer(db::Connection&, int who, int64_t song);
Outcome buy(db::Connection&, int who, What, int64_t id, int tier);

// ---- announced, before it

enum class Coming { ALBUM, SINGLE };
int stepCount(Coming);

struct Announced {
    int64_t id = 0;
    std::string name;
    int steps = 0; // done
};
std::vector<Announced> coming(db::Connection&, int who, Coming); // oldest first
int steps(db::Connection&, int who, Coming, int64_t id);
Outcome announce(db::Connection&, int who, Coming, int64_t id, int next); // `next` counts from 1

} // namespace game::promotion::store
