// The label market: its rules, its contracts over the years, and who owns the masters.
#include "market.h"
#include "business/contracts/terms.h"
#include "business/labelco/catalog.h"
#include "business/labelco/deals.h"
#include "business/labelco/dev.h"
#include "business/labelco/rights.h"
#include "business/labelco/store.h"
#include "business/labels/store.h"
#include "business/wealth/store.h"
#include "core/random.h"

#include <gtest/gtest.h>

#include <set>

using namespace game;
using namespace game::labelco;
namespace terms = contracts::terms;

TEST(LabelRules, WeighOffersSharesAndNames) {
    for (auto [power, advance, royalty, weeks] :
         {std::tuple{0, 20'000, 0.18, 96}, {500, 1'080'000, 0.28, 144}, {1200, 3'020'000, 0.38, 192}}) {
        model::ArtistAsk ask = model::ask(power);
        EXPECT_EQ(std::tuple(ask.advance, ask.weeks), std::tuple(advance, weeks));
        EXPECT_DOUBLE_EQ(ask.royalty, royalty);
        EXPECT_NEAR(model::offerValue(ask.advance, ask.royalty, ask, 50, 0), 1, 1e-9);
        EXPECT_NEAR(model::offerValue(int64_t(double(ask.advance) * 1.4), ask.royalty + 0.05, ask, 50, 0), 1.68,
                    1e-9);
    }
    EXPECT_EQ(model::shares({{0, 0}, {3, 0}}), (std::map<int, double>{{0, 0}, {3, 0}}));
    EXPECT_EQ(model::shares({{0, 300}, {3, 100}}), (std::map<int, double>{{0, 0.75}, {3, 0.25}}));
    EXPECT_NEAR(model::prestige(87, 0.2, 1, 15), 87.66, 1e-9);
    EXPECT_EQ(model::morale(100, true, 4), 100);
    EXPECT_EQ(model::morale(0, false, 1), 0);
}

TEST(LabelRules, PriceStaffTalentAndDeals) {
    using staff::Dept;
    int64_t costs[] = {60'000, 182'000, 348'000, 551'000, 788'000, 0};
    for (int level = 1; level <= 6; level++) EXPECT_EQ(staff::cost(Dept::AR, level), costs[level - 1]);
    EXPECT_EQ(staff::salary(Dept::LEGAL, 5), 18'400);
    EXPECT_NEAR(staff::lift(1.6, staff::effects({0, 5, 0, 0, 0})), 1.72, 1e-9);
    EXPECT_NE(staff::headName("ar", 7), staff::headName("legal", 7));

    ChartRandom blind(5), sharp(5), luck(9);
    dev::Range wide = dev::reveal(700, 0, blind), narrow = dev::reveal(700, 1, sharp);
    EXPECT_TRUE(wide.low <= 700 && wide.high >= 700 && narrow.low <= 700 && narrow.high >= 700);
    EXPECT_LT(narrow.high - narrow.low, (wide.high - wide.low) / 2);
    for (int i = 0; i < 200; i++) EXPECT_GE(dev::prospect(luck, 3).age, 18);
    dev::Talent talent{200, 600};
    for (int week = 0; week < 400; week++) talent = dev::grow(talent, *dev::plan("camp"), 70, 1.6);
    EXPECT_TRUE(talent.power > 590 && talent.power <= 600);
    for (auto [place, verdict] : {std::pair{3, dev::Verdict::HIT},
                                  {0, dev::Verdict::FLOP},
                                  {55, dev::Verdict::FLOP},
                                  {25, dev::Verdict::DONE}})
        EXPECT_EQ(dev::verdict(place), verdict);

    EXPECT_EQ(deals::extra360(100'000), 8000);
    EXPECT_EQ(deals::catalogPrice(0, 0), 100'000);
    EXPECT_EQ(deals::catalogPrice(1'000'000, 20), 3'000'000);
    EXPECT_EQ(deals::catalogWeek(4'800'000, 0), 6000);
    EXPECT_EQ(deals::acquisitionPrice(0, 0, 0), 2'000'000);
    EXPECT_FALSE(deals::canAcquire(true, 90, 0.2));
}

TEST(LabelRules, RightsDealsLiftLittleAndSayWhoOwnsTheMasters) {
    EXPECT_EQ(terms::rightsOptions(12, 1.25)[0].share, 0.27);
    EXPECT_NEAR(terms::rightsOptions(0, 0.5)[1].share, 0.4, 1e-9);
    terms::LabelOffer offer = terms::apply({1, 100'000, 1, 0, 2, 48}, terms::rightsOptions()[2]);
    EXPECT_EQ(offer.money, 0);
    EXPECT_EQ(terms::rights("license")->licenseWeeks, 240);
    EXPECT_FALSE(terms::rights("standard"));
}

namespace {

struct LabelMarket : testing::Test {
    Market career{2010};
    db::Connection& db = career.db;
    int who = career.who;
    void SetUp() override { career.open(); }
    int64_t number(const std::string& select) { return db.value<int64_t>(select); }
    int64_t signUnder(std::string_view key) {
        db.exec("UPDATE labels SET now = 0");
        EXPECT_TRUE(labels::store::sign(db, who, {3, 20'000, 1, 0, 1, 20}, terms::rights(key)));
        return number("SELECT MAX(id) FROM labels");
    }
};

} // namespace

TEST_F(LabelMarket, RenownedLabelsMakeStrongerReleases) {
    for (auto [prestige, strength] : {std::pair{0, 0.925}, {50, 1.0}, {100, 1.075}}) {
        db.exec("UPDATE label_co SET prestige = ?", prestige);
        auto boosts = store::boosts(db, 1);
        ASSERT_FALSE(boosts.empty());
        for (auto [artist, boost] : boosts) EXPECT_DOUBLE_EQ(boost, strength);
    }
}

TEST_F(LabelMarket, SignsRenewsAndLosesArtistsForYears) {
    auto contracts = [&] {
        return db.rows<int64_t, int>("SELECT artist, labelId FROM label_roster WHERE state = 'active'");
    };
    auto before = contracts();
    int64_t scene = number("SELECT COUNT(*) FROM npc_artist");
    EXPECT_GT(int64_t(before.size()), scene / 2);
    for (int week = 0; week < 96; week++) career.week();

    auto after = contracts();
    std::set<int64_t> artists;
    for (auto [artist, label] : after) EXPECT_TRUE(artists.insert(artist).second) << artist << " signed twice";
    EXPECT_GT(number("SELECT COUNT(*) FROM label_roster WHERE state = 'left'"), 5);
    EXPECT_GT(number("SELECT COUNT(*) FROM label_roster WHERE state = 'active' AND since > 2010 * 48 + 1"), 5);
    EXPECT_EQ(number("SELECT COUNT(*) FROM label_roster WHERE state = 'active' AND untilAbs < 2012 * 48"), 0);
    EXPECT_EQ(number("SELECT COUNT(*) FROM label_share"), 15 * 24);
    double shares = 0;
    for (const store::Label& label : store::labels(db, who)) shares += label.share;
    EXPECT_TRUE(shares > 0.4 && shares < 1) << shares;
    EXPECT_EQ(store::discography(db, who, store::labels(db, who)[0].id, 25).size(), 25);
}

TEST_F(LabelMarket, SendsUpToFiveOffersAlsoFromOneLabel) {
    constexpr int UNKNOWN = 13; // to all but the smallest label
    db.exec("UPDATE data SET popularity = 90");
    std::set<size_t> counts;
    for (int visit = 0; visit < 40; visit++) {
        auto offers = labels::store::board(db, who, UNKNOWN);
        for (const auto& offer : offers) EXPECT_TRUE(offer.offer.id == 1 && offer.market);
        counts.insert(offers.size());
        db.exec("DELETE FROM contracts");
    }
    EXPECT_EQ(counts, (std::set<size_t>{1, 2, 3, 4, 5}));
}

TEST_F(LabelMarket, TakesItsPartOfToursUnderA360DealOnly) {
    EXPECT_EQ(rights::take(db, who, 10'000.7), 10'000);
    signUnder("deal360");
    EXPECT_EQ(rights::take(db, who, 10'000), 8000);
    EXPECT_EQ(rights::take(db, who, -500), -500);
    EXPECT_EQ(number("SELECT value FROM label_kv WHERE key = 'stmt:cut'"), 2000);
    db.exec("INSERT INTO brand_offer (who, brand, pay, weeks, weeksLeft) VALUES (1, 'HUSH', 1000, 12, 5)");
    career.week();
    EXPECT_EQ(number("SELECT COUNT(*) FROM noti WHERE message LIKE '%: $" +
                     std::to_string(wealth::store::payout(db, who, 1000)) + " a week from HUSH'"),
              1);
    signUnder("license");
    EXPECT_EQ(rights::take(db, who, 10'000), 10'000);
}

TEST_F(LabelMarket, GivesTheMastersToWhomTheDealSays) {
    auto songUnder = [&](std::string_view key) {
        int64_t label = signUnder(key), song = career.release({});
        db.exec("UPDATE songs SET label = ?, newviews = 200000 WHERE id = ?", label, song);
        return song;
    };
    int64_t distributed = songUnder("distribution"), licensed = songUnder("license"), sold = songUnder("deal360");
    EXPECT_EQ(rights::owned(db, who), std::set{distributed});
    db.exec("UPDATE data SET year = year + 5, cash = 1000000");
    EXPECT_EQ(rights::owned(db, who), (std::set{distributed, licensed}));

    EXPECT_FALSE(rights::buyMaster(db, who, sold)); // still bound
    db.exec("UPDATE labels SET now = 0");
    EXPECT_TRUE(rights::buyMaster(db, who, sold));
    EXPECT_FALSE(rights::buyMaster(db, who, sold));
    EXPECT_TRUE(rights::owned(db, who).contains(sold));
    EXPECT_EQ(number("SELECT cash FROM data"), 1'000'000 - 162'800); // four years of the label's part
}
