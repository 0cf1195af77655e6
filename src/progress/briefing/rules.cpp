#include "progress/briefing/rules.h"

#include "character/life/model.h"
#include "core/functions.h"
#include "music/streams/strings.h"
#include "progress/briefing/strings.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <tuple>
#include <utility>

namespace game::briefing::rules {

using week::Weight;

static std::string plays(double number) { return functions::short3(number); } // 1.21M isn't 1.25M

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
    // What remains may wait for months: the most useful one has every other week, later one a month, and the rest
    // takes turns.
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
    if (career.best >= IN_SIGHT * career.entry)
        steps.push_back(later("billboard", strings::CHARTS(plays(career.entry), plays(career.best))));
    else
        steps.push_back(
            later("famerate", strings::FAME(career.nextLevel, plays(career.levelAt), plays(career.plays))));
    size_t others = steps.size() - 1, turn = size_t(career.settled ? week : week / 2);
    bool best = week % (career.settled ? 4 : 2) == 1;
    return steps[best || others == 0 ? 0 : 1 + turn % others];
}

namespace {

constexpr int YEAR_WEEKS = 48;

double percent(double part) { return std::floor(part * 100); }

// What lasts begins HOME in some weeks only and steps back in the others.
class Briefing {
public:
    explicit Briefing(const BriefingFacts& facts) : facts(facts) {}

    std::vector<BriefingItem> all() {
        dangers();
        silence();
        decisions();
        warnings();
        challenges();
        successes();
        ideas();
        inTurn();
        notices();
        std::ranges::stable_sort(items, std::greater(),
                                 [](const BriefingItem& item) { return std::tuple(item.weight, item.priority); });
        return std::move(items);
    }

private:
    void add(const char* key, Weight weight, int priority, const std::string& dest, std::string line,
             int64_t id = 0) {
        items.push_back({key, weight, priority, dest, std::move(line), id});
    }

    void dangers() {
        if (!facts.red.empty()) add("DEBT", Weight::DANGER, 110, "bank", facts.red);
        if (facts.scandals > 0) add("SCANDAL", Weight::DANGER, 100, "wellbeing", strings::SCANDAL);
        if (facts.stress && *facts.stress > life::model::PAY_FROM) stress(*facts.stress);
        if (facts.loanLimit > 0 && facts.loanBalance > 1.5 * facts.loanLimit)
            add("DEBT", Weight::DANGER, 85, "bank", strings::DEBT);
    }

    // Who works beside the music lives with it for years: it leads every other week, and once a month while it
    // costs little.
    void stress(double stress) {
        constexpr double LITTLE = 70, NEAR_BURNOUT = 80;
        bool little = stress < LITTLE, near = stress >= NEAR_BURNOUT;
        std::string line = (near ? strings::BURNOUT : strings::STRESS)(std::round(stress));
        if (near || facts.week % (little ? 4 : 2) == 1)
            add("BURNOUT", Weight::DANGER, 90, "wellbeing", std::move(line));
        else
            add("BURNOUT", Weight::ROUTINE, little ? 47 : 55, "wellbeing", std::move(line));
    }

    // Fans forget a star who releases nothing, more of them each week: it leads once a month, until after a year
    // hardly any are left.
    void silence() {
        constexpr int PATIENCE = 8, LEAVING = 14;
        const int weeks = facts.quietWeeks;
        if (weeks < PATIENCE) return;
        bool waits = !facts.finished.empty(), leads = facts.week % 4 == 2 && weeks <= YEAR_WEEKS;
        add("QUIET", leads ? Weight::DANGER : Weight::ROUTINE, leads ? 80 : 34,
            waits ? facts.finishedPlace : "newsong",
            leads && weeks > LEAVING ? streams::strings::DRIFT
            : waits                  ? strings::RELEASE(weeks, facts.finished)
                                     : strings::WRITE(weeks));
    }

    void decisions() {
        if (facts.bandEvent) add("BAND_EVENT", Weight::DECISION, 88, "band_event", strings::BAND_EVENT);
        if (facts.tourOffer) tourOffer(*facts.tourOffer);
        for (const week::Decision& each : facts.waiting)
            if (each.weight == Weight::DANGER)
                add("WAITING", Weight::DANGER, 95, each.scene, each.line, each.id);
            else if (each.weight == Weight::NEWS && facts.week % 4 != 1) // nor on HOME: it can wait for months
                add("WAITING", Weight::RECEIPT, 10, each.scene, each.line, each.id);
            else if (each.weight != Weight::ROUTINE)
                add("WAITING", each.weight, 77, each.scene, each.line, each.id);
        if (facts.storyOpen) add("STORY", Weight::DECISION, 78, "story", strings::STORY);
        if (facts.syncCount > 0) { // a star nearly always has one
            bool last = facts.syncWeeksLeft.value_or(9) <= 1;
            if (facts.syncPays && (last || facts.week % 4 == 1))
                add("SYNC_OFFER", Weight::DECISION, last ? 75 : 50, "offers", strings::SYNC_OFFER(facts.syncCount));
            else
                add("SYNC_OFFER", Weight::ROUTINE, 30, "offers", strings::SYNC_OFFER(facts.syncCount));
        }
    }

    // Nobody can decline it, and a star has the next one at once: it is new, and then urgent in its last week. In
    // between it stands only in THIS WEEK.
    void tourOffer(int weeksLeft) {
        Weight weight = weeksLeft == 1 ? Weight::DECISION : weeksLeft <= 3 ? Weight::RECEIPT : Weight::NEWS;
        int priority = weeksLeft == 1 ? 80 : weeksLeft <= 3 ? 26 : 55;
        add("TOUR_OFFER", weight, priority, "tours1", strings::TOUR_OFFER(weeksLeft));
    }

    void warnings() {
        constexpr double BEEF_WARNING = 30;
        constexpr int LABEL_WARNING = 4, TAX_WARNING = 4;
        const bool monthly = facts.week % 4 == 0;
        if (facts.beefHeat >= BEEF_WARNING) // it simmers for half a year
            add("BEEF", monthly ? Weight::NEWS : Weight::ROUTINE, monthly ? 70 : 35, "rivals",
                strings::BEEF(facts.beefWith, std::round(facts.beefHeat)));
        // Who owes the label a record has read of these weeks above.
        bool owes = std::ranges::count(facts.waiting, "labelcontract", &week::Decision::scene) > 0;
        if (facts.labelWeeks > 0 && facts.labelWeeks <= LABEL_WARNING && !owes)
            add("LABEL", Weight::NEWS, 65, "labelcontract", strings::LABEL(facts.labelWeeks));
        if (int left = YEAR_WEEKS - facts.week; facts.taxWeek && left <= TAX_WARNING) {
            bool leads = left == TAX_WARNING || left == 0;
            add("TAX", leads ? Weight::NEWS : Weight::ROUTINE, leads ? 60 : 35, "bank",
                left > 0 ? strings::TAX(left) : strings::TAX_NOW);
        }
        if (facts.staleDemos > 0 && facts.week % 12 == 0) // a song may stay there for good
            add("STALE", Weight::ROUTINE, 35, "unreleased", strings::STALE(facts.staleDemos));
    }

    void challenges() {
        const auto &weekly = facts.challenge, &daily = facts.daily;
        bool today = daily && daily->progress < 1;
        // Not beside the notice of a new one, nor beside a daily one that asks for the same.
        auto announced = [&](const std::string& text) {
            return (today && daily->text == text) || std::ranges::any_of(facts.notices, [&](const Notice& each) {
                       return each.text.ends_with(text);
                   });
        };
        if (weekly && weekly->progress < 1 && !announced(weekly->text)) {
            std::string text = i18n::tr(weekly->text);
            double done = percent(weekly->progress);
            add("CHALLENGE", Weight::ROUTINE, 30, "goals",
                weekly->number > 0 ? strings::CHALLENGE(text, done, weekly->number)
                                   : strings::CHALLENGE_ENDS(text, done));
        }
        if (today) {
            std::string text = i18n::tr(daily->text);
            double done = percent(daily->progress);
            // Whoever plays for an evening lives through years of the same day.
            add("DAILY_CHALLENGE", Weight::ROUTINE, facts.week % 4 == 3 ? 45 : 25, "goals",
                daily->number > 1 ? strings::DAILY_CHALLENGE(text, done, daily->number)
                                  : strings::DAILY_FIRST(text, done));
        }
    }

    void successes() {
        if (!facts.world.empty()) add("WORLD", Weight::ROUTINE, 45, "world_map", strings::WORLD(facts.world));
        if (!facts.goalTitle.empty() && facts.goalRatio >= GOAL_NEAR && facts.goalRatio < 1)
            add("GOAL", Weight::ROUTINE, 40, "goals",
                strings::GOAL(i18n::tr(facts.goalTitle), percent(facts.goalRatio)));
    }

    // A beginner's next step, and for everybody else further goals and ideas.
    void ideas() {
        bool settled = facts.beginning && facts.beginning->settled;
        if (facts.beginning) {
            BriefingItem next = nextStep(*facts.beginning, facts.week);
            std::erase_if(items, [&](const BriefingItem& each) { // told once
                return each.weight == Weight::ROUTINE && each.dest == next.dest;
            });
            // In later years it steps back every other week, and what only counts plays in three of four.
            bool counts = next.dest == "famerate" || next.dest == "billboard";
            bool leads = counts ? facts.week % 4 == 3 : facts.week % 2 == 1;
            if (settled && !leads) next.priority = counts ? 15 : 48;
            items.push_back(std::move(next));
        }
        if (facts.beginning && !settled) return;
        if (facts.fame && facts.month() % 2 == 1)
            add("OPEN_GOAL", Weight::ROUTINE, 25, "famerate",
                strings::FAME(facts.fame->level, plays(facts.fame->from), plays(facts.fame->plays)));
        else if (!facts.openRecord.empty())
            add("OPEN_GOAL", Weight::ROUTINE, 25, "achievments",
                strings::OPEN_RECORD(i18n::tr(facts.openRecord), percent(facts.recordRatio)));
        else if (!facts.openGoal.empty())
            add("OPEN_GOAL", Weight::ROUTINE, 25, facts.openGoalPlace,
                strings::OPEN_GOAL(i18n::tr(facts.openGoal)));
        std::vector<week::Decision> ideas;
        std::ranges::copy_if(facts.waiting, std::back_inserter(ideas),
                             [](const week::Decision& each) { return each.weight == Weight::ROUTINE; });
        const size_t full = facts.beginning ? 4 : 2; // then an idea waits for its own week
        if (ideas.empty() || (facts.week % 4 != 0 && items.size() >= full)) return;
        // A star has few left, the same ones for years: each has its month in a quarter.
        constexpr size_t QUARTER = 3;
        const size_t turn =
            size_t(facts.month()) % (facts.beginning ? ideas.size() : std::max(ideas.size(), QUARTER));
        if (turn >= ideas.size()) return;
        const week::Decision& idea = ideas[turn];
        add("IDEA", Weight::ROUTINE, 20, idea.scene, idea.line, idea.id);
    }

    // HOME has room for one of them: another kind each week of a month. Where that one is missing the next takes
    // its place, so that none stands there for months.
    void inTurn() {
        constexpr const char* KINDS[] = {"IDEA", "GOAL", "OPEN_GOAL", "CHALLENGE"};
        constexpr size_t COUNT = std::size(KINDS);
        constexpr int FIRST = 49, REST = 30; // below the next step of a beginner; below what lasts for a few weeks
        for (size_t later = 0; later < COUNT; later++) {
            const char* kind = KINDS[(size_t(facts.week) + later) % COUNT];
            if (auto now = std::ranges::find(items, kind, &BriefingItem::key); now != items.end())
                now->priority = later == 0 ? FIRST : REST - int(later);
        }
    }

    // In a week of routine its newest notice comes first, then the ideas, then the rest.
    void notices() {
        constexpr int NEWEST = 60;
        int newest = NEWEST;
        const size_t standing = items.size();
        for (const Notice& notice : facts.notices) {
            if (isTold(notice, standing)) continue;
            int priority = notice.weight == Weight::ROUTINE ? std::exchange(newest, 0)
                           : notice.scene == "goals"        ? -1 // it follows from another success
                                                            : 0;
            add(NOTICE, notice.weight, priority, notice.scene, notice.text);
        }
    }

    // What stands above is told once: NOTIFICATIONS has the rest.
    bool isTold(const Notice& notice, size_t standing) const {
        const std::string text = i18n::tr(notice.text); // the save keeps it in English
        return std::any_of(items.begin(), items.begin() + ptrdiff_t(standing), [&](const BriefingItem& item) {
            return item.line == text || (notice.weight <= Weight::ROUTINE && item.weight >= Weight::NEWS &&
                                         !notice.scene.empty() && item.dest == notice.scene);
        });
    }

    const BriefingFacts& facts;
    std::vector<BriefingItem> items;
};

} // namespace

std::vector<BriefingItem> items(const BriefingFacts& facts, size_t most) {
    std::vector<BriefingItem> items = Briefing(facts).all();
    if (items.size() > most) items.resize(most);
    return items;
}

void arrange(std::vector<BriefingItem>& items, size_t room, const std::function<bool(const BriefingItem&)>& fits) {
    if (items.empty()) return;
    // Of lines that weigh the same, one that has room goes before one that would be cut; and so does routine before
    // news, but not before a beginner's next step.
    auto place = [&](size_t index) {
        if (index >= items.size()) return;
        auto there = items.begin() + ptrdiff_t(index);
        if (there->key == NEXT || fits(*there)) return;
        auto find = [&](auto matches) {
            return std::find_if(there, items.end(),
                                [&](const BriefingItem& item) { return matches(item) && fits(item); });
        };
        auto whole = find([&](const BriefingItem& item) {
            return item.weight == there->weight && item.isNotice() == there->isNotice();
        });
        if (whole == items.end())
            whole = find([&](const BriefingItem& item) {
                return item.weight == there->weight ||
                       (there->weight < Weight::DECISION && item.weight > Weight::RECEIPT);
            });
        if (whole != items.end()) std::rotate(there, whole, whole + 1);
    };
    if (items[0].weight <= Weight::ROUTINE) place(0);
    // Below what the week has brought stands what could be done next; where something waits, only routine gives
    // way.
    bool waits = !items[0].isNotice();
    auto next = std::find_if_not(items.begin() + waits, items.end(), std::mem_fn(&BriefingItem::isNotice));
    if (room > 1 && next != items.end() && size_t(next - items.begin()) >= room) {
        Weight last = items[room - 1].weight;
        if (waits ? last <= Weight::ROUTINE : next->key == NEXT || last < Weight::TRIUMPH)
            std::rotate(items.begin() + ptrdiff_t(room) - 1, next, next + 1);
    }
    bool wraps = !fits(items[0]);
    for (size_t index = 1; index + wraps < room; index++) place(index);
}

} // namespace game::briefing::rules
