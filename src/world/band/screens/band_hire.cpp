// HIRE A MUSICIAN: who is looking for a band at the moment.
#include "career/record.h"
#include "career/week/state.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/listscene.h"
#include "world/band/look.h"
#include "world/band/store.h"
#include "world/band/strings.h"

namespace game::band {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

// Lists the musicians on the market, one card each. header() reads cash and price once, and card()
// compares those two for every row, so header() has to run before draw().
class BandHire : public ListScene {
    int64_t cash = 0, price = 0;

    Header header() override {
        cash = career::record(db(), who()).cash;
        // The price follows the act's tier alone, not the musician, so one number in the subtitle
        // holds for all cards.
        price = model::hireCost(week::state::tierScore(db(), who()));
        return {strings::HIRE_MUSICIAN,
                {.onBack = [this] { leaveTo("band"); },
                 .subtitle = strings::HIRE_COST + " $" + functions::comma(price),
                 .cash = cash}};
    }

    // With an empty pool the blank page is all there is. Otherwise each card returns the y where
    // the next one starts, and the last value is the height of the content.
    double draw(Group& content, double width) override {
        std::vector<store::PoolMusician> pool = store::pool(db(), who());
        if (pool.empty())
            return page::blank(content, width, 0, strings::NO_POOL, icons::get("artists"), page::accent::purple);
        double y = 0;
        for (const store::PoolMusician& musician : pool) y = card(content, y, width, musician);
        return y;
    }

    double card(Group& content, double y, double width, const store::PoolMusician& musician) {
        // LEFT is 14 + 60 + 12 = 86, the first x right of the face. At a width of 360 that leaves
        // 360 - 86 - 14 = 260 for the three lines of text.
        constexpr double HEIGHT = 130, INSET = 14, FACE = 60, LEFT = INSET + FACE + 12, BUTTON = 84;
        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        look::face(content, db(), who(), musician.name, musician.sex, false, INSET + FACE / 2, y + 12 + FACE / 2,
                   FACE);
        double room = width - LEFT - INSET;
        kit::label(content, musician.name, LEFT, y + 22,
                   {.font = font::black, .size = 17, .anchorY = 0.5, .fit = room});
        kit::label(content, look::part(musician.role, musician.trait), LEFT, y + 43,
                   {.font = font::semi, .size = 11, .color = color::secondaryLabel, .anchorY = 0.5, .fit = room});
        kit::label(content, strings::ASKS(model::SHARE), LEFT, y + 62,
                   {.font = font::semi, .size = 11, .color = color::gold, .anchorY = 0.5, .fit = room});
        // Taking off three insets and the button keeps one INSET of air between the bars and HIRE.
        look::skills(content, INSET, y + 86, width - 3 * INSET - BUTTON, musician.points);
        bool affordable = cash >= price;
        // The id is copied into the handler because `musician` belongs to the pool in draw(),
        // which is gone by the time of a tap.
        kit::Button hire = kit::button(content, {.label = strings::HIRE,
                                                 .left = width - INSET - BUTTON,
                                                 .top = y + 84,
                                                 .width = BUTTON,
                                                 .height = 36,
                                                 .size = 14,
                                                 .style = kit::ButtonStyle::FILLED,
                                                 .onTap = [this, id = musician.id] {
                                                     Outcome hired = store::hire(db(), who(), id);
                                                     // A refusal is answered here and the list stays
                                                     // open; only a hire goes back to the band, with its
                                                     // message as the toast.
                                                     if (!hired) return answer(hired);
                                                     leaveTo("band", {{"toast", hired.message}});
                                                 }});
        kit::shrink(hire.caption, BUTTON - 16, 8);
        // Dimming is only a sign: the button keeps its handler, and store::hire gives the real
        // answer. Cash equal to the price counts as enough.
        if (!affordable) hire.group->alpha = 0.4;
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<BandHire> entry("band_hire");

} // namespace
} // namespace game::band
