// The save file: what is written together stays together, and a slot can be emptied without touching another.
#include "career/purge.h"
#include "core/db/batch.h"
#include "core/db/count.h"
#include "core/db/known.h"
#include "core/db/later.h"
#include "core/db/packed.h"
#include "core/db/whole.h"
#include "core/in_order.h"
#include "core/random.h"

#include <csignal>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <sstream>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace game;

struct Db : testing::Test {
    db::Connection db{":memory:"};
    Db() {
        db.exec("CREATE TABLE songs (who INT, id INTEGER PRIMARY KEY, title, newviews INT, views INT)");
        db.exec(
            "INSERT INTO songs VALUES (1, 1, 'Rain''s End', 5, 10), (1, 2, NULL, 7, 20), (2, 3, 'Dust', 9, 30)");
    }
    int64_t count() { return db.value<int64_t>("SELECT COUNT(*) FROM songs"); }
    void add(const std::string& title) { db.exec("INSERT INTO songs (who, title) VALUES (1, ?)", title); }
};

TEST_F(Db, RowsComeAsValuesTuplesAndStructs) {
    struct Song {
        int64_t id;
        std::string title;
        std::optional<std::string> maybe;
        double views = 0;
    };
    std::vector<Song> songs =
        db.rows<Song>("SELECT id, title, title, views FROM songs WHERE who = ? ORDER BY id", 1);
    ASSERT_EQ(songs.size(), 2u);
    EXPECT_EQ(songs[0].title, "Rain's End");
    EXPECT_EQ(songs[1].maybe, std::nullopt);
    EXPECT_EQ(songs[1].views, 20);
    for (auto [id, title] : db.rows<int64_t, std::string>("SELECT id, title FROM songs WHERE title = ?", "Dust"))
        EXPECT_EQ(id, 3);
    EXPECT_FALSE(db.row<int64_t>("SELECT id FROM songs WHERE id = 99"));
    EXPECT_EQ(db.value<std::string>("SELECT title FROM songs WHERE id = 2"), "");
    EXPECT_EQ(db.exec("UPDATE songs SET views = views + ? WHERE who = ?", 1LL << 53, 1), 2);
    EXPECT_EQ(db.value<int64_t>("SELECT views FROM songs WHERE id = 1"), (1LL << 53) + 10);
    EXPECT_THROW(db.exec("UPDATE songs SET views = ?"), std::logic_error);
}

TEST_F(Db, AFailedTransactionLeavesNothingAndItsErrorTravels) {
    auto fails = [&] {
        add("lost");
        throw std::runtime_error("rain");
    };
    EXPECT_THROW(db::transaction::run(db, fails), std::runtime_error);
    EXPECT_EQ(count(), 3);
    EXPECT_FALSE(db.inTransaction());

    // Inside another it joins; a mere attempt leaves nothing behind and lets its caller go on.
    int result = db::transaction::run(db, [&] {
        add("kept");
        EXPECT_FALSE(db::transaction::attempt(db, "expected", fails));
        db::transaction::run(db, [&] { add("kept too"); });
        EXPECT_TRUE(db.inTransaction());
        return 7;
    });
    EXPECT_EQ(result, 7);
    EXPECT_EQ(count(), 5);
}

TEST_F(Db, WhatFollowsALostTransactionIsNotWrittenAlone) {
    EXPECT_THROW(db::transaction::run(db,
                                      [&] {
                                          add("lost");
                                          db.tryExec("ROLLBACK"); // as a full disk does it, from inside
                                          add("alone");
                                      }),
                 db::Error);
    EXPECT_EQ(count(), 3);
    add("later");
    EXPECT_EQ(count(), 4);
}

TEST_F(Db, RowsStayInMemoryUntilWhatTheyDependOnChanges) {
    auto titles = [&] { return db.same<std::string>("SELECT title FROM songs WHERE who = ? AND views > 0", 1); };
    auto before = titles();
    auto isNew = [&] { return std::exchange(before, titles()) != before; };
    db.exec("UPDATE songs SET newviews = 8");
    db.exec("UPDATE songs SET views = 0 WHERE id = 99");
    EXPECT_FALSE(isNew());
    db.exec("UPDATE songs SET views = 0 WHERE id = 2"); // only looked at
    EXPECT_TRUE(isNew());
    EXPECT_EQ(before->size(), 1u);
    EXPECT_EQ(db.same<std::string>("SELECT title FROM songs WHERE who = ? AND views > 0", 2)->size(), 1u);
    add("new");
    EXPECT_TRUE(isNew());
    db.exec("REPLACE INTO songs VALUES (1, 1, 'Sun', 5, 10)");
    EXPECT_TRUE(isNew());
    EXPECT_EQ(before->at(0), "Sun");
    db::transaction::run(db, [&] {
        db::transaction::attempt(db, "expected", [&] {
            db.exec("UPDATE songs SET title = 'lost'");
            EXPECT_EQ(titles()->at(0), "lost");
            throw std::runtime_error("rain");
        });
        EXPECT_EQ(titles()->at(0), "Sun");
    });
    db.exec("DELETE FROM songs");
    EXPECT_TRUE(titles()->empty());
    db.exec("DROP TABLE songs");
    db.exec("CREATE TABLE songs AS SELECT 1 AS who, 'other' AS title, 1 AS views");
    EXPECT_EQ(titles()->at(0), "other");
}

TEST_F(Db, WhatMayWaitIsWrittenBeforeAnybodyAsks) {
    db.exec("CREATE TABLE later (id INT)");
    auto write = [this] { db::transaction::run(db, [this] { db.exec("INSERT INTO later VALUES (1)"); }); };
    int written = 0;
    db::later(db, [&] { written++, write(); });
    EXPECT_EQ(written, 0);
    EXPECT_EQ(db::transaction::run(db, [this] { return db.value<int>("SELECT COUNT(*) FROM later"); }), 1);
    db::later(db, write);
    db::settle(db);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM later"), 2);

    std::string file = std::filesystem::temp_directory_path() / "written-later.db";
    std::filesystem::remove(file);
    {
        db::Connection closed(file);
        closed.exec("CREATE TABLE later (id INT)");
        db::later(closed, [&] { closed.exec("INSERT INTO later VALUES (1)"); });
    }
    EXPECT_EQ(db::Connection(file).value<int>("SELECT COUNT(*) FROM later"), 1);
}

TEST(DbFile, SaysWhatIsWrong) {
    std::string path = testing::TempDir() + "wrong.db";
    auto kind = [&](auto work) {
        try {
            work();
        } catch (const db::Error& error) {
            return error.kind;
        }
        return db::Error::Kind::OTHER;
    };
    std::filesystem::remove(path);
    {
        db::Connection first(path), second(path);
        first.exec("CREATE TABLE t (a)");
        db::transaction::run(first, [&] {
            first.exec("INSERT INTO t VALUES (1)");
            EXPECT_EQ(kind([&] { db::transaction::run(second, [&] { second.exec("INSERT INTO t VALUES (2)"); }); }),
                      db::Error::Kind::LOCKED);
        });
        second.exec("PRAGMA max_page_count = 3");
        auto fill = [&] { second.exec("INSERT INTO t VALUES (?)", std::string(99999, 'x')); };
        EXPECT_EQ(kind(fill), db::Error::Kind::FULL);
        EXPECT_EQ(kind([&] {
                      db::transaction::run(second, [&] {
                          db::transaction::attempt(second, "a part that may fail", fill);
                          second.exec("INSERT INTO t VALUES (3)");
                      });
                  }),
                  db::Error::Kind::FULL);
    }
    std::ofstream(path) << std::string(5000, 'x');
    EXPECT_EQ(kind([&] { db::Connection damaged(path); }), db::Error::Kind::DAMAGED);
    std::filesystem::remove(path);
    EXPECT_EQ(kind([] { db::Connection nowhere("/nowhere/at/all.db"); }), db::Error::Kind::READ_ONLY);
}

TEST(DbFile, WhatCanStillBeReadIsSalvaged) {
    constexpr int PAGE = 4096, ROWS = 3000;
    const std::string path = testing::TempDir() + "damaged.db", salvaged = testing::TempDir() + "salvaged.db";
    std::filesystem::remove(path);
    {
        db::Connection db(path);
        db.exec("CREATE TABLE song (id INTEGER PRIMARY KEY AUTOINCREMENT, title TEXT)");
        db.exec("CREATE TABLE heard (song INTEGER PRIMARY KEY, times INT) WITHOUT ROWID");
        db.exec("CREATE INDEX titles ON song (title)");
        db.exec("WITH n (id) AS (VALUES (1) UNION ALL SELECT id + 1 FROM n WHERE id < ?) "
                "INSERT INTO song SELECT id, 'The song number ' || id FROM n",
                ROWS);
        db.exec("INSERT INTO heard SELECT id, 7 FROM song");
        db.exec("DELETE FROM song WHERE id = ?", ROWS);
    }
    EXPECT_EQ(db::salvage(path, salvaged), true);
    {
        db::Connection db(salvaged);
        EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM song"), ROWS - 1);
        db.exec("INSERT INTO song (title) VALUES ('New')");
        EXPECT_EQ(db.lastId(), ROWS + 1) << "a number is given again";
    }
    std::stringstream file;
    file << std::ifstream(path, std::ios::binary).rdbuf();
    std::string bytes = file.str();
    for (size_t at = 0; (at = bytes.find("The song number 1500")) != std::string::npos;)
        bytes.replace(at / PAGE * PAGE, PAGE, PAGE, '\0'); // in the table and in its index
    std::ofstream(path, std::ios::binary) << bytes;
    EXPECT_EQ(db::salvage(path, salvaged), false);
    db::Connection db(salvaged);
    EXPECT_EQ(db.value<std::string>("PRAGMA integrity_check"), "ok");
    EXPECT_EQ(db.value<int>("SELECT SUM(times) FROM heard"), 7 * ROWS);
    EXPECT_EQ(db.value<int>("SELECT MIN(id) FROM song"), 1);
    EXPECT_EQ(db.value<int>("SELECT MAX(id) FROM song"), ROWS - 1);
    EXPECT_GT(db.value<int>("SELECT COUNT(*) FROM song"), ROWS - 200);
}

// SQLite reads emptied bytes as a row of NULLs.
TEST(DbFile, ARowThatIsEmptiedIsMissed) {
    const std::string path = testing::TempDir() + "emptied.db", salvaged = testing::TempDir() + "salvaged.db";
    std::filesystem::remove(path);
    {
        db::Connection db(path);
        db.exec("CREATE TABLE player (name TEXT)");
        db.exec("INSERT INTO player VALUES ('Somebody')");
    }
    std::fstream(path, std::ios::in | std::ios::out | std::ios::binary).seekp(-512, std::ios::end)
        << std::string(512, '\0');
    EXPECT_EQ(db::salvage(path, salvaged), false);
    EXPECT_EQ(db::Connection(salvaged).value<int>("SELECT COUNT(*) FROM player"), 0);
}

TEST(DbFile, AKillInTheMiddleOfWritingTheSaveLosesNothing) {
    std::string path = testing::TempDir() + "killed.db";
    for (const char* end : {"", "-journal"}) std::filesystem::remove(path + end);
    {
        db::Connection db(path);
        db.exec("CREATE TABLE songs (id INTEGER PRIMARY KEY, title, views INT)");
        db::transaction::run(db, [&] {
            for (int i = 0; i < 400; i++) db.exec("INSERT INTO songs VALUES (?, ?, 1)", i, std::string(900, 'a'));
        });
    }
    auto bytes = [&] {
        std::ifstream file(path, std::ios::binary);
        return std::string(std::istreambuf_iterator(file), {});
    };
    std::string before = bytes();
    pid_t child = fork();
    if (child == 0) {
        rlimit none{0, 0}, half{before.size() / 2, before.size() / 2}; // who writes beyond it is killed
        setrlimit(RLIMIT_CORE, &none);
        setrlimit(RLIMIT_FSIZE, &half);
        db::Connection db(path);
        db.exec("UPDATE songs SET views = 2 WHERE id < 50 OR id > 350");
        _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGXFSZ);
    EXPECT_NE(bytes(), before);
    EXPECT_EQ(db::Connection(path).value<int>("SELECT SUM(views) FROM songs"), 400);
    EXPECT_EQ(bytes(), before);
}

// The soft limit on a file's size stands in for a disk that has no more room.
struct FullDisk {
    explicit FullDisk(rlim_t bytes) {
        getrlimit(RLIMIT_FSIZE, &usual);
        rlimit less{bytes, usual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &less);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &usual);
        std::signal(SIGXFSZ, before);
    }
    rlimit usual{};
    void (*before)(int) = std::signal(SIGXFSZ, SIG_IGN);
};

TEST(DbFile, AFullDiskUndoesAWeekAndPlayGoesOn) {
    std::string path = testing::TempDir() + "full.db";
    for (const char* end : {"", "-journal"}) std::filesystem::remove(path + end);
    db::Connection db(path);
    db.exec("CREATE TABLE songs (id INTEGER PRIMARY KEY, title, views INT)");
    db.exec("CREATE INDEX popular ON songs (views)");
    db::transaction::run(db, [&] {
        for (int i = 0; i < 1000; i++) db.exec("INSERT INTO songs VALUES (?, ?, ?)", i, std::string(900, 'a'), i);
    });
    const rlim_t whole = std::filesystem::file_size(path);
    auto week = [&] {
        db::transaction::run(db, [&] {
            for (int i = 0; i < 1000; i++) db.exec("UPDATE songs SET views = views + 1000 WHERE id = ?", i);
        });
    };
    for (rlim_t room = 0; room < 12; room++) { // the disk fills up at another moment each time
        {
            FullDisk disk(whole * room / 12);
            auto parts = [&] {
                db::transaction::attempt(db, "a part that may fail", week);
                week(); // mustn't be written alone
            };
            EXPECT_THROW(db::transaction::run(db, parts), db::Error) << room;
        }
        EXPECT_EQ(db.value<int>("SELECT SUM(views) FROM songs"), 499500 + 1000000 * int(room)) << room;
        week();
        EXPECT_EQ(db.value<std::string>("PRAGMA integrity_check"), "ok") << room;
        EXPECT_EQ(db::Connection(path).value<int>("SELECT SUM(views) FROM songs"), 1499500 + 1000000 * int(room));
    }
}

TEST_F(Db, ManyRowsAtOnce) {
    std::vector<std::tuple<int64_t, int64_t, double>> changes = {{1, 100, 1}, {2, 200, 2.5}, {3, 300, 3}};
    db::batch::updateMany(db, 1, "songs", changes, {{"newviews"}, {"views", db::batch::ADD}});
    EXPECT_EQ(db.value<std::string>("SELECT group_concat(newviews || '/' || views) FROM songs"),
              "100/11,200/22.5,9/30");
    std::vector<std::tuple<int, int, std::string, int, int>> rows(200, {1, 0, "new", 0, 0});
    for (int i = 0; i < 200; i++) std::get<1>(rows[size_t(i)]) = 10 + i;
    db::batch::insertAll(db, "songs", rows);
    EXPECT_EQ(count(), 203);
}

TEST_F(Db, MostRowsOfATableInOneStatement) {
    std::vector<std::tuple<int64_t, int, int>> weeks{{1, 3, 100}, {3, 4, 100}, {8, 5, 100}}; // 3 is another slot's
    auto missing = db::batch::updateMost(db, 1, "songs", weeks, {{"newviews"}, {"views", db::batch::ADD}});
    EXPECT_EQ(missing, (std::vector(weeks.begin() + 1, weeks.end())));
    EXPECT_EQ((db.rows<int, int>("SELECT newviews, views FROM songs ORDER BY id")),
              (std::vector<std::tuple<int, int>>{{3, 110}, {7, 20}, {9, 30}}));
    std::ranges::reverse(weeks);
    EXPECT_THROW(db::batch::updateMost(db, 1, "songs", weeks, {{"newviews"}}), std::logic_error);
}

TEST_F(Db, CountsTheRowsOfASlot) {
    for (int who : {1, 2, 3})
        EXPECT_EQ(db::count(db, "songs", who), db.value<int64_t>("SELECT COUNT(*) FROM songs WHERE who = ?", who));
}

TEST_F(Db, WhatIsKnownIsForgottenWhenSomebodyElseWrites) {
    db::Known<int> views("SELECT views FROM songs");
    auto know = [&] { views.keep(db, 1, 5); };
    auto knows = [&] { return views.find(db, 1) != nullptr; };
    EXPECT_FALSE(knows());
    know();
    EXPECT_TRUE(knows());
    EXPECT_FALSE(views.find(db, 2));
    db.exec("UPDATE songs SET title = 'New'");
    EXPECT_TRUE(knows());
    db.exec("UPDATE songs SET views = 6 WHERE id = 1");
    EXPECT_FALSE(knows());
    EXPECT_FALSE(db::transaction::attempt(db, "expected", [&] {
        db.exec("UPDATE songs SET views = 7");
        know();
        throw std::runtime_error("rain");
    }));
    EXPECT_FALSE(knows());
    know();
    db::Connection other(":memory:");
    other.exec("CREATE TABLE songs (views INT)");
    EXPECT_FALSE(views.find(other, 1));
}

TEST(InOrder, FindsRowsInAnyOrderOfAsking) {
    const std::vector<int> rows{2, 3, 5, 8};
    InOrder walk(rows, std::identity());
    for (int wanted : {2, 3, 8, 2, 4, 5, 9, 1, 8}) {
        const int* found = walk.find(wanted);
        EXPECT_EQ(found ? *found : 0, std::ranges::count(rows, wanted) ? wanted : 0);
    }
}

TEST(DbPacked, NumbersOfAnyLengthComeBack) {
    struct Row {
        int64_t a, b;
        auto operator<=>(const Row&) const = default;
    };
    std::vector<Row> rows{{0, -1}, {INT64_MAX, INT64_MIN}};
    for (int bits = 0; bits < 63; bits++) rows.push_back({int64_t(1) << bits, -(int64_t(1) << bits) + 1});
    std::string value = db::pack(rows);
    EXPECT_EQ(db::unpack<Row>(value), rows);
    rows.pop_back();
    EXPECT_EQ(db::unpack<Row>(value.substr(0, value.size() - 1)), rows); // of a damaged save
}

TEST(DbPacked, LongValuesKeepTheirLength) {
    struct Row {
        int64_t a;
        auto operator<=>(const Row&) const = default;
    };
    std::vector<Row> rows(5000, Row{1}), more = rows;
    for (int i = 0; i < 50; i++) more[size_t(i)].a = 1000 + i;
    EXPECT_EQ(db::pack(rows).size(), db::pack(more).size());
    EXPECT_EQ(db::unpack<Row>(db::pack(rows)), rows);
    EXPECT_EQ(db::unpack<Row>(db::pack(more)), more);
}

TEST_F(Db, PurgeEmptiesOneSlotAndKeepsWhatBelongsToAll) {
    db.exec("CREATE TABLE hall (who INT, name)");
    db.exec("CREATE TABLE rappers2 (id, nick)");
    db.exec("CREATE TABLE \"odd \"\"name\" (WHO INT)");
    db.exec("INSERT INTO hall VALUES (1, 'a'), (2, 'b')");
    db.exec("INSERT INTO rappers2 VALUES (1, 'a')");
    EXPECT_EQ(career::purge(db, 1), 2u);
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(db.value<std::string>("SELECT group_concat(who) FROM hall"), "0,2");
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM rappers2"), 1);
    EXPECT_THROW(career::purge(db, 0), std::invalid_argument);
}

TEST_F(Db, ATableOfAnOlderSaveDoesWithoutAnIndex) {
    auto indexes = [&] {
        for (int i = 0; i < 2; i++) db.index("songs", "who, released");
        return db.value<std::string>("SELECT group_concat(name) FROM sqlite_master WHERE type = 'index'");
    };
    EXPECT_EQ(indexes(), "");
    db.exec("ALTER TABLE songs ADD released INT");
    EXPECT_EQ(indexes(), "idx_songs_who_released");
}

TEST(Random, SeededGeneratorsReplay) {
    ChartRandom random(42);
    EXPECT_EQ(random.integer(1, 100), 1);
    EXPECT_EQ(random.integer(1, 100), 66);
    EXPECT_EQ(random.integer(1, 100), 50);
    EXPECT_EQ(ChartRandom(-1).fraction(), ChartRandom(2147483645).fraction());
    EXPECT_EQ(SeededRandom(0).fraction(), SeededRandom(2147483647).fraction());
    int64_t state = 5;
    for (int i = 0; i < 6; i++) state = state * 16807 % 2147483647;
    EXPECT_EQ(SeededRandom(5).fraction(), double(state) / 2147483647);
}

TEST(Random, ATestCanSetChance) {
    scriptChance({0, 0.999, 0.5});
    EXPECT_EQ(chance().integer(1, 6), 1);
    EXPECT_EQ(chance().integer(1, 6), 6);
    EXPECT_EQ(chance().integer(1, 6), 4);
    seedChance(3);
    double first = chance().fraction();
    seedChance(3);
    EXPECT_EQ(chance().fraction(), first);
}
