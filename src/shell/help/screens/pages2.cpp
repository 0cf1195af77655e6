// PAGES2: the help of one tab. There is none yet.
#include "engine/text.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::help {

using namespace ui;

namespace {

class TabHelp : public Scene {
    void create(const Params&) override {
        page::backdrop(view());
        page::header(view(), "HELP", {.onBack = [this] { leaveTo("pages"); }});
        theme::ScreenRect screen = theme::screen();
        kit::label(view(), "not available yet", screen.centerX, screen.centerY,
                   {.size = 15, .color = theme::color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        functions::mask(view());
    }
};

const scenes::Entry<TabHelp> tabHelp("pages2");

} // namespace

} // namespace game::help
