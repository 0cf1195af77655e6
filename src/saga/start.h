// A new story career: eighteen years old, forty dollars, a phone and nothing else.
#pragma once

#include "shell/newgame/seed.h"

namespace game::saga::start {

struct StoryStartForm {
    std::string name, fullName; // as typed
    int sex = 1;
    int hometown = 1; // of cast::HOMETOWNS, from 1
    int language = 1;
    newgame::seed::NewCareerForm::Game game;
};

std::string surname(const std::string& fullName);                  // its last word
bool create(db::Connection&, int who, const StoryStartForm& form); // false when nothing could be written

} // namespace game::saga::start
