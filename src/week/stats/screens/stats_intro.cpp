// STATS: the way to all that can be looked up about a career.
#include "business/business/schema.h"
#include "career/era.h"
#include "character/life/schema.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "justice/rivals/schema.h"
#include "progress/events/schema.h"
#include "progress/story/schema.h"
#include "saga/schema.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/statkit.h"
#include "week/frame/strings.h"
#include "world/band/schema.h"
#include "world/world/schema.h"

#include <algorithm>

namespace game::stats {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

struct Line { // one row of the list
    const char *title, *scene, *icon;
    Color tint;
    statkit::Delta summary{};
    Params params{};
    std::vector<double> course{}; // of the last weeks
};

class StatsIntro : public Scene {
    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), frame::strings::STATS, {.onBack = [this] { leaveTo("home"); }});
        page::scroll(view(), top, [this](Group& content, double width) {
            double y = 0;
            for (const Line& line : lines()) y = draw(content, y, width, line);
            return motionSwitch(content, y, width);
        });
        functions::mask(view());
    }

    std::vector<Line> lines() const {
        std::vector<Line> lines{{"BUSINESS, MUSIC", "stats", "stats", accent::teal}};
        bool online = !era::store::isAnalog(db(), who());
        if (online) lines.push_back({"SOCIAL MEDIA", "stats2", "social", accent::purple});
        std::vector<statkit::StatsPoint> month = statkit::history(db(), who(), 4);
        std::vector<statkit::StatsPoint> season = statkit::history(db(), who(), 12);
        for (const statkit::StatsPoint& point : season) {
            lines[0].course.push_back(point.cash);
            if (online) lines[1].course.push_back(point.subs + point.ig + point.tw);
        }
        if (!month.empty()) {
            const statkit::StatsPoint &first = month.front(), last = statkit::today(db(), who());
            statkit::Delta cash = statkit::delta(last.cash, first.cash);
            lines[0].summary = {"Cash " + numbers::money(last.cash) + " · " + cash.text, cash.color};
            statkit::Delta social = statkit::delta(last.followers(), first.followers());
            if (online)
                lines[1].summary = {i18n::english("# {follower|followers} · ", numbers::short_(last.followers())) +
                                        social.text,
                                    social.color};
        }
        auto add = [&](bool shown, Line line) {
            if (shown) lines.push_back(std::move(line));
        };
        bool events = events::schema::enabled;
        lines.push_back({"BUSINESS",
                         "business",
                         "briefcase",
                         accent::gold,
                         {"Bank, staff, label, stocks", color::secondaryLabel}});
        lines.push_back({"LISTENERS", "listeners", "play", accent::pink});
        add(world::schema::enabled,
            {"WHERE YOU CHART", "world_map", "world", accent::blue, {}, {{"back", "stats_intro"}}});
        add(era::schema::enabled, {"GENRE MARKET", "genremarket", "chart", accent::gold});
        lines.push_back({"TIMELINE", "timeline", "history", accent::purple});
        add(events, {"NEWS", "news", "news", accent::blue});
        add(events, {"GOALS", "goals", "goals", accent::gold});
        add(rivals::schema::enabled, {"RIVALS", "rivals", "fame", accent::pink});
        add(life::schema::enabled, {"WELLBEING", "wellbeing", "health", accent::teal});
        add(story::schema::enabled && saga::schema::enabled, {"THE STORY", "story", "bell", accent::purple});
        add(story::schema::enabled, {"LEGACY", "legacy", "award", accent::gold});
        add(saga::schema::enabled, {"YOUR STORY", "saga", "bell", accent::pink});
        if (band::schema::enabled) // the band is the career
            lines.insert(lines.begin(), {"BAND", "band", "artists", accent::purple});
        return lines;
    }

    double draw(Group& content, double y, double width, const Line& line) {
        constexpr double HEIGHT = 88;
        double middle = y + HEIGHT / 2;
        bool two = !line.summary.text.empty();
        page::Row row = page::row(content, y, width, HEIGHT,
                                  {.accent = line.tint, .icon = icons::get(line.icon), .chevron = true});
        paint(line, row);
        Ref<Label> title = kit::label(content, line.title, row.contentLeft, two ? middle - 11 : middle,
                                      {.font = font::black, .size = 16, .anchorY = 0.5});
        kit::shrink(title, width - 34 - row.contentLeft, 10, 0.5);
        double end = row.contentLeft + title->width();
        if (two) {
            Ref<Label> summary =
                kit::label(content, line.summary.text, row.contentLeft, middle + 12,
                           {.font = font::semi, .size = 12, .color = line.summary.color, .anchorY = 0.5});
            kit::shrink(summary, width - 40 - row.contentLeft, 8);
            end = std::max(end, row.contentLeft + summary->width());
            course(content, end + 14, width - 36, middle, line);
        }
        if (line.course.empty()) sign(content, end + 4, width - 30, middle, line);
        kit::onTap(row.surface,
                   [this, scene = std::string(line.scene), params = line.params] { leaveTo(scene, params); });
        return y + HEIGHT + page::GAP;
    }

    static void paint(const Line& line, const page::Row& row) {
        constexpr Color DARK = color::surface;
        auto dyed = [&](double part) {
            return Color{DARK.r + (line.tint.r - DARK.r) * part, DARK.g + (line.tint.g - DARK.g) * part,
                         DARK.b + (line.tint.b - DARK.b) * part};
        };
        row.surface->fill = engine::Gradient{dyed(0.1), dyed(0.32), engine::Toward::RIGHT};
    }

    // A card without a course has its sign in the free room, never under its words.
    static void sign(Group& content, double left, double right, double middle, const Line& line) {
        constexpr double SIZE = 36;
        if (right - left < SIZE) return;
        if (Ref<Image> sign = icons::draw(content, line.icon, right - SIZE / 2, middle, SIZE, line.tint))
            sign->alpha = 0.3;
    }

    static void course(Group& content, double left, double right, double middle, const Line& line) {
        constexpr double WIDEST = 84, LEAST = 36, TALL = 40;
        double w = std::min(WIDEST, right - left);
        if (line.course.size() < 2 || w < LEAST) return;
        auto [least, most] = std::ranges::minmax(line.course);
        std::vector<engine::Point> points;
        for (size_t i = 0; i < line.course.size(); i++)
            points.push_back(
                {right - w + w * double(i) / double(line.course.size() - 1),
                 middle + TALL / 2 - TALL * (most > least ? (line.course[i] - least) / (most - least) : 0.5)});
        content.add<engine::Polyline>(points, engine::Stroke{.paint = line.tint, .width = 2.5})->takesTouches =
            false;
    }

    double motionSwitch(Group& content, double y, double width) {
        constexpr double HEIGHT = 64;
        bool on = motion::enabled();
        page::Row row = page::row(content, y, width, HEIGHT, {.accent = accent::gray, .glyph = "M"});
        kit::label(content, "MOTION", row.contentLeft, y + HEIGHT / 2,
                   {.font = font::black, .size = 16, .anchorY = 0.5});
        kit::label(content, on ? "ON" : "OFF", width - 18, y + HEIGHT / 2,
                   {.font = font::black,
                    .size = 15,
                    .color = on ? accent::teal : color::textDim,
                    .anchorX = 1,
                    .anchorY = 0.5});
        kit::onTap(row.surface, [this, on] {
            motion::set(!on);
            reload();
        });
        return y + HEIGHT;
    }
};

const scenes::Entry<StatsIntro> entry("stats_intro");

} // namespace
} // namespace game::stats
