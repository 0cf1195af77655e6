#include "ui/chrome.h"

#include "engine/app.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/numbers.h"
#include "ui/page.h"

#include <algorithm>
#include <cmath>

namespace game::ui::chrome {

namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr double DOCK_DISTANCE = 10; // from the screen's bottom
constexpr double PILL_HEIGHT = 28;

bool isShort() { return engine::app::contentHeight() < 580; }

// As wide as a label in the player's language is.
double widthOf(const std::string& text) { return Label(text, {.font = font::black, .size = 14}).width(); }

std::string digits(double value) { return std::to_string(std::llround(value)); }

void pill(Group& parent, double x, double y, double width) {
    kit::glass(parent, x, y, width, PILL_HEIGHT, {.radius = PILL_HEIGHT / 2, .shadow = false});
}

} // namespace

double dockHeight() { return isShort() ? 48 : 54; }
double dockTop() { return theme::screen().bottom - DOCK_DISTANCE - dockHeight(); }

TopBar topBar(Group& parent, const TopBarOptions& options) {
    constexpr double COUNT_DELAY = 120;
    theme::ScreenRect screen = theme::screen();
    double y = screen.top + 8, left = screen.left + page::MARGIN;

    bool ready = !options.dateText.empty();
    TopBar bar{.contentTop = y + 34 + 8};
    bar.date = kit::label(parent, ready ? options.dateText : engine::utf8::upper(options.monthText), left, y,
                          {.font = font::black, .size = 16});
    std::string second = ready ? engine::utf8::upper(options.subText) : options.yearText;
    Ref<Label> position =
        kit::label(parent, second, left, y + 19, {.font = font::semi, .size = 11, .color = color::textDim});

    // Both pills are wide enough for the longer of the two figures between which they count.
    double pillTop = y + 3, middle = pillTop + PILL_HEIGHT / 2;
    std::optional<double> before = motion::remember("chrome.cash", options.cash);
    std::string widest = numbers::money(options.cash);
    if (before && numbers::money(*before).size() > widest.size()) widest = numbers::money(*before);
    double cashWidth = widthOf(widest) + 22, cashLeft = screen.right - page::MARGIN - cashWidth;
    pill(parent, cashLeft, pillTop, cashWidth);
    Ref<Label> cash = kit::label(parent, "", cashLeft + cashWidth / 2, middle,
                                 {.font = font::black,
                                  .size = 14,
                                  .color = options.cash < 0 ? color::bad : color::good,
                                  .anchorX = 0.5,
                                  .anchorY = 0.5});
    motion::countTo(cash, before, options.cash, numbers::money,
                    {.delay = COUNT_DELAY, .onDone = [=] { motion::pop(cash, 1.12); }});

    std::optional<double> energyBefore = motion::remember("chrome.energy", options.energy);
    double energyWidth = widthOf(digits(options.energy));
    if (energyBefore) energyWidth = std::max(energyWidth, widthOf(digits(*energyBefore)));
    energyWidth += 36;
    double energyLeft = cashLeft - 8 - energyWidth;
    pill(parent, energyLeft, pillTop, energyWidth);
    for (Ref<Label> text : {bar.date, position})
        engine::fitText(text, {.width = energyLeft - 6 - left, .smallest = 7, .ending = "…"});
    bar.energyIcon = icons::draw(parent, "energy", energyLeft + 15, middle, 15, page::accent::blue);
    bar.energyText = kit::label(parent, "", energyLeft + 26, middle,
                                {.font = font::black, .size = 14, .color = page::accent::blue, .anchorY = 0.5});
    motion::countTo(bar.energyText, energyBefore, options.energy, {}, {.delay = COUNT_DELAY});
    page::amounts() = {cash, bar.energyText};
    return bar;
}

void dock(Group& parent, const std::string& currentTab, std::function<void(const std::string& tab)> onSelect) {
    constexpr double INSET = 6;
    theme::ScreenRect screen = theme::screen();
    double height = dockHeight(), top = dockTop();
    double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
    double slot = (width - 2 * INSET) / TABS.size(), iconSize = std::min(isShort() ? 22.0 : 24.0, slot - 4);
    double middle = std::floor(top + height / 2 + 0.5);
    kit::glass(parent, left, top, width, height, {.radius = height / 2});

    for (size_t i = 0; i < TABS.size(); i++) {
        std::string tab = TABS[i];
        bool current = tab == currentTab;
        double center = std::floor(left + INSET + (i + 0.5) * slot + 0.5);
        if (current) {
            Ref<Circle> spot = parent.add<Circle>(std::floor(std::min(slot - 2, height - 10)) / 2);
            spot->x = center;
            spot->y = middle;
            spot->fill = engine::WHITE.withAlpha(0.1);
            spot->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.16), .width = 1};
        }
        Ref<Group> icon = parent.add<Group>();
        icon->x = center;
        icon->y = middle;
        icons::draw(icon, TAB_ICONS[i], 0, 0, iconSize, engine::WHITE.withAlpha(current ? 1 : 0.55));
        if (current) continue;
        Ref<Rect> area = kit::tapArea(
            parent, center - slot / 2, top, slot, height, [=] { onSelect(tab); }, icon);
        if (i == 0) area->name = "home";
    }
}

} // namespace game::ui::chrome
