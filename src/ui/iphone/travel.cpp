// How the phone comes and goes: it rises into view, shows its lock screen, opens an app by zooming into it, and
// comes back out of it.
#include "ui/icons.h"
#include "ui/iphone/draw.h"
#include "ui/iphone/phone.h"
#include "ui/motion.h"
#include "ui/phone_prefs.h"

#include <algorithm>
#include <cmath>

namespace game::ui::iphone {

namespace ease = engine::ease;
using namespace draw;
using engine::BLACK, engine::WHITE;

namespace {
// How far the padlock's bow stands aside and how far it is turned while open. `raise` moves it to
// these values, `lock` starts from them.
constexpr double SHACKLE_OPEN = 5, SHACKLE_TURN = 28;
// A card's height and the way from one card to the next, which leaves a gap of 6. The first card's
// middle lies 23 below `top`, the second's 75.
constexpr double CARD = 46, CARD_STEP = 52;
constexpr int CARDS = 3;
} // namespace

// ---- the lock screen

PhoneDevice::LockLayer PhoneDevice::lockLayer(const std::string& date) {
    // The layer hangs on the screen and not on `home`, so the two can fade against each other.
    LockLayer layer{.group = screen->add<Group>()};
    Group& group = layer.group;
    constexpr Color NIGHT{0, 0.02, 0.05};
    // Over a photo or a live wallpaper this is only a dark veil that lets the picture through.
    // Without one the lock screen brings its own gradient.
    box(group, W / 2, H / 2, W, H, 0,
        pictured_ ? Gradient{NIGHT.withAlpha(0.45), NIGHT.withAlpha(0.15)}
                  : Gradient{{0.1, 0.06, 0.24}, {0.46, 0.14, 0.28}});

    // Date, padlock and clock hang on `top`. With H = 500 it is 65, the clock is 115 high, and
    // `clockBottom` becomes 65 + 12 + 115 = 192.
    double top = std::floor(H * 0.13), middle = W / 2;
    // The bow has its own group, so it can slide and turn while the padlock's body stands still.
    // The body is drawn after it and covers the bow's lower end.
    Ref<Group> shackle = group.add<Group>();
    shackle->x = middle;
    shackle->y = top - 20;
    Ref<Rect> bow = box(shackle, 0, -4, 8, 11, 4, Paint{});
    bow->stroke = engine::Stroke{WHITE.withAlpha(0.95), 1.6};
    box(group, middle, top - 17, 13, 10, 3, WHITE.withAlpha(0.95));
    layer.shackle = shackle;

    text(group, date.empty() ? phone_prefs::time("%A") : date, middle, top,
         {.font = FONT.semi, .size = 13, .color = WHITE.withAlpha(0.9), .align = Align::CENTER});
    double height = std::floor(H * 0.23);
    layer.clockBottom = top + 12 + height;
    // The timer's handler shares ownership of the clock, which keeps it alive after this method
    // returns. It is set only when the shown time differs.
    auto clock = std::make_shared<GlassClock>(group, middle, top + 12 + height / 2, height, time());
    engine::every(1000, 0, [clock](int) {
        if (clock->value() != time()) clock->set(time(), true);
    });

    double buttons = H - 54;
    for (double x : {34.0, W - 34})
        kit::glass(group, x - 18, buttons - 18, 36, 36, {.radius = 18, .shadow = false});
    icons::draw(group, "camera", W - 34, buttons, 17);
    polygon(group,
            {{30, buttons - 3},
             {38, buttons - 3},
             {36, buttons + 1},
             {36, buttons + 9},
             {32, buttons + 9},
             {32, buttons + 1}},
            WHITE); // a torch
    box(group, 34, buttons - 6.5, 8, 4, 1, WHITE);
    text(group, "Swipe up to open", middle, H - 22,
         {.font = FONT.semi, .size = 10, .color = WHITE.withAlpha(0.75), .align = Align::CENTER});
    // The new layer was added above the status bar, which has to come back on top.
    statusToFront();
    return layer;
}

// Draws at most `CARDS` cards and answers how many. `raise` decides by that number how long the
// lock screen stays.
int PhoneDevice::lockCards(Group& parent, const std::vector<Notification>& notifications, double top) {
    int count = std::min(CARDS, int(notifications.size()));
    double width = W - 24;
    bool previews = phone_prefs::on("previews");
    for (int i = 0; i < count; i++) {
        const Notification& note = notifications[size_t(i)];
        double y = top + i * CARD_STEP + CARD / 2;
        Ref<Group> card = parent.add<Group>();
        kit::glass(card, 12, y - CARD / 2, width, CARD, {.radius = 16, .shadow = false});
        if (!phone_apps::icon(card, note.app, 35, y, 26)) box(card, 35, y, 26, 26, 7, Color{0.72, 0.36, 0.98});
        text(card, note.title, 56, y - 8, {.font = FONT.semi, .size = 11, .width = width - 84});
        // Without previews the title still shows, but the text gives way to a neutral word.
        text(card, previews ? note.text : "Notification", 56, y + 8,
             {.size = 10, .color = {0.82, 0.82, 0.86}, .width = width - 84});
        text(card, "now", W - 22, y - 8, {.size = 9, .color = {0.7, 0.7, 0.75}, .align = Align::RIGHT});
        // The last value grows with each card, 350, 440, 530, so they come in one after another.
        motion::fadeIn(card, 220, 260 + (i + 1) * 90);
    }
    // Five notifications give three cards and "+2 more". This line appears only when all three
    // places are taken, so it can stand at a fixed height below them.
    if (int(notifications.size()) > count)
        text(parent, "+" + std::to_string(int(notifications.size()) - count) + " more", W / 2,
             top + CARDS * CARD_STEP + 8,
             {.font = FONT.semi, .size = 10, .color = WHITE.withAlpha(0.75), .align = Align::CENTER});
    return count;
}

// ---- coming and going

void PhoneDevice::arrive(double delay) {
    int number = 0;
    for (auto& [key, icon] : icons) {
        Ref<Group> group = icon.group;
        group->xScale = group->yScale = 0.55;
        group->alpha = 0;
        // The delay repeats after five icons: 35, 70, 105, 140, 0 and again 35. The map is sorted
        // by key, so neighbours in this wave need not be neighbours on the screen.
        engine::move(group, {.xScale = 1, .yScale = 1, .alpha = 1},
                     {.time = 300, .delay = delay + ++number % 5 * 35, .easing = ease::outBack});
    }
}

std::optional<int> PhoneDevice::raise(const std::string& date, const std::vector<Notification>& notifications) {
    // Without motion there is no lock screen at all. It counts as passed, and the answer is empty,
    // as it is for a phone that was already unlocked.
    if (!motion::enabled()) {
        unlocked = true;
        return {};
    }
    root->y = cy + 0.6 * bodyHeight;
    root->alpha = 0;
    engine::move(root, {.y = cy, .alpha = 1}, {.time = 420, .easing = ease::outBack});
    if (unlocked) {
        arrive(160);
        return {};
    }
    // Set before the lock screen opens and not after it, so leaving the scene halfway doesn't
    // bring it back at the next visit.
    unlocked = true;
    LockLayer layer = lockLayer(date);
    int cards = lockCards(layer.group, notifications, layer.clockBottom + 14);
    home->alpha = 0;
    // With cards the player gets 1500 ms to read them, without any 700.
    engine::after(cards > 0 ? 1500 : 700, [this, layer] {
        // The layer may be gone by the time the timer fires, and then there is nothing left to
        // open.
        if (!layer.group) return;
        // The bow springs open first, for 120 ms. The layer then leaves upwards while the home
        // screen fades in beneath it from 150 ms on.
        engine::move(layer.shackle, {.x = W / 2 + SHACKLE_OPEN, .rotation = SHACKLE_TURN}, {.time = 120});
        Ref<Group> group = layer.group;
        engine::move(group, {.y = -0.12 * H, .alpha = 0},
                     {.time = 220, .delay = 120, .easing = ease::inQuad, .done = [group] { group->remove(); }});
        engine::move(home, {.alpha = 1}, {.time = 200, .delay = 150});
        arrive(150);
    });
    return cards;
}

void PhoneDevice::lock(std::function<void()> onDone) {
    // Comes before the early return, so the next `raise` shows the lock screen even if nothing is
    // played here.
    unlocked = false;
    if (!motion::enabled() || busy) return onDone();
    LockLayer layer = lockLayer(dateText);
    // `lockLayer` draws the padlock closed. It is opened by hand here so that it can be seen to
    // snap shut.
    layer.shackle->x = W / 2 + SHACKLE_OPEN;
    layer.shackle->rotation = SHACKLE_TURN;
    layer.group->alpha = 0;
    engine::move(layer.group, {.alpha = 1}, {.time = 130});
    engine::move(home, {.alpha = 0}, {.time = 130});
    // Waits until the layer has faded in, at 130 ms, and is shut at 260. `onDone` follows at 340,
    // which leaves a moment to see it closed.
    engine::move(layer.shackle, {.x = W / 2, .rotation = 0}, {.time = 120, .delay = 140, .easing = ease::outBack});
    engine::after(340, std::move(onDone));
}

void PhoneDevice::lower(std::function<void()> onDone) {
    if (!motion::enabled() || busy) return onDone();
    busy = true;
    // A rise that is still under way would pull at the same position and alpha.
    engine::cancelMotions(root);
    engine::move(root, {.y = cy + 0.5 * bodyHeight, .alpha = 0},
                 {.time = 200, .easing = ease::inQuad, .done = [this, onDone = std::move(onDone)] {
                      // Cleared before `onDone`, so that what it starts on the phone isn't turned
                      // away as busy.
                      busy = false;
                      onDone();
                  }});
}

// ---- into an app and out of it

PhoneDevice::Filling PhoneDevice::filling() const {
    theme::ScreenRect game = theme::screen();
    // The larger ratio makes the phone's screen cover the game's in both directions, with 5% to
    // spare. A screen of 200 x 400 in a game of 300 x 640 gives 1.5 and 1.6, so the scale is 1.68.
    return {std::max(game.width / W, game.fullHeight / H) * 1.05, game.centerX, game.fullTop + game.fullHeight / 2};
}

// What grows out of an icon: the app's ground, with its sign in the middle.
void PhoneDevice::window(const PhoneIcon& icon) {
    if (window_) window_->remove();
    if (glyph_) glyph_->remove();
    // Made at the screen's full size, which is where `settle` starts. `launch` shrinks it to the
    // icon before it moves.
    window_ = box(screen, W / 2, H / 2, W, H, R, icon.def.splash);
    glyph_ = screen->add<Group>();
    glyph_->kept = true;
    phone_apps::darkTile(glyph_);
    if (icon.def.draw) icon.def.draw(glyph_);
    statusToFront();
}

void PhoneDevice::launch(PhoneIcon& icon, std::function<void()> onDone) {
    // A tap while the phone is busy is dropped, and its `onDone` isn't called.
    if (busy) return;
    island_->collapse(true);
    livePlaying(false);
    opened = icon.key;
    if (!motion::enabled()) return onDone();
    busy = true;
    window(icon);
    // The icon sits in groups that may be scrolled or scaled, so its middle goes through game
    // coordinates into those of the phone's screen.
    engine::Point at = screen->fromScreen(icon.group->toScreen({0, 0}));
    for (Ref<Object> object : {Ref<Object>(window_), Ref<Object>(glyph_)}) {
        object->x = at.x;
        object->y = at.y;
    }
    window_->setSize(ICON, ICON);
    window_->radius = ICON * 0.24;
    engine::Course grow{.time = 340, .easing = ease::outCubic};
    engine::move(glyph_, {.x = W / 2, .y = H / 2, .xScale = 1.5, .yScale = 1.5}, grow);
    // Set only after the sign's motion was given the course, so just the window's motion hides the
    // home screen, once it covers all.
    grow.done = [this] { home->visible = false; }; // nobody sees it any more
    engine::move(window_, {.x = W / 2, .y = H / 2, .width = W, .height = H, .radius = R}, grow);
    engine::move(home, {.alpha = 0.25}, {.time = 300});
    Filling full = filling();
    engine::cancelMotions(root);
    // The zoom of the whole device starts 80 ms after the window and ends at 460, when the window
    // has long filled the screen. Only then is the phone free again.
    engine::move(root, {.x = full.x, .y = full.y, .xScale = full.scale, .yScale = full.scale, .alpha = 1},
                 {.time = 380, .delay = 80, .easing = ease::inOutCubic, .done = [this, onDone = std::move(onDone)] {
                      busy = false;
                      onDone();
                  }});
}

void PhoneDevice::settle(PhoneIcon* icon) {
    // The window shrinks onto the icon, so its page must be in view at once. Icons in the dock
    // have page 0 and need no turning.
    if (icon && icon->page > 0 && icon->page != page_) showPage(icon->page, true);
    engine::cancelMotions(root);
    engine::cancelMotions(home);
    home->visible = true;
    // The end state in full, used after the animation as well as instead of it. It sets every
    // value itself, so it doesn't matter how far `launch` had come.
    auto finish = [this] {
        root->x = cx;
        root->y = cy;
        root->xScale = root->yScale = scale;
        root->alpha = home->alpha = 1;
        if (window_) window_->remove();
        if (glyph_) glyph_->remove();
        busy = false;
    };
    if (!motion::enabled() || !icon) return finish();
    busy = true;
    window(*icon);
    glyph_->x = W / 2;
    glyph_->y = H / 2;
    glyph_->xScale = glyph_->yScale = 1.5;
    // Puts device, sign and home screen where `launch` left them, so the way back starts without a
    // jump, also on a newly made phone.
    Filling full = filling();
    root->x = full.x;
    root->y = full.y;
    root->xScale = root->yScale = full.scale;
    root->alpha = 1;
    home->alpha = 0.25;
    engine::move(root, {.x = cx, .y = cy, .xScale = scale, .yScale = scale},
                 {.time = 340, .easing = ease::outCubic});
    engine::Course shrink{.time = 320, .delay = 120, .easing = ease::inOutCubic};
    engine::move(window_,
                 {.x = icon->cx, .y = icon->cy, .alpha = 0.4, .width = ICON, .height = ICON, .radius = ICON * 0.24},
                 shrink);
    engine::move(glyph_, {.x = icon->cx, .y = icon->cy, .xScale = 1, .yScale = 1}, shrink);
    // Set last, so only the home screen's motion carries it. It has the same delay and length as
    // the window's and the sign's, which are through by then and can be removed.
    shrink.done = finish;
    engine::move(home, {.alpha = 1}, shrink);
}

} // namespace game::ui::iphone
