// LANGUAGE: fourteen of them, each in its own words.
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "shell/options/store.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::options {

using namespace ui;
namespace color = theme::color;

namespace {

class Language : public Scene {
    std::string from;

    void create(const Params& params) override {
        constexpr double ROW = 56;
        from = params["from"].text("options2");
        page::backdrop(view());
        double top =
            page::header(view(), engine::utf8::upper(i18n::language().word), {.onBack = [this] { back(); }});
        page::scroll(view(), top, [this](Group& content, double width) {
            double y = 0;
            for (int number = 1; number <= i18n::LANGUAGE_COUNT; number++, y += ROW + page::GAP)
                language(content, y, width, ROW, number);
            return y;
        });
        functions::mask(view());
    }

    void language(Group& content, double y, double width, double height, int number) {
        bool current = number == globals.L;
        page::Row row = page::row(content, y, width, height,
                                  {.flagImage = i18n::flagImage(number),
                                   .flagHeight = 24,
                                   .accent = current ? page::accent::teal : page::accent::gray});
        if (current) row.surface->stroke = engine::Stroke{.paint = color::accent, .width = 2};
        Ref<Label> name = kit::label(content, "", row.contentLeft, y + height / 2, {.size = 16, .anchorY = 0.5});
        name->text = i18n::language(number).name; // never translated, and in the letters of its own script
        name->font = i18n::font(theme::font::black, number);
        if (current)
            kit::label(
                content, "OK", width - 18, y + height / 2,
                {.font = theme::font::black, .size = 12, .color = color::accent, .anchorX = 1, .anchorY = 0.5});
        kit::onTap(row.surface, [this, number] { choose(number); });
    }

    void choose(int number) {
        options::store::setLanguage(db(), number);
        back();
    }

    void back() { leaveTo("refresh", {{"scene", from}}); }
};

const scenes::Entry<Language> language("language");

} // namespace
} // namespace game::options
