/*
 * Works out stress, the price of care and the course of a scandal from the arguments alone, with
 * luck drawn from the Random passed in and nothing stored between calls. For a scandal,
 * scandalChance() gives the weekly risk, severity() the weight from 1 to 3, and headline() the
 * news built on story(). The reply goes through respond(), whose text followUp() later looks up to
 * phrase the outcome, so those strings must agree in both places.
 */
#include "character/life/model.h"

#include "core/i18n/i18n.h"
#include "core/random.h"
#include "engine/base/utf8.h"

#include <algorithm>
#include <cmath>

namespace game::life::model {

// ---- stress

double stressChange(const Week& week, double risk) {
    // With 100 energy used, 40 of job energy and a risk of 1, the strain is 6 + 1.2 = 7.2 and
    // stress rises by 3.2. REST is taken off after the multiplication, so an idle week gives -4 at
    // any risk.
    double strain = week.energyUsed * 0.06 + week.jobEnergy * 0.03;
    if (week.inPrison) strain += 3;
    if (week.partnerUpset) strain += 2;
    return strain * risk - REST;
}

double clamp(double stress) { return std::clamp(stress, 0.0, 100.0); }

// Zero up to and including 60, so neither pay nor loyalty suffers there. At 80 the excess is 20:
// pay falls to 0.85 and the weekly loyalty loss is 0.008.
static double excess(double stress) { return std::max(0.0, stress - PAY_FROM); }
double payFactor(double stress) { return 1 - 0.3 * excess(stress) / 40; }
double loyaltyDrift(double stress) { return 0.004 * excess(stress) / 10; }
bool burnout(double stress) { return stress >= BURNOUT_AT; }

std::string word(double stress) {
    return stress < 30 ? "CALM" : stress < PAY_FROM ? "TENSE" : stress < BURNOUT_AT ? "EXHAUSTED" : "BURNOUT";
}

// ---- care

static int64_t hundreds(double price) { return int64_t(std::floor(price / 100 + 0.5)) * 100; }
// Rounded to the nearest hundred, halves upward: fame 3 at a price level of 1.03 gives 12,875 and
// so 12,900.
int64_t rehabCost(int fame, double prices) { return hundreds(5'000 * (1 + 0.5 * fame) * prices); }
int64_t therapyCost(int fame, double prices) { return hundreds(1'000 * (1 + 0.25 * fame) * prices); }

// A cooldown of 4 begun in week 10 has 2 weeks left in week 12. Week 0 can't be a real date here,
// because it means never.
int cooldownLeft(int last, int cooldown, int now) { return last == 0 ? 0 : std::max(0, last + cooldown - now); }

// ---- scandals

double scandalChance(int fame, double crimePoints, double stress, double risk, std::optional<int> weeksSince) {
    // An empty weeksSince means no earlier scandal and passes. Exactly 8 weeks is enough.
    if (fame < 1 || (weeksSince && *weeksSince < COOLDOWN)) return 0;
    // Fame 6, 20 crime points and a risk of 1 give 0.015 * 2 * 2 = 0.06, or 0.09 from a stress of
    // 50. Crime points beyond 40 add nothing.
    double chance = 0.015 * (1 + std::clamp(crimePoints, 0.0, 40.0) / 20) * (1 + fame / 6.0) * risk;
    if (stress >= 50) chance *= 1.5;
    return std::min(chance, MAX_CHANCE);
}

int severity(Random& random, int fame) {
    // A fraction below 0.4 gives 1, below 0.8 gives 2, and the rest 3. The second draw happens
    // only from fame 8, so fame also decides how many random numbers are used up.
    int severity = 1 + int(random.fraction() * 2.5);
    if (fame >= 8 && random.fraction() < 0.3) severity++;
    return std::min(severity, 3);
}

std::string severityWord(int severity) {
    return severity == 1 ? "MINOR" : severity == 2 ? "SERIOUS" : severity == 3 ? "MAJOR" : "";
}

std::string story(std::string_view kind, const std::string& name, bool online) {
    constexpr std::array STORIES{"A private video of # leaked online and spreads fast",
                                 "# said something careless in an interview and the clip is everywhere",
                                 "# got into an ugly fight with fans on social media",
                                 "# was photographed in a bar fight after a night out",
                                 "# came on stage two hours late and the crowd booed"};
    constexpr std::array EARLY{"A private tape of # was sold to the papers",
                               "# said something careless in an interview and the whole country repeats it"};
    // Stories are found by their kind's position, so both arrays must keep the same order; only
    // the length is checked here.
    static_assert(STORIES.size() == KINDS.size());
    // TRADE isn't among KINDS and has to be handled before the search.
    if (kind == TRADE) return i18n::format("# made money on a tip that nobody should have had", name);
    auto found = std::ranges::find(KINDS, kind);
    // On the empty text, headline() falls back to the bare kind.
    if (found == KINDS.end()) return "";
    auto which = size_t(found - KINDS.begin());
    // EARLY replaces only the first two kinds, so a new early version must keep to the positions
    // in KINDS.
    return i18n::format(!online && which < EARLY.size() ? EARLY[which] : STORIES[which], name);
}

std::string headline(const std::string& kind, const std::string& name, int severity, bool online) {
    std::string told = story(kind, name.empty() ? "the artist" : name, online);
    return severityWord(severity) + " SCANDAL: " + (told.empty() ? kind : told);
}

std::string followUp(const std::string& kind, const std::string& outcome, const std::string& name) {
    constexpr std::pair<std::string_view, const char*> FOLLOW_UPS[] = {
        {"YOU APOLOGISED", "# apologised publicly"},
        {"THEY BELIEVED YOU", "# denied it - and the story died down"},
        {"NOBODY BELIEVED YOU", "# denied it - nobody believed it"},
        {"YOU TOLD YOUR SIDE - PEOPLE LISTENED", "# told their side in a long interview and won people over"},
        {"THE INTERVIEW MADE IT WORSE", "# gave an interview about it and made it worse"},
        {"YOU STAYED SILENT", "# stayed silent; the story faded slowly"},
        {"NO ANSWER. THE STORY GREW", "# never answered and the story grew"}};
    std::string who = name.empty() ? "The artist" : name;
    // Matches the whole outcome text. An unknown one isn't lost but shown as it is after the name.
    auto found = std::ranges::find(FOLLOW_UPS, outcome, [](const auto& each) { return each.first; });
    std::string told = found == std::end(FOLLOW_UPS) ? who + ": " + outcome : i18n::format(found->second, who);
    return told + " (" + engine::utf8::lower(i18n::tr(kind)) + ")";
}

// The pointer leads into the constant ANSWERS and stays valid; an unknown key gives null.
const Answer* find(std::string_view answer) {
    auto found = std::ranges::find(ANSWERS, answer, &Answer::key);
    return found == ANSWERS.end() ? nullptr : &*found;
}

int64_t answerCost(const Answer& answer, int severity) { return int64_t(answer.cost) * severity; }

std::optional<double> odds(std::string_view answer, int severity) {
    constexpr std::array BELIEVED{0.65, 0.5, 0.35}, TURNED{0.8, 0.55, 0.3};
    if (answer != "deny" && answer != "interview") return {};
    // Keeps a severity outside 1 to 3 from indexing past the tables.
    if (severity < 1 || severity > 3) return 0.5;
    return (answer == "deny" ? BELIEVED : TURNED)[size_t(severity - 1)];
}

ScandalEffect respond(std::string_view answer, int severity, Random& random, double lawyer, bool unanswered) {
    std::optional<double> chance = odds(answer, severity);
    // Draws a random number only if the answer has odds, so apologising or silence leaves the
    // random sequence untouched.
    bool believed = chance && random.fraction() < *chance;
    double s = severity;
    if (believed && answer == "deny") return {.text = "THEY BELIEVED YOU"};
    // Success returns before the lawyer's factor is applied. Even then a little loyalty is lost,
    // 0.01 at severity 2.
    if (believed) return {-0.005 * s, 0.3, 0.015 * s, 1, "YOU TOLD YOUR SIDE - PEOPLE LISTENED"};

    // Any answer not named here counts as silence. A disbelieved denial at severity 2 costs 0.06
    // loyalty and 3 popularity; a lawyer of 0.5 halves both, while the 4 points of stress remain.
    ScandalEffect effect = answer == "apologise" ? ScandalEffect{-0.01 * s, -0.3 * s, 0, -3, "YOU APOLOGISED"}
                           : answer == "deny"    ? ScandalEffect{-0.03 * s, -1.5 * s, 0, 4, "NOBODY BELIEVED YOU"}
                           : answer == "interview"
                               ? ScandalEffect{-0.025 * s, -1.2 * s, 0, 4, "THE INTERVIEW MADE IT WORSE"}
                           : unanswered ? ScandalEffect{-0.03 * s, -1.5 * s, 0, 2, "NO ANSWER. THE STORY GREW"}
                                        : ScandalEffect{-0.02 * s, -s, 0, 2, "YOU STAYED SILENT"};
    effect.loyalty *= lawyer;
    effect.popularity *= lawyer;
    return effect;
}

} // namespace game::life::model
