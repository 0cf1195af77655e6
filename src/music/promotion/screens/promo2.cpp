// The seven tiers of promotion for one song or video.
#include "core/amounts.h"
#include "core/db/connection.h"
#include "core/difficulty/effects.h"
#include "core/functions.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/promotion/model.h"
#include "music/promotion/store.h"
#include "music/streams/audience.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::promotion {

namespace {

using namespace ui;
using store::What;
namespace color = theme::color;
namespace font = theme::font;

constexpr Color DARK{0.06, 0.05, 0.08}; // on a tier's colour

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
        constexpr double INSET = 16, PRICE = 104, PILL = 36;
        const model::Tier& tier = model::PROMO_TIERS[size_t(number - 1)];
        int64_t price = offer.price(number);
        double lift = streams::audience::promoLift(
            number,
            difficulty::effects::factorOf(db(), who(), &difficulty::profiles::DifficultyProfile::promoCurve, 1));
        bool affordable = price <= offer.cash;
        double middle = height / 2;
        Ref<Group> row = content.add<Group>();
        row->y = y;
        kit::Glass card = kit::glass(row, 0, 0, width, height,
                                     {.soft = true, .tint = tier.color, .tintAlpha = affordable ? 0.3 : 0.08});
        // The names are those of the promotion, so the word itself isn't needed; all in the size of the longest
        // one.
        auto shortName = [](const model::Tier& tier) {
            std::string_view name = tier.name;
            return std::string(name.substr(0, name.rfind(' ')));
        };
        double room = width - PRICE - 2 * INSET - 8, size = 16;
        for (const model::Tier& each : model::PROMO_TIERS)
            while (size > 8 && engine::measure(i18n::tr(shortName(each)), {font::black, size}).width > room)
                size -= 0.5;
        kit::label(card.group, shortName(tier), INSET, middle - 10,
                   {.font = font::black,
                    .size = size,
                    .color = affordable ? color::text : color::secondaryLabel,
                    .anchorY = 0.5});
        kit::shrink(kit::label(card.group,
                               i18n::format("New listeners ×#", functions::plain(std::round(10 * lift) / 10)),
                               INSET, middle + 11,
                               {.font = font::medium,
                                .size = 12,
                                .color = affordable ? tier.color : color::textDim,
                                .anchorY = 0.5}),
                    room, 9);

        // The price is the button; what is too dear says so by its colour, and stays readable.
        double left = width - PRICE - INSET;
        Ref<Rect> pill = kit::rect(card.group, left, middle - PILL / 2, PRICE, PILL,
                                   affordable ? tier.color : color::fill, PILL / 2);
        pill->takesTouches = false;
        kit::shrink(kit::label(card.group, price == 0 ? "FREE" : functions::dollars(price), left + PRICE / 2,
                               middle,
                               {.font = font::black,
                                .size = 15,
                                .color = affordable ? DARK : color::bad,
                                .anchorX = 0.5,
                                .anchorY = 0.5}),
                    PRICE - 16, 10);
        kit::onTap(card.ground, [this, number, affordable, row] {
            if (!affordable) return functions::shake(row);
            buy(number);
        });
    }

    void buy(int tier) {
        Outcome bought = store::buy(db(), who(), what, id, tier);
        bought ? leaveTo("promo", list) : answer(bought);
    }
};

const scenes::Entry<Tiers> entry("promo2", "SELECT id, title AS name FROM songs WHERE released = 1");

} // namespace
} // namespace game::promotion
