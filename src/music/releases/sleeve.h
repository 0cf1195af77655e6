// The sleeve of a release that has no picture of the player's own: made by one of the designers of its time and
// genre.
#pragma once

#include "ui/theme.h"

#include <cstdint>
#include <optional>
#include <string>

namespace game::db {
class Connection;
}

namespace game::releases::sleeve {

struct Sleeve {
    std::string title, artist;
    std::string genre; // of the charts
    int year = 0;
    int64_t seed = 0;
    std::string portrait = {}; // a picture of the artist, where there is one
};
Ref<Group> draw(Group& parent, const Sleeve&, double x, double y, double size, double radius = 0);
void small(Group& parent, const std::optional<Sleeve>&, double x, double y, double size); // with round corners
void print(const Sleeve&, const std::string& file); // for lists, charts and shops, which show files

std::optional<Sleeve> ofSong(db::Connection&, int who, int64_t song);
std::optional<Sleeve> ofAlbum(db::Connection&, int who, int64_t album);

} // namespace game::releases::sleeve
