#include "music/superbowl/model.h"

#include <algorithm>

namespace game::superbowl::model {

bool headlines(int fame) { return fame >= LEAST_FAME; }

int64_t payday(int fame) { return 40'000 * int64_t(std::clamp(fame, 1, 12)); }

int viewers(int fame) { return 100 + 3 * fame; }

int viewersOf(double power) { return power > 0 ? 90 + int(power / 250'000) : viewers(0); }

} // namespace game::superbowl::model
