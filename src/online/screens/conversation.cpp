// A conversation of two players: their messages, what is being written, and how they answer.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/bubbles.h"
#include "online/card.h"
#include "online/chats.h"
#include "online/config.h"
#include "online/rizidi_rules.h"
#include "online/screens/rizidi.h"
#include "online/store.h"
#include "online/times.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/sheet.h"

#include <algorithm>
#include <cmath>

namespace game::online {

using namespace game::ui;
namespace font = theme::font;

// Draws the open conversation and keeps it up to date, in methods of Rizidi that share `with_`,
// the partner, and `chat_`, what is known of the talk with them. openChat sets both and renders;
// drawConversation builds header, list and composer, then polls refreshConversation, whose answers
// change `chat_` and redraw the list. A message on its way waits in `chat_.sending` until a fresh
// read has come or the sending has failed. Answers come later, when the player may be elsewhere,
// so those of a refresh compare the uid they were asked for before they touch the screen.
static constexpr double TYPING = 6000; // milliseconds that a mark of it counts
static constexpr double LONG = 15000;  // milliseconds between two looks at all photos of a conversation

static std::string named(const std::string& name, const char* otherwise) { return name.empty() ? otherwise : name; }
// An empty text counts as blank too, since the search finds nothing in it.
static bool blank(const std::string& text) { return text.find_first_not_of(" \t\r\n\v\f") == std::string::npos; }

// `chat_` is replaced only for another partner, so coming back to the same one shows the messages
// already read instead of "Loading...". A reply begun earlier is dropped. The cleared signature
// makes the next refresh take a list that holds messages as new, and so mark it read again, even
// if nothing in it has changed.
void Rizidi::openChat(const Person& with) {
    stopPolling();
    if (chat_.uid != with.uid) chat_ = {.uid = with.uid};
    chat_.reply.reset();
    chat_.signature.clear();
    sub_.clear();
    tab_ = "chats";
    with_ = with;
    render();
}

// The header's lower edge is where the list begins. Polling starts last and doesn't force a
// redraw: a read that brings nothing new leaves the list as it is.
void Rizidi::drawConversation() {
    double top = drawPartner();
    list(
        top, [this](Group& content, double width) { return drawMessages(content, width); },
        [this] {
            // The composer gives its upper edge; a reply bar stands on that and gives its own, so
            // the list ends above whichever is higher. onTyping holds the uid by value, as `with_`
            // may have changed by the time it is called.
            double bar =
                composer(barsEnd() + 8, {.placeholder = "Message",
                                         .onSend = [this](const std::string& text) { sendMessage(text, {}); },
                                         .onAttach = [this] { attachSheet(); },
                                         .onTyping = [uid = with_->uid] { store::typing(uid); }});
            return chat_.reply ? drawReplyBar(bar) : bar;
        },
        true);
    poll(config::POLL_OPEN, [this] { refreshConversation(false); });
}

// The header; its lower edge.
double Rizidi::drawPartner() {
    constexpr double BAR = 60, FACE = 36, LEFT = 56, MENU = 44;
    theme::ScreenRect screen = theme::screen();
    double middle = screen.top + 28, left = screen.left + LEFT;
    std::string name = named(with_->name, "Player");
    kit::backButton(layer_, [this] { openTab("chats"); });
    look::avatar(layer_, left + FACE / 2, middle, FACE, {.name = name, .uid = with_->uid});
    // What is left for the name between the face and the menu: on a width of 390 it is 390 - 56 -
    // 36 - 10 - 44 = 244.
    double room = screen.width - LEFT - FACE - 10 - MENU;
    look::words(layer_, name, left + FACE + 10, middle - 8,
                {.font = font::bold, .size = 17, .anchorY = 0.5, .fit = room});
    // Starts empty and is kept in `chat_`, so that showPresence can fill it now and again later
    // without drawing the header anew.
    chat_.line = kit::label(layer_, "", left + FACE + 10, middle + 11, {.size = 12, .anchorY = 0.5});
    showPresence();
    icons::draw(layer_, "more", screen.right - 28, middle, 22);
    kit::tapArea(layer_, screen.right - MENU - 6, screen.top + 6, MENU, MENU, [this] {
        showPlayer(*with_, chat_.latest);
    })->name = "menu";
    // Face and name open the same sheet as the menu. This area ends 54 before the right edge and
    // the menu's begins 50 before it, so the two don't overlap.
    kit::tapArea(layer_, left, screen.top + 4, room + FACE, BAR - 12, [this] { showPlayer(*with_, chat_.latest); });
    return reconnecting(screen.top + BAR);
}

// Called while the header is drawn, and again when refreshConversation learns when the partner was
// last seen. Without a header there is no label to fill.
void Rizidi::showPresence() {
    if (!chat_.line) return;
    std::string text = times::presence(chat_.present);
    chat_.line->text = i18n::tr(text);
    chat_.line->fill = times::active(chat_.present) ? look::ACTIVE : look::DIM;
}

// Needs `chat_.reply` to be set, which drawConversation checks. The bar takes 40 above `bottom`,
// the last 4 of them free as a gap, and its top goes back as the new end of the list.
double Rizidi::drawReplyBar(double bottom) {
    constexpr double HEIGHT = 40;
    theme::ScreenRect screen = theme::screen();
    double left = screen.left + 12, width = screen.width - 24, top = bottom - HEIGHT;
    kit::rect(layer_, left, top, width, HEIGHT - 4, look::PANEL, 12);
    kit::rect(layer_, left + 10, top + 8, 3, HEIGHT - 20, accent(), 1.5);
    Ref<Label> to = kit::label(layer_, "Replying to: ", left + 20, top + (HEIGHT - 4) / 2,
                               {.font = font::medium, .size = 13, .color = accent(), .anchorY = 0.5});
    // The 66 are the 22 before the quote and the 44 of the closing area, so the quote stops where
    // that area begins: with a width of 366 and a label of 80 it starts at 102 and has 220, up to
    // 322 = 366 - 44.
    look::words(layer_, chat_.reply->text, left + 22 + to->width(), top + (HEIGHT - 4) / 2,
                {.size = 13, .anchorY = 0.5, .fit = width - to->width() - 66});
    icons::draw(layer_, "close", left + width - 20, top + (HEIGHT - 4) / 2, 14, look::DIM);
    kit::tapArea(layer_, left + width - 44, top - 4, 44, 44, [this] {
        chat_.reply.reset();
        render();
    })->name = "no reply";
    return top;
}

// Returns the height used. No value in `chat_.messages` means that nothing has been read yet,
// while an empty list means that there are no messages. One being sent is shown even before the
// first read.
double Rizidi::drawMessages(Group& content, double width) {
    if (!chat_.messages && chat_.sending.empty()) return drawQuiet(content, width, "Loading...", "");
    std::vector<Message> messages = chat_.messages.value_or(std::vector<Message>());
    // This is a copy, since the texts of replies are changed below and `chat_` keeps them as they
    // were read. Messages on their way go behind all those read.
    messages.insert(messages.end(), chat_.sending.begin(), chat_.sending.end());
    double y = 0;
    if (messages.empty()) {
        y = drawQuiet(content, width, i18n::format("Say hi to #.", named(with_->name, "them")), "");
    } else {
        takeAnswers(messages);
        for (Message& message : messages) { // nobody puts words into another's mouth
            if (!message.reply) continue;
            // The quote is made anew from the message that was answered, whatever text the reply
            // itself carried. If that message isn't in the list, the reply's own text stays.
            auto answered = std::ranges::find(messages, message.reply->id, &Message::id);
            if (answered == messages.end()) continue;
            message.reply->text = bubbles::quote(*answered);
            // Without text and card the quote holds no words of a player, so it may be translated;
            // what somebody wrote stays as it is.
            if (answered->text.empty() && !answered->card) message.reply->text = i18n::tr(message.reply->text);
        }
        bubbles::Talk talk{.me = profile_.uid,
                           .myName = profile_.shown(),
                           .style = profile_.style,
                           .blocked = blocked_,
                           .with = with_->uid,
                           .seen = chat_.seen,
                           .onTap = [this](const Message& message) { messageMenu(message); },
                           .onReply =
                               [this](const Message& message) {
                                   // Only notes what is answered and shows the reply bar;
                                   // sendMessage takes it along with the next message.
                                   chat_.reply = {message.id, bubbles::quote(message)};
                                   render();
                               },
                           .onAccept = [this](const Message& message) { acceptInvite(message); },
                           .onDecline = [this](const Message&) { toast("Maybe next time."); },
                           .onPhoto = [this](const std::string& file) { viewPhoto(file); }};
        y = bubbles::draw(content, width, messages, talk);
    }
    if (chat_.typing) {
        kit::label(content, i18n::format("# is typing…", named(with_->name, "They")), 4, y + 6,
                   {.font = font::medium, .size = 13, .color = accent()});
        // Counted in the height, so that the end of the list lies below this row.
        y += 28;
    }
    return y;
}

// Shows the photo as a square, 24 smaller than the shorter side of the screen: 366 on one of 390
// by 844. A tap on the photo and the sheet's own way of leaving run the same `close`.
void Rizidi::viewPhoto(const std::string& file) {
    theme::ScreenRect screen = theme::screen();
    double side = std::min(screen.width, screen.fullHeight) - 24;
    if (field_) field_->blur();
    // It also becomes the open sheet. `close` holds a reference of its own, so it removes this
    // photo even if `sheet_` has come to mean another one.
    Ref<Group> over = sheet_ = layer_->add<Group>();
    auto close = [over] { over->remove(); };
    Ref<Rect> veil = kit::rect(over, screen.left, screen.fullTop, screen.width, screen.fullHeight,
                               engine::BLACK.withAlpha(0.92));
    sheet::Sheet{.group = over, .panel = over, .veil = veil}.onLeave(close); // also by the phone's key
    Ref<Rect> photo = kit::rect(over, screen.centerX - side / 2, (screen.fullTop + screen.fullBottom - side) / 2,
                                side, side, engine::BLACK, 12);
    photo->name = "large photo";
    photo->fill = engine::PictureFill{.file = file};
    kit::onTap(photo, close);
    motion::fadeIn(over, 160);
}

// What the buttons need is copied out of `message`: it is an element of a list that drawMessages
// builds for one drawing, and it may be gone at the time of the tap.
void Rizidi::messageMenu(const Message& message) {
    constexpr double HEAD = 84, SIZE = 46;
    // Reactions are kept by uid, one for each player; the own one gets a disc behind it in the
    // row.
    auto own = message.re.find(profile_.uid);
    std::string current = own == message.re.end() ? "" : own->second;
    openSheet(HEAD,
              [&](Group& panel) {
                  theme::ScreenRect screen = theme::screen();
                  // The row leaves 20 free on each side and shares out the rest equally, with `x`
                  // in the middle of a slot. Five reactions on a width of 390 would get 350 / 5 =
                  // 70 each.
                  double slot = (screen.width - 40) / double(rizidi_rules::REACTION_LIST.size()),
                         x = screen.left + 20 + slot / 2;
                  for (std::string_view each : rizidi_rules::REACTION_LIST) {
                      std::string emoji(each);
                      Ref<Group> group = panel.add<Group>();
                      if (emoji == current)
                          kit::rect(group, x - SIZE / 2, 26, SIZE, SIZE, accent().withAlpha(0.35), SIZE / 2);
                      look::words(group, emoji, x, 26 + SIZE / 2, {.size = 28, .centred = true});
                      kit::tapArea(
                          panel, x - slot / 2, 22, slot, SIZE + 8,
                          [this, id = message.id, emoji = emoji == current ? "" : emoji] {
                              if (sheet_) sheet_->remove();
                              // `with_` is looked at on the tap, and once more when the answer
                              // comes, as the conversation may have been left in between.
                              if (!with_) return;
                              store::react(with_->uid, id, emoji, here([this](const net::Error& error) {
                                               if (!error.empty()) return void(failed(error));
                                               chat_.changed = true;
                                               // With -15000 here the wait in refreshConversation
                                               // is over for any running time from 0 on, so
                                               // together with `changed` the refresh below reads
                                               // the whole conversation at once.
                                               chat_.readAt = -LONG;
                                               if (with_) refreshConversation(true);
                                           }));
                          },
                          group);
                      x += slot;
                  }
              },
              {{.label = "Reply", .onTap = [this, reply = Message::Reply{message.id, bubbles::quote(message)}] {
                    chat_.reply = reply;
                    render();
                }}});
}

// ---- sending

void Rizidi::sendMessage(const std::string& text, store::Extras extras) {
    // Lists the message at once and decides on the answer what becomes of it. The partner is
    // copied, because `with_` may be another by then.
    if (!with_) return;
    Person to = *with_;
    bool reply = chat_.reply.has_value();
    if (reply) extras.reply = chat_.reply;
    Message message{.uid = profile_.uid, .text = text, .ts = engine::clock::seconds() * 1000};
    // The time also tells messages on their way apart, as `arrived` removes by it, so each must be
    // later than the one before: if the clock gives 5000 twice, the second message gets 5001.
    if (!chat_.sending.empty()) message.ts = std::max(message.ts, chat_.sending.back().ts + 1);
    message.img = extras.img;
    message.reply = extras.reply;
    message.card = extras.card;
    message.invite = extras.invite;
    std::string last = chat_.messages && !chat_.messages->empty() ? chat_.messages->back().id : "";
    const std::string key = place();
    const Unsure sending{text, last, ""};
    if (!blank(text)) underway_.emplace(key, sending);
    // With neither text nor extras nothing is listed and the composer keeps what it holds, but
    // store::send is still asked and its answer handled below.
    if (!blank(text) || !extras.none()) {
        chat_.sending.push_back(message);
        write("");
        relist(true);
    }
    store::send(to.uid, to.name, text, profile_, here([=, this, ts = message.ts](const net::Error& error) {
                    answer(key, sending);
                    bool open = with_ && with_->uid == to.uid;
                    auto arrived = [this, ts] {
                        std::erase_if(chat_.sending, [&](const Message& m) { return m.ts == ts; });
                    };
                    if (error.empty()) {
                        // `chat_` belongs to another partner now, and the copy on its way went
                        // with the old one.
                        if (chat_.uid != to.uid) return;
                        if (reply) chat_.reply.reset();
                        // Away from the conversation nothing needs drawing, so the copy just goes.
                        // With it open, the copy stays until the new read is there; otherwise the
                        // message would vanish for a moment between the two.
                        if (!open) return arrived();
                        if (reply) render();
                        return refreshConversation(true, arrived);
                    }
                    // After a failure the copy goes at once and the text returns to the draft of
                    // the place where it was written, wherever the player is now. The field itself
                    // is written only if that conversation is open.
                    if (chat_.uid == to.uid) arrived();
                    if (!blank(text)) { // behind it stands what was typed since
                        const Unsure back{text, last, drafts_[key]};
                        drafts_[key] = back.draft();
                        if (error == "offline") unsure_[key] = back;
                        if (open) write(drafts_[key]);
                    }
                    if (open) relist();
                    failed(error);
                }),
                extras);
}

// Needs `with_`. Messages, seen mark, typing mark and profile are asked for side by side; their
// answers may come in any order, and each changes nothing on the screen if another conversation is
// open by then. `force` redraws even when the read brings nothing new.
void Rizidi::refreshConversation(bool force, const std::function<void()>& arrived) {
    std::string uid = with_->uid;
    auto open = [this, uid] { return state_ == State::READY && with_ && with_->uid == uid; };
    double now = engine::clock::running();
    // A whole read happens the first time, and later only if something has changed and 15 seconds
    // have passed: after one at 10000, a change noticed at 20000 waits for the first refresh from
    // 25000 on.
    bool whole = !chat_.messages || (chat_.changed && now - chat_.readAt >= LONG);
    if (whole) {
        // Reset on asking, not on the answer, so that a change noticed in between leads to another
        // whole read.
        chat_.changed = false;
        chat_.readAt = now;
    }
    store::conversation(uid, here([=, this](const net::Error& error, const std::vector<Message>& messages) {
                            // Stands before the checks below, so that the copy of a sent message
                            // goes even if the read failed or the player has left the
                            // conversation.
                            if (arrived && chat_.uid == uid) arrived();
                            if (!open()) return;
                            if (!error.empty()) return void(failed(error));
                            settle(messages);
                            // Made of ids and reactions, so a new message or another reaction
                            // changes it, and a poll that finds neither ends without a redraw.
                            std::string signature;
                            for (const Message& message : messages) {
                                signature += message.id;
                                for (const auto& [who, emoji] : message.re) signature += who + emoji;
                            }
                            if (chat_.messages && signature == chat_.signature && !force) return;
                            chat_.signature = signature;
                            chat_.messages = messages;
                            for (const Message& message : messages)
                                if (message.uid != profile_.uid) {
                                    // Each match overwrites the one before, so the partner's last
                                    // message in the list is what remains; this counts on a list
                                    // that runs from old to new.
                                    chat_.latest = message.text;
                                    chat_.latestAt = message.ts;
                                }
                            chat_.typing = chat_.typing && chat_.typed > chat_.latestAt; // it was this message
                            relist(); // at the end, unless the player reads further up
                            readUntilNow(uid);
                        }),
                        whole);
    store::seenOf(uid, here([=, this](const net::Error& error, int64_t seen) {
                      if (!open() || !error.empty() || seen == chat_.seen) return;
                      // While `seen` is below 0 no time is known, and the first one learnt is not
                      // a change; a later one asks for a whole read.
                      chat_.changed = chat_.changed || chat_.seen >= 0;
                      chat_.seen = seen;
                      if (chat_.messages && !chat_.messages->empty()) relist();
                  }));
    store::typingOf(uid, here([=, this](const net::Error& error, int64_t time) {
                        if (!open() || !error.empty()) return;
                        // Clocks of phones differ: a mark that has changed since the last look is fresh.
                        double now = engine::clock::running();
                        // Only the first mark, with none before it to compare, is held against
                        // this phone's own time. This has to happen before `typed` is overwritten.
                        bool fresh = chat_.typed ? time != *chat_.typed
                                                 : std::abs(engine::clock::seconds() * 1000 - time) < TYPING;
                        chat_.typed = time;
                        // From here the running clock of this phone counts: a mark found fresh at
                        // 20000 shows as typing until 26000, unless the partner's latest message
                        // is as new as the mark.
                        if (fresh) chat_.typedAt = now;
                        bool typing = time > chat_.latestAt && now - chat_.typedAt < TYPING;
                        // The exchange gives the old value, so the list is drawn again only when
                        // the row appears or goes.
                        if (std::exchange(chat_.typing, typing) != typing) relist();
                    }));
    store::player(uid, here([=, this](const net::Error&, const std::optional<Profile>& player) {
                      if (!open() || !player) return;
                      chat_.present = player->seen;
                      showPresence();
                  }));
}

// The other one learns of it, and the badges don't count it any more.
void Rizidi::readUntilNow(const std::string& uid) {
    store::markRead(uid);
    store::markSeen(uid);
    // Without a loaded inbox there are no counts to clear, and the phone is told nothing. With
    // one, the entries are set to 0 before the number is taken.
    if (!inbox_) return;
    for (InboxEntry& entry : *inbox_)
        if (entry.other == uid) entry.unread = 0;
    chats::tellPhone(unread());
}

} // namespace game::online
