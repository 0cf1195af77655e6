// What Rizidi reads from the career and writes into it, and the board of retired careers.
#include "online.h"

#include "career/purse.h"
#include "online/card.h"
#include "online/firebase_packs.h"
#include "progress/story/ending.h"
#include "progress/story/leaderboard.h"

namespace game::online {

using backend::Fault;

TEST(OnlineCard, NumbersAreShortAndWeeksBeginOnMonday) {
    for (auto [n, text] : {std::pair(1.5e6, "1.5M"), {2e6, "2M"}, {999, "999"}, {999999, "1000K"}, {0, "0"}})
        EXPECT_EQ(card::short_(n), text);
    EXPECT_EQ(card::line({.fans = 12300}), "12.3K fans");
    EXPECT_EQ(card::week(345600), 0);
    EXPECT_EQ(card::week(345599), -1);
    EXPECT_EQ(card::challengeOf(4).key, std::string("streams"));
    EXPECT_EQ(card::challengeOf(-1).key, std::string("tickets"));
    std::map<std::string, CareerCard> cards{
        {"a", {.fans = 5}}, {"b", {.fans = 9, .worth = 3}}, {"c", {.worth = 3}}};
    EXPECT_EQ(card::rank(cards, "fans")[0].uid, "b");
    ASSERT_EQ(card::rank(cards, "worth").size(), 2u);
    EXPECT_EQ(card::rank(cards, "worth")[1].uid, "c");
}

TEST(OnlineCard, AChallengeCountsFromItsFirstLookAndPaysOnce) {
    CareerPlayer player;
    db::Connection& db = player.save();
    int who = globals.Who;
    EXPECT_EQ(card::score(db, who, 2), 0);
    db.exec("UPDATE data SET subs = subs + 5000 WHERE who = ?", who);
    EXPECT_EQ(card::score(db, who, 2), 5000);
    db.exec("UPDATE data SET subs = 0, popularity = 99 WHERE who = ?", who);
    EXPECT_EQ(card::score(db, who, 2), 0);
    int64_t cash = player.number("SELECT cash FROM data");
    std::optional<card::ChallengeReward> reward = card::claim(db, who, 2, 1);
    ASSERT_TRUE(reward);
    EXPECT_EQ(player.number("SELECT cash FROM data"), cash + reward->cash);
    EXPECT_EQ(player.number("SELECT popularity FROM data"), 100);
    EXPECT_FALSE(card::claim(db, who, 2, 2));
    EXPECT_FALSE(card::claim(db, who, 3, 4));
    CareerCard mine = card::build(db, who);
    EXPECT_EQ(mine.trophies, 1);
    EXPECT_FALSE(mine.worth);
    card::setShowWorth(db, who, true);
    EXPECT_GE(*card::build(db, who).worth, double(cash));
}

TEST(OnlineCard, OnlyInvitedGuestsComeAndOldFriendsStay) {
    CareerPlayer player;
    db::Connection& db = player.save();
    int who = globals.Who;
    auto count = [&] { return player.number("SELECT COUNT(*) FROM rappers"); };
    int64_t before = count();
    Message answer{.id = "m1", .uid = "eve", .invite = Message::Invite{"The '; Eve", 1e7, true}};
    EXPECT_FALSE(card::accepted(db, who, "eve", answer)) << "nobody asked her";
    card::invited(db, who, "eve");
    EXPECT_TRUE(card::accepted(db, who, "eve", answer));
    EXPECT_EQ(db.value<int64_t>("SELECT price FROM rappers WHERE name = ?", "The '; Eve"), 500000);
    card::removeGuest(db, who, "eve");
    EXPECT_EQ(count(), before);
    EXPECT_FALSE(card::accepted(db, who, "eve", answer)) << "the old message adds her again";

    std::string known = db.value<std::string>("SELECT name FROM rappers WHERE who = ? LIMIT 1", who);
    ASSERT_FALSE(known.empty());
    EXPECT_TRUE(card::addGuest(db, who, "bob", known, 5));
    card::removeGuest(db, who, "bob");
    EXPECT_EQ(count(), before) << "an artist who was there before the invitation";
    EXPECT_FALSE(card::addGuest(db, who, "bob", " ", 5));
}

TEST_F(Online, TheBoardKeepsTheBestCareer) {
    namespace packs = firebase_packs;
    std::string refused;
    packs::submitCareer("Ann", 9, "STAR", 2040, 3, [&](const std::string& error, bool) { refused = error; });
    until([&] { return !refused.empty(); });
    EXPECT_EQ(refused, "signin-needed") << "everybody reads the board, but whoever stands there has a name";
    as("Ann", true);
    auto submit = [&](double score) {
        std::optional<bool> written;
        packs::submitCareer("Ann\t  B", score, "STAR", 2040, 3, [&](const std::string& error, bool done) {
            EXPECT_EQ(error, "");
            written = done;
        });
        until([&] { return written.has_value(); });
        return written.value_or(false);
    };
    EXPECT_TRUE(submit(1500));
    EXPECT_FALSE(submit(1200));
    server.advance(4000'000); // the token has run out
    EXPECT_TRUE(submit(1600));
    std::vector<packs::LeaderboardRecord> board;
    std::string own;
    packs::listLeaderboard([&](const std::string&, const auto& records, const std::string& uid) {
        board = records;
        own = uid;
    });
    until([&] { return !own.empty(); });
    ASSERT_EQ(board.size(), 1u);
    EXPECT_EQ(board[0].name, "Ann B");
    EXPECT_EQ(board[0].uid, own);

    std::string id;
    packs::submit("Pack", "Ann", {{"A", 5}, {"B", 7}}, [&](const std::string& error, const std::string& key) {
        EXPECT_EQ(error, "");
        id = key;
    });
    until([&] { return !id.empty(); });
    std::vector<packs::PackRecord> all;
    packs::listPublic(false, [&](const std::string&, const auto& found, bool) { all = found; });
    until([&] { return !all.empty(); });
    ASSERT_EQ(all[0].artists.size(), 2u);
    EXPECT_EQ(all[0].artists[1].price, 7);
    // Whoever has no name writes nothing else.
    int answers = 0;
    for (int i = 0; i < 2; i++)
        story::leaderboard::sync(player.save(), [&](const std::string&, bool) { answers++; });
    until([&] { return answers == 2; });
}

} // namespace game::online
