// What may wait a moment before it is written, as a like whose heart still moves. It is written at `settle`, and
// before anything else is asked of the save or the save is closed. So nobody notices, but for a picture that
// needn't wait for the storage.
//
//     db::later(db, [&db, who, post] { store::like(db, who, post); });
#pragma once

#include <functional>

namespace game::db {

class Connection;

void later(Connection&, std::function<void()> write);
void settle(Connection&);

} // namespace game::db
