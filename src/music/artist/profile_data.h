// The encyclopedia's short article on a simulated artist, the same for the same artist every time.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace game::artist::profile_data {

// Places known for their music: first at home, then abroad.
inline constexpr std::array<std::string_view, 30> CITIES{
    "Atlanta",   "Nashville",    "Brooklyn",  "Houston",      "Detroit", "Memphis",     "Chicago",   "New Orleans",
    "Oakland",   "Philadelphia", "Seattle",   "Austin",       "Miami",   "Los Angeles", "Toronto",   "London",
    "Paris",     "Lagos",        "Berlin",    "Mexico City",  "Seoul",   "Dublin",      "Stockholm", "Kingston",
    "Sao Paulo", "Tokyo",        "Melbourne", "Johannesburg", "Bogota",  "Auckland"};

// The last two are the same, so that one artist in eight has no label.
inline constexpr std::array<std::string_view, 16> LABELS{
    "Gold Chain Records", "Noir Sound",   "Velvet Tape",      "Glasshouse Records",    "Second Floor Tapes",
    "Midnight Press",     "Night Ferry",  "North Pier Music", "Tall Antenna Music",    "Blue Kettle Records",
    "Paper Crown",        "Wild Orchard", "Static Garden",    "Long Way Home Records", "Independent",
    "Independent"};

inline constexpr std::array<std::string_view, 24> TAGS{
    "Storyteller",        "Hook writer",   "Stage animal",   "Studio perfectionist",
    "Night owl",          "Crowd pleaser", "Rule breaker",   "Melody hunter",
    "Quiet observer",     "Party starter", "Late bloomer",   "Poet",
    "Restless traveller", "Genre bender",  "Big voice",      "Live favourite",
    "Sharp tongue",       "Slow burner",   "Cult hero",      "Radio regular",
    "Bedroom producer",   "Romantic",      "Natural talent", "Hard worker"};

struct ArtistProfile {
    std::string name = "The artist", genre = "Hip-Hop";
    std::string city = "somewhere", label = "an independent label", tag = "artist";
    int debut = 2000;
    std::string bio;
};

int64_t nameHash(std::string_view name);

// Whom the article is about; an empty name or genre takes the profile's own.
struct Fields {
    std::string_view name, genre;
    int debut = 2000;
    int64_t id = 0;
    int who = 0;
};
ArtistProfile generate(const Fields&);
std::string bio(const ArtistProfile&, int template_ = 1); // 1 to 4
std::string newcomer(std::string_view tag);               // in place of it before the first release

} // namespace game::artist::profile_data
