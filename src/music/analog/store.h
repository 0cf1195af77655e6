// The media before the internet, as the last week left them, and what an artist can do there.
#pragma once

#include "core/outcome.h"
#include "music/analog/catalog.h"
#include "music/analog/model.h"

#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::analog::store {

struct Airplay {
    int64_t id = 0;
    std::string title;
    int spins = 0, peak = 0;
    int64_t total = 0;
};
struct StationOverview {
    const catalog::Station* station = nullptr;
    int spins = 0;
    int64_t reach = 0;
    std::vector<Airplay> songs; // most spins first
};
struct RadioOverview {
    std::vector<StationOverview> stations;
    int spins = 0;
    int64_t reach = 0;
    struct Tour {
        std::string title;
        int weeksLeft = 0;
    };
    std::optional<Tour> tour;
};
RadioOverview radio(db::Connection&, int who);

struct TvOverview {
    struct Video {
        int64_t id = 0;
        std::string title;
        int level = 1;
        int64_t viewers = 0;
        std::string_view levelName() const;
    };
    std::vector<Video> videos; // highest rotation first
    int64_t viewers = 0;
    bool hasTv = false;
};
TvOverview tv(db::Connection&, int who);

struct Sales {
    model::Units units{};
    int64_t singles = 0, albums = 0, earned = 0;
};
struct RecordsOverview {
    Sales week, allTime;
    std::array<double, 3> mix{}; // of the formats, today
    double index = 0;            // of the record market, against its best year
    struct Album {
        int64_t id = 0;
        std::string name;
        int64_t sales = 0;
        int year = 0;
    };
    std::vector<Album> albums; // best-selling first
    int year = 0;
};
RecordsOverview records(db::Connection&, int who);

// ---- pressing

model::Formats formatsOf(int year); // those that exist
struct Unreleased {
    std::string kind; // "album" or "song": a single
    int64_t id = 0;
    std::string name;
    model::Formats on{};
    std::array<int64_t, 3> prices{}; // of the first pressing
    int64_t price = 0;               // of all that are on
};
std::vector<Unreleased> unreleased(db::Connection&, int who); // albums before singles, newest first
void settleFormats(db::Connection&, int who, const std::string& kind, int64_t id); // as they stand now
// False for the last format that is on, and once the record is pressed.
bool toggleFormat(db::Connection&, int who, const std::string& kind, int64_t id, size_t format);

// ---- promotion

enum class Action { TOUR, LIVE, INTERVIEW };
int cooldown(db::Connection&, int who, Action action); // weeks until it can be done again
int64_t tourCost(db::Connection&, int who);

Outcome radioTour(db::Connection&, int who);
Outcome tvLive(db::Connection&, int who);
Outcome tvInterview(db::Connection&, int who);

} // namespace game::analog::store
