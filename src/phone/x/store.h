// What the player reads and does on the micro-blog. Its world writes in the weekly run (week.cpp); other features
// let a fan or a news desk say something with `tweet`.
//
//     for (const store::Item& item : store::timeline(db, who, 40)) ...
//     store::tweet(db, who, {.account = store::fan(db, who, abs), .text = "Finally a video", .abs = abs});
#pragma once

#include "core/outcome.h"
#include "phone/x/model.h"

#include <functional>
#include <optional>
#include <vector>

namespace game {
class Random;
namespace db {
class Connection;
}
} // namespace game

namespace game::x::store {

int now(db::Connection&, int who); // the absolute week, 0 without a career

// ---- accounts

struct Account {
    int64_t id = 0;
    std::string kind; // "fan", "news", "artist" of the charts, or "wartist" of another country
    int64_t ref = 0;  // the artist's id
    std::string handle, name;
    int64_t followers = 0;
    bool verified = false, following = false;
    std::string persona; // of a fan: "stan", "critic", ...
};
std::optional<Account> account(db::Connection&, int who, int64_t id);
bool toggleFollow(db::Connection&, int who, int64_t account); // whether the player follows it now
int followingCount(db::Connection&, int who);
std::vector<Account> suggestions(db::Connection&, int who, size_t limit = 8);

// ---- posts

// A post of the player is one of the posting engine's; a like of it is kept as "own", one of the world's as "x".
struct Item {
    bool own = false;
    int64_t id = 0, account = 0;
    std::string text, kind;
    int abs = 0;
    int64_t likes = 0, replies = 0, retweets = 0, views = 0;
    bool liked = false;
};
// So many of the player's and of the others', or of those whom the player follows; newest first.
std::vector<Item> timeline(db::Connection&, int who, int limit = 30, bool followed = false);
// A profile's tab: "tweets", "replies", "media" or "likes". Without an account it is the player's.
std::vector<Item> profileTweets(db::Connection&, int who, std::optional<int64_t> account, std::string_view tab,
                                const std::function<bool(int64_t post)>& hasPicture = {});
bool toggleLike(db::Connection&, int who, const Item&); // whether the player likes it now

std::map<std::string, int64_t> knownArtists(db::Connection&, int who); // of the address book, by squashed name
model::Known known(db::Connection&, int who);
// The player's post, with what its mentions, songs and topics are worth. Refuses with "EMPTY" or "TOO LONG", too.
struct Posted : Outcome {
    int64_t id = 0;
};
Posted post(db::Connection&, int who, std::string_view kind, const std::string& text, Random&);

struct Tweet { // of somebody else
    int64_t account = 0;
    std::string text;
    int abs = 0;
    int64_t likes = 0, retweets = 0, replies = 0, views = 0;
    int64_t replyTo = 0; // a post of the player
    std::string kind = "post";
    int64_t ref = 0; // what it speaks of
};
void tweet(db::Connection&, int who, const Tweet&);
std::optional<int64_t> fan(db::Connection&, int who, int abs); // somebody else each week
int64_t newsDesk(db::Connection&, int who, const std::string& handle, const std::string& name); // made when missing

// ---- what people talk about

struct Trend {
    std::string topic;
    int64_t posts = 0; // of the last half year
};
std::vector<Trend> trends(db::Connection&, int who);
std::vector<std::string> topics(db::Connection&, int who); // the same, uncounted: for every week

struct Found {
    std::vector<Account> accounts;
    std::vector<Item> tweets;
};
Found search(db::Connection&, int who, const std::string& query); // "%" and "_" stand for any letters

// ---- notices

struct Notice {
    int64_t id = 0;
    std::string kind; // "reply", "like" or "mention"
    int64_t account = 0, ref = 0;
    std::string text;
    bool read = false;
};
std::vector<Notice> notices(db::Connection&, int who, int limit = 40); // newest first
int unread(db::Connection&, int who);
void markRead(db::Connection&, int who);

// ---- messages

inline constexpr size_t DM_MAX = 500; // characters
inline constexpr int DM_WEEK = 20;    // messages of the player

struct Conversation {
    int64_t account = 0;
    std::string text; // the newest message
    int abs = 0;
    int64_t unread = 0;
};
struct Message {
    bool fromPlayer = false;
    std::string text;
};
int unreadDms(db::Connection&, int who);
std::vector<Conversation> conversations(db::Connection&, int who);
std::vector<Message> thread(db::Connection&, int who, int64_t account); // oldest first
// Refuses with "EMPTY", "TOO LONG", "NO ACCOUNT" or "LIMIT", and the dead.
Outcome sendDm(db::Connection&, int who, int64_t account, std::string_view text);
void markDmsRead(db::Connection&, int who, int64_t account);

} // namespace game::x::store
