#include "shell/review/prompt.h"

#include "core/db/connection.h"
#include "core/functions.h"
#include "core/game.h"
#include "core/preferences.h"
#include "core/settings.h"
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "ui/kit.h"
#include "ui/motion.h"

#include <algorithm>
#include <map>

namespace game::review::prompt {

namespace ease = engine::ease;
namespace font = ui::theme::font;
namespace kit = ui::kit;
namespace motion = ui::motion;
namespace theme = ui::theme;

namespace {

constexpr const char* FILE = "review_prompt.txt";
constexpr const char* STORE = "store_page"; // the setting with its address
constexpr int AFTER_WEEKS = 12, AFTER_WEEKS_AT_YEAR_END = 6;
constexpr int DEAD = 2;

struct State {
    bool shown = false; // or about to be
    double weeks = 0;
};

State read(const std::string& file) {
    preferences::Values values = preferences::read(file);
    State state{.shown = values["shown"] == "1"};
    functions::number(values["weeks"], state.weeks);
    return state;
}

// Read once and kept, also when it can't be written.
State& state() {
    static std::map<std::string, State> known; // by the place of its file, of which a run has one
    std::string place = engine::files::path(FILE);
    auto found = known.find(place);
    return found != known.end() ? found->second : known[place] = read(FILE);
}

void keep() {
    preferences::write(FILE,
                       {{"shown", state().shown ? "1" : "0"}, {"weeks", std::to_string(int64_t(state().weeks))}});
}

bool dead() {
    bool result = false;
    engine::app::guarded("the review's question", [&] {
        if (globals.db)
            result = globals.db->row<int>("SELECT jail FROM data WHERE who = ?", std::max(1, globals.Who)) == DEAD;
    });
    return result;
}

// ---- the card

void close(Ref<Group> group) {
    if (!motion::enabled()) return group->remove();
    engine::move(group, {.alpha = 0}, {.time = 180, .done = [group] { group->remove(); }});
}

void rate() {
    if (!engine::device::askForReview()) engine::device::openLink(settings::get(STORE));
}

void stars(Group& card, double y) {
    constexpr double SIZE = 30, PITCH = 38;
    for (int i = -2; i <= 2; i++)
        if (Ref<Image> star = engine::addImage(card, "images/star.png", SIZE, SIZE)) {
            star->tint = theme::color::gold;
            star->x = i * PITCH;
            star->y = y;
        }
}

void show(Group& view) {
    theme::ScreenRect screen = theme::screen();
    Ref<Group> group = view.add<Group>();
    Ref<Rect> dark = kit::rect(*group, screen.left, screen.fullTop, screen.width, screen.fullHeight,
                               engine::BLACK.withAlpha(0.6));
    dark->onTouch([](const engine::Touch&) { return true; });
    dark->onTap([](const engine::Tap&) { return true; });

    constexpr double HEIGHT = 300, PADDING = 22;
    double width = std::min(320.0, screen.width - 40), left = -width / 2, top = -HEIGHT / 2;
    Ref<Group> card = group->add<Group>();
    card->x = screen.centerX;
    card->y = screen.centerY;
    kit::surface(*card, left, top, width, HEIGHT, {.shadow = true, .paint = theme::color::surfaceRaised});
    stars(*card, top + 42);
    Ref<Label> title = kit::label(*card, "Enjoying GLOWMONT?", 0, top + 84,
                                  {.font = font::black, .size = 21, .anchorX = 0.5, .anchorY = 0.5});
    kit::shrink(*title, width - 2 * PADDING, 12);
    Ref<Label> text =
        kit::label(*card,
                   "If you have a minute, a review on Google Play helps other players find the game - "
                   "and helps us keep making it better.",
                   0, top + 104,
                   {.size = 14,
                    .color = Color{0.8, 0.8, 0.84},
                    .width = width - 2 * PADDING,
                    .align = Align::CENTER,
                    .anchorX = 0.5});
    engine::fitText(text, {.height = 84, .smallest = 9});

    constexpr double BUTTON = 48;
    Ref<Rect> gold =
        kit::rect(*card, left + PADDING, top + 196, width - 2 * PADDING, BUTTON, theme::color::gold, BUTTON / 2);
    Ref<Label> caption = kit::label(
        *card, "Rate on Google Play", 0, top + 196 + BUTTON / 2,
        {.font = font::semi, .size = 17, .color = Color{0.12, 0.09, 0.02}, .anchorX = 0.5, .anchorY = 0.5});
    kit::shrink(*caption, width - 2 * PADDING - 24, 10);
    kit::onTap(gold, [group] {
        close(group);
        rate();
    });
    kit::button(*card, {.label = "Not now",
                        .left = left + PADDING,
                        .top = top + 250,
                        .width = width - 2 * PADDING,
                        .height = 40,
                        .size = 15,
                        .style = kit::ButtonStyle::PLAIN,
                        .onTap = [group] { close(group); }});

    if (!motion::enabled()) return;
    group->alpha = 0;
    card->xScale = card->yScale = 0.9;
    engine::move(group, {.alpha = 1}, {.time = 200});
    engine::move(card, {.xScale = 1, .yScale = 1}, {.time = 260, .easing = ease::outBack});
}

} // namespace

void noteWeek() {
    if (state().shown) return;
    state().weeks++;
    keep();
}

bool maybeAsk(Group& view, const std::string& kind) {
    if (state().shown || state().weeks < (kind == "year" ? AFTER_WEEKS_AT_YEAR_END : AFTER_WEEKS) || dead())
        return false;
    state().shown = true;
    keep();
    engine::after(700, [view = Ref<Group>(view)] {
        if (view && view->onDisplay()) show(*view);
    });
    return true;
}

} // namespace game::review::prompt
