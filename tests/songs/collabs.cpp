// Albums with other artists.
#include "career/week/ledger.h"
#include "market.h"
#include "music/collab/store.h"
#include "music/releases/store.h"

#include <gtest/gtest.h>

using namespace game;
using namespace game::collab;

TEST(Collabs, FriendsAndOldRivalsGoAlong) {
    using model::Rival;
    // A relationship of 60 is the border for somebody who was never a rival. A rivalry that is
    // over opens the door even at 10, and a running one shuts it even at 100.
    EXPECT_FALSE(model::eligible(59, Rival::NEVER));
    EXPECT_TRUE(model::eligible(60, Rival::NEVER));
    EXPECT_TRUE(model::eligible(10, Rival::OVER));
    EXPECT_FALSE(model::eligible(100, Rival::BEEF));
    // The choice of splits widens with the relationship: 50 alone at 60, and 60 as well from 70.
    // An old rival gets all three whatever the relationship is.
    EXPECT_EQ(model::splits(60, Rival::NEVER), (std::vector{50}));
    EXPECT_EQ(model::splits(70, Rival::NEVER), (std::vector{50, 60}));
    EXPECT_EQ(model::splits(10, Rival::OVER), (std::vector{50, 60, 70}));
    EXPECT_EQ(model::partnerStreams(100'000, 0, 0.5), 50'000);
    // Weeks count from 0, so week 30 is the thirty-first and the last with streams. Week 31 gives
    // none, even with the last argument at 1.
    EXPECT_EQ(model::partnerStreams(100'000, 30), 1695);
    EXPECT_EQ(model::partnerStreams(100'000, 31, 1), 0);
    EXPECT_EQ(model::payFor(1000, 3), 1);
    EXPECT_EQ(model::offerChance(5, 11), 0);
    EXPECT_EQ(model::offerChance(12, {}), 0.05);
}

TEST(Collabs, BothEarnForThirtyOneWeeks) {
    Market career(2012);
    career.open();
    db::Connection& db = career.db;
    int64_t partner = db.value<int64_t>("SELECT id FROM rappers WHERE who = 1 ORDER BY price DESC");
    int64_t album = releases::store::create(db, 1, "Two Chairs", false);
    // Refused with the relationship the partner starts with. The same call goes through once it is
    // 80, which also allows the split of 60.
    EXPECT_FALSE(store::tag(db, 1, album, partner));
    db.exec("UPDATE rappers SET relationship = 80, price = 100000 WHERE id = ?", partner);
    ASSERT_TRUE(store::tag(db, 1, album, partner, 60));
    EXPECT_EQ(store::tag(db, 1, album, partner).message, "ALREADY TAGGED");
    for (int track = 0; track < 4; track++) {
        int64_t song = career.release({.album = album});
        // Each song is set back to unreleased and given its track number, so that the four come
        // out with the album and not before it.
        db.exec("UPDATE songs SET released = 0, track = ? WHERE id = ?", track + 1, song);
    }
    ASSERT_TRUE(releases::store::releaseAlbum(db, 1, album));

    career.week();
    // After a single week the partner's running totals and the ledger's lines for that week must
    // be the same figures, which is why they are compared here and not later.
    auto made = *store::partnerOf(db, 1, album);
    EXPECT_GT(made.income, 0);
    EXPECT_GT(made.share, 0);
    EXPECT_EQ(week::ledger::earned(db, 1, "COLLABORATIONS"), made.income);
    EXPECT_EQ(week::ledger::spent(db, 1, "COLLABORATION PARTNERS"), made.share);
    // Thirty more weeks, which with the one above makes thirty-one. The copy in last is taken at
    // the end of the last week that pays.
    for (int week = 1; week < 31; week++) career.week();
    auto last = *store::partnerOf(db, 1, album);
    EXPECT_GT(last.income, made.income);
    // The thirty-second week must add nothing to the partner's share.
    career.week();
    EXPECT_EQ(store::partnerOf(db, 1, album)->share, last.share);
}

TEST(Collabs, AnOfferStaysUntilAnAlbumWasAgreed) {
    Market career(2012);
    career.open();
    db::Connection& db = career.db;
    int64_t partner = db.value<int64_t>("SELECT MIN(id) FROM rappers WHERE who = 1");
    db.exec("UPDATE rappers SET relationship = 65 WHERE id = ?", partner);
    // The offer ends so far ahead that nothing but accepting it can take it off the list.
    db.exec("INSERT INTO collab_offer (who, id, rapper, name, split, madeAbs, expiresAbs) "
            "VALUES (1, 7, ?, 'K. Strand', 50, 0, 9999999)",
            partner);
    // There is no album 99. A failed acceptance must leave the offer where it was, or the player
    // would lose it by a wrong choice.
    EXPECT_FALSE(store::acceptOffer(db, 1, 7, 99));
    EXPECT_EQ(store::offers(db, 1).size(), 1u);
    int64_t album = releases::store::create(db, 1, "Two Chairs", false);
    EXPECT_TRUE(store::acceptOffer(db, 1, 7, album));
    EXPECT_TRUE(store::offers(db, 1).empty());
    // The album isn't out yet, but it has its partner now, so it is no longer among those that can
    // be offered to one.
    EXPECT_TRUE(store::unreleasedAlbums(db, 1).empty());
    // Removing the album must take the agreement with it, or albums would still list it.
    releases::store::remove(db, 1, album);
    EXPECT_TRUE(store::albums(db, 1).empty());
}

TEST(Collabs, OnlyWhoIsOnTheStageOffersOne) {
    Market career(2012);
    career.open();
    db::Connection& db = career.db;
    auto [left, stayed] = *db.row<int64_t, int64_t>(
        "SELECT MIN(rapper), MAX(rapper) FROM npc_artist JOIN npc_era ON artist = id WHERE rapper > 0");
    // Two artists are close enough to ask, and everybody else is held at 50, below the border of
    // 60.
    db.exec("UPDATE rappers SET relationship = CASE WHEN id IN (?, ?) THEN 80 ELSE 50 END", left, stayed);
    db.exec("UPDATE npc_era SET debut = 2000, retire = 2030");
    // Both were on the stage in 2012 by the line before. This one now retired in 2011, so being a
    // friend is the only thing the two still share.
    db.exec("UPDATE npc_era SET retire = 2011 WHERE artist = (SELECT id FROM npc_artist WHERE rapper = ?)", left);
    WeekState state = week::state::load(db, 1);
    WeekTotals totals{&db, 1};
    state.fameTier = 1;
    std::set<int64_t> asked;
    // Runs until eight offers have come, however many weeks that takes. The week goes from 48 back
    // to 1. Clearing collab_state keeps one offer from holding up the next, and clearing
    // collab_offer keeps an offer from being counted twice.
    for (int offers = 0; offers < 8; state.week = state.week % 48 + 1) {
        db.exec("DELETE FROM collab_state");
        store::weekly(db, 1, state, totals);
        for (const store::Offer& offer : store::offers(db, 1)) asked.insert(offer.rapper), offers++;
        db.exec("DELETE FROM collab_offer");
    }
    EXPECT_EQ(asked, (std::set<int64_t>{stayed}));
}
