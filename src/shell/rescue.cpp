#include "shell/rescue.h"

#include "core/db/connection.h"
#include "core/db/transaction.h"
#include "core/security/saveguard.h"
#include "engine/base/files.h"
#include "engine/time.h"
#include "shell/start.h"

#include <chrono>
#include <filesystem>
#include <future>
#include <memory>

namespace game::shell::rescue {

namespace {

namespace files = engine::files;
using std::filesystem::file_time_type;

constexpr const char *SAVE = "data.db", *COPY = "data.db.copy", *DAMAGED = "data.db.damaged",
                     *JOURNAL = "data.db-journal", *COMING = "data.db.coming";

std::optional<file_time_type> written(const std::string& name) {
    std::error_code missing;
    file_time_type time = std::filesystem::last_write_time(files::path(name), missing);
    return missing ? std::nullopt : std::optional(time);
}

bool isWhole(const std::string& path) {
    try {
        return db::Connection(path).value<std::string>("PRAGMA quick_check(1)") == "ok";
    } catch (const db::Error& error) {
        return error.kind != db::Error::Kind::DAMAGED && error.kind != db::Error::Kind::EMPTY; // only in use
    }
}

// Beside the game: of a long career it takes a second.
void examine() {
    constexpr double OFTEN = 100;
    auto whole = std::make_shared<std::future<bool>>(std::async(std::launch::async, isWhole, files::path(SAVE)));
    auto timer = std::make_shared<engine::Timer>(0);
    *timer = engine::every(
        OFTEN, 0,
        [whole, timer](int) {
            if (whole->wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
            engine::cancel(*timer);
            if (!whole->get()) lose(db::Error::Kind::DAMAGED);
        },
        engine::Owner::NONE);
}

} // namespace

void watch() {
    using security::saveguard::Status;
    constexpr auto DAY = std::chrono::hours(24);
    std::optional<file_time_type> last = written(COPY);
    const bool old = !last || file_time_type::clock::now() - *last > DAY;
    auto signature = std::make_shared<security::saveguard::Check>(SAVE, old ? COPY : "");
    engine::eachFrame([signature](double) {
        std::optional<Status> answer = signature->step();
        if (answer == Status::TAMPERED) examine();
        return !answer;
    });
}

std::optional<int64_t> copied() {
    std::optional<file_time_type> time = written(COPY);
    if (!time) return {};
    auto since = std::chrono::file_clock::to_sys(*time).time_since_epoch();
    return std::chrono::duration_cast<std::chrono::seconds>(since).count();
}

bool goBack() {
    if (!files::copy(COPY, COMING)) return false;
    if (!isWhole(files::path(COMING))) {
        files::remove(COMING);
        return false;
    }
    files::remove(JOURNAL); // it belongs to the damaged file
    return (!files::exists(SAVE) || files::rename(SAVE, DAMAGED)) && files::rename(COMING, SAVE) &&
           security::saveguard::seal(SAVE);
}

} // namespace game::shell::rescue
