// The week's messages to the player. HOME lists them; the next weekly run begins by clearing them.
#pragma once

#include "core/db/connection.h"

namespace game::week {

inline void notify(db::Connection& db, int who, const std::string& message) {
    db.exec("INSERT INTO noti (who, message) VALUES (?, ?)", who, message);
}

} // namespace game::week
