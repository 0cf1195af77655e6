// What people write on the friends network, each line by one draw, and which things their pictures show.
#pragma once

#include "core/random.h"
#include "phone/social/talk.h"

#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace game::fb::model {

// In saves all of these count from 1, as people::TONES do.
inline constexpr const char* LIFE_ICONS[6] = {"cash", "love", "home", "award", "family", "house"};
inline constexpr const char* PHOTO_ICONS[8] = {"look", "house", "family", "world", "love", "fame", "music", "home"};

std::string name(Random&);        // first and last
int sexOf(std::string_view name); // as in a save, by the first name; 0: that isn't one of these people
std::string town(Random&);
std::string work(Random&);
std::string relation(Random&); // how the player knows somebody

using Said = std::set<std::string_view>; // what makes place for another line

struct Song {
    std::string title, artist;
};
struct Context { // what a friend may write about
    std::optional<Song> song;
    std::string player; // the person, also in a band
    double popularity = 0;
    std::string dead; // the name on the records of a player who has died
};
struct Written {
    std::string kind, text; // "status", "photo" or "life"
    int tone = 0;           // of a photo; of a life event the number of its icon
};
Written personPost(Random&, const Context&, Said& said);
std::string artistPost(Random&, Said& said);
// Of a fan to an artist, or among friends; of anybody to the player in prison, or after the death.
std::string comment(Random&, bool fan, Said& said, social::talk::Standing = social::talk::Standing::KNOWN);

} // namespace game::fb::model
