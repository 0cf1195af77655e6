// Side jobs: work outside music, one at a time, for a fixed pay and energy a week. The week's summary applies them.
#pragma once

#include "week/studio/strings.h"

#include <array>
#include <cstdint>
#include <span>
#include <string>

namespace game::db {
class Connection;
}

namespace game::studio::jobs {

enum class Category { EVERYDAY, ROAD, MUSIC, CREATOR, STREET };

struct JobCategory {
    const char *key, *label;
    double red, green, blue;
};
inline constexpr std::array<JobCategory, 5> CATEGORIES = {{{"everyday", "Everyday", 0.3, 0.75, 0.45},
                                                           {"road", "On the road", 0.98, 0.62, 0.22},
                                                           {"music", "Music industry", 0.72, 0.36, 0.98},
                                                           {"creator", "Creator", 0.95, 0.4, 0.55},
                                                           {"street", "Street", 0.92, 0.32, 0.32}}};

// What a job asks of the character.
struct JobFacts {
    int jail = 0;
    double popularity = 0, prod = 0, lyrics = 0, voice = 0;
    int64_t subs = 0, instagramFollowers = 0;
    int vehicles = 0; // owned
};
JobFacts facts(db::Connection& db, int who);

struct JobNeeds {
    bool vehicle = false;
    double popularity = 0;
    double JobFacts::*skill = nullptr;
    double skillLeast = 0;
    const char* skillLabel = "";
    int64_t JobFacts::*followers = nullptr;
    int64_t followersLeast = 0;
    const char* followersLabel = "";
    bool online = false; // the internet
};

struct SideJob {
    strings::Text title;
    int pay, energy; // a week
    int weeks;
    Category category;
    const char *icon, *description;
    JobNeeds needs = {};
};
std::span<const SideJob> list(); // a job's id is its place, from 1
const SideJob* find(int id);     // nullptr for training, tours and none
inline constexpr int ACTOR = 16; // by its name also a career of its own, which asks for more than a shift

std::string name(const SideJob& job);
std::string check(int id, const JobFacts& facts); // why the character can't take it, or ""
std::string needsText(int id);

// Begins the job in place of the running one; answers why not, or "". Pay and energy come with the weeks.
std::string take(db::Connection& db, int who, int id);

} // namespace game::studio::jobs
