// The catalogue of the offers that a week can bring beside the classic ones: which of them it brings, what they
// pay, and what happens when the player takes one.
#pragma once

#include "career/offer.h"
#include "career/week/state.h"
#include "core/outcome.h"
#include "core/random.h"

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace game::actions {
using namespace career::offer;

struct WeeklyOffer {
    int type = 0;
    int64_t cash = 0;
    int risk = 0; // percent; with some types a popularity gain or the number of a city
    int energy = 0;
    int day = 0; // of the week on which it falls due; none once the career has been opened again
};
// This week's offer of that type, without its day.
std::optional<WeeklyOffer> offer(db::Connection& db, int who, int type);

} // namespace game::actions

namespace game::actions::catalog {

enum class Group { GIG, FANS, RISKY, REST };

struct GroupStyle {
    const char* name;
    double red, green, blue;
};
inline constexpr std::array<GroupStyle, 4> GROUPS = {{{"Career gig", 0.3, 0.85, 0.55},
                                                      {"Fans", 0.98, 0.45, 0.62},
                                                      {"Risky", 0.98, 0.62, 0.2},
                                                      {"Rest & growth", 0.4, 0.7, 1}}};

struct OfferTemplate {
    int type;
    Group group;
    const char *name, *thing, *place, *text; // the second and third are its pictures
    int energy = 0;
    double pop = 0;     // percent of the popularity
    double pay = 0;     // before fame and popularity
    double costs = 0;   // before the difficulty
    bool stake = false; // a part of the cash, doubled or lost
    double risk = 0;    // percent
    struct {
        double pop = 0, fine = 0, stress = 0; // a fine below 1 is a part of the pay
    } bad = {};                               // when the risk strikes
    double luckyPop = 0;                      // when the "risk" turns out well
    int gain = 0;                             // energy
    double stress = 0;                        // change
    const char* skill = nullptr;              // raised by 1
    bool subs = false;                        // subscribers grow
    struct {
        int tier = 13, minTier = 1; // fame
        double popularity = 0, cash = 0;
    } needs = {};
};

std::span<const OfferTemplate> list();
const OfferTemplate* find(int type); // nullptr for a classic one
Group groupOf(int type);

std::vector<WeeklyOffer> forWeek(db::Connection& db, int who, const WeekState& state); // always the same for a week
std::vector<WeeklyOffer> offers(const WeekState& state, double stress, Random& random);

bool fits(const OfferTemplate& offer, const WeekState& state);
int64_t money(const OfferTemplate& offer, const WeekState& state);

struct Summary {
    enum Tone { GOOD, BAD, FAME } tone = FAME;
    std::string reward;
    std::vector<std::string> lines;
};
Summary summary(const OfferTemplate& offer, int64_t cash, int risk);

Outcome run(db::Connection& db, int who, int type, std::optional<double> roll = {});

inline constexpr std::array<double, 13> FAME_PAY = {55, 40, 30, 26, 22, 20, 18, 14, 11, 9, 6, 4, 2}; // by fame tier

struct Stunt {
    int type;
    double popularity; // percent
    int energy;
};
inline constexpr std::array<Stunt, 6> STUNTS = {
    {{TROLLING, 10, 5}, {FAN_MEETING, 10, 5}, {INTERVIEW, 20, 10}, {GAMING, 10, 5}, {LIVE, 10, 5}, {VLOG, 10, 5}}};

inline constexpr std::array<const char*, 15> CONCERT_CITIES = {
    "Las Vegas", "Barcelona", "Nashville", "London",      "Buffalo",   "Bologna",   "Austin",     "Berlin",
    "Tulsa",     "Amsterdam", "Omaha",     "New Orleans", "San Diego", "St. Louis", "Kansas City"};

} // namespace game::actions::catalog
