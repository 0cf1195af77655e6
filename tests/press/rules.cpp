// The browser's and the papers' rules, case by case.
#include "phone/goggle/model.h"
#include "phone/goggle/webdata.h"
#include "phone/news/sites.h"
#include "phone/news/texts.h"
#include "phone/reputation/store.h"

#include <gtest/gtest.h>

#include <set>

using namespace game;
using namespace game::goggle;
namespace sites = news::sites;

static std::vector<reputation::model::Story> stories(const char* kind, int abs, size_t count = 1) {
    return {count, {kind, abs}};
}

TEST(Press, AReputationFollowsItsStories) {
    constexpr int NOW = 1000;
    struct {
        std::vector<reputation::model::Story> stories;
        int open;
        std::optional<int> pr;
        int score;
    } cases[] = {{{}, 0, {}, 0},
                 {stories("chart", NOW), 0, {}, 16},
                 {stories("scandal", NOW), 0, {}, -31},
                 {stories("scandal", NOW), 0, NOW + 1, -16},
                 {stories("scandal", NOW), 0, NOW, -31}, // the team has left
                 {{}, 1, {}, -38},
                 {{}, 1, NOW + 5, -20},
                 {stories("beef", NOW - 48), 0, {}, -2},
                 {stories("scandal", NOW - 100), 0, {}, 0},
                 {stories("scandal", NOW - 32), 0, {}, -8},
                 {stories("tour", NOW), 0, {}, 0},
                 {stories("chart", NOW, 300), 0, {}, 100},
                 {stories("scandal", NOW, 300), 5, {}, -100}};
    for (const auto& each : cases)
        EXPECT_EQ(reputation::model::reputation(each.stories, NOW, each.open, each.pr), each.score)
            << &each - cases;
    EXPECT_DOUBLE_EQ(reputation::model::offerFactor(-100), 0.7);
    EXPECT_DOUBLE_EQ(reputation::model::buzzShift(100), 0.05);
    EXPECT_TRUE(reputation::model::moralsAllowed(-40));
    EXPECT_FALSE(reputation::model::moralsAllowed(-41));
}

TEST(Press, PricesOfPrTeamsAndAds) {
    struct {
        double popularity, prices;
        int64_t cost;
    } teams[] = {{0, 1, 3'000},      {10, 1, 5'500},  {50, 1, 65'500}, {100, 1, 253'000},
                 {50, 1.25, 81'900}, {0, 0.9, 2'700}, {50, 2, 131'000}};
    for (const auto& team : teams) EXPECT_EQ(reputation::model::prCost(team.popularity, team.prices), team.cost);
    EXPECT_EQ(model::adCost(1, 2, 0.9), 1'800);
    EXPECT_EQ(model::adCost(2, 4, 1.5), 30'000);
    EXPECT_EQ(model::adCost(3, 8, 1), 200'000);
    EXPECT_EQ(model::adCost(4, 8, 1), 0);
    struct {
        int tier;
        double luck;
        int64_t impressions, clicks;
    } weeks[] = {{2, 0.5, 160'000, 5'600}, {3, 0, 416'000, 8'320}, {1, 1, 48'000, 2'400}};
    for (const auto& week : weeks) {
        EXPECT_EQ(model::adNumbers(week.tier, week.luck).impressions, week.impressions);
        EXPECT_EQ(model::adNumbers(week.tier, week.luck).clicks, week.clicks);
    }
}

TEST(Press, InterestIsMeasuredAgainstTheMostSearched) {
    EXPECT_EQ(model::normalize(std::vector<double>{10, 40, 0}), (std::vector{25, 100, 0}));
    EXPECT_EQ(model::normalize(std::vector<double>{0}), std::vector{0});
    EXPECT_EQ(model::playerInterest(0, 0, 0, 0), 0);
    EXPECT_NEAR(model::playerInterest(50, 1'000'000'000, 0, 0), 131, 0.01);
    // Whoever is as famous and heard as much is searched for as much.
    EXPECT_DOUBLE_EQ(model::playerInterest(80, 5'000'000, 0, 0), model::artistInterest(800, 5'000'000));
}

TEST(Press, SuggestionsBeginWithWhatWasTyped) {
    std::vector<model::Suggestion> names{
        {"Kavo Tern", "", 5}, {"Akavo", "", 99}, {"Kavo", "", 50}, {"kavo", "", 1}, {"Other", "", 100}};
    std::string found;
    for (const auto& each : model::rank(" KAV", names)) found += each.text + ",";
    EXPECT_EQ(found, "Kavo,Kavo Tern,Akavo,");
    EXPECT_TRUE(model::rank(" ", names).empty());
    EXPECT_TRUE(model::holds("Żółw w Łodzi", "żÓŁw"));
    EXPECT_TRUE(model::holds("100% Don't", "1_0%d"));
    EXPECT_FALSE(model::holds("Plain", "n_a"));
    for (auto [count, name] : std::initializer_list<std::pair<int, const char*>>{
             {0, ""}, {1, "Gold"}, {2, "Platinum"}, {3, "2x Platinum"}, {10, "9x Platinum"}, {11, "Diamond"}})
        EXPECT_EQ(model::certName(count), name);
}

TEST(Press, EachPaperHasItsNews) {
    for (auto [kind, paper] :
         std::initializer_list<std::pair<const char*, const char*>>{{"world", "Billbored"},
                                                                    {"collab", "Pitchfolk"},
                                                                    {"rival", "TMZee"},
                                                                    {"health", "People's Weekly"},
                                                                    {"money", "Forbz"},
                                                                    {"video", "Rolling Rock"}})
        EXPECT_EQ(sites::forKind(kind).name, paper) << kind;
    for (auto [typed, key] :
         std::initializer_list<std::pair<const char*, const char*>>{{"Rolling", "rollingrock"},
                                                                    {"roll", ""},
                                                                    {"peoples weekly", "peoples"},
                                                                    {"TMZEE", "tmzee"},
                                                                    {"forbz.glow", "forbz"},
                                                                    {"?!", ""}}) {
        const sites::NewsSite* found = sites::find(typed);
        EXPECT_EQ(found ? found->key : "", key) << typed;
    }
    EXPECT_EQ(sites::section(*sites::get("billbored"), "VIDEO").kinds,
              (std::vector<std::string_view>{"award", "chart", "world"}));
}

TEST(Press, AnArticleReadsTheSameAtEveryVisit) {
    sites::Article one = sites::article({1, 2024, 3, "release", "Hello, World!  New"});
    ASSERT_EQ(one.paragraphs.size(), 5u);
    EXPECT_EQ(one.paragraphs[0], "Hello, World!  New.");
    EXPECT_TRUE(one.paragraphs[3].starts_with('"') && one.paragraphs[3].ends_with('.'));
    EXPECT_EQ(one.slug, "hello-world-new");
    EXPECT_EQ(sites::article({1, 2024, 9, "release", "Hello, World!  New"}).paragraphs, one.paragraphs);
    EXPECT_NE(sites::article({2, 0, 0, "release", ""}).paragraphs[1], one.paragraphs[1]);
    EXPECT_EQ(sites::article({7, 0, 0, "beef", "It's over!"}).paragraphs[0], "It's over!");
    EXPECT_EQ(sites::article({7, 0, 0, "beef", ""}).writer, "TMZee Staff");
    EXPECT_EQ(sites::article({7, 0, 0, "release", "Crisps want Wade"}, {"Wade", "", 1}).paragraphs,
              sites::article({7, 0, 0, "goal", "Crisps want Wade"}, {"Wade", "", 1}).paragraphs)
        << "a contract is no record";
}

TEST(Press, AnArticleNamesNobodyItDoesNotKnow) {
    for (const news::texts::Kind& kind : news::texts::KINDS) {
        bool named = false;
        for (int number = 1; number < 40; number++) {
            for (const sites::Subject& subject :
                 {sites::Subject{"", "", number}, {"Wade", "", number}, {"Wade", "Night Bus", number}})
                for (const std::string& text :
                     sites::article({number, 0, 0, std::string(kind.name), ""}, subject).paragraphs) {
                    EXPECT_EQ(text.find('#'), std::string::npos) << text;
                    EXPECT_EQ(text.find("\"Wade"), std::string::npos) << text;
                    named |= text.find("Wade") != std::string::npos || text.find("Night Bus") != std::string::npos;
                }
        }
        for (const char* often : {"chart", "release", "world", "trend", "goal", "wedding", "birth", "death"})
            if (kind.name == often) {
                EXPECT_TRUE(named) << kind.name;
            }
    }
}

TEST(Press, PapersRepeatThemselvesLate) {
    std::set<std::string> said;
    for (int number = 1; number <= 8; number++)
        for (const std::string& text :
             sites::article({number, 0, 0, "release", ""}, {"Wade", "Night Bus", number}).paragraphs)
            if (text != ".") {
                EXPECT_TRUE(said.insert(text).second) << text;
            }
}

TEST(Press, HeadlinesMentionWholeNames) {
    EXPECT_TRUE(reputation::model::mentions("New on top: ED and \"Rain\"", "Ed"));
    EXPECT_FALSE(reputation::model::mentions("Edna and Fred got married", "Ed"));
    EXPECT_FALSE(reputation::model::mentions("Somebody", ""));
}

// Nothing stands there twice, and each kind of news has as many lines as its place needs.
TEST(Press, ThePapersHaveEnoughToSay) {
    std::set<std::string_view> said;
    size_t lines = 0;
    for (const news::texts::Kind& kind : news::texts::KINDS) {
        size_t least = kind.name == "birth" || kind.name == "death" ? 2 : 3, quotes = 0; // once in a life
        for (const auto& group : kind.groups) {
            size_t count = 0;
            for (const char* text : group)
                if (text) count++, lines++, said.insert(text);
            EXPECT_GE(count, least) << kind.name;
        }
        for (const auto& quote : kind.quotes)
            if (quote.text) quotes++, lines++, said.insert(quote.text);
        EXPECT_GE(quotes, least) << kind.name;
    }
    EXPECT_EQ(said.size(), lines);
}

TEST(Press, ScoresOfAlbums) {
    EXPECT_EQ(webdata::hash(""), 7);
    EXPECT_EQ(webdata::hash("abc"), 304'891);
    double least = 10, most = 0;
    for (int seed = 0; seed < 2000; seed++) {
        least = std::min(least, webdata::albumScore(0, seed * 7919));
        most = std::max(most, webdata::albumScore(100, seed * 7919));
    }
    EXPECT_DOUBLE_EQ(least, 2.6);
    EXPECT_DOUBLE_EQ(most, 9.4);
}
