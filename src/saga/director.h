// Leads a story career through its chapters: which scene HOME plays next, and where the story stands after it.
#pragma once

#include "saga/schema.h"

#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

namespace game::saga::director {

struct ChapterStatus {
    int number = 1;
    schema::State state = schema::State::INTRO;
    const nlohmann::json* title = nullptr; // nothing where the chapter isn't written
    std::vector<std::string> intro, outro; // scenes, in the order in which they play
};
ChapterStatus chapter(db::Connection&, int who);

std::optional<std::string> pending(db::Connection&, int who);
void complete(db::Connection&, int who); // a scene has been played and marked as seen

} // namespace game::saga::director
