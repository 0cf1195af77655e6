// The sheets of all tabs: a choice, another player, and the week's challenge.
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "online/card.h"
#include "online/screens/rizidi.h"
#include "online/store.h"
#include "ui/sheet.h"
#include "world/world/catalog.h"

#include <algorithm>

namespace game::online {

using namespace game::ui;
namespace font = theme::font;

void Rizidi::openSheet(double header, const std::function<void(Group& panel)>& draw,
                       const std::vector<Choice>& choices) {
    constexpr double ROW = 58, END = 30, ABOVE = 24;
    theme::ScreenRect screen = theme::screen();
    if (sheet_) sheet_->remove();
    if (field_) field_->blur(); // the keyboard would lie over it
    double all = ROW * double(choices.size()), room = std::min(all, screen.height - ABOVE - header - END);
    sheet::Sheet sheet = sheet::open(layer_, header + room + END, look::PANEL);
    sheet_ = sheet.group;
    draw(*sheet.panel);
    Ref<engine::ScrollView> rows = sheet.panel->add<engine::ScrollView>(screen.width, room); // on a small screen
    rows->x = screen.left;
    rows->y = header;
    rows->locked = room == all;
    double y = 5;
    for (const Choice& choice : choices) {
        Ref<Rect> row = kit::rect(rows->content(), 24, y, screen.width - 48, 48,
                                  choice.primary ? accent() : engine::WHITE.withAlpha(0.08), 24);
        (choice.words ? look::words
                      : kit::label)(rows->content(), choice.label, screen.width / 2, y + 24,
                                    {.font = font::semi,
                                     .size = 16,
                                     .color = choice.primary ? look::INK : choice.color.value_or(engine::WHITE),
                                     .centred = true,
                                     .fit = screen.width - 80});
        kit::onTap(row, sheet.then(choice.onTap));
        y += ROW;
    }
}

void Rizidi::offer(const std::string& title, const std::string& text, const std::vector<Choice>& choices) {
    openSheet(
        text.empty() ? 56 : 78,
        [&](Group& panel) {
            theme::ScreenRect screen = theme::screen();
            kit::label(panel, title, screen.centerX, 34,
                       {.font = font::bold, .size = 18, .centred = true, .fit = screen.width - 40});
            kit::label(panel, text, screen.centerX, 58,
                       {.size = 13, .color = look::DIM, .centred = true, .fit = screen.width - 40});
        },
        choices);
}

void Rizidi::showChallenge() {
    constexpr double HEADER = 120, ROW = 30;
    constexpr size_t MOST = 8;
    const card::Challenge& challenge = card::challengeOf(week_ ? week_ : card::week());
    size_t shown = std::min(MOST, scores_.size());
    auto draw = [&](Group& panel) {
        theme::ScreenRect screen = theme::screen();
        double left = screen.left + 24, width = screen.width - 48;
        kit::label(panel, "🏆 " + i18n::tr(challenge.title), screen.centerX, 38,
                   {.font = font::black, .size = 20, .centred = true, .fit = width});
        kit::label(panel, i18n::tr(challenge.about) + ". " + i18n::tr("Top 3 win popularity and cash."),
                   screen.centerX, 58,
                   {.size = 13, .color = look::DIM, .width = width, .align = Align::CENTER, .anchorX = 0.5});
        if (scores_.empty())
            kit::label(panel, "Nobody has scored yet this week.", screen.centerX, 104 + ROW / 2,
                       {.size = 14, .color = look::DIM, .centred = true, .fit = width});
        for (size_t i = 0; i < shown; i++)
            look::standing(panel, left, 104 + ROW * (double(i) + 0.5), width,
                           {.place = i + 1,
                            .name = scores_[i].name,
                            .value = card::short_(scores_[i].score),
                            .mine = scores_[i].uid == profile_.uid,
                            .accent = accent()});
    };
    openSheet(HEADER + double(std::max<size_t>(1, shown)) * ROW, draw, {{.label = "Close"}});
}

// ---- another player

void Rizidi::meet(std::vector<std::string> uids) {
    std::erase_if(uids, [](const std::string& uid) { return store::kept(uid); }); // a nickname is for good
    if (!uids.empty())
        store::players(uids, here([this](const net::Error&, const std::vector<Profile>&) { relist(); }));
}

void Rizidi::showPlayer(const Person& person, const std::string& text, const std::string& message) {
    if (person.uid.empty() || person.uid == profile_.uid) return;
    std::vector<Choice> choices{{.label = "Message", .onTap = [=, this] { openChat(person); }, .primary = true},
                                {.label = "Add Friend", .onTap = [=, this] {
                                     store::sendRequest(person.uid, profile_, answered([=, this] {
                                                            toast("Friend request sent to " + person.shown() + ".");
                                                        }));
                                 }}};
    if (card::guestOf(db(), who(), person.uid))
        choices.push_back({.label = "Remove guest artist", .color = accent(), .onTap = [=, this] {
                               card::removeGuest(db(), who(), person.uid);
                               toast(person.shown() + " is no longer a guest artist.");
                           }});
    else
        choices.push_back({.label = "Invite to collab", .color = accent(), .onTap = [=, this] { invite(person); }});
    bool blocked = blocked_.contains(person.uid);
    choices.push_back({.label = blocked ? "Unblock" : "Block", .color = theme::color::bad, .onTap = [=, this] {
                           block(person, !blocked);
                       }});
    choices.push_back({.label = "Report", .color = theme::color::bad, .onTap = [=, this] {
                           store::report(person.uid, text, with_ ? "dm" : "lobby", answered([this] {
                                             toast("Thanks. The report was sent and will be reviewed.");
                                         }));
                       }});
    if (admin::amI())
        choices.push_back({.label = "Admin tools...", .color = theme::color::gold, .onTap = [=, this] {
                               moderate(person, with_ ? "" : message,
                                        text.empty() ? "" : "Message: " + engine::utf8::cutBytes(text, 90));
                           }});
    openSheet(
        206, [&](Group& panel) { introduce(panel, person); }, choices);
}

// In lines of their own where one is too short: none begins with a dot.
static std::string feats(const CareerCard& card, const engine::TextStyle& style, double width) {
    std::string lines, line;
    auto add = [&](bool there, const std::string& text) {
        if (!there) return;
        std::string longer = line.empty() ? text : line + "  ·  " + text;
        if (!line.empty() && engine::measure(longer, style).width > width) {
            lines += line + "\n";
            longer = text;
        }
        line = longer;
    };
    add(!card.best.empty(), i18n::format("Best: #", card.best + " (" + card::short_(card.bestStreams) + ")"));
    add(card.peak > 0, i18n::tr("Peak #" + std::to_string(card.peak)));
    add(card.countries.value_or(0) > 1, i18n::tr(std::to_string(card.countries.value_or(0)) + " countries"));
    add(card.awards > 0, "🏆 " + std::to_string(card.awards));
    add(card.trophies > 0, "🥇 " + std::to_string(card.trophies));
    add(card.worth.has_value(), "$" + card::short_(card.worth.value_or(0)));
    return lines + line;
}

// Who it is, filled in as the answers come.
void Rizidi::introduce(Group& panel, const Person& person) {
    constexpr double FACE = 72, MIDDLE = 60, BAND = 56;
    theme::ScreenRect screen = theme::screen();
    double left = screen.left + 24, width = screen.width - 48;
    Ref<Rect> band = kit::rect(panel, left, MIDDLE - BAND / 2, width, BAND, look::PANEL, 18);
    look::avatar(panel, screen.centerX, MIDDLE, FACE, {.name = person.shown(), .uid = person.uid});
    Ref<Label> name = look::words(panel, person.shown(), screen.centerX, 110,
                                  {.font = font::bold, .size = 18, .centred = true, .fit = width - 120});
    if (admin::is(person.uid)) look::adminBadge(panel, screen.centerX + name->width() / 2 + 34, 110);
    Ref<Label> status =
        look::words(panel, "", screen.centerX, 130, {.size = 13, .color = look::DIM, .centred = true});
    store::player(person.uid, here([=](const net::Error&, const std::optional<Profile>& player) {
                      if (!status || !player) return;
                      if (auto banner = look::banner(player->style.banner)) band->fill = *banner;
                      std::string line = player->nick();
                      if (!player->status.empty()) line += (line.empty() ? "" : "  ·  ") + player->status;
                      status->text = line;
                      look::fit(*status, width);
                  }));

    kit::rect(panel, left, 140, width, 62, engine::WHITE.withAlpha(0.05), 14);
    Ref<Label> first =
                   look::words(panel, "", screen.centerX, 155, {.font = font::medium, .size = 13, .centred = true}),
               second = look::words(
                   panel, "", screen.centerX, 165,
                   {.size = 12, .color = look::DIM, .width = width - 20, .align = Align::CENTER, .anchorX = 0.5});
    auto fill = [=](const std::string& above, const std::string& below) {
        first->text = above;
        first->y = below.empty() ? 171 : 155;
        second->text = below;
        look::fit(*first, width - 20, 8);
        engine::fitText(*second, {.height = 33, .smallest = 9, .step = 0.5, .ending = "…"});
    };
    store::card(person.uid, here([=](const net::Error&, const std::optional<CareerCard>& card) {
                    if (!first) return;
                    if (!card) return fill(i18n::tr("No career card yet."), "");
                    std::string line = i18n::tr(card::line(*card));
                    if (!card->label.empty())
                        line += " · " + (card->label == "Independent" ? i18n::tr(card->label) : card->label);
                    if (world::catalog::get(card->home)) line += " · " + world::catalog::name(card->home);
                    fill(line, feats(*card, {.font = font::regular, .size = 12}, width - 20));
                }));
}

void Rizidi::invite(const Person& person) {
    CareerCard mine = card::build(db(), who());
    card::invited(db(), who(), person.uid); // first: an answer may find its way where ours doesn't
    store::send(person.uid, person.name, "", profile_, answered([=, this] {
                    toast("Invite sent. When " + (person.name.empty() ? "they accept" : person.name + " accepts") +
                          ", you can feature each other.");
                }),
                {.invite = Message::Invite{.artist = mine.artist, .fans = mine.fans}});
}

void Rizidi::block(const Person& person, bool on) {
    store::block(person.uid, on, answered([=, this] {
                     if (on)
                         blocked_.insert(person.uid);
                     else
                         blocked_.erase(person.uid);
                     if (on && with_) {
                         with_.reset();
                         openTab("chats");
                     } else {
                         render();
                     }
                     toast(on ? person.shown() + " is blocked. You won't see their messages." : "Unblocked.");
                 }));
}

} // namespace game::online
