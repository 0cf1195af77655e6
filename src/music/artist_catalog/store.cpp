#include "music/artist_catalog/store.h"

#include "career/boot.h"
#include "core/db/transaction.h"
#include "music/artist_catalog/catalog.h"
#include "music/artist_catalog/model.h"

#include <set>

namespace game::artist_catalog::store {

namespace {

std::string lower(std::string_view name) {
    std::string text(name);
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return text;
}

std::set<std::string> lowered(const std::vector<std::string>& names) {
    std::set<std::string> known;
    for (const std::string& name : names) known.insert(lower(name));
    return known;
}

} // namespace

bool ensure(db::Connection& db) {
    return db::transaction::attempt(db, "the artist catalogue", [&] {
        auto known = lowered(db.rows<std::string>("SELECT nick FROM rappers2"));
        for (auto list : {catalog::base(), catalog::tagged()})
            for (const catalog::Artist& artist : list)
                if (known.insert(lower(artist.name)).second)
                    db.exec("INSERT INTO rappers2 (id, nick, price, type) "
                            "VALUES (NULL, ?, ?, 2)",
                            artist.name, artist.price);
    });
}

bool addToSave(db::Connection& db, int who) {
    return db::transaction::attempt(db, "the artists of the career", [&] {
        db.exec("CREATE TABLE IF NOT EXISTS artist_catalog_sync (who INT PRIMARY KEY, version INT)");
        if (db.value<int>("SELECT version FROM artist_catalog_sync WHERE who = ?", who) >= SYNC_VERSION) return;
        auto known = lowered(db.rows<std::string>("SELECT name FROM rappers WHERE who = ?", who));
        if (!known.empty())
            for (const catalog::Artist& artist : catalog::tagged())
                if (!known.contains(lower(artist.name)))
                    db.exec("INSERT INTO rappers (who, id, name, minBuzz, price, relationship, songs, selected, "
                            "reach) "
                            "VALUES (?, NULL, ?, ?, ?, ?, 1, 0, 0)",
                            who, artist.name, model::priceBracket(artist.price), artist.price,
                            40 + 7 * artist.name.size() % 21);
        db.exec("INSERT OR REPLACE INTO artist_catalog_sync (who, version) VALUES (?, ?)", who, SYNC_VERSION);
    });
}

static const career::boot::Schema entry("artist_catalog", [](db::Connection& db, int who) { addToSave(db, who); });

} // namespace game::artist_catalog::store
