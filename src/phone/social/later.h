// What a tap on a heart writes: the heart turns at once, and the storage is waited for when it has come to rest.
#pragma once

#include "core/db/later.h"
#include "core/game.h"
#include "engine/time.h"

namespace game::social {

inline void later(db::Connection& db, std::function<void()> write) {
    constexpr double REST = 300;
    db::later(db, std::move(write));
    engine::after(
        REST,
        [] {
            if (globals.db) db::settle(*globals.db);
        },
        engine::Owner::NONE);
}

} // namespace game::social
