// LISTENERS: who hears the player's music, how faithfully, and how much in a week.
#include "career/era.h"
#include "core/db/connection.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/streams/state.h"
#include "music/streams/view.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/statkit.h"

#include <cmath>

namespace game::streams {

namespace {

using namespace ui;
namespace accent = page::accent;
namespace font = theme::font;
constexpr double GAP = page::GAP, INSET = 14;

class Listeners : public Scene {
    void create(const Params&) override { draw(); }

    void draw() {
        view().clear();
        page::backdrop(view());
        double top = page::header(view(), "LISTENERS", {.onBack = [this] { goBack("stats_intro"); }});
        page::scroll(view(), top, [this](Group& content, double width) {
            double y = statkit::range(content, 0, 0, width, "listeners", [this](auto) { draw(); });
            y = audience(content, y, width);
            y = weeks(content, y, width);
            return events(content, y, width);
        });
        functions::mask(view());
    }

    double audience(Group& content, double y, double width) {
        constexpr double HEIGHT = 66;
        state::ListenerBase base = state::listeners(db(), who()).value_or(state::ListenerBase{.loyalty = 0});
        double half = (width - GAP) / 2;
        auto pair = [&](const char* left, double first, Color one, const char* right, double second, Color other) {
            statkit::figure(content, 0, y, half, HEIGHT, left, numbers::short_(std::floor(first)), {.accent = one});
            statkit::figure(content, half + GAP, y, half, HEIGHT, right, numbers::short_(std::floor(second)),
                            {.accent = other});
            y += HEIGHT + GAP;
        };
        pair("FANS", base.fans, accent::pink, "CASUAL REACH", base.casual, accent::blue);
        if (db().has("platform_profile") && !era::store::isAnalog(db(), who())) {
            auto monthly = [&](const char* which) {
                return db().value<double>("SELECT SUM(monthly) FROM platform_profile WHERE who = ? AND platform " +
                                              std::string(which),
                                          who());
            };
            pair("MONTHLY LISTENERS", monthly("IN ('soundify', 'amazone', 'pear')"), accent::gold, "SOUNDIFY",
                 monthly("= 'soundify'"), theme::color::good);
        }

        constexpr double LOYALTY = 50;
        kit::surface(content, 0, y, width, LOYALTY,
                     {.radius = page::ROW_RADIUS, .paint = theme::color::surfaceRaised});
        kit::label(content, "LOYALTY", INSET, y + 18,
                   {.font = font::black, .size = 11, .color = theme::color::textDim, .anchorY = 0.5});
        kit::label(content, functions::percent(base.loyalty), width - INSET, y + 18,
                   {.font = font::black, .size = 14, .color = accent::teal, .anchorX = 1, .anchorY = 0.5});
        kit::progressBar(content, INSET, y + 33, width - 2 * INSET, 6, base.loyalty, accent::teal);
        return y + LOYALTY + GAP;
    }

    double weeks(Group& content, double y, double width) {
        constexpr int ALL = 1000;
        constexpr double HEIGHT = 164, BARS = 84;
        std::vector<int64_t> totals = view::totals(db(), who(), statkit::weeks("listeners").weeks.value_or(ALL));
        double inside =
            statkit::card(content, 0, y, width, HEIGHT,
                          era::store::isAnalog(db(), who()) ? "PLAYS PER WEEK" : "ALL STREAMS PER WEEK");
        statkit::bars(content, INSET, inside + 4, width - 2 * INSET, BARS, {totals.begin(), totals.end()},
                      {.color = accent::teal});
        if (!totals.empty()) {
            double now = double(totals.back()), foot = y + HEIGHT - 19;
            std::optional<double> before;
            if (totals.size() > 1) before = double(totals[totals.size() - 2]);
            statkit::Delta delta = statkit::delta(now, before);
            kit::label(content, numbers::short_(now) + " this week", INSET, foot,
                       {.font = font::semi, .size = 12, .anchorY = 0.5});
            kit::label(content, delta.text, width - INSET, foot,
                       {.font = font::bold, .size = 12, .color = delta.color, .anchorX = 1, .anchorY = 0.5});
        }
        return y + HEIGHT + GAP;
    }

    double events(Group& content, double y, double width) {
        std::vector<view::Event> events = view::events(db(), who());
        if (events.empty()) return y;
        y = statkit::section(content, y + GAP, "LATEST");
        for (const view::Event& event : events) {
            Ref<Rect> ground =
                kit::surface(content, 0, y, width, 0, {.radius = 16, .paint = theme::color::surfaceRaised});
            Ref<Label> text = kit::label(content, event.text, INSET, y + 11,
                                         {.font = font::medium, .size = 13, .width = width - 2 * INSET});
            double under = y + 11 + text->height() + 3;
            kit::label(content, "Week " + std::to_string(event.week) + " · " + std::to_string(event.year), INSET,
                       under, {.size = 11, .color = theme::color::textDim});
            ground->h = under + 25 - y;
            y = under + 25 + GAP;
        }
        return y;
    }
};

const scenes::Entry<Listeners> listeners("listeners");

} // namespace
} // namespace game::streams
