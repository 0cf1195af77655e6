// The contacts book: every artist whom the player could work with, how the two get on, and who can be reached.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::friends::book {

// The professional relationship runs from 0 to 100 and may carry one decimal.
enum Mood { FRIENDS, NEUTRAL, ENEMIES, MOODS };
Mood mood(double relationship);

struct Tier {
    int from;
    std::string_view label;
    Mood mood; // the list on which it stands
};
inline constexpr std::array<Tier, 5> TIERS{{{85, "Inner circle", FRIENDS},
                                            {65, "Close friend", FRIENDS},
                                            {36, "Acquaintance", NEUTRAL},
                                            {15, "Wary", ENEMIES},
                                            {0, "Frosty", ENEMIES}}};
size_t tier(double relationship); // its place among them

struct ContactEntry {
    int64_t id = 0;
    std::string name;
    int64_t price = 0;
    double relationship = 0;
    bool reach = false;  // has been in contact with the player
    int minBuzz = 0;     // the fame tier that the artist asks for
    int collabs = 0;     // songs and videos together
    std::string romance; // its stage
    bool mentor = false; // the player's mentee
    bool available = false;

    Mood mood() const { return book::mood(relationship); }
    bool star() const;
};

struct ContactBook {
    std::vector<ContactEntry> artists; // by id, also those who can't be reached
    int available = 0;
    std::array<int, MOODS> counts{}; // of those who can be reached
    struct {
        int inner = 0, romances = 0, mentees = 0;
    } circle;
};
ContactBook load(db::Connection&, int who, int fameTier);

int collabsOf(db::Connection&, int who, const std::string& name);

enum Sort { SCORE, AZ, WORKED, SORTS };
// Those who can be reached, sorted: the closest first, among rivals the worst.
std::vector<ContactEntry> filter(const ContactBook&, Mood, Sort);
std::vector<ContactEntry> search(const ContactBook&, std::string_view text, Sort);

} // namespace game::friends::book
