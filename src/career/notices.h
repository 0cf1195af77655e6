// The week's messages to the player. HOME shows the weightiest first; the next weekly run begins by clearing them.
#pragma once

#include "core/db/connection.h"

namespace game::week {

enum class Weight { ROUTINE, NEWS, TRIUMPH };

inline void notify(db::Connection& db, int who, const std::string& message, Weight weight = Weight::ROUTINE) {
    db.exec("INSERT INTO noti (who, message, weight) VALUES (?, ?, ?)", who, message, weight);
}

} // namespace game::week
