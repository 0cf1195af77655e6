/*
 * Turns the written name of a cue into a row of constant tables, and that row into seconds on the
 * stage. `lookup` picks the table by what stands before the colon and gives back a `Verb` whose
 * `spec` points into it; `duration` reads that spec with the cue's arguments and options, asking
 * `lineSeconds` where a text sets the pace. The sounds have a table of their own, searched the
 * same way. Rows are static, so pointers to them stay good for the whole run.
 */
#include "saga/film/verbs.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace game::saga::film {

namespace verbs {

namespace {

using enum Kind;
constexpr auto FIXED = VerbSpec::FIXED, OPTION = VerbSpec::OPTION, WALK = VerbSpec::WALK, LINE = VerbSpec::LINE,
               WAIT = VerbSpec::WAIT;

constexpr double WALKING = 1.8, RUNNING = 1;

// A row is a name, seconds, how the length is found and how many leading arguments are texts. Zero
// beside LINE is a placeholder, as `duration` works that length out from the words; zero in a
// FIXED row such as `run` is the real answer.
constexpr VerbSpec ACTORS[] = {{"enter", WALKING, WALK},
                               {"exit", WALKING, WALK},
                               {"walk_to", WALKING, OPTION},
                               {"run_to", RUNNING, OPTION},
                               {"say", 0, LINE, 1},
                               {"mood", 0.2},
                               {"emote", 1.4},
                               {"nod", 0.7},
                               {"shake", 0.9},
                               {"shrug", 0.9},
                               {"tilt", 0.8},
                               {"lean_in", 0.9},
                               {"lean_back", 0.9},
                               {"flinch", 0.5},
                               {"tremble", 1.5, OPTION},
                               {"slump", 1},
                               {"jump", 0.6},
                               {"stagger", 0.8},
                               {"fall", 1.1},
                               {"sit", 1},
                               {"stand", 1},
                               {"turn_away", 0.7},
                               {"turn_back", 0.7},
                               {"look", 0.6},
                               {"hold", 0.4},
                               {"drop", 0.5},
                               {"run", 0},
                               {"halt", 0}};
// The underscore keeps these names apart from the enumerators that `using enum Kind` brings in.
// `shake` is an actor's verb as well: `mom:shake` takes a fixed 0.9 s, `cam:shake` 0.6 s or its
// `dur`.
constexpr VerbSpec CAMERA_[] = {{"push", 3, OPTION},   {"pull", 3, OPTION},    {"pan", 2.5, OPTION},
                                {"whip", 0.5, OPTION}, {"shake", 0.6, OPTION}, {"roll", 1.5, OPTION},
                                {"rack", 1, OPTION},   {"handheld", 0},        {"cut", 0}};
constexpr VerbSpec WORLD_[] = {{"state", 0}};
constexpr VerbSpec PHONE_[] = {{"show", 0.4},          {"hide", 0.4},
                               {"msg", 0.8, FIXED, 2}, {"counter", 2.5, OPTION, 1},
                               {"hearts", 1.5},        {"notify", 0.6, FIXED, 2}};
constexpr VerbSpec GLOBALS[] = {{"narrate", 0, LINE, 1},
                                {"title", 2.8, OPTION, 2},
                                {"lower_third", 2.5, OPTION, 2},
                                {"flash", 0.35},
                                {"dip", 1, OPTION},
                                {"freeze", 0.8, OPTION},
                                {"slowmo", 1.5, OPTION},
                                {"grade", 0.8},
                                {"light", 0.6},
                                {"vignette", 0.8},
                                {"bars", 0.8},
                                {"music", 0},
                                {"ambience", 0},
                                {"sfx", 0},
                                {"stinger", 0},
                                {"wait", 1, WAIT},
                                {"beat", 4, OPTION},
                                {"beat_tick", 0}};

const VerbSpec* within(std::span<const VerbSpec> table, std::string_view name) {
    auto found = std::ranges::find(table, name, &VerbSpec::name);
    return found == table.end() ? nullptr : &*found;
}

} // namespace

bool isOne(std::span<const std::string_view> names, std::string_view name) {
    return std::ranges::find(names, name) != names.end();
}

// `mom:say` gives an ACTOR with target `mom`; `say` alone is sought among the globals, isn't
// there, and the answer is empty. A prefix other than cam, world or phone counts as a role, and
// whether that role exists isn't checked here.
std::optional<Verb> lookup(std::string_view verb) {
    size_t colon = verb.rfind(':');
    std::string_view before = colon == std::string_view::npos ? "" : verb.substr(0, colon),
                     name = colon == std::string_view::npos ? verb : verb.substr(colon + 1);
    Verb found{.name = std::string(name)};
    if (colon == std::string_view::npos) {
        found.spec = within(GLOBALS, name);
    } else if (before == "cam") {
        found.kind = CAMERA;
        found.spec = within(CAMERA_, name);
    } else if (before == "world") {
        found.kind = WORLD;
        found.spec = within(WORLD_, name);
    } else if (before == "phone") {
        found.kind = PHONE;
        found.spec = within(PHONE_, name);
    } else {
        found.kind = ACTOR;
        found.target = before;
        found.spec = within(ACTORS, name);
    }
    // A Verb that is handed out has a spec, so callers can follow it without a null check.
    return found.spec ? std::optional(found) : std::nullopt;
}

// Forty Latin letters take 0.5 + 40 × 0.05 = 2.5 s; eight would come to 0.9 s and are raised to
// 1.6 s.
double lineSeconds(std::string_view text) {
    constexpr double LEAST = 1.6, BEGIN = 0.5, CHARACTER = 0.05;
    constexpr double SYLLABLE = 2.5; // of those letters that a Chinese character stands for
    double characters = 0;
    // Counts UTF-8 characters by their first bytes; bytes of the form 10xxxxxx continue a
    // character and are skipped. First bytes from 0xE3 up, where U+3000 begins, weigh 2.5, so ten
    // Chinese characters count as 25 and take 1.75 s, while a Polish ż counts as 1.
    for (unsigned char c : text)
        if ((c & 0xC0) != 0x80) characters += c >= 0xE3 ? SYLLABLE : 1;
    return std::max(LEAST, BEGIN + CHARACTER * characters);
}

// A numeric `dur` replaces the length of OPTION, WALK and LINE verbs; FIXED and WAIT ignore it. A
// `dur` that isn't a number is treated as absent.
double duration(const VerbSpec& spec, const std::vector<Json>& arguments, const Json& options) {
    auto number = [](const Json& value) {
        return value.is_number() ? std::optional(value.get<double>()) : std::nullopt;
    };
    std::optional<double> asked;
    if (auto dur = options.find("dur"); dur != options.end()) asked = number(*dur);
    switch (spec.length) {
    case VerbSpec::OPTION: return asked.value_or(spec.seconds);
    case VerbSpec::WALK: {
        auto style = options.find("style");
        return asked.value_or(style != options.end() && *style == "run" ? RUNNING : WALKING);
    }
    case VerbSpec::LINE:
        // A first argument that is missing or no string is timed as an empty text, which gives the
        // 1.6 s minimum.
        return asked.value_or(
            lineSeconds(!arguments.empty() && arguments[0].is_string() ? arguments[0].get<std::string>() : ""));
    // The first argument is itself the length: 2.5 waits 2.5 s, while none or a non-number falls
    // back to the table's 1 s.
    case VerbSpec::WAIT: return arguments.empty() ? spec.seconds : number(arguments[0]).value_or(spec.seconds);
    default: return spec.seconds;
    }
}

} // namespace verbs

namespace audio_catalog {

// `loop()` is true for whatever kind isn't "sfx", so the spelling of a kind matters. The name also
// makes the path, `rain` being audio/film/rain.wav, so a sound and its file are renamed together.
static constexpr FilmSound SOUNDS[] = {{"lofi_night", "music", 26.7, 72},
                                       {"tension", "music", 21.3, 90},
                                       {"chase_beat", "music", 13.7, 140},
                                       {"freestyle_beat", "music", 13.7, 140},
                                       {"hopeful_pad", "music", 24, 80},
                                       {"big_moment", "music", 19.2, 100},
                                       {"room_night", "ambience", 12},
                                       {"rain", "ambience", 12},
                                       {"city_night", "ambience", 14},
                                       {"laundromat_hum", "ambience", 10},
                                       {"crowd", "ambience", 12},
                                       {"cell_block", "ambience", 12},
                                       {"door_slam", "sfx", 0.9},
                                       {"door_knock", "sfx", 0.8},
                                       {"cell_clang", "sfx", 2.4},
                                       {"footsteps_run", "sfx", 2.5},
                                       {"footsteps_walk", "sfx", 2.8},
                                       {"keys", "sfx", 1.1},
                                       {"phone_buzz", "sfx", 0.9},
                                       {"phone_ping", "sfx", 0.5},
                                       {"shutter", "sfx", 0.3},
                                       {"heartbeat", "sfx", 2},
                                       {"siren", "sfx", 4},
                                       {"whoosh", "sfx", 0.7},
                                       {"riser", "sfx", 3},
                                       {"impact", "sfx", 1.4},
                                       {"bass_drop", "sfx", 1.6},
                                       {"applause", "sfx", 3.5},
                                       {"paper", "sfx", 0.6},
                                       {"table_slam", "sfx", 0.8},
                                       {"whistle", "sfx", 1},
                                       {"click", "sfx", 0.2}};
// The array takes its size from its rows, so adding or removing a sound won't compile until this
// number follows.
static_assert(std::size(SOUNDS) == 32);

const FilmSound* get(std::string_view name) {
    auto found = std::ranges::find(SOUNDS, name, &FilmSound::name);
    return found == std::end(SOUNDS) ? nullptr : &*found;
}

} // namespace audio_catalog

} // namespace game::saga::film
