// The sheets of all tabs: a choice, another player, and the week's challenge.
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/screens/rizidi.h"
#include "ui/sheet.h"

namespace game::online {

using namespace game::ui;
namespace font = theme::font;

void Rizidi::openSheet(double header, const std::function<void(Group& panel)>& draw,
                       const std::vector<Choice>& choices) {
    constexpr double ROW = 58;
    theme::ScreenRect screen = theme::screen();
    if (sheet_) sheet_->remove();
    sheet::Sheet sheet = sheet::open(layer_, header + ROW * double(choices.size()) + 30, look::PANEL);
    sheet_ = sheet.group;
    draw(*sheet.panel);
    double y = header + 5;
    for (const Choice& choice : choices) {
        Ref<Rect> row = kit::rect(sheet.panel, screen.left + 24, y, screen.width - 48, 48,
                                  choice.primary ? accent() : engine::WHITE.withAlpha(0.08), 24);
        kit::label(sheet.panel, choice.label, screen.centerX, y + 24,
                   {.font = font::semi,
                    .size = 16,
                    .color = choice.primary ? look::INK : choice.color.value_or(engine::WHITE),
                    .centred = true,
                    .fit = screen.width - 80});
        kit::onTap(row, sheet.then(choice.onTap));
        y += ROW;
    }
}

void Rizidi::offer(const std::string& title, const std::string& text, const std::vector<Choice>& choices) {
    openSheet(
        text.empty() ? 56 : 78,
        [&](Group& panel) {
            theme::ScreenRect screen = theme::screen();
            kit::label(panel, title, screen.centerX, 34,
                       {.font = font::bold, .size = 18, .centred = true, .fit = screen.width - 40});
            kit::label(panel, text, screen.centerX, 58,
                       {.size = 13, .color = look::DIM, .centred = true, .fit = screen.width - 40});
        },
        choices);
}

void Rizidi::showPlayer(const Person&, const std::string&, const std::string&) {}

void Rizidi::showChallenge() {}

} // namespace game::online
