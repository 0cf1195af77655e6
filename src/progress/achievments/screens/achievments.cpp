// WORLD RECORDS: the career's best beside the best there ever was.
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "progress/achievments/store.h"
#include "ui/listscene.h"
#include "ui/motion.h"

#include <algorithm>

namespace game::achievments {

namespace {

using namespace ui;
using store::Record;
namespace color = theme::color;
namespace font = theme::font;

class Achievments : public ListScene {
    Header header() override {
        return {"WORLD RECORDS", {.onBack = [this] { leaveTo("actions"); }}};
    }

    double draw(Group& content, double width) override {
        std::vector<Record> records = store::records(db(), who());
        double y = summary(content, width, records);
        for (const Record& record : records) y = card(content, y, width, record);
        return y - page::GAP;
    }

    static double summary(Group& content, double width, const std::vector<Record>& records) {
        constexpr double HEIGHT = 76, CUP = 34, LEFT = 64;
        constexpr Color GOLD{0.42, 0.3, 0.06}, SLATE{0.16, 0.19, 0.25};
        kit::surface(content, 0, 0, width, HEIGHT,
                     {.radius = page::ROW_RADIUS, .paint = engine::Gradient{GOLD, SLATE, engine::Toward::RIGHT}});
        Ref<Image> cup = content.add<Image>("images/cup.png", CUP, CUP);
        cup->x = LEFT / 2 + 2;
        cup->y = HEIGHT / 2;
        std::string broken = std::to_string(std::ranges::count_if(records, &Record::broken));
        kit::label(content, broken + " of " + std::to_string(records.size()) + " world records broken", LEFT, 30,
                   {.font = font::black, .size = 15, .anchorY = 0.5, .fit = width - LEFT - 12});
        kit::label(content, "Real-world records, as they stood in 2026", LEFT, 51,
                   {.size = 12, .color = color::textDim, .anchorY = 0.5, .fit = width - LEFT - 12});
        return HEIGHT + page::GAP;
    }

    static double card(Group& content, double y, double width, const Record& record) {
        constexpr Color DARK_GOLD{0.24, 0.2, 0.08}, RIM{1, 0.8, 0.3};
        bool broken = record.broken();
        double height = broken ? 128 : 112, half = width / 2;
        Color tint = broken ? color::gold : color::accent;
        Ref<Rect> ground = kit::surface(
            content, 0, y, width, height,
            {.radius = page::ROW_RADIUS, .paint = broken ? Paint(DARK_GOLD) : Paint(color::surfaceRaised)});
        if (broken) ground->stroke = engine::Stroke{.paint = RIM, .width = 1.5};
        auto text = [&](const std::string& text, double x, double top, const char* font, double size, Color color,
                        double room, double smallest) {
            kit::shrink(kit::label(content, text, x, y + top,
                                   {.font = font, .size = size, .color = color, .centred = true}),
                        room, smallest);
        };
        text(record.title, half, 18, font::bold, 10, broken ? color::gold : color::textDim, width - 32, 7);
        text(record.record, half / 2, 46, font::black, 21, color::textDim, half - 28, 10);
        text(record.holder, half / 2, 69, font::regular, 11, color::textDim, half - 28, 7);
        text("x", half, 46, font::regular, 13, color::textDim, 20, 7);
        text(record.shown, half * 1.5, 46, font::black, 21, tint, half - 28, 10);
        text(record.item, half * 1.5, 69, font::regular, 11, color::text, half - 28, 7);

        double track = width - 32, bar = y + 88;
        kit::rect(content, 16, bar, track, 6, engine::WHITE.withAlpha(0.08), 3);
        if (double part = record.progress(); part > 0) {
            double end = std::max(6.0, track * part);
            Ref<Rect> fill = kit::rect(content, 16, bar, end, 6, tint, 3);
            if (motion::entering()) {
                fill->w = 6;
                engine::move(fill, {.width = end}, {.time = 500, .easing = engine::ease::outCubic});
            }
        }
        if (broken)
            motion::pop(kit::label(content, "WORLD RECORD BROKEN", half, y + 111,
                                   {.font = font::black, .size = 10, .color = color::gold, .centred = true}),
                        1.3, 300);
        return y + height + page::GAP;
    }
};

const scenes::Entry<Achievments> entry("achievments");

} // namespace
} // namespace game::achievments
