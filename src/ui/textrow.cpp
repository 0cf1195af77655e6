/*
 * Lays a centred text field over a rounded ground and, when a callback is given, puts an OK button
 * at the right that hands the field's text to it.
 */
#include "ui/textrow.h"

#include "engine/shapes.h"
#include "ui/kit.h"

#include <algorithm>

namespace game::ui::textrow {

Ref<engine::TextField> draw(Group& parent, double x, double y, double width, double height,
                            engine::FieldOptions options, std::function<void(const std::string& text)> onOk) {
    constexpr double OK = 64, INSET = 6;
    // The radius stops at half the height, so a row 30 high gets 15, not 18.
    Ref<Rect> ground = kit::surface(parent, x, y, width, height,
                                    {.radius = std::min(18.0, height / 2), .paint = theme::color::surfaceRaised});
    ground->stroke = engine::Stroke{.paint = theme::color::tint.withAlpha(0.35), .width = 1};
    if (options.font.empty()) options.font = theme::font::bold;
    options.align = Align::CENTER;
    // With OK, a row 300 wide leaves 300 - 28 - 64 = 208 for the field, which ends 8 before the
    // button.
    double room = width - 2 * 14 - (onOk ? OK : 0);
    Ref<engine::TextField> field = parent.add<engine::TextField>(room, height, std::move(options));
    field->anchorX = 0;
    field->x = x + 14;
    field->y = y + height / 2;
    // Submitting from the keyboard only drops the focus; onOk runs from the button alone.
    field->onSubmitted = [field] { field->blur(); };
    if (!onOk) return field;
    kit::button(parent, {.label = "OK",
                         .left = x + width - OK - INSET,
                         .top = y + INSET,
                         .width = OK,
                         .height = height - 2 * INSET,
                         .size = 15,
                         .style = kit::ButtonStyle::FILLED,
                         .onTap = [=] {
                             field->blur();
                             onOk(std::string(field->text())); // a copy: the field may go meanwhile
                         }});
    return field;
}

} // namespace game::ui::textrow
