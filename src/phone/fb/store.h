// What the player reads and does on the friends network, which keeps the player's posts itself. Its world goes on
// in the weekly run (week.cpp).
//
//     for (const store::Post& post : store::feed(db, who)) ...
//     store::Posted posted = store::publish(db, who, {.text = "Hello", .tone = 2});
#pragma once

#include "core/outcome.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {
class Random;
namespace db {
class Connection;
}
} // namespace game

namespace game::fb::store {

int now(db::Connection&, int who); // the absolute week, 0 without a career

// ---- accounts

struct Account {
    int64_t id = 0;   // 0: the player
    std::string kind; // "person", "page", "artist", or "me"
    std::string name;
    std::string relation; // "friend", "request", "sent", "suggested", "follow", "none", or "me"
    int64_t mutual = 0;   // friends
    std::string town, work;
    int64_t followers = 0;
    std::string note; // how the player knows somebody, or what a page is
};
std::optional<Account> account(db::Connection&, int who, int64_t id);
std::vector<Account> accounts(db::Connection&, int who, std::string_view relation, std::string_view kind = {});
std::vector<Account> search(db::Connection&, int who,
                            const std::string& query); // "%" and "_" stand for any letters
int64_t addPerson(db::Connection&, int who, Random&, std::string_view relation, int mutual); // at most so many

enum class Tie { CONFIRM, DELETE_, ADD, CANCEL, UNFRIEND, FOLLOW, UNFOLLOW, REMOVE };
void friend_(db::Connection&, int who, int64_t account, Tie);

struct FakebookCounts {
    int64_t friends = 0, requests = 0, posts = 0, followers = 0;
};
FakebookCounts profile(db::Connection&, int who); // the player's
int requests(db::Connection&, int who);           // to be friends

// ---- posts

struct Post {
    int64_t id = 0, author = 0;
    std::string text;
    int abs = 0;
    std::string kind; // "status", "song", "photo" or "share"; of others "life", "release" and "news", too
    int64_t ref = 0;  // the song, post or headline
    int64_t likes = 0, loves = 0, hahas = 0, wows = 0, comments = 0, shares = 0;
    int tone = 0;
    std::string authorName; // empty for the player
    std::string mine;       // the player's reaction

    int64_t reactions() const { return likes + loves + hahas + wows; }
    void react(std::string_view kind); // as the function below does in the save
};
std::vector<Post> feed(db::Connection&, int who, int limit = 40); // of the player, friends and followed pages
std::vector<Post> postsOf(db::Connection&, int who, int64_t author, int limit = 20);
std::vector<Post> videos(db::Connection&, int who, int limit = 20); // of all artists
std::optional<Post> post(db::Connection&, int who, int64_t id);

struct Story { // an author's newest post
    int64_t author = 0, id = 0;
};
std::vector<Story> stories(db::Connection&, int who, int limit = 10);

// "like", "love", "haha", "wow", "sad", "angry" or "care"; none takes the reaction back.
void react(db::Connection&, int who, int64_t post, std::string_view kind);

struct Comment {
    int64_t id = 0, author = 0;
    std::string text;
    int abs = 0;
    std::string authorName; // empty for the player
};
std::vector<Comment> comments(db::Connection&, int who, int64_t post); // oldest first
bool comment(db::Connection&, int who, int64_t post, std::string_view text);
void addComment(db::Connection&, int who, int64_t post, int64_t author, std::string_view text, int abs);

inline constexpr int COST = 5, PER_WEEK = 3; // energy for a post; posts

struct Draft {
    std::string text, kind = "status";
    int64_t ref = 0;
    int tone = 0;
};
struct Posted : Outcome {
    int64_t id = 0;
};
Outcome check(db::Connection&, int who); // whether the player may post now
Posted publish(db::Connection&, int who, const Draft&);
Outcome share(db::Connection&, int who, int64_t post);

// ---- notices

struct Notice {
    int64_t id = 0;
    int abs = 0;
    std::string kind; // "comment", "react", "request", "accepted" or "birthday"
    int64_t account = 0, post = 0;
    std::string text;
    bool read = false;
    std::string name; // the account's
};
std::vector<Notice> notices(db::Connection&, int who, int limit = 50); // newest first
int unread(db::Connection&, int who);
void markRead(db::Connection&, int who);

} // namespace game::fb::store
