#include "career/ties.h"

#include "core/db/connection.h"

namespace game::ties {

// One decimal at most, however often a gain was divided.
void change(db::Connection& db, int who, int64_t artist, double by) {
    db.exec(
        "UPDATE rappers SET relationship = ROUND(MAX(0, MIN(100, relationship + ?)), 1) WHERE who = ? AND id = ?",
        by, who, artist);
}

int64_t find(db::Connection& db, int who, std::string_view name) {
    return db.value<int64_t>("SELECT id FROM rappers WHERE who = ? AND name = ? ORDER BY id", who, name);
}

} // namespace game::ties
