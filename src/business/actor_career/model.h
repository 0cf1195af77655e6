// How parts are won and played, what critics and audiences make of it, and what it pays.
#pragma once

#include "business/actor_career/catalog.h"

#include <cstdint>
#include <map>
#include <optional>
#include <string>

namespace game {
class Random;
}

namespace game::actor_career::model {

using catalog::Agent, catalog::Approach, catalog::Size, catalog::Type;

using sidecareer::CareerRank;
CareerRank rank(int xp);
const Agent& agent(int id);
const Type& type(std::string_view id);
const Size& size(std::string_view id);
const Approach& approach(std::string_view id);
std::string_view genreMove(std::string_view genre);

// The player as the business sees them.
struct Profile {
    int acting = 0;
    std::map<std::string_view, int> moves;
    double popularity = 0;
    int agentTier = 0, reputation = 0; // -50 to 100
    bool online = true;                // there is an internet
    int move(std::string_view genre) const;
};

// ---- auditions and offers

struct Listing {
    std::string type, kind, title, maker, director, genre, size;
    int required = 0; // acting
    int64_t fee = 0, perEpisode = 0;
    int episodes = 0, backend = 0, weeks = 0;
    int options = 0;        // further seasons that the network may order
    bool exclusive = false; // no other series until it has aired
    std::string costar;
    int season = 1;
    std::string note;
};
int required(const Type&, const Size&);
std::string locked(const Type&, const Profile&);                        // why it isn't open to the player, or ""
int chance(int required, const Profile&, bool prepared, bool callback); // per cent
Listing audition(Random&, const Profile&);
int walkChance(int pushes, int tier, int reputation); // per cent
void push(Listing&, int tier);                        // more of everything

// ---- on the set

int scenes(std::string_view kind, std::string_view size, int weeks, int episodes);
int scenesPerWeek(std::string_view kind, std::string_view size);
int expected(const Approach&, const Profile&, std::string_view genre, int prep);
int take(Random&, const Approach&, const Profile&, std::string_view genre, int prep);
int moodAfter(int mood, int quality, const Approach&);

// ---- what becomes of it

int projectQuality(Random&, const Type&);
int reviews(int performance, int projectQuality);
int64_t opening(Random&, const Type&, int reviews, double popularity, std::string_view size);
int64_t weekGross(int64_t opening, int weeksOut);
double rating(Random&, int reviews); // of an episode, 1 to 10
int renewChance(double meanRating);  // per cent
double renewRaise(Random&, double meanRating);
double fame(const Type&, const Size&, int reviews);
int xp(const Type&, const Size&, int performance);
int64_t weeklyBill(double cash, double share = 1); // of the entourage

std::string fill(std::string text, const std::string& costar, const std::string& director);

} // namespace game::actor_career::model
