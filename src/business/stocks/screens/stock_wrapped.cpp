// The year on the market in four pictures. A tap anywhere leads on.
#include "business/stocks/look.h"
#include "business/stocks/schema.h"
#include "business/stocks/strings.h"
#include "engine/app.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::stocks {

namespace {

using namespace ui;
namespace color = look::color;
namespace font = look::font;

class StockWrapped : public Scene {
    static constexpr int SLIDES = 4;
    store::WrappedStats stats;
    int year = 0, slide = 0;
    Ref<Group> page;

    void create(const Params& params) override {
        year = params["year"].whole(week::state::stored(db(), who()).year);
        if (schema::enabled) stats = store::wrapped(db(), who(), year);
        page = view().add<Group>();
        draw();
        theme::ScreenRect screen = theme::screen();
        Ref<Rect> area = kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight,
                                   engine::BLACK.withAlpha(0.01));
        area->name = "back"; // there is no other way out
        area->onTap([this](const engine::Tap&) {
            kit::haptic();
            if (++slide < SLIDES)
                draw();
            else
                leave();
            return true;
        });
        functions::mask(view());
    }

    void leave() {
        Params there = params()["back"].record();
        if (!there.has("tab")) there.set("tab", "home");
        leaveTo("vevedizir", there);
    }

    // ---- one slide; its lines come one after the other

    size_t shown = 0;
    Ref<Label> line(const std::string& text, double part, double size, Color tint = color::text,
                    const char* face = font::display) {
        theme::ScreenRect screen = theme::screen();
        Ref<Label> label = kit::label(page, text, screen.centerX, screen.top + screen.height * part,
                                      {.font = face,
                                       .size = size,
                                       .color = tint,
                                       .width = screen.width - 48,
                                       .align = Align::CENTER,
                                       .anchorX = 0.5,
                                       .anchorY = 0.5});
        appear(label);
        return label;
    }
    void appear(Ref<Object> object) {
        if (motion::enabled()) motion::slideIn(object, 0, 16, 380, 80 + 90 * double(++shown));
    }

    void draw() {
        constexpr Color GROUNDS[SLIDES] = {
            {0.1, 0.05, 0.03}, {0.03, 0.09, 0.06}, {0.05, 0.05, 0.11}, {0.09, 0.07, 0.02}};
        theme::ScreenRect screen = theme::screen();
        engine::Box all = engine::app::screen();
        page->clear();
        shown = 0;
        kit::rect(page, all.x, all.y, all.width, all.height, GROUNDS[slide]);
        double w = (screen.width - 32 - 6 * (SLIDES - 1)) / SLIDES;
        for (int i = 0; i < SLIDES; i++)
            kit::rect(page, screen.left + 16 + (w + 6) * i, screen.top + 12, w, 3,
                      engine::WHITE.withAlpha(i <= slide ? 0.9 : 0.25), 1.5);

        if (slide == 0) {
            Ref<Group> mark = page->add<Group>();
            mark->x = screen.centerX;
            mark->y = screen.top + screen.height * 0.34;
            look::logo(mark, 0, 0, 64);
            appear(mark);
            engine::fitText(line(strings::WRAPPED(std::to_string(year)), 0.5, 30, color::text, font::bold),
                            {.height = 44}); // one line
            line(strings::WRAPPED_OPEN, 0.58, 16, color::dim);
        } else if (slide == 1) {
            line(strings::WRAPPED_RETURN, 0.32, 18, color::dim);
            Ref<Label> figure = line(look::percent(stats.ret), 0.43, 60, look::trend(stats.ret), font::bold);
            if (motion::enabled()) {
                constexpr int STEPS = 20;
                figure->text = look::percent(0);
                engine::every(35, STEPS, [figure, ret = stats.ret](int step) {
                    figure->text = look::percent(ret * step / STEPS);
                });
            }
            line(strings::WRAPPED_VS(look::percent(stats.star)), 0.54, 16, color::dim);
            if (std::abs(stats.ret - stats.star) >= 0.0005) {
                bool beat = stats.ret > stats.star;
                line(beat ? strings::WRAPPED_BEAT : strings::WRAPPED_LOST, 0.61, 18,
                     beat ? color::up : color::ember, font::bold);
            }
        } else if (slide == 2) {
            if (stats.winner) {
                line(strings::WRAPPED_WINNER, 0.26, 16, color::dim);
                line(stats.winner->name, 0.34, 28, color::text, font::bold);
                line(look::percent(stats.winner->move), 0.41, 28, look::trend(stats.winner->move), font::bold);
            }
            if (stats.loser) {
                line(strings::WRAPPED_LOSER, 0.56, 16, color::dim);
                line(stats.loser->name, 0.63, 24, color::text, font::bold);
                line(look::percent(stats.loser->move), 0.69, 22, look::trend(stats.loser->move), font::bold);
            }
        } else {
            line(strings::WRAPPED_INCOME, 0.3, 16, color::dim);
            line(look::money(stats.income), 0.38, 36, color::up, font::bold);
            line(strings::WRAPPED_TRADES, 0.55, 16, color::dim);
            line(std::to_string(stats.trades), 0.63, 44, color::text, font::bold);
        }
        line(strings::WRAPPED_TAP, 0.93, 13, engine::WHITE.withAlpha(0.5));
    }
};

const scenes::Entry<StockWrapped> entry("stock_wrapped");

} // namespace
} // namespace game::stocks
