// The rules of love: what couples do together, how close it brings them, what it costs, and how children grow up.
// Weeks are absolute weeks.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game::relationship {

namespace rules {

inline constexpr int MEET_ENERGY_COST = 10, START_AFFINITY = 10;
inline constexpr int HOOKUP_CAP = 15, HOOKUP_ENERGY = 5, HOOKUP_AFFINITY = 1, HOOKUP_CASH = 120; // a year; each
inline constexpr int FIRST_DATE_CASH = 200;
inline constexpr int CELEBRITY_FAME_TIER = 6, CELEBRITY_PRICE = 300'000;
inline constexpr int CELEBRITY_FAME_LEVEL = 13 - CELEBRITY_FAME_TIER; // as HOME counts for the player
inline constexpr int MAX_CHILDREN = 4, PREGNANCY_WEEKS = 36, BABY_WEEKS = 96, CHILD_WEEKS = 624, ADULT_WEEKS = 864;
inline constexpr int CHILD_NAME_MAX = 20;
inline constexpr int UPSET_AFTER_IDLE_WEEKS = 8, DECAY_STEP_WEEKS = 3, DECAY_PER_STEP = 2;
inline constexpr int CELEBRITY_WEEKLY = 400, CASUAL_WEEKLY = 30, PLUS_WEEKLY = 40, MENTEE_WEEKLY = 60;
inline constexpr double SUPPORT_SHARE = 0.7;
inline constexpr int RECONCILE_WEEKS = 8;
inline constexpr int NO_FAME = 13;
inline constexpr std::string_view NOT_FROM_PRISON = "NOT FROM PRISON";
inline constexpr int ADULT_AGE = 18; // nobody younger dates, on either side

struct Taste {
    std::string_view label;
    double multiplier;
};
inline constexpr std::array<Taste, 3> TASTES{{{"Modest", 0.8}, {"Comfortable", 1}, {"Lavish", 1.6}}}; // from 1
inline constexpr int COMFORTABLE = 2;

struct Milestone {
    std::string_view kind, note;
    int popularity, cash;
};
const Milestone* milestone(std::string_view kind);

struct LoveActionDef {
    std::string_view key, title, blurb;
    const char* told = ""; // afterwards, with the partner's name
    int energy, cash, gain, cooldownWeeks;
    int minAffinity = 0;
    bool countsAsDate = false, onlyWhenUpset = false, clearsUpset = false, noCap = false;
    std::string_view milestone = {}, stage = {}, needsStage = {};
    bool once = false, pregnancy = false;
    bool outside = false; // not in a visiting room
};
extern const std::array<LoveActionDef, 9> ACTIONS; // in the order in which they are listed
const LoveActionDef* action(std::string_view key);

struct PartnerState {
    int affinity = 0, dates = 0;
    bool upset = false;
    int lastAbs = 0, metAbs = 0;
};

std::string_view status(int affinity, int dates);
std::string statusLabel(int affinity, int dates, std::string_view stage);
std::string_view stageLabel(std::string_view stage); // "" for none
int affinityCap(int dates);
bool stageReached(std::string_view current, std::string_view needed);
std::string nextStepHint(const PartnerState&);

// Why it can't be done; nothing when it can.
std::optional<std::string> refusal(const LoveActionDef&, const PartnerState&, int now, int availableAbs, int energy,
                                   int64_t cash, std::string_view stage, int64_t cost);
PartnerState perform(const LoveActionDef&, const PartnerState&, int now);

struct NeglectEvent {
    std::string_view kind;
    int delta = 0;
    int abs = 0;
    std::string_view note;
};
std::vector<NeglectEvent> applyNeglect(PartnerState&, int now);

// ---- money

double lifestyle(int fameTier);
int64_t price(double base, int fameTier, int taste = COMFORTABLE);
int64_t cashCost(const LoveActionDef&, int fameTier, int taste);

inline constexpr int NEWBORN = 12; // weeks in which the player is asked for a name; then it has one anyway
struct Child {
    int64_t id = 0, partnerId = 0;
    std::string name, sex;
    int bornAbs = 0, dueAbs = 0;
    bool named = false;
    bool born() const { return bornAbs > 0; }
};
struct LoveCostInput {
    int tier = NO_FAME, now = 0;
    struct Partner {
        std::string stage, status;
        int taste = COMFORTABLE;
        bool celebrity = false;
    };
    std::optional<Partner> partner;
    std::vector<Child> children;
    std::vector<Partner> artists;
    int mentees = 0, connections = 0;
    bool plus = false;
};
enum Item { CHILDREN, SUPPORT, PARTNER, CELEBRITY, ARTISTS, MENTEES, CONNECTIONS, PLUS, ITEMS }; // as they are paid
inline constexpr std::array<std::string_view, ITEMS> ITEM_NAMES{"children", "support", "partner",     "celebrity",
                                                                "artists",  "mentees", "connections", "plus"};
struct LoveCosts {
    std::array<int64_t, ITEMS> items{};
    int64_t total() const;
};
LoveCosts weeklyCosts(const LoveCostInput&);
int64_t artistCost(std::string_view stage, bool celebrity, int fameTier, int taste);

// ---- children

std::string_view childStage(const Child&, int now); // expecting, baby, child, teen, adult
std::string describeChild(const Child&, int now);
struct NewChild {
    std::string_view sex, name;
};
NewChild newChild(int64_t seed);
std::string cleanChildName(std::string_view text); // "" for none

// ---- weeks

std::string describeWeek(int abs); // "Week 5, 2010"
int partnerAge(int age, int metAbs, int now);
std::optional<int> anniversary(int startAbs, int now); // whole years, in the week of an anniversary

bool celebrityAllowed(int fameTier);
inline bool isCelebrityArtist(int64_t price) { return price >= CELEBRITY_PRICE; }
std::string wait(int weeks);             // "Available in 2 weeks."
std::string needsEnergy(int64_t energy); // "Not enough energy (needs 10)."
std::string needsCash(int64_t cash);

} // namespace rules
} // namespace game::relationship
