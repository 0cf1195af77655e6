// THE STORY: the chapter that a story career is in, with its decision.
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/video/look.h"
#include "progress/story/store.h"
#include "ui/icons.h"
#include "ui/listscene.h"

#include <algorithm>

namespace game::story {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

class Story : public ListScene {
    std::optional<store::ArcView> arc;

    Header header() override {
        arc = store::arc(db(), who());
        return {strings::STORY,
                {.onBack = [this] { goBack("stats_intro"); },
                 .subtitle = arc ? i18n::tr(arc->title) + " " + std::to_string(arc->beat) + "/3" : ""}};
    }

    double draw(Group& content, double width) override {
        if (!arc)
            return page::blank(content, width, 0, strings::NO_ARC, icons::get("library"), page::accent::purple);
        constexpr double INSET = 18;
        double high = std::round(width * video::look::ASPECT);
        Ref<Label> text = kit::label(content, arc->text, INSET, high + 14,
                                     {.font = font::medium, .size = 16, .width = width - 2 * INSET});
        double y = high + 14 + text->height() + INSET;
        kit::surface(content, 0, 0, width, y, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised})
            ->toBack();
        video::look::still(content, db(), who(), scene(), 0, 0, width, page::ROW_RADIUS)->kept = true;
        y += 14;
        if (arc->open) {
            y = caption(content, y, strings::BEAT);
            for (int i = 1; i <= int(arc->choices.size()); i++) y = answer(content, y, width, i);
        }
        if (arc->past.empty()) return y;
        y = caption(content, y + 6, strings::PAST);
        for (size_t i = 0; i < arc->past.size(); i++, y += 24)
            kit::label(content, std::to_string(i + 1) + ". " + arc->past[i], 4, y,
                       {.font = font::semi, .size = 14, .color = color::textDim});
        return y;
    }

    // Where the player stands when it has to be decided, and with whom.
    video::look::Still scene() const {
        struct Place {
            std::string_view arc;
            std::array<std::array<const char*, 3>, 3> beats; // location, theme, cast
        };
        static constexpr std::array<Place, 3> PLACES{
            {{"underdog",
              {{{"studio", "retro", "none"}, {"club", "dark", "none"}, {"streets", "street", "actor"}}}},
             {"rising",
              {{{"studio", "luxury", "none"}, {"club", "party", "dancers"}, {"stadium", "party", "none"}}}},
             {"comeback",
              {{{"studio", "heartbreak", "none"}, {"mansion", "dark", "actor"}, {"studio", "retro", "cameo"}}}}}};
        auto place = std::ranges::find(PLACES, arc->kind, &Place::arc);
        const auto& [location, theme, cast] =
            (place == PLACES.end() ? PLACES[0] : *place).beats[size_t(std::clamp(arc->beat, 1, 3) - 1)];
        return {.concept_ = "performance", .theme = theme, .location = location, .cast = cast, .seed = arc->id};
    }

    static double caption(Group& content, double y, const std::string& text) {
        kit::label(content, text, 4, y, {.font = font::black, .size = 13, .color = color::textDim});
        return y + 26;
    }

    double answer(Group& content, double y, double width, int index) {
        constexpr double HEIGHT = 84;
        const model::Beat::Answer& choice = arc->choices[size_t(index - 1)];
        kit::Glass card = kit::glass(content, 0, y, width, HEIGHT,
                                     {.tint = index == 1 ? accent::teal : accent::purple, .tintAlpha = 0.25});
        kit::label(card.group, choice.text(), width / 2, 32,
                   {.font = font::black, .size = 19, .centred = true, .fit = width - 32});
        Ref<Label> effects = kit::label(card.group, model::describe(choice.effects), width / 2, 59,
                                        {.font = font::semi, .size = 12, .alpha = 0.75, .centred = true});
        kit::shrink(effects, width - 32, 6);
        kit::onTap(card.ground, [this, index] {
            store::choose(db(), who(), index);
            reload();
        });
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Story> entry("story");

} // namespace
} // namespace game::story
