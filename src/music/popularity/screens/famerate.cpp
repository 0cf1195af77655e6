// FAME STATUS: where the player stands, and the thirteen tiers with what each of them asks.
#include "career/era.h"
#include "career/week/state.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/even.h"
#include "ui/fame.h"
#include "ui/icons.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::popularity {

namespace {

using namespace ui;
namespace color = theme::color;

constexpr i18n::TextOf<"famerate"> TITLE = "FAME STATUS";

class FameRate : public Scene {
    int held = 0;
    int64_t streams = 0; // in the newest week
    bool analog = false;

    std::vector<Ref<Label>> names, asked; // of the tiers

    void create(const Params&) override {
        constexpr double HEIGHT = 62, LOW = 600;
        held = std::clamp(globals.fr, 1, fame::NO_TIER);
        streams = db().value<int64_t>("SELECT streams FROM stats WHERE who = ? ORDER BY id DESC LIMIT 1", who());
        analog = era::store::isAnalog(db(), who());
        page::backdrop(view());
        double top = page::header(view(), TITLE, {.onBack = [this] { goBack("home"); }});
        theme::ScreenRect screen = theme::screen();
        bool low = screen.height < LOW; // there the tiers need the whole page
        if (!low) {
            Ref<Group> card = view().add<Group>();
            card->x = screen.left + page::MARGIN;
            card->y = top;
            top += standing(card, screen.width - 2 * page::MARGIN) + 4;
        }
        double place = 0;
        Ref<ScrollView> list = page::scroll(view(), top, [&](Group& content, double width) {
            double y = low ? standing(content, width) : 2; // the first tier's outline isn't cut
            for (int tier = 1; tier <= fame::NO_TIER; tier++) {
                if (tier == held) place = y;
                row(content, y, width, HEIGHT, tier);
                y += HEIGHT + page::GAP;
            }
            even(names);
            even(asked);
            return y;
        });
        // The next tiers show above the player's.
        if (held > 1 && !low) list->scrollTo(std::max(0.0, place - 2 * (HEIGHT + page::GAP) - 2));
        functions::mask(view());
    }

    std::string weekly(const std::string& count) const {
        return i18n::tr(i18n::english(analog ? "# {play|plays} a week" : "# {stream|streams} a week", count));
    }
    static std::string exact(int64_t asked) { // "1.25M"
        constexpr int64_t MILLION = 1'000'000;
        return asked < MILLION || asked > 999 * MILLION ? numbers::short_(double(asked))
                                                        : functions::plain(double(asked) / MILLION) + "M";
    }

    double standing(Group& card, double width) {
        constexpr const char* THINGS[] = {"awards/crown",   "awards/gramophones",
                                          "awards/country", "awards/culture",
                                          "headphones",     "notebook"}; // a new one every few tiers
        int group = held == 1 ? 0 : held <= 4 ? 1 : held <= 7 ? 2 : held <= 10 ? 3 : held < fame::NO_TIER ? 4 : 5;
        page::Banner banner{.caption = "YOU ARE",
                            .title = fame::names[size_t(held)],
                            .text = weekly(numbers::short_(double(streams))),
                            .picture = std::string("images/") + THINGS[group] + ".png",
                            .tint = fame::style(held).color};
        if (held > 1) {
            int64_t next = week::state::FAME_STREAMS[size_t(held - 2)];
            int64_t from = held == fame::NO_TIER ? 0 : week::state::FAME_STREAMS[size_t(held - 1)];
            banner.more = i18n::format("# more to rank up", numbers::short_(double(next - streams + 1)));
            banner.part = std::clamp(double(streams - from) / double(next - from), 0.02, 1.0);
        }
        return page::banner(card, 0, width, banner);
    }

    void row(Group& content, double y, double width, double height, int tier) {
        constexpr double MARK = 20;
        fame::FameStyle style = fame::style(tier);
        bool reached = tier >= held, mine = tier == held;
        page::Row row = page::row(content, y, width, height, {.accent = style.color, .glyph = style.label});
        double right = width - 16;
        if (mine) {
            row.surface->stroke = engine::Stroke{.paint = style.color, .width = 2};
            kit::Chip you = kit::chip(content, "YOU", 0, y + height / 2 - 11, style.color);
            right -= you.width;
            you.pill->x = right;
            you.label->x = right + 8;
        } else if (tier < fame::NO_TIER) {
            right -= MARK;
            icons::draw(content, reached ? "check" : "lock", right + MARK / 2, y + height / 2, reached ? MARK : 17,
                        reached ? color::good : color::tertiaryLabel);
        }
        bool asks = tier < fame::NO_TIER;
        double room = right - row.contentLeft - 8;
        names.push_back(kit::label(content, fame::names[size_t(tier)], row.contentLeft,
                                   y + height / 2 - (asks ? 10 : 0),
                                   {.style = theme::type::headline,
                                    .color = reached ? color::text : engine::WHITE.withAlpha(0.7),
                                    .anchorY = 0.5,
                                    .fit = room}));
        if (!asks) return;
        asked.push_back(kit::label(
            content, i18n::format("Over #", weekly(exact(week::state::FAME_STREAMS[size_t(tier - 1)]))),
            row.contentLeft, y + height / 2 + 12, {.style = theme::type::footnote, .anchorY = 0.5, .fit = room}));
    }
};

const scenes::Entry<FameRate> famerate("famerate");

} // namespace
} // namespace game::popularity
