// TIMELINE: what this career has been through, year by year.
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "progress/briefing/store.h"
#include "progress/briefing/strings.h"
#include "progress/events/look.h"
#include "ui/icons.h"
#include "ui/listscene.h"

#include <algorithm>
#include <map>

namespace game::briefing {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

struct Kind {
    strings::Text label;
    Color tint;
};
const std::map<std::string, Kind, std::less<>> KINDS{
    {"news", {strings::KIND_NEWS, accent::gray}},       {"goal", {strings::KIND_GOAL, accent::gold}},
    {"trend", {strings::KIND_TREND, accent::purple}},   {"chart", {strings::KIND_CHART, accent::pink}},
    {"release", {strings::KIND_RELEASE, accent::blue}}, {"tour", {strings::KIND_TOUR, accent::teal}},
    {"award", {strings::KIND_AWARD, accent::gold}},     {"scandal", {strings::KIND_SCANDAL, accent::pink}},
    {"year", {strings::KIND_YEAR, accent::blue}}};

using engine::utf8::upper;

class Timeline : public ListScene {
    Header header() override {
        return {strings::TIMELINE, {.onBack = [this] { leaveTo("stats_intro"); }}};
    }

    double draw(Group& content, double width) override {
        constexpr size_t MOST = 200;
        std::vector<timeline::TimelineYear> years = timeline::group(store::timeline(db(), who(), MOST));
        if (years.empty())
            return page::blank(content, width, 0, strings::TIMELINE_EMPTY, icons::get("history"), accent::purple);
        double y = 0;
        events::look::Subjects subjects(db(), who());
        for (const timeline::TimelineYear& year : years) {
            kit::label(content, std::to_string(year.year), 4, y,
                       {.font = font::black, .size = 16, .color = color::textDim});
            y += 28;
            for (const timeline::TimelineEntry& entry : year.entries) y = row(content, y, width, entry, subjects);
            y += 10;
        }
        return y - 10 - page::GAP;
    }

    static double row(Group& content, double y, double width, const timeline::TimelineEntry& entry,
                      const events::look::Subjects& subjects) {
        constexpr double PICTURE = 42, LEFT = 10 + PICTURE + 12;
        auto known = KINDS.find(entry.kind);
        std::string kind = known == KINDS.end() ? i18n::tr(upper(entry.kind)) : std::string(known->second.label);
        Ref<Group> words = content.add<Group>();
        Ref<Label> text =
            kit::label(words, entry.text, 0, 0, {.font = font::semi, .size = 14, .width = width - LEFT - 16});
        double height = std::max(PICTURE + 18, text->height() + 34);
        kit::label(words, strings::WEEK(entry.week) + " - " + kind, 0, text->height() + 4,
                   {.font = font::medium, .size = 10, .color = color::textDim});
        page::row(content, y, width, height);
        subjects.draw(content, entry.text, entry.kind, known == KINDS.end() ? accent::gray : known->second.tint, 10,
                      y + (height - PICTURE) / 2, PICTURE);
        words->x = LEFT;
        words->y = y + (height - text->height() - 16) / 2;
        words->toFront();
        return y + height + page::GAP;
    }
};

const scenes::Entry<Timeline> entry("timeline");

} // namespace
} // namespace game::briefing
