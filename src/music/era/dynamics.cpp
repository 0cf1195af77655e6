#include "music/era/dynamics.h"

#include "core/time/calendar.h"
#include "music/era/history.h"
#include "music/era/model.h"

#include <algorithm>
#include <cmath>

namespace game::era::dynamics {

namespace {

constexpr double START_CHANCE = 0.045;
constexpr size_t MAX_ACTIVE = 2;
constexpr double BOOM_PULL = 1.3;
constexpr double SLUMP_PULL = 0.6;
constexpr double WAVE_PULL = 0.25;

constexpr std::string_view BOOM_CAUSES[] = {"a viral dance challenge",  "a breakout festival season",
                                            "a hit movie soundtrack",   "a streaming playlist push",
                                            "a new star crossing over", "a nostalgia revival",
                                            "a TicTok trend",           "a stadium tour everyone is talking about"};
// The same before the internet.
constexpr std::string_view EARLY_BOOM_CAUSES[] = {
    "a nostalgia revival",      "a breakout festival season",
    "a hit movie soundtrack",   "a new star crossing over",
    "a new star crossing over", "a nostalgia revival",
    "a hit movie soundtrack",   "a stadium tour everyone is talking about"};
static_assert(std::size(EARLY_BOOM_CAUSES) == std::size(BOOM_CAUSES));
constexpr std::string_view SLUMP_CAUSES[] = {
    "listener fatigue", "a backlash against the sound", "a scandal around its biggest star",
    "radio moving on",  "a wave of copycat releases",   "its stars going quiet"};

std::span<const std::string_view> causes(bool boom) {
    if (boom) return BOOM_CAUSES;
    return SLUMP_CAUSES;
}

} // namespace

std::optional<GenreMove> maybeStart(std::span<const GenreMove> active, const std::optional<model::Shares>& shares,
                                    Random& random, int abs) {
    if (active.size() >= MAX_ACTIVE) return {};
    if (random.fraction() >= START_CHANCE) return {};

    std::vector<size_t> candidates;
    for (size_t g = 0; g < genres::LIST.size(); g++)
        if (std::none_of(active.begin(), active.end(),
                         [&](const GenreMove& move) { return move.genre == genres::LIST[g]; }))
            candidates.push_back(g);
    if (candidates.empty()) return {};

    GenreMove move{.startAbs = abs};
    size_t genre = candidates[size_t(random.fraction() * candidates.size())];
    move.genre = genres::LIST[genre];
    // Small genres tend to boom, big ones to slump.
    double share = shares ? (*shares)[genre] : 0.15;
    double boomChance = share < 0.1 ? 0.7 : share > 0.3 ? 0.4 : 0.55;
    move.boom = boomChance > random.fraction();
    move.strength = 0.25 + random.fraction() * 0.55;
    move.length = 14 + int(random.fraction() * 27);
    move.cause = int(random.fraction() * causes(move.boom).size()) + 1;
    return move;
}

double multiplier(const GenreMove& move, int abs) {
    // It rises over the first third of its length and fades over the rest.
    double time = double(abs - move.startAbs) / std::max(1, move.length);
    double ramp = time < 0 || time > 1 ? 0 : time < 0.35 ? time / 0.35 : 1 - (time - 0.35) / 0.65;
    double effect = ramp * move.strength;
    return move.boom ? 1 + BOOM_PULL * effect : 1 - SLUMP_PULL * effect;
}

model::PerGenre<double> pulls(std::span<const GenreMove> moves, int abs, std::span<const StyleWave> waves) {
    model::PerGenre<double> pulls;
    pulls.fill(1);
    for (const GenreMove& move : moves)
        if (int genre = genres::indexOf(move.genre); genre >= 0) pulls[genre] *= multiplier(move, abs);
    for (const StyleWave& wave : waves)
        if (int genre = genres::indexOf(wave.genre); genre >= 0 && wave.heat > 0)
            pulls[genre] *= 1 + WAVE_PULL * std::min(1.0, wave.heat);
    return pulls;
}

std::string_view cause(const GenreMove& move) {
    auto list = causes(move.boom);
    int year = time::calendar::yearOf(move.startAbs);
    constexpr int CHALLENGES = 2015; // from then on people film themselves dancing
    if (move.boom && year >= history::FIRST_YEAR &&
        (model::isAnalog(year) || (year < CHALLENGES && move.cause == 1)))
        list = EARLY_BOOM_CAUSES;
    return move.cause >= 1 && move.cause <= int(list.size()) ? list[move.cause - 1] : list.front();
}

std::string_view headline(const GenreMove& move) { return move.boom ? "# is booming: #" : "# is slumping: #"; }

int weeksLeft(const GenreMove& move, int abs) { return std::max(0, move.startAbs + move.length - abs); }

bool finished(const GenreMove& move, int abs) { return move.startAbs + move.length < abs; }

} // namespace game::era::dynamics
