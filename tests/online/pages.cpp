// The pages behind the You tab: saves in the cloud, and what admins do.
#include "online.h"

#include "core/db/connection.h"
#include "online/moderation.h"

namespace game::online {

using backend::Fault;

// Steps shared by the tests of these pages. They expect a player who has signed in, and wait for
// each text before tapping it, because the pages fill only when the server has answered.
struct YouPages : Online {
    void open(const std::string& page) {
        player.enter("socialmedia").enter("rizidi");
        see("You");
        player.tap("You").wait();
        see(page);
        player.tap(page).wait();
    }
    // Taps a button that asks for a second tap, and gives it. It returns without waiting for the
    // outcome, which the caller has to look for.
    void sure(const std::string& button) {
        player.tap(button).wait(700);
        see("Tap to Confirm");
        player.tap("Tap to Confirm");
    }
    // Read from the save itself and not from the screen, so it tells which career is really in
    // place.
    int64_t cash() { return player.number("SELECT cash FROM data"); }
    void rich(int64_t amount) { player.save().exec("UPDATE data SET cash = ?", amount); }
};

// The cloud gets a career with 111 in cash, and the phone then goes on with 222, so the cash shows
// at each step whose save is in use.
TEST_F(YouPages, KeepASaveAndBringItBack) {
    as("Ann", true);
    rich(111);
    open("Cloud Saves");
    see("1 career in your save file");
    see("Slot 3");
    sure("Back Up Here");
    see("Saved to Slot 1.");
    see("Replace");

    rich(222);
    // The upload is refused, so the slot must keep its old content: the restore further down still
    // brings 111.
    server.fail({.kind = Fault::REFUSED, .method = "PUT", .part = "/c1.json", .status = 500});
    sure("Replace");
    see("The server has a problem. Try again in a moment.");
    // A download that fails must leave the career on the phone as it was, at 222.
    server.fail({.kind = Fault::REFUSED, .method = "GET", .part = "/c1.json", .status = 500});
    sure("Restore");
    until([&] { return !player.sees("Downloading Slot 1..."); });
    EXPECT_EQ(cash(), 222);

    sure("Restore");
    see("Restored. Restarting...");
    player.tap("You"); // nothing more is touched with the old save in mind
    until([&] { return player.scene() == "menu"; });
    EXPECT_EQ(cash(), 111);
    // The scene was built on the career that has just been replaced, so it may not stay alive.
    EXPECT_FALSE(engine::scenes::view("rizidi"));

    player.enter("rizidi");
    see("You");
    player.tap("You").wait().tap("Cloud Saves");
    see("Delete");
    sure("Delete");
    see("Slot 1 is empty now.");
    // The list of saves and their contents are stored apart, and deleting has to clear both.
    EXPECT_TRUE(server.look("cloudSaves").is_null() && server.look("cloudSaveData").is_null());
}

TEST_F(YouPages, ARestoreThatNobodyWaitsForStillLeavesTheOldCareer) {
    as("Ann", true);
    open("Cloud Saves");
    see("Slot 3");
    sure("Back Up Here");
    see("Replace");
    server.fail({.kind = Fault::LATE, .method = "GET", .part = "/c1.json", .milliseconds = 300});
    sure("Restore");
    // The answer is held back for 300 milliseconds, so the player has left the page before it
    // comes. The game must go to the menu all the same, or it would go on showing the old career.
    player.enter("home");
    until([&] { return player.scene() == "menu"; });
}

TEST_F(YouPages, AdminsReadReportsAndAct) {
    // Eve comes first, because signing in as Ann signs her out. Her profile is kept for its uid
    // and code.
    Profile eve = as("Eve", true);
    EXPECT_EQ(error([&](auto done) { store::setStatus("Buy my tape", done); }), "");
    Profile ann = as("Ann", true);
    EXPECT_EQ(error([&](auto done) { store::report(eve.uid, "Buy my tape!", "lobby", done); }), "");
    // A report with broken fields still counts as one of the two and must not keep the good one
    // from being shown.
    server.put("reports/zz", {{"by", "../x"}, {"about", "../admins"}, {"text", ""}, {"where", 5}, {"ts", "x"}});
    server.put("lobby/m", {{"uid", eve.uid}, {"text", "Buy my tape!"}});
    server.setAdmin("Ann", true);
    open("Admin Panel");
    see("REPORTS (2)");
    see("Reported: The Eve");
    see("“Buy my tape!”");

    player.type("Nickname or friend code", "eve").tap("Find");
    see("@Eve - code " + eve.code);
    player.tap("Moderate").wait();
    see("No ban or mute");
    player.tap("Mute...").wait().tap("Mute 24 hours");
    see("The Eve is muted for 24 hours.");
    until([&] { return player.texts().find("Muted until ") != std::string::npos; });
    EXPECT_TRUE(server.look("mutes/" + eve.uid).is_object());

    player.tap("Moderate").wait().tap("Clear status");
    see("The Eve's status was cleared.");
    // The closing quote follows the word directly, so this matches the status and not the report,
    // which ends in an exclamation mark.
    until([&] { return !player.sees("“Buy my tape”"); });

    player.tap("Announcement").wait();
    // The spaces around the message are dropped before it is stored.
    player.type("A message for everyone in the Lobby", " Be kind ").tap("Post");
    see("Announcement posted.");
    EXPECT_EQ(server.look("announce/text"), "Be kind");
    player.scrollTo("Clear the whole Lobby").tap("Clear the whole Lobby").wait().tap("Clear");
    until([&] { return server.look("lobby").is_null(); });

    // Who is no admin any more sees nothing.
    server.setAdmin("Ann", false);
    // Asks again for the rights, so that the phone learns of the change. Having none is not an
    // error.
    EXPECT_EQ(error(admin::load), "");
    open("Customize Rizidi");
    EXPECT_FALSE(player.sees("Admin Panel"));
}

} // namespace game::online
