/*
 * Holds the table of pages, which Page objects fill at start-up, and the parts that a page is
 * built from. A builder works downwards: section, card and note draw at y and move it past
 * themselves, so the order of calls is the order on screen. link and toggle only return a row,
 * which has to be handed to section. Taps come back later through set, which saves a value, or
 * push, which opens a page.
 */
#include "phone/settings/settings.h"

#include "engine/text.h"
#include "phone/settings/catalog.h"
#include "phone/settings/model.h"
#include "ui/iphone/draw.h"
#include "ui/phone_apps.h"

#include <algorithm>

namespace game::phone::settings {

// ---- the table of pages

static SettingsPages& table() {
    // Made on first use. Pages in other source files register while the program's statics are set
    // up, in no fixed order between files, so a plain global might not exist yet.
    static SettingsPages pages;
    return pages;
}
const SettingsPages& pages() { return table(); }

// The builder is put into the page here, whatever the page held before. A second page with the
// same id replaces the first.
Page::Page(const std::string& id, SettingsPage page, void (*build)(SettingsNav& nav)) {
    page.build = build;
    table()[id] = std::move(page);
}

// ---- what pages are made of

void SettingsNav::set(const std::string& key, const i18n::Value& value) {
    phone_prefs::set(key, value);
    // A name in QUIET that ends in "_" stands for every key that begins with it, while other names
    // must match in full. A change to any key not covered there calls dirty().
    bool quiet = std::any_of(catalog::QUIET.begin(), catalog::QUIET.end(), [&](std::string_view name) {
        return name.ends_with('_') ? key.starts_with(name) : key == name;
    });
    if (!quiet) dirty();
}

void SettingsNav::section(const std::vector<PhoneRow>& rows, const ios::SectionOptions& options) {
    y = ios::section(content(), y, width, rows, options);
}

// Returns the group to draw in and its inner width, with y already 32 below the card. What is
// drawn in the group counts from the card's own corner.
SettingsNav::Card SettingsNav::card(double height, std::optional<Paint> paint, double radius) {
    Ref<Group> group = content().add<Group>();
    group->x = ios::MARGIN;
    group->y = y;
    double w = width - 2 * ios::MARGIN;
    kit::rect(group, 0, 0, w, height, C.cell, radius)->fill = paint.value_or(C.cell);
    y += height + 32;
    return {group, w};
}

void SettingsNav::note(const std::string& text) {
    constexpr double INSET = 16;
    // After a card, which leaves 32, this brings the gap down to 14.
    y -= 18; // closer to what it belongs to
    Ref<Label> label = kit::label(content(), text, ios::MARGIN + INSET, y,
                                  {.size = 13, .color = C.secondary, .width = width - 2 * (ios::MARGIN + INSET)});
    y += label->height() + 24;
}

PhoneRow SettingsNav::link(const std::string& title, const std::string& page, const LinkOptions& options) {
    return {.title = title,
            .subtitle = options.subtitle,
            .icon = options.icon,
            .value = options.value,
            .chevron = true,
            .onTap = [this, page, arg = options.arg] { push(page, arg); }};
}

PhoneRow SettingsNav::toggle(const std::string& title, const std::string& key, const ToggleOptions& options) {
    // Runs in this order: save, then also, then redraw, so both later steps see the new value. For
    // an inverted switch, on stores false, and the row below turns it round again for showing.
    auto change = [this, key, options](bool on) {
        set(key, on != options.inverted);
        if (options.also) options.also();
        if (options.redraws) refresh();
    };
    return {.title = title,
            .subtitle = options.subtitle,
            .icon = options.icon,
            .toggle = PhoneRow::Toggle{phone_prefs::on(key) != options.inverted, change}};
}

// Draws one row per choice with a check at the stored value. A tap saves before onPick is called,
// and the refresh at the end moves the check.
void SettingsNav::choices(const std::string& key, const std::vector<Choice>& choices,
                          const ios::SectionOptions& options, std::function<void(const std::string&)> onPick) {
    std::vector<PhoneRow> rows;
    for (const Choice& choice : choices)
        rows.push_back({.title = choice.label,
                        .check = phone_prefs::get(key) == choice.value,
                        .onTap = [this, key, value = choice.value, onPick] {
                            set(key, value);
                            if (onPick) onPick(value);
                            refresh();
                        }});
    section(rows, options);
}

PhoneRow::Icon appIcon(const std::string& app) {
    // Keeps its own copy of the id, since the icon is drawn only when the row is.
    return {.draw = [app](Group& parent, double x, double y) { phone_apps::icon(parent, app, x, y, 29); }};
}

// Centred on x and y. The letters scale with the disc: at 58 across they are 23.2 in size.
void avatar(Group& group, double x, double y, double size, const std::string& artist) {
    iphone::draw::disc(group, x, y, size / 2, Gradient{{0.62, 0.64, 0.7}, {0.38, 0.4, 0.46}});
    kit::label(group, model::initials(artist), x, y,
               {.font = theme::font::semi, .size = 0.4 * size, .centred = true});
}

} // namespace game::phone::settings
