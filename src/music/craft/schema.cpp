#include "music/craft/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::craft::schema {

void ensure(db::Connection& db, int) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS craft_chem (who INT, name, chem INT)");
        db.exec("CREATE TABLE IF NOT EXISTS craft_song (who INT, song INT)");
    });
    enabled = true;
}

std::map<std::string, int> chemistry(db::Connection& db, int who) {
    std::map<std::string, int> known;
    if (!enabled || !db.has("craft_chem")) return known; // another save may have been opened since
    for (auto& [name, chemistry] :
         db.rows<std::string, int>("SELECT name, chem FROM craft_chem WHERE who = ?", who))
        known[name] = chemistry;
    return known;
}

static const career::boot::Schema entry("craft", ensure);

} // namespace game::craft::schema
