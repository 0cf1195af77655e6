// The moment of showing something off.
#include "character/shop/store.h"
#include "core/functions.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::shop {

namespace {

using namespace ui;

class Flex : public Scene {
    void create(const Params& params) override {
        std::string shop = params["shop"].text("studio");
        double gain = store::flexGain(int64_t(params["price"].number()), shop == "vehicles" || shop == "houses");
        theme::ScreenRect screen = theme::screen();
        page::backdrop(view());
        double x = screen.centerX, y = screen.centerY - 50;
        Ref<Label> figure = kit::label(view(), "+" + functions::plain(gain), x, y,
                                       {.font = theme::font::black, .size = 64, .anchorX = 0.5, .anchorY = 0.5});
        if (Ref<Image> buzz = engine::addImage(view(), "images/buzz.png", 44, 44)) {
            buzz->x = x - figure->width() / 2 - 36;
            buzz->y = y;
            buzz->alpha = 0.5;
        }
        kit::label(view(), "buzz", x, y + 48,
                   {.font = theme::font::semi,
                    .size = 17,
                    .color = theme::color::textDim,
                    .anchorX = 0.5,
                    .anchorY = 0.5});
        kit::button(view(), {.label = "OK",
                             .left = x - 90,
                             .top = y + 90,
                             .width = 180,
                             .height = 50,
                             .onTap = [this, gain, shop, shown = params["done"]] {
                                 if (done) return;
                                 done = true;
                                 store::flex(db(), who(), gain);
                                 scenes::closeOverlay();
                                 shown.missing() ? leaveTo(shop) : shown.call();
                             }});
        functions::mask(view());
    }
    bool done = false;
};

const scenes::Entry<Flex> entry("flex");

} // namespace
} // namespace game::shop
