// What the phone's home screen tells about the career.
#pragma once

#include "career/record.h"
#include "ui/iphone/unread.h"

#include <optional>
#include <string>
#include <vector>

namespace game::phone::home::store {

struct Song {
    int64_t id = 0;
    std::string title;
    int64_t views = 0, album = 0;
};
struct Tour {
    std::string name;
    int weeksLeft = 0;
};
struct Job {
    std::string name;
    int64_t pay = 0; // a week
    int weeks = 0, left = 0;
    int done() const { return weeks - left; }
};
struct Figures {
    career::Record me;
    std::optional<int64_t> tictok; // followers, once there is an account
    std::optional<double> fans;
    std::vector<Song> songs; // the most streamed ones first
    std::optional<Tour> tour;
    std::optional<Job> job;
    std::map<std::string, ui::iphone::Waiting> unread; // by app
    int64_t gained = 0;                                // InstaGraph followers in the last week

    int64_t followers() const { return me.subs + me.igFollowers + me.twFollowers + tictok.value_or(0); }
};
Figures figures(db::Connection& db, int who);

} // namespace game::phone::home::store
