// The phone as its owner uses it: settings, lock screen, apps that are moved, and what the island tells.
#include "business/stocks/schema.h"
#include "career/platform.h"
#include "career_player.h"
#include "engine/base/files.h"
#include "engine/time.h"
#include "music/platforms/schema.h"
#include "phone/vudevodoro/schema.h"
#include "ui/iphone/phone.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/phone_prefs.h"
#include "world/world/schema.h"

using namespace game;
namespace prefs = ui::phone_prefs;
namespace iphone = ui::iphone;
namespace script = engine::script;

namespace {

// The state of the phone is global and outlives a test, so the constructor locks it and forgets
// opened apps, and the destructor turns the features off again. One drag is grab, carry, drop in
// this order, as they share the finger's place in x and y.
struct PhonePlayer : CareerPlayer {
    explicit PhonePlayer(int year = 2010) : CareerPlayer(year) {
        iphone::opened.clear();
        iphone::unlocked = false;
        iphone::lastPage = 1;
        iphone::lastSeen = 0;
    }
    ~PhonePlayer() { features(false); }
    static void features(bool on) {
        platforms::schema::enabled = stocks::schema::enabled = vudevodoro::schema::enabled = on;
        world::schema::enabled = on;
    }
    // Long enough for the lock screen to go by, yet short enough that a banner is still there to
    // be seen.
    PhonePlayer& open() {
        engine::scenes::leaveTo("socialmedia");
        Player::wait(2500);
        return *this;
    }
    // Held until it can be moved.
    PhonePlayer& grab(const std::string& app) {
        // An app that isn't on the screen makes value() throw, which ends the test.
        script::Seen seen = script::find(app).value();
        x = seen.x + seen.width / 2, y = seen.y + seen.height / 2;
        script::down(x, y);
        Player::wait(600);
        return *this;
    }
    PhonePlayer& carry(double toX, double toY) {
        script::moveTo(x = toX, y = toY);
        return *this;
    }
    PhonePlayer& drop() {
        // Lets go where grab or the last carry left the finger.
        script::up(x, y);
        Player::wait(400);
        return *this;
    }
    double x = 0, y = 0;
};

} // namespace

TEST(PhonePrefs, BelongToACareer) {
    PhonePlayer player;
    int mine = globals.Who;
    prefs::set("wallpaper", "ink");
    // The line break must become a space: settings are stored one a line, so the rest would
    // otherwise be read back as a setting of its own and turn on airplane mode.
    prefs::set("deviceName", "Mine\nairplane=1"); // as pasted
    prefs::set("focus", "dnd");
    globals.Who = mine + 1;
    prefs::newCareer(mine + 1);
    // The other career starts from the defaults, and what the first one chose is still there when
    // Who goes back.
    EXPECT_EQ(prefs::get("wallpaper"), "waves");
    globals.Who = mine;
    EXPECT_EQ(prefs::get("wallpaper"), "ink");
    EXPECT_EQ(prefs::get("deviceName"), "Mine airplane=1");
    EXPECT_FALSE(prefs::on("airplane"));
    EXPECT_TRUE(prefs::on("dnd"));
    // A focus silences mail although its own switch was never touched. Below, without a focus,
    // that switch alone decides.
    EXPECT_FALSE(prefs::notificationsShow("mail"));
    prefs::set("focus", "none");
    prefs::set("notify_mail", false);
    EXPECT_FALSE(prefs::notificationsShow("mail"));
    EXPECT_TRUE(prefs::notificationsShow("rizidi"));
    prefs::reset();
    EXPECT_EQ(prefs::deviceName("Ada"), "Ada's iPear");

    // A slot without a file reads the one that older versions kept for all.
    engine::files::write("phone_prefs.txt", "clock24=0\ndnd=1\na b=1\n");
    globals.Who = 9;
    EXPECT_EQ(prefs::get("clock24"), "0");
    EXPECT_EQ(prefs::focus(), "dnd");
    prefs::set("bold", true);
    // The first change writes the whole set to the slot's own file, sorted by key. The old dnd=1
    // has also become focus=dnd, and the line whose key holds a space is dropped.
    EXPECT_EQ(engine::files::read("phone_prefs_9.txt"), "bold=1\nclock24=0\ndnd=1\nfocus=dnd\n");
    globals.Who = mine;
}

TEST(PhoneApps, AreThoseThatTheCareerHas) {
    PhonePlayer player(2006);
    namespace apps = ui::phone_apps;
    EXPECT_EQ(apps::available().size(), 15);
    player.features(true);
    // In 2006 the features alone add nothing; the app that makes it 16 also needs the year 2007,
    // which is read from the save at each call.
    EXPECT_EQ(apps::available().size(), 15);
    player.save().exec("UPDATE data SET year = 2007");
    EXPECT_EQ(apps::available().size(), 16);
    // Both names of the one app give X, and an unknown key adds nothing.
    EXPECT_EQ(apps::label("x") + apps::label("twitter") + apps::label("none"), "XX");
    EXPECT_FALSE(apps::def("none"));
}

TEST(Platforms, AreCalledOnThePhoneWhatTheirTableSays) {
    for (const PlatformNames& names : PLATFORMS) {
        const ui::phone_apps::PhoneApp* app = ui::phone_apps::get(names.scene);
        // Must be an assertion that stops the test, since the pointer is read right after it.
        ASSERT_TRUE(app) << names.name;
        EXPECT_EQ(app->name, names.name);
        EXPECT_EQ(app->notify, names.id);
        // Any of the four words has to lead back to its platform, so a word shared by two
        // platforms would fail for one of them.
        for (const char* word : {names.key, names.id, names.scene, names.profile})
            EXPECT_EQ(platformOf(word), names.platform) << word;
    }
}

TEST(Phone, IsUnlockedAndLockedAndLeftOnce) {
    PhonePlayer player;
    engine::files::write("rizidi_unread.txt", "3\n");
    engine::scenes::leaveTo("socialmedia");
    player.wait(1000);
    EXPECT_TRUE(player.sees("Swipe up to open"));
    EXPECT_TRUE(player.sees("3 unread messages"));
    player.wait(1500);
    EXPECT_FALSE(player.sees("Swipe up to open"));
    EXPECT_TRUE(player.sees("Rizidi"));
    for (int i = 0; i < 3; i++) player.tap(20, 30); // an impatient finger on "back"
    // The first tap only starts the way out, so the scene is still the same. Were the other two
    // counted as well, the phone would be left more than once.
    EXPECT_EQ(player.scene(), "socialmedia");
    player.wait(800);
    EXPECT_EQ(player.scene(), "actions");

    // Still unlocked when another way led out: then the news comes as a banner.
    for (int week : {1, 2})
        player.save().exec("INSERT INTO social2_week (who, platform, abs, views, followers, money) "
                           "VALUES (?, 'ig', ?, 0, ?, 0)",
                           globals.Who, 1'000'000 + week, 20 * week);
    // Going out by "back" locks the phone, so it has to be unlocked by hand to get the banner.
    iphone::unlocked = true;
    player.open();
    // The two weeks hold 20 and 40 followers, so the gain is 20.
    EXPECT_TRUE(player.sees("+20 followers this week  ·  +3 more apps"));
    player.wait(3400);
    EXPECT_FALSE(player.sees("followers this week"));
    prefs::set("previews", false);
    player.open();
    // Without previews the banner still comes, but doesn't say what it is about.
    EXPECT_TRUE(player.sees("Notification"));
}

TEST(Phone, KeepsTheArrangementOfItsApps) {
    PhonePlayer player;
    player.features(true);
    player.open().grab("Rizidi");
    EXPECT_TRUE(player.sees("Done"));
    player.carry(60, 620).drop(); // over the dock, which is full
    // The text is a version, the pages with a slash between them, and the dock. Rizidi took the
    // first place of the dock, and yt, which had to give way, went to the page.
    EXPECT_EQ(prefs::get("homeLayout"),
              "1|soundify,goggle,mail,settings,fakebook,yt,maps,vevedizir/amazone,pear,platforms,vudevodoro/|"
              "rizidi,ig,twitter,tiktok");
    EXPECT_TRUE(player.sees("UTube")); // an app on a page has its name below it

    // At the right edge the page turns after a while, under the held finger.
    player.grab("Goggle").carry(300, 400).wait(700);
    // By now the second page lies under the finger, and this spot is its first place: goggle comes
    // before amazone, and the apps of the first page close up.
    player.carry(60, 130).drop();
    player.tap("Done").wait(400);
    EXPECT_EQ(prefs::get("homeLayout"),
              "1|soundify,mail,settings,fakebook,yt,maps,vevedizir/goggle,amazone,pear,platforms,vudevodoro|"
              "rizidi,ig,twitter,tiktok");
    player.enter("home");
    player.open(); // on the page that was seen last
    EXPECT_TRUE(player.sees("Goggle"));
    // The page is remembered, the state in which apps can be moved is not.
    EXPECT_FALSE(player.sees("Done"));
}

TEST(Phone, OpensAppsAndComesBackOutOfThem) {
    PhonePlayer player;
    player.features(true);
    player.open().tap("Maps").wait(1000);
    EXPECT_EQ(player.scene(), "maps");
    player.save().exec("UPDATE data SET cash = 777");
    engine::scenes::leaveTo("socialmedia");
    player.wait(1000);
    // Coming back out of an app shows the home screen without the lock screen.
    EXPECT_TRUE(player.sees("Maps") && !player.sees("Swipe up to open"));
    EXPECT_TRUE(player.sees("$777")); // what was spent there
    engine::scenes::leaveTo("home");
}

TEST(Phone, TellsWhatGoesOn) {
    PhonePlayer player;
    // Gives the island more to tell than the song: a job in its first week, and few enough points
    // to count as low energy.
    player.save().exec("UPDATE data SET jobID = 3, jobWeeks = 1, weekpoints = 20");
    player.save().exec(
        "INSERT INTO songs (who, title, album, released, views2) VALUES (?, 'Night Bus', 1, 1, 420000), "
        "(?, 'Paper Crown', 1, 1, 5)",
        globals.Who, globals.Who);
    player.open();
    EXPECT_TRUE(player.sees("420K streams"));
    player.tap("island").wait(700);
    // The song shows the time that is left, with a minus sign.
    EXPECT_TRUE(player.sees("Night Bus") && player.sees("-2:"));
    player.tap("song after").wait(1500);
    EXPECT_TRUE(player.sees("Paper Crown"));
    player.tap("song before").tap("pause").wait(500); // soon after its start it is the way back
    std::string paused = player.texts();
    // Paused means that no text changes in three seconds, the remaining time included.
    EXPECT_TRUE(player.sees("Night Bus") && player.wait(3000).texts() == paused);
    // Each drag to the left turns the island to its next subject: song, job, energy.
    player.drag(200, 150, 120, 150).wait(500);
    EXPECT_TRUE(player.sees("week 1 of 2"));
    player.drag(200, 150, 120, 150).wait(500);
    EXPECT_TRUE(player.sees("Low energy"));
    // A tap beside the opened island closes it.
    player.tap(160, 500).wait(500);
    EXPECT_FALSE(player.sees("Low energy"));
}

TEST(Phone, StandsStillWithoutMotion) {
    PhonePlayer player;
    ui::motion::set(false);
    engine::scenes::leaveTo("socialmedia");
    // No wait before this line or after the tap: without motion the phone has to be unlocked, and
    // later left and locked, at once.
    EXPECT_TRUE(player.sees("Soundify"));
    EXPECT_TRUE(iphone::unlocked);
    player.tap(20, 30);
    EXPECT_EQ(player.scene(), "actions");
    EXPECT_FALSE(iphone::unlocked);
    // Motion is a global switch, so the tests after this one need it back.
    ui::motion::set(true);
}
