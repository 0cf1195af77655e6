// What the seven main screens share: the bar with date, cash and energy at the top, and the dock of tabs below.
//
//     page::backdrop(view());
//     chrome::TopBar top = chrome::topBar(view(), {.cash = cash, .energy = energy, .monthText = "May", .yearText =
//     "1999"}); page::scroll(view(), top.contentTop + 4, build, theme::screen().bottom - chrome::dockTop() +
//     page::GAP); chrome::dock(view(), "third", [this](const std::string& tab) { leaveTo(tab); });
//     functions::mask(view());
#pragma once

#include "ui/theme.h"

#include <array>
#include <functional>
#include <string>

namespace game::ui::chrome {

// A tab is known by its scene.
inline constexpr std::array TABS{"home", "settings", "third", "studio", "actions", "options", "relantionship"};
inline constexpr std::array TAB_ICONS{"home", "music", "studio", "world", "social", "settings", "love"};

double dockHeight();
double dockTop();

struct TopBarOptions {
    double cash = 0, energy = 0;
    std::string monthText, yearText;
    std::string dateText, subText; // in place of month and year
};
struct TopBar {
    double contentTop = 0;
    Ref<Label> date;
    Ref<Label> energyText;
    Ref<Image> energyIcon;
};
// Cash and energy roll from what the player saw last.
TopBar topBar(Group& parent, const TopBarOptions& options);

// Drawn last, above the content. `onSelect` gets the scene of another tab than `currentTab`.
void dock(Group& parent, const std::string& currentTab, std::function<void(const std::string& tab)> onSelect);

} // namespace game::ui::chrome
