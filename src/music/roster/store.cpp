#include "music/roster/store.h"

#include "core/db/transaction.h"
#include "core/random.h"
#include "music/artist_catalog/model.h"

#include <algorithm>

namespace game::roster::store {

std::vector<Artist> artists(db::Connection& db) {
    return db.rows<Artist>("SELECT id, nick, price, type FROM rappers2 ORDER BY nick");
}

bool has(db::Connection& db, const std::string& nick) {
    return bool(db.row<int>("SELECT 1 FROM rappers2 WHERE nick = ?", nick));
}

void add(db::Connection& db, const std::string& nick, double price) {
    db.exec("INSERT INTO rappers2 (nick, price, type) VALUES (?, ?, ?)", nick, price, OWN);
}

void addPack(db::Connection& db, const std::vector<Artist>& artists) {
    db::transaction::run(db, [&] {
        for (const Artist& artist : artists) {
            db.exec("DELETE FROM rappers2 WHERE nick = ?", artist.nick);
            db.exec("INSERT INTO rappers2 (nick, price, type) VALUES (?, ?, ?)", artist.nick, artist.price,
                    BUILT_IN);
        }
    });
}

void rename(db::Connection& db, int64_t id, const std::string& nick) {
    db.exec("UPDATE rappers2 SET nick = ?, type = ? WHERE id = ?", nick, OWN, id);
}

void reprice(db::Connection& db, int64_t id, double price) {
    db.exec("UPDATE rappers2 SET price = ?, type = ? WHERE id = ?", price, OWN, id);
}

void remove(db::Connection& db, const std::vector<int64_t>& ids) {
    db::transaction::run(db, [&] {
        for (int64_t id : ids) db.exec("DELETE FROM rappers2 WHERE id = ?", id);
    });
}

void addToAddressBook(db::Connection& db, int who, const std::vector<int64_t>& ids) {
    db::transaction::run(db, [&] {
        for (int64_t id : ids) {
            auto artist = db.row<Artist>("SELECT id, nick, price, type FROM rappers2 WHERE id = ?", id);
            if (!artist) continue;
            int64_t relationship = chance().integer(40, 60);
            db.exec("INSERT INTO rappers (who, name, minBuzz, price, relationship, songs, selected, reach) "
                    "VALUES (?, ?, ?, ?, ?, 1, 0, 0)",
                    who, artist->nick, artist_catalog::model::priceBracket(int64_t(artist->price)), artist->price,
                    relationship);
        }
    });
}

void fillAddressBook(db::Connection& db, int who, std::vector<int64_t> ids) {
    std::sort(ids.begin(), ids.end());
    db::transaction::run(db, [&] {
        // What an earlier attempt has left, with the note that the catalogue's artists were added to it.
        db.exec("DELETE FROM rappers WHERE who = ?", who);
        if (db.has("artist_catalog_sync")) db.exec("DELETE FROM artist_catalog_sync WHERE who = ?", who);
        addToAddressBook(db, who, ids);
    });
}

} // namespace game::roster::store
