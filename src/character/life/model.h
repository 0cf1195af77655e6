// Stress and scandals: how they come, what they cost, and what can be done about them.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace game {
class Random;
}

namespace game::life::model {

// ---- stress, from 0 to 100

inline constexpr double PAY_FROM = 60; // above it, pay falls and the fans drift away
inline constexpr double BURNOUT_AT = 90, AFTER_BURNOUT = 65;
inline constexpr double REST = 4; // a week takes it off by itself

struct Week {
    double energyUsed = 0, jobEnergy = 0;
    bool inPrison = false, partnerUpset = false;
};
double stressChange(const Week&, double risk); // `risk` is the difficulty's
double clamp(double stress);
double payFactor(double stress);
double loyaltyDrift(double stress); // lost in a week
bool burnout(double stress);
std::string word(double stress);

// ---- care

inline constexpr int REHAB_ENERGY = 40, REHAB_COOLDOWN = 24; // weeks
inline constexpr int INTERVIEW_ENERGY = 15, INTERVIEW_COOLDOWN = 2;
inline constexpr int THERAPY_ENERGY = 10, THERAPY_COOLDOWN = 4;
inline constexpr int OFF_COOLDOWN = 2;
inline constexpr double REHAB_RELIEF = 30, THERAPY_RELIEF = 12, OFF_RELIEF = 6;
inline constexpr double INTERVIEW_REACH = 0.015, OFF_POPULARITY = -0.2;

int64_t rehabCost(int fame, double prices); // `fame` is 0 without a tier, 12 for the most famous
int64_t therapyCost(int fame, double prices);
int cooldownLeft(int last, int cooldown, int now); // weeks; `last` is 0 for never

// ---- scandals

inline constexpr int COOLDOWN = 8;   // weeks from one scandal to the next
inline constexpr int OPEN_WEEKS = 2; // for an answer
inline constexpr double MAX_CHANCE = 0.12;

inline constexpr std::array<std::string_view, 5> KINDS{
    "A LEAKED VIDEO", "A BAD INTERVIEW", "A FIGHT ON SOCIAL MEDIA", "A NIGHT OUT THAT WENT WRONG", "A LATE SHOW"};
inline constexpr std::string_view ONLINE = KINDS[2];   // only since there is an internet
inline constexpr std::string_view ON_STAGE = KINDS[4]; // of who has toured lately
double scandalChance(int fame, double crimePoints, double stress, double risk, std::optional<int> weeksSince);
int severity(Random&, int fame); // 1 to 3
std::string severityWord(int severity);
inline constexpr std::string_view TRADE = "A SUSPICIOUS TRADE"; // comes from the stock market alone
// What happened, or "" for a kind that nobody knows. Before the internet it happened in other ways.
std::string story(std::string_view kind, const std::string& name, bool online = true);
std::string headline(const std::string& kind, const std::string& name, int severity, bool online = true);
std::string followUp(const std::string& kind, const std::string& outcome, const std::string& name);

struct Answer {
    std::string_view key, label;
    int energy = 0;
    int cost = 0; // times the severity
};
inline constexpr std::array<Answer, 4> ANSWERS{{{"apologise", "APOLOGISE", 10},
                                                {"deny", "DENY IT"},
                                                {"interview", "TELL YOUR SIDE", 20, 2'000},
                                                {"silent", "STAY SILENT"}}};
const Answer* find(std::string_view answer);
int64_t answerCost(const Answer&, int severity);
std::optional<double> odds(std::string_view answer, int severity); // none for an answer without luck

struct ScandalEffect {
    double loyalty = 0;    // of the audience
    double popularity = 0; // points
    double casual = 0;     // times the casual listeners
    double stress = 0;
    std::string text; // what came of it
};
// A lawyer (a factor up to 1) softens what goes wrong. `unanswered` is silence that wasn't chosen.
ScandalEffect respond(std::string_view answer, int severity, Random&, double lawyer, bool unanswered = false);

} // namespace game::life::model
