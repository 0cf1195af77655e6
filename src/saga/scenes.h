// The chapters of the story careers, written as data in assets/saga: a scene is a list of steps, a step its kind
// and what belongs to it, a shot a set, its cast and a timeline of cues.
//
//     ["shot", {"id": "paper", "set": "apartment_night", "cast": {"player": {"at": "left"}},
//               "timeline": [[0.5, "player:say", ["Come on.", "No już."]], ["after", "sfx", "paper", {"gap": 1}]]}]
//     ["decide", [{"label": ["Stay.", "Zostaję."], "set": {"ch1_resolve": "music"}, "jump": "music"}, ...]]
//     ["if", {"flag": "ch1_brother", "is": "truth"}, "tools"]    ["set", "ch1_brother", "truth"]
//     ["effects", [{"op": "cash", "amount": -20}]]    ["label", "music"]    ["goto", "morning"]    ["end"]
//
// A cue begins at a second of its shot, "after" the one before it or "with" it. Its verbs stand in film/verbs.cpp.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string_view>
#include <vector>

namespace game::saga::scenes {

using Script = nlohmann::json;

inline constexpr int CHAPTERS = 12; // so many there can be

std::optional<int> chapterOf(std::string_view scene); // by its id: "c01_notice" belongs to 1
const Script* chapter(int number);                    // nothing where it isn't written yet
const Script* get(std::string_view scene);
std::vector<const Script*> all();

} // namespace game::saga::scenes
