// FACTORIES: each makes one kind of merchandise, earns with the artist's fame and costs the same every week.
#include "career/week/state.h"
#include "character/shop/counter.h"
#include "character/shop/economy.h"
#include "character/shop/strings.h"
#include "core/numbers.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"

#include <algorithm>

namespace game::merch {

namespace {

using namespace ui;
using shop::store::Goods, shop::store::Item;
namespace color = theme::color;
namespace font = theme::font;

class Factories : public shop::Counter {
public:
    Factories() : Counter(Goods::FACTORIES, "FACTORIES", HEIGHT) {}

private:
    static constexpr double HEIGHT = 136;

    void draw(Group& card, double width, const Item& item) override {
        constexpr double INSET = 10;
        const double SIZE = std::min(HEIGHT - 2 * INSET, 0.36 * width), LEFT = SIZE + 24;
        double room = width - LEFT - 12;
        std::string file = "images/merch/" + std::to_string(item.id) + ".jpg";
        Ref<Rect> picture =
            kit::rect(card, INSET, (HEIGHT - SIZE) / 2, SIZE, SIZE, color::background.withAlpha(0.35), 14);
        if (engine::files::find(file))
            picture->fill = engine::PictureFill{.file = file};
        else
            icons::draw(card, "merch", INSET + SIZE / 2, HEIGHT / 2, 40, color::textDim.withAlpha(0.5));

        auto line = [&](const std::string& text, double y, double size, double smallest, Color tint) {
            kit::shrink(
                kit::label(
                    card, text, LEFT, y,
                    {.font = size > 12 ? font::black : font::semi, .size = size, .color = tint, .anchorY = 0.5}),
                room, smallest);
        };
        WeekState me = week::state::load(db(), who());
        int64_t income = shop::economy::merchIncome(double(item.gain), me.popularity, me.fameTier, me.level);
        line(strings::FACTORIES.at(size_t(item.id - 1)), 24, 15, 9, color::text);
        line(strings::INCOME + ": $" + functions::comma(income) + " / " + strings::WEEK, 47, 11, 8, color::good);
        line(strings::SPENDING + ": -$" + functions::comma(item.cost) + " / " + strings::WEEK, 66, 11, 8,
             color::bad);
        priceButton(card, LEFT, HEIGHT - INSET - BUTTON_HEIGHT, room, item);
    }
};

const scenes::Entry<Factories> factories("merch");

} // namespace
} // namespace game::merch
