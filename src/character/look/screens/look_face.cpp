// LOOK_FACE: eyes, nose and lips.
#include "career/record.h"
#include "character/look/catalog.h"
#include "character/look/editor.h"
#include "character/look/store.h"
#include "character/look/strings.h"
#include "core/db/connection.h"

namespace game::look {

namespace {

using namespace ui;

// Shows one of three tabs, for eyes, nose or mouth, as a grid of close-ups of the character's own
// face with one feature exchanged. The tab number arrives in the "from" parameter and has to be
// passed along with each reload, or the scene would forget which tab was open. Nose and mouth are
// saved at once on a tap, while an eye shape first goes to the eyescol overlay, which saves shape
// and colour together.
class Face : public Scene {
    // These numbers travel between scenes: the look menu and eyescol both pass 1 to reach the
    // eyes, so renumbering must take them along.
    enum { EYES = 1, NOSE, MOUTH };
    static constexpr int COLUMNS = 3;
    avatar::AvatarLook look;
    int sex = 1;
    int from = EYES;
    Ref<ScrollView> list;

    void create(const Params& params) override {
        sex = career::record(db(), who()).sex;
        look = avatar::load(db(), who()).value_or(avatar::AvatarLook{});
        from = params["from"].whole(EYES);
        editor::EditorFrame frame =
            editor::open(view(), {.title = strings::FACE,
                                  .onBack = [this] { leaveTo("look"); },
                                  .tabs = {tab("images/eye.png", EYES), tab("images/nose_ico.png", NOSE),
                                           tab("images/mouth.png", MOUTH)}});
        list = editor::list(view(), frame, params, [&](Group& content, double width) {
            std::vector<editor::Choice> choices;
            // A number other than EYES or NOSE ends up with the mouths, the only list here that
            // depends on the sex.
            for (int n : from == EYES   ? catalog::upTo(catalog::EYES)
                         : from == NOSE ? catalog::upTo(catalog::NOSES)
                                        : catalog::mouths(sex))
                choices.push_back(choice(n));
            double y = 0;
            if (from == EYES)
                y = editor::swatches(content, y, width, catalog::EYE_COLOURS, look.look.iris, "iris",
                                     [this](const Color& iris) {
                                         // The store takes shape and colour as a pair, so the
                                         // current shape is passed again when just the colour
                                         // changes.
                                         store::setEyes(db(), who(), look.look.eyes, iris);
                                         editor::reload(*this, list, {{"from", from}});
                                     });
            return editor::grid(content, y, width, choices, COLUMNS);
        });
        functions::mask(view());
    }

    editor::Tab tab(const char* icon, int number) {
        return {icon, from == number, [this, number] {
                    // Switching tabs opens this same scene anew through "refresh", with the wanted
                    // number nested in "params2".
                    leaveTo("refresh", {{"scene", name()}, {"params2", Params{{"from", number}}}});
                }};
    }

    editor::Choice choice(int n) {
        // A copy, so that setting one feature to n gives a preview and leaves the loaded look,
        // against which the tick is decided, as it was.
        editor::Features features = look.look;
        (from == EYES ? features.eyes : from == NOSE ? features.nose : features.mouth) = n;
        editor::Layers layers = editor::head(features, sex);
        editor::Window window;
        editor::Choice choice;
        choice.name = (from == EYES ? "eyes " : from == NOSE ? "nose " : "mouth ") + std::to_string(n);
        if (from == EYES) {
            layers =
                layers + editor::brows(features, sex) + editor::eyes(features, sex) + editor::nose(features, sex);
            window = editor::windows::eyes;
            choice.selected = n == look.look.eyes;
            choice.onTap = [n] { scenes::overlay("eyescol", {{"eyes", n}}); };
        } else {
            bool nose = from == NOSE;
            if (nose) layers = layers + editor::brows(features, sex) + editor::eyes(features, sex);
            layers = layers + editor::nose(features, sex) + editor::lips(features, sex);
            window = nose ? editor::windows::nose : editor::windows::mouth;
            choice.selected = n == (nose ? look.look.nose : look.look.mouth);
            // The part is settled now and held by value, since the local it depends on is gone
            // when the tap comes.
            choice.onTap = [this, n, part = nose ? store::Part::NOSE : store::Part::MOUTH] {
                store::choose(db(), who(), part, n);
                editor::reload(*this, list, {{"from", from}});
            };
        }
        // Layers and window are copied into the callback because it can run after this method has
        // returned.
        choice.draw = [layers, window](Group& parent, double x, double y, double cell) {
            editor::crop(parent, x, y, cell - 8, layers, window);
        };
        return choice;
    }
};

const scenes::Entry<Face> face("look_face");

} // namespace
} // namespace game::look
