#include "career/platform.h"

#include "core/db/connection.h"

#include <cmath>

namespace game {

int64_t followers(db::Connection& db, int who, Platform platform) {
    const PlatformNames& names = about(platform);
    if (!db.has(names.table)) return 0;
    return db.value<int64_t>(std::string("SELECT ") + names.followers + " FROM " + names.table + " WHERE who = ?",
                             who);
}

void addFollowers(db::Connection& db, int who, Platform platform, double amount) {
    const PlatformNames& names = about(platform);
    int64_t more = int64_t(std::floor(amount));
    if (more == 0 || !db.has(names.table)) return;
    std::string column = names.followers;
    db.exec("UPDATE " + std::string(names.table) + " SET " + column + " = MAX(" + column + " + ?, 0) WHERE who = ?",
            more, who);
}

} // namespace game
