// CLOTHES and JEWELRY: what there is to buy, each piece on a body.
#include "character/look/editor.h"
#include "character/shop/jewelry_slots.h"
#include "character/shop/store.h"
#include "core/db/connection.h"
#include "core/functions.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/icons.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/sounds.h"

#include <algorithm>

namespace game::shop {

namespace {

using namespace ui;
using store::Goods, store::Item;
namespace editor = look::editor;
namespace color = theme::color;
namespace font = theme::font;

constexpr double HEIGHT = 136;

class Wearables : public Scene {
protected:
    Wearables(Goods goods, std::string title) : goods(goods), title(std::move(title)) {}
    int sex = 1;
    virtual void preview(Group& parent, double x, double y, double size, int id) const = 0;

private:
    const Goods goods;
    const std::string title;
    Ref<engine::Label> money;
    Ref<ScrollView> list;
    std::vector<Item> items;

    void create(const Params& params) override {
        store::stock(db(), who(), goods);
        auto [cash, s] =
            db().row<int64_t, int>("SELECT cash, sex FROM data WHERE who = ?", who()).value_or(std::tuple{0, 1});
        sex = s;
        items = store::forSale(db(), who(), goods);
        store::Prestige prestige = store::prestige(db(), who(), goods);
        theme::ScreenRect screen = theme::screen();
        page::backdrop(view());
        double top = page::header(
            view(), title,
            {.onBack = [this] { leaveTo("studio"); },
             .subtitle = "prestige " + std::to_string(prestige.owned) + " / " + std::to_string(prestige.all),
             .rightReserve = 100});
        money = kit::label(view(), numbers::money(double(cash)), screen.right - page::MARGIN, screen.top + 30,
                           {.font = font::black,
                            .size = 17,
                            .color = cash < 0 ? color::bad : color::good,
                            .anchorX = 1,
                            .anchorY = 0.5});
        list = page::rows(view(), top, items.size(), HEIGHT,
                          [this](Group& row, double width, size_t i) { draw(row, width, items[i]); });
        list->scrollTo(params["position"].number());
        functions::mask(view());
    }

    Params place() const { return {{"position", list->position()}}; } // the next page begins where this one is
    void reload() { leaveTo("refresh", {{"scene", name()}, {"params2", place()}}); }

    void draw(Group& row, double width, const Item& item) {
        constexpr double SIZE = 116, BUTTON = 124;
        kit::surface(row, 0, 0, width, HEIGHT, {.paint = color::surfaceRaised});
        kit::rect(row, 10, 10, SIZE, SIZE, color::background.withAlpha(0.35), 14);
        preview(row, 10 + SIZE / 2, HEIGHT / 2, SIZE, item.id);
        double text = SIZE + 24, right = width - 14;
        if (Ref<Image> crown = engine::addImage(row, "images/king.png", 18, 18)) {
            crown->x = text + 9;
            crown->y = 28;
            crown->tint = color::gold;
        }
        kit::label(row, functions::comma(item.prestige), text + 26, 28,
                   {.font = font::black, .size = 15, .anchorY = 0.5});
        if (item.worn) icons::draw(row, "clothes", right - 10, 28, 20, color::good);

        if (item.bought && !item.flexed)
            button(row, right - BUTTON, 46, BUTTON, "FLEX", page::accent::purple, "flex " + std::to_string(item.id),
                   [this, item] {
                       if (!store::markFlexed(db(), who(), goods, item.id)) return;
                       scenes::overlay("flex", {{"price", item.price}, {"scene", name()}, {"back", place()}});
                   });
        int64_t price = item.bought ? store::worth(item.price, store::resale::wearable) : item.price;
        Color tint = item.worn ? color::disabled : item.bought ? color::hot : color::accent;
        button(
            row, right - BUTTON, 88, BUTTON, "$" + functions::comma(price), tint,
            (item.bought ? "sell " : "buy ") + std::to_string(item.id),
            item.worn ? kit::Handler{} : [this, item] { trade(item); });
    }

    static void button(Group& row, double x, double y, double width, const std::string& text, Color tint,
                       const std::string& name, kit::Handler onTap) {
        Ref<Rect> ground = kit::rect(row, x, y, width, 36, tint, 18);
        ground->name = name;
        kit::shrink(kit::label(row, text, x + width / 2, y + 18,
                               {.font = font::black,
                                .size = 15,
                                .color = onTap ? color::text : color::textDim,
                                .anchorX = 0.5,
                                .anchorY = 0.5}),
                    width - 20, 9);
        if (onTap) kit::onTap(ground, std::move(onTap));
    }

    void trade(const Item& item) {
        if (item.bought) {
            store::sell(db(), who(), goods, item.id);
        } else {
            if (!store::buy(db(), who(), goods, item.id)) return functions::shake(money);
            engine::sound::play(sounds::get("audio/cash.mp3"));
        }
        reload();
        kit::holdForAnswer(); // where it was bought it can now be sold
    }
};

class Clothes : public Wearables {
public:
    Clothes() : Wearables(Goods::CLOTHES, "CLOTHES") {}

private:
    void preview(Group& parent, double x, double y, double size, int id) const override {
        constexpr editor::Window OUTFIT{349, 812, 432};
        editor::crop(parent, x, y, size,
                     editor::bodyOf(sex, {0.8, 0.8, 0.8}) +
                         editor::Layers{{"look/cloth/" + std::to_string(id) + ".png"}},
                     OUTFIT);
    }
};

class Jewelry : public Wearables {
public:
    Jewelry() : Wearables(Goods::JEWELRY, "JEWELRY") {}

private:
    void preview(Group& parent, double x, double y, double size, int id) const override {
        constexpr Color GREY{0.85, 0.85, 0.85};
        bool face = jewelry_slots::onFace(id); // close enough to see the smallest stud
        editor::Layers figure =
            face ? editor::Layers{{"look/body/headC.png", GREY}, {"look/body/headB.png"}, {"look/eyes/1w.png"},
                                  {"look/eyes/1b.png"},          {"look/nose/1.png"},     {"look/lips/1.png"}}
                 : editor::bodyOf(sex, GREY);
        editor::crop(parent, x, y, size, figure + editor::Layers{{"look/jew/" + std::to_string(id) + ".png"}},
                     face ? editor::windows::jewelFace : editor::windows::jewelry);
    }
};

const scenes::Entry<Clothes> clothes("clothes");
const scenes::Entry<Jewelry> jewelry("jewelry");

} // namespace
} // namespace game::shop
