// Headlines of the career's world. The player reads them in the news; a week's messages to the player are notices.
#pragma once

#include "core/db/connection.h"

namespace game::career {

// `ref` is the id of what it speaks of, for headlines that lead there.
inline void report(db::Connection& db, int who, int year, int week, const std::string& kind,
                   const std::string& headline, int64_t ref = 0) {
    if (db.has("news"))
        db.exec("INSERT INTO news (who, id, year, week, kind, headline, ref) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?)",
                who, year, week, kind, headline, ref);
}

} // namespace game::career
