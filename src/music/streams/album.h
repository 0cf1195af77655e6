// How many people buy an album before, at and after its release.
#pragma once

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::streams::album {

int64_t preSales(db::Connection&, int who, int64_t album); // ordered because of its singles and their videos
double fanShare(int age);                                  // of the fans that buy, by the album's age in weeks
int64_t fanFloor(db::Connection&, int who, int albumType); // the least that the followers buy in the first week

} // namespace game::streams::album
