#include "progress/briefing/rules.h"

#include "character/life/model.h"
#include "core/functions.h"
#include "progress/briefing/strings.h"

#include <algorithm>
#include <cmath>
#include <tuple>
#include <utility>

namespace game::briefing::rules {

using week::Weight;

// One step at a time: a song, its release, and then what brings it nearer to the charts.
static BriefingItem nextStep(const Beginning& career, int week) {
    constexpr int QUIET = 4, ALBUM = 6;
    constexpr double SOLID = 4; // below it a song is called a demo
    auto first = [](const char* dest, std::string line) -> BriefingItem {
        return {NEXT, Weight::NEWS, 50, dest, std::move(line)};
    };
    auto later = [](const char* dest, std::string line) -> BriefingItem {
        return {NEXT, Weight::ROUTINE, 50, dest, std::move(line)};
    };
    if (!career.songs) return first("newsong", strings::FIRST_SONG);
    if (!career.released && !career.waiting.empty())
        return first("unreleased", strings::FIRST_RELEASE(career.waiting));
    if (career.broke) return later("job", strings::WORK); // records cost money first
    if (career.quietWeeks >= QUIET && !career.waiting.empty())
        return later("unreleased", strings::RELEASE(career.quietWeeks, career.waiting));
    if (career.quietWeeks >= QUIET) return later("newsong", strings::WRITE(career.quietWeeks));
    // What remains may wait for months: the most useful one has every other week, and the rest takes turns.
    std::vector<BriefingItem> steps;
    if (!career.album.empty()) steps.push_back(later("unr_albums", strings::FINISH(career.album)));
    if (career.album.empty() && career.singles >= ALBUM)
        steps.push_back(later("newalbum", strings::ALBUM(career.singles)));
    if (career.poor) steps.push_back(later("job", strings::WORK));
    if (career.rating < SOLID && career.canHire)
        steps.push_back(later("newsong", strings::HIRE(functions::fixed(career.rating, 1))));
    if (career.canEquip) steps.push_back(later("studio2", strings::EQUIP));
    if (career.canPromote) steps.push_back(later("promo", strings::PROMOTE(career.newest)));
    if (career.canTour) steps.push_back(later("radio", strings::RADIO));
    if (!career.posted) steps.push_back(later("socialmedia", strings::POST));
    if (!career.practised) steps.push_back(later("skills2", strings::PRACTISE));
    constexpr double IN_SIGHT = 0.1; // of what the chart asks: further away the next fame level is the nearer aim
    auto plays = [](double number) { return functions::short_yt(number); };
    if (career.best >= IN_SIGHT * career.entry)
        steps.push_back(later("billboard", strings::CHARTS(plays(career.entry), plays(career.best))));
    else
        steps.push_back(
            later("famerate", strings::FAME(career.nextLevel, plays(career.levelAt), plays(career.plays))));
    size_t turn = size_t(week) / 2, others = steps.size() - 1;
    return steps[week % 2 == 1 || others == 0 ? 0 : 1 + turn % others];
}

std::vector<BriefingItem> items(const BriefingFacts& facts, size_t most) {
    constexpr double STRESS_WARNING = 80, BEEF_WARNING = 30;
    constexpr int LABEL_WARNING = 4, TAX_WARNING = 4, YEAR_WEEKS = 48;

    std::vector<BriefingItem> items;
    auto add = [&](const char* key, Weight weight, int priority, const std::string& dest, std::string line) {
        items.push_back({key, weight, priority, dest, std::move(line)});
    };
    auto percent = [](double part) { return std::floor(part * 100); };

    if (!facts.red.empty()) add("DEBT", Weight::DANGER, 110, "bank", facts.red);
    if (facts.scandals > 0) add("SCANDAL", Weight::DANGER, 100, "wellbeing", strings::SCANDAL);
    if (facts.bandEvent) add("BAND_EVENT", Weight::DECISION, 88, "band_event", strings::BAND_EVENT);
    if (facts.stress && *facts.stress > life::model::PAY_FROM) {
        // Who works beside the music lives with it for years: it begins HOME every other week only, and once a
        // month while it costs little.
        constexpr double LITTLE = 70;
        bool near = *facts.stress >= STRESS_WARNING, little = *facts.stress < LITTLE;
        bool steps = !near && facts.week % (little ? 4 : 2) != 1;
        add("BURNOUT", steps ? Weight::ROUTINE : Weight::DANGER,
            !steps   ? 90
            : little ? 47
                     : 55,
            "wellbeing", (near ? strings::BURNOUT : strings::STRESS)(std::round(*facts.stress)));
    }
    if (facts.loanLimit > 0 && facts.loanBalance > 1.5 * facts.loanLimit)
        add("DEBT", Weight::DANGER, 85, "bank", strings::DEBT);
    if (facts.tourOffer) // nobody can decline it, and a star has the next one soon: only its last week is urgent
        add("TOUR_OFFER",
            *facts.tourOffer == 1   ? Weight::DECISION
            : *facts.tourOffer <= 3 ? Weight::ROUTINE
                                    : Weight::NEWS,
            *facts.tourOffer == 1 ? 80 : 55, "tours1", strings::TOUR_OFFER(*facts.tourOffer));
    std::vector<week::Decision> ideas;
    for (const week::Decision& each : facts.waiting) {
        if (each.weight == Weight::ROUTINE) {
            ideas.push_back(each);
            continue;
        }
        // What needn't be answered now begins HOME every other week only.
        bool steps = each.weight == Weight::NEWS && facts.week % 2 == 0;
        add("WAITING", steps ? Weight::ROUTINE : each.weight,
            each.weight == Weight::DANGER ? 95
            : steps                       ? 55
                                          : 77,
            each.scene, each.line);
        items.back().id = each.id;
    }
    if (facts.storyOpen) add("STORY", Weight::DECISION, 78, "story", strings::STORY);
    if (facts.syncCount > 0)
        add("SYNC_OFFER", Weight::DECISION, facts.syncWeeksLeft.value_or(9) <= 1 ? 75 : 50, "offers",
            strings::SYNC_OFFER(facts.syncCount));
    if (facts.beefHeat >= BEEF_WARNING) // it simmers for half a year: once a month is enough to begin HOME with
        add("BEEF", facts.week % 4 == 0 ? Weight::NEWS : Weight::ROUTINE, facts.week % 4 == 0 ? 70 : 35, "rivals",
            strings::BEEF(facts.beefWith, std::round(facts.beefHeat)));
    bool owed =
        std::ranges::count(facts.waiting, "labelcontract", &week::Decision::scene) > 0; // names the weeks, too
    if (facts.labelWeeks > 0 && facts.labelWeeks <= LABEL_WARNING && !owed)
        add("LABEL", Weight::NEWS, 65, "labelcontract", strings::LABEL(facts.labelWeeks));
    if (int left = YEAR_WEEKS - facts.week; facts.taxWeek && left <= TAX_WARNING)
        add("TAX", Weight::NEWS, 60, "bank", left > 0 ? strings::TAX(left) : strings::TAX_NOW);
    if (facts.staleDemos > 0 && facts.week % 4 == 0) // a song may stay there for good
        add("STALE", Weight::ROUTINE, 35, "unreleased", strings::STALE(facts.staleDemos));
    // Not beside the notice of a new one, nor beside a daily one that asks for the same.
    auto announced = [&](const std::string& challenge) {
        return (facts.daily && facts.daily->progress < 1 && facts.daily->text == challenge) ||
               std::ranges::any_of(facts.notices,
                                   [&](const Notice& each) { return each.text.ends_with(challenge); });
    };
    if (facts.challenge && facts.challenge->progress < 1 && !announced(facts.challenge->text))
        add("CHALLENGE", Weight::ROUTINE, 30, "goals",
            facts.challenge->number > 0
                ? strings::CHALLENGE(i18n::tr(facts.challenge->text), percent(facts.challenge->progress),
                                     facts.challenge->number)
                : strings::CHALLENGE_ENDS(i18n::tr(facts.challenge->text), percent(facts.challenge->progress)));
    if (facts.daily && facts.daily->progress < 1)
        add("DAILY_CHALLENGE", Weight::ROUTINE, 45, "goals",
            facts.daily->number > 1
                ? strings::DAILY_CHALLENGE(i18n::tr(facts.daily->text), percent(facts.daily->progress),
                                           facts.daily->number)
                : strings::DAILY_FIRST(i18n::tr(facts.daily->text), percent(facts.daily->progress)));
    if (!facts.world.empty()) add("WORLD", Weight::ROUTINE, 45, "world_map", strings::WORLD(facts.world));
    if (!facts.goalTitle.empty() && facts.goalRatio >= GOAL_NEAR && facts.goalRatio < 1)
        add("GOAL", Weight::ROUTINE, 40, "goals",
            strings::GOAL(i18n::tr(facts.goalTitle), percent(facts.goalRatio)));
    bool settled = facts.beginning && facts.beginning->settled;
    if (facts.beginning) {
        BriefingItem next = nextStep(*facts.beginning, facts.week);
        std::erase_if(items, [&](const BriefingItem& each) { // told once
            return each.weight == Weight::ROUTINE && each.dest == next.dest;
        });
        items.push_back(std::move(next));
        if (settled && facts.week % 2 == 0) items.back().priority = 48; // it has been said before
    }
    if (!facts.beginning || settled) { // another goal and another idea each month
        if (!facts.openRecord.empty())
            add("OPEN_GOAL", Weight::ROUTINE, 25, "achievments",
                strings::OPEN_RECORD(i18n::tr(facts.openRecord), percent(facts.recordRatio)));
        else if (!facts.openGoal.empty())
            add("OPEN_GOAL", Weight::ROUTINE, 25, facts.openGoalPlace,
                strings::OPEN_GOAL(i18n::tr(facts.openGoal)));
        const size_t full = facts.beginning ? 4 : 2; // then it waits for its own week
        if (!ideas.empty() && (facts.week % 4 == 0 || items.size() < full)) {
            const week::Decision& idea = ideas[size_t(facts.month()) % ideas.size()];
            add("IDEA", Weight::ROUTINE, 20, idea.scene, idea.line);
            items.back().id = idea.id;
        }
    }
    // HOME has room for one of them: another kind each week of a month.
    constexpr const char* KINDS[] = {"IDEA", "GOAL", "OPEN_GOAL", "CHALLENGE"};
    constexpr int FIRST = 49; // below the next step of a beginner
    if (auto now = std::ranges::find(items, KINDS[facts.week % 4], &BriefingItem::key); now != items.end())
        now->priority = FIRST;
    // What stands above is told once: NOTIFICATIONS has the rest.
    auto told = [&items, standing = items.size()](const Notice& notice) {
        return std::any_of(items.begin(), items.begin() + ptrdiff_t(standing), [&](const BriefingItem& item) {
            return item.line == notice.text ||
                   (notice.weight <= Weight::ROUTINE && item.weight >= Weight::DECISION && !notice.scene.empty() &&
                    item.dest == notice.scene);
        });
    };
    // In a week of routine its newest notice comes first, then the ideas, then the rest.
    constexpr int NEWEST = 60;
    int newest = NEWEST;
    for (const Notice& notice : facts.notices)
        if (!told(notice))
            add(NOTICE, notice.weight, notice.weight == Weight::ROUTINE ? std::exchange(newest, 0) : 0,
                notice.scene, notice.text);

    std::ranges::stable_sort(items, std::greater(),
                             [](const BriefingItem& item) { return std::tuple(item.weight, item.priority); });
    if (items.size() > most) items.resize(most);
    return items;
}

} // namespace game::briefing::rules
