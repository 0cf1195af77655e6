// What a running feud does to the week: everybody listens more closely, also to the rival.
#pragma once

#include <cstdint>
#include <map>

namespace game::db {
class Connection;
}

namespace game::rivals {

double heat(db::Connection&, int who); // 0 without a feud
double attention(db::Connection&, int who);
std::map<int64_t, double> strengths(db::Connection&, int who); // by simulated artist

} // namespace game::rivals
