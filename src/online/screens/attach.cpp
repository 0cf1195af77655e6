// What a message can carry besides words: photos, releases, the career card, invitations. And the sheet through
// which other apps share.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/scene/places.h"
#include "online/bubbles.h"
#include "online/card.h"
#include "online/pictures.h"
#include "online/screens/rizidi.h"
#include "online/share.h"
#include "online/store.h"
#include "ui/photo.h"

#include <algorithm>

namespace game::online {

using namespace game::ui;
namespace font = theme::font;

static constexpr int RECENT = 5;  // releases to choose from
static constexpr size_t MOST = 6; // players to share with

void Rizidi::attachSheet() {
    auto release = [this](bool album) {
        return [this, album] {
            pickRelease(album, [this](const Message::Card& card) { sendMessage("", {.card = card}); });
        };
    };
    offer("Send", "",
          {{.label = "Photo", .onTap = [this] { sendPhoto(); }},
           {.label = "Share a song", .onTap = release(false)},
           {.label = "Share an album", .onTap = release(true)},
           {.label = "Share my career card",
            .onTap =
                [this] {
                    CareerCard card = card::build(db(), who());
                    sendMessage(
                        "", {.card = Message::Card{.kind = "career",
                                                   .title = card.artist,
                                                   .line = card::line(card) +
                                                           (card.best.empty() ? "" : " · best: " + card.best)}});
                }},
           {.label = "Invite to collab", .color = accent(), .onTap = [this] {
                CareerCard card = card::build(db(), who());
                card::invited(db(), who(), with_->uid);
                sendMessage("", {.invite = Message::Invite{.artist = card.artist, .fans = card.fans}});
            }}});
}

void Rizidi::sendPhoto() {
    static constexpr const char* PICKED = "rizidi_chat_pick.jpg";
    photo::pick(PICKED, here([this, uid = with_->uid] {
                    avatars::Photo photo = avatars::encodePhoto(PICKED);
                    engine::files::remove(PICKED);
                    if (!with_ || with_->uid != uid) return; // it was meant for somebody else
                    if (photo.text.empty())
                        return toast(photo.why.empty() ? "Could not send that photo." : photo.why);
                    sendMessage("", {.img = photo.text});
                }));
}

void Rizidi::pickRelease(bool album, const std::function<void(const Message::Card&)>& picked) {
    std::vector<Message::Card> cards;
    if (album) {
        struct Album {
            std::string name;
            double sales;
            int year;
        };
        for (const Album& each :
             db().rows<Album>("SELECT name, sales, year FROM albums WHERE who = ? AND released = 1 "
                              "AND id > 1 ORDER BY id DESC LIMIT ?",
                              who(), RECENT))
            cards.push_back(
                {"album", each.name, card::short_(each.sales) + " sold · " + std::to_string(each.year)});
    } else {
        struct Song {
            int64_t id;
            std::string title;
            double views;
        };
        for (const Song& each : db().rows<Song>(
                 "SELECT id, title, views FROM songs WHERE who = ? AND released = 1 ORDER BY id DESC LIMIT ?",
                 who(), RECENT)) {
            int peak = scene::places::run(db(), who(), scene::catalog::Kind::SONGS, each.id).peak;
            cards.push_back({peak ? "chart" : "song", each.title,
                             i18n::english("# {stream|streams}", card::short_(each.views)) +
                                 (peak ? " · peaked at #" + std::to_string(peak) : "")});
        }
    }
    if (cards.empty()) return toast(album ? "Release an album to share it." : "Release a song to share it.");
    std::vector<Choice> choices;
    for (const Message::Card& card : cards)
        choices.push_back({.label = card.title, .onTap = [picked, card] { picked(card); }, .words = true});
    offer(album ? "Share an album" : "Share a song", "", choices);
}

// ---- invitations

void Rizidi::acceptInvite(const Message& message) {
    if (!with_ || !message.invite) return;
    const std::string artist = message.invite->artist;
    if (!card::addGuest(db(), who(), message.uid, artist, message.invite->fans))
        return toast("That invite can't be used.");
    CareerCard mine = card::build(db(), who());
    store::send(with_->uid, with_->name, "", profile_, here([=, this](const net::Error& error) {
                    if (!error.empty()) return void(failed(error));
                    toast(i18n::format("# is now a guest artist: feature them on your next song.", artist));
                    if (with_) refreshConversation(true);
                }),
                {.invite = Message::Invite{.artist = mine.artist, .fans = mine.fans, .accepted = true}});
}

// Who said yes to the player's own invitation comes into this career.
void Rizidi::takeAnswers(const std::vector<Message>& messages) {
    for (const Message& message : messages)
        if (message.uid == with_->uid && card::accepted(db(), who(), message.uid, message))
            toast(i18n::format("# is now a guest artist in your career.", message.invite->artist));
}

// ---- from other apps

void Rizidi::shareSheet(const Message::Card& item) {
    std::vector<Person> people;
    auto add = [&](const std::string& uid, const std::string& name) {
        if (!uid.empty() && people.size() < MOST && !blocked_.contains(uid) &&
            std::ranges::find(people, uid, &Person::uid) == people.end())
            people.push_back({uid, name});
    };
    if (inbox_)
        for (const InboxEntry& entry : *inbox_) add(entry.other, entry.name);
    if (friends_)
        for (const Profile& each : *friends_) add(each.uid, each.shown());
    if (people.empty()) {
        store::inbox(here([this, item](const net::Error& error, const std::vector<InboxEntry>& inbox) {
            if (!error.empty()) return;
            tookInbox(inbox);
            if (std::ranges::any_of(inbox, [this](const auto& entry) { return !blocked_.contains(entry.other); }))
                return shareSheet(item);
            toast("Add a friend or start a chat to share with someone.");
        }));
        return;
    }
    std::vector<Choice> choices;
    for (const Person& person : people)
        choices.push_back({.label = person.name.empty() ? "Player" : person.name,
                           .onTap =
                               [=, this] {
                                   store::send(person.uid, person.name, "", profile_,
                                               here([=, this](const net::Error& error) {
                                                   if (!error.empty()) return void(failed(error));
                                                   toast(i18n::format("Shared with #.",
                                                                      person.name.empty() ? "them" : person.name));
                                               }),
                                               {.card = item});
                               },
                           .words = true});
    openSheet(
        86,
        [&](Group& panel) {
            theme::ScreenRect screen = theme::screen();
            kit::label(panel, "Share", screen.centerX, 34, {.font = font::bold, .size = 18, .centred = true});
            look::words(panel, bubbles::cardIcon(item.kind) + " " + item.title, screen.centerX, 62,
                        {.size = 14, .color = look::DIM, .centred = true, .fit = screen.width - 48});
        },
        choices);
}

} // namespace game::online
