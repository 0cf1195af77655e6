// Radios and the battery.
#include "core/numbers.h"
#include "engine/text.h"
#include "phone/settings/catalog.h"
#include "phone/settings/model.h"
#include "phone/settings/settings.h"

#include <algorithm>

namespace game::phone::settings {

namespace {

// Builds the pages for Wi-Fi, Bluetooth, cellular data, the hotspot and the battery. A radio
// counts as working when its own setting is on and Airplane Mode is off, and pages ask that
// question rather than read the radio's setting alone. Rows are made from the settings as they
// stand while the page is built, so a tap that alters what a page shows stores the change first
// and then refreshes. Links open a page by the string its Page was given.
bool works(const std::string& radio) { return phone_prefs::on(radio) && !phone_prefs::on("airplane"); }

// A radio that is switched on ends Airplane Mode.
PhoneRow radio(SettingsNav& nav, const std::string& title, const std::string& key, PhoneRow::Icon icon = {}) {
    // The switch shows whether the radio works, not what is stored. With "wifi" on and Airplane
    // Mode on it shows off; switching it on stores "wifi" again, ends Airplane Mode, and the
    // rebuilt row shows on.
    return {.title = title, .icon = icon, .toggle = PhoneRow::Toggle{works(key), [&nav, key](bool on) {
                                                                         nav.set(key, on);
                                                                         // Switching a radio off leaves Airplane Mode as it
                                                                         // was. Ending it here also brings back the other
                                                                         // radios whose own settings stayed on.
                                                                         if (on) nav.set("airplane", false);
                                                                         nav.dirty();
                                                                         nav.refresh();
                                                                     }}};
}

std::string quoted(const std::string& text) { return "\"" + text + "\""; }

} // namespace

static const Page wifi("wifi", {"Wi-Fi"}, [](SettingsNav& nav) {
    PhoneRow main = radio(nav, "Wi-Fi", "wifi", {"wifi", C.blue});
    // Without a working radio the page ends after the switch. Airplane Mode gets its own footer
    // because there the switch does more than its label says.
    if (!works("wifi"))
        return nav.section({main}, {.footer = phone_prefs::on("airplane")
                                                  ? "Airplane Mode is on. Turning Wi-Fi on turns it off."
                                                  : "Wi-Fi is off."});
    nav.section({main});
    std::string joined = phone_prefs::get("network").value_or("");
    // The joined network heads the page with a check mark and leads to its password; the loop
    // below leaves it out of the others.
    PhoneRow mine = nav.link(joined, "wifipassword");
    mine.check = true;
    nav.section({mine}, {.header = "My Networks"});
    std::vector<PhoneRow> others;
    // The table holds C strings. Copying each into a std::string makes the comparison below go by
    // text rather than by pointer, and gives the tap handler a copy of its own.
    for (std::string network : catalog::NETWORKS)
        if (network != joined)
            others.push_back({.title = network, .onTap = [&nav, network] {
                                  nav.set("network", network);
                                  nav.refresh();
                                  nav.toast("Joined " + quoted(network));
                              }});
    nav.section(others, {.header = "Other Networks"});
    nav.section({nav.toggle("Ask to Join Networks", "askJoin")});
});

static const Page wifipassword("wifipassword", {"Password", true}, [](SettingsNav& nav) {
    // The password is worked out from the owner's name, with the same call as on the Personal
    // Hotspot page, so both show the same one.
    nav.section({{.title = "Network", .value = phone_prefs::get("network").value_or("")},
                 {.title = "Password", .value = model::wifiPassword(nav.me.name)},
                 {.title = "Copy Password", .color = C.blue, .onTap = [&nav] { nav.toast("Password copied."); }}});
});

static const Page bluetooth("bluetooth", {"Bluetooth"}, [](SettingsNav& nav) {
    nav.section({radio(nav, "Bluetooth", "bluetooth", {"bluetooth", C.blue})},
                {.footer = "This iPear is discoverable as " + quoted(phone_prefs::deviceName(nav.me.name)) +
                           " while Bluetooth Settings is open."});
    // No device can be connected without the radio, so the list is left out; the devices' stored
    // settings stay as they are.
    if (!works("bluetooth")) return;
    std::vector<PhoneRow> rows;
    for (const catalog::Device& device : catalog::BLUETOOTH) {
        // The car's audio is offered to an owner with at least one vehicle. Wrapping one side in
        // std::string compares the text, not the addresses.
        if (device.key == std::string("bt_car") && nav.me.vehicles == 0) continue;
        // Taken when the row is built and copied into its handler: the tap stores the opposite and
        // words its toast by the old state. The refresh then makes a new row with the new state.
        bool connected = phone_prefs::on(device.key);
        rows.push_back({.title = device.name,
                        .value = connected ? "Connected" : "Not Connected",
                        .onTap = [&nav, &device, connected] {
                            nav.set(device.key, !connected);
                            nav.toast((connected ? "Disconnected from " : "Connected to ") +
                                      std::string(device.name));
                            nav.refresh();
                        }});
    }
    nav.section(rows, {.header = "My Devices", .footer = "Tap a device to connect or disconnect it."});
});

static const Page cellular("cellular", {"Cellular"}, [](SettingsNav& nav) {
    const char* roaming = phone_prefs::on("roaming") ? "Roaming On" : "Roaming Off";
    nav.section({radio(nav, "Cellular Data", "cellular"),
                 nav.link("Cellular Data Options", "celloptions", {.value = roaming})});
    std::vector<PhoneRow> rows;
    // The figures come from the week number, not from anything counted on the phone.
    for (const model::Usage& usage : model::cellular(nav.me.week))
        rows.push_back({.title = usage.what, .value = functions::fixed(usage.gigabytes, 1) + " GB"});
    nav.section(rows, {.header = "Cellular Data"});
});

static const Page celloptions("celloptions", {"Cellular Data Options", true}, [](SettingsNav& nav) {
    nav.section({nav.toggle("Data Roaming", "roaming")}, {.footer = "Roaming abroad may cost extra."});
    nav.section(
        {nav.toggle("Low Data Mode", "lowData", {.subtitle = "Keeps the live wallpaper still", .redraws = true})});
});

static const Page hotspot("hotspot", {"Personal Hotspot"}, [](SettingsNav& nav) {
    nav.section({nav.toggle("Allow Others to Join", "hotspot"),
                 nav.link("Wi-Fi Password", "wifipassword", {.value = model::wifiPassword(nav.me.name)})},
                {.footer = "Allow other users or devices to look for your shared network " +
                           quoted(phone_prefs::deviceName(nav.me.name)) + "."});
});

// ---- the battery, which is the owner's energy

static const Page battery("battery", {"Battery"}, [](SettingsNav& nav) {
    auto [card, width] = nav.card(112);
    // Energy outside 0 to 100 is pinned to the nearest end, so the label and the bar agree: 130
    // reads 100% and fills the track exactly.
    int64_t level = std::clamp<int64_t>(nav.me.energy, 0, 100);
    double track = width - 32;
    // A low charge comes first: at 20 or below the bar is red even in Low Power Mode, and yellow
    // shows from 21 up.
    Color charge = level <= 20 ? C.red : phone_prefs::on("lowPower") ? C.yellow : C.green;
    kit::label(card, "Battery Level", 16, 14, {.size = 13, .color = C.secondary});
    kit::label(card, std::to_string(level) + "%", 16, 52,
               {.font = theme::font::black, .size = 30, .color = C.text, .anchorY = 0.5});
    kit::rect(card, 16, 82, track, 12, {0.5, 0.5, 0.5, 0.2}, 6);
    // At least 6 wide, so that an empty battery still shows a stub. On a card 343 wide the track
    // is 311: a level of 50 gives 155.5, while a level of 1 gives 3.11 and is raised to 6.
    kit::rect(card, 16, 82, std::max(6.0, track * double(level) / 100), 12, charge, 6);

    nav.section({nav.toggle("Battery Percentage", "batteryPercent"),
                 nav.toggle("Low Power Mode", "lowPower", {.redraws = true})},
                {.footer = "Low Power Mode keeps the wallpaper still and the battery turns yellow. Your battery is "
                           "your energy: rest a week to charge it."});
    // Reads the setting that the Charging page switches, so this row sums up the page it leads to.
    const char* charging = phone_prefs::on("optimizedCharging") ? "Optimized" : "Standard";
    nav.section({nav.link("Battery Health", "health", {.value = "100%"}),
                 nav.link("Charging", "charging", {.value = charging})});
});

static const Page health("health", {"Battery Health", true}, [](SettingsNav& nav) {
    // The cycle count follows from the game's year and week; the other two values are fixed.
    nav.section({{.title = "Maximum Capacity", .value = "100%"},
                 {.title = "Cycle Count", .value = std::to_string(model::cycles(nav.me.year, nav.me.week))},
                 {.title = "Peak Performance", .value = "Normal"}},
                {.footer = "Your battery is currently supporting normal peak performance."});
});

static const Page charging("charging", {"Charging", true}, [](SettingsNav& nav) {
    nav.section(
        {nav.toggle("Optimized Battery Charging", "optimizedCharging", {.redraws = true}),
         nav.toggle("80% Limit", "limit80")},
        {.footer = "iPear learns from your routine and waits to finish charging past 80% until you need it."});
});

} // namespace game::phone::settings
