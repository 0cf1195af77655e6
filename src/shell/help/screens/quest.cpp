// QUEST: questions that new players ask.
#include "engine/shapes.h"
#include "engine/text.h"
#include "shell/help/catalog.h"
#include "ui/even.h"
#include "ui/scene.h"

namespace game::help {

using namespace ui;

namespace {

class Quest : public Scene {
    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), "HELP", {.onBack = [this] { leaveTo("pages"); }});
        page::scroll(view(), top, [](Group& content, double width) {
            double y = 0;
            std::vector<Ref<Label>> texts;
            for (size_t i = 0; i < catalog::questions().size(); i++) y = question(content, y, width, i, texts);
            even(texts);
            return y;
        });
        functions::mask(view());
    }

    static double question(Group& content, double y, double width, size_t index, std::vector<Ref<Label>>& texts) {
        constexpr double HEIGHT = 60;
        const catalog::Tab& tab = catalog::tabs()[index];
        kit::label(content, tab.label, 6, y + 10,
                   {.font = theme::font::bold, .size = 12, .color = theme::color::textDim, .anchorY = 0.5});
        if (Ref<Image> icon = engine::addImage(content, tab.icon(), 16, 16)) {
            icon->x = width - 14;
            icon->y = y + 10;
            icon->alpha = 0.6;
        }
        y += 24;
        page::Row row =
            page::row(content, y, width, HEIGHT, {.accent = page::accent::purple, .glyph = "?", .chevron = true});
        Ref<Label> text = kit::label(content, catalog::questions()[index].question, row.contentLeft, y + HEIGHT / 2,
                                     {.font = theme::font::semi, .size = 16, .anchorY = 0.5});
        kit::shrink(text, width - row.contentLeft - 34, 10);
        texts.push_back(text);
        kit::onTap(row.surface, [id = int(index) + 1] { scenes::overlay("quest2", {{"id", id}}); });
        return y + HEIGHT + 14;
    }
};

const scenes::Entry<Quest> quest("quest");

} // namespace

} // namespace game::help
