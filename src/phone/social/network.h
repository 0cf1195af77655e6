// What a simulated network does once a week, right after the posting engine: whose releases and which headlines it
// tells of, and the mark that the week is written.
//
//     std::optional<int> abs = network::week(db, who);
//     if (abs) network::once(db, who, "ig_week", *abs, [&] { ... });
#pragma once

#include "core/pool.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace game {
namespace db {
class Connection;
}
namespace artist::store {
struct Artist;
}
} // namespace game

namespace game::social::network {

std::optional<int> week(db::Connection&, int who); // absolute, as the save holds it; nothing before the internet

// Writes a week unless `weeks`, a table of (who, abs), has it already. Answers whether it wrote.
bool once(db::Connection&, int who, const char* weeks, int abs, const std::function<void()>& write);

// Artists of the chart who have begun and not yet ended their career, the strongest first. Nobody writes before or
// after it: `silent` are the ids of the others.
std::vector<artist::store::Artist> artists(db::Connection&, int who);
std::set<int64_t> silent(db::Connection&, int who);

// Of the week that begins and the one just played. The weekly run comes after the calendar's step, so nearly
// everything carries the week before: whoever tells of it remembers that it has.
struct Story {
    int64_t id = 0, artist = 0; // of a headline: what it speaks of
    std::string text;           // a song's title, or a headline
    std::string kind;           // of a headline
};
// Songs of the chart's artists, the strongest first. There are some twenty a week: a network tells of a few.
std::vector<Story> releases(db::Connection&, int who, int abs);
// As others read them: the player has a name there, and what is nobody else's business is left out. Those about the
// player come first, since a network has room for a few.
std::vector<Story> headlines(db::Connection&, int who, int abs);
std::string forEverybody(std::string_view kind, const std::string& headline, const std::string& player); // or ""

bool says(std::string_view text, std::string_view line); // the line, with its places filled
// Lines of a pool that people still have in their ears; so many others are left. `said`: lines that are
// taken already.
template <size_t SIZE, size_t SPARE>
std::set<std::string_view> lately(const Pool<SIZE, SPARE>& pool, const std::vector<std::string>& newestFirst,
                                  size_t fresh = (SIZE + SPARE + 2) / 3, std::set<std::string_view> said = {}) {
    for (const std::string& text : newestFirst)
        for (size_t i = 0; i < pool.size() && said.size() + fresh < pool.size(); i++)
            if (says(text, pool[i])) said.insert(pool[i]);
    return said;
}
// For a letter: neither what its writer told last, up to half of the pool, nor what everybody else wrote just now.
template <size_t SIZE, size_t SPARE>
std::set<std::string_view> written(const Pool<SIZE, SPARE>& pool, const std::vector<std::string>& own,
                                   const std::vector<std::string>& all) {
    return lately(pool, all, 1, lately(pool, own, (pool.size() + 1) / 2));
}

} // namespace game::social::network
