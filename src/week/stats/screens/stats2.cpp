// SOCIAL MEDIA: followers from week to week.
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/statkit.h"
#include "week/stats/look.h"

#include <algorithm>
#include <cmath>

namespace game::stats {

namespace {

using namespace ui;
using statkit::StatsPoint;
namespace accent = page::accent;

constexpr double INSET = 14;
constexpr Color RED{0.93, 0.25, 0.25};

std::string change(double by) { return (by < 0 ? "-" : "+") + numbers::short_(std::abs(by)); }

class Social : public Scene {
    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), "SOCIAL MEDIA", {.onBack = [this] { leaveTo("stats_intro"); }});
        page::scroll(view(), top, [this](Group& content, double width) { return draw(content, width); });
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        double y = statkit::range(content, 0, 0, width, "stats2", [this](auto) { reload(); });
        std::vector<StatsPoint> points = statkit::history(db(), who(), statkit::weeks("stats2").weeks);
        y = figures(content, y, width, points);
        y = followers(content, y, width, points);
        y = gained(content, y, width, points);
        return look::weekByWeek(content, y, width, points, [](const StatsPoint& now, const StatsPoint& before) {
            return page::GroupRow{.subtitle = "UTube " + change(now.subs - before.subs) + " · Insta " +
                                              change(now.ig - before.ig) + " · X " + change(now.tw - before.tw) +
                                              " · TicTok " + change(now.tictok - before.tictok)};
        });
    }

    double figures(Group& content, double y, double width, const std::vector<StatsPoint>& points) {
        constexpr double HEIGHT = 84;
        double half = (width - page::GAP) / 2, x = 0;
        StatsPoint now = statkit::today(db(), who());
        auto figure = [&](const char* title, double StatsPoint::*count, Color tint) {
            std::optional<double> before;
            if (points.size() > 1) before = points.front().*count;
            statkit::figure(content, x, y, half, HEIGHT, title, numbers::short_(now.*count),
                            {.accent = tint, .delta = statkit::delta(now.*count, before, {.absolute = true})});
            if (x > 0) y += HEIGHT + page::GAP;
            x = x > 0 ? 0 : half + page::GAP;
        };
        figure("UTUBE", &StatsPoint::subs, RED);
        figure("INSTAGRAPH", &StatsPoint::ig, accent::pink);
        figure("X", &StatsPoint::tw, accent::blue);
        figure("TICTOK", &StatsPoint::tictok, accent::teal);
        return y;
    }

    // The card is as high as the lines and their legend need.
    static double followers(Group& content, double y, double width, const std::vector<StatsPoint>& points) {
        constexpr double LEAST = 210, CHART = 112, TITLE = 34;
        Ref<Group> lines = content.add<Group>();
        double height = statkit::multiLine(lines, INSET, y + TITLE + 4, width - 2 * INSET, CHART,
                                           {{"UTube", look::values(points, &StatsPoint::subs), RED},
                                            {"InstaGraph", look::values(points, &StatsPoint::ig), accent::pink},
                                            {"X", look::values(points, &StatsPoint::tw), accent::blue},
                                            {"TicTok", look::values(points, &StatsPoint::tictok), accent::teal}},
                                           {.zero = true, .labels = look::ends(points)})
                            .height;
        height = std::max(LEAST, TITLE + 4 + height + 14);
        statkit::card(content, 0, y, width, height, "FOLLOWERS");
        lines->toFront();
        return y + height + page::GAP;
    }

    static double gained(Group& content, double y, double width, const std::vector<StatsPoint>& points) {
        constexpr double HEIGHT = 150;
        std::vector<double> weeks;
        for (size_t i = 1; i < points.size(); i++) {
            const StatsPoint &now = points[i], &before = points[i - 1];
            weeks.push_back(std::max(0.0, now.followers() - before.followers()));
        }
        double inside = statkit::card(content, 0, y, width, HEIGHT, "GAINED PER WEEK");
        statkit::bars(content, INSET, inside + 4, width - 2 * INSET, HEIGHT - 34 - 4 - 30, weeks,
                      {.color = accent::purple,
                       .labels = weeks.empty() ? statkit::Labels{} : look::ends(look::played(points))});
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Social> entry("stats2");

} // namespace
} // namespace game::stats
