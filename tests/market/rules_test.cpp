// The market's pure rules: curves, audience, eras, popularity, certifications, profiles.
#include "core/difficulty/profiles.h"
#include "music/artist/profile_data.h"
#include "music/artist_catalog/catalog.h"
#include "music/artist_catalog/model.h"
#include "music/certifications/model.h"
#include "music/era/artists.h"
#include "music/era/dynamics.h"
#include "music/era/history.h"
#include "music/era/model.h"
#include "music/listeners/audience.h"
#include "music/listeners/lifecycle.h"
#include "music/popularity/model.h"
#include "music/scene/catalog.h"

#include <gtest/gtest.h>

#include <numeric>

using namespace game;

namespace {

// Always the same fraction, as if luck were even.
struct Even : Random {
    explicit Even(double value = 0.5) : value(value) {}
    double fraction() override {
        draws++;
        return value;
    }
    double value;
    int draws = 0;
};

const auto& EASY = difficulty::profiles::get(1);
const auto& MEDIUM = difficulty::profiles::get(0.6);
const auto& LEGEND = difficulty::profiles::get(0.1);

} // namespace

TEST(ChartRandom, GivesTheKnownSequence) {
    ChartRandom random(42);
    EXPECT_EQ(random.integer(1, 100), 1);
    EXPECT_EQ(random.integer(1, 100), 66);
    EXPECT_EQ(random.integer(1, 100), 50);
    EXPECT_EQ(ChartRandom(0).fraction(), 16807 / 2147483647.0);
    EXPECT_EQ(ChartRandom(2147483646).fraction(), ChartRandom(0).fraction());
    EXPECT_EQ(ChartRandom(-1).fraction(), ChartRandom(2147483645).fraction());
}

TEST(Lifecycle, FadesSlowerForEvergreensAndNeverBelowTheTail) {
    using namespace listeners::lifecycle;
    EXPECT_EQ(fanFresh(-1, EASY), 0);
    EXPECT_EQ(casualFresh(-1, EASY), 0);
    EXPECT_EQ(fanFresh(0, EASY), 1);
    EXPECT_NEAR(casualFresh(0, EASY), 0.57, 0.01);
    EXPECT_NEAR(fanFresh(2000, MEDIUM), 0.015, 1e-9);
    EXPECT_NEAR(fanFresh(2000, MEDIUM, true), 0.0375, 1e-9);
    EXPECT_EQ(season(30, "Hip-Hop"), 1.05);
    EXPECT_NEAR(season(6, "Polka"), 0.95, 1e-12);
}

TEST(Lifecycle, NamesTheTrend) {
    using namespace listeners::lifecycle;
    EXPECT_EQ(power(0, 0), 100);
    EXPECT_EQ(power(1, 1000), 5);
    EXPECT_EQ(power(1005, 1000), 100);
    EXPECT_EQ(power(45, 100), 45);
    EXPECT_EQ(state(0, 10, 10, 0, 0.81, false), "VIRAL");
    EXPECT_EQ(state(12, 10, 100, 9, 0, true), "EVERGREEN");
    EXPECT_EQ(state(0, 10, 10, 0, 0, false), "NEW");
    EXPECT_EQ(state(2, 109, 200, 100, 0, false), "RISING");
    EXPECT_EQ(state(1, 109, 200, 100, 0, false), "FADING");
    EXPECT_EQ(state(5, 85, 100, 90, 0, false), "PEAK");
}

TEST(Audience, TiresOfManySongsAtOnce) {
    using namespace listeners::audience;
    std::vector<StreamItem> items(5);
    int ages[] = {0, 2, 4, 30, 1};
    for (int i = 0; i < 5; i++) items[i].age = ages[i];
    items[4].key.kind = Kind::VIDEO;
    auto factors = fatigue(items, MEDIUM);
    EXPECT_NEAR(factors[0], 0.7225, 1e-12);
    EXPECT_EQ(factors[1], 0.85);
    EXPECT_EQ(factors[2], 1);
    EXPECT_EQ(factors[3], 1);
    EXPECT_EQ(factors[4], 1);
    EXPECT_EQ(fatigue(items, EASY), std::vector<double>(5, 1));

    std::vector<StreamItem> weekly(30);
    for (int i = 0; i < 30; i++) weekly[i].age = i / 5;
    EXPECT_EQ(fatigue(weekly, LEGEND)[0], 0.4);
}

TEST(Audience, LiftsAndReach) {
    using namespace listeners::audience;
    EXPECT_EQ(promoLift(7), 150);
    EXPECT_NEAR(promoLift(7, MEDIUM.promoCurve), 9.5, 0.1);
    EXPECT_EQ(promoLift(9), 1);
    EXPECT_EQ(videoReach({}), 0.25);
    EXPECT_DOUBLE_EQ(videoReach(1), 0.1);
    EXPECT_DOUBLE_EQ(videoReach(40), 1.2);
    EXPECT_DOUBLE_EQ(videoPopularity(12), 0.1);
}

TEST(Audience, AWeekWithoutMusicLosesFans) {
    using namespace listeners::audience;
    ListenerBase listeners{.fans = 1000, .casual = 0};
    Even even;
    auto week = step(listeners, {}, {.popularity = 10, .quietWeeks = 12}, EASY, even);
    EXPECT_EQ(even.draws, 0);
    EXPECT_TRUE(week.items.empty());
    ASSERT_EQ(week.events.size(), 1u);
    EXPECT_EQ(week.events[0].kind, AudienceEvent::DRIFT);
    EXPECT_NEAR(listeners.casual, 62'000 * 1.25 * 0.12, 1e-6);
    EXPECT_NEAR(listeners.fans, 1000 - 1000 * 0.004 * 1.5 * 0.9, 1e-9);
    EXPECT_NEAR(listeners.loyalty, 0.39, 1e-12);
}

TEST(Audience, FollowersCarryTheFirstWeeksOfAnUnknownSong) {
    using namespace listeners::audience;
    std::vector<StreamItem> items(1);
    Even even;
    ListenerBase listeners{.fans = 10};
    auto week = step(listeners, items, {.popularity = 50, .social = 100'000'000}, LEGEND, even);
    EXPECT_GT(week.items[0].streams, 500'000);
    items[0].age = 2;
    listeners = {.fans = 10};
    EXPECT_LT(step(listeners, items, {.popularity = 50, .social = 100'000'000}, LEGEND, even).items[0].streams,
              50'000);
}

TEST(Audience, AnArtistHasACeilingOnHarderLevels) {
    using namespace listeners::audience;
    std::vector<StreamItem> items(10);
    for (int i = 0; i < 10; i++) items[i] = {.key = {Kind::SONG, i}, .age = i, .appeal = {3, 10, 10}, .promo = 7};
    auto total = [&](double popularity) {
        ListenerBase listeners{.fans = 50'000'000, .casual = 50'000'000};
        Even even;
        int64_t sum = 0, hit = 0;
        for (const ItemWeek& item : step(listeners, items, {.popularity = popularity}, MEDIUM, even).items) {
            sum += item.streams;
            hit = std::max(hit, item.streams);
        }
        return sum - hit;
    };
    EXPECT_LE(total(100), 120'000'000);
    EXPECT_LE(total(20), 24'000'000);
}

TEST(Audience, EvenAStarsSongsWearOut) {
    using namespace listeners::audience;
    auto streams = [&](double quality, int age) {
        StreamItem song{.age = age, .appeal = {1, quality, 5}};
        ListenerBase listeners{.fans = 190'000'000, .casual = 3'000'000};
        Even even;
        return double(step(listeners, {&song, 1}, {.popularity = 100}, MEDIUM, even).items[0].streams);
    };
    EXPECT_NEAR(streams(10, 0), 30'000'000, 10'000);
    EXPECT_NEAR(streams(10, 6), streams(10, 0) * 12 / 18, 1'000'000);
}

TEST(Audience, GuestsBringListenersWithinReason) {
    using namespace listeners::audience;
    StreamItem song{.appeal = {1, 10, 5}};
    ListenerBase own{.fans = 1000, .casual = 1e12}; // many songs with guests came out at once
    Even even;
    step(own, {&song, 1}, {.popularity = 50}, MEDIUM, even);
    EXPECT_DOUBLE_EQ(own.casual, 1.75 * reachTarget(50, 0) * MEDIUM.reach);
}

TEST(Audience, NobodyHasMoreFansThanThereAre) {
    using namespace listeners::audience;
    std::vector<StreamItem> hits(20);
    for (int i = 0; i < 20; i++) hits[i] = {.key = {Kind::SONG, i}, .age = i, .appeal = {3, 10, 10}, .promo = 7};
    ListenerBase listeners{.fans = 99'000'000, .casual = 50'000'000};
    Even even;
    for (int week = 0; week < 480; week++) step(listeners, hits, {.popularity = 100}, EASY, even);
    EXPECT_GT(listeners.fans, 150'000'000);
    EXPECT_LE(listeners.fans, 200'000'000);
}

TEST(Audience, APlaylistRunsDownBeforeANewOneComes) {
    using namespace listeners::audience;
    std::vector<StreamItem> items(1);
    items[0].playlistWeeks = 3;
    items[0].playlistMult = 2;
    items[0].heat = 0.03;
    Even lucky(0.0001); // would be placed at once
    ListenerBase listeners{.fans = 1000};
    auto week = step(listeners, items, {.popularity = 10}, MEDIUM, lucky).items[0];
    EXPECT_EQ(week.playlistWeeks, 2);
    EXPECT_EQ(week.playlistMult, 2);
    items[0].playlistWeeks = 1;
    week = step(listeners, items, {.popularity = 10}, MEDIUM, lucky).items[0];
    EXPECT_EQ(week.playlistWeeks, 4);
    EXPECT_NEAR(week.playlistMult, 1.4, 0.001);
    EXPECT_NEAR(week.heat, 1.5, 0.001); // the old heat is gone, a new one began
}

TEST(ChartCatalog, CurvesAndStrengths) {
    using namespace scene::catalog;
    const std::pair<int, double> songs[] = {{0, 1},      {1, 0.946},  {2, 0.868},  {3, 0.678},
                                            {4, 0.536},  {5, 0.432},  {8, 0.253},  {12, 0.155},
                                            {20, 0.089}, {30, 0.061}, {39, 0.049}, {40, 0}};
    for (auto [age, value] : songs) EXPECT_NEAR(songCurve(age), value, 0.0005) << age;
    EXPECT_EQ(albumCurve(0), 1);
    EXPECT_EQ(albumCurve(1), 0.42);
    EXPECT_EQ(albumCurve(26), 0.07);
    EXPECT_EQ(albumCurve(100), 0);
    EXPECT_EQ(songStrength(0), 2'500'000);
    EXPECT_EQ(songStrength(500), 12'396'309);
    EXPECT_EQ(songStrength(1000), 17'500'000);
    EXPECT_EQ(albumStrength(0), 3'000);
    EXPECT_EQ(albumStrength(500), 118'456);
    EXPECT_EQ(albumStrength(1000), 178'000);
    EXPECT_EQ(albumBlockbuster(499, 0.99), 1);
    EXPECT_NEAR(albumBlockbuster(1000, 0.95), 2.5, 1e-9);
}

TEST(Genres, EveryStyleHasAChart) {
    using namespace genres;
    EXPECT_EQ(chartGenre("Shoegaze"), "Rock");
    EXPECT_EQ(chartGenre("Jazz"), "Jazz");
    EXPECT_EQ(chartGenre("Drill"), "Hip-Hop");
    EXPECT_EQ(chartGenre(""), "Hip-Hop");
}

TEST(Era, FollowsHistory) {
    using namespace era::model;
    EXPECT_TRUE(isAnalog(2000));
    EXPECT_FALSE(isAnalog(2001));
    EXPECT_FALSE(hasTv(1980));
    EXPECT_TRUE(hasTv(1981));
    const Shares seventies{0.0099, 0.2851, 0.4010, 0.1327, 0.0287, 0.1426};
    Shares target = targetShares(1970);
    for (int g = 0; g < 6; g++) EXPECT_NEAR(target[g], seventies[g], 0.00005) << g;
    EXPECT_EQ(targetShares(1960), target);
    EXPECT_EQ(targetShares(2030), targetShares(2025));

    const double factors[] = {0.2, 1.038, 1.236, 1.093, 0.533, 1.839};
    for (int g = 0; g < 6; g++) EXPECT_NEAR(genreFactor(genres::LIST[g], target[g]), factors[g], 0.0005) << g;
    EXPECT_EQ(genreFactor("Jazz", 0.025), 1);
    EXPECT_EQ(genreFactor("Jazz", targetShares(2025)[5]), 1);
    EXPECT_EQ(genreFactor("Polka", 0.5), 1);

    EXPECT_EQ(formatShare(1982.98)[2], 0);
    EXPECT_NEAR(formatShare(1983)[2], 0.02, 1e-12);
    EXPECT_EQ(formatsOf(1982), (std::vector<std::string_view>{"vinyl", "cassette"}));
    EXPECT_EQ(formatsOf(2008), (std::vector<std::string_view>{"vinyl", "cd"}));
    EXPECT_EQ(formatsOf(2013).size(), 3u);
    EXPECT_DOUBLE_EQ(physicalIndex(1999.5), 0.975);
    EXPECT_DOUBLE_EQ(physicalIndex(2001), 0.9);
}

TEST(Era, TheMarketMovesSlowlyTowardsHistory) {
    using namespace era::model;
    Even even;
    Shares start = targetShares(1970), now = start;
    StepInputs boom;
    boom.pulls[5] = 1.5;
    for (int week = 0; week < 48; week++) now = step(now, 1970, boom, even);
    EXPECT_EQ(even.draws, 48 * 18);
    EXPECT_GT(now[5], start[5] * 1.25);
    EXPECT_NEAR(std::accumulate(now.begin(), now.end(), 0.0), 1, 1e-12);
    for (int week = 0; week < 480; week++) now = step(now, 2020, {}, even);
    EXPECT_NEAR(now[0], targetShares(2020)[0], 0.001);
}

TEST(Era, ThePastReleasesWhatThePastHeard) {
    using namespace era::model;
    PerGenre<int> counts{70, 10, 10, 5, 5, 0};
    Shares shares = targetShares(1990);
    auto weights = releaseWeights(shares, counts, 1990);
    EXPECT_EQ(weights[0], 0.4);
    EXPECT_GT(weights[2], 1.8);
    EXPECT_EQ(weights[5], 1);
    EXPECT_EQ(releaseWeights(shares, counts, 2015), (PerGenre<double>{1, 1, 1, 1, 1, 1}));
    EXPECT_EQ(releaseWeights(shares, {}, 1990), (PerGenre<double>{1, 1, 1, 1, 1, 1}));
    EXPECT_NEAR(releaseWeights(shares, counts, 2005)[0], 0.6, 1e-12);
}

TEST(Era, BoomsAndSlumps) {
    using namespace era::dynamics;
    GenreMove boom{.genre = "Jazz", .strength = 0.5, .startAbs = 100, .length = 20, .cause = 99}, slump = boom;
    slump.boom = false;
    EXPECT_EQ(multiplier(boom, 99), 1);
    EXPECT_EQ(multiplier(boom, 100), 1);
    EXPECT_GT(multiplier(boom, 107), 1.5);
    EXPECT_EQ(multiplier(boom, 121), 1);
    EXPECT_LT(multiplier(slump, 107), 0.8);
    EXPECT_FALSE(finished(boom, 120));
    EXPECT_TRUE(finished(boom, 121));
    EXPECT_EQ(cause(boom), "a viral dance challenge");
    boom.startAbs = 1975 * 48;
    EXPECT_EQ(cause(boom), "a nostalgia revival") << "nothing is viral yet";
    boom.startAbs = 100;

    StyleWave wave{.genre = "Jazz", .heat = 3};
    EXPECT_EQ(pulls({}, 100, {&wave, 1})[5], 1.25);

    Even none(0);
    GenreMove two[] = {boom, slump};
    EXPECT_FALSE(maybeStart(two, {}, none, 5));
    EXPECT_EQ(none.draws, 0);
    auto started = maybeStart({}, era::model::targetShares(1970), none, 5);
    ASSERT_TRUE(started);
    EXPECT_EQ(none.draws, 6);
    EXPECT_EQ(started->genre, "Hip-Hop");
    EXPECT_EQ(started->length, 14);
    GenreMove first{.genre = "Hip-Hop"};
    EXPECT_EQ(maybeStart({&first, 1}, {}, none, 5)->genre, "Pop");
}

TEST(Era, ActsHaveTheirYears) {
    using namespace era::artists;
    EXPECT_EQ(window("Nobody At All", 5).debut, 2008);
    EXPECT_EQ(window("Nobody At All", 5).retire, 2100);
    auto debut = artist_catalog::catalog::debuts()[0];
    EXPECT_EQ(window(debut.name).debut, debut.debut);
    EXPECT_EQ(window(debut.name).retire, debut.retire);
    for (int64_t id = 1; id < 100; id++) {
        EXPECT_GE(lastYear(2000, id, 1990), 2015);
        EXPECT_LE(lastYear(2000, id, 1990), 2044);
        EXPECT_GE(lastYear(1950, id, 2024), 2024); // stays for a while
    }
    const auto& past = artist_catalog::catalog::past()[0];
    EXPECT_EQ(window(past.name).retire, past.retire);
}

TEST(Popularity, FameFollowsTheAudience) {
    using namespace popularity::model;
    const std::pair<double, double> targets[] = {{500, 0},   {1e3, 0},   {1e6, 50},
                                                 {1e9, 100}, {5e9, 100}, {685e6, 97.26}};
    for (auto [people, fame] : targets) EXPECT_NEAR(fameTarget(people), fame, 0.005) << people;
    const double others[] = {1e6, 1e6};
    EXPECT_EQ(audience(2e6, others), 2.5e6);
    double fame = 0;
    for (int week = 0; week < 4; week++) fame = fameStep(fame, 1e6);
    EXPECT_NEAR(fame, 23.9, 0.05);
}

TEST(Popularity, HeatComesAndGoes) {
    using namespace popularity::model;
    auto idle = [](double level) {
        double heat = 60;
        for (int week = 0; week < 3; week++) heat = heatStep(heat, {}, level).heat;
        return heat;
    };
    EXPECT_NEAR(idle(0.6), 30, 1e-9);
    EXPECT_NEAR(idle(0.1), 21.2, 0.05);

    Heat top = heatStep(10, {.released = 1, .momentum = 4, .chartBest = 1, .chartCount = 3}, 0.6);
    EXPECT_TRUE(top.parts.capped);
    EXPECT_NEAR(top.parts.release, 9.57, 0.01);
    EXPECT_NEAR(top.parts.streams, 15.32, 0.01);
    EXPECT_NEAR(top.parts.chart, 20.11, 0.01);
    EXPECT_NEAR(top.heat, 49.37, 0.01);

    EXPECT_EQ(heatStep(0, {.oldGain = 100}, 1).heat, 45);
    EXPECT_NEAR(
        heatStep(99, {.released = 2, .momentum = 8, .chartBest = 1, .chartCount = 5, .oldGain = 30}, 1).heat, 90.79,
        0.01);
}

TEST(Popularity, ReputationAndTheWhole) {
    using namespace popularity::model;
    EXPECT_EQ(repTarget(3.6, 10, 20), 100);
    EXPECT_EQ(repTarget(1.8, 0, 0), 30);
    EXPECT_EQ(repTarget(3.6, 0, 0, 0), 15);
    EXPECT_EQ(repTarget(3.6, 0, 0, 100), 60);
    double rep = 0;
    for (int week = 0; week < 10; week++) rep = repStep(rep, 100);
    EXPECT_NEAR(rep, 33.5, 0.05);
    const double careers[][3] = {{40, 50, 20}, {8, 10, 3}, {1, 0, 5}};
    for (auto [popularity, fame, reputation] : careers)
        EXPECT_NEAR(composite(fame, heatFor(popularity, fame, reputation), reputation), popularity, 1e-9);
    EXPECT_EQ(heatFor(90, 0, 0), 100);
    EXPECT_EQ(heatFor(8, 10, 30), 0);
    EXPECT_EQ(composite(100, 100, 100), 100);
}

TEST(Certifications, RiseAtTheThresholds) {
    using namespace certifications::model;
    struct Case {
        const Scale& scale;
        int current;
        int64_t quantity;
        int level;
        std::string_view notice;
    };
    const Case cases[] = {
        {SINGLE, 0, 74'999'999, 0, ""},
        {SINGLE, 0, 75'000'000, 1, "GOLD: It's On"},
        {SINGLE, 1, 149'999'999, 0, ""},
        {SINGLE, 1, 150'000'000, 2, "1x PLATINUM: It's On"},
        {SINGLE, 0, 160'000'000, 2, "1x PLATINUM: It's On"},
        {SINGLE, 2, 292'500'000, 0, ""},
        {SINGLE, 2, 292'500'001, 3, "2x PLATINUM: It's On"},
        {SINGLE, 2, 300'000'000, 3, "2x PLATINUM: It's On"},
        {SINGLE, 9, 1'500'000'000, 11, "DIAMOND: It's On"},
        {ALBUM, 0, 499'999, 0, ""},
        {ALBUM, 1, 1'000'000, 2, "1x PLATINUM: It's On"},
        {ALBUM, 0, 1'950'001, 3, "2x PLATINUM: It's On"},
        {ALBUM, 0, 3'200'000, 4, "3x PLATINUM: It's On"},
        {ALBUM, 9, 9'960'000, 11, "10x PLATINUM: It's On"},
        {ALBUM, 11, 10'000'000, 0, ""},
    };
    for (const Case& c : cases) {
        Award award = certify(c.scale, c.current, c.quantity, "It's On");
        EXPECT_EQ(award.level, c.level) << c.quantity;
        EXPECT_EQ(award.notice, c.notice) << c.quantity;
    }
}

TEST(ArtistProfile, IsTheSameEveryTime) {
    using namespace artist::profile_data;
    EXPECT_EQ(nameHash("abc"), 18290);
    EXPECT_EQ(nameHash(""), 0);
    auto first = generate({.name = "abc"});
    EXPECT_EQ(first.city, CITIES[4]);
    EXPECT_EQ(first.label, LABELS[13]);
    EXPECT_EQ(first.tag, TAGS[0]);
    EXPECT_EQ(first.bio, bio(first, 3));
    auto second = generate({.name = "abc", .id = 1, .who = 1});
    EXPECT_EQ(second.city, CITIES[4]);
    EXPECT_EQ(second.label, LABELS[15]);
    EXPECT_EQ(second.tag, TAGS[7]);
    EXPECT_EQ(second.bio, bio(second, 1));
    EXPECT_EQ(generate({}).city, CITIES[29]);
    EXPECT_EQ(generate({}).name, "The artist");
}

TEST(ArtistCatalog, PricesAskForFame) {
    using artist_catalog::model::priceBracket;
    const std::pair<int64_t, int> prices[] = {{500'000, 2}, {499'999, 3}, {328'000, 3},
                                              {5'000, 12},  {4'999, 13},  {-1, 13}};
    for (auto [price, tier] : prices) EXPECT_EQ(priceBracket(price), tier) << price;
}
