// From the first title screen to HOME, and out of every screen there is.
#include "career_player.h"
#include "core/security/saveguard.h"
#include "engine/base/files.h"
#include "engine/net.h"
#include "engine/sound.h"
#include "justice/prison/store.h"
#include "justice/prison/strings.h"
#include "shell/challenges/catalog.h"
#include "shell/options/codes.h"
#include "shell/prepare.h"
#include "ui/intro.h"
#include "ui/kit.h"
#include "ui/phone_prefs.h"

#include <algorithm>
#include <map>
#include <sstream>

using namespace game;
namespace script = engine::script;

namespace {

struct FirstStart : Player {
    FirstStart() {
        shell::start();
        ui::intro::played = true;
        shell::enter();
    }
    db::Connection& save() const { return *globals.db; }
    int64_t number(const std::string& select) const { return save().value<int64_t>(select); }
};

// An impatient finger: three taps without a breath.
void hammer(const std::string& text) {
    std::optional<script::Seen> seen = script::find(text);
    ASSERT_TRUE(seen) << text;
    double x = seen->x + seen->width / 2, y = seen->y + seen->height / 2;
    for (int i = 0; i < 3; i++) script::down(x, y), script::up(x, y);
}

} // namespace

TEST(Road, LeadsFromTheFirstTitleToHome) {
    FirstStart player;
    player.tap("PLAY").wait(2500).tap("play.png").wait(1200);
    EXPECT_EQ(player.scene(), "modes");
    player.tap("Career").tap("NEW GAME", 2);
    EXPECT_EQ(globals.Who, 2);

    // Too many bytes are refused, also where they are few letters.
    player.type("NAME", "Żółta Łódź i Ćma").type("FULL NAME", "Ana \"Ace\" O'Neil; DROP TABLE data");
    player.tap("play.png").wait(300);
    EXPECT_TRUE(player.sees("MAX. 20"));
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM data"), 0);
    player.type("NAME", "Łódź's Ćma");
    player.tap("less", 2).tap("less", 2).tap("more", 2).tap("more", 2).tap("more", 2);
    EXPECT_TRUE(player.sees("19"));
    player.scrollTo("ROOKIE").wait();
    player.tap("more", 6);
    EXPECT_TRUE(player.sees("RICH KID"));
    hammer("play.png");
    player.wait(1500);
    EXPECT_EQ(player.scene(), "chrap");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM data"), 1);

    player.tap("Aisle Seat Abe").tap("Amara Quillon");
    EXPECT_TRUE(player.sees("379/381"));
    hammer("DONE");
    player.wait(1500);
    EXPECT_EQ(player.scene(), "world_pick");
    player.tap("Brazil");
    hammer("START");
    player.wait(1500);
    EXPECT_EQ(player.scene(), "home");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM world_home WHERE who = 2 AND country = 'br'"), 1);
    auto [name, fullName, cash, age] = *player.save().row<std::string, std::string, int, int>(
        "SELECT name, fullname, cash, year - birth FROM data WHERE who = 2");
    EXPECT_EQ(name + "/" + fullName, "Łódź's Ćma/Ana \"Ace\" O'Neil; DROP TABLE data");
    EXPECT_EQ(cash, 250'000);
    EXPECT_EQ(age, 19);
    EXPECT_EQ(player.number("SELECT COUNT(DISTINCT name) FROM rappers WHERE who = 2"),
              player.number("SELECT COUNT(*) FROM rappers WHERE who = 2"));
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM rappers WHERE name = 'Amara Quillon'"), 0);
}

// A career that was left at the pick of its artists goes on there, with the start that was chosen for it.
TEST(Road, GoesOnWhereItWasLeft) {
    FirstStart player;
    engine::scenes::enter("menu");
    player.tap("NEW GAME").scrollTo("ROOKIE").wait();
    player.tap("more", 6).tap("play.png").wait(500);
    engine::scenes::variables().clear();
    engine::scenes::leaveTo("menu");
    player.tap("YOUNG GLOWMONT");
    EXPECT_EQ(player.scene(), "chrap");
    player.tap("DONE").wait(500);
    EXPECT_GE(player.number("SELECT COUNT(*) FROM rappers WHERE who = 1"), 381);
    EXPECT_EQ(player.number("SELECT cash FROM data WHERE who = 1"), 250'000) << "RICH KID";
}

TEST(Road, AsksAgainForTheHomeCountryOfWhoQuitThere) {
    FirstStart player;
    engine::scenes::enter("menu");
    player.tap("NEW GAME").type("NAME", "   ").tap("play.png").wait(500).tap("DONE").wait(500);
    EXPECT_EQ(player.scene(), "world_pick");
    for (const char* scene : {"world_pick", "home"}) {
        engine::scenes::leaveTo("menu");
        player.tap("YOUNG GLOWMONT").wait(500); // not three blanks
        EXPECT_EQ(player.scene(), scene);
        if (player.scene() == "world_pick") player.tap("Brazil").scrollTo("START").tap("START").wait(500);
    }
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM world_home WHERE country = 'br'"), 1);
}

// From 2024 to 1982 it would be 42 taps.
TEST(NewGame, AFingerRestingOnAnArrowRunsThroughTheYears) {
    CareerPlayer player;
    player.enter("newgame").wait();
    script::Seen year = *script::find("2024", 1, false);
    double y = year.y + year.height / 2;
    player.drag(40, y, 40, y, 2000).wait();
    EXPECT_FALSE(player.sees("2024") || player.sees("2023"));
    std::string rest = player.texts();
    player.wait(500);
    EXPECT_EQ(player.texts(), rest); // the finger has left
}

TEST(Slots, KeepModesApartAndRetiredCareersClosed) {
    CareerPlayer player(1999);
    shell::commands::career(2001);
    shell::commands::career(2002);
    player.save().exec("DROP TABLE hall"); // one of an older save
    player.save().exec("CREATE TABLE hall (who INT, name TEXT, score INT, tier TEXT, year INT, week INT)");
    player.save().exec("INSERT INTO hall VALUES (2, 'A', 30, 'UNKNOWN', 2001, 1)");
    shell::prepare(player.save());
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM hall WHERE uid > ''"), 1);
    player.save().exec("INSERT INTO sandbox_save (who) VALUES (3)");
    player.enter("menu");
    EXPECT_TRUE(player.sees("In Sandbox") && !script::find("In Sandbox"));
    EXPECT_EQ(player.tap("RETIRED").wait().scene(), "halloffame");
    player.enter("menu");
    hammer("DELETE"); // asks once
    player.wait(500).tap("SURE?").wait(500).tap("DELETE ANYWAY").wait();
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM data WHERE who = 2"), 0);
    EXPECT_EQ(player.number("SELECT score FROM hall WHERE who = 0"), 30);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM archive"), 1);
    player.enter("menu", {{"mode", "sandbox"}});
    EXPECT_FALSE(script::find("In Career"));
    player.enter("menu").tap("Year 2002"); // the mode that was shown last
    EXPECT_EQ(player.scene(), "home");
    EXPECT_EQ(globals.Who, 3);
}

TEST(Slots, ThatCantBeOpenedStayClosedAndSaySo) {
    CareerPlayer player(1999);
    player.enter("menu");
    globals.Who = 7;
    player.save().exec("ALTER TABLE rappers RENAME TO gone");
    player.tap("Year 1999");
    EXPECT_EQ(player.scene(), "menu");
    EXPECT_EQ(globals.Who, 7);
    EXPECT_TRUE(player.sees("THE CAREER CAN'T BE OPENED"));
}

TEST(Trouble, TellsWhatIsWrongAndLeavesTheFileAsItIs) {
    Player player;
    std::string others = engine::files::path("others.db");
    db::Connection(others).exec("CREATE TABLE game (level INT)");
    std::string foreign = *engine::files::read("others.db");
    for (auto& [contents, problem] :
         {std::pair(std::string(5000, 'x'), "THE SAVE IS DAMAGED"), std::pair(std::string(), "THE SAVE IS EMPTY"),
          std::pair(foreign, "THE SAVE IS A FILE OF ANOTHER PROGRAM")}) {
        engine::files::write("data.db", contents);
        shell::start();
        shell::enter();
        EXPECT_TRUE(player.sees(problem));
        script::suspend();
        player.tap("TRY AGAIN");
        EXPECT_TRUE(player.sees(problem));
        EXPECT_EQ(engine::files::read("data.db"), contents);
        EXPECT_FALSE(engine::files::exists("data.db.sig"));
    }
    shell::commands::define();
    for (const char* command : {"query SELECT 1", "slot 1", "weeks 1", "career 1999", "goto home"}) {
        std::istringstream line(command);
        std::ostringstream answer;
        EXPECT_FALSE(script::play(line, answer));
        EXPECT_EQ(answer.str(), "failed: no save is open\n") << command;
    }
    engine::files::remove("data.db");
    player.tap("TRY AGAIN").wait();
    EXPECT_EQ(player.scene(), "lobby");
}

// It does what a finger could do on the page, and nothing beneath what covers it.
TEST(BackKey, LeavesWhatLiesOnTop) {
    CareerPlayer player(2010);
    player.enter("cert").wait();
    auto ask = [](bool mustAnswer) {
        ui::kit::dialog(*engine::scenes::view("cert"),
                        {.title = "SELL THE HOUSE?", .answers = {{"SELL"}, {"KEEP IT"}}, .mustAnswer = mustAnswer});
    };
    ask(false);
    player.wait().back().wait();
    EXPECT_FALSE(player.sees("SELL THE HOUSE?"));
    EXPECT_EQ(player.scene(), "cert");
    ask(true);
    player.wait().back().wait();
    player.back().tap("No").wait();
    EXPECT_TRUE(player.sees("SELL THE HOUSE?"));
    engine::scenes::leaveTo("cert");
    player.back().wait(); // it comes before the page is seen
    EXPECT_EQ(player.scene(), "cert");
    player.back().wait();
    EXPECT_EQ(player.scene(), "settings");
    player.back().wait();
    EXPECT_EQ(player.scene(), "home");
    player.back().wait();
    EXPECT_TRUE(player.sees("Are you sure?"));
}

// The window is closed while a week runs, or an impatient finger taps "Yes" twice.
TEST(Leaving, ClosesTheSaveForGood) {
    for (bool closed : {true, false}) {
        CareerPlayer player(2010);
        double x = script::find("MONTH +1")->x + 5, y = script::find("MONTH +1")->y + 5;
        player.tap("MONTH +1").wait(3);
        if (closed) {
            engine::app::quit();
        } else {
            player.back().tapThrice("Yes");
        }
        EXPECT_FALSE(globals.db);
        player.tap(x, y).back().wait(2000);
        engine::scenes::leaveTo("home");
        EXPECT_FALSE(globals.db);
        db::Connection save(engine::files::path("data.db"));
        EXPECT_EQ(save.value<std::string>("PRAGMA integrity_check"), "ok");
    }
}

// Wherever it happens, and more than once.
TEST(Trouble, OfAnyWriteIsShownToThePlayer) {
    CareerPlayer player(1999);
    player.expectErrors();
    player.save().exec("PRAGMA query_only = 1");
    for (int i = 0; i < 2; i++) {
        player.enter("options").tap("music off");
        EXPECT_TRUE(player.sees("THE SAVE CAN'T BE WRITTEN"));
    }
    player.save().exec("PRAGMA query_only = 0");
}

TEST(Signature, IsWrittenWhenTheGameIsLeftAndReadOnTheTitle) {
    using security::saveguard::Status;
    CareerPlayer player(1999);
    for (bool changed : {false, true}) {
        script::suspend();
        if (changed) player.save().exec("UPDATE data SET cash = 1000000");
        player.enter("welcomeScreen");
        EXPECT_EQ(security::saveguard::status(), changed ? Status::TAMPERED : Status::OK);
    }
    engine::app::quit();
    EXPECT_EQ(security::saveguard::verify(), Status::OK);
}

TEST(PhonePreferences, BelongToTheirSlotAndHoldWhenItOpens) {
    CareerPlayer player(1999);
    namespace prefs = ui::phone_prefs;
    prefs::set("sounds", false);
    prefs::set("haptics", false);
    shell::commands::career(2000);
    EXPECT_TRUE(prefs::on("sounds") && globals.haptics);
    EXPECT_EQ(engine::sound::volume(5), 1);
    player.enter("menu").tap("Year 1999");
    EXPECT_FALSE(prefs::on("sounds") || globals.haptics);
    EXPECT_EQ(engine::sound::volume(5), 0);
    EXPECT_EQ(prefs::get("ringtone"), "Beat Drop");
    EXPECT_EQ(prefs::get("notify_mail"), "1");
    EXPECT_FALSE(prefs::get("widgetLeft"));
}

TEST(Options, EndACareerWithThreeTapsThatAreMeant) {
    CareerPlayer player(1999);
    player.enter("options").scrollTo("END CAREER").wait();
    hammer("END CAREER");
    player.wait(500);
    EXPECT_TRUE(player.sees("This skips the Hall of Fame"));
    hammer("FOR SURE? (1/3)");
    player.wait(500).tap("FOR SURE? (2/3)").wait();
    EXPECT_EQ(player.scene(), "history");
    EXPECT_TRUE(player.sees("Alex Glowmont (18)"));
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM data"), 0);
}

TEST(Options, TheSoundtrackPlaysOnWhenItIsSwitchedOnAgain) {
    CareerPlayer player(1999);
    player.enter("options").tap("music off").wait();
    EXPECT_EQ(player.number("SELECT tutorial FROM game"), 0);
    player.tap("music on").wait();
    EXPECT_EQ(player.number("SELECT tutorial FROM game"), 1);
}

TEST(Options, KeepThePlayAreaUsable) {
    CareerPlayer player(1999);
    player.enter("options2").tap("Resolution").wait();
    for (int i = 0; i < 4; i++) player.tap("testW-").wait(200);
    EXPECT_FALSE(script::find("testW-"));
    player.tap("accept.png").wait(500);
    EXPECT_EQ(player.scene(), "welcomeScreen");
    EXPECT_NEAR(globals.w, 0.8 * engine::app::contentWidth(), 0.01);
    EXPECT_NEAR(globals.oX, 0.1 * engine::app::contentWidth(), 0.01);
    for (double impossible : {-1.0, 0.0001, 1e300}) {
        player.save().exec("UPDATE game SET x = ?1, y = ?1", impossible);
        shell::measure();
        EXPECT_EQ(globals.w, engine::app::contentWidth()) << impossible;
        EXPECT_EQ(globals.h, engine::app::contentHeight()) << impossible;
    }
}

TEST(Language, GoesBackToWhereItWasOpened) {
    CareerPlayer player(1999);
    player.enter("options").scrollTo("LANGUAGE").tap("LANGUAGE").tap("Polski").wait();
    EXPECT_EQ(player.scene(), "options");
    EXPECT_EQ(globals.L, 2);
    EXPECT_EQ(player.number("SELECT language FROM game"), 2);
    globals.L = 1;
}

TEST(Language, ChangesWhatTheSaveTells) {
    using Saved = std::vector<std::string>;
    constexpr int GERMAN = 4;
    std::map<int, Saved> saved;
    for (auto [written, read] : {std::pair(GERMAN, i18n::ENGLISH), std::pair(i18n::ENGLISH, GERMAN)}) {
        CareerPlayer player(2015);
        db::Connection& db = player.save();
        globals.L = written;
        prison::store::openCase(db, globals.Who, 30, 50);
        player.enter("home").tap(prison::strings::ACCEPT).tap(prison::strings::CONTINUE).wait();
        saved[written] = db.rows<std::string>("SELECT message FROM noti UNION ALL SELECT headline FROM news");

        globals.L = read;
        player.enter("news");
        for (const i18n::Text& headline : {prison::strings::ARREST_NEWS, prison::strings::SENTENCE_NEWS})
            EXPECT_TRUE(player.sees(headline("Young Glowmont"))) << headline("Young Glowmont") << player.texts();
        globals.L = i18n::ENGLISH;
    }
    EXPECT_GE(saved[GERMAN].size(), 3u);
    EXPECT_EQ(saved[GERMAN], saved[i18n::ENGLISH]);
}

TEST(Roster, IsEditedByThePlayer) {
    CareerPlayer player;
    player.enter("newrap");
    struct Case {
        const char *name, *price, *answer;
    };
    for (Case refused : {Case{"", "500", "ERROR (EMPTY)"}, Case{"Aisle Seat Abe", "500", "ERROR (Aisle Seat Abe)"},
                         Case{"A & B", "500", "CAN'T USE THE &"}, Case{"A", "499", "MIN. $500"},
                         Case{"A", "10000001", "MAX. $10M"}}) {
        player.type("name", refused.name).type("price", refused.price).tap("OK");
        EXPECT_TRUE(player.sees(refused.answer)) << refused.answer;
        player.wait(3600);
    }
    player.type("price", "nan").tap("OK");
    EXPECT_EQ(player.scene(), "newrap");
    player.type("name", "404 fontaine's 說唱").type("price", "500.5");
    hammer("OK");
    player.wait();
    EXPECT_EQ(player.scene(), "editrap");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM rappers2 WHERE type = 1"), 1);

    player.tap("404 fontaine's 說唱").tap("CHANGE NAME").type("name", "A & B").tap("OK").wait();
    EXPECT_TRUE(player.sees("A & B") && player.sees("$500.5"));
    hammer("DELETE");
    player.wait(500);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM rappers2 WHERE type = 1"), 1);
    player.tap("FOR SURE?").wait();
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM rappers2 WHERE type = 1"), 0);

    player.tap("delrap").tap("Select All").tap("Aisle Seat Abe");
    hammer("delete marked");
    player.wait(500).tap("delete marked").wait();
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM rappers2"), 1);
    EXPECT_GE(player.number("SELECT COUNT(*) FROM rappers WHERE who = 1"), 381); // careers keep theirs
}

TEST(StartChallenges, SetWhatTheyPromise) {
    CareerPlayer player(1999);
    namespace challenges = challenges::catalog;
    EXPECT_EQ(challenges::count(0), 4);
    EXPECT_EQ(challenges::count(1), 5);
    EXPECT_TRUE(challenges::statements(5, 0).empty());
    for (auto [score, figures] :
         {std::pair{30, "60000/12/12/9000/15000/6000"}, {1000, "2000000/60/60/300000/500000/200000"}}) {
        player.save().exec("INSERT INTO hall (who, score) VALUES (0, ?)", score);
        challenges::apply(player.save(), 1, 5);
        EXPECT_EQ(
            player.save().value<std::string>("SELECT cash || '/' || popularity || '/' || buzzMax || '/' || subs "
                                             "|| '/' || ig_followers || '/' || tw_followers FROM data"),
            figures);
    }
    player.save().exec("UPDATE data SET lyrics = 0, flow = 3, voice = 8, prod = 3"); // as a band's leader may begin
    challenges::apply(player.save(), 1, 4);
    EXPECT_EQ(player.number("SELECT lyrics * 1000 + flow * 100 + voice * 10 + prod FROM data"), 5585);
}

TEST(PromoCodes, GiveTheirGiftOnceAndTrustNoReply) {
    CareerPlayer player(1999);
    std::string reply, result;
    engine::net::setResponder([&](const engine::net::Request&) { return engine::net::Answer{200, reply, {}}; });
    auto redeem = [&](const char* code, const std::string& answer) {
        reply = answer;
        result.clear();
        options::codes::redeem(1, code, [&](const Outcome& given) { result += given.message + ";"; });
        player.wait(100);
        return result;
    };
    std::string offer = R"({"id":7,"uses":"3","descr":"A gift","cash":500,"energy":10})";
    EXPECT_EQ(redeem("x'y", "0"), "NO CODE (X'Y);");
    EXPECT_EQ(redeem("gift", "[" + offer + "," + offer + "]"), "A gift;YOU ALREADY USED THIS CODE (GIFT);");
    EXPECT_EQ(redeem("GIFT", "[" + offer + "]"), "YOU ALREADY USED THIS CODE (GIFT);");
    EXPECT_EQ(redeem("b", R"([{"id":7,"uses":0,"descr":"","cash":1,"energy":1}])"), "CODE INACTIVE (B);");
    for (const char* broken : {"", "<html>", "{}", R"([{"id":7,"uses":1,"cash":"1e999","energy":0}])"})
        EXPECT_EQ(redeem("c", broken), "NETWORK ERROR;") << broken;
    EXPECT_EQ(player.number("SELECT cash * 1000 + weekpoints FROM data"), 550'110);
    engine::net::setResponder({});
}
