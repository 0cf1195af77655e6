// The week's messages to the player, which the next weekly run begins by clearing. What holds on for longer (a
// decision that waits, weeks in prison) is no notice: it enters `waiting.h`.
#pragma once

#include "core/db/transaction.h"

namespace game::week {

// The order on HOME, the weightiest first: what ends a career, costs money or parts people,
// triumphs, what holds for this week only, and the rest. A receipt comes last: SUMMARY has told it, or nothing
// follows from it.
enum class Weight { RECEIPT = -1, ROUTINE, NEWS, MOMENT, TRIUMPH, DANGER };

// `scene` is where the thing is dealt with that it speaks of: a tap on the notice opens it.
inline void notify(db::Connection& db, int who, const std::string& message, Weight weight = Weight::ROUTINE,
                   const std::string& scene = "") {
    db::transaction::require(db);
    db.exec("DELETE FROM noti WHERE who = ? AND message = ?", who, message); // each week of a month may say it
    db.exec("INSERT INTO noti (who, message, weight, scene) VALUES (?, ?, ?, ?)", who, message, weight, scene);
}

} // namespace game::week
