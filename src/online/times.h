// When something happened, as Rizidi says it. Times are the server's, in milliseconds since 1970; 0 says nothing.
#pragma once

#include <cstdint>
#include <string>

namespace game::online::times {

std::string chat(int64_t ts); // "14:05" of today, else "05 Mar"
std::string ago(int64_t ts);  // "now", "7m", "3h", "Yesterday", "05 Mar"
std::string day(int64_t ts);  // "Today", "Yesterday", "Tue 05 Mar"

bool active(int64_t seen);          // a player seen so short ago is there
std::string presence(int64_t seen); // "Active now", "Last seen 7m ago"

} // namespace game::online::times
