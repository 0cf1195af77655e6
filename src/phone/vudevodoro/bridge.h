// What of the platform reaches the main game: artists who cross over into the charts, the player's own label that
// signs them, the platform as the player's distributor, label scouts, new listeners, and a lift for songs that are
// close to the chart.
#pragma once

#include "core/outcome.h"
#include "phone/vudevodoro/model.h"

namespace game::db {
class Connection;
}

namespace game::vudevodoro::bridge {

inline constexpr double CHART_WEIGHT = 0.15, CHART_GATE = 0.6; // of a week's plays; of the last place's score
inline constexpr Stage SIGN_FROM = BUZZING;
inline constexpr double SCOUT_CHANCE = 0.06;
inline constexpr double DIST_REACH = 30'000; // listeners of a song that the platform distributes
inline constexpr int DIST_WEEKS = 2;
inline constexpr double FAN_RATE = 0.003, FAN_CAP = 0.01;

int64_t linked(db::Connection&, int who, int64_t artist); // the same artist in the charts, or 0

struct ScQuote {
    int64_t advance = 0;
    int power = 0;
    std::string refusal; // why the player's label can't sign them
    explicit operator bool() const { return advance > 0; }
};
ScQuote quote(db::Connection&, int who, int64_t artist);
Outcome sign(db::Connection&, int who, int64_t artist);

Outcome scoutOffer(db::Connection&, int who, int64_t message);
std::string scoutText(const std::string& label);

void before(db::Connection&, int who, ScWorld&);
void after(db::Connection&, int who, ScWorld&, const std::vector<ScEvent>&);

void chartLift(db::Connection&, int who);

} // namespace game::vudevodoro::bridge
