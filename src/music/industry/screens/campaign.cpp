// AWARD CAMPAIGN: three ways to be remembered when the winter's awards are decided.
#include "business/business/hub.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/awards/store.h"
#include "music/industry/store.h"
#include "music/industry/strings.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/words.h"

#include <algorithm>
#include <cmath>

namespace game::industry {

namespace {

using namespace ui;
using store::CampaignOption;
namespace color = theme::color;
namespace font = theme::font;

class Campaign : public Scene {
    void create(const Params&) override {
        std::optional<store::CampaignView> campaign = store::view(db(), who());
        page::backdrop(view());
        double top = page::header(view(), strings::TITLE,
                                  {.onBack = [this] { leaveTo("business"); },
                                   .subtitle = campaign && campaign->bought > 0 ? strings::BOOKED : "",
                                   .cash = campaign ? std::optional(campaign->cash) : std::nullopt,
                                   .energy = campaign ? std::optional(campaign->energy) : std::nullopt});
        page::scroll(view(), top, [&](Group& content, double width) {
            Ref<Label> info =
                kit::label(content, strings::INFO, 0, 4, {.size = 13, .color = color::textDim, .width = width});
            double y = 4 + info->height() + 14;
            names.clear();
            if (campaign)
                for (const CampaignOption& option : campaign->options)
                    y = card(content, y, width, option, option.level == campaign->bought) + page::GAP + 2;
            even(names);
            return y;
        });
        functions::mask(view());
    }

    std::vector<Ref<Label>> names;

    double card(Group& content, double y, double width, const CampaignOption& option, bool booked) {
        constexpr double HEIGHT = 146, INSET = 16, TROPHY = 54;
        bool open = option.blocked.empty();
        Ref<Rect> ground = kit::surface(content, 0, y, width, HEIGHT,
                                        {.paint = open ? color::surfaceRaised : color::disabled.withAlpha(0.7)});
        if (booked) ground->stroke = engine::Stroke{.paint = color::gold, .width = 2};

        constexpr const char* PICTURES[] = {"images/awards/reels.png", "images/a8.png",
                                            "images/awards/classic.png"};
        if (Ref<Image> picture =
                engine::addImage(content, PICTURES[std::clamp(option.level, 1, 3) - 1], TROPHY, TROPHY)) {
            picture->x = INSET + TROPHY / 2;
            picture->y = y + 12 + TROPHY / 2;
            if (!open && !booked) picture->alpha = 0.6;
        }

        double text = INSET + TROPHY + 12, right = width - INSET;
        names.push_back(
            kit::label(content, option.label, text, y + 27, {.font = font::black, .size = 16, .anchorY = 0.5}));
        kit::shrink(names.back(), right - text, 8);
        // The ceremonies listen to the voters' buzz, the classic awards lower their bars.
        bool ceremonies = awards::schema::enabled;
        double effect = ceremonies ? awards::model::CAMPAIGN_BUZZ[size_t(option.level) - 1] : 1 - option.factor;
        std::string percent = functions::percent(effect);
        kit::label(content, ceremonies ? strings::BUZZ + " +" + percent : strings::NOMINATIONS + " -" + percent,
                   text, y + 48,
                   {.font = font::bold, .size = 12, .color = color::good, .anchorY = 0.5, .fit = right - text});

        double foot = y + 79;
        kit::label(content, functions::dollars(option.cost), INSET, foot,
                   {.font = font::black, .size = 15, .color = color::bad, .anchorY = 0.5});
        icons::draw(content, "energy", right - 5, foot, 13, color::blue);
        kit::label(content, words::energy(option.energy), right - 14, foot,
                   {.font = font::semi, .size = 12, .color = color::blue, .anchorX = 1, .anchorY = 0.5});
        if (open)
            kit::button(content,
                        {.label = strings::BOOK,
                         .left = INSET,
                         .top = y + HEIGHT - 50,
                         .width = width - 2 * INSET,
                         .height = 38,
                         .size = 15,
                         .onTap = [this, level = option.level] { answer(store::buy(db(), who(), level)); }});
        else
            kit::shrink(
                kit::label(
                    content, option.blocked, width / 2, y + HEIGHT - 30,
                    {.font = font::semi, .size = 13, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5}),
                width - 2 * INSET, 9);
        return y + HEIGHT;
    }
};

const scenes::Entry<Campaign> campaign("campaign");
const business::hub::Tile tile("campaign", [](db::Connection&, int) -> std::string {
    return awards::schema::enabled ? "WEEKS 36 - 48, FOR WINTER" : "WEEKS 36 - 48: MORE NOMINATIONS";
});

} // namespace
} // namespace game::industry
