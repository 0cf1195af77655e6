// Friendship with other artists: who is within reach, what changes it, and what friends do for each other.
#include "career.h"
#include "career_player.h"
#include "character/friends/book.h"
#include "character/friends/store.h"
#include "core/random.h"

using namespace game;
using namespace friends;

namespace {

struct Contacts : testing::Test {
    Career career;
    db::Connection& db = career.db;
    int who = career.who;
    void SetUp() override {
        career.open();
        db.exec("DELETE FROM rappers");
        db.exec("UPDATE data SET weekpoints = 100, popularity = 50 WHERE who = ?", who);
    }
    int64_t add(const std::string& name, double relationship, int minBuzz = 13, bool reach = false,
                int64_t price = 1000) {
        db.exec(
            "INSERT INTO rappers (who, name, minBuzz, price, relationship, songs, selected, reach) VALUES (?, ?, "
            "?, ?, ?, 1, 0, ?)",
            who, name, minBuzz, price, relationship, reach);
        return db.lastId();
    }
    store::Artist artist(int64_t id) { return store::artist(db, who, id).value(); }
    int64_t energy() { return db.value<int64_t>("SELECT weekpoints FROM data"); }
    std::vector<std::string> names(const std::vector<book::ContactEntry>& artists) {
        std::vector<std::string> names;
        for (const book::ContactEntry& artist : artists) names.push_back(artist.name);
        return names;
    }
};
using Names = std::vector<std::string>;

} // namespace

TEST_F(Contacts, TheBookShowsWhomThePlayerCanReach) {
    add("bold", 64, 4);          // asks for more fame than tier 6
    add("Known", 64.9, 4, true); // was in contact before
    add("Rival", 35, 4);         // has an opinion already
    add("100% Ann", 65, 4);
    add("ann", 80, 4);
    add("Worst", 5, 4);
    db.exec("INSERT INTO songs (who, title, feat1, feat2, feat3) VALUES (?, 'x', '100% Ann', '-', '-')", who);
    book::ContactBook far = book::load(db, who, 6);
    EXPECT_EQ(far.available, 5);
    EXPECT_EQ(far.counts, (std::array{2, 1, 2}));
    EXPECT_EQ(book::load(db, who, 5).available, 6);
    EXPECT_EQ(names(book::filter(far, book::FRIENDS, book::SCORE)), (Names{"ann", "100% Ann"}));
    EXPECT_EQ(names(book::filter(far, book::FRIENDS, book::WORKED)), (Names{"100% Ann", "ann"}));
    EXPECT_EQ(names(book::filter(far, book::ENEMIES, book::SCORE)), (Names{"Worst", "Rival"}));
    EXPECT_EQ(names(book::search(far, " ANN ", book::AZ)), (Names{"100% Ann", "ann"}));
    EXPECT_EQ(names(book::search(far, "%", book::SCORE)), (Names{"100% Ann"}));
    EXPECT_TRUE(book::search(far, "bold", book::SCORE).empty());
    EXPECT_TRUE(book::search(far, "  ", book::SCORE).empty());
}

TEST_F(Contacts, EachGainOfAWeekCountsForLess) {
    int64_t id = add("Ann", 70);
    const catalog::FriendAction& meet = store::things(70)[0];
    EXPECT_EQ(store::act(db, who, id, meet).by, 4);
    EXPECT_EQ(store::act(db, who, id, meet).by, 2);
    EXPECT_EQ(store::act(db, who, id, meet).by, 1.3);
    EXPECT_EQ(artist(id).relationship, 77.3);
    EXPECT_EQ(energy(), 88);
    db.exec("UPDATE data SET weekpoints = 3");
    EXPECT_EQ(store::act(db, who, id, meet).lack, Outcome::Lack::ENERGY);
    EXPECT_EQ(artist(id).relationship, 77.3);
}

TEST_F(Contacts, RelationshipsStayBetween0And100) {
    int64_t best = add("Ann", 98), worst = add("Bob", 2), enemy = add("Cid", 20);
    store::act(db, who, best, store::things(98)[0]);
    EXPECT_EQ(artist(best).relationship, 100);
    store::act(db, who, worst, catalog::INSULT);
    EXPECT_EQ(artist(worst).relationship, 0);
    db.exec("UPDATE rappers SET songs = 3 WHERE id = ?", enemy);
    EXPECT_EQ(store::act(db, who, enemy, catalog::MAKE_PEACE).by, 30);
    EXPECT_FALSE(store::act(db, who, enemy, catalog::MAKE_PEACE)) << "there is peace already";
    EXPECT_EQ(energy(), 100 - 4 - 5 - 20);
}

TEST_F(Contacts, FriendsDoAFavourNowAndThen) {
    int64_t star = add("Ann", 95, 13, true, 300'000), stranger = add("Bob", 50);
    store::Changed posted = store::ask(db, who, star, catalog::SHOUTOUT);
    EXPECT_EQ(posted.message, "Ann posted about you. +2 popularity.");
    EXPECT_EQ(db.value<double>("SELECT popularity FROM data"), 52);
    EXPECT_EQ(artist(star).relationship, 90);
    EXPECT_EQ(store::ask(db, who, star, catalog::SHOUTOUT).message, "Available in 8 weeks.");
    EXPECT_EQ(store::ask(db, who, star, catalog::INTRODUCTION).message, "Ann introduced you to Bob.");
    EXPECT_EQ(artist(stranger).relationship, 55);
    db.exec("UPDATE data SET year = year + 1");
    db.exec("UPDATE rappers SET relationship = 90 WHERE id = ?", star);
    EXPECT_EQ(store::ask(db, who, star, catalog::INTRODUCTION).message, "Ann doesn't know anyone you haven't met.");
    EXPECT_EQ(energy(), 100 - 6 - 8);
}

TEST_F(Contacts, ANewNameGoesOnAllRecords) {
    int64_t ann = add("Ann", 50);
    add("Bob", 50);
    db.exec("INSERT INTO songs (who, title, feat1, feat2, feat3) VALUES (?, 'x', '-', 'Ann', '-')", who);
    db.exec("INSERT INTO requests (who, name, weeks, canPay) VALUES (?, 'Ann', 1, 5)", who);
    for (const char* bad : {"", "  ", "-", " - ", "Ann", "Bob"})
        EXPECT_FALSE(store::rename(db, who, ann, bad)) << bad;
    EXPECT_TRUE(store::rename(db, who, ann, "Ann O'Hara"));
    EXPECT_EQ(db.value<std::string>("SELECT feat1 || feat2 || feat3 FROM songs"), "-Ann O'Hara-");
    EXPECT_EQ(db.value<std::string>("SELECT name FROM requests"), "Ann O'Hara");
}

TEST_F(Contacts, OnlyFriendsWithinReachCall) {
    add("Neutral", 64);
    add("Too famous", 90, 3);
    EXPECT_FALSE(store::caller(db, who, 5));
    int64_t closest = add("Closest", 100, 4);
    EXPECT_EQ(store::caller(db, who, 5)->name, "Closest");
    auto feud = [&](const char* state) {
        db.exec("INSERT INTO rival (who, artist, rapper, name, state) VALUES (?, 0, ?, 'Closest', ?)", who, closest,
                state);
    };
    feud("over");
    EXPECT_TRUE(store::caller(db, who, 5));
    feud("beef");
    EXPECT_FALSE(store::caller(db, who, 5)) << "nobody rings in the middle of a feud";
    int64_t id = add("Ann", 98, 4);
    EXPECT_EQ(store::caller(db, who, 5)->name, "Ann");
    const catalog::FriendActivity& help = catalog::ACTIVITIES[3];
    EXPECT_EQ(store::answer(db, who, id, help, true).by, 2);
    EXPECT_EQ(energy(), 92);
    db.exec("UPDATE data SET weekpoints = 5");
    EXPECT_FALSE(store::answer(db, who, id, help, true));
    EXPECT_EQ(store::answer(db, who, id, help, false).by, -5);
    EXPECT_EQ(artist(id).relationship, 95);
}

TEST(FriendsPage, LeadsFromHomeToAnArtistAndBack) {
    CareerPlayer player;
    player.save().exec("UPDATE rappers SET relationship = 70 WHERE name = 'Sable Montague'");
    player.tap("ARTISTS").wait().tap("Sable Montague").wait();
    EXPECT_EQ(player.scene(), "friend");
    player.tapThrice("COMPLIMENT").wait(2000);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 98);
    EXPECT_TRUE(player.sees("73 / 100"));
    player.tap("rename").wait().type("name", "-").tap("OK").wait(500);
    EXPECT_TRUE(player.sees("ERROR (-)"));
    player.type("name", "Sable M.").tap("OK").wait();
    EXPECT_TRUE(player.sees("Sable M."));
    player.scrollTo("ARTIST PROFILE").tap("ARTIST PROFILE").wait();
    EXPECT_EQ(player.scene(), "artist_profile");
}

TEST(FriendsPage, AnswersACallOnce) {
    CareerPlayer player;
    player.save().exec("UPDATE rappers SET relationship = 70, minBuzz = 13 WHERE name = 'Sable Montague'");
    player.enter("friend_action3");
    EXPECT_EQ(player.scene(), "friend_action3");
    player.tap("accept").tap("decline").wait(2000);
    EXPECT_EQ(player.scene(), "home");
    EXPECT_LT(player.number("SELECT weekpoints FROM data"), 100);
    EXPECT_GT(player.number("SELECT relationship FROM rappers WHERE name = 'Sable Montague'"), 70);
}
