// FREQUENCY OF CONCERTS: a short and exhausting tour, or a long and easy one.
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/listscene.h"
#include "world/tours/model.h"
#include "world/tours/strings.h"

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
        constexpr double HEIGHT = 152, INSET = 16, BUTTON = 42;
        int weeks = params()["shows"].whole(4) / showsAWeek;
        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        kit::label(content, std::to_string(showsAWeek), width * 0.17, y + 38,
                   {.font = font::black, .size = 40, .centred = true});
        kit::label(content, strings::PER_WEEK, width * 0.17, y + 74,
                   {.font = font::semi,
                    .size = 11,
                    .color = color::secondaryLabel,
                    .centred = true,
                    .fit = width / 3 - 12});
        auto figure = [&](double x, const char* icon, const std::string& value, const std::string& caption,
                          Color tint) {
            icons::draw(content, icon, x, y + 26, 20, tint);
            kit::label(content, value, x, y + 54,
                       {.font = font::black, .size = 18, .color = tint, .centred = true, .fit = width / 3 - 8});
            kit::label(content, caption, x, y + 74,
                       {.font = font::semi,
                        .size = 11,
                        .color = color::secondaryLabel,
                        .centred = true,
                        .fit = width / 3 - 8});
        };
        figure(width * 0.5, "energy", std::to_string(model::ENERGY * showsAWeek), "/" + strings::A_WEEK, energy);
        figure(width * 0.82, "hourglass", std::to_string(weeks) + " " + strings::WEEKS, strings::DURATION,
               duration);
        double top = y + HEIGHT - BUTTON - 10;
        Ref<Rect> button = kit::rect(content, INSET, top, width - 2 * INSET, BUTTON, color::accent, BUTTON / 2);
        button->name = "take " + std::to_string(showsAWeek);
        if (Ref<Image> sign = engine::addImage(content, "images/accept.png", 20, 20)) {
            sign->x = width / 2;
            sign->y = top + BUTTON / 2;
            sign->takesTouches = false;
        }
        kit::onTap(button, [this, showsAWeek] {
            engine::Params next = params();
            next.set("freq", showsAWeek);
            leaveTo("tours4", next);
        });
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Frequency> entry("tours3", "SELECT 1 AS area, 8 AS shows, 6000 AS revenue");

} // namespace
} // namespace game::tours
