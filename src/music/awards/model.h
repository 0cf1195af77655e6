// When the ceremonies are held and what they look at, how voters weigh it, and whom the envelope names.
#pragma once

#include "core/time/calendar.h"
#include "music/awards/catalog.h"

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace game::awards::model {

using catalog::AwardCategory;
using catalog::Ceremony;
using catalog::Kind;
using catalog::Vote;

// ---- the calendar; weeks are absolute

inline constexpr int WEEKS = time::calendar::WEEKS_IN_YEAR;

struct CeremonyDates {
    int startAbs = 0, endAbs = 0; // works that came out from here to here compete
    int nominationAbs = 0, ceremonyAbs = 0;
};
CeremonyDates dates(const Ceremony&, int year);
bool held(const Ceremony&, int year);
bool votingOpen(const Ceremony&, int year, int abs); // voters can be courted then

enum class Phase { NOMINATIONS, CEREMONY };
struct Due {
    int year = 0; // of the edition
    Phase phase = Phase::NOMINATIONS;
};
std::optional<Due> due(const Ceremony&, int abs);

// ---- contenders

inline const std::string PLAYER = "p"; // artists of the scene are "n" and their id

struct AwardEntry {
    Kind kind = Kind::SONG;
    int64_t ref = 0; // of the work, the tour or, for all else, the artist; 0 is the player
    bool npc = false;
    std::string artist, artistName, title;
    std::string genre;
    std::optional<int> releaseAbs; // of works
    std::optional<int> windowYear; // of tours and social media: the edition they compete in
    int peak = 0, weeks = 0;       // on the charts
    double streams = 0, sales = 0, views = 0, tickets = 0, followers = 0;
    double craft = 0;
    std::optional<double> concept_; // of videos
    double buzz = 0;
    bool collab = false;
};

struct ScoreParts {
    double chart = 0, audience = 0, craft = 0, buzz = 0; // 0 to 1
};

struct Nominee : AwardEntry {
    ScoreParts parts;
    double score = 0, weight = 0, odds = 0;
    int rank = 0; // 1 is the favourite
    bool won = false;
};

struct AwardContext {
    int who = 1, year = 0;
    std::unordered_map<std::string, int> artistFirst; // first release, where it is known
    double playerFactor = 1;
    double campaign = 0;             // on the player's buzz
    std::map<std::string, int> wins; // by artist, earlier in the same night
};

inline constexpr size_t NOMINEES = 5, MIN_FIELD = 3;
inline constexpr double PLAYER_EDGE = 1.06;
inline constexpr double FATIGUE = 0.55; // of an artist's chance, with every trophy of the same night
inline constexpr int WIN_POPULARITY = 4, GENERAL_POPULARITY = 8, NOMINATION_POPULARITY = 1;
inline constexpr int BUMP_WEEKS = 4; // on playlists, for what has won
inline constexpr double BUMP_MULT = 1.25;
inline constexpr std::array<double, 3> CAMPAIGN_BUZZ{0.12, 0.25, 0.4};

double playerFactor(double bars);

// Whoever may be nominated: works, or artists by all their works.
std::vector<Nominee> field(const Ceremony&, const AwardCategory&, const std::vector<AwardEntry>&,
                           const AwardContext&);
ScoreParts weightsFor(const Ceremony&, const AwardCategory&);
double combine(const ScoreParts&, const ScoreParts& weights, bool npc, const AwardContext&);
void score(std::vector<Nominee>& field, const Ceremony&, const AwardCategory&, const AwardContext&);
std::vector<Nominee> nominate(std::vector<Nominee> field, size_t most = NOMINEES); // one for each artist
void odds(std::vector<Nominee>&, Vote, const std::map<std::string, int>& wins = {});

// Empty when too little competes for the category to be held.
std::vector<Nominee> shortlist(const Ceremony&, const AwardCategory&, const std::vector<AwardEntry>&,
                               const AwardContext&);

// ---- the night

int64_t seed(int who, int year, int ceremony, int category);
size_t draw(const std::vector<Nominee>&, int64_t seed);

// Names the winner; the same edition names the same one every time. Later categories of the night remember it.
size_t decideNight(std::vector<Nominee>&, const Ceremony&, const AwardCategory&, AwardContext&);

struct WinEffect {
    int popularity = 0;
    double fans = 0; // the part by which they grow
};
WinEffect winEffect(const Ceremony&, const AwardCategory&);
inline constexpr int MOST_POPULARITY = 20; // of one night
inline constexpr double MOST_GROWTH = 1.1;

} // namespace game::awards::model
