// Chance for whoever draws anew each week. The generator is linear: from seeds that rise by the same amount, the
// numbers at one place rise evenly, too, and chance would come in streaks of years or like clockwork. This keeps
// the seeds apart.
//
//     ChartRandom random = scattered(who * 104729 + abs);
#pragma once

#include "core/random.h"

namespace game {

ChartRandom scattered(int64_t seed);

}
