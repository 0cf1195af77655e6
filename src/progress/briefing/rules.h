// What HOME and THIS WEEK tell, the weightiest first, and where it is dealt with.
#pragma once

#include "career/waiting.h"

#include <cstddef>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace game::briefing::rules {

inline constexpr double GOAL_NEAR = 0.9; // part of what a goal asks for

struct Challenge {
    std::string text;
    double progress = 0; // 0 to 1
    int number = 0;      // weeks left, or days in a row
};

// Where a career stands that hasn't been on the charts yet.
struct Beginning {
    bool songs = false, released = false; // there are some
    std::string waiting;                  // a finished single that nobody can hear yet
    std::string newest;                   // the last song released
    int quietWeeks = 0;                   // since then
    double rating = 0;                    // of the best of the newest songs
    bool canHire = false;                 // help that makes the next one clearly better, the same way
    bool canPromote = false;              // that song, for a part of the cash
    bool canEquip = false;                // the studio, the same way
    int singles = 0;                      // released ones that stand on no album
    std::string album;                    // one in preparation
    bool canTour = false;                 // the radio stations, before the internet
    bool posted = true;                   // lately, once there is a network
    bool poor = false, broke = false;     // and without a job; whoever is broke can't put out a song
    bool practised = false;               // this week or the last
    double best = 0, entry = 0;           // streams last week: of the best song, and of the last one on the Hot 100
    double plays = 0, levelAt = 0;        // streams last week of all songs, and what the next fame level asks
    int nextLevel = 1;
    bool settled = false; // for more than a year, which also has a life beside the songs
};
inline constexpr const char* NEXT = "NEXT"; // key of the one step that such a career is told

struct Fame {
    int level = 0;
    double from = 0, plays = 0; // what it asks, and last week's
};

struct Notice { // of this week
    std::string text;
    week::Weight weight = week::Weight::ROUTINE;
    std::string scene; // where it leads, if anywhere
};
inline constexpr const char* NOTICE = "NOTICE"; // key of them all

struct BriefingFacts {
    int week = 0, year = 0;
    int scandals = 0; // without an answer
    bool bandEvent = false;
    std::vector<week::Decision> waiting;
    std::vector<Notice> notices; // newest first
    std::optional<double> stress;
    std::string red; // when the bank sells the things of somebody in the red
    double loanBalance = 0, loanLimit = 0;
    bool taxWeek = false;                        // the end of the year brings taxes
    int syncCount = 0;                           // licensing offers
    bool syncPays = true;                        // more than pocket money
    std::optional<int> syncWeeksLeft, tourOffer; // weeks left
    double beefHeat = 0;
    std::string beefWith;
    std::optional<Challenge> challenge, daily; // while they are open
    bool storyOpen = false;
    std::string world; // the newest success abroad
    int staleDemos = 0;
    int labelWeeks = 0; // left of the contract
    double goalRatio = 0;
    std::string goalTitle;
    std::string openGoal, openGoalPlace; // one of those that are further away, and a scene
    std::string openRecord;              // the world record that is nearest, once few goals are left
    double recordRatio = 0;
    std::optional<Beginning> beginning; // until the first place on the charts
    // From then on: since the last release, and a finished single or album that nobody can hear yet.
    int quietWeeks = 0;
    std::string finished, finishedPlace = "unreleased";
    std::optional<Fame> fame; // a level that was lost again

    int month() const { return (year * 48 + week - 1) / 4; } // of all times
};

struct BriefingItem {
    std::string key;
    week::Weight weight = week::Weight::ROUTINE;
    int priority = 0; // among those of its weight
    std::string dest; // a scene, if it leads anywhere
    std::string line; // in the player's language
    int64_t id = 0;   // handed to the scene

    bool isNotice() const { return key == NOTICE; }
};
std::vector<BriefingItem> items(const BriefingFacts&, size_t most);

// HOME has room for so many lines, the first of which may take two. `fits`: it can be read to its end on one.
void arrange(std::vector<BriefingItem>&, size_t room, const std::function<bool(const BriefingItem&)>& fits);

} // namespace game::briefing::rules
