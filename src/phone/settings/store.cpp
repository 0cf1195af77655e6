/*
 * Reads a player's career record, tallies and recent balances from the save for the Settings
 * pages, and writes nothing.
 */
#include "phone/settings/store.h"

#include "core/db/connection.h"

namespace game::phone::settings {

SettingsFacts store::facts(db::Connection& db, int who) {
    auto count = [&](const char* select) { return db.value<int64_t>(select, who); };
    constexpr const char* ALBUMS = // without the one that holds all singles
        "SELECT COUNT(*) FROM albums WHERE who = ? AND released = 1 AND id > 1";
    // Filled by position: the Record base comes first, then the fields as SettingsFacts declares
    // them, so a reordered struct needs the same change here.
    return {career::record(db, who),
            who,
            count("SELECT COUNT(*) FROM songs WHERE who = ? AND released = 1"),
            count(ALBUMS),
            count("SELECT COUNT(*) FROM videos WHERE who = ? AND released = 1"),
            count("SELECT COUNT(*) FROM vehicles WHERE who = ? AND bought = 1")};
}

std::vector<store::Week> store::weeks(db::Connection& db, int who) {
    // Columns fill Week by position too, so `money` becomes `balance`.
    return db.rows<Week>("SELECT week, year, money FROM stats WHERE who = ? ORDER BY id DESC LIMIT 6", who);
}

} // namespace game::phone::settings
