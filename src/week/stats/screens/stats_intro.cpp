// STATS: the way to all that can be looked up about a career.
#include "business/business/schema.h"
#include "character/life/schema.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "justice/rivals/schema.h"
#include "music/era/schema.h"
#include "music/era/store.h"
#include "music/streams/schema.h"
#include "progress/events/schema.h"
#include "progress/story/schema.h"
#include "saga/schema.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/statkit.h"
#include "week/home/strings.h"
#include "world/band/schema.h"
#include "world/world/schema.h"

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
};

class StatsIntro : public Scene {
    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), home::strings::STATS, {.onBack = [this] { leaveTo("home"); }});
        page::scroll(view(), top, [this](Group& content, double width) {
            double y = 0;
            for (const Line& line : lines()) y = draw(content, y, width, line);
            return streams::schema::enabled ? motionSwitch(content, y, width) : y - page::GAP;
        });
        functions::mask(view());
    }

    std::vector<Line> lines() const {
        std::vector<Line> lines{{"BUSINESS, MUSIC", "stats", "stats", accent::teal}};
        bool online = !era::store::isAnalog(db(), who());
        if (online) lines.push_back({"SOCIAL MEDIA", "stats2", "social", accent::purple});
        std::vector<statkit::StatsPoint> month = statkit::history(db(), who(), 4);
        if (!month.empty()) {
            const auto &first = month.front(), &last = month.back();
            statkit::Delta cash = statkit::delta(last.cash, first.cash);
            lines[0].summary = {"Cash " + numbers::money(last.cash) + " · " + cash.text, cash.color};
            auto followers = [](const statkit::StatsPoint& point) { return point.subs + point.ig + point.tw; };
            statkit::Delta social = statkit::delta(followers(last), followers(first));
            if (online)
                lines[1].summary = {numbers::short_(followers(last)) + " followers · " + social.text, social.color};
        }
        auto add = [&](bool shown, Line line) {
            if (shown) lines.push_back(std::move(line));
        };
        bool streams = streams::schema::enabled, events = events::schema::enabled;
        add(streams, {"LISTENERS", "listeners", "play", accent::pink});
        add(world::schema::enabled,
            {"WHERE YOU CHART", "world_map", "world", accent::blue, {}, {{"back", "stats_intro"}}});
        add(era::schema::enabled, {"GENRE MARKET", "genremarket", "chart", accent::gold});
        add(streams, {"TIMELINE", "timeline", "history", accent::purple});
        add(events, {"NEWS", "news", "news", accent::blue});
        add(events, {"GOALS", "goals", "goals", accent::gold});
        add(rivals::schema::enabled, {"RIVALS", "rivals", "fame", accent::pink});
        add(business::schema::enabled && scenes::defined("business"),
            {"BUSINESS", "business", "briefcase", accent::gold});
        add(life::schema::enabled, {"WELLBEING", "wellbeing", "health", accent::teal});
        add(band::schema::enabled, {"BAND", "band", "artists", accent::purple});
        add(story::schema::enabled && saga::schema::enabled, {"THE STORY", "story", "bell", accent::purple});
        add(story::schema::enabled, {"LEGACY", "legacy", "award", accent::gold});
        add(saga::schema::enabled, {"YOUR STORY", "saga", "bell", accent::pink});
        return lines;
    }

    double draw(Group& content, double y, double width, const Line& line) {
        constexpr double HEIGHT = 88;
        double middle = y + HEIGHT / 2;
        bool two = !line.summary.text.empty();
        page::Row row = page::row(content, y, width, HEIGHT,
                                  {.accent = line.tint, .icon = icons::get(line.icon), .chevron = true});
        kit::label(content, line.title, row.contentLeft, two ? middle - 11 : middle,
                   {.font = font::black, .size = 16, .anchorY = 0.5});
        if (two)
            kit::shrink(kit::label(content, line.summary.text, row.contentLeft, middle + 12,
                                   {.font = font::semi, .size = 12, .color = line.summary.color, .anchorY = 0.5}),
                        width - 40 - row.contentLeft, 8);
        kit::onTap(row.surface,
                   [this, scene = std::string(line.scene), params = line.params] { open(scene, params); });
        return y + HEIGHT + page::GAP;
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
