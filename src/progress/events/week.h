// The news of a week, for whoever has some, and everything that lifts or lowers a genre.
#pragma once

#include "career/genres.h"
#include "progress/events/strings.h"

#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <vector>

namespace game {
struct WeekState;
namespace db {
class Connection;
}
} // namespace game

namespace game::week::events {

void headline(db::Connection&, int who, const WeekState&, const std::string& kind, const std::string& text,
              int64_t ref = 0);

// One of the wordings of a headline: the same one for the same names in the same week.
std::string variant(std::span<const game::events::strings::Text> wordings, const WeekState&,
                    std::initializer_list<std::string> names);

// The next one every week, for what is told nearly every week.
std::string inTurn(std::span<const game::events::strings::Text> wordings, int64_t turn,
                   std::initializer_list<std::string> names);

std::vector<genres::Trend> trends(db::Connection&, int who);

} // namespace game::week::events
