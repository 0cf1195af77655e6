// What the save holds of videos: their productions with diaries, their life after the release, live sessions and
// lyric videos, short clips, weekly views and the chart.
#pragma once

namespace game::db {
class Connection;
}

namespace game::video::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::video::schema
