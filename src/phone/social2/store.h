// The player's posts: what can be posted now and what it would be about, posting with all that follows from it, and
// how the player stands on each platform.
//
//     store::Check check = store::check(db, who, Platform::TICTOK, "snippet");
//     if (check) answer(store::post(db, who, Platform::TICTOK, "snippet", {.caption = text}));
#pragma once

#include "core/outcome.h"
#include "music/listeners/audience.h"
#include "phone/social2/model.h"

#include <set>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::social2::store {

bool active(db::Connection&, int who); // before the internet there is nothing to post on

using game::addFollowers, game::followers;

struct Meta {
    bool verified = false;
    int button = 0;   // 0 to 3: the play button that the video site has sent
    double trust = 1; // 0.4 to 1; advertising costs it
    int64_t earnings = 0;
    int lastSponsored = -99; // absolute week
};
Meta meta(db::Connection&, int who, Platform);

struct SocialAccount : Meta {
    int64_t followers = 0, posts = 0, views = 0, likes = 0;
};
SocialAccount account(db::Connection&, int who, Platform);
int64_t following(db::Connection&, int who); // the artists whom the player is closest to

struct Post {
    int64_t id = 0;
    std::string kind, caption;
    int64_t views = 0, weekViews = 0, likes = 0, comments = 0, shares = 0;
    int year = 0, week = 0;
    int64_t songId = 0;
    std::string extra;   // the partner, rival, sponsor or second song
    std::string outcome; // "ratio", "viral", "fine", or "" where nothing was risked
    int expires = 0;     // absolute week, or 0
};
// Newest first. With `kinds`, it looks through the newest posts only, and may find fewer than there are.
std::vector<Post> posts(db::Connection&, int who, Platform, const std::set<std::string, std::less<>>& kinds = {},
                        size_t limit = 30);

struct Week {
    int abs = 0;
    int64_t views = 0, followers = 0, money = 0;
};
std::vector<Week> weeks(db::Connection&, int who, Platform, int count = 12); // oldest first

// A song that other people's short videos carry.
struct SoundEntry {
    int64_t songId = 0;
    std::string title;
    int64_t creations = 0, peak = 0; // videos made with it
    double lift = 1;                 // of the song's streams
    std::string_view state;          // "TRENDING", "FADING", "RISING" or "NEW"
    int pushWeeks = 0;               // for which a dance challenge still helps
};
std::vector<SoundEntry> sounds(db::Connection&, int who); // the most used first
listeners::audience::ItemBoosts boosts(db::Connection&, int who);

std::vector<std::string> trending(db::Connection&, int who); // what people talk about

struct PostTarget {
    int64_t songId = 0;
    std::string title;
    int64_t songB = 0; // the other song of a poll
    std::string titleB;
    int64_t rapperId = 0;
    std::string artist; // partner, rival or sponsor
    int64_t price = 0;  // of the partner, which says how famous they are

    const std::string& subject() const { return title.empty() ? artist : title; }
};
struct Check : Outcome {
    PostTarget target;
};
Check check(db::Connection&, int who, Platform, std::string_view kind);
// What a caption names: what the post is about, else a song that has just come out, if there is one.
std::string captionSubject(db::Connection&, int who, const PostTarget&);
int64_t price(db::Connection&, int who, int64_t cash); // at this career's difficulty

struct Writing {
    std::string caption; // empty: the store finds one
    double reach = 1;    // more or fewer people see it
    Random* random = nullptr;
};
struct Posted : Outcome {
    int64_t id = 0;
};
Posted post(db::Connection&, int who, Platform, std::string_view kind, const Writing& = {});

void addHype(db::Connection&, int who, int64_t song); // people wait for its release

} // namespace game::social2::store
