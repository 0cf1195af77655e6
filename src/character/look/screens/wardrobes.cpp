// The wardrobes: what of all that is owned the character wears.
#include "career/record.h"
#include "character/look/editor.h"
#include "character/look/strings.h"
#include "character/shop/store.h"
#include "core/db/connection.h"
#include "engine/shapes.h"
#include "engine/text.h"

namespace game::look {

namespace {

using namespace ui;
using shop::store::Goods;

constexpr int COLUMNS = 3;

double nothing(Group& content, double width, const std::string& text) {
    Ref<Label> label = kit::label(
        content, text, width / 2, 30,
        {.size = 14, .color = theme::color::textDim, .width = width - 40, .align = Align::CENTER, .anchorX = 0.5});
    return label->height() + 60;
}

class Wardrobe : public Scene {
protected:
    int sex = 1;
    editor::Features look;
    Ref<ScrollView> list;

    void build(const Params& params, const std::string& title, const std::string& shop, Goods goods,
               const std::string& none) {
        sex = career::record(db(), who()).sex;
        look = avatar::load(db(), who()).value_or(avatar::AvatarLook{}).look;
        editor::EditorFrame frame =
            editor::open(view(), {.title = title,
                                  .onBack = [this] { leaveTo("look"); },
                                  .action = editor::Action{"images/create.png", [this, shop] { leaveTo(shop); }}});
        list = editor::list(view(), frame, params, [&](Group& content, double width) {
            std::vector<editor::Choice> choices;
            for (const shop::store::Item& item : shop::store::owned(db(), who(), goods))
                choices.push_back(choice(item));
            return choices.empty() ? nothing(content, width, none)
                                   : editor::grid(content, 0, width, choices, COLUMNS);
        });
        functions::mask(view());
    }
    virtual editor::Choice choice(const shop::store::Item& item) = 0;
};

class Clothes : public Wardrobe {
    void create(const Params& params) override {
        build(params, strings::CLOTHES, "clothes", Goods::CLOTHES,
              "You do not own any clothes yet - the shop button is at the top right");
    }
    editor::Choice choice(const shop::store::Item& item) override {
        return {
            .name = "outfit " + std::to_string(item.id),
            .selected = item.worn,
            .draw = [this, id = item.id](Group& parent, double x, double y,
                                         double cell) { editor::outfit(parent, x, y, cell - 8, look, sex, id); },
            .onTap =
                [this, id = item.id] {
                    shop::store::wearOutfit(db(), who(), id);
                    editor::reload(*this, list);
                }};
    }
};

class Jewelry : public Wardrobe {
    void create(const Params& params) override {
        build(params, strings::JEWELRY, "jewelry", Goods::JEWELRY,
              "You do not own any jewelry yet - the shop button is at the top right");
    }
    editor::Choice choice(const shop::store::Item& item) override {
        return {.name = "jewel " + std::to_string(item.id),
                .selected = item.worn,
                .draw = [this, id = item.id](Group& parent, double x, double y,
                                             double cell) { editor::jewel(parent, x, y, cell - 8, look, sex, id); },
                .onTap =
                    [this, id = item.id] {
                        shop::store::wearJewel(db(), who(), id);
                        editor::reload(*this, list);
                    }};
    }
};

const scenes::Entry<Clothes> clothes("look_cloth");
const scenes::Entry<Jewelry> jewelry("look_jew");

} // namespace
} // namespace game::look
