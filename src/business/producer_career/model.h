// How a producer works: how fast, how well, and what it earns.
#pragma once

#include "business/producer_career/catalog.h"

#include <optional>
#include <string>
#include <vector>

namespace game {
class Random;
}

namespace game::producer_career::model {

using sidecareer::CareerRank;
CareerRank rank(int xp);
const catalog::Path& path(std::string_view id);
const catalog::Job* job(int id); // nullptr for none
const catalog::Gear& gear(int tier);

struct StaffMember {
    int id = 0;
    std::string name, role;
    int skill = 0, loyalty = 0;
    int64_t pay = 0;
    std::string status = "ready"; // or "left"
};

struct CareerRecord {
    bool active = false;
    int xp = 0, productions = 0, missed = 0;
    int64_t debt = 0;
    int heat = 0;        // 0 to 100
    bool booked = false; // this week
    std::string path = "beatmaker";
    bool deal = false; // of publishing
    int studioTier = 0;
    std::string ending; // why it is over for good
    int weeksActive = 0, reputation = 0;
    std::string lastEvent;
    int pathChangeXp = 0;
    int weeks = 0;      // of royalties
    int bookedAbs = -1; // the week of the last booking

    bool running() const { return active && ending.empty(); }
};

struct CatalogEntry {
    int id = 0;
    std::string name, artist, genre, type;
    double quality = 0;
    int64_t fee = 0;
    bool boost = false; // the player kept the publishing
    int weeksOut = 0;
};

int staffCapacity(int xp, std::string_view path);
// `prod` is the player's skill; who has left the staff doesn't count.
double jobSpeed(const catalog::Job&, double prod, const std::vector<StaffMember>&, int tier, std::string_view path);
constexpr double jobWork(const catalog::Job& job) { return 60.0 * job.deadline; }
constexpr double jobExpectation(const catalog::Job& job) { return 3 + job.difficulty * 0.35; }
double jobQuality(const catalog::Job&, double prod, const std::vector<StaffMember>&, int tier,
                  std::string_view path, double roll);

struct Satisfaction {
    double fee = 1;
    int reputation = 0;
    std::string_view message;
};
Satisfaction satisfaction(const catalog::Job&, double quality, int delivered); // so many before it

int64_t royalty(const CatalogEntry&, const CareerRecord&); // a week
int64_t weeklyUpkeep(const CareerRecord&);
int64_t payroll(const std::vector<StaffMember>&, std::string_view path);
int64_t publicistCost(int64_t bill);

} // namespace game::producer_career::model
