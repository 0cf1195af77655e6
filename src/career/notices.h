// The week's messages to the player. HOME shows the weightiest first; the next weekly run begins by clearing them.
// What stays open until the player decides is no notice: it enters `waiting.h`.
#pragma once

#include "core/db/connection.h"

namespace game::week {

enum class Weight { ROUTINE, NEWS, TRIUMPH };

// `scene` is where the thing is dealt with that it speaks of: a tap on the notice opens it.
inline void notify(db::Connection& db, int who, const std::string& message, Weight weight = Weight::ROUTINE,
                   const std::string& scene = "") {
    db.exec("INSERT INTO noti (who, message, weight, scene) VALUES (?, ?, ?, ?)", who, message, weight, scene);
}

} // namespace game::week
