// How the pieces of a screen behave under a finger, and where they lie.
#include "ui/kit.h"

#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "sheet.h"
#include "ui/appkit.h"
#include "ui/functions.h"
#include "ui/page.h"

namespace game::ui {

TEST(Theme, ASmallerPlayAreaReplacesOnlyItsOwnEdges) {
    Player player = drawn([](Scene&) {}, {.width = 320, .height = 480});
    EXPECT_EQ(theme::screen().width, 320);
    globals.w = 288;
    globals.oX = 16;
    globals.h = 480;
    theme::ScreenRect screen = theme::screen();
    EXPECT_EQ(screen.left, 16);
    EXPECT_EQ(screen.right, 304);
    EXPECT_EQ(screen.top, 0);
    EXPECT_EQ(screen.bottom, 480);
    globals.w = globals.h = globals.oX = 0;
}

TEST(Kit, AButtonDimsWhilePressedAndADisabledOneSaysWhy) {
    std::string done;
    kit::Button button;
    Player player = drawn([&](Scene& sheet) {
        button = kit::button(sheet.view(),
                             {.label = "GO", .left = 20, .top = 100, .width = 200, .onTap = [&] { done += "go"; }});
        kit::button(sheet.view(), {.label = "WAIT",
                                   .left = 20,
                                   .top = 200,
                                   .width = 200,
                                   .style = kit::ButtonStyle::PLAIN,
                                   .disabled = true,
                                   .onTap = [&] { done += "wrong"; },
                                   .onDisabledTap = [&] { done += " why"; }});
    });
    player.wait();
    engine::script::down(60, 120);
    EXPECT_DOUBLE_EQ(button.background->alpha, 0.6);
    engine::script::up(60, 120);
    player.wait();
    EXPECT_DOUBLE_EQ(button.background->alpha, 1);
    player.tap("WAIT");
    EXPECT_EQ(done, "go why");
}

TEST(Appkit, AShortcutShowsALongNameWholeOnTwoLines) {
    double width = 0;
    Player player = drawn([&](Scene& sheet) {
        appkit::AppSkin().shortcuts(sheet.view(), 0, 288, {{.title = "Young Glowmont"}, {.title = "Playlists"}});
        width = engine::measure("Young Glowmont", {.font = theme::font::semi, .size = 11}).width;
    });
    EXPECT_GT(width, 72); // wouldn't fit on one
    std::string texts = player.texts();
    EXPECT_NE(texts.find("Young Glowmont\n"), std::string::npos) << texts;
}

TEST(Kit, SegmentsAnswerAlsoWhenTheyAreSelected) {
    std::string chosen;
    kit::Segmented control;
    Player player = drawn([&](Scene& sheet) {
        control =
            kit::segmented(sheet.view(), {.items = {"One", "Two"}, .width = 200, .onSelect = [&](size_t index) {
                                              chosen += std::to_string(index);
                                          }});
    });
    player.tap("One");
    EXPECT_EQ(control.thumb->x, 2);
    player.tap("Two").wait();
    EXPECT_EQ(control.thumb->x, 102);
    EXPECT_EQ(chosen, "01");
}

TEST(Kit, AToastGoesByItself) {
    Player player = drawn([](Scene& sheet) { kit::toast(sheet.view(), "SAVED", kit::Kind::GOOD); });
    player.wait(2300);
    EXPECT_TRUE(player.sees("SAVED"));
    player.wait(500);
    EXPECT_FALSE(player.sees("SAVED"));
}

TEST(Kit, ProgressShowsATinyPartAsADot) {
    Player player = drawn([](Scene& sheet) {
        EXPECT_EQ(kit::progressBar(sheet.view(), 0, 0, 200, 6, 0.001).bar->w, 6);
        EXPECT_EQ(kit::progressBar(sheet.view(), 0, 0, 200, 6, 1.7).bar->w, 200);
        EXPECT_FALSE(kit::progressBar(sheet.view(), 0, 0, 200, 6, 0).bar);
    });
}

TEST(Functions, RefusingTwiceLeavesTheLabelAsItWas) {
    Ref<Label> label;
    Player player = drawn([&](Scene& sheet) {
        label =
            kit::label(sheet.view(), "$5", 50, 50, {.color = theme::color::good, .anchorX = 0.5, .anchorY = 0.5});
    });
    functions::shake(label);
    player.wait(150);
    functions::shake(label);
    player.wait();
    EXPECT_EQ(label->rotation, 0);
    EXPECT_EQ(std::get<Color>(label->fill.get()), theme::color::good);
}

// ---- pages

TEST(Page, TheContentStartsBelowEveryKindOfHeader) {
    Player player = drawn([](Scene& sheet) {
        double top = theme::screen().top;
        auto back = [] {};
        Group& view = sheet.view();
        EXPECT_DOUBLE_EQ(page::header(view, "A"), top + 62);
        EXPECT_DOUBLE_EQ(page::header(view, "A", {.onBack = back, .subtitle = "b"}), top + 62);
        EXPECT_DOUBLE_EQ(page::header(view, "A", {.large = true}), top + 60);
        EXPECT_DOUBLE_EQ(page::header(view, "A", {.subtitle = "b", .large = true}), top + 82);
        EXPECT_DOUBLE_EQ(page::header(view, "A", {.onBack = back, .large = true}), top + 100);
        EXPECT_DOUBLE_EQ(page::header(view, "A", {.onBack = back, .subtitle = "b", .large = true}), top + 122);
    });
}

TEST(Page, TextsTooLongForTheirRowEndInWholeCharacters) {
    const std::string LONG = "一个非常非常长的标题没有任何手机屏幕能够容纳它真的没有任何手机屏幕能够容纳它";
    double width = 0;
    page::Grouped list;
    Player player = drawn([&](Scene& sheet) {
        page::scroll(sheet.view(), 0, [&](Group& content, double w) {
            width = w;
            list = page::group(content, 0, w, {{.title = LONG, .subtitle = LONG + LONG, .value = "$1,000,000"}});
            page::Release release{.id = 1, .title = LONG, .year = "1999"}, fits{2, "Rain on the Bandstand", "1998"};
            page::releaseList(sheet.view(), 300, {release, fits}, "album", [](const auto&) {});
            return list.bottom;
        });
    });
    player.wait();
    std::string texts = player.texts();
    EXPECT_EQ(texts.find("\uFFFD"), std::string::npos);
    EXPECT_NE(texts.find("一个非常非常长的标题"), std::string::npos) << texts;
    EXPECT_NE(texts.find("...\n"), std::string::npos) << texts;
    EXPECT_TRUE(player.sees("Rain on the Bandstand"));
    EXPECT_LE(list.rows[0].caption->x + list.rows[0].caption->width(), width - 16 - 60);
    EXPECT_TRUE(list.rows[0].caption->text->ends_with("…"));
}

TEST(Page, ARowTellsWhenASongCameOutAndShowsACoverInAnyCase) {
    Player player = drawn([](Scene& sheet) {
        EXPECT_EQ(page::songRows(sheet.view(), 288,
                                 {{.id = 1, .album = 1, .title = "A", .month = 33, .year = 1999},
                                  {.id = 2, .album = 7, .title = "B", .month = 48, .year = 1998}},
                                 [](const page::Song& song) { return song.title + " streams"; }),
                  160);
    });
    EXPECT_TRUE(player.sees("SEPT 1999"));
    EXPECT_TRUE(player.sees("DEC 1998"));
    EXPECT_TRUE(player.sees("B streams"));
}

TEST(Page, OnlyRowsThatLeadOnShowAnArrow) {
    std::string tapped;
    Player player = drawn([&](Scene& sheet) {
        auto tap = [&](const char* name) { return [&tapped, name] { tapped += name; }; };
        page::group(sheet.view(), 0, 288,
                    {{.title = "Open", .onTap = tap("a")},
                     {.title = "Switch", .chevron = false, .onTap = tap("b")},
                     {.title = "Delete", .destructive = true, .onTap = tap("c")},
                     {.title = "Plain"}});
    });
    player.tap("Open").tap("Switch").tap("Delete");
    EXPECT_EQ(tapped, "abc");
}

} // namespace game::ui
