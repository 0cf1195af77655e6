// LOOK_BODY: skin and chest.
#include "career/record.h"
#include "character/look/catalog.h"
#include "character/look/editor.h"
#include "character/look/store.h"
#include "character/look/strings.h"
#include "core/db/connection.h"
#include "engine/shapes.h"

namespace game::look {

namespace {

using namespace ui;

// Offers two grids, one of skin tones and one of chest shapes, each drawn from the character's
// stored look. A tap writes the choice to the database and then reloads the scene, so create reads
// the look afresh and the tick moves to the new cell. That order matters: nothing in memory is
// changed by a tap. The list is kept as a member because the reload needs it.
class Body : public Scene {
    int sex = 1;
    avatar::AvatarLook look;
    Ref<ScrollView> list;

    void create(const Params& params) override {
        sex = career::record(db(), who()).sex;
        // A character without a stored look gets the default one, so the grids can still be drawn.
        look = avatar::load(db(), who()).value_or(avatar::AvatarLook{});
        editor::EditorFrame frame =
            editor::open(view(), {.title = strings::BODY, .onBack = [this] { leaveTo("look"); }});
        list = editor::list(view(), frame, params, [&](Group& content, double width) {
            double y = page::sectionHeader(content, 0, look_body::strings::SKIN_COLOR);
            y = editor::grid(content, y, width, tones());
            y = page::sectionHeader(content, y + 6, look_body::strings::CHEST);
            // CHESTS is the column count here and the limit in chests(), which keeps the shapes on
            // one row.
            return editor::grid(content, y, width, chests(), catalog::CHESTS);
        });
        functions::mask(view());
    }

    std::vector<editor::Choice> tones() {
        std::vector<editor::Choice> choices;
        for (const avatar::SkinTone& tone : avatar::SKIN_TONES)
            choices.push_back({.name = "skin " + std::to_string(choices.size() + 1),
                               .selected = tone.stored.b == look.look.skin.b,
                               .draw =
                                   [&tone](Group& parent, double x, double y, double cell) {
                                       // The cell shows the painted colour while a tap saves the
                                       // stored one. Holding the tone by reference is fine because
                                       // it is an element of a namespace table, not a local.
                                       constexpr double AROUND = 14, RADIUS = 8;
                                       double size = cell - AROUND;
                                       kit::rect(parent, x - size / 2, y - size / 2, size, size, tone.painted,
                                                 RADIUS)
                                           ->takesTouches = false;
                                   },
                               .onTap =
                                   [this, &tone] {
                                       store::setSkin(db(), who(), tone.stored);
                                       editor::reload(*this, list);
                                   }});
        return choices;
    }

    std::vector<editor::Choice> chests() {
        std::vector<editor::Choice> choices;
        for (int shape : catalog::upTo(catalog::CHESTS)) {
            // Later layers lie over earlier ones: the tinted body, then the chest. Sex 1 with
            // shape 3 gives "look/chest/13.png".
            editor::Layers layers =
                editor::bodyOf(sex, avatar::skinTint(look.look.skin)) +
                editor::Layers{{"look/chest/" + std::to_string(sex) + std::to_string(shape) + ".png"}};
            if (sex == 2) layers.push_back({"look/cloth/88.png"});
            choices.push_back({.name = "chest " + std::to_string(shape),
                               .selected = shape == look.look.chest,
                               .draw =
                                   [layers](Group& parent, double x, double y, double cell) {
                                       // Taking 8 off the size leaves a margin of 4 on each side,
                                       // as the crop is placed by its centre.
                                       editor::crop(parent, x, y, cell - 8, layers, editor::windows::chest);
                                   },
                               .onTap =
                                   [this, shape] {
                                       store::choose(db(), who(), store::Part::CHEST, shape);
                                       editor::reload(*this, list);
                                   }});
        }
        return choices;
    }
};

const scenes::Entry<Body> body("look_body");

} // namespace
} // namespace game::look
