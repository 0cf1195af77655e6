// Cloud Saves, a page of the You tab: the whole save file in three places of the account.
#include "online/cloud.h"

#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/config.h"
#include "online/screens/rizidi.h"
#include "online/times.h"
#include "ui/icons.h"
#include "ui/page.h"

namespace game::online {

using namespace game::ui;
namespace font = theme::font;

namespace {

constexpr double RESTART = 1200; // milliseconds, to read what happened

std::string careers(const store::CloudSave& save) {
    std::string line;
    for (const store::CloudSave::Character& each : save.characters)
        line += (line.empty() ? "" : ", ") + (each.name.empty() ? "?" : each.name) + " (" +
                (each.year ? std::to_string(each.year) : "?") + ")";
    return line.empty() ? i18n::tr("No careers") : line;
}

// Whatever is on the screens belongs to the save that was replaced.
void toSaves() {
    scenes::removeHidden();
    scenes::leaveTo("menu");
}

} // namespace

void Rizidi::drawCloud() {
    double top = frame(layer_, "Cloud Saves", [this] {
        sub_.clear();
        render();
    });
    list(top, [this](Group& content, double width) {
        constexpr double HERE = 66;
        int64_t count = db().value<int64_t>("SELECT COUNT(*) FROM data");
        kit::rect(content, 0, 0, width, HERE, look::PANEL, 18);
        icons::draw(content, "cloud", 32, HERE / 2, 26, accent());
        kit::label(content, "On this phone", 60, 22, {.font = font::semi, .size = 16, .anchorY = 0.5});
        kit::label(content, std::to_string(count) + (count == 1 ? " career" : " careers") + " in your save file",
                   60, 44, {.size = 13, .color = look::DIM, .anchorY = 0.5, .fit = width - 70});
        double y = HERE + 12;
        if (!cloud_.busy.empty())
            y += kit::label(content, cloud_.busy, 4, y,
                            {.font = font::semi, .size = 15, .color = accent(), .width = width - 8})
                     ->height() +
                 12;
        if (!cloud_.slots)
            return y + kit::label(content, "Loading...", 4, y, {.size = 15, .color = look::DIM})->height();
        for (int slot = 1; slot <= config::SAVE_SLOTS; slot++) y = drawSlot(content, y, width, slot);
        return y +
               kit::label(content,
                          "A restore replaces the save file on this phone with the cloud one; the old one is "
                          "kept as data-before-cloud.db. Your saves are private: only your account can read them.",
                          4, y + 4, {.size = 13, .color = look::DIM, .width = width - 8})
                   ->height();
    });
    if (!cloud_.slots) loadSlots();
}

double Rizidi::drawSlot(Group& content, double y, double width, int slot) {
    constexpr double INSET = 14, BUTTON = 38, GAP = 8;
    auto found = cloud_.slots->find(slot);
    bool full = found != cloud_.slots->end();
    Ref<Rect> ground = kit::rect(content, 0, y, width, 0, look::PANEL, 18);
    Ref<Label> title = kit::label(content, "Slot " + std::to_string(slot), INSET, y + 22,
                                  {.font = font::bold, .size = 17, .anchorY = 0.5});
    std::string when = full ? times::chat(found->second.ts) + "  ·  " +
                                  functions::fixed(double(found->second.size) / 1048576, 1) + " MB"
                            : i18n::tr("Empty");
    look::words(content, when, width - INSET, y + 22,
                {.size = 13,
                 .color = look::DIM,
                 .anchorX = 1,
                 .anchorY = 0.5,
                 .fit = width - 2 * INSET - title->width() - 10});
    double below = y + 40;
    if (full) {
        Ref<Label> line =
            look::words(content, careers(found->second), INSET, below, {.size = 13, .width = width - 2 * INSET});
        engine::fitText(line, {.height = 36, .smallest = 9, .step = 0.5, .ending = "…"});
        below += line->height() + 10;
    }
    struct Action {
        const char *key, *label;
    };
    std::vector<Action> actions{{"upload", "Back Up Here"}};
    if (full) actions = {{"upload", "Replace"}, {"restore", "Restore"}, {"delete", "Delete"}};
    double each = (width - 2 * INSET - GAP * double(actions.size() - 1)) / double(actions.size()), x = INSET;
    for (const Action& action : actions) {
        std::string key = action.key + std::to_string(slot);
        bool armed = cloud_.armed == key;
        Ref<Group> group = content.add<Group>();
        Color paint = armed ? theme::color::bad.withAlpha(0.35) : full ? engine::WHITE.withAlpha(0.1) : accent();
        Ref<Rect> button = kit::rect(group, x, below, each, BUTTON, paint, BUTTON / 2);
        Color ink = armed || full ? engine::WHITE : look::INK;
        if (!armed && key.starts_with("delete")) ink = theme::color::bad;
        kit::label(group, armed ? "Tap to Confirm" : action.label, x + each / 2, below + BUTTON / 2,
                   {.font = font::semi, .size = 14, .color = ink, .centred = true, .fit = each - 12});
        kit::onTap(
            button, [=, this, what = std::string(action.key)] { tapSlot(what, slot); }, group);
        x += each + GAP;
    }
    ground->setSize(width, below + BUTTON + INSET - y);
    return below + BUTTON + INSET + 10;
}

void Rizidi::loadSlots() {
    store::saves(here([this](const net::Error& error, const std::map<int, store::CloudSave>& slots) {
        if (sub_ != "cloud") return;
        if (!error.empty()) return void(failed(error));
        cloud_.slots = slots;
        relist();
    }));
}

void Rizidi::tapSlot(const std::string& action, int slot) {
    if (!cloud_.busy.empty()) return;
    std::string key = action + std::to_string(slot);
    if (cloud_.armed != key) {
        cloud_.armed = key;
        kit::holdForAnswer();
        return relist();
    }
    cloud_.armed.clear();
    std::string number = std::to_string(slot);
    if (action == "delete") {
        transfer("Deleting...");
        return store::deleteSave(slot, here([=, this](const net::Error& error) {
                                     transferred(error, "Slot " + number + " is empty now.");
                                 }));
    }
    std::string doing = action == "upload" ? "Uploading your save..." : "Downloading Slot " + number + "...";
    transfer(doing);
    auto progress = here([=, this](int part, int parts) {
        if (parts > 1) transfer(doing + " " + std::to_string(part) + " of " + std::to_string(parts));
    });
    if (action == "upload")
        return store::uploadSave(
            slot, here([=, this](const net::Error& error) { transferred(error, "Saved to Slot " + number + "."); }),
            progress);
    store::restoreSave(
        slot,
        [this, gone = gone_](const net::Error& error) {
            if (!error.empty()) {
                if (!*gone) transferred(error, "");
                return;
            }
            if (*gone || scenes::current() != name()) return toSaves(); // nobody reads it
            transfer("Restored. Restarting...");
            stopPolling();
            scenes::holdTaps(RESTART + 300);
            engine::after(
                RESTART, [] { toSaves(); }, engine::Owner::NONE);
        },
        progress);
}

void Rizidi::transfer(const std::string& doing) {
    cloud_.busy = doing;
    if (sub_ == "cloud") relist();
}

void Rizidi::transferred(const net::Error& error, const std::string& said) {
    cloud_.busy.clear();
    if (sub_ == "cloud") relist();
    if (state_ != State::READY) return; // the player has signed out meanwhile
    if (!error.empty()) {
        failed(error);
        if (error == "offline") toast(look::errorText(error)); // it didn't just end
        return;
    }
    toast(said);
    loadSlots();
}

} // namespace game::online
