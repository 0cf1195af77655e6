// Who makes an album with the player, for which share, and what the partner's audience brings it.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace game::collab::model {

inline constexpr int MIN_RELATIONSHIP = 60;
inline constexpr int OFFER_COOLDOWN = 12, OFFER_WEEKS = 6; // weeks
inline constexpr double OFFER_CHANCE = 0.05;               // in a week
inline constexpr int OFFER_SPLIT = 50;
inline constexpr int MAX_AGE = 30; // in weeks, after which a partner's fans are through with an album

// What lies between the player and an artist.
enum class Rival { NEVER, BEEF, OVER };

bool eligible(int relationship, Rival);
std::vector<int> splits(int relationship, Rival); // per cent for the player, rising

int64_t shareOf(int64_t amount, double part);
int64_t partnerStreams(int64_t price, int age, double roll = 0); // `price` of a feature says how big the partner is
int64_t payFor(int64_t streams, int64_t label);                  // 0 without one
int64_t unitsFor(int64_t streams);                               // of the album
double offerChance(int fameTier, std::optional<int> weeksSinceLast);

} // namespace game::collab::model
