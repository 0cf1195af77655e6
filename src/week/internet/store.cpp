#include "week/internet/store.h"

#include "career/record.h"
#include "core/db/connection.h"
#include "core/releases.h"
#include "music/scene/schema.h"
#include "music/songs/record.h"
#include "world/world/catalog.h"
#include "world/world/store.h"

namespace game::internet::store {

using charts::data::Kind;

std::string home(db::Connection& db, int who) {
    return std::string(world::catalog::LIST[world::store::home(db, who)].code);
}

static std::optional<Best> bestAtHome(db::Connection& db, int who, Kind kind) {
    std::string country = home(db, who);
    if (country == "us") return std::nullopt;
    for (const charts::data::ChartRow& row : charts::data::worldChart(db, who, country, kind))
        if (row.player)
            return Best{row.position, row.title, row.artist,
                        row.song ? row.song->cover() : covers::album(row.album), country};
    return std::nullopt;
}

std::optional<Best> best(db::Connection& db, int who, Kind kind) {
    bool songs = kind == Kind::SONGS;
    auto place = db.row<int, int64_t>(
        "SELECT place, id FROM (SELECT id, ROW_NUMBER() OVER (ORDER BY score DESC, rowid) AS place FROM " +
            std::string(songs ? "hot" : "hot200") +
            " WHERE who = ?) WHERE place <= ? AND id > 0 AND id < ? ORDER BY place LIMIT 1",
        who, songs ? 100 : 200, scene::schema::NPC_OFFSET);
    std::optional<Best> home = bestAtHome(db, who, kind);
    if (!place || (home && home->position < std::get<0>(*place))) return home;
    auto [position, id] = *place;
    std::string player = career::record(db, who).name;
    if (songs) {
        auto song = songs::record(db, who, id);
        if (!song) return std::nullopt;
        return Best{position, song->title, charts::data::artistLine(*song, player), song->cover()};
    }
    auto name = db.row<std::string>("SELECT name FROM albums WHERE who = ? AND id = ?", who, id);
    if (!name) return std::nullopt;
    return Best{position, *name, player, covers::album(id)};
}

} // namespace game::internet::store
