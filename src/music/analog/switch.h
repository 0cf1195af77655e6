// The internet arrives: part of the audience of radio and television follows the artist there.
#pragma once

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::analog::switch_ {

struct SocialCarryOver {
    int64_t subs = 0, instagram = 0, twitter = 0; // followers added
};
SocialCarryOver run(db::Connection&, int who, int year, int week); // the date on which the career enters it

} // namespace game::analog::switch_
