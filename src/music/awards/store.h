// The award season as the save holds it: contenders, nominations and winners, campaigns, and all that screens show.
#pragma once

#include "core/outcome.h"
#include "music/awards/model.h"
#include "music/awards/schema.h"

namespace game::db {
class Connection;
}

namespace game::awards::store {

using model::AwardCategory;
using model::Ceremony;

struct EditionRef {
    int year = 0, ceremony = 0;
};

// ---- the season's steps

struct Contenders {
    std::vector<model::AwardEntry> entries;
    model::AwardContext context;
};
Contenders entries(db::Connection&, int who, const Ceremony&, int year);

struct NightResult {
    int wins = 0, nominations = 0; // the player's
    int popularity = 0;
    double fans = 0;                     // the part by which they have grown
    std::map<std::string, int> byArtist; // trophies
    std::map<std::string, std::string> names;
    const AwardCategory* firstWin = nullptr; // the player's
};
// Once for each edition: false and nothing where it has happened already.
bool nominate(db::Connection&, int who, const Ceremony&, int year, int abs);
std::optional<NightResult> decide(db::Connection&, int who, const Ceremony&, int year, int abs);

void weekly(db::Connection&, int who, int abs); // whatever is due, or overdue

// ---- campaigns

int campaign(db::Connection&, int who, const Ceremony&, int year); // its level, 0 without one

struct CampaignOption {
    int level = 0;
    int64_t cost = 0;
    int energy = 0;
    double buzz = 0;
    bool blocked = false;
};
struct CampaignOptions {
    bool open = false;
    int booked = 0;
    std::vector<CampaignOption> options;
};
CampaignOptions campaignOptions(db::Connection&, int who, const Ceremony&, int year, int abs);
Outcome bookCampaign(db::Connection&, int who, int ceremony, int year, int level, int abs);

// ---- what screens show

enum class State { NONE, NOMINATED, DECIDED, SHOWN };

struct EditionCategory {
    const AwardCategory* category = nullptr;
    std::vector<model::Nominee> nominees; // the favourite first
    bool mine = false;                    // the player is among them
};
struct EditionView {
    const Ceremony* ceremony = nullptr;
    int year = 0;
    State state = State::NONE;
    std::vector<EditionCategory> categories; // the player's first
    bool decided() const { return state >= State::DECIDED; }
};
std::optional<EditionView> edition(db::Connection&, int who, int year, int ceremony);

// The next edition of a ceremony.
struct CalendarRow {
    const Ceremony* ceremony = nullptr;
    int year = 0;
    State state = State::NONE;
    model::CeremonyDates dates;
    int weeksToNight = 0, weeksToNominations = 0;
    int mine = 0, wins = 0;      // the player's nominations and trophies there
    std::optional<int> lastHeld; // edition
    bool voting = false;
    int campaign = 0;
};
std::vector<CalendarRow> calendar(db::Connection&, int who, int abs); // by their nights

// What an absolute week has brought: a ceremony, or nominations of the player.
std::optional<EditionRef> pendingShow(db::Connection&, int who, int abs);
std::optional<EditionRef> pendingNominations(db::Connection&, int who, int abs);
void markShown(db::Connection&, int who, int year, int ceremony);

struct AwardTally {
    int wins = 0, nominations = 0;
};
AwardTally tally(db::Connection&, int who); // of all nights so far

struct TrophyItem {
    int year = 0; // 0: not known
    std::string title;
    const AwardCategory* category = nullptr; // of a ceremony
};
struct TrophyShelf {
    std::string key, name;
    engine::Color color;
    std::vector<TrophyItem> items; // newest first
};
std::vector<TrophyShelf> trophies(db::Connection&, int who);
size_t trophyCount(db::Connection&, int who); // on all shelves

struct ArtistWin {
    int year = 0;
    const Ceremony* ceremony = nullptr;
    const AwardCategory* category = nullptr;
    std::string title;
};
std::vector<ArtistWin> artistWins(db::Connection&, int who, int64_t artist); // of the scene; newest first

} // namespace game::awards::store
