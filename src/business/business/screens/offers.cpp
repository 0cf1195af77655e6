// OFFERS: films, games, adverts and trailers that want a song.
#include "business/business/look.h"
#include "business/business/store.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/text.h"
#include "music/sleeve/sleeve.h"
#include "ui/icons.h"
#include "ui/listscene.h"

namespace game::business {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Offers : public ListScene {
    std::vector<store::SyncOffer> offers;

    Header header() override {
        offers = store::offers(db(), who());
        return {.title = "OFFERS",
                .options = {.onBack = [this] { goBack("business"); },
                            .subtitle = "LICENSING",
                            .cash = career::record(db(), who()).cash},
                .thing = offers.empty() ? "" : "images/clapper.png",
                .light = color::gold};
    }

    double draw(Group& content, double width) override {
        if (offers.empty())
            return page::blank(content, width, 0, "No offers right now", icons::get("offers"), color::gold,
                               "A song that does well gets them");
        double y = 0;
        for (const store::SyncOffer& offer : offers) y = card(content, y, width, offer);
        return y;
    }

    double card(Group& content, double y, double width, const store::SyncOffer& offer) {
        constexpr double HEIGHT = 160, INSET = 16, TILE = 62;
        double left = INSET + TILE + 12, room = width - left - INSET;
        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        sleeve::song(content, db(), who(), offer.song, INSET, y + 16, TILE);
        Ref<engine::Label> wish =
            kit::label(content, i18n::format(std::string(offer.name()) + " WANTS #", i18n::named(offer.title)),
                       left, y + 14, {.font = font::black, .size = 15, .width = room, .align = Align::LEFT});
        wish->lines = 2;
        double below = y + 14 + wish->height();
        Ref<engine::Label> pay =
            kit::label(content, functions::dollars(offer.mine), left, below + 14,
                       {.font = font::black, .size = 18, .color = color::good, .anchorY = 0.5, .fit = room});
        if (offer.mine < offer.pay)
            kit::label(content, "(YOUR SHARE)", left + pay->width() + 6, below + 14,
                       {.font = font::semi,
                        .size = 12,
                        .color = color::textDim,
                        .anchorY = 0.5,
                        .fit = room - pay->width() - 6});
        std::string weeks = std::to_string(offer.weeksLeft) + (offer.weeksLeft == 1 ? " MORE WEEK" : " MORE WEEKS");
        kit::label(content, "OPEN " + weeks, left, below + 35,
                   {.font = font::semi, .size = 12, .color = color::textDim, .anchorY = 0.5, .fit = room});
        look::answers(
            content, y + HEIGHT - look::BUTTON - 14, width, "SIGN",
            [this, id = offer.id] { answer(store::accept(db(), who(), id)); }, "DECLINE",
            [this, id = offer.id] { answer(store::decline(db(), who(), id)); });
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Offers> entry("offers");

} // namespace
} // namespace game::business
