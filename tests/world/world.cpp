// Twelve countries: who hears the player there, what charts, and what each of them has to say about it.
#include "career/week/notices.h"
#include "market.h"
#include "music/artist/abroad.h"
#include "music/charts/data.h"
#include "music/ranking/week.h"
#include "world/world/breakdown.h"
#include "world/world/look.h"
#include "world/world/rules.h"
#include "world/world/schema.h"
#include "world/world/shares.h"
#include "world/world/store.h"
#include "world/world/week.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <numeric>
#include <set>

using namespace game;
using namespace game::world;
using catalog::US;
using model::Reach;

namespace {

size_t at(std::string_view code) { return size_t(catalog::indexOf(code)); }
constexpr int HIP_HOP = 0, POP = 1;

int64_t sum(const catalog::PerCountry<int64_t>& parts) {
    return std::accumulate(parts.begin(), parts.end(), int64_t{0});
}

} // namespace

TEST(World, SplitsEveryStreamExactlyOnce) {
    Reach home = model::seedReach(US, 0);
    for (int64_t amount : {0, 1, 7, 999, 123'456'789}) {
        auto parts = model::split(amount, model::weights(home, HIP_HOP, US));
        EXPECT_EQ(sum(parts), amount);
        EXPECT_GE(*std::ranges::min_element(parts), 0);
    }
    EXPECT_EQ(sum(model::split(1000, {})), 0);
    EXPECT_EQ(model::split(10, {1, 1, 1})[US], 4) << "the first of equals takes what is left";
    EXPECT_GT(model::split(1'000'000, model::weights(home, HIP_HOP, US))[US], 900'000);
    auto brazil = model::split(1'000'000, model::weights(model::seedReach(at("br"), 50), POP, at("br")));
    EXPECT_GT(brazil[at("br")], brazil[US]);
    for (int64_t total : {0, 1, 999, 1'234'567}) {
        int64_t heard = 0;
        for (const auto& city : model::cities(home, US, total)) heard += city.listeners;
        EXPECT_EQ(heard, total);
    }
    EXPECT_EQ(model::cities(home, US, 1000)[0].city->name, "Los Angeles");
}

TEST(World, ANameTravelsWithHitsAndTours) {
    Reach start = model::seedReach(US, 0);
    size_t germany = at("de"), france = at("fr"), japan = at("jp"), canada = at("ca");
    auto after = [&](int weeks, const model::ReachContext& week) {
        Reach reach = start;
        for (; weeks > 0; weeks--) reach = model::stepReach(reach, US, week);
        return reach;
    };
    model::ReachContext hit;
    hit.positions[germany] = 3;
    EXPECT_NEAR(after(1, hit)[germany], 0.07096, 1e-9);
    EXPECT_NEAR(after(1, hit)[france], 0.0298, 1e-9);
    EXPECT_NEAR(after(1, hit)[US], 0.996, 1e-9);
    EXPECT_GT(after(10, hit)[germany], 0.17);
    EXPECT_DOUBLE_EQ(after(200, {})[japan], 0.02);
    EXPECT_GE(after(200, {})[US], 0.8);
    EXPECT_GT(after(20, {.tourArea = 4})[japan], 0.12);
    EXPECT_GT(after(20, {.tourArea = 3})[canada], start[canada] + 0.1);
    EXPECT_LT(after(20, {.tourArea = 3})[japan], 0.03);
    Reach picked = after(20, {.tourArea = 4, .tourCountries = std::set{germany}});
    EXPECT_GT(picked[germany], 0.12);
    EXPECT_LT(picked[france], 0.03);
}

TEST(World, EveryCountryHasItsOwnPlaques) {
    struct Case {
        const char* country;
        bool albums;
        int64_t sold;
        const char* level;
        int rank;
    };
    for (const Case& c :
         {Case{"gb", false, 19'999'900, "", 0}, Case{"gb", false, 20'000'000, "SILVER", 100},
          Case{"gb", false, 100'000'000, "PLATINUM", 300}, Case{"gb", false, 130'000'000, "2x PLATINUM", 302},
          Case{"kr", false, 99'999'999, "", 0}, Case{"kr", false, 100'000'000, "PLATINUM", 100},
          Case{"fr", false, 60'000'000, "DIAMOND", 300}, Case{"it", true, 100'000, "2x PLATINUM", 202},
          Case{"it", true, 500'000, "DIAMOND", 300}}) {
        rules::Certified got =
            rules::certLevel(at(c.country), c.albums, rules::units(at(c.country), c.albums, c.sold));
        EXPECT_EQ(got.level, c.level) << c.country << c.sold;
        EXPECT_EQ(got.rank, c.rank) << c.country << c.sold;
    }
    EXPECT_EQ(rules::visa(at("gb"), at("de")), 3000);
    EXPECT_EQ(rules::visa(at("fr"), at("it")), 0);
    EXPECT_DOUBLE_EQ(rules::contentFactor(at("kr"), US, HIP_HOP), 0.9 * 0.85);
    EXPECT_DOUBLE_EQ(rules::payFactor(at("jp"), US), 1.15 * 0.8);
    EXPECT_DOUBLE_EQ(rules::tourFactor({at("gb")}, model::Reach{0, 0, 1}), 0.8);
}

TEST(World, FindsPlaces) {
    EXPECT_EQ(model::search(" TOK", 1)[0].city->name, "Tokyo");
    EXPECT_EQ(model::search("KÖLN", 4)[0].city->name, "Cologne");
    EXPECT_EQ(model::search("niemcy", 2)[0].country->code, "de");
    EXPECT_EQ(model::search("germany", 2)[0].country->code, "de");
    EXPECT_EQ(model::search("USA", 1)[0].country->code, "us");
    EXPECT_TRUE(model::search("zzzz", 1).empty());
    EXPECT_TRUE(model::search("  ", 1).empty());
    EXPECT_EQ(catalog::name("xx", 1), "xx");
    EXPECT_EQ(catalog::defaultHome(3), "br");
}

namespace {

struct WorldCareer : testing::Test {
    Market career{2016};
    db::Connection& db = career.db;
    WorldCareer() { career.open(); }
    int count(const std::string& rows) { return db.value<int>("SELECT COUNT(*) FROM " + rows); }
};

} // namespace

TEST_F(WorldCareer, ChartsEverywhere) {
    EXPECT_EQ(count("world_artist"), 88);
    career.open();
    EXPECT_EQ(count("world_artist"), 88) << "a career opened again keeps its world";
    int64_t song = career.release({.genre = "Rock"});
    for (int week = 0; week < 3; week++) {
        career.week();
        EXPECT_EQ(sum(shares::read(db, 1, shares::WEEK, "songs").at(0).parts),
                  db.value<int64_t>("SELECT newviews FROM songs WHERE id = ?", song));
    }
    EXPECT_EQ(sum(store::sold(db, 1, "songs", song)),
              db.value<int64_t>("SELECT views FROM songs WHERE id = ?", song));
    for (const catalog::Country& country : catalog::LIST) {
        std::string chart = "world_chart WHERE country = '" + std::string(country.code) + "' AND kind = ";
        EXPECT_EQ(count(chart + "'songs'"), country.code == "us" ? 0 : 50);
        EXPECT_EQ(count(chart + "'albums'"), country.code == "us" ? 0 : 20);
        if (country.code != "us") {
            EXPECT_GT(count(chart + "'songs' AND id > 3000000"), 0) << "local stars";
        }
    }
    EXPECT_GE(count("world_chart WHERE country = 'global' AND kind = 'songs'"), 100);
    EXPECT_GT(count("world_artist_stat"), 0);
    EXPECT_FALSE(world::breakdown::rows(db, 1, "songs", song).empty());
}

TEST_F(WorldCareer, TheChartAtHomeKnowsHowLongEverybodyStoodThere) {
    using charts::data::Kind;
    store::setHome(db, 1, "jp");
    db.exec("DELETE FROM world_chart");
    for (int week = 0; week < 3; week++) career.week();
    std::set<int> weeks;
    for (const charts::data::ChartRow& row : charts::data::worldChart(db, 1, "jp", Kind::SONGS)) {
        EXPECT_EQ(row.weeks > 1, row.last > 0) << row.title;
        EXPECT_TRUE(row.peak > 0 && row.peak <= row.position) << row.title;
        weeks.insert(row.weeks);
    }
    EXPECT_EQ(weeks, std::set({1, 2, 3}));
    EXPECT_EQ(charts::data::worldChart(db, 1, "de", Kind::SONGS)[0].weeks, 0) << "abroad nobody counts";
}

TEST_F(WorldCareer, AHitAbroadIsToldOnceAndCertified) {
    int64_t song = career.release({}), other = career.release({.title = "Morning Train"});
    db.exec("UPDATE songs SET newviews = 2000000000, views = 2000000000");
    db.exec("UPDATE world_reach SET reach = 1");
    world::split(db, 1, career.state());
    world::update(db, 1, career.state());
    EXPECT_EQ(count("noti WHERE message = 'FIRST CHART ENTRY IN JAPAN'"), 1);
    EXPECT_EQ(count("noti WHERE message LIKE '#1 IN JAPAN: %'"), 1);
    EXPECT_EQ(count("news WHERE kind = 'world'"), 1);
    EXPECT_EQ(count("world_moment WHERE country = 'jp'"), 2);
    EXPECT_EQ(count("world_stat WHERE country = 'jp' AND number1 = 1"), 1);
    EXPECT_GT(count("world_cert WHERE country = 'gb' AND id = " + std::to_string(song)), 0);
    EXPECT_GT(count("world_cert_log"), 0);
    int plaques = count("world_cert");
    EXPECT_EQ(world::certify(db, 1), 0);
    EXPECT_EQ(count("world_cert"), plaques);

    db.exec("DELETE FROM noti");
    world::update(db, 1, career.state());
    EXPECT_EQ(count("noti WHERE message LIKE '%IN JAPAN'"), 0);
    store::WorldTotals totals = store::totals(db, 1, "songs");
    EXPECT_EQ(totals.charted, 11);
    EXPECT_EQ(totals.number1, 11);
    EXPECT_EQ(totals.globalPeak, 1);
    db.exec("INSERT INTO world_stat (who, country, kind, ref, peak, weeks, number1) "
            "VALUES (1, 'jp', 'albums', 9, 1, 5, 2), (1, 'fr', 'albums', 9, 7, 5, 0), (1, "
            "'global', 'albums', 9, 1, 3, 1)");
    totals = store::totals(db, 1, "albums");
    EXPECT_EQ(totals.charted, 2);
    EXPECT_EQ(totals.number1, 1);
    EXPECT_EQ(totals.globalPeak, 1);
    EXPECT_EQ(store::summary(db, 1)[0].country, US);
    EXPECT_NE(song, other);
}

TEST_F(WorldCareer, ABestPlaceOnTheChartAtHomeIsTold) {
    store::setHome(db, 1, "fr");
    db.exec("INSERT INTO world_stat (who, country, kind, ref, peak, weeks, number1) "
            "VALUES (1, 'fr', 'songs', 9, 30, 5, 0)"); // an older song's best place
    int64_t song = career.release({.title = "Night Bus"});
    auto week = [&](int64_t streams) {
        db.exec("DELETE FROM noti");
        db.exec("UPDATE songs SET newviews = ? WHERE id = ?", streams, song);
        world::split(db, 1, career.state());
        world::update(db, 1, career.state());
        return db.value<std::string>("SELECT message FROM noti WHERE message LIKE 'NUMBER %'");
    };
    std::string first;
    for (int64_t streams = 1'000'000; first.empty() && streams < 100'000'000; streams += streams / 10)
        first = week(streams);
    int place =
        db.value<int>("SELECT rank FROM world_chart WHERE country = 'fr' AND kind = 'songs' AND id = ?", song);
    EXPECT_EQ(first, "NUMBER " + std::to_string(place) + " IN FRANCE: Night Bus");
    EXPECT_EQ(db.value<game::week::Weight>("SELECT weight FROM noti WHERE message = ?", first),
              place < 30 ? game::week::Weight::NEWS : game::week::Weight::ROUTINE);
    EXPECT_EQ(week(1000), "");
}

TEST_F(WorldCareer, ACountryWhereOnlyAnAlbumChartedIsNotCalledUncharted) {
    db.exec("INSERT INTO world_stat (who, country, kind, ref, peak, weeks, number1) "
            "VALUES (1, 'ca', 'albums', 2, 1, 5, 5)");
    for (const store::CountrySummary& country : store::summary(db, 1)) {
        bool canada = catalog::LIST[country.country].code == "ca";
        EXPECT_EQ(country.peak, 0); // that is about songs
        EXPECT_EQ(look::status(country), canada ? "Not on the chart now" : "Not charted yet");
    }
}

TEST_F(WorldCareer, ATourAndAGuestMakeTheirCountriesListen) {
    db.exec("UPDATE data SET jobID = 107"); // on the tour with the id 7
    db.exec("INSERT INTO tour_state (who, tourId, area) VALUES (1, 7, 4)");
    db.exec("INSERT INTO tour_country (who, tourId, country) VALUES (1, 7, 'de')");
    auto guest =
        db.row<std::string>("SELECT name FROM npc_artist WHERE rapper = 0 AND id % 5 = 0 AND id / 5 % 5 = 2");
    ASSERT_TRUE(guest) << "an Australian";
    int64_t song = career.release({});
    db.exec("UPDATE songs SET newviews = 10, feat2 = ? WHERE id = ?", *guest, song);
    Reach before = store::reach(db, 1);
    world::update(db, 1, career.state());
    Reach after = store::reach(db, 1);
    auto gain = [&](const char* country) { return after[at(country)] - before[at(country)]; };
    EXPECT_GT(gain("de"), 0.01);
    EXPECT_GT(gain("au"), 0.005);
    EXPECT_LT(gain("fr"), 0.002);
}

TEST_F(WorldCareer, OnlyAmericanStreamsCountOnTheHot100) {
    EXPECT_FALSE(store::setHome(db, 1, "xx"));
    EXPECT_TRUE(store::setHome(db, 1, "br"));
    int64_t song = career.release({});
    db.exec("UPDATE songs SET newviews = 400000000");
    world::split(db, 1, career.state());
    ranking::songs(db, 1);
    auto sold = store::sold(db, 1, "songs", song);
    EXPECT_GT(sold[at("br")], sold[at("it")] * 4);
    auto score = db.row<int64_t>("SELECT score FROM hot WHERE id = ?", song);
    ASSERT_TRUE(score) << "a song heard by everybody";
    EXPECT_EQ(*score, shares::read(db, 1, shares::WEEK, "songs").at(0).parts[US]);
    EXPECT_EQ(world::usTotals(db, 1)->songs.at(song), sold[US]);
}

TEST(World, AnAmericanCareerSellsTheSameWithAWorldAndEarnsALittleLess) {
    struct Outcome {
        std::vector<int64_t> streams, hot;
        double cash = 0;
    };
    auto play = [](bool abroad) {
        seedChance(5);
        Market career(2016);
        career.open();
        world::schema::enabled = abroad;
        for (int week = 0; week < 24; week++) {
            if (week % 4 == 0) career.release({.luck = 2.4, .quality = 9, .promo = 3});
            career.week();
        }
        world::schema::enabled = true;
        return Outcome{career.db.rows<int64_t>("SELECT views FROM songs ORDER BY id"),
                       career.db.rows<int64_t>("SELECT id FROM hot ORDER BY score DESC, id"),
                       career.db.value<double>("SELECT cash FROM data")};
    };
    Outcome with = play(true), without = play(false);
    EXPECT_EQ(with.streams, without.streams);
    EXPECT_EQ(with.hot, without.hot);
    EXPECT_LT(with.cash, without.cash);
    EXPECT_GE(with.cash, 0.9 * without.cash);
}

TEST(World, StarsAbroadHaveAnArticle) {
    artist::abroad::Star star{
        .id = 4, .who = 1, .name = "Imogen Vale", .genre = "Pop", .country = at("gb"), .power = 820, .year = 2030};
    auto first = artist::abroad::generate(star), again = artist::abroad::generate(star);
    EXPECT_EQ(first.bio, again.bio);
    EXPECT_GE(first.debut, 2015);
    EXPECT_LE(first.debut, 2022);
    star.who = 2;
    auto other = artist::abroad::generate(star);
    EXPECT_NE(first.city + first.label + first.tag + first.bio, other.city + other.label + other.tag + other.bio);
}
