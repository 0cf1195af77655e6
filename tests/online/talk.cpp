// Two players with a phone each: they meet in the Lobby, become friends and write to each other, also while the
// line breaks.
#include "online/chats.h"
#include "online/times.h"
#include "phones.h"

#include "core/game.h"
#include "core/i18n/i18n.h"
#include "core/settings.h"
#include "engine/base/files.h"
#include "engine/inside.h"
#include "engine/photo.h"
#include "engine/shapes.h"
#include "engine/time.h"

#include <nlohmann/json.hpp>

namespace game::online {

using backend::Fault;

struct Talk : testing::Test, Phones {
    Phone &ann = add("Ann"), &bob = add("Bob", 1999);

    void say(Phone& phone, const std::string& text) {
        phone.type("Message", text).tap("send");
        pass(1600); // one after the other
    }
    size_t sent() {
        nlohmann::json pairs = server.look("dms");
        return pairs.is_object() ? pairs.begin()->size() : 0;
    }
    std::string picture() { // a photo of the player
        std::string file = testing::TempDir() + "photo.png";
        ann.ask("picture " + file);
        return file;
    }
};

TEST_F(Talk, RoomsAreOpenToAll) {
    ann.tap("Lobby");
    bob.tap("Lobby");
    see(bob, "The Lobby is quiet. Start the conversation.");
    ann.type("Message the Lobby", "Who sings with me, @the bob?").tap("send");
    see(bob, "Who sings with me");
    EXPECT_TRUE(bob.sees("1 here now"));
    bob.type("Message the Lobby", "Not yet").tap("Help & Tips");
    see(bob, "The Lobby is quiet");
    EXPECT_FALSE(bob.sees("Not yet"));
    bob.tap("General");
    see(bob, "Not yet"); // what was typed waits in its room

    // The answer is lost on the way back: the message isn't offered once more.
    server.fail({.kind = Fault::LOST_AFTER, .method = "POST", .part = "/lobby"});
    bob.tap("send");
    see(bob, "Message the Lobby");
    see(ann, "Not yet");
    EXPECT_EQ(server.look("lobby").size(), 2u);
    see(bob, "2 here now");

    // The answer takes its time: another tap doesn't say it twice.
    server.fail({.kind = Fault::LATE, .method = "POST", .part = "/lobby", .milliseconds = 400});
    bob.type("Message the Lobby", "Soon").tap("send").ask("wait 1600");
    bob.tap("send");
    see(bob, "Message the Lobby");
    EXPECT_EQ(server.look("lobby").size(), 3u);

    server.put("announce", {{"text", "The server rests tonight"}, {"by", "x"}, {"ts", server.now()}});
    see(ann, "The server rests tonight");

    // Who reads what was said before isn't taken away from it.
    for (int i = 10; i < 30; i++)
        server.put("lobby/-" + std::to_string(i),
                   {{"uid", "x"}, {"text", "Old words"}, {"ts", server.now() - 9999}});
    see(ann, "Old words");
    pass(3000);
    ann.ask("drag 160 300 160 550 200");
    bob.type("Message the Lobby", "News").tap("send");
    see(bob, "Message the Lobby");
    pass(6000);
    EXPECT_FALSE(ann.sees("News"));
    ann.type("Message the Lobby", "What is new?").tap("send");
    see(ann, "News");
}

TEST_F(Talk, FriendsWriteSendPhotosAndWorkTogether) {
    meet(ann, bob);
    say(ann, "Hello Bob");
    bob.tap("Chats");
    see(bob, "Hello Bob");
    bob.tap("Hello Bob");
    see(bob, "Active now");
    see(ann, "Seen");
    bob.type("Message", "I am");
    see(ann, "The Bob is typing…");

    // Refused, lost on the way there, lost on the way back: nothing that was typed is lost, nothing comes twice.
    ann.type("Message", "First");
    for (Fault::Kind kind : {Fault::REFUSED, Fault::LOST_BEFORE, Fault::LOST_AFTER}) {
        pass(1600);
        EXPECT_EQ(sent(), 1u);
        EXPECT_TRUE(ann.sees("First"));
        server.fail({.kind = kind, .method = "POST", .part = "/dms/"});
        ann.tap("send");
        const char* field = kind == Fault::LOST_AFTER ? "48\tMessage" : "48\tFirst";
        until([&] { return !ann.sees("Sending…") && ann.sees(field); }, field);
    }
    see(bob, "First");
    EXPECT_EQ(sent(), 2u);

    // Gone before the answer: what didn't arrive stands in the field again, what did arrive doesn't.
    for (Fault::Kind kind : {Fault::LOST_BEFORE, Fault::LOST_AFTER}) {
        pass(1600);
        server.fail({.kind = kind, .method = "POST", .part = "/dms/"});
        if (kind == Fault::LOST_BEFORE) ann.type("Message", "Second");
        ann.tap("send").enter("socialmedia").enter("rizidi");
        see(ann, "First");
        ann.tap("The Bob");
        see(ann, kind == Fault::LOST_AFTER ? "48\tMessage" : "48\tSecond");
    }
    EXPECT_EQ(sent(), 3u);
    pass(1600);

    ann.ask("photo " + picture());
    ann.tap("add").tap("Photo");
    until([&] { return bob.ask("pictures").find("photo") != std::string::npos; }, "the photo");
    bob.tap("Hello Bob").tap("🔥");
    see(ann, "🔥");
    pass(1600);

    ann.tap("add").tap("Invite to collab");
    see(bob, "The Ann wants to collab");
    bob.tap("Accept");
    see(ann, "The Bob said yes!");
    const char* GUESTS = "query SELECT name FROM rappers WHERE id IN (SELECT rapper FROM rizidi_guest)";
    until([&] { return ann.ask(GUESTS) == "The Bob\n"; }, "Bob in Ann's career");
    EXPECT_EQ(bob.ask(GUESTS), "The Ann\n");
}

TEST(Chats, ShowPinnedOnesFirstAndHiddenOnesWhenTheyGoOn) {
    engine::inside::startOver();
    std::vector<InboxEntry> inbox{{"c", "C", "", 30, 4}, {"b", "B", "", 20, 2}, {"a", "A", "", 10, 1}};
    chats::Prefs prefs{.pinned = {"a"}, .muted = {"c"}, .hidden = {{"b", 20}}};
    chats::save(prefs);
    prefs = chats::load();
    auto listed = [&] {
        std::string all;
        for (const InboxEntry& entry : chats::listed(inbox, prefs, {})) all += entry.other;
        return all;
    };
    EXPECT_EQ(listed(), "ac");
    EXPECT_EQ(chats::unread(inbox, prefs, {}), 3) << "hidden ones count, muted ones don't";
    EXPECT_EQ(chats::unread(inbox, prefs, {"a"}), 2);
    inbox[1].ts = 21;
    EXPECT_EQ(listed(), "acb");
}

TEST(Times, AreSaidAsPeopleSayThem) {
    engine::inside::startOver();
    engine::inside::setDate("2026-03-04"); // a Wednesday
    int64_t noon = engine::clock::seconds();
    noon -= std::stoll(engine::clock::text("%H")) * 3600 - 12 * 3600;
    engine::inside::runUntil(engine::clock::running() + double(noon - engine::clock::seconds()) * 1000);
    auto before = [&](int64_t seconds) { return (engine::clock::seconds() - seconds) * 1000; };
    struct Case {
        int64_t away;
        const char *ago, *day, *presence;
    };
    for (const Case& each : {Case{59, "now", "Today", "Active now"},
                             {299, "4m", "Today", "Active now"},
                             {420, "7m", "Today", "Last seen 7m ago"},
                             {7200, "2h", "Today", "Last seen 2h ago"},
                             {50000, "Yesterday", "Yesterday", "Last seen 13h ago"},
                             {200000, "02 Mar", "Mon 02 Mar", "Last seen 2d ago"}}) {
        EXPECT_EQ(times::ago(before(each.away)), each.ago);
        EXPECT_EQ(times::day(before(each.away)), each.day);
        EXPECT_EQ(times::presence(before(each.away)), each.presence);
    }
    EXPECT_EQ(times::chat(before(50000)), "03 Mar");
    EXPECT_EQ(times::ago(0) + times::chat(0) + times::day(0) + times::presence(0), "");
    globals.L = 4;
    EXPECT_EQ(i18n::tr(times::day(before(200000))), "Mo, 02. März");
    globals.L = i18n::ENGLISH;
}

} // namespace game::online
