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

namespace game::sleeve {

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
// Somebody else's song or album: title, genre and year give it the same sleeve wherever it is shown.
Sleeve ofOthers(const std::string& title, const std::string& genre, int year);

// A song of the player, in what it wears everywhere: its picture or its album's, or the design until it is out.
void song(Group& parent, db::Connection&, int who, int64_t song, double x, double y, double size);

} // namespace game::sleeve
