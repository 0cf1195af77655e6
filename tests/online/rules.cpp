// Who may write and read what in Rizidi: what the game does passes, what a changed one would try doesn't.
#include "online/rizidi_rules.h"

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
    "logins": {"ann": {"uid": "ann"}, "bob": {"uid": "bob"}, "loud": {"uid": "loud"}},
    "profiles": {"noname": {"name": "Player"},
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

void expect(const std::vector<Try>& tries) {
    for (const Try& t : tries) {
        Json value = t.value.empty() ? Json() : Json::parse(t.value);
        note(t.who, t.method, t.path, value, !*t.reason);
        rizidi_rules::Verdict verdict = rizidi_rules::write(TREE, t.method, t.path, value, t.who, NOW);
        EXPECT_EQ(verdict.reason, t.reason)
            << t.who << " " << t.method << " " << t.path << " " << t.value.substr(0, 90);
        EXPECT_EQ(verdict.allowed, !*t.reason);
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
        {"ann", "POST", "/dms/ann_bob", message("ann", 0, photo(120001)), "picture too big"},
        {"ann", "POST", "/dms/ann_bob", message("ann", 0, card(80)), ""},
        {"ann", "POST", "/dms/ann_bob",
         message("ann", 0, R"(,"reply":{"id":"m1","text":"hi"},"invite":{"artist":"A","fans":5,"accepted":true})"),
         ""},
        {"ann", "POST", "/dms/ann_bob", message("ann", 0, card(81)), "bad card"},
        {"ann", "POST", "/dms/ann_bob", message("bob", 2), "only as yourself"},
        {"eve", "POST", "/dms/ann_bob", message("eve", 2), "not your conversation"},
        {"ann", "PUT", "/dms/ann_bob/m2", message("ann", 2), ""},
        {"ann", "PUT", "/dms/ann_bob/m1", message("ann", 2), "a message is written once, and whole"},
        {"ann", "PUT", "/dms/ann_bob/m1/text", "\"I owe you\"", "only as yourself"},
        {"ann", "PUT", "/dms/ann_bob", message("ann", 2), "a message is written once, and whole"},
        {"ann", "PATCH", "/dms/ann_bob/m1", message("ann", 2), "a message is written once, and whole"},
        {"boss", "DELETE", "/dms/boss_bob/m1", "", "messages stay"},
        {"bob", "PUT", "/dms/ann_bob/m1", "null", "messages stay"},
        {"loud", "POST", "/dms/ann_loud", message("loud", 2), "muted or banned"},
        {"reformed", "POST", "/dms/ann_reformed", message("reformed", 2), ""},

        {"ann", "PUT", "/dms/ann_bob/m1/re/ann", "\"🔥\"", ""},
        {"ann", "PUT", "/dms/ann_bob/m1/re/ann", "\"🍕\"", "not a reaction"},
        {"ann", "PUT", "/dms/ann_bob/m1/re/bob", "\"🔥\"", "not your conversation"},
        {"ann", "PUT", "/dms/ann_bob/m9/re/ann", "\"🔥\"", "no message"},
        {"ann", "DELETE", "/dms/ann_bob/m1/re/ann", "", ""},

        {"ann", "POST", "/lobby", message("ann", 300), ""},
        {"ann", "POST", "/lobby", message("ann", 301), "bad text"},
        {"ann", "POST", "/lobby", message("bob", 2), "only as yourself"},
        {"ann", "POST", "/lobby", message("ann", 2, R"(,"name":"Ann","ts":5,"av":2,"nc":"gold")"), ""},
        {"ann", "POST", "/lobby", message("ann", 2, R"(,"name":")" + std::string(4000, 'x') + '"'), "too large"},
        {"ann", "PUT", "/lobby/m1", message("ann", 2), "a message is written once, and whole"},
        {"ann", "DELETE", "/lobby", "", "admins only"},
        {"boss", "DELETE", "/lobby", "", ""},
        {"ann", "POST", "/rooms/tips", message("ann", 2), ""},
        {"ann", "POST", "/rooms/secret", message("ann", 2), "no such room"},
        {"crook", "POST", "/rooms/tips", message("crook", 2), "muted or banned"},
        {"bob", "DELETE", "/rooms/tips/m1", "", "admins only"},
    });
}

TEST(RizidiRules, EverybodyWritesOnlyWhatIsTheirs) {
    expect({
        {"", "PUT", "/profiles/ann/status", "\"hi\"", "sign in"},
        {"ann", "PATCH", "/profiles/ann", R"({"name":"Ann","artist":"Queen"})", ""},
        {"ann", "PATCH", "/profiles/ann", R"({"name":"Bob"})", "only your own name"},
        {"ann", "PUT", "/profiles/ann",
         R"({"name":"Ann","artist":"A","code":"AAAAAA","color":"teal","provider":"rizidi","seen":5})", ""},
        {"ann", "PATCH", "/profiles/ann",
         R"({"style":{"accent":"mint","name":"","bubble":"solid","banner":"none"},"status":""})", ""},
        {"ann", "PATCH", "/profiles/ann", R"({"artist":")" + std::string(4000, 'x') + "\"}", "too large"},
        {"ann", "PUT", "/profiles/ann/name", "\"bob\"", "only your own name"},
        {"ann", "PATCH", "/profiles/ann", R"({"more":"of it"})", "unknown field"}, // which all others would read
        {"ann", "PUT", "/profiles/ann/style/more", "1", "unknown field"},
        {"ann", "PATCH", "/inbox/bob/ann", R"({"name":"Ann","last":"hi","ts":5,"unread":1})", ""},
        {"ann", "PUT", "/inbox/bob/ann/more", "1", "unknown field"},
        {"ann", "PATCH", "/inbox/bob/eve", R"({"name":"Eve"})", "not your conversation"},
        {"ann", "PUT", "/avatars/ann", R"({"img":"AAAA","v":1})", ""},
        {"ann", "PUT", "/avatars/ann", R"({"img":"AAAA","v":1,"more":1})", "unknown field"},
        {"ann", "PATCH", "/profiles/bob", R"({"status":""})", "only your own profile"},
        {"ann", "PUT", "/profiles", R"({"ann":{}})", "only your own profile"},
        {"boss", "PATCH", "/profiles/bob", R"({"status":""})", ""},
        {"boss", "PATCH", "/profiles/bob", R"({"status":"", "code":"ABCDEF"})", "only your own profile"},
        {"ann", "PUT", "/admins/ann", "true", "admins only"},
        {"boss", "PUT", "/admins/ann", "true", ""},
        {"ann", "DELETE", "/bans/ann", "", "admins only"},
        {"boss", "PUT", "/bans/bob", R"({"until":1})", ""},
        {"boss", "PUT", "/bans/chief", R"({"until":1})", "admins only"},
        {"ann", "PUT", "/codes/ABCDEF", "\"ann\"", "the code is taken"},
        {"ann", "PUT", "/codes/ZZZZZZ", "\"bob\"", "the code is taken"},
        {"ann", "PUT", "/codes/ZZZZZZ", "\"ann\"", ""},
        {"ann", "PUT", "/logins/bob", R"({"uid":"ann"})", "the nickname is taken"},
        {"ann", "PUT", "/logins/eve", R"({"uid":"eve"})", "only your own login"},
        {"ann", "PUT", "/logins/bob\u200b", R"({"uid":"ann"})", "not a nickname"}, // which looks like Bob's
        {"ann", "PUT", "/logins/ann_2", R"({"uid":"ann","n":"Ann_2","s":"00","e":"00"})", ""},
        {"ann", "PUT", "/cloudSaves/bob/slot1", R"({"gen":"g1"})", "not yours"},
        {"ann", "PUT", "/cloudSaves/ann/slot3", R"({"gen":"g1"})", ""},
        {"ann", "PUT", "/cloudSaves/ann/slot4", R"({"gen":"g1"})", "bad path"},
        {"ann", "PUT", "/cloudSaveData/ann/slot1/g1/c80", "\"AAAA\"", ""},
        {"ann", "PUT", "/cloudSaveData/ann/slot1/g1/more", "\"AAAA\"", "bad path"},
        // A silenced player isn't heard in the list of chats, either.
        {"loud", "PATCH", "/inbox/bob/loud", R"({"last":"hear me"})", "muted or banned"},
        {"loud", "PATCH", "/inbox/loud/bob", R"({"unread":0})", ""},
        {"crook", "PUT", "/requests/bob/crook", R"({"name":"Crook"})", "banned"},
        {"loud", "PUT", "/profiles/loud/status", "\"hear me\"", "muted or banned"},
        {"loud", "PATCH", "/profiles/loud", R"({"artist":"Hear Me"})", "muted or banned"},
        {"loud", "PUT", "/profiles/loud", R"({"name":"Loud","artist":"Hear Me"})", "muted or banned"},
        {"loud", "PATCH", "/profiles/loud", R"({"artist":"L","name":"Loud","seen":5,"status":""})", ""},
        {"loud", "PUT", "/requests/bob/loud", R"({"name":"hear me"})", "muted or banned"},
        {"loud", "PUT", "/requests/bob/loud", R"({"name":"L"})", ""},
        {"loud", "PUT", "/challenge/2975/loud", R"({"score":5,"name":"hear me"})", "muted or banned"},
        {"loud", "PUT", "/challenge/2975/loud", R"({"score":5,"name":"L"})", ""},
        {"loud", "PUT", "/cards/loud", R"({"artist":"hear me"})", "muted or banned"},
        {"loud", "PUT", "/avatars/loud", R"({"img":"AAAA","v":1})", "muted or banned"},
        {"loud", "PUT", "/logins/hear_me", R"({"uid":"loud","n":"Hear_Me"})", "muted or banned"},
        {"loud", "PUT", "/logins/loud", R"({"uid":"loud","n":"Loud"})", ""}, // sealed anew
        {"loud", "POST", "/reports", R"({"by":"loud","about":"bob","text":"rude"})", ""},
        {"crook", "PATCH", "/profiles/crook", R"({"status":"hear me"})", "muted or banned"},
        {"crook", "PATCH", "/profiles/crook", R"({"seen":5})", ""}, // as every sign-in writes
        {"crook", "PUT", "/avatars/crook", R"({"img":"AAAA","v":1})", "banned"},
        {"crook", "DELETE", "/avatars/crook", "", ""},
        {"crook", "PUT", "/cards/crook", R"({"artist":"C"})", "banned"},
        {"crook", "PUT", "/challenge/2975/crook", R"({"score":5})", "banned"},
        {"crook", "POST", "/reports", R"({"by":"crook","about":"bob","text":"rude"})", "banned"},
        {"ann", "PUT", "/anything", "1", "no such branch"},

        {"ann", "PUT", "/requests/eve/ann", R"({"name":"Ann","ts":5})", ""},
        {"ann", "PUT", "/requests/eve/bob", R"({"name":"Bob"})", "only the sender writes a request"},
        {"ann", "PUT", "/requests/ann/ann", R"({"name":"Ann"})", "not to yourself"},
        {"bob", "DELETE", "/requests/bob/ann", "", ""},
        {"bob", "PUT", "/accepted/ann/bob", "true", ""},
        {"ann", "PUT", "/accepted/ann/bob", "true", "only the one asked accepts"},
        {"eve", "PUT", "/accepted/ann/eve", "true", "no request"},
        {"ann", "PUT", "/seen/ann_bob/ann", "5", ""},
        {"ann", "PUT", "/seen/ann_bob/bob", "5", "not your conversation"},
        {"eve", "PUT", "/typing/ann_bob/eve", "5", "not your conversation"},

        {"ann", "PUT", "/cards/ann", R"({"artist":"Ann","fans":5,"worth":9})", ""},
        {"ann", "PUT", "/cards/ann", R"({"cash":5})", "unknown field cash"},
        {"ann", "PUT", "/cards/ann", R"({"peak":500})", "peak out of range"},
        {"ann", "PUT", "/cards/ann", R"({"fans":-1})", "fans out of range"},
        {"ann", "PATCH", "/cards/ann", R"({"cash":5})", "bad card"},
        {"ann", "PUT", "/challenge/2975/ann", R"({"score":900,"name":"Ann","ts":5})", ""},
        {"ann", "PUT", "/challenge/2975/ann", R"({"score":400})", "a score only grows"},
        {"ann", "PUT", "/challenge/2975/ann", R"({"score":400000001})", "bad score"}, // tickets
        {"noname", "PUT", "/challenge/2975/noname", R"({"score":5})", "no nickname"},
        {"ann", "PUT", "/challenge/2975/bob", R"({"score":900})", "only your own score"},
        {"ann", "DELETE", "/challenge/2975/ann", "", "admins only"},
        // Only the week of the server's clock, whatever a phone's date says.
        {"ann", "PUT", "/challenge/2976/ann", R"({"score":900})", "not this week's challenge"},
        {"ann", "PUT", "/challenge/2974/ann", R"({"score":900})", "not this week's challenge"},
        {"ann", "PUT", "/challenge/2977/ann", R"({"score":900})", "not this week's challenge"},
        {"ann", "PUT", "/challenge/02975/ann", R"({"score":900})", "not this week's challenge"},
        // An admin's app deletes at the place that a report names.
        {"ann", "POST", "/reports", R"({"by":"ann","about":"bob","text":"rude","where":"dm","ts":5})", ""},
        {"ann", "POST", "/reports", R"({"by":"ann","about":"../admins","text":"rude"})", "bad report"},
        {"ann", "POST", "/reports", R"({"by":"bob","about":"eve","text":"rude"})", "only as yourself"},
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
        {"ann", "PATCH", "/leaderboard/ann", R"({"ownerUid":"ann","score":9)" + more, "it is written whole"},
        {"ann", "PUT", "/leaderboard/ann", R"({"ownerUid":"ann","score":9)" + more, "unknown field"},
        {"ann", "PUT", "/leaderboard/ann/more", R"({"ownerUid":"ann","score":9})", "only as yourself"},
        {"ann", "PUT", "/leaderboard/bob", R"({"ownerUid":"ann","score":9})", "only as yourself"},
        {"ann", "PUT", "/leaderboard/ann", R"({"ownerUid":"ann","score":1000001})", "bad score"},
        {"noname", "PUT", "/leaderboard/noname", R"({"ownerUid":"noname","score":9})", "no nickname"},
        {"loud", "PUT", "/leaderboard/loud", R"({"name":"hear me","ownerUid":"loud","score":9})",
         "muted or banned"},
        {"ann", "PATCH", "/challenge/2975/ann", R"({"score":900)" + more, "it is written whole"},
        {"ann", "PUT", "/challenge/2975/ann", R"({"score":900)" + more, "unknown field"},
        {"ann", "PATCH", "/requests/eve/ann", R"({"name":"Ann")" + more, "it is written whole"},
        {"ann", "PUT", "/requests/eve/ann", R"({"name":"Ann")" + more, "unknown field"},
        {"ann", "POST", "/requests/eve/ann", R"({"name":"Ann"})", "bad path"}, // one more below it each time
        {"ann", "POST", "/profiles/ann", R"({"name":"Ann"})", "bad path"},
        {"ann", "POST", "/seen/ann_bob/ann", "5", "bad path"},
        {"ann", "POST", "/dms/ann_bob/m1/re/ann", "\"🔥\"", "bad path"},
        {"ann", "PATCH", "/profiles/ann", R"({"status":")" + std::string(301, 'x') + "\"}", "unknown field"},
        {"ann", "PATCH", "/profiles/ann", R"({"style":{"accent":"mint")" + more + "}", "unknown field"},
        {"ann", "POST", "/lobby", message("ann", 2, R"(,"more":5)"), "unknown field"},
        {"ann", "POST", "/dms/ann_bob", message("ann", 2, R"(,"reply":{"text":"a","more":5})"), "unknown field"},

        {"ann", "POST", "/publicPacks",
         R"({"name":"P","author":"A","status":"approved","createdAt":5,)" + artists(""), ""},
        {"ann", "POST", "/publicPacks", "{" + artists(R"(,"more":5)"), "unknown field"},
        {"ann", "POST", "/publicPacks", R"({"more":5,)" + artists(""), "unknown field"},
        {"bob", "POST", "/publicPacks", "{" + artists(""), "only as yourself"},
        {"noname", "POST", "/publicPacks", "{" + artists(""), "no nickname"},
        {"loud", "POST", "/publicPacks", "{" + artists(""), "muted or banned"},
        {"ann", "DELETE", "/publicPacks/p1", "", "a pack stays as it is"},
    });
}

TEST(RizidiRules, AChallengeTakesScoresADayAroundItsWeek) {
    constexpr int64_t HOUR = 3600, MONDAY = rizidi_rules::FIRST_MONDAY + 2976 * rizidi_rules::WEEK;
    for (auto [hours, last, next] : std::vector<std::tuple<int, bool, bool>>{
             {-25, true, false}, {-23, true, true}, {23, true, true}, {25, false, true}})
        for (auto [week, allowed] : {std::pair("2975", last), std::pair("2976", next)})
            EXPECT_EQ(bool(rizidi_rules::write(TREE, "PUT", std::string("/challenge/") + week + "/bob",
                                               {{"score", 5}}, "bob", (MONDAY + hours * HOUR) * 1000)),
                      allowed)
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
                                              {"ann", "/inbox/bob", false}}) {
        note(look.who, "GET", look.path, nullptr, look.allowed);
        EXPECT_EQ(rizidi_rules::read(TREE, look.path, look.who), look.allowed) << look.who << " " << look.path;
    }
}
