#include "online/rizidi_rules.h"

#include "online/config.h"
#include "online/pack_rules.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <vector>

namespace game::online::rizidi_rules {

const Json& at(const Json& tree, const std::vector<std::string>& path) {
    static const Json NOTHING;
    const Json* node = &tree;
    for (const std::string& key : path) {
        if (!node->is_object()) return NOTHING;
        auto found = node->find(key);
        if (found == node->end()) return NOTHING;
        node = &*found;
    }
    return *node;
}

namespace {

using Path = std::vector<std::string>;
const Verdict GOOD;
constexpr size_t LARGEST = 4000; // bytes

Verdict no(std::string reason) { return {false, std::move(reason)}; }
Verdict demand(bool met, const char* reason) { return met ? GOOD : no(reason); }

Path split(const std::string& path) {
    Path parts;
    for (size_t at = 0; at < path.size();) {
        size_t end = std::min(path.find('/', at), path.size());
        if (end > at) parts.push_back(path.substr(at, end - at));
        at = end + 1;
    }
    return parts;
}

bool isText(const Json& value, size_t least, size_t most) {
    if (!value.is_string()) return false;
    size_t size = value.get_ref<const std::string&>().size();
    return size >= least && size <= most;
}
bool serverValue(const Json& value) { return value.is_object() && value.contains(".sv"); }
bool isTime(const Json& value) { return value.is_number() || serverValue(value); }
bool plainName(const Json& value) {
    return isText(value, 1, 128) && std::ranges::all_of(value.get_ref<const std::string&>(), [](char c) {
               return std::isalnum((unsigned char)c) || c == '_' || c == '-';
           });
}

// Letters that look like others, or like nothing, would make two nicknames of one.
bool isLogin(const std::string& key) {
    return key.size() >= 3 && key.size() <= 16 && std::ranges::all_of(key, [](char c) {
               return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_';
           });
}
// "slot2" of three
bool numbered(const std::string& key, const std::string& word, int most) {
    for (int i = 1; i <= most; i++)
        if (key == word + std::to_string(i)) return true;
    return false;
}

bool within(const std::string& pair, const std::string& uid) {
    return !uid.empty() && (pair.starts_with(uid + "_") || pair.ends_with("_" + uid));
}
bool silenced(const Json& tree, const std::string& uid, int64_t now) {
    return sanctioned(tree, "bans", uid, now) || sanctioned(tree, "mutes", uid, now);
}

// What others have read of a player already. Nobody who is silenced says anything new with a name.
bool isKnown(const Json& tree, const std::string& uid, const Json& text) {
    const Json& mine = at(tree, {"profiles", uid});
    return text.is_null() || text == Json("") || text == Json("Player") || text == at(mine, {"name"}) ||
           text == at(mine, {"artist"}) || text == at(mine, {"status"});
}

Verdict attachments(const Json& record) {
    if (!record.is_object()) return GOOD;
    auto given = [&](const char* name) { return record.contains(name); };
    auto fits = [&](const char* name, const char* part, size_t most) {
        return record[name].is_object() && isText(at(record, {name, part}), 0, most);
    };
    if (given("img") && !isText(record["img"], 0, IMG_MAX)) return no("picture too big");
    if (given("reply") && !fits("reply", "text", 64)) return no("bad reply");
    if (given("card") && !(fits("card", "title", 80) && fits("card", "line", 120))) return no("bad card");
    if (given("invite") && !fits("invite", "artist", 64)) return no("bad invite");
    return GOOD;
}

// Others read these records whole, so nothing else may gather there. A field of a name in this list is such a
// record.
const std::map<std::string, std::set<std::string>, std::less<>> FIELDS{
    {"profiles",
     {"name", "artist", "code", "color", "provider", "seen", "avatarV", "avatarLast", "style", "status"}},
    {"style", {"accent", "name", "bubble", "banner"}},
    {"inbox", {"name", "last", "ts", "unread"}},
    {"avatars", {"img", "v"}},
    {"requests", {"name", "ts"}},
    {"challenge", {"score", "name", "ts"}},
    {"leaderboard", {"name", "ownerUid", "score", "tier", "year", "week", "updatedAt"}},
    {"reports", {"by", "about", "text", "where", "ts"}},
    {"publicPacks", {"name", "author", "ownerUid", "artists", "status", "createdAt"}},
    {"artist", {"nick", "price"}},
    {"message", {"uid", "name", "text", "ts", "av", "nc", "img", "reply", "card", "invite"}},
    {"reply", {"id", "text"}},
    {"card", {"kind", "title", "line"}},
    {"invite", {"artist", "fans", "accepted"}}};

bool known(std::string_view kind, const Json& record) {
    const std::set<std::string>& names = FIELDS.find(kind)->second;
    return record.is_object() && std::ranges::all_of(record.items(), [&](const auto& field) {
               const Json& value = field.value();
               if (!names.contains(field.key())) return false;
               if (serverValue(value)) return true;
               if (field.key() == "artists")
                   return std::ranges::all_of(value, [](const Json& each) { return known("artist", each); });
               if (value.is_structured()) return FIELDS.contains(field.key()) && known(field.key(), value);
               return field.key() == "img" || !value.is_string() || isText(value, 0, 300);
           });
}

Verdict message(const Json& tree, const Json& value, const std::string& uid, int64_t now) {
    if (at(value, {"uid"}) != uid) return no("only as yourself");
    if (silenced(tree, uid, now)) return no("muted or banned");
    if (!isText(at(value, {"text"}), 1, 300)) return no("bad text");
    if (!known("message", value)) return no("unknown field");
    return attachments(value);
}

Verdict card(const Json& value) {
    if (!value.is_object()) return no("bad card");
    for (const auto& [name, entry] : value.items()) {
        auto field = std::ranges::find(CARD_FIELDS, name, &CardField::name);
        if (field == CARD_FIELDS.end()) return no("unknown field " + name);
        if (name == "ts" && serverValue(entry)) continue;
        if (field->text ? !entry.is_string() : !entry.is_number()) return no("bad " + name);
        if (field->text && !isText(entry, 0, size_t(field->limit))) return no(name + " too long");
        if (!field->text && !(entry.get<double>() >= 0 && entry.get<double>() <= field->limit))
            return no(name + " out of range");
    }
    return GOOD;
}

// What others read has a size that they can bear, whatever it holds.
size_t largest(const std::string& branch) {
    if (branch == "cloudSaveData") return SIZE_MAX;
    if (branch == "publicPacks") return 100'000;
    return branch == "dms" || branch == "avatars" ? IMG_MAX + LARGEST : LARGEST;
}

// Such a record, or one field of it: older ones may hold more, and their owners go on.
Verdict record(const Path& path, size_t depth, const std::string& method, const Json& value) {
    if (path.size() == depth) return demand(known(path[0], value), "unknown field");
    return demand(path.size() == depth + 1 && method == "PUT" &&
                      known(path[0], Json::object({{path[depth], value}})),
                  "unknown field");
}

// The same where nothing is changed later but the whole.
Verdict whole(const Path& path, size_t depth, const std::string& method, const Json& value) {
    if (path.size() != depth || method != "PUT") return no("it is written whole");
    return demand(known(path[0], value), "unknown field");
}

bool ownsNick(const Json& tree, const std::string& uid, std::string nick) {
    for (char& c : nick)
        if (c >= 'A' && c <= 'Z') c = char(c + 32);
    return at(tree, {"logins", nick, "uid"}) == Json(uid);
}

// On a board, and over a pack, stands somebody who has a nickname: accounts without one are made in no time.
bool named(const Json& tree, const std::string& uid) {
    const Json& name = at(tree, {"profiles", uid, "name"});
    return isText(name, 1, 16) && ownsNick(tree, uid, name);
}

Verdict board(const Path& path, const std::string& method, const Json& value, const std::string& uid) {
    const Json& score = at(value, {"score"});
    if (path.size() != 2 || path[1] != uid || at(value, {"ownerUid"}) != Json(uid)) return no("only as yourself");
    if (Verdict fits = whole(path, 2, method, value); !fits) return fits;
    return demand(score.is_number() && score.get<double>() <= pack_rules::HIGHEST_SCORE, "bad score");
}

Verdict pack(const std::string& method, const Json& value, const std::string& uid) {
    if (method != "POST") return no("a pack stays as it is");
    if (at(value, {"ownerUid"}) != Json(uid)) return no("only as yourself");
    if (!known("publicPacks", value)) return no("unknown field");
    std::string problem = pack_rules::problem(value);
    return demand(problem.empty(), problem.c_str());
}

// What is written one by one: a new child, in one piece. Nobody replaces what another has said, nor a part of it.
Verdict fresh(const Json& tree, const Path& path, size_t depth, const std::string& method) {
    if (method == "POST") return demand(path.size() == depth, "bad path");
    if (method != "PUT" || path.size() != depth + 1) return no("a message is written once, and whole");
    const Json& there = depth == 1 ? at(tree, {path[0], path[1]}) : at(tree, {path[0], path[1], path[2]});
    return demand(there.is_null(), "a message is written once, and whole");
}

} // namespace

bool ownName(const Json& tree, const std::string& uid, const Json& name) {
    if (name.is_null() || name == Json("Player") || name == at(tree, {"profiles", uid, "name"})) return true;
    return isText(name, 1, 16) && ownsNick(tree, uid, name);
}

double mostScore(int64_t week) { return SCORES_MAX[size_t((week % 4 + 4) % 4)]; }

double limit(std::string_view name) { return std::ranges::find(CARD_FIELDS, name, &CardField::name)->limit; }

bool admin(const Json& tree, const std::string& uid) {
    return !uid.empty() && at(tree, {"admins", uid}) == Json(true);
}

bool sanctioned(const Json& tree, const std::string& branch, const std::string& uid, int64_t now) {
    const Json& until = at(tree, {branch, uid, "until"});
    return until.is_number() && until.get<double>() > double(now);
}

Verdict check(const Json& tree, const std::string& method, const std::string& written, const Json& value,
              const std::string& uid, int64_t now) {
    Path path = split(written);
    path.resize(std::max<size_t>(path.size(), 1));
    const std::string branch = path[0], second = path.size() > 1 ? path[1] : "",
                      third = path.size() > 2 ? path[2] : "";
    bool removes = method == "DELETE";

    if (branch == "requests") {
        if (second.empty() || third.empty()) return no("bad path");
        if (removes) return demand(uid == second || uid == third, "not yours");
        if (uid != third) return no("only the sender writes a request");
        if (second == third) return no("not to yourself");
        return isText(at(value, {"name"}), 0, 64) ? whole(path, 3, method, value) : no("bad request");
    }
    if (branch == "accepted") {
        if (second.empty() || third.empty()) return no("bad path");
        if (removes) return demand(uid == second || uid == third, "not yours");
        if (uid != third) return no("only the one asked accepts");
        if (at(tree, {"requests", third, second}).is_null()) return no("no request");
        return demand(path.size() == 3 && value == Json(true), "bad accept");
    }
    if (branch == "seen" || branch == "typing") {
        if (second.empty() || path.size() != 3 || third != uid || !within(second, uid))
            return no("not your conversation");
        return demand(removes || isTime(value), "bad time");
    }
    if (branch == "dms" && path.size() > 3 && path[3] == "re") {
        if (path.size() != 5 || path[4] != uid || !within(second, uid)) return no("not your conversation");
        if (at(tree, {"dms", second, third}).is_null()) return no("no message");
        return demand(removes || (value.is_string() && std::ranges::count(REACTION_LIST, value.get<std::string>())),
                      "not a reaction");
    }
    if (branch == "dms") {
        if (!within(second, uid)) return no("not your conversation");
        if (removes) return no("messages stay");
        if (silenced(tree, uid, now)) return no("muted or banned");
        if (at(value, {"uid"}) != uid) return no("only as yourself");
        if (!isText(at(value, {"text"}), 0, 300)) return no("bad text");
        if (value.contains("re")) return no("not a reaction"); // each member sets their own, later
        if (!known("message", value)) return no("unknown field");
        if (Verdict whole = fresh(tree, path, 2, method); !whole) return whole;
        return attachments(value);
    }
    if (branch == "rooms") {
        if (!std::ranges::count(ROOMS, second)) return no("no such room");
        if (removes) return demand(admin(tree, uid), "admins only");
        if (Verdict good = message(tree, value, uid, now); !good) return good;
        return fresh(tree, path, 2, method);
    }
    if (branch == "cards") {
        if (path.size() != 2 || second != uid) return no("only your own card");
        return removes ? GOOD : method == "PUT" ? card(value) : no("bad card");
    }
    if (branch == "challenge") {
        if (removes) return demand(admin(tree, uid), "admins only");
        if (path.size() != 3 || third != uid) return no("only your own score");
        // By the server's clock; phones may be a day off.
        auto near = [&](int64_t days) { return second == std::to_string(week(now / 1000 + days * DAY)); };
        if (!near(-1) && !near(1)) return no("not this week's challenge");
        const Json& score = at(value, {"score"});
        if (!score.is_number() ||
            !(score.get<double>() >= 0 && score.get<double>() <= mostScore(std::stoll(second))))
            return no("bad score");
        if (Verdict fits = whole(path, 3, method, value); !fits) return fits;
        const Json& stored = at(tree, {"challenge", second, third, "score"});
        return demand(!stored.is_number() || score.get<double>() >= stored.get<double>(), "a score only grows");
    }
    return GOOD;
}

Verdict write(const Json& tree, const std::string& method, const std::string& written, const Json& value,
              const std::string& uid, int64_t now) {
    if (uid.empty()) return no("sign in");
    Path path = split(written);
    if (path.empty()) return no("bad path");
    const std::string branch = path[0], second = path.size() > 1 ? path[1] : "",
                      third = path.size() > 2 ? path[2] : "";
    bool removes = method == "DELETE" || value.is_null(), boss = admin(tree, uid);
    auto is = [&](std::initializer_list<std::string_view> names) { return std::ranges::count(names, branch) > 0; };

    if (size_t most = largest(branch); most != SIZE_MAX && value.dump().size() > most) return no("too large");
    // Only lists take what has no name yet.
    size_t list = is({"lobby", "reports", "publicPacks"}) ? 1 : is({"rooms", "dms"}) ? 2 : 0;
    if (method == "POST" && path.size() != list) return no("bad path");
    // Nobody hears of a banned player, by whatever way, nor anything new from a muted one.
    if (!removes && is({"requests", "reports", "avatars", "cards", "challenge", "leaderboard", "publicPacks"}) &&
        sanctioned(tree, "bans", uid, now))
        return no("banned");
    if (!removes && silenced(tree, uid, now)) {
        auto repeats = [&](const char* name) {
            return isKnown(tree, uid, third == name && branch == "profiles" ? value : at(value, {name}));
        };
        bool says = is({"avatars", "cards", "publicPacks"}) ||
                    (is({"requests", "challenge", "leaderboard"}) && !repeats("name")) ||
                    (branch == "profiles" && !(repeats("artist") && repeats("status")));
        if (says) return no("muted or banned");
    }
    if (is({"challenge", "leaderboard", "publicPacks"}) && !removes && !named(tree, uid)) return no("no nickname");
    if (branch == "leaderboard") return board(path, method, value, uid);
    if (branch == "publicPacks") return pack(method, value, uid);
    if (is({"admins", "announce"})) return demand(boss, "admins only");
    if (is({"bans", "mutes"}))
        return demand(boss && path.size() > 1 && (removes || !admin(tree, second)), "admins only");
    if (branch == "lobby") {
        if (removes) return demand(boss, "admins only");
        if (Verdict good = message(tree, value, uid, now); !good) return good;
        return fresh(tree, path, 1, method);
    }
    if (branch == "dms" && silenced(tree, uid, now)) return no("muted or banned");
    if (branch == "reports") {
        if (removes) return demand(boss, "admins only");
        if (at(value, {"by"}) != uid) return no("only as yourself");
        if (!plainName(at(value, {"about"})) || !isText(at(value, {"text"}), 0, 300)) return no("bad report");
        return known(branch, value) ? fresh(tree, path, 1, method) : no("unknown field");
    }
    if (branch == "profiles") {
        if (!second.empty() && second == uid) {
            if (Verdict fits = removes ? GOOD : record(path, 2, method, value); !fits) return fits;
            const Json& name = path.size() == 2 ? at(value, {"name"}) : third == "name" ? value : Json();
            return demand(ownName(tree, uid, name), "only your own name");
        }
        bool clears = method == "PATCH" && path.size() == 2 && value.is_object() && !value.empty();
        if (clears)
            for (const auto& [name, entry] : value.items())
                clears =
                    clears && ((name == "avatarV" && entry == Json(0)) || (name == "status" && entry == Json("")));
        return demand(boss && clears && at(tree, {"profiles", second}).is_object(), "only your own profile");
    }
    if (branch == "codes")
        return demand(path.size() == 2 && at(tree, {"codes", second}).is_null() && value == Json(uid),
                      "the code is taken");
    if (branch == "logins") {
        const Json& there = at(tree, {"logins", second});
        if (path.size() != 2 || !(there.is_null() || at(there, {"uid"}) == Json(uid)))
            return no("the nickname is taken");
        if (!removes && there.is_null() && silenced(tree, uid, now)) return no("muted or banned");
        if (!removes && !isLogin(second)) return no("not a nickname");
        return demand(removes || (method == "PUT" && at(value, {"uid"}) == Json(uid)), "only your own login");
    }
    if (branch == "inbox") {
        if (path.size() < 3 || (second != uid && third != uid)) return no("not your conversation");
        if (second != uid && silenced(tree, uid, now)) return no("muted or banned"); // its preview is read, too
        return removes ? GOOD : record(path, 3, method, value);
    }
    if (branch == "avatars" && removes && boss) return GOOD;
    if (branch == "avatars" && !removes && second == uid) return record(path, 2, method, value);
    if (branch == "cloudSaveData" && !removes && second == uid)
        return demand(method == "PUT" && path.size() == 5 && numbered(third, "slot", config::SAVE_SLOTS) &&
                          numbered(path[4], "c", config::SAVE_CHUNKS) && value.is_string(),
                      "bad path");
    if (branch == "cloudSaves" && !removes && second == uid)
        return demand(path.size() == 3 && numbered(third, "slot", config::SAVE_SLOTS), "bad path");
    if (is({"friends", "blocks", "avatars", "cloudSaves", "cloudSaveData"}))
        return demand(!second.empty() && second == uid, "not yours");
    if (is({"requests", "accepted", "seen", "typing", "dms", "rooms", "cards", "challenge"}))
        return check(tree, removes ? "DELETE" : method, written, value, uid, now);
    return no("no such branch");
}

bool read(const Json& tree, const std::string& wanted, const std::string& uid) {
    Path path = split(wanted);
    const std::string branch = path.empty() ? "" : path[0], second = path.size() > 1 ? path[1] : "";
    auto is = [&](std::initializer_list<std::string_view> names) { return std::ranges::count(names, branch) > 0; };
    if (branch == "logins") return path.size() > 1;
    if (uid.empty()) return false;
    if (is({"lobby", "admins", "announce"})) return true;
    if (is({"codes", "rooms", "cards", "challenge", "avatars"})) return path.size() > 1;
    if (branch == "profiles") return path.size() > 1 || admin(tree, uid);
    if (branch == "reports") return admin(tree, uid);
    if (is({"bans", "mutes"})) return admin(tree, uid) || (!second.empty() && second == uid);
    if (is({"dms", "seen", "typing"})) return within(second, uid);
    if (branch == "cloudSaveData") return second == uid && path.size() == 5; // part by part
    if (is({"inbox", "friends", "blocks", "requests", "accepted", "cloudSaves"})) return second == uid;
    return false;
}

} // namespace game::online::rizidi_rules
