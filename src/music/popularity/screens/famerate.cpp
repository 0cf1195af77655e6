// FAME STATUS: the thirteen tiers, from the most famous down, and the one that the player holds.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/fame.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::popularity {

namespace {

using namespace ui;

constexpr i18n::TextOf<"famerate"> TITLE = "FAME STATUS";

class FameRate : public Scene {
    void create(const Params&) override {
        constexpr double HEIGHT = 56, ABOVE = 60; // room over the player's tier
        page::backdrop(view());
        double top = page::header(view(), TITLE, {.onBack = [this] { leaveTo("home"); }});
        int held = std::clamp(globals.fr, 1, fame::NO_TIER);
        double place = 0;
        Ref<ScrollView> list = page::scroll(view(), top, [&](Group& content, double width) {
            double y = 2; // the first tier's outline isn't cut
            for (int tier = 1; tier <= fame::NO_TIER; tier++) {
                if (tier == held) place = y;
                row(content, y, width, HEIGHT, tier, tier == held);
                y += HEIGHT + page::GAP;
            }
            return y;
        });
        if (held > 1) list->scrollTo(place - ABOVE);
        functions::mask(view());
    }

    static void row(Group& content, double y, double width, double height, int tier, bool held) {
        fame::FameStyle style = fame::style(tier);
        page::Row row = page::row(content, y, width, height, {.accent = style.color, .glyph = style.label});
        Ref<Label> name = kit::label(content, fame::names[size_t(tier)], row.contentLeft, y + height / 2,
                                     {.style = theme::type::headline,
                                      .color = held ? theme::color::text : theme::color::textDim,
                                      .anchorY = 0.5});
        if (!held) return;
        row.surface->stroke = engine::Stroke{.paint = style.color, .width = 2};
        kit::Chip you = kit::chip(content, "YOU", 0, y + height / 2 - 11, style.color);
        double left = width - 14 - you.width;
        you.pill->x = left;
        you.label->x = left + 8;
        kit::shrink(name, left - row.contentLeft - 8, 10);
    }
};

const scenes::Entry<FameRate> famerate("famerate");

} // namespace
} // namespace game::popularity
