// FREQUENCY OF CONCERTS: a short and exhausting tour, or a long and easy one.
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/listscene.h"
#include "world/tours/look.h"
#include "world/tours/model.h"
#include "world/tours/strings.h"

#include <algorithm>

namespace game::tours {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr Color EASY{0.3, 0.75, 0.45}, FAIR{0.92, 0.63, 0.05}, HARD{0.85, 0.22, 0.25};

class Frequency : public ListScene {
    Header header() override {
        return {strings::FREQUENCY, {.onBack = [this] { back(); }, .subtitle = "3/4"}};
    }
    void back() {
        if (params().has("offer")) return leaveTo("tours1"); // a promoter has chosen the rest
        leaveTo("tours2", params());
    }

    double draw(Group& content, double width) override {
        double y = 0;
        struct {
            int shows;
            Color energy, duration;
        } choices[] = {{1, EASY, HARD}, {2, FAIR, FAIR}, {4, HARD, EASY}};
        for (auto& [shows, energy, duration] : choices) y = card(content, y, width, shows, energy, duration);
        return y;
    }

    double card(Group& content, double y, double width, int showsAWeek, Color energy, Color duration) {
        constexpr double INSET = 16, BUTTON = 42, LEAST = 176, MOST = 226, HEADER = 74;
        const double HEIGHT = std::clamp((theme::screen().height - HEADER) / 3 - 2 * page::GAP, LEAST, MOST);
        int shows = params()["shows"].whole(4), weeks = shows / showsAWeek;
        kit::surface(content, 0, y, width, HEIGHT,
                     {.paint = engine::Gradient{{0.19, 0.16, 0.25}, {0.11, 0.1, 0.15}}})
            ->stroke = engine::Stroke{.paint = energy.withAlpha(0.4), .width = 1};
        Ref<Label> number = kit::label(content, std::to_string(showsAWeek), INSET, y + 42,
                                       {.font = font::black, .size = 48, .anchorY = 0.5});
        constexpr double WIDEST = 30; // figure, so that the words beside it lie alike on all cards
        double right = width - INSET, column = 0.28 * width, left = INSET + std::max(number->width(), WIDEST) + 8;
        double room = right - 2 * column - left - 6;
        Ref<Label> caption = kit::label(
            content, strings::PER_WEEK, left, y + 43,
            {.font = font::semi, .size = 12, .color = color::secondaryLabel, .width = room, .anchorY = 0.5});
        engine::fitText(caption, {.height = 32, .smallest = 8});
        auto figure = [&](double x, const char* icon, const std::string& value, const std::string& caption,
                          Color tint) {
            icons::draw(content, icon, x + 9, y + 31, 18, tint);
            kit::label(content, value, x + 23, y + 31,
                       {.font = font::black, .size = 18, .color = tint, .anchorY = 0.5, .fit = column - 25});
            kit::label(content, caption, x + 23, y + 52,
                       {.font = font::semi,
                        .size = 11,
                        .color = color::secondaryLabel,
                        .anchorY = 0.5,
                        .fit = column - 25});
        };
        figure(right - 2 * column, "energy", std::to_string(model::ENERGY * showsAWeek), "/" + strings::A_WEEK,
               energy);
        figure(right - column, "hourglass", i18n::english("# {week|weeks}", weeks), strings::DURATION, duration);
        road(content, INSET, y + 78, width - 2 * INSET, HEIGHT - 78 - BUTTON - 22, showsAWeek, weeks, shows,
             energy);
        double top = y + HEIGHT - BUTTON - 10;
        kit::button(content, {.label = "TRAVEL LIKE THIS",
                              .left = INSET,
                              .top = top,
                              .width = width - 2 * INSET,
                              .height = BUTTON,
                              .size = 14,
                              .style = kit::ButtonStyle::FILLED,
                              .onTap =
                                  [this, showsAWeek] {
                                      engine::Params next = params();
                                      next.set("freq", showsAWeek);
                                      leaveTo("tours4", next);
                                  }})
            .background->name = "take " + std::to_string(showsAWeek);
        return y + HEIGHT + page::GAP;
    }

    // The tour's weeks on the way that the longest one takes: the more concerts in a week, the higher it stands.
    void road(Group& content, double x, double y, double width, double height, int showsAWeek, int weeks, int most,
              Color tint) {
        constexpr int FULL = 4;
        double bus = std::min(height + 6, 54.0), room = width - bus - 6, step = room / most;
        double ground = y + height - 2;
        kit::rect(content, x, ground, width, 2, engine::WHITE.withAlpha(0.14), 1);
        double gap = step > 6 ? 3 : 1;
        for (int week = 0; week < weeks; week++)
            for (int show = 0; show < showsAWeek; show++) {
                double high = (height - 6) / FULL, top = ground - 2 - high * (show + 1);
                kit::rect(content, x + week * step, top, step - gap, high - 2, tint.withAlpha(0.55 + 0.15 * show),
                          std::min({3.0, (step - gap) / 2, (high - 2) / 2}));
            }
        look::picture(content, params()["area"].whole(1), x + weeks * step + 4 + bus / 2, ground - bus / 2 + 4,
                      bus);
    }
};

const scenes::Entry<Frequency> entry("tours3", "SELECT 1 AS area, 8 AS shows, 6000 AS revenue");

} // namespace
} // namespace game::tours
