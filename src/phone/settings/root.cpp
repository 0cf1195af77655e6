// The first page, and the search for all others.
#include "engine/base/utf8.h"
#include "engine/text.h"
#include "engine/widgets.h"
#include "phone/settings/catalog.h"
#include "phone/settings/settings.h"
#include "ui/numbers.h"

#include <algorithm>

namespace game::phone::settings {

static bool on(const char* key) { return phone_prefs::on(key); }

// Draws the owner's row in two steps: an empty row that takes the tap, then the avatar and the two
// lines of text on top of it.
static void owner(SettingsNav& nav) {
    constexpr double HEIGHT = 80, AVATAR = 58;
    // Taken before the section is drawn, since that moves nav.y on to below the row.
    double middle = nav.y + HEIGHT / 2, x = ios::MARGIN + 12 + AVATAR + 14;
    nav.section({{.chevron = true, .height = HEIGHT, .onTap = [&nav] { nav.push("account"); }}});
    Group& content = nav.content();
    avatar(content, ios::MARGIN + 12 + AVATAR / 2, middle, AVATAR, nav.me.name);
    // What is left between the text's start and the right edge, with 38 kept free inside the
    // margin for the chevron. Long names shrink to fit it.
    double room = nav.width - ios::MARGIN - 38 - x;
    kit::shrink(kit::label(content, nav.me.name, x, middle - 10,
                           {.font = theme::font::semi, .size = 20, .color = C.text, .anchorY = 0.5}),
                room, 12, 0.5);
    kit::shrink(kit::label(content, "Pear Account, pCloud+, and more", x, middle + 13,
                           {.size = 13, .color = C.secondary, .anchorY = 0.5}),
                room, 9, 0.5);
}

static const Page root("root", {"Settings"}, [](SettingsNav& nav) {
    nav.y = ios::largeTitle(nav.content(), nav.y, "Settings");
    // This search box is only a way in. push draws the search page at once, and the field made
    // there is the one that type() focuses, so the order of the two calls matters.
    nav.y = ios::search(nav.content(), nav.y, nav.width, "Search", [&nav] {
        nav.push("search");
        nav.type();
    });
    owner(nav);

    // Airplane mode only covers up what the rows say: Wi-Fi and Bluetooth read "Off" and Cellular
    // names the mode, while their own settings are kept. Its switch redraws the page for that
    // reason.
    bool flying = on("airplane");
    // Null when no catalog entry matches, so the Focus row below checks it before reading the
    // label.
    auto* focus = catalog::find(catalog::FOCUS, phone_prefs::focus().value_or(""));
    auto link = [&](const char* title, const char* page, const char* icon, Color tile, std::string value = {}) {
        return nav.link(title, page, {.icon = {icon, tile}, .value = std::move(value)});
    };
    auto state = [](bool on) { return on ? "On" : "Off"; };
    nav.section(
        {nav.toggle("Airplane Mode", "airplane", {.icon = {"airplane", C.orange}, .redraws = true}),
         link("Wi-Fi", "wifi", "wifi", C.blue, flying || !on("wifi") ? "Off" : *phone_prefs::get("network")),
         link("Bluetooth", "bluetooth", "bluetooth", C.blue, state(!flying && on("bluetooth"))),
         link("Cellular", "cellular", "cellular", C.green,
              flying           ? "Airplane Mode"
              : on("cellular") ? ""
                               : "Off"),
         link("Personal Hotspot", "hotspot", "hotspot", C.green, state(on("hotspot"))),
         link("Battery", "battery", "battery", C.green, std::to_string(nav.me.energy) + "%")});
    nav.section({link("Notifications", "notifications", "bell", C.red),
                 link("Sounds & Haptics", "sounds", "sound-on", C.pink),
                 link("Focus", "focus", "moon", C.indigo, focus ? focus->label : ""),
                 link("Screen Time", "screentime", "hourglass", C.indigo)});
    nav.section(
        {link("General", "general", "settings", C.gray), link("Accessibility", "accessibility", "access", C.blue),
         link("Display & Brightness", "display", "sun", C.blue), link("Wallpaper", "wallpaper", "flower", C.teal),
         link("Privacy & Security", "privacy", "hand", C.blue)});
    nav.section(
        {link("Wallet & Pear Pay", "wallet", "cash", {0.13, 0.13, 0.14}, ui::numbers::money(double(nav.me.cash)))});
    nav.section(
        {{.title = "Game Help", .icon = {"help", C.blue}, .value = "What's new", .chevron = true, .onTap = [&nav] {
              nav.gameHelp();
          }}});
});

// ---- search

static const Page searchPage("search", {"Search"}, [](SettingsNav& nav) {
    // Typing only stores the text. A redraw replaces the whole layer and with it the field being
    // typed in, so the results wait until the text is submitted, when field() refreshes the page
    // for want of an onSubmit.
    nav.field(0, 0, nav.width,
              {.text = nav.query, .onChange = [&nav](const std::string& text) { nav.query = text; }});
    // The field lies in a box 48 high above the list, so the list's content has to start below
    // that.
    nav.y = 54;
    std::string wanted = engine::utf8::lower(nav.query);
    std::vector<std::pair<std::string, std::string>> found; // title, page
    for (const auto& [id, page] : pages()) {
        // Pages with a titleOf need an arg to know what they show, which a search result can't
        // give them. The root and the search itself would lead nowhere new.
        if (page.hidden || page.titleOf || id == "root" || id == "search") continue;
        // Both sides are in lower case, and any part of a title will do: "tra" finds "Tracking".
        // With nothing typed, every page that got this far matches.
        if (engine::utf8::lower(page.title).find(wanted) != std::string::npos) found.emplace_back(page.title, id);
    }
    // pages() is keyed by id, so the results are put in order of title here, then of id where
    // titles are equal.
    std::sort(found.begin(), found.end());
    std::vector<PhoneRow> rows;
    for (const auto& [title, id] : found) rows.push_back(nav.link(title, id));
    if (!rows.empty()) return nav.section(rows);
    Ref<Label> none = kit::label(nav.content(), "No Results for \"" + nav.query + "\"", nav.width / 2, nav.y + 60,
                                 {.font = theme::font::bold, .size = 20, .color = C.text, .centred = true});
    kit::shrink(none, nav.width - 2 * ios::MARGIN, 9, 0.5);
    nav.y += 90;
});

} // namespace game::phone::settings
