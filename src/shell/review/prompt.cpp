#include "shell/review/prompt.h"

#include "career/record.h"
#include "core/db/connection.h"
#include "core/game.h"
#include "core/numbers.h"
#include "core/preferences.h"
#include "core/settings.h"
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/time.h"
#include "engine/widgets.h"
#include "ui/kit.h"

#include <algorithm>
#include <map>

namespace game::review::prompt {

namespace kit = ui::kit;

namespace {

constexpr const char* FILE = "review_prompt.txt";
constexpr const char* STORE = "store_page"; // the setting with its address
constexpr int AFTER_WEEKS = 12, AFTER_WEEKS_AT_YEAR_END = 6;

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
        if (globals.db) result = !career::record(*globals.db, std::max(1, globals.Who)).alive();
    });
    return result;
}

// ---- the card

void rate() {
    if (!engine::device::askForReview()) engine::device::openLink(settings::get(STORE));
}

double stars(Group& card, double y) {
    constexpr double SIZE = 30, PITCH = 38;
    for (int i = -2; i <= 2; i++)
        if (Ref<Image> star = engine::addImage(card, "images/star.png", SIZE, SIZE)) {
            star->tint = ui::theme::color::gold;
            star->x = i * PITCH;
            star->y = y + SIZE / 2;
        }
    return y + SIZE + 16;
}

void show(Group& view) {
    kit::dialog(view, {.title = "Enjoying GLOWMONT?",
                       .text = "If you have a minute, a review on Google Play helps other players find the game - "
                               "and helps us keep making it better.",
                       .picture = stars,
                       .answers = {{"Rate on Google Play", kit::ButtonStyle::PRIMARY, rate}, {"Not now"}}});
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
