// VEHICLES and REAL ESTATE: a photo of each, with what it costs to keep.
#include "character/shop/counter.h"
#include "character/shop/strings.h"
#include "core/numbers.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "ui/icons.h"

namespace game::shop {

namespace {

using namespace ui;
using store::Goods, store::Item;
namespace color = theme::color;
namespace font = theme::font;

class Property : public Counter {
protected:
    struct Options {
        Goods goods;
        std::string title, pictures, icon, week;
    };
    explicit Property(Options options)
        : Counter(options.goods, options.title, HEIGHT), options(std::move(options)) {}

private:
    static constexpr double PHOTO = 150, BAND = 30, INSET = 8, HEIGHT = PHOTO + 2 * INSET + BUTTON_HEIGHT;
    const Options options;

    void draw(Group& card, double width, const Item& item) override {
        constexpr double RADIUS = theme::radius::card;
        photo(card, width, options.pictures + std::to_string(item.id) + ".jpg")->corners = {RADIUS, RADIUS, 0, 0};
        kit::rect(card, 0, PHOTO - BAND, width, BAND, engine::BLACK.withAlpha(0.55));
        double middle = PHOTO - BAND / 2;
        crown(card, 12, middle, item);
        kit::label(card, functions::dollars(item.cost) + "/" + options.week, width - 12, middle,
                   {.font = font::bold, .size = 13, .anchorX = 1, .anchorY = 0.5});

        double left = INSET, y = PHOTO + INSET;
        if (item.bought && !item.flexed) {
            constexpr double FLEX = 124;
            flexButton(card, left, y, FLEX, item);
            left += FLEX + INSET;
        }
        priceButton(card, left, y, width - left - INSET, item);
    }

    Ref<Rect> photo(Group& card, double width, const std::string& file) const {
        Ref<Rect> area = kit::rect(card, 0, 0, width, PHOTO, color::background.withAlpha(0.35));
        if (engine::files::find(file)) {
            area->fill = engine::PictureFill{.file = file};
        } else {
            double middle = (PHOTO - BAND) / 2;
            icons::draw(card, options.icon, width / 2, middle - 10, 40, color::textDim.withAlpha(0.5));
            kit::label(card, "PHOTO UNAVAILABLE", width / 2, middle + 28,
                       {.font = font::semi, .size = 11, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        }
        return area;
    }
};

class Vehicles : public Property {
public:
    Vehicles() : Property({Goods::VEHICLES, "VEHICLES", "images/veh/", "car", houses_strings::WEEK}) {}
};

class Houses : public Property {
public:
    Houses() : Property({Goods::HOUSES, "REAL ESTATE", "images/houses/", "house", houses_strings::WEEK}) {}
};

const scenes::Entry<Vehicles> vehicles("vehicles");
const scenes::Entry<Houses> houses("houses");

} // namespace
} // namespace game::shop
