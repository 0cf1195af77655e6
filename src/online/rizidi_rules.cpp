#include "online/rizidi_rules.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <optional>
#include <regex>
#include <set>

namespace game::online::rizidi_rules {

const Json TIMESTAMP = {{".sv", "timestamp"}};
const Json INCREMENT = {{".sv", {{"increment", 1}}}};

const Json& at(const Json& tree, const Path& path) {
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

static void setBelow(Json& node, const Path& path, size_t depth, const Json& value) {
    if (depth == path.size()) {
        node = value;
        return;
    }
    if (!node.is_object()) {
        if (value.is_null()) return;
        node = Json::object();
    }
    Json& child = node[path[depth]];
    setBelow(child, path, depth + 1, value);
    if (child.is_null()) node.erase(path[depth]);
    if (node.empty()) node = nullptr;
}
void set(Json& tree, const Path& path, const Json& value) { setBelow(tree, path, 0, value); }

namespace {

const std::string NOT_YOURS = "not yours";

bool looksLike(std::string_view name, const std::string& text) {
    static const std::map<std::string_view, std::regex> KNOWN = [] {
        std::map<std::string_view, std::regex> known;
        for (const auto& [name, pattern] : patterns()) known.emplace(name, pattern);
        return known;
    }();
    auto found = KNOWN.find(name);
    return text.size() <= 128 && std::regex_match(text, found == KNOWN.end() ? KNOWN.at("KEY") : found->second);
}

size_t depth(const Row& row) { return size_t(std::ranges::count(row.path, '/')) + 1; }

// Whether the path leads to such a record, into it, or to a list of them: then `parts` are known by their names.
bool leads(const Row& row, const Path& path, Change& to) {
    std::vector<std::string_view> parts = split(row.path, '/');
    for (size_t i = 0; i < std::min(path.size(), parts.size()); i++) {
        if (isName(parts[i]) ? !looksLike(parts[i], path[i]) : parts[i] != path[i]) return false;
        if (isName(parts[i])) to.parts[parts[i]] = path[i];
    }
    return !path.empty();
}

// With this change's parts in the place of their names.
Path filled(std::string_view path, const Change& to) {
    Path place;
    for (std::string_view part : split(path, '/')) place.emplace_back(isName(part) ? to.parts.at(part) : part);
    return place;
}

// The other one of a conversation: "" for somebody else's.
std::string other(const std::string& pair, const std::string& uid) {
    if (pair.starts_with(uid + "_")) return pair.substr(uid.size() + 1);
    return pair.ends_with("_" + uid) ? pair.substr(0, pair.size() - uid.size() - 1) : "";
}

bool isOne(std::string_view words, const Change& to) {
    for (std::string_view word : split(words, ' ')) {
        if (word == "ANYBODY") return true;
        if (to.uid.empty()) continue;
        if (word == "PLAYERS" || (word == "ADMINS" && admin(to.tree, to.uid))) return true;
        auto part = to.parts.find(word);
        if (part == to.parts.end()) continue;
        if (word == "PAIR" ? !other(part->second, to.uid).empty() : part->second == to.uid) return true;
    }
    return false;
}

// Whoever is named in a path has a profile, and is somebody else than all others there.
bool exist(const Change& to) {
    std::set<std::string> met;
    for (const auto& [name, id] : to.parts) {
        if (name != "PAIR" && patterns().contains(name)) continue;
        std::string who = name == "PAIR" ? other(id, to.uid) : id;
        if (!met.insert(who).second) return false;
        if (who != to.uid && !at(to.tree, {"profiles", who}).is_object()) return false;
    }
    return true;
}

// What others have read of a player already. Nobody who is silenced says anything new with a name.
bool isKnown(const Json& text, const Change& to) {
    const Json& mine = at(to.tree, {"profiles", to.uid});
    return text == "" || text == "Player" || text == at(mine, {"name"}) || text == at(mine, {"artist"});
}

// Why the value can't be this, or "". What is as it was stays: older records may hold more.
std::string wrong(const Value& value, const Json& before, const Json& after, const Change& to) {
    if (value.kind == Value::ME)
        return after == to.uid && (before.is_null() || before == after) ? "" : "only as yourself";
    if (after == before && value.kind != Value::RECORD) return "";
    switch (value.kind) {
    case Value::YES: return after == true ? "" : "not true";
    case Value::TIME: return after.is_number() && after >= 0 && after <= to.now ? "" : "not a time that has come";
    case Value::NICK: return ownName(to.tree, to.uid, after) ? "" : "only your own name";
    case Value::NUMBER:
        return after.is_number() && after >= value.least && after <= value.most ? "" : "out of range";
    case Value::NEWS:
        if (silenced(to.tree, to.uid, to.now) && !isKnown(after, to)) return "muted or banned";
        [[fallthrough]];
    case Value::TEXT: {
        if (!after.is_string()) return "not a text";
        const std::string& text = after.get_ref<const std::string&>();
        if (double(text.size()) < value.least || double(text.size()) > value.most) return "bad length";
        return value.like.empty() || looksLike(value.like, text) ? "" : "bad text";
    }
    case Value::EACH:
        if (!after.is_structured() || double(after.size()) > value.most) return "not such a list";
        for (const Json& each : after)
            if (std::string why = wrong(value.fields[0], {}, each, to); !why.empty()) return why;
        return "";
    default: break;
    }
    if (!after.is_object()) return "not a record";
    size_t known = 0;
    for (const Value& field : value.fields) {
        const std::string name(field.name);
        const Json &old = at(before, {name}), &fresh = at(after, {name});
        known += !fresh.is_null();
        if (fresh.is_null() && field.least <= 0 && field.kind != Value::ME) continue;
        if (std::string why = wrong(field, old, fresh, to); !why.empty()) return name + ": " + why;
    }
    if (known == after.size()) return "";
    for (const auto& [name, field] : after.items()) {
        auto named = std::ranges::find(value.fields, name, &Value::name);
        if (named == value.fields.end() && at(before, {name}) != field) return "unknown field " + name;
    }
    return "";
}

std::string refusal(const Row& row, const Path& path, const Json& value, bool posted, Change& to) {
    size_t whole = depth(row);
    Path place = path, below;
    if (path.size() < whole) return value.is_null() && isOne(row.removes, to) ? "" : NOT_YOURS;
    place.resize(whole);
    below.assign(path.begin() + long(whole), path.end());
    const Json& before = at(to.tree, place);
    if (below.empty() && value.is_null()) return isOne(row.removes, to) ? "" : NOT_YOURS;
    if (!isOne(row.writes, to) || !exist(to)) return NOT_YOURS;

    if (row.asks(ONCE) && (!below.empty() || !before.is_null())) return "it is written once, and whole";
    if (row.asks(SAID) && !posted) return "the server names it";
    if (!row.asks(EARLY) && !admin(to.tree, to.uid) && !named(to.tree, to.uid)) return "no nickname";
    if (row.asks(HEARD) && sanctioned(to.tree, "bans", to.uid, to.now)) return "banned";
    if (row.asks(UNMUTED) && silenced(to.tree, to.uid, to.now)) return "muted or banned";
    if (row.asks(GROWN) && isNew(to.tree, to.uid, to.now)) return "the account is too new";
    for (auto [other, there] : {std::pair(row.more.after, true), std::pair(row.more.unless, false)})
        if (!other.empty() && at(to.tree, filled(other, to)).is_null() == there)
            return (there ? "nothing at " : "something at ") + std::string(other);
    place.pop_back();
    if (row.more.most && !row.asks(SAID) && before.is_null() && at(to.tree, place).size() >= row.more.most)
        return "too many";
    Json after = before;
    set(after, below, value);
    to.before = &before;
    to.after = &after;
    std::string why = wrong(row.value, before, after, to);
    return why.empty() && row.more.also ? row.more.also(to) : why;
}

} // namespace

bool ownsNick(const Json& tree, const std::string& uid, const Json& name) {
    if (!name.is_string()) return false;
    std::string nick = name;
    for (char& c : nick)
        if (c >= 'A' && c <= 'Z') c = char(c + 32);
    return at(tree, {"logins", nick, "uid"}) == Json(uid);
}
bool ownName(const Json& tree, const std::string& uid, const Json& name) {
    return name == "Player" || ownsNick(tree, uid, name);
}
bool named(const Json& tree, const std::string& uid) {
    return ownsNick(tree, uid, at(tree, {"profiles", uid, "name"}));
}

bool isNew(const Json& tree, const std::string& uid, int64_t now) {
    const Json& since = at(tree, {"since", uid});
    return since.is_number() && since > now - DAY * 1000;
}

double mostScore(int64_t week) { return SCORES_MAX[size_t((week % 4 + 4) % 4)]; }

double limit(std::string_view name) {
    auto card = std::ranges::find(table(), "cards/ME", &Row::path);
    return std::ranges::find(card->value.fields, name, &Value::name)->most;
}

bool admin(const Json& tree, const std::string& uid) {
    return !uid.empty() && at(tree, {"admins", uid}) == Json(true);
}

bool sanctioned(const Json& tree, const std::string& branch, const std::string& uid, int64_t now) {
    const Json& until = at(tree, {branch, uid, "until"});
    return until.is_number() && until.get<double>() > double(now);
}
bool silenced(const Json& tree, const std::string& uid, int64_t now) {
    return sanctioned(tree, "bans", uid, now) || sanctioned(tree, "mutes", uid, now);
}

Verdict write(const Json& tree, const Path& path, const Json& value, const std::string& uid, int64_t now,
              bool posted) {
    if (uid.empty()) return {false, "sign in"};
    Verdict verdict{false, "nothing is kept there"};
    for (const Row& row : table()) {
        Change to{tree, uid, now};
        if (!leads(row, path, to)) continue;
        std::string why = refusal(row, path, value, posted, to);
        if (why.empty()) return {true, "", &row};
        if (!verdict.row || why != NOT_YOURS) verdict = {false, why, &row};
    }
    return verdict;
}

const Row* read(const Json& tree, const Path& path, const std::string& uid) {
    for (const Row& row : table()) {
        Change to{tree, uid, 0};
        if (path.size() + (row.more.page ? 1 : 0) >= depth(row) && leads(row, path, to) && isOne(row.reads, to))
            return &row;
    }
    return nullptr;
}

} // namespace game::online::rizidi_rules
