#include "week/home/stage.h"

#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "progress/sandbox/schema.h"
#include "ui/avatar.h"
#include "ui/fame.h"
#include "ui/icons.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "week/home/look.h"
#include "week/home/model.h"
#include "week/home/strings.h"

#include <algorithm>
#include <cmath>

namespace game::home::stage {

namespace {

using namespace ui;
using look::press;
using model::GAP;
namespace color = theme::color;
namespace font = theme::font;

constexpr double FRAME_RADIUS = 24, INSET = 10; // of the frame, and of what stands in it
constexpr double LOW = 60;                      // cards below this height keep their texts on one line

struct Stage {
    Scene& scene;
    Ref<Group> stage;
    WeekState state;
    double width, height;
    bool beside;
    fame::FameStyle level;

    kit::Handler to(const std::string& name) const {
        return [&scene = scene, name] { scene.leaveTo(name); };
    }

    // The figure stands in a frame and may look out at its top.
    void draw() {
        constexpr double ROWS = 800,
                         WIDEST = 236; // of the portrait that are seen; from its middle to any hair's end
        double x = beside ? 0.28 * width : width / 2;
        double size = std::min({height, width, (x - 5) / WIDEST * ROWS});
        frame(x, height - 0.6 * size);

        constexpr double ABOVE = 40;
        Ref<Group> inside = stage->add<Group>();
        inside->clip = engine::Box{0, -ABOVE, width, height + ABOVE};
        inside->clipRadius = FRAME_RADIUS;
        Ref<Group> figure = inside->add<Group>();
        figure->x = x;
        figure->y = height;
        portrait(figure, size / ROWS);

        if (beside)
            standing();
        else
            pill();
        double button = height < 140 ? 28 : 34;
        roundButton(INSET, button, "edit", to("home_customize"));
        if (sandbox::schema::isSandbox(scene.db(), scene.who()))
            roundButton(INSET + button + GAP, button, "settings", to("sandbox_edit"), color::gold);
    }

    // Light in the colour of the fame, and rings like those of a loudspeaker, around the head.
    void frame(double x, double y) {
        double radius = 0.36 * std::min(height, width);
        Ref<Group> frame = stage->add<Group>();
        frame->clip = engine::Box{0, 0, width, height};
        frame->clipRadius = FRAME_RADIUS;
        Ref<Rect> ground = kit::rect(frame, 0, 0, width, height, engine::WHITE);
        ground->fill = engine::Gradient{level.color.withAlpha(0.05), level.color.withAlpha(0.22)};
        Ref<Group> glow = frame->add<Group>();
        glow->x = x;
        glow->y = y;
        glow->blur = 0.4 * radius;
        Ref<Circle> disc = glow->add<Circle>(radius);
        disc->fill = level.color.withAlpha(0.6);
        for (int i = 0; i < 5; i++) {
            Ref<Circle> ring = frame->add<Circle>(radius * (1 + 0.42 * i));
            ring->x = x;
            ring->y = y;
            ring->fill = Paint{};
            ring->stroke = engine::Stroke{.paint = level.color.withAlpha(0.3 - 0.055 * i), .width = 1.2};
        }
        Ref<Rect> rim = kit::rect(stage, 0.5, 0.5, width - 1, height - 1, engine::WHITE, FRAME_RADIUS - 0.5);
        rim->fill = Paint{};
        rim->stroke =
            engine::Stroke{.paint = engine::Gradient{engine::WHITE.withAlpha(0.22), engine::WHITE.withAlpha(0.06)}};
    }

    // Its many pictures come a moment after the screen, the first time.
    void portrait(Ref<Group> figure, double scale) {
        if (motion::remember("home.portrait", scene.who()) == scene.who()) return drawPortrait(figure, scale);
        Ref<engine::Label> loading = kit::label(figure, strings::LOADING + "...", 0, -400 * scale,
                                                {.style = theme::type::caption, .anchorX = 0.5, .anchorY = 0.5});
        engine::after(50, [=, stage = *this] {
            loading->remove();
            stage.drawPortrait(figure, scale);
            motion::fadeIn(figure, 200);
        });
    }
    void drawPortrait(Ref<Group> figure, double scale) const {
        constexpr double HEAD_TOP = 667, HEAD_WIDTH = 250, HEAD_HEIGHT = 345; // from the portrait's foot
        std::optional<avatar::AvatarLook> look = avatar::load(scene.db(), scene.who());
        if (!look) return;
        avatar::draw(figure, *look,
                     {.x = (avatar::CANVAS_WIDTH / 2 - avatar::FACE_X) * scale,
                      .scale = scale,
                      .sex = state.sex,
                      .jail = state.jail});
        kit::tapArea(figure, -HEAD_WIDTH / 2 * scale, -HEAD_TOP * scale, HEAD_WIDTH * scale, HEAD_HEIGHT * scale,
                     to("look"), figure);
    }

    void roundButton(double y, double size, const std::string& icon, kit::Handler onTap, Paint tint = {}) {
        kit::Glass glass =
            kit::glass(stage, INSET, y, size, size, {.radius = size / 2, .soft = true, .tint = tint});
        icons::draw(glass.group, icon, size / 2, size / 2, 0.45 * size);
        press(glass, std::move(onTap));
    }

    // Fame and popularity, beside the character.
    void standing() {
        double badge = std::clamp((height - GAP) / 2 - INSET, 38.0, 88.0);
        double x = badge < LOW ? 0.43 * width : width / 2 + GAP,
               w = width - x - INSET; // a small figure leaves more
        double y = (height - 2 * badge - GAP) / 2;
        kit::Glass fame = kit::glass(stage, x, y, w, badge);
        double inset = w < 120 ? 10 : 16;
        Ref<engine::Label> number = kit::label(fame.group, level.label, inset, badge / 2,
                                               {.font = font::black,
                                                .size = std::min(0.55, 0.3 * w / badge) * badge,
                                                .color = level.color,
                                                .anchorY = 0.5});
        double words = inset + number->width() + inset / 2 + 2;
        auto word = [&](const char* text, double y, theme::TypeStyle style) {
            Ref<engine::Label> label = kit::label(fame.group, text, words, y, {.style = style, .anchorY = 0.5});
            kit::shrink(label, w - words - inset + 4, 7, 0.5);
        };
        word("FAME", badge / 2 - 7, {font::black, 13});
        word("LEVEL", badge / 2 + 8, {font::semi, 11, color::textDim});
        press(fame, to("famerate"));

        kit::Glass card = kit::glass(stage, x, y + badge + GAP, w, badge);
        popularityCard(card.group, w, badge);
        press(card, to("popularity_detail"));
    }

    void popularityCard(Group& card, double w, double h) {
        bool low = h < LOW; // the figure stands beside its caption
        double inset = low ? 12 : 14, inside = w - 2 * inset, line = low ? 0.36 * h : 0.52 * h;
        Ref<engine::Label> caption =
            kit::label(card, "POPULARITY", inset, low ? line : 0.22 * h,
                       {.font = font::semi, .size = 10, .color = color::textDim, .anchorY = 0.5});
        Ref<engine::Label> value = kit::label(card, popularity(state.popularity), inset, line,
                                              {.font = font::black, .size = low ? 13.0 : 22.0, .anchorY = 0.5});
        Ref<engine::Label> most =
            kit::label(card, "/ 100", 0, line + (low ? 0.5 : 2),
                       {.font = font::semi, .size = low ? 8.5 : 11.0, .color = color::textDim, .anchorY = 0.5});
        if (low) value->x = w - inset - most->width() - 3 - value->width();
        most->x = value->x + value->width() + (low ? 3 : 5);
        kit::shrink(caption, low ? value->x - inset - 6 : inside, 7, 0.5);

        std::optional<double> before = motion::remember("home.popularity", state.popularity);
        motion::countTo(value, before, state.popularity, popularity, {.delay = 200});
        double y = low ? 0.72 * h : 0.8 * h;
        kit::ProgressBar bar =
            kit::progressBar(card, inset, y - 2.5, inside, 5, state.popularity / 100, color::bad);
        if (!bar.bar || !before || !motion::navigating()) return;
        double to = bar.bar->w;
        bar.bar->w = std::clamp(inside * *before / 100, 5.0, inside);
        engine::move(bar.bar, {.width = to},
                     {.time = motion::COUNT_MS, .delay = 200, .easing = engine::ease::outQuad});
    }

    // A good week may lift it above 100 until the next one begins.
    static std::string popularity(double value) {
        return functions::plain(std::round(std::min(value, 100.0) * 10) / 10);
    }

    void pill() {
        constexpr double HEIGHT = 24, SIDE = 10;
        Ref<Group> texts = stage->add<Group>();
        Ref<engine::Label> number =
            kit::label(texts, level.label, SIDE, HEIGHT / 2,
                       {.font = font::black, .size = 13, .color = level.color, .anchorY = 0.5});
        Ref<engine::Label> words =
            kit::label(texts, "POPULARITY " + popularity(state.popularity), SIDE + number->width() + 6, HEIGHT / 2,
                       {.font = font::semi, .size = 9, .anchorY = 0.5});
        double w = words->x + words->width() + SIDE;
        kit::Glass glass =
            kit::glass(stage, width - w - INSET, INSET, w, HEIGHT, {.radius = HEIGHT / 2, .soft = true});
        texts->moveTo(glass.group);
        press(glass, to("popularity_detail"));
    }
};

} // namespace

void draw(Scene& scene, Group& parent, const WeekState& state, const Frame& frame) {
    Stage{scene, parent, state, frame.width, frame.height, frame.stats, fame::style(state.fameTier)}.draw();
}

} // namespace game::home::stage
