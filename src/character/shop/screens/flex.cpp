// The moment of showing something off.
#include "character/shop/store.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::shop {

namespace {

using namespace ui;

class Flex : public Scene {
    void create(const Params& params) override {
        std::string shop = params["shop"].text("studio");
        bool property = shop == "vehicles" || shop == "houses";
        double gain = store::flexGain(int64_t(params["price"].number()), property);
        theme::ScreenRect screen = theme::screen();
        page::backdrop(view());
        double x = screen.centerX, y = screen.centerY - 10;
        constexpr double FIRE = 120;
        if (Ref<Image> glow = engine::addImage(view(), "images/ui/glow.png", 4 * FIRE, 4 * FIRE)) {
            glow->x = x;
            glow->y = y - FIRE;
            glow->tint = theme::color::warning;
            glow->alpha = 0.35;
        }
        kit::label(view(), "+" + functions::plain(gain), x, y,
                   {.font = theme::font::black, .size = 64, .anchorX = 0.5, .anchorY = 0.5});
        if (Ref<Image> fire = engine::addImage(view(), "images/emoji/fire.png", FIRE, FIRE)) {
            fire->x = x;
            fire->y = y - FIRE;
            motion::pop(fire, 0.7, 420);
        }
        kit::label(view(), "buzz", x, y + 48,
                   {.font = theme::font::semi,
                    .size = 17,
                    .color = theme::color::textDim,
                    .anchorX = 0.5,
                    .anchorY = 0.5});
        const char* why = gain > 0   ? "People will talk about it."
                          : property ? "Nobody talks about what costs less than $10,000."
                                     : "Nobody talks about what costs less than $1,000.";
        Ref<engine::Label> reason = kit::label(view(), why, x, y + 72,
                                               {.font = theme::font::medium,
                                                .size = 15,
                                                .color = theme::color::secondaryLabel,
                                                .width = screen.width - 64,
                                                .align = Align::CENTER,
                                                .anchorX = 0.5});
        kit::button(view(), {.label = "OK",
                             .left = x - 90,
                             .top = reason->y + reason->height() + 22,
                             .width = 180,
                             .height = 50,
                             .onTap =
                                 [this, shop, shown = params["done"]] {
                                     scenes::closeOverlay();
                                     shown.missing() ? leaveTo(shop) : shown.call();
                                 }})
            .background->name = "back";
        functions::mask(view());
    }
};

const scenes::Entry<Flex> entry("flex");

} // namespace
} // namespace game::shop
