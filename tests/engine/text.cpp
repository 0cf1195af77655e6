/*
 * Checks how texts are measured, broken into lines, aligned and made to fit. Many checks hold one
 * measurement against another, such as a text's height against that of a single line, so that few
 * numbers depend on a font. Others look at the glyphs of a layout. Tests that add labels use the
 * shared stage without a Player and therefore clear it at their end; the text hooks are shared
 * too, and the test that sets them takes them off again.
 */
#include "engine/text.h"
#include "engine/text/layout.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// A font added here is put through both the character check and the check of the narrow space
// below.
const std::vector<std::string> FONTS = {"fonts/Inter-Regular.ttf",
                                        "fonts/Inter-Bold.ttf",
                                        "fonts/InterDisplay-Bold.ttf",
                                        "fonts/black.ttf",
                                        "fonts/ybold.ttf",
                                        "fonts/helvetica-255/Helvetica.ttf",
                                        "fonts/DejaVuSans.ttf",
                                        "fonts/semiitalic.ttf",
                                        "fonts/Inter/static/Inter_18pt-Black.ttf",
                                        "fonts/reg.ttf",
                                        "fonts/missing-font.ttf",
                                        "fonts/NotoSansSC-Subset.ttf",
                                        "fonts/BrownBold.ttf",
                                        "fonts/instagraph/Nelphim-Italic.otf"};

bool hasEmptyBox(const std::string& text, const std::string& font) {
    // In a font file, glyph 0 is the one drawn for a character that the font lacks, so a single
    // such glyph means the player would see an empty box.
    for (const text::Glyph& glyph : text::layout(text, {font})->glyphs)
        if (glyph.index == 0) return true;
    return false;
}

} // namespace

TEST(Text, EveryFontShowsEveryCharacterThatPlayersMeet) {
    for (const std::string& font : FONTS)
        for (std::string text :
             {"“ ” ’ · • – — − … ‹ › × ± © ✓ ★ ♥ ♫ ▲ ▼ ▶ → ↑ ↓ ↪ ⌫",
              "Zażółć gęślą jaźń Ąčęėįšųū Ščúť Łódź ÅÄÖ ñ¿¡ ß", "Привет, мир Ёё Її", "Ελλάδα",
              "音乐人生 音樂 日本のカタカナ 한국어", "العربية ١٢٣", "עברית हिन्दी বাংলা தமிழ் ไทย ქართული",
              "❤️ 🔥 🏆 🥇 👏🏽 🇵🇱 👨‍👩‍👧 🎵"})
            EXPECT_FALSE(hasEmptyBox(text, font)) << font << ": " << text;
}

TEST(Text, LineHeightAndLetterSpacingDontDependOnTheScript) {
    double line = measure("Night Bus", {"fonts/Inter-Regular.ttf", 20}).height;
    // The line height is 1.21 times the size: 20 * 1.21 = 24.2. The loop below wants exactly this
    // height for other scripts, other fonts and even an empty text, so that a row doesn't jump
    // when its text changes.
    EXPECT_NEAR(line, 24.2, 0.1);
    for (std::string text : {"شاكيرا", "音乐", "", "🔥", "हिन्दी"}) {
        EXPECT_EQ(measure(text, {"fonts/Inter-Regular.ttf", 20}).height, line) << text;
        EXPECT_EQ(measure(text, {"fonts/DejaVuSans.ttf", 20}).height, line) << text;
        EXPECT_EQ(measure(text, {"fonts/NotoSansSC-Subset.ttf", 20}).height, line) << text;
    }
    for (const std::string& font : FONTS) {
        // U+200A is a very narrow space. Taking the two outer pairs away leaves its own width,
        // which has to be 1/16 of the size in each font: 20 / 16 = 1.25.
        double spaced = measure("II\u200AII", {font, 20}).width, closed = 2 * measure("II", {font, 20}).width;
        EXPECT_NEAR(spaced - closed, 1.25, 0.01) << font;
    }
}

TEST(Text, AFontCanHaveASecondName) {
    double width = measure("Night Bus", {"fonts/Inter-SemiBold.ttf", 20}).width;
    EXPECT_EQ(measure("Night Bus", {"fonts/semi.ttf", 20}).width, width);
    // Without this difference, equal widths above would prove nothing about which font was used.
    EXPECT_NE(measure("Night Bus", {"fonts/reg.ttf", 20}).width, width);
}

TEST(Text, GrowsSmoothlyWithItsSize) {
    TextStyle style{"fonts/Inter-Bold.ttf", 10};
    double width = measure("AVATAR Tour 2024", style).width;
    // Steps of 0.07 fall between whole sizes. If sizes or letter positions were rounded, the width
    // would jump instead of growing in proportion, and a text that changes its size would tremble.
    for (style.size = 10; style.size < 12; style.size += 0.07)
        EXPECT_DOUBLE_EQ(measure("AVATAR Tour 2024", style).width, width * style.size / 10);
}

TEST(Text, WrapsWithoutHyphensAndEndsInDots) {
    const std::string font = "fonts/Inter-Regular.ttf";
    auto lines = [&](const std::string& text, TextStyle style) {
        // Height divided by the height of one line in the same size gives the number of lines;
        // rounding takes away the small remainder.
        return std::lround(measure(text, style).height / measure("x", {font, style.size}).height);
    };
    EXPECT_EQ(lines("one two three four", {font, 10, 60}), 2);
    // An empty line counts, and so does the one after the last line break: "one", nothing, "two",
    // nothing.
    EXPECT_EQ(lines("one\n\ntwo\n", {font, 10}), 4);
    EXPECT_EQ(lines("音乐人生模拟游戏让你从头开始", {font, 10, 50}), 3) << "Chinese breaks between characters";
    // The last number is the greatest count of lines; what doesn't fit into two is left out.
    EXPECT_EQ(lines("one two three four five six", {font, 10, 40, Align::LEFT, 2}), 2);
    // With a given width and alignment to the right, the whole 200 counts as the text's width, not
    // just the letters.
    EXPECT_EQ(measure("right", {font, 10, 200, Align::RIGHT}).width, 200);

    // A word too long for its line is broken, and nothing is drawn between its parts.
    const std::string word = "Donaudampfschifffahrtsgesellschaft";
    EXPECT_GT(lines(word, {font, 10, 60}), 2);
    // The same number of glyphs with and without the wrapping shows that no hyphen was put in
    // where the word was broken.
    EXPECT_EQ(text::layout(word, {font, 10, 60})->glyphs.size(), text::layout(word, {font, 10})->glyphs.size());
}

TEST(Text, KeepsAMinusWithItsAmount) {
    const std::string font = "fonts/Inter-Regular.ttf", amount = "-$4,800";
    // The line has room for "Dinner: -" and 1 more, so the minus would fit on it alone. A break
    // after the minus, which is usual for a hyphen, would part it from the amount.
    auto layout = text::layout("Dinner: " + amount, {font, 10, measure("Dinner: -", {font, 10}).width + 1});
    ASSERT_EQ(layout->lines, 2);
    // Counts back from the last glyph over the 7 signs of "-$4,800"; all have to lie at the same
    // height, which means on the same line.
    for (size_t i = 1; i <= amount.size(); i++)
        EXPECT_EQ(layout->glyphs[layout->glyphs.size() - i].y, layout->glyphs.back().y) << i;
}

TEST(Text, ABracketAfterATitleMayBeginALine) {
    const std::string font = "fonts/Inter-Regular.ttf", title = "\"Broken Homecoming\"", rest = " (music video)";
    // 15 more than the title leaves no room for the whole bracket, so the line must break at the
    // space before it. The layout isn't torn, because no word had to be broken.
    auto layout = text::layout(title + rest, {font, 10, measure(title, {font, 10}).width + 15});
    EXPECT_EQ(layout->lines, 2);
    EXPECT_FALSE(layout->torn);
    EXPECT_EQ(measure(title + rest, {font, 10}).width,
              measure(title, {font, 10}).width + measure(rest, {font, 10}).width);
}

TEST(Text, EachParagraphBeginsOnTheSideOfItsOwnScript) {
    const std::string font = "fonts/Inter-Regular.ttf", arabic = "ليلة", english = "all night long",
                      both = english + "\n" + arabic;
    auto left = [&](const std::string& text, size_t line, Align align) { // of the first or last glyph's line
        auto layout = text::layout(text, {font, 10, 200, align});
        // The line is known by its first or last glyph's y, and the smallest x among the glyphs at
        // that y is its left end.
        double x = 1e9, y = (line ? layout->glyphs.back() : layout->glyphs.front()).y;
        for (const auto& glyph : layout->glyphs)
            if (glyph.y == y) x = std::min(x, double(glyph.x));
        // Glyph positions are in units of the font size, so at size 10 they are multiplied by 10
        // to compare with measured widths.
        return x * 10;
    };
    EXPECT_NEAR(left(both, 0, Align::START), 0, 1);
    // Arabic starts on the right. The right edge is that of the widest line, the English one, and
    // not the 200 allowed, so the left end lies at the difference of the two widths.
    EXPECT_NEAR(left(both, 1, Align::START), measure(english, {font, 10}).width - measure(arabic, {font, 10}).width,
                1);
    EXPECT_NEAR(left(both, 1, Align::LEFT), 0, 1);
}

TEST(Text, NewTextsPassTheHooksAndStayBold) {
    setTextHooks({.text = [](const std::string& text) { return text + "!"; },
                  .font = [](const std::string&) { return std::string("fonts/NotoSansSC-Subset.ttf"); }});
    Ref<Label> title = stage().add<Label>("音乐", TextStyle{"fonts/InterDisplay-Bold.ttf"});
    Ref<Label> row = stage().add<Label>("音乐", TextStyle{"fonts/Inter-Regular.ttf"});
    // Taken off before the checks: the labels show what they were given when they were made. Hooks
    // left in place would also change the labels of later tests.
    setTextHooks({});
    // The hook names only the regular font, but the label asked for a bold one and gets the bold
    // partner of the hook's font.
    EXPECT_EQ(title->font.get(), "fonts/NotoSansSC-Subset-Bold.ttf");
    EXPECT_EQ(row->font.get(), "fonts/NotoSansSC-Subset.ttf");
    EXPECT_EQ(row->text.get(), "音乐!");
    row->text = "later";
    EXPECT_EQ(row->text.get(), "later");
    stage().clear();
}

TEST(Text, IsMadeToFitByItsSizeAndThenByItsEnd) {
    const std::string font = "fonts/Inter-Bold.ttf", title = "Ночной автобус до дома";
    auto fitted = [&](TextStyle style, const Fit& fit) {
        Ref<Label> label = stage().add<Label>(title, style);
        fitText(label, fit);
        return label;
    };
    double width = measure(title, {font, 20}).width;
    EXPECT_EQ(fitted({font, 20}, {.width = width})->size, 20);
    // 0.74 of the width allows a size of 20 * 0.74 = 14.8. Steps of 1 from 20 stop at 14, and
    // steps of 0.5 below stop at 14.5.
    EXPECT_EQ(fitted({font, 20}, {.width = width * 0.74})->size, 14);
    EXPECT_EQ(fitted({font, 20}, {.width = width * 0.74, .step = 0.5})->size, 14.5);
    // With percent, each step takes a tenth of the current size: 20, 18, 16.2. The limit is 20 *
    // 0.82 = 16.4, so 18 is still too large and 16.2 fits.
    EXPECT_NEAR(fitted({font, 20}, {.width = width * 0.82, .step = 0.1, .percent = true})->size, 16.2, 1e-9);
    EXPECT_EQ(fitted({font, 20}, {.width = 10, .smallest = 9.5})->size, 9.5);
    EXPECT_EQ(fitted({font, 7}, {.width = 10})->size, 7) << "smaller than the smallest already";

    // 0.3 of the width would need size 6. The size stops at the smallest, 12, and only then are
    // letters cut off until the text fits together with its ending.
    Ref<Label> cut = fitted({font, 20}, {.width = width * 0.3, .smallest = 12, .ending = "…"});
    EXPECT_EQ(cut->size, 12);
    EXPECT_LE(cut->width(), width * 0.3);
    EXPECT_EQ(cut->text.get(), "Ночной ав…");
    EXPECT_GT(measure("Ночной авт…", {font, 12}).width, width * 0.3) << "one letter more has no room";

    Ref<Label> high = fitted({font, 20, 90}, {.height = 60, .smallest = 8});
    EXPECT_LE(high->height(), 60);
    EXPECT_GT(measure(title, {font, high->size + 1, 90}).height, 60) << "no smaller than it has to be";
    stage().clear();
}

TEST(Text, ALongWordIsMadeSmallerBeforeItIsTornApart) {
    const std::string font = "fonts/Inter-Bold.ttf", word = "STUDIOKLAUSUR";
    // The word just fills this width at size 15, so at 20 it would be torn.
    double whole = measure(word, {font, 15}).width;
    Ref<Label> label = stage().add<Label>("IN " + word, TextStyle{font, 20, whole});
    fitText(label, {.height = 80, .smallest = 8});
    EXPECT_LE(measure(word, {font, label->size}).width, whole);
    EXPECT_GE(label->size, 14) << "no smaller than it has to be";
    // A quarter of the width would need size 15 / 4 = 3.75, far below the smallest allowed. As
    // shrinking can't keep the word whole, the size is left alone.
    Ref<Label> hopeless = stage().add<Label>(word, TextStyle{font, 20, whole / 4});
    fitText(hopeless, {.height = 200, .smallest = 12});
    EXPECT_EQ(hopeless->size, 20) << "torn in any case";
    stage().clear();
}

TEST(Text, BrokenBytesAndHugeTextsAreHarmless) {
    // The first three bytes of a four-byte UTF-8 character, as when a text is cut at a byte count.
    // The next line has a lead byte without its follower and two bytes that UTF-8 never uses.
    EXPECT_GT(measure("abc\xF0\x9F\x8F", {"fonts/Inter-Regular.ttf", 10}).width, 0);
    EXPECT_GT(measure("\xC3(\xFF\xFE tail", {"fonts/Inter-Regular.ttf", 10}).width, 0);
    EXPECT_EQ(measure("text", {"fonts/Inter-Regular.ttf", 0}).width, 0);
    std::string book;
    for (int i = 0; i < 2000; i++) book += "word ";
    EXPECT_GT(measure(book, {"fonts/Inter-Regular.ttf", 10, 300}).height, 1000);
}
