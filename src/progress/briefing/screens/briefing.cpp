// THIS WEEK: what needs the player now, and whatever else HOME tells. Each line leads to where it is dealt with.
#include "engine/shapes.h"
#include "engine/text.h"
#include "progress/briefing/store.h"
#include "progress/briefing/strings.h"
#include "progress/liveops/schema.h"
#include "progress/liveops/store.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>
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
const std::map<std::string, Badge, std::less<>> BADGES{
    {"SCANDAL", {accent::pink, "tagged"}},  {"BURNOUT", {accent::pink, "health"}},
    {"DEBT", {accent::pink, "bank"}},       {"WAITING", {accent::teal, "tagged"}},
    {"TOUR_OFFER", {accent::teal, "tour"}}, {"SYNC_OFFER", {accent::teal, "offers"}},
    {"WORLD", {accent::teal, "world"}},     {"BEEF", {accent::purple, "hand"}},
    {"STORY", {accent::purple, "library"}}, {"LABEL", {accent::blue, "label"}},
    {"TAX", {accent::gold, "tax"}},         {"GOAL", {accent::gold, "goals"}},
    {"CHALLENGE", {accent::gold, "award"}}, {"DAILY_CHALLENGE", {accent::gold, "award"}},
    {"STALE", {accent::gray, "hourglass"}}, {"NEXT", {accent::pink, "song"}},
    {"NOTICE", {accent::blue, "bell"}},     {"BAND_EVENT", {accent::gray, "artists"}}};

class Briefing : public Scene {
    void create(const Params&) override {
        constexpr size_t MOST = 12;
        std::vector<rules::BriefingItem> items = store::items(db(), who(), MOST);
        if (auto next = store::nextStep(db(), who())) items.push_back(*next);
        page::backdrop(view());
        std::string season;
        if (liveops::schema::enabled) {
            liveops::store::SeasonView now = liveops::store::season(db(), who());
            season = i18n::tr(now.name);
            if (now.weeksLeft > 0) season += " - " + i18n::format(strings::WEEKS_LEFT, now.weeksLeft);
        }
        double top =
            page::header(view(), strings::TITLE, {.onBack = [this] { leaveTo("home"); }, .subtitle = season});
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = 0;
            if (items.empty()) y = nothing(content, width);
            for (const rules::BriefingItem& item : withNotices(items)) y = row(content, y, width, item);
            y = notifications(content, y, width);
            page::ornament(view(), top + y, "images/notebook.png", accent::purple);
            return y;
        });
        functions::mask(view());
    }

    // After what is urgent, as on HOME, which has no room for more of them beside it.
    std::vector<rules::BriefingItem> withNotices(std::vector<rules::BriefingItem> items) {
        constexpr size_t MOST = 2;
        std::vector<rules::BriefingItem> notices = store::notices(db(), who(), items);
        auto rest = std::ranges::find_if(items, [](const auto& item) { return item.priority < rules::URGENT; });
        items.insert(rest, notices.begin(), notices.begin() + ptrdiff_t(std::min(notices.size(), MOST)));
        return items;
    }

    static double nothing(Group& content, double width) {
        constexpr double HEIGHT = 72;
        kit::label(content, strings::NOTHING, width / 2, HEIGHT / 2,
                   {.size = 14, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        return HEIGHT;
    }

    double row(Group& content, double y, double width, const rules::BriefingItem& item) {
        constexpr double LEAST = 64, AROUND = 26;
        double wrap = width - 90;
        double lines = engine::measure(i18n::tr(item.line), {.font = font::bold, .size = 13, .wrap = wrap}).height;
        double height = std::max(LEAST, lines + AROUND);
        auto [tint, icon] = BADGES.at(item.key);
        bool leads = !item.dest.empty();
        page::Row row =
            page::row(content, y, width, height, {.accent = tint, .icon = icons::get(icon), .chevron = leads});
        kit::label(content, item.line, row.contentLeft, y + height / 2,
                   {.font = font::bold, .size = 13, .width = wrap, .anchorY = 0.5});
        if (leads)
            kit::onTap(row.surface, [this, dest = item.dest, id = item.id] {
                visit(dest, id ? Params{{"id", id}} : Params());
            });
        return y + height + page::GAP;
    }

    double notifications(Group& content, double y, double width) {
        constexpr double HEIGHT = 52;
        page::Row row = page::row(content, y, width, HEIGHT,
                                  {.accent = accent::blue, .icon = icons::get("bell"), .chevron = true});
        kit::shrink(kit::label(content, strings::ALL_NOTIFICATIONS, row.contentLeft, y + HEIGHT / 2,
                               {.font = font::bold, .size = 13, .anchorY = 0.5}),
                    width - row.contentLeft - 34, 9, 0.5);
        kit::onTap(row.surface, [this] { visit("noti"); });
        return y + HEIGHT;
    }
};

const scenes::Entry<Briefing> entry("briefing");

} // namespace
} // namespace game::briefing
