// The whole of it: two careers on two phones, one server, and a week that passes.
#include "phones.h"

#include <nlohmann/json.hpp>

namespace game::online {

struct Story : testing::Test, Phones {
    static constexpr int64_t MINUTE = 60'000, DAY = 1440 * MINUTE;
    Phone &ann = add("Ann"), &bob = add("Bob", 1999);

    int64_t cash(Phone& phone) { return std::stoll(phone.ask("query SELECT cash FROM data")); }

    // A label that does well, and money in the bank.
    void label(Phone& phone, const std::string& name) {
        for (const std::string& sql :
             {std::string("UPDATE data SET cash = 900000"),
              "INSERT INTO label_co (who, id, name, owner, prestige, founded, genre, share) "
              "SELECT 1, 100, '" +
                  name + "', 'player', 72, year - 3, 'Pop', 0.05 FROM data",
              std::string("INSERT INTO label_roster (who, labelId, artist, state) VALUES (1, 100, 9000, 'active'), "
                          "(1, 100, 9001, 'active'), (1, 100, 9002, 'active')"),
              std::string(
                  "WITH RECURSIVE w(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM w WHERE i < 48) INSERT INTO "
                  "label_week (who, abs, income, costs, own) "
                  "SELECT 1, year * 48 + week - i, 250000, 120000, 0 FROM w, data")})
            phone.ask("write " + sql);
    }
    void live(Phone& phone) {
        phone.enter(R"(vevedizir {"tab":"live"})");
        see(phone, "The market");
    }
    void list(Phone& phone) {
        live(phone);
        phone.tap("Go public on Vevedizir Live").ask("wait");
        phone.tap("Go public");
        see(phone, "Shareholders");
    }
    void buy(Phone& phone, const std::string& company) {
        live(phone);
        phone.tap(company);
        see(phone, "Buy");
        phone.tap("Buy").ask("wait");
        for (const char* key : {"1", "0", "0", "0", "0", "0"}) phone.tap(key);
        phone.ask("slide");
        see(phone, "Your position");
    }
};

TEST_F(Story, TwoCareersMeetSingCompeteAndTrade) {
    // They find each other by code, and talk.
    meet(ann, bob);
    ann.type("Message", "Sing the second verse?").tap("send");
    bob.tap("Chats");
    see(bob, "Sing the second verse?");
    bob.tap("Sing the second verse?");
    see(bob, "Active now");
    pass(1600);
    std::string photo = testing::TempDir() + "story.png";
    ann.ask("picture " + photo);
    ann.ask("photo " + photo);
    ann.tap("add").tap("Photo");
    auto shown = [&] { return bob.ask("pictures").find("photo") != std::string::npos; };
    until(shown, "the photo");
    size_t before = server.requests("/re.json");
    pass(9000);
    EXPECT_GT(server.requests("/re.json"), before) << "a photo that is there travels again";
    std::string pictures = bob.ask("pictures");
    EXPECT_NE(pictures.find("photo"), std::string::npos);
    EXPECT_EQ(pictures.find("photo"), pictures.rfind("photo")) << pictures;
    bob.tap("Sing the second verse?").tap("🔥"); // above the photo
    see(ann, "🔥");

    // An invitation becomes a song.
    ann.tap("add").tap("Invite to collab");
    see(bob, "The Ann wants to collab");
    bob.tap("Accept");
    see(ann, "The Bob said yes!");
    see(bob, "The Ann is now a guest artist");
    bob.ask("write UPDATE data SET cash = 500000");
    bob.enter("newsong").type("enter a title...", "Second Verse").tap("NEXT").tap("ADD FEATS").ask("wait");
    bob.tap("add 1").ask("wait");
    bob.tap("Tt").ask("wait");
    bob.ask("scroll The Ann ($2,000)");
    bob.tap("The Ann ($2,000)").ask("wait");
    bob.tap("back").ask("wait");
    bob.tap("NEXT").ask("wait");
    bob.tap("OK").ask("wait");
    EXPECT_EQ(bob.ask("query SELECT title || ' with ' || feat1 FROM songs"), "Second Verse with The Ann\n");

    // Careers side by side, and the week's challenge.
    ann.enter("socialmedia").ask("write UPDATE data SET subs = subs + 5000");
    bob.enter("socialmedia").ask("write UPDATE data SET subs = subs + 3000");
    for (Phone* phone : {&bob, &ann}) {
        phone->enter("rizidi");
        see(*phone, "Chats");
        phone->tap("Lobby");
        see(*phone, "Leader: The ");
    }
    see(ann, "Leader: The Ann (5K)  ·  You: #1");
    bob.enter("socialmedia").enter("rizidi");
    see(bob, "Chats");
    bob.tap("Lobby");
    see(bob, "Leader: The Ann (5K)  ·  You: #2");
    bob.tap("Leader: The Ann").ask("wait");
    EXPECT_TRUE(bob.sees("The Bob  (you)") && bob.sees("3K"));
    bob.tap("Close").tap("Friends");
    see(bob, "LEADERBOARD");
    bob.tap("2:The Ann");
    see(bob, "2010 · ");

    // Each owns a part of the other's label. The first day they only look.
    label(ann, "Night Owl Records");
    label(bob, "Lamp Light Music");
    for (Phone* phone : {&ann, &bob}) list(*phone);
    for (Phone* phone : {&ann, &bob}) phone->enter("home");
    pass(DAY + MINUTE);
    buy(ann, "Lamp Light Music");
    buy(bob, "Night Owl Records");
    EXPECT_EQ(cash(ann), 800'000);
    EXPECT_EQ(cash(bob), 800'000);

    // On Monday the winner is paid, once.
    for (Phone* phone : {&ann, &bob}) phone->enter("home");
    pass(6 * DAY);
    ann.enter("rizidi");
    see(ann, "Weekly challenge: you placed #1! +3 popularity and $35,000.");
    EXPECT_EQ(cash(ann), 835'000);
    ann.enter("socialmedia").enter("rizidi");
    see(ann, "Chats");
    pass(3000);
    EXPECT_EQ(cash(ann), 835'000);
}

} // namespace game::online
