#include "phone/social2/sounds.h"

#include "core/db/connection.h"
#include "core/db/known.h"
#include "core/db/packed.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace game::social2::sounds {

static db::Known<std::vector<Sound>> known("SELECT sounds FROM tiktok_known");

std::vector<Sound> read(db::Connection& db, int who) {
    if (auto sounds = known.find(db, who)) return *sounds;
    return db::unpack<Sound>(db.value<std::string>("SELECT sounds FROM tiktok_known WHERE who = ?", who));
}

void write(db::Connection& db, int who, std::vector<Sound> sounds) {
    std::ranges::sort(sounds, {}, &Sound::song);
    for (Sound& sound : sounds)
        for (int64_t* videos : {&sound.creations, &sound.peak}) *videos = std::min(*videos, MOST);
    db.exec("INSERT INTO tiktok_known (who, sounds) VALUES (?, CAST(? AS BLOB)) ON CONFLICT DO UPDATE SET sounds = "
            "excluded.sounds",
            who, db::pack(sounds));
    known.keep(db, who, std::move(sounds));
}

void ensure(db::Connection& db) {
    db.exec("CREATE TABLE IF NOT EXISTS tiktok_known (who INT PRIMARY KEY, sounds)");
    if (!db.has("tiktok_sound")) return;
    // Saves of before have a row for every song.
    std::map<int, std::vector<Sound>> all;
    for (auto [who, song, creations, peak, push, pushWeeks, weeks] :
         db.rows<int, int64_t, int64_t, int64_t, double, int64_t, int64_t>(
             "SELECT who, songId, creations, peak, push, pushWeeks, weeks FROM tiktok_sound"))
        all[who].push_back({song, creations, peak, std::llround(push * 100), pushWeeks, weeks});
    for (const auto& [who, sounds] : all) write(db, who, sounds);
    db.exec("DROP TABLE tiktok_sound");
}

} // namespace game::social2::sounds
