// Numbers as texts, and English texts that find their way into another language.
#include "core/game.h"
#include "core/i18n/i18n.h"
#include "core/i18n/plural.h"

#include <chrono>
#include <gtest/gtest.h>

using namespace game;

TEST(Numbers, AreShortenedAndGrouped) {
    struct Case {
        double n;
        const char *yt, *three;
    };
    for (Case c : {Case{999.9, "999", "999"},
                   {1000, "1K", "1.0K"},
                   {1099, "1K", "1.1K"},
                   {1100, "1.1K", "1.1K"},
                   {9999, "10.0K", "10.0K"},
                   {15500, "16K", "16K"},
                   {16500, "16K", "16K"},
                   {999999, "1000K", "1000K"},
                   {1234567, "1.2M", "1.23M"},
                   {12345678, "12M", "12.3M"},
                   {123456789, "123M", "123M"},
                   {1234567890, "1.2B", "1.23B"},
                   {12.5e9, "12B", "12.50B"},
                   {-5000, "-5000", "-5000"}}) {
        EXPECT_EQ(functions::short_yt(c.n), c.yt);
        EXPECT_EQ(functions::short3(c.n), c.three);
    }
    EXPECT_EQ(functions::comma(int64_t(123456789012345678)), "123,456,789,012,345,678");
    EXPECT_EQ(functions::comma(-999), "-999");
    EXPECT_EQ(functions::comma("-1234.5678"), "-1,234.5678");
}

TEST(Numbers, OnlyPlainDecimalsAreRead) {
    double value = 7;
    EXPECT_TRUE(functions::number(" -12.5 ", value));
    EXPECT_EQ(value, -12.5);
    for (const char* text : {"", " ", "nan", "inf", "0x10", "1e5", "12,5", "12 5", "5$"})
        EXPECT_FALSE(functions::number(text, value)) << text;
    EXPECT_EQ(value, -12.5);
}

// The words are made up, so that a test shows which rule found them.
struct Languages : testing::Test {
    Languages() {
        globals.L = 2;
        i18n::setDictionary(2, R"(
msgid ""
msgstr "Language: pl\n"

msgid "New song"
msgstr "nowa piosenka ż"

msgid "Week # of #"
msgstr "tydzien # z #"

msgid "Peak #"
msgstr "szczyt #"

msgid "#1 in #"
msgstr "nr 1: #"

msgid "#1 IN #"
msgstr "NR 1: #"

msgid "3D glasses"
msgstr "okulary 3D"

msgid "Cash:"
msgstr "kasa:"

msgid "fans"
msgstr "fani"

msgid "days left"
msgstr "dni"

msgid "Waiting for "
msgstr "czeka na "

msgid " joined the band"
msgstr " gra w "
"zespole"

msgid "# beat # by #"
msgstr "# wygral z # o #"

msgid "It takes # weeks on #."
msgstr "Poziom ②: ① {tydzien|tygodnie|tygodni}."

msgid "# weeks"
msgstr "# {tydzien|tygodnie|tygodni}"

msgid " streams ago"
msgstr " {strumien|strumienie|strumieni} temu"

msgid "# fired you from #."
msgstr "# wyrzucil cie z #."

msgid "# is on top in # after #"
msgstr "# na szczycie: #, po: #"

msgid "# sold · new"
msgstr "# sztuk · nowe"

msgid "# plays"
msgstr "# {odtworzenie|odtworzenia|odtworzen}"

msgid "plays"
msgstr "odtworzenia"

msgid "# countries"
msgstr "# {kraj|kraje|krajow}"

msgid "# got # {trophy|trophies}."
msgstr "# ma # {nagrode|nagrody|nagrod}."

msgid "Now ##"
msgstr "teraz ##"

msgid "A clip for ##"
msgstr "klip do ##"

msgid "A new dance"
msgstr "Nowy taniec"

msgid "Love cost $# (#)."
msgstr "Milosc: $# (#)."

msgid "partner $#"
msgstr "partner $#"

msgid "children $#"
msgstr "dzieci $#"

msgctxt "city"
msgid "Warsaw"
msgstr "Warszawa"

msgctxt "country"
msgid "South Spain"
msgstr "Hiszpania"

#, fuzzy
msgid "Unsure"
msgstr "?"

msgctxt "home"
msgid "FREE"
msgstr "WOLNY"

msgctxt "kind of listener"
msgid "Follower"
msgstr "fans"
)");
    }
    ~Languages() override {
        globals.L = 1;
        i18n::setDictionary(2, "");
    }
};

TEST(Chinese, CountsByTenThousandsAndDatesFromTheYear) {
    constexpr int CHINESE = 8;
    i18n::setDictionary(CHINESE, R"(
msgid "Week #, #"
msgstr "第#周，#"

msgid "Week #"
msgstr "第 # 周"

msgid "January"
msgstr "一月"

msgid "Feb"
msgstr "2月"

msgid "WEEK"
msgstr "周"

msgid "fans"
msgstr "歌迷"

msgid "# million viewers"
msgstr "# 百万观众"

msgid "# released #"
msgstr "②来自①"

msgid "$# a week"
msgstr "每周$#"

msgid "for fans of #"
msgstr "适合：#"

msgid "rock"
msgstr "摇滚"

msgid "pop"
msgstr "流行"
)");
    for (auto [english, chinese] : std::initializer_list<std::pair<const char*, const char*>>{
             {"118M", "1.18亿"},
             {"$44K", "$4.4万"},
             {"$13.7m", "$1370万"},
             {"5.5K", "5500"},
             {"1,234.5K", "123万"},
             {"118 million viewers", "1.18亿观众"},
             {"Week 48, 2018", "2018年第48周"},
             {"Week 3 · 2018", "2018年第3周"},
             {"January 2019", "2019年一月"},
             {"January", "一月"},
             {"Week 6 · Feb 2021", "第6周·2021年2月"},
             {"WEEK 48 - 7", "第48周 - 7"}, // joined from parts, with the blanks and signs of English
             {"19,020,071", "1902万"},
             {"$12,345", "$12,345"}, // what is paid stays exact
             {"$1000B", "$1万亿"},
             {"22.2.2021", "2021.2.22"},
             {"Week 3 · 22.2.2021", "第3周·2021.2.22"},
             {"44K, pop", "4.4万，流行"},
             {"1.2.3", "1.2.3"},
             {"12 fans", "12歌迷"},
             {"44K fans (3)", "4.4万歌迷（3）"},
             {"\"Night Bus\"", "《Night Bus》"},
             {"\"See you. Bring the van.\"", "“See you. Bring the van.”"}, // no work, a message
             {"Week 3 · 44K", "第3周·4.4万"},
             {"U2 · 4KB", "U2 · 4KB"},
             {"Ann Lee released Night Bus", "Night Bus来自Ann Lee"}, // values in an order of their own
             {"$48,000 A WEEK", "每周$48,000"},
             {"for fans of pop, rock", "适合：流行、摇滚"},
             {"pop  -  rock", "流行·摇滚"},
         })
        EXPECT_EQ(i18n::tr(english, CHINESE), chinese);
    i18n::setDictionary(CHINESE, "");
}

TEST(Arabic, BeginsOnTheRightAndSaysOneAndTwoInWords) {
    constexpr int ARABIC = 14;
    i18n::setDictionary(ARABIC, R"(
msgid "# weeks ago"
msgstr "قبل # {أسبوع|أسبوعين|أسابيع|أسبوعًا}"

msgid "Hot # songs"
msgstr "Hot # أغنية"

msgid "Page"
msgstr "صفحة"

msgid "# is on #"
msgstr "# على #"

msgid "Your beef with # is at #"
msgstr "الحدة مع #: #"

msgid "Page # / #"
msgstr "صفحة # / #"

msgid "Best place in Hot 100: # / #"
msgstr "أفضل مركز في Hot 100: # / #"
)");
    for (auto [english, arabic] : std::initializer_list<std::pair<const char*, const char*>>{
             {"1 week ago", "قبل أسبوع"},
             {"2 weeks ago", "قبل أسبوعين"},
             {"3 weeks ago", "قبل 3 أسابيع"},
             {"14 weeks ago", "قبل 14 أسبوعًا"},
             {"1,102 weeks ago", "قبل 1,102 أسبوع"},
             // Names and amounts are read from the left, and keep their signs.
             {"Hot 100 songs", "\u200F\u2066Hot 100\u2069 أغنية"},
             {"Night Bus", "Night Bus"},
             {"Page\nHot 100 songs\nNight Bus", "صفحة\n\u200F\u2066Hot 100\u2069 أغنية\nNight Bus"},
             {"Page · -5% · $20,000 · 3", "صفحة · \u2066-5%\u2069 · \u2066$20,000\u2069 · 3"},
             {"0 / 100 XP · Page", "\u200F\u20660 / 100 XP\u2069 · صفحة"},
             {"Page 3 / 10", "صفحة \u20663 / 10\u2069"},
             {"Best place in Hot 100: - / #80", "أفضل مركز في \u2066Hot 100\u2069: \u2066- / #80\u2069"},
             {"Your beef with Ivy Dunn is at 37", "الحدة مع \u2066Ivy Dunn\u2069: 37"},
             {"@wade · Page", "\u200F\u2066@wade\u2069 · صفحة"},
             {"Rain (Part 2) is on Soundify", "\u200F\u2066Rain (Part 2)\u2069 على \u2066Soundify\u2069"},
         })
        EXPECT_EQ(i18n::tr(english, ARABIC), arabic);
    for (const char* text : {"Hot 100 songs", "Rain (Part 2) is on Soundify", "Best place in Hot 100: - / #80"})
        EXPECT_EQ(i18n::tr(i18n::tr(text, ARABIC), ARABIC), i18n::tr(text, ARABIC));
    EXPECT_EQ(i18n::tr("قمة Hot 100\u2060", ARABIC), "قمة \u2066Hot 100\u2069") << "told already";
    i18n::setDictionary(ARABIC, "");
}

TEST(French, KeepsMarksApartAndElidesBeforeVowels) {
    constexpr int FRENCH = 5;
    i18n::setDictionary(FRENCH, R"(
msgid "Income"
msgstr "Revenus"

msgid "Out now from #: #"
msgstr "Du nouveau de # : #"

msgid "Week of January #"
msgstr "Semaine du #{er|} janvier"

msgid "Nov"
msgstr "Nov."

msgid "Out until #."
msgstr "Dehors jusqu'au #."
)");
    for (auto [english, french] : std::initializer_list<std::pair<const char*, const char*>>{
             {"Revenus: $20", "Revenus\u00A0: $20"},
             {"Income!", "Revenus\u00A0!"},
             {"SÉANCE 4 - PRIX", "SÉANCE 4 – PRIX"}, // joined by the code
             {"Home - Live", "Home - Live"},         // a name
             {"Out now from Amara: Dust", "Du nouveau d'Amara : Dust"},
             {"Out now from Wade: Rio de Oro", "Du nouveau de Wade : Rio de Oro"},
             {"Out now from One More: Dust", "Du nouveau de One More : Dust"},
             {"Week of January 1", "Semaine du 1er janvier"},
             {"Week of January 11", "Semaine du 11 janvier"},
             {"Who Knows?", "Who Knows?"},
             {"Nov.", "Nov."}, // told already
             {"Out until 5 Nov.", "Dehors jusqu'au 5 Nov."},
         })
        EXPECT_EQ(i18n::tr(english, FRENCH), french);
    i18n::setDictionary(FRENCH, "");
}

TEST_F(Languages, TextsAreFoundWholeAndInPieces) {
    for (auto [english, polish] : std::initializer_list<std::pair<const char*, const char*>>{
             {"New song", "nowa piosenka ż"},
             {"NEW SONG", "NOWA PIOSENKA Ż"},
             {"Week 7 of 1,048.", "tydzien 7 z 1,048."},
             {"Week # of 48", "tydzien # z 48"},
             {"Peak #3", "szczyt #3"}, // the mark is the place's own
             {"#1 in Night Bus", "nr 1: Night Bus"},
             {"#1 in 3", "nr 1: 3"},
             {"Now #4", "teraz #4"},
             {"A clip for #NightBus", "klip do #NightBus"},
             {"#1 in Night Bus · 3 weeks", "nr 1: Night Bus · 3 tygodnie"},
             {"3D glasses", "okulary 3D"},
             {"Cash: 12", "kasa: 12"},
             {"12.5K fans", "12.5K fani"},
             {"3 days left", "3 dni"},
             {"  fans ", "  fani "},
             {"NEW SONG · 3 days left", "NOWA PIOSENKA Ż · 3 dni"},
             {"fans!?", "fani!?"},
             {"NEW SONG!", "NOWA PIOSENKA Ż!"},
             {"12 sold · new.", "12 sztuk · nowe."}, // one text, with an end mark
             {"7 weeks · Zoë 2 joined the band!", "7 tygodni · Zoë 2 gra w zespole!"},
             {"New song\n\nNight Bus\n", "nowa piosenka ż\n\nNight Bus\n"},
             {"Waiting for Night Bus", "czeka na Night Bus"},
             {"Zoë 2 joined the band", "Zoë 2 gra w zespole"},
             {"Ann Lee fired you from Rain, Part 2.", "Ann Lee wyrzucil cie z Rain, Part 2."},
             {"Ann Lee days left", "Ann Lee dni"},
             {"Zoë 2 joined the band #NightBus", "Zoë 2 gra w zespole #NightBus"},
             // Names stay as they are, the game's own words don't.
             {"Home is on top in Warsaw after 2 weeks", "Home na szczycie: Warszawa, po: 2 tygodnie"},
             {"Home (Live) is on top in South Spain after a new dance",
              "Home (Live) na szczycie: Hiszpania, po: Nowy taniec"},
             {"Fans is on top in SOUTH SPAIN after 2 weeks", "Fans na szczycie: HISZPANIA, po: 2 tygodnie"},
             {"#1 IN SOUTH SPAIN: Fans", "NR 1: HISZPANIA: Fans"},
             {"Love cost $3 (partner $1, children $2).", "Milosc: $3 (partner $1, dzieci $2)."},
             {"Seven weeks", "Seven weeks"}, // a song
             {"1 week", "1 tydzien"},
             {"Ann Lee fired you from 3 weeks.", "Ann Lee wyrzucil cie z 3 tygodnie."},
             {"fans  $12.5k", "fani  $12.5k"},
             {"Brand New song", "Brand New song"},
             {"New song 100: żółta", "New song 100: żółta"}, // translated already
             {"Zoë śpiewa New song", "Zoë śpiewa New song"}, // told already, with a title at its end
             {"New song 9 Bernice ($319,000)", "New song 9 Bernice ($319,000)"}, // an artist and a price
             {"7 weeks · Night Bus · 2.5K fans", "7 tygodni · Night Bus · 2.5K fani"},
             {"Unsure", "Unsure"},
             {"", ""},
         })
        EXPECT_EQ(i18n::tr(english), polish);
    EXPECT_EQ(i18n::tr("New song", 1), "New song");
    // What the player called so keeps its name.
    EXPECT_EQ(i18n::tr(i18n::named("New song")), "New song");
    EXPECT_EQ(i18n::tr("3. " + i18n::named("New song")), "3. New song");
    EXPECT_EQ(i18n::tr(i18n::named("New song") + " · 3 days left"), "New song · 3 dni");
}

// Each of its pieces could be one of several things, and so could all that follows.
TEST(Texts, ThatOthersMadeUpKeepNobodyWaiting) {
    std::string text = ". #adNo";
    for (int i = 0; i < 5; i++) text += ". . #ad. #ad. #ad. #ad.dNo";
    auto start = std::chrono::steady_clock::now();
    i18n::tr(text, 2);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
}

TEST_F(Languages, NumbersChooseTheFormOfWhatTheyCount) {
    for (auto [english, polish] : std::initializer_list<std::pair<const char*, const char*>>{
             {"1 weeks", "1 tydzien"},
             {"1,001 weeks", "1,001 tygodni"},
             {"22 weeks", "22 tygodnie"},
             {"12 weeks", "12 tygodni"},
             {"1.2K weeks", "1.2K tygodni"},
             {"Night Bus: 3 streams ago", "Night Bus: 3 strumienie temu"},
             {"990 PLAYS", "990 ODTWORZEN"}, // not the word that stands alone
             {"4.6K plays", "4.6K odtworzen"},
             {"1 PLAY", "1 ODTWORZENIE"},
             {"Night Bus 3 plays", "Night Bus 3 odtworzenia"},
             {"1 country", "1 kraj"},
             {"Zoë got 1 trophy.", "Zoë ma 1 nagrode."},
             {"Zoë got 7 trophies.", "Zoë ma 7 nagrod."},
         })
        EXPECT_EQ(i18n::tr(english), polish);
    EXPECT_EQ(i18n::format("# weeks", 2), "2 tygodnie");
    EXPECT_EQ(i18n::counted("3.6 {a|b|c}, 1.2K {a|b|c}", "RU"), "3.6 b, 1.2K c");
    EXPECT_EQ(i18n::counted("3.6 {a|b|c|d}, 1.2K {a|b|c|d}, 3.6 {a|b|c}", "PL"), "3.6 d, 1.2K c, 3.6 c");

    using Text = i18n::TextOf<"home">;
    constexpr Text AGO = "# songs, # weeks";
    for (auto [number, language, words] :
         std::initializer_list<std::tuple<int, int, const char*>>{{21, 11, "21 a"},
                                                                  {11, 11, "11 c"},
                                                                  {3, 9, "3 b"},
                                                                  {23, 9, "23 c"},
                                                                  {10, 13, "10 c"},
                                                                  {15, 13, "15 c"},
                                                                  {25, 13, "25 b"},
                                                                  {0, 5, "0 a"},
                                                                  {2, 4, "2 b"},
                                                                  {1, 4, "1 a"},
                                                                  {105, 14, "105 c"},
                                                                  {2, 14, "b"}}) {
        globals.L = language;
        i18n::setDictionary(language, "msgctxt \"home\"\nmsgid \"# songs, # weeks\"\nmsgstr \"#, # {a|b|c|d}\"\n");
        EXPECT_EQ(AGO("Zoë 7", number), "Zoë 7, " + std::string(words)) << i18n::language().code;
        i18n::setDictionary(language, "");
    }
}

TEST_F(Languages, KeyedTextsMayHaveNumbersOfTheirOwn) {
    constexpr i18n::TextOf<"home"> WAIT = "READY IN 2 WEEKS", REQUESTS = "2 requests: from # and #";
    i18n::setDictionary(
        2, "msgctxt \"home\"\nmsgid \"READY IN # WEEKS\"\nmsgstr \"ZA # {TYDZIEŃ|TYGODNIE|TYGODNI}\"\n\n"
           "msgctxt \"home\"\nmsgid \"# requests: from # and #\"\nmsgstr \"③, ②: ① {a|b|c}\"\n");
    EXPECT_EQ(std::string(WAIT), "ZA 2 TYGODNIE");
    EXPECT_EQ(REQUESTS("Zoë", "Ann"), "Ann, Zoë: 2 b");
}

TEST_F(Languages, ValuesAreFilledInOnce) {
    EXPECT_EQ(i18n::format("# beat # by #", "#1 Fan", "Zoë #", 2.5), "#1 Fan wygral z Zoë # o 2.5");
    EXPECT_EQ(i18n::format("You are #1 in # and #", "Peru"), "You are #1 in Peru and #");
    EXPECT_EQ(i18n::format("It takes # weeks on #.", 4, "Easy"), "Poziom Easy: 4 tygodnie.");
}

TEST_F(Languages, KeyedTextsAndFontsFollowTheLanguage) {
    using Text = i18n::TextOf<"home">;
    constexpr Text FREE_AGAIN = "FREE", OTHER = "Fame", WEEKS = "# weeks";
    EXPECT_EQ("NOW " + FREE_AGAIN + "!", "NOW WOLNY!");
    EXPECT_EQ(FREE_AGAIN.in(1), "FREE");
    EXPECT_EQ(std::string(OTHER), "Fame");
    constexpr i18n::TextOf<"kind of listener"> FOLLOWER = "Follower"; // its translation is an English word, too
    EXPECT_EQ(i18n::tr(FOLLOWER), "fans");
    EXPECT_EQ(i18n::tr("7 · " + FOLLOWER), "7 · fans");
    EXPECT_EQ(WEEKS(4), "4 tygodnie"); // from the words that all features share
    EXPECT_EQ(i18n::font("fonts/Inter-Bold.ttf", 8), "fonts/NotoSansSC-Subset.ttf");
    EXPECT_EQ(i18n::font("fonts/emoji.ttf", 8), "fonts/emoji.ttf");
    EXPECT_EQ(i18n::font("fonts/Inter-Bold.ttf"), "fonts/Inter-Bold.ttf");
    EXPECT_TRUE(i18n::isRTL(14));
    EXPECT_EQ(i18n::flagImage(99), "images/flag/en.png");
}

TEST(Texts, CountOneThingInTheSingular) {
    const std::pair<const char*, const char*> cases[] = {{"0", "0 weeks"},     {"1", "1 week"},
                                                         {"1.1", "1.1 weeks"}, {"1K", "1K weeks"},
                                                         {"21", "21 weeks"},   {"+1", "+1 week"}};
    for (auto [count, text] : cases) EXPECT_EQ(i18n::english("# {week|weeks}", count), text);
    constexpr i18n::TextOf<"home"> LEFT = "#: # {week is|weeks are} left";
    EXPECT_EQ(LEFT("Number 1 Fans", 1), "Number 1 Fans: 1 week is left");
    for (const char* as : {"Number 1 Fans", "21 weeks", "WEEK +1 plays the whole week"})
        EXPECT_EQ(i18n::tr(as), as); // names and verbs
}
