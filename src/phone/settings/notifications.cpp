// What the phone may say, how it sounds, and when it keeps quiet.
#include "core/db/connection.h"
#include "engine/text.h"
#include "engine/time.h"
#include "phone/settings/catalog.h"
#include "phone/settings/model.h"
#include "phone/settings/settings.h"
#include "shell/options/store.h"
#include "ui/phone_apps.h"
#include "ui/sounds.h"
#include "ui/words.h"

#include <algorithm>

namespace game::phone::settings {

using phone_prefs::on;

// ---- notifications

static std::vector<const phone_apps::PhoneApp*> notifyingApps() {
    // The docked apps come first, in the order written here. The second loop passes over docked
    // ones, so that these aren't listed twice.
    std::vector<const phone_apps::PhoneApp*> apps;
    for (const char* docked : {"x", "instagram", "utube", "tiktok"})
        if (auto* app = phone_apps::byNotify(docked)) apps.push_back(app);
    // An app without a notify id has no setting key of its own to switch, so it gets no row.
    for (auto* app : phone_apps::available())
        if (!app->docked && !app->notify.empty()) apps.push_back(app);
    return apps;
}

static const Page notifications("notifications", {"Notifications"}, [](SettingsNav& nav) {
    bool all = on("notifications"), summary = on("summary");
    // The main switch redraws the page because the value of each app's row below depends on it.
    nav.section({nav.toggle("Allow Notifications", "notifications", {.redraws = true}),
                 nav.link("Show Previews", "previews", {.value = on("previews") ? "Always" : "Never"}),
                 {.title = "Scheduled Summary",
                  .value = summary ? "On" : "Off",
                  .onTap =
                      [&nav, summary] {
                          // The captured summary is the value the page was drawn with. The refresh
                          // rebuilds this row, so the next tap turns round the new value and not
                          // the old one.
                          nav.set("summary", !summary);
                          nav.refresh();
                      }}},
                {.footer = "Notifications come out of the Dynamic Island on the home screen."});
    std::vector<PhoneRow> rows;
    for (auto* app : notifyingApps()) {
        // The main switch wins: while it is off every app reads "Off", but each app's own setting
        // stays as it was and shows again later.
        bool shows = all && on("notify_" + app->notify);
        rows.push_back(
            nav.link(app->name, "notifyapp",
                     {.icon = appIcon(app->notify), .value = shows ? "Banners" : "Off", .arg = app->notify}));
    }
    nav.section(rows, {.header = "Notification Style"});
});

static const Page previews("previews", {"Show Previews", true}, [](SettingsNav& nav) {
    nav.choices("previews", {{"1", "Always"}, {"0", "Never"}},
                {.footer = "Never: a notification says only \"Notification\", not what happened."});
});

static std::string appTitle(const std::string& app) {
    std::string label = phone_apps::label(app);
    return label.empty() ? app : label;
}

// One page serves all apps. The arg is the app's notify id and completes the keys: for "x" they
// are "notify_x", "notifySound_x" and "notifyBadge_x".
static const Page notifyapp("notifyapp", {.hidden = true, .titleOf = appTitle}, [](SettingsNav& nav) {
    const std::string& app = nav.arg();
    nav.section({nav.toggle("Allow Notifications", "notify_" + app, {.redraws = true})});
    // A silenced app has no sounds or badges to choose. The switch above redraws, so the section
    // comes and goes with it.
    if (!on("notify_" + app)) return;
    nav.section(
        {nav.toggle("Sounds", "notifySound_" + app), nav.toggle("Badges", "notifyBadge_" + app)},
        {.header = "Alerts", .footer = on("notifications") ? "" : "All notifications are off in Notifications."});
});

// ---- sounds

static const Page sounds("sounds", {"Sounds & Haptics"}, [](SettingsNav& nav) {
    // Music belongs to the game's options and not to the phone's preferences, so this switch
    // writes through the options store and can't use nav.toggle.
    auto music = [&nav](bool on) {
        try {
            options::store::setMusic(nav.db(), on);
        } catch (const db::Error&) {
            // The redraw reads the stored value again, and the throw then passes the error on to
            // the caller.
            nav.refresh(); // the switch goes back
            throw;
        }
    };
    // Silent Mode is the key "sounds" turned round: switching it on stores off. applyAudio runs
    // after the value is stored, so it can work from the new one.
    nav.section({{.title = "Game Music", .toggle = PhoneRow::Toggle{options::store::musicOn(nav.db()), music}},
                 nav.toggle("Silent Mode", "sounds", {.inverted = true, .also = phone_prefs::applyAudio})},
                {.footer = "Game Music is the same switch as music in OPTIONS. Silent Mode mutes the game's sound "
                           "effects."});
    std::vector<PhoneRow> rows;
    // The value is dereferenced at once, so each key in TONE_KEYS needs a value in phone_prefs.
    // The key also goes along as arg, which tells the shared tone page what to change.
    for (const catalog::ToneKey& tone : catalog::TONE_KEYS)
        rows.push_back(nav.link(tone.title, "tone", {.value = *phone_prefs::get(tone.key), .arg = tone.key}));
    nav.section(rows, {.header = "Sounds and Haptic Patterns"});
    nav.section({nav.toggle("System Haptics", "haptics")}, {.footer = "Taps and switches vibrate on a phone."});
});

static std::string toneTitle(const std::string& key) {
    auto* tone = catalog::find(catalog::TONE_KEYS, key);
    return tone ? tone->title : "Tone";
}

// Plays a tone that was just picked. choices has saved the pick by then, so Silent Mode holds back
// the sample but not the choice.
static void preview(SettingsNav& nav, const std::string& name) {
    constexpr int CHANNEL = 5;
    if (!on("sounds")) return nav.toast("Silent Mode is on.");
    for (const catalog::Tone& tone : catalog::TONES) {
        if (name != tone.name) continue;
        // All samples share one channel. Stopping it first lets a quick second pick replace the
        // first tone, and the volume is set anew before each play.
        engine::sound::stop(CHANNEL);
        engine::sound::setVolume(CHANNEL, 1);
        engine::sound::play(sounds::get(tone.file), {.channel = CHANNEL, .limit = 2500});
    }
}

static const Page tone("tone", {.hidden = true, .titleOf = toneTitle}, [](SettingsNav& nav) {
    std::vector<Choice> tones;
    for (const catalog::Tone& tone : catalog::TONES) tones.push_back({tone.name, tone.name});
    // The arg is itself the preference key. A tone's name serves as label and as stored value, so
    // the Sounds page can show the stored value as it is.
    nav.choices(nav.arg(), tones, {.header = "Tones"}, [&nav](const std::string& name) { preview(nav, name); });
});

// ---- focus

static const Page focus("focus", {"Focus"}, [](SettingsNav& nav) {
    std::string active = phone_prefs::focus().value_or("");
    std::vector<PhoneRow> rows;
    for (const catalog::FocusMode& mode : catalog::FOCUS)
        rows.push_back(
            nav.link(mode.label, "focusmode",
                     {.icon = {mode.icon, mode.tile}, .value = active == mode.key ? "On" : "", .arg = mode.key}));
    nav.section(rows, {.footer = "A Focus keeps notifications quiet on the home screen. Its moon shows next to the "
                                 "clock."});
    nav.section({nav.toggle("Share Across Devices", "shareFocus")});
});

static std::string focusTitle(const std::string& key) {
    auto* mode = catalog::find(catalog::FOCUS, key);
    return mode ? mode->label : "Focus";
}

// A single key, "focus", holds the active mode, so turning one on replaces another without a
// separate step. Turning it off stores "none".
static const Page focusmode("focusmode", {.hidden = true, .titleOf = focusTitle}, [](SettingsNav& nav) {
    bool active = phone_prefs::focus() == nav.arg();
    // The mode is copied into the handler, which runs long after the page was built and must not
    // lean on the stack entry behind arg().
    auto change = [&nav, mode = nav.arg()](bool on) {
        nav.set("focus", on ? mode : "none");
        nav.refresh();
    };
    nav.section(
        {{.title = focusTitle(nav.arg()), .toggle = PhoneRow::Toggle{active, change}}},
        {.footer = active ? "On. Notifications are silenced." : "Turning this Focus on turns any other one off."});
    nav.section({{.title = "Allowed People", .value = ui::words::NOBODY},
                 {.title = "Allowed Apps", .value = ui::words::NOBODY}},
                {.header = "Allow Notifications"});
});

// ---- screen time

static const Page screentime("screentime", {"Screen Time"}, [](SettingsNav& nav) {
    // The line the bars stand on, measured from the top of the card. Bars are 20 to 69 high, so
    // the tallest reaches up to 67 and stays clear of the big figure centred at 44.
    constexpr double GROUND = 136;
    constexpr const char* DAYS = "SMTWTFS";
    auto [card, width] = nav.card(150);
    kit::label(card, "Daily Average", 16, 12, {.size = 13, .color = C.secondary});
    kit::label(card, model::screenTime(nav.me.week), 16, 44,
               {.font = theme::font::black, .size = 26, .color = C.text, .anchorY = 0.5});
    // The card's width less 16 at either side, shared by seven days. Each bar leaves 4 free on
    // both sides of its share.
    double step = (width - 32) / 7;
    for (int day = 1; day <= 7; day++) {
        // In week 1, day 1 is 20 high and starts at 116, while day 2 is 20 + 87 % 50 = 57 high and
        // starts at 79. Days count from 1, hence the day - 1 for the place and the letter.
        double height = model::screenTimeBar(day, nav.me.week), x = 16 + (day - 1) * step;
        kit::rect(card, x + 4, GROUND - height, step - 8, height, C.blue, 3);
        kit::label(card, std::string(1, DAYS[day - 1]), x + step / 2, GROUND + 7,
                   {.size = 9, .color = C.secondary, .centred = true});
    }
    // These times are fixed text, written from longest to shortest, and don't change with the week
    // as the average and the bars do.
    auto used = [](const char* app, const char* time) {
        return PhoneRow{.title = phone_apps::label(app), .icon = appIcon(app), .value = time};
    };
    nav.section({used("soundify", "1h 12m"), used("instagram", "58m"), used("tiktok", "47m"), used("utube", "33m")},
                {.header = "Most Used",
                 .footer = "Week " + std::to_string(nav.me.week) + ", " + std::to_string(nav.me.year)});
    nav.section({nav.toggle("Downtime", "downtime", {.subtitle = "Only the apps you choose, at night"})});
});

} // namespace game::phone::settings
