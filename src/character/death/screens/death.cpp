// Where the character dies: the news of it, a last portrait, and the way on.
#include "career/record.h"
#include "character/death/store.h"
#include "character/death/strings.h"
#include "core/db/connection.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "ui/avatar.h"
#include "ui/motion.h"
#include "ui/music.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/sounds.h"
#include "world/band/store.h"

#include <algorithm>

namespace game::death {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace sound = engine::sound;

constexpr int DIRGE = 2; // the channel of the sad music
constexpr const char *TICKER = "fonts/yt.ttf", *HEADLINE = "fonts/serif.ttf";
constexpr double GAP = 12;

class Death : public Scene {
    void create(const Params&) override {
        sound::pause(music::CHANNEL);
        sound::play(sounds::stream("audio/sad.mp3"), {.channel = DIRGE, .times = 3});
        store::die(db(), who());

        career::Record me = career::record(db(), who());
        page::backdrop(view());
        theme::ScreenRect screen = theme::screen();
        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
        double bottom = farewell(left, width);

        // The cards take what the words around them leave, and the candles what the cards leave.
        constexpr double WORDS = 82; // of the news
        double card = (width - GAP) / 2, grave = std::clamp(0.15 * screen.height, 58.0, 120.0);
        double room = bottom - screen.top - 2 * GAP - grave - WORDS;
        double height = std::min(room, 1.62 * card), free = room - height;
        double candles = free > 70 ? std::min(free, 96.0) : 0;
        double y = screen.top + GAP + (free - candles) / 2;
        if (Ref<Image> shaft =
                engine::addImage(view(), "images/film/shaft.png", 1.5 * width, 0.8 * screen.height)) {
            shaft->x = screen.centerX;
            shaft->y = screen.fullTop;
            shaft->anchorY = 0;
            shaft->tint = Color{0.72, 0.68, 1};
            shaft->alpha = 0.34;
        }
        if (Ref<Image> stone = engine::addImage(view(), "images/grave.png", grave, grave)) {
            stone->x = screen.centerX;
            stone->y = y + grave / 2;
            stone->alpha = 0.3;
        }
        y += grave;
        Ref<Label> title =
            kit::label(view(), strings::IS_DEAD(band::store::person(db(), who())), screen.centerX, y + 18,
                       {.font = font::black,
                        .size = 34,
                        .width = width,
                        .align = Align::CENTER,
                        .anchorX = 0.5,
                        .anchorY = 0.5});
        engine::fitText(title, {.height = 44, .smallest = 12}); // a long name takes two lines
        Ref<Label> ticker =
            kit::label(view(), "•  B R E A K I N G   N E W S  •", screen.centerX, y + 54,
                       {.font = TICKER, .size = 16, .color = color::bad, .anchorX = 0.5, .anchorY = 0.5});
        kit::shrink(ticker, width, 9);
        double rule = (width - ticker->width()) / 2 - 10;
        if (rule > 0)
            for (double x : {left, left + width - rule}) kit::rect(view(), x, y + 53, rule, 2, color::bad);
        y += WORDS;
        frontPage(left, y, card, height, me);
        portrait(left + card + GAP, y, card, height, me.sex);
        if (candles > 0) vigil(screen.centerX, y + height + candles / 2 + 4, width, 0.72 * candles);
        functions::mask(view());
    }

    void destroy() override {
        sound::stop(DIRGE);
        if (db().value<int>("SELECT tutorial FROM game") == 1) sound::resume(music::CHANNEL);
    }

    // The first page of tomorrow's paper.
    void frontPage(double x, double y, double width, double height, const career::Record& me) {
        constexpr double INSET = 12, LINE = 7, LARGEST = 25;
        constexpr Color PAPER{0.94, 0.91, 0.84}, INK{0.13, 0.1, 0.12}, GREY{0.13, 0.1, 0.12, 0.2};
        Ref<Group> page = view().add<Group>();
        page->x = x + width / 2;
        page->y = y + height / 2;
        page->rotation = -2;
        double left = -width / 2, top = -height / 2, room = width - 2 * INSET;
        kit::rect(page, left + 4, top + 6, width, height, engine::BLACK.withAlpha(0.4), 5);
        kit::rect(page, left, top, width, height, PAPER, 5);
        kit::rect(page, left + INSET, top + 11, room, 2.5, INK);
        kit::rect(page, left + INSET, top + 16, room, 0.8, INK);
        Ref<Label> text = kit::label(page,
                                     me.fullName + " aka " + i18n::named(band::store::person(db(), who())) +
                                         " Has Passed Away At " + std::to_string(me.age()),
                                     0, top + 24,
                                     {.font = HEADLINE,
                                      .size = LARGEST,
                                      .color = INK,
                                      .width = room,
                                      .align = Align::CENTER,
                                      .anchorX = 0.5});
        engine::fitText(text, {.height = std::min(0.66 * height, height - 60), .smallest = 10});
        double from = text->y + text->height() + 9, column = (room - 8) / 2; // what nobody reads today
        kit::rect(page, left + INSET, from - 4, room, 0.8, INK);
        for (double line = from + 4; line < -top - INSET; line += LINE)
            for (double side : {left + INSET, left + INSET + column + 8}) {
                bool last = line + LINE >= -top - INSET;
                kit::rect(page, side, line, last ? 0.6 * column : column, 2.6, GREY);
            }
        motion::fadeIn(page, 400);
    }

    // Candles and flowers that people have brought.
    void vigil(double middle, double y, double width, double size) {
        constexpr int THINGS[] = {94, 23, 94, 21, 94}; // of the tattoo parlour's drawings
        double step = std::min(width / 5, 1.05 * size);
        for (int i = 0; i < 5; i++) {
            double x = middle + (i - 2) * step, high = size * (i == 2 ? 1.12 : i % 2 ? 0.72 : 0.94);
            if (i % 2 == 0)
                if (Ref<Image> glow = engine::addImage(view(), "images/ui/glow.png", 2.4 * size, 2.4 * size)) {
                    glow->x = x;
                    glow->y = y - 0.25 * size;
                    glow->tint = Color{1, 0.66, 0.25};
                    glow->alpha = 0.5;
                    if (motion::enabled())
                        engine::move(glow, {.alpha = 0.28},
                                     {.time = 900 + 170.0 * i, .times = 0, .thereAndBack = true});
                }
            if (Ref<Image> thing =
                    engine::addImage(view(), "look/tattoos/" + std::to_string(THINGS[i]) + ".png", high, high)) {
                thing->x = x;
                thing->y = y + (size - high) / 2;
            }
        }
    }

    // In grey, and a moment after the screen: it takes a while to draw.
    void portrait(double x, double y, double width, double height, int sex) {
        kit::surface(view(), x, y, width, height, {.paint = Color{0.05, 0.06, 0.09}});
        Ref<Group> frame = view().add<Group>();
        frame->x = x;
        frame->y = y;
        frame->clip = engine::Box{0, 0, width, height};
        frame->clipRadius = theme::radius::card;
        Ref<Label> loading = kit::label(frame, "LOADING...", width / 2, height / 2,
                                        {.style = theme::type::caption, .anchorX = 0.5, .anchorY = 0.5});
        engine::after(1, [=, this] {
            loading->remove();
            std::optional<avatar::AvatarLook> look = avatar::load(db(), who());
            if (!look) return;
            double scale = std::min(1.4 * width / avatar::CANVAS_WIDTH, 1.1 * height / avatar::CANVAS_HEIGHT);
            avatar::draw(frame, *look,
                         {.x = width / 2 + (avatar::CANVAS_WIDTH / 2 - avatar::FACE_X) * scale,
                          .baseY = height,
                          .scale = scale,
                          .sex = sex,
                          .jail = career::DEAD});
            motion::fadeIn(frame, 600);
        });
    }

    double farewell(double left, double width) { // its top
        constexpr double HEIGHT = 50;
        double top = theme::screen().bottom - GAP - HEIGHT;
        kit::Button ok = kit::button(view(), {.label = "OK",
                                              .left = left,
                                              .top = top,
                                              .width = width,
                                              .height = HEIGHT,
                                              .radius = HEIGHT / 2,
                                              .onTap = [this] { leaveTo("home"); }});
        ok.background->fill = page::accent::purple.withAlpha(0.55);
        Ref<Label> words = kit::label(view(), strings::POSTHUMOUS, left + width / 2, top - GAP,
                                      {.size = 14,
                                       .color = color::textDim,
                                       .width = width,
                                       .align = Align::CENTER,
                                       .anchorX = 0.5,
                                       .anchorY = 1});
        return top - GAP - words->height() - GAP;
    }
};

const scenes::Entry<Death> death("death");

} // namespace
} // namespace game::death
