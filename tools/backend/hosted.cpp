#include "backend/hosted.h"

#include "online/config.h"
#include "online/pack_rules.h"
#include "online/rizidi_rules.h"

namespace backend {

namespace {

namespace rules = game::online::rizidi_rules;
using Text = std::string;

// ---- pieces of conditions
const Text SIGNED = "auth != null && auth.provider !== 'anonymous'",
           BOSS = "(auth != null && root.child('admins').child(auth.uid).val() === true)",
           GONE = "!newData.exists()",
           MEMBER = SIGNED + " && ($pair.beginsWith(auth.uid + '_') || $pair.endsWith('_' + auth.uid))";

Text both(const Text& a, const Text& b) { return "(" + a + ") && (" + b + ")"; }
Text either(const Text& a, const Text& b) { return "(" + a + ") || (" + b + ")"; }
Text own(const Text& name) { return SIGNED + " && auth.uid === " + name; }
Text child(const Text& name) { return "newData.child('" + name + "')"; }
Text number(double n) { return std::to_string(int64_t(n)); }
Text text(const Text& value, size_t least, size_t most) {
    Text length = value + ".val().length";
    return value + ".isString() && " + length + " >= " + number(double(least)) + " && " + length +
           " <= " + number(double(most));
}
Text unsanctioned(std::initializer_list<const char*> branches = {"bans", "mutes"}) {
    Text all;
    for (const char* branch : branches) {
        Text record = Text("root.child('") + branch + "').child(auth.uid)";
        all += Text(all.empty() ? "" : " && ") + "(!" + record + ".exists() || " + record +
               ".child('until').val() <= now)";
    }
    return all;
}
const Text HEARD = unsanctioned({"bans"});
// What others have read of them already: nobody who is silenced says anything new with a name.
Text repeats(const Text& value) {
    Text all = value + ".val() === '' || " + value + ".val() === 'Player'";
    for (const char* name : {"name", "artist", "status"})
        all += " || " + value + ".val() === root.child('profiles').child(auth.uid).child('" + name + "').val()";
    return "(" + all + " || (" + unsanctioned() + "))";
}
// On a board, and over a pack, stands somebody who has a nickname.
const Text NAMED = SIGNED + " && root.child('logins').child(root.child('profiles').child(auth.uid).child('name')"
                            ".val().toLowerCase()).child('uid').val() === auth.uid";
Text attachments() {
    auto fits = [](const Text& name, const Text& condition) {
        return "(!" + child(name) + ".exists() || (" + condition + "))";
    };
    return fits("img", text(child("img"), 0, rules::IMG_MAX)) + " && " +
           fits("reply", text(child("reply/text"), 0, 64)) + " && " +
           fits("card", both(text(child("card/title"), 0, 80), text(child("card/line"), 0, 120))) + " && " +
           fits("invite", text(child("invite/artist"), 0, 64));
}
template <class List>
Text pattern(const List& words) {
    Text all;
    for (std::string_view word : words) all += (all.empty() ? "" : "|") + Text(word);
    return "/^(" + all + ")$/";
}

const Json NO_OTHER = {{".validate", false}};
Json whatever() { return {{".validate", true}}; }

// A record of these fields, each a short text, a number or a truth value: others read it whole.
Json record(std::initializer_list<const char*> fields, size_t longest = 300) {
    Json all{{"$field", NO_OTHER}};
    for (const char* field : fields)
        all[field][".validate"] = either(text("newData", 0, longest), "newData.isNumber() || newData.isBoolean()");
    return all;
}
Json with(Json fields, const Json& more) {
    fields.update(more);
    return fields;
}

Json readBy(const Text& who) { return {{".read", who}}; }
Json ownBranch() { return {{"$uid", {{".read", own("$uid")}, {".write", own("$uid")}}}}; }

// Messages of a room: written once by their sender, removed by admins.
Json room(const Text& more) {
    Text fresh =
        both(SIGNED + more, unsanctioned()) + " && !data.exists() && " + child("uid") + ".val() === auth.uid";
    return {{".read", SIGNED},
            {".write", both(BOSS, GONE)},
            {"$message",
             with(record({"uid", "name", "text", "ts", "av", "nc"}),
                  {{".write", either(both(BOSS, GONE), fresh)}, {".validate", text(child("text"), 1, 300)}})}};
}

Json card() {
    Json fields{{".read", SIGNED},
                {".write", own("$uid") + " && (" + GONE + " || (" + unsanctioned() + "))"},
                {"$other", {{".validate", false}}}};
    for (const rules::CardField& field : rules::CARD_FIELDS)
        fields[Text(field.name)] = {
            {".validate",
             field.text ? text("newData", 0, size_t(field.limit))
                        : "newData.isNumber() && newData.val() >= 0 && newData.val() <= " + number(field.limit)}};
    return {{"$uid", fields}};
}

Json conversation() {
    Text fresh = both(MEMBER, unsanctioned()) +
                 " && !data.exists() && newData.child('uid').val() === auth.uid && !" + child("re") + ".exists()";
    Text reaction =
        both(MEMBER, unsanctioned()) + " && $uid === auth.uid && data.parent().parent().child('uid').exists()";
    return {{"$pair",
             {{".read", MEMBER},
              {"$message", with(record({"uid", "text", "ts"}),
                                {{".write", fresh},
                                 {".validate", both(text(child("text"), 0, 300), attachments())},
                                 {"img", whatever()},
                                 {"reply", record({"id", "text"})},
                                 {"card", record({"kind", "title", "line"})},
                                 {"invite", record({"artist", "fans", "accepted"})},
                                 {"re",
                                  {{"$uid",
                                    {{".write", reaction},
                                     {".validate", "newData.isString() && newData.val().matches(" +
                                                       pattern(rules::REACTION_LIST) + ")"}}}}}})}}}};
}

Json marks() {
    return {{"$pair",
             {{".read", MEMBER},
              {"$uid", {{".write", both(MEMBER, "$uid === auth.uid")}, {".validate", "newData.isNumber()"}}}}}};
}

Json sanctions() {
    Text write = both(BOSS, either(GONE, "!root.child('admins').child($uid).exists()"));
    return {{".read", BOSS}, {"$uid", {{".read", own("$uid")}, {".write", write}}}};
}

Json profiles() {
    Text name = "newData.val() === 'Player' || newData.val() === data.val() || (newData.isString() && "
                "root.child('logins').child(newData.val().toLowerCase()).child('uid').val() === auth.uid)";
    Json profile = record({"code", "color", "provider", "seen", "avatarLast"});
    profile["style"] = record({"accent", "name", "bubble", "banner"});
    profile.update(
        Json{{".read", SIGNED},
             {".write", own("$uid")},
             {"name", {{".validate", name}}},
             {"artist", {{".validate", both(text("newData", 0, 300), repeats("newData"))}}},
             {"avatarV", {{".write", both(BOSS, "newData.val() === 0")}, {".validate", "newData.isNumber()"}}},
             {"status",
              {{".write", both(BOSS, "newData.val() === ''")},
               {".validate", text("newData", 0, 64) + " && (" + BOSS + " || " + repeats("newData") + ")"}}}});
    return {{".read", BOSS}, {"$uid", profile}};
}

// Between two players: one writes, either takes it away.
Json between(const Text& to, const Text& from, const Text& condition) {
    Text removal = both(GONE, "auth.uid === " + to + " || auth.uid === " + from);
    return {{to,
             {{".read", own(to)},
              {from, with(record({"name", "ts"}), {{".write", both(SIGNED, either(removal, condition))}})}}}};
}

} // namespace

Json hostedRules() {
    const Text mine = "newData.child('uid').val() === auth.uid", scored = child("score");
    Json all;
    const Text nick = "(" + GONE + " || $key.matches(/^[a-z0-9_]{3,16}$/))";
    all["logins"]["$key"] = record({"uid", "n", "s", "e", "r"}, 1024);
    all["logins"]["$key"].update(
        Json{{".read", true},
             {".validate", nick},
             {".write",
              both(SIGNED, either("!data.exists() && " + mine + " && " + unsanctioned(),
                                  "data.child('uid').val() === auth.uid && (" + GONE + " || " + mine + ")"))}});
    all["profiles"] = profiles();
    all["codes"]["$code"] = {{".read", SIGNED},
                             {".write", SIGNED + " && !data.exists() && newData.val() === auth.uid"}};
    all["lobby"] = room("");
    all["rooms"]["$room"] = room(" && $room.matches(" + pattern(rules::ROOMS) + ")");
    all["dms"] = conversation();
    all["seen"] = all["typing"] = marks();
    Text entry = "auth.uid === $owner || (auth.uid === $other && " + unsanctioned() + ")";
    all["inbox"]["$owner"] = {
        {".read", own("$owner")},
        {"$other", with(record({"name", "last", "ts", "unread"}), {{".write", both(SIGNED, entry)}})}};
    for (const char* branch : {"friends", "blocks", "cloudSaves", "cloudSaveData"}) all[branch] = ownBranch();
    const Text slot = "$slot.matches(/^slot[1-" + number(game::online::config::SAVE_SLOTS) + "]$/)";
    for (const char* branch : {"cloudSaves", "cloudSaveData"}) all[branch]["$uid"]["$slot"][".validate"] = slot;
    all["cloudSaveData"]["$uid"].erase(".read"); // but part by part
    Json& part = all["cloudSaveData"]["$uid"]["$slot"]["$gen"]["$part"];
    part[".read"] = own("$uid");
    part[".validate"] = both("$part.matches(/^c[0-9]{1,2}$/)", text("newData", 0, 530'000));
    all["avatars"]["$uid"] =
        with(record({"v"}),
             {{".read", SIGNED},
              {".write", either(own("$uid") + " && (" + GONE + " || (" + unsanctioned() + "))", both(BOSS, GONE))},
              {".validate", text(child("img"), 1, rules::IMG_MAX)},
              {"img", whatever()}});
    all["requests"] = between("$to", "$from",
                              "newData.exists() && auth.uid === $from && $to !== $from && " +
                                  text(child("name"), 0, 64) + " && " + HEARD + " && " + repeats(child("name")));
    all["accepted"] = between("$from", "$to",
                              "auth.uid === $to && newData.val() === true && "
                              "root.child('requests').child($to).child($from).exists()");
    Text report = SIGNED + " && !data.exists() && newData.child('by').val() === auth.uid && " + HEARD;
    all["reports"] = {{".read", BOSS},
                      {".write", both(BOSS, GONE)},
                      {"$report", with(record({"by", "about", "text", "where", "ts"}),
                                       {{".write", either(both(BOSS, GONE), report)},
                                        {".validate", both(child("about") + ".isString() && " + child("about") +
                                                               ".val().matches(/^[A-Za-z0-9_-]+$/)",
                                                           text(child("text"), 0, 300))}})}};
    all["cards"] = card();
    auto near = [](const Text& time) { // the week of that time
        const Text since = "(" + time + " - " + number(rules::FIRST_MONDAY * 1000) + ")",
                   length = number(rules::WEEK * 1000);
        return "$week === '' + (" + since + " - " + since + " % " + length + ") / " + length;
    };
    const Text day = number(rules::DAY * 1000);
    Text grows = own("$uid") + " && " + NAMED + " && " + HEARD + " && newData.exists() && (!data.exists() || " +
                 scored + ".val() >= data.child('score').val()) && " + repeats(child("name")) + " && (" +
                 near("(now - " + day + ")") + " || " + near("(now + " + day + ")") + ")";
    Text most; // each of the four challenges has its own; its number shows in the week's last digits
    for (size_t challenge = 0; challenge < rules::SCORES_MAX.size(); challenge++) {
        std::vector<Text> weeks;
        for (size_t end = challenge; end < 100; end += rules::SCORES_MAX.size())
            weeks.push_back("[0-9]*" + std::to_string(end / 10) + std::to_string(end % 10));
        most += (most.empty() ? "" : " || ") + both("$week.matches(" + pattern(weeks) + ")",
                                                    scored + ".val() <= " + number(rules::SCORES_MAX[challenge]));
    }
    all["challenge"]["$week"] = {
        {".read", SIGNED},
        {"$uid", with(record({"score", "name", "ts"}),
                      {{".write", either(both(BOSS, GONE), grows)},
                       {".validate", scored + ".isNumber() && " + scored + ".val() >= 0 && (" + most + ")"}})}};
    all["admins"] = all["announce"] = {{".read", SIGNED}, {".write", BOSS}};
    all["bans"] = all["mutes"] = sanctions();
    const Text anybody = "auth != null", owner = "newData.child('ownerUid').val() === auth.uid";
    Text price = child("price"), artist = text(child("nick"), 1, game::online::pack_rules::LONGEST_NAME) + " && " +
                                          price + ".isNumber() && " + price + ".val() >= 0 && " + price +
                                          ".val() <= " + number(game::online::pack_rules::HIGHEST_PRICE);
    all["publicPacks"] = {
        {".read", anybody},
        {"$pack", with(record({"name", "author", "ownerUid", "status", "createdAt"}),
                       {{".write", NAMED + " && " + unsanctioned() + " && !data.exists() && " + owner},
                        {"artists", {{"$artist", with(record({"nick", "price"}), {{".validate", artist}})}}}})}};
    all["leaderboard"] = {{".read", anybody},
                          {".indexOn", Json::array({"score"})},
                          {"$uid", with(record({"name", "ownerUid", "score", "tier", "year", "week", "updatedAt"}),
                                        {{".write", NAMED + " && " + HEARD + " && auth.uid === $uid && " + owner +
                                                        " && " + repeats(child("name"))},
                                         {".validate", scored + ".isNumber() && " + scored + ".val() <= " +
                                                           number(game::online::pack_rules::HIGHEST_SCORE)}})}};
    all["mkt"] = readBy(SIGNED); // no rule of this kind can judge a trade: the market needs the game's own server
    return {{"rules", all}};
}

} // namespace backend
