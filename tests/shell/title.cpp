#include "core/db/connection.h"
#include "engine/base/files.h"
#include "engine/sound.h"
#include "player.h"
#include "shell/start.h"
#include "ui/glowmontlogo.h"
#include "ui/intro.h"
#include "ui/intro_sign.h"
#include "ui/motion.h"
#include "ui/music.h"

#include <cmath>

using namespace game;
namespace intro = ui::intro;
namespace glowmontlogo = ui::glowmontlogo;

namespace {

struct Title : Player {
    explicit Title(bool withIntro = false) {
        shell::start();
        intro::played = !withIntro;
        engine::scenes::enter("lobby");
    }
    bool reaches(const std::string& text) { return engine::script::find(text).has_value(); }
};

} // namespace

TEST(Title, ShowsNewNotesAsNewOnce) {
    Title title;
    EXPECT_TRUE(title.sees("NEW"));
    EXPECT_EQ(engine::files::read("lobby_prefs.txt"), "announcement=33\n");
    engine::scenes::remove("lobby");
    engine::scenes::enter("lobby");
    EXPECT_FALSE(engine::script::find("NEW", 1, false)->text == "NEW");
}

TEST(Title, KeepsItsPlaceWhenANoteIsOpened) {
    Title title;
    title.scrollTo("Before the internet").wait();
    double before = engine::script::find("VERSION 2.5")->y;
    title.tap("VERSION 2.5");
    EXPECT_NEAR(engine::script::find("VERSION 2.5")->y, before, 1);
    EXPECT_TRUE(title.scrollTo("VINYL").sees("VINYL"));
}

TEST(Title, AppliesTheSavedLanguageOnItsSecondScreen) {
    Title title;
    globals.db->exec("UPDATE game SET language = 4");
    EXPECT_EQ(globals.L, 1);
    title.tap("PLAY").wait(2500);
    EXPECT_EQ(title.scene(), "welcomeScreen");
    EXPECT_EQ(globals.L, 4);
    globals.L = 1;
}

TEST(Intro, EndsWithATapAfterItsFirstSecond) {
    Title title(true);
    title.wait(900).tap(160, 300).wait(50);
    EXPECT_FALSE(title.reaches("PLAY"));
    title.wait(150).tap(160, 300).wait(260);
    EXPECT_TRUE(title.reaches("PLAY"));
}

TEST(Intro, LastsAsLongAsItsWritingAndIsShortWithMotionOff) {
    for (auto [motion, duration] : {std::pair{true, 5530.0}, {false, 1900.0}}) {
        Title title;
        ui::motion::set(motion);
        intro::played = false;
        bool done = false;
        intro::play(engine::scenes::view("lobby"), [&] { done = true; });
        title.wait(duration - 40);
        EXPECT_FALSE(done);
        title.wait(80);
        EXPECT_TRUE(done);
    }
    ui::motion::set(true);
}

TEST(Intro, HasAWholeSignature) {
    EXPECT_NEAR(ui::intro_sign::lines().front().length, 946, 0.5);
    for (const ui::intro_sign::Line& line : ui::intro_sign::lines()) {
        double way = 0;
        for (const ui::intro_sign::Stroke& stroke : line.strokes) {
            EXPECT_DOUBLE_EQ(stroke.start, way);
            EXPECT_NEAR(double(stroke.points.size()), stroke.length / 2 + 1, 1);
            for (engine::Point p : stroke.points) {
                EXPECT_LT(std::abs(p.x), 340.5);
                EXPECT_LT(std::abs(p.y), 141.75);
            }
            way += stroke.length;
        }
    }
}

TEST(TitleLogo, EndsByItselfByATapOrNotAtAll) {
    Player player("lobby");
    Ref<Group> view = engine::scenes::view("lobby");
    int completed = 0;
    auto logo = [&](double speed) {
        completed = 0;
        return glowmontlogo::new_(
            view, {.width = 270, .x = 160, .y = 300, .speed = speed, .onComplete = [&] { completed++; }});
    };
    Ref<glowmontlogo::TitleLogo> one = logo(0.5);
    player.wait(1850);
    EXPECT_EQ(completed, 0);
    player.wait(160);
    EXPECT_EQ(completed, 1);
    one->destroy();

    Ref<glowmontlogo::TitleLogo> two = logo(1);
    player.wait(500).tap(160, 300).wait(60).tap(160, 300).wait(5000);
    EXPECT_EQ(completed, 1);
    two->destroy();

    Ref<glowmontlogo::TitleLogo> three = logo(1);
    player.wait(500);
    three->destroy();
    player.wait(5000);
    EXPECT_EQ(completed, 0);
    EXPECT_FALSE(three);
}

TEST(Soundtrack, IsSteeredFromItsScreen) {
    Title title;
    globals.db->exec("UPDATE game SET tutorial = 0");
    engine::scenes::leaveTo("soundtrack");
    title.wait(1000);
    EXPECT_TRUE(title.sees("Music is off: tap a track to play it, or turn music on in Settings."));
    title.tap("Mirror Room").wait(3100);
    EXPECT_TRUE(title.sees("0:03 / 2:38"));
    title.tap("play.png").wait(5000).tap("forward.png").wait(1100);
    EXPECT_TRUE(title.sees("0:01 / 2:50"));
    title.tap("backward.png").tap("backward.png").wait(160'000); // Left Lane, Slow: nothing follows while it is off
    EXPECT_TRUE(title.sees("2:40 / 2:40"));
    globals.db->exec("UPDATE game SET tutorial = 1");
    title.tap("play.png").wait(161'000);
    EXPECT_EQ(ui::music::current().title, "Mirror Room");
    title.tap(30, 30).wait(3000); // out: the music plays on
    EXPECT_EQ(title.scene(), "options");
    EXPECT_TRUE(ui::music::current().playing);
    engine::sound::stop(0);
}
