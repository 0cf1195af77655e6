// What each service knows of every song that is out. It all changes every week, so it is one value of the save.
#pragma once

#include "music/platforms/catalog.h"

#include <memory>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::platforms::heard {

struct OnService {
    int64_t weeks[4]; // streams, the newest first
    int64_t total;
    int64_t year, saves; // in hundredths; the year's streams fade week by week
    void add(int64_t streams, double yearNow, double savesNow);
    int64_t month() const { return weeks[0] + weeks[1] + weeks[2] + weeks[3]; }
};
struct Song {
    int64_t id;
    OnService on[catalog::COUNT];
};

std::shared_ptr<const std::vector<Song>> songs(db::Connection&, int who); // by id
const Song* find(const std::vector<Song>&, int64_t id);
void write(db::Connection&, int who, std::vector<Song>);

void ensure(db::Connection&);

} // namespace game::platforms::heard
