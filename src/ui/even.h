// The rows of a list share one size of text: that of the row with the longest.
//
//     std::vector<Ref<Label>> names;                       // each made to fit its own row
//     even(names);
#pragma once

#include "engine/text.h"

#include <algorithm>
#include <vector>

namespace game::ui {

inline void even(const std::vector<engine::Ref<engine::Label>>& labels) {
    if (labels.empty()) return;
    double size =
        (*std::ranges::min_element(labels, {}, [](const auto& label) { return label->size.get(); }))->size;
    for (const auto& label : labels) label->size = size;
}

} // namespace game::ui
