// Whether a career lives before the internet, and what there is in its time: everybody asks it. The market of those
// times is in music/era.
#pragma once

namespace game::db {
class Connection;
}

namespace game::era {

namespace history {
inline constexpr int INTERNET_YEAR = 2001, TV_YEAR = 1981; // music television
}

namespace schema {
inline bool enabled = false; // without it nobody lives before the internet
}

namespace model {
inline constexpr int DEFAULT_YEAR = 2024;
constexpr bool isAnalog(int year = DEFAULT_YEAR) { return year < history::INTERNET_YEAR; }
constexpr bool hasTv(int year = DEFAULT_YEAR) { return year >= history::TV_YEAR; }
} // namespace model

namespace store {
// The era switch of the whole game. It turns in the weekly run in which the calendar reaches 2001.
bool isAnalog(db::Connection&, int who);
// Where the world sees music videos: "UTUBE", "MUZIKTV" or, earlier, "TV".
const char* videoChannel(db::Connection&, int who);
} // namespace store

} // namespace game::era
