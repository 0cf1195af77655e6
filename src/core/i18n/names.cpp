#include "core/i18n/names.h"

#include "core/db/connection.h"
#include "core/game.h"
#include "engine/base/utf8.h"

#include <unordered_set>

namespace game::i18n {

namespace {

std::unordered_set<std::string> read(db::Connection& db) {
    std::unordered_set<std::string> names;
    auto columns =
        db.rows<std::string, std::string>("SELECT m.name, c.name FROM sqlite_master m, pragma_table_info(m.name) c "
                                          "WHERE m.type = 'table' AND c.name IN "
                                          "('name', 'fullname', 'title', 'artist', 'label', 'album', 'song', "
                                          "'director', 'partner', 'nick', 'handle')");
    for (const auto& [table, column] : columns)
        for (const std::string& name : db.rows<std::string>("SELECT DISTINCT \"" + column + "\" FROM \"" + table +
                                                            "\" WHERE typeof(\"" + column + "\") = 'text'")) {
            names.insert(name);
            names.insert(engine::utf8::upper(name));
        }
    return names;
}

} // namespace

bool isName(const std::string& text) {
    constexpr int OFTEN = 300; // people come and go while the game runs
    static std::unordered_set<std::string> names;
    static int asked = 0;
    if (!globals.db) return false;
    if (asked++ % OFTEN == 0) names = read(*globals.db);
    return names.contains(text);
}

} // namespace game::i18n
