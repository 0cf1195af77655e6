// LOOK_FACE: eyes, nose and lips.
#include "character/look/catalog.h"
#include "character/look/editor.h"
#include "character/look/store.h"
#include "character/look/strings.h"
#include "core/db/connection.h"

namespace game::look {

namespace {

using namespace ui;

class Face : public Scene {
    enum { EYES = 1, NOSE, MOUTH };
    avatar::AvatarLook look;
    int from = EYES;
    Ref<ScrollView> list;

    void create(const Params& params) override {
        int sex = db().value<int>("SELECT sex FROM data WHERE who = ?", who());
        look = avatar::load(db(), who()).value_or(avatar::AvatarLook{});
        from = params["from"].whole(EYES);
        editor::EditorFrame frame =
            editor::open(view(), {.title = strings::FACE,
                                  .onBack = [this] { leaveTo("look"); },
                                  .tabs = {tab("images/eye.png", EYES), tab("images/nose_ico.png", NOSE),
                                           tab("images/mouth.png", MOUTH)}});
        list = editor::list(view(), frame, params, [&](Group& content, double width) {
            std::vector<editor::Choice> choices;
            for (int n : from == EYES   ? catalog::upTo(catalog::EYES)
                         : from == NOSE ? catalog::upTo(catalog::NOSES)
                                        : catalog::mouths(sex))
                choices.push_back(choice(n));
            return editor::grid(content, 0, width, choices);
        });
        functions::mask(view());
    }

    editor::Tab tab(const char* icon, int number) {
        return {icon, from == number, [this, number] {
                    leaveTo("refresh", {{"scene", name()}, {"params2", Params{{"from", number}}}});
                }};
    }

    editor::Choice choice(int n) {
        editor::Layers layers = editor::headOf(look);
        editor::Window window;
        editor::Choice choice;
        choice.name = (from == EYES ? "eyes " : from == NOSE ? "nose " : "mouth ") + std::to_string(n);
        if (from == EYES) {
            layers = layers + editor::eyes(n, look.look.iris);
            window = editor::windows::eyes;
            choice.selected = n == look.look.eyes;
            choice.onTap = [n] { scenes::overlay("eyescol", {{"eyes", n}}); };
        } else {
            bool nose = from == NOSE;
            layers.push_back({(nose ? "look/nose/" : "look/lips/") + std::to_string(n) + ".png"});
            window = nose ? editor::windows::nose : editor::windows::mouth;
            choice.selected = n == (nose ? look.look.nose : look.look.mouth);
            choice.onTap = [this, n, part = nose ? store::Part::NOSE : store::Part::MOUTH] {
                store::choose(db(), who(), part, n);
                editor::reload(*this, list, {{"from", from}});
            };
        }
        choice.draw = [layers, window](Group& parent, double x, double y, double cell) {
            editor::crop(parent, x, y, cell - 8, layers, window);
        };
        return choice;
    }
};

const scenes::Entry<Face> face("look_face");

} // namespace
} // namespace game::look
