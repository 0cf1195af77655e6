// What the player does among the others on the platform, and the messages that artists write.
#pragma once

#include "core/outcome.h"
#include "phone/vudevodoro/model.h"

namespace game::db {
class Connection;
}

namespace game::vudevodoro::social {

inline constexpr int REPOST_WEEKS = 3, REMIX_WEEKS = 4, DM_WEEKS = 4;
inline constexpr double REPOST_SHARE = 0.35, REMIX_SHARE = 0.25;
inline constexpr int COLLAB_ENERGY = 10;
inline constexpr double FOLLOW_BACK = 0.35, SMALL = 5000; // the chance, for artists with fewer followers

// The comments that the track's screen offers.
inline constexpr std::array QUICK{"this goes crazy", "on repeat",  "the beat on this",
                                  "underrated fr",   "let's work", "need the full version",
                                  "this part >>>"};

bool isFollowing(db::Connection&, int who, int64_t artist);
bool isLiked(db::Connection&, int who, int64_t track);
bool isReposted(db::Connection&, int who, int64_t track);

// Each of them takes back what was done before.
Outcome follow(db::Connection&, int who, int64_t artist);
Outcome like(db::Connection&, int who, int64_t track);
Outcome repost(db::Connection&, int who, int64_t track);

struct Comment {
    double at = 0.5; // of the track, 0 to 1
    std::string text;
    int abs = 0;
};
Outcome comment(db::Connection&, int who, int64_t track, const std::string& text, double at);
std::vector<Comment> comments(db::Connection&, int who, int64_t track); // the player's own, by place

int openMessages(db::Connection&, int who);
Outcome answer(db::Connection&, int who, int64_t message, bool accept);

// Text of a message of that kind; `title` stands for the track it speaks of.
std::string messageText(const std::string& kind, const std::string& title);
void write(db::Connection&, int who, int abs, const std::string& kind, int64_t artist, int64_t track,
           const std::string& text); // a message to the player

void before(db::Connection&, int who, ScWorld&);
void after(db::Connection&, int who, ScWorld&, const std::vector<ScEvent>&);

} // namespace game::vudevodoro::social
