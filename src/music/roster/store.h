// The roster: the artists of the whole game, from whom each new career takes those that it knows.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::roster::store {

inline constexpr int OWN = 1, BUILT_IN = 2; // made or changed by the player, or come with the game

struct Artist {
    int64_t id = 0;
    std::string nick;
    double price = 0;
    int type = BUILT_IN;
};
std::vector<Artist> artists(db::Connection& db);       // by name
bool has(db::Connection& db, const std::string& nick); // exactly this name

inline constexpr double LEAST_PRICE = 500, HIGHEST_PRICE = 10'000'000;

void add(db::Connection& db, const std::string& nick, double price);
void addPack(db::Connection& db, const std::vector<Artist>& artists); // in place of those with the same names
void rename(db::Connection& db, int64_t id, const std::string& nick);
void reprice(db::Connection& db, int64_t id, double price);
void remove(db::Connection& db, const std::vector<int64_t>& ids);

// The address book of a new career holds exactly these artists afterwards.
void fillAddressBook(db::Connection& db, int who, std::vector<int64_t> ids);
void addToAddressBook(db::Connection& db, int who, const std::vector<int64_t>& ids);

} // namespace game::roster::store
