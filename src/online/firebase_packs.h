// Artists that players share in packs, and the board of the best retired careers. Everybody reads them: for that
// the game has an account without a name, which it makes by itself. What is sent needs one of Rizidi.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::firebase_packs {

struct PackArtist {
    std::string nick;
    int64_t price = 0;
};
struct PackRecord {
    std::string id, name, author;
    std::vector<PackArtist> artists;
    std::string problem; // why nothing of it can be added, "" for a good one
};
struct LeaderboardRecord {
    std::string uid, name, tier;
    double score = 0;
    int year = 0, week = 0;
};

// An error is "" when it went well, and "signin-needed" where nobody has signed in to Rizidi.
//
// The newest packs first. `more` adds the next page to those that were listed; `further`: there may be another.
void listPublic(bool more,
                std::function<void(const std::string& error, const std::vector<PackRecord>&, bool further)> done);
PackRecord listed(const std::string& id); // as last listed
void submit(const std::string& name, const std::string& author, const std::vector<PackArtist>& artists,
            std::function<void(const std::string& error, const std::string& id)> done);

std::string cleanName(const std::string& name);
using Written = std::function<void(const std::string& error, bool written)>;
void submitCareer(const std::string& name, double score, const std::string& tier, int year, int week, Written done);
// The best first; `own`: the account that is signed in.
void listLeaderboard(
    std::function<void(const std::string& error, const std::vector<LeaderboardRecord>&, const std::string& own)>
        done);

} // namespace game::firebase_packs
