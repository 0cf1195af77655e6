#include "online/pictures.h"

#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/paint/pictures.h"
#include "engine/photo.h"
#include "engine/time.h"
#include "online/base64.h"
#include "online/net.h"
#include "online/read.h"
#include "ui/photo.h"

#include <algorithm>

namespace game::online::avatars {

namespace {

namespace files = engine::files;
using net::Error;
using net::Json;

constexpr const char *UNREADABLE = "Could not read that photo.",
                     *TOO_BIG = "That photo is too detailed to send. Try another one.";
constexpr int LARGEST = 4096; // pixels; a small file can hold a picture that fills the whole memory

using Waiting = std::vector<std::function<void(const std::string&)>>;
std::map<std::string, Waiting> waiting; // by file: one read serves all circles of a player

// Whoever changes a picture all the time would fill everybody's phone with it.
constexpr size_t MOST_READS = 5;
constexpr double OFTEN = 600'000;                    // milliseconds
std::map<std::string, std::vector<double>> answered; // when, by player
bool restless(const std::string& uid) {
    std::vector<double>& times = answered[uid];
    double now = engine::clock::running();
    std::erase_if(times, [&](double time) { return time > now || time < now - OFTEN; });
    return times.size() >= MOST_READS;
}

std::string lettersAndDigits(const std::string& text) {
    std::string kept;
    for (char c : text)
        if (std::isalnum((unsigned char)c)) kept += c;
    return kept;
}
std::string cacheFile(const std::string& uid, int version) {
    return "caches:lkav_" + lettersAndDigits(uid) + "_" + std::to_string(version) + ".jpg";
}

// As this game writes them: a sensible size, and all colours in one go. A few bytes of another kind can keep the
// decoder busy for many seconds.
bool isOurs(const std::string& bytes) {
    auto byte = [&](size_t i) { return i < bytes.size() ? int((unsigned char)bytes[i]) : 0; };
    if (byte(0) != 0xFF || byte(1) != 0xD8) return false;
    size_t at = 2;
    int colours = 0;
    auto part = [&](std::initializer_list<int> kinds) {
        return byte(at) == 0xFF && std::ranges::count(kinds, byte(at + 1));
    };
    constexpr int NOTES = 0xE0, TABLE = 0xDB, CODES = 0xC4, FRAME = 0xC0, PICTURE = 0xDA;
    for (; part({NOTES, TABLE, CODES, FRAME}); at += 2 + size_t(byte(at + 2) << 8 | byte(at + 3)))
        if (part({FRAME})) colours = byte(at + 9);
    if (!part({PICTURE}) || colours != 3 || byte(at + 4) != colours) return false;
    std::optional<engine::pictures::Shape> shape = engine::pictures::shapeOf(bytes);
    return shape && std::max(shape->width, shape->height) <= LARGEST;
}

// A look at an eighth of it tells whether more than its head is a picture's. Whoever shows it reads what they need.
std::string keep(const std::string& file, const std::string& img) {
    std::optional<std::string> bytes = base64::decode(img);
    bool good = bytes && isOurs(*bytes) && engine::pictures::decode(*bytes, 1, 1) && files::write(file, *bytes);
    return good ? file : "";
}

// The middle of the photo as a square.
std::optional<std::string> square(const std::string& file, double side, double quality, const std::string& to) {
    if (!files::find(file)) return std::nullopt;
    engine::Ref<engine::Group> group = engine::stage().add<engine::Group>();
    engine::Ref<engine::Rect> rect = group->add<engine::Rect>(side, side);
    rect->x = rect->y = side / 2;
    rect->fill = engine::PictureFill{.file = file};
    bool saved = engine::photo::snapshot(*group, {0, 0, side, side}, engine::app::pixelsPerUnit(), to, quality);
    group->remove();
    std::optional<std::string> bytes = saved ? files::read(to) : std::nullopt;
    files::remove(to);
    return bytes && !bytes->empty() ? bytes : std::nullopt;
}

} // namespace

void useFile(const std::string& file, Got<int> done) {
    std::optional<std::string> bytes = square(file, PROFILE_SIZE, 0.72, "temporary:rizidi_avatar_up.jpg");
    std::string img = bytes ? base64::encode(*bytes) : "";
    if (!bytes || img.size() > PROFILE_MAX)
        return net::later([=, why = bytes ? TOO_BIG : UNREADABLE] { done(why, 0); });
    std::string uid = net::user ? net::user->uid : "", profile = "/profiles/" + uid;
    net::get(profile, "", [=](const Error& error, const Json& record) {
        if (!error.empty()) return done(error, 0);
        // Also after a removal: phones keep each version for good.
        int64_t last = std::max(read::whole(record, "avatarV"), read::whole(record, "avatarLast"));
        int version = int(std::clamp<int64_t>(last, 0, 999999999)) + 1;
        net::put("/avatars/" + uid, {{"img", img}, {"v", version}}, [=](const Error& error, const Json&) {
            if (!error.empty()) return done(error, 0);
            net::patch(profile, {{"avatarV", version}, {"avatarLast", version}},
                       [=](const Error& error, const Json&) {
                           if (error.empty()) files::write(cacheFile(uid, version), *bytes);
                           done(error, error.empty() ? version : 0);
                       });
        });
    });
}

void choose(Got<int> done) {
    static constexpr const char* PICKED = "rizidi_avatar_pick.jpg";
    ui::photo::pick(PICKED, [=] {
        useFile(PICKED, done);
        files::remove(PICKED);
    });
}

void remove(net::Done done) {
    std::string uid = net::user ? net::user->uid : "";
    net::delete_("/avatars/" + uid, [=](const Error& error, const Json&) {
        if (!error.empty()) return done(error);
        net::patch("/profiles/" + uid, Json::object({{"avatarV", 0}}),
                   [=](const Error& error, const Json&) { done(error); });
    });
}

void fetch(const std::string& uid, int version, std::function<void(const std::string&)> done) {
    if (uid.empty() || version <= 0) return done("");
    std::string file = cacheFile(uid, version);
    if (files::exists(file)) return done(file);
    if (restless(uid)) return done("");
    Waiting& list = waiting[file];
    list.push_back(std::move(done));
    if (list.size() > 1) return;
    net::get("/avatars/" + uid, "", [=](const Error& error, const Json& record) {
        if (error.empty()) answered[uid].push_back(engine::clock::running());
        std::string found = keep(file, read::text(record, "img", PROFILE_MAX));
        for (const auto& answer : std::exchange(waiting[file], {}))
            engine::app::guarded("a player's picture", [&] { answer(found); });
        waiting.erase(file);
    });
}

void apply(engine::Ref<engine::Shape> shape, engine::Ref<engine::Object> initials, const std::string& uid,
           int version) {
    fetch(uid, version, [=](const std::string& file) {
        if (file.empty() || !shape) return;
        shape->fill = engine::PictureFill{.file = file};
        if (initials) initials->visible = false;
    });
}

Photo encodePhoto(const std::string& file) {
    std::string text;
    for (double quality : {0.62, 0.47, 0.32}) {
        std::optional<std::string> bytes = square(file, PHOTO_SIZE, quality, "temporary:rizidi_photo_up.jpg");
        if (!bytes) break;
        text = base64::encode(*bytes);
        if (text.size() <= PHOTO_MAX) return {text, ""};
    }
    return {"", text.empty() ? UNREADABLE : TOO_BIG};
}

static std::string photoFile(const std::string& messageId) {
    return "caches:lkimg_" + lettersAndDigits(messageId) + ".jpg";
}
bool unpacked(const std::string& messageId) { return files::exists(photoFile(messageId)); }
std::string messagePhoto(const std::string& messageId, const std::string& img) {
    return unpacked(messageId) ? photoFile(messageId) : keep(photoFile(messageId), img);
}

} // namespace game::online::avatars
