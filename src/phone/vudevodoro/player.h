// The player's side of the platform: the account, uploads for energy, the Pro plan, and the pay for plays.
#pragma once

#include "career/record.h"
#include "core/outcome.h"
#include "phone/vudevodoro/model.h"

namespace game::db {
class Connection;
}

namespace game::vudevodoro::player {

inline constexpr int PRO_YEAR = 2015, PRO_WEEKS = 48;
inline constexpr double PRO_PRICE = 144, PAY_PER_PLAY = 0.0025; // dollars, before the difficulty
inline constexpr int SPAM = 3;                                  // uploads in a week that cost no trust
inline constexpr double REACH = 40'000;                         // listeners at popularity 100

struct Kind {
    const char *key, *label, *note;
    int energy;
};
inline constexpr std::array<Kind, 4> KINDS{
    {{"snippet", "Snippet", "Thirty seconds of something new. Quick, cheap, keeps you visible.", 5},
     {"demo", "Demo", "A rough recording from tonight. Your skills decide how it sounds.", 10},
     {"freestyle", "Freestyle", "Over someone else's beat. Fans love them when your flow is sharp.", 15},
     {"song", "A song of yours", "A finished song from your studio. Released songs go up as official tracks.",
      10}}};

struct Song {
    int64_t id = 0;
    std::string title;
    bool released = false;
    double quality = 1.5, luck = 1.2;
    bool uploaded = false;
    double trackQuality() const { return std::clamp(quality * luck / 1.8 * 0.55, 0.1, 1.15); }
};

struct Row { // what the save keeps of the account
    int proUntil = 0;
    double trust = 1;
    int uploadsAbs = 0, uploadsWeek = 0;
    double lastPlays = 0, lastPay = 0, earned = 0, carry = 0;
    int64_t distFrom = -1;
    int yearOf = 0;
    double yearPlays = 0, yearStart = 0;
    int prevYear = 0;
    double prevPlays = 0, prevFollowers = 0;
};
Row row(db::Connection&, int who); // made when it is missing

struct PlayerAccount {
    career::Record data;
    Row row;
    std::optional<ScArtist> artist; // none before the first upload
    int abs = 0;
    bool pro = false, distributed = false, proOpen = false;
    int64_t proPrice = 0;
    double perPlay = 0;      // dollars, while Pro runs
    std::vector<Song> songs; // the newest first
    int uploadsThisWeek = 0;
};
PlayerAccount account(db::Connection&, int who);

ScArtist& ensure(ScWorld&, const career::Record&); // the player among the artists
bool viaDistribution(db::Connection&, int who);    // the platform is the career's distributor
int64_t proPrice(double level);
double payPerPlay(double level);

struct Upload {
    std::string kind; // of KINDS
    int64_t song = 0;
    std::string title;
};
Outcome upload(db::Connection&, int who, const Upload&);
Outcome buyPro(db::Connection&, int who);

double playsOf(const ScWorld&); // of the player in the latest week

void before(db::Connection&, int who, ScWorld&);
void after(db::Connection&, int who, ScWorld&, const std::vector<ScEvent>&);

} // namespace game::vudevodoro::player
