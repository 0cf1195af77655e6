// LEGACY: what would be left of this career, and the way out of it.
#include "career/era.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/config.h"
#include "online/firebase_packs.h"
#include "progress/story/ending.h"
#include "progress/story/leaderboard.h"
#include "progress/story/store.h"
#include "ui/avatar.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/listscene.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>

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
        over = ending::of(db(), who()).has_value();
        return {strings::LEGACY,
                {.onBack = [this] { over ? leaveTo("halloffame") : goBack("stats_intro"); },
                 .subtitle = model::TIERS[report.tier].name}};
    }

    double draw(Group& content, double width) override {
        double y = score(content, width);
        y = figures(content, y, width);
        y = way(content, y, width, strings::GLOBAL_LEADERBOARD, accent::teal, "images/cup.png",
                "global_leaderboard");
        y = way(content, y, width, strings::HALL, accent::gold, "images/star.png", "halloffame");
        if (over) return y;
        constexpr double BUTTON = 50;
        bool music = career::record(db(), who()).alive() && !store::besidesMusic(report.figures);
        kit::Button button = kit::button(content, {.label = music ? strings::RETIRE : strings::END,
                                                   .top = y + page::GAP,
                                                   .width = width,
                                                   .height = BUTTON,
                                                   .radius = BUTTON / 2});
        kit::onTap(button.background, kit::twice(
                                          button.caption, [this] { retire(); }, strings::SURE));
        return y + page::GAP + BUTTON;
    }

    // The artist in gold, and on the pedestal what the career is worth so far.
    double score(Group& content, double width) {
        constexpr double HEIGHT = 292, PLINTH = 96, TOP = HEIGHT - PLINTH;
        Ref<Group> hall = content.add<Group>();
        hall->clip = engine::Box{0, 0, width, HEIGHT};
        hall->clipRadius = page::ROW_RADIUS;
        kit::rect(hall, 0, 0, width, HEIGHT, {})->fill = Gradient{{0.17, 0.16, 0.2}, {0.42, 0.4, 0.46}};
        auto light = [&](const char* file, double x, double y, double w, double h, double alpha) {
            if (Ref<Image> image = engine::addImage(hall, file, w, h)) {
                image->x = x;
                image->y = y;
                image->alpha = alpha;
            }
        };
        light("images/ui/glow.png", width / 2, 0.52 * TOP, 1.7 * TOP, 1.7 * TOP, 0.75);
        for (int side : {-1, 1}) light("images/film/shaft.png", width / 2 + side * 0.33 * width, 90, 150, 300, 0.3);
        if (std::optional<avatar::AvatarLook> look = avatar::load(db(), who())) {
            constexpr double SCALE = 0.31, CUT = 60; // the bust ends above the elbows
            Ref<Group> bust = hall->add<Group>();
            bust->clip = engine::Box{0, 0, width, TOP + 4};
            avatar::draw(bust, *look,
                         {.x = width / 2 + (avatar::CANVAS_WIDTH / 2 - avatar::FACE_X) * SCALE,
                          .baseY = TOP + CUT,
                          .scale = SCALE,
                          .sex = career::record(db(), who()).sex,
                          .jail = career::DEAD,
                          .shadow = false});
        }
        kit::rect(hall, 0, 0, width, HEIGHT, Color{1, 0.75, 0.3})->blend = engine::Blend::MULTIPLY;
        kit::rect(hall, 0, 0, width, HEIGHT, Color{0.12, 0.05, 0.02})->blend = engine::Blend::ADD;

        kit::rect(hall, 0, TOP, width, PLINTH, {})->fill = Gradient{{0.22, 0.15, 0.2}, {0.09, 0.06, 0.1}};
        kit::rect(hall, 0, TOP, width, 3, {})->fill = Gradient{{1, 0.87, 0.5}, {0.72, 0.48, 0.14}};
        kit::label(
            hall, strings::SCORE, width / 2, TOP + 18,
            {.font = font::semi, .size = 12, .color = {{0.86, 0.76, 0.62}}, .centred = true, .fit = width - 48});
        Ref<Label> number =
            kit::label(hall, functions::comma(report.score), width / 2, TOP + 47,
                       {.font = font::black, .size = 40, .color = color::gold, .centred = true, .fit = width - 48});
        if (report.score > 0)
            motion::countUp(number, double(report.score),
                            [](double now) { return functions::comma(int64_t(now)); });
        double most = double(model::TIERS.back().from), bar = width - 48;
        kit::progressBar(hall, 24, HEIGHT - 19, bar, 6, std::min(1.0, double(report.score) / most), color::gold);
        for (const model::Tier& tier : model::TIERS) // where the next name begins
            if (tier.from > 0 && double(tier.from) < most)
                kit::rect(hall, 24 + bar * double(tier.from) / most - 1, HEIGHT - 21, 2, 10,
                          Color{0.09, 0.06, 0.1});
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
        constexpr double LINE = 44, INSET = 16, TEXT = 48;
        static const std::map<std::string_view, std::pair<const char*, Color>> SIGNS{
            {"STREAMS", {"play", accent::teal}},        {"BEST_WEEK", {"calendar", accent::teal}},
            {"SONGS", {"song", accent::pink}},          {"VIDEOS", {"video", accent::pink}},
            {"FEATURES", {"feature", accent::pink}},    {"PRODUCTIONS", {"producer", accent::pink}},
            {"HOT100_BEST", {"chart", accent::blue}},   {"HOT200_BEST", {"chart", accent::blue}},
            {"NUMBER_ONES", {"fame", accent::gold}},    {"AWARDS", {"award", accent::gold}},
            {"CERTS", {"record", accent::gold}},        {"DIAMONDS", {"jewelry", accent::gold}},
            {"ALBUMS", {"album", accent::pink}},        {"TOURS", {"tour", accent::purple}},
            {"FANS", {"artists", accent::purple}},      {"FOLLOWERS", {"social", accent::purple}},
            {"CASH", {"cash", accent::teal}},           {"ASSETS", {"house", accent::teal}},
            {"GOALS", {"goals", accent::blue}},         {"FAME", {"star", accent::gold}},
            {"YEARS", {"hourglass", accent::blue}},     {"ROLES", {"video", accent::purple}},
            {"REELS", {"award", accent::gold}},         {"SIGNINGS", {"label", accent::pink}},
            {"CRIMES", {"crime", accent::purple}},      {"ARRESTS", {"jail", accent::gray}},
            {"CHILDREN", {"heart-fill", accent::pink}}, {"DIED", {"hourglass", accent::gray}}};
        std::vector<store::ReportLine> lines = store::LINES;
        if (era::store::isAnalog(db(), who())) // nor follows anybody
            std::erase_if(lines, [](const auto& line) { return line.figure == &model::Figures::followers; });
        // Music is what everybody may still reach, until another life has been lived.
        bool other = store::besidesMusic(report.figures);
        std::erase_if(lines, [&](const auto& line) {
            return std::floor(report.figures.*line.figure) == 0 && (other || line.besides);
        });
        if (other) std::ranges::stable_partition(lines, &store::ReportLine::besides);
        double height = LINE * double(lines.size()) + 12, y = top + 6 + LINE / 2;
        kit::surface(content, 0, top, width, height, {.radius = page::ROW_RADIUS});
        std::vector<Ref<Label>> names;
        for (const store::ReportLine& line : lines) {
            if (&line != &lines.front())
                kit::rect(content, TEXT, y - LINE / 2, width - TEXT - INSET, 0.5, color::separator);
            double figure = std::floor(report.figures.*line.figure);
            auto [icon, tint] = SIGNS.at(line.key);
            icons::draw(content, icon, INSET + 11, y, 20, figure > 0 ? tint : color::tertiaryLabel);
            bool unranked = figure == 0 && std::string_view(line.key).ends_with("_BEST");
            Ref<Label> value =
                kit::label(content, unranked ? "-" : functions::comma(int64_t(figure)), width - INSET, y,
                           {.font = font::black,
                            .size = 17,
                            .color = figure > 0 ? color::text : color::textDim,
                            .anchorX = 1,
                            .anchorY = 0.5});
            names.push_back(kit::label(content, text(line), TEXT, y,
                                       {.font = font::semi,
                                        .size = 13,
                                        .color = color::textDim,
                                        .anchorY = 0.5,
                                        .fit = width - TEXT - INSET - value->width() - 10}));
            y += LINE;
        }
        even(names);
        return top + height + 16;
    }

    double way(Group& content, double y, double width, const std::string& title, Color tint, const char* icon,
               const char* scene) {
        constexpr double HEIGHT = 60;
        page::Row row = page::row(content, y, width, HEIGHT, {.accent = tint, .icon = icon, .chevron = true});
        kit::shrink(kit::label(content, title, row.contentLeft, y + HEIGHT / 2,
                               {.font = font::black, .size = 15, .anchorY = 0.5}),
                    width - row.contentLeft - 30, 10, 0.5);
        kit::onTap(row.surface, [this, scene] { leaveTo(scene); });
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
        story::leaderboard::sync(db(), [](const std::string& error, bool) {
            if (!error.empty() && error != online::config::NOT_CONNECTED)
                std::fprintf(stderr, "Global leaderboard upload failed: %s\n", error.c_str());
        });
        for (const store::HallEntry& entry : store::hall(db()))
            if (entry.uid == retired->uid)
                kit::dialog(view(), {.title = entry.name,
                                     .text = store::epilogue(entry),
                                     .answers = {{strings::BOW, kit::ButtonStyle::PRIMARY,
                                                  [this] { reload(); }}}, // what it all came to
                                     .mustAnswer = true});
    }
};

const scenes::Entry<Legacy> entry("legacy");

} // namespace
} // namespace game::story
