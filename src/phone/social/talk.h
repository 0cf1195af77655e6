// What people may say of this career, and what everybody talks about just now: each network tells it in its own
// words.
//
//     for (const talk::Event& event : talk::events(db, who, abs)) say(talk::line(LINES, event, random, heard));
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace game {
class Random;
namespace db {
class Connection;
}
} // namespace game

namespace game::social::talk {

enum class Standing {
    NEWCOMER, // nobody has heard a song yet
    KNOWN,
    AWAY, // in prison
    DEAD,
    SCREEN // known from films, without a song
};
Standing standing(db::Connection&, int who);

// In saves they are part of what a post refers to: new ones go to the end.
enum class Feat {
    SONG,
    ALBUM,
    NUMBER_ONE,
    TOUR,
    AWARD,
    ENGAGED,
    MARRIED,
    BIRTH,
    PRISON,
    FREE,
    DEATH,
    MEMORY,
    LATE_NUMBER_ONE, // of the dead
    FILM
};
constexpr bool music(Feat feat) { return feat <= Feat::AWARD || feat == Feat::LATE_NUMBER_ONE; }

struct Event {
    Feat feat = Feat::SONG;
    int64_t id = 0;
    std::string name;  // of the career; of the person in it, where it isn't about music
    std::string about; // the title, or whom it is shared with
    int64_t ref() const { return id * 16 + int64_t(feat) + 1; } // never the same again
};
// Of the last two weeks, so that nothing is missed which a week brings at its end: whoever tells of it remembers
// its `ref`. Strangers don't talk about the private life of somebody whom nobody knows.
std::vector<Event> events(db::Connection&, int who, int abs, bool strangers = true);

int voices(const Event&); // how many people speak of it, where many do

struct Line {
    Feat feat;
    const char* text; // "#" takes the name, a second one what it is about
};
// One that nobody has written lately, filled in.
std::string line(std::span<const Line>, const Event&, Random&, const std::vector<std::string>& newestFirst);

} // namespace game::social::talk
