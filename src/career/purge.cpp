#include "career/purge.h"

#include "core/db/transaction.h"

#include <set>

namespace game::career {

// The tables of the whole game, and retired careers, outlive any slot.
static const std::set<std::string> PROTECTED = {"game", "hall", "archive"};

static std::vector<std::string> tables(db::Connection& db) {
    std::vector<std::string> found;
    for (const std::string& table : db.rows<std::string>(
             "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%' ORDER BY name"))
        if (!PROTECTED.contains(table) && db.has(table, "who")) found.push_back(table);
    return found;
}

size_t purge(db::Connection& db, int64_t slot) {
    if (slot < 1) throw std::invalid_argument("purge: not a save slot: " + std::to_string(slot));
    return db::transaction::run(db, [&] {
        std::vector<std::string> names = tables(db);
        for (const std::string& name : names) {
            std::string quoted;
            for (char c : name) quoted += c == '"' ? "\"\"" : std::string(1, c);
            db.exec("DELETE FROM \"" + quoted + "\" WHERE who = ?", slot);
        }
        db.exec("UPDATE hall SET who = 0 WHERE who = ?", slot);
        return names.size();
    });
}

} // namespace game::career
