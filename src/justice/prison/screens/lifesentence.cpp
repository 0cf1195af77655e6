// BREAKING NEWS: what a life sentence looks like from outside. The career goes on behind bars.
#include "career/record.h"
#include "justice/prison/look.h"
#include "justice/prison/strings.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::prison {

namespace {

using namespace ui;
namespace color = theme::color;

// Reads no params: the photo and the name are looked up by who(). The photo takes what the fixed
// parts of the page leave.
class LifeSentence : public Scene {
    void create(const Params&) override {
        page::backdrop(view());
        theme::ScreenRect screen = theme::screen();
        // Under 600 high the handcuffs go and the top gap shrinks, which leaves more for the
        // photo.
        bool small = screen.height < 600;
        look::Column column(view(), screen.top + (small ? 10 : 28));
        if (!small) column.picture("images/handcuffs.png", 90, 0.3);
        column.line("•  B R E A K I N G   N E W S  •",
                    {.size = 13, .color = color::bad, .font = "fonts/ybold.ttf", .gap = 8});
        column.line(strings::LIFE,
                    {.size = 34, .color = {0.85, 0.15, 0.18}, .font = theme::font::black, .gap = 12});
        // Kept free for both texts. With bottom at 700 and the column at 200, 362 would be left,
        // so the photo stops at 300; with bottom at 560 it gets 222.
        constexpr double TEXT = 138; // below the picture
        double bottom = screen.bottom - look::BUTTON - page::MARGIN,
               shot = std::min(bottom - TEXT - column.y, 300.0);
        look::mugshot(view(), db(), who(), column.y, shot);
        // The photo is drawn past the column, so its height is added here, or the text would start
        // on top of it.
        column.room(shot + 14);
        column.line(strings::LIFE_BODY(career::record(db(), who()).fullName), {.size = 16, .wrap = true, .gap = 8});
        column.line(strings::LIFE_LAST, {.size = 14, .color = color::textDim, .wrap = true});
        look::button(view(), "OK", look::TEAL, [this] { leaveTo("home"); })->name = "back";
        functions::mask(view());
    }
};

const scenes::Entry<LifeSentence> entry("lifesentence");

} // namespace
} // namespace game::prison
