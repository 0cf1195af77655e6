#include "music/streams/album.h"

#include "career/record.h"
#include "core/db/connection.h"
#include "core/difficulty/profiles.h"
#include "music/streams/view.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::streams::album {

namespace {

constexpr int PRESALE_WEEKS = 8; // newest weeks of a single that count
constexpr double SONG_UNITS = 1250, VIDEO_UNITS = 3750;
constexpr double FAN_FLOOR = 0.0015;
constexpr std::array FAN_SHARE{1.0, 0.3, 0.15, 0.1, 0.08, 0.06};

} // namespace

int64_t preSales(db::Connection& db, int who, int64_t album) {
    int64_t units = 0;
    using listeners::audience::Kind;
    for (auto [table, kind, streamsPerUnit] :
         {std::tuple("songs", Kind::SONG, SONG_UNITS), std::tuple("videos", Kind::VIDEO, VIDEO_UNITS)})
        for (auto [id, power] : db.rows<int64_t, double>(
                 std::string("SELECT id, power FROM ") + table + " WHERE who = ? AND album2 = ?", who, album)) {
            int64_t streams = 0;
            for (int64_t week : view::history(db, who, {kind, id}, PRESALE_WEEKS)) streams += week;
            units += int64_t(std::floor(double(streams) / streamsPerUnit * (1 + power * 0.01)));
        }
    return units;
}

double fanShare(int age) { return age >= 0 && age < int(FAN_SHARE.size()) ? FAN_SHARE[age] : 0; }

int64_t fanFloor(db::Connection& db, int who, int albumType) {
    career::Record me = career::record(db, who);
    auto clips = db.value<double>("SELECT followers FROM tiktok_account WHERE who = ?", who);
    double followers[] = {double(me.igFollowers), double(me.twFollowers), double(me.subs), clips};
    double largest = *std::ranges::max_element(followers), base = largest;
    for (double group : followers) base += 0.25 * group;
    base -= 0.25 * largest;
    double units = base * FAN_FLOOR * difficulty::profiles::get(me.level).albums *
                   (0.5 + std::clamp(me.popularity, 0.0, 100.0) / 200);
    if (albumType != 2) units /= 2;
    return int64_t(std::floor(units));
}

} // namespace game::streams::album
