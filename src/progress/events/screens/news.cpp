// NEWS: the headlines of this career's world, newest first. An open scandal leads to its answers.
#include "core/db/connection.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "progress/events/look.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <map>

namespace game::events {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

struct Story {
    int year = 0, week = 0;
    std::string kind, headline;
    bool open = false; // a scandal without an answer
};

class News : public Scene {
    void create(const Params&) override {
        std::string scandal = db().has("scandal")
                                  ? "EXISTS (SELECT 1 FROM scandal WHERE scandal.who = news.who AND "
                                    "scandal.id = ref AND open = 1)"
                                  : "0";
        auto stories = db().rows<Story>("SELECT year, week, kind, headline, kind = 'scandal' AND ref > 0 AND " +
                                            scandal + " FROM news WHERE who = ? ORDER BY id DESC LIMIT 60",
                                        who());
        page::backdrop(view());
        double top = page::header(view(), "NEWS", {.onBack = [this] { goBack("stats_intro"); }});
        page::scroll(view(), top, [&](Group& content, double width) {
            if (stories.empty())
                return page::blank(content, width, 0, "Nothing yet. Play a few weeks.", icons::get("news"),
                                   accent::blue);
            double y = 0;
            look::Subjects subjects(db(), who());
            for (const Story& story : stories) y = row(content, y, width, story, subjects);
            return y - page::GAP;
        });
        functions::mask(view());
    }

    static Color tintOf(const std::string& kind) {
        static const std::map<std::string, Color> TINTS{
            {"goal", accent::gold},         {"trend", accent::purple},    {"chart", accent::pink},
            {"release", accent::blue},      {"scandal", accent::pink},    {"life", accent::teal},
            {"beef", accent::pink},         {"award", accent::gold},      {"tour", accent::teal},
            {"band", accent::purple},       {"world", accent::blue},      {"rival", accent::pink},
            {"relationship", accent::pink}, {"health", accent::teal},     {"market", accent::gold},
            {"money", accent::gold},        {"collab", accent::blue},     {"artist", accent::purple},
            {"era", accent::purple},        {"wedding", accent::pink},    {"birth", accent::teal},
            {"death", accent::gray},        {"farewell", accent::purple}, {"film", accent::gold},
            {"court", accent::pink}};
        auto found = TINTS.find(kind);
        return found == TINTS.end() ? accent::gray : found->second;
    }

    double row(Group& content, double y, double width, const Story& story, const look::Subjects& subjects) {
        constexpr double LEAST = 66, PICTURE = 46, LEFT = 10 + PICTURE + 12, TOP = 11, DATE = 18;
        Ref<Group> group = content.add<Group>();
        group->y = y;
        Ref<Label> headline =
            kit::label(group, story.headline, LEFT, TOP,
                       {.font = font::semi, .size = 14, .width = width - LEFT - (story.open ? 34 : 16)});
        double height = std::max(LEAST, TOP + headline->height() + 4 + DATE + TOP - 4);
        kit::label(group, "WEEK " + std::to_string(story.week) + " - " + std::to_string(story.year), LEFT,
                   height - TOP - 5, {.font = font::medium, .size = 10, .color = color::textDim, .anchorY = 0.5});
        Ref<Group> ground = group->add<Group>();
        page::Row row = page::row(ground, 0, width, height, {.chevron = story.open});
        subjects.draw(ground, story.headline, story.kind, tintOf(story.kind), 10, (height - PICTURE) / 2, PICTURE);
        ground->toBack();
        if (story.open) kit::onTap(row.surface, [this] { leaveTo("wellbeing"); });
        return y + height + page::GAP;
    }
};

const scenes::Entry<News> entry("news");

} // namespace
} // namespace game::events
