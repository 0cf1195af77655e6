// The record labels and their artists: who is signed to whom, what it earns, and the player's own bids for artists.
#pragma once

#include "business/labelco/catalog.h"
#include "business/labelco/model.h"
#include "core/outcome.h"

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::labelco::store {

struct Label {
    int id = 0;
    std::string name, owner; // "npc", "player", or "acquired" by the player's label
    double prestige = 0;
    int founded = 0; // year
    std::string genre;
    double share = 0; // of the market
    int artists = 0;
    bool independent() const { return owner == "npc"; }
    bool mine() const { return owner == "player"; }
};
std::optional<Label> label(db::Connection&, int who, int id);
std::optional<Label> mine(db::Connection&, int who);
std::vector<Label> labels(db::Connection&, int who); // biggest first

using Revenues = std::unordered_map<int64_t, int64_t>; // this week's dollars, by artist
Revenues revenues(db::Connection&, int who);

struct Artist {
    int64_t id = 0;
    std::string name, genre;
    int power = 0, weeksLeft = 0;
    int64_t revenue = 0; // this week
};
std::vector<Artist> roster(db::Connection&, int who, int label); // strongest first

struct Release {
    std::string title, artist;
    bool album = false;
    int abs = 0; // the week it came out
    int64_t score = 0, strength = 0;
};
std::vector<Release> discography(db::Connection&, int who, int label, int limit = 40); // newest first

std::vector<double> history(db::Connection&, int who, int label); // its market shares, oldest first

struct Books {
    int abs = 0;
    int64_t income = 0, costs = 0;
    int64_t profit() const { return income - costs; }
};
std::vector<Books> finances(db::Connection&, int who, int weeks = 12); // of the player's label, oldest first

// What others would buy with the label, newest week first: the player's own songs don't belong to it.
std::vector<double> profits(db::Connection&, int who, int weeks);

std::unordered_map<int64_t, double> boosts(db::Connection&, int who); // of artists on the charts, by their labels

double priceFactor(db::Connection&, int who); // of the difficulty
int64_t price(db::Connection&, int who, int64_t amount);

// ---- the player's label

std::vector<std::string> nameOptions(db::Connection&, int who);
std::string newestGenre(db::Connection&, int who); // that the player recorded, or ""
Outcome found(db::Connection&, int who, size_t name, std::string_view genre);
bool listed(db::Connection&, int who);   // other people own shares of the player's label
double stake(db::Connection&, int who);  // the player's part of it, 1 while it isn't on the game's own market
Outcome close(db::Connection&, int who); // the way out of its bills

// Artists that the player's label may bid for: free ones, and those whose contract ends soon.
struct Candidate {
    int64_t artist = 0;
    std::string name, genre;
    int power = 0;
    int label = 0; // 0: free
    int weeksLeft = 0;
    model::ArtistAsk ask; // at the difficulty's prices
};
std::vector<Candidate> candidates(db::Connection&, int who); // strongest first

int64_t advanceOf(const Candidate&, const catalog::Offer&);

// The other labels bid, too. In one week they bid the same however often it is tried.
Outcome offer(db::Connection&, int who, int64_t artist, std::string_view offerKey);
Outcome setMarketing(db::Connection&, int who, int64_t artist, int tier); // of the releases that nobody plans
Outcome drop(db::Connection&, int who, int64_t artist);

// ---- contracts between labels and artists

struct Contract {
    int label = 0;
    int64_t artist = 0;
    int since = 0, until = 0;
    double royalty = 0;
    int64_t advance = 0;
    double morale = 70;
    int marketing = 1;
};
void sign(db::Connection&, int who, const Contract&); // ends the artist's contract with another label
void leave(db::Connection&, int who, int64_t artist, int now);
void letRetired(db::Connection&, int who); // whoever has left the stage leaves the label, too

} // namespace game::labelco::store
