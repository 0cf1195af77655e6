// The player's songs in other people's short videos. All of them change every week, so that a career keeps them in
// one value.
#pragma once

#include <cstdint>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::social2::sounds {

inline constexpr int64_t MOST = 10'000'000; // videos that are made with one song

struct Sound {
    int64_t song = 0, creations = 0, peak = 0;
    int64_t push = 100; // per cent, for so many weeks
    int64_t pushWeeks = 0, weeks = 0;
};
std::vector<Sound> read(db::Connection&, int who); // by song
void write(db::Connection&, int who, std::vector<Sound>);

void ensure(db::Connection&);

} // namespace game::social2::sounds
