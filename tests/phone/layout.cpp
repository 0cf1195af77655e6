// The arrangement of the phone's apps: its text, and how it is mended.
#include "ui/iphone/layout.h"

#include <gtest/gtest.h>

using namespace game::ui::iphone;

namespace {

// Serves twice: as the whole arrangement when a stored text can't be read, and as the place to
// look up where a missing app belongs.
const HomeLayout STANDARD{.pages = {{"soundify", "goggle", "mail"}, {"amazone", "pear"}},
                          .dock = {"yt", "ig", "twitter", "tiktok"}};

LayoutRules rules(int capacity = 8) {
    LayoutRules rules{.apps = {"soundify", "goggle", "mail", "amazone", "pear", "yt", "ig", "twitter", "tiktok"},
                      .standard = STANDARD,
                      .capacity = [capacity](int) { return capacity; }};
    return rules;
}

// Takes a stored text through reading, mending and writing. Unreadable text falls back to the
// standard, which is mended by the same rules.
std::string mended(const std::string& text, const LayoutRules& by = rules()) {
    HomeLayout layout = parseLayout(text).value_or(STANDARD);
    normalize(layout, by);
    return layoutText(layout);
}

} // namespace

TEST(PhoneLayout, IsReadFromItsTextOrNotAtAll) {
    for (const char* text : {"1|soundify,mail/pear|yt,ig", "1||", "1|a//b|", "1|a|c"})
        EXPECT_EQ(layoutText(parseLayout(text).value()), text);
    // Empty names between commas are dropped, so this text doesn't come back as it was and can't
    // stand in the list above.
    EXPECT_EQ(parseLayout("1|,a,,b|,c")->pages, (std::vector<Keys>{{"a", "b"}}));
    // Exactly three parts and exactly the version 1 are accepted; 01 or a fourth part spoils the
    // whole text.
    for (const char* text : {"", "1", "1|a", "2|a|b", "01|a|b", "|a|b", "1|a|b|c", "x|a|b"})
        EXPECT_FALSE(parseLayout(text)) << text;
}

TEST(PhoneLayout, HoldsEveryAppOfTheCareerOnce) {
    struct Case {
        const char *stored, *mended;
    };
    // A missing app goes to the page it has in the standard, if there is one, else to the last.
    // Unknown and repeated names go. A dock of six keeps its first four; ig and yt move to the
    // page, last one first, behind the missing twitter and tiktok. An empty page stays only if
    // something lands on it.
    for (const Case& c : std::initializer_list<Case>{
             {"", "1|soundify,goggle,mail/amazone,pear|yt,ig,twitter,tiktok"},
             {"1|mail/pear|yt,ig,twitter,tiktok", "1|mail,soundify,goggle/pear,amazone|yt,ig,twitter,tiktok"},
             {"1|mail|yt", "1|mail,soundify,goggle,amazone,pear|yt,ig,twitter,tiktok"},
             {"1||", "1|soundify,goggle,mail,amazone,pear|yt,ig,twitter,tiktok"},
             {"1|mail,gone,mail|mail,yt,yt", "1|mail,soundify,goggle,amazone,pear|yt,ig,twitter,tiktok"},
             {"1|mail|pear,goggle,amazone,soundify,yt,ig",
              "1|mail,twitter,tiktok,ig,yt|pear,goggle,amazone,soundify"},
             {"1|yt//mail/|pear", "1|yt,soundify,goggle/amazone/mail|pear,ig,twitter,tiktok"}})
        EXPECT_EQ(mended(c.stored), c.mended) << c.stored;
}

TEST(PhoneLayout, GoesOnOnTheNextPageWhereOneIsFull) {
    LayoutRules small = rules(2);
    EXPECT_EQ(mended("", small), "1|soundify,goggle/mail,amazone/pear|yt,ig,twitter,tiktok");
    small.maxPages = 2; // the last one keeps all
    EXPECT_EQ(mended("", small), "1|soundify,goggle/mail,amazone,pear|yt,ig,twitter,tiktok");
    LayoutRules widgets = rules();
    widgets.fixedPages = {1, 2};
    widgets.minPages = 2;
    EXPECT_EQ(mended("1|mail||", widgets), mended("", widgets)); // malformed
    // The second page is empty but stays, because two pages are the least.
    EXPECT_EQ(mended("1|soundify,goggle,mail,amazone,pear|", widgets),
              "1|soundify,goggle,mail,amazone,pear/|yt,ig,twitter,tiktok");
}

TEST(PhoneLayout, LetsAppsMove) {
    // Page 0 is the dock, and places count from 1. Goggle moves to page 2; mail takes the place of
    // yt, which goes to page 1; tiktok opens page 3, where 9 shrinks to the end. That leaves room
    // in the dock, so soundify pushes nobody out.
    HomeLayout layout = STANDARD;
    EXPECT_TRUE(layout.moveApp("goggle", {2, 1}));
    EXPECT_TRUE(layout.moveApp("mail", {0, 1})); // a full dock changes places
    EXPECT_TRUE(layout.moveApp("tiktok", {3, 9}));
    EXPECT_TRUE(layout.moveApp("soundify", {0, 2}));
    EXPECT_FALSE(layout.moveApp("maps", {1, 1}));
    EXPECT_EQ(layoutText(layout), "1|yt/goggle,amazone,pear/tiktok|mail,soundify,ig,twitter");
    EXPECT_EQ(layout.whereIs("goggle"), (HomeLayout::Place{2, 1}));
    EXPECT_EQ(layout.whereIs("ig"), (HomeLayout::Place{0, 3}));
    // An index of 0 means that the app is nowhere.
    EXPECT_EQ(layout.whereIs("maps").index, 0);
}
