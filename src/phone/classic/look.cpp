#include "phone/classic/look.h"

#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/classic/model.h"
#include "phone/social2/view.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/photo.h"

namespace game::classic::look {

using namespace game::ui;
using kit::label;
using kit::rect;
namespace color = theme::color;
namespace font = theme::font;

std::string date(int week, int year) {
    constexpr const char* MONTHS[] = {"Jan", "Feb", "Mar",  "Apr", "May", "Jun",
                                      "Jul", "Aug", "Sept", "Oct", "Nov", "Dec"};
    std::string digits = std::to_string(year);
    return std::string(MONTHS[(week + 3) / 4 - 1]) + " " + digits.substr(digits.size() - 2);
}

void plus(Scene& scene, Color ground, double right, kit::Handler onTap) {
    constexpr double SIZE = 36;
    bool alive = career::record(scene.db(), scene.who()).alive();
    theme::ScreenRect screen = theme::screen();
    double x = screen.right - right - SIZE, y = screen.top + 13;
    Ref<Rect> disc = rect(scene.view(), x, y, SIZE, SIZE, alive ? ground : color::disabled, SIZE / 2);
    Ref<Image> icon = icons::draw(scene.view(), "add", x + SIZE / 2, y + SIZE / 2, 18);
    if (!alive) icon->alpha = 0.4;
    if (alive) kit::onTap(disc, std::move(onTap));
}

double profile(Scene& scene, Group& parent, double width, Platform platform, int64_t verifiedFrom,
               int64_t followers, const std::vector<Figure>& figures) {
    constexpr double HEIGHT = 124, RADIUS = 38, LEFT = 2 * RADIUS + 30;
    career::Record me = career::record(scene.db(), scene.who());
    rect(parent, 0, 0, width, HEIGHT, color::surfaceRaised, page::ROW_RADIUS);
    social2::view::avatar(scene, parent, RADIUS + 16, HEIGHT / 2, RADIUS, platform);
    Ref<Label> name =
        label(parent, i18n::named(me.name), LEFT, 26, {.font = font::black, .size = 17, .anchorY = 0.5});
    kit::shrink(name, width - LEFT - 34, 9);
    if (verifiedFrom > 0 && followers > verifiedFrom)
        if (Ref<Image> mark = engine::addImage(parent, "images/verifed.png", 16, 16)) {
            mark->x = LEFT + name->width() + 14;
            mark->y = 26;
        }
    label(parent, social2::view::handle(me.name), LEFT, 46, {.size = 12, .color = color::textDim, .anchorY = 0.5});
    double column = (width - LEFT - 12) / double(figures.size()), x = LEFT + column / 2;
    for (const Figure& figure : figures) {
        label(parent, figure.value, x, 80, {.font = font::black, .size = 15, .anchorX = 0.5, .anchorY = 0.5});
        label(parent, figure.what, x, 98, {.size = 10, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        x += column;
    }
    return HEIGHT + page::GAP;
}

void viral(Group& parent, double right, double y) {
    rect(parent, right - 50, y, 50, 20, color::gold, 10);
    label(parent, "VIRAL", right - 25, y + 10,
          {.font = font::black, .size = 10, .color = engine::BLACK, .anchorX = 0.5, .anchorY = 0.5});
}

void bin(Scene& scene, Group& parent, double right, double y, Platform platform, int64_t post) {
    constexpr double SIZE = 40;
    Ref<Rect> button = rect(parent, right - SIZE, y, SIZE, SIZE, color::bad, 12);
    icons::draw(parent, "delete", right - SIZE / 2, y + SIZE / 2, 20);
    kit::onTap(button, [&scene, platform, post] {
        store::remove(scene.db(), scene.who(), platform, post);
        if (platform == Platform::INSTAGRAPH)
            engine::files::remove("ig" + std::to_string(scene.who()) + "_" + std::to_string(post) + ".jpg");
        scene.reload({{"open", {}}});
    });
}

void write(Scene& scene, double top, const Words& words) {
    constexpr double FIELD = 56, PILL = 220;
    theme::ScreenRect screen = theme::screen();
    if (ScrollView* list = page::list(scene.view())) list->visible = false;
    Group& view = scene.view();
    double width = screen.width - 2 * page::MARGIN, y = top + 36;
    rect(view, screen.left + page::MARGIN, y, width, FIELD, color::surfaceRaised, page::ROW_RADIUS);
    Ref<engine::TextField> field =
        view.add<engine::TextField>(width - 32, 32.0,
                                    engine::FieldOptions{.placeholder = words.placeholder,
                                                         .font = font::black,
                                                         .size = 16,
                                                         .align = Align::CENTER,
                                                         .noEmoji = true});
    field->x = screen.centerX;
    field->y = y + FIELD / 2;
    field->focus();

    bool can = career::record(scene.db(), scene.who()).energy >= model::ENERGY;
    y += FIELD + 20;
    Ref<Rect> pill = rect(view, screen.centerX - PILL / 2, y, PILL, 52, can ? color::accent : color::disabled, 26);
    label(view, std::to_string(model::ENERGY), screen.centerX - 8, y + 26,
          {.font = font::black, .size = 18, .anchorX = 1, .anchorY = 0.5});
    icons::draw(view, "energy", screen.centerX + 10, y + 26, 22);
    if (!can) return;
    kit::onTap(pill, [&scene, field, words, top] {
        size_t length = field->text().size();
        if (length >= words.least && length <= words.most) {
            field->blur();
            return scene.answer(words.post(scene.db(), scene.who(), field->text()), {{"open", {}}});
        }
        Ref<Label> why = label(scene.view(),
                               length > words.most ? "MAX. " + std::to_string(words.most)
                                                   : "MIN. " + std::to_string(words.least),
                               theme::screen().centerX, top + 20,
                               {.size = 14, .color = Color{0.8, 0.2, 0.2}, .anchorX = 0.5, .anchorY = 0.5});
        engine::move(why, {.alpha = 0},
                     {.time = 3500, .easing = engine::ease::linear, .done = [why] { why->remove(); }});
    });
}

} // namespace game::classic::look
