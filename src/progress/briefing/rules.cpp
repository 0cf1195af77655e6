#include "progress/briefing/rules.h"

#include "progress/briefing/strings.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace game::briefing::rules {

std::vector<BriefingItem> items(const BriefingFacts& facts, size_t most) {
    constexpr int STRESS_WARNING = 80, BEEF_WARNING = 50, LABEL_WARNING = 4, TAX_WARNING = 4, YEAR_WEEKS = 48;
    std::vector<BriefingItem> items;
    auto add = [&](const char* key, int priority, const std::string& dest, std::string line, int64_t id = 0) {
        items.push_back({key, priority, dest, std::move(line), id});
    };
    auto percent = [](double part) { return std::floor(part * 100); };

    if (!facts.red.empty()) add("DEBT", 110, "bank", facts.red);
    if (facts.scandals > 0) add("SCANDAL", 100, "wellbeing", strings::SCANDAL);
    for (const week::Decision& each : facts.waiting) add("WAITING", each.priority, each.scene, each.line, each.id);
    if (facts.bandEvent) add("BAND_EVENT", 88, "band_event", strings::BAND_EVENT);
    if (facts.stress >= STRESS_WARNING) add("BURNOUT", 90, "wellbeing", strings::BURNOUT(std::floor(facts.stress)));
    if (facts.loanLimit > 0 && facts.loanBalance > 1.5 * facts.loanLimit) add("DEBT", 85, "bank", strings::DEBT);
    if (facts.tourOffer)
        add("TOUR_OFFER", *facts.tourOffer <= 2 ? 80 : 55, "tours1", strings::TOUR_OFFER(*facts.tourOffer));
    if (facts.storyOpen) add("STORY", 78, "story", strings::STORY);
    if (facts.syncCount > 0)
        add("SYNC_OFFER", facts.syncWeeksLeft.value_or(9) <= 1 ? 75 : 50, "offers",
            strings::SYNC_OFFER(facts.syncCount));
    if (facts.beefHeat >= BEEF_WARNING) add("BEEF", 70, "rivals", strings::BEEF(std::floor(facts.beefHeat)));
    if (facts.labelWeeks > 0 && facts.labelWeeks <= LABEL_WARNING)
        add("LABEL", 65, "labelcontract", strings::LABEL(facts.labelWeeks));
    if (int left = YEAR_WEEKS - facts.week; left <= TAX_WARNING)
        add("TAX", 60, "bank", left > 0 ? strings::TAX(left) : strings::TAX_NOW);
    if (facts.staleDemos > 0) add("STALE", 35, "unreleased", strings::STALE(facts.staleDemos));
    if (!facts.world.empty()) add("WORLD", 45, "world_map", strings::WORLD(facts.world));
    if (const auto& weekly = facts.challenge; weekly && weekly->progress < 1)
        add("CHALLENGE", 30, "goals",
            strings::CHALLENGE(i18n::tr(weekly->text), percent(weekly->progress), std::max(1, weekly->number)));
    if (const auto& daily = facts.daily; daily && daily->progress < 1)
        add("DAILY_CHALLENGE", 45, "goals",
            strings::DAILY_CHALLENGE(i18n::tr(daily->text), percent(daily->progress), daily->number));
    if (!facts.goalTitle.empty() && facts.goalRatio >= GOAL_NEAR && facts.goalRatio < 1)
        add("GOAL", 40, "goals", strings::GOAL(i18n::tr(facts.goalTitle), percent(facts.goalRatio)));

    std::ranges::stable_sort(items, {},
                             [](const BriefingItem& item) { return std::tuple(-item.priority, item.key); });
    if (items.size() > most) items.resize(most);
    return items;
}

} // namespace game::briefing::rules
