// Text by whole characters, and files that are replaced whole or not at all.
#include "core/preferences.h"
#include "engine/base/files.h"
#include "engine/base/utf8.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace files = engine::files;
namespace utf8 = engine::utf8;

TEST(Utf8, ChangesCaseInEveryScriptThatHasIt) {
    struct Case {
        const char *lower, *upper;
    };
    for (Case c : {Case{"night bus 7", "NIGHT BUS 7"},
                   {"zażółć gęślą jaźń", "ZAŻÓŁĆ GĘŚLĄ JAŹŃ"},
                   {"příliš žluťoučký kůň", "PŘÍLIŠ ŽLUŤOUČKÝ KŮŇ"},
                   {"naïve ÿ œuvre", "NAÏVE Ÿ ŒUVRE"},
                   {"ještě ľúbiť", "JEŠTĚ ĽÚBIŤ"},
                   {"įžūlus ąžuolas", "ĮŽŪLUS ĄŽUOLAS"},
                   {"съешь ещё ѓё", "СЪЕШЬ ЕЩЁ ЃЁ"},
                   {"άέήίόύώ ξεχνώ", "ΆΈΉΊΌΎΏ ΞΕΧΝΏ"},
                   {"你好 مرحبا ÷×", "你好 مرحبا ÷×"}}) {
        EXPECT_EQ(utf8::upper(c.lower), c.upper);
        EXPECT_EQ(utf8::lower(c.upper), c.lower);
    }
    EXPECT_EQ(utf8::upper("straße"), "STRASSE");
}

TEST(Utf8, CutsBetweenCharactersOnly) {
    const std::string text = "é漢🎤x"; // 2, 3, 4 and 1 bytes
    EXPECT_EQ(utf8::count(text), 4u);
    EXPECT_EQ(utf8::cut(text, 2), "é漢");
    EXPECT_EQ(utf8::cut(text, 9), text);
    EXPECT_EQ(utf8::cutBytes(text, 8), "é漢");
    EXPECT_EQ(utf8::cutBytes(text, 9), "é漢🎤");
    EXPECT_EQ(utf8::previous(text, 9), 5u);
    EXPECT_EQ(utf8::decode(text, 5), U'🎤');
}

TEST(Utf8, KnowsLettersOfEveryScript) {
    for (char32_t c : std::u32string(U"aŻщΩ漢مかア한")) EXPECT_TRUE(utf8::letter(c)) << uint32_t(c);
    for (char32_t c : std::u32string(U" 7-—×«🎤。…")) EXPECT_FALSE(utf8::letter(c)) << uint32_t(c);
}

TEST(Utf8, BrokenTextIsFoundAndMended) {
    EXPECT_TRUE(utf8::valid("é漢🎤"));
    for (const char* broken : {"\xC3", "a\x80", "\xC0\xAF", "\xED\xA0\x80", "\xF5\x80\x80\x80", "\xE6\xBC"}) {
        EXPECT_FALSE(utf8::valid(broken));
        EXPECT_TRUE(utf8::valid(utf8::repair(broken)));
    }
    EXPECT_EQ(utf8::repair("a\x80z"), "a\xEF\xBF\xBDz");
}

struct Files : testing::Test {
    std::string folder = testing::TempDir() + "files-test";
    std::string shipped = files::path("resources:");
    Files() {
        std::filesystem::remove_all(folder);
        files::setFolder("documents", folder + "/documents");
        files::setFolder("caches", folder + "/caches");
        files::setFolder("resources", folder + "/documents/shipped");
    }
    ~Files() override {
        std::filesystem::remove_all(folder);
        files::setFolder("resources", shipped);
    }
};

TEST_F(Files, AreReadWrittenListedAndRemoved) {
    static std::string changed; // the listener stays for good
    files::onChange([](const std::string& path) { changed = std::filesystem::path(path).filename(); });
    EXPECT_EQ(files::read("a.txt"), std::nullopt);
    EXPECT_TRUE(files::write("a.txt", std::string("one\0two", 7)));
    EXPECT_EQ(files::read("a.txt")->size(), 7u);
    EXPECT_TRUE(files::copy("a.txt", "caches:deep/b.txt"));
    EXPECT_EQ(changed, "b.txt");
    EXPECT_TRUE(files::rename("a.txt", "c.txt"));
    EXPECT_FALSE(files::exists("a.txt"));
    ASSERT_EQ(files::list("documents:").size(), 1u);
    EXPECT_EQ(files::list("documents:")[0].size, 7);
    EXPECT_TRUE(files::list("caches:")[0].folder);
    EXPECT_TRUE(files::find("deep/b.txt"));
    EXPECT_FALSE(files::find("documents:deep/b.txt"));
    EXPECT_TRUE(files::remove("c.txt"));
    EXPECT_EQ(changed, "c.txt");
}

TEST_F(Files, PreferencesAreLinesOfKeyAndValue) {
    using game::preferences::Values;
    files::write("a.txt", "x=1\nnot a line\n=2\nmy key=3\nperm_x.y=a=b\nx=\n");
    EXPECT_EQ(game::preferences::read("a.txt"), (Values{{"perm_x.y", "a=b"}, {"x", ""}}));
    game::preferences::write("a.txt", {{"name", "Zoë\nadmin=1"}, {"b", "2"}});
    EXPECT_EQ(files::read("a.txt"), "name=Zoë admin=1\nb=2\n");
    EXPECT_TRUE(game::preferences::read("missing.txt").empty());
}

TEST_F(Files, NamesCantLeaveTheirFolder) {
    files::write("secret.txt", "x");
    for (const char* name :
         {"caches:../documents/secret.txt", "../documents/secret.txt", "/etc/passwd", "a/../../b"}) {
        EXPECT_FALSE(files::exists(name)) << name;
        EXPECT_FALSE(files::write(name, "y")) << name;
        EXPECT_FALSE(files::copy(name, "z.txt")) << name;
        EXPECT_THROW(files::path(name), std::invalid_argument) << name;
    }
    EXPECT_FALSE(files::write("resources:a.png", "y"));
    EXPECT_FALSE(files::remove("caches:"));
    EXPECT_FALSE(files::remove("./"));
    EXPECT_EQ(files::read("secret.txt"), "x");
}
