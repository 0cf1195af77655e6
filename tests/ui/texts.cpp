// Figures, times, tiers and emoji as texts.
#include "ui/ago.h"
#include "ui/appkit.h"
#include "ui/emoji.h"
#include "ui/fame.h"
#include "ui/numbers.h"
#include "ui/photo.h"
#include "ui/statkit.h"

#include <gtest/gtest.h>

namespace game::ui {

TEST(Numbers, ShortCountsAreRoundedHalfToEvenAndKeepTheirLetter) {
    const std::pair<double, const char*> cases[] = {
        {0, "0"},          {999.9, "999"},    {-3.5, "-4"},         {-999.5, "-1000"}, {1000, "1K"},
        {1050, "1.1K"},    {9950, "9.9K"},    {9960, "10K"},        {12500, "12K"},    {13500, "14K"},
        {999500, "1000K"}, {1250000, "1.2M"}, {2500000000, "2.5B"}, {1e12, "1000B"},   {-1500, "-1.5K"}};
    for (auto [value, text] : cases) EXPECT_EQ(numbers::short_(value), text) << value;
}

TEST(Numbers, MoneyIsCutNeverRoundedUp) {
    const std::pair<double, const char*> cases[] = {
        {0, "$0"},         {-0.5, "-$0"},      {9999.99, "$9,999"}, {-1234, "-$1,234"}, {10000, "$10k"},
        {12345, "$12.3k"}, {99999, "$99.9k"},  {999999, "$999.9k"}, {1e6, "$1m"},       {1234567, "$1.2m"},
        {1.25e9, "$1.2b"}, {3.33e12, "$3.3T"}, {1e15, "$1000T"},    {-12345, "-$12.3k"}};
    for (auto [value, text] : cases) EXPECT_EQ(numbers::money(value), text) << value;
}

TEST(Ago, CountsInYearsOf48Weeks) {
    EXPECT_EQ(ago::text(2002, 3, 2002, 3), "8 seconds ago");
    EXPECT_EQ(ago::text(2002, 2, 2002, 3), "1 week ago");
    EXPECT_EQ(ago::text(2001, 47, 2002, 3), "1 month ago");
    EXPECT_EQ(ago::text(2001, 40, 2002, 3), "2 months ago");
    EXPECT_EQ(ago::text(2001, 3, 2002, 3), "1 year ago");
    EXPECT_EQ(ago::text(2000, 10, 2002, 10), "2 years ago");
    EXPECT_EQ(ago::text(2003, 1, 2002, 48), "");
    EXPECT_EQ(ago::text(2002, 9, 2002, 8), "");
}

TEST(Fame, BadgesCountFromTheBottom) {
    EXPECT_EQ(fame::style(1).label, "12");
    EXPECT_EQ(fame::style(12).label, "1");
    for (int none : {0, 13, 14}) EXPECT_EQ(fame::style(none).label, "0");
    EXPECT_STREQ(fame::names[12], "Starting Artist");
}

TEST(Emoji, AreFoundWithTheirSelectors) {
    EXPECT_EQ(emoji::file("\u2764\uFE0F"), "images/emoji/heart.png");
    std::string all;
    for (const emoji::Part& part : emoji::parts("Peak #3   \U0001F3C6 2   \U0001F947 1 \u2B50\uFE0F"))
        all += part.emoji ? "<" + part.text + ">" : part.text + "|";
    EXPECT_EQ(all, "Peak #3   |<\U0001F3C6> 2   |<\U0001F947> 1 |<\u2B50\uFE0F>");
}

TEST(Appkit, InitialsAreWholeCharacters) {
    EXPECT_EQ(appkit::initials("nova reyes junior"), "NR");
    EXPECT_EQ(appkit::initials("  élodie"), "É");
    EXPECT_EQ(appkit::initials("Ярослав 李"), "Я李");
    EXPECT_EQ(appkit::initials(" \t "), "?");
    EXPECT_EQ(appkit::AppSkin::toneOf(13), appkit::AppSkin::PALETTE[6]);
    EXPECT_EQ(appkit::AppSkin::toneOf(7), appkit::AppSkin::PALETTE[0]);
}

TEST(Statkit, ChangesAreSharesUnlessTheyStartAtNothing) {
    EXPECT_EQ(statkit::delta(110, 100.0).text, "+10%");
    EXPECT_EQ(statkit::delta(105, 100.0).text, "+5.0%");
    EXPECT_EQ(statkit::delta(50, 0.0).text, "+50");
    EXPECT_EQ(statkit::delta(1500, 500.0, {.absolute = true}).text, "+1K");
    EXPECT_EQ(statkit::delta(5, 5.0).text, "—");
    EXPECT_EQ(statkit::delta(5, {}).text, "—");
    EXPECT_EQ(statkit::delta(90, 100.0).color, theme::color::bad);
    EXPECT_EQ(statkit::delta(90, 100.0, {.inverse = true}).color, theme::color::good);
}

TEST(Photo, PostsHaveNamesOfTheirOwn) {
    globals.Who = 3;
    EXPECT_EQ(photo::pendingName("ig"), "social2_pending_ig3.jpg");
    EXPECT_EQ(photo::postName(3, 17), "social2_post3_17.jpg");
}

} // namespace game::ui
