// The certifications of the weekly run.
#pragma once

namespace game::db {
class Connection;
}

namespace game::week::certifications {

void update(db::Connection&, int who);

} // namespace game::week::certifications
