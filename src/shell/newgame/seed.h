// Writes a new career: the character, the studio, the shops and both charts, all or nothing.
#pragma once

#include "ui/avatar.h"

#include <optional>
#include <string>

namespace game::db {
class Connection;
}

namespace game::newgame::seed {

inline constexpr int YOUNGEST = 18; // nobody starts younger

struct NewCareerForm {
    std::string name, fullName; // as typed
    int sex = 1;                // 1 male, 2 female
    int startYear = 2024;
    int age = YOUNGEST;
    int deathMinYears = 5, deathMaxYears = 10; // after the start, drawn between them
    double buzz = 0.1;                         // difficulty: 1, 0.6, 0.25 or 0.1
    int language = 1;
    int challenge = 1; // of the list of starts; it comes into force once the artists are picked
    std::optional<ui::avatar::AvatarLook::Features> look; // else the plainest
    struct Game {
        int tutorial = 0; // soundtrack on
        double x = 1, y = 1;
    } game;
};

NewCareerForm::Game settings(db::Connection& db); // of the game, as they are

void write(db::Connection& db, int who, const NewCareerForm& form); // throws what kept it from being written
// The same, and false when it couldn't be written; then nothing has changed.
bool createCharacter(db::Connection& db, int who, const NewCareerForm& form);

} // namespace game::newgame::seed
