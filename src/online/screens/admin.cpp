// What admins see: the tools for one player, and the panel with reports, sanctions and the announcement.
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/screens/rizidi.h"
#include "online/store.h"
#include "online/times.h"
#include "ui/page.h"

namespace game::online {

using namespace game::ui;
using engine::utf8::cutBytes;
namespace font = theme::font;

namespace {

struct Sentence {
    const char* label;
    std::optional<int> minutes; // none: for good
};
constexpr int HOUR = 60, DAY = 1440;
const std::vector<Sentence> MUTES{{"Mute 1 hour", HOUR}, {"Mute 24 hours", DAY}, {"Mute 7 days", 7 * DAY}},
    BANS{{"Ban 1 day", DAY}, {"Ban 7 days", 7 * DAY}, {"Ban permanently", std::nullopt}};

std::string lasting(std::optional<int> minutes, bool mute) {
    if (!minutes) return "permanently";
    bool hours = *minutes < DAY || (mute && *minutes == DAY);
    int count = *minutes / (hours ? HOUR : DAY);
    return "for " + std::to_string(count) + (hours ? " hour" : " day") + (count > 1 ? "s" : "");
}

std::string standing(const std::optional<admin::Sanction>& ban, const std::optional<admin::Sanction>& mute) {
    if (ban) return "Banned " + admin::untilText(*ban);
    if (mute) return "Muted " + admin::untilText(*mute);
    return "No ban or mute";
}

double note(Group& content, double y, double width, const std::string& text) {
    constexpr double INSET = 16;
    return y +
           kit::label(content, text, INSET, y, {.size = 14, .color = look::DIM, .width = width - 2 * INSET})
               ->height() +
           16;
}

std::string shown(const Profile& profile) { return profile.shown().empty() ? "Player" : profile.shown(); }

} // namespace

// ---- one player

net::Done Rizidi::moderated(const std::string& said) {
    return answered([this, said] {
        reloadPanel();
        toast(said);
    });
}

void Rizidi::moderate(const Person& person, const std::string& message, const std::string& reason) {
    if (!admin::amI()) return;
    const std::string name = person.shown();
    std::vector<Choice> choices;
    if (!message.empty())
        choices.push_back({.label = "Delete this message", .color = theme::color::bad, .onTap = [=, this] {
                               admin::deleteMessage(message, room_.id, answered([this] {
                                                        toast("Message deleted.");
                                                        refreshLobby();
                                                    }));
                           }});
    choices.push_back({.label = "Mute...", .onTap = [=, this] { sentence(person, true, reason); }});
    choices.push_back(
        {.label = "Ban...", .color = theme::color::bad, .onTap = [=, this] { sentence(person, false, reason); }});
    choices.push_back({.label = "Remove picture", .onTap = [=, this] {
                           admin::removePicture(person.uid, moderated(name + "'s picture was removed."));
                       }});
    choices.push_back({.label = "Clear status", .onTap = [=, this] {
                           admin::clearStatus(person.uid, moderated(name + "'s status was cleared."));
                       }});
    bool admin = admin::is(person.uid);
    choices.push_back({.label = admin ? "Remove admin" : "Make admin",
                       .color = admin ? engine::WHITE : accent(),
                       .onTap = [=, this] {
                           admin::setAdmin(
                               person.uid, !admin,
                               moderated(name + (admin ? " is no longer an admin." : " is an admin now.")));
                       }});
    auto draw = [&](Group& panel) {
        theme::ScreenRect screen = theme::screen();
        kit::label(panel, "Moderate", screen.centerX, 28, {.size = 13, .color = look::DIM, .centred = true});
        look::words(panel, name, screen.centerX, 50,
                    {.font = font::bold, .size = 21, .centred = true, .fit = screen.width - 48});
        Ref<Label> line = kit::label(panel, "", screen.centerX, 76, {.size = 13, .centred = true});
        admin::status(person.uid, here([=](const net::Error&, const std::optional<admin::Sanction>& ban,
                                           const std::optional<admin::Sanction>& mute) {
                          if (!line) return;
                          line->text = i18n::tr(standing(ban, mute));
                          line->fill = ban || mute ? theme::color::bad : look::DIM;
                      }));
    };
    openSheet(96, draw, choices);
}

void Rizidi::sentence(const Person& person, bool mute, const std::string& reason) {
    std::vector<Choice> choices;
    const std::string name = person.shown();
    for (const Sentence& each : mute ? MUTES : BANS)
        choices.push_back(
            {.label = each.label, .color = theme::color::bad, .onTap = [=, this, minutes = each.minutes] {
                 (mute ? admin::mute : admin::ban)(
                     person.uid, name, minutes, reason,
                     moderated(name + (mute ? " is muted " : " is banned ") + lasting(minutes, mute) + "."));
             }});
    choices.push_back({.label = mute ? "Unmute" : "Unban", .color = accent(), .onTap = [=, this] {
                           (mute ? admin::unmute : admin::unban)(
                               person.uid,
                               moderated(name + (mute ? " can write again." : " is no longer banned.")));
                       }});
    offer((mute ? "Mute " : "Ban ") + name, "", choices);
}

// ---- the panel

void Rizidi::drawAdmin() {
    constexpr double BUTTON = 76;
    theme::ScreenRect screen = theme::screen();
    double y = frame(layer_, "Admin", [this] {
        sub_.clear();
        render();
    });
    double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN, half = (width - 8) / 2;
    if (!admin::amI())
        return list(y, [](Group& content, double width) {
            return note(content, 12, width, "Only admins can open this page.");
        });
    auto mode = [&](double x, const char* label, bool announcing) {
        look::button(layer_, x, y, half,
                     {.label = label,
                      .accent = accent(),
                      .plain = panel_.announcing != announcing,
                      .height = 38,
                      .onTap = [=, this] {
                          panel_.announcing = announcing;
                          render();
                      }});
    };
    mode(left, "Find player", false);
    mode(left + half + 8, "Announcement", true);
    y += 46;
    bool announcing = panel_.announcing;
    Ref<engine::TextField> field =
        look::field(layer_, left, y, width - BUTTON - 8,
                    {.placeholder = announcing ? "A message for everyone in the Lobby" : "Nickname or friend code",
                     .text = announcing ? panel_.draft : panel_.query});
    field->onChanged = [=, this](const std::string& text) { (announcing ? panel_.draft : panel_.query) = text; };
    auto go = [=, this] {
        std::string text = field->text();
        field->blur();
        announcing ? announce(text) : find(text);
    };
    field->onSubmitted = go;
    look::button(layer_, left + width - BUTTON, y, BUTTON,
                 {.label = announcing ? "Post" : "Find", .accent = accent(), .onTap = go});
    list(y + look::FIELD + 10, [this](Group& content, double width) {
        double y = drawCounts(content, 0, width);
        y = drawFound(content, y, width);
        y = drawAnnouncement(content, y, width);
        y = drawReports(content, y, width);
        y = drawSanctions(content, y, width, false);
        y = drawSanctions(content, y, width, true);
        y = page::sectionHeader(content, y, "LOBBY");
        y = look::button(content, 0, y, width,
                         {.label = "Clear the whole Lobby",
                          .accent = theme::color::bad,
                          .onTap = [this] { clearLobby(); }}) +
            14;
        return note(content, y, width,
                    "Tip: tap a name in the Lobby or a chat for the same tools on that player and that message.");
    });
    loadPanel();
}

void Rizidi::loadPanel() {
    if (panel_.loaded) return;
    panel_.loaded = true;
    readFound();
    auto waiting = std::make_shared<int>(5);
    auto got = [=, this] {
        if (--*waiting == 0 && sub_ == "admin") relist();
    };
    admin::overview(here([=, this](const admin::Counts& counts) {
        panel_.numbers = counts;
        got();
    }));
    admin::reports(here([=, this](const net::Error& error, const std::vector<admin::Report>& reports) {
        panel_.reports = reports;
        got();
        if (!error.empty()) failed(error);
    }));
    for (bool mutes : {false, true})
        admin::sanctions(mutes ? "mutes" : "bans",
                         here([=, this](const net::Error&, const std::vector<admin::Sanction>& sanctions) {
                             (mutes ? panel_.mutes : panel_.bans) = sanctions;
                             got();
                         }));
    admin::announcement(here([=, this](const net::Error&, const std::string& text) {
        panel_.announcement = room_.announcement = text; // the Lobby asks now and then only
        got();
    }));
}

void Rizidi::reloadPanel() {
    panel_.loaded = false;
    if (tab_ == "profile" && sub_ == "admin") render();
}

void Rizidi::find(const std::string& text) {
    panel_.query = text;
    admin::find(text, here([this](const net::Error& error, const std::optional<Profile>& player) {
                    if (sub_ != "admin") return;
                    if (!error.empty() || !player) return void(failed(error));
                    panel_.found = player;
                    readFound();
                }));
}

void Rizidi::readFound() {
    if (!panel_.found) return;
    store::player(panel_.found->uid, here([this](const net::Error&, const std::optional<Profile>& player) {
                      if (!player || !panel_.found || panel_.found->uid != player->uid) return;
                      panel_.found = player;
                      if (sub_ == "admin") relist();
                  }));
    admin::status(panel_.found->uid,
                  here([this, uid = panel_.found->uid](const net::Error&, const std::optional<admin::Sanction>& ban,
                                                       const std::optional<admin::Sanction>& mute) {
                      if (!panel_.found || panel_.found->uid != uid) return;
                      panel_.ban = ban;
                      panel_.mute = mute;
                      if (sub_ == "admin") relist();
                  }));
}

void Rizidi::announce(const std::string& text) {
    bool none = engine::utf8::trim(text).empty();
    admin::announce(text, answered([=, this] {
                        if (panel_.draft == text) panel_.draft.clear();
                        reloadPanel();
                        toast(none ? "Announcement removed." : "Announcement posted.");
                    }));
}

void Rizidi::clearLobby() {
    kit::dialog(view(), {.title = "Clear the Lobby?",
                         .text = "Every message in the Lobby is deleted for everyone. This cannot be undone.",
                         .answers = {{"Clear", kit::ButtonStyle::DESTRUCTIVE,
                                      [this] {
                                          admin::clearLobby(answered([this] {
                                              reloadPanel();
                                              toast("The Lobby is empty.");
                                          }));
                                      }},
                                     {"Cancel"}}});
}

double Rizidi::drawCounts(Group& content, double y, double width) {
    constexpr double HEIGHT = 62;
    kit::rect(content, 0, y, width, HEIGHT, look::PANEL, 18);
    const std::optional<admin::Counts>& numbers = panel_.numbers;
    double x = width / 8;
    for (auto [label, count] :
         {std::pair("Players", &admin::Counts::players), std::pair("Reports", &admin::Counts::reports),
          std::pair("Banned", &admin::Counts::bans), std::pair("Admins", &admin::Counts::admins)}) {
        kit::label(content, numbers ? std::to_string((*numbers).*count) : "-", x, y + 24,
                   {.font = font::black, .size = 20, .centred = true, .fit = width / 4 - 8});
        kit::label(content, label, x, y + 46,
                   {.size = 12, .color = look::DIM, .centred = true, .fit = width / 4 - 8});
        x += width / 4;
    }
    return look::button(content, 0, y + HEIGHT + 8, width,
                        {.label = "Refresh", .plain = true, .height = 36, .onTap = [this] { reloadPanel(); }}) +
           16;
}

double Rizidi::drawFound(Group& content, double y, double width) {
    constexpr double BUTTON = 92, LEFT = 72;
    if (!panel_.found) return y;
    const Profile& player = *panel_.found;
    y = page::sectionHeader(content, y, "PLAYER");
    double height = player.status.empty() ? 84 : 106;
    kit::rect(content, 0, y, width, height, look::PANEL, 18);
    look::avatar(content, 38, y + 42, 48, {shown(player), player.color, player.uid, player.avatarV});
    bool admin = admin::is(player.uid);
    Ref<Label> name = look::words(
        content, shown(player), LEFT, y + 24,
        {.font = font::semi, .size = 16, .anchorY = 0.5, .fit = width - LEFT - BUTTON - (admin ? 76 : 20)});
    if (admin) look::adminBadge(content, LEFT + name->width() + 30, y + 24);
    auto line = [&](double at, const std::string& text, Color color) {
        look::words(content, text, LEFT, y + at,
                    {.size = 13, .color = color, .anchorY = 0.5, .fit = width - LEFT - 12});
    };
    std::string code = player.code.empty() ? "-" : player.code;
    line(48, "@" + (player.name.empty() ? "?" : player.name) + " - " + i18n::format("code #", code), look::DIM);
    bool punished = panel_.ban || panel_.mute;
    line(66, i18n::tr(standing(panel_.ban, panel_.mute)), punished ? theme::color::bad : look::DIM);
    if (!player.status.empty()) line(88, "“" + player.status + "”", engine::WHITE);
    look::button(content, width - BUTTON - 10, y + 8, BUTTON,
                 {.label = "Moderate", .accent = accent(), .height = 32, .onTap = [this, player] {
                      moderate({player.uid, shown(player)}, "", "");
                  }});
    return y + height + 16;
}

double Rizidi::drawAnnouncement(Group& content, double y, double width) {
    y = page::sectionHeader(content, y, "ANNOUNCEMENT");
    if (panel_.announcement.empty())
        return note(content, y, width, "None. Choose Announcement above to post one in the Lobby.");
    Ref<Label> text = look::words(content, panel_.announcement, 16, y, {.size = 15, .width = width - 32});
    return look::button(content, 0, y + text->height() + 8, width,
                        {.label = "Remove", .plain = true, .height = 36, .onTap = [this] { announce(""); }}) +
           16;
}

double Rizidi::drawReports(Group& content, double y, double width) {
    constexpr size_t MOST = 30;
    size_t count = panel_.reports ? panel_.reports->size() : 0;
    y = page::sectionHeader(content, y, "REPORTS (" + std::to_string(count) + ")");
    if (count == 0) return note(content, y, width, panel_.reports ? "No reports. All quiet." : "Loading...");
    for (size_t i = 0; i < std::min(count, MOST); i++) y = drawReport(content, y, width, (*panel_.reports)[i]);
    return y + 6;
}

double Rizidi::drawReport(Group& content, double y, double width, const admin::Report& report) {
    constexpr double INSET = 14, BUTTON = 36;
    double room = width - 2 * INSET, half = (room - 8) / 2;
    Ref<Rect> ground = kit::rect(content, 0, y, width, 0, look::PANEL, 18);
    // The names come later.
    auto person = std::make_shared<Person>(Person{report.about, ""});
    auto line = [&](double at, const char* face, Color color, const std::string& uid, auto text) {
        Ref<Label> label = look::words(content, text("..."), INSET, y + at,
                                       {.font = face, .size = 14, .color = color, .fit = room});
        store::player(uid, here([=](const net::Error&, const std::optional<Profile>& player) {
                          std::string name = player ? shown(*player) : "Player";
                          if (uid == person->uid) person->name = name;
                          if (!label) return;
                          label->text = text(name);
                          look::fit(*label, room);
                      }));
    };
    line(12, font::semi, engine::WHITE, report.about,
         [](const std::string& name) { return i18n::format("Reported: #", name); });
    std::string when = " - " + times::chat(report.ts),
                by = report.where == "dm" ? "by # in the chats" : "by # in the Lobby";
    line(32, font::regular, look::DIM, report.by,
         [=](const std::string& name) { return i18n::format(by, name) + when; });
    y += 54;
    std::string quoted = report.text.empty() ? i18n::tr("(no message)") : "“" + report.text + "”";
    kit::LabelOptions options{.size = 14, .width = room};
    Ref<Label> text = look::words(content, quoted, INSET, y, options);
    if (text->height() > 2 * 14 * 1.4) text->text = "“" + cutBytes(report.text, 70) + "...”";
    y += text->height() + 10;
    look::button(
        content, INSET, y, half,
        {.label = "Moderate", .accent = accent(), .height = BUTTON, .onTap = [=, this, said = report.text] {
             moderate(*person, "", "Report: " + cutBytes(said, 90));
         }});
    look::button(content, INSET + half + 8, y, half,
                 {.label = "Dismiss", .plain = true, .height = BUTTON, .onTap = [=, this, id = report.id] {
                      admin::dismiss(id, answered([=, this] {
                                         if (panel_.reports)
                                             std::erase_if(*panel_.reports, [&](const admin::Report& each) {
                                                 return each.id == id;
                                             });
                                         relist();
                                     }));
                  }});
    y += BUTTON + INSET;
    ground->setSize(width, y - ground->y);
    return y + 10;
}

double Rizidi::drawSanctions(Group& content, double y, double width, bool mutes) {
    constexpr double ROW = 52, BUTTON = 84;
    const std::vector<admin::Sanction>& all = mutes ? panel_.mutes : panel_.bans;
    y = page::sectionHeader(content, y, (mutes ? "MUTED (" : "BANNED (") + std::to_string(all.size()) + ")");
    if (all.empty()) return note(content, y, width, "Nobody.");
    for (const admin::Sanction& sanction : all) {
        double room = width - BUTTON - 26;
        look::words(content, sanction.name.empty() ? "Player" : sanction.name, 16, y + 14,
                    {.font = font::semi, .size = 15, .anchorY = 0.5, .fit = room});
        std::string until = i18n::tr(admin::untilText(sanction));
        look::words(content, sanction.reason.empty() ? until : until + " - " + sanction.reason, 16, y + 34,
                    {.size = 13, .color = look::DIM, .anchorY = 0.5, .fit = room});
        look::button(content, width - BUTTON, y + 6, BUTTON,
                     {.label = mutes ? "Unmute" : "Unban",
                      .plain = true,
                      .height = 36,
                      .onTap = [=, this, uid = sanction.uid] {
                          (mutes ? admin::unmute : admin::unban)(uid, answered([this] {
                                                                     reloadPanel();
                                                                     toast("Done.");
                                                                 }));
                      }});
        y += ROW;
    }
    return y + 12;
}

} // namespace game::online
