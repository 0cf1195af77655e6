// GOALS: what this career has reached and what is still to come, with how far it is.
#include "core/db/connection.h"
#include "core/functions.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "progress/goals/catalog.h"
#include "ui/listscene.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace game::goals {

namespace {

using namespace ui;
using catalog::Goal;
namespace color = theme::color;
namespace font = theme::font;

constexpr Color COPPER{0.8, 0.52, 0.3}, PALE{0.75, 0.78, 0.84};

Color colorOf(catalog::Tier tier) {
    return tier == catalog::BRONZE ? COPPER : tier == catalog::SILVER ? PALE : page::accent::gold;
}

class Goals : public ListScene {
    std::set<std::string> done;
    metrics::CareerFigures figures;

    Header header() override {
        auto keys = db().rows<std::string>("SELECT key FROM goal WHERE who = ?", who());
        done = {keys.begin(), keys.end()};
        figures = metrics::read(db(), who());
        return {"GOALS",
                {.onBack = [this] { leaveTo("stats_intro"); },
                 .subtitle = std::to_string(keys.size()) + " / " + std::to_string(catalog::GOALS.size())}};
    }

    double draw(Group& content, double width) override {
        double y = 0;
        for (catalog::Tier tier : {catalog::GOLD, catalog::SILVER, catalog::BRONZE}) {
            kit::label(content, catalog::TIERS[tier - 1], 4, y,
                       {.font = font::black, .size = 14, .color = colorOf(tier)});
            y += 26;
            for (bool reached : {false, true})
                for (const Goal& goal : catalog::GOALS)
                    if (goal.tier == tier && done.contains(goal.key) == reached)
                        y = row(content, y, width, goal, reached);
            y += 12;
        }
        return y - 12 - page::GAP;
    }

    double row(Group& content, double y, double width, const Goal& goal, bool reached) {
        constexpr double HEIGHT = 58, CHECK = 18;
        page::Row row = page::row(content, y, width, HEIGHT);
        double left = row.contentLeft, room = width - left - 18;
        Ref<Label> text = kit::label(content, goal.text, left, reached ? y + HEIGHT / 2 : y + 20,
                                     {.font = font::bold, .size = 13, .anchorY = 0.5});
        kit::shrink(text, reached ? room - CHECK - 8 : room, 8);
        if (reached) {
            text->alpha = 0.5;
            Ref<Image> check = content.add<Image>("images/accept.png", CHECK, CHECK);
            check->x = left + room - CHECK / 2;
            check->y = y + HEIGHT / 2;
        } else {
            double value = std::clamp(goal.figure(figures), 0.0, goal.threshold);
            kit::progressBar(content, left, y + 35, room - 100, 8, value / goal.threshold, colorOf(goal.tier));
            kit::label(content,
                       functions::short_yt(std::floor(value)) + " / " + functions::short_yt(goal.threshold),
                       left + room, y + 39,
                       {.font = font::semi, .size = 11, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        }
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Goals> entry("goals");

} // namespace
} // namespace game::goals
