// What a release, its promotion and its later life cost and bring.
#include "business/actor_career/catalog.h"
#include "career.h"
#include "career/genres.h"
#include "career/record.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "music/charts/data.h"
#include "music/discography/store.h"
#include "music/origins/store.h"
#include "music/platforms/soundify_store.h"
#include "music/promotion/store.h"
#include "music/releases/model.h"
#include "music/releases/store.h"
#include "music/sleeve/designers.h"
#include "music/strategy/store.h"
#include "releases/studio.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <set>

using namespace game;
using promotion::store::Coming;
using promotion::store::What;
using strategy::model::Kind;
namespace drafts = releases::store;
namespace pages = discography::store;

namespace {

struct Artist : Career {
    explicit Artist(double level = 0.6) : Career(2024, level) { open(); }
    template <class Type = double>
    Type value(const std::string& select) {
        return db.value<Type>("SELECT " + select);
    }
    void set(const std::string& what) { db.exec("UPDATE data SET " + what); }
    int64_t album(int tracks, int steps = 0, bool mixtape = false) {
        int64_t id = drafts::create(db, who, "Paper Moons", mixtape);
        for (int i = 1; i <= tracks; i++)
            write(db, who, {.title = std::string(1, char('A' + i - 1)), .album = id, .track = i});
        db.exec("UPDATE albums SET promo = ? WHERE id = ?", steps, id);
        return id;
    }
    int64_t single(const std::string& title = "Night Bus") {
        int64_t id = write(db, who, {.title = title});
        drafts::releaseSingle(db, who, id);
        return id;
    }
    std::string order(int64_t album) {
        std::string all;
        for (const auto& track : drafts::tracks(db, who, album))
            all += track.title + std::to_string(track.position);
        return all;
    }
};

} // namespace

TEST(Release, RaisesPopularityByItsAnnouncementAndDifficulty) {
    struct {
        double level;
        int steps;
        enum { SINGLE, ALBUM, MIXTAPE } what;
        double before, after;
    } cases[] = {{1, 0, {}, 40, 40.8}, {0.6, 4, {}, 40, 43}, {0.1, 6, {}, 60, 71.025}, {1, 6, {}, 99, 100}};
    cases[2].what = cases[2].MIXTAPE;
    cases[3].what = cases[3].ALBUM;
    for (auto& each : cases) {
        Artist artist(each.level);
        artist.set("popularity = " + std::to_string(each.before));
        if (each.what == each.SINGLE)
            EXPECT_TRUE(drafts::releaseSingle(artist.db, 1, write(artist.db, 1, {.steps = each.steps})));
        else
            EXPECT_TRUE(drafts::releaseAlbum(artist.db, 1, artist.album(3, each.steps, each.what == each.MIXTAPE)));
        EXPECT_NEAR(artist.value("popularity FROM data"), each.after, 1e-9);
    }
}

TEST(Release, HappensOnce) {
    Artist artist;
    artist.set("popularity = 10");
    int64_t song = write(artist.db, 1, {.steps = 3}), album = artist.album(3, 2);
    EXPECT_TRUE(drafts::releaseSingle(artist.db, 1, song));
    EXPECT_TRUE(drafts::releaseAlbum(artist.db, 1, album));
    double popularity = artist.value("popularity FROM data");
    EXPECT_FALSE(drafts::releaseSingle(artist.db, 1, song));
    EXPECT_FALSE(drafts::releaseAlbum(artist.db, 1, album));
    EXPECT_EQ(artist.value("popularity FROM data"), popularity);
    EXPECT_EQ(artist.value("COUNT(*) FROM release_plan"), 1 + 3);
    EXPECT_EQ(artist.value("promo FROM songs"), 0);
    EXPECT_EQ(artist.value("promo FROM albums WHERE id > 1"), 2);
}

TEST(Release, AnAlbumBecomesWhatItsTracksMakeIt) {
    struct {
        int tracks;
        bool mixtape;
        int type;
        const char* kind;
        double power; // of a single on it that had 95
    } cases[] = {{3, false, 1, "(EP)", 115},
                 {7, false, 1, "(EP)", 115},
                 {8, false, 2, "(LP)", 115},
                 {8, true, 3, "(MIXTAPE)", 100}};
    for (auto& each : cases) {
        Artist artist;
        artist.set("ig_followers = 10000000");
        int64_t single = artist.single();
        artist.db.exec("UPDATE songs SET power = 95");
        artist.set("week = 9, popularity = 50");
        int64_t album = artist.album(each.tracks, 1, each.mixtape);
        drafts::add(artist.db, 1, album, single); // one track more
        EXPECT_EQ(releases::model::kind(drafts::draft(artist.db, 1, album)->tracks, each.mixtape), each.kind);
        drafts::releaseAlbum(artist.db, 1, album);
        EXPECT_EQ(artist.value("type FROM albums WHERE id > 1"), each.type);
        // Followers buy 0.15%, times 0.7 for the difficulty and 0.75 for the popularity; an EP half of that.
        EXPECT_EQ(artist.value("sales FROM albums WHERE id > 1"), each.mixtape ? 0 : each.type == 2 ? 7875 : 3937);
        EXPECT_EQ(artist.value("power FROM songs WHERE album = 1"), each.power);
        EXPECT_EQ(artist.value("month FROM songs WHERE album = 1"), 1);
        EXPECT_EQ(artist.value("MIN(month) FROM songs WHERE album > 1"), 9);
        EXPECT_EQ(artist.value("COUNT(*) FROM release_plan WHERE level = 1"), each.tracks); // its own alone
    }
    EXPECT_EQ(releases::model::kind(2, true), "(MIN. 3)");
}

TEST(Draft, KeepsTheOrderOfItsTracks) {
    Artist artist;
    int64_t album = artist.album(3), single = artist.single("S");
    EXPECT_EQ(album, 2);
    drafts::add(artist.db, 1, album, single);
    EXPECT_EQ(artist.order(album), "A1B2C3S4");
    auto tracks = drafts::tracks(artist.db, 1, album);
    drafts::move(artist.db, 1, album, tracks[2].id, -1);
    EXPECT_EQ(artist.order(album), "A1C2B3S4");
    drafts::move(artist.db, 1, album, tracks[0].id, -1);
    drafts::move(artist.db, 1, album, single, 1);
    EXPECT_EQ(artist.order(album), "A1C2B3S4");
    drafts::move(artist.db, 1, album, single, -1);
    drafts::takeOff(artist.db, 1, album, single);
    EXPECT_EQ(artist.order(album), "A1C2B3");
}

TEST(Draft, LeavesItsSongsBehindWhenItIsDeleted) {
    Artist artist;
    int64_t album = artist.album(2), single = artist.single();
    drafts::add(artist.db, 1, album, single);
    drafts::remove(artist.db, 1, album);
    EXPECT_EQ(artist.value("COUNT(*) FROM albums WHERE id > 1"), 0);
    EXPECT_EQ(artist.value("COUNT(*) FROM songs WHERE released = 0 AND album = 1"), 2);
    EXPECT_EQ(artist.value("album2 FROM songs WHERE released = 1"), 0);
}

TEST(Promotion, IsPaidOnceAndNeverOnCredit) {
    Artist artist;
    int64_t song = 0;
    struct {
        int tier;
        int64_t price;
    } tiers[]{{7, 32'000'000}, {6, 7'800'000}, {5, 2'300'000}, {4, 130'000}, {3, 100'000}, {1, 3'400}, {2, 13'000}};
    for (auto& [tier, price] : tiers) {
        song = artist.single();
        artist.set("cash = " + std::to_string(price - 1));
        EXPECT_FALSE(promotion::store::buy(artist.db, 1, What::SONG, song, tier));
        artist.set("cash = " + std::to_string(price));
        EXPECT_TRUE(promotion::store::buy(artist.db, 1, What::SONG, song, tier)) << tier;
        EXPECT_EQ(artist.value("cash FROM data"), 0);
    }
    artist.set("cash = 50000");
    EXPECT_FALSE(promotion::store::buy(artist.db, 1, What::SONG, song, 1)); // it has had its own
    EXPECT_FALSE(promotion::store::buy(artist.db, 1, What::SONG, 999, 1));
    EXPECT_EQ(artist.value("cash FROM data"), 50000);
    EXPECT_EQ(artist.value("promo FROM songs WHERE id = " + std::to_string(song)), 2);
}

TEST(Promotion, OneTierIsFreeUnderTheLabelThatReleasedTheSong) {
    Artist artist;
    int64_t own = artist.single();
    artist.db.exec("INSERT INTO labels (who, now, name, promo) VALUES (1, 1, 'Harbour', 3)");
    int64_t song = artist.single();
    EXPECT_EQ(promotion::store::offer(artist.db, 1, own).price(3), 100'000);
    EXPECT_EQ(promotion::store::offer(artist.db, 1, song).price(3), 0);
    EXPECT_EQ(promotion::store::offer(artist.db, 1, song).price(1), 3'400);
    artist.set("cash = 10");
    EXPECT_TRUE(promotion::store::buy(artist.db, 1, What::SONG, song, 3));
    EXPECT_EQ(artist.value("cash FROM data"), 10);
    artist.db.exec("UPDATE labels SET now = 0");
    artist.db.exec("INSERT INTO labels (who, now, name, promo) VALUES (1, 1, 'Northern', 3)");
    EXPECT_EQ(promotion::store::offer(artist.db, 1, song).price(3), 100'000);
}

TEST(Announcement, TakesItsStepsInOrderForEnergy) {
    Artist artist;
    int64_t song = write(artist.db, 1);
    write(artist.db, 1, {.album = artist.album(0)}); // comes out with its album
    EXPECT_EQ(promotion::store::coming(artist.db, 1, Coming::SINGLE).size(), 1u);
    artist.set("weekpoints = 7");
    EXPECT_FALSE(promotion::store::announce(artist.db, 1, Coming::SINGLE, song, 2));
    EXPECT_TRUE(promotion::store::announce(artist.db, 1, Coming::SINGLE, song, 1));
    EXPECT_FALSE(promotion::store::announce(artist.db, 1, Coming::SINGLE, song, 1)); // a second tap
    EXPECT_FALSE(promotion::store::announce(artist.db, 1, Coming::SINGLE, song, 2));
    EXPECT_EQ(artist.value("weekpoints FROM data"), 2);
    artist.set("weekpoints = 100");
    for (int step = 2; step <= 5; step++)
        EXPECT_EQ(bool(promotion::store::announce(artist.db, 1, Coming::SINGLE, song, step)), step <= 4);
    EXPECT_EQ(artist.value("weekpoints FROM data"), 85);
}

TEST(Discography, ATrackComesOutAgainAsASingle) {
    Artist artist;
    int64_t album = artist.album(3);
    drafts::releaseAlbum(artist.db, 1, album);
    int64_t track = drafts::tracks(artist.db, 1, album)[1].id;
    artist.set("week = 20, popularity = 20, weekpoints = 4");
    EXPECT_FALSE(pages::makeSingle(artist.db, 1, track, album));
    artist.set("weekpoints = 5");
    EXPECT_TRUE(pages::makeSingle(artist.db, 1, track, album));
    EXPECT_FALSE(pages::makeSingle(artist.db, 1, track, album));
    EXPECT_EQ(artist.value("weekpoints FROM data"), 0);
    EXPECT_EQ(artist.value("popularity FROM data"), 21);
    EXPECT_NEAR(artist.value("luck FROM songs WHERE album = 1"), 1.65, 1e-9);
    EXPECT_EQ(pages::singles(artist.db, 1).size(), 1u);
    EXPECT_EQ(artist.value("month FROM songs WHERE album = 1"), 20);
    EXPECT_EQ(artist.order(album), "A1B2C3");
}

TEST(Discography, ADeluxeEditionRepeatsTheTracksOfItsAlbum) {
    Artist artist;
    int64_t album = drafts::create(artist.db, 1, "It's 100% \"Moon\"", false);
    for (int i = 1; i <= 4; i++)
        write(artist.db, 1, {.title = std::string(1, char('A' + i - 1)), .album = album, .track = i});
    drafts::releaseAlbum(artist.db, 1, album);
    pages::makeSingle(artist.db, 1, drafts::tracks(artist.db, 1, album)[0].id,
                      album); // belongs to the first one alone
    pages::Album page = *pages::album(artist.db, 1, album);
    EXPECT_FALSE(pages::deluxe(artist.db, 1, page));
    int64_t deluxe = pages::makeDeluxe(artist.db, 1, page);
    EXPECT_EQ(pages::makeDeluxe(artist.db, 1, page), deluxe); // a second tap
    EXPECT_EQ(artist.order(deluxe), "B2C3D4");
    EXPECT_FALSE(pages::deluxe(artist.db, 1, page)->released);
    drafts::releaseAlbum(artist.db, 1, deluxe);
    EXPECT_TRUE(pages::deluxe(artist.db, 1, page)->released);
    EXPECT_TRUE(pages::canBeDeluxe(artist.db, 1, page));
    EXPECT_FALSE(pages::canBeDeluxe(artist.db, 1, *pages::album(artist.db, 1, deluxe)));

    int64_t collection = drafts::create(artist.db, 1, "Singles", false);
    int64_t single = write(artist.db, 1, {.title = "E"});
    artist.db.exec("UPDATE songs SET released = 1, album2 = ? WHERE id = ?", collection, single);
    drafts::releaseAlbum(artist.db, 1, collection);
    EXPECT_FALSE(pages::canBeDeluxe(artist.db, 1, *pages::album(artist.db, 1, collection))); // nothing to repeat
}

TEST(Strategy, CostsByTheBestWeekAndTheDifficulty) {
    struct {
        Kind kind;
        double peak, factor;
        int64_t cost;
    } cases[] = {{Kind::PITCH, 0, 1, 500},
                 {Kind::REMIX, 0, 1, 1500},
                 {Kind::LYRIC, 0, 1, 400},
                 {Kind::RADIO, 0, 1, 2500},
                 {Kind::PITCH, 0, 1.25, 600},
                 {Kind::PITCH, 12'475'000, 1, 250'000},
                 {Kind::PITCH, 99'000'000, 1, 250'000},
                 {Kind::REMIX, 1'000'000, 0.9, 46'400}};
    for (auto& each : cases) EXPECT_EQ(strategy::model::cost(each.kind, each.peak, each.factor), each.cost);
}

TEST(Strategy, IsOpenInItsTimeOnly) {
    using strategy::model::blocked;
    struct {
        Kind kind;
        int age, wait, playlist;
        const char* why;
    } cases[] = {{Kind::PITCH, 0, 0, 0, ""},
                 {Kind::REMIX, 9, 0, 0, "TOO NEW"},
                 {Kind::RADIO, 0, 0, 0, "TOO NEW"},
                 {Kind::PITCH, 15, 0, 0, "TOO OLD"},
                 {Kind::RADIO, 31, 0, 0, "TOO OLD"},
                 {Kind::PITCH, 3, 1, 4, "WAIT 1 WEEK"},
                 {Kind::PITCH, 3, 0, 4, "ALREADY ON A PLAYLIST"},
                 {Kind::RADIO, 3, 0, 4, ""}};
    for (auto& each : cases) EXPECT_EQ(blocked(each.kind, each.age, each.wait, each.playlist), each.why);
    for (auto [kind, weeks] : {std::pair{Kind::PITCH, 4}, {Kind::REMIX, 24}, {Kind::LYRIC, 24}, {Kind::RADIO, 12}})
        EXPECT_EQ(strategy::model::cooldownLeft(kind, 100, 101), weeks - 1);
    EXPECT_EQ(strategy::model::cooldownLeft(Kind::PITCH, {}, 101), 0);
}

TEST(Strategy, APitchCostsWhateverTheAnswerIs) {
    for (bool accepted : {true, false}) {
        Artist artist;
        int64_t song = artist.single("Don't");
        artist.set("cash = 499");
        EXPECT_EQ(strategy::store::perform(artist.db, 1, song, Kind::PITCH, chance()).message, "NOT ENOUGH CASH");
        artist.set("cash = 600, weekpoints = 10");
        scriptChance({accepted ? 0.5 : 0.6, 0.999, 0.5}); // its chance lies between
        auto result = strategy::store::perform(artist.db, 1, song, Kind::PITCH, chance());
        EXPECT_TRUE(result);
        EXPECT_EQ(result.message, accepted ? "ADDED TO A PLAYLIST" : "THEY PASSED. TRY AGAIN LATER");
        EXPECT_EQ(artist.value("cash FROM data"), 100);
        EXPECT_EQ(artist.value("weekpoints FROM data"), 0);
        EXPECT_EQ(artist.value("plWeeks FROM song_state"), accepted ? 11 : 0);
        EXPECT_NEAR(artist.value("plMult FROM song_state"), accepted ? 2.2 : 1, 1e-9);
        EXPECT_EQ(artist.value<std::string>("text FROM stream_event"),
                  accepted ? "Don't was added to a playlist (your pitch)" : "");
        EXPECT_EQ(strategy::store::perform(artist.db, 1, song, Kind::PITCH, chance()).message, "WAIT 4 WEEKS");
    }
}

TEST(Strategy, ARadioCampaignLeavesARunningPlaylistAlone) {
    for (int weeks : {0, 7}) {
        Artist artist;
        int64_t song = artist.single();
        artist.set("week = 3, cash = 9000");
        artist.db.exec("INSERT INTO song_state (who, kind, id, heat, peak, evergreen, plWeeks, plMult, noise) "
                       "VALUES (1, 'song', ?, 0.5, 0, 0, ?, 2, 0)",
                       song, weeks);
        EXPECT_EQ(strategy::store::perform(artist.db, 1, song, Kind::RADIO, chance()).message, "ON THE RADIO");
        EXPECT_NEAR(artist.value("heat FROM song_state"), 2.9, 1e-9);
        EXPECT_EQ(artist.value("plWeeks FROM song_state"), weeks ? 7 : 4);
        EXPECT_EQ(artist.value("plMult FROM song_state"), weeks ? 2 : 1.25);
    }
}

// What draws a sleeve must be the same wherever a record is met, also for one of the last week of a year.
TEST(Sleeves, OfOthersAreOneInChartsOnSoundifyAndAmongCovers) {
    Career career(2010);
    career.open();
    db::Connection& db = career.db;
    int now = game::career::record(db, 1).abs();
    for (const char* table : {"npc_songs", "heard_songs"})
        db.exec(std::string("UPDATE ") + table +
                    " SET t0 = ? WHERE id IN (SELECT id FROM heard_songs ORDER BY score "
                    "DESC LIMIT 5)",
                now - 1);
    auto covers = origins::store::hits(db, 1);
    int seen = 0;
    for (const charts::data::ChartRow& row : charts::data::chart(db, 1, charts::data::Kind::SONGS)) {
        if (row.player || row.position > 5) continue;
        auto cover = std::ranges::find(covers, row.title, &origins::store::CoverCandidate::title);
        ASSERT_NE(cover, covers.end());
        EXPECT_EQ(std::pair(cover->genre, cover->year), std::pair(row.genre, row.year));
        auto page = platforms::soundify_store::artist(db, 1, row.artistId);
        ASSERT_TRUE(page);
        for (const auto& song : page->popular)
            if (song.title == row.title) {
                EXPECT_EQ(std::pair(song.genre, song.year), std::pair(row.genre, row.year));
                seen++;
            }
    }
    EXPECT_GT(seen, 0);
}

TEST(Sleeves, AreByManyDesignersAndNeverByOneTwiceInARow) {
    namespace sleeve = sleeve;
    for (std::string_view genre : genres::LIST)
        for (int year : {1970, 1985, 1999, 2012, 2028}) {
            std::set<int> designers;
            for (int song = 1, before = -1; song <= 13; song++) {
                int designer = sleeve::designerOf({.genre = std::string(genre), .year = year, .seed = song});
                EXPECT_NE(designer, before) << genre << " " << year;
                designers.insert(before = designer);
            }
            EXPECT_GE(designers.size(), 4u) << genre << " " << year;
        }
}

// A photograph that isn't there would leave a white hole on the printed cover.
TEST(Sleeves, ShowOnlyPicturesThatThereAre) {
    std::set<std::string> files;
    std::function<void(const engine::Group&)> look = [&](const engine::Group& group) {
        for (size_t i = 0; i < group.count(); i++) {
            if (auto* inner = dynamic_cast<const engine::Group*>(&group.child(i))) look(*inner);
            if (auto* shape = dynamic_cast<const engine::Shape*>(&group.child(i)))
                if (auto* fill = std::get_if<engine::PictureFill>(&shape->fill.get())) files.insert(fill->file);
        }
    };
    for (std::string_view genre : genres::LIST)
        for (int song = 1; song <= 200; song++) {
            engine::Group sheet;
            sleeve::design(
                sheet, {.title = "Night Bus", .genre = std::string(genre), .year = 1975 + song % 50, .seed = song});
            look(sheet);
        }
    for (const actor_career::catalog::Genre& film : actor_career::catalog::GENRES)
        for (int title = 1; title <= 30; title++) {
            engine::Group sheet;
            sleeve::poster(sheet, "Paper Summer " + std::to_string(title), film.name);
            look(sheet);
        }
    EXPECT_GT(files.size(), 20u);
    for (const std::string& file : files) EXPECT_TRUE(engine::files::exists("resources:" + file)) << file;
}
