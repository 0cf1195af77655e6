// Whatever happens to the save, its copy leads back, and only a good save takes the copy's place.
#include "shell/rescue.h"
#include "career_player.h"
#include "core/db/transaction.h"
#include "core/db/whole.h"
#include "core/security/saveguard.h"
#include "engine/app.h"
#include "engine/base/files.h"

#include <chrono>
#include <cstring>
#include <fcntl.h>
#include <fstream>
#include <future>
#include <sqlite3.h>
#include <sys/file.h>
#include <sys/wait.h>
#include <thread>

using namespace game;
namespace files = engine::files;
namespace rescue = shell::rescue;

namespace {

constexpr std::streamoff PAGE = 4096;
constexpr int CASH = 4711;

std::string path(const std::string& name) { return files::path(name); }

// The save is examined beside the game, and on a busy machine that takes its time.
void examined(Player& player) {
    for (int i = 0; i < 15 && player.scene() != "trouble"; i++) {
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        player.wait(100);
    }
}

void title(Player& player) {
    engine::scenes::leaveTo("welcomeScreen");
    player.wait(1000);
    examined(player);
}

void startAgain(Player& player) {
    engine::app::start({.window = false, .documents = path(""), .date = "2026-01-05", .seed = 1});
    ui::start();
    shell::start();
    shell::enter();
    player.wait();
    if (player.scene() != "trouble") title(player);
}

// Asked once, where a save would be left behind.
void goBack(Player& player) {
    const bool leaves = player.sees("The save is from ");
    player.tap("PLAY ON FROM THE COPY").wait(1000);
    EXPECT_EQ(player.sees("FOR SURE?"), leaves);
    if (leaves) player.tap("FOR SURE?").wait();
}

void keepTheRest(Player& player) {
    player.tap("PLAY ON WITH THE REST").wait(1000);
    player.tap("FOR SURE?").wait();
}

void age(const std::string& name, int days) {
    std::filesystem::last_write_time(path(name),
                                     std::filesystem::file_time_type::clock::now() - std::chrono::hours(24 * days));
}

// A career whose good copy is two days old.
struct Copied : CareerPlayer {
    Copied() : CareerPlayer(1985) {
        save().exec("UPDATE data SET cash = ?", CASH);
        engine::app::quit();
        startAgain(*this);
        EXPECT_EQ(cashIn("data.db.copy"), CASH);
        age("data.db.copy", 2);
    }
    static int cashIn(const std::string& name) {
        return db::Connection(path(name)).value<int>("SELECT cash FROM data");
    }
};

void write(const std::string& name, std::streamoff at, const std::string& bytes) {
    std::fstream file(path(name), std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(at);
    file.write(bytes.data(), std::streamsize(bytes.size()));
}

std::streamoff rootOf(const std::string& name) {
    return PAGE *
           (db::Connection(path("data.db")).value<int>("SELECT rootpage FROM sqlite_master WHERE name = ?", name) -
            1);
}

// A disk that fails for a while, in one way.
struct FailingDisk {
    enum Way { READING, READING_ON, EMPTILY, WRITING, SYNCING, SLOWLY, NOT_AT_ALL };
    static inline thread_local bool isSlow = false;
    explicit FailingDisk(Way way) {
        fails = way;
        std::call_once(made, [] {
            system = sqlite3_vfs_find(nullptr);
            static sqlite3_vfs disk = *system;
            disk.zName = "failing";
            disk.xOpen = open;
            sqlite3_vfs_register(&disk, 1);
            // What SQLite makes of a page that isn't given is its own affair.
            for (const char* call : {"pread", "pread64"})
                system->xSetSystemCall(system, call, reinterpret_cast<sqlite3_syscall_ptr>(give));
        });
    }
    ~FailingDisk() { fails = NOT_AT_ALL; }

private:
    static inline std::once_flag made;
    static inline std::atomic<Way> fails = NOT_AT_ALL;
    static inline sqlite3_vfs* system = nullptr;
    static inline const sqlite3_io_methods* files = nullptr;

    static ssize_t give(int file, void* to, size_t size, off_t at) {
        if (fails == SLOWLY && isSlow) std::this_thread::sleep_for(std::chrono::microseconds(200));
        const bool failing = (fails == READING && at >= PAGE) || (fails == READING_ON && at >= 100 * PAGE);
        if (fails == EMPTILY && at >= 100 * PAGE) return std::memset(to, 0, size), ssize_t(size);
        if (!failing) return pread(file, to, size, at);
        errno = EIO;
        return -1;
    }
    static sqlite3_io_methods failing(const sqlite3_io_methods* of) {
        files = of; // journals are closed in another way, and written in the same
        sqlite3_io_methods methods = *of;
        methods.xWrite = [](sqlite3_file* file, const void* from, int size, sqlite3_int64 at) {
            return fails == WRITING ? SQLITE_IOERR_WRITE : files->xWrite(file, from, size, at);
        };
        methods.xSync = [](sqlite3_file* file, int flags) {
            return fails == SYNCING ? SQLITE_IOERR_FSYNC : files->xSync(file, flags);
        };
        return methods;
    }
    static int open(sqlite3_vfs*, const char* name, sqlite3_file* file, int flags, int* opened) {
        const int code = system->xOpen(system, name, file, flags, opened);
        if (code != SQLITE_OK) return code;
        if (flags & SQLITE_OPEN_MAIN_DB) {
            static const sqlite3_io_methods save = failing(file->pMethods);
            file->pMethods = &save;
        } else {
            static const sqlite3_io_methods journal = failing(file->pMethods);
            file->pMethods = &journal;
        }
        return code;
    }
};

} // namespace

TEST(Rescue, OfADamagedSaveTheCopyIsPlayedOn) {
    const std::string junk(64, '#');
    struct Damage {
        const char* what;
        std::function<void()> work;
    };
    const Damage DAMAGES[] = {
        {"its first table", [&] { write("data.db", 100, junk); }},
        {"somebody's rows", [&] { write("data.db", rootOf("rappers2") + 8, junk); }},
        {"a page without contents", [&] { write("data.db", rootOf("songs"), std::string(PAGE, '\0')); }},
        {"the end of the career's", [&] { write("data.db", rootOf("data") + PAGE - 512, std::string(512, '\0')); }},
        {"half of it",
         [] { std::filesystem::resize_file(path("data.db"), std::filesystem::file_size(path("data.db")) / 2); }},
        {"no contents", [] { files::write("data.db", ""); }},
        {"no file", [] { files::remove("data.db"); }},
        {"an unknown format", [] { write("data.db", 47, "\7"); }},
    };
    Copied player;
    engine::app::quit();
    const std::string good = *files::read("data.db");
    for (const Damage& damage : DAMAGES) {
        SCOPED_TRACE(damage.what);
        files::write("data.db", good);
        files::remove("data.db.damaged");
        age("data.db.copy", 2);
        damage.work();
        security::saveguard::seal(); // it happened while the save was played
        startAgain(player);
        ASSERT_EQ(player.scene(), "trouble");
        player.tap("TRY AGAIN").wait();
        if (player.scene() != "trouble") title(player);
        EXPECT_EQ(Copied::cashIn("data.db.copy"), CASH);
        goBack(player);
        ASSERT_NE(player.scene(), "trouble");
        EXPECT_EQ(player.number("SELECT cash FROM data"), CASH);
        EXPECT_EQ(files::exists("data.db.damaged"), damage.what != std::string("no file"));
        engine::app::quit();
    }
}

// The game was killed in the middle of a week, and its disk comes back later than the game.
TEST(Rescue, ADiskThatFailsForAWhileMakesNoDamage) {
    Copied player;
    db::Connection& save = player.save();
    save.exec("PRAGMA cache_size = 1"); // so that the week is written before its end
    save.exec("UPDATE data SET cash = 1");
    std::string half, journal;
    {
        db::Transaction week(save, db::Transaction::Kind::WHOLE);
        save.exec("UPDATE data SET cash = 2");
        save.exec("UPDATE rappers2 SET price = price + 1");
        half = files::read("data.db").value();
        journal = files::read("data.db-journal").value();
    }
    for (FailingDisk::Way way :
         {FailingDisk::READING, FailingDisk::READING_ON, FailingDisk::WRITING, FailingDisk::SYNCING}) {
        SCOPED_TRACE(way);
        engine::app::quit();
        files::write("data.db", half);
        files::write("data.db-journal", journal);
        {
            FailingDisk disk(way);
            startAgain(player);
            ASSERT_EQ(player.scene(), "trouble");
            EXPECT_FALSE(player.sees("THE SAVE IS DAMAGED"));
            auto again = engine::script::find("TRY AGAIN"), back = engine::script::find("PLAY ON FROM THE COPY");
            ASSERT_TRUE(again && back); // some disks fail for good
            EXPECT_LT(again->y, back->y);
            if (way == FailingDisk::READING || way == FailingDisk::READING_ON) goBack(player);
            EXPECT_FALSE(files::exists("data.db.damaged"));
        }
        player.tap("TRY AGAIN").wait();
        EXPECT_EQ(player.number("SELECT cash FROM data"), 1);
        EXPECT_EQ(player.save().value<std::string>("PRAGMA integrity_check"), "ok");
    }
}

// As when a version of the game can't read it: the copy would have the same fault.
TEST(Rescue, DamageIsToldInThePlayersLanguage) {
    constexpr int GERMAN = 4;
    Copied player;
    engine::app::quit();
    db::Connection(path("data.db.copy")).exec("UPDATE game SET language = ?", GERMAN);
    write("data.db", 100, std::string(64, '#'));
    startAgain(player);
    EXPECT_TRUE(player.sees("DER SPIELSTAND IST BESCHÄDIGT"));
    globals.L = i18n::ENGLISH;
}

TEST(Rescue, NobodyLeavesASaveThatIsInOrder) {
    Copied player;
    player.save().exec("ALTER TABLE data RENAME COLUMN week TO weeks");
    engine::app::quit();
    startAgain(player);
    EXPECT_TRUE(player.sees("SOMETHING WENT WRONG WITH THE SAVE"));
    EXPECT_FALSE(player.sees("PLAY ON FROM THE COPY") || player.sees("NEW GAME"));
}

TEST(Rescue, ASaveThatIsEmptiedUnderTheGameLeadsToTheCopy) {
    Copied player;
    player.expectErrors();
    player.enter("home").wait();
    std::filesystem::resize_file(path("data.db"), 0);
    player.tap("WEEK +1");
    examined(player);
    goBack(player);
    EXPECT_EQ(player.number("SELECT cash FROM data"), CASH);
}

TEST(Rescue, ASaveThatIsRemovedUnderTheGameComesBack) {
    Copied player;
    const std::function<void()> WAYS[] = {
        [&] { player.tap("WEEK +1").wait(); }, // which can't be written
        [&] { engine::script::suspend(), engine::script::resume(), player.wait(); },
        [&] { title(player); },
        [&] { engine::app::quit(), startAgain(player); },
    };
    const std::function<void()> IN_ITS_PLACE[] = {
        [] {},
        [] { files::write("data.db", ""); },
        [] { files::write("data.db/notes.txt", "somebody's"); },
        [] {},
    };
    for (size_t i = 0; i < std::size(WAYS); i++) {
        shell::commands::career(1990);
        player.wait();
        const int64_t careers = player.number("SELECT COUNT(*) FROM data");
        files::remove("data.db");
        IN_ITS_PLACE[i]();
        WAYS[i]();
        EXPECT_EQ(player.number("SELECT COUNT(*) FROM data"), careers);
        player.save().exec("UPDATE data SET cash = 1"); // into the new file
        EXPECT_EQ(Copied::cashIn("data.db"), 1);
    }
}

// Its rows are all there, so nothing is lost.
TEST(Rescue, ADamagedIndexIsMadeAnew) {
    Copied player;
    player.save().exec("UPDATE data SET cash = 5000");
    const std::streamoff index = rootOf("idx_clothes_who_bought");
    engine::app::quit();
    write("data.db", index + PAGE - 2, "\x7f"); // the row that its first entry stands for
    {
        db::Connection save(path("data.db"));
        ASSERT_EQ(save.value<std::string>("PRAGMA quick_check"), "ok");
        ASSERT_NE(save.value<std::string>("PRAGMA integrity_check"), "ok");
    }
    security::saveguard::seal();
    startAgain(player);
    EXPECT_EQ(player.scene(), "welcomeScreen");
    EXPECT_EQ(player.number("SELECT cash FROM data"), 5000);
    auto found = [&] { return player.save().value<std::string>("PRAGMA integrity_check"); };
    for (int i = 0; i < 20 && found() != "ok"; i++) examined(player);
    EXPECT_EQ(found(), "ok");
    EXPECT_EQ(Copied::cashIn("data.db.copy"), CASH); // until the mended one has been signed
    engine::app::quit();
    startAgain(player);
    EXPECT_EQ(Copied::cashIn("data.db.copy"), 5000);
}

TEST(Rescue, WhatIsntARowIsMadeAnew) {
    const std::pair<const char*, std::function<void()>> DAMAGES[] = {
        {"a page of an index", [] { write("data.db", rootOf("idx_clothes_who_bought"), std::string(PAGE, '\0')); }},
        {"the list of free pages", [] { write("data.db", 32, std::string("\0\0\0\3\0\0\0\3", 8)); }},
        {"it refuses to be written", [] { write("data.db", 18, "\3"); }},
    };
    Copied player;
    player.save().exec("UPDATE data SET cash = 5000");
    engine::app::quit();
    const std::string good = *files::read("data.db");
    for (const auto& [what, damage] : DAMAGES) {
        SCOPED_TRACE(what);
        files::write("data.db", good);
        damage();
        startAgain(player);
        for (int i = 0; i < 20 && !files::exists("data.db.damaged"); i++) examined(player);
        EXPECT_EQ(player.scene(), "welcomeScreen");
        EXPECT_EQ(player.number("SELECT cash FROM data"), 5000);
        EXPECT_EQ(player.save().value<std::string>("PRAGMA integrity_check"), "ok");
        engine::app::quit();
        files::remove("data.db.damaged");
    }
}

// Whoever meets the damage, and without a copy.
TEST(Rescue, WhatCanStillBeReadIsPlayedOn) {
    CareerPlayer player(2012);
    player.expectErrors();
    const std::pair<const char*, std::function<void()>> FINDERS[] = {
        {"welcomeScreen", [] {}},
        {"menu", [&] { player.tap("Year 2012"); }},
        {"home", [&] { player.tap("WEEK +1"); }},
    };
    for (const auto& [scene, find] : FINDERS) {
        SCOPED_TRACE(scene);
        player.enter("home");
        const int64_t cash = player.number("SELECT cash FROM data");
        write("data.db", rootOf("stock_listing"), std::string(PAGE, '\0'));
        db::Connection(path("data.db")).exec("UPDATE data SET cash = cash + 1"); // the open one reads all anew
        engine::scenes::leaveTo(scene);
        player.wait(1000);
        find();
        for (int i = 0; i < 20 && player.scene() != "trouble"; i++) examined(player);
        ASSERT_EQ(player.scene(), "trouble");
        keepTheRest(player);
        EXPECT_EQ(player.scene(), "lobby");
        EXPECT_EQ(player.number("SELECT cash FROM data"), cash + 1);
        player.enter("menu").tap("Year 2012").wait().tap("WEEK +1").wait();
        player.tap("OK").wait();
        files::remove("data.db.copy");
    }
}

TEST(Rescue, CareersAreFoundWhateverElseIsDamaged) {
    CareerPlayer player(1985);
    player.save().exec("UPDATE data SET cash = ?", CASH);
    engine::app::quit();
    const std::string good = *files::read("data.db");
    const std::pair<const char*, size_t> DAMAGES[] = {
        {"the page with the language", rootOf("game")},
        {"what a table is called", good.find("CREATE TABLE stock_listing")},
    };
    for (const auto& [what, at] : DAMAGES) {
        SCOPED_TRACE(what);
        files::write("data.db", good);
        write("data.db", std::streamoff(at), std::string(8, '\0'));
        startAgain(player);
        ASSERT_EQ(player.scene(), "trouble");
        keepTheRest(player);
        EXPECT_EQ(player.number("SELECT cash FROM data"), CASH);
        engine::app::quit();
        files::remove("data.db.copy");
    }
}

TEST(Rescue, ASaveThatWasOnlyReadWronglyStays) {
    CareerPlayer player(1985);
    engine::app::quit();
    {
        FailingDisk disk(FailingDisk::EMPTILY);
        startAgain(player);
        EXPECT_TRUE(player.sees("THE SAVE IS DAMAGED"));
    }
    keepTheRest(player);
    EXPECT_EQ(player.scene(), "lobby");
    EXPECT_FALSE(files::exists("data.db.damaged"));
}

TEST(Rescue, OnlyAGoodSaveOfAnotherDayIsCopied) {
    Copied player;
    auto copied = [&](int cash, int days) {
        player.save().exec("UPDATE data SET cash = ?", cash);
        engine::app::quit();
        age("data.db.copy", days);
        startAgain(player);
        return Copied::cashIn("data.db.copy");
    };
    EXPECT_EQ(copied(1, 0), CASH);
    EXPECT_EQ(copied(2, 2), 2);
    EXPECT_EQ(copied(3, -400), 3); // the clock had been wrong
    // Some never close the game.
    player.save().exec("UPDATE data SET cash = 4");
    engine::script::suspend();
    age("data.db.copy", 2);
    engine::script::resume();
    examined(player);
    EXPECT_EQ(Copied::cashIn("data.db.copy"), 4);
    // One that was changed while the game was away is played on, but not copied.
    engine::app::quit();
    age("data.db.copy", 2);
    db::Connection(path("data.db")).exec("UPDATE data SET cash = 5");
    startAgain(player);
    EXPECT_EQ(player.scene(), "welcomeScreen");
    EXPECT_EQ(Copied::cashIn("data.db.copy"), 4);
    // Unless that happens again and again.
    age("data.db.copy", 8);
    db::Connection(path("data.db")).exec("UPDATE data SET cash = 6");
    startAgain(player);
    EXPECT_EQ(Copied::cashIn("data.db.copy"), 6);
}

TEST(Rescue, TheFirstCopyNeedsACareerButNoSignature) {
    Copied player;
    for (const char* change : {"UPDATE data SET cash = 5", "DELETE FROM data"}) {
        engine::app::quit();
        files::remove("data.db.copy");
        db::Connection(path("data.db")).exec(change); // as a newer version of the game does
        startAgain(player);
        EXPECT_EQ(files::exists("data.db.copy"), player.number("SELECT COUNT(*) FROM data") > 0) << change;
    }
}

// The journal of a half written week lies beside the damaged save, and one of a half mended save, and neither may
// reach the copy.
TEST(Rescue, AKillOnTheWayBackLosesNothing) {
    Copied player;
    db::Connection& save = player.save();
    save.exec("PRAGMA cache_size = 1"); // so that the week is written before its end
    save.exec("UPDATE data SET cash = 1");
    std::string journal;
    {
        db::Transaction week(save, db::Transaction::Kind::WHOLE);
        save.exec("UPDATE data SET cash = 2");
        save.exec("UPDATE rappers2 SET price = price + 1");
        journal = files::read("data.db-journal").value();
    }
    engine::app::quit();
    for (int operations = 1, ended = 0; !ended; operations++) {
        for (const files::Entry& file : files::list("documents:"))
            if (file.name.starts_with("data.db.damaged")) files::remove(file.name);
        files::write("data.db", std::string(5000, 'x'));
        files::write("data.db-journal", journal);
        files::write("data.db.newer-journal", journal);
        pid_t child = fork();
        if (child == 0) {
            files::onChange([&](const std::string&) {
                if (--operations == 0) _exit(1);
            });
            rescue::goBack();
            _exit(0);
        }
        int status = 0;
        waitpid(child, &status, 0);
        ended = WEXITSTATUS(status) == 0;
        startAgain(player);
        if (player.scene() == "trouble") goBack(player);
        ASSERT_NE(player.scene(), "trouble") << operations;
        EXPECT_EQ(player.number("SELECT cash FROM data"), CASH) << operations;
        EXPECT_EQ(player.save().value<std::string>("PRAGMA integrity_check"), "ok") << operations;
        EXPECT_EQ(Copied::cashIn("data.db.copy"), CASH) << operations;
        EXPECT_TRUE(files::exists("data.db.damaged")) << operations;
        engine::app::quit();
        ASSERT_LT(operations, 20);
    }
}

TEST(Rescue, OnlyAGoodCopyTakesTheSavesPlace) {
    Copied player;
    player.save().exec("UPDATE data SET cash = 1");
    const std::string good = *files::read("data.db.copy");
    for (const std::string& coming : {good.substr(0, good.size() / 2), std::string(), good}) {
        engine::app::quit();
        files::write("data.db.coming", coming);
        {
            FailingDisk disk(FailingDisk::READING);
            startAgain(player);
            EXPECT_TRUE(player.sees("TRY AGAIN"));
        }
        startAgain(player);
        EXPECT_EQ(player.number("SELECT cash FROM data"), coming == good ? CASH : 1);
        EXPECT_FALSE(files::exists("data.db.coming"));
    }
}

// The game was killed between the two names, and the disk gives wrong bytes for a while.
TEST(Rescue, WhatWasToComeStaysWhereThereIsNoSave) {
    CareerPlayer player(1985);
    engine::app::quit();
    files::rename("data.db", "data.db.coming");
    {
        FailingDisk disk(FailingDisk::EMPTILY);
        startAgain(player);
    }
    startAgain(player);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM data"), 1);
}

// An empty one would take its place.
TEST(Rescue, ASaveThatTheDiskDoesntFindNowIsntMissing) {
    CareerPlayer player(1985);
    engine::app::quit();
    files::rename("data.db", "lost.db");
    std::filesystem::create_symlink("data.db", path("data.db")); // leads nowhere, again and again
    startAgain(player);
    EXPECT_EQ(player.scene(), "trouble");
    files::rename("lost.db", "data.db");
    player.tap("TRY AGAIN").wait();
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM data"), 1);
}

TEST(Rescue, OfReplacedFilesTheThreeNewestStay) {
    Copied player;
    const std::string before = "data-before-cloud.db";
    for (const char* save : {"one", "two", "three", "four", "five"}) {
        EXPECT_TRUE(rescue::setAside(before, before));
        files::write(before, save);
    }
    std::string kept;
    for (const files::Entry& file : files::list("documents:"))
        if (file.name.starts_with(before)) kept += *files::read(file.name) + " ";
    EXPECT_EQ(kept, "five three four ");
    files::write("data.db.damaged3/somebody's.txt", "notes");
    for (const char* save : {"one", "two", "three", "four", "five"}) {
        files::write("lost.db", save);
        files::write("lost.db-journal", save);
        EXPECT_TRUE(rescue::setAside("lost.db", "data.db.damaged"));
    }
    std::string left;
    for (const files::Entry& file : files::list("documents:"))
        if (file.name.starts_with("data.db.damaged"))
            left += file.folder ? "notes " : *files::read(file.name) + " ";
    EXPECT_EQ(left, "notes three three four four five five ");
}

// On a slow disk the copy takes minutes.
TEST(Rescue, WhileACopyIsMadeTheGameGoesOnWriting) {
    Copied player;
    FailingDisk disk(FailingDisk::SLOWLY);
    auto copied = std::async(std::launch::async, [] {
        FailingDisk::isSlow = true;
        return db::copy(path("data.db"), path("slow copy"));
    });
    db::Connection game(path("data.db"));
    for (int week = 1; week <= 5; week++) {
        game.exec("UPDATE data SET cash = ?", week);
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    ASSERT_TRUE(copied.get());
    EXPECT_TRUE(rescue::isWhole(path("slow copy")));
    EXPECT_EQ(Copied::cashIn("slow copy"), 5);
}

TEST(Rescue, AFolderInAFilesPlaceKeepsNobodyFromTheCopy) {
    Copied player;
    auto folder = [](const std::string& name) {
        files::remove(name);
        files::write(name + "/somebody's.txt", "notes");
    };
    player.save().exec("UPDATE data SET cash = 1");
    engine::app::quit();
    folder("data.db.copy");
    startAgain(player);
    EXPECT_EQ(Copied::cashIn("data.db.copy"), 1);
    EXPECT_TRUE(files::exists("data.db.copy2/somebody's.txt"));
    engine::app::quit();
    folder("data.db.newer");
    files::remove("data.db");
    startAgain(player);
    goBack(player);
    EXPECT_EQ(player.number("SELECT cash FROM data"), 1);
}

// A game was killed in the middle of a week, and then its save was removed, but not the journal.
TEST(Rescue, AFirstSaveKnowsNothingOfAnOlderJournal) {
    CareerPlayer player(1985);
    db::Connection& save = player.save();
    save.exec("PRAGMA cache_size = 1");
    std::string journal;
    {
        db::Transaction week(save, db::Transaction::Kind::WHOLE);
        save.exec("UPDATE rappers2 SET price = price + 1");
        save.exec("UPDATE rappers SET relationship = relationship + 1");
        journal = files::read("data.db-journal").value();
    }
    engine::app::quit();
    files::remove("data.db");
    files::write("data.db-journal", journal);
    shell::start();
    ASSERT_TRUE(globals.db);
    EXPECT_EQ(globals.db->value<std::string>("PRAGMA integrity_check"), "ok");
}

TEST(Rescue, ANewGameLeavesTheOldFilesInTheFolder) {
    Copied player;
    engine::app::quit();
    files::remove("data.db");
    startAgain(player);
    ASSERT_TRUE(player.sees("THE SAVE IS MISSING"));
    player.tap("NEW GAME").wait(1000);
    EXPECT_TRUE(player.sees("FOR SURE?") && !files::exists("data.db"));
    player.tap("FOR SURE?").wait();
    EXPECT_EQ(player.scene(), "lobby");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM data"), 0);
    EXPECT_EQ(Copied::cashIn("data.db.copy2"), CASH);
}

TEST(Rescue, ASecondGameOnTheSameSaveWaitsForTheFirst) {
    CareerPlayer player(1985);
    engine::app::quit();
    shell::start();
    ASSERT_TRUE(globals.db);
    pid_t child = fork(); // another game, as far as the system knows
    if (child == 0) {
        shell::start();
        _exit(globals.db ? 1 : 0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_EQ(WEXITSTATUS(status), 0);
}
