// Artists who ask for a verse, and the verses that the player has recorded for them.
#pragma once

#include "core/outcome.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::requests::store {

struct Request {
    int64_t id = 0;
    std::string name;
    int64_t artist = 0; // of the address book
};
std::vector<Request> open(db::Connection&, int who);

struct Asking {
    std::string name;
    int64_t artist = 0; // of the address book
    std::string genre;
};
std::optional<Asking> asking(db::Connection&, int who, int64_t request);

// Whether the artist's label pays that much. Then it is agreed on; else the request is gone.
bool accepts(db::Connection&, int who, int64_t request, double fee);
std::optional<double> agreed(db::Connection&, int who, int64_t request);

// One verse for one request. Without a word nothing comes of it where the title is empty.
Outcome record(db::Connection&, int who, int64_t request, double fee, const std::string& title);

struct Verse {
    int64_t id = 0;
    std::string title;
    int week = 1, year = 0;
    int64_t views = 0;
    std::string first, second; // the artists, "-" for none
};
std::vector<Verse> verses(db::Connection&, int who); // those that are out, newest first
int64_t newest(db::Connection&, int who);            // of those that wait for their premiere

} // namespace game::requests::store
