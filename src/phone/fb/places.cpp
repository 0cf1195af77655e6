// The lighter tabs of the friends network: videos of artists, what people sell, and the menu.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "phone/fb/app.h"
#include "phone/fb/texts.h"
#include "phone/social/shots.h"
#include "ui/icons.h"
#include "ui/words.h"

#include <algorithm>
#include <cmath>

namespace game::fb {

// ---- video

bool App::drawVideo(Group& layer) {
    double top = homeBack(layer, "Video");
    Ref<ScrollView> list = scroller(layer, top, tabBar(layer));
    Group& content = list->content();
    double width = list->width();
    double y = look::chips(content, 6, width, {{"For you", true}, {"Live"}, {"Music"}, {words::FOLLOWING}});
    y = look::band(content, y + 10, width);
    auto videos = std::make_shared<const std::vector<store::Post>>(store::videos(db(), who()));
    if (videos->empty()) look::nothing(content, y, width, "Follow artists to see their videos.");
    ui::rows(
        list, y, videos->size(),
        [=, this](size_t index) {
            Group probe;
            return video(probe, width, (*videos)[index]);
        },
        [=, this](Group& row, size_t index) { video(row, width, (*videos)[index]); }, pages->place());
    return true;
}

double App::video(Group& row, double width, const store::Post& post) {
    constexpr double FACE = 40, LENGTH = 9000;
    double left = MARGIN + FACE + 10, room = width - left - MARGIN;
    Ref<Circle> face =
        people::avatar(row, MARGIN + FACE / 2, 12 + FACE / 2, FACE, faceOf(post.author, post.authorName));
    Ref<Label> author =
        label(row, "", left, 23, {.font = font::semi, .size = 16, .color = look::TEXT, .anchorY = 0.5});
    author->text = post.authorName;
    kit::shrink(author, room, 10, 0.5);
    label(row, age(post.abs, post.id) + "  ·  " + short3(double(post.likes + 30) * 431) + " views", left, 42,
          {.size = 13, .color = look::MUTED, .anchorY = 0.5, .fit = room});
    kit::tapArea(
        row, 0, 0, left + author->width(), 58, [this, id = post.author] { openProfile(id); }, face);
    double y = 62;
    y +=
        label(row, post.text, MARGIN, y, {.size = 16, .color = look::TEXT, .width = width - 2 * MARGIN})->height() +
        10;

    double height = std::floor(width * 9 / 16);
    Ref<Rect> screen = rect(row, 0, y, width, height, WHITE);
    Color tone = look::tone(post.id % 8 + 1).to;
    screen->fill = Gradient{{tone.r * 0.6, tone.g * 0.6, tone.b * 0.6}, {0.02, 0.02, 0.03}, engine::Toward::RIGHT};
    using namespace social::shots;
    constexpr const char* PLACES[] = {SET, CLUB, STADIUM, STREETS, TEMPLE, ROAD, BEACH, MANSION};
    Ref<Group> frame = row.add<Group>();
    frame->y = y;
    frame->takesTouches = false;
    social::shots::draw(frame, width, height, {.caption = "", .place = PLACES[post.id % 8]}, post.id,
                        {BLACK.withAlpha(0.2), BLACK});
    rect(row, 0, y + height - 4, width, 4, WHITE.withAlpha(0.25));
    Ref<Rect> bar = rect(row, 0, y + height - 4, 1, 4, look::ALERT);
    Ref<Group> button = row.add<Group>();
    button->x = width / 2;
    button->y = y + height / 2;
    button->add<Circle>(30.0)->fill = BLACK.withAlpha(0.55);
    button->add<engine::Polygon>(std::vector<engine::Point>{{-9, -13}, {14, 0}, {-9, 13}})->fill = WHITE;
    button->takesTouches = false;
    screen->onTap([=](const engine::Tap&) {
        if (!button->visible) return true;
        button->visible = false;
        bar->w = 1;
        engine::move(bar, {.width = width}, {.time = LENGTH, .easing = engine::ease::linear, .done = [=] {
                                                 if (button) button->visible = true;
                                             }});
        return true;
    });
    return look::band(row, y + height, width);
}

// ---- what people sell

namespace {

struct Listing {
    int price;
    const char* icon;
};
constexpr Listing LISTINGS[10] = {{250, "music"},    {480, "studio"}, {300, "record"},  {150, "album"},
                                  {120, "fame"},     {45, "clothes"}, {900, "jewelry"}, {200, "house"},
                                  {700, "settings"}, {180, "car"}};

std::string priceOf(size_t index) { return "$" + functions::comma(int64_t(LISTINGS[index].price)); }

} // namespace

std::string App::titleOf(size_t listing) const {
    std::string title(texts::LISTINGS[listing]);
    return title.find('#') == title.npos ? i18n::tr(title) : i18n::format(title, name);
}

bool App::drawMarket(Group& layer) {
    double top = homeBack(layer, "Marketplace");
    scroller(layer, top, tabBar(layer), [&](Group& content, double width) {
        constexpr double GAP = 3;
        auto chip = [this](const char* label, const char* answer) {
            return look::Chip{label, false, [=, this] { toast(answer); }};
        };
        double y = look::chips(content, 6, width,
                               {chip("Sell", "Listing creation comes soon."), chip("For you", "For you"),
                                chip("Local", "Local"), chip("Categories", "Categories")}) +
                   6;
        Ref<Label> heading = look::heading(content, y, "Today's picks");
        kit::shrink(label(content, "Within 40 mi", width - MARGIN, heading->y,
                          {.size = 14, .color = look::ACCENT, .anchorX = 1, .anchorY = 0.5}),
                    width - 3 * MARGIN - heading->width(), 9, 0.5);
        y += look::HEADING;
        double each = (width - GAP) / 2, below = 0;
        for (size_t i = 0; i < std::size(LISTINGS); i++) {
            Ref<Group> tile = content.add<Group>();
            tile->x = double(i % 2) * (each + GAP);
            tile->y = y;
            rect(tile, 0, 0, each, each, WHITE)->fill = look::tone(int64_t(i + 1) % 8 + 1);
            icons::draw(tile, LISTINGS[i].icon, each / 2, each / 2, 64, WHITE.withAlpha(0.85));
            Ref<Label> title = label(tile, "", 10, each + 8, {.size = 14, .color = look::TEXT, .width = each - 20});
            title->text = priceOf(i) + " · " + titleOf(i);
            below = std::max(below, title->height());
            kit::onTap(tile, [=, this] { openListing(i); });
            if (i % 2 == 1) {
                y += each + below + 20;
                below = 0;
            }
        }
        return y;
    });
    return true;
}

void App::openListing(size_t index) {
    push([=, this](Group& layer) {
        double top = pageBar(layer, "Marketplace");
        scroller(layer, top, bottom(), [&](Group& content, double width) {
            constexpr double BOX = 106;
            double room = width - 2 * MARGIN, y = std::floor(0.9 * width);
            rect(content, 0, 0, width, y, WHITE)->fill = look::tone(int64_t(index + 1) % 8 + 1);
            icons::draw(content, LISTINGS[index].icon, width / 2, y / 2, 120);
            Ref<Label> title = label(content, "", MARGIN, y + 16,
                                     {.font = font::bold, .size = 22, .color = look::TEXT, .width = room});
            title->text = titleOf(index);
            y += title->height() + 22;
            label(content, priceOf(index), MARGIN, y + 12,
                  {.font = font::semi, .size = 18, .color = look::TEXT, .anchorY = 0.5});
            label(content, "Listed a few days ago in your area", MARGIN, y + 36,
                  {.size = 14, .color = look::MUTED, .anchorY = 0.5, .fit = room});
            y += 58;
            rect(content, MARGIN, y, room, BOX, look::PANEL, 14);
            label(content, "Send seller a message", 2 * MARGIN, y + 24,
                  {.font = font::semi, .size = 16, .color = look::TEXT, .anchorY = 0.5, .fit = room - 2 * MARGIN});
            constexpr double SEND = 76;
            double middle = y + 70, pill = room - 3 * MARGIN - SEND + 4;
            rect(content, 2 * MARGIN, middle - 18, pill, 36, look::RAISED, 18);
            label(content, "Is this still available?", 2 * MARGIN + 14, middle,
                  {.size = 15, .color = look::TEXT, .anchorY = 0.5, .fit = pill - 24});
            look::buttons(content, width - 2 * MARGIN - SEND, middle - look::BUTTON / 2, SEND,
                          {{"Send", true, [this] { toast("Message sent to the seller."); }}});
            return y + BOX + MARGIN;
        });
        return true;
    });
}

// ---- menu

bool App::drawMenu(Group& layer) {
    theme::ScreenRect screen = theme::screen();
    rect(layer, screen.left, screen.fullTop, screen.width, screen.fullHeight, look::PANEL);
    double top = homeBack(layer, "Menu");
    scroller(
        layer, top, tabBar(layer),
        [&](Group& content, double width) {
            constexpr double CARD = 72, FACE = 44, TILE = 76, GAP = 10, ROW = 54, PILL = 42;
            double room = width - 2 * MARGIN, y = 8;
            Ref<Rect> card = rect(content, MARGIN, y, room, CARD, look::RAISED, 12);
            people::avatar(content, MARGIN + 14 + FACE / 2, y + CARD / 2, FACE, faceOf(0, name));
            double left = MARGIN + FACE + 26;
            Ref<Label> me = label(content, "", left, y + 26,
                                  {.font = font::semi, .size = 17, .color = look::TEXT, .anchorY = 0.5});
            me->text = name;
            kit::shrink(me, width - left - 2 * MARGIN, 10, 0.5);
            label(content, "See your profile", left, y + 48, {.size = 14, .color = look::MUTED, .anchorY = 0.5});
            kit::onTap(card, [this] { openProfile(0); });
            y += CARD + 14;
            label(content, "Your shortcuts", MARGIN, y + 10,
                  {.font = font::semi, .size = 16, .color = look::MUTED, .anchorY = 0.5});
            y += 30;

            auto tab = [this](const char* to) { return [=, this] { start(to); }; };
            auto say = [this](const char* text) { return [=, this] { toast(text); }; };
            struct Shortcut {
                const char *label, *icon;
                Color color;
                kit::Handler onTap;
            };
            const Shortcut SHORTCUTS[] = {{"Friends", "artists", look::ACCENT, tab("friends")},
                                          {"Memories", "history", look::ACCENT, say("No memories on this day.")},
                                          {"Saved", "fame", {0.62, 0.3, 0.9}, say("Nothing saved yet.")},
                                          {"Groups", "artists", look::ACCENT, say("Groups come soon.")},
                                          {"Video", "video", look::ACCENT, tab("video")},
                                          {"Marketplace", "market", look::ACCENT, tab("market")},
                                          {"Feeds", "news", look::ACCENT, tab("home")},
                                          {"Events", "calendar", look::ALERT, say("No upcoming events.")}};
            double each = (room - GAP) / 2;
            for (size_t i = 0; i < std::size(SHORTCUTS); i++) {
                const Shortcut& shortcut = SHORTCUTS[i];
                double x = MARGIN + double(i % 2) * (each + GAP);
                Ref<Rect> ground = rect(content, x, y, each, TILE, look::RAISED, 12);
                icons::draw(content, shortcut.icon, x + 26, y + 26, 24, shortcut.color);
                label(content, shortcut.label, x + 14, y + 55,
                      {.font = font::semi, .size = 15, .color = look::TEXT, .anchorY = 0.5, .fit = each - 24});
                kit::onTap(ground, shortcut.onTap);
                if (i % 2 == 1) y += TILE + GAP;
            }
            y += 6;
            for (auto [text, icon] : {std::pair{"Help & support", "help"}, {"Settings & privacy", "settings"}}) {
                rect(content, 0, y, width, 1, look::LINE);
                Ref<Rect> area = rect(content, 0, y + 1, width, ROW - 1, look::PANEL);
                icons::draw(content, icon, MARGIN + 13, y + ROW / 2, 24, look::MUTED);
                label(content, text, MARGIN + 38, y + ROW / 2,
                      {.font = font::semi, .size = 16, .color = look::TEXT, .anchorY = 0.5, .fit = room - 40});
                kit::onTap(area, say(text));
                y += ROW;
            }
            y += 8;
            Ref<Rect> out = rect(content, MARGIN, y, room, PILL, look::PANEL, 10);
            out->stroke = engine::Stroke{.paint = look::LINE, .width = 1};
            label(content, "Log out", width / 2, y + PILL / 2,
                  {.font = font::semi, .size = 16, .color = look::TEXT, .centred = true});
            kit::onTap(out, [this] { leave(); });
            return y + PILL + MARGIN;
        },
        look::PANEL);
    return true;
}

} // namespace game::fb
