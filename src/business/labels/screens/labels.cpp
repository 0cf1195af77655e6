// RECORD LABEL: what the labels offer to an artist without a contract.
#include "business/contracts/catalog.h"
#include "business/labels/look.h"
#include "business/labels/store.h"
#include "business/labels/strings.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "week/studio/strings.h"

#include <algorithm>

namespace game::labels {

namespace {

using namespace ui;
using store::Listed;
namespace color = theme::color;
namespace font = theme::font;

class Labels : public Scene {
    void create(const Params&) override {
        std::vector<Listed> offers = store::board(db(), who(), globals.fr);
        page::backdrop(view());
        double top =
            page::header(view(), studio::strings::RECORD_LABEL,
                         {.onBack = [this] { goBack("studio"); },
                          .subtitle = offers.empty() ? "" : i18n::english("# {offer|offers}", offers.size())});
        if (offers.empty())
            nothing(top);
        else
            page::scroll(view(), top, [&](Group& content, double width) {
                double y = 0;
                if (std::ranges::any_of(offers, &Listed::soon))
                    y = kit::label(content, strings::labels::SOON, 4, 0,
                                   {.font = font::medium, .size = 14, .color = color::textDim, .width = width - 8})
                            ->height() +
                        page::GAP;
                for (const Listed& offer : offers) y = draw(content, y, width, offer) + page::GAP;
                page::ornament(view(), top + y, "images/gold.png", color::gold);
                return y;
            });
        functions::mask(view());
    }

    // What labels look for, and the way there.
    void nothing(double top) {
        constexpr double BUTTON = 50;
        bool heard = db().value<bool>("SELECT EXISTS (SELECT 1 FROM songs WHERE who = ? AND released > 0)", who());
        page::scroll(view(), top, [&](Group& content, double width) {
            return page::blank(content, width, 0, strings::labels::NO_OFFERS, icons::get("record"), color::gold,
                               heard ? strings::labels::HEARD : strings::labels::UNHEARD);
        });
        theme::ScreenRect screen = theme::screen();
        kit::button(view(), {.label = heard ? "PROMOTE A SONG" : "GO TO YOUR SONGS",
                             .left = screen.left + page::MARGIN,
                             .top = screen.bottom - page::MARGIN - BUTTON,
                             .width = screen.width - 2 * page::MARGIN,
                             .height = BUTTON,
                             .onTap = [this, heard] { leaveTo(heard ? "promo" : "unreleased"); }});
    }

    double draw(Group& content, double y, double width, const Listed& listed) {
        constexpr double INSET = 16, EMBLEM = 52;
        const store::LabelOffer& offer = listed.offer;
        std::string name = contracts::catalog::label(offer.id).name;
        double more = listed.market ? 16 : 0, height = 136 + more;
        Ref<Rect> ground =
            kit::surface(content, 0, y, width, height, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        kit::onTap(ground, [this, offer] {
            leaveTo("labelsign", {{"id", offer.id},
                                  {"money", offer.money},
                                  {"lp", offer.lp},
                                  {"ep", offer.ep},
                                  {"singles", offer.singles},
                                  {"weeks", offer.weeks}});
        });
        double head = y + 42 + more / 2;
        look::emblem(content, name, INSET + EMBLEM / 2, head, EMBLEM);
        double x = INSET + EMBLEM + 14, room = width - x - 34;
        kit::shrink(kit::label(content, name, x, y + 30, {.font = font::black, .size = 17, .anchorY = 0.5}), room,
                    10);
        if (listed.market)
            kit::shrink(kit::label(content,
                                   i18n::english("# {ARTIST|ARTISTS} · ", listed.market->artists) +
                                       functions::fixed(listed.market->share * 100, 1) + "% OF THE MARKET",
                                   x, y + 48, {.size = 11, .color = color::textDim, .anchorY = 0.5}),
                        room, 8);
        kit::label(content, functions::dollars(offer.money), x, y + 55 + more,
                   {.font = font::black, .size = 20, .color = color::good, .anchorY = 0.5});
        kit::chevron(content, width - 18, head, color::secondaryLabel);

        double line = y + 82 + more;
        kit::rect(content, INSET, line, width - 2 * INSET, 1, color::separator)->takesTouches = false;
        struct {
            int value;
            std::string caption;
        } figures[] = {
            {offer.lp, "LP"}, {offer.ep, "EP"}, {offer.singles, "S"}, {offer.weeks, strings::labels::WEEKS}};
        double column = (width - 2 * INSET) / 4, middle = INSET + column / 2;
        for (const auto& figure : figures) {
            kit::label(content, std::to_string(figure.value), middle, line + 20,
                       {.font = font::black, .size = 17, .anchorX = 0.5, .anchorY = 0.5});
            kit::shrink(kit::label(content, figure.caption, middle, line + 38,
                                   {.font = font::medium,
                                    .size = 11,
                                    .color = color::secondaryLabel,
                                    .anchorX = 0.5,
                                    .anchorY = 0.5}),
                        column - 4, 7);
            middle += column;
        }
        return y + height;
    }
};

const scenes::Entry<Labels> entry("labels");

} // namespace
} // namespace game::labels
