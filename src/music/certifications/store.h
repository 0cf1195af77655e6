// The wall of plaques, as it stands now.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::certifications::store {

enum class Tier { SILVER, GOLD, PLATINUM, DIAMOND };

struct CertifiedItem {
    Tier tierName = Tier::GOLD;
    std::string label;     // "3x PLATINUM"
    std::string coverFile; // in the documents folder
    std::string line;      // ”Night Bus” by Mara
    double quantity = 0;   // units, where they are known
};

enum class Kind { SONGS, ALBUMS, VIDEOS };

// Videos count the same everywhere. For a country other than the home of the charts ("us"), what its own certifying
// body gave.
std::vector<CertifiedItem> plaques(db::Connection&, int who, Kind, std::string_view country = "us");

} // namespace game::certifications::store
