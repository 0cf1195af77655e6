// The simulated scene and the charts it shares with the player.
#include "market.h"

#include "career/week/single_part.h"
#include "core/releases.h"
#include "engine/base/utf8.h"
#include "music/artist/newcomers.h"
#include "music/artist/store.h"
#include "music/artist_catalog/catalog.h"
#include "music/artist_catalog/store.h"
#include "music/charts/data.h"
#include "music/charts/model.h"
#include "music/era/model.h"
#include "music/era/store.h"
#include "music/ranking/week.h"
#include "music/scene/schema.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace game;
using charts::data::Kind;
using charts::data::Move;

namespace {

int64_t count(Market& career, const std::string& from) {
    return career.db.value<int64_t>("SELECT COUNT(*) FROM " + from);
}

// One act of power 500 and nothing else.
int64_t lonelyAct(Market& career) {
    for (const char* table : {"npc_artist", "npc_songs", "npc_albums", "heard_songs", "heard_albums", "npc_era",
                              "hot", "hot200", "genre_now"})
        career.db.exec(std::string("DELETE FROM ") + table);
    career.db.exec("INSERT INTO npc_artist (who, id, rapper, name, genre, power) "
                   "VALUES (1, NULL, 0, 'Solo', 'Pop', 500)");
    return career.db.lastId();
}

} // namespace

TEST(Scene, TheEncyclopediaKnowsEverybodyFromTheFirstWeek) {
    Market career(1985);
    career.open();
    EXPECT_EQ(count(career, "npc_artist WHERE id NOT IN (SELECT artist FROM artist_profile)"), 0);
}

TEST(Scene, OpensOnceAndStaysAsItIs) {
    Market career(2024);
    career.open();
    int64_t roster = count(career, "rappers");
    EXPECT_EQ(roster, Market::PICKED + 150);
    EXPECT_EQ(count(career, "npc_artist"), roster + 40);
    EXPECT_EQ(career.db.value<int>("SELECT MAX(power) FROM npc_artist WHERE rapper > 0"), 1000);
    EXPECT_EQ(count(career, "artist_profile"), roster + 40);
    EXPECT_EQ(charts::data::chart(career.db, 1, Kind::SONGS).size(), 100u);
    EXPECT_EQ(charts::data::chart(career.db, 1, Kind::ALBUMS).size(), 200u);
    EXPECT_EQ(count(career, "hot WHERE id < 0"), 0);

    int64_t songs = count(career, "npc_songs"), top = career.db.value<int64_t>("SELECT MAX(score) FROM hot");
    career.open();
    EXPECT_EQ(count(career, "npc_songs"), songs);
    EXPECT_EQ(career.db.value<int64_t>("SELECT MAX(score) FROM hot"), top);
}

TEST(Scene, AnArtistStruckFromTheAddressBookTakesTheSceneAlong) {
    Market career(2024);
    career.open();
    auto [artist, rapper] =
        *career.db.row<int64_t, int64_t>("SELECT id, rapper FROM npc_artist WHERE rapper > 0 ORDER BY id DESC");
    career.db.exec("DELETE FROM rappers WHERE id = ?", rapper);
    career.db.exec("DELETE FROM npc_artist WHERE rapper = 0"); // so that the struck one is the newest
    career.open();
    for (const char* table : {"npc_songs", "npc_albums", "npc_era", "artist_profile", "artist_career"})
        EXPECT_EQ(career.db.value<int>(std::string("SELECT COUNT(*) FROM ") + table + " WHERE artist = ?", artist),
                  0)
            << table;
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM npc_artist WHERE id = ?", artist),
              0); // its id isn't used again
}

TEST(Scene, ACalendarBehindItsReleasesStartsAnew) {
    Market career(2024);
    career.open();
    career.db.exec("UPDATE data SET year = 2010");
    career.open();
    EXPECT_LE(career.db.value<int>("SELECT MAX(t0) FROM npc_songs"), 2010 * 48 + 1);
    EXPECT_EQ(count(career, "npc_artist WHERE rapper > 0"), Market::PICKED + 150);
}

TEST(WeeklyCharts, AReleaseIsAsStrongAsItsArtistAndTheDifficulty) {
    Market career(2024);
    career.open();
    int64_t artist = lonelyAct(career);
    scriptChance({0.01, 0.5, 0.9, 0, 0, 0.5}); // it releases, strength, a title of two words, score
    ranking::songs(career.db, 1);
    auto [strength, score] = *career.db.row<int64_t, int64_t>(
        "SELECT strength, score FROM npc_songs s JOIN heard_songs h ON h.id = s.id WHERE s.artist = ?", artist);
    EXPECT_EQ(strength, 13'388'013);
    EXPECT_EQ(score, 13'722'713);

    career.db.exec("UPDATE data SET week = week + 3");
    scriptChance({0.99, 0.5});
    ranking::songs(career.db, 1);
    EXPECT_EQ(career.db.value<int64_t>("SELECT score FROM heard_songs"), 9'298'335);
    EXPECT_EQ(career.db.value<int64_t>("SELECT last FROM heard_songs"), 1);
    auto [songs, best, weeks] = *career.db.row<int, int, int>(
        "SELECT songs, bestPos, weeksCharted FROM artist_career WHERE artist = ?", artist);
    EXPECT_EQ(std::tuple(songs, best, weeks), std::tuple(1, 1, 2));
}

TEST(WeeklyCharts, NoTitleStandsTwiceOnAChart) {
    Market career(2024);
    career.open();
    for (int week = 1; week <= 40; week++) {
        for (std::string chart : {"hot JOIN npc_songs", "hot200 JOIN npc_albums"}) {
            auto twice = career.db.row<std::string>("SELECT title FROM " + chart +
                                                        " r ON r.id = " + chart.substr(0, chart.find(' ')) +
                                                        ".id - ? GROUP BY title HAVING COUNT(*) > 1",
                                                    scene::schema::NPC_OFFSET);
            EXPECT_FALSE(twice) << *twice << ", week " << week;
        }
        career.db.exec("UPDATE data SET week = week + 1");
        ranking::songs(career.db, 1);
        ranking::albums(career.db, 1);
    }
}

TEST(WeeklyCharts, ThePlayerHasToBeatTheWeakestPlace) {
    Market career(2024);
    career.open();
    lonelyAct(career);
    int64_t even = career.release({.title = "Even"}), above = career.release({.title = "Above"});
    auto play = [&] {
        scriptChance({0.99, 0.5});
        ranking::songs(career.db, 1);
    };
    career.db.exec("UPDATE songs SET newviews = 5000000");
    play();
    EXPECT_EQ(count(career, "hot"), 0); // an empty chart lets nobody in

    career.db.exec("INSERT INTO npc_songs (who, id, artist, title, genre, t0, strength) "
                   "SELECT 1, NULL, id, 'Rain', 'Pop', 2024 * 48 + 1, 1000000 FROM npc_artist");
    int64_t weakest = int64_t(1'000'000 * 1.025);
    career.db.exec("UPDATE songs SET newviews = ? + (id = ?) WHERE 1", weakest, above);
    play();
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM hot WHERE id = ?", even), 0);
    auto rows = charts::data::chart(career.db, 1, Kind::SONGS);
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_TRUE(rows[0].player);
    EXPECT_EQ(rows[0].title, "Above");
    EXPECT_EQ(rows[0].move, Move::NEW);
    EXPECT_EQ(career.db.value<int>("SELECT on100 FROM records"), 1);
    EXPECT_EQ(career.db.value<std::string>("SELECT message FROM noti"), "1 song on the Hot 100");
    EXPECT_EQ(charts::data::history(career.db, 1, Kind::SONGS).total, 1); // with the newest chart

    // Away for a week and back: the simulated song comes back as a re-entry, the player's against its old place.
    play();
    career.db.exec("DELETE FROM hot");
    play();
    play();
    rows = charts::data::chart(career.db, 1, Kind::SONGS);
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[0].move, Move::SAME);
    EXPECT_EQ(rows[0].weeks, 3);
    career.db.exec("DELETE FROM hot");
    play();
    rows = charts::data::chart(career.db, 1, Kind::SONGS);
    EXPECT_EQ(rows[1].move, Move::REENTRY);
    EXPECT_EQ(rows[1].last, 0);
    EXPECT_EQ(rows[1].peak, 2);
    auto history = charts::data::history(career.db, 1, Kind::SONGS);
    EXPECT_EQ(history.number1, 1);
    EXPECT_TRUE(history.entries[0].exists);
}

TEST(Charts, NamesWhoSings) {
    using namespace charts::data;
    EXPECT_EQ(artistLine({.feat1 = "A"}, "P"), "P, A");
    EXPECT_EQ(artistLine({.feat1 = "A", .feat2 = "B", .released = 2}, "P"), "A, P, B");
    EXPECT_EQ(covers::song(7, 1), "single7.jpg");
    EXPECT_EQ(covers::song(7, 3), "album3.jpg");
    using namespace charts::model;
    EXPECT_EQ(weekLabel(11, 2024), "Week of March 15, 2024");
    EXPECT_EQ(weekLabel(48, 2025), "Week of December 22, 2025");
    EXPECT_EQ(weekLabel(1, 2024), "Week of January 1, 2024");
    EXPECT_EQ(initials("dj k-9"), "DK");
    EXPECT_EQ(initials("4 Wheels"), "W");
    EXPECT_EQ(initials("1999"), "?");
}

TEST(EraMarket, AnEarlyCareerMeetsTheActsOfItsTime) {
    Market career(1985);
    career.open();
    auto state = *era::store::state(career.db, 1);
    EXPECT_EQ(std::tuple(state.startYear, state.digitalSince, state.analogStart), std::tuple(1985, 0, true));
    EXPECT_TRUE(era::store::isAnalog(career.db, 1));
    auto shares = *era::store::shares(career.db, 1);
    for (int g = 0; g < 6; g++) EXPECT_NEAR(shares[g], era::model::targetShares(1985)[g], 1e-6);
    EXPECT_EQ(era::store::history(career.db, 1).size(), 1u);
    int64_t past = 0;
    for (const auto& act : artist_catalog::catalog::past()) {
        int64_t id = career.db.value<int64_t>("SELECT id FROM npc_artist WHERE name = ?", act.name);
        past += id != 0;
        EXPECT_EQ(id != 0, act.retire >= 1985) << act.name;
        EXPECT_EQ(career.db.value<bool>("SELECT COUNT(*) FROM npc_songs WHERE artist = ?", id),
                  id && act.debut < 1985)
            << act.name;
    }
    EXPECT_EQ(past, 38);
    EXPECT_EQ(count(career, "npc_songs s JOIN npc_era e ON e.artist = s.artist WHERE t0 < debut * 48"), 0);
    // The first charts belong to the time, too.
    EXPECT_GT(charts::data::chart(career.db, 1, Kind::SONGS).size(), 50u);
    EXPECT_EQ(count(career, "hot WHERE id > 0"), int64_t(charts::data::chart(career.db, 1, Kind::SONGS).size()));
    career.open();
    EXPECT_EQ(count(career, "genre_now"), 6);
    EXPECT_EQ(count(career, "npc_era"), count(career, "npc_artist"));
}

TEST(EraMarket, TheInternetArrivesOnce) {
    Market career(2000);
    career.db.exec("UPDATE data SET week = 47");
    career.open();
    std::vector<int> told;
    for (int week = 0; week < 6; week++) {
        career.week();
        told.push_back(int(count(career, "noti WHERE message LIKE 'THE INTERNET%'")));
    }
    EXPECT_EQ(told, (std::vector{0, 1, 0, 0, 0, 0}));
    EXPECT_EQ(count(career, "news WHERE kind = 'era' AND headline LIKE 'The internet%'"), 1);
    EXPECT_EQ(era::store::state(career.db, 1)->digitalSince, 2001);
    EXPECT_EQ(count(career, "genre_share WHERE abs = 2001 * 48 + 1"), 6);
    EXPECT_EQ(count(career, "genre_share WHERE abs = 2001 * 48 + 2"), 0);
}

TEST(EraMarket, TheLeaderIsNews) {
    Market career(2024);
    career.open();
    const era::model::Shares close{0.1, 0.2849, 0.285, 0.11, 0.11, 0.11};
    era::store::setShares(career.db, 1, close);
    EXPECT_EQ(era::store::leader(close).genre, "Rock");
    EXPECT_EQ(era::store::leader({0.1, 0.3, 0.3}).genre, "Pop");
    career.db.exec("DELETE FROM npc_songs");
    WeekTotals totals;
    week::pipeline::run("week.genremarket.update", career.db, 1, career.state(), totals);
    EXPECT_EQ(career.db.value<std::string>("SELECT message FROM noti WHERE message LIKE '%biggest%'"),
              "Pop is now the biggest genre in music (28%)");
}

TEST(Newcomers, AreAnnouncedAndOfTheirTime) {
    Market career(2000);
    career.open();
    auto first = [&](int year) { // newcomer of that year, and nobody in most weeks
        int64_t artist = 0;
        for (int week = 1; week <= 48 && artist == 0; week++) {
            career.db.exec("UPDATE data SET year = ?, week = ?", year, week);
            artist = artist::newcomers::weekly(career.db, 1);
        }
        return artist;
    };
    int64_t artist = first(2000);
    ASSERT_GT(artist, 0);
    auto [name, genre, rapper] = *career.db.row<std::string, std::string, int64_t>(
        "SELECT name, genre, rapper FROM npc_artist WHERE id = ?", artist);
    EXPECT_EQ(career.db.value<std::string>("SELECT name FROM rappers WHERE id = ?", rapper), name);
    EXPECT_EQ(career.db.value<int>("SELECT songs FROM artist_career WHERE artist = ?", artist), 1);
    EXPECT_EQ(career.db.value<int>("SELECT debut FROM npc_era WHERE artist = ?", artist), 2000);
    EXPECT_EQ(career.db.value<std::string>("SELECT message FROM noti")
                  .rfind("New artist on the scene: " + name + " (" + genre + ") with \"", 0),
              0u);
    EXPECT_EQ(artist::newcomers::origins(career.db, 1)[0].artist, artist);

    for (int year = 1970; year < 1979; year++)
        if ((artist = first(year))) {
            EXPECT_NE(career.db.value<std::string>("SELECT genre FROM npc_artist WHERE id = ?", artist), "Hip-Hop");
        }
    for (int i = 0; i < 60; i++)
        career.db.exec("INSERT INTO artist_origin (who, artist, kind, year, week) "
                       "VALUES (1, 0, 'newcomer', 1975, 1)");
    EXPECT_EQ(first(1984), 0);
    EXPECT_GT(first(1985), 0); // ten years later there is room again
}

TEST(Newcomers, HaveNoGreyHair) {
    Market career(2010);
    career.open();
    for (int i = 0; i < 30; i++) artist::newcomers::create(career.db, 1, {.genre = "Country", .random = &chance()});
    auto names = career.db.rows<std::string>("SELECT name FROM npc_artist ORDER BY id DESC LIMIT 20");
    for (const std::string& name : names) EXPECT_TRUE(artist::newcomers::looksNew(name, "Country")) << name;
}

TEST(Newcomers, ThePlayerNamesOne) {
    Market career(2024);
    career.open();
    using artist::newcomers::valid;
    EXPECT_EQ(valid(career.db, 1, " \tx ").refusal, "NAME_SHORT");
    EXPECT_EQ(valid(career.db, 1, std::string(25, 'a')).refusal, "NAME_LONG");
    std::string accents;
    for (int i = 0; i < 24; i++) accents += "é";
    EXPECT_EQ(valid(career.db, 1, accents).name, accents);
    EXPECT_EQ(valid(career.db, 1, engine::utf8::upper(artist_catalog::catalog::base()[0].name)).refusal,
              "NAME_TAKEN");

    std::string name = valid(career.db, 1, "  Robin O'Dell ").name;
    auto made = artist::newcomers::create(
        career.db, 1, {.name = name, .genre = "Jazz", .power = 200, .origin = "player", .city = "Oslo"});
    auto [relationship, price] =
        *career.db.row<int, int>("SELECT relationship, price FROM rappers WHERE name = ?", name);
    EXPECT_EQ(relationship, 50);
    EXPECT_EQ(price, career.db.value<int>("SELECT MAX(price) FROM rappers") / 5);
    EXPECT_NE(
        career.db.value<std::string>("SELECT bio FROM artist_profile WHERE artist = ?", made.artist).find("Oslo"),
        std::string::npos);
    EXPECT_EQ(count(career, "noti"), 0);
    EXPECT_EQ(artist::newcomers::create(career.db, 1, {.name = "ROBIN O'DELL"}).refusal, "NAME_TAKEN");
}

TEST(ArtistCatalog, ReachesARosterOnce) {
    Market career(2024);
    int64_t before = count(career, "rappers2");
    career.db.exec("INSERT INTO rappers2 (id, nick, price, type) VALUES (NULL, ?, 1, 2)",
                   engine::utf8::upper(artist_catalog::catalog::base()[0].name));
    EXPECT_TRUE(artist_catalog::store::ensure(career.db));
    EXPECT_EQ(count(career, "rappers2"), before + 260);
    EXPECT_TRUE(artist_catalog::store::ensure(career.db));
    EXPECT_EQ(count(career, "rappers2"), before + 260);

    Market empty(2024);
    empty.db.exec("DELETE FROM rappers");
    EXPECT_TRUE(artist_catalog::store::addToSave(empty.db, 1));
    EXPECT_EQ(count(empty, "rappers"), 0);
    EXPECT_EQ(empty.db.value<int>("SELECT version FROM artist_catalog_sync"), 27);

    // A catalogue that can't be written counts as not applied.
    career.db.exec("CREATE TRIGGER full BEFORE INSERT ON rappers BEGIN SELECT RAISE(ABORT, 'full'); END");
    EXPECT_FALSE(artist_catalog::store::addToSave(career.db, 1));
    career.db.exec("DROP TRIGGER full");
    EXPECT_TRUE(artist_catalog::store::addToSave(career.db, 1));
    EXPECT_EQ(count(career, "rappers"), Market::PICKED + 150);
}

TEST(ArtistPages, TellWhatAnArtistHasDone) {
    Market career(2024);
    career.open();
    for (int week = 0; week < 3; week++) career.week();
    int64_t best = career.db.value<int64_t>("SELECT artist FROM npc_songs WHERE 1000000 + id IN (SELECT ref FROM "
                                            "chart_stat WHERE kind = 'songs' AND peak = 1)");
    auto view = *artist::store::view(career.db, 1, best);
    EXPECT_GE(view.weeksCharted, 1);
    EXPECT_FALSE(view.top.empty());
    EXPECT_NE(view.bio.find(std::to_string(view.debut)), std::string::npos);
    auto music = artist::store::discography(career.db, 1, best);
    EXPECT_EQ(music.songs[0].title, view.top[0].title);
    EXPECT_TRUE(std::ranges::any_of(music.songs, [](const auto& song) { return song.peak == 1; }));
    for (const auto& other : artist::store::related(career.db, 1, best, view.genre)) EXPECT_NE(other.id, best);

    using artist::store::cleanProfile;
    std::string letters;
    for (int i = 0; i < 400; i++) letters += "é";
    auto cleaned = cleanProfile({"  Rio\tVerde ", letters, "One line.\nTwo   lines.  "}).profile;
    EXPECT_EQ(cleaned.city, "Rio Verde");
    EXPECT_EQ(cleaned.label.size(), 80u);
    EXPECT_EQ(cleaned.bio, "One line. Two lines.");
    EXPECT_EQ(cleanProfile({"  ", "L", ""}).refusal, "CITY_EMPTY");
    EXPECT_EQ(artist::store::updateProfile(career.db, 1, best, {"Rome", "L", ""}), "NOT_EDITABLE");
    int64_t own = artist::newcomers::create(career.db, 1, {.name = "Robin", .origin = "player"}).artist;
    EXPECT_EQ(artist::store::updateProfile(career.db, 1, own, {"Rome", "L", ""}), "");
    EXPECT_EQ(artist::store::view(career.db, 1, own)->city, "Rome");
}

TEST(EraMarket, ANewYearTellsWhoHasLeft) {
    Market career(2010);
    career.open();
    auto [artist, name] =
        *career.db.row<int64_t, std::string>("SELECT id, name FROM npc_artist WHERE power = 1000");
    career.db.exec("UPDATE npc_era SET debut = 1990, retire = CASE artist WHEN ? THEN 2010 ELSE 2050 END", artist);
    career.db.exec("UPDATE data SET year = 2011, week = 1");
    WeekTotals totals;
    week::pipeline::run("week.era.update", career.db, 1, career.state(), totals);
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM noti WHERE message = ?",
                                   name + " left the stage after 20 years"),
              1);
    EXPECT_EQ(artist::store::view(career.db, 1, artist)->left, 2010);
    career.db.exec("DELETE FROM npc_songs WHERE artist = ?", artist);
    career.open();
    EXPECT_EQ(count(career, "npc_songs WHERE artist = " + std::to_string(artist)), 0) << "nobody gone sings anew";
}
