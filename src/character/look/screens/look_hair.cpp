// LOOK_HAIR: hairstyle, eyebrows and beard, with their colours.
#include "career/record.h"
#include "character/look/catalog.h"
#include "character/look/editor.h"
#include "character/look/store.h"
#include "character/look/strings.h"
#include "core/db/connection.h"

namespace game::look {

namespace {

using namespace ui;
using store::Part;

// Edits hairstyle, eyebrows or beard, whichever tab "from" names, with colour swatches above the
// grid of styles and three colour sliders below it. The helpers part(), tint() and choice() each
// branch on the same tab number, so a new tab has to be added to all of them. Every change is
// stored first and then goes through changed(), which reloads the scene on the same tab. Rows are
// built only when they come near the window, so callbacks hold copies or the scene itself, not
// locals of create.
class Hair : public Scene {
    enum { HAIR = 1, BROWS, BEARD };
    avatar::AvatarLook look;
    int sex = 1;
    int from = HAIR;
    Ref<ScrollView> list;

    void create(const Params& params) override {
        sex = career::record(db(), who()).sex;
        look = avatar::load(db(), who()).value_or(avatar::AvatarLook{});
        from = params["from"].whole(HAIR);
        editor::EditorFrame frame =
            editor::open(view(), {.title = strings::HAIR,
                                  .onBack = [this] { leaveTo("look"); },
                                  .tabs = {tab("images/hair.png", HAIR), tab("images/eyebrows.png", BROWS),
                                           tab("images/beard.png", BEARD)}});
        // The height of the part below is declared beforehand, so SLIDERS has to agree with what
        // sliders() really lays out.
        editor::Grid grid{.columns = from == HAIR ? 4 : 3, .belowHeight = SLIDERS};
        for (int n : from == HAIR    ? catalog::hairstyles()
                     : from == BROWS ? catalog::upTo(catalog::BROWS)
                                     : catalog::upTo(catalog::BEARDS))
            grid.choices.push_back(choice(n));
        grid.above = [this](Group& content, double width) {
            return editor::swatches(content, 0, width, catalog::HAIR_COLOURS, tint(), "dye",
                                    [this](const Color& colour) {
                                        store::tint(db(), who(), part(), colour);
                                        changed();
                                    });
        };
        grid.below = [this](Group& content, double width) { sliders(content, width); };
        list = editor::list(view(), frame, params, grid);
        functions::mask(view());
    }

    editor::Tab tab(const char* icon, int number) {
        return {icon, from == number, [this, number] {
                    leaveTo("refresh", {{"scene", name()}, {"params2", Params{{"from", number}}}});
                }};
    }
    // Must pick the same feature as tint(); otherwise the sliders would show one colour and change
    // another.
    Part part() const { return from == HAIR ? Part::HAIR : from == BROWS ? Part::BROWS : Part::BEARD; }
    Color tint() const {
        return from == HAIR ? look.look.hairTint : from == BROWS ? look.look.browsTint : look.look.beardTint;
    }
    void changed() { editor::reload(*this, list, {{"from", from}}); }

    editor::Choice choice(int n) {
        editor::Features f = look.look;
        int& shown = from == HAIR ? f.hair : from == BROWS ? f.brows : f.beard;
        // Read before the next line overwrites it through the reference. With style 5 worn and n =
        // 12, current stays 5, the preview gets 12 and the cell is not ticked.
        int current = shown;
        shown = n;
        editor::Layers face = editor::face(f, sex);
        editor::Window window = editor::windows::head;
        if (from == HAIR) {
            // The order is the stacking: back hair under the face, then the brows, and the front
            // hair over them all.
            face = editor::hairBehind(f) + face + editor::brows(f, sex) + editor::hairInFront(f);
        } else {
            bool brows = from == BROWS;
            face = face + (brows ? editor::brows(f, sex) : editor::beard(f, sex));
            window = brows ? editor::windows::brows : editor::windows::beard;
        }
        return {.name = (from == HAIR    ? "hair "
                         : from == BROWS ? "brows "
                                         : "beard ") +
                        std::to_string(n),
                .selected = n == current,
                .draw = [face, window](Group& parent, double x, double y,
                                       double cell) { editor::crop(parent, x, y, cell - 8, face, window); },
                .onTap =
                    [this, n] {
                        store::choose(db(), who(), part(), n);
                        changed();
                    }};
    }

    // One slider takes 52, so the block is 8 + 3 * 52 = 164 high; the 8 is the space that
    // sliders() leaves at the top.
    static constexpr double SLIDER = 52, SLIDERS = 8 + 3 * SLIDER;

    void sliders(Group& content, double width) {
        // The tint in this table colours the slider itself, while value is that channel of the
        // character's current colour.
        struct {
            const char* label;
            Color tint;
            double value;
        } channels[] = {{"RED", {0.85, 0, 0.15}, tint().r},
                        {"GREEN", {0.57, 0.86, 0.35}, tint().g},
                        {"BLUE", {0, 0.43, 0.94}, tint().b}};
        double y = 8;
        for (int i = 0; i < 3; i++) {
            editor::slider(content, 0, y, width,
                           {.label = channels[i].label,
                            .tint = channels[i].tint,
                            .value = 100 * channels[i].value,
                            .onEnd = [this, i](double value) {
                                // The index is turned straight into a store::Channel, so the rows
                                // above must keep the order of that enum.
                                store::tint(db(), who(), part(), store::Channel(i), value * 0.01);
                                changed();
                            }});
            y += SLIDER;
        }
    }
};

const scenes::Entry<Hair> hair("look_hair");

} // namespace
} // namespace game::look
