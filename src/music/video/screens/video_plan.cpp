// PLAN THE VIDEO: every choice shows at once in the picture, the quality and the price.
#include "career/era.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/video/look.h"
#include "music/video/strings.h"
#include "ui/numbers.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::video {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
using numbers::money;

class PlanScreen : public Scene {
    std::optional<store::Song> song;
    model::VideoPlan plan;
    int director = 0; // from 0
    int discount = 0;
    Ref<Group> board; // the picture and the figures
    Ref<ScrollView> list;
    Ref<Label> start;
    kit::Handler ask; // before the shoot, again after each change of the plan

    void create(const Params& params) override {
        song = store::song(db(), who(), params["id"].whole());
        page::backdrop(view());
        if (!song) {
            page::header(view(), "PLAN THE VIDEO", {.onBack = [this] { leaveTo("unr_vid"); }});
            return functions::mask(view());
        }
        propose();
        career::Record me = career::record(db(), who());
        double top = page::header(view(), "PLAN THE VIDEO",
                                  {.onBack =
                                       [this] {
                                           leaveTo("video_kind", {{"id", song->id}});
                                       },
                                   .subtitle = i18n::named(song->title) + " · " + plan.genre,
                                   .cash = me.cash,
                                   .energy = me.energy});
        theme::ScreenRect screen = theme::screen();
        board = view().add<Group>();
        board->x = screen.left + page::MARGIN;
        board->y = top;
        double height = drawBoard(screen.width - 2 * page::MARGIN);
        list = page::scroll(
            view(), top + height, [this](Group& content, double width) { return draw(content, width); },
            look::FOOT);
        start = look::footButton(view(), cost(), color::blue, [this] { ask(); });
        ask = kit::twice(start, [this] { shoot(); });
        functions::mask(view());
    }

    // What suits the song best, with the cheapest of everything else.
    void propose() {
        plan.genre = store::genreOf(db(), who(), song->id);
        discount = store::directorDiscount(db(), who());
        auto best = [&](const auto& choices) {
            auto index = size_t(std::max(0, genres::indexOf(plan.genre)));
            return std::string(
                std::ranges::max_element(choices, {}, [=](const auto& each) { return each.fit[index]; })->key);
        };
        plan.concept_ = best(catalog::CONCEPTS);
        plan.theme = best(catalog::THEMES);
        hire(0);
    }

    void hire(int number) {
        constexpr int COUNT = int(catalog::DIRECTORS.size());
        director = (number + COUNT) % COUNT;
        const catalog::Director& chosen = catalog::DIRECTORS[size_t(director)];
        plan.director = chosen.name;
        plan.dir = chosen.dir;
        plan.price = model::discounted(chosen.price, discount);
    }

    std::string cost() const {
        return "START THE SHOOT · " + money(double(store::planCost(db(), who(), plan))) + " · " +
               std::to_string(store::ENERGY) + " energy";
    }

    void redraw() {
        drawBoard(list->width() - 2 * page::MARGIN);
        Group& content = list->content();
        content.clear();
        double height = draw(content, list->width() - 2 * page::MARGIN);
        kit::rect(content, 0, height, 1, 0, engine::BLACK.withAlpha(0));
        start->text = i18n::tr(cost());
        ask = kit::twice(start, [this] { shoot(); });
    }

    double drawBoard(double width) {
        constexpr double GAP = 6;
        board->clear();
        double picture = std::floor(width * 0.54), height = std::floor(picture * look::ASPECT);
        look::still(*board, db(), who(), look::stillOf(plan, song->id), 0, 0, picture, 16);
        double w = (width - picture - 2 * GAP) / 2, h = (height - GAP) / 2;
        auto tile = [&](int column, int row, const std::string& caption, const std::string& value, Color tint) {
            double x = picture + GAP + column * (w + GAP), y = row * (h + GAP), middle = x + w / 2;
            kit::rect(*board, x, y, w, h, color::surfaceRaised, 14);
            kit::label(*board, value, middle, y + h * 0.4,
                       {.font = font::black, .size = 17, .color = tint, .centred = true, .fit = w - 8});
            kit::label(*board, caption, middle, y + h * 0.77,
                       {.font = font::semi, .size = 9, .color = color::textDim, .centred = true, .fit = w - 1});
        };
        int quality = model::quality(plan), weeks = model::weeks(plan);
        tile(0, 0, "QUALITY", std::to_string(quality) + "/100", look::grade(quality));
        tile(1, 0, strings::video2::COST, money(double(store::planCost(db(), who(), plan))), color::text);
        tile(0, 1, "SHOOT", look::weeks(weeks), color::text);
        tile(1, 1, "HYPE", std::to_string(model::hype(plan)) + "/6", color::text);
        return height + page::GAP;
    }

    static double heading(Group& content, double y, double width, const std::string& text,
                          const std::string& note) {
        Ref<Label> title = kit::label(content, text, 2, y + 16, {.font = font::black, .size = 14, .anchorY = 0.5});
        if (!note.empty())
            kit::label(content, note, width - 2, y + 16,
                       {.font = font::medium,
                        .size = 12,
                        .color = color::textDim,
                        .anchorX = 1,
                        .anchorY = 0.5,
                        .fit = width - 14 - title->width()});
        return y + 32;
    }

    // One group of chips that sets one part of the plan.
    double choose(Group& content, double y, double width, const std::vector<look::Chip>& chips,
                  const std::string& selected, const std::function<void(const std::string& key)>& set) {
        return y + 4 + look::chips(content, y, width, chips, selected, [this, set](const std::string& key) {
                   set(key);
                   redraw();
               });
    }

    static double hint(Group& content, double y, double width, const std::string& text, Color tint) {
        Ref<Label> line =
            kit::label(content, text, 2, y, {.font = font::medium, .size = 12, .color = tint, .width = width - 4});
        return y + line->height() + 8;
    }

    double draw(Group& content, double width) {
        std::string fits = "fit with " + plan.genre;
        std::vector<look::Chip> chips;
        for (const auto& each : catalog::CONCEPTS)
            chips.push_back({std::string(each.key), store::conceptName(db(), who(), each.key),
                             model::stars(plan.genre, each.key, "").concept_});
        double y = heading(content, 0, width, "CONCEPT", fits);
        y = choose(content, y, width, chips, plan.concept_,
                   [this](const std::string& key) { plan.concept_ = key; });

        chips.clear();
        for (const auto& each : catalog::THEMES)
            chips.push_back(
                {std::string(each.key), std::string(each.name), model::stars(plan.genre, "", each.key).theme});
        y = heading(content, y, width, "THEME", fits);
        y = choose(content, y, width, chips, plan.theme, [this](const std::string& key) { plan.theme = key; });
        if (catalog::find(catalog::THEMES, plan.theme)->risk > 0)
            y = hint(content, y, width, "Risky: early stills may cause a stir (fame, or a backlash).",
                     page::accent::pink);

        chips.clear();
        for (const auto& each : catalog::LOCATIONS)
            chips.push_back({std::string(each.key), std::string(each.name) + "  " + money(double(each.cost))});
        y = heading(content, y, width, "LOCATION", "");
        y = choose(content, y, width, chips, plan.location,
                   [this](const std::string& key) { plan.location = key; });
        if (model::location(plan.location).weather > 0.1)
            y = hint(content, y, width, "Outdoors: the weather may stop the shoot.", color::textDim);

        chips.clear();
        for (const auto& each : catalog::CASTS)
            chips.push_back({std::string(each.key),
                             std::string(each.name) + (each.cost > 0 ? "  " + money(double(each.cost)) : ""), 0,
                             each.needsFeature && !song->hasFeature()});
        y = heading(content, y, width, "CAST", "");
        y = choose(content, y, width, chips, plan.cast, [this](const std::string& key) { plan.cast = key; });

        chips.clear();
        for (const auto& each : catalog::BUDGETS) {
            std::string times = functions::plain(each.key);
            chips.push_back({times, std::string(each.name) + " x" + times});
        }
        y = heading(content, y, width, "BUDGET", "on top of the director");
        y = choose(content, y, width, chips, functions::plain(plan.budget),
                   [this](const std::string& key) { functions::number(key, plan.budget); });

        chips.clear();
        for (const auto& each : catalog::SPLITS)
            chips.push_back({std::to_string(each.key), std::string(each.name)});
        y = heading(content, y, width, "PRODUCTION / MARKETING", "quality / hype");
        y = choose(content, y, width, chips, std::to_string(plan.split),
                   [this](const std::string& key) { plan.split = std::stoi(key); });

        y = heading(content, y, width, strings::video2::DIRECTOR,
                    std::to_string(director + 1) + "/" + std::to_string(catalog::DIRECTORS.size()));
        y = directorCard(content, y, width);
        return hint(
            content, y + 4, width,
            std::string(
                "Every part adds to the quality: a better fit, a better director and more production budget. ") +
                (era::store::isAnalog(db(), who())
                     ? "Videos build fans and popularity more than money."
                     : "Videos build fans, popularity and subscribers more than money."),
            color::textDim);
    }

    double directorCard(Group& content, double y, double width) {
        constexpr double HEIGHT = 72, ARROW = 44;
        kit::surface(content, 0, y, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        double room = width - 2 * ARROW - 44, middle = y + HEIGHT / 2;
        kit::label(content, plan.director, width / 2, middle - 11,
                   {.font = font::black, .size = 18, .centred = true, .fit = room});
        std::string price = money(double(plan.price));
        if (discount > 0) price += "  (-" + std::to_string(discount) + "% label)";
        kit::label(content, price, width / 2, middle + 13,
                   {.font = font::semi, .size = 14, .color = color::gold, .centred = true, .fit = room});
        for (int by : {-1, 1}) {
            double x = by < 0 ? 14 : width - 14 - ARROW;
            Ref<Rect> ground = kit::rect(content, x, middle - ARROW / 2, ARROW, ARROW, color::fill, ARROW / 2);
            ground->name = by < 0 ? "director before" : "next director";
            Ref<Group> arrow = kit::chevron(content, x + ARROW / 2 + by * 3, middle, color::text, 1.2);
            arrow->xScale = arrow->xScale * by;
            arrow->takesTouches = false;
            kit::onTap(ground, [this, by] {
                hire(director + by);
                redraw();
            });
        }
        return y + HEIGHT + page::GAP;
    }

    void shoot() {
        store::Shoot shoot = store::startShoot(db(), who(), song->id, plan);
        shoot ? leaveTo("video_diary", {{"id", shoot.id}}) : answer(shoot);
    }
};

const scenes::Entry<PlanScreen> entry("video_plan", "SELECT id FROM songs WHERE released = 1");

} // namespace
} // namespace game::video
