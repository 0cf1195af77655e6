#include "progress/story/model.h"

#include "core/numbers.h"
#include "progress/story/strings.h"

#include <algorithm>
#include <cmath>

namespace game::story::model {

int64_t score(const Figures& career) {
    auto size = [](double amount, double unit) { return std::log10(1 + std::max(0.0, amount) / unit); };
    double sum = 10 * size(career.streams, 1'000) + 3 * size(career.bestWeek, 100'000);
    sum += 12 * career.awards + 10 * career.hot100n1 + 3 * career.certs + 15 * career.diamonds;
    sum += 4 * career.albums + 4 * career.tours + 2 * career.goalsDone + 8 * career.tierScore + career.years;
    sum += 0.5 * career.songs + career.videos + 0.75 * career.features + 0.5 * career.productions;
    sum += 0.1 * career.hot100 + 0.05 * career.hot200;
    sum += 2 * size(career.fans, 1e6) + 2 * size(career.followers, 1e6) + size(career.cash, 1e6);
    sum += 0.5 * career.assets;
    return int64_t(std::floor(sum + 0.5));
}

size_t tier(int64_t score) {
    size_t tier = 0;
    while (tier + 1 < TIERS.size() && TIERS[tier + 1].from <= score) tier++;
    return tier;
}

std::string describe(const ArcEffects& effects) {
    std::string text;
    auto add = [&](double value, const std::string& amount) {
        if (value != 0) text += (text.empty() ? "" : ", ") + std::string(value > 0 ? "+" : "-") + amount;
    };
    auto percent = [](double part) { return functions::fixed(std::floor(std::abs(part) * 100 + 0.5), 0) + "% "; };
    auto points = [](double value) { return functions::plain(std::abs(value)) + " "; };
    add(effects.casual, percent(effects.casual) + "AUDIENCE");
    add(effects.loyalty, percent(effects.loyalty) + "LOYALTY");
    add(effects.popularity, points(effects.popularity) + "POPULARITY");
    add(effects.cash, "CASH");
    add(effects.stress, points(effects.stress) + "STRESS");
    return text;
}

int64_t cashUnit(int tierScore) {
    double unit = 2'000.0 * (1 + tierScore) * (1 + tierScore);
    return int64_t(std::floor(unit / 100 + 0.5)) * 100;
}

const std::array<Arc, 3> ARCS{{
    {"underdog",
     "THE UNDERDOG",
     {{
         {"A local station has a hole in its programme on Thursday at 6 a.m. They offer it to you. Your set isn't "
          "ready, and neither is anybody else at 6 a.m.",
          {{{"TAKE THE SLOT", {.casual = 0.05, .stress = 4}}, {"KEEP GRINDING", {.loyalty = 0.01}}}}},
         {"Eleven seconds of you, filmed from behind a pillar, are going around. Under the clip, a label scout "
          "asks "
          "who that is. So do forty thousand others.",
          {{{"POST THE FULL VIDEO", {.casual = 0.08, .popularity = 1}}, {"STAY MYSTERIOUS", {.loyalty = 0.02}}}},
          "Somebody taped you from behind a pillar, and copies are going around. On one of them, a label scout has "
          "written: who is that? So have half the students in town.",
          "HAND OUT THE WHOLE TAPE"},
         {"The scout has a contract with her. It is small, it is real, and there is a pen lying on it. She says "
          "that "
          "you needn't read the back.",
          {{{"SIGN THE PAPERS", {.loyalty = -0.02, .popularity = 2, .cash = 1}},
            {"STAY INDEPENDENT", {.loyalty = 0.03, .popularity = 1}}}}},
     }}},
    {"rising",
     "THE RISE",
     {{
         {"A magazine wants you on its cover. The photographer wants you in a bathtub full of oranges. The "
          "deadline "
          "is tomorrow.",
          {{{"DO THE COVER", {.casual = 0.06, .popularity = 1, .stress = 3}}, {"SAY NO", {.loyalty = 0.02}}}}},
         {"Old friends are in town, and every club suddenly knows your name. They look at you, then at the door "
          "that "
          "opens by itself.",
          {{{"THROW A PARTY", {.popularity = 2, .cash = -1, .stress = -3}}, {"STAY HUMBLE", {.loyalty = 0.02}}}}},
         {"A festival has lost its headliner to a bad oyster. The main stage is yours, at one in the morning, "
          "after "
          "three shows in three days.",
          {{{"TAKE THE SLOT", {.casual = 0.08, .stress = 5}, &strings::FESTIVAL_SLOT},
            {"SAVE YOUR VOICE", {.loyalty = 0.01, .stress = -4}}}}},
     }}},
    {"comeback",
     "THE COMEBACK",
     {{
         {"Your name has slipped off the charts, and a quiz show has used it as the hard question. On your desk "
          "lies "
          "a song that is nothing but you and one microphone.",
          {{{"RELEASE SOMETHING RAW", {.loyalty = 0.03, .stress = 3}},
            {"WAIT FOR THE RIGHT MOMENT", {.stress = -2}}}}},
         {"A journalist who has followed you from the start wants to talk about the quiet years. The recorder is "
          "on. "
          "\"What happened?\"",
          {{{"BE HONEST", {.casual = 0.03, .loyalty = 0.02}},
            {"BLAME THE INDUSTRY", {.loyalty = -0.02, .popularity = 1}}}}},
         {"One of the biggest voices of the country has kept a verse free for you. Half of the studio bill is "
          "yours, "
          "and so would be half of the credit.",
          {{{"SAY YES", {.casual = 0.1, .cash = -0.5}}, {"GO SOLO", {.loyalty = 0.03}}}}},
     }}},
}};

const Arc* arc(std::string_view key) {
    auto found = std::ranges::find(ARCS, key, &Arc::key);
    return found == ARCS.end() ? nullptr : &*found;
}

std::vector<std::string> eligible(const ArcFacts& facts) {
    std::vector<std::string> keys;
    if (facts.weeksPlayed < MIN_WEEKS_PLAYED) return keys;
    if (facts.fameTier >= 9) keys.push_back("underdog");
    if (facts.fameTier <= 8 && facts.ratio >= 1.5) keys.push_back("rising");
    if (facts.fameTier <= 12 && facts.peakOverLast >= 2) keys.push_back("comeback");
    return keys;
}

} // namespace game::story::model
