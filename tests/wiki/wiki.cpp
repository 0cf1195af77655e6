// The encyclopedia: the player's article, and the artists whom the player looks up, invents and describes.
#include "career_player.h"
#include "engine/base/utf8.h"
#include "lived.h"
#include "music/artist/newcomers.h"
#include "music/artist/store.h"
#include "music/era/store.h"
#include "phone/wiki/article.h"

using namespace game;
namespace article = wiki::article;
namespace script = engine::script;

static const Lived lived({.rows = "INSERT INTO artist_origin (who, artist, kind, year, week) "
                                  "VALUES (1, 40, 'player', 2010, 1)"});

TEST(Encyclopedia, WritesAboutThePlayer) {
    article::Facts facts{.me = {.name = "Nova", .fullName = "Ada Lund", .birth = 1980, .year = 2012}};
    EXPECT_EQ(article::lead(facts),
              "Ada Lund, known professionally as Nova, is an upcoming musician who has not released a song yet.");
    facts.own = "Lund Records";
    EXPECT_EQ(article::lead(facts), "Ada Lund, known professionally as Nova, founded the label Lund Records.");
    facts.own = "";
    facts.died = 2012;
    EXPECT_EQ(article::lead(facts),
              "Ada Lund, known professionally as Nova, was a musician who never released a song.");
    EXPECT_EQ(article::background(facts)[1].second, "1980 / 2012");
    EXPECT_EQ(article::background(facts)[4].second, "N/A");
    facts.me.fullName = "Nova";
    facts.first = 2003;
    facts.songs = facts.albums = 1;
    EXPECT_EQ(
        article::lead(facts),
        "Nova was a musician who was active from 2003 to 2012, with 1 album and 1 song released independently.");
    EXPECT_EQ(article::background(facts)[4].second, "2003 – 2012");
    facts.died = 0;
    facts.songs = 12;
    facts.own = "Lund Records";
    facts.label = "Tall Antenna";
    EXPECT_EQ(article::lead(facts),
              "Nova is a musician active since 2003, with 1 album and 12 songs released through Tall Antenna.");
    facts.elsewhere = true; // before that contract
    EXPECT_EQ(article::lead(facts), "Nova is a musician active since 2003, with 1 album and 12 songs released.");
    EXPECT_EQ(article::background(facts)[3].second, "Tall Antenna");
    EXPECT_EQ(article::background(facts)[1].second, "1980 (age 32)");
    EXPECT_EQ(article::background(facts)[4].second, "2003 – present");

    // Of a band it tells what all of them did, and nobody's birthday.
    facts.leader = "Ada";
    facts.members = "Ada, Kim";
    EXPECT_EQ(article::lead(facts),
              "Nova, the band of Ada, has been active since 2003, with 1 album and 12 songs released.");
    EXPECT_EQ(article::background(facts)[0].second, "Ada, Kim");
    EXPECT_EQ(article::background(facts)[1].first, "Net worth");

    relationship::family::FamilySummary family;
    EXPECT_EQ(article::family(family), (article::Rows{{"Partner", "Single"}, {"Children", "None"}}));
    family.partner = {"Robin", 31, "family", 2004, 2006};
    family.children = {{"Kim", "girl", 1, 23}, {"Jo", "boy", 2, 25}, {"Mia", "girl", 0, 1}};
    family.expecting = 1;
    family.romances = {{"Ivy Dunn", "Dating", 2011}};
    family.mentees = {"Wade", "Otis"};
    EXPECT_EQ(article::family(family), (article::Rows{{"Partner", "Robin, 31"},
                                                      {"Status", "Married since 2006"},
                                                      {"Children", "3"},
                                                      {"Kim", "daughter, 23 months"},
                                                      {"Jo", "son, 2 years"},
                                                      {"Mia", "daughter, 1 month"},
                                                      {"Expecting", "due in 1 week"},
                                                      {"Seeing (artist)", "Ivy Dunn, dating since 2011"},
                                                      {"Mentoring", "Wade, Otis"}}));
}

TEST(Encyclopedia, ListsContractsToursAndAwards) {
    CareerPlayer player;
    player.enter("wiki").scrollTo("Full list").tap("Full list").wait();
    EXPECT_TRUE(player.sees("No contracts yet"));
    player.save().exec("INSERT INTO labels (who, name, fee, year) VALUES (?1, 'Tall Antenna', -9000, 2010)",
                       globals.Who);
    player.save().exec(
        "INSERT INTO tours (who, name, finished, profit, year) VALUES (?1, 'Small Rooms', 1, -1200, 2010), "
        "(?1, 'On The Road', 0, 5, 2010)",
        globals.Who);
    player.save().exec("INSERT INTO awards (who, awardID, year, what, win) "
                       "VALUES (?1, 101, 2010, 'Night Bus', 1), (?1, 5, 2010, 'Night Bus', 0)",
                       globals.Who);
    EXPECT_TRUE(player.enter("wiki_cont").sees("$9,000"));
    EXPECT_TRUE(player.enter("wiki_tours").sees("$-1,200") && !player.sees("On The Road"));
    player.enter("wiki_awards");
    double classic = script::find("Favourite Hip-Hop Artist", 1, false)->y,
           ceremony = script::find("Record of the Year · Gramophones", 1, false)->y;
    EXPECT_LT(classic, ceremony);
    player.tap(20, 27).wait();
    EXPECT_EQ(player.scene(), "wiki");
}

TEST(Encyclopedia, FindsArtistsAndComesBackToTheSearch) {
    CareerPlayer player;
    std::vector<artist::store::Artist> all = artist::store::directory(player.save(), globals.Who, "");
    std::set<int64_t> inactive = era::store::inactive(player.save(), globals.Who, 2010);
    EXPECT_EQ(all.size() + inactive.size(), artist::store::scene(player.save(), globals.Who).size());
    const std::string& name = all[30].name;
    player.enter("wiki").tap(300, 27).wait(); // the glass
    EXPECT_TRUE(player.sees("All artists"));
    player.type("Search the wiki", engine::utf8::upper(name)).submit().wait();
    EXPECT_TRUE(player.sees("1 article"));
    player.tap(name).wait();
    EXPECT_EQ(player.scene(), "artist_profile");
    player.tap(20, 27).wait();
    EXPECT_TRUE(player.sees("1 article"));
    player.tap(20, 27).wait();
    EXPECT_EQ(player.scene(), "wiki");
}

TEST(Encyclopedia, BringsInventedArtistsToLife) {
    CareerPlayer player;
    player.enter("wiki_artists").type("Search the wiki", "Zaż").submit().wait();
    player.tap("Create article").wait();
    player.type("Stage name", "x").scrollTo("Publish").tap("Publish").wait(100);
    EXPECT_TRUE(player.sees("The name needs at least 2 characters."));
    player.type("Stage name", "  Zażółć Gęślą Jaźń Nocą  ").tap("Jazz").tap("Berlin").tap("Publish").wait();
    EXPECT_EQ(player.scene(), "artist_profile");
    EXPECT_TRUE(player.sees("Zażółć Gęślą Jaźń Nocą"));
    int64_t id = player.number("SELECT MAX(artist) FROM artist_origin WHERE kind = 'player'");
    auto view = *artist::store::view(player.save(), globals.Who, id);
    EXPECT_EQ(view.genre + view.city + view.label, "JazzBerlinIndependent");
    EXPECT_TRUE(view.power >= 160 && view.power <= 320);

    player.tap("Edit this article").wait();
    player.tap("Seoul").scrollTo("Save").tap("Save").wait(); // the biography moves along
    view = *artist::store::view(player.save(), globals.Who, id);
    EXPECT_NE(view.bio.find("Seoul"), std::string::npos) << view.bio;
    EXPECT_EQ(view.bio.find("Berlin"), std::string::npos) << view.bio;

    player.tap("Edit this article").wait();
    player.type("A few sentences about the artist", std::string(300, 'a'));
    EXPECT_TRUE(player.sees("280 / 280"));
    player.tap("Lagos").scrollTo("Save").tap("Save").wait();
    EXPECT_EQ(player.scene(), "artist_profile");
    view = *artist::store::view(player.save(), globals.Who, id);
    EXPECT_EQ(view.city + view.bio, "Lagos" + std::string(280, 'a'));
    EXPECT_TRUE(
        player.enter("wiki_edit", {{"id", 1}}).sees("Only the articles of artists you introduced can be edited."));
}
