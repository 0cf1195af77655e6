// What the papers print of a career: what everybody would talk about, by the player's name, and nothing private.
#include "character/death/store.h"
#include "character/relationship/store.h"
#include "justice/prison/convict.h"
#include "market.h"
#include "music/releases/store.h"
#include "phone/goggle/cards.h"
#include "phone/goggle/store.h"
#include "phone/reputation/store.h"

#include <gtest/gtest.h>
#include <set>

using namespace game;

namespace {

struct Papers : testing::Test {
    Market career{2024};
    db::Connection& db = career.db;
    const int who = career.who;
    Papers() { career.open(); }
    std::string newest(const std::string& kind) {
        return db.value<std::string>("SELECT headline FROM news WHERE kind = ? ORDER BY id DESC", kind);
    }
    int named(const std::string& what) {
        return db.value<int>("SELECT COUNT(*) FROM news WHERE headline LIKE '%Test%' AND headline LIKE ?",
                             "%" + what + "%");
    }
};

} // namespace

TEST_F(Papers, PrintSinglesAndAlbumsOnce) {
    career.release({.title = "Night Bus"});
    db.exec("UPDATE songs SET released = 0");
    int64_t song = db.value<int64_t>("SELECT id FROM songs");
    ASSERT_TRUE(releases::store::releaseSingle(db, who, song));
    int64_t album = releases::store::create(db, who, "Wet Shoes", false);
    releases::store::add(db, who, album, song);
    ASSERT_TRUE(releases::store::releaseAlbum(db, who, album));
    career.week();
    career.week();
    // An album made of a single isn't empty.
    EXPECT_EQ(goggle::store::card::album(db, who, {true, album})->tracks, std::vector<std::string>{"Night Bus"});
    EXPECT_EQ(goggle::store::card::song(db, who, {true, song})->album, "Wet Shoes");
    db.exec("UPDATE songs SET quality = 11, lyrics = 10, flow = 10, prod = 10, voice = 10");
    EXPECT_GE(goggle::webdata::review(db, who, {true, album})->score, 8);
    EXPECT_EQ(named("\"Night Bus\""), 1);
    EXPECT_EQ(named("\"Wet Shoes\""), 1);
}

TEST_F(Papers, CriticsFindOtherWordsForTheNextAlbum) {
    for (int id = 4; id < 8; id++)
        db.exec("INSERT INTO albums (who, id, name, released, year) VALUES (?, ?, ?, 1, 2024)", who, id,
                "Album " + std::to_string(id));
    std::set<std::string> said;
    for (int id = 4; id < 8; id++) {
        auto review = goggle::webdata::review(db, who, {true, id});
        for (const std::string& paragraph : review->paragraphs)
            EXPECT_TRUE(said.insert(paragraph).second) << paragraph;
    }
}

TEST_F(Papers, PrintALife) {
    db.exec("UPDATE data SET cash = 900000, birth = 1994");
    for (auto [stage, told] :
         {std::pair("engaged", "Test and Ida are engaged"), {"married", "Test and Ida got married"}}) {
        relationship::store::announce(db, who, stage, "Ida");
        EXPECT_EQ(newest("wedding"), told);
    }
    relationship::store::announce(db, who, "family", "Ida"); // the birth will be told
    EXPECT_EQ(newest("wedding"), "Test and Ida got married");
    prison::store::openCase(db, who, 2, 50);
    EXPECT_EQ(newest("court"), "Test was arrested");
    prison::convict::resolve(db, who, *prison::store::pendingCase(db, who), {prison::sentence::Verdict::TIME, 12});
    EXPECT_EQ(reputation::store::reputation(db, who).bad, 0)
        << "who was caught is told of, and no less liked for it";
    death::store::die(db, who);
    death::store::die(db, who);
    EXPECT_EQ(newest("death"), "Test has died at the age of 30");
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM news WHERE kind = 'death'"), 1);
}

TEST_F(Papers, NeverSayYou) {
    for (int week = 0; week < 96; week++) {
        if (week % 6 == 0)
            career.release({.title = "Single " + std::to_string(week), .luck = 20, .quality = 9, .promo = 7});
        career.week();
    }
    for (const std::string& headline : db.rows<std::string>("SELECT headline FROM news WHERE kind <> 'goal'")) {
        std::string words = " " + headline + " ";
        EXPECT_TRUE(words.find(" you ") == std::string::npos && words.find(" your ") == std::string::npos &&
                    words.find(" You ") == std::string::npos)
            << headline;
    }
}
