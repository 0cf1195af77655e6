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

        // The cards take what the words around them leave, as far as the portrait fills them.
        constexpr double WORDS = 78; // of the news
        double card = (width - GAP) / 2, grave = std::clamp(0.17 * screen.height, 64.0, 130.0);
        double room = bottom - screen.top - 2 * GAP - grave - WORDS;
        double height = std::min(room, 1.75 * card), y = screen.top + GAP + (room - height) / 2;
        if (Ref<Image> stone = engine::addImage(view(), "images/grave.png", grave, grave)) {
            stone->x = screen.centerX;
            stone->y = y + grave / 2;
            stone->alpha = 0.3;
        }
        y += grave;
        Ref<Label> title =
            kit::label(view(), band::store::person(db(), who()) + " " + strings::IS_DEAD, screen.centerX, y + 18,
                       {.font = font::black,
                        .size = 34,
                        .width = width,
                        .align = Align::CENTER,
                        .anchorX = 0.5,
                        .anchorY = 0.5});
        engine::fitText(title, {.height = 44, .smallest = 12}); // a long name takes two lines
        Ref<Label> ticker =
            kit::label(view(), "•  B R E A K I N G   N E W S  •", screen.centerX, y + 53,
                       {.font = TICKER, .size = 16, .color = color::bad, .anchorX = 0.5, .anchorY = 0.5});
        kit::shrink(ticker, width, 9);
        y += WORDS;
        headline(left, y, card, height, me);
        portrait(left + card + GAP, y, card, height, me.sex);
        functions::mask(view());
    }

    void destroy() override {
        sound::stop(DIRGE);
        if (db().value<int>("SELECT tutorial FROM game") == 1) sound::resume(music::CHANNEL);
    }

    void headline(double x, double y, double width, double height, const career::Record& me) {
        constexpr double INSET = 14;
        kit::surface(view(), x, y, width, height, {.paint = color::surfaceRaised});
        Ref<Label> text = kit::label(view(),
                                     me.fullName + " aka " + band::store::person(db(), who()) +
                                         " Has Passed Away At " + std::to_string(me.age()),
                                     x + width / 2, y + height / 2,
                                     {.font = HEADLINE,
                                      .size = 26,
                                      .width = width - 2 * INSET,
                                      .align = Align::CENTER,
                                      .anchorX = 0.5,
                                      .anchorY = 0.5});
        engine::fitText(text, {.height = height - 2 * INSET, .smallest = 10});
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
                          .jail = 2});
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
