// Where the icons stand, and how the player moves them: a long press makes them wiggle, then they can be dragged to
// another place, another page or the dock.
#include "core/i18n/i18n.h"
#include "engine/touch.h"
#include "ui/iphone/draw.h"
#include "ui/iphone/phone.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>

namespace game::ui::iphone {

namespace ease = engine::ease;
using namespace draw;
using engine::Point, engine::Touch, engine::WHITE;

namespace {

// The columns of slotOn, the capacity in rules and the search in dropTarget all rest on this
// count, so an index means the same place in each of them.
constexpr int COLUMNS = 4;
constexpr double LONG_PRESS = 550, EDGE_DWELL = 600; // milliseconds
constexpr double HELD_STILL = 10, DRAG_FROM = 6;     // a finger's way, across and down together
constexpr double EDGE_ZONE = 16;
constexpr double TOP_SPACE = 8, LABEL = 22; // above an icon, and below it
constexpr const char* WIGGLE = "phone wiggle";

// The two distances are added, not measured as the crow flies: 6 across and 5 down make 11, which
// is already past HELD_STILL.
double way(Point from, Point to) { return std::abs(to.x - from.x) + std::abs(to.y - from.y); }

} // namespace

// ---- places

int PhoneDevice::rowsOn(int page) const {
    // The first row takes the height of an icon and its label, and each further one needs
    // options_.row. With 250 left over and rows of 80 that is floor(3.1) + 1 = 4. At least one row
    // always counts, so a page's capacity never falls to zero.
    return std::max(1, int(std::floor((dotsY - 8 - options_.gridTop(page) - LABEL - ICON) / options_.row)) + 1);
}

// Index counts from 1 in reading order: index 6 gives row 5 / 4 = 1, the second one, and column 5
// % 4 + 1 = 2. The point is the icon's centre.
Point PhoneDevice::slotOn(int page, int index) const {
    int row = (index - 1) / COLUMNS, column = (index - 1) % COLUMNS + 1;
    return {options_.column(column), options_.gridTop(page) + ICON / 2 + TOP_SPACE + row * options_.row};
}

// The row is centred on the screen with the spacing of the page columns. Of three icons the first
// stands at 1 - 2 = -1 spacings from the middle, of four at -1.5, so all of them shift when the
// count changes.
Point PhoneDevice::dockSlot(int index, int count) const {
    return {W / 2 + (index - (count + 1) / 2.0) * (options_.column(2) - options_.column(1)), options_.dockY};
}

LayoutRules PhoneDevice::rules() const {
    // Built anew for each normalize, since sparePage follows editing_: the empty last page lives
    // only while icons are being moved.
    LayoutRules rules{.standard = options_.standard,
                      .capacity = [this](int page) { return rowsOn(page) * COLUMNS; },
                      .minPages = options_.minPages,
                      .maxPages = options_.maxPages,
                      .fixedPages = options_.fixedPages,
                      .sparePage = editing_};
    for (const auto& [key, app] : options_.apps) rules.apps.insert(key);
    return rules;
}

// Icons are first made at 0, 0 on page 1, and the relayout at the end carries each to its real
// place at once. Normalizing has to come before that, because the number of pages to create is
// only known afterwards.
void PhoneDevice::homeLayout(HomeLayoutOptions options) {
    options_ = std::move(options);
    std::optional<HomeLayout> saved = parseLayout(options_.saved);
    bool empty = !saved || (saved->pages.empty() && saved->dock.empty());
    layout_ = empty ? options_.standard : *saved;
    normalize(layout_, rules());
    onPage(int(layout_.pages.size()));
    onPage(1);
    for (const auto& [key, app] : options_.apps) icon(key, app.def, 0, 0, app.onTap);
    onPage(0);
    relayout(true);
}

// Brings the drawn icons in line with layout_, and is to be called after every change to it.
// Normalizing first guarantees that each key left in the layout has an icon, which icons.at relies
// on.
void PhoneDevice::relayout(bool instant) {
    normalize(layout_, rules());
    bool animate = !instant && motion::enabled();
    int count = int(layout_.pages.size());
    // The first call creates the page groups that are lacking, the second turns the target back to
    // the home ground.
    onPage(count);
    onPage(0);
    for (int page = 1; page <= count; page++) {
        int index = 0;
        for (const std::string& key : layout_.pages[size_t(page) - 1])
            place(icons.at(key), page, slotOn(page, ++index), animate);
    }
    int index = 0;
    for (const std::string& key : layout_.dock)
        place(icons.at(key), 0, dockSlot(++index, int(layout_.dock.size())), animate);

    // Only after the icons have moved out can a page be seen to be empty. Pages go from the end
    // alone, and one that still holds something stays.
    while (pages() > count && pages_.back()->count() == 0) {
        pages_.back()->remove();
        pages_.pop_back();
    }
    // If the page in view has just gone, the last one is shown. showPage draws the dots itself, so
    // they are redrawn either way.
    page_ > pages() ? showPage(pages(), true) : drawDots();
    if (dragLayer_) dragLayer_->toFront();
    if (editButtons_) editButtons_->toFront();
}

// Position and page are noted even for the icon under the finger. Its group is left alone until
// endDrag clears dragged_ and lays everything out again.
void PhoneDevice::place(PhoneIcon& icon, int page, Point at, bool animate) {
    icon.cx = at.x;
    icon.cy = at.y;
    icon.page = page;
    if (&icon == dragged_) return; // it stays under the finger
    if (icon.label) icon.label->visible = page > 0;
    Group& layer = page > 0 ? *pages_[size_t(page) - 1] : *home;
    Ref<Group> group = icon.group;
    if (group->parent() != &layer) {
        // From dock to page, or back, it glides on from where it was seen.
        bool seen = animate && (page == 0 || page == page_);
        group->moveTo(layer, seen);
        animate = seen;
    }
    // A slide still under way would go on pulling towards the old place.
    engine::cancelMotion(icon.move);
    if (animate && (group->x != at.x || group->y != at.y)) {
        icon.move = engine::move(group, {.x = at.x, .y = at.y}, {.time = 220, .easing = ease::outCubic});
    } else {
        group->x = at.x;
        group->y = at.y;
    }
}

void PhoneDevice::saveLayout() {
    if (options_.onSave) options_.onSave(layoutText(layout_));
}

// ---- edit mode

void PhoneDevice::startEditing() {
    // Without a layout from homeLayout there is nothing to rearrange. A normalized one has at
    // least one page.
    if (editing_ || layout_.pages.empty()) return;
    editing_ = true;
    island_->collapse(true);
    // An empty page at the end gives room to drag an app to. It survives the relayout below only
    // because editing_ is already set.
    if (int(layout_.pages.size()) < options_.maxPages) layout_.pages.emplace_back();
    int number = 0;
    for (auto& [key, icon] : icons) wiggle(icon, ++number);
    drawEditButtons();
    relayout(false);
}

// Odd numbers start tilted one way, even ones the other, and a swing takes 120, 132 or 144 ms, so
// neighbours fall out of step. Only the swing group turns, which leaves position and zoom to the
// groups around and inside it.
void PhoneDevice::wiggle(PhoneIcon& icon, int number) {
    if (!motion::enabled()) return;
    constexpr double ANGLE = 1.6;
    double angle = number % 2 == 0 ? -ANGLE : ANGLE;
    icon.swing->rotation = angle;
    engine::move(icon.swing, {.rotation = -angle},
                 {.time = 120.0 + number % 3 * 12,
                  .easing = ease::inOutSine,
                  .times = 0,
                  .thereAndBack = true,
                  .tag = WIGGLE});
}

void PhoneDevice::drawEditButtons() {
    editButtons_ = screen->add<Group>();
    Group& group = editButtons_;
    constexpr Color INK{0.05, 0.05, 0.08};
    constexpr double HEIGHT = 22, Y = 42;
    auto pill = [&](const std::string& words, const char* font, double x, double width, std::function<void()> act) {
        Ref<Group> button = group.add<Group>();
        button->x = x;
        button->y = Y;
        Ref<Rect> ground = box(button, 0, 0, width, HEIGHT, HEIGHT / 2, WHITE.withAlpha(0.92));
        text(button, words, 0, 0,
             {.font = font, .size = 11.5, .color = INK, .align = Align::CENTER, .width = width - 12});
        kit::onTap(ground, std::move(act), button);
        motion::pop(button, 0.6, 240);
    };
    pill("Done", FONT.semi, W - 40, 52, [this] { finishEditing(); });
    if (!onEditWidgets) return;
    // The width follows the translated words, with 12 to spare on each side. A pill is placed by
    // its centre, so 14 + width / 2 puts its left edge at 14, as far in as the right edge of Done.
    double width = engine::measure(i18n::tr("Edit Widgets"), {.font = FONT.medium, .size = 11.5}).width + 24;
    pill("Edit Widgets", FONT.medium, 14 + width / 2, width, [this] { onEditWidgets(); });
}

void PhoneDevice::finishEditing() {
    if (!editing_) return;
    // A drag in progress is settled first. The wiggle it starts again is then stopped with all the
    // others below.
    endDrag();
    // Cleared before the relayout, so that normalize may drop the empty last page.
    editing_ = false;
    engine::cancelMotions(WIGGLE);
    // A cancelled wiggle leaves the icon at whatever angle it had reached.
    for (auto& [key, icon] : icons) icon.swing->rotation = 0;
    if (editButtons_) editButtons_->remove();
    relayout(false);
    saveLayout();
}

// ---- the finger

bool PhoneDevice::iconTouch(PhoneIcon& icon, const Touch& touch) {
    if (layout_.pages.empty()) return false;
    Point at = screen->fromScreen({touch.x, touch.y});
    // The timer of the long press fires between touches, so the finger's latest position has to be
    // kept for it.
    lastTouch_ = at;
    switch (touch.phase) {
    case Touch::BEGAN:
        if (busy) return false;
        pressStart_ = at;
        // Already in edit mode there is no long press to wait for: the icon is remembered, and the
        // drag starts once the finger has gone further than DRAG_FROM.
        if (editing_) {
            icon.tile->capture();
            pressed_ = icon.key;
            return true;
        }
        engine::cancel(pressTimer_);
        // The reference must stay good until the timer fires, so the entry in icons may not go
        // away before then.
        pressTimer_ = engine::after(LONG_PRESS, [this, &icon] {
            pressTimer_ = 0;
            if (busy) return;
            kit::haptic();
            // This sets every icon wiggling, and beginDrag then stills the one that is held. The
            // other way round it would wiggle under the finger.
            startEditing();
            icon.tile->capture();
            beginDrag(icon, lastTouch_);
        });
        return false;
    case Touch::MOVED:
        if (dragged_ == &icon) {
            updateDrag(at);
            return true;
        }
        // A finger that wanders means a swipe or a scroll, not a long press.
        if (pressTimer_ && way(pressStart_, at) > HELD_STILL) {
            engine::cancel(pressTimer_);
            pressTimer_ = 0;
        }
        if (editing_ && pressed_ == icon.key && way(pressStart_, at) > DRAG_FROM) {
            beginDrag(icon, pressStart_); // where the finger holds it, however far it has come since
            updateDrag(at);
        }
        return editing_;
    default:
        engine::cancel(pressTimer_);
        pressTimer_ = 0;
        pressed_.clear();
        if (dragged_ == &icon) endDrag();
        return editing_;
    }
}

void PhoneDevice::beginDrag(PhoneIcon& icon, Point finger) {
    if (dragged_) return;
    dragged_ = &icon;
    if (!dragLayer_) dragLayer_ = screen->add<Group>();
    dragLayer_->toFront();
    engine::cancelMotion(icon.move);
    engine::cancelMotions(icon.swing);
    icon.swing->rotation = 0;
    engine::cancelMotions(icon.body); // pressed no more
    icon.body->xScale = icon.body->yScale = 1;
    // The offset below is taken after this move, because only then are the group's coordinates
    // those of the drag layer, which can be compared with the finger's.
    icon.group->moveTo(dragLayer_, true);
    dragOffset_ = {icon.group->x - finger.x, icon.group->y - finger.y};
    if (icon.label) icon.label->visible = false;
    Ref<Group> group = icon.group;
    engine::move(group, {.xScale = 1.15, .yScale = 1.15, .alpha = 0.92},
                 {.time = motion::enabled() ? 140.0 : 0, .easing = ease::outQuad});
}

// Works from the icon's centre, not the finger, and needs a dragged icon. The place returned is
// one the layout can take without a gap.
HomeLayout::Place PhoneDevice::dropTarget(Point at) const {
    HomeLayout::Place from = layout_.whereIs(dragged_->key);
    auto nearest = [&](int count, auto placeOf) {
        int best = 1;
        for (int i = 2; i <= count; i++)
            if (std::abs(placeOf(i) - at.x) < std::abs(placeOf(best) - at.x)) best = i;
        return best;
    };
    if (at.y > options_.dockY - ICON / 2 - 14) {
        int count = int(layout_.dock.size());
        // An app from a page makes the dock one longer, up to its capacity. In a full dock the
        // nearest of the four is chosen, and moveApp exchanges the two.
        if (from.page > 0) count = std::min(int(DOCK_CAPACITY), count + 1);
        return {0, nearest(count, [&](int i) { return dockSlot(i, count).x; })};
    }
    double first = options_.gridTop(page_) + ICON / 2 + TOP_SPACE;
    // Adding 0.5 before the floor picks the nearest row: with rows of 80, a point 50 below the
    // first row's centre gives floor(1.125) = 1.
    int row = std::clamp(int(std::floor((at.y - first) / options_.row + 0.5)), 0, rowsOn(page_) - 1);
    int column = nearest(COLUMNS, options_.column);
    // An app from elsewhere may stand one behind the last. On a page of five, row 2 and column 3
    // ask for 11 and get 6, or 5 if the app is already there.
    int count = int(layout_.pages[size_t(page_) - 1].size()) + (from.page == page_ ? 0 : 1);
    return {page_, std::clamp(row * COLUMNS + column, 1, count)};
}

void PhoneDevice::updateDrag(Point finger) {
    if (!dragged_) return;
    Point at{finger.x + dragOffset_.x, finger.y + dragOffset_.y};
    dragged_->group->x = at.x;
    dragged_->group->y = at.y;
    bool left = at.x<EDGE_ZONE, right = at.x> W - EDGE_ZONE;
    if ((left || right) && at.y < options_.dockY - ICON) {
        // One timer runs at a time, and movement within the zone doesn't restart it. After it has
        // fired, the next movement there starts another, so pages can be turned one after the
        // other.
        if (!edgeTimer_)
            edgeTimer_ = engine::after(EDGE_DWELL, [this, step = left ? -1 : 1] {
                edgeTimer_ = 0;
                if (int next = page_ + step; next >= 1 && next <= pages()) showPage(next);
            });
    } else {
        engine::cancel(edgeTimer_);
        edgeTimer_ = 0;
    }
    HomeLayout::Place to = dropTarget(at);
    // The layout changes during the drag, and the other icons make room at once. Comparing first
    // spares a relayout for each small movement within the same place.
    if (to != layout_.whereIs(dragged_->key) && layout_.moveApp(dragged_->key, to)) relayout(false);
}

void PhoneDevice::endDrag() {
    if (!dragged_) return;
    engine::cancel(edgeTimer_);
    edgeTimer_ = 0;
    PhoneIcon& icon = *dragged_;
    // Cleared before the relayout, or place would leave the icon in the drag layer.
    dragged_ = nullptr;
    Ref<Group> group = icon.group;
    // Ends the growing begun in beginDrag. It must come before the relayout, whose slide to the
    // slot it would otherwise cancel too.
    engine::cancelMotions(group);
    engine::move(group, {.xScale = 1, .yScale = 1, .alpha = 1},
                 {.time = motion::enabled() ? 180.0 : 0, .easing = ease::outQuad});
    relayout(false);
    if (editing_) wiggle(icon, 1);
    saveLayout();
}

} // namespace game::ui::iphone
