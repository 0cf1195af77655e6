// WORLD RECORDS: the career's best beside the best there ever was.
#include "core/i18n/i18n.h"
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

constexpr i18n::TextOf<"a record against one's own figure"> VERSUS = "vs";

class Achievments : public ListScene {
    Header header() override {
        return {"WORLD RECORDS", {.onBack = [this] { goBack("actions"); }}};
    }

    double draw(Group& content, double width) override {
        std::vector<Record> records = store::records(db(), who());
        double y = summary(content, width, records);
        for (const Record& record : records) y = card(content, y, width, record);
        return y - page::GAP;
    }

    static double summary(Group& content, double width, const std::vector<Record>& records) {
        auto broken = std::ranges::count_if(records, &Record::broken);
        return page::banner(
            content, 0, width,
            {.title = std::to_string(broken) + " of " + std::to_string(records.size()) + " world records broken",
             .text = "Real-world records, as they stood in 2026",
             .picture = "images/awards/crown.png",
             .tint = color::gold,
             .part = double(broken) / double(std::max<size_t>(1, records.size()))});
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
        text(i18n::named(record.holder), half / 2, 69, font::regular, 11, color::textDim, half - 28, 7);
        text(VERSUS, half, 46, font::semi, 12, color::textDim, 24, 7);
        text(record.shown, half * 1.5, 46, font::black, 21, tint, half - 28, 10);
        text(i18n::named(record.item), half * 1.5, 69, font::regular, 11, color::text, half - 28, 7);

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
