// A field for one short text on a card of its own, with an OK at its end when there is something to confirm.
//
//     textrow::draw(content, 0, y, width, 52, {.text = name, .noEmoji = true}, [=](const std::string& text) { ...
//     });
#pragma once

#include "engine/widgets.h"
#include "ui/theme.h"

#include <functional>
#include <string>

namespace game::ui::textrow {

Ref<engine::TextField> draw(Group& parent, double x, double y, double width, double height,
                            engine::FieldOptions options, std::function<void(const std::string& text)> onOk = {});

} // namespace game::ui::textrow
