// STAFF: who works for the career, for how much, and what they are good for.
#include "business/business/store.h"
#include "career/record.h"
#include "character/look/somebody.h"
#include "core/numbers.h"
#include "engine/text.h"
#include "ui/even.h"
#include "ui/listscene.h"

namespace game::business {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Staff : public ListScene {
    std::vector<Ref<Label>> notes; // of all cards

    Header header() override {
        return {"STAFF",
                {.onBack = [this] { goBack("business"); }, .cash = career::record(db(), who()).cash},
                "images/notebook.png",
                page::accent::purple};
    }

    double draw(Group& content, double width) override {
        double y = 0;
        for (const store::StaffRole& role : store::staff(db(), who())) y = card(content, y, width, role);
        even(notes);
        return y;
    }

    double card(Group& content, double y, double width, const store::StaffRole& view) {
        constexpr double HEIGHT = 154, INSET = 16, TILE = 68, BUTTON = 40;
        double left = INSET + TILE + 12;
        bool hired = view.level > 0;
        std::string key(view.role->key);
        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        bool woman = view.role->key != "accountant";
        game::look::somebody::face(content, key, woman ? 2 : 1, INSET + TILE / 2, y + 14 + TILE / 2, TILE,
                                   hired ? Gradient{color::accent, color::accentDark}
                                         : Gradient{color::outline, color::surface});
        if (hired) {
            constexpr double BADGE = 20;
            double x = INSET + TILE - 5, middle = y + 14 + TILE - 8;
            kit::rect(content, x - BADGE / 2, middle - BADGE / 2, BADGE, BADGE, color::gold, BADGE / 2);
            kit::label(content, std::to_string(view.level), x, middle,
                       {.font = font::black, .size = 12, .color = color::background, .centred = true});
        }
        auto line = [&](const std::string& text, double middle, const char* font, double size, Color tint) {
            Ref<Label> made = kit::label(
                content, text, left, y + middle,
                {.font = font, .size = size, .color = tint, .anchorY = 0.5, .fit = width - left - INSET});
            if (size < 16) notes.push_back(made);
        };
        line(std::string(view.role->name), 24, font::black, 16, color::text);
        line((hired ? "LEVEL " + std::to_string(view.level) : "NOT HIRED") + " - $" +
                 functions::comma(view.salary) + " A WEEK",
             46, font::semi, 13, color::textDim);
        line(std::string(view.role->what), 66, font::semi, 13, color::accent);

        double top = y + HEIGHT - BUTTON - 14, dismiss = hired ? 104 : 0;
        double w = width - 2 * INSET - (hired ? dismiss + page::GAP : 0);
        if (view.nextCost)
            kit::button(content, {.label = (hired ? "UPGRADE · $" : "HIRE · $") + functions::comma(*view.nextCost),
                                  .left = INSET,
                                  .top = top,
                                  .width = w,
                                  .height = BUTTON,
                                  .size = 15,
                                  .style = kit::ButtonStyle::FILLED,
                                  .onTap = [this, key] { answer(store::hire(db(), who(), key)); }});
        else
            kit::label(content, "THE BEST", INSET + w / 2, top + BUTTON / 2,
                       {.font = font::black, .size = 15, .color = color::gold, .centred = true, .fit = w});
        if (hired)
            kit::button(content, {.label = "LET GO",
                                  .left = width - INSET - dismiss,
                                  .top = top,
                                  .width = dismiss,
                                  .height = BUTTON,
                                  .size = 13,
                                  .style = kit::ButtonStyle::DESTRUCTIVE,
                                  .onTap = [this, key] { answer(store::fire(db(), who(), key)); },
                                  .twice = true});
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Staff> entry("staff");

} // namespace
} // namespace game::business
