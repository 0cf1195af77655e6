// The seven ceremonies of a year, who votes there, and the categories in which music competes.
#pragma once

#include "ui/theme.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game::awards::catalog {

// What competes: a work, a tour, a presence on social media, or an artist by everything that came out in time.
enum class Kind { SONG, ALBUM, VIDEO, TOUR, SOCIAL, ARTIST, NEW_ARTIST };
std::string_view name(Kind); // as the save holds it
Kind kind(std::string_view name);

enum class Vote { JURY, FANS, NUMBERS };
enum class Measure { ALL, STREAMS, SALES, CHART, CRAFT, CONCEPT }; // what a category rewards above all

struct AwardCategory {
    int id = 0;                 // within its ceremony
    std::string name;           // in English
    const char* key = "";       // by which it is translated; "{genre}" stands for the genre
    const char* once = nullptr; // what it is called before the internet, if that differs
    Kind entry = Kind::SONG;
    std::string_view genre; // empty: every genre
    bool general = false;   // of the general field, which is worth more
    bool collab = false;    // only works with a guest
    bool summer = false;    // only works released in summer
    Measure measure = Measure::ALL;
    std::optional<Vote> vote; // its own, else the ceremony's

    bool forArtists() const { // not for a work
        return entry == Kind::ARTIST || entry == Kind::NEW_ARTIST || entry == Kind::SOCIAL;
    }
};

struct Ceremony {
    int id = 0;
    std::string key, name, shortName;
    int founded = 0;   // first year with an edition
    int week = 0;      // of the year: the night
    int lead = 0;      // weeks from the nominations to the night
    int windowEnd = 0; // weeks from the last week in which a work may come out to the night
    Vote vote = Vote::JURY;
    int prestige = 1; // to 3
    engine::Color color;
    bool campaign = false;  // voters can be courted
    std::string_view genre; // empty: every genre
    std::vector<AwardCategory> categories;

    Vote voteOn(const AwardCategory& category) const { return category.vote.value_or(vote); }
};

const std::vector<Ceremony>& ceremonies();
const Ceremony* ceremony(int id); // nullptr for what is none, here and below
const Ceremony* ceremony(std::string_view key);
const AwardCategory* category(int ceremony, int id);

// In the save's list of awards a category stands under one number; the classic yearly awards are those below 100.
constexpr int awardId(int ceremony, int category) { return ceremony * 100 + category; }
struct Award {
    const Ceremony* ceremony = nullptr;
    const AwardCategory* category = nullptr;
};
Award fromAwardId(int64_t id);

} // namespace game::awards::catalog
