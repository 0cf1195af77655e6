// NAME YOUR CHILD
#include "career/record.h"
#include "character/relationship/look.h"
#include "character/relationship/store.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/textrow.h"

#include <algorithm>

namespace game::relationship {

namespace {

using namespace ui;
namespace palette = look::palette;
namespace font = theme::font;

class ChildName : public Scene {
    int64_t id = 0;
    Ref<engine::TextField> field;

    void create(const Params& params) override {
        constexpr double TEXT = 16;
        const look::App& app = look::APPS[0];
        id = int64_t(params["id"].number(0));
        theme::ScreenRect screen = theme::screen();
        kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, app.ground);
        kit::surface(view(), screen.left, screen.fullTop, screen.width, 260,
                     {.radius = 0, .paint = Gradient{app.deep, app.ground}});
        double y = page::header(view(), "NAME YOUR CHILD", {.onBack = [this] { goBack("relantionship"); }}) + 24;
        double middle = screen.left + screen.width / 2, left = screen.left + page::MARGIN,
               width = screen.width - 2 * page::MARGIN;
        auto line = [&](const std::string& text, double size, const char* weight, Color color) {
            kit::shrink(
                kit::label(view(), text, middle, y, {.font = weight, .size = size, .color = color, .anchorX = 0.5}),
                width, 9, 0.5);
            y += size * 1.5;
        };
        std::vector<rules::Child> children = store::children(db(), who());
        auto child = std::ranges::find(children, id, &rules::Child::id);
        if (child == children.end() || !child->born()) {
            line("There is nobody to name.", 15, font::regular, palette::muted);
            functions::mask(view());
            return;
        }
        std::string name = child->name.empty() ? "Baby" : child->name;
        int now = career::record(db(), who()).abs();
        look::child(view(), db(), who(), middle, y + 44, 88, *child, now);
        y += 100;
        line(name, 26, font::black, palette::text);
        line((child->sex == "girl" ? "A DAUGHTER" : "A SON") + std::string("  ·  ") +
                 rules::describeChild(*child, now),
             13, font::semi, app.accent);
        y += 18;
        kit::label(view(), "THE NAME  (" + std::to_string(rules::CHILD_NAME_MAX) + " letters at most)", left, y,
                   {.font = font::semi, .size = 12, .color = palette::muted});
        y += 24;
        field = textrow::draw(view(), left, y, width, 52,
                              {.placeholder = "Write a name",
                               .text = child->name,
                               .size = TEXT,
                               .align = Align::CENTER,
                               .noEmoji = true,
                               .most = rules::CHILD_NAME_MAX});
        field->onSubmitted = [this] { field->blur(); };
        y += 66;
        kit::button(
            view(),
            {.label = "GIVE THIS NAME", .left = left, .top = y, .width = width, .height = 50, .onTap = [this] {
                 save();
             }});
        functions::mask(view());
    }

    void save() {
        Outcome named = store::nameChild(db(), who(), id, field->text());
        named ? leaveTo("relantionship") : answer(named);
    }
};

const scenes::Entry<ChildName> entry("child_name");

} // namespace
} // namespace game::relationship
