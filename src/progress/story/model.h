// What a career's legacy is worth, and the chapters that befall a story career.
#pragma once

#include "core/i18n/i18n.h"
#include "progress/goals/metrics.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace game::story::model {

// ---- the legacy

struct Figures : goals::metrics::CareerFigures {
    double goalsDone = 0;
    double years = 0; // whole ones
};

struct Tier {
    int64_t from; // score
    const char* name;
};
inline constexpr std::array<Tier, 6> TIERS{
    {{0, "UNKNOWN"}, {50, "LOCAL NAME"}, {150, "RISING NAME"}, {300, "STAR"}, {500, "ICON"}, {800, "LEGEND"}}};

int64_t score(const Figures&);
size_t tier(int64_t score); // place in TIERS

// ---- the chapters

inline constexpr int WEEKS_TO_ANSWER = 4;     // then the second answer is taken
inline constexpr int WEEKS_BETWEEN_BEATS = 3; // from an answer to the next decision
inline constexpr int COOLDOWN = 24;           // weeks from one chapter to the next
inline constexpr double CHANCE = 0.06;        // a week, that one is tried then
inline constexpr int MIN_WEEKS_PLAYED = 24;

struct ArcEffects { // of an answer
    double casual = 0, loyalty = 0;
    double popularity = 0;
    double cash = 0; // in units that grow with the fame
    double stress = 0;
};
std::string describe(const ArcEffects&); // "+5% AUDIENCE, -CASH"
int64_t cashUnit(int tierScore);

struct Beat {
    const char* text;
    struct Answer {
        const char* label;
        ArcEffects effects;
        const i18n::Text* own = nullptr; // where the label alone doesn't say enough to be translated
        std::string text() const { return own ? own->in() : i18n::tr(label); }
    };
    std::array<Answer, 2> answers;
    const char *early = nullptr,
               *earlyAnswer = nullptr; // before the internet: the text, and the first answer's label
};
struct Arc {
    const char *key, *title;
    std::array<Beat, 3> beats;
};
extern const std::array<Arc, 3> ARCS;
const Arc* arc(std::string_view key);

struct ArcFacts {
    int fameTier = 13;
    int weeksPlayed = 0;
    double ratio = 0;        // of the newest week's streams to those twelve weeks before; 0 when it's too early
    double peakOverLast = 0; // of the best week's streams to the newest one's
};
std::vector<std::string> eligible(const ArcFacts&);

} // namespace game::story::model
