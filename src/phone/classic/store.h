// Photos, tweets and short videos as they were posted before there was a plan behind it. They are seen while the
// posting engine sleeps.
#pragma once

#include "core/outcome.h"
#include "phone/social/extras.h"

#include <cstdint>
#include <string>
#include <vector>

namespace game::classic::store {

struct Posted : Outcome {
    int64_t id = 0;
};
Posted photo(db::Connection&, int who);
Posted tweet(db::Connection&, int who, const std::string& text);
Posted video(db::Connection&, int who, const std::string& caption);
// What fans left with the post goes too: its id may be given again.
void remove(db::Connection&, int who, Platform, int64_t id);

struct Photo {
    int64_t id = 0, likes = 0;
    int week = 0, year = 0;
};
std::vector<Photo> photos(db::Connection&, int who); // all lists: newest first

struct Tweet {
    int64_t id = 0;
    std::string text;
    int64_t likes = 0, comments = 0;
    int week = 0, year = 0;
};
std::vector<Tweet> tweets(db::Connection&, int who);

struct Video {
    int64_t id = 0;
    std::string caption;
    int64_t views = 0, likes = 0, comments = 0, shares = 0;
    bool viral = false;
    int week = 0, year = 0;
};
std::vector<Video> videos(db::Connection&, int who);

struct Comment {
    std::string author, text;
};
std::vector<Comment> comments(db::Connection&, int who, int64_t video); // the newest six

struct Verse { // of the player, on another artist's song
    int64_t id = 0;
    std::string artist, second, title;
    int64_t album = 0, views = 0;
};
std::vector<Verse> verses(db::Connection&, int who);

struct Account {
    std::string name;
    std::string picture; // "" for an artist
    bool famous = false;
};
std::vector<Account> following(db::Connection&, int who); // close artists, and the save's other careers

} // namespace game::classic::store
