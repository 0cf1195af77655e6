// What the store of videos and their part of the week share.
#pragma once

#include "music/video/store.h"

#include <functional>

namespace game::video::store {

// The song's video, made and not yet uploaded.
void addVideo(db::Connection&, int who, int64_t song, double dir, const std::string& director, int mostPower = 100);
void addExtra(db::Connection&, int who, int64_t song, std::string_view kind, const std::string& title, int quality,
              int abs);
// An event on the set is settled. `pay` takes the money, which may lead into debt.
Outcome decide(db::Connection&, int who, int64_t production, int choice, const std::function<void(int64_t)>& pay);

} // namespace game::video::store
