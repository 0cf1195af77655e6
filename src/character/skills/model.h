// What skills are made of, and what practice brings: each skill is the sum of three moves.
#pragma once

#include <array>
#include <span>
#include <string_view>

namespace game::skills::model {

inline constexpr int MAX_MOVE = 34, MAX_SKILL = 100; // three full moves count as 100
inline constexpr int SESSION_ENERGY = 15, ENERGY_PER_LEVEL = 1;
inline constexpr int SESSION_GAIN = 1, FOCUS_BONUS = 1, STREAK_BONUS = 1, COACH_BONUS = 1;
inline constexpr int SESSIONS_A_WEEK = 999'999; // as many as the energy allows
inline constexpr int HIRE_WEEKS = 4;            // salaries that a coach asks in advance

using Levels = std::array<int, 3>; // of a skill's moves

struct SkillDef {
    std::string_view key, name;
    std::array<std::string_view, 3> moves;
};
inline constexpr std::array<SkillDef, 5> ALL{{{"lyrics", "LYRICS", {"HOOKS", "WORDPLAY", "STORYTELLING"}},
                                              {"flow", "FLOW", {"CADENCE", "SYLLABLES", "SWITCHING"}},
                                              {"voice", "VOICE", {"RANGE", "BREATH", "MELODY"}},
                                              {"prod", "PRODUCTION", {"BEATS", "MIXING", "SOUND"}},
                                              {"acting", "ACTING", {"EMOTION", "DELIVERY", "PRESENCE"}}}};
inline constexpr std::span<const SkillDef> SKILLS{ALL.data(),
                                                  4}; // of music: these stand in the character's row too
inline constexpr const SkillDef& ACTING = ALL[4];

struct SongSessionDef {
    std::string_view id, skill, move;
    double quality; // of the song
};
inline constexpr std::array<SongSessionDef, 3> SONG_SESSIONS{
    {{"WRITE", "lyrics", "WORDPLAY", 0.25}, {"RECORD", "voice", "MELODY", 0.35}, {"MIX", "prod", "MIXING", 0.4}}};

struct CoachDef {
    std::string_view id, name; // the id is the skill
    int salary, weeks;
    int fee() const { return salary * HIRE_WEEKS; }
};
inline constexpr std::array<CoachDef, 5> COACHES{{{"lyrics", "LYRICS COACH", 1'500, 8},
                                                  {"flow", "FLOW COACH", 2'000, 8},
                                                  {"voice", "VOCAL COACH", 2'500, 8},
                                                  {"prod", "PRODUCER MENTOR", 3'000, 12},
                                                  {"acting", "ACTING COACH", 2'500, 8}}};

const SkillDef* find(std::string_view key);  // nullptr for none
const SkillDef& skill(std::string_view key); // lyrics for none
const CoachDef* coach(std::string_view id);
const SongSessionDef* session(std::string_view id);

int total(const Levels& levels);
Levels levelsFor(double value); // a total, spread over the moves
constexpr int cost(int level) { return SESSION_ENERGY + ENERGY_PER_LEVEL * level; }

struct Context {
    bool focused = false, streak = false, coach = false;
};
constexpr int gain(const Context& context) {
    return SESSION_GAIN + FOCUS_BONUS * context.focused + STREAK_BONUS * context.streak +
           COACH_BONUS * context.coach;
}

} // namespace game::skills::model
