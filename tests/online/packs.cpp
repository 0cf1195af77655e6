// Packs of artists, published by one player and added by another, and the board of retired careers as it is shown.
#include "online.h"

#include "online/config.h"
#include "online/firebase_packs.h"
#include "online/pack_rules.h"

namespace game::online {

using Json = nlohmann::json;

// A plain TEST without the Online fixture, since the rules are checked on JSON alone, with no
// phone or server.
TEST(OnlinePacks, HoldArtistsOnly) {
    // An empty text from problem means that the pack is acceptable, so bad is true as soon as
    // there is any complaint.
    auto bad = [](const Json& artists) { return !pack_rules::problem({{"artists", artists}}).empty(); };
    Json good{{"nick", "Zoë \"Z\" O'Neil"}, {"price", 0}};
    EXPECT_FALSE(bad(Json::array({good, {{"nick", "B"}, {"price", 1e7}}})));
    // Artists may come as an object with numbers for keys too, and the numbers need neither start
    // at 0 nor follow one another.
    EXPECT_FALSE(bad({{"10", good}, {"2", good}}));
    // A count and a value make a JSON array of that many copies, here one more than the limit.
    EXPECT_TRUE(bad(Json(pack_rules::MOST_ARTISTS + 1, good)));
    // Each wrong entry is checked beside a good one, so a single bad artist must condemn the whole
    // pack. A price of 1e7 passed above and 1e300 must not, so the upper bound lies somewhere
    // between them.
    for (const Json& wrong :
         {Json("text"), Json(5), Json::object(), Json::array({1}), Json{{"nick", "A"}}, Json{{"price", 5}},
          Json{{"nick", " "}, {"price", 5}}, Json{{"nick", 7}, {"price", 5}}, Json{{"nick", "A"}, {"price", "5"}},
          Json{{"nick", "A"}, {"price", -1}}, Json{{"nick", "A"}, {"price", 1e300}},
          Json{{"nick", "A\nB"}, {"price", 5}}, Json{{"nick", "A\u202EB"}, {"price", 5}},
          Json{{"nick", std::string(101, 'A')}, {"price", 5}}})
        EXPECT_TRUE(bad(Json::array({good, wrong}))) << wrong;
}

using PackScreens = Online;

TEST_F(PackScreens, ShareArtistsAndTakeNothingHalf) {
    auto roster = [&] { return player.number("SELECT COUNT(*) FROM rappers2"); };
    db::Connection& db = player.save();
    // Gives -1 when nobody has the nick. Rows of the same nick are added up, so a second Tape at
    // 700 beside one at 5 would show as 705.
    auto priceOf = [&](const char* nick) {
        return db.value<int64_t>("SELECT COALESCE(SUM(price), -1) FROM rappers2 WHERE nick = ?", nick);
    };
    db.exec("INSERT INTO rappers2 (nick, price, type) VALUES ('Tape', 700, 1), ('Reel', 800, 1)");
    as("Ann", true);
    player.enter("upload_ch");
    player.type("pack name", "Mixed Tapes").type("author", "Ann").tap("UPLOAD PACK").wait();
    EXPECT_TRUE(player.sees("Pack incomplete"));
    // Reel is tapped twice, which chooses it and drops it again, so only Tape may be in the
    // published pack. However often UPLOAD PACK is tapped, the server must end up with one pack.
    player.tap("OK").wait().tap("Tape").tap("Reel").tap("Reel").tapThrice("UPLOAD PACK");
    see("PACK PUBLISHED");
    Json published = server.look("publicPacks");
    ASSERT_EQ(published.size(), 1u);
    EXPECT_TRUE(player.sees(published.begin().key()));
    // The extra parentheses keep the macro from splitting the JSON at its commas.
    EXPECT_EQ(published.front()["artists"], (Json{{"0", {{"nick", "Tape"}, {"price", 700}}}}));
    player.tap("DONE").wait();
    EXPECT_EQ(player.scene(), "editrap");

    // From here the price of Tape tells which pack was applied: 5 for none, 1 for the bad one, 700
    // for the one published above.
    db.exec("UPDATE rappers2 SET price = 5 WHERE nick = 'Tape'");
    int64_t before = roster();
    // Put straight on the server, past the checks of the upload page. The first artist is fine and
    // the second is not, so adding them one by one would leave Tape at 1.
    server.put("publicPacks/evil",
               {{"name", "Free gold"},
                {"artists", {{{"nick", "Tape"}, {"price", 1}}, {{"nick", "Reel"}, {"price", -5}}}}});
    player.enter("downloads");
    see("Free gold");
    player.tap("Free gold").wait().tap("ADD TO MY ARTISTS");
    EXPECT_TRUE(player.sees("Nothing was added"));
    EXPECT_EQ(priceOf("Tape"), 5);
    player.enter("downloads");
    see("Mixed Tapes");
    player.tap("Mixed Tapes").wait().tap("ADD TO MY ARTISTS").wait();
    EXPECT_EQ(player.scene(), "editrap");
    EXPECT_EQ(priceOf("Tape"), 700);
    // Both artists were in the roster already, so a pack changes the price of the one it names and
    // adds no row.
    EXPECT_EQ(roster(), before);
}

TEST_F(PackScreens, ComeAPageAtATimeAndAFewADay) {
    // Starting at 100 keeps the keys equally long, so they sort as text in the order of their
    // numbers: -A149, which is Pack 49, comes last and is listed first.
    for (int i = 0; i < 50; i++)
        server.put("publicPacks/-A" + std::to_string(100 + i), {{"name", "Pack " + std::to_string(i)}});
    player.enter("downloads");
    see("Pack 49");
    auto tries = [&] {
        std::optional<std::string> answer;
        firebase_packs::submit("New", "Ann", {{"A", 5}}, [&](const auto& error, const auto&) { answer = error; });
        until([&] { return answer.has_value(); });
        return answer.value_or("");
    };
    // Nobody is signed in yet.
    EXPECT_EQ(tries(), "signin-needed");
    std::vector<firebase_packs::PackRecord> all;
    // Asks for the first page while all is empty and for a further one after that. What arrives is
    // the whole list so far, so it replaces all instead of being appended.
    auto page = [&] {
        std::optional<bool> further;
        firebase_packs::listPublic(!all.empty(), [&](const auto&, const auto& found, bool more) {
            all = found;
            further = more;
        });
        until([&] { return further.has_value(); });
        return further.value_or(false);
    };
    EXPECT_TRUE(page());
    EXPECT_EQ(all.size(), 20u);
    EXPECT_EQ(all[0].name, "Pack 49");
    // Ends when no more is reported, and also when no answer comes, as page then returns false.
    while (page())
        ;
    ASSERT_EQ(all.size(), 50u);
    EXPECT_EQ(all[49].name, "Pack 0");
    player.scrollTo("SEE MORE").tap("SEE MORE");
    until([&] { return !player.sees("SEE MORE"); });
    // Newest first, Pack 12 is the 38th, so it is beyond the first page of 20.
    player.scrollTo("Pack 12");

    as("Ann", true);
    for (int i = 0; i < 5; i++) EXPECT_EQ(tries(), "");
    EXPECT_NE(tries(), "");
    // A day is 86,400,000 milliseconds, so this is 100 seconds more. The phone and the server have
    // clocks of their own and both must move on.
    pass(86'500'000);
    server.advance(86'500'000);
    EXPECT_EQ(tries(), "");
}

TEST_F(PackScreens, TheBoardMarksThePlayersOwnCareer) {
    as("Ann", true);
    // A row with an absurd score and a number for a name must show as an unknown artist and not
    // spoil the board for the others.
    server.put("leaderboard/x", {{"score", 1e300}, {"name", 5}});
    bool sent = false;
    firebase_packs::submitCareer("Ann", 1234, "LEGEND", 2031, 5, [&](const std::string&, bool) { sent = true; });
    until([&] { return sent; });
    player.enter("global_leaderboard");
    see("Ann  ·  YOU");
    EXPECT_TRUE(player.sees("1,234"));
    EXPECT_TRUE(player.sees("Unknown artist"));

    // Several failures in a row, so that asking again does not help at once.
    server.fail({.part = "/leaderboard", .times = 9});
    player.enter("halloffame").enter("global_leaderboard");
    see("Could not load the global leaderboard.");
    settings::set("DATABASE_URL", "");
    for (const char* scene : {"global_leaderboard", "downloads", "upload_ch"}) {
        player.enter("halloffame").enter(scene);
        // The changed address does not reach the next test, as the constructor of Online sets it
        // again.
        see(config::NOT_CONNECTED);
    }
}

} // namespace game::online
