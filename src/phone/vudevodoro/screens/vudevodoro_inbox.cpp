// INBOX: what artists and labels write to the player on the upload platform, and who noticed the player there.
#include "business/contracts/catalog.h"
#include "core/i18n/i18n.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "phone/vudevodoro/bridge.h"
#include "phone/vudevodoro/screen.h"
#include "phone/vudevodoro/social.h"
#include "ui/page.h"
#include "ui/phone_apps/glyphs.h"

namespace game::vudevodoro {

namespace {

using namespace ui;
using look::skin;

std::string sender(const reads::Message& message) {
    if (message.kind != "scout") return message.artistName.empty() ? "?" : message.artistName;
    int64_t label = -message.artist;
    if (label < 1 || label > int64_t(contracts::catalog::LABELS.size())) return "A label";
    return contracts::catalog::label(int(label)).name;
}

// From the first quotation mark to the last: a title may have some of its own.
std::string quoted(const reads::Message& message) {
    size_t first = message.text.find('"'), last = message.text.rfind('"');
    return first < last && last != std::string::npos ? message.text.substr(first + 1, last - first - 1)
                                                     : message.trackTitle;
}

std::string body(const reads::Message& message) {
    if (message.kind == "scout") return bridge::scoutText(sender(message));
    if (message.kind == "collab" || message.kind == "remix" || message.kind == "thanks")
        return social::messageText(message.kind, quoted(message));
    return message.text;
}

struct Words {
    std::string line, accept;
};
Words words(const std::string& kind) {
    if (kind == "collab") return {"Wants to collab", i18n::fill("Accept · # energy", {social::COLLAB_ENERGY})};
    if (kind == "remix") return {"Asks to remix your track", "Allow"};
    if (kind == "thanks") return {"Says thanks", ""};
    if (kind == "scout") return {"Label scout", "Hear the offer"};
    return {kind, "Allow"};
}

std::string told(const reads::Event& event) {
    std::string actor = "@" + (event.actorHandle.empty() ? "?" : event.actorHandle);
    if (event.kind == "stage") return i18n::fill("You reached # on VudevOdoro", {i18n::tr(event.text)});
    if (event.kind == "repost")
        return i18n::fill("# reposted \"#\"", {actor, event.trackTitle.empty() ? "your track" : event.trackTitle});
    return i18n::fill(event.text == "thanks" ? "# followed you back, with thanks" : "# followed you back", {actor});
}

class VudevodoroInbox : public Screen {
    int now = 0;

    void create(const Params&) override {
        now = reads::now(db(), who());
        page("Inbox", [this](Group& content, double width) {
            double y = section(content, 0, width, "Messages");
            auto messages = reads::messages(db(), who());
            for (const reads::Message& message : messages) y = card(content, y, width, message);
            if (messages.empty())
                y = skin().empty(content, y, width, "chats",
                                 "No messages yet. Put tracks up: the scene writes to artists it hears.");
            y = section(content, y + 10, width, "Activity");
            auto activity = reads::activity(db(), who());
            for (const reads::Event& event : activity) y = row(content, y, width, event);
            if (activity.empty()) kit::label(content, "Nothing yet.", 0, y, {.size = 14, .color = look::MUTED});
            return y + 30;
        });
    }

    double card(Group& content, double y, double width, const reads::Message& message) {
        constexpr double INSET = 14, FACE = 40, LEFT = INSET + FACE + 12;
        bool made = message.kind == "collab" && message.state == "accepted" && message.track > 0;
        double height = message.open() || made ? 156 : 114;
        Ref<Rect> ground = kit::rect(content, 0, y, width, height, skin().PANEL, 16);
        if (message.open()) ground->stroke = engine::Stroke{.paint = look::ACCENT.withAlpha(0.5), .width = 1};
        std::string name = sender(message);
        skin().avatar(content, INSET + FACE / 2, y + 12 + FACE / 2, FACE, name, std::abs(message.artist));
        auto [line, accept] = words(message.kind);

        double right = width - INSET;
        auto state = [&](const char* text, Color color) {
            right -=
                kit::label(
                    content, text, right, y + 14,
                    {.font = theme::font::semi, .size = 12, .color = color, .align = Align::RIGHT, .anchorX = 1})
                    ->width() +
                8;
        };
        if (message.state == "accepted") state("Accepted", theme::color::good);
        if (message.state == "declined") state("Declined", look::MUTED);
        if (message.state == "expired") state("Expired", look::MUTED);
        engine::fitText(kit::label(content, message.artist > 0 ? i18n::named(name) : name, LEFT, y + 12,
                                   {.font = theme::font::semi, .size = 15}),
                        {.width = right - LEFT, .smallest = 10, .step = 0.5, .ending = "…"});
        kit::shrink(kit::label(content, i18n::tr(line) + " · " + look::ago(message.abs, 12, now), LEFT, y + 33,
                               {.size = 12, .color = look::MUTED}),
                    width - INSET - LEFT, 8, 0.5);
        if (message.artist > 0)
            kit::tapArea(content, 0, y, width - 100, 50, [this, id = message.artist] { openArtist(id); });

        Ref<Label> text = kit::label(content, "\"" + i18n::tr(body(message)) + "\"", INSET, y + 60,
                                     {.size = 13, .width = width - 2 * INSET});
        engine::fitText(text, {.height = 44, .smallest = 9, .step = 0.5, .ending = "…"});

        if (message.open()) {
            auto reply = [this, id = message.id](bool yes) {
                return [this, id, yes] { answer(social::answer(db(), who(), id, yes)); };
            };
            double x = look::button(content,
                                    {.label = accept, .left = INSET, .top = y + height - 44, .onTap = reply(true)});
            look::button(content, {.label = "Decline",
                                   .left = x + 8,
                                   .top = y + height - 44,
                                   .outline = true,
                                   .onTap = reply(false)});
        } else if (made) {
            look::button(content, {.label = "Open the track",
                                   .left = INSET,
                                   .top = y + height - 44,
                                   .outline = true,
                                   .onTap = [this, id = message.track] { openTrack(id); }});
        }
        return y + height + 12;
    }

    double row(Group& content, double y, double width, const reads::Event& event) {
        people::Entry entry{.avatar = look::face(event.actorName, event.actor),
                            .head = told(event),
                            .foot = look::ago(event.abs, event.hour, now)};
        if (event.kind == "stage") {
            entry.avatar.ground = skin().PANEL;
            entry.avatar.draw = [](Group& parent, double x, double y, double) {
                Ref<Group> logo = parent.add<Group>();
                logo->x = x;
                logo->y = y;
                phone_apps::glyphs::cloud(logo, 26);
            };
        } else {
            entry.onTap = [this, id = event.actor] { openArtist(id); };
        }
        constexpr double PAD = 10; // of an entry: its face stands below the title
        Ref<Group> row = content.add<Group>();
        row->x = -PAD;
        y = people::entry(row, y, width + PAD, entry);
        hairline(content, 46, y, width);
        return y;
    }
};

const scenes::Entry<VudevodoroInbox> inbox("vudevodoro_inbox");

} // namespace
} // namespace game::vudevodoro
