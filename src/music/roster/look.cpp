#include "music/roster/look.h"

#include "character/look/somebody.h"
#include "character/strangers/model.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/text.h"
#include "engine/time.h"
#include "music/artist_catalog/catalog.h"
#include "music/charts/look.h"
#include "music/roster/store.h"
#include "ui/kit.h"

namespace game::roster::look {

void complain(Group& view, double y, const std::string& text) {
    ui::theme::ScreenRect screen = ui::theme::screen();
    Ref<Label> message = ui::kit::label(
        view, text, screen.centerX, y,
        {.font = ui::theme::font::semi, .size = 13, .color = Color{0.8, 0.2, 0.2}, .anchorX = 0.5, .anchorY = 0.5});
    ui::kit::shrink(message, screen.width - 32, 9);
    engine::move(message, {.alpha = 0},
                 {.time = 3500, .easing = engine::ease::linear, .done = [=] { message->remove(); }});
}

std::optional<double> price(Group& view, double messageY, const std::string& text) {
    double price = 0;
    if (!functions::number(text, price)) return std::nullopt;
    if (price > store::HIGHEST_PRICE) return complain(view, messageY, "MAX. $10M"), std::nullopt;
    if (price < store::LEAST_PRICE) return complain(view, messageY, "MIN. $500"), std::nullopt;
    return price;
}

bool nameIsFree(Scene& scene, double messageY, const std::string& name) {
    if (name.empty()) return complain(scene.view(), messageY, "ERROR (EMPTY)"), false;
    if (!store::has(scene.db(), name)) return true;
    complain(scene.view(), messageY, "ERROR (" + engine::utf8::cut(name, 40) + ")");
    return false;
}

void portrait(Group& parent, const std::string& name, std::string_view genre, int64_t id, double x, double y,
              double size) {
    if (artist_catalog::catalog::isGroup(name, genre))
        return charts::look::avatar(parent, name, id, x - size / 2, y - size / 2, size, size / 2);
    bool woman = strangers::genderOf(name) == strangers::Gender::WOMAN;
    Color tint = charts::look::artistColor(id);
    game::look::somebody::face(parent, name, woman ? 2 : 1, x, y, size,
                               engine::Gradient{tint, {tint.r * 0.42, tint.g * 0.38, tint.b * 0.5}});
}

} // namespace game::roster::look
