/*
 * Checks two things: that description texts turn into the right entries or the right complaints,
 * and that a trimmed layer becomes a correct PNG. The description tests hand short texts straight
 * to parseDescription, so they need no input files. The layer test paints one box, saves it to the
 * temporary folder, reads the bytes back and deletes the file before it looks at them.
 */
#include "paint/description.h"
#include "paint/layer.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <stdexcept>

using namespace paint;

TEST(Descriptions, KeepSettingsPointsAndWhatIsIndented) {
    auto entries = parseDescription("# a note\n"
                                    "coat 7 warm colour=ff8000/.5 wave=3/1.5  1,2:3! -4,5\n"
                                    "    6,7   # more points of the coat\n"
                                    "    pocket left\n"
                                    "hat\n",
                                    "x.txt");
    // Two entries from four lines after the note: both indented lines belong to coat, and hat
    // stands at the left edge again.
    ASSERT_EQ(entries.size(), 2u);
    const Entry& coat = entries[0];
    // Two points stand on the coat's own line. The indented 6,7 begins with a point, so it joins
    // them instead of opening a part.
    ASSERT_EQ(coat.points.size(), 3u);
    EXPECT_EQ(coat.points[0].width, 3);
    EXPECT_TRUE(coat.points[0].corner);
    EXPECT_EQ(coat.points[2].y, 7);
    EXPECT_EQ(coat.colour("colour", INK).a, .5);
    EXPECT_EQ(coat.numbers("wave"), (std::vector<double>{3, 1.5}));
    ASSERT_EQ(coat.parts.size(), 1u);
    EXPECT_TRUE(coat.parts[0].has("left"));
}

TEST(Descriptions, NameFileAndLineOfAMistake) {
    // Gives back the error's text, or an empty string if nothing was thrown. In an empty string
    // find meets nothing, so a missing complaint fails the checks too.
    auto complaint = [](const std::string& text, const std::function<void(const Entry&)>& read) -> std::string {
        try {
            for (const Entry& entry : parseDescription(text, "x.txt")) read(entry);
        } catch (const std::runtime_error& error) {
            return error.what();
        }
        return "";
    };
    auto nothing = [](const Entry&) {};
    EXPECT_NE(complaint("a\nb 1,2,3", nothing).find("x.txt:2:"), std::string::npos);
    EXPECT_NE(complaint("1,2", nothing).find("x.txt:1:"), std::string::npos);
    EXPECT_NE(complaint("a size=big", [](const Entry& e) { e.number("size", 1); }).find("size=big"),
              std::string::npos);
    EXPECT_NE(complaint("a colur=ff0000", [](const Entry& e) { e.expectAllRead(); }).find("colur"),
              std::string::npos);
}

TEST(Layers, AreSavedWithoutMarginsButKnowWhereTheyBelong) {
    Layer layer(90, 70);
    layer.fill(box(20, 30, 8, 6), hex(0xff0000));
    std::string file = std::filesystem::temp_directory_path() / "trimmed_layer_test.png";
    layer.saveTrimmed(file);
    std::ifstream in(file, std::ios::binary);
    std::string png{std::istreambuf_iterator<char>(in), {}};
    std::filesystem::remove(file);
    auto number = [&](size_t at) {
        uint32_t n = 0;
        // PNG numbers are big-endian. Without the cast a byte above 127 could count as negative
        // and spoil the higher bits.
        for (size_t i = 0; i < 4; i++) n = n << 8 | uint8_t(png.at(at + i));
        return n;
    };
    // Eight bytes of signature, four of length and four of chunk name come before the width, hence
    // 16.
    EXPECT_EQ(number(16), 8u); // width and height in the header
    EXPECT_EQ(number(20), 6u);
    size_t place = png.find("oFFs");
    ASSERT_NE(place, std::string::npos);
    // The four letters of the name are skipped; x and y follow, four bytes each.
    EXPECT_EQ(number(place + 4), 20u);
    EXPECT_EQ(number(place + 8), 30u);
    EXPECT_NE(png.find(std::string("canvas") + '\0' + "90x70"), std::string::npos);
}
