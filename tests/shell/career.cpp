// From the first start to the end of a career.
#include "career.h"

#include "engine/base/files.h"
#include "music/artist_catalog/catalog.h"
#include "shell/options/retire.h"
#include "ui/photo.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <set>

using namespace game;

// Each test gets a new database in memory, already prepared. count puts its text straight after
// FROM, so a WHERE can be part of it.
struct Save : testing::Test {
    db::Connection db{":memory:"};
    Save() { shell::prepare(db); }
    int64_t count(const std::string& rows) { return db.value<int64_t>("SELECT COUNT(*) FROM " + rows); }
};

TEST_F(Save, TheFirstStartKnowsTheArtistsAndTheNextAddsNothing) {
    EXPECT_EQ(count("sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite%'"), 42);
    EXPECT_EQ(count("rappers2 WHERE type = 2"), 121);
    // false says that there was nothing to set up. The counts below prove that the artists and the
    // game's single row weren't added a second time.
    EXPECT_FALSE(shell::prepare(db));
    EXPECT_EQ(count("rappers2"), 121);
    EXPECT_EQ(count("game"), 1);
    EXPECT_EQ(count("sqlite_master WHERE type = 'index'"), 34);
}

TEST_F(Save, BringsImpossibleFiguresBack) {
    // SQLite keeps the word 'rich' in a number's column, so even the type of a value can be wrong.
    // The second row is unusual but possible and must come through unchanged.
    db.exec("INSERT INTO data (who, week, year, birth, sex, popularity, cash) VALUES (1, 0, 99999, 2195, 7, -4, "
            "'rich'), "
            "(2, 48, 2010, 1992, 2, 33.3, -500)");
    shell::prepare(db);
    auto row = [&](int who) {
        return db.value<std::string>(
            "SELECT week || ' ' || year || ' ' || birth || ' ' || sex || ' ' || popularity || ' ' "
            "|| cash FROM data WHERE who = ?",
            who);
    };
    // The year is brought down to 2200 first and the birth follows from it: 2200 - 18 = 2182.
    // Debts are allowed, as the second row shows, but a word for cash becomes 0.
    EXPECT_EQ(row(1), "1 2200 2182 2 0 0");
    EXPECT_EQ(row(2), "48 2010 1992 2 33.3 -500");
}

TEST_F(Save, ANewCareerHasItsShopsStudioAndCharts) {
    // The apostrophe and the quotation marks would break any statement that pasted the names into
    // its text.
    ASSERT_TRUE(newgame::seed::createCharacter(
        db, 4, {.name = "Rain's End", .fullName = "A \"B\"", .sex = 2, .startYear = 2000, .age = 18}));
    auto [name, birth, death] =
        *db.row<std::string, int, int>("SELECT name, birth, deathyear FROM data WHERE who = 4");
    EXPECT_EQ(name, "Rain's End");
    // 2000 - 18 = 1982. The year of death is drawn by chance, so only its range can be tested.
    EXPECT_EQ(birth, 1982);
    EXPECT_TRUE(death >= 2005 && death <= 2010);
    EXPECT_EQ(count("vehicles"), 47);
    EXPECT_EQ(count("houses"), 50);
    EXPECT_EQ(count("merch"), 12);
    EXPECT_EQ(count("clothes"), 54);
    EXPECT_EQ(count("jew"), 34);
    EXPECT_EQ(count("hot") + count("hot200"), 300);
    EXPECT_EQ(db.value<std::string>("SELECT group_concat(id || ':' || now) FROM clothes WHERE bought = 1"),
              "60:1,110:0");
    EXPECT_EQ(db.value<std::string>("SELECT name FROM merch WHERE id = 9"), "MERCH 9");
    EXPECT_EQ(db.value<int64_t>("SELECT prestige FROM jew WHERE id = 14"), 2400);

    newgame::seed::createCharacter(db, 2, {.name = "B", .age = 14});
    EXPECT_EQ(db.value<int>("SELECT year - birth FROM data WHERE who = 2"), 18); // nobody starts younger
    // The game's one row names the career that was created last.
    EXPECT_EQ(db.value<std::string>("SELECT id || '/' || who FROM game"), "2/2");

    // With a table missing, the creation fails on its way. It must then return false and take back
    // what it had written: no row in data, and the game still points to career 2.
    db.exec("DROP TABLE hot200");
    EXPECT_FALSE(newgame::seed::createCharacter(db, 3, {.name = "C"}));
    EXPECT_EQ(count("data WHERE who = 3"), 0);
    EXPECT_EQ(db.value<std::string>("SELECT id || '/' || who FROM game"), "2/2");
}

TEST_F(Save, AnEndedCareerIsArchivedAndItsSlotIsEmpty) {
    std::string folder = testing::TempDir() + "retire-test";
    engine::files::setFolder("documents", folder);
    // Both are born in 1980; the age in the archive is counted from that.
    for (int who : {1, 2}) newgame::seed::createCharacter(db, who, {.name = "A", .startYear = 2000, .age = 20});
    db.exec("INSERT INTO songs (who, id, title, album, released, year, views2) VALUES (1, 7, 'x', 1, 1, 2003, 50), "
            "(1, 8, 'y', 2, 2, 2004, 5)");
    db.exec("UPDATE houses SET bought = 1 WHERE id = 1");
    // The others resemble the first career's files: soundify12.jpg begins like soundify1.jpg.
    // Whoever deletes by the beginning of a name would take the photos of career 12 along with
    // those of career 1.
    const std::vector<std::string> own = {"single7.jpg", "yt1.jpg", "fb_cover1.jpg", "soundify1.jpg",
                                          "fb_post1_4.jpg"},
                                   others = {"yt2.jpg", "soundify12.jpg", "fb_post12_4.jpg"};
    for (const auto& names : {own, others})
        for (const std::string& name : names) engine::files::write(name, "x");
    // Asked before the career ends as well, so that an answer remembered from here would show up
    // as wrong at the end.
    EXPECT_TRUE(ui::photo::exists("soundify1.jpg"));

    // While it fails nothing is lost.
    db.exec("ALTER TABLE archive RENAME TO gone");
    // Without its archive the ending must throw and undo the whole of it. The photo is still there
    // too, so files may be deleted only after the database has succeeded.
    EXPECT_THROW(options::retire::run(db, 1, *options::retire::characterOf(db, 1)), db::Error);
    EXPECT_TRUE(engine::files::exists("single7.jpg"));
    EXPECT_EQ(count("data"), 2);
    db.exec("ALTER TABLE gone RENAME TO archive");

    options::retire::run(db, 1, {.name = "A", .cash = 100, .year = 2040, .deathYear = 2031});
    // The age is that at death, 2031 - 1980 = 51, though the game went on until 2040. The active
    // years begin with the first song's, 2003, and the views are 50 + 5. Only one of the two songs
    // counts as a single.
    EXPECT_EQ(db.value<std::string>("SELECT id || '|' || age || '|' || networth || '|' || active || '|' || singles "
                                    "|| '|' || views FROM archive"),
              "2|51|48200|2003 - 2040|1|55");
    EXPECT_FALSE(options::retire::characterOf(db, 1));
    EXPECT_EQ(count("hot WHERE who = 1"), 0);
    // The other career keeps its chart in full.
    EXPECT_EQ(count("hot WHERE who = 2"), 100);
    for (const std::string& name : own) EXPECT_FALSE(engine::files::exists(name)) << name;
    for (const std::string& name : others) EXPECT_TRUE(engine::files::exists(name)) << name;
    EXPECT_FALSE(ui::photo::exists("soundify1.jpg"));

    // The game is killed as soon as the career has ended.
    engine::files::write("yt2.jpg", "x");
    // The trigger makes the clearing of the list of unwanted files fail, which leaves the database
    // as if the game had stopped there. The ending itself must not throw because of it.
    db.exec("CREATE TRIGGER killed BEFORE DELETE ON unwanted BEGIN SELECT RAISE(ABORT, 'killed'); END");
    options::retire::run(db, 2, *options::retire::characterOf(db, 2));
    db.exec("DROP TRIGGER killed");
    // Written again, since the run above may have deleted it already. Now the file can disappear
    // only through the work that was left over.
    engine::files::write("yt2.jpg", "x");
    newgame::seed::createCharacter(db, 2, {.name = "Next"});
    // Booting the next career in the slot finishes the clearing, so the newcomer doesn't inherit
    // the old photo.
    career::boot::ensureFeatures(db, 2);
    EXPECT_FALSE(engine::files::exists("yt2.jpg"));
    std::filesystem::remove_all(folder);
}

// The lists refer to each other by name, and each has its own shape that the game relies on.
TEST(ArtistNames, FitTogether) {
    namespace catalog = artist_catalog::catalog;
    // names gathers the five lists to find doubles; acts holds just the names that a debut may
    // refer to.
    std::set<std::string> names, acts;
    auto add = [&](std::string_view name) {
        EXPECT_TRUE(names.insert(std::string(name)).second) << name << " is there twice";
        // size counts bytes, so an accented letter in UTF-8 uses up more than one of the 25.
        EXPECT_TRUE(name.size() >= 3 && name.size() <= 25) << name;
    };
    for (const auto& artist : catalog::roster()) add(artist.name);
    for (const auto& artist : catalog::base()) add(artist.name);
    for (const auto& artist : catalog::tagged()) add(artist.name);
    for (const auto& act : catalog::extra()) add(act.name), acts.emplace(act.name);
    for (const auto& act : catalog::past()) add(act.name);
    EXPECT_EQ(names.size(), 121u + 110 + 150 + 40 + 41);
    // A debut may belong to an extra act, to an artist of the roster with a genre listed here, or
    // to a tagged artist outside Hip-Hop. Names from base or past alone don't qualify.
    for (const auto& artist : catalog::rosterGenres()) acts.emplace(artist.name);
    for (const auto& artist : catalog::tagged())
        if (artist.genre != "Hip-Hop") acts.emplace(artist.name);
    EXPECT_EQ(catalog::rosterGenres().size(), 28u);
    EXPECT_EQ(catalog::debuts().size(), 52u);
    for (const auto& act : catalog::debuts()) EXPECT_TRUE(acts.contains(std::string(act.name))) << act.name;
}
