#include "shell/rescue.h"

#include "core/db/connection.h"
#include "core/db/whole.h"
#include "core/game.h"
#include "core/security/saveguard.h"
#include "engine/base/files.h"
#include "engine/time.h"
#include "shell/start.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <ctime>
#include <fcntl.h>
#include <filesystem>
#include <functional>
#include <future>
#include <map>
#include <memory>
#include <unistd.h>

namespace game::shell::rescue {

namespace {

namespace files = engine::files;
using Kind = db::Error::Kind;

constexpr const char *SAVE = "data.db", *COPY = "data.db.copy", *DAMAGED = "data.db.damaged",
                     *NEWER = "data.db.newer",       // takes the copy's place when it is in order
                         *COMING = "data.db.coming"; // takes the save's place, whatever happens meanwhile

// In seconds since 1970. Nothing where there is nothing to read.
std::optional<int64_t> written(const std::string& name) {
    const std::filesystem::path file = files::path(name);
    std::error_code missing;
    if (!std::filesystem::is_regular_file(file, missing) || std::filesystem::is_empty(file, missing)) return {};
    auto time = std::chrono::file_clock::to_sys(std::filesystem::last_write_time(file, missing));
    if (missing) return {};
    return std::chrono::duration_cast<std::chrono::seconds>(time.time_since_epoch()).count();
}

// Beside the copy a week needs room for its journal, which is a third of the save at most.
bool isRoomy() {
    constexpr double SAVES = 1.5;
    std::error_code unknown;
    std::filesystem::path save = files::path(SAVE);
    return double(std::filesystem::space(save.parent_path(), unknown).available) >
           SAVES * double(std::filesystem::file_size(save, unknown));
}

bool isFolderWritable() { return access(files::path("").c_str(), W_OK | X_OK) == 0; }

// A page that the disk doesn't give now isn't damaged, but stands among the damages that a check finds.
bool inOrder(db::Connection& save, const std::string& check) {
    const std::string found = save.value<std::string>("PRAGMA " + check);
    for (const char* unread : {"unable to get the page", "failed to get page"})
        if (found.find(unread) != std::string::npos) throw db::Error(Kind::DISK, found);
    return found == "ok";
}

// What keeps a save from being played on.
std::optional<Kind> fault(const std::string& path) {
    try {
        db::Connection save(path);
        for (const char* table : {"game", "data"}) // of a game, and one that lets itself be written
            save.exec("DELETE FROM " + std::string(table) + " WHERE 0");
        return inOrder(save, "integrity_check(1)") ? std::nullopt : std::optional(Kind::DAMAGED);
    } catch (const db::Error& error) {
        return error.kind;
    }
}

// And not only out of reach.
bool isDamage(Kind found) { return found != Kind::DISK && found != Kind::FULL && found != Kind::LOCKED; }

// One table after the other, so that a week never waits long for its turn to write. What a copy was found to have,
// such as a page of two tables, shows in the whole only.
bool isPlayable(const std::string& path, bool suspected) {
    if (!std::filesystem::exists(path)) return true; // to look into it would make an empty one
    try {
        db::Connection save(path);
        if (!save.has("data")) return false;
        if (suspected) return inOrder(save, "integrity_check(1)");
        std::vector<std::string> tables =
            save.rows<std::string>("SELECT name FROM sqlite_master WHERE type = 'table'");
        tables.push_back("sqlite_master"); // with the list of free pages
        return std::ranges::all_of(
            tables, [&](const std::string& table) { return inOrder(save, "integrity_check(\"" + table + "\")"); });
    } catch (const db::Error& error) {
        return error.kind != Kind::DAMAGED && error.kind != Kind::EMPTY; // only in use
    }
}

// On the disk itself, so that it outlives a loss of power.
bool isKept(const std::string& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    bool kept = file >= 0 && fsync(file) == 0;
    return close(file) == 0 && kept;
}

// The copy of a game that has none yet would be in the way of the first career's.
bool holdsCareers() { return globals.db && globals.db->row<int>("SELECT 1 FROM data LIMIT 1"); }

bool isOlder(int days) { // the copy, if there is one
    constexpr int64_t DAY = 24 * 60 * 60;
    std::optional<int64_t> last = written(COPY);
    return !last || std::abs(std::time(nullptr) - *last) > days * DAY; // a wrong clock may have dated it ahead
}

std::string numbered(const std::string& name, int number) {
    return number == 1 ? name : name + std::to_string(number);
}

// What has the name, or the name and a number, and whether it is a file.
std::map<int, bool> setAsideAs(const std::string& name) {
    std::map<int, bool> found;
    for (const files::Entry& entry : files::list("documents:")) {
        if (!entry.name.starts_with(name)) continue;
        const std::string number = entry.name.substr(name.size());
        if (number.size() < 9 && std::ranges::all_of(number, [](char c) { return c >= '0' && c <= '9'; }))
            found[number.empty() ? 1 : std::stoi(number)] = !entry.folder;
    }
    return found;
}

// For whoever can still make something of them. Folders are somebody's own.
void keepNewest(size_t count, const std::string& name) {
    std::map<int, bool> all = setAsideAs(name);
    std::erase_if(all, [](const auto& each) { return !each.second; });
    for (; all.size() > count; all.erase(all.begin())) {
        const std::string oldest = numbered(name, all.begin()->first);
        files::remove(oldest);
        files::remove(oldest + "-journal");
    }
}

// Why no file takes another one's place.
Kind obstacle() { return isFolderWritable() ? Kind::FULL : Kind::READ_ONLY; }

bool arrive() { return rescue::setAside(SAVE, DAMAGED) && files::rename(COMING, SAVE); }

// What can still be read of the save takes its place, in a new file; or only if that is every row. A save that is
// in order after all stays.
bool rebuild(bool complete) {
    const std::string path = files::path(NEWER);
    files::remove(NEWER);
    const std::optional<bool> all = db::salvage(files::path(SAVE), path);
    const bool good = all && (*all || !complete) && !fault(path) && isKept(path);
    const std::optional<Kind> still = fault(files::path(SAVE)); // the disk may have given wrong bytes for a while
    if (good && still && isDamage(*still)) return files::rename(NEWER, COMING) && arrive();
    files::remove(NEWER);
    return !still;
}

// Beside the game.
void ask(std::function<bool()> question, std::function<void(bool)> answered) {
    constexpr double OFTEN = 100;
    auto answer = std::make_shared<std::future<bool>>(std::async(std::launch::async, std::move(question)));
    auto timer = std::make_shared<engine::Timer>(0);
    *timer = engine::every(
        OFTEN, 0,
        [=](int) {
            if (answer->wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
            engine::cancel(*timer);
            answered(answer->get());
        },
        engine::Owner::NONE);
}

} // namespace

void watch() {
    using security::saveguard::Status;
    static std::weak_ptr<security::saveguard::Check> running; // the title may come again before a copy has ended
    const bool copying = running.expired() && holdsCareers() && isDue() && isRoomy();
    auto signature = std::make_shared<security::saveguard::Check>(SAVE, copying ? NEWER : "");
    if (copying) running = signature;
    engine::eachFrame(
        [=](double) {
            std::optional<Status> answer = signature->step();
            if (!answer) return true;
            const bool isSigned = answer == Status::OK;
            // A newer version of the game has changed the signed save before the title stands, and changes its
            // careers when they are opened: without any copy, this is the time for one. And some players never
            // leave the game in a way that signs it.
            constexpr int LONG = 7;
            if (!copying || (!isSigned && !isOlder(LONG))) return examine(), false;
            ask(
                [=, save = files::path(SAVE), path = files::path(NEWER)] {
                    return (isSigned || db::copy(save, path)) && isWhole(path) && isKept(path);
                },
                [signature, isSigned](bool good) {
                    if (good) {
                        if (!written(COPY)) setAside(COPY, COPY); // a folder, which no file can replace
                        return void(files::rename(NEWER, COPY));
                    }
                    files::remove(NEWER);
                    examine(isSigned);
                });
            return false;
        },
        engine::Owner::NONE);
}

bool isDue() { return isOlder(1); }

void examine(bool suspected) {
    static std::weak_ptr<bool> running; // every tap may have found the damage
    if (!running.expired()) return;
    auto once = std::make_shared<bool>(true);
    running = once;
    ask([path = files::path(SAVE), suspected] { return isPlayable(path, suspected); },
        [once](bool playable) {
            if (!playable) lose(Kind::DAMAGED);
        });
}

bool isWhole(const std::string& path) { return !fault(path); }

bool isDamaged(const std::string& path) {
    const std::optional<Kind> found = fault(path);
    return found && isDamage(*found);
}

std::optional<int64_t> copied() { return written(COPY); }
std::optional<int64_t> played() { return written(SAVE); }

bool isWritable() {
    std::filesystem::path save = files::path(SAVE);
    return access(save.c_str(), R_OK | W_OK) == 0 && isFolderWritable();
}

bool setAside(const std::string& name, const std::string& as) {
    const std::map<int, bool> before = setAsideAs(as);
    const std::string free = before.empty() ? as : numbered(as, before.rbegin()->first + 1);
    const std::string journal = name + "-journal"; // belongs to the file, and would spoil what takes its place
    if (files::exists(journal) && !files::rename(journal, free + "-journal")) return false;
    if (files::exists(name) && !files::rename(name, free)) return false;
    constexpr size_t NEWEST = 3;
    // Where a file has left its own name, the next one takes it.
    if (as != COPY) keepNewest(name == as ? NEWEST - 1 : NEWEST, as);
    return true;
}

bool isReadable() { return db::isFound(files::path(SAVE), "SELECT 1 FROM data WHERE name > ''"); }

bool mend() { return rebuild(true); }
Outcome salvage() { return rebuild(false) ? done() : refuse(db::Error(obstacle(), "").message()); }

Outcome goBack() {
    const Outcome useless = refuse("THE COPY CAN'T BE USED"), noPlace = refuse(db::Error(obstacle(), "").message());
    const std::optional<std::string> copy = files::read(COPY);
    if (!copy) return useless;
    files::remove(NEWER);
    files::remove(std::string(NEWER) + "-journal"); // of an unfinished one; it would be played back into the copy
    if (!files::write(NEWER, *copy)) return noPlace;
    if (std::optional<Kind> found = fault(files::path(NEWER))) {
        if (isDamage(*found)) setAside(COPY, DAMAGED); // isn't offered again
        files::remove(NEWER);
        return useless;
    }
    return files::rename(NEWER, COMING) && arrive() ? done() : noPlace;
}

void finishGoing() {
    if (!files::exists(COMING)) return;
    std::optional<Kind> found = fault(files::path(COMING));
    if (found && isDamage(*found)) {
        if (files::exists(SAVE)) return void(setAside(COMING, DAMAGED)); // isn't needed
        found.reset();                                                   // killed before the save had a new file
    }
    if (!found && !arrive()) found = obstacle();
    if (found) throw db::Error(*found, "on the way back to the copy"); // a save played on would be replaced later
}

bool beginAnew() { return setAside(SAVE, DAMAGED) && setAside(COPY, COPY); }

} // namespace game::shell::rescue
