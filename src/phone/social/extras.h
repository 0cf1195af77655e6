// What fans did with the posts of the older feeds.
#pragma once

#include "career/platform.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace game::db {
class Connection;
}

namespace game::social::extras {

struct PostExtras {
    bool viral = false;
    int count = 0;            // comments ...
    std::string author, text; // ... and the newest of them
};
std::map<int64_t, PostExtras> load(db::Connection&, int who, Platform); // by post

} // namespace game::social::extras
