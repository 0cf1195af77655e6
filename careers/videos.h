// Who makes a video of every few songs, with another plan each time, and always leaves one waiting.
#pragma once

#include "career/record.h"
#include "music/video/store.h"

namespace game::videos {

template <class List>
std::string one(const List& list, int64_t number) {
    return std::string(list[size_t(number) % list.size()].key);
}

inline void make(db::Connection& db, int who) {
    using namespace video;
    career::Record me = career::record(db, who);
    std::vector<store::Video> ready = store::ready(db, who);
    for (size_t i = 1; i < ready.size(); i++) store::release(db, who, ready[i].id);
    if (me.week % 6 != 0) return;
    std::vector<store::Song> songs = store::songs(db, who, true);
    if (songs.empty()) return;
    int64_t song = songs[0].id;
    model::VideoPlan plan{.genre = store::genreOf(db, who, song),
                          .concept_ = one(catalog::CONCEPTS, song),
                          .theme = one(catalog::THEMES, song),
                          .location = one(catalog::LOCATIONS, song / 2),
                          .cast = one(catalog::CASTS, song / 3 % 3),
                          .budget = 1,
                          .split = 75};
    for (const catalog::Director& director : catalog::DIRECTORS) {
        model::VideoPlan dearer = plan;
        dearer.director = director.name;
        dearer.price = director.price;
        dearer.dir = director.dir;
        if (plan.director.empty() || store::planCost(db, who, dearer) < me.cash / 10) plan = dearer;
    }
    store::startShoot(db, who, song, plan);
    store::makeExtra(db, who, song, song % 2 ? "lyric" : "live");
    store::postShort(db, who, song, Platform::TICTOK, "dance", catalog::THE_HOOK);
}

} // namespace game::videos
