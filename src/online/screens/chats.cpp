// The Chats tab: who the player talks with, newest first.
#include "online/chats.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/config.h"
#include "online/screens/rizidi.h"
#include "online/store.h"
#include "online/times.h"
#include "ui/appkit.h"
#include "ui/gestures.h"
#include "ui/icons.h"
#include "ui/page.h"

namespace game::online {

using namespace game::ui;
namespace font = theme::font;

void Rizidi::drawChats() {
    list(frame(layer_, "Chats"), [this](Group& content, double width) { return drawChatList(content, width); });
    poll(config::POLL_LIST, [this] {
        store::inbox(here([this](const net::Error& error, const std::vector<InboxEntry>& inbox) {
            if (tab_ != "chats" || with_ || !net::user) return;
            if (!error.empty()) return void(failed(error));
            tookInbox(inbox);
            relist();
            std::vector<std::string> uids;
            for (const InboxEntry& entry : inbox) uids.push_back(entry.other);
            meet(uids);
        }));
    });
}

void Rizidi::tookInbox(const std::vector<InboxEntry>& inbox) {
    int before = unread();
    inbox_ = inbox;
    chats::tellPhone(unread());
    if (unread() != before && badge_) drawBadge();
}

int Rizidi::unread() const { return inbox_ ? chats::unread(*inbox_, chatPrefs_, blocked_) : 0; }

// What carries no words is named by the game.
static std::string shown(const std::string& last) {
    for (const char* named : {"📷 Photo", "🤝 Invite to collab"})
        if (last == named) return last.substr(0, 5) + i18n::tr(last.substr(5));
    return last;
}

double Rizidi::drawChatList(Group& content, double width) {
    constexpr double ROW = 74, FACE = 50, LEFT = 62;
    std::vector<InboxEntry> rows =
        inbox_ ? chats::listed(*inbox_, chatPrefs_, blocked_) : std::vector<InboxEntry>();
    if (rows.empty()) {
        if (!inbox_) return drawQuiet(content, width, "Loading...", "");
        return drawQuiet(content, width, "No messages yet", "Say hi in the Lobby, or add a friend by their code.");
    }
    double y = 0;
    for (const InboxEntry& entry : rows) {
        bool muted = chatPrefs_.muted.contains(entry.other), fresh = entry.unread > 0;
        std::string name = entry.name.empty() ? "Player" : entry.name;
        double middle = y + ROW / 2, right = width;
        Ref<Group> row = content.add<Group>();
        Ref<Rect> ground =
            kit::rect(row, -page::MARGIN, y, width + 2 * page::MARGIN, ROW, engine::WHITE.withAlpha(0));
        ground->takesWhenHidden = true;
        look::avatar(row, FACE / 2, middle, FACE, {.name = name, .uid = entry.other});
        Ref<Label> time = kit::label(row, times::chat(entry.ts), right, middle - 12,
                                     {.font = font::medium,
                                      .size = 12,
                                      .color = fresh && !muted ? accent() : look::DIM,
                                      .anchorX = 1,
                                      .anchorY = 0.5});
        right -= time->width() + 8;
        if (chatPrefs_.pinned.contains(entry.other)) {
            icons::draw(row, "pin", right - 6, middle - 12, 13, look::DIM);
            right -= 20;
        }
        std::string nick = store::nick(entry.other);
        double apart = nick.empty() ? 12 : 19; // the nickname stands between name and message
        look::words(row, nick, LEFT, middle + 1, {.size = 11, .color = look::DIM, .anchorY = 0.5});
        Ref<Label> label =
            look::words(row, name, LEFT, middle - apart,
                        {.font = font::semi, .size = 16.5, .anchorY = 0.5, .fit = right - LEFT - (muted ? 22 : 0)});
        if (muted) icons::draw(row, "sound-off", LEFT + label->width() + 13, middle - apart, 14, look::DIM);
        look::words(row, shown(entry.last), LEFT, middle + apart,
                    {.font = fresh ? font::medium : font::regular,
                     .size = 14,
                     .color = fresh ? engine::WHITE.withAlpha(0.92) : look::DIM,
                     .anchorY = 0.5,
                     .fit = width - LEFT - (fresh ? 36 : 0)});
        if (fresh)
            appkit::badge(row, width - 10, middle + 12, entry.unread, muted ? theme::color::gray : accent(), 9);
        gestures::onHold(
            ground, [this, entry] { chatSheet(entry); },
            [this, person = Person{entry.other, entry.name}] { openChat(person); });
        y += ROW;
        if (&entry != &rows.back()) kit::rect(content, LEFT, y, width - LEFT, 0.5, theme::color::separator);
    }
    return y;
}

void Rizidi::chatSheet(const InboxEntry& entry) {
    bool pinned = chatPrefs_.pinned.contains(entry.other), muted = chatPrefs_.muted.contains(entry.other);
    auto turn = [](std::set<std::string>& set, const std::string& uid) {
        if (!set.erase(uid)) set.insert(uid);
    };
    offer(entry.name.empty() ? "Player" : entry.name, "",
          {{.label = pinned ? "Unpin" : "Pin to the top",
            .onTap =
                [=, this, uid = entry.other] {
                    turn(chatPrefs_.pinned, uid);
                    chats::save(chatPrefs_);
                    relist();
                }},
           {.label = muted ? "Unmute" : "Mute",
            .onTap =
                [=, this, uid = entry.other] {
                    turn(chatPrefs_.muted, uid);
                    chats::save(chatPrefs_);
                    chats::tellPhone(unread());
                    render();
                }},
           {.label = "Hide chat", .color = theme::color::bad, .onTap = [this, entry] {
                chatPrefs_.hidden[entry.other] = entry.ts;
                chats::save(chatPrefs_);
                toast("Hidden. It comes back with their next message.");
                relist();
            }}});
}

} // namespace game::online
