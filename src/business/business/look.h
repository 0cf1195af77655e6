// What the offers of the business share.
#pragma once

#include "ui/page.h"

namespace game::business::look {

inline constexpr double BUTTON = 40; // height

// Yes and no, side by side at the foot of a card.
inline void answers(Group& card, double top, double width, const std::string& yes, ui::page::Handler onYes,
                    const std::string& no, ui::page::Handler onNo, bool possible = true) {
    constexpr double INSET = 16;
    double half = (width - 2 * INSET - ui::page::GAP) / 2;
    ui::kit::button(card, {.label = yes,
                           .left = INSET,
                           .top = top,
                           .width = half,
                           .height = BUTTON,
                           .size = 15,
                           .style = ui::kit::ButtonStyle::FILLED,
                           .disabled = !possible,
                           .onTap = onYes,
                           .onDisabledTap = onYes}); // which says why not
    ui::kit::button(card, {.label = no,
                           .left = INSET + half + ui::page::GAP,
                           .top = top,
                           .width = half,
                           .height = BUTTON,
                           .size = 15,
                           .style = ui::kit::ButtonStyle::SECONDARY,
                           .onTap = std::move(onNo)});
}

} // namespace game::business::look
