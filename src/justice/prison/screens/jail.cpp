// HANDS UP!: the arrest, the sentence, and a picture for the files.
#include "engine/shapes.h"
#include "engine/sound.h"
#include "engine/time.h"
#include "justice/prison/look.h"
#include "justice/prison/strings.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/sounds.h"

#include <algorithm>

namespace game::prison {

namespace {

using namespace ui;
namespace color = theme::color;

constexpr int SIREN = 2; // sound channel

// Builds the arrest page from its params, top down, in the space the OK button leaves. The siren
// waits for didShow, and the OK button silences it before going home; a new way out needs the same
// step.
class Jail : public Scene {
    void create(const Params& params) override {
        page::backdrop(view());
        theme::ScreenRect screen = theme::screen();
        light(screen.left + 0.1 * screen.width, {0.9, 0.15, 0.2}, 0.3, 2400);
        light(screen.right - 0.1 * screen.width, {0.2, 0.4, 1}, 0.2, 2000);

        // Lower limit for the content, 12 above the OK button. Less than 480 between it and the
        // top of the screen shrinks the handcuffs and the gaps, but not the text.
        double bottom = screen.bottom - page::MARGIN - look::BUTTON - 12;
        bool small = bottom - screen.top < 480;
        look::Column column(view(), screen.top + (small ? 4 : 20));
        column.picture("images/handcuffs.png", small ? 60 : 120, 0.5);
        column.line(strings::HANDS_UP, {.size = 34, .font = theme::font::black, .gap = 2});
        column.line(strings::POLICE, {.size = 17, .gap = small ? 6.0 : 16.0});
        column.line(strings::GETTING, {.size = 14, .color = color::textDim, .gap = 0});
        // A ready text wins over the number; only without one are the weeks worded here.
        std::string sentence = params["sentenceText"].text();
        if (sentence.empty()) sentence = i18n::english("# {week|weeks}", params["weeks"].whole());
        column.line(sentence, {.size = 30, .font = theme::font::black, .gap = 0});
        column.line(strings::IN_PRISON, {.size = 17, .gap = 16});
        // The photo gets what the lines above left over: 200 of room gives 200, 500 gives 330, and
        // 90 or less leaves it out.
        if (bottom - column.y > 90)
            look::mugshot(view(), db(), who(), column.y, std::min(bottom - column.y, 330.0));
        look::button(view(), "OK", look::TEAL, [this] {
            engine::sound::stop(SIREN);
            leaveTo("home");
        })->name = "back";
        functions::mask(view());
    }
    void didShow(const Params&) override {
        engine::sound::play(sounds::get("audio/caught.mp3"), {.channel = SIREN});
    }

    void light(double x, Color tint, double strongest, double time) {
        constexpr double SIZE = 460, FAINT = 0.1;
        Ref<Image> glow = engine::addImage(view(), "images/glow.png", SIZE, SIZE);
        if (!glow) return;
        glow->x = x;
        glow->y = theme::screen().top + 70;
        glow->tint = tint;
        glow->alpha = strongest;
        glow->takesTouches = false;
        // Without motion the glow stays at its strongest. Otherwise it starts faint and swells and
        // fades, half of the time each way: 2400 is 1200 up and 1200 down.
        if (!motion::enabled()) return;
        glow->alpha = FAINT;
        engine::move(glow, {.alpha = strongest},
                     {.time = time / 2, .easing = engine::ease::inOutSine, .times = 0, .thereAndBack = true});
    }
};

const scenes::Entry<Jail> entry("jail");

} // namespace
} // namespace game::prison
