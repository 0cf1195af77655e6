// STORY MODE: what the sequel will bring.
#include "engine/shapes.h"
#include "engine/text.h"
#include "shell/title/look.h"
#include "ui/icons.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::slots {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

namespace {

class Planned : public Scene {
    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), "STORY MODE", {.onBack = [this] { leaveTo("modes"); }});
        page::scroll(view(), top, [this, top](Group& content, double width) {
            double y = announcement(content, width) + page::GAP;
            for (auto [text, icon] : {std::pair("A written life from broke to rich, told in scenes", "library"),
                                      {"Choices that change your fans, your friends and your fame", "artists"},
                                      {"Until then: play the full CAREER, from 1970 to today", "play"}}) {
                page::Row row =
                    page::row(content, y, width, 60, {.accent = page::accent::pink, .icon = icons::get(icon)});
                engine::fitText(
                    kit::label(
                        content, text, row.contentLeft, y + 30,
                        {.font = font::semi, .size = 14, .width = width - row.contentLeft - 14, .anchorY = 0.5}),
                    {.height = 52, .smallest = 9, .step = 0.5});
                y += 60 + page::GAP;
            }
            Ref<Label> wish =
                kit::label(content, "Tell us what you want in Glowmont 2 - write your ideas on our Instagram or X!",
                           width / 2, y + 10,
                           {.font = font::semi,
                            .size = 14,
                            .color = color::gold,
                            .width = width - 24,
                            .align = Align::CENTER,
                            .anchorX = 0.5});
            y += 10 + wish->height() + 14;
            double half = (width - page::GAP) / 2;
            pill(content, "INSTAGRAM", 0, y, half, color::hot, title::look::INSTAGRAM);
            pill(content, "X", half + page::GAP, y, half, Color{0.07, 0.07, 0.08}, title::look::X);
            page::ornament(view(), top + y + 44, "images/clapper.png", page::accent::purple);
            return y + 44;
        });
        functions::mask(view());
    }

    double announcement(Group& content, double width) {
        constexpr double HEIGHT = 168;
        kit::surface(content, 0, 0, width, HEIGHT,
                     {.paint = engine::Gradient{{0.52, 0.08, 0.38}, {0.2, 0.07, 0.38}}});
        auto centred = [&](const char* text, double y, const kit::LabelOptions& options) {
            kit::LabelOptions own = options;
            own.align = Align::CENTER;
            own.anchorX = own.anchorY = 0.5;
            return kit::label(content, text, width / 2, y, own);
        };
        centred("PLANNED IN", 42, {.font = font::black, .size = 14, .alpha = 0.8});
        Ref<Label> name = centred("GLOWMONT 2!", 80, {.font = font::black, .size = 42, .color = color::hot});
        kit::shrink(name, width - 32, 16);
        centred("The story mode is coming in the sequel.", 126,
                {.font = font::medium, .size = 14, .width = width - 48});
        return HEIGHT;
    }

    void pill(Group& content, const char* text, double x, double y, double width, Color color,
              const char* setting) {
        Ref<Rect> ground = kit::rect(content, x, y, width, 44, color, 22);
        ground->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.16), .width = 1};
        kit::label(content, text, x + width / 2, y + 22,
                   {.font = font::black, .size = 14, .anchorX = 0.5, .anchorY = 0.5});
        kit::onTap(ground, [this, setting] { title::look::visit(view(), setting); });
    }
};

const scenes::Entry<Planned> planned("planned");

} // namespace
} // namespace game::slots
