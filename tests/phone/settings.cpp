// The phone's Settings: every page opens, and what is chosen there works beyond them.
#include "phone/settings/settings.h"

#include "career_player.h"
#include "engine/base/files.h"
#include "engine/sound.h"
#include "engine/time.h"
#include "engine/widgets.h"
#include "phone/settings/model.h"
#include "ui/iphone/clock.h"
#include "ui/motion.h"
#include "ui/music.h"

#include <algorithm>

using namespace game;
namespace prefs = ui::phone_prefs;
namespace model = phone::settings::model;
namespace ios = ui::ios;
namespace script = engine::script;

namespace {

// Begins with the default settings of a new career. Motion is global and some tests switch it off,
// so the destructor turns it on whatever happened.
struct Owner : CareerPlayer {
    explicit Owner(engine::Config config = {}) : CareerPlayer(2012, std::move(config)) {
        prefs::newCareer(globals.Who);
    }
    ~Owner() { ui::motion::set(true); }
    Owner& page(const std::string& id) {
        enter("phone_settings", {{"page", id}});
        return *this;
    }
    // The switch of this row.
    Owner& flip(const std::string& row, int nth = 1) {
        scrollTo(row);
        // The title needn't be something a tap reaches, hence the false. The switch itself has no
        // text, so it is hit by its place: 50 from the right edge, at the height of the title.
        script::Seen title = script::find(row, nth, false).value();
        Player::tap(engine::app::contentWidth() - 50, title.y + title.height / 2);
        wait();
        return *this;
    }
    Owner& go(const std::string& row) {
        scrollTo(row).tap(row).wait();
        return *this;
    }
    // The phone's home screen, as it lies behind the app; another one after it was drawn anew.
    static uint64_t phone() { return engine::scenes::view("socialmedia").id(); }
    // Settings are entered on top of the phone, not instead of it, so that the home screen stays
    // behind them and its id can be compared.
    Owner& open() {
        enter("socialmedia");
        engine::scenes::enter("phone_settings");
        wait();
        return *this;
    }
};

} // namespace

TEST(PhoneSettings, HasAllItsPages) {
    for (const char* appearance : {"light", "dark"}) {
        // A narrow screen with large text is the hardest case for the width.
        Owner player({.width = 320, .height = 480});
        prefs::set("appearance", appearance);
        prefs::set("textSize", 4);
        // A new page needs this number raised.
        EXPECT_EQ(phone::settings::pages().size(), 46);
        for (const auto& [id, page] : phone::settings::pages()) {
            player.page(id);
            // A page that makes its own title may show as little as one text; the others need at
            // least three.
            EXPECT_GT(script::texts().size(), page.titleOf ? 0 : 2) << id;
            for (const script::Seen& seen : script::texts()) {
                engine::Box box = seen.object->screenBounds();
                EXPECT_TRUE(box.x >= 0 && box.right() <= 320) << id << " cuts off " << seen.text;
            }
        }
    }
}

TEST(PhoneSettings, TellsOfTheCareer) {
    // Spaces and hyphens are dropped and the rest becomes lower case.
    EXPECT_EQ(model::mailName("DJ Ice-T 2"), "djicet2");
    EXPECT_EQ(model::initials("DJ Ice-T 2"), "DI");
    // Counts letters, not bytes: the accented one takes two bytes in UTF-8.
    EXPECT_EQ(model::initials("élan"), "É");
    EXPECT_EQ(model::initials(""), "?");
    EXPECT_EQ(model::modelNumber(1), "MX1037LL/A");
    EXPECT_EQ(model::serialNumber(1, "Nova"), "FNOV107919");
    // Letters outside the Latin alphabet are left out of the serial number; the digits stay the
    // same for the same career.
    EXPECT_EQ(model::serialNumber(1, "Ян"), "F107919");
    EXPECT_EQ(model::screenTime(5), "4h 52m");
    EXPECT_EQ(model::screenTime(8), "3h 13m");
    EXPECT_NEAR(model::cellular(10)[0].gigabytes, 5.7, 1e-9);

    Owner player;
    player.save().exec("INSERT INTO stats (who, week, year, money) VALUES (?1, 3, 2012, 1000), (?1, 4, 2012, -500)",
                       globals.Who);
    EXPECT_TRUE(player.page("wallet").sees("-$500"));
    EXPECT_FALSE(player.page("bluetooth").sees("Car Audio"));
    player.save().exec("INSERT INTO vehicles (who, id, bought) VALUES (?, 999, 1)", globals.Who);
    EXPECT_TRUE(player.page("bluetooth").sees("Car Audio"));

    player.save().exec("INSERT INTO partners (id, who, name, age, metAbs, ended) VALUES (1, ?, 'Robin', 31, ?, 0)",
                       globals.Who, 2012 * 48 + 1);
    player.save().exec(
        "INSERT INTO partner_children (who, partnerId, name, sex, bornAbs) VALUES (?, 1, 'Kim', 'boy', ?)",
        globals.Who, 2012 * 48 + 1 - 28);
    EXPECT_TRUE(player.page("family").sees("Partner · age 31"));
    EXPECT_TRUE(player.sees("Son · 7 months"));

    player.save().exec("UPDATE data SET weekpoints = 130");
    EXPECT_TRUE(player.page("root").sees("130%"));
    // The same 130 points are shown as they are on the first page, but the battery stops at 100.
    EXPECT_TRUE(player.page("battery").sees("100%"));
}

TEST(PhoneSettings, FindPages) {
    Owner player;
    player.page("root").go("Search");
    EXPECT_TRUE(player.sees("Accessibility"));
    player.type("Search", "SEC").submit().wait();
    // Compares the whole screen, so that a result too many fails as well. Upper and lower case
    // don't matter, and the word may stand anywhere in the title.
    EXPECT_EQ(player.texts(), "Settings\nSearch\nSEC\nPrivacy & Security\nSign-In & Security\n");
    player.go("Privacy & Security").go("back");
    EXPECT_TRUE(player.sees("SEC")); // as it was left
    player.type("Search", "health").submit().wait();
    EXPECT_TRUE(player.sees("No Results for \"health\""));
    player.go("back").go("Search");
    // A search that is opened anew starts empty and lists the pages again.
    EXPECT_TRUE(player.sees("About"));
}

TEST(PhoneSettings, ConnectAndDisconnect) {
    Owner player;
    player.page("root").flip("Airplane Mode");
    EXPECT_FALSE(player.sees("Studio 5G"));
    // Airplane mode also silences the notifications.
    EXPECT_FALSE(prefs::notificationsShow());
    player.go("Wi-Fi");
    EXPECT_TRUE(player.sees("Airplane Mode is on. Turning Wi-Fi on turns it off."));
    // The page shows "Wi-Fi" more than once, and the second is the row with the switch. Turning it
    // on ends airplane mode, so a network can be chosen.
    player.flip("Wi-Fi", 2).go("Label HQ");
    EXPECT_FALSE(prefs::on("airplane"));
    player.go("back");
    EXPECT_TRUE(player.sees("Label HQ"));
}

TEST(PhoneSettings, DrawThePhoneAnewOnlyWhenItLooksDifferent) {
    Owner player;
    uint64_t phone = player.open().phone();
    player.go("Wallet & Pear Pay").flip("Express Transit").go("back").tap("Home").wait(2000);
    EXPECT_EQ(player.scene(), "socialmedia");
    // Express Transit changes nothing on the home screen, so the same view must still be there.
    // The battery percentage below does show, so the id has to differ.
    EXPECT_EQ(player.phone(), phone);

    engine::scenes::enter("phone_settings");
    player.wait();
    player.go("Battery").flip("Battery Percentage").tap("home indicator").wait(2000);
    EXPECT_EQ(player.scene(), "socialmedia");
    EXPECT_NE(player.phone(), phone);

    // Also when the way out leads through the game's help.
    engine::scenes::enter("phone_settings");
    player.wait();
    player.go("General").go("Date & Time").flip("24-Hour Time");
    EXPECT_FALSE(prefs::on("clock24"));
    player.go("back").go("back").drag(160, 500, 160, 100).wait();
    player.go("Game Help");
    EXPECT_EQ(player.scene(), "help");
    // On this way the outdated view is thrown out altogether, and there is no id left to compare.
    EXPECT_FALSE(engine::scenes::view("socialmedia"));
}

TEST(PhoneSettings, ChangeTheGame) {
    Owner player;
    player.page("sounds").flip("Game Music").flip("Silent Mode");
    // The music switch is kept in the column tutorial, where 0 means off.
    EXPECT_EQ(player.number("SELECT tutorial FROM game"), 0);
    // Either will do: music that was stopped, or music that never began.
    EXPECT_TRUE(engine::sound::paused(ui::music::CHANNEL) || !engine::sound::playing(ui::music::CHANNEL));
    EXPECT_EQ(engine::sound::volume(7), 0);
    // A short wait, not one until all is still, because the message would be gone by then.
    player.go("Ringtone").tap("Siren").wait(100);
    EXPECT_TRUE(player.sees("Silent Mode is on."));
    EXPECT_EQ(prefs::get("ringtone"), "Siren");

    player.page("language").go("Polski");
    // The choice has to reach both the running game and the save.
    EXPECT_EQ(globals.L, 2);
    EXPECT_EQ(player.number("SELECT language FROM game"), 2);
    EXPECT_TRUE(player.sees("PREFERRED LANGUAGE")); // the phone goes on in English

    player.page("motion").flip("Reduce Motion");
    EXPECT_FALSE(ui::motion::enabled());

    // What the save refuses stays as it was, and the player hears of it.
    player.save().exec("CREATE TRIGGER full BEFORE UPDATE ON game BEGIN SELECT RAISE(ABORT, 'full'); END");
    // Has to come before the changes that are refused, or the errors they raise would fail the
    // test.
    player.expectErrors();
    player.page("language").tap("Deutsch").wait(100);
    EXPECT_EQ(globals.L, 2);
    EXPECT_TRUE(ui::kit::toasted());
    player.page("sounds").flip("Game Music");
    // Still 0 from the first flip above: the refused one didn't turn the music on.
    EXPECT_EQ(player.number("SELECT tutorial FROM game"), 0);
}

TEST(PhoneSettings, ChangeHowThePhoneLooks) {
    Owner player;
    // A reference, so it shows the colours as they change.
    const ios::Palette& palette = ios::C;
    player.page("display").go("Light");
    EXPECT_EQ(palette.cell, engine::WHITE);
    EXPECT_TRUE(ios::light);

    script::Seen slider = script::find("brightness").value();
    double y = slider.y + slider.height / 2;
    player.drag(slider.x + slider.width - 20, y, 0, y).wait();
    // The finger goes all the way to the edge, but brightness stops at 0.30, which keeps the
    // screen readable.
    EXPECT_EQ(prefs::get("brightness"), "0.30");
    EXPECT_TRUE(player.sees("BRIGHTNESS")); // the veil hides nothing, and taps pass through it
    player.go("Text Size").go("text size 4");
    EXPECT_EQ(ios::textSize(16), 19);

    engine::files::write("mine.jpg", engine::files::read("resources:nophoto.jpg").value());
    // The answer has to be ready before the button asks for a photo.
    engine::device::answerPhotos(engine::files::path("mine.jpg"));
    player.page("wallpaper").go("Choose a Photo...");
    std::string photo = prefs::get("wallpaperPhoto").value();
    EXPECT_TRUE(engine::files::exists(photo));
    EXPECT_EQ(prefs::get("wallpaper"), "photo");
    player.go("Remove Photo");
    EXPECT_EQ(prefs::get("wallpaper"), "waves");
    // Removing the photo only changes the wallpaper; the file stays.
    EXPECT_TRUE(engine::files::exists(photo));
}

TEST(PhoneSettings, GoBackToHowTheyCame) {
    Owner player;
    // Three settings that differ from the defaults, so that the reset shows in each of them.
    ui::motion::set(false);
    prefs::set("appearance", "light");
    prefs::set("focus", "work");
    // The first tap turns the row into a question in the same place. The two quick ones after it
    // must not count as the answer.
    player.page("general").go("Transfer or Reset iPear").tapThrice("Reset All Settings");
    EXPECT_TRUE(prefs::focus()); // an impatient finger isn't an answer
    player.go("back").go("Transfer or Reset iPear");
    // Leaving the page takes the question back.
    EXPECT_FALSE(player.sees("Tap Again to Reset All Settings"));
    // After this pause a tap on the question is taken as meant.
    player.tap("Reset All Settings").wait(600);
    player.go("Tap Again to Reset All Settings");
    EXPECT_TRUE(player.sees("Young Glowmont")); // the first page
    EXPECT_FALSE(prefs::focus());
    EXPECT_FALSE(ios::light);
    EXPECT_TRUE(ui::motion::enabled());
}
