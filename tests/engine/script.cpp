/*
 * Sets up small scenes and drives them by text commands, checking the answers against what the
 * handlers noted. Each test makes its Player before it fills the stage. Commands go through the
 * local play, which gives back one line for each command that was carried out or failed.
 */
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "player.h"

#include <sstream>

using namespace engine;

namespace {

Ref<Label> label(Group& group, const std::string& text, double x, double y) {
    Ref<Label> made = group.add<Label>(text);
    made->x = x, made->y = y;
    return made;
}

// Plays commands and gives all answers.
std::string play(const std::string& commands) {
    std::istringstream input(commands);
    std::ostringstream output;
    script::play(input, output);
    return output.str();
}

} // namespace

TEST(Script, SeesWhatAPlayerSeesInReadingOrder) {
    Player player;
    label(stage(), "covered", 160, 300);
    Ref<Rect> card = stage().add<Rect>(320, 100);
    card->x = 160, card->y = 300;
    label(stage(), "below", 80, 300);
    // Labels at nearly the same height are read as one line: "left" at 103 comes before "right" at
    // 101.
    label(stage(), "right", 240, 101);
    label(stage(), "left", 80, 103);
    label(stage(), "hidden", 80, 150)->visible = false;
    label(stage(), "clear", 80, 150)->alpha = 0;
    label(stage(), "outside", -200, 150);
    Ref<ScrollView> list = stage().add<ScrollView>(320, 100);
    list->y = 400;
    // The rows' middles lie at 25, 75, 125 and so on, so a window 100 high shows only the first
    // two.
    for (int i = 0; i < 20; ++i) label(list->content(), "row " + std::to_string(i), 100, 25 + i * 50);
    EXPECT_EQ(player.texts(), "left\nright\nbelow\nrow 0\nrow 1\n");
    player.scrollTo("row 15");
    EXPECT_TRUE(player.sees("row 15"));
}

TEST(Script, TapsOnlyWhatAFingerReaches) {
    Player player;
    std::string tapped;
    auto button = [&](const char* name, double y) {
        Ref<Rect> ground = stage().add<Rect>(200, 40);
        ground->x = 160, ground->y = y;
        ground->onTap([&tapped, name](const Tap&) { return tapped += name, true; });
        label(stage(), name, 160, y);
    };
    button("PLAY", 100);
    button("PLAY AGAIN", 200);
    label(stage(), "plain", 160, 400);
    Ref<Rect> picture = stage().add<Rect>(40, 40);
    picture->x = 160, picture->y = 300;
    picture->fill = PictureFill{.file = "icons/create.png"};
    picture->onTap([&](const Tap&) { return tapped += "+", true; });
    // "PLAY" also fits "PLAY AGAIN", so a number picks among the matches: 2:PLAY is the second. A
    // picture answers to its file's name without the folder, and two numbers are a place, here the
    // first button.
    EXPECT_EQ(play("tap PLAY\ntap 2:PLAY\ntap create.png\ntap 160 100\ntap plain\ntap STOP\n"),
              "ok\nok\nok\nok\nfailed: a tap doesn't reach \"plain\"\nfailed: \"STOP\" isn't seen\n");
    EXPECT_EQ(tapped, "PLAYPLAY AGAIN+PLAY");
    Ref<Rect> veil = stage().add<Rect>(2000, 2000);
    // See-through, but it swallows taps: "PLAY" is still seen and yet out of reach.
    veil->fill = BLACK.withAlpha(0.4);
    veil->onTap([](const Tap&) { return true; });
    EXPECT_EQ(play("tap PLAY"), "failed: a tap doesn't reach \"PLAY\"\n");
    EXPECT_TRUE(player.sees("PLAY"));
}

TEST(Script, FindsFieldsByTheLabelBesideThem) {
    Player player;
    for (int i = 0; i < 2; ++i) {
        label(stage(), i ? "City" : "Name", 40, 100 + i * 50);
        Ref<TextField> field = stage().add<TextField>(150, 30);
        field->x = 200, field->y = 100 + i * 50;
    }
    // Only the first "=" parts name and value, so Name gets "a=b". Without one the command fails
    // and lists the fields by their contents.
    EXPECT_EQ(play("type City=Oslo\ntype Name=a=b\ntype nobody\n"),
              "ok\nok\nfailed: no such field; there are \"a=b\", \"Oslo\"\n");
    EXPECT_EQ(player.texts(), "Name\na=b\nCity\nOslo\n");
}

TEST(Script, AFaultInsideTheGameFailsTheCommand) {
    Player player;
    player.expectErrors();
    Ref<Rect> button = stage().add<Rect>(600, 600);
    button->onTap([](const Tap&) -> bool { throw std::runtime_error("no such song"); });
    // The thrown error becomes the answer to its own line, and later commands still run. The
    // remark and the empty line get no answer, so five lines give three.
    EXPECT_EQ(play("tap 50 50\nwait 10\n# a remark\n\ndance\n"),
              "failed: tap: no such song\nok\nfailed: there is no command \"dance\"\n");
}
