// The photo of `avatar::photo`, painted while the present screen is looked at, so that the next one needn't wait.
#pragma once

namespace game::db {
class Connection;
}

namespace game::ui::avatar {

void preparePhoto(db::Connection& db, int who);

} // namespace game::ui::avatar
