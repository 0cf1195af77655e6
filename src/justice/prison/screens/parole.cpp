// PAROLE HEARING: one plea before Ms. Ortega, one answer.
#include "justice/prison/parole.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "core/random.h"
#include "justice/prison/look.h"
#include "justice/prison/store.h"
#include "justice/prison/strings.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::prison {

namespace {

using namespace ui;
namespace color = theme::color;

// Two steps on one page: create shows the time served and the plea button, then hear swaps that
// button for the answer.
class Parole : public Scene {
    Ref<Group> plead;
    // Where the opening text ends; hear places the answer by it.
    double below = 0;

    void create(const Params&) override {
        page::backdrop(view());
        theme::ScreenRect screen = theme::screen();
        // A sixth of the height above 480 goes into each of two gaps: 720 gives 40, while 480 or
        // less gives 0 and smaller type for her line.
        double air = std::max(0.0, screen.height - 480) / 6; // on tall screens
        look::Column column(view(), look::boardRoom(view()));
        column.line(strings::PAROLE_HEARING, {.size = 26, .font = theme::font::black, .gap = 12 + air});
        column.line("MS. ORTEGA", {.size = 15, .color = page::accent::pink, .font = theme::font::black});
        column.line(strings::PAROLE_LINE,
                    {.size = air > 0 ? 17.0 : 15.0, .color = {0.78, 0.77, 0.82}, .wrap = true, .gap = 16 + air});
        if (std::optional<store::PrisonSentence> sentence = store::sentence(db(), who())) {
            // In weeks, with out as what is left and four to the month. A total of 96 with 40 to
            // go is 56 served, shown as 14 and 24. More left than the total counts as nothing
            // served.
            int served = std::max(0, sentence->total - career::record(db(), who()).out);
            column.line(strings::SERVED(served / 4, sentence->total / 4), {.size = 13, .color = color::textDim});
            constexpr double BAR = 180;
            kit::progressBar(view(), screen.centerX - BAR / 2, column.y, BAR, 6,
                             double(served) / std::max(1, sentence->total), look::TEAL);
            column.room(6);
        }
        below = column.y;
        plead = look::button(view(), strings::PLEAD, look::TEAL, [this] { hear(); });
        functions::mask(view());
    }

    // The button goes first, so that one page gives one plea. The roll is drawn here and handed to
    // parole::plead; if that gives no answer at all, the page goes home without a card.
    void hear() {
        if (!plead) return;
        plead->remove();
        std::optional<bool> granted = parole::plead(db(), who(), int(chance().integer(1, 100)));
        if (!granted) return leaveTo("home");

        theme::ScreenRect screen = theme::screen();
        constexpr double HEIGHT = 96;
        // Centres the card between the text and the space for CONTINUE, but never past bottom:
        // with below at 300 and bottom at 600 it starts at 402, with below at 560 it starts at 504
        // instead of 532.
        double bottom = screen.bottom - 2 * page::MARGIN - look::BUTTON,
               top = std::min(bottom - HEIGHT, below + (bottom - below - HEIGHT) / 2);
        Ref<Group> card = view().add<Group>();
        kit::surface(card, screen.left + page::MARGIN, top, screen.width - 2 * page::MARGIN, HEIGHT,
                     {.shadow = true, .paint = color::surfaceRaised});
        look::Column column(card, top + 14);
        column.line(
            *granted ? strings::GRANTED : strings::DENIED,
            {.size = 28, .color = *granted ? color::good : color::bad, .font = theme::font::black, .gap = 4});
        column.line(*granted ? strings::GRANTED_LINE : strings::DENIED_LINE,
                    {.size = 14, .color = color::textDim, .wrap = true});
        motion::slideIn(card, 0, 24);
        motion::fadeIn(card);
        look::button(view(), strings::CONTINUE, look::PURPLE, [this] { leaveTo("home"); })->name = "back";
        functions::mask(view());
    }
};

const scenes::Entry<Parole> entry("parole");

} // namespace
} // namespace game::prison
