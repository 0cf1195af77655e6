// What all shops share: the header with prestige and cash, the list of goods, and the buttons that trade them.
#pragma once

#include "character/shop/store.h"
#include "ui/kit.h"
#include "ui/scene.h"

namespace game::shop {

class Counter : public Scene {
protected:
    Counter(store::Goods goods, std::string title, double height)
        : goods(goods), title(std::move(title)), height(height) {}

    virtual void draw(Group& card, double width, const store::Item&) = 0; // on its raised ground

    void flexButton(Group& card, double x, double y, double width, const store::Item&);
    void priceButton(Group& card, double x, double y, double width, const store::Item&); // buys or sells
    static constexpr double BUTTON_HEIGHT = 36;

    void create(const Params& params) override;

private:
    const store::Goods goods;
    const std::string title;
    const double height; // of a card
    std::vector<store::Item> items;

    void trade(const store::Item&);
};

void crown(Group& card, double x, double y, const store::Item&); // and the prestige beside it

} // namespace game::shop
