#include "shell/prepare.h"

#include "career/schema.h"
#include "character/shop/economy.h"
#include "core/db/transaction.h"
#include "music/artist_catalog/catalog.h"

namespace game::shell {

namespace {

void firstStart(db::Connection& db) {
    db.exec("INSERT INTO game (language, tutorial, who, id, x, y) VALUES (1, 1, 0, 0, 1, 1)");
    constexpr int BUILT_IN = 2; // the player's own artists are 1
    for (const auto& artist : artist_catalog::catalog::roster())
        db.exec("INSERT INTO rappers2 (nick, price, type) VALUES (?, ?, ?)", artist.name, artist.price, BUILT_IN);
}

// Every career keeps the garment under all others, also one that was begun before there was one.
void repairClothes(db::Connection& db) {
    for (int sex : {1, 2}) {
        int base = shop::economy::wardrobe(sex).base;
        db.exec("INSERT INTO clothes (who, id, price, prestige, bought, now, flex) "
                "SELECT who, ?1, 0, 0, 1, 0, 0 FROM data WHERE sex = ?2 AND NOT EXISTS "
                "(SELECT 1 FROM clothes WHERE clothes.who = data.who AND clothes.id = ?1)",
                base, sex);
    }
}

// An edited save may hold what no career can: it is brought back to the nearest that one can.
void repairFigures(db::Connection& db) {
    struct Range {
        std::string column, least, most;
    };
    static const Range RANGES[] = {{"week", "1", "48"},
                                   {"year", "1970", "2200"},
                                   {"birth", "year - 130", "year - 18"},
                                   {"sex", "1", "2"},
                                   {"popularity", "0", "100"},
                                   {"weekpoints", "0", "1000"},
                                   {"cash", "-1000000000000000", "1000000000000000"},
                                   {"subs", "0", "8000000000"},
                                   {"ig_followers", "0", "8000000000"},
                                   {"tw_followers", "0", "8000000000"}};
    for (const auto& [column, least, most] : RANGES)
        db.exec("UPDATE data SET " + column + " = MAX(" + least + ", MIN(" + most + ", CAST(" + column +
                " AS NUMERIC))) WHERE " + column + " IS NOT NULL AND (typeof(" + column + ") = 'text' OR " +
                column + " NOT BETWEEN " + least + " AND " + most + ")");
}

// An entry of before the global leaderboard gets the id by which it is known there.
void repairHall(db::Connection& db) {
    db.exec(
        "UPDATE hall SET uid = 'c' || strftime('%s') || '-' || rowid || '-' || abs(random() % 1000000) WHERE uid "
        "IS NULL OR uid = ''");
}

} // namespace

bool prepare(db::Connection& db) {
    return db::transaction::run(db, [&] {
        career::schema::ensure(db);
        bool first = db.value<int64_t>("SELECT COUNT(*) FROM game") == 0;
        if (first) {
            firstStart(db);
        } else {
            repairFigures(db);
            repairClothes(db);
            repairHall(db);
        }
        return first;
    });
}

} // namespace game::shell
