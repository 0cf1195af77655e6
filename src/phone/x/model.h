// What a post on the micro-blog says beside its words: whom it mentions, which songs and topics it tags, and what
// that is worth.
#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace game::x::model {

inline constexpr size_t MAX_LENGTH = 280;  // characters of a post
inline constexpr int RELATIONSHIP = 2;     // points that a mention is worth to the artist
inline constexpr int MAX_MENTIONS = 2;     // so many count in one post
inline constexpr int MAX_HYPE_SONGS = 2;   // and so many songs
inline constexpr double TREND_REACH = 1.1; // of a post that carries what people talk about

// ASCII letters and digits alone, in small letters: names, handles, titles and topics are compared like this.
std::string squash(std::string_view text);

struct Parsed {
    std::vector<std::string> mentions, tags; // squashed, each once, in their order
};
Parsed parse(std::string_view text);

struct Known { // by squashed name
    std::map<std::string, int64_t> artists, songs;
    std::set<std::string> trends;
};
struct Bonuses {
    std::vector<int64_t> artists; // each likes the player a little more
    std::vector<int64_t> songs;   // people wait for them a little more
    double reach = 1;
};
Bonuses bonuses(const Parsed& post, const Known& known);

// Nothing, or why a post can't be sent: "EMPTY" or "TOO LONG".
std::string lengthRefusal(std::string_view text, size_t most = MAX_LENGTH);

} // namespace game::x::model
