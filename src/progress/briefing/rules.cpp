#include "progress/briefing/rules.h"

#include "core/functions.h"
#include "progress/briefing/strings.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace game::briefing::rules {

// One step at a time: a song, its release, and then what brings it nearer to the charts.
static BriefingItem nextStep(const Beginning& career) {
    constexpr int FIRST = URGENT, LATER = 42, QUIET = 4, ALBUM = 6;
    if (!career.songs) return {NEXT, FIRST, "newsong", strings::FIRST_SONG};
    if (!career.released && !career.waiting.empty())
        return {NEXT, FIRST, "unreleased", strings::FIRST_RELEASE(career.waiting)};
    if (career.quietWeeks >= QUIET && !career.waiting.empty())
        return {NEXT, LATER, "unreleased", strings::RELEASE(career.quietWeeks, career.waiting)};
    if (career.quietWeeks >= QUIET) return {NEXT, LATER, "newsong", strings::WRITE(career.quietWeeks)};
    if (!career.album.empty()) return {NEXT, LATER, "unr_albums", strings::FINISH(career.album)};
    if (career.singles >= ALBUM) return {NEXT, LATER, "newalbum", strings::ALBUM(career.singles)};
    if (career.poor) return {NEXT, LATER, "job", strings::WORK};
    if (career.canEquip) return {NEXT, LATER, "studio2", strings::EQUIP};
    if (career.canPromote) return {NEXT, LATER, "promo", strings::PROMOTE(career.newest)};
    if (career.canTour) return {NEXT, LATER, "radio", strings::RADIO};
    if (!career.posted) return {NEXT, LATER, "socialmedia", strings::POST};
    if (!career.practised) return {NEXT, LATER, "skills2", strings::PRACTISE};
    return {NEXT, LATER, "billboard",
            strings::CHARTS(functions::short_yt(career.entry), functions::short_yt(career.best))};
}

std::vector<BriefingItem> items(const BriefingFacts& facts, size_t most) {
    constexpr double STRESS_WARNING = 80, BEEF_WARNING = 50;
    constexpr int LABEL_WARNING = 4, TAX_WARNING = 4, YEAR_WEEKS = 48;

    std::vector<BriefingItem> items;
    auto add = [&](const char* key, int priority, const std::string& dest, std::string line) {
        items.push_back({key, priority, dest, std::move(line)});
    };
    auto percent = [](double part) { return std::floor(part * 100); };

    if (!facts.red.empty()) add("DEBT", 110, "bank", facts.red);
    if (facts.scandals > 0) add("SCANDAL", 100, "wellbeing", strings::SCANDAL);
    if (facts.bandEvent) add("BAND_EVENT", 88, "band_event", strings::BAND_EVENT);
    if (facts.stress && *facts.stress >= STRESS_WARNING)
        add("BURNOUT", 90, "wellbeing", strings::BURNOUT(std::round(*facts.stress)));
    if (facts.loanLimit > 0 && facts.loanBalance > 1.5 * facts.loanLimit) add("DEBT", 85, "bank", strings::DEBT);
    if (facts.tourOffer)
        add("TOUR_OFFER", *facts.tourOffer <= 2 ? 80 : 55, "tours1", strings::TOUR_OFFER(*facts.tourOffer));
    for (const week::Decision& decision : facts.waiting) add("WAITING", 77, decision.scene, decision.line);
    if (facts.storyOpen) add("STORY", 78, "story", strings::STORY);
    if (facts.syncCount > 0)
        add("SYNC_OFFER", facts.syncWeeksLeft.value_or(9) <= 1 ? 75 : 50, "offers",
            strings::SYNC_OFFER(facts.syncCount));
    if (facts.beefHeat >= BEEF_WARNING) add("BEEF", 70, "rivals", strings::BEEF(std::round(facts.beefHeat)));
    if (facts.labelWeeks > 0 && facts.labelWeeks <= LABEL_WARNING)
        add("LABEL", 65, "labelcontract", strings::LABEL(facts.labelWeeks));
    if (int left = YEAR_WEEKS - facts.week; facts.taxWeek && left <= TAX_WARNING)
        add("TAX", 60, "bank", left > 0 ? strings::TAX(left) : strings::TAX_NOW);
    if (facts.staleDemos > 0) add("STALE", 35, "unreleased", strings::STALE(facts.staleDemos));
    if (!facts.world.empty()) add("WORLD", 45, "world_map", strings::WORLD(facts.world));
    if (facts.challenge && facts.challenge->progress < 1)
        add("CHALLENGE", 30, "goals",
            facts.challenge->number > 0
                ? strings::CHALLENGE(i18n::tr(facts.challenge->text), percent(facts.challenge->progress),
                                     facts.challenge->number)
                : strings::CHALLENGE_ENDS(i18n::tr(facts.challenge->text), percent(facts.challenge->progress)));
    if (facts.daily && facts.daily->progress < 1)
        add("DAILY_CHALLENGE", 45, "goals",
            strings::DAILY_CHALLENGE(i18n::tr(facts.daily->text), percent(facts.daily->progress),
                                     facts.daily->number));
    if (!facts.goalTitle.empty() && facts.goalRatio >= GOAL_NEAR && facts.goalRatio < 1)
        add("GOAL", 40, "goals", strings::GOAL(i18n::tr(facts.goalTitle), percent(facts.goalRatio)));

    if (facts.beginning) items.push_back(nextStep(*facts.beginning));

    std::ranges::sort(items, {}, [](const BriefingItem& item) { return std::tuple(-item.priority, item.key); });
    if (items.size() > most) items.resize(most);
    return items;
}

} // namespace game::briefing::rules
