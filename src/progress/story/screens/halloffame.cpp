// HALL OF FAME: all careers that have retired, the best first. A tap tells the story of one.
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "progress/story/ending.h"
#include "progress/story/store.h"
#include "ui/icons.h"
#include "ui/listscene.h"

namespace game::story {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

class HallOfFame : public ListScene {
    Header header() override {
        // Nothing leads back into a career that has retired.
        bool over = ending::of(db(), who()).has_value();
        return {strings::HALL, {.onBack = [this, over] { leaveTo(over ? "menu" : "legacy"); }}};
    }

    double draw(Group& content, double width) override {
        double y = leaderboard(content, width);
        std::vector<store::HallEntry> hall = store::hall(db());
        if (hall.empty())
            return page::blank(content, width, y, strings::EMPTY_HALL, icons::get("fame"), accent::gold);
        for (size_t i = 0; i < hall.size(); i++) y = row(content, y, width, hall[i], i + 1);
        return y - page::GAP;
    }

    double leaderboard(Group& content, double width) {
        constexpr double HEIGHT = 60;
        page::Row row = page::row(content, 0, width, HEIGHT,
                                  {.accent = accent::teal, .icon = "images/cup.png", .chevron = true});
        kit::shrink(kit::label(content, strings::GLOBAL_LEADERBOARD, row.contentLeft, HEIGHT / 2,
                               {.font = font::black, .size = 15, .anchorY = 0.5}),
                    width - row.contentLeft - 30, 10, 0.5);
        kit::onTap(row.surface, [this] { leaveTo("global_leaderboard"); });
        return HEIGHT + page::GAP;
    }

    double row(Group& content, double y, double width, const store::HallEntry& entry, size_t rank) {
        constexpr double HEIGHT = 68;
        page::Row row =
            page::row(content, y, width, HEIGHT, {.accent = accent::gold, .glyph = std::to_string(rank)});
        Ref<Label> score =
            kit::label(content, functions::comma(entry.score), width - 18, y + HEIGHT / 2,
                       {.font = font::black, .size = 24, .color = color::gold, .anchorX = 1, .anchorY = 0.5});
        Ref<Label> name = kit::label(content, entry.name, row.contentLeft, y + HEIGHT / 2 - 11,
                                     {.font = font::black, .size = 16, .anchorY = 0.5});
        kit::shrink(name, width - row.contentLeft - score->width() - 30, 8);
        kit::label(content, i18n::tr(entry.tier) + " - " + std::to_string(entry.year), row.contentLeft,
                   y + HEIGHT / 2 + 12,
                   {.font = font::medium, .size = 12, .color = color::textDim, .anchorY = 0.5});
        kit::onTap(row.surface, [this, entry] {
            kit::dialog(view(),
                        {.title = entry.name, .text = store::epilogue(entry), .answers = {{strings::CLOSE}}});
        });
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<HallOfFame> entry("halloffame");

} // namespace
} // namespace game::story
