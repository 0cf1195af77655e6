// LOOK: the way to all that changes the character's appearance.
#include "character/look/editor.h"
#include "character/look/strings.h"
#include "engine/shapes.h"
#include "engine/text.h"

namespace game::look {

namespace {

using namespace ui;

// Builds a menu of two groups of rows, each row leading to the scene named in its entry, and
// stands the character below them. The rows are laid out first, since the height at which they end
// decides where the figure goes. An entry's params travel with the tap and tell a scene with tabs
// which one to open.
struct Entry {
    std::string text;
    const char *icon, *scene;
    Color tint;
    Params params;
};

class Look : public Scene {
    static constexpr double ROW = 64;

    void create(const Params&) override {
        std::vector<Entry> body = {
            {strings::BODY, "images/look-body.png", "look_body", page::accent::pink},
            {strings::FACE, "images/look-face.png", "look_face", page::accent::gold, {{"from", 1}}},
            {strings::HAIR, "images/look-beards.png", "look_hair", page::accent::purple, {{"from", 1}}},
            {"Tattoos", "images/look-tattoos.png", "look_tat", page::accent::teal}};
        std::vector<Entry> outfit = {
            {strings::CLOTHES, "images/look-clothes.png", "look_cloth", page::accent::blue},
            {strings::JEWELRY, "images/look-jewelry.png", "look_jew", page::accent::gold}};
        page::backdrop(view());
        // Added before the list but filled after it, because the figure needs the end of the rows.
        Ref<Group> ground = view().add<Group>();
        double top = page::header(view(), strings::CHANGE_YOUR_LOOK, {.onBack = [this] { leaveTo("home"); }}),
               end = 0;
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = rows(content, 0, width, body);
            y = page::sectionHeader(content, y + page::GAP, strings::CHANGE_YOUR_OUTFIT);
            // Sets the outer variable from inside the callback, so standBelow relies on scroll
            // having run it before returning.
            return end = rows(content, y, width, outfit);
        });
        editor::standBelow(ground, top + end);
        functions::mask(view());
    }

    double rows(Group& content, double y, double width, const std::vector<Entry>& entries) {
        for (const Entry& entry : entries) {
            page::Row row =
                page::row(content, y, width, ROW, {.accent = entry.tint, .icon = entry.icon, .chevron = true});
            kit::label(content, entry.text, row.contentLeft, y + ROW / 2,
                       {.style = theme::type::headline, .anchorY = 0.5});
            // The entry is captured by copy because the vectors in create are gone when a row is
            // tapped; its icon and scene pointers stay good, as they point to literals.
            kit::onTap(row.surface, [this, entry] { leaveTo(entry.scene, entry.params); });
            y += ROW + page::GAP;
        }
        // This is one gap past the last row, so the next section header, moved down by another,
        // starts two gaps below it.
        return y;
    }
};

const scenes::Entry<Look> look("look");

} // namespace
} // namespace game::look
