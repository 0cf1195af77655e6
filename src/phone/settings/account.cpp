// The owner's account: who they are, what they pay for, and the wallet.
#include "character/relationship/family.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "phone/settings/catalog.h"
#include "phone/settings/model.h"
#include "phone/settings/settings.h"
#include "ui/numbers.h"

#include <algorithm>
#include <cstdlib>

namespace game::phone::settings {

using functions::comma;
namespace font = theme::font;

static const Page account("account", {"Pear Account"}, [](SettingsNav& nav) {
    Group& content = nav.content();
    double middle = nav.width / 2;
    avatar(content, middle, nav.y + 42, 84, nav.me.name);
    kit::shrink(kit::label(content, nav.me.name, middle, nav.y + 106,
                           {.font = font::black, .size = 24, .color = C.text, .centred = true}),
                nav.width - 2 * ios::MARGIN, 12, 0.5);
    kit::shrink(kit::label(content, model::mailAddress(nav.me.name), middle, nav.y + 129,
                           {.size = 14, .color = C.secondary, .centred = true}),
                nav.width - 2 * ios::MARGIN, 9, 0.5);
    nav.y += 156;

    std::string cash = ui::numbers::money(double(nav.me.cash));
    nav.section({nav.link("Personal Information", "personal", {.icon = {"nick", C.gray}}),
                 nav.link("Sign-In & Security", "security", {.icon = {"lock", C.gray}}),
                 nav.link("Payment & Shipping", "wallet", {.icon = {"cash", C.gray}, .value = cash}),
                 nav.link("Subscriptions", "subscriptions", {.icon = {"deals", C.gray}})});
    nav.section({nav.link("pCloud", "pcloud", {.icon = {"world", C.blue}, .value = "2 TB"}),
                 nav.link("Family", "family", {.icon = {"family", C.blue}}),
                 nav.link("Find My", "findmy",
                          {.icon = {"pin", C.green}, .value = phone_prefs::on("findMy") ? "On" : "Off"})});
    nav.section({nav.link("This iPear 18 Max", "about", {.subtitle = phone_prefs::deviceName(nav.me.name)})},
                {.header = "Devices"});
    nav.section({{.title = "Sign Out", .center = true, .color = C.red, .onTap = [&nav] {
                      nav.toast("Your career stays signed in on this iPear.");
                  }}});
});

static const Page personal("personal", {"Personal Information"}, [](SettingsNav& nav) {
    const SettingsFacts& me = nav.me;
    nav.section({{.title = "Name", .value = me.fullName.empty() ? me.name : me.fullName},
                 {.title = "Birthday", .value = std::to_string(me.birth)},
                 {.title = "Age", .value = std::to_string(me.age())}});
    nav.section({{.title = "Email", .value = model::mailAddress(me.name)},
                 {.title = "Phone", .value = model::phoneNumber(me.who)},
                 {.title = "Stage Name", .value = me.name}},
                {.header = "Contact"});
});

static const Page security("security", {"Sign-In & Security"}, [](SettingsNav& nav) {
    std::string address = model::mailAddress(nav.me.name);
    nav.section({{.title = "Email & Phone Numbers", .subtitle = address},
                 {.title = "Change Password", .color = C.blue, .onTap = [&nav, address] {
                      nav.toast("A link to change your password was sent to " + address + ".");
                  }}});
    nav.section({nav.toggle("Two-Factor Authentication", "twoFactor"), nav.toggle("Face ID", "faceId")},
                {.footer = "Your account is protected with your trusted devices."});
});

static const Page subscriptions("subscriptions", {"Subscriptions"}, [](SettingsNav& nav) {
    std::vector<PhoneRow> rows;
    for (const catalog::Subscription& plan : catalog::SUBSCRIPTIONS) {
        std::string key = std::string("sub_") + plan.key;
        bool active = phone_prefs::on(key);
        rows.push_back({.title = plan.name,
                        .subtitle = active ? std::string("Renews monthly · ") + plan.price : "Expired",
                        .value = active ? "Cancel" : "Renew",
                        .valueColor = active ? C.red : C.blue,
                        .onTap = [&nav, key, active, name = std::string(plan.name)] {
                            nav.set(key, !active);
                            nav.toast(name + (active ? " cancelled." : " renewed."));
                            nav.refresh();
                        }});
    }
    nav.section(rows, {.header = "Active and expired"});
});

static const Page pcloud("pcloud", {"pCloud"}, [](SettingsNav& nav) {
    auto [card, width] = nav.card(84);
    int64_t used = model::cloudUsed(nav.me);
    double track = width - 32, full = std::clamp(track * double(used) / 2000, 6.0, track);
    kit::label(card, "pCloud+", 16, 26, {.font = font::semi, .size = 16, .color = C.text, .anchorY = 0.5});
    kit::label(card, std::to_string(used) + " GB of 2 TB Used", width - 16, 26,
               {.size = 13, .color = C.secondary, .anchorX = 1, .anchorY = 0.5});
    kit::rect(card, 16, 48, track, 16, {0.5, 0.5, 0.5, 0.2}, 5);
    kit::rect(card, 16, 48, full, 16, C.blue, 5);

    bool backup = phone_prefs::on("backup");
    nav.section({nav.toggle("pCloud Backup", "backup",
                            {.subtitle = backup ? "Last backup: this week" : "Off", .redraws = true}),
                 nav.toggle("Photos", "syncPhotos"), nav.toggle("Mail", "syncMail"),
                 nav.toggle("Notes", "syncNotes")},
                {.header = "Saved to pCloud"});
});

static constexpr i18n::TextOf<"who pays for the family's phones"> ORGANIZER = "Organizer"; // no crime boss
static const Page family("family", {"Family"}, [](SettingsNav& nav) {
    std::vector<PhoneRow> rows;
    auto add = [&](const std::string& name, const std::string& what) {
        auto face = [name](Group& group, double x, double y) { avatar(group, x, y, 29, name); };
        rows.push_back({.title = name, .subtitle = what, .icon = {.draw = face}});
    };
    add(nav.me.name.empty() ? "You" : nav.me.name, ORGANIZER);
    auto relatives = relationship::family::summary(nav.db(), nav.who());
    if (relatives.partner) add(relatives.partner->name, "Partner · age " + std::to_string(relatives.partner->age));
    for (const auto& child : relatives.children) {
        std::string age =
            child.age >= 2 ? std::to_string(child.age) + " years" : i18n::english("# {month|months}", child.months);
        add(child.name, (child.sex == "girl" ? "Daughter · " : "Son · ") + age);
    }
    nav.section(rows, {.header = "Family Members"});
    if (rows.size() == 1) nav.note("Your family shows up here: a partner and children from your life.");
});

static const Page findmy("findmy", {"Find My"}, [](SettingsNav& nav) {
    nav.section({nav.toggle("Find My iPear", "findMy", {.redraws = true}),
                 nav.toggle("Send Last Location", "lastLocation")},
                {.footer = phone_prefs::on("findMy") ? "Locate this iPear on a map and play a sound if it's lost."
                                                     : "Find My iPear is off. Nobody can locate this iPear."});
});

static const Page wallet("wallet", {"Wallet & Pear Pay"}, [](SettingsNav& nav) {
    constexpr double HEIGHT = 186;
    constexpr Color INK{0.1, 0.1, 0.12}, FAINT{0.4, 0.4, 0.44};
    auto [card, width] = nav.card(HEIGHT, Gradient{{0.96, 0.96, 0.97}, {0.76, 0.77, 0.8}}, 16);
    Ref<Rect> edge = kit::rect(card, 0, 0, width, HEIGHT, engine::WHITE, 16);
    edge->fill = Paint{};
    edge->stroke = engine::Stroke{engine::BLACK.withAlpha(0.1), 1};
    if (Ref<Image> pear = engine::addImage(card, "images/pear.png", 30, 30)) {
        pear->x = width - 34;
        pear->y = 30;
        pear->tint = INK;
    }
    kit::label(card, "Pear Card", 20, 20, {.font = font::semi, .size = 16, .color = INK});
    kit::label(card, "Balance", 20, HEIGHT - 68, {.size = 12, .color = FAINT});
    auto dollars = [](int64_t cash) { return (cash < 0 ? "-$" : "$") + comma(std::llabs(cash)); };
    Ref<Label> balance = kit::label(card, dollars(nav.me.cash), 20, HEIGHT - 34,
                                    {.font = font::black, .size = 26, .color = INK, .anchorY = 0.5});
    Ref<Label> owner = kit::label(card, nav.me.name, width - 20, HEIGHT - 31,
                                  {.font = font::semi, .size = 11, .color = FAINT, .anchorX = 1, .anchorY = 0.5});
    kit::shrink(owner, 0.4 * width, 8, 0.5);
    kit::shrink(balance, width - 52 - owner->width(), 12, 0.5);

    std::vector<PhoneRow> rows;
    for (const store::Week& week : store::weeks(nav.db(), nav.who())) {
        bool good = week.balance >= 0;
        rows.push_back({.title = "Week " + std::to_string(week.week) + ", " + std::to_string(week.year),
                        .value = (good ? "+" : "") + dollars(week.balance),
                        .valueColor = good ? C.green : C.red});
    }
    if (rows.empty()) rows.push_back({.title = "No transactions yet", .color = C.secondary});
    nav.section(rows, {.header = "Latest Transactions"});
    nav.section({nav.toggle("Express Transit", "expressPay")});
});

} // namespace game::phone::settings
