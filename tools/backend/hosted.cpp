#include "backend/hosted.h"

#include "online/rizidi_rules.h"

namespace backend {

namespace {

namespace rules = game::online::rizidi_rules;
using rules::Row, rules::Value;
using Text = std::string;

// ---- pieces of conditions
const Text
    SIGNED = "auth != null && auth.provider !== 'anonymous'",
    NOBODY = "false", GONE = "!newData.exists()",
    BOSS = "(auth != null && root.child('admins').child(auth.uid).val() === true)",
    NAMED = "root.child('logins').child(root.child('profiles').child(auth.uid).child('name').val()"
            ".toLowerCase()).child('uid').val() === auth.uid",
    GROWN = "!root.child('since').child(auth.uid).exists() || root.child('since').child(auth.uid).val() <= now - " +
            std::to_string(rules::DAY * 1000);

Text both(const Text& a, const Text& b) { return a.empty() ? b : b.empty() ? a : "(" + a + ") && (" + b + ")"; }
Text either(const Text& a, const Text& b) {
    return a == NOBODY ? b : b == NOBODY ? a : "(" + a + ") || (" + b + ")";
}
Text number(double n) { return std::to_string(int64_t(n)); }
Text within(const Text& value, double least, double most) {
    return value + " >= " + number(least) + " && " + value + " <= " + number(most);
}
Text pattern(std::string_view name) { return ".matches(/^(" + rules::patterns().at(name) + ")$/)"; }
Text unsanctioned(std::initializer_list<const char*> branches = {"bans", "mutes"}) {
    Text all;
    for (const char* branch : branches) {
        Text record = Text("root.child('") + branch + "').child(auth.uid)";
        all = both(all, "!" + record + ".exists() || " + record + ".child('until').val() <= now");
    }
    return all;
}

// What the table's function of this name says.
Text grows() {
    auto near = [](const Text& time) { // the week of that time
        const Text since = "(" + time + " - " + number(rules::FIRST_MONDAY * 1000) + ")",
                   length = number(rules::WEEK * 1000);
        return "$WEEK === '' + (" + since + " - " + since + " % " + length + ") / " + length;
    };
    const Text day = number(rules::DAY * 1000), score = "newData.child('score').val()";
    Text most = NOBODY; // each of the four challenges has its own; its number shows in the week's last digits
    for (size_t challenge = 0; challenge < rules::SCORES_MAX.size(); challenge++) {
        Text weeks;
        for (size_t end = challenge; end < 100; end += rules::SCORES_MAX.size())
            weeks += (weeks.empty() ? "" : "|") + std::to_string(end / 10) + std::to_string(end % 10);
        most = either(most, both("$WEEK.matches(/^[0-9]*(" + weeks + ")$/)",
                                 score + " <= " + number(rules::SCORES_MAX[challenge])));
    }
    return both(both(either(near("(now - " + day + ")"), near("(now + " + day + ")")), most),
                "!data.exists() || " + score + " >= data.child('score').val()");
}

// ---- the columns of the table

Text condition(const Value& value) {
    const Text fresh = "newData.val()";
    switch (value.kind) {
    case Value::YES: return fresh + " === true";
    case Value::TIME: return both("newData.isNumber()", fresh + " >= 0 && " + fresh + " <= now");
    case Value::ME: return fresh + " === auth.uid && (!data.exists() || data.val() === auth.uid)";
    case Value::NICK:
        return fresh + " === 'Player' || " + fresh +
               " === data.val() || (newData.isString() && root.child('logins')"
               ".child(newData.val().toLowerCase()).child('uid').val() === auth.uid)";
    case Value::NUMBER: return both("newData.isNumber()", within(fresh, value.least, value.most));
    default: break;
    }
    Text text = both("newData.isString()", within(fresh + ".length", value.least, value.most));
    if (!value.like.empty()) text = both(text, fresh + pattern(value.like));
    if (value.kind != Value::NEWS) return text;
    Text known = fresh + " === '' || " + fresh + " === 'Player' || " + fresh + " === data.val()";
    for (const char* name : {"name", "artist"})
        known += " || " + fresh + " === root.child('profiles').child(auth.uid).child('" + name + "').val()";
    return both(text, either(known, unsanctioned()));
}

// What may stand below a place.
Json shape(const Value& value) {
    if (value.kind == Value::EACH) return {{"$each", shape(value.fields[0])}};
    if (value.kind != Value::RECORD) return {{".validate", condition(value)}};
    Json all{{"$other", {{".validate", false}}}};
    Text needed;
    for (const Value& field : value.fields) {
        all[Text(field.name)] = shape(field);
        if (field.least > 0 || field.kind == Value::ME)
            needed = both(needed, "newData.child('" + Text(field.name) + "').exists()");
    }
    if (!needed.empty()) all[".validate"] = needed;
    return all;
}

using Parts = std::vector<std::string_view>; // named ones, as far as a place is deep

Text who(std::string_view words, const Parts& parts) {
    Text all = NOBODY;
    for (std::string_view word : rules::split(words, ' ')) {
        const Text part = "$" + Text(word);
        if (word == "ANYBODY") return "true";
        if (word == "PLAYERS") all = either(all, SIGNED);
        if (word == "ADMINS") all = either(all, BOSS);
        if (!std::ranges::count(parts, word)) continue;
        Text mine = word == "PAIR" ? part + ".beginsWith(auth.uid + '_') || " + part + ".endsWith('_' + auth.uid)"
                                   : part + " === auth.uid";
        all = either(all, both(SIGNED, mine));
    }
    return all;
}

// What is there before the write.
Text there(std::string_view path) {
    Text place = "root";
    for (std::string_view part : rules::split(path, '/'))
        place += rules::isName(part) ? ".child($" + Text(part) + ")" : ".child('" + Text(part) + "')";
    return place + ".exists()";
}

Text allowed(const Row& row, const Parts& parts) {
    Text all = both(who(row.writes, parts), "newData.exists()");
    for (std::string_view part : parts) {
        const Text name = "$" + Text(part);
        if (part == "PAIR")
            all = both(all, who(part, parts) + " && root.child('profiles').child(" + name +
                                ".replace(auth.uid, '').replace('_', '')).exists()");
        else if (rules::patterns().contains(part))
            all = both(all, name + pattern(part));
        else
            all = both(all, name + " === auth.uid || root.child('profiles').child(" + name + ").exists()");
        for (std::string_view other : parts)
            if (other < part && !rules::patterns().contains(other) && !rules::patterns().contains(part))
                all = both(all, name + " !== $" + Text(other));
    }
    if (row.asks(rules::ONCE)) all = both(all, "!data.exists()");
    if (!row.asks(rules::EARLY)) all = both(all, either(BOSS, NAMED));
    if (row.asks(rules::HEARD)) all = both(all, unsanctioned({"bans"}));
    if (row.asks(rules::UNMUTED)) all = both(all, unsanctioned());
    if (row.asks(rules::GROWN)) all = both(all, GROWN);
    if (!row.more.after.empty()) all = both(all, there(row.more.after));
    if (!row.more.unless.empty()) all = both(all, "!" + there(row.more.unless));
    if (row.path.starts_with("challenge/")) all = both(all, grows());
    if (row.value.kind != Value::RECORD) all = both(all, condition(row.value));
    for (const Value& field : row.value.fields)
        if (field.kind == Value::ME)
            for (const char* state : {"newData", "data"})
                all = both(all, Text("!") + state + ".exists() || " + state + ".child('" + Text(field.name) +
                                    "').val() === auth.uid");
    return all;
}

void add(Json& node, const char* rule, const Text& condition) {
    if (condition != NOBODY) node[rule] = node.contains(rule) ? either(node[rule], condition) : condition;
}

} // namespace

Json hostedRules() {
    Json all = Json::object();
    for (const Row& row : rules::table()) {
        Json* node = &all;
        Parts parts;
        size_t below = rules::split(row.path, '/').size();
        for (std::string_view part : rules::split(row.path, '/')) {
            if (rules::isName(part)) parts.push_back(part);
            node = &(*node)[(rules::isName(part) ? "$" : "") + Text(part)];
            if (--below == 1 && row.more.by != "$key") (*node)[".indexOn"] = Json::array({row.more.by});
            if (below == 0 || (below == 1 && row.more.page)) add(*node, ".read", who(row.reads, parts));
            if (Text removes = who(row.removes, parts); removes != NOBODY)
                add(*node, ".write", both(GONE, removes));
        }
        if (!row.writes.empty()) add(*node, ".write", allowed(row, parts));
        if (row.value.kind == Value::RECORD && !row.value.fields.empty()) node->update(shape(row.value));
    }
    return {{"rules", all}};
}

} // namespace backend
