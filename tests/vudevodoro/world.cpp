// The scene of the upload platform: its rules over years, and how it comes and goes between the save and the game.
#include "career.h"
#include "core/difficulty/profiles.h"
#include "phone/vudevodoro/player.h"
#include "phone/vudevodoro/reads.h"
#include "phone/vudevodoro/social.h"
#include "phone/vudevodoro/store.h"
#include "phone/vudevodoro/titles.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace game;
using namespace game::vudevodoro;

namespace {

constexpr int JANUARY_2007 = 2007 * 48;
constexpr double MEDIUM = 0.6;

struct Played {
    ScWorld world{.abs = JANUARY_2007};
    std::map<std::string, int> seen; // events by kind
    std::vector<ScTrack> old;        // that went cold

    Played(int64_t seed, int weeks, double level = MEDIUM) {
        ChartRandom random(seed);
        model::seed(world, random);
        for (int week = 0; week < weeks; week++) {
            for (const ScEvent& event : model::step(world, random, difficulty::profiles::get(level)))
                seen[event.kind]++;
            EXPECT_LE(active(), model::POPULATION_CAP);
            for (const ScTrack& track : world.tracks)
                if (!track.hot) old.push_back(track);
            world.tracks.drop([](const ScTrack& track) { return !track.hot; });
        }
    }
    int64_t active() const {
        return std::count_if(world.artists.begin(), world.artists.end(),
                             [](const ScArtist& artist) { return !artist.quit(); });
    }
};

// Each draw is the same.
struct Steady : Random {
    double fraction() override { return 0.5; }
};

} // namespace

TEST(PlatformWorld, OpensWithAFewKnownArtistsAmongManyUnknown) {
    Played opened(5, 0);
    EXPECT_EQ(opened.world.artists.size(), 150u);
    double best = 0;
    int known = 0;
    for (const ScArtist& artist : opened.world.artists) {
        best = std::max(best, artist.followers);
        known += artist.stage >= BUZZING;
    }
    EXPECT_GT(known, 5);
    EXPECT_LT(known, 75);
    EXPECT_GT(best, 8000);
    EXPECT_LE(best, 180'000);
}

TEST(PlatformWorld, LivesForYearsWithinItsMeasures) {
    Played medium(42, 240);
    for (const char* kind : {"upload", "join", "stage", "signed", "crew", "beef", "quit", "viral", "repost"})
        EXPECT_GT(medium.seen[kind], 0) << kind;
    EXPECT_GE(medium.world.breakthroughs, 2);
    EXPECT_LE(medium.world.breakthroughs, 15);
    EXPECT_LE(Played(42, 240, 0.1).world.breakthroughs, medium.world.breakthroughs);
    EXPECT_GE(Played(42, 240, 1).world.breakthroughs, medium.world.breakthroughs);

    std::vector<double> demos;
    for (const ScTrack& track : medium.old)
        if (track.kind == "demo" && medium.world.artists.find(track.artist)->stage == BEDROOM)
            demos.push_back(track.plays);
    ASSERT_GT(demos.size(), 20u);
    std::sort(demos.begin(), demos.end());
    EXPECT_GT(demos[demos.size() / 2], 50);
    EXPECT_LT(demos[demos.size() / 2], 500);

    std::set<std::string> names, handles;
    for (const ScArtist& artist : medium.world.artists) {
        EXPECT_TRUE(names.insert(artist.name).second) << artist.name;
        EXPECT_TRUE(handles.insert(artist.handle).second) << artist.handle;
    }

    // Again from the same seed: the same artists, to the last follower.
    Played again(42, 240);
    EXPECT_EQ(again.world.nextTrack, medium.world.nextTrack);
    ASSERT_EQ(again.world.artists.size(), medium.world.artists.size());
    for (auto a = again.world.artists.begin(), b = medium.world.artists.begin(); a != again.world.artists.end();
         ++a, ++b)
        EXPECT_EQ(std::pair(a->name, a->followers), std::pair(b->name, b->followers));
}

TEST(PlatformWorld, ATrackEarnsWhatItsArtistAndItsQualityGive) {
    ScWorld world{.abs = JANUARY_2007 - 1, .start = JANUARY_2007};
    ScArtist artist{.id = 1, .name = "Nova", .genre = "Pop", .style = "Synthpop"};
    artist.followers = 20;
    artist.ambition = 0.5;
    artist.lastUpload = world.abs;
    world.artists.add(artist);
    world.nextArtist = 2;
    Steady random;
    world.abs++;
    model::addTrack(world, random, *world.artists.find(1), "demo", {.quality = 0.5});
    world.abs--;
    model::step(world, random, difficulty::profiles::get(MEDIUM));
    const ScTrack& track = *world.tracks.find(1);
    EXPECT_EQ(track.plays, 192);
    EXPECT_EQ(track.likes, 9);
    EXPECT_EQ(track.reposts + track.comments, 0);
    EXPECT_NEAR(world.artists.find(1)->followers, 25.52, 0.005);
}

TEST(PlatformWorld, ThePlayersDemoIsHeardByMoreTheMoreReachThereIs) {
    auto plays = [](double reach) {
        ScWorld world{.abs = 2010 * 48};
        ChartRandom random(77);
        model::seed(world, random);
        ScArtist& player = world.artists.add({.id = PLAYER, .name = "You", .genre = "Hip-Hop", .style = "Trap"});
        player.reach = reach;
        int64_t id = model::addTrack(world, random, player, "demo", {.quality = 0.5}).id;
        for (int week = 0; week < 96; week++) model::step(world, random, difficulty::profiles::get(MEDIUM));
        const ScArtist& after = *world.artists.find(PLAYER);
        EXPECT_FALSE(after.signed_ || after.beef || after.crew || after.quit());
        EXPECT_EQ(std::count_if(world.tracks.begin(), world.tracks.end(),
                                [](const ScTrack& track) { return track.artist == PLAYER; }),
                  1);
        return world.tracks.find(id)->plays;
    };
    double alone = plays(0);
    EXPECT_GE(alone, 50);
    EXPECT_LE(alone, 800);
    EXPECT_GT(plays(20'000), 3 * alone);
}

TEST(PlatformWorld, IsWrittenOnlyWhereItShows) {
    Career career(2009, MEDIUM);
    career.open();
    db::Connection& db = career.db;
    ScWorld& world = *store::open(db, career.who);
    EXPECT_EQ(world.abs, 2009 * 48);
    EXPECT_EQ(world.start, JANUARY_2007); // two years lie behind it
    EXPECT_EQ(store::open(db, career.who), nullptr);
    EXPECT_EQ(db.value<int>("SELECT MAX(n) FROM (SELECT COUNT(*) n FROM sc_track WHERE hot = 0 AND plays < 10000 "
                            "GROUP BY artist)"),
              store::HISTORY_TRACKS);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM sc_event WHERE kind = 'upload' AND abs <= ?",
                            world.abs - store::HISTORY_FEED),
              0);

    auto written = [&] { // into a row
        auto rows = [&] {
            return std::pair(db.look("SELECT * FROM sc_artist"), db.look("SELECT * FROM sc_track"));
        };
        auto before = rows();
        store::save(db, career.who, {});
        return rows() != before;
    };
    auto shown = [&](int64_t artist) { return reads::artist(db, career.who, artist)->followers; };
    EXPECT_FALSE(written());
    ScArtist &known = *world.artists.find(1), &unknown = *world.artists.find(2);
    known.followers = 10'000;
    unknown.followers = 3;
    written();
    known.followers++;
    unknown.followers += 1.25;
    EXPECT_FALSE(written());
    EXPECT_EQ(std::pair(shown(1), shown(2)), std::pair(10'000.0, 4.25));
    unknown.crew = 1;
    EXPECT_TRUE(written());
    ScTrack& track = *std::ranges::find_if(world.tracks, &ScTrack::hot);
    track.plays += 5000;
    EXPECT_FALSE(written());
    EXPECT_EQ(reads::track(db, career.who, track.id)->track.plays, track.plays);

    // Read again, it is the same world.
    double followers = unknown.followers, plays = track.plays;
    int64_t id = track.id;
    size_t artists = world.artists.size(), tracks = world.tracks.size();
    auto waves = world.waves.size();
    store::forget();
    ScWorld& read = *store::world(db, career.who);
    EXPECT_EQ(std::pair(read.artists.find(2)->followers, read.tracks.find(id)->plays), std::pair(followers, plays));
    EXPECT_EQ(std::tuple(read.artists.size(), read.tracks.size(), read.waves.size()),
              std::tuple(artists, tracks, waves));
    EXPECT_FALSE(written());
}

TEST(PlatformWorld, AWeekThatIsUndoneLeavesNoCounts) {
    Career career(2009, MEDIUM);
    career.open();
    db::Connection& db = career.db;
    store::open(db, career.who);
    auto week = [&] {
        db.exec("UPDATE data SET week = week + 1");
        store::week(db, career.who);
    };
    auto plays = [&] {
        std::vector<std::pair<int64_t, double>> plays;
        for (const reads::Track& track : reads::tracks(db, career.who, {.order = reads::Order::HOT, .limit = 100}))
            plays.emplace_back(track.id, track.plays);
        return plays;
    };
    week();
    auto before = plays();
    {
        db::Transaction undone(db, db::Transaction::Kind::WHOLE);
        week();
        EXPECT_NE(plays(), before);
    }
    EXPECT_EQ(plays(), before);
    week();
    EXPECT_NE(plays(), before);
}

TEST(PlatformWorld, TracksAreTalkedAboutByArtistsOfTheirTime) {
    Career career(2009, MEDIUM);
    career.open();
    int opening = store::open(career.db, career.who)->abs;
    auto authors = [&](int week) {
        std::set<int64_t> ids;
        for (const reads::Author& author : reads::pool(career.db, career.who, week)) ids.insert(author.id);
        return ids;
    };
    auto before = authors(opening);
    for (int week = 0; week < 8; week++) {
        career.db.exec("UPDATE data SET week = week + 1");
        store::week(career.db, career.who);
    }
    int64_t newest = store::world(career.db, career.who)->nextArtist - 1;
    EXPECT_TRUE(authors(opening + 8).contains(newest));
    EXPECT_EQ(authors(opening), before); // and for ever by the same
}

TEST(PlatformWorld, ACrewShowsWhoIsStillThere) {
    Career career(2009, MEDIUM);
    career.open();
    store::open(career.db, career.who);
    career.db.exec("UPDATE sc_artist SET crew = CASE WHEN id < 6 THEN 1 ELSE 0 END, stage = CASE WHEN id IN (2, 3) "
                   "THEN 8 ELSE 1 END");
    auto crew = reads::crew(career.db, career.who, *reads::artist(career.db, career.who, 1));
    ASSERT_EQ(crew.size(), 2u);
    EXPECT_EQ(std::pair(crew[0].id, crew[1].id), std::pair(int64_t(4), int64_t(5)));
}

TEST(PlatformWorld, ForgetsOnlyWhatNobodyCanSee) {
    Career career(2009, MEDIUM);
    career.open();
    db::Connection& db = career.db;
    int who = career.who;
    store::open(db, who);
    player::upload(db, who, {"demo"});
    int64_t own = db.value<int64_t>("SELECT id FROM sc_track WHERE artist = 0"),
            liked = db.value<int64_t>("SELECT id FROM sc_track WHERE artist > 0 AND hot = 0 AND plays < 300");
    social::like(db, who, liked);
    for (int week = 0; week < 5 * 48 - 1; week++) { // up to the last week before it forgets again
        db.exec("UPDATE data SET week = week % 48 + 1, year = year + (week = 48)");
        store::week(db, who);
    }
    int abs = store::world(db, who)->abs;
    auto count = [&] { return db.value<int>("SELECT COUNT(*) FROM sc_track"); };
    for (int64_t id : {own, liked}) EXPECT_TRUE(reads::track(db, who, id));
    auto shown = [&] {
        std::vector<int64_t> all;
        auto add = [&](const std::vector<reads::Track>& tracks) {
            for (const reads::Track& track : tracks) all.push_back(track.id);
        };
        for (int64_t artist : db.rows<int64_t>("SELECT id FROM sc_artist ORDER BY id")) {
            add(reads::tracks(db, who, {.artist = artist, .limit = 6}));
            add(reads::tracks(db, who, {.artist = artist, .order = reads::Order::NEW, .limit = 8}));
            all.push_back(reads::trackCount(db, who, artist));
        }
        for (const char* text : {"Frozen", "rain", "o", "Electric Skyline"})
            add(reads::search(db, who, text).tracks);
        add(reads::tracks(db, who, {.since = abs - 48}));
        add(reads::saved(db, who, reads::Saved::LIKES));
        return all;
    };
    // The save knows of its titles what an older one finds out from all tracks.
    auto outshone = [&] {
        Titles titles = Titles::read(db, who);
        std::vector<bool> all;
        for (auto& [title, plays] : db.rows<std::string, double>("SELECT title, plays FROM sc_track ORDER BY id"))
            all.push_back(titles.outshine(title, plays));
        return all;
    };
    auto known = outshone();
    EXPECT_TRUE(std::ranges::count(known, true));
    db.exec("DELETE FROM sc_title");
    Titles::ensure(db);
    EXPECT_EQ(outshone(), known);
    store::forget();

    int before = count();
    auto seen = shown();
    for (int week = 0; week < store::FORGET_WEEKS; week++) store::forgetTracks(db, who, abs + week);
    EXPECT_LT(count(), before);
    EXPECT_EQ(shown(), seen);
}
