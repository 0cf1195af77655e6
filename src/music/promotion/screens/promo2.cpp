// The seven tiers of promotion for one song or video.
#include "career/era.h"
#include "core/db/connection.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/listeners/audience.h"
#include "music/promotion/model.h"
#include "music/promotion/store.h"
#include "music/songs/record.h"
#include "ui/even.h"
#include "ui/fit.h"
#include "ui/icons.h"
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

using engine::BLACK;

constexpr Color DARK{0.06, 0.05, 0.08}; // on a tier's colour

class Tiers : public Scene {
    int64_t id = 0;
    What what = What::SONG;
    Params list; // to return to
    std::vector<Ref<Label>> notes;

    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        what = params["what"].whole() == int(What::VIDEO) ? What::VIDEO : What::SONG;
        list = {{"from", int(what)},
                {"scrollTo", params["scrollTo"]},
                {"albumId", params["albumId"]},
                {"back", params["back"]}};
        store::Offer offer = store::offer(db(), who(), id);
        page::backdrop(view());
        double top = page::header(
            view(), i18n::named(params["name"].text()) + (what == What::VIDEO ? " (Video)" : " (Audio)"),
            {.onBack = [this] { leaveTo("promo", list); },
             .subtitle = numbers::money(double(offer.cash)) + heard()});

        // All tiers at once where the screen is high enough.
        constexpr int COUNT = int(model::PROMO_TIERS.size());
        double height = std::clamp((theme::screen().bottom - top - page::MARGIN) / COUNT - page::GAP, 56.0, 78.0);
        page::scroll(view(), top, [&](Group& content, double width) {
            for (int tier = 1; tier <= COUNT; tier++)
                draw(content, (tier - 1) * (height + page::GAP), width, height, tier, offer);
            even(notes);
            return COUNT * (height + page::GAP) - page::GAP;
        });
        functions::mask(view());
    }

    // What there is to be multiplied: hardly anything, where nobody plays the song.
    std::string heard() {
        auto song = what == What::SONG ? songs::record(db(), who(), id) : std::nullopt;
        if (!song || song->newStreams <= 0) return "";
        return i18n::english(era::store::isAnalog(db(), who()) ? " · # {play|plays} in a week"
                                                               : " · # {stream|streams} in a week",
                             numbers::short_(double(song->newStreams)));
    }

    void draw(Group& content, double y, double width, double height, int number, const store::Offer& offer) {
        constexpr double INSET = 14, PILL = 36;
        bool narrow = width < fit::NARROW;
        const double PRICE = narrow ? 80 : 102;
        const model::Tier& tier = model::PROMO_TIERS[size_t(number - 1)];
        int64_t price = offer.price(number);
        double lift = listeners::audience::promoLift(
            number,
            difficulty::effects::factorOf(db(), who(), &difficulty::profiles::DifficultyProfile::promoCurve, 1));
        bool affordable = price <= offer.cash;
        double middle = height / 2, disc = std::min(height - 18, narrow ? 32.0 : 50.0), text = INSET + disc + 12;
        Ref<Group> row = content.add<Group>();
        row->y = y;
        kit::Glass card = kit::glass(row, 0, 0, width, height,
                                     {.soft = true, .tint = tier.color, .tintAlpha = affordable ? 0.34 : 0.13});
        record(card.group, INSET + disc / 2 - 2, middle, disc / 2, tier.color, affordable);
        // The names are those of the promotion, so the word itself isn't needed.
        std::string_view name = tier.name;
        double room = width - PRICE - INSET - 8 - text;
        Ref<Label> title = kit::label(card.group, std::string(name.substr(0, name.rfind(' '))), text, middle - 10,
                                      {.font = font::black,
                                       .size = 16,
                                       .color = engine::WHITE.withAlpha(affordable ? 1 : 0.75),
                                       .anchorY = 0.5});
        fit::inTwoLines(title, room, std::min(42.0, height - 26));
        bool two = title->height() > 26;
        Color light{0.5 + 0.5 * tier.color.r, 0.5 + 0.5 * tier.color.g, 0.5 + 0.5 * tier.color.b};
        notes.push_back(kit::label(card.group,
                                   i18n::format("New listeners ×#", functions::plain(std::round(10 * lift) / 10)),
                                   text, middle + (two ? 19 : 12),
                                   {.font = font::semi, .size = 12, .color = light, .anchorY = 0.5, .fit = room}));

        // The price is the button. Under one that is too high yet, a bar shows how far the cash goes.
        double left = width - PRICE - INSET;
        Ref<Rect> pill = kit::rect(card.group, left, middle - PILL / 2, PRICE, PILL,
                                   affordable ? tier.color : BLACK.withAlpha(0.3), PILL / 2);
        pill->takesTouches = false;
        Ref<Label> amount = kit::label(card.group, price == 0 ? "FREE" : functions::dollars(price),
                                       left + PRICE / 2, middle - (affordable ? 0 : 4),
                                       {.font = font::black,
                                        .size = 15,
                                        .color = affordable ? DARK : color::text.withAlpha(0.7),
                                        .centred = true,
                                        .fit = PRICE - 22});
        if (!affordable) {
            pill->stroke = engine::Stroke{.paint = tier.color.withAlpha(0.45), .width = 1};
            double part = std::clamp(double(offer.cash) / double(price), 0.0, 1.0);
            kit::progressBar(card.group, left + 20, middle + 8, PRICE - 40, 3.5, part, tier.color);
        }
        kit::onTap(card.ground, [this, number, affordable, amount] {
            if (!affordable) return functions::shake(amount);
            buy(number);
        });
    }

    // In the metal of the tier; it shines once it can be paid.
    static void record(Group& card, double x, double y, double radius, Color tint, bool bright) {
        auto disc = [&](double part, const Paint& paint) {
            Ref<Circle> circle = card.add<Circle>(radius * part);
            circle->x = x;
            circle->y = y;
            circle->fill = paint;
            circle->takesTouches = false;
            return circle;
        };
        Color dark{0.42 * tint.r, 0.36 * tint.g, 0.46 * tint.b};
        disc(1, engine::Gradient{tint, dark})->stroke = engine::Stroke{.paint = Color{0.1, 0.05, 0.12}, .width = 2};
        for (double groove : {0.86, 0.72, 0.58}) {
            Ref<Circle> ring = disc(groove, Paint{});
            ring->stroke = engine::Stroke{.paint = dark.withAlpha(0.55), .width = 1};
        }
        for (double turn : {-62.0, 118.0}) { // light on both sides, as on any record
            Ref<engine::Arc> light = card.add<engine::Arc>(0.44 * radius, 0.97 * radius, turn, turn + 34);
            light->x = x;
            light->y = y;
            light->fill = engine::WHITE.withAlpha(bright ? 0.5 : 0.2);
            light->takesTouches = false;
        }
        disc(0.42, Color{0.1, 0.05, 0.12});
        icons::draw(card, "promo", x, y, 0.5 * radius, bright ? tint : tint.withAlpha(0.7))->takesTouches = false;
    }

    void buy(int tier) {
        Outcome bought = store::buy(db(), who(), what, id, tier);
        bought ? leaveTo("promo", list) : answer(bought);
    }
};

const scenes::Entry<Tiers> entry("promo2", "SELECT id, title AS name FROM songs WHERE released = 1");

} // namespace
} // namespace game::promotion
