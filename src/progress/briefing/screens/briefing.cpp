// THIS WEEK: what needs the player now. Each line leads to where it is dealt with.
#include "engine/shapes.h"
#include "engine/text.h"
#include "progress/briefing/store.h"
#include "progress/briefing/strings.h"
#include "progress/liveops/schema.h"
#include "progress/liveops/store.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <map>

namespace game::briefing {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

struct Badge {
    Color tint;
    const char* glyph;
};
const std::map<std::string, Badge, std::less<>> BADGES{{"SCANDAL", {accent::pink, "!"}},
                                                       {"BURNOUT", {accent::pink, "!"}},
                                                       {"DEBT", {accent::pink, "$"}},
                                                       {"TOUR_OFFER", {accent::teal, "T"}},
                                                       {"SYNC_OFFER", {accent::teal, "L"}},
                                                       {"WORLD", {accent::teal, "W"}},
                                                       {"BEEF", {accent::purple, "B"}},
                                                       {"STORY", {accent::purple, "S"}},
                                                       {"LABEL", {accent::blue, "C"}},
                                                       {"TAX", {accent::gold, "$"}},
                                                       {"GOAL", {accent::gold, "G"}},
                                                       {"CHALLENGE", {accent::gold, "!"}},
                                                       {"DAILY_CHALLENGE", {accent::gold, "!"}},
                                                       {"STALE", {accent::gray, "Z"}},
                                                       {"NEXT", {accent::pink, "1"}},
                                                       {"BAND_EVENT", {accent::gray, ""}}};

class Briefing : public Scene {
    void create(const Params&) override {
        constexpr size_t MOST = 12;
        std::vector<rules::BriefingItem> items = store::items(db(), who(), MOST);
        page::backdrop(view());
        std::string season;
        if (liveops::schema::enabled) {
            liveops::store::SeasonView now = liveops::store::season(db(), who());
            season = i18n::tr(now.name) + " - " + std::to_string(now.weeksLeft) + " " + strings::WEEKS_LEFT;
        }
        double top =
            page::header(view(), strings::TITLE, {.onBack = [this] { leaveTo("home"); }, .subtitle = season});
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = items.empty() ? nothing(content, width) : 0;
            for (const rules::BriefingItem& item : items) y = row(content, y, width, item);
            return notifications(content, y, width);
        });
        functions::mask(view());
    }

    static double nothing(Group& content, double width) {
        constexpr double HEIGHT = 72;
        kit::label(content, strings::NOTHING, width / 2, HEIGHT / 2,
                   {.size = 14, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        return HEIGHT;
    }

    double row(Group& content, double y, double width, const rules::BriefingItem& item) {
        constexpr double HEIGHT = 64;
        const Badge& badge = BADGES.at(item.key);
        page::Row row =
            page::row(content, y, width, HEIGHT, {.accent = badge.tint, .glyph = badge.glyph, .chevron = true});
        Ref<Label> line =
            kit::label(content, item.line, row.contentLeft, y + HEIGHT / 2,
                       {.font = font::bold, .size = 13, .width = width - row.contentLeft - 34, .anchorY = 0.5});
        engine::fitText(line, {.height = HEIGHT - 12, .smallest = 10});
        kit::onTap(row.surface, [this, dest = item.dest] { open(dest); });
        return y + HEIGHT + page::GAP;
    }

    double notifications(Group& content, double y, double width) {
        constexpr double HEIGHT = 52;
        page::Row row = page::row(content, y, width, HEIGHT,
                                  {.accent = accent::blue, .icon = icons::get("bell"), .chevron = true});
        kit::label(content, strings::ALL_NOTIFICATIONS, row.contentLeft, y + HEIGHT / 2,
                   {.font = font::bold, .size = 13, .anchorY = 0.5});
        kit::onTap(row.surface, [this] { open("noti"); });
        return y + HEIGHT;
    }
};

const scenes::Entry<Briefing> entry("briefing");

} // namespace
} // namespace game::briefing
