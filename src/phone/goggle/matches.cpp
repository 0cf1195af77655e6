#include "phone/goggle/matches.h"

#include "core/db/connection.h"
#include "engine/base/utf8.h"
#include "world/world/catalog.h"

#include <algorithm>

namespace game::goggle {

namespace utf8 = engine::utf8;

SearchMatches::SearchMatches(Browser& browser) {
    db::Connection& db = browser.db();
    int who = browser.who();
    const std::string& query = browser.query;
    more = store::find(db, who, query);
    std::string wanted = utf8::lower(query), name = utf8::lower(browser.me.name);
    me = name.find(wanted) != std::string::npos || (!name.empty() && wanted.find(name) != std::string::npos);
    auto keep = [&](auto& all, size_t most, auto text) {
        std::erase_if(all, [&](const auto& each) { return !model::holds(each.*text, query); });
        if (all.size() > most) all.resize(most);
    };
    for (auto& [title, views] : db.rows<std::string, int64_t>(
             "SELECT title, views FROM songs WHERE who = ? AND released = 1 ORDER BY id DESC", who))
        if (songs.size() < 5 && model::holds(title, query)) songs.push_back({title, browser.playerName(), views});
    if (db.has("npc_artist")) {
        artists = artist::store::active(db, who);
        keep(artists, 8, &artist::store::Artist::name);
        for (const store::SceneSong& song : more.scene) songs.push_back({song.title, song.by, 0, song.artist});
    }
    if (db.has("world_artist")) {
        stars = db.rows<Star>(
            "SELECT id, name, genre, country, power FROM world_artist WHERE who = ? ORDER BY power DESC, id", who);
        keep(stars, 6, &Star::name);
        for (auto& [title, star, code, id] : db.rows<std::string, std::string, std::string, int64_t>(
                 "SELECT title, a.name, a.country, a.id FROM world_release r JOIN world_artist a ON a.id = "
                 "r.artist WHERE r.who = ? AND kind = 'songs' AND title LIKE ? LIMIT 4",
                 who, "%" + query + "%"))
            songs.push_back({title, star + " · " + world::catalog::name(code), 0, 0, id});
    }
    news = db.rows<news::sites::Story>(
        "SELECT id, year, week, kind, headline FROM news WHERE who = ? ORDER BY id DESC", who);
    keep(news, 6, &news::sites::Story::headline);
    if (!artists.empty() && utf8::lower(artists[0].name) == wanted) panel = &artists[0];
    if (!panel && !stars.empty() && utf8::lower(stars[0].name) == wanted) starPanel = &stars[0];
    paper = news::sites::find(query);
    site = webdata::find(query);
}

} // namespace game::goggle
