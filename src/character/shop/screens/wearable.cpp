// CLOTHES and JEWELRY: what there is to buy, each piece on a body.
#include "career/record.h"
#include "character/look/editor.h"
#include "character/shop/counter.h"
#include "core/db/connection.h"
#include "engine/shapes.h"
#include "ui/icons.h"

namespace game::shop {

namespace {

using namespace ui;
using store::Goods, store::Item;
namespace editor = look::editor;
namespace color = theme::color;

class Wearables : public Counter {
protected:
    Wearables(Goods goods, std::string title, std::string wardrobe)
        : Counter(goods, std::move(title), HEIGHT), wardrobe(std::move(wardrobe)) {}
    int sex = 1;
    editor::Features look;
    virtual void preview(Group& parent, double x, double y, double size, int id) const = 0;

private:
    static constexpr double HEIGHT = 136;
    const std::string wardrobe; // where it is put on

    void create(const Params& params) override {
        sex = career::record(db(), who()).sex;
        look = avatar::load(db(), who()).value_or(avatar::AvatarLook{}).look;
        Counter::create(params);
    }

    void wear(Group& card, double right) {
        constexpr double WIDTH = 62, TALL = 24, TOP = 16;
        Ref<Rect> pill = kit::rect(card, right - WIDTH, TOP, WIDTH, TALL, color::good.withAlpha(0.25), TALL / 2);
        kit::label(card, "WEAR", right - WIDTH / 2, TOP + TALL / 2,
                   {.font = theme::font::black, .size = 12, .centred = true, .fit = WIDTH - 12});
        kit::tapArea(
            card, right - WIDTH - 8, 0, WIDTH + 16, 44, [this] { leaveTo(wardrobe); }, pill);
    }

    void draw(Group& card, double width, const Item& item) override {
        constexpr double SIZE = 116;
        const double BUTTON = std::min(124.0, width - SIZE - 10 - 2 * 14);
        kit::rect(card, 10, 10, SIZE, SIZE, color::background.withAlpha(0.35), 14);
        preview(card, 10 + SIZE / 2, HEIGHT / 2, SIZE, item.id);
        double right = width - 14;
        double lifted = item.bought ? 0 : 18; // what is for sale has only two lines
        crown(card, SIZE + 24, 28 + lifted, item);
        if (item.worn) icons::draw(card, "clothes", right - 10, 28, 20, color::good);
        if (item.bought && !item.worn) wear(card, right);
        if (item.bought && !item.flexed) flexButton(card, right - BUTTON, 46, BUTTON, item);
        priceButton(card, right - BUTTON, 88 - lifted, BUTTON, item);
    }
};

class Clothes : public Wearables {
public:
    Clothes() : Wearables(Goods::CLOTHES, "CLOTHES", "look_cloth") {}

private:
    void preview(Group& parent, double x, double y, double size, int id) const override {
        editor::outfit(parent, x, y, size, look, sex, id);
    }
};

class Jewelry : public Wearables {
public:
    Jewelry() : Wearables(Goods::JEWELRY, "JEWELRY", "look_jew") {}

private:
    void preview(Group& parent, double x, double y, double size, int id) const override {
        editor::jewel(parent, x, y, size, look, sex, id);
    }
};

const scenes::Entry<Clothes> clothes("clothes");
const scenes::Entry<Jewelry> jewelry("jewelry");

} // namespace
} // namespace game::shop
