// What a year of the career has brought.
#pragma once

#include "career/chapters.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::year::review {

struct Song {
    std::string title;
    int64_t total = 0; // streams of the year
    int64_t id = 0, album = 0;
};
struct YearReview {
    int year = 0;
    int64_t streams = 0, previousStreams = 0;
    std::array<int64_t, 12> months{};
    std::vector<Song> songs; // the three biggest
    double fansGained = 0;
    int64_t cashChange = 0;
    int wins = 0, nominations = 0;
    std::vector<std::string> moments;
    std::vector<career::Chapter> chapters; // of the life besides music
};
void remember(db::Connection&, int who, int year, int week);        // who listened, at the end of a year
std::vector<Song> biggest(db::Connection&, int who, int year);      // at most three
std::optional<YearReview> read(db::Connection&, int who, int year); // nothing for a quiet one

} // namespace game::year::review
