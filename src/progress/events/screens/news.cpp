// NEWS: the headlines of this career's world, newest first. An open scandal leads to its answers.
#include "core/db/connection.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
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
        double top = page::header(view(), "NEWS", {.onBack = [this] { leaveTo("stats_intro"); }});
        page::scroll(view(), top, [&](Group& content, double width) {
            if (stories.empty()) return nothing(content, width);
            double y = 0;
            for (const Story& story : stories) y = row(content, y, width, story);
            return y - page::GAP;
        });
        functions::mask(view());
    }

    static double nothing(Group& content, double width) {
        constexpr double HEIGHT = 120;
        kit::label(content, "Nothing yet. Play a few weeks.", width / 2, HEIGHT / 2,
                   {.size = 14, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        return HEIGHT;
    }

    static page::RowOptions badge(const std::string& kind) {
        static const std::map<std::string, std::pair<Color, const char*>> BADGES{
            {"goal", {accent::gold, "G"}},    {"trend", {accent::purple, "T"}}, {"chart", {accent::pink, "C"}},
            {"release", {accent::blue, "R"}}, {"scandal", {accent::pink, "!"}}, {"life", {accent::teal, "+"}},
            {"beef", {accent::pink, "B"}}};
        auto found = BADGES.find(kind);
        if (found == BADGES.end()) return {.accent = accent::gray, .glyph = engine::utf8::upper(kind.substr(0, 1))};
        return {.accent = found->second.first, .glyph = found->second.second};
    }

    double row(Group& content, double y, double width, const Story& story) {
        constexpr double LEAST = 58, LEFT = 62, TOP = 11, DATE = 18;
        Ref<Group> group = content.add<Group>();
        group->y = y;
        Ref<Label> headline =
            kit::label(group, story.headline, LEFT, TOP,
                       {.font = font::bold, .size = 13, .width = width - LEFT - (story.open ? 34 : 16)});
        double height = std::max(LEAST, TOP + headline->height() + 4 + DATE + TOP - 4);
        kit::label(group, "WEEK " + std::to_string(story.week) + " - " + std::to_string(story.year), LEFT,
                   height - TOP - 5, {.font = font::medium, .size = 10, .color = color::textDim, .anchorY = 0.5});
        page::RowOptions options = badge(story.kind);
        options.chevron = story.open;
        Ref<Group> ground = group->add<Group>();
        page::Row row = page::row(ground, 0, width, height, options);
        ground->toBack();
        if (story.open) kit::onTap(row.surface, [this] { open("wellbeing"); });
        return y + height + page::GAP;
    }
};

const scenes::Entry<News> entry("news");

} // namespace
} // namespace game::events
