// Who may write and read what in Rizidi: what the game does passes, what a changed one would try doesn't.
#include "backend/tree.h"
#include "online/rizidi_rules.h"
#include "progress/story/model.h"

#include <cstdlib>
#include <fstream>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace game::online;
using rizidi_rules::Json;

namespace {

constexpr int64_t NOW = 1'800'000'000'000;

const Json TREE = Json::parse(R"({
    "admins": {"boss": true, "chief": true},
    "bans": {"crook": {"until": 1800000000001}, "reformed": {"until": 1799999999999}},
    "mutes": {"loud": {"until": 9007199254740000}},
    "since": {"ann": 1799913600000, "new": 1799913600001},
    "logins": {"ann": {"uid": "ann"}, "bob": {"uid": "bob"}, "eve": {"uid": "eve"}, "loud": {"uid": "loud"},
               "crook": {"uid": "crook"}, "reformed": {"uid": "reformed"}, "new": {"uid": "new"}},
    "profiles": {"noname": {"name": "Player"}, "boss": {"name": "Boss"}, "chief": {"name": "Chief"},
                 "new": {"name": "New"}, "worn": {"name": "Bob"},
                 "eve": {"name": "Eve"}, "crook": {"name": "Crook"}, "reformed": {"name": "Reformed"},
                 "ann": {"name": "Ann", "avatarV": 3}, "bob": {"name": "Bob"},
                 "loud": {"name": "Loud", "artist": "L", "status": "hm"}},
    "codes": {"ABCDEF": "ann"},
    "lobby": {"m1": {"uid": "bob", "text": "hi"}},
    "rooms": {"tips": {"m1": {"uid": "bob", "text": "hi"}}},
    "dms": {"ann_bob": {"m1": {"uid": "bob", "text": "hi"}}},
    "requests": {"bob": {"ann": {"name": "Ann"}}},
    "challenge": {"2975": {"ann": {"score": 500}}}
})");

struct Try {
    const char *who, *method, *path;
    std::string value;
    const char* reason; // "" passes
};

// For tools/backend/try_rules.js, which asks another judge.
void note(const char* who, const char* method, const char* path, const Json& value, bool allowed) {
    if (const char* file = std::getenv("RULE_CASES"))
        std::ofstream(file, std::ios::app)
            << Json{{"tree", TREE},   {"who", who},         {"method", method}, {"at", path},
                    {"value", value}, {"allowed", allowed}, {"now", NOW}}
            << "\n";
}

// As the server asks: it names what is posted, and takes the fields of a patch one by one.
std::string judged(const std::string& method, const std::string& written, const Json& value, const std::string& who,
                   int64_t now = NOW) {
    rizidi_rules::Path path = backend::split(written);
    if (method != "PATCH") {
        if (method == "POST") path.push_back("-new");
        return rizidi_rules::write(TREE, path, value, who, now, method == "POST").reason;
    }
    path.emplace_back();
    for (const auto& [name, field] : value.items()) {
        path.back() = name;
        if (auto verdict = rizidi_rules::write(TREE, path, field, who, now); !verdict) return verdict.reason;
    }
    return "";
}

void expect(const std::vector<Try>& tries) {
    for (const Try& t : tries) {
        Json value = t.value.empty() ? Json() : Json::parse(t.value);
        if (std::string_view(t.reason) != "the server names it") // which a hosted one can't know
            note(t.who, t.method, t.path, value, !*t.reason);
        EXPECT_EQ(judged(t.method, t.path, value, t.who), t.reason)
            << t.who << " " << t.method << " " << t.path << " " << t.value.substr(0, 90);
    }
}

std::string message(const std::string& uid, size_t length, const std::string& more = {}) {
    return R"({"uid":")" + uid + R"(","text":")" + std::string(length, 'x') + '"' + more + "}";
}

} // namespace

TEST(RizidiRules, MessagesAreTheirSendersAndStayAsTheyAre) {
    auto photo = [](size_t size) { return R"(,"img":")" + std::string(size, 'A') + '"'; };
    auto card = [](size_t size) { return R"(,"card":{"line":"","title":")" + std::string(size, 'x') + "\"}"; };
    expect({
        {"ann", "POST", "/dms/ann_bob", message("ann", 2), ""},
        {"ann", "POST", "/dms/ann_bob", message("ann", 0, photo(1000)), ""},
        {"ann", "POST", "/dms/ann_bob", message("ann", 0, photo(120001)), "img: bad length"},
        {"ann", "POST", "/dms/ann_bob", message("ann", 0, card(80)), ""},
        {"ann", "POST", "/dms/ann_bob",
         message("ann", 0, R"(,"reply":{"id":"m1","text":"hi"},"invite":{"artist":"A","fans":5,"accepted":true})"),
         ""},
        {"ann", "POST", "/dms/ann_bob", message("ann", 0, card(81)), "card: title: bad length"},
        {"ann", "POST", "/dms/ann_bob", message("bob", 2), "uid: only as yourself"},
        {"eve", "POST", "/dms/ann_bob", message("eve", 2), "not yours"},
        {"ann", "PUT", "/dms/ann_bob/m2", message("ann", 2), "the server names it"},
        {"ann", "PUT", "/dms/ann_bob/m1", message("ann", 2), "it is written once, and whole"},
        {"ann", "PUT", "/dms/ann_bob/m1/text", "\"I owe you\"", "it is written once, and whole"},
        {"ann", "PUT", "/dms/ann_bob", message("ann", 2), "not yours"},
        {"ann", "PATCH", "/dms/ann_bob/m1", message("ann", 2), "it is written once, and whole"},
        {"boss", "DELETE", "/dms/boss_bob/m1", "", "not yours"},
        {"bob", "PUT", "/dms/ann_bob/m1", "null", "not yours"},
        {"loud", "POST", "/dms/ann_loud", message("loud", 2), "muted or banned"},
        {"reformed", "POST", "/dms/ann_reformed", message("reformed", 2), ""},

        {"ann", "PUT", "/dms/ann_bob/m1/re/ann", "\"🔥\"", ""},
        {"ann", "PUT", "/dms/ann_bob/m1/re/ann", "\"🍕\"", "bad text"},
        {"ann", "PUT", "/dms/ann_bob/m1/re/bob", "\"🔥\"", "it is written once, and whole"},
        {"ann", "PUT", "/dms/ann_bob/m9/re/ann", "\"🔥\"", "nothing at dms/PAIR/KEY"},
        {"ann", "DELETE", "/dms/ann_bob/m1/re/ann", "", ""},

        {"ann", "POST", "/lobby", message("ann", 300), ""},
        {"ann", "POST", "/lobby", message("ann", 301), "text: bad length"},
        {"ann", "POST", "/lobby", message("bob", 2), "uid: only as yourself"},
        {"ann", "POST", "/lobby", message("ann", 2, R"(,"name":"Ann","ts":5,"av":2,"nc":"gold")"), ""},
        {"ann", "POST", "/lobby", message("ann", 2, R"(,"name":")" + std::string(4000, 'x') + '"'),
         "name: bad length"},
        {"ann", "PUT", "/lobby/m1", message("ann", 2), "it is written once, and whole"},
        {"ann", "DELETE", "/lobby", "", "not yours"},
        {"boss", "DELETE", "/lobby", "", ""},
        {"ann", "POST", "/rooms/tips", message("ann", 2), ""},
        {"ann", "POST", "/rooms/secret", message("ann", 2), "nothing is kept there"},
        {"crook", "POST", "/rooms/tips", message("crook", 2), "banned"},
        {"bob", "DELETE", "/rooms/tips/m1", "", "not yours"},
    });
}

TEST(RizidiRules, EverybodyWritesOnlyWhatIsTheirs) {
    expect({
        {"", "PUT", "/profiles/ann/status", "\"hi\"", "sign in"},
        {"ann", "PATCH", "/profiles/ann", R"({"name":"Ann","artist":"Queen"})", ""},
        {"ann", "PATCH", "/profiles/ann", R"({"name":"Bob"})", "name: only your own name"},
        {"ann", "PUT", "/profiles/ann",
         R"({"name":"Ann","artist":"A","code":"AAAAAA","color":"teal","provider":"rizidi","seen":5})", ""},
        {"ann", "PATCH", "/profiles/ann",
         R"({"style":{"accent":"mint","name":"","bubble":"solid","banner":"none"},"status":""})", ""},
        {"ann", "PATCH", "/profiles/ann", R"({"artist":")" + std::string(4000, 'x') + "\"}", "artist: bad length"},
        {"ann", "PUT", "/profiles/ann/name", "\"bob\"", "name: only your own name"},
        {"ann", "PATCH", "/profiles/ann", R"({"more":"of it"})",
         "unknown field more"}, // which all others would read
        {"ann", "PUT", "/profiles/ann/style/more", "1", "style: unknown field more"},
        {"ann", "PATCH", "/inbox/bob/ann", R"({"name":"Ann","last":"hi","ts":5,"unread":1})", ""},
        {"ann", "PUT", "/inbox/bob/ann/more", "1", "unknown field more"},
        {"ann", "PATCH", "/inbox/bob/eve", R"({"name":"Eve"})", "not yours"},
        {"ann", "PUT", "/avatars/ann", R"({"img":"AAAA","v":1})", ""},
        {"ann", "PUT", "/avatars/ann", R"({"img":"AAAA","v":1,"more":1})", "unknown field more"},
        {"ann", "PATCH", "/profiles/bob", R"({"status":""})", "not yours"},
        {"ann", "PUT", "/profiles", R"({"ann":{}})", "not yours"},
        {"boss", "PATCH", "/profiles/bob", R"({"status":""})", ""},
        {"boss", "PATCH", "/profiles/bob", R"({"status":"", "code":"ABCDEF"})", "not yours"},
        {"ann", "PUT", "/admins/ann", "true", "not yours"},
        {"boss", "PUT", "/admins/ann", "true", ""},
        {"ann", "DELETE", "/bans/ann", "", "not yours"},
        {"boss", "PUT", "/bans/bob", R"({"until":1})", ""},
        {"boss", "PUT", "/bans/chief", R"({"until":1})", "something at admins/PLAYER"},
        {"ann", "PUT", "/codes/ABCDEF", "\"ann\"", "it is written once, and whole"},
        {"ann", "PUT", "/codes/ZZZZZZ", "\"bob\"", "only as yourself"},
        {"ann", "PUT", "/codes/ZZZZZZ", "\"ann\"", ""},
        {"ann", "PUT", "/logins/bob", R"({"uid":"ann"})", "uid: only as yourself"},
        {"ann", "PUT", "/logins/zoe", R"({"uid":"eve"})", "uid: only as yourself"},
        {"ann", "PUT", "/logins/bob\u200b", R"({"uid":"ann"})", "nothing is kept there"}, // which looks like Bob's
        {"ann", "PUT", "/logins/ann_2", R"({"uid":"ann","n":"Ann_2","s":"00","e":"00"})", ""},
        {"ann", "PUT", "/cloudSaves/bob/slot1", R"({"gen":"g1"})", "not yours"},
        {"ann", "PUT", "/cloudSaves/ann/slot3", R"({"gen":"g1"})", ""},
        {"ann", "PUT", "/cloudSaves/ann/slot4", R"({"gen":"g1"})", "nothing is kept there"},
        {"ann", "PUT", "/cloudSaveData/ann/slot1/g1/c80", "\"AAAA\"", ""},
        {"ann", "PUT", "/cloudSaveData/ann/slot1/g1/more", "\"AAAA\"", "nothing is kept there"},
        // A silenced player isn't heard in the list of chats, either.
        {"loud", "PATCH", "/inbox/bob/loud", R"({"last":"hear me"})", "muted or banned"},
        {"loud", "PATCH", "/inbox/loud/bob", R"({"unread":0})", ""},
        {"crook", "PUT", "/requests/bob/crook", R"({"name":"Crook"})", "banned"},
        {"loud", "PUT", "/profiles/loud/status", "\"hear me\"", "status: muted or banned"},
        {"loud", "PATCH", "/profiles/loud", R"({"artist":"Hear Me"})", "artist: muted or banned"},
        {"loud", "PUT", "/profiles/loud", R"({"name":"Loud","artist":"Hear Me"})", "artist: muted or banned"},
        {"loud", "PATCH", "/profiles/loud", R"({"artist":"L","name":"Loud","seen":5,"status":""})", ""},
        {"loud", "PUT", "/requests/bob/loud", R"({"name":"hear me"})", "name: muted or banned"},
        {"loud", "PUT", "/requests/bob/loud", R"({"name":"L"})", ""},
        {"loud", "PUT", "/challenge/2975/loud", R"({"score":5,"name":"hear me"})", "name: muted or banned"},
        {"loud", "PUT", "/challenge/2975/loud", R"({"score":5,"name":"L"})", ""},
        {"loud", "PUT", "/cards/loud", R"({"artist":"hear me"})", "muted or banned"},
        {"loud", "PUT", "/avatars/loud", R"({"img":"AAAA","v":1})", "muted or banned"},
        {"loud", "PUT", "/logins/hear_me", R"({"uid":"loud","n":"Hear_Me"})", "muted or banned"},
        {"loud", "PUT", "/logins/loud", R"({"uid":"loud","n":"Loud"})", ""}, // sealed anew
        {"loud", "POST", "/reports", R"({"by":"loud","about":"bob","text":"rude"})", ""},
        {"crook", "PATCH", "/profiles/crook", R"({"status":"hear me"})", "status: muted or banned"},
        {"crook", "PATCH", "/profiles/crook", R"({"seen":5})", ""}, // as every sign-in writes
        {"crook", "PUT", "/avatars/crook", R"({"img":"AAAA","v":1})", "banned"},
        {"crook", "DELETE", "/avatars/crook", "", ""},
        {"crook", "PUT", "/cards/crook", R"({"artist":"C"})", "banned"},
        {"crook", "PUT", "/challenge/2975/crook", R"({"score":5})", "banned"},
        {"crook", "POST", "/reports", R"({"by":"crook","about":"bob","text":"rude"})", "banned"},
        {"ann", "PUT", "/anything", "1", "nothing is kept there"},

        {"ann", "PUT", "/requests/eve/ann", R"({"name":"Ann","ts":5})", ""},
        {"ann", "PUT", "/requests/eve/bob", R"({"name":"Bob"})", "not yours"},
        {"ann", "PUT", "/requests/ann/ann", R"({"name":"Ann"})", "not yours"},
        {"bob", "DELETE", "/requests/bob/ann", "", ""},
        {"bob", "PUT", "/accepted/ann/bob", "true", ""},
        {"ann", "PUT", "/accepted/ann/bob", "true", "not yours"},
        {"eve", "PUT", "/accepted/ann/eve", "true", "nothing at requests/TO/FROM"},
        {"ann", "PUT", "/seen/ann_bob/ann", "5", ""},
        {"ann", "PUT", "/seen/ann_bob/bob", "5", "not yours"},
        {"eve", "PUT", "/typing/ann_bob/eve", "5", "not yours"},

        {"ann", "PUT", "/cards/ann", R"({"artist":"Ann","fans":5,"worth":9})", ""},
        {"ann", "PUT", "/cards/ann", R"({"cash":5})", "unknown field cash"},
        {"ann", "PUT", "/cards/ann", R"({"peak":500})", "peak: out of range"},
        {"ann", "PUT", "/cards/ann", R"({"fans":-1})", "fans: out of range"},
        {"ann", "PATCH", "/cards/ann", R"({"cash":5})", "unknown field cash"},
        {"ann", "PUT", "/challenge/2975/ann", R"({"score":900,"name":"Ann","ts":5})", ""},
        {"ann", "PUT", "/challenge/2975/ann", R"({"score":400})", "a score only grows"},
        {"ann", "PUT", "/challenge/2975/ann", R"({"score":400000001})", "bad score"}, // tickets
        {"noname", "PUT", "/challenge/2975/noname", R"({"score":5})", "no nickname"},
        {"ann", "PUT", "/challenge/2975/bob", R"({"score":900})", "not yours"},
        {"ann", "DELETE", "/challenge/2975/ann", "", "not yours"},
        // Only the week of the server's clock, whatever a phone's date says.
        {"ann", "PUT", "/challenge/2976/ann", R"({"score":900})", "not this week's challenge"},
        {"ann", "PUT", "/challenge/2974/ann", R"({"score":900})", "not this week's challenge"},
        {"ann", "PUT", "/challenge/2977/ann", R"({"score":900})", "not this week's challenge"},
        {"ann", "PUT", "/challenge/02975/ann", R"({"score":900})", "not this week's challenge"},
        // An admin's app deletes at the place that a report names.
        {"ann", "POST", "/reports", R"({"by":"ann","about":"bob","text":"rude","where":"dm","ts":5})", ""},
        {"ann", "POST", "/reports", R"({"by":"ann","about":"../admins","text":"rude"})", "about: bad text"},
        {"ann", "POST", "/reports", R"({"by":"bob","about":"eve","text":"rude"})", "by: only as yourself"},
    });
}

// Whoever opens the Lobby downloads them all.
TEST(RizidiRules, NothingGathersInWhatOthersRead) {
    const std::string more = R"(,"more":")" + std::string(3800, 'x') + "\"}";
    auto artists = [](const char* more) {
        return R"("ownerUid":"ann","artists":[{"nick":"A","price":5)" + std::string(more) + "}]}";
    };
    expect({
        {"ann", "PUT", "/leaderboard/ann",
         R"({"name":"A","ownerUid":"ann","score":9,"tier":"STAR","year":2040,"week":3,"updatedAt":5})", ""},
        {"ann", "PATCH", "/leaderboard/ann", R"({"ownerUid":"ann","score":9)" + more, "ownerUid: only as yourself"},
        {"ann", "PUT", "/leaderboard/ann", R"({"ownerUid":"ann","score":9)" + more, "unknown field more"},
        {"ann", "PUT", "/leaderboard/ann/more", R"({"ownerUid":"ann","score":9})", "ownerUid: only as yourself"},
        {"ann", "PUT", "/leaderboard/bob", R"({"ownerUid":"ann","score":9})", "not yours"},
        {"ann", "DELETE", "/leaderboard/bob", "", "not yours"},
        {"boss", "DELETE", "/leaderboard/bob", "", ""},
        {"boss", "DELETE", "/challenge/2975/ann", "", ""},
        {"ann", "PUT", "/leaderboard/ann", R"({"ownerUid":"ann","score":1000001})", "score: out of range"},
        {"noname", "PUT", "/leaderboard/noname", R"({"ownerUid":"noname","score":9})", "no nickname"},
        {"loud", "PUT", "/leaderboard/loud", R"({"name":"hear me","ownerUid":"loud","score":9})",
         "name: muted or banned"},
        {"ann", "PATCH", "/challenge/2975/ann", R"({"score":900)" + more, "unknown field more"},
        {"ann", "PUT", "/challenge/2975/ann", R"({"score":900)" + more, "unknown field more"},
        {"ann", "PATCH", "/requests/eve/ann", R"({"name":"Ann")" + more, "unknown field more"},
        {"ann", "PUT", "/requests/eve/ann", R"({"name":"Ann")" + more, "unknown field more"},
        {"ann", "POST", "/requests/eve/ann", R"({"name":"Ann"})",
         "unknown field -new"}, // one more below it each time
        {"ann", "POST", "/profiles/ann", R"({"name":"Ann"})", "unknown field -new"},
        {"ann", "POST", "/seen/ann_bob/ann", "5", "not a time that has come"},
        {"ann", "POST", "/dms/ann_bob/m1/re/ann", "\"🔥\"", "not a text"},
        {"ann", "PATCH", "/profiles/ann", R"({"status":")" + std::string(301, 'x') + "\"}", "status: bad length"},
        {"ann", "PATCH", "/profiles/ann", R"({"style":{"accent":"mint")" + more + "}", "style: unknown field more"},
        {"ann", "POST", "/lobby", message("ann", 2, R"(,"more":5)"), "unknown field more"},
        {"ann", "POST", "/dms/ann_bob", message("ann", 2, R"(,"reply":{"text":"a","more":5})"),
         "reply: unknown field more"},

        {"ann", "POST", "/publicPacks",
         R"({"name":"P","author":"A","status":"approved","createdAt":5,)" + artists(""), ""},
        {"ann", "POST", "/publicPacks", "{" + artists(R"(,"more":5)"), "artists: unknown field more"},
        {"ann", "POST", "/publicPacks", R"({"more":5,)" + artists(""), "unknown field more"},
        {"bob", "POST", "/publicPacks", "{" + artists(""), "ownerUid: only as yourself"},
        {"noname", "POST", "/publicPacks", "{" + artists(""), "no nickname"},
        {"loud", "POST", "/publicPacks", "{" + artists(""), "muted or banned"},
        {"ann", "DELETE", "/publicPacks/p1", "", "not yours"},
    });
}

// What changed games have tried, and got through with where a rule had forgotten a branch.
TEST(RizidiRules, WhatNoRowAllowsIsRefused) {
    expect({
        {"ann", "PUT", "/friends/ann/bob", "true", ""},
        {"ann", "PUT", "/friends/ann/bob", R"({"aa":1,"ab":1})", "not true"},
        {"ann", "PUT", "/friends/ann/k1", "true", "not yours"}, // nobody of that name
        {"ann", "PUT", "/blocks/ann", R"({"bob":true})", "not yours"},
        {"ann", "PUT", "/inbox/ann/1", R"({"ts":1})", "not yours"},
        {"ann", "POST", "/dms/ann_me", message("ann", 2), "not yours"},
        {"noname", "PUT", "/cloudSaveData/noname/slot1/g1/c1", "\"AAAA\"", "no nickname"},
        {"noname", "PUT", "/friends/noname/bob", "true", "no nickname"},
        {"ann", "PUT", "/cloudSaves/ann/slot1", R"({"gen":"g1","more":1})", "unknown field more"},
        {"ann", "PUT", "/lobby/a b", message("ann", 2), "nothing is kept there"}, // which no admin could delete
        {"ann", "PUT", "/lobby/-zz", message("ann", 2), "the server names it"},   // which would stay the last word
        {"ann", "DELETE", "/logins/ann", "", "not yours"},                        // and go on wearing it
        {"worn", "POST", "/lobby", message("worn", 2), "no nickname"},            // which is somebody else's by now
        {"ann", "DELETE", "/profiles/ann/name", "", "name: only your own name"},  // whom no admin could ban
        {"ann", "PATCH", "/inbox/bob/ann", R"({"ts":1800000000001})",
         "ts: not a time that has come"}, // above all others
        {"new", "PUT", "/leaderboard/new", R"({"ownerUid":"new","score":9})", "the account is too new"},
        {"new", "PUT", "/challenge/2975/new", R"({"score":5})", "the account is too new"},
        {"new", "POST", "/lobby", message("new", 2), ""},
        {"loud", "PUT", "/leaderboard/loud", R"({"name":"L","ownerUid":"loud","score":9,"tier":"hear me"})",
         "tier: bad text"},
    });
}

TEST(RizidiRules, EveryLegacyFindsItsPlaceOnTheBoard) {
    for (const auto& tier : game::story::model::TIERS)
        EXPECT_EQ(
            judged("PUT", "/leaderboard/ann", {{"ownerUid", "ann"}, {"score", 9}, {"tier", tier.name}}, "ann"), "");
}

TEST(RizidiRules, AChallengeTakesScoresADayAroundItsWeek) {
    constexpr int64_t HOUR = 3600, MONDAY = rizidi_rules::FIRST_MONDAY + 2976 * rizidi_rules::WEEK;
    for (auto [hours, last, next] : std::vector<std::tuple<int, bool, bool>>{
             {-25, true, false}, {-23, true, true}, {23, true, true}, {25, false, true}})
        for (auto [week, allowed] : {std::pair("2975", last), std::pair("2976", next)})
            EXPECT_EQ(judged("PUT", std::string("/challenge/") + week + "/bob", {{"score", 5}}, "bob",
                             (MONDAY + hours * HOUR) * 1000),
                      allowed ? "" : "not this week's challenge")
                << week << " " << hours;
}

TEST(RizidiRules, ConversationsAreReadByTheirMembers) {
    struct Look {
        const char *who, *path;
        bool allowed;
    };
    for (const Look& look : std::vector<Look>{{"", "/logins/ann", true},
                                              {"", "/logins", false},
                                              {"", "/lobby", false},
                                              {"ann", "/lobby", true},
                                              {"ann", "/dms/ann_bob", true},
                                              {"eve", "/dms/ann_bob", false},
                                              {"boss", "/dms/ann_bob", false},
                                              {"eve", "/seen/ann_bob/ann", false},
                                              {"ann", "/dms", false},
                                              {"ann", "/", false},
                                              {"ann", "/profiles/bob", true},
                                              {"ann", "/profiles", false},
                                              {"boss", "/profiles", true},
                                              {"ann", "/reports", false},
                                              {"ann", "/bans/ann", true},
                                              {"ann", "/bans/bob", false},
                                              {"ann", "/cloudSaveData/bob/slot1/g1/c1", false},
                                              {"ann", "/cloudSaveData/ann/slot1/g1/c1", true},
                                              {"ann", "/cloudSaveData/ann/slot1/g1", false}, // forty million bytes
                                              {"", "/publicPacks", true},                    // a page of them
                                              {"ann", "/friends", false},
                                              {"ann", "/mkt/cos", true},
                                              {"ann", "/mkt", false},
                                              {"ann", "/inbox/bob", false}}) {
        note(look.who, "GET", look.path, nullptr, look.allowed);
        EXPECT_EQ(rizidi_rules::read(TREE, backend::split(look.path), look.who) != nullptr, look.allowed)
            << look.who << " " << look.path;
    }
}
