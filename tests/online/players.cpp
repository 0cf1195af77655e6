// What players can do about each other, on the sheet that a name in the Lobby opens, and the challenge of the week.
#include "online/card.h"
#include "phones.h"

#include <nlohmann/json.hpp>

namespace game::online {

struct Players : testing::Test, Phones {
    void see(Phone& phone, const std::string& text) {
        until([&] { return phone.sees(text); }, text.c_str());
    }
    void choose(Phone& phone, const std::string& what) { // for The Bob
        phone.tap("The Bob");
        see(phone, "Invite to collab");
        phone.tap(what);
        until([&] { return !phone.sees("Invite to collab"); }, "the sheet gone"); // it takes taps while it closes
    }
};

TEST_F(Players, MeetBlockReportAndModerate) {
    Phone &ann = add("Ann"), &bob = add("Bob", 1999);
    std::string uid = server.look("logins/bob/uid"), me = server.look("logins/ann/uid");
    ann.tap("Lobby");
    bob.tap("Lobby").type("Message the Lobby", "Buy my tape").tap("send");
    see(ann, "Buy my tape");
    see(ann, "@Bob"); // whatever name comes with it
    EXPECT_FALSE(ann.sees("Admin tools..."));
    choose(ann, "Add Friend");
    see(ann, "Friend request sent to The Bob.");
    EXPECT_TRUE(server.look("requests/" + uid + "/" + me).is_object());
    choose(ann, "Invite to collab");
    see(ann, "Invite sent. When The Bob accepts, you can feature each other.");

    choose(ann, "Report");
    see(ann, "Thanks. The report was sent and will be reviewed.");
    nlohmann::json report = server.look("reports").front();
    EXPECT_EQ(report["about"], uid);
    EXPECT_EQ(report["text"], "Buy my tape");
    EXPECT_EQ(report["where"], "lobby");
    choose(ann, "Block");
    see(ann, "The Bob is blocked. You won't see their messages.");
    EXPECT_FALSE(ann.sees("Buy my tape"));
    EXPECT_TRUE(server.look("blocks/" + me + "/" + uid) == true);
    server.put("requests/" + me + "/" + uid, {{"name", "Read this"}}); // a name can say anything
    server.put("requests/" + me + "/cem", {{"name", "Cem"}});
    ann.tap("Friends");
    see(ann, "Cem");
    EXPECT_FALSE(ann.sees("Read this"));
    ann.tap("Lobby");

    server.setAdmin("Bob", true); // who moderates the one who blocked him
    bob.ask("goto socialmedia");
    bob.ask("goto rizidi");
    see(bob, "Lobby");
    ann.type("Message the Lobby", "Peace at last").tap("send");
    bob.tap("Lobby");
    see(bob, "Peace at last");
    bob.tap("The Ann");
    see(bob, "Admin tools...");
    bob.tap("Admin tools...");
    see(bob, "Delete this message");
    bob.tap("Delete this message");
    see(bob, "Message deleted.");
    until([&] { return !bob.sees("Peace at last"); }, "the room without it");
    EXPECT_EQ(server.look("lobby").size(), 1u);
}

TEST_F(Players, SeeTheWeeksStandings) {
    Phone& ann = add("Ann");
    std::string week = "challenge/" + std::to_string(card::week(server.now() / 1000)) + "/";
    for (int i = 0; i < 10; i++)
        server.put(week + "u" + std::to_string(i),
                   {{"name", "No. " + std::to_string(i)}, {"score", 9000 - i * 1000}});
    ann.ask("goto socialmedia");
    ann.ask("goto rizidi");
    see(ann, "Lobby");
    ann.tap("Lobby");
    see(ann, "Leader: No. 0 (9K)");
    ann.tap("Leader: No. 0 (9K)");
    see(ann, "No. 7");
    EXPECT_FALSE(ann.sees("No. 8"));
    ann.tap("Close");
}

TEST_F(Players, AreOnlyPaidWhenTheWeekIsOverForAll) {
    constexpr int64_t WEEK = 7 * 86'400'000;
    Phone& ann = add("Ann");
    std::string me = server.look("logins/ann/uid");
    server.put("challenge/" + std::to_string(card::week(server.now() / 1000)) + "/" + me,
               {{"name", "The Ann"}, {"score", 9000}});
    auto comes = [&] { // into Rizidi, where the winner of the phone's last week is paid
        size_t looks = server.requests("/challenge/");
        ann.enter("socialmedia").enter("rizidi");
        until([&] { return server.requests("/challenge/") >= looks + 2; }, "both weeks");
        pass(3000);
        return ann.ask("query SELECT COUNT(*) FROM rizidi_claims");
    };
    ann.enter("home").ask("pass " + std::to_string(WEEK)); // somebody has moved its date
    EXPECT_EQ(comes(), "0\n");
    server.advance(WEEK);
    EXPECT_EQ(comes(), "1\n");
}

} // namespace game::online
