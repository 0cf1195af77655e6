// Rizidi as a player sees it, with and without a server.
#include "online.h"

#include "online/share.h"

namespace game::online {

struct RizidiScreen : Online {
    void join() {
        player.enter("rizidi");
        see("Sign in to Rizidi");
        player.tap("New here? Create an account");
        player.type("Nickname (3-16: letters, digits, _)", "Ann");
        player.type("Email (only to reset your password)", "ann@example.org").tap("Continue");
        player.type("Password (8+ characters)", "secret of Ann").type("Password again", "secret of Ann");
        player.tap("Create Account");
        see("No messages yet");
        player.tap("You");
    }
};

TEST_F(RizidiScreen, SaysThatNoServerIsThereAndLeadsBack) {
    settings::set("DATABASE_URL", "");
    player.enter("rizidi");
    see("This game isn't connected to a server yet. Everything else plays on.");
    player.tap("Back to the phone").wait();
    EXPECT_EQ(player.scene(), "socialmedia");
}

TEST_F(RizidiScreen, RegistersSignsOutAndInAgain) {
    player.enter("rizidi");
    see("Sign in to Rizidi");
    size_t before = server.requests("");
    player.tap("New here? Create an account");
    player.type("Nickname (3-16: letters, digits, _)", "no blanks").tap("Continue");
    EXPECT_TRUE(player.sees("A nickname is 3 to 16 letters, digits or _."));
    player.type("Nickname (3-16: letters, digits, _)", "Ann");
    player.type("Email (only to reset your password)", "ann@example").tap("Continue");
    EXPECT_TRUE(player.sees("That email doesn't look right."));
    player.type("Email (only to reset your password)", "ann@example.org").tap("Continue");
    player.type("Password (8+ characters)", "secret of Ann")
        .type("Password again", "another")
        .tap("Create Account");
    EXPECT_TRUE(player.sees("The two passwords are not the same."));
    EXPECT_EQ(server.requests(""), before);
    player.type("Password again", "secret of Ann").tapThrice("Create Account");
    see("No messages yet");
    std::string uid = net::user->uid;
    until([&] { return server.look("cards/" + uid).is_object(); });

    player.tap("You").scrollTo("Sign Out").tap("Sign Out");
    see("Sign in to Rizidi");
    EXPECT_FALSE(engine::files::exists("rizidi-auth.json"));
    player.type("Nickname", "Ann").type("Password", "a wrong one").tap("Sign In");
    see("Wrong nickname or password. (After a password reset, sign in once with your email.)");
    player.type("Password", "secret of Ann").submit();
    see("YOUR CAREER CARD");

    // Another visit needs no form; one without a line says so, and finds it again.
    player.enter("socialmedia").enter("rizidi");
    see("No messages yet");
}

TEST_F(RizidiScreen, KeepsWhatThePlayerChooses) {
    join();
    std::string profile = "profiles/" + net::user->uid;
    player.tap("Customize Rizidi").tap("Gold");
    EXPECT_TRUE(player.sees("Theme changed."));
    until([&] { return server.look(profile + "/style/accent") == "gold"; });
    player.type("What's up? (60 characters)", "  On   tour ").tap("Save");
    see("Status saved.");
    EXPECT_EQ(server.look(profile + "/status"), "On tour");

    server.fail({.kind = backend::Fault::LOST_BEFORE, .method = "PATCH", .part = "/profiles/"});
    server.fail({.kind = backend::Fault::LATE, .part = "/.json", .milliseconds = 200}); // else too short to see
    player.type("On tour", "Back home").tap("Ocean");
    see("Reconnecting…");
    until([&] { return !player.sees("Reconnecting…"); });
    EXPECT_TRUE(player.sees("THEME"));
    EXPECT_TRUE(player.sees("Back home")) << "typed, and not saved yet";
}

TEST_F(RizidiScreen, AServerInTroubleSignsNobodyOut) {
    join();
    player.enter("socialmedia");
    server.fail({.method = "GET", .part = "/profiles/", .status = 500, .message = ""});
    player.enter("rizidi");
    see("Try Again");
    EXPECT_TRUE(player.sees("The server has a problem. Try again in a moment."));
    player.tap("Try Again");
    see("No messages yet");
    server.fail({.part = "/publicPacks", .status = 500});
    player.enter("downloads");
    see("Could not load packs");
    EXPECT_FALSE(player.sees("HTTP")) << player.texts();
}

TEST_F(RizidiScreen, WhoMustSignInAgainFindsWhatWasTyped) {
    join();
    player.tap("Lobby").type("Message the Lobby", "Half a sentence");
    server.disable("Ann@example.org", true);
    server.advance(2 * 3600 * 1000); // its token ends
    see("Sign in to Rizidi");
    server.disable("Ann@example.org", false);
    player.type("Nickname", "Ann").type("Password", "secret of Ann").tap("Sign In");
    see("Half a sentence");
    player.enter("socialmedia").enter("rizidi");
    see("No messages yet");
    player.tap("Lobby");
    EXPECT_TRUE(player.sees("Half a sentence")) << "the player was only away for a moment";
}

TEST_F(RizidiScreen, FriendsFindEachOtherByCode) {
    auto openFriends = [&] {
        player.enter("socialmedia").enter("rizidi");
        see("No messages yet");
        player.tap("Friends");
    };
    Profile bob = as("Bob", true);
    Profile ann = as("Ann", true);
    openFriends();
    see("No friends yet. Share your code, or send a request with theirs above.");
    player.type("Friend's code", "ABC12").tap("Add");
    see("A friend code has 6 letters and digits.");
    server.fail({.kind = backend::Fault::LATE, .method = "PUT", .part = "/requests/", .milliseconds = 300});
    player.type("Friend's code", bob.code).tap("Add").type("Friend's code", "NEXT");
    see("Friend request sent to The Bob.");
    EXPECT_TRUE(player.sees("NEXT")) << "typed while the answer was on its way";

    as("Bob");
    openFriends();
    see("Accept");
    player.tap("Accept");
    see("LEADERBOARD");
    EXPECT_TRUE(player.sees("ONLINE  ·  1")) << player.texts();
    player.tap("Net worth");
    see("Nobody shows their net worth yet.");

    as("Ann");
    openFriends();
    see("LEADERBOARD");
}

TEST_F(RizidiScreen, SendsOnWhatTheBrowserShares) {
    Profile bob = as("Bob", true), ann = as("Ann", true);
    EXPECT_EQ(error([&](auto done) { store::send(bob.uid, "The Bob", "Hi", ann, done); }), "");
    pass(2000);
    shared = ShareItem{"award", "Song of the Year", "2 wins"};
    player.enter("socialmedia").enter("rizidi");
    see("🏆 Song of the Year");
    EXPECT_FALSE(shared);
    player.wait().tap("The Bob");
    see("Shared with The Bob.");
    nlohmann::json talk = server.look("dms").front();
    EXPECT_EQ(std::prev(talk.end()).value()["card"]["title"], "Song of the Year");

    shared = ShareItem{"award", "Song of the Year", "2 wins"};
    player.enter("socialmedia").enter("rizidi");
    until([&] { return !shared; });
    player.enter("socialmedia"); // before the sheet comes
    pass(1000);
    EXPECT_EQ(error([&](auto done) { store::block(bob.uid, true, done); }), "");
    shared = ShareItem{"award", "Song of the Year", "2 wins"};
    player.enter("rizidi");
    see("Add a friend or start a chat to share with someone.");
}

TEST_F(RizidiScreen, TellsABannedPlayerWhyAndHowLong) {
    join();
    server.put("bans/" + net::user->uid, {{"until", 9007199254740000}, {"reason", "Spam"}, {"by", "x"}});
    player.enter("socialmedia").enter("rizidi");
    see("You're banned");
    player.tap("Sign Out");
    see("Sign in to Rizidi");
}

} // namespace game::online
