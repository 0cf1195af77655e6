#include "ui/phone_prefs.h"

#include "core/game.h"
#include "core/numbers.h"
#include "core/preferences.h"
#include "engine/base/files.h"
#include "engine/sound.h"
#include "engine/time.h"

#include <algorithm>

namespace game::ui::phone_prefs {

namespace {

// What isn't named here has no default.
const preferences::Values DEFAULTS = {{"wallpaper", "waves"},
                                      {"airplane", "0"},
                                      {"wifi", "1"},
                                      {"bluetooth", "1"},
                                      {"cellular", "1"},
                                      {"hotspot", "0"},
                                      {"notifications", "1"},
                                      {"previews", "1"},
                                      {"dnd", "0"},
                                      {"focus", "none"},
                                      {"sounds", "1"},
                                      {"haptics", "1"},
                                      {"appearance", "dark"},
                                      {"textSize", "2"},
                                      {"bold", "0"},
                                      {"autoBrightness", "1"},
                                      {"brightness", "1"},
                                      {"location", "1"},
                                      {"tracking", "0"},
                                      {"lowPower", "0"},
                                      {"truetone", "0"},
                                      {"autoplay", "1"},
                                      {"clock24", "1"},
                                      {"autoTime", "1"},
                                      {"tzOffset", "0"},
                                      {"autoLock", "never"},
                                      {"roaming", "0"},
                                      {"lowData", "0"},
                                      {"optimizedCharging", "1"},
                                      {"autoUpdate", "1"},
                                      {"backup", "1"},
                                      {"findMy", "1"},
                                      {"twoFactor", "1"},
                                      {"faceId", "1"},
                                      {"askJoin", "1"},
                                      {"syncPhotos", "1"},
                                      {"syncMail", "1"},
                                      {"syncNotes", "0"},
                                      {"lastLocation", "1"},
                                      {"shareFocus", "1"},
                                      {"downtime", "0"},
                                      {"expressPay", "0"},
                                      {"batteryPercent", "0"},
                                      {"summary", "0"},
                                      {"limit80", "0"},
                                      {"bt_headphones", "1"},
                                      {"network", "Studio 5G"},
                                      {"ringtone", "Beat Drop"},
                                      {"textTone", "Snare"},
                                      {"mailTone", "Ding"}};

const std::string SHARED = "phone_prefs.txt"; // of older versions, which kept one for all slots

struct Cache {
    std::string path; // that it was read from
    preferences::Values values;
};
Cache cache;

preferences::Values& load() {
    std::string file = fileFor(globals.Who), path = engine::files::path(file);
    if (cache.path == path) return cache.values;
    cache = {path, preferences::read(engine::files::exists(file) ? file : SHARED)};
    auto& values = cache.values;
    bool noFocus = !values.contains("focus") || values["focus"] == "none";
    if (noFocus && values.contains("dnd") && values["dnd"] == "1") values["focus"] = "dnd";
    return cache.values;
}

void write() { preferences::write(fileFor(globals.Who), {cache.values.begin(), cache.values.end()}); }

} // namespace

std::string fileFor(int slot) { return "phone_prefs_" + std::to_string(slot) + ".txt"; }

std::optional<std::string> get(const std::string& key) {
    const auto& values = load();
    if (auto found = values.find(key); found != values.end()) return found->second;
    if (auto found = DEFAULTS.find(key); found != DEFAULTS.end()) return found->second;
    // Permissions, notifications and subscriptions, of which each app has its own.
    for (const char* family : {"perm_", "notify", "sub_"})
        if (key.starts_with(family)) return "1";
    return std::nullopt;
}

bool on(const std::string& key) { return get(key) == "1"; }

double number(const std::string& key, double fallback) {
    double value = 0;
    return functions::number(get(key).value_or(""), value) ? value : fallback;
}

void set(const std::string& key, const i18n::Value& value) {
    auto& values = load();
    std::string text = value.text;
    std::replace(text.begin(), text.end(), '\n', ' '); // as it will stand in the file
    values[key] = text;
    if (key == "focus") values["dnd"] = value.text == "dnd" ? "1" : "0";
    write();
    if (key == "haptics") applyAudio();
}

void newCareer(int slot) {
    engine::files::write(fileFor(slot), "");
    cache = {};
    applyAudio();
}

void reset() {
    load().clear();
    write();
    applyAudio();
}

void applyAudio() {
    constexpr int SOUNDTRACK = 32;
    double volume = on("sounds") ? 1 : 0;
    engine::sound::setEffectsVolume(volume);
    for (int channel = 1; channel < SOUNDTRACK; channel++) engine::sound::setVolume(channel, volume);
    globals.haptics = on("haptics");
}

std::optional<std::string> focus() {
    std::optional<std::string> chosen = get("focus");
    return !chosen || chosen->empty() || *chosen == "none" ? std::nullopt : chosen;
}

bool notificationsShow(const std::string& app) {
    if (!on("notifications") || focus() || on("airplane")) return false;
    return app.empty() || get("notify_" + app) != "0";
}

std::string time(const std::string& pattern) {
    double hours = on("autoTime") ? 0 : number("tzOffset");
    return engine::clock::text(pattern, engine::clock::seconds() + int64_t(hours * 3600));
}

std::string deviceName(const std::string& name) {
    std::optional<std::string> own = get("deviceName");
    if (own && !own->empty()) return *own;
    return (name.empty() ? "My" : name) + "'s iPear";
}

} // namespace game::ui::phone_prefs
