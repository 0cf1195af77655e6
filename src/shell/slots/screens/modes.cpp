// MODES: the ways to play.
#include "core/db/connection.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "shell/slots/look.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::slots {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

namespace {

struct Mode {
    const char *number, *title, *description;
    Color tint;
};
constexpr Mode CAREER{"01", "Career", "Start broke. Earn everything.", color::hot};
constexpr Mode SANDBOX{"02", "Sandbox", "Set the money, the fans, the market. Play it your way.", color::gold};
constexpr Mode STORY{"03", "Story", "Coming in Glowmont 2.", color::purple};

class Modes : public Scene {
    void create(const Params&) override {
        page::backdrop(view());
        look::studio(view(), theme::screen().height > 600 ? 0.45 : 0.18); // on a short one it lies behind the rows
        double top =
            page::header(view(), "HOW DO YOU WANT TO PLAY?", {.onBack = [this] { leaveTo("welcomeScreen"); }});
        theme::ScreenRect screen = theme::screen();
        double height = std::min(150.0, std::floor((screen.bottom - top - 40) / 3)), y = top + 10;
        row(CAREER, y, height, false, [this] { leaveTo("menu", {{"mode", "career"}}); });
        row(SANDBOX, y + height, height, false, [this] { leaveTo("menu", {{"mode", "sandbox"}}); });
        row(STORY, y + 2 * height, height, true, [this] { leaveTo("planned"); });
        for (int i : {1, 2})
            kit::rect(view(), screen.left + page::MARGIN, y + i * height, screen.width - 2 * page::MARGIN, 1,
                      color::separator);
        functions::mask(view());
    }

    int rows = 0;

    void row(const Mode& mode, double y, double height, bool dimmed, kit::Handler onTap) {
        constexpr double TITLE = 44, LEFT = 34;
        theme::ScreenRect screen = theme::screen();
        double width = screen.width - 2 * page::MARGIN, alpha = dimmed ? 0.4 : 1;
        Ref<Group> row = view().add<Group>();
        row->x = screen.left + page::MARGIN;
        row->y = y;
        Ref<Label> title =
            kit::label(row, mode.title, LEFT, 0, {.font = font::black, .size = TITLE, .alpha = alpha});
        kit::shrink(title, width - LEFT, 24, 2);
        Ref<Label> text =
            kit::label(row, mode.description, LEFT + 2, 0,
                       {.font = font::medium, .size = 14, .alpha = 0.7 * alpha, .width = width - LEFT - 2});
        title->y = (height - title->height() - 2 - text->height()) / 2;
        text->y = title->y + title->height() + 2;
        kit::label(row, mode.number, 0, title->y + title->height() / 2,
                   {.font = font::bold, .size = 13, .color = mode.tint, .alpha = alpha, .anchorY = 0.5});
        kit::tapArea(row, -page::MARGIN, 0, screen.width, height, std::move(onTap));
        motion::slideIn(row, 0, 12, 260, 60 * rows++);
    }
};

const scenes::Entry<Modes> modes("modes");

} // namespace
} // namespace game::slots
