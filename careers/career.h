// A save in memory with one new career in it, for tests that need rows but no screen.
#pragma once

#include "career/boot.h"
#include "core/db/connection.h"
#include "core/random.h"
#include "shell/newgame/seed.h"
#include "shell/prepare.h"

namespace game {

struct Career {
    db::Connection db;
    int who = 1;

    explicit Career(int year = 2024, double level = 0.6, const std::string& path = ":memory:") : db(path) {
        seedChance(1);
        shell::prepare(db);
        newgame::seed::createCharacter(db, who,
                                       {.name = "Test",
                                        .fullName = "Test Person",
                                        .startYear = year,
                                        .deathMinYears = 100,
                                        .deathMaxYears = 105,
                                        .buzz = level});
    }
    struct Played { // a save that is continued
        std::string path;
    };
    explicit Career(const Played& save) : db(save.path) {
        seedChance(1);
        shell::prepare(db);
    }
    // With the tables and first rows of every feature, as when a player opens it.
    void open() { career::boot::ensureFeatures(db, who); }
};

} // namespace game
