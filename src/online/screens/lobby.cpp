// The Lobby: rooms in which all players talk.
#include "core/game.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/bubbles.h"
#include "online/card.h"
#include "online/config.h"
#include "online/screens/rizidi.h"
#include "online/store.h"
#include "ui/page.h"

namespace game::online {

using namespace game::ui;
namespace font = theme::font;

static constexpr const char* HINT = "Be kind. Tap a name to message, block or report.";
static constexpr int64_t HERE = 900; // seconds since somebody wrote
static constexpr int ANNOUNCED = 5;  // every so many looks at the room, one at the announcement

void Rizidi::drawLobby() {
    double top = drawNotice(drawChallenge(drawRooms(frame(layer_, "Lobby")))) + 6;
    list(
        top,
        [this](Group& content, double width) {
            if (!room_.messages) return drawQuiet(content, width, "Loading...", "");
            if (room_.messages->empty())
                return drawQuiet(content, width, "The Lobby is quiet. Start the conversation.", "");
            return bubbles::draw(content, width, *room_.messages,
                                 {.me = profile_.uid,
                                  .myName = profile_.shown(),
                                  .style = profile_.style,
                                  .blocked = blocked_,
                                  .onSender = [this](const Message& message) {
                                      showPlayer({message.uid, message.name}, message.text, message.id);
                                  }});
        },
        [this] {
            double top =
                composer(tabBarTop() - 2, {.placeholder = "Message the Lobby",
                                           .onSend = [this](const std::string& text) { sendToRoom(text); }});
            tabBar();
            return top;
        },
        true);
    poll(config::POLL_OPEN, [this] { refreshLobby(); });
}

double Rizidi::drawRooms(double y) {
    constexpr double HEIGHT = 32;
    theme::ScreenRect screen = theme::screen();
    std::vector<std::pair<const char*, const char*>> rooms(store::ROOMS.begin(), store::ROOMS.end());
    size_t language = size_t(std::max(1, globals.L)) - 1;
    rooms.push_back(store::LANG_ROOMS[language < store::LANG_ROOMS.size() ? language : 0]);
    Ref<ScrollView> shelf = layer_->add<ScrollView>(screen.width, HEIGHT, true);
    shelf->x = screen.left;
    shelf->y = y;
    shelf->endReserve = page::MARGIN;
    double x = page::MARGIN, place = 0;
    for (const auto& [id, label] : rooms) {
        bool chosen = room_.id == id;
        Ref<Group> chip = shelf->content().add<Group>();
        Ref<Rect> ground =
            kit::rect(chip, x, 0, 0, HEIGHT, chosen ? accent() : engine::WHITE.withAlpha(0.09), HEIGHT / 2);
        bool language = id == rooms.back().first; // in its own words
        Ref<Label> text = (language ? look::words : kit::label)(
            chip, label, x + 13, HEIGHT / 2,
            {.font = font::semi, .size = 13, .color = chosen ? look::INK : engine::WHITE, .anchorY = 0.5});
        ground->w = text->width() + 26;
        if (chosen) place = x + double(ground->w) + 60 - screen.width;
        if (!chosen)
            kit::onTap(
                ground,
                [this, id = std::string(id)] {
                    room_.id = id;
                    room_.messages.reset();
                    render();
                },
                chip);
        x += double(ground->w) + 8;
    }
    shelf->scrollTo(std::max(0.0, place)); // shows the next one, too
    return y + HEIGHT + 10;
}

double Rizidi::drawChallenge(double y) {
    constexpr double HEIGHT = 52;
    theme::ScreenRect screen = theme::screen();
    double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
    const card::Challenge& challenge = card::challengeOf(week_ ? week_ : card::week());
    Ref<Group> group = layer_->add<Group>();
    Ref<Rect> ground = kit::rect(group, left, y, width, HEIGHT, theme::color::gold.withAlpha(0.14), 16);
    ground->stroke = engine::Stroke{.paint = theme::color::gold.withAlpha(0.35), .width = 1};
    auto write = [&](const std::string& text, double middle, const kit::LabelOptions& options) {
        kit::shrink(*look::words(group, text, left + 14, y + middle, options), width - 44, 8, 0.5);
    };
    write("🏆 " + i18n::tr(challenge.title) + " · " + i18n::tr(challenge.about), 17,
          {.font = font::semi, .size = 14, .color = theme::color::gold, .anchorY = 0.5});
    std::string line = i18n::tr("No scores yet. Play your week and come back.");
    if (!scores_.empty()) {
        const Score& first = scores_.front();
        line = i18n::format("Leader: #",
                            (first.name.empty() ? "?" : first.name) + " (" + card::short_(first.score) + ")");
        for (size_t i = 0; i < scores_.size(); i++)
            if (scores_[i].uid == profile_.uid) line += "  ·  " + i18n::tr("You: #" + std::to_string(i + 1));
    }
    write(line, 36, {.size = 12.5, .color = engine::WHITE.withAlpha(0.8), .anchorY = 0.5});
    kit::chevron(group, left + width - 20, y + HEIGHT / 2, theme::color::gold);
    kit::onTap(
        ground, [this] { showChallenge(); }, group);
    return y + HEIGHT + 8;
}

// What the admins have to say, or how to behave and who is here.
double Rizidi::drawNotice(double y) {
    theme::ScreenRect screen = theme::screen();
    double width = screen.width - 2 * page::MARGIN;
    room_.here = {};
    if (room_.announcement.empty()) {
        std::string longest = i18n::format("# here now", int64_t(88)) + "  ·  " + i18n::tr(HINT);
        double room = screen.width - 24, size = 12;
        while (size >= 9 && engine::measure(longest, {font::regular, size}).width > room) size -= 0.5;
        if (size < 9) size = 11; // in two lines
        room_.here =
            kit::label(layer_, longest, screen.centerX, y + 1,
                       {.size = size, .color = look::DIM, .width = room, .align = Align::CENTER, .anchorX = 0.5});
        double height = room_.here->height();
        countHere();
        return y + height + 3;
    }
    Ref<Rect> ground =
        kit::rect(layer_, screen.left + page::MARGIN, y, width, 0, theme::color::gold.withAlpha(0.2), 14);
    Ref<Label> text = look::words(
        layer_, "📢 " + room_.announcement, screen.centerX, y + 9,
        {.font = font::medium, .size = 13.5, .width = width - 28, .align = Align::CENTER, .anchorX = 0.5});
    text->lines = 4;
    ground->h = text->height() + 18;
    return y + double(ground->h) + 2;
}

void Rizidi::countHere() {
    if (!room_.here) return;
    std::set<std::string> senders;
    if (room_.messages)
        for (const Message& message : *room_.messages)
            if (!message.uid.empty() && engine::clock::seconds() - message.ts / 1000 < HERE)
                senders.insert(message.uid);
    std::string line = i18n::tr(HINT);
    if (!senders.empty()) line = i18n::format("# here now", int64_t(senders.size())) + "  ·  " + line;
    room_.here->text = line;
}

void Rizidi::refreshLobby() {
    auto open = [this, id = room_.id] {
        return state_ == State::READY && tab_ == "lobby" && !with_ && room_.id == id;
    };
    store::lobby(here([=, this](const net::Error& error, const std::vector<Message>& messages) {
                     if (!open()) return;
                     if (!error.empty()) return void(failed(error));
                     settle(messages);
                     if (room_.looks++ % ANNOUNCED == 0)
                         admin::announcement(here([=, this](const net::Error& error, const std::string& text) {
                             std::string now = error.empty() ? text : "";
                             if (std::exchange(room_.announcement, now) != now && open()) render();
                         }));
                     auto last = [](const std::vector<Message>& all) { return all.empty() ? "" : all.back().id; };
                     bool same = room_.messages && room_.messages->size() == messages.size() &&
                                 last(*room_.messages) == last(messages);
                     if (!same) {
                         room_.messages = messages;
                         relist(); // at the end, unless the player reads further up
                         std::set<std::string> senders;
                         for (const Message& message : messages) senders.insert(message.uid);
                         meet({senders.begin(), senders.end()});
                     }
                     countHere();
                 }),
                 room_.id);
}

void Rizidi::sendToRoom(const std::string& text) {
    if (muted()) return;
    std::string key = place(), last = room_.messages && !room_.messages->empty() ? room_.messages->back().id : "";
    for (auto [each, to] = underway_.equal_range(key); each != to; each++)
        if (each->second.text == text) return; // a second tap, while the answer takes its time
    const Unsure sending{text, last, ""};
    underway_.emplace(key, sending);
    store::sendLobby(text, profile_, here([=, this](const net::Error& error) {
                         answer(key, sending);
                         if (error == "denied")
                             return toast("You can't write right now (muted or banned by an admin).");
                         if (!error.empty()) {
                             if (error == "offline") unsure_[key] = sending;
                             return void(failed(error));
                         }
                         sent(key, text);
                         if (place() != key) return;
                         relist(true);
                         refreshLobby();
                     }),
                     room_.id);
}

} // namespace game::online
