// Breaking out: what an attempt costs, what it brings, and the manhunt after it.
#pragma once

#include "core/outcome.h"

namespace game::db {
class Connection;
}

namespace game::prison::escape {

inline constexpr int ENERGY = 30;        // of the offer
inline constexpr int FAIL_WEEKS = 12;    // more to serve, before the difficulty has its say
inline constexpr int COOLDOWN_WEEKS = 8; // until the next attempt

bool available(db::Connection&, int who);

struct EscapeAttempt : Outcome {
    int failWeeks = 0; // already added to the sentence
    bool life = false;
};
// Charges the attempt and writes it down as failed, so that nobody runs from a lost game. `succeed` takes it back.
EscapeAttempt begin(db::Connection&, int who);
void fail(db::Connection&, int who, const EscapeAttempt&);
int succeed(db::Connection&, int who, const EscapeAttempt&, int stars); // the weeks of the manhunt
int manhuntWeeks(bool life, int stars);

enum class Manhunt { NONE, RUNNING, CAUGHT, OVER };
Manhunt weekly(db::Connection&, int who, double roll); // 0 to 1: a low one finds the fugitive

} // namespace game::prison::escape
