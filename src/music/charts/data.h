// The charts as rows ready to show.
#pragma once

#include "music/scene/catalog.h"
#include "music/songs/record.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::charts::data {

using scene::catalog::Kind;

enum class Move { NONE, NEW, REENTRY, UP, SAME, DOWN };

struct ChartRow {
    int position = 0;
    bool player = false;
    int64_t id = 0; // of the song, album or simulated release; 0 on the world charts for what isn't the player's
    std::string title, artist;
    int64_t artistId = 0; // simulated artist
    std::string genre;
    int year = 0; // in which others released it
    Move move = Move::NONE;
    int last = 0;                      // previous place; 0 when there is none
    int peak = 0;                      // this week included; 0 where it isn't known
    int weeks = 0;                     // this week included; 0 where it isn't known
    std::optional<songs::Record> song; // the player's
    int64_t album = 0;                 // the player's
    int64_t score = 0;                 // of genre and world charts

    // World charts: a foreign star, and the country whose chart an artist's page returns to.
    std::string country;
    int64_t worldArtist = 0;
    std::string chartCountry;
};

std::string artistLine(const songs::Record&, const std::string& playerName);

std::vector<ChartRow> chart(db::Connection&, int who, Kind);
std::vector<ChartRow> worldChart(db::Connection&, int who, std::string_view country, Kind); // a code or "global"
std::vector<ChartRow> genreChart(db::Connection&, int who, Kind, std::string_view genre, size_t places = 100);

struct Entry {
    int peak = 0;
    int64_t id = 0;
    bool exists = false; // the item may have been deleted since
    songs::Record song;  // of songs
    std::string name;    // of albums
    int64_t sales = 0, firstWeek = 0;
    int month = 0, year = 0; // of the release
};
struct History {
    std::vector<Entry> entries; // best places first
    int number1 = 0, top10 = 0, total = 0;
};
History history(db::Connection&, int who, Kind);

std::string weekOf(db::Connection&, int who); // "Week of March 15, 2024"

} // namespace game::charts::data
