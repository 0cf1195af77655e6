// What a cue can ask of the stage, how long it takes, and the names of places, moods, things, sounds and sets.
//
//     "mom:say" an actor's · "cam:push" the camera's · "world:state" the set's · "phone:msg" the phone's ·
//     "narrate"
#pragma once

#include <array>
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace game::saga::film {

using Json = nlohmann::json;

namespace verbs {

inline constexpr std::array<std::string_view, 5> POSITIONS{"left", "center", "right", "offleft", "offright"};
inline constexpr std::array<std::string_view, 7> MOODS{"neutral", "happy", "sad",    "angry",
                                                       "shocked", "tired", "worried"};
inline constexpr std::array<std::string_view, 4> BEATS{"bob", "pulse", "kick", "flash"};
inline constexpr std::array<std::string_view, 5> EMOTES{"cry", "sweat", "anger", "shock", "sparkle"};
inline constexpr std::array<std::string_view, 10> PROPS{"phone", "notebook", "mic",    "cup",  "cash",
                                                        "card",  "cuffs",    "letter", "keys", "notice"};
inline constexpr std::array<std::string_view, 6> GRADES{"neutral", "teal", "warm", "prison", "street", "golden"};

bool isOne(std::span<const std::string_view> names, std::string_view name);

enum class Kind { ACTOR, CAMERA, WORLD, PHONE, GLOBAL };

struct VerbSpec {
    std::string_view name;
    double seconds = 0;
    enum { FIXED, OPTION, WALK, LINE, WAIT } length = FIXED; // OPTION: the cue's `dur`, where it has one
    int texts = 0;                                           // so many of its first arguments are read by people
};
struct Verb {
    Kind kind = Kind::GLOBAL;
    std::string target; // of an actor's: the role
    std::string name;
    const VerbSpec* spec = nullptr;
};
std::optional<Verb> lookup(std::string_view verb);

double lineSeconds(std::string_view text); // that a line stays to be read
double duration(const VerbSpec&, const std::vector<Json>& arguments, const Json& options);

} // namespace verbs

namespace audio_catalog {
struct FilmSound {
    std::string_view name, kind; // "music", "ambience" or "sfx"
    double seconds = 0;
    int bpm = 0; // of music
    bool loop() const { return kind != "sfx"; }
    std::string file() const { return "audio/film/" + std::string(name) + ".wav"; }
};
const FilmSound* get(std::string_view name);
inline bool has(std::string_view name) { return get(name) != nullptr; }
} // namespace audio_catalog

namespace sets_catalog {
inline constexpr std::array<std::string_view, 15> NAMES{
    "apartment_night", "apartment_day", "street_night", "street_rain", "street_dusk",
    "squad_car",       "interrogation", "cell",         "laundromat",  "bedroom_night",
    "studio",          "yard",          "office",       "stage",       "black"};
inline bool has(std::string_view name) { return verbs::isOne(NAMES, name); }
} // namespace sets_catalog

} // namespace game::saga::film
