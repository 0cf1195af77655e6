// RESOLUTION: the part of the screen that the game plays in, for screens with covered edges.
#include "core/db/connection.h"
#include "engine/app.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "shell/options/store.h"
#include "ui/avatar.h"
#include "ui/kit.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::options {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

namespace {

// In a narrower play area texts would run into each other; a lower one only scrolls more.
constexpr double NARROWEST = 0.8, LOWEST = 0.6, MOST = 1;
constexpr Color GROUND{0.14, 0.09, 0.24};

class Resolution : public Scene {
    static double least(std::string_view name) { return name == "testW" ? NARROWEST : LOWEST; }
    static double factor(const char* name) {
        std::any& value = scenes::variables()[name];
        return std::clamp(value.has_value() ? std::any_cast<double>(value) : 1, least(name), MOST);
    }

    void create(const Params&) override {
        double width = engine::app::contentWidth(), height = engine::app::contentHeight();
        double w = width * factor("testW"), h = height * factor("testH"), x = (width - w) / 2, y = (height - h) / 2;
        engine::Box all = engine::app::screen();
        kit::rect(view(), all.x, all.y, all.width, all.height, color::background);
        Ref<Rect> frame = kit::rect(view(), x, y, w, h, {});
        frame->fill = GROUND;
        frame->stroke = engine::Stroke{.paint = color::gold.withAlpha(0.5), .width = 1};
        studio(x, y, w, h);
        preview(x, y, w, h);
        corners(x, y, w, h);

        Ref<Rect> veil = kit::rect(view(), x, y, w, h, color::gold.withAlpha(0.35));
        veil->takesTouches = false;
        engine::move(veil, {.alpha = 0}, {.time = 2000, .easing = engine::ease::linear});

        double middle = height / 2;
        kit::rect(view(), all.x, middle - BAND / 2, all.width, BAND, engine::BLACK.withAlpha(0.78));
        caption(0.205 * width, middle, "WIDTH", factor("testW"));
        caption(0.795 * width, middle, "HEIGHT", factor("testH"));
        constexpr double SIDE = 0.05, UP = 0.025;
        step(0.12 * width, middle, "testW", SIDE, 0, false);
        step(0.29 * width, middle, "testW", -SIDE, 0, true);
        step(0.71 * width, middle, "testH", UP, 90, false);
        step(0.88 * width, middle, "testH", -UP, 90, true);
        accept(width / 2, middle);
    }

    static constexpr double BAND = 104;

    void caption(double x, double middle, const char* text, double part) {
        auto line = [&](const std::string& words, double y, const char* weight, double size, Color ink) {
            kit::label(view(), words, x, y,
                       {.font = weight, .size = size, .color = ink, .anchorX = 0.5, .anchorY = 0.5});
        };
        line(text, middle - 38, font::bold, 11, color::secondaryLabel);
        line(std::to_string(std::lround(100 * part)) + "%", middle + 38, font::black, 13, color::text);
    }

    void studio(double x, double y, double w, double h) {
        constexpr double ASPECT = 2160.0 / 1770, SHARE = 0.6; // of the frame's height
        Ref<Group> room = view().add<Group>();
        room->clip = engine::Box{x, y, w, h};
        if (Ref<Image> picture = engine::addImage(room, "studio.jpg", SHARE * h * ASPECT, SHARE * h)) {
            picture->x = x + SHARE * h * ASPECT / 2; // its left part, with the desk
            picture->y = y + h * (1 - SHARE / 2);
            picture->alpha = 0.6;
        }
        Ref<Rect> fade = kit::rect(room, x, y + h * (1 - SHARE) - 1, w, 0.2 * h, {});
        fade->fill = engine::Gradient{GROUND, GROUND.withAlpha(0)};
    }

    // Thick angles: whoever sees all four sees the whole game.
    void corners(double x, double y, double w, double h) {
        constexpr double LONG = 30, THICK = 4;
        for (double right : {0.0, 1.0})
            for (double below : {0.0, 1.0}) {
                kit::rect(view(), x + right * (w - LONG), y + below * (h - THICK), LONG, THICK, color::gold);
                kit::rect(view(), x + right * (w - THICK), y + below * (h - LONG), THICK, LONG, color::gold);
            }
    }

    // The title's studio, a record and the player: what would look squeezed is seen at once.
    void preview(double x, double y, double w, double h) {
        double center = x + w / 2;
        auto line = [&](const char* text, double at, const char* weight, double size, Color color) {
            kit::label(view(), text, center, y + at * h,
                       {.font = weight, .size = size, .color = color, .centred = true, .fit = w - 24});
        };
        line("Fit the game to your screen", 0.065, font::black, std::min(22.0, 0.032 * h), color::text);
        line("All four golden corners should be in sight.", 0.105, font::medium, 13, color::secondaryLabel);
        double side = std::min(0.46 * w, 0.235 * h); // as wide as high on every screen
        if (Ref<Image> record = engine::addImage(view(), "images/gold.png", side, side)) {
            record->x = center;
            record->y = y + 0.265 * h;
        }
        avatar::AvatarLook someone = avatar::load(db(), who())
                                         .value_or(avatar::AvatarLook{.look = {.skin = {0.76, 0.55, 0.45},
                                                                               .hairTint = {0.32, 0.2, 0.14},
                                                                               .browsTint = {0.32, 0.2, 0.14},
                                                                               .beardTint = {0.32, 0.2, 0.14},
                                                                               .iris = {0.24, 0.13, 0.06}},
                                                                      .clothesId = "54"});
        double scale = std::min(0.45 * w / avatar::CANVAS_WIDTH, 0.36 * h / avatar::CANVAS_HEIGHT);
        avatar::draw(view(), someone,
                     {.x = center,
                      .baseY = y + h - 4,
                      .scale = scale,
                      .sex = std::max(1, db().value<int>("SELECT sex FROM data WHERE who = ?", who())),
                      .shadow = false});
    }

    // Two arrows that point away from each other, or at each other.
    void step(double x, double y, const char* name, double by, double turned, bool inwards) {
        constexpr double RADIUS = 23;
        bool possible = factor(name) + by > least(name) - 0.001 && factor(name) + by < MOST + 0.001;
        Ref<Group> button = view().add<Group>();
        button->x = x;
        button->y = y;
        button->rotation = turned;
        button->alpha = possible ? 1 : 0.35;
        Ref<engine::Circle> disc = button->add<engine::Circle>(RADIUS);
        disc->fill = color::surfaceRaised;
        disc->stroke = engine::Stroke{.paint = color::gold.withAlpha(0.6), .width = 1};
        disc->name = std::string(name) + (by > 0 ? "+" : "-");
        for (int side : {-1, 1})
            if (Ref<Image> arrow = engine::addImage(button, "images/arrow.png", 15, 15)) {
                arrow->x = side * 8;
                arrow->xScale = inwards ? -side : side;
            }
        if (possible)
            kit::onTap(disc, [=, this] {
                scenes::variables()[name] = std::clamp(factor(name) + by, least(name), MOST);
                reload();
            });
    }

    void accept(double x, double y) {
        Ref<Group> button = view().add<Group>();
        button->x = x;
        button->y = y;
        Ref<engine::Circle> disc = button->add<engine::Circle>(30);
        disc->fill = color::accent;
        disc->name = "back";
        engine::addImage(button, "images/accept.png", 28, 28);
        kit::onTap(
            disc,
            [this] {
                store::setPlayArea(db(), factor("testW"), factor("testH"));
                for (const char* scene : {"welcomeScreen", "options2"}) scenes::remove(scene);
                leaveTo("welcomeScreen");
            },
            button);
    }
};

const scenes::Entry<Resolution> resolution("resolution");

} // namespace
} // namespace game::options
