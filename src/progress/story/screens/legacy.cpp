// LEGACY: what would be left of this career, and the way out of it.
#include "career/era.h"
#include "core/db/connection.h"
#include "core/functions.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/config.h"
#include "online/firebase_packs.h"
#include "progress/story/store.h"
#include "ui/listscene.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace game::story {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

class Legacy : public ListScene {
    store::LegacyReport report;
    bool over = false; // nothing leads back into the career

    Header header() override {
        report = store::legacy(db(), who());
        return {strings::LEGACY,
                {.onBack = [this] { leaveTo(over ? "menu" : "stats_intro"); },
                 .subtitle = model::TIERS[report.tier].name}};
    }

    double draw(Group& content, double width) override {
        double y = score(content, width);
        y = figures(content, y, width);
        if (scenes::defined("global_leaderboard"))
            y = way(content, y, width, strings::GLOBAL_LEADERBOARD, accent::teal, "images/cup.png",
                    "global_leaderboard");
        y = way(content, y, width, strings::HALL, accent::gold, "images/star.png", "halloffame");
        constexpr double BUTTON = 50;
        kit::Button button = kit::button(content, {.label = strings::RETIRE,
                                                   .top = y + page::GAP,
                                                   .width = width,
                                                   .height = BUTTON,
                                                   .radius = BUTTON / 2});
        kit::onTap(button.background, kit::twice(
                                          button.caption, [this] { retire(); }, strings::SURE));
        return y + page::GAP + BUTTON;
    }

    double score(Group& content, double width) {
        constexpr double HEIGHT = 130;
        constexpr double CUP = 92;
        kit::surface(content, 0, 0, width, HEIGHT,
                     {.radius = page::ROW_RADIUS, .paint = Gradient{{0.42, 0.32, 0.08}, {0.13, 0.1, 0.08}}})
            ->stroke = engine::Stroke{.paint = color::gold.withAlpha(0.45), .width = 1};
        if (Ref<Image> cup = engine::addImage(content, "images/awards/classic.png", CUP, CUP)) {
            cup->x = width - 24 - CUP / 2;
            cup->y = 56;
        }
        double middle = (width - CUP) / 2;
        kit::shrink(kit::label(content, strings::SCORE, middle, 24,
                               {.font = font::semi, .size = 12, .color = color::textDim, .centred = true}),
                    2 * (width - 24 - CUP - 4 - middle), 8, 0.5);
        Ref<Label> number = kit::label(
            content, functions::comma(report.score), middle, 64,
            {.font = font::black, .size = 46, .color = color::gold, .centred = true, .fit = width - CUP - 48});
        if (report.score > 0)
            motion::countUp(number, double(report.score),
                            [](double now) { return functions::comma(int64_t(now)); });
        double part = std::min(1.0, double(report.score) / double(model::TIERS.back().from));
        kit::progressBar(content, 24, HEIGHT - 26, width - 48, 5, part, color::gold);
        return HEIGHT + page::GAP + 4;
    }

    // Nobody streams before the internet.
    std::string text(const store::ReportLine& line) {
        if (!era::store::isAnalog(db(), who())) return line.text;
        return line.figure == &model::Figures::streams    ? "PLAYS"
               : line.figure == &model::Figures::bestWeek ? "BEST WEEK"
                                                          : line.text;
    }

    double figures(Group& content, double top, double width) {
        constexpr double LINE = 38, INSET = 18;
        std::vector<store::ReportLine> lines = store::LINES;
        if (era::store::isAnalog(db(), who())) // nor follows anybody
            std::erase_if(lines, [](const auto& line) { return line.figure == &model::Figures::followers; });
        double height = LINE * double(lines.size()) + 12, y = top + 6 + LINE / 2;
        kit::surface(content, 0, top, width, height, {.radius = page::ROW_RADIUS});
        for (const store::ReportLine& line : lines) {
            if (&line != &lines.front())
                kit::rect(content, INSET, y - LINE / 2, width - 2 * INSET, 0.5, color::separator);
            Ref<Label> value =
                kit::label(content, functions::comma(int64_t(std::floor(report.figures.*line.figure))),
                           width - INSET, y, {.font = font::bold, .size = 14, .anchorX = 1, .anchorY = 0.5});
            kit::label(content, text(line), INSET, y,
                       {.font = font::medium,
                        .size = 13,
                        .color = color::textDim,
                        .anchorY = 0.5,
                        .fit = width - 2 * INSET - value->width() - 10});
            y += LINE;
        }
        return top + height + 16;
    }

    double way(Group& content, double y, double width, const std::string& title, Color tint, const char* icon,
               const char* scene) {
        constexpr double HEIGHT = 60;
        page::Row row = page::row(content, y, width, HEIGHT, {.accent = tint, .icon = icon, .chevron = true});
        kit::label(content, title, row.contentLeft, y + HEIGHT / 2,
                   {.font = font::black, .size = 15, .anchorY = 0.5});
        kit::onTap(row.surface, [this, scene] { open(scene); });
        return y + HEIGHT + page::GAP;
    }

    void retire() {
        std::optional<store::LegacyReport> retired;
        try {
            retired = store::retire(db(), who());
        } catch (const db::Error& error) { // nothing has changed
            kit::toast(view(), error.message(), kit::Kind::BAD);
            throw;
        }
        if (!retired) return void(kit::toast(view(), strings::FAILED, kit::Kind::BAD));
        over = true;
        firebase_packs::syncPending(db(), [](const std::string& error, bool) {
            if (!error.empty() && error != online::config::NOT_CONNECTED)
                std::fprintf(stderr, "Global leaderboard upload failed: %s\n", error.c_str());
        });
        for (const store::HallEntry& entry : store::hall(db()))
            if (entry.uid == retired->uid)
                kit::dialog(view(),
                            {.title = entry.name,
                             .text = store::epilogue(entry),
                             .answers = {{strings::BOW, kit::ButtonStyle::PRIMARY, [this] { leaveTo("menu"); }}},
                             .mustAnswer = true});
    }
};

const scenes::Entry<Legacy> entry("legacy");

} // namespace
} // namespace game::story
