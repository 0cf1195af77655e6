// Who plays in a story: the player, invented people, and artists of the save whom the story casts when it needs
// them.
#pragma once

#include "saga/text.h"

#include <array>
#include <optional>

namespace game::db {
class Connection;
}

namespace game::saga::cast {

struct Invented {
    const char *key, *english, *polish;
};
inline constexpr std::array<Invented, 15> INVENTED{{{"mom", "Mom", "Mama"},
                                                    {"sibling", "Jaylen", "Jaylen"},
                                                    {"bestie", "Tre", "Tre"},
                                                    {"mentor", "Doc", "Doc"},
                                                    {"cellmate", "Cal", "Cal"},
                                                    {"parole", "Ms. Ortega", "Pani Ortega"},
                                                    {"manager", "Rina", "Rina"},
                                                    {"exec", "Corwin Sablefield", "Corwin Sablefield"},
                                                    {"ar", "Jess", "Jess"},
                                                    {"journalist", "Adaeze Lorimont", "Adaeze Lorimont"},
                                                    {"love", "Nia", "Nia"},
                                                    {"boss", "Gus", "Gus"},
                                                    {"landlord", "Mr. Petrov", "Pan Petrov"},
                                                    {"stranger", "???", "???"},
                                                    {"cop", "Reyes", "Reyes"}}};

// By the fame that an artist asks for: 2 belongs to the most famous.
struct ArtistRole {
    const char* key;
    int lowest, highest;
};
inline constexpr std::array<ArtistRole, 5> ROLES{
    {{"feature", 10, 12}, {"labelmate", 6, 9}, {"rival", 5, 8}, {"festival", 7, 10}, {"idol", 2, 4}}};

inline constexpr std::array HOMETOWNS{"EASTSIDE",  "RIVERTON",  "OAK HEIGHTS",
                                      "SOUTH BAY", "IRONWORKS", "MAPLE COURT"};

text::StoryTokens tokens(db::Connection&, int who, int language); // what a scene's texts may name

struct StorySpeaker {
    std::string name;
    std::string look; // whose face: a key of INVENTED, or the name that a face is drawn from
    bool invented = false, player = false;
    int64_t rapperId = 0; // of a cast artist
};
StorySpeaker speaker(db::Connection&, int who, const std::string& id, int language);

struct Casting {
    std::string name;
    int64_t rapperId = 0;
};
// Gives a role to an artist who fits and has none yet; it stays theirs. Nothing where nobody fits.
std::optional<Casting> assign(db::Connection&, int who, const std::string& role);
std::optional<Casting> castAs(db::Connection&, int who, const std::string& role);

} // namespace game::saga::cast
