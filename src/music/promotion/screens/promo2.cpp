// The seven tiers of promotion for one song or video.
#include "core/db/connection.h"
#include "core/functions.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/promotion/model.h"
#include "music/promotion/store.h"
#include "ui/icons.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::promotion {

namespace {

using namespace ui;
using store::What;
namespace color = theme::color;
namespace font = theme::font;

class Tiers : public Scene {
    int64_t id = 0;
    What what = What::SONG;
    Params list; // to return to

    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        what = params["what"].whole() == int(What::VIDEO) ? What::VIDEO : What::SONG;
        list = {{"from", int(what)}, {"scrollTo", params["scrollTo"]}, {"albumId", params["albumId"]}};
        store::Offer offer = store::offer(db(), who(), id);
        page::backdrop(view());
        double top = page::header(
            view(), params["name"].text() + (what == What::VIDEO ? " (Video)" : " (Audio)"),
            {.onBack = [this] { leaveTo("promo", list); }, .subtitle = numbers::money(double(offer.cash))});

        // All tiers at once where the screen is high enough.
        constexpr int COUNT = int(model::PROMO_TIERS.size());
        double height = std::clamp((theme::screen().bottom - top - page::MARGIN) / COUNT - page::GAP, 56.0, 78.0);
        page::scroll(view(), top, [&](Group& content, double width) {
            for (int tier = 1; tier <= COUNT; tier++)
                draw(content, (tier - 1) * (height + page::GAP), width, height, tier, offer);
            return COUNT * (height + page::GAP) - page::GAP;
        });
        functions::mask(view());
    }

    void draw(Group& content, double y, double width, double height, int number, const store::Offer& offer) {
        constexpr Color DARK{0.06, 0.05, 0.08};
        constexpr double INSET = 18;
        const model::Tier& tier = model::PROMO_TIERS[size_t(number - 1)];
        int64_t price = offer.price(number);
        bool affordable = price <= offer.cash;
        auto shade = [&](double by) {
            return Color{std::min(1.0, tier.color.r * by), std::min(1.0, tier.color.g * by),
                         std::min(1.0, tier.color.b * by)};
        };
        Ref<Group> row = content.add<Group>();
        row->y = y;
        kit::Glass card =
            kit::glass(row, 0, 0, width, height,
                       {.soft = true, .tint = Gradient{shade(1.22), shade(0.8), engine::Toward::RIGHT}});
        kit::label(card.group, tier.name, INSET, height / 2 - 12,
                   {.font = font::bold, .size = 12, .color = DARK.withAlpha(0.75), .anchorY = 0.5});
        kit::label(card.group, price == 0 ? "FREE" : "$" + functions::comma(price), INSET, height / 2 + 9,
                   {.font = font::black, .size = 21, .color = DARK, .anchorY = 0.5});
        Ref<Image> sign =
            icons::draw(card.group, "promo", width - INSET - 14, height / 2, 28, DARK.withAlpha(0.55));
        sign->takesTouches = false;
        if (!affordable) {
            row->alpha = 0.3;
            return;
        }
        kit::onTap(card.ground, [this, number] { buy(number); });
    }

    void buy(int tier) {
        store::buy(db(), who(), what, id, tier);
        leaveTo("promo", list);
    }
};

const scenes::Entry<Tiers> entry("promo2");

} // namespace
} // namespace game::promotion
