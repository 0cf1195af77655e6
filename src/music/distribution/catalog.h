// Who brings independent music to the streaming services: what they charge, keep and promise.
#pragma once

#include "ui/theme.h"

#include <array>
#include <string_view>
#include <vector>

namespace game::distribution::catalog {

struct Distributor {
    std::string_view key, name;
    int launch;                // year
    int yearlyFee, releaseFee; // dollars, before the difficulty's prices
    double cut;                // of the pay
    int delay;                 // weeks until the rest arrives
    double pitch;              // more chance with editors
    double physical;           // more albums sold in the store
    bool advance;              // offers money now for payouts to come
    engine::Color accent;
    std::string_view about;
};
inline constexpr std::array<Distributor, 6> DATA{
    {{"cdbabie",
      "CD Babie",
      1998,
      0,
      600,
      0.09,
      4,
      0,
      0.5,
      false,
      {0.98, 0.62, 0.22},
      "The oldest one: sells your CDs online too"},
     {"tunecorp",
      "TuneCorp",
      2005,
      0,
      900,
      0,
      2,
      0,
      0,
      false,
      {0.4, 0.6, 0.98},
      "Pay per release, keep everything"},
     {"distrokidd",
      "DistroKidd",
      2013,
      1500,
      0,
      0,
      1,
      0,
      0,
      false,
      {0.12, 0.84, 0.38},
      "One yearly fee, unlimited releases, the fastest payouts"},
     {"amuze",
      "Amuze",
      2015,
      0,
      0,
      0.15,
      4,
      0.05,
      0,
      true,
      {0.95, 0.4, 0.55},
      "Free, takes 15%, and offers advances to rising artists"},
     {"vudevodoro",
      "VudevOdoro for Artists",
      2015,
      144,
      0,
      0,
      2,
      0,
      0,
      false,
      {1, 0.4, 0.08},
      "Pro included: your releases go up on VudevOdoro too, with a repost by VudevOdoro"},
     {"levl",
      "Levl Music",
      2019,
      0,
      0,
      0.1,
      2,
      0.1,
      0,
      false,
      {0.72, 0.36, 0.98},
      "Takes 10% and pitches your songs to the editors"}}};

inline constexpr int ADVANCE_WEEKS = 20; // of last week's pay
inline constexpr double ADVANCE_CHANCE = 0.05;

const Distributor* get(std::string_view key); // nullptr for none
std::vector<const Distributor*> available(int year);
std::string_view first(int year); // that of a career that begins then

} // namespace game::distribution::catalog
