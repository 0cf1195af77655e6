#include "character/shop/counter.h"

#include "core/db/connection.h"
#include "core/functions.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/sounds.h"

namespace game::shop {

using namespace ui;
using store::Goods, store::Item;
namespace color = theme::color;
namespace font = theme::font;

void Counter::create(const Params& params) {
    store::stock(db(), who(), goods);
    int64_t cash = db().value<int64_t>("SELECT cash FROM data WHERE who = ?", who());
    items = store::forSale(db(), who(), goods);
    std::string subtitle;
    if (goods != Goods::FACTORIES) {
        store::Prestige prestige = store::prestige(db(), who(), goods);
        subtitle = "prestige " + std::to_string(prestige.owned) + " / " + std::to_string(prestige.all);
    }
    theme::ScreenRect screen = theme::screen();
    page::backdrop(view());
    double top = page::header(view(), title,
                              {.onBack = [this] { leaveTo("studio"); }, .subtitle = subtitle, .rightReserve = 100});
    money = kit::label(view(), numbers::money(double(cash)), screen.right - page::MARGIN, screen.top + 30,
                       {.font = font::black,
                        .size = 17,
                        .color = cash < 0 ? color::bad : color::good,
                        .anchorX = 1,
                        .anchorY = 0.5});
    list = page::rows(view(), top, items.size(), height, [this](Group& card, double width, size_t i) {
        kit::surface(card, 0, 0, width, height, {.paint = color::surfaceRaised});
        draw(card, width, items[i]);
    });
    list->scrollTo(params["position"].number());
    functions::mask(view());
}

namespace {

void button(Group& card, double x, double y, double width, double height, const std::string& text, Color tint,
            const std::string& name, kit::Handler onTap) {
    Ref<Rect> ground = kit::rect(card, x, y, width, height, tint, height / 2);
    ground->name = name;
    kit::shrink(kit::label(card, text, x + width / 2, y + height / 2,
                           {.font = font::black,
                            .size = 15,
                            .color = onTap ? color::text : color::textDim,
                            .anchorX = 0.5,
                            .anchorY = 0.5}),
                width - 20, 9);
    if (onTap) kit::onTap(ground, std::move(onTap));
}

} // namespace

void Counter::flexButton(Group& card, double x, double y, double width, const Item& item) {
    button(card, x, y, width, BUTTON_HEIGHT, "FLEX", page::accent::purple, "flex " + std::to_string(item.id),
           [this, item] {
               if (!store::markFlexed(db(), who(), goods, item.id)) return;
               scenes::overlay("flex", {{"price", item.price}, {"scene", name()}, {"back", place()}});
           });
    if (Ref<Image> picture = engine::addImage(card, "images/flex.png", 18, 18)) {
        picture->x = x + 20;
        picture->y = y + BUTTON_HEIGHT / 2;
    }
}

void Counter::priceButton(Group& card, double x, double y, double width, const Item& item) {
    int64_t price = item.bought ? store::worth(item.price, goods) : item.price;
    Color tint = item.worn ? color::disabled : item.bought ? color::hot : color::accent;
    button(
        card, x, y, width, BUTTON_HEIGHT, "$" + functions::comma(price), tint,
        (item.bought ? "sell " : "buy ") + std::to_string(item.id),
        item.worn ? kit::Handler{} : [this, item] { trade(item); });
}

void Counter::trade(const Item& item) {
    if (item.bought) {
        store::sell(db(), who(), goods, item.id);
    } else {
        if (!store::buy(db(), who(), goods, item.id)) return functions::shake(money);
        if (goods != Goods::FACTORIES) engine::sound::play(sounds::get("audio/cash.mp3"));
    }
    leaveTo("refresh", {{"scene", name()}, {"params2", place()}});
    kit::holdForAnswer(); // where it was bought it can now be sold
}

engine::Params Counter::place() const { return {{"position", list->position()}}; }

void crown(Group& card, double x, double y, const Item& item) {
    if (Ref<Image> picture = engine::addImage(card, "images/king.png", 18, 18)) {
        picture->x = x + 9;
        picture->y = y;
        picture->tint = color::gold;
    }
    kit::label(card, functions::comma(item.prestige), x + 26, y, {.font = font::black, .size = 15, .anchorY = 0.5});
}

} // namespace game::shop
