#include "music/platforms/heard.h"

#include "core/db/known.h"
#include "core/db/packed.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace game::platforms::heard {

static int64_t hundredths(double value) { return int64_t(std::nearbyint(value * 100)); }

void OnService::add(int64_t streams, double yearNow, double savesNow) {
    std::copy_backward(weeks, weeks + 3, weeks + 4);
    weeks[0] = streams;
    total += streams;
    year = hundredths(yearNow);
    saves = hundredths(savesNow);
}

using Songs = std::shared_ptr<const std::vector<Song>>;
static db::Known<Songs> known("SELECT songs FROM platform_known");

Songs songs(db::Connection& db, int who) {
    if (const Songs* songs = known.find(db, who)) return *songs;
    return std::make_shared<const std::vector<Song>>(
        db::unpack<Song>(db.value<std::string>("SELECT songs FROM platform_known WHERE who = ?", who)));
}

const Song* find(const std::vector<Song>& songs, int64_t id) {
    auto found = std::ranges::lower_bound(songs, id, {}, &Song::id);
    return found != songs.end() && found->id == id ? &*found : nullptr;
}

void write(db::Connection& db, int who, std::vector<Song> songs) {
    db.exec("INSERT INTO platform_known (who, songs) "
            "VALUES (?, CAST(? AS BLOB)) ON CONFLICT DO UPDATE SET songs = excluded.songs",
            who, db::pack(songs));
    known.keep(db, who, std::make_shared<const std::vector<Song>>(std::move(songs)));
}

void ensure(db::Connection& db) {
    db.exec("CREATE TABLE IF NOT EXISTS platform_known (who INT PRIMARY KEY, songs)");
    if (!db.has("platform_song")) return;
    // Saves of before have a row for every song and service.
    struct Row {
        int who;
        std::string platform;
        int64_t song, w0, w1, w2, w3, total;
        double year, saves;
    };
    std::map<int, std::map<int64_t, Song>> all;
    for (const Row& row : db.rows<Row>("SELECT who, platform, songId, w0, w1, w2, w3, total, y48, saves FROM "
                                       "platform_song"))
        if (int service = catalog::indexOf(row.platform); service >= 0) {
            Song& song = all[row.who][row.song];
            song.id = row.song;
            song.on[service] = {
                {row.w0, row.w1, row.w2, row.w3}, row.total, hundredths(row.year), hundredths(row.saves)};
        }
    for (const auto& [who, byId] : all) {
        std::vector<Song> songs;
        for (const auto& [id, song] : byId) songs.push_back(song);
        write(db, who, std::move(songs));
    }
    db.exec("DROP TABLE platform_song");
}

} // namespace game::platforms::heard
