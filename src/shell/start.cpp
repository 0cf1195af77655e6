#include "shell/start.h"

#include "core/db/later.h"
#include "core/db/transaction.h"
#include "core/game.h"
#include "core/i18n/i18n.h"
#include "core/security/saveguard.h"
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/scene.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "shell/prepare.h"
#include "shell/rescue.h"
#include "ui/kit.h"

#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <memory>
#include <sys/file.h>
#include <unistd.h>

namespace game::shell {

namespace {

std::unique_ptr<db::Connection> save;
db::Error::Kind problem; // why there is none
bool asking = false;     // whether the game shall end

constexpr const char *SAVE = "data.db", *UNFINISHED = "data.db.first";

void close() {
    globals.db = nullptr;
    save.reset();
}

// Whoever removes the file of a running game, such as a program that cleans up, leaves it open and readable; also
// when a folder or an empty file takes its place.
bool isGone() {
    std::error_code failure;
    const bool there = std::filesystem::file_size(engine::files::path(SAVE), failure) > 0 &&
                       failure != std::errc::no_such_file_or_directory && failure != std::errc::is_a_directory;
    if (!save || there) return false;
    try {
        return save->has("data"); // else the open file itself was emptied
    } catch (const db::Error&) {
        return false;
    }
}

void putBack() {
    if (!isGone() || save->inTransaction()) return;
    try {
        engine::files::remove(UNFINISHED);
        save->exec("VACUUM INTO ?", engine::files::path(UNFINISHED));
        rescue::setAside(SAVE, "data.db.damaged");
        engine::files::rename(UNFINISHED, SAVE);
    } catch (const db::Error& error) {
        db::transaction::report("putting the save back", error);
    }
}

// Whatever is on the screens knows the removed file.
void comeBack() {
    if (!isGone()) return;
    putBack();
    if (!isGone()) engine::after(1, retry, engine::Owner::NONE);
}

// Only of a save that the game could open: no other one gets its signature. Nor does half a week.
void seal() {
    if (!save || save->inTransaction()) return;
    db::settle(*save);
    comeBack();
    security::saveguard::seal();
}

// Under its name only when all is in it: a save without contents has lost them, and isn't taken for a first start.
void firstSave() {
    engine::files::remove(UNFINISHED);
    std::filesystem::path file = engine::files::path(UNFINISHED);
    std::filesystem::create_directories(file.parent_path());
    shell::prepare(*std::make_unique<db::Connection>(file));
    engine::files::remove("data.db-journal"); // of a save that is gone; it would be played back into this one
    if (!engine::files::rename(UNFINISHED, SAVE))
        throw db::Error(db::Error::Kind::READ_ONLY, "no place for a save");
    engine::scenes::variables()["testW"] = 1.0;
    engine::scenes::variables()["testH"] = 1.0;
}

// Two games on one save would both write its weeks. The system ends the claim with the game.
void claim() {
    static int folder = -1;
    if (folder >= 0) ::close(folder);
    folder = ::open(engine::files::path("").c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    auto taken = [] { return folder >= 0 && flock(folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; };
    for (int patience = 10; taken(); patience--) { // the other one may just be ending
        if (patience == 0) throw db::Error(db::Error::Kind::LOCKED, "another game plays it");
        usleep(100'000);
    }
}

// Damage has many names, and none is called so before the whole file was read. What the storage finds in order has
// another problem, which the copy would share; and a disk that can't be read or written now says nothing about the
// save.
db::Error::Kind cause(db::Error::Kind kind) {
    using Kind = db::Error::Kind;
    const bool unclear = (kind == Kind::READ_ONLY || kind == Kind::OTHER) && rescue::isWritable();
    if (kind != Kind::DAMAGED && !unclear) return kind;
    if (rescue::isDamaged(engine::files::path(SAVE))) return Kind::DAMAGED;
    return kind == Kind::DAMAGED ? Kind::DISK : kind;
}

// TROUBLE speaks the player's language, which the copy knows when the save is unreadable.
void speak() {
    for (const std::string& file : {engine::files::path(SAVE), engine::files::path("data.db.copy")}) try {
            if (!std::filesystem::exists(file)) continue;
            globals.L = db::Connection(file).row<int>("SELECT language FROM game").value_or(i18n::ENGLISH);
            return;
        } catch (const std::exception&) { // the next one, or English
        }
}

void open() {
    try {
        claim();
        rescue::finishGoing();
        reopenSave();
        shell::prepare(*save);
        measure();
    } catch (const std::exception& error) {
        close();
        db::transaction::report(engine::files::path(SAVE), error);
        auto* refusal = dynamic_cast<const db::Error*>(&error);
        problem = refusal ? cause(refusal->kind) : db::Error::Kind::READ_ONLY; // not even its folder
        if (problem == db::Error::Kind::DAMAGED && rescue::mend()) return open();
        speak();
    }
}

// Whatever the player did, a save that refuses it says so on the screen. Perhaps it can't be played on.
void tell(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const db::Error& error) {
        Ref<Group> view = engine::scenes::view(engine::scenes::current());
        if (view && !ui::kit::toasted()) ui::kit::toast(view, error.message(), ui::kit::Kind::BAD);
        using Kind = db::Error::Kind;
        if (save && (error.kind == Kind::DAMAGED || error.kind == Kind::OTHER)) rescue::examine();
        comeBack();
    } catch (...) { // nothing that a player could mend
    }
}

void askToLeave() {
    if (asking) return;
    asking = true;
    engine::device::alert(i18n::tr("Exit"), i18n::tr("Are you sure?"), {i18n::tr("No"), i18n::tr("Yes")},
                          [](size_t answer) {
                              asking = false;
                              if (answer == 1) engine::app::quit();
                          });
}

// The phone's own key is a finger on the page's way back, or on the first of its tabs. Where there is neither, as
// on HOME, while a week runs and before a decision, it is the way out of the game.
bool pressed(engine::app::Key key) {
    using engine::app::Key;
    if (key == Key::BACK && !engine::tapNamed("back") && !engine::tapNamed("home")) askToLeave();
    return key != Key::VOLUME_UP && key != Key::VOLUME_DOWN;
}

} // namespace

void reopenSave() {
    using Kind = db::Error::Kind;
    putBack();
    if (isGone()) return; // there was no room for it: the open one is all there is
    if (!engine::files::exists(SAVE)) {
        if (rescue::copied()) throw db::Error(Kind::EMPTY, "no file, but a copy of it");
        firstSave();
    }
    std::string file = engine::files::path(SAVE);
    std::error_code unknown;
    if (std::filesystem::file_size(file, unknown) == 0) throw db::Error(Kind::EMPTY, "no contents");
    auto opened = std::make_unique<db::Connection>(file);
    if (!opened->has("game") || !opened->has("data")) throw db::Error(Kind::FOREIGN, "no tables of the game");
    save = std::move(opened);
    globals.db = save.get();
}

// The player can make the play area smaller than the screen.
void measure() {
    struct Factors {
        double x, y;
    };
    Factors size = save->row<Factors>("SELECT x, y FROM game ORDER BY rowid DESC").value_or(Factors{1, 1});
    auto part = [](double stored) { return stored >= 0.5 && stored <= 1 ? stored : 1; }; // an edited save has any
    double width = engine::app::contentWidth(), height = engine::app::contentHeight();
    globals.w = width * part(size.x);
    globals.h = height * part(size.y);
    globals.oX = (width - globals.w) / 2;
    globals.oY = (height - globals.h) / 2;
}

void start() {
    asking = false;
    globals.L = i18n::ENGLISH;
    engine::app::onFailure(tell);
    engine::app::on(engine::app::Event::SUSPEND, seal);
    engine::app::on(engine::app::Event::RESUME, [] {
        if (save && !save->inTransaction() && rescue::isDue()) rescue::watch(); // the title may be days away
    });
    engine::app::on(engine::app::Event::LOW_MEMORY, engine::scenes::removeHidden);
    engine::app::on(engine::app::Event::EXIT, [] {
        bool known = save != nullptr;
        putBack();
        close(); // a week that runs is undone before the signature
        if (known) security::saveguard::seal();
    });
    close();
    open();
    engine::app::hideSystemBars();
    engine::app::onKey(pressed);
    engine::device::askForStorage();
}

void enter() {
    if (save)
        engine::scenes::leaveTo("lobby");
    else
        engine::scenes::leaveTo("trouble", {{"kind", int(problem)}});
}

void lose(db::Error::Kind why) {
    problem = cause(why);
    engine::scenes::leaveTo("trouble", {{"kind", int(problem)}});
    engine::scenes::removeHidden();
    close();
    if (problem == db::Error::Kind::DAMAGED && rescue::mend()) engine::scenes::leaveTo("welcomeScreen");
}

void retry() {
    open();
    enter();
    engine::scenes::removeHidden(); // they know the save that was open before
}

} // namespace game::shell
