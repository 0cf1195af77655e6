#include "online/cloud.h"

#include "core/db/connection.h"
#include "core/db/later.h"
#include "core/db/whole.h"
#include "core/game.h"
#include "core/random.h"
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/time.h"
#include "online/base64.h"
#include "online/config.h"
#include "online/net.h"
#include "online/read.h"
#include "shell/prepare.h"
#include "shell/rescue.h"
#include "shell/start.h"

#include <charconv>
#include <future>
#include <zlib.h>

namespace game::online::store {

namespace {

namespace files = engine::files;
using net::Done;
using net::Error;
using net::Json;

constexpr const char *SAVE = "data.db", *JOURNAL = "data.db-journal", *DOWNLOAD = "rizidi-download.db",
                     *BEFORE = "data-before-cloud.db",
                     *SENDING = "rizidi-upload.txt"; // where the parts of an upload go until it has ended
constexpr size_t CHUNK = 524288;                     // characters
constexpr double LARGEST_SAVE = 256 << 20;           // bytes

std::string slotPath(const char* branch, int slot) {
    return std::string("/") + branch + "/" + (net::user ? net::user->uid : "") + "/slot" + std::to_string(slot);
}

// A long career's save is three times as large as what has to travel.
std::string packed(const std::string& bytes) {
    uLongf size = compressBound(uLong(bytes.size()));
    std::string result(size, '\0');
    auto to = reinterpret_cast<Bytef*>(result.data());
    auto from = reinterpret_cast<const Bytef*>(bytes.data());
    if (compress2(to, &size, from, uLong(bytes.size()), Z_DEFAULT_COMPRESSION) != Z_OK) return "";
    result.resize(size);
    return result;
}
std::optional<std::string> unpacked(const std::string& bytes, double expected) {
    if (!(expected >= 0 && expected <= LARGEST_SAVE)) return std::nullopt;
    std::string result(size_t(expected), '\0');
    uLongf size = uLongf(result.size());
    auto from = reinterpret_cast<const Bytef*>(bytes.data());
    int answer = uncompress(reinterpret_cast<Bytef*>(result.data()), &size, from, uLong(bytes.size()));
    return answer == Z_OK && size == result.size() ? std::optional(result) : std::nullopt;
}

struct Upload {
    std::string record, chunks, gen, oldGen, text;
    Json characters = Json::array();
    size_t size = 0;
    uint32_t sum = 0;
    Done done;
    Progress progress;
    size_t count() const { return (text.size() + CHUNK - 1) / CHUNK; }
};
using Sending = std::shared_ptr<Upload>;

// Beside the game: for a long career it takes seconds on a phone.
void pack(const Sending& upload, std::string bytes, std::function<void()> done) {
    constexpr double OFTEN = 50;
    auto work =
        std::make_shared<std::future<std::string>>(std::async(std::launch::async, [bytes = std::move(bytes)] {
            if (!db::isWhole(bytes)) throw db::Error(db::Error::Kind::DAMAGED, "not sent to the cloud");
            std::string small = packed(bytes);
            return int64_t(small.size()) > config::MAX_SAVE_BYTES ? "" : base64::encode(small);
        }));
    auto timer = std::make_shared<engine::Timer>(0);
    *timer = engine::every(
        OFTEN, 0,
        [=](int) {
            if (work->wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
            engine::cancel(*timer);
            try {
                upload->text = work->get();
            } catch (const db::Error&) {
                return upload->done("The save on this phone is damaged, so the cloud keeps what it has.");
            }
            done();
        },
        engine::Owner::NONE);
}

// What a game that was closed in the middle has left in the cloud.
void clearAway() {
    constexpr std::string_view BRANCH = "/cloudSaveData";
    std::string parts = files::read(SENDING).value_or("");
    size_t gen = parts.rfind('/');
    if (!parts.starts_with(BRANCH) || gen <= BRANCH.size()) return;
    std::string record = "/cloudSaves" + parts.substr(BRANCH.size(), gen - BRANCH.size());
    net::get(record, "", [=](const Error& error, const Json& there) {
        if (error.empty() && read::text(there, "gen") != parts.substr(gen + 1)) net::delete_(parts);
    });
}

void giveUp(const Sending& upload, const Error& error) {
    net::delete_(upload->chunks + "/" + upload->gen);
    upload->done(error);
}

void finish(const Sending& upload) {
    Json record{{"characters", upload->characters},
                {"size", upload->size},
                {"chunks", upload->count()},
                {"sum", upload->sum},
                {"packed", true},
                {"gen", upload->gen},
                {"ts", net::TIMESTAMP},
                {"device", engine::utf8::cutBytes(engine::app::device().model, 40)}};
    net::put(upload->record, record, [=](const Error& error, const Json&) {
        auto good = [=] {
            if (!upload->oldGen.empty() && upload->oldGen != upload->gen)
                net::delete_(upload->chunks + "/" + upload->oldGen);
            files::remove(SENDING);
            upload->done("");
        };
        if (error.empty()) return good();
        if (error != "offline") return giveUp(upload, error);
        // Perhaps only the answer was lost: chunks that a record names must stay.
        net::get(upload->record, "", [=](const Error& unknown, const Json& there) {
            if (!unknown.empty()) return upload->done(error);
            read::text(there, "gen") == upload->gen ? good() : giveUp(upload, error);
        });
    });
}

void sendChunk(const Sending& upload, size_t i) {
    if (i > upload->count()) return finish(upload);
    if (upload->progress) upload->progress(int(i), int(upload->count()));
    net::put(
        upload->chunks + "/" + upload->gen + "/c" + std::to_string(i), upload->text.substr((i - 1) * CHUNK, CHUNK),
        [=](const Error& error, const Json&) { error.empty() ? sendChunk(upload, i + 1) : giveUp(upload, error); });
}

// What stands in the file takes the save's place, or everything stays as it was.
Error replaceSave() {
    constexpr const char* FOREIGN = "The cloud save is not a save of this game.";
    if (!shell::rescue::isWhole(files::path(DOWNLOAD))) return FOREIGN;
    if (globals.db) db::settle(*globals.db); // what waited belongs to the old file
    // Who tries one cloud save after the other keeps the phone's own.
    if (!shell::rescue::setAside(BEFORE, BEFORE) || !files::copy(SAVE, BEFORE))
        return "Could not back up the save on this phone, so nothing was replaced.";
    files::remove(JOURNAL); // it belongs to the old file
    if (!files::rename(DOWNLOAD, SAVE)) return "Could not write the save file. Your old save is back.";
    try {
        shell::reopenSave();
        shell::prepare(*globals.db);
        return "";
    } catch (const std::exception&) {
        files::rename(BEFORE, SAVE);
        shell::reopenSave();
        return "Could not write the save file. Your old save is back.";
    }
}

struct Restore {
    std::string chunks, text;
    size_t count = 0;
    double size = 0, sum = 0;
    bool packed = false; // older ones travelled as they are
    Done done;
    Progress progress;
};
using Fetching = std::shared_ptr<Restore>;

void arrived(const Fetching& restore) {
    std::optional<std::string> bytes = base64::decode(restore->text);
    if (bytes && restore->packed) bytes = unpacked(*bytes, restore->size);
    if (!bytes || double(bytes->size()) != restore->size || checksum(*bytes) != restore->sum)
        return restore->done("The cloud save arrived damaged. Nothing was replaced; try again.");
    if (!files::write(DOWNLOAD, *bytes))
        return restore->done("Could not write the downloaded save. Nothing was replaced.");
    net::betweenWeeks([=] { // half a week must not be written into another save
        Error error = replaceSave();
        files::remove(DOWNLOAD);
        restore->done(error);
    });
}

void fetchChunk(const Fetching& restore, size_t i) {
    if (i > restore->count) return arrived(restore);
    if (restore->progress) restore->progress(int(i), int(restore->count));
    net::get(restore->chunks + "/c" + std::to_string(i), "", [=](const Error& error, const Json& chunk) {
        if (!error.empty()) return restore->done(error);
        if (!chunk.is_string() || chunk.get_ref<const std::string&>().size() > CHUNK)
            return restore->done("Part of the cloud save is missing. Nothing was replaced.");
        restore->text += chunk.get_ref<const std::string&>();
        fetchChunk(restore, i + 1);
    });
}

} // namespace

uint32_t checksum(std::string_view bytes) {
    return uint32_t(
        adler32_z(adler32_z(0, nullptr, 0), reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

void saves(Got<std::map<int, CloudSave>> done) {
    net::get("/cloudSaves/" + (net::user ? net::user->uid : ""), "", [=](const Error& error, const Json& branch) {
        std::map<int, CloudSave> found;
        read::each(branch, [&](const std::string& key, const Json& record) {
            size_t digits = key.find_first_of("0123456789");
            int slot = 0;
            if (digits == std::string::npos || !record.is_object()) return;
            std::from_chars(key.data() + digits, key.data() + key.size(), slot);
            CloudSave& save = found[slot];
            save = {.size = read::whole(record, "size"),
                    .ts = read::whole(record, "ts"),
                    .device = read::text(record, "device", 40)};
            read::each(read::field(record, "characters"), [&](const std::string&, const Json& character) {
                save.characters.push_back(
                    {.name = read::text(character, "name", 64),
                     .year = int(std::clamp<int64_t>(read::whole(character, "year"), 0, 9999)),
                     .week = int(std::clamp<int64_t>(read::whole(character, "week"), 0, 99)),
                     .cash = read::whole(character, "cash")});
            });
        });
        done(error, found);
    });
}

static void sendCopy(int slot, Done done, Progress progress) {
    std::string bytes = files::read(SAVE).value_or("");
    if (bytes.empty()) return net::later([=] { done("There is no save file on this phone."); });

    auto upload = std::make_shared<Upload>();
    upload->record = slotPath("cloudSaves", slot);
    upload->chunks = slotPath("cloudSaveData", slot);
    int64_t luck = chance().integer(1000, 9999);
    upload->gen = "g" + std::to_string(engine::clock::seconds()) + std::to_string(luck);
    upload->size = bytes.size();
    upload->sum = checksum(bytes);
    upload->done = std::move(done);
    upload->progress = std::move(progress);
    if (globals.db)
        for (auto [name, year, week, cash] : globals.db->rows<std::string, int, int, int64_t>(
                 "SELECT name, year, week, cash FROM data ORDER BY who"))
            upload->characters.push_back(
                {{"name", engine::utf8::cutBytes(name, 64)}, {"year", year}, {"week", week}, {"cash", cash}});
    pack(upload, std::move(bytes), [=] {
        if (upload->text.empty()) return upload->done("The save file is too big to upload.");
        net::get(upload->record, "", [=](const Error& error, const Json& record) {
            if (!error.empty()) return upload->done(error);
            upload->oldGen = read::text(record, "gen", 64);
            clearAway();
            files::write(SENDING, upload->chunks + "/" + upload->gen);
            sendChunk(upload, 1);
        });
    });
}

void uploadSave(int slot, Done done, Progress progress) {
    net::betweenWeeks([=] { sendCopy(slot, done, progress); });
}

void restoreSave(int slot, Done done, Progress progress) {
    net::get(slotPath("cloudSaves", slot), "", [=](const Error& error, const Json& record) {
        if (!error.empty()) return done(error);
        std::string gen = read::text(record, "gen", 64);
        const Json& count = read::field(record, "chunks");
        if (gen.empty() || !count.is_number()) return done("This slot has no save in it.");
        auto restore = std::make_shared<Restore>();
        restore->chunks = slotPath("cloudSaveData", slot) + "/" + gen;
        restore->count = size_t(std::clamp(count.get<double>(), 0.0, double(config::SAVE_CHUNKS)));
        restore->size = read::number(record, "size");
        restore->sum = read::number(record, "sum");
        restore->packed = read::field(record, "packed") == Json(true);
        restore->done = done;
        restore->progress = progress;
        fetchChunk(restore, 1);
    });
}

void deleteSave(int slot, Done done) {
    std::string chunks = slotPath("cloudSaveData", slot);
    net::delete_(slotPath("cloudSaves", slot), [=](const Error& error, const Json&) {
        if (!error.empty()) return done(error);
        net::delete_(chunks, [=](const Error& error, const Json&) { done(error); });
    });
}

} // namespace game::online::store
