// PAGES: help for each tab of the dock.
#include "engine/shapes.h"
#include "engine/text.h"
#include "shell/help/catalog.h"
#include "ui/scene.h"

namespace game::help {

using namespace ui;

namespace {

class Pages : public Scene {
    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), "HELP",
                                  {.onBack = [this] { leaveTo("options"); }, .subtitle = "not available yet"});
        page::scroll(view(), top, [this](Group& content, double width) {
            double y = 0;
            int number = 0;
            for (const catalog::Tab& tab : catalog::tabs())
                y = row(content, y, width, tab.label, {.accent = page::accent::gray, .icon = tab.icon()},
                        [this, id = ++number] {
                            leaveTo("pages2", {{"id", id}});
                        });
            return row(content, y, width, "Q&A", {.accent = page::accent::purple, .glyph = "?"},
                       [this] { leaveTo("quest"); });
        });
        functions::mask(view());
    }

    static double row(Group& content, double y, double width, const std::string& text, page::RowOptions look,
                      kit::Handler onTap) {
        constexpr double HEIGHT = 60;
        look.chevron = true;
        page::Row drawn = page::row(content, y, width, HEIGHT, look);
        kit::label(content, text, drawn.contentLeft, y + HEIGHT / 2,
                   {.font = theme::font::semi, .size = 16, .anchorY = 0.5});
        kit::onTap(drawn.surface, std::move(onTap));
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Pages> pages("pages");

} // namespace

} // namespace game::help
