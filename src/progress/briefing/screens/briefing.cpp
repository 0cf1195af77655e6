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
    const char* icon;
};
const std::map<std::string, Badge, std::less<>> BADGES{{"SCANDAL", {accent::pink, "tagged"}},
                                                       {"BURNOUT", {accent::pink, "health"}},
                                                       {"DEBT", {accent::pink, "bank"}},
                                                       {"TOUR_OFFER", {accent::teal, "tour"}},
                                                       {"SYNC_OFFER", {accent::teal, "offers"}},
                                                       {"WORLD", {accent::teal, "world"}},
                                                       {"BEEF", {accent::purple, "hand"}},
                                                       {"STORY", {accent::purple, "library"}},
                                                       {"LABEL", {accent::blue, "label"}},
                                                       {"TAX", {accent::gold, "tax"}},
                                                       {"GOAL", {accent::gold, "goals"}},
                                                       {"CHALLENGE", {accent::gold, "award"}},
                                                       {"DAILY_CHALLENGE", {accent::gold, "award"}},
                                                       {"STALE", {accent::gray, "hourglass"}},
                                                       {"NEXT", {accent::pink, "song"}},
                                                       {"BAND_EVENT", {accent::gray, "artists"}}};

class Briefing : public Scene {
    void create(const Params&) override {
        constexpr size_t MOST = 12;
        std::vector<rules::BriefingItem> items = store::items(db(), who(), MOST);
        page::backdrop(view());
        std::string season;
        if (liveops::schema::enabled) {
            liveops::store::SeasonView now = liveops::store::season(db(), who());
            season = i18n::tr(now.name) + " - " + i18n::format(strings::WEEKS_LEFT, now.weeksLeft);
        }
        double top =
            page::header(view(), strings::TITLE, {.onBack = [this] { leaveTo("home"); }, .subtitle = season});
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = items.empty() ? nothing(content, width) : 0;
            for (const rules::BriefingItem& item : items) y = row(content, y, width, item);
            y = notifications(content, y, width);
            page::ornament(view(), top + y, "images/notebook.png", accent::purple);
            return y;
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
        page::Row row = page::row(content, y, width, HEIGHT,
                                  {.accent = badge.tint, .icon = icons::get(badge.icon), .chevron = true});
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
