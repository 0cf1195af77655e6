/*
 * Draws the pill at the top of the phone's screen, which shows running activities, opens into a
 * card and announces notifications. Its state changes go through `morph`, which reshapes the pill
 * and a little later calls back to draw the content. `list_` and `page_` say what `render` draws,
 * and buttons on the card change the list's media and render again. A tick each second moves
 * playing media on, seen or not. Notifications wait in a queue and take the pill over one by one;
 * when the queue is empty, `settle` returns it to the activities.
 */
#include "ui/island.h"

#include "engine/touch.h"
#include "ui/icons.h"
#include "ui/iphone/draw.h"
#include "ui/iphone/phone.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>

namespace game::ui::island {

namespace ease = engine::ease;
using engine::BLACK, engine::WHITE;
using iphone::FONT;
using namespace iphone::draw;

namespace {

constexpr double IDLE = 84, PILL = 24, WIDEST = 148, TOP = 8;
constexpr double BUBBLE = PILL, GAP = 6, CARD_MARGIN = 14;
constexpr double TAP = 12, TURN = 30; // a finger's way across: up to here, and from here on
constexpr double SHOWN = 3400;        // milliseconds of a notification
constexpr Color QUIET{0.62, 0.62, 0.68};

// Overshoots by a seventh, and swings into place.
double spring(double t) { return t >= 1 ? 1 : 1 - std::exp(-6.5 * t) * std::cos(9.5 * t); }

std::string clockText(int seconds) {
    // Negative times count as zero, and seconds get two digits: 65 becomes "1:05".
    seconds = std::max(0, seconds);
    std::string rest = std::to_string(seconds % 60);
    return std::to_string(seconds / 60) + (rest.size() < 2 ? ":0" : ":") + rest;
}

// Four bars that dance while music plays.
void bars(Group& parent, double x, double y, double height, Color color, bool playing) {
    for (int i = 1; i <= 4; i++) {
        bool odd = i % 2 == 1;
        // Resting bars are all a quarter high. Playing ones start uneven, so they look alive even
        // without motion.
        double share = !playing ? 0.25 : odd ? 0.75 : 0.35;
        Ref<Rect> bar = box(parent, x + (i - 2.5) * 3.6, y, 2.2, height * share, 1.1, color);
        // The lengths differ, 330, 400, 470 and 540 ms, so the bars drift apart instead of moving
        // in step.
        if (playing && motion::enabled())
            engine::move(bar, {.height = height * (odd ? 1 : 0.3)},
                         {.time = 260.0 + 70 * i, .easing = ease::inOutSine, .times = 0, .thereAndBack = true});
    }
}

Ref<Rect> glyph(Group& parent, const PhoneActivity& activity, double x, double y, double side) {
    const Color& tint = activity.tint;
    Paint ground = tint.withAlpha(0.22);
    if (activity.media) ground = Gradient{tint, {0.35 * tint.r, 0.35 * tint.g, 0.55 * tint.b}};
    Ref<Rect> square = box(parent, x, y, side, side, 0.26 * side, ground);
    if (activity.media)
        icons::draw(parent, "music", x, y, 0.55 * side);
    else
        icons::draw(parent, activity.icon, x, y, 0.62 * side, tint);
    return square;
}

void onTap(Ref<Object> object, std::function<void()> handler) {
    object->onTap([handler = std::move(handler)](const engine::Tap&) {
        handler();
        return true;
    });
}

} // namespace

Island::Island(iphone::PhoneDevice& phone, Group& parent) : phone_(phone), W(phone.W) {
    // Covers the whole screen below the pill, all but invisible, and is there only while the card
    // is open. A finger beside the card closes it and doesn't reach the icons.
    catcher_ = box(parent, W / 2, phone.H / 2, W, phone.H, 0, BLACK.withAlpha(0.01));
    catcher_->visible = false;
    catcher_->onTouch([this](const engine::Touch& touch) {
        if (touch.phase == engine::Touch::ENDED) collapse();
        return true;
    });
    catcher_->onTap([](const engine::Tap&) { return true; });

    group_ = parent.add<Group>();
    group_->x = W / 2;
    group_->y = TOP;
    // The order of adding is the order of drawing: the bubble lies below the pill and can slide
    // out from behind it, the content lies above.
    bubble_ = group_->add<Group>();
    shape_ = box(group_, 0, 0, IDLE, PILL, PILL / 2, BLACK);
    shape_->anchorY = 0; // it grows downwards
    shape_->name = "island";
    content_ = group_->add<Group>();
    lens_ = disc(group_, 24, 12, 3.5, Gradient{{0.12, 0.14, 0.26}, {0.05, 0.06, 0.11}});

    shape_->onTouch([this](const engine::Touch& touch) {
        // Measured in the phone's own units, so `TAP` and `TURN` mean the same at any scale of the
        // device.
        double x = phone_.screen->fromScreen({touch.x, touch.y}).x;
        if (touch.phase == engine::Touch::BEGAN) {
            grabbedAt_ = x;
        } else if (touch.phase == engine::Touch::MOVED) {
            if (std::abs(x - grabbedAt_) > TAP) shape_->capture(); // from the buttons on it
        } else if (touch.phase == engine::Touch::ENDED) {
            double dx = x - grabbedAt_;
            // A swipe to the left brings the next activity. A way between 12 and 30 does nothing,
            // and neither does a longer one while the card is closed.
            if (state_ == State::EXPANDED && std::abs(dx) > TURN)
                turn(dx < 0 ? 1 : -1);
            else if (std::abs(dx) <= TAP)
                tapped();
        }
        return true;
    });
    // The touch has already done the work when the finger lifts. The tap that comes with it is
    // only swallowed.
    shape_->onTap([](const engine::Tap&) { return true; });
    engine::every(1000, 0, [this](int) { tick(); });
}

// ---- sizes

double Island::room() const { return std::max(IDLE, W - 184); }
// Needs a second activity and 112 left for the pill beside it, which is the case from W = 326 on.
bool Island::hasBubble() const { return list_.size() > 1 && room() - GAP - BUBBLE >= 112; }
// With W = 330 there is room for 146; a bubble takes 30 of it and leaves 116. The result stays
// between `IDLE` and `WIDEST`.
double Island::compactWidth() const { return std::clamp(room() - (hasBubble() ? GAP + BUBBLE : 0), IDLE, WIDEST); }

Island::Size Island::size(State state) const {
    switch (state) {
    case State::COMPACT: return {compactWidth(), PILL, PILL / 2};
    case State::EXPANDED: return {W - CARD_MARGIN, 150, 34};
    case State::BANNER: return {W - CARD_MARGIN, 56, 24};
    default: return {IDLE, PILL, PILL / 2};
    }
}

// The pill takes on its new shape; `done` draws into it while it still moves.
void Island::morph(State state, std::function<void()> done) {
    Size to = size(state);
    // Each change gets a number. A later one outdates the drawing that an earlier one still has
    // waiting.
    int mine = ++morphs_;
    stop();
    // The state changes at once, while the shape is still on its way. Whoever asks for it in
    // between gets the new one.
    state_ = state;
    catcher_->visible = state == State::EXPANDED;
    clear();
    lens_->visible = state == State::IDLE;
    if (!motion::enabled()) {
        shape_->w = to.width;
        shape_->h = to.height;
        shape_->radius = to.radius;
        return done();
    }
    // Compared by area with the shape as it stands now, which may be halfway through an earlier
    // change.
    bool grows = to.width * to.height > shape_->w * shape_->h;
    double time = grows ? 520 : 340;
    // The spring must not throw it over the screen's sides.
    double from = shape_->w, most = to.width > from ? (W - 6 - from) / (to.width - from) : 2;
    // `most` is the share of the way at which the width reaches W - 6. With W = 300, growing from
    // 84 to 286, it is 210 / 202, about 1.04, so the swing ends at 294. Height and radius need no
    // such limit.
    auto sprung = [most](double t) { return std::min(spring(t), most); };
    engine::Course course{.time = time, .easing = ease::outQuart};
    if (grows) course.easing = spring;
    morphing_ = engine::move(shape_, {.height = to.height, .radius = to.radius}, course);
    if (grows) course.easing = sprung;
    // The width moves on its own because its easing differs. Both motions are remembered for
    // `stop`.
    widening_ = engine::move(shape_, {.width = to.width}, course);
    // The content comes after 234 ms when the pill grows and after about 238 when it shrinks,
    // before the shape has come to rest.
    engine::after(std::floor(time * (grows ? 0.45 : 0.7)), [this, mine, done = std::move(done)] {
        if (mine == morphs_) done();
    });
}

void Island::stop() {
    engine::cancelMotion(morphing_);
    engine::cancelMotion(widening_);
}

void Island::settle() {
    // Whatever a banner or the open card had dimmed comes back here, as both end in this method.
    fadeBelow(1);
    morph(list_.empty() ? State::IDLE : State::COMPACT, [this] { render(); });
}

// ---- content

void Island::clear() {
    // The old content fades out by itself while the new is drawn into a fresh group. It takes no
    // touches meanwhile, so its buttons can't act on what has replaced them.
    if (enters_ && motion::enabled() && content_->count() > 0) {
        Ref<Group> old = content_;
        old->takesTouches = false;
        engine::move(old, {.xScale = 0.92, .yScale = 0.92, .alpha = 0},
                     {.time = 110, .done = [old] { old->remove(); }});
    } else {
        content_->remove();
    }
    content_ = group_->add<Group>();
    // The new content was added above the lens.
    lens_->toFront();
}

// What was only changed by its own buttons stands there at once, ready for the next tap.
void Island::render(bool enters) {
    // A banner owns the content. What changed meanwhile is drawn when the last banner is gone and
    // `settle` runs.
    if (state_ == State::BANNER) return;
    // `clear` and the drawing methods read this to decide whether to animate. It goes back to true
    // at the end, so drawing at once lasts for this call only.
    enters_ = enters;
    clear();
    drawBubble();
    if (page_ < list_.size() && state_ == State::COMPACT) drawCompact(list_[page_]);
    if (page_ < list_.size() && state_ == State::EXPANDED) drawExpanded(list_[page_]);
    enters_ = true;
}

void Island::drawCompact(const PhoneActivity& activity) {
    // Taken from the width the pill is going to have, since the shape itself may still be moving.
    double half = compactWidth() / 2;
    Group& content = content_;
    glyph(content, activity, -half + 13, 12, 15);
    if (activity.media)
        bars(content, half - 15, 12, 11, activity.tint, activity.media->playing);
    else
        text(content, activity.short_, half - 10, 12,
             {.font = FONT.bold,
              .size = 10,
              .color = activity.tint,
              .align = Align::RIGHT,
              .width = std::min(38.0, half - 22)});
    if (!enters_ || !motion::enabled()) return;
    // The parts start near the middle, at 0.3 of their place, and spread outwards with the pill.
    for (size_t i = 0; i < content.count(); i++) {
        Object& part = content.child(i);
        double x = part.x;
        part.x = 0.3 * x;
        part.alpha = 0;
        engine::move(part, {.x = x, .alpha = 1}, {.time = 320, .easing = ease::outCubic});
    }
}

void Island::drawExpanded(const PhoneActivity& activity) {
    Group& content = content_;
    // x counts from the pill's middle and y from its top. With W = 300 the card is 286 wide and
    // its content reaches from -127 to 127.
    double width = W - CARD_MARGIN, left = -width / 2 + 16, right = width / 2 - 16;
    const Media* media = activity.media ? &*activity.media : nullptr;

    Ref<Rect> sign = glyph(content, activity, left + 22, 38, 44);
    if (activity.open)
        onTap(sign, [this, open = activity.open] {
            collapse(true);
            open();
        });
    const std::string &title = media ? media->current().title : activity.title,
                      &below = media ? media->current().line : activity.line;
    double taken = 20; // by what stands at the right
    if (media)
        bars(content, right - 10, 36, 18, activity.tint, media->playing);
    else
        taken = text(content, activity.value, right, 36,
                     {.font = FONT.black,
                      .size = 20,
                      .color = activity.tint,
                      .align = Align::RIGHT,
                      .width = 70,
                      .smallest = 10,
                      .step = 1})
                    ->width();
    // What is left for the texts between the sign and the right side, less a gap of 10. With W =
    // 300 and the bars at the right it is 168.
    double room = right - taken - 10 - (left + 56);
    text(content, title, left + 56, 28, {.font = FONT.bold, .size = 13.5, .width = room});
    text(content, below, left + 56, 46, {.size = 11, .color = QUIET, .width = room});

    std::optional<double> progress = activity.progress;
    std::string from = activity.left, to = activity.right;
    if (media) {
        int length = media->current().length;
        // A track without a length would otherwise divide by zero.
        progress = media->position / double(std::max(1, length));
        from = clockText(media->position);
        to = "-" + clockText(length - media->position);
    }
    // `tick` writes into these three. They are emptied first so that a card without a progress bar
    // doesn't leave it those of the card before.
    fill_ = {};
    leftLabel_ = rightLabel_ = {};
    if (progress) {
        fillWidth_ = right - left;
        box(content, 0, 78, fillWidth_, 4, 2, WHITE.withAlpha(0.18));
        // Never narrower than 4, so that its round ends keep their shape, and never wider than its
        // track.
        fill_ = box(content, left, 78, std::max(4.0, fillWidth_ * std::clamp(*progress, 0.0, 1.0)), 4, 2,
                    media ? WHITE : activity.tint);
        // Held at its left end, so a new width only moves the right one.
        fill_->anchorX = 0;
        Written small{.font = FONT.semi, .size = 9, .color = QUIET};
        if (!from.empty()) leftLabel_ = text(content, from, left, 90, small);
        small.align = Align::RIGHT;
        if (!to.empty()) rightLabel_ = text(content, to, right, 90, small);
    }

    if (media) {
        mediaButtons(120);
    } else if (activity.action) {
        Ref<Rect> button = box(content, 0, 120, std::min(width - 32, 160.0), 30, 15, WHITE.withAlpha(0.14));
        text(content, activity.action->label, 0, 120, {.font = FONT.bold, .size = 12, .align = Align::CENTER});
        onTap(button, [this, act = activity.action->onTap] {
            collapse(true);
            // An action may come without a handler; its button then just closes the card.
            if (act) act();
        });
    }
    if (list_.size() > 1)
        for (size_t i = 0; i < list_.size(); i++) {
            // The dots stand around the middle: three activities give -10, 0 and 10.
            double x = (double(i) - double(list_.size() - 1) / 2) * 10;
            disc(content, x, 141, 2.5, WHITE.withAlpha(i == page_ ? 0.95 : 0.3));
            // A dot is too small for a finger. Its nearly invisible area is as wide as the step
            // between dots, so neighbours touch but don't overlap.
            onTap(box(content, x, 141, 10, 14, 0, WHITE.withAlpha(0.01)), [this, i] { show(i); });
        }

    if (!enters_ || !motion::enabled()) return;
    for (size_t i = 0; i < content.count(); i++) {
        Object& part = content.child(i);
        // Some parts are translucent by design, so each one returns to its own alpha and not to 1.
        double y = part.y, alpha = part.alpha;
        part.y = y + 8;
        part.alpha = 0;
        // Parts come in from top to bottom: y = 38 waits about 49 ms, y = 120 waits 156, and 180
        // is the limit.
        engine::move(part, {.y = y, .alpha = alpha},
                     {.time = 280, .delay = std::min(180.0, std::max(0.0, y) * 1.3), .easing = ease::outCubic});
    }
}

void Island::mediaButtons(double y) {
    Group& content = content_;
    // Relies on the current activity having media, which `drawExpanded` has checked.
    const Media& media = *list_[page_].media;
    auto button = [&](const std::string& name, double x, std::function<void()> act) {
        Ref<Group> group = content.add<Group>();
        group->x = x;
        group->y = y;
        Ref<Circle> area = disc(group, 0, 0, 17, WHITE.withAlpha(0.01));
        area->name = name;
        kit::onTap(area, std::move(act), group);
        return group;
    };
    auto triangle = [](Group& group, double x, double width, double height) {
        polygon(group, {{x - width / 2, -height / 2}, {x + width / 2, 0}, {x - width / 2, height / 2}}, WHITE);
    };
    for (int step : {-1, 1}) {
        Ref<Group> skip =
            button(step < 0 ? "song before" : "song after", 62 * step, [this, step] { skipTrack(step); });
        // For the step back the width is negative, which mirrors the triangle.
        for (double x : {-4.5, 4.5}) triangle(skip, x, 10.0 * step, 12);
    }
    Ref<Group> play = button(media.playing ? "pause" : "resume", 0, [this] {
        // Looked up again when tapped, because the list may have been replaced since the button
        // was drawn.
        Media& media = *list_[page_].media;
        media.playing = !media.playing;
        render(false);
    });
    if (!media.playing) return triangle(play, 2, 18, 20);
    for (double x : {-4.5, 4.5}) box(play, x, 0, 5, 18, 1.5, WHITE);
}

void Island::skipTrack(int step) {
    Media& media = *list_[page_].media;
    size_t count = media.tracks.size();
    // Back goes to the track before only within the first three seconds, later to the start of
    // this one. Adding `count` keeps -1 in range: from 0 of 3 tracks it gives 2. There must be at
    // least one track.
    if (step > 0 || media.position <= 3) media.index = (media.index + count + size_t(step)) % count;
    media.position = 0;
    render(false);
}

// What goes on beside the thing in the pill.
void Island::drawBubble() {
    bubble_->clear();
    bool shown = state_ == State::COMPACT && hasBubble();
    bubble_->visible = shown;
    // Moves the pill left by half of what the bubble and its gap take, 15, so that both together
    // stand in the middle.
    double centre = W / 2 - (shown ? (GAP + BUBBLE) / 2 : 0);
    engine::cancelMotion(centring_);
    if (motion::enabled() && group_->x != centre)
        centring_ = engine::move(group_, {.x = centre}, {.time = 420, .easing = spring});
    else
        group_->x = centre;
    if (!shown) return;

    // The one after the current, and after the last the first again.
    size_t next = (page_ + 1) % list_.size();
    const PhoneActivity& activity = list_[next];
    double x = compactWidth() / 2 + GAP + BUBBLE / 2;
    Ref<Group> inside = bubble_->add<Group>();
    inside->x = x;
    inside->y = 12;
    Ref<Circle> ground = disc(inside, 0, 0, BUBBLE / 2, BLACK);
    if (activity.media)
        bars(inside, 0, 0, 9, activity.tint, activity.media->playing);
    else
        icons::draw(inside, activity.icon, 0, 0, 12, activity.tint);
    ground->onTouch([](const engine::Touch&) { return true; });
    onTap(ground, [this, next] { show(next); });
    if (!motion::enabled()) return;
    inside->alpha = 0;
    inside->xScale = inside->yScale = 0.5;
    // Starts 24 further left, partly behind the pill, and springs out of it.
    inside->x = x - 24;
    engine::move(inside, {.x = x, .xScale = 1, .yScale = 1, .alpha = 1},
                 {.time = 460, .delay = 90, .easing = spring});
}

// ---- what a finger does

void Island::tapped() {
    if (state_ == State::BANNER) return dismiss();
    if (state_ == State::COMPACT) return expand();
    if (state_ != State::IDLE || !motion::enabled()) return;
    // This also stops the way to the middle, so the place is set by hand below.
    engine::cancelMotions(group_);
    group_->x = W / 2;
    group_->xScale = group_->yScale = 1;
    auto back = [group = group_] {
        engine::move(group, {.xScale = 1, .yScale = 1}, {.time = 380, .easing = spring});
    };
    engine::move(group_, {.xScale = 1.12, .yScale = 0.9}, {.time = 110, .done = back});
}

void Island::set(std::vector<PhoneActivity> list) {
    list_ = std::move(list);
    // Keeps the page if the new list still has it, otherwise takes the last one, or 0 for an empty
    // list.
    page_ = std::min(page_, list_.empty() ? 0 : list_.size() - 1);
    // During a banner the list is only stored; `settle` draws it afterwards.
    if (state_ != State::BANNER) settle();
}

void Island::expand() {
    // No card without an activity, nor while the phone moves or opens an app.
    if (list_.empty() || phone_.busy) return;
    bubble_->visible = false;
    fadeBelow(0); // the open card covers nearly all of it
    morph(State::EXPANDED, [this] { render(); });
}

void Island::collapse(bool force) {
    if (state_ != State::EXPANDED) return;
    // Halts the shape where it is, and `settle` then starts from there.
    if (force) stop();
    settle();
}

void Island::show(size_t page) {
    page_ = page;
    // The open card keeps its size, so only its content is drawn anew.
    if (state_ == State::EXPANDED) return render();
    morph(State::COMPACT, [this] { render(); });
}

void Island::turn(int step) {
    if (list_.size() < 2) return;
    page_ = (page_ + list_.size() + size_t(step)) % list_.size();
    render();
    if (!motion::enabled()) return;
    // `render` has just made a new content group. It starts on the side it comes from: the next
    // activity slides in from the right, the one before from the left.
    content_->x = step * 36;
    engine::move(content_, {.x = 0}, {.time = 380, .easing = spring});
}

// ---- time

void Island::tick() {
    bool changed = false;
    for (PhoneActivity& activity : list_) {
        // Every playing activity moves on, also those that aren't shown.
        if (!activity.media || !activity.media->playing) continue;
        Media& media = *activity.media;
        // A track of 200 seconds is shown up to 199. The next tick starts the following track at
        // 0, and after the last the first.
        if (++media.position < media.current().length) continue;
        media.index = (media.index + 1) % media.tracks.size();
        media.position = 0;
        changed = true;
    }
    if (state_ != State::EXPANDED || page_ >= list_.size() || !list_[page_].media) return;
    if (changed) return render(false);
    const Media& media = *list_[page_].media;
    int length = media.current().length;
    // Within a track only the bar and the two times change. The card isn't redrawn, so its buttons
    // stay as they are.
    if (fill_) fill_->w = std::max(4.0, fillWidth_ * media.position / std::max(1, length));
    if (leftLabel_) leftLabel_->text = clockText(media.position);
    if (rightLabel_) rightLabel_->text = "-" + clockText(length - media.position);
}

// ---- notifications

void Island::notify(const std::string& title, const std::string& text, double delay, const std::string& app,
                    std::optional<Color> tint) {
    queue_.push_back({title, text, app, tint});
    // While the timer runs or a banner is up, the queue alone is enough. Several calls in a row
    // thus share the first one's delay and show in the order they came.
    if (waiting_ || state_ == State::BANNER) return;
    waiting_ = true;
    engine::after(std::max(1.0, delay), [this] {
        waiting_ = false;
        nextBanner();
    });
}

void Island::fadeBelow(double alpha) {
    // Nothing to do if no object was set, or if it already has this alpha.
    if (!phone_.under || phone_.under->alpha == alpha) return;
    if (motion::enabled())
        engine::move(phone_.under, {.alpha = alpha}, {.time = 220});
    else
        phone_.under->alpha = alpha;
}

void Island::nextBanner() {
    if (queue_.empty()) return settle();
    Banner banner = std::move(queue_.front());
    queue_.pop_front();
    fadeBelow(0.35);
    // The banner is copied into the handler, as its place in the queue is gone before the drawing
    // starts.
    morph(State::BANNER, [this, banner] { drawBanner(banner); });
    drawBubble(); // which hides it
}

void Island::drawBanner(const Banner& banner) {
    Group& content = content_;
    double width = W - CARD_MARGIN, left = -width / 2 + 14;
    // An app without an icon gets a bell on a gradient, in the notification's own tint if it has
    // one.
    if (!phone_apps::icon(content, banner.app, left + 15, 28, 30)) {
        Color tint = banner.tint.value_or(Color{0.72, 0.36, 0.98});
        box(content, left + 15, 28, 30, 30, 8, Gradient{{0.98, 0.45, 0.5}, tint});
        icons::draw(content, "bell", left + 15, 28, 16);
    }
    text(content, banner.title, left + 40, 20, {.font = FONT.semi, .size = 11.5, .width = width - 90});
    text(content, banner.text, left + 40, 36, {.size = 10.5, .color = {0.78, 0.78, 0.82}, .width = width - 90});
    text(content, "now", width / 2 - 14, 20, {.size = 9, .color = {0.55, 0.55, 0.6}, .align = Align::RIGHT});
    if (motion::enabled()) {
        content.alpha = 0;
        content.y = -6;
        engine::move(content, {.y = 0, .alpha = 1}, {.time = 260, .easing = ease::outCubic});
    }
    // The number ties this timer to its banner. When a tap dismisses the banner early, `dismiss`
    // raises the count, and the old timer can't cut the next banner short.
    engine::after(SHOWN, [this, mine = ++banners_] {
        if (mine == banners_) dismiss();
    });
}

void Island::dismiss() {
    if (state_ != State::BANNER) return;
    banners_++;
    // Shows the next one waiting, or lets the pill settle when there is none.
    nextBanner();
}

} // namespace game::ui::island
