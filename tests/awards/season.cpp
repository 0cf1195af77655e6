// The award season: who competes, who wins, and what a night brings.
#include "lived.h"
#include "market.h"
#include "music/awards/catalog.h"
#include "music/awards/classic.h"
#include "music/awards/night.h"
#include "music/awards/store.h"
#include "music/awards/strings.h"
#include "music/superbowl/store.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace game;
using namespace game::awards;
using model::AwardEntry;
using model::Kind;

namespace {

constexpr int YEAR = 2030;

const Lived names([] {
    Lived::Needs needs;
    for (const catalog::Ceremony& ceremony : catalog::ceremonies()) needs.names.emplace_back(ceremony.name);
    return needs;
}());

const catalog::Ceremony& show(std::string_view key) { return *catalog::ceremony(key); }
const catalog::AwardCategory& category(std::string_view key, int id) {
    return *catalog::category(show(key).id, id);
}

// Seven artists with a pop song each, the later ones better.
struct Field {
    std::vector<AwardEntry> entries;
    model::AwardContext context{.who = 1, .year = YEAR};
    Field() {
        for (int i = 1; i <= 7; i++) add("n" + std::to_string(i), 0.1 * i);
    }
    AwardEntry& add(const std::string& artist, double craft) {
        AwardEntry& song = entries.emplace_back();
        song.npc = artist != model::PLAYER;
        song.artist = artist;
        song.artistName = song.title = artist;
        song.ref = int64_t(entries.size());
        song.genre = "Pop";
        song.releaseAbs = model::dates(show("gramophones"), YEAR).startAbs + 5;
        song.craft = craft;
        return song;
    }
    std::vector<std::string> nominees(int id) {
        std::vector<std::string> names;
        for (const auto& one : model::shortlist(show("gramophones"), category("gramophones", id), entries, context))
            names.push_back(one.artist);
        return names;
    }
};

using Names = std::vector<std::string>;

int64_t popularity(Market& career) { return career.db.value<int64_t>("SELECT popularity FROM data"); }

// A star on the eve of a week, with one great pop song and an album.
struct Star : Market {
    Star(int year, int weekOfYear) : Market(year) {
        career::boot::ensureAll(db, who);
        db.exec("UPDATE data SET week = ?, popularity = 50, cash = 5000000, weekpoints = 100", weekOfYear);
        song = release({.title = "007"});
        db.exec("UPDATE songs SET month = 20, lyrics = 10, flow = 10, prod = 10, voice = 10, quality = 10, views = "
                "900000000");
        db.exec("INSERT INTO chart_stat (who, kind, ref, peak, weeks) VALUES (1, 'songs', ?, 1, 40)", song);
    }
    void to(int weekOfYear) { store::weekly(db, who, time::calendar::absWeek(2029, weekOfYear)); }
    int64_t song;
};

} // namespace

TEST(Awards, EveryShowHasItsWeeks) {
    model::CeremonyDates dates = model::dates(show("gramophones"), 2030);
    EXPECT_EQ(dates.startAbs, 97381);
    EXPECT_EQ(dates.endAbs, 97428);
    EXPECT_EQ(dates.nominationAbs, 97436);
    EXPECT_EQ(dates.ceremonyAbs, 97446);
    EXPECT_FALSE(model::votingOpen(show("gramophones"), 2030, dates.endAbs));
    EXPECT_TRUE(model::votingOpen(show("gramophones"), 2030, dates.endAbs + 1));
    EXPECT_FALSE(model::votingOpen(show("gramophones"), 2030, dates.ceremonyAbs));
    EXPECT_FALSE(model::held(show("mvmas"), 1983));
    EXPECT_EQ(model::due(show("gramophones"), dates.nominationAbs)->phase, model::Phase::NOMINATIONS);
    EXPECT_EQ(model::due(show("gramophones"), dates.ceremonyAbs)->year, 2030);
    EXPECT_FALSE(model::due(show("gramophones"), dates.ceremonyAbs + 1));

    for (const catalog::Ceremony& ceremony : catalog::ceremonies())
        for (const catalog::AwardCategory& one : ceremony.categories) {
            catalog::Award award = catalog::fromAwardId(catalog::awardId(ceremony.id, one.id));
            EXPECT_EQ(award.ceremony, &ceremony);
            EXPECT_EQ(award.category, &one);
        }
    EXPECT_EQ(catalog::fromAwardId(3).ceremony, nullptr);
    EXPECT_EQ(catalog::fromAwardId(850).ceremony, nullptr);
    EXPECT_EQ(strings::category(category("pmas", 14), 2010), "Favourite Metal Artist");
    EXPECT_EQ(strings::category(category("chartbreaker", 4), 1990), "Most Played Song");
    EXPECT_EQ(strings::category(category("chartbreaker", 4), 2001), "Top Streaming Song");
}

TEST(Awards, OnlyWhatFitsACategoryCompetes) {
    Field field;
    EXPECT_EQ(field.nominees(11), (Names{"n7", "n6", "n5", "n4", "n3"})); // pop songs
    EXPECT_TRUE(field.nominees(12).empty());                              // rock songs
    EXPECT_TRUE(field.nominees(5).empty());                               // collaborations

    field.add("n9", 1).releaseAbs = model::dates(show("gramophones"), YEAR).startAbs - 1; // too old
    field.add("n7", 0.69);                                                                // one for each artist
    field.add(model::PLAYER, 0.65);
    EXPECT_EQ(field.nominees(11), (Names{"n7", "p", "n6", "n5", "n4"}));

    field.context.artistFirst = {{"n1", *field.entries[0].releaseAbs},
                                 {"n2", *field.entries[0].releaseAbs},
                                 {"n3", 90000},
                                 {model::PLAYER, *field.entries[0].releaseAbs}};
    EXPECT_EQ(field.nominees(4), (Names{"p", "n2", "n1"})); // new artists
}

TEST(Awards, AnArtistsYearIsStreamsSalesAndViews) {
    Field field;
    for (AwardEntry& song : field.entries) {
        song.craft = 0.5;
        field.context.artistFirst[song.artist] = *song.releaseAbs;
    }
    field.entries[0].streams = 100'000;
    field.entries[1].sales = 10'000;
    field.entries[2].views = 500'000;
    field.entries[3].streams = 25'000;
    for (const auto& one :
         model::shortlist(show("gramophones"), category("gramophones", 4), field.entries, field.context))
        EXPECT_DOUBLE_EQ(one.parts.audience, one.artist < "n4" ? 1 : one.artist == "n4" ? 0.5 : 0) << one.artist;
}

TEST(Awards, TheBestUsuallyWins) {
    Field field;
    auto list = model::shortlist(show("gramophones"), category("gramophones", 11), field.entries, field.context);
    std::vector<int> wins(list.size());
    constexpr int NIGHTS = 20'000;
    for (int i = 1; i <= NIGHTS; i++) wins[model::draw(list, 7 * i + 3)]++;
    for (size_t i = 0; i < list.size(); i++) EXPECT_NEAR(double(wins[i]) / NIGHTS, list[i].odds, 0.02);

    // Who has two trophies in hand has less chance of a third.
    for (auto& one : list) one.score = 0.5;
    model::odds(list, catalog::Vote::JURY, {{list[0].artist, 2}});
    EXPECT_NEAR(list[0].odds / list[1].odds, 0.3025, 1e-6);
}

TEST(Awards, ANightHappensOnceAndIsRemembered) {
    Star career(2029, 39);
    career.to(39);
    int64_t nominated = career.db.value<int64_t>("SELECT COUNT(*) FROM awards WHERE awardID BETWEEN 700 AND 799");
    ASSERT_GT(nominated, 0);
    EXPECT_EQ(popularity(career), 51);
    EXPECT_EQ(career.db.value<std::string>("SELECT message FROM noti ORDER BY id DESC LIMIT 1"),
              strings::NOMINATED_NOTE("The People's Music Awards", nominated));
    int abs = time::calendar::absWeek(2029, 39);
    EXPECT_EQ(store::pendingNominations(career.db, 1, abs)->ceremony, 7);
    career.to(39);
    EXPECT_EQ(career.db.value<int64_t>("SELECT COUNT(*) FROM awards WHERE awardID BETWEEN 700 AND 799"), nominated);
    EXPECT_EQ(store::tally(career.db, 1).nominations, 0);

    career.db.exec("UPDATE listener_base SET fans = 200000000"); // everybody knows the artist: nobody new can come
    for (int week : {43, 45}) career.to(week);
    EXPECT_EQ(career.db.value<int64_t>("SELECT fans FROM listener_base"), 200'000'000);
    EXPECT_EQ(store::pendingShow(career.db, 1, abs + 6)->ceremony, 7);
    auto night = store::edition(career.db, 1, 2029, 7);
    ASSERT_TRUE(night && night->decided());
    EXPECT_TRUE(night->categories.front().mine);
    for (const store::EditionCategory& held : night->categories) {
        double odds = 0;
        for (const auto& one : held.nominees) odds += one.odds;
        EXPECT_NEAR(odds, 1, 1e-9);
        EXPECT_EQ(std::ranges::count_if(held.nominees, &model::Nominee::won), 1);
    }
    store::AwardTally tally = store::tally(career.db, 1);
    ASSERT_GT(tally.wins, 0);
    EXPECT_EQ(tally.nominations, nominated);
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM awards WHERE win = 1"), tally.wins);
    EXPECT_EQ(store::trophies(career.db, 1).front().items.size(), size_t(tally.wins));
    EXPECT_GE(popularity(career), 55);
    EXPECT_EQ(career.db.value<std::string>("SELECT what FROM awards WHERE what LIKE '00%' LIMIT 1"), "007");

    store::markShown(career.db, 1, 2029, 7);
    EXPECT_FALSE(store::pendingShow(career.db, 1, abs + 6));
}

TEST(Awards, ATieHasOneWinnerInTheNewsAndTheResults) {
    Star career(2029, 45);
    career.db.exec("INSERT INTO award_ceremony (who, year, ceremony, state) VALUES (1, 2029, 7, 'nominated')");
    int rank = 1;
    for (const catalog::AwardCategory& category : catalog::ceremony(7)->categories) {
        if (rank > 4) break;
        bool first = rank++ % 2;
        career.db.exec(
            "INSERT INTO award_nominee (who, year, ceremony, category, rank, kind, ref, npc, artist, name, "
            "title, score, odds, won) VALUES (1, 2029, 7, ?, 1, 'artist', 1, 1, ?, ?, '', 1, 1, 0)",
            category.id, first ? "n1" : "n2", first ? "Zora Quist" : "Abe Lund");
    }
    ASSERT_TRUE(store::decide(career.db, 1, *catalog::ceremony(7), 2029, time::calendar::absWeek(2029, 45)));
    auto others = night::results(*store::edition(career.db, 1, 2029, 7)).others;
    ASSERT_EQ(others.size(), 2u);
    EXPECT_EQ(others[0].wins, others[1].wins);
    auto news =
        career.db.value<std::string>("SELECT headline FROM news WHERE kind = 'award' ORDER BY id DESC LIMIT 1");
    EXPECT_NE(news.find(others[0].name), std::string::npos) << news;
}

TEST(Awards, AlbumsVideosAndToursCompeteByWhatTheyWere) {
    Star career(2029, 30);
    career.db.exec(
        "INSERT INTO videos (who, id, title, feat1, released, year, week, views, dir) VALUES (1, ?, 'Other "
        "title', '-', 1, 2029, 20, 5000, 1)",
        career.song);
    career.db.exec("INSERT INTO video_meta (who, id, quality) VALUES (1, ?, 100)", career.song);
    career.db.exec("INSERT INTO tours (who, id, name, tickets, year) VALUES (1, 5, 'On The Road', 3, 2029)");
    career.db.exec("INSERT INTO tour_state (who, tourId, sold) VALUES (1, 5, 77000)");
    auto entry = [&](std::string_view key, Kind kind) {
        auto season = store::entries(career.db, 1, show(key), 2029);
        return *std::ranges::find_if(season.entries,
                                     [&](const AwardEntry& one) { return !one.npc && one.kind == kind; });
    };
    AwardEntry video = entry("pmas", Kind::VIDEO);
    EXPECT_EQ(video.genre, "Pop"); // its song's, whatever the video is called
    EXPECT_EQ(video.peak, 1);
    EXPECT_NEAR(video.craft, 1, 1e-9);
    EXPECT_GE(video.concept_.value(), 0.5);
    EXPECT_EQ(entry("pmas", Kind::TOUR).tickets, 77000);

    career.db.exec(
        "INSERT INTO albums (who, id, name, type, released, month, year) VALUES (1, 9, 'Singles', 1, 1, 21, 2029)");
    career.db.exec("UPDATE songs SET album2 = 9"); // a single that was added
    EXPECT_NEAR(entry("pmas", Kind::ALBUM).craft, 1, 1e-9);

    career.db.exec("UPDATE data SET ig_followers = 5000000, tw_followers = 0, subs = 0");
    EXPECT_EQ(entry("pmas", Kind::SOCIAL).followers, 5'000'000);
}

TEST(Awards, VotersCanBeCourtedOnceAndForMoney) {
    Star career(2029, 44);
    int abs = time::calendar::absWeek(2029, 44);
    auto options = store::campaignOptions(career.db, 1, show("gramophones"), 2030, abs).options;
    ASSERT_EQ(options.size(), 3u);
    career.db.exec("UPDATE data SET cash = ?, weekpoints = 20", options[1].cost - 1);
    EXPECT_EQ(store::bookCampaign(career.db, 1, 1, 2030, 2, abs).lack, Outcome::Lack::CASH);
    career.db.exec("UPDATE data SET cash = ?, weekpoints = 19", options[1].cost);
    EXPECT_EQ(store::bookCampaign(career.db, 1, 1, 2030, 2, abs).lack, Outcome::Lack::ENERGY);
    career.db.exec("UPDATE data SET weekpoints = 20");
    EXPECT_TRUE(store::bookCampaign(career.db, 1, 1, 2030, 2, abs));
    EXPECT_EQ(career.db.value<int>("SELECT cash + weekpoints FROM data"), 0);
    EXPECT_EQ(store::campaign(career.db, 1, show("gramophones"), 2030), 2);
    EXPECT_FALSE(store::bookCampaign(career.db, 1, 1, 2030, 1, abs));
    EXPECT_FALSE(store::bookCampaign(career.db, 1, 7, 2029, 1, abs)); // the fans can't be courted

    // What was spent in the autumn counts for the winter's shows alone.
    career.db.exec("INSERT INTO campaign (who, year, level) VALUES (1, 2029, 1)");
    EXPECT_EQ(store::campaign(career.db, 1, show("crown"), 2030), 1);
    EXPECT_EQ(store::campaign(career.db, 1, show("country"), 2030), 0);
}

TEST(Halftime, AStarHeadlinesAndIsPaidOnce) {
    Market career(2029);
    career::boot::ensureAll(career.db, career.who);
    career.db.exec("UPDATE data SET week = 4, popularity = 98, cash = 0");
    WeekState state = career.state();
    state.fameTier = 6;
    WeekTotals totals{.db = &career.db, .who = career.who};
    superbowl::store::announce(career.db, 1, state);
    auto show = superbowl::store::show(career.db, 1);
    ASSERT_TRUE(show && show->mine());
    EXPECT_EQ(show->payday, 280'000);
    EXPECT_EQ(show->viewers, 121);
    EXPECT_FALSE(show->cashDone);

    career.db.exec("UPDATE data SET week = 5");
    EXPECT_EQ(superbowl::store::trends(career.db, 1).size(), 6u);
    career.db.exec("UPDATE listener_base SET fans = 200000000");
    state.fameTier = 13; // who is forgotten by then plays all the same
    for (int times = 0; times < 2; times++) superbowl::store::settle(career.db, 1, state, totals);
    EXPECT_EQ(career.db.value<int>("SELECT cash FROM data"), 280'000);
    EXPECT_EQ(popularity(career), 100);
    EXPECT_EQ(career.db.value<int64_t>("SELECT fans FROM listener_base"), 200'000'000);

    auto headliner = [&] {
        superbowl::store::announce(career.db, 1, state);
        return career.db.value<int>("SELECT headliner FROM superbowl_year WHERE year = ?", state.year);
    };
    int strongest = career.db.value<int>("SELECT id FROM npc_artist ORDER BY power DESC, id");
    for (state.year = 2030; state.year < 2032; state.year++) EXPECT_EQ(headliner(), strongest);
    state.fameTier = 1;
    EXPECT_EQ(headliner(), 0);
    state.year++;
    EXPECT_EQ(headliner(), 0) << "a star can play it every year";

    career.db.exec("UPDATE data SET year = ?, cash = 0", state.year);
    state.jail = 1;
    superbowl::store::settle(career.db, 1, state, totals);
    EXPECT_GT(headliner(), 0) << "somebody steps in for a prisoner";
    EXPECT_EQ(career.db.value<int>("SELECT cash FROM data"), 0);
}

// They are held only while the ceremonies are off.
TEST(ClassicAwards, CompareTheYearWithTheirBars) {
    Market career(2029);
    career::boot::ensureAll(career.db, career.who);
    for (const classic::Verdict& verdict : classic::judge(career.db, 1)) EXPECT_FALSE(verdict.nominated);
    career.release({.title = "Loved"});
    career.db.exec("UPDATE songs SET year = 2028, views2 = 99000000000");
    std::vector<classic::Verdict> verdicts = classic::judge(career.db, 1);
    EXPECT_TRUE(verdicts[5].won);
    EXPECT_EQ(verdicts[5].work, "Loved");
    EXPECT_FALSE(verdicts[7].nominated); // nobody sang along

    career.db.exec("UPDATE data SET popularity = 95, cash = 0, weekpoints = 0");
    classic::nominate(career.db, 1, verdicts[5]);
    classic::win(career.db, 1, verdicts[5]);
    EXPECT_EQ(popularity(career), 100);
    EXPECT_EQ(career.db.value<int>("SELECT cash + weekpoints FROM data"), 5005);
    EXPECT_EQ(store::trophies(career.db, 1).at(0).items.at(0).title, "Loved");
}
