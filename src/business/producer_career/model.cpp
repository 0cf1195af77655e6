#include "business/producer_career/model.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::producer_career::model {

using namespace catalog;

CareerRank rank(int xp) { return sidecareer::rankOf(RANKS, xp); }

const Path& path(std::string_view id) { return sidecareer::pathOf(PATHS, id); }

const Job* job(int id) {
    auto found = std::ranges::find(JOBS, id, &Job::id);
    return found == JOBS.end() ? nullptr : &*found;
}

const Gear& gear(int tier) { return GEAR[tier >= 0 && tier < int(GEAR.size()) ? size_t(tier) : 0]; }

int staffCapacity(int xp, std::string_view path) {
    bool seat = path == "executive" && xp >= model::path(path).minXp;
    return std::min(4, 1 + xp / 300) + seat;
}

static double skills(const std::vector<StaffMember>& staff, std::string_view role, bool count = false) {
    double sum = 0;
    for (const StaffMember& member : staff)
        if (member.status == "ready" && member.role == role) sum += count ? 1 : member.skill;
    return sum;
}

double jobSpeed(const Job& job, double prod, const std::vector<StaffMember>& staff, int tier,
                std::string_view path) {
    double speed = 50 + prod * 5 + gear(tier).speed + 8 * skills(staff, "Engineer", true);
    if (path == "beatmaker" && job.type != "TOPLINE") speed += 15;
    return std::clamp(speed, 25.0, 160.0);
}

double jobQuality(const Job& job, double prod, const std::vector<StaffMember>& staff, int tier,
                  std::string_view path, double roll) {
    double quality =
        3.2 + prod * 0.32 + gear(tier).quality + 0.07 * skills(staff, "Mixer") + 0.04 * skills(staff, "Vocal");
    if (path == "songwriter" && job.type == "TOPLINE") quality += 0.5;
    if (path == "beatmaker" && job.type != "TOPLINE") quality += 0.3;
    if (path == "sound_designer") quality += gear(tier).quality / 2;
    return std::clamp(quality + roll * 2 - 1, 1.0, 10.0);
}

Satisfaction satisfaction(const Job& job, double quality, int delivered) {
    // Whoever is good hears it every few weeks.
    constexpr std::array<std::string_view, 5> LOVED{
        "The client loves it. Word travels.", "The client has played it to everybody in the corridor.",
        "The client asked for nothing but a second copy.", "The client sat in the car until it was over.",
        "The client's mother has called to say thank you."};
    double ratio = quality / jobExpectation(job);
    if (ratio >= 1.02) return {1, 6, LOVED[size_t(std::max(0, delivered)) % LOVED.size()]};
    if (ratio >= 0.9) return {1, 3, "The client accepts the work."};
    if (ratio >= 0.75) return {0.8, 0, "The client asks for a discount on the next one."};
    return {0.6, -4, "The client is unimpressed. Reputation takes the hit."};
}

int64_t royalty(const CatalogEntry& entry, const CareerRecord& career) {
    double royalty = 110 * std::pow(0.5, entry.weeksOut / 12) * (entry.boost ? 2 : 1);
    if (career.path == "songwriter") royalty *= 1.15;
    if (career.deal) royalty *= 1.5;
    return int64_t(std::floor(royalty * entry.quality));
}

int64_t weeklyUpkeep(const CareerRecord& career) {
    double upkeep = gear(career.studioTier).upkeep;
    if (career.path == "executive") upkeep = std::floor(upkeep * 1.2);
    return int64_t(upkeep) + (career.deal ? DEAL_UPKEEP : 0);
}

int64_t payroll(const std::vector<StaffMember>& staff, std::string_view path) {
    int64_t sum = 0;
    for (const StaffMember& member : staff)
        if (member.status == "ready") sum += std::max<int64_t>(0, member.pay);
    return path == "executive" ? int64_t(std::floor(double(sum) * 0.85)) : sum;
}

int64_t publicistCost(int64_t bill) { return std::max<int64_t>(500, bill / 4); }

} // namespace game::producer_career::model
