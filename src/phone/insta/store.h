// What the player reads and does on the photo network. Its world posts in the weekly run (week.cpp); the player's
// own posts are the posting engine's.
//
//     for (const store::Item& item : store::feed(db, who)) ...
//     store::like(db, who, item, true);
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::insta::store {

int now(db::Connection&, int who); // the absolute week, 0 without a career

// ---- accounts

struct Account {
    int64_t id = 0;
    std::string kind; // "fan", "creator", "news", "brand" or "artist"
    std::string handle, name, bio;
    int64_t followers = 0;
    bool following = false, followsYou = false, verified = false;

    const std::string& shown() const { return name.empty() ? handle : name; }
};
enum class Circle { FOLLOWED, SUGGESTED, PEN_PALS }; // suggested: no fans; pen pals: followed artists and fans
std::optional<Account> account(db::Connection&, int who, int64_t id);
std::vector<Account> accounts(db::Connection&, int who, Circle, int limit = -1); // most followers first
std::vector<Account> search(db::Connection&, int who,
                            const std::string& query); // "%" and "_" stand for any letters
void follow(db::Connection&, int who, int64_t account, bool on);
int followingCount(db::Connection&, int who);

// ---- posts

struct Item {
    bool own = false; // a post of the posting engine
    int64_t id = 0;
    std::string kind, caption;
    int abs = 0;
    int64_t likes = 0, comments = 0, views = 0, shares = 0;
    bool liked = false, saved = false; // by the player
    std::string extra, outcome;        // of an own one
    int tone = 0, icon = 0;            // from here on of the others
    int64_t account = 0;
    std::string handle, name;
    bool verified = false;
    std::string shows; // "photo", a "record" that is out, "gear" that is sold, or "words"

    bool reel() const { return kind == "reel"; }
};
std::vector<Item> feed(db::Connection&, int who, int limit = 40);
std::vector<Item> reels(db::Connection&, int who, int limit = 30);
std::vector<Item> explore(db::Connection&, int who, int limit = 30); // the photos that most people like
std::vector<Item> own(db::Connection&, int who, int limit = 30);     // newest first
std::vector<Item> postsOf(db::Connection&, int who, int64_t account, int limit = 30);
std::vector<Item> savedItems(db::Connection&, int who);                   // saved last, shown first
std::optional<Item> item(db::Connection&, int who, bool own, int64_t id); // as it is now

void like(db::Connection&, int who, const Item&, bool on);
void save(db::Connection&, int who, const Item&, bool on);

struct Comment {
    int64_t account = 0; // 0: the player
    std::string handle, text;
    int abs = 0;
    bool mine = false;
};
std::vector<Comment> comments(db::Connection&, int who,
                              const Item&); // oldest first; fans write when they are first read
// False for a text of blanks, and for the dead.
bool comment(db::Connection&, int who, const Item&, const std::string& text);

// ---- stories

struct Story {
    int64_t id = 0, account = 0;
    std::string handle, name;
    int abs = 0;
    std::string text;
    int tone = 0;
    bool seen = false;
};
struct StoryGroup { // of one account
    std::vector<Story> stories;
    bool seen = false; // all of them
};
std::vector<StoryGroup> stories(db::Connection&, int who); // those with something new first
void seeStory(db::Connection&, int who, int64_t story);

// ---- notices

struct Notice {
    std::string kind; // "comment", "like" or "follow"
    int64_t account = 0, ref = 0;
    std::string text, handle;
    int abs = 0;
    bool following = false; // whether the player follows the account
};
std::vector<Notice> notices(db::Connection&, int who, int limit = 50); // newest first
int unread(db::Connection&, int who);
void markRead(db::Connection&, int who);

// ---- messages

struct Conversation {
    int64_t account = 0;
    std::string handle, name;
    std::string text; // the newest message
    bool mine = false;
    int abs = 0;
    int64_t unread = 0;
};
struct Message {
    bool fromMe = false;
    std::string text;
};
int unreadDms(db::Connection&, int who); // conversations
std::vector<Conversation> inbox(db::Connection&, int who);
std::vector<Message> thread(db::Connection&, int who, int64_t account); // oldest first
void readThread(db::Connection&, int who, int64_t account);
// False for a text of blanks, and for the dead. Many answer at once.
bool send(db::Connection&, int who, int64_t account, const std::string& text);

} // namespace game::insta::store
