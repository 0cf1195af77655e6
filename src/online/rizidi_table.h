// All that players keep on the server: a row for each kind of record. The judge of writes, the judge of reads, the
// length of an answer and the rules of a hosted database come from here; what no row allows is refused.
#pragma once

#include <cstdint>
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace game::online::rizidi_rules {

using Json = nlohmann::json;

struct Value {
    std::string_view name; // as a field
    enum Kind {
        TEXT,
        NEWS, // a text that others haven't read before, unless it's a name that they know
        NUMBER,
        TIME, // that has come, in milliseconds: nothing stays above what is written later
        YES,
        ME,   // the writer's id, for good
        NICK, // a nickname that is the writer's now
        EACH, // a list of its only field
        RECORD
    } kind;
    double most = 0, least = 0; // bytes, or the number itself; what has a least length must be there
    std::string_view like = {}; // a name in `patterns`
    std::vector<Value> fields = {};
};

// Names of path parts and texts, and what they look like. Any other name of a part stands for a player's id.
const std::map<std::string_view, std::string>& patterns();

struct Change {
    const Json& tree; // as it was
    const std::string& uid;
    int64_t now;
    std::map<std::string_view, std::string> parts = {}; // of the path, by name
    const Json *before = nullptr, *after = nullptr;     // the record
};

enum Demands {
    EARLY = 1,       // also of players who have no nickname yet
    ONCE = 2,        // it stays as it was written, at the pace of talk
    SAID = 4 | ONCE, // and gets its key from the server
    HEARD = 8,       // nobody hears of a banned player
    UNMUTED = 16 | HEARD,
    GROWN = 32 | HEARD // an account is a day old: new ones are made in no time. `since/ID` is the server's own note
};

constexpr size_t ALL = SIZE_MAX;

struct More {
    size_t page = 0;                              // how many come in one answer, 0 where they are read one by one
    std::string_view by = "$key";                 // the field that sorts them; the last ones come
    size_t most = 0;                              // on one list, or said by one player in a day
    std::string_view after = {}, unless = {};     // a place where something must be, or nothing
    std::string (*also)(const Change&) = nullptr; // what else speaks against it
};
struct Row {
    std::string_view path; // its named parts are in capitals
    // Parts that must be one's own, PLAYERS, ADMINS or ANYBODY.
    std::string_view writes, removes, reads;
    Value value;
    int demands = 0;
    More more = {};
    bool asks(Demands what) const { return (demands & what) == what; }
};
const std::vector<Row>& table();

std::vector<std::string_view> split(std::string_view text, char at); // a path, or who may do something
inline bool isName(std::string_view part) { return part[0] >= 'A' && part[0] <= 'Z'; }

} // namespace game::online::rizidi_rules
