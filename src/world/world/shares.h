// What every country took of each of the player's releases. It all changes every week, so the save holds one value
// for all songs and one for all albums.
#pragma once

#include "world/world/model.h"

#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::world::shares {

struct Row {
    int64_t id;
    model::PerCountry<int64_t> parts;
};
enum Span { WEEK, EVER }; // this week's, or all since the release

std::vector<Row> read(db::Connection&, int who, Span, std::string_view kind); // by id
Row* find(std::vector<Row>&, int64_t id);
void write(db::Connection&, int who, Span, std::string_view kind, std::vector<Row>);

void ensure(db::Connection&);

} // namespace game::world::shares
