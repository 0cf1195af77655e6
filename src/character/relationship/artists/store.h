// Ties with artists of the address book beyond the music: friendship, romance and mentoring.
#pragma once

#include "character/relationship/rules.h"
#include "core/outcome.h"

namespace game::db {
class Connection;
}

namespace game::relationship::artists {

inline constexpr int HOOKUP_MIN_RELATIONSHIP = 60, ASK_OUT_MIN_RELATIONSHIP = 70, MENTOR_MIN_RELATIONSHIP = 80;
inline constexpr int ASK_OUT_ENERGY = 10, DATE_ENERGY = 10, BREAKUP_ENERGY = 10, MENTOR_ENERGY = 20;
inline constexpr int MAX_MENTEES = 3, MENTOR_LEVEL_WEEKS = 12, MENTOR_MAX_LEVEL = 5;

std::string nextUnlock(int relationship, bool onlyMentoring); // of a group, or before the player is of age
std::string_view stageLabel(std::string_view stage);          // of a romance
int64_t askOutCost(int64_t price);
int64_t dateCost(int64_t price);

struct Artist {
    int64_t id = 0, price = 0;
    std::string name;
    int relationship = 0;
    bool romance = false, mentor = false, graduated = false;
    std::string stage;
    int affinity = 0, lastAbs = 0, dateCd = 0, giftCd = 0, mentorSince = 0, mentorLevel = 0;
    bool celebrity() const { return rules::isCelebrityArtist(price); }
    std::string_view stageLabel() const;

    int64_t weekly = 0, giftCost = 0;
    int collabs = 0;
    bool group = false; // several people, who can't be dated
};
bool isGroup(db::Connection&, int who, int64_t artist);
inline const Outcome GROUP = refuse("You can't date a whole group.");
struct ArtistTiesView {
    int now = 0, tier = rules::NO_FAME;
    int64_t cash = 0, energy = 0;
    std::vector<Artist> artists; // closest first
    int mentees = 0;
};
std::optional<ArtistTiesView> view(db::Connection&, int who);

Outcome askOut(db::Connection&, int who, int64_t artist);
Outcome act(db::Connection&, int who, int64_t artist, std::string_view what); // date, gift, mentor, release
Outcome breakUp(db::Connection&, int who, int64_t artist);

// ---- the week's part

struct TieEvent {
    std::string text;
    std::string headline = {}; // for the news as well
    bool over = false;         // a romance has ended
};
std::vector<TieEvent> tick(db::Connection&, int who, int abs);
std::vector<TieEvent> drama(db::Connection&, int who, int abs);
double weeklyPopularity(std::string_view stage); // from a celebrity

} // namespace game::relationship::artists
