// Charts under a finger, maps, and the player's own pictures and profile.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/widgets.h"
#include "sheet.h"
#include "ui/flatmap.h"
#include "ui/globe.h"
#include "ui/page.h"
#include "ui/photo.h"
#include "ui/profile_editor.h"
#include "ui/statkit.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace game::ui {

TEST(Statkit, HistoryBringsTheWeekBeforeItsRange) {
    db::Connection db(":memory:");
    db.exec("CREATE TABLE stats (who INT, id INTEGER PRIMARY KEY, week INT, year INT, money INT, streams INT, "
            "sales INT, "
            "yt INT, ig INT, twitter INT, tictok INT)");
    for (int week = 1; week <= 10; week++) {
        db.exec("INSERT INTO stats (who, week, year, money, twitter, tictok) VALUES (3, ?, 1999, ?, 7, ?)", week,
                week * 100, week < 8 ? std::nullopt : std::optional(5));
        db.exec("INSERT INTO stats (who, week, year, money) VALUES (4, ?, 1999, 1)", week);
    }
    auto points = statkit::history(db, 3, 4);
    ASSERT_EQ(points.size(), 5u);
    EXPECT_EQ(points.front().week, 6);
    EXPECT_EQ(points.back().cash, 1000);
    EXPECT_EQ(points.back().tw, 7);
    EXPECT_EQ(points.front().tictok, 5); // not known yet then
    EXPECT_EQ(points.back().streams, 0);
    EXPECT_EQ(statkit::history(db, 3).size(), 10u);
    EXPECT_EQ(statkit::weekLabel(points.back()), "Week 10 · 1999");
    EXPECT_EQ(statkit::monthLabel(points.back()), "Mar 1999");
}

TEST(Statkit, AFingerReadsSingleValuesWhileThePageStandsStill) {
    Ref<ScrollView> list;
    Player player = drawn([&](Scene& sheet) {
        list = page::scroll(sheet.view(), 0, [](Group& content, double width) {
            statkit::line(content, 0, 100, width, 100, {10, 20, 30, 40, 50},
                          {.labelOf = [](size_t i) { return "week " + std::to_string(i + 1); }});
            return 2000.0;
        });
    });
    player.wait();
    double left = page::MARGIN, width = theme::screen().width - 2 * page::MARGIN;
    engine::script::down(left + 0.5 * width, 150);
    EXPECT_TRUE(player.sees("30  ·  week 3"));
    for (int step = 1; step <= 40; step++)
        engine::script::moveTo(left + (0.5 + step * 0.006) * width, 150 - step * 2);
    EXPECT_TRUE(player.sees("40  ·  week 4"));
    auto ticks = std::count_if(engine::device::requests().begin(), engine::device::requests().end(),
                               [](const auto& request) { return request.kind == "vibrate"; });
    EXPECT_EQ(ticks, 2); // one for each value, not for each move
    engine::script::up(left + 0.74 * width, 70);
    EXPECT_FALSE(player.sees("40  ·  week 4"));
    player.wait();
    EXPECT_EQ(list->position(), 0);
}

TEST(Statkit, ALongCareersBarsStayInTheirCard) {
    std::vector<double> weeks(900, 5);
    weeks[450] = 10; // a single great one
    Player player = drawn([&](Scene& sheet) {
        statkit::bars(sheet.view(), 0, 0, 260, 90, weeks);
        statkit::bars(sheet.view(), 0, 100, 260, 90, {1, 0, -4});
    });
    auto& chart = dynamic_cast<Group&>(scenes::view("sheet")->child(0));
    auto& bars = dynamic_cast<engine::Bars&>(chart.child(1));
    EXPECT_LE(bars.bars->size(), 260u);
    EXPECT_LE(bars.barWidth * double(bars.bars->size()), 260 + 1e-6);
    EXPECT_EQ(std::ranges::count(bars.bars.get(), 90, &engine::Bars::Bar::height), 1);
    auto& few = dynamic_cast<engine::Bars&>(dynamic_cast<Group&>(scenes::view("sheet")->child(1)).child(1));
    ASSERT_EQ(few.bars->size(), 12u);
    EXPECT_EQ(few.bars.get()[9].height, 90);
    EXPECT_EQ(few.bars.get()[10].height, 0);
    EXPECT_EQ(few.bars.get()[11].height, 0);
}

TEST(Statkit, PagesWithOneKeyShareTheirRange) {
    std::optional<int> chosen;
    Player player = drawn([&](Scene& sheet) {
        statkit::range(sheet.view(), 0, 0, 280, "test", [&](auto weeks) { chosen = weeks; });
    });
    EXPECT_EQ(statkit::weeks("test").weeks, 12);
    player.tap("1Y");
    EXPECT_EQ(chosen, 48);
    EXPECT_EQ(statkit::weeks("test").weeks, 48);
}

// ---- maps

TEST(Globe, APlaceFacesTheViewerAtItsOwnLongitudeAndTilt) {
    double radian = std::numbers::pi / 180;
    globe::Point3 place = globe::project(20, 170, 170 * radian, 20 * radian);
    EXPECT_NEAR(place.x, 0, 1e-12);
    EXPECT_NEAR(place.y, 0, 1e-12);
    EXPECT_NEAR(place.z, 1, 1e-12);
    EXPECT_LT(globe::project(0, 180, 0, 0).z, 0);
}

TEST(Globe, AFingerPicksThePlaceUnderItAndFocusTakesTheShorterWay) {
    std::string tapped;
    Ref<globe::GlobeView> globe;
    Player player = drawn([&](Scene& sheet) {
        std::vector<MapDot> dots{{.lat = 20, .lon = 170, .code = "near"},
                                 {.lat = 20, .lon = -10, .code = "behind"}};
        globe = globe::new_(sheet.view(), 160, 200, 100,
                            {.lon = 170, .dots = dots, .onTap = [&](const std::string& code) { tapped += code; }});
    });
    ASSERT_TRUE(globe);
    player.wait(200).tap(165, 205).tap(160, 270);
    EXPECT_EQ(tapped, "near");
    globe->focus(20, -170); // 20 degrees on, through the date line
    player.wait(300);
    player.tap(160, 200); // still near the first place: the other way round it would have passed "behind"
    EXPECT_EQ(tapped.find("behind"), std::string::npos);
}

TEST(Flatmap, ReachRunsFromGreyOverBlueToTeal) {
    EXPECT_EQ(flatmap::reachColour(-1), (Color{0.42, 0.44, 0.52}));
    EXPECT_NEAR(flatmap::reachColour(0.4).r, 0.4, 1e-12);
    EXPECT_NEAR(flatmap::reachColour(1).g, 0.8, 1e-12);
}

// ---- pictures and profiles

TEST(Photo, APickedPhotoIsShrunkAndCanBeGivenToAPost) {
    Player player = drawn([](Scene&) {});
    globals.Who = 3;
    std::string waiting = photo::pendingName("ig");
    EXPECT_FALSE(photo::exists(waiting));
    engine::device::answerPhotos(engine::files::path("resources:images/world/globe.png")); // 2048 x 1024
    bool done = false;
    photo::attach("ig", [&] { done = true; });
    player.wait();
    EXPECT_TRUE(done);
    EXPECT_TRUE(photo::exists(waiting));
    Ref<Image> picture = engine::addImage(scenes::view("sheet"), waiting);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->w, 1280);
    EXPECT_EQ(picture->h, 640);
    EXPECT_TRUE(photo::finalize("ig", 3, 17));
    EXPECT_FALSE(photo::exists(waiting));
    photo::Frame frame = photo::frame(scenes::view("sheet"), photo::postName(3, 17), 160, 0, 200);
    EXPECT_EQ(frame.height, 112); // not flatter than 0.56
    engine::files::remove(photo::postName(3, 17));
    EXPECT_FALSE(photo::exists(photo::postName(3, 17)));
    EXPECT_FALSE(photo::frame(scenes::view("sheet"), photo::postName(3, 17), 160, 0, 200).group);
}

TEST(ProfileEditor, SavesWhatWasTypedAndCountsCharacters) {
    profile_editor::Draft saved;
    auto open = [&](Group& parent, const std::string& bio) {
        profile_editor::open(parent, {.picture = "ig3.jpg",
                                      .bioMax = 5,
                                      .name = "Nova",
                                      .bio = bio,
                                      .namePlaceholder = "your name",
                                      .onSave = [&](auto& name, auto& bio) {
                                          saved = {name, bio};
                                      }});
    };
    Player player = drawn([&](Scene& sheet) { open(sheet.view(), "żółć!"); });
    EXPECT_TRUE(player.sees("5 / 5"));
    EXPECT_FALSE(player.sees("Remove photo"));
    player.type("your name", "Ada").type("Tell people about yourself", "Ждём 🎵").tap("Save");
    EXPECT_EQ(saved.name, "Ada");
    EXPECT_EQ(saved.bio, "Ждём 🎵");
    EXPECT_FALSE(player.sees("Edit profile"));
}

TEST(ProfileEditor, ComesBackWithTheTypedTextsAfterANewPhoto) {
    std::function<void(const profile_editor::Draft&)> open;
    Player player = drawn([&](Scene& sheet) {
        open = [&](const profile_editor::Draft& texts) {
            profile_editor::open(sheet.view(), {.picture = "ig3.jpg",
                                                .banner = "banner3.jpg",
                                                .name = texts.name,
                                                .bio = texts.bio,
                                                .namePlaceholder = "your name",
                                                .onReopen = open});
        };
        open({"Nova", ""});
    });
    engine::device::answerPhotos(engine::files::path("resources:nophoto.jpg"));
    player.type("your name", "Ada").tap("Change photo").wait();
    EXPECT_TRUE(player.sees("Remove photo"));
    EXPECT_TRUE(player.sees("Ada"));
    player.tap("Cancel");
    EXPECT_TRUE(photo::exists("ig3.jpg"));
}

// Every piece at once, in every language, with and without motion.
TEST(Toolkit, ShowsAllPiecesInEveryLanguage) {
    for (int language = 1; language <= 14; language++) {
        globals.L = language;
        Player player("toolkit");
        player.wait(1000);
        EXPECT_TRUE(player.sees(i18n::tr("$1.2m")));
        scenes::leaveTo("toolkit_app");
        scenes::leaveTo("toolkit_cover");
        player.wait();
        EXPECT_EQ(player.scene(), "toolkit_cover");
    }
    globals.L = 1;
}

} // namespace game::ui
