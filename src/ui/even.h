// The rows of a list share one size of text: that of the row with the longest.
//
//     std::vector<Ref<Label>> names;                       // each made to fit its own row
//     even(names);
#pragma once

#include "engine/text.h"

#include <algorithm>
#include <vector>

namespace game::ui {

// An endless one that needs less than `least` doesn't take the others with it.
inline void even(const std::vector<engine::Ref<engine::Label>>& labels, double least = 0) {
    if (labels.empty()) return;
    double size =
        (*std::ranges::min_element(labels, {}, [](const auto& label) { return label->size.get(); }))->size;
    size = std::max(size, least);
    for (const auto& label : labels)
        if (label->size > size) label->size = size;
}

} // namespace game::ui
