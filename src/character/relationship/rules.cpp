#include "character/relationship/rules.h"

#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/time/calendar.h"
#include "engine/base/utf8.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game::relationship::rules {

using namespace time::calendar;

namespace {

constexpr std::array<Milestone, 3> MILESTONES{{{"engaged", "You got engaged.", 5, 2'000},
                                               {"married", "You got married.", 10, 0},
                                               {"family", "Your family grew.", 5, 5'000}}};
constexpr std::array<std::pair<std::string_view, std::string_view>, 3> STAGES{
    {{"engaged", "Engaged"}, {"married", "Married"}, {"family", "Family"}}};

int rank(std::string_view stage) {
    for (size_t i = 0; i < STAGES.size(); i++)
        if (STAGES[i].first == stage) return int(i) + 1;
    return 0;
}

constexpr std::array<double, 13> LIFESTYLE{50, 30, 20, 13, 9, 7, 5, 4, 3, 2.5, 2, 1.5, 1}; // by fame tier

using Costs = std::initializer_list<std::pair<std::string_view, int>>;
const Costs WEEKLY = {{"Acquaintance", 10}, {"Getting close", 20}, {"Dating", 40},   {"In love", 80},
                      {"Committed", 120},   {"engaged", 200},      {"married", 300}, {"family", 300}};
const Costs CHILD_WEEKLY = {{"expecting", 80}, {"baby", 120}, {"child", 150}, {"teen", 250}};
const Costs ARTIST_WEEKLY = {{"dating", 40}, {"exclusive", 80}, {"engaged", 200}, {"married", 300}};
int costOf(const Costs& costs, std::string_view key, int otherwise = 0) {
    for (auto [name, cost] : costs)
        if (name == key) return cost;
    return otherwise;
}

int64_t round5(double x) { return int64_t(std::floor(x / 5 + 0.5)) * 5; }

constexpr std::array<std::string_view, 12> GIRLS{"Ava",  "Luna", "Zoe",  "Nova", "Mila", "Ivy",
                                                 "Aria", "Maya", "Lyla", "Ruby", "Skye", "Willow"};
constexpr std::array<std::string_view, 12> BOYS{"Leo",  "Kai",  "Milo",  "Jax", "Theo",  "Finn",
                                                "Noah", "Ezra", "Atlas", "Rio", "Dante", "Sage"};

} // namespace

const Milestone* milestone(std::string_view kind) {
    auto found = std::ranges::find(MILESTONES, kind, &Milestone::kind);
    return found == MILESTONES.end() ? nullptr : &*found;
}

const std::array<LoveActionDef, 9> ACTIONS{{{.key = "time",
                                             .title = "Spend time together",
                                             .blurb = "Coffee and a walk. No pressure.",
                                             .told = "You spent time with #.",
                                             .energy = 10,
                                             .cash = 40,
                                             .gain = 4,
                                             .cooldownWeeks = 1},
                                            {.key = "gift",
                                             .title = "Send a gift",
                                             .blurb = "Something thoughtful.",
                                             .told = "You sent # a gift.",
                                             .energy = 0,
                                             .cash = 250,
                                             .gain = 5,
                                             .cooldownWeeks = 2},
                                            {.key = "date",
                                             .title = "Go on a date",
                                             .blurb = "Dinner out. Deepens the relationship.",
                                             .told = "You went on a date with #.",
                                             .energy = 15,
                                             .cash = 600,
                                             .gain = 9,
                                             .cooldownWeeks = 2,
                                             .minAffinity = 20,
                                             .countsAsDate = true,
                                             .outside = true},
                                            {.key = "getaway",
                                             .title = "Weekend away",
                                             .blurb = "A hotel, a view, two days. The best way to get close.",
                                             .told = "A weekend away with #.",
                                             .energy = 25,
                                             .cash = 3'000,
                                             .gain = 14,
                                             .cooldownWeeks = 8,
                                             .minAffinity = 45,
                                             .countsAsDate = true,
                                             .outside = true},
                                            {.key = "celebrate",
                                             .title = "Celebrate together",
                                             .blurb = "A night to remember the good times.",
                                             .told = "You celebrated with #.",
                                             .energy = 5,
                                             .cash = 500,
                                             .gain = 3,
                                             .cooldownWeeks = 44,
                                             .noCap = true},
                                            {.key = "propose",
                                             .title = "Propose",
                                             .blurb = "The ring and the question. A milestone.",
                                             .told = "You proposed to #, and the answer was yes.",
                                             .energy = 25,
                                             .cash = 4'000,
                                             .gain = 10,
                                             .cooldownWeeks = 4,
                                             .minAffinity = 90,
                                             .milestone = "engaged",
                                             .stage = "engaged",
                                             .once = true},
                                            {.key = "marry",
                                             .title = "Get married",
                                             .blurb = "The wedding. A milestone.",
                                             .told = "You and # danced until the band went home.",
                                             .energy = 20,
                                             .cash = 15'000,
                                             .gain = 5,
                                             .cooldownWeeks = 4,
                                             .minAffinity = 95,
                                             .milestone = "married",
                                             .stage = "married",
                                             .needsStage = "engaged",
                                             .once = true},
                                            {.key = "child",
                                             .title = "Try for a child",
                                             .blurb = "Start a family. The baby comes in about 36 weeks.",
                                             .energy = 30,
                                             .cash = 8'000,
                                             .gain = 5,
                                             .cooldownWeeks = 12,
                                             .minAffinity = 95,
                                             .stage = "family",
                                             .needsStage = "married",
                                             .pregnancy = true,
                                             .outside = true},
                                            {.key = "resolve",
                                             .title = "Resolve a disagreement",
                                             .blurb = "Flowers, an apology and a talk.",
                                             .told = "You and # made up.",
                                             .energy = 20,
                                             .cash = 100,
                                             .gain = 3,
                                             .cooldownWeeks = 0,
                                             .onlyWhenUpset = true,
                                             .clearsUpset = true}}};

const LoveActionDef* action(std::string_view key) {
    auto found = std::ranges::find(ACTIONS, key, &LoveActionDef::key);
    return found == ACTIONS.end() ? nullptr : &*found;
}

std::string_view status(int affinity, int dates) {
    if (affinity >= 90 && dates >= 3) return "Committed";
    if (affinity >= 70 && dates >= 2) return "In love";
    if (affinity >= 45 && dates >= 1) return "Dating";
    return affinity >= 20 ? "Getting close" : "Acquaintance";
}

std::string_view stageLabel(std::string_view stage) {
    int place = rank(stage);
    return place > 0 ? STAGES[size_t(place - 1)].second : "";
}

std::string statusLabel(int affinity, int dates, std::string_view stage) {
    std::string_view label = stageLabel(stage);
    return std::string(label.empty() ? status(affinity, dates) : label);
}

int affinityCap(int dates) { return dates <= 0 ? 44 : dates == 1 ? 69 : dates == 2 ? 89 : 100; }

bool stageReached(std::string_view current, std::string_view needed) {
    return rank(current) > 0 && rank(current) >= rank(needed);
}

std::string nextStepHint(const PartnerState& state) {
    if (state.upset) return "Resolve the disagreement before anything else.";
    if (state.affinity >= affinityCap(state.dates) && state.dates < 3)
        return "Go on a date to take things further.";
    return state.affinity < 20 ? "Spend time together to get closer." : "";
}

std::string wait(int weeks) {
    return "Available in " + std::to_string(weeks) + (weeks == 1 ? " week." : " weeks.");
}

std::string needsEnergy(int64_t energy) { return "Not enough energy (needs " + std::to_string(energy) + ")."; }
std::string needsCash(int64_t cash) { return "Not enough cash (needs " + functions::dollars(double(cash)) + ")."; }

std::optional<std::string> refusal(const LoveActionDef& action, const PartnerState& state, int now,
                                   int availableAbs, int energy, int64_t cash, std::string_view stage,
                                   int64_t cost) {
    if (state.upset && !action.onlyWhenUpset) return "They're upset. Resolve the disagreement first.";
    if (action.onlyWhenUpset && !state.upset) return "Nothing to resolve right now.";
    if (!action.needsStage.empty() && !stageReached(stage, action.needsStage))
        return "You need to be " + std::string(stageLabel(action.needsStage)) + " first.";
    if (!action.stage.empty() && action.once && stageReached(stage, action.stage))
        return "You are already " + std::string(stageLabel(stage == "family" ? "married" : stage)) + ".";
    if (state.affinity < action.minAffinity) return "Needs affinity " + std::to_string(action.minAffinity) + ".";
    // Those who are as close as can be see each other again before one of them is upset.
    bool missed = state.dates >= 3 && now - state.lastAbs >= UPSET_AFTER_IDLE_WEEKS - 1;
    if (!action.clearsUpset && action.stage.empty() && !action.noCap && !missed &&
        affinityCap(state.dates + action.countsAsDate) <= state.affinity)
        return state.dates >= 3 ? "The relationship is at its peak."
                                : "As close as you can get for now. A date would change that.";
    if (now < availableAbs) return wait(availableAbs - now);
    if (energy < action.energy) return needsEnergy(action.energy);
    if (cash < cost) return needsCash(cost);
    return {};
}

PartnerState perform(const LoveActionDef& action, const PartnerState& state, int now) {
    PartnerState next = state;
    next.dates += action.countsAsDate;
    next.affinity = std::max(state.affinity, std::clamp(state.affinity + action.gain, 0, affinityCap(next.dates)));
    if (action.clearsUpset) next.upset = false;
    next.lastAbs = now;
    return next;
}

std::vector<NeglectEvent> applyNeglect(PartnerState& state, int now) {
    std::vector<NeglectEvent> events;
    int idle = now - state.lastAbs;
    if (idle < UPSET_AFTER_IDLE_WEEKS) return events;
    if (!state.upset) {
        state.upset = true;
        events.push_back({"upset", 0, now, "They felt ignored and are upset."});
    }
    if (int steps = (idle - UPSET_AFTER_IDLE_WEEKS) / DECAY_STEP_WEEKS; steps > 0) {
        int loss = std::min(state.affinity, steps * DECAY_PER_STEP);
        state.affinity -= loss;
        state.lastAbs += steps * DECAY_STEP_WEEKS; // each idle week counts once
        events.push_back({"distant", -loss, now, "You grew distant."});
    }
    return events;
}

// ---- money

double lifestyle(int tier) { return tier >= 1 && tier <= NO_FAME ? LIFESTYLE[size_t(tier - 1)] : 1; }

int64_t price(double base, int tier, int taste) {
    double multiplier = TASTES[size_t((taste >= 1 && taste <= 3 ? taste : COMFORTABLE) - 1)].multiplier;
    return std::max<int64_t>(0, round5(base * lifestyle(tier) * multiplier));
}

int64_t cashCost(const LoveActionDef& action, int tier, int taste) {
    return action.cash <= 0 ? action.cash : price(action.cash, tier, taste);
}

int64_t LoveCosts::total() const { return std::accumulate(items.begin(), items.end(), int64_t(0)); }

int64_t artistCost(std::string_view stage, bool celebrity, int tier, int taste) {
    return price(costOf(ARTIST_WEEKLY, stage, 40), tier, taste) +
           (celebrity ? round5(CELEBRITY_WEEKLY * lifestyle(tier)) : 0);
}

LoveCosts weeklyCosts(const LoveCostInput& input) {
    LoveCosts costs;
    double factor = lifestyle(input.tier);
    if (const auto& partner = input.partner) {
        int base = costOf(WEEKLY, partner->stage, costOf(WEEKLY, partner->status));
        costs.items[PARTNER] = price(base, input.tier, partner->taste);
        if (partner->celebrity) costs.items[CELEBRITY] = round5(CELEBRITY_WEEKLY * factor);
    }
    double children = 0;
    for (const Child& child : input.children) children += costOf(CHILD_WEEKLY, childStage(child, input.now));
    int64_t raised = round5(children * factor);
    if (input.partner)
        costs.items[CHILDREN] = raised;
    else
        costs.items[SUPPORT] = round5(double(raised) * SUPPORT_SHARE);
    for (const auto& artist : input.artists)
        costs.items[ARTISTS] += artistCost(artist.stage, artist.celebrity, input.tier, artist.taste);
    costs.items[MENTEES] = price(MENTEE_WEEKLY, input.tier) * input.mentees;
    costs.items[CONNECTIONS] = round5(input.connections * CASUAL_WEEKLY * factor);
    costs.items[PLUS] = input.plus ? PLUS_WEEKLY : 0;
    return costs;
}

// ---- children

std::string_view childStage(const Child& child, int now) {
    if (!child.born()) return "expecting";
    int age = now - child.bornAbs;
    return age < BABY_WEEKS ? "baby" : age < CHILD_WEEKS ? "child" : age < ADULT_WEEKS ? "teen" : "adult";
}

std::string describeChild(const Child& child, int now) {
    auto count = [](int n, const std::string& unit) {
        return std::to_string(n) + " " + unit + (n == 1 ? "" : "s");
    };
    if (!child.born()) return "due in " + count(std::max(0, child.dueAbs - now), "week");
    int age = now - child.bornAbs;
    if (age < 8) return count(age, "week");
    if (age < WEEKS_IN_YEAR) return i18n::english("# {month|months}", age / 4);
    return count(age / WEEKS_IN_YEAR, "year");
}

NewChild newChild(int64_t seed) {
    size_t entry = size_t((seed * 7 + seed / 3) % 12);
    return seed % 2 == 0 ? NewChild{"girl", GIRLS[entry]} : NewChild{"boy", BOYS[entry]};
}

std::string cleanChildName(std::string_view text) {
    std::string name;
    for (char c : text) {
        bool blank = uint8_t(c) <= ' ' || c == 127;
        if (!blank)
            name += c;
        else if (!name.empty() && name.back() != ' ')
            name += ' ';
    }
    name = engine::utf8::cut(engine::utf8::repair(name), CHILD_NAME_MAX);
    while (!name.empty() && name.back() == ' ') name.pop_back();
    return name;
}

// ---- weeks

std::string describeWeek(int abs) {
    return "Week " + std::to_string(weekOf(abs)) + ", " + std::to_string(yearOf(abs));
}

int partnerAge(int age, int metAbs, int now) {
    return age + (metAbs > 0 ? std::max(0, (now - metAbs) / WEEKS_IN_YEAR) : 0);
}

std::optional<int> anniversary(int startAbs, int now) {
    int weeks = now - startAbs;
    if (startAbs <= 0 || weeks <= 0 || weeks % WEEKS_IN_YEAR != 0) return {};
    return weeks / WEEKS_IN_YEAR;
}

bool celebrityAllowed(int tier) { return tier >= 1 && tier <= CELEBRITY_FAME_TIER; }

} // namespace game::relationship::rules
