// BUSINESS, MUSIC: cash, streams and sales from week to week.
#include "business/wealth/lifestyle.h"
#include "career/era.h"
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/statkit.h"
#include "week/stats/look.h"

#include <cmath>

namespace game::stats {

namespace {

using namespace ui;
using statkit::StatsPoint;
namespace accent = page::accent;

constexpr double FIGURE = 84, INSET = 14;

class Stats : public Scene {
    bool analog = false; // nobody streams yet

    void create(const Params&) override {
        analog = era::store::isAnalog(db(), who());
        page::backdrop(view());
        double top = page::header(view(), "BUSINESS, MUSIC", {.onBack = [this] { leaveTo("stats_intro"); }});
        page::scroll(view(), top, [this](Group& content, double width) { return draw(content, width); });
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        double y = statkit::range(content, 0, 0, width, "stats", [this](auto) { reload(); });
        std::vector<StatsPoint> points = statkit::history(db(), who(), statkit::weeks("stats").weeks);
        y = figures(content, y, width, points);

        statkit::Labels ends = look::ends(points);
        double inside = statkit::card(content, 0, y, width, 196, "CASH");
        statkit::line(
            content, INSET, inside + 8, width - 2 * INSET, 196 - 34 - 8 - 32,
            look::values(points, &StatsPoint::cash),
            {.color = accent::teal, .labels = ends, .format = numbers::money, .labelOf = [points](size_t i) {
                 return statkit::weekLabel(points[std::min(i, points.size() - 1)]);
             }});
        y += 196 + page::GAP;
        y = bars(content, y, width, analog ? "PLAYS PER WEEK" : "STREAMS PER WEEK", look::played(points),
                 &StatsPoint::streams, accent::blue);
        y = bars(content, y, width, "ALBUM SALES PER WEEK", look::played(points), &StatsPoint::sales, accent::gold);

        return look::weekByWeek(content, y, width, points, [this](const StatsPoint& now, const StatsPoint& before) {
            double change = now.cash - before.cash;
            return page::GroupRow{.subtitle =
                                      i18n::english(analog ? "# {play|plays} · # {album|albums}"
                                                           : "# {stream|streams} · # {album|albums}",
                                                    numbers::short_(now.streams), numbers::short_(now.sales)),
                                  .value = (change < 0 ? "-" : "+") + numbers::money(std::abs(change))};
        });
    }

    double figures(Group& content, double y, double width, const std::vector<StatsPoint>& points) {
        StatsPoint first, last, previous;
        if (!points.empty()) {
            first = points.front();
            last = statkit::today(db(), who());
            previous = points[points.size() > 1 ? points.size() - 2 : 0];
        }
        auto delta = [&](double now, double before) {
            return statkit::delta(now, points.size() > 1 ? std::optional(before) : std::nullopt);
        };
        double worth = 0;
        db::transaction::attempt(db(), "net worth", [&] {
            wealth::lifestyle::Worth own = wealth::lifestyle::worth(db(), who());
            worth = double(own.cash + own.assets);
        });
        double half = (width - page::GAP) / 2, right = half + page::GAP;
        statkit::figure(content, 0, y, half, FIGURE, "CASH", numbers::money(last.cash),
                        {.accent = accent::teal, .delta = delta(last.cash, first.cash)});
        statkit::figure(
            content, right, y, half, FIGURE, analog ? "PLAYS" : "STREAMS", numbers::short_(last.streams),
            {.accent = accent::blue, .delta = delta(last.streams, previous.streams), .note = "this week"});
        y += FIGURE + page::GAP;
        statkit::figure(content, 0, y, half, FIGURE, "ALBUM SALES", numbers::short_(last.sales),
                        {.accent = accent::gold, .delta = delta(last.sales, previous.sales), .note = "this week"});
        statkit::figure(content, right, y, half, FIGURE, "NET WORTH", numbers::money(worth),
                        {.accent = accent::pink});
        return y + FIGURE + page::GAP;
    }

    static double bars(Group& content, double y, double width, const std::string& title,
                       const std::vector<StatsPoint>& points, double StatsPoint::*value, Color tint) {
        constexpr double HEIGHT = 150;
        double inside = statkit::card(content, 0, y, width, HEIGHT, title);
        statkit::bars(content, INSET, inside + 4, width - 2 * INSET, HEIGHT - 34 - 4 - 30,
                      look::values(points, value), {.color = tint, .labels = look::ends(points)});
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Stats> entry("stats");

} // namespace
} // namespace game::stats
