// The certifications of the weekly run.
#pragma once

namespace game::db {
class Connection;
}

namespace game::certifications {

void update(db::Connection&, int who);

} // namespace game::certifications
