#include "online/bubbles.h"

#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "online/moderation.h"
#include "online/pictures.h"
#include "online/store.h"
#include "online/times.h"
#include "ui/gestures.h"

#include <algorithm>
#include <cmath>

namespace game::online::bubbles {

using namespace game::ui;
namespace font = theme::font;

namespace {

constexpr int64_t TOGETHER = 180000; // milliseconds between two messages of one group
constexpr double PAD = 14, RADIUS = 18, CORNER = 5, PHOTO = 200, TEXT = 15, WIDEST = 0.74;
constexpr double NAME = 24, REPLY = 34, CARD = 64, BUTTONS = 44, GAP = 8;
constexpr Color THEIRS{0.135, 0.155, 0.185};
constexpr double SWIPED = 56, FURTHEST = 72;

bool together(const Message& a, const Message& b) {
    return a.uid == b.uid && std::abs(a.ts - b.ts) < TOGETHER && times::day(a.ts) == times::day(b.ts);
}

struct Place { // of a message among the others
    bool first = true, last = true;
    bool receipt = false; // below the player's last one
};

struct Bubble {
    Group& row;
    double width;                     // of the list
    std::shared_ptr<const Message> m; // the taps keep it
    const Talk& talk;
    Place place;

    const Message& message = *m;
    bool mine = message.uid == talk.me, room = talk.with.empty(), admin = room && admin::is(message.uid);
    bool filled = mine && talk.style.bubble != "outline", named = room && place.first;
    bool card = message.card || message.invite;
    bool asks = message.invite && !message.invite->accepted && !mine && !room;
    Color accent = look::accent(talk.style.accent), ink = filled ? look::INK : engine::WHITE;
    double limit = std::floor(width * WIDEST) - 2 * PAD;

    std::string name() const { return mine ? "You" : message.name.empty() ? "Player" : message.name; }
    double draw(double y);

private:
    double contentWidth() const;
    double drawName(Group& in, double y, double w) const;
    double drawReply(Group& in, double y, double w) const;
    double drawPhoto(Group& in, double y) const;
    double drawCard(Group& in, double y, double w) const;
    double drawQuestion(Group& in, double y, double w) const;
    void paint(Rect& ground) const;
    double drawReactions(double left, double right, double y) const;
    double drawFoot(double left, double right, double y) const;
    void listen(Ref<Rect> ground) const;
};

double Bubble::contentWidth() const {
    double w = message.text.empty() ? 0 : engine::measure(message.text, {font::regular, TEXT}).width;
    if (w > limit) w = engine::measure(message.text, {.font = font::regular, .size = TEXT, .wrap = limit}).width;
    if (named) w = std::max(w, 26 + engine::measure(name(), {font::semi, 13}).width + (admin ? 52 : 0));
    if (message.reply || card) w = std::max(w, 220.0);
    if (!message.img.empty()) w = std::max(w, PHOTO);
    return std::min(std::max(w, 36.0), limit);
}

double Bubble::drawName(Group& in, double y, double w) const {
    look::avatar(in, 10, y + 9, 20, {message.name, "", message.uid, message.av});
    Color color = mine && filled        ? look::INK
                  : !message.nc.empty() ? look::accent(message.nc)
                  : mine                ? engine::WHITE
                                        : accent;
    Ref<Label> label = look::words(
        in, name(), 26, y + 9,
        {.font = font::semi, .size = 13, .color = color, .anchorY = 0.5, .fit = w - 26 - (admin ? 52 : 0)});
    if (admin) look::adminBadge(in, 26 + label->width() + 30, y + 9, filled);
    if (!mine && talk.onSender)
        kit::tapArea(
            in, -PAD, y - 8, w + 2 * PAD, NAME + 8, [tap = talk.onSender, m = m] { tap(*m); }, label);
    return y + NAME;
}

double Bubble::drawReply(Group& in, double y, double w) const {
    kit::rect(in, 0, y, w, REPLY - 6, engine::BLACK.withAlpha(filled ? 0.14 : 0.28), 8);
    kit::rect(in, 0, y + 4, 3, REPLY - 14, filled ? look::INK : accent, 1.5);
    look::words(in, "↪ " + message.reply->text, 10, y + (REPLY - 6) / 2,
                {.size = 12.5, .color = ink.withAlpha(0.8), .anchorY = 0.5, .fit = w - 18});
    return y + REPLY;
}

double Bubble::drawPhoto(Group& in, double y) const {
    double side = std::min(PHOTO, limit);
    Ref<Rect> photo = kit::rect(in, 0, y, side, side, engine::BLACK.withAlpha(0.35), 12);
    photo->name = "photo";
    auto show = [photo, m = m, with = room ? "lobby" : talk.with, open = talk.onPhoto] {
        if (!photo) return;
        std::string key = m->id.empty() ? "sending" + std::to_string(m->ts) : m->id;
        std::string file = avatars::messagePhoto(with + "_" + key, m->img);
        if (file.empty())
            return void(kit::label(*photo->parent(), "This photo can't be shown.", photo->x + photo->w / 2,
                                   photo->y + photo->h / 2,
                                   {.size = 13,
                                    .color = look::DIM,
                                    .width = photo->w - 24,
                                    .align = Align::CENTER,
                                    .anchorX = 0.5,
                                    .anchorY = 0.5}));
        photo->fill = engine::PictureFill{.file = file};
        if (open) kit::onTap(photo, [open, file] { open(file); });
    };
    // Unpacking many at once would take longer than a frame.
    static double next = 0;
    double now = engine::clock::running();
    if (next < now || next > now + 3000) next = now;
    if (avatars::unpacked((room ? "lobby" : talk.with) + "_" + message.id))
        show();
    else
        engine::after((next += 20) - now, show);
    return y + side + GAP;
}

double Bubble::drawCard(Group& in, double y, double w) const {
    std::string kind = "collab", title = "Invite to collab", line;
    if (message.invite) {
        std::string artist = message.invite->artist.empty() ? "Player" : message.invite->artist;
        line = i18n::format(message.invite->accepted ? "# said yes!" : "# wants to collab", artist);
    } else {
        kind = message.card->kind;
        title = message.card->title;
        line = i18n::tr(message.card->line); // the game made it
    }
    kit::rect(in, 0, y, w, CARD, engine::BLACK.withAlpha(filled ? 0.14 : 0.28), 12);
    look::words(in, cardIcon(kind), 28, y + CARD / 2, {.size = 26, .centred = true});
    auto text = message.invite ? kit::label : look::words; // only what players wrote stays as it is
    text(in, title, 54, y + 18, {.font = font::semi, .size = 14, .color = ink, .anchorY = 0.5, .fit = w - 64});
    Ref<Label> below =
        text(in, line, 54, y + 42, {.size = 11.5, .color = ink.withAlpha(0.75), .width = w - 62, .anchorY = 0.5});
    engine::fitText(below, {.height = 31, .smallest = 8, .step = 0.5, .ending = "…"});
    return y + CARD + GAP;
}

double Bubble::drawQuestion(Group& in, double y, double w) const {
    double half = (w - GAP) / 2;
    look::button(in, 0, y, half,
                 {.label = "Accept", .accent = accent, .height = 36, .onTap = [yes = talk.onAccept, m = m] {
                      if (yes) yes(*m);
                  }});
    look::button(in, half + GAP, y, half,
                 {.label = "Not now", .plain = true, .height = 36, .onTap = [no = talk.onDecline, m = m] {
                      if (no) no(*m);
                  }});
    return y + BUTTONS;
}

void Bubble::paint(Rect& ground) const {
    if (!mine) {
        ground.fill = THEIRS;
    } else if (!filled) {
        ground.fill = look::PANEL;
        ground.stroke = engine::Stroke{.paint = accent, .width = 2};
    } else if (talk.style.bubble == "gradient") {
        ground.fill = engine::Gradient{accent, {accent.r * 0.66, accent.g * 0.66, accent.b * 0.66}};
    } else {
        ground.fill = accent;
    }
    if (place.last && (!mine || filled))
        ground.corners =
            mine ? std::array{RADIUS, RADIUS, CORNER, RADIUS} : std::array{RADIUS, RADIUS, RADIUS, CORNER};
    // Somebody calls the player.
    std::string called = "@" + engine::utf8::lower(talk.myName);
    if (room && !mine && called.size() > 1 && engine::utf8::lower(message.text).find(called) != std::string::npos)
        ground.stroke = engine::Stroke{.paint = accent, .width = 1.5};
}

double Bubble::drawReactions(double left, double right, double y) const {
    if (message.re.empty()) return y;
    constexpr double HEIGHT = 24;
    std::vector<std::pair<std::string, int>> counts;
    for (const auto& [who, emoji] : message.re) {
        auto known = std::ranges::find(counts, emoji, &std::pair<std::string, int>::first);
        if (known == counts.end())
            counts.emplace_back(emoji, 1);
        else
            known->second++;
    }
    std::string text;
    for (const auto& [emoji, count] : counts)
        text += (text.empty() ? "" : " ") + emoji + (count > 1 ? " " + std::to_string(count) : "");
    Ref<Rect> chip = kit::rect(row, 0, y - 8, 0, HEIGHT, {0.14, 0.16, 0.19}, HEIGHT / 2);
    chip->stroke = engine::Stroke{.paint = look::INK, .width = 2};
    Ref<Label> label = look::words(row, text, 0, y - 8 + HEIGHT / 2, {.size = 13, .anchorY = 0.5});
    chip->w = label->width() + 16;
    chip->x = mine ? right - 8 - double(chip->w) : left + 8;
    label->x = chip->x + 8;
    return y + HEIGHT - 8;
}

double Bubble::drawFoot(double left, double right, double y) const {
    if (!place.last && !place.receipt) return y + 3;
    bool sending = message.id.empty();
    std::string text = sending ? "" : times::ago(message.ts), nick = room && !mine ? store::nick(message.uid) : "";
    if (!nick.empty()) text += "  ·  " + nick;
    if (place.receipt)
        text += std::string(text.empty() ? "" : "  ·  ") + (sending                   ? "Sending…"
                                                            : talk.seen >= message.ts ? "Seen"
                                                                                      : "Delivered");
    kit::label(row, text, mine ? right - 4 : left + 4, y + 4,
               {.size = 11, .color = look::DIM, .anchorX = mine ? 1.0 : 0.0});
    return y + 26;
}

void Bubble::listen(Ref<Rect> ground) const {
    if (room || message.id.empty()) return;
    kit::Handler tap = [tap = talk.onTap, m = m] {
        if (tap) tap(*m);
    };
    gestures::onSwipe(
        ground,
        [row = Ref<Group>(row), reply = talk.onReply, m = m](double dx, bool ended) {
            if (!row) return;
            row->x = std::clamp(dx, 0.0, FURTHEST);
            if (!ended) return;
            engine::move(row, {.x = 0}, {.time = 160, .easing = engine::ease::outCubic});
            if (dx > SWIPED && reply) reply(*m);
        },
        tap);
}

double Bubble::draw(double y) {
    double w = contentWidth(), outer = std::max(64.0, w + 2 * PAD), left = mine ? width - outer : 0;
    Ref<Rect> ground = kit::rect(row, left, y, outer, 0, look::PANEL, RADIUS);
    Ref<Group> in = row.add<Group>();
    in->x = left + PAD;
    double at = y + 10;
    if (named) at = drawName(in, at, w);
    if (message.reply) at = drawReply(in, at, w);
    if (!message.img.empty()) at = drawPhoto(in, at);
    if (card) at = drawCard(in, at, w);
    if (asks) at = drawQuestion(in, at, w);
    if (message.text.empty()) {
        at -= 6;
    } else {
        Ref<Label> text = look::words(in, message.text, 0, at, {.size = TEXT, .color = ink});
        if (text->width() > w) text->wrap = w;
        at += text->height();
    }
    ground->h = at + 10 - y;
    paint(*ground);
    listen(ground);
    return drawFoot(left, left + outer, drawReactions(left, left + outer, at + 10));
}

} // namespace

double draw(Group& parent, double width, const std::vector<Message>& messages, const Talk& talk) {
    std::vector<std::shared_ptr<const Message>> shown;
    for (const Message& message : messages)
        if (!talk.blocked.contains(message.uid)) shown.push_back(std::make_shared<Message>(message));
    const Message* latest = nullptr; // of the player
    for (const auto& message : shown)
        if (message->uid == talk.me) latest = message.get();
    double y = 8;
    std::string day;
    for (size_t i = 0; i < shown.size(); i++) {
        const Message& message = *shown[i];
        Place place{.first = !i || !together(*shown[i - 1], message),
                    .last = i + 1 == shown.size() || !together(message, *shown[i + 1]),
                    .receipt = !talk.with.empty() && &message == latest};
        if (std::string today = times::day(message.ts); !today.empty() && today != day) {
            kit::label(parent, day = today, width / 2, y + 10,
                       {.font = font::medium, .size = 12, .color = look::DIM, .centred = true});
            y += 28;
            place.first = true;
        }
        y = Bubble{*parent.add<Group>(), width, shown[i], talk, place}.draw(y);
    }
    return y;
}

std::string cardIcon(const std::string& kind) {
    static const std::map<std::string, std::string> ICONS{{"song", "🎵"},  {"album", "💿"},  {"chart", "📈"},
                                                          {"award", "🏆"}, {"career", "⭐"}, {"collab", "🤝"}};
    auto icon = ICONS.find(kind);
    return icon == ICONS.end() ? "⭐" : icon->second;
}

std::string quote(const Message& message) {
    std::string text = message.text;
    if (text.empty() && message.card) text = message.card->title;
    if (text.empty()) text = message.img.empty() ? "Message" : "Photo";
    return engine::utf8::cutBytes(text, 60);
}

} // namespace game::online::bubbles
