// NEW ALBUM: an album or a mixtape, and its title.
#include "career/era.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/widgets.h"
#include "music/releases/store.h"
#include "music/releases/strings.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::releases {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

struct Choice {
    const char *name, *description;
    Color tint;
};
constexpr Choice CHOICES[] = {
    {"ALBUM",
     "Sold in stores and on streaming. It counts for the album chart, certifications, awards "
     "and your record deal.",
     page::accent::teal},
    {"MIXTAPE",
     "Free for the fans: no sales, but more buzz - half again the popularity at its release "
     "and stronger songs. No album chart, certifications or awards, and it doesn't count for "
     "a record deal.",
     page::accent::pink}};

class NewAlbum : public Scene {
    bool mixtape = false;
    Ref<Group> choice;
    Ref<engine::TextField> title;
    double left = 0, width = 0;

    void create(const Params&) override {
        theme::ScreenRect screen = theme::screen();
        left = screen.left + page::MARGIN;
        width = screen.width - 2 * page::MARGIN;
        page::backdrop(view());
        double y = page::header(view(), "NEW ALBUM", {.onBack = [this] {
                                    title->blur();
                                    goBack("unr_albums");
                                }});
        constexpr double FIELD = 52, ROOM = 186; // of the two chips and the longer description
        choice = view().add<Group>();
        choice->x = left;
        choice->y = y;
        choose(false);

        y += ROOM;
        kit::surface(view(), left, y, width, FIELD, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        title = view().add<engine::TextField>(width - 32, 36,
                                              engine::FieldOptions{.placeholder = strings::newalbum::PLACEHOLDER,
                                                                   .font = font::semi,
                                                                   .size = 17,
                                                                   .align = Align::CENTER,
                                                                   .noEmoji = true});
        title->x = left + width / 2;
        title->y = y + FIELD / 2;
        title->onSubmitted = [this] { title->blur(); };

        kit::button(view(), {.label = "BEGIN IT",
                             .left = left,
                             .top = y + FIELD + 12,
                             .width = width,
                             .height = 48,
                             .style = kit::ButtonStyle::FILLED,
                             .onTap = [this] { save(); }});
        page::ornament(view(), y + FIELD + 60, "images/cassette.png", color::gold);
        functions::mask(view());
    }

    std::string description() {
        if (mixtape || !era::store::isAnalog(db(), who())) return CHOICES[mixtape].description;
        return "Sold in stores. It counts for the album chart, certifications, awards and your record deal.";
    }

    void choose(bool other) {
        constexpr double CHIP = 64;
        mixtape = other;
        choice->clear();
        double half = (width - page::GAP) / 2;
        for (bool which : {false, true}) {
            const Choice& each = CHOICES[which];
            double x = which ? half + page::GAP : 0;
            bool chosen = which == mixtape;
            kit::GlassOptions ground{.radius = 18, .soft = true};
            if (chosen) {
                ground.tint = each.tint;
                ground.tintAlpha = 0.72;
            }
            kit::Glass chip = kit::glass(choice, x, 0, half, CHIP, ground);
            Color text = chosen ? color::text : color::textDim;
            icons::draw(chip.group, which ? "record" : "album", half / 2, 22, 22, text);
            kit::label(chip.group, each.name, half / 2, 47,
                       {.font = font::black, .size = 14, .color = text, .anchorX = 0.5, .anchorY = 0.5});
            kit::onTap(chip.ground, [this, which] { choose(which); });
        }
        Ref<engine::Label> text = kit::label(
            choice, description(), width / 2, CHIP + 14,
            {.size = 13, .color = color::textDim, .width = width - 16, .align = Align::CENTER, .anchorX = 0.5});
        engine::fitText(text, {.height = 98, .smallest = 9});
    }

    void save() {
        title->blur();
        if (title->text().empty()) return;
        store::create(db(), who(), title->text(), mixtape);
        leaveTo("unr_albums");
    }
};

const scenes::Entry<NewAlbum> entry("newalbum");

} // namespace
} // namespace game::releases
