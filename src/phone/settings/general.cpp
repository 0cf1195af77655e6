// The phone itself: what it is called, what it holds, its clock, the game's language, and the way back to how it
// came.
#include "core/db/connection.h"
#include "engine/base/utf8.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/widgets.h"
#include "phone/settings/catalog.h"
#include "phone/settings/model.h"
#include "phone/settings/settings.h"
#include "shell/options/store.h"
#include "ui/iphone/clock.h"
#include "ui/motion.h"
#include "ui/words.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game::phone::settings {

namespace font = theme::font;
using phone_prefs::on;

// Builds the pages for the phone's details, storage, clock, language and reset. Much of what they
// show is worked out from facts about the player or fixed text, and the few things that can be
// changed go to three places: phone settings through nav, the game's language to the options
// store, and the motion flag to its own module. A full reset therefore has more to do than clear
// the phone's settings. This version text is shared by the About, PearOS Version and Software
// Update pages, which have to agree.
static const char* const VERSION = "26.1";

static const Page general("general", {"General"}, [](SettingsNav& nav) {
    nav.section({nav.link("About", "about", {.icon = {"info", C.gray}}),
                 nav.link("Software Update", "update", {.icon = {"settings", C.gray}})});
    nav.section({nav.link("iPear Storage", "storage", {.icon = {"stats", C.gray}}),
                 nav.link("Date & Time", "datetime", {.icon = {"calendar", C.blue}}),
                 nav.link("Language & Region", "language", {.icon = {"language", C.blue}})});
    nav.section({nav.link("Transfer or Reset iPear", "reset")});
    nav.section({{.title = "Shut Down", .center = true, .onTap = [&nav] { nav.home(); }}});
});

// ---- about

static const Page about("about", {"About"}, [](SettingsNav& nav) {
    // The model number depends on who the player is and the serial number on the name as well, so
    // neither has to be stored. The counts come from the player's facts as they stand when the
    // page is built.
    const SettingsFacts& me = nav.me;
    nav.section({nav.link("Name", "rename", {.value = phone_prefs::deviceName(me.name)}),
                 nav.link("PearOS Version", "version", {.value = VERSION}),
                 {.title = "Model Name", .value = "iPear 18 Max"},
                 {.title = "Model Number", .value = model::modelNumber(me.who)},
                 {.title = "Serial Number", .value = model::serialNumber(me.who, me.name)}});
    nav.section({{.title = "Songs", .value = std::to_string(me.songs)},
                 {.title = "Albums", .value = std::to_string(me.albums)},
                 {.title = "Videos", .value = std::to_string(me.videos)},
                 {.title = "Applications", .value = "12"},
                 {.title = "Capacity", .value = "1 TB"},
                 {.title = "Available", .value = std::to_string(model::available(me)) + " GB"}});
});

static const Page rename_("rename", {.title = "Name", .hidden = true, .done = true}, [](SettingsNav& nav) {
    // Read before the card is made, because making it moves nav.y on; the text field has to lie on
    // the card, not below it.
    double y = nav.y;
    auto [card, width] = nav.card(ios::ROW);
    nav.field(ios::MARGIN, y, width,
              {.placeholder = "Name",
               .text = phone_prefs::deviceName(nav.me.name),
               .onSubmit =
                   [&nav](const std::string& name) {
                       // Blanks at both ends are cut off before saving. A name of nothing but
                       // blanks is therefore stored as an empty string.
                       nav.set("deviceName", std::string(engine::utf8::trim(name)));
                       // Closes this page before the toast is shown. The nav object has to outlive
                       // the page, since it is used again on the next line.
                       nav.pop();
                       nav.toast("Name changed.");
                   },
               .inContent = true});
    nav.note("The name of this iPear, shown to Bluetooth devices and on your Personal Hotspot.");
});

static const Page version("version", {"PearOS Version", true}, [](SettingsNav& nav) {
    nav.section({{.title = "PearOS", .value = VERSION},
                 {.title = "Build", .value = model::build(nav.me.who)},
                 {.title = "Security Response", .value = ui::words::NOBODY}},
                {.footer = "Your iPear has the latest security updates."});
});

static const Page update("update", {"Software Update"}, [](SettingsNav& nav) {
    nav.section({nav.toggle("Automatic Updates", "autoUpdate"),
                 {.title = "Check for Update", .color = C.blue, .onTap = [&nav] {
                      // The answer is ready at once: nothing is asked for over the network, and
                      // the text is put together from VERSION.
                      nav.toast(std::string("Checking... PearOS ") + VERSION + " is up to date.");
                  }}});
    double middle = nav.width / 2;
    kit::label(nav.content(), std::string("PearOS ") + VERSION, middle, nav.y + 30,
               {.font = font::semi, .size = 17, .color = C.text, .centred = true});
    kit::label(nav.content(), "PearOS is up to date", middle, nav.y + 54,
               {.size = 15, .color = C.secondary, .centred = true});
    // The two lines above are drawn straight onto the page and don't move nav.y, so their height
    // is added here for whatever follows.
    nav.y += 70;
});

static const Page storage("storage", {"iPear Storage"}, [](SettingsNav& nav) {
    constexpr int64_t CAPACITY = 1000;
    // One colour for each kind of stored thing, picked by position without a check: model::storage
    // may return at most five items, and a sixth needs a colour here first.
    const Color colors[] = {C.red, C.orange, C.yellow, C.blue, C.gray};
    auto [card, width] = nav.card(110);
    std::vector<model::Stored> items = model::storage(nav.me);
    double track = width - 32, x = 0;
    int64_t sum = 0;
    for (const model::Stored& item : items) sum += item.gigabytes;
    // Measured against 1000 GB, or against the sum if that is larger, so that the parts still fit.
    // With a track of 311, 400 GB in use gives 0.311 for each GB, and an item of 100 GB takes
    // 31.1.
    double unit = track / double(std::max<int64_t>(sum, CAPACITY));
    Ref<Group> bar = card.add<Group>(), legend = card.add<Group>();
    bar->x = legend->x = 16;
    bar->y = 44;
    // Rounds the bar's ends and cuts off what the least widths below may push past the track.
    bar->clip = engine::Box{0, 0, track, 22};
    bar->clipRadius = 5;
    kit::rect(bar, 0, 0, track, 22, {0.5, 0.5, 0.5, 0.2});
    legend->y = 88;
    double next = 0;
    std::vector<PhoneRow> rows;
    for (size_t i = 0; i < items.size(); i++) {
        auto [what, gigabytes] = items[i];
        // Small items are raised to 2 so that they stay visible: one unit is drawn and one is left
        // as the gap to the next part.
        double part = std::max(2.0, unit * double(gigabytes));
        kit::rect(bar, x, 0, part - 1, 22, colors[i]);
        x += part;
        kit::rect(legend, next, -4, 8, 8, colors[i], 4);
        next += 12;
        // The next entry begins where this text ends, so the legend's length is known after the
        // loop and not before.
        next += kit::label(legend, what, next, 0, {.size = 11, .color = C.secondary, .anchorY = 0.5})->width() + 20;
        rows.push_back({.title = what, .value = std::to_string(gigabytes) + " GB"});
    }
    // Shrinks a legend that is too long, and never enlarges a short one. The 20 is the gap after
    // the last entry: if next ends at 400, the legend is 380 long and a track of 311 scales it to
    // about 0.82.
    legend->xScale = legend->yScale = std::min(1.0, track / (next - 20));
    kit::label(card, "iPear", 16, 24, {.font = font::semi, .size = 16, .color = C.text, .anchorY = 0.5});
    // Capped at the capacity, so the text can't claim more than 1000 GB of 1 TB.
    kit::label(card, std::to_string(std::min(sum, CAPACITY)) + " GB of 1 TB Used", width - 16, 24,
               {.size = 13, .color = C.secondary, .anchorX = 1, .anchorY = 0.5});
    nav.section(rows);
});

// ---- clock and language

static const Page datetime("datetime", {"Date & Time"}, [](SettingsNav& nav) {
    bool automatic = on("autoTime");
    std::string city = phone_prefs::get("tzName").value_or("Automatic");
    // While the time is set automatically the row is plain and grey and leads nowhere; the link to
    // the list of cities appears once that is switched off.
    PhoneRow zone = automatic ? PhoneRow{.title = "Time Zone", .value = "Automatic", .color = C.secondary}
                              : nav.link("Time Zone", "timezone", {.value = city});
    nav.section({nav.toggle("24-Hour Time", "clock24", {.redraws = true}),
                 nav.toggle("Set Automatically", "autoTime", {.redraws = true}), zone},
                {.footer = "The phone's clock now: " + iphone::time() +
                           (automatic ? ". Turn Set Automatically off to pick a time zone." : "")});
});

static const Page timezone_("timezone", {"Time Zone", true}, [](SettingsNav& nav) {
    // The device's own offset, turned from minutes into whole hours: 60 becomes 1, and 330, or 5.5
    // hours, rounds to 6.
    int here = int(std::lround(engine::clock::utcOffset() / 60.0));
    std::vector<PhoneRow> rows;
    for (const catalog::City& city : catalog::CITIES) {
        // How far the city is from the device, not from UTC. On a device at UTC+1, Tokyo gives 9 -
        // 1 = 8, and its row shows the present time plus 28800 seconds.
        int hours = city.utc - here;
        // A negative number brings its own sign, so a plus is added from zero up: "UTC+0" for
        // London, "UTC-6" for Chicago.
        rows.push_back({.title = city.name,
                        .subtitle = "UTC" + std::string(city.utc >= 0 ? "+" : "") + std::to_string(city.utc),
                        .value = engine::clock::text("%H:%M", engine::clock::seconds() + 3600 * hours),
                        .check = phone_prefs::get("tzName") == city.name,
                        .onTap = [&nav, &city, hours] {
                            nav.set("tzName", city.name);
                            // Stores the distance from the device's zone, worked out when the list
                            // was built, together with the name that the check mark goes by.
                            nav.set("tzOffset", hours);
                            nav.pop();
                        }});
    }
    nav.section(rows);
});

static const Page language("language", {"Language & Region"}, [](SettingsNav& nav) {
    std::vector<PhoneRow> rows;
    // Languages are numbered from 1, so the count itself is the last valid number.
    for (int number = 1; number <= i18n::LANGUAGE_COUNT; number++)
        rows.push_back(
            {.title = i18n::language(number).name, .check = number == nav.spoken, .onTap = [&nav, number] {
                 // A tap on the language already spoken does nothing, which spares a write to the
                 // database.
                 if (number == nav.spoken) return;
                 // Goes to the game's options rather than the phone's settings, because the whole
                 // game is to speak it.
                 options::store::setLanguage(nav.db(), number);
                 nav.dirty();
                 nav.refresh();
             }});
    nav.section(rows, {.header = "Preferred Language",
                       .footer = "The language of the whole game, as in OPTIONS > LANGUAGE."});
});

// ---- back to how it came

static const Page reset("reset", {"Transfer or Reset iPear", true}, [](SettingsNav& nav) {
    nav.section({{.title = "Reset Home Screen Layout",
                  .center = true,
                  .onTap =
                      [&nav] {
                          // An empty layout stands for the arrangement the phone came with.
                          nav.set("homeLayout", "");
                          nav.toast("The home screen is back to how it came.");
                      }}},
                {.footer = "Hold an app on the home screen to move it, then tap Done."});
    auto all = [&nav] {
        // The first tap arms the button and stops here; the second finds it armed and goes on. The
        // exchange sets the flag and hands back its old value in one step, and since the flag
        // belongs to nav it outlasts the refresh that changes the row's title.
        if (!std::exchange(nav.armed(), true)) {
            nav.refresh();
            return kit::holdForAnswer();
        }
        phone_prefs::reset();
        // Reduce Motion is kept outside the phone's settings, so the reset above doesn't reach it
        // and motion is switched on again here.
        if (!motion::enabled()) motion::set(true);
        nav.dirty();
        // Leaves this page once everything is reset, so that the owner doesn't stay on a button
        // that is still armed.
        nav.root();
        nav.toast("All settings were reset.");
    };
    nav.section({{.title = nav.armed() ? "Tap Again to Reset All Settings" : "Reset All Settings",
                  .center = true,
                  .color = C.red,
                  .onTap = all}},
                {.footer = "Every setting of the phone goes back to how it came: the wallpaper, Wi-Fi, "
                           "notifications, Focus, the look and the sounds. Your career is not touched."});
});

} // namespace game::phone::settings
