#include "character/shop/counter.h"

#include "career/record.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/page.h"
#include "ui/sounds.h"

namespace game::shop {

using namespace ui;
using store::Goods, store::Item;
namespace color = theme::color;
namespace font = theme::font;

void Counter::create(const Params&) {
    store::stock(db(), who(), goods);
    items = store::forSale(db(), who(), goods);
    std::string subtitle;
    if (goods != Goods::FACTORIES) {
        store::Prestige prestige = store::prestige(db(), who(), goods);
        subtitle = "prestige " + functions::comma(prestige.owned) + " / " + functions::comma(prestige.all);
    }
    page::backdrop(view());
    double top = page::header(
        view(), title,
        {.onBack = [this] { goBack("studio"); }, .subtitle = subtitle, .cash = career::record(db(), who()).cash});
    page::rows(view(), top, items.size(), height, [this](Group& card, double width, size_t i) {
        kit::surface(card, 0, 0, width, height, {.paint = color::surfaceRaised});
        draw(card, width, items[i]);
    });
    functions::mask(view());
}

namespace {

// `before` the text a picture may stand.
void button(Group& card, double x, double y, double width, double height, const std::string& text, Color tint,
            const std::string& name, kit::Handler onTap, double before = 0, bool twice = false) {
    Ref<Rect> ground =
        kit::glass(card, x, y, width, height,
                   {.radius = height / 2, .shadow = bool(onTap), .soft = true, .tint = tint, .tintAlpha = 0.62})
            .ground;
    ground->name = name;
    Ref<Label> caption = kit::label(card, text, x + (width + before) / 2, y + height / 2,
                                    {.font = font::semi,
                                     .size = 15,
                                     .color = onTap ? color::text : color::textDim,
                                     .anchorX = 0.5,
                                     .anchorY = 0.5});
    kit::shrink(caption, width - before - 20, 8);
    if (onTap) kit::onTap(ground, twice ? kit::twice(caption, std::move(onTap)) : std::move(onTap));
}

} // namespace

void Counter::flexButton(Group& card, double x, double y, double width, const Item& item) {
    constexpr double PICTURE = 18, LEFT = 12;
    bool pictured = width >= 100; // or there is no room beside the word
    button(
        card, x, y, width, BUTTON_HEIGHT, "FLEX", page::accent::purple, "flex " + std::to_string(item.id),
        [this, item] {
            if (!store::flex(db(), who(), goods, item.id)) return;
            scenes::overlay(
                "flex",
                {{"price", item.price}, {"shop", name()}, {"done", std::function<void()>([this] { reload(); })}});
        },
        pictured ? PICTURE + LEFT - 4 : 0);
    if (!pictured) return;
    if (Ref<Image> picture = engine::addImage(card, "images/flex.png", PICTURE, PICTURE)) {
        picture->x = x + LEFT + PICTURE / 2;
        picture->y = y + BUTTON_HEIGHT / 2;
    }
}

void Counter::priceButton(Group& card, double x, double y, double width, const Item& item) {
    int64_t price = item.bought ? store::worth(item.price, goods) : item.price;
    Color tint = item.worn ? color::disabled : item.bought ? color::hot : color::accent;
    button(
        card, x, y, width, BUTTON_HEIGHT, (item.bought ? "SELL · " : "BUY · ") + functions::dollars(price), tint,
        (item.bought ? "sell " : "buy ") + std::to_string(item.id),
        item.worn ? kit::Handler{} : [this, item] { trade(item); }, 0,
        item.bought); // less comes back than was paid
}

void Counter::trade(const Item& item) {
    if (item.bought) return answer(store::sell(db(), who(), goods, item.id));
    Outcome bought = store::buy(db(), who(), goods, item.id);
    if (bought && goods != Goods::FACTORIES) engine::sound::play(sounds::get("audio/cash.mp3"));
    answer(bought);
}

void crown(Group& card, double x, double y, const Item& item) {
    if (Ref<Image> picture = engine::addImage(card, "images/king.png", 18, 18)) {
        picture->x = x + 9;
        picture->y = y;
        picture->tint = color::gold;
    }
    kit::label(card, functions::comma(item.prestige), x + 26, y, {.font = font::black, .size = 15, .anchorY = 0.5});
}

} // namespace game::shop
