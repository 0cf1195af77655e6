// The weekly life of the photo app, the micro-blog and the short videos: new followers, likes, posts that go viral
// and fans who comment.
#pragma once

namespace game {
struct WeekState;
namespace db {
class Connection;
}
} // namespace game

namespace game::social {

void growInstagram(db::Connection&, int who, const WeekState&);
void growTwitter(db::Connection&, int who, const WeekState&); // the short videos follow in the same step
void update(db::Connection&, int who, const WeekState&);      // short videos, viral posts, comments

} // namespace game::social
