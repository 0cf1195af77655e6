/*
 * Draws the parts that the Mail screens are put together from: sender pictures, list rows and the
 * bottom toolbar. A row is a front group lying over two coloured halves, and a swipe moves the
 * front aside until its end position decides whether it falls shut, rests open, marks or removes.
 * A side's own action runs first and `onChanged` after it, so the list is drawn anew from what the
 * action has written. Rows of one list share the `Opened` slot, through which a press on one row
 * closes another that rests open. The touch handlers own the row object, so it needs no other
 * owner.
 */
#include "phone/mail/look.h"

#include "core/i18n/arabic.h"
#include "core/i18n/i18n.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "ui/gestures.h"
#include "ui/icons.h"
#include "ui/iphone/draw.h"
#include "ui/motion.h"
#include "ui/people.h"

#include <algorithm>
#include <utility>

namespace game::mail::look {

using namespace ui;
using ios::C;
namespace ease = engine::ease;
namespace font = theme::font;

void avatar(Group& parent, double x, double y, double size, const std::string& name, Color color) {
    constexpr double SHADE = 0.55;
    people::avatar(parent, x, y, size,
                   {.ground = Gradient{color, {color.r * SHADE, color.g * SHADE, color.b * SHADE}},
                    .draw = [&](Group& parent, double x, double y, double size) {
                        // The x, y and size here are those handed to the callback and hide the
                        // outer ones. At a size of 40 the letters are 15.2 high.
                        asWritten(parent, model::initials(name), x, y,
                                  {.font = font::semi, .size = 0.38 * size, .centred = true});
                    }});
}

// The label is made empty and gets its text afterwards, so that kit::label is never handed the
// player's words. In a right-to-left language they pass through arabic::settled first.
Ref<Label> asWritten(Group& parent, const std::string& text, double x, double y, const kit::LabelOptions& options) {
    Ref<Label> label = kit::label(parent, "", x, y, options);
    label->text = i18n::isRTL() ? i18n::arabic::settled(text) : text;
    return label;
}

namespace {

void write(Group& front, double width, const Row& row) {
    constexpr double LEFT = 68, RIGHT = 16;
    if (row.unread) iphone::draw::disc(front, 10, 24, 5, C.blue);
    avatar(front, 40, 32, AVATAR, row.face, row.color);
    ios::chevron(front, width - RIGHT, 22);
    // `right` is the edge up to which the sender's name may reach, and each thing on its line
    // takes its part away. At a width of 390 it starts at 362; a date 50 wide brings it to 304 and
    // a flag to 282, which leaves the name 214.
    double right = width - RIGHT - 12;
    right -=
        kit::label(front, row.date, right, 22, {.size = 14, .color = C.secondary, .anchorX = 1, .anchorY = 0.5})
            ->width() +
        8;
    if (row.flagged) {
        icons::draw(front, "end", right - 7, 22, 14, C.orange);
        right -= 22;
    }
    // The subject stands below the date and the flag, so it gets the full 306 of a row 390 wide.
    double room = width - RIGHT - LEFT;
    auto line = [&](const std::string& text, double y, double width, const char* face, double size) {
        Ref<Label> label =
            asWritten(front, text, LEFT, y, {.font = face, .size = size, .color = C.text, .anchorY = 0.5});
        engine::fitText(label, {.width = width, .smallest = 12.5, .step = 0.5, .ending = "…"});
    };
    line(row.from, 22, right - LEFT, font::semi, 16);
    line(row.subject, 42, room, font::regular, 15);
    asWritten(front, model::shortened(row.preview), LEFT, 53, {.size = 14, .color = C.secondary, .width = room})
        ->lines = 2;
    kit::rect(front, LEFT, ROW - 0.5, width - LEFT, 0.5, C.separator);
}

// A row that a finger moves aside. What its halves lie on shows below it.
class Swiped : public std::enable_shared_from_this<Swiped> {
public:
    Swiped(Group& parent, double width, const Row& row, Opened opened)
        : width(width), sides(row.sides), open(row.onOpen), changed(row.onChanged), opened(std::move(opened)) {
        // Added before the front, so that the front covers it. It stays null in a row without
        // sides, where show() and move() must not be called.
        if (sides) below = parent.add<Group>();
        front = parent.add<Group>();
        ground = kit::rect(front, 0, 0, width, ROW, C.ground);
        write(front, width, row);
    }

    // Kept apart from the constructor because shared_from_this() needs a shared_ptr that already
    // owns the row.
    void listen() {
        auto self = shared_from_this();
        if (sides) {
            half(sides->first, 0, [=] { self->mark(); });
            half(sides->second, 1, [=] { self->remove(); });
            below->visible = false;
            gestures::onSwipe(ground, [=](double dx, bool ended) { self->move(dx, ended); });
        }
        ground->onTouch([=](const engine::Touch& touch) {
            if (touch.phase == engine::Touch::BEGAN) self->press();
            if (touch.phase == engine::Touch::ENDED || touch.phase == engine::Touch::CANCELLED)
                self->ground->fill = C.ground;
            if (touch.phase == engine::Touch::CANCELLED) self->slide(0);
            return false;
        });
        ground->onTap([=](const engine::Tap&) {
            // A tap on a row that rests open only closes it; the mail opens with the next one.
            self->rest != 0 ? self->slide(0) : self->open();
            return true;
        });
    }

private:
    // The icon stands 43 from the outer edge, which is the middle of the 86 that show when the row
    // rests open. The label is held to 78 for the same strip, so ICON and OPEN in move() belong
    // together.
    void half(const Row::Side& side, int place, Handler act) {
        constexpr double ICON = 43; // from the edge
        Ref<Group> half = below->add<Group>();
        kit::rect(half, place * width / 2, 0, width / 2, ROW, side.color)->onTap([act](const engine::Tap&) {
            act();
            return true;
        });
        double x = place == 0 ? ICON : width - ICON;
        icons::draw(half, side.icon, x, ROW / 2 - 9, 22);
        kit::shrink(
            kit::label(half, side.label, x, ROW / 2 + 14, {.font = font::semi, .size = 12, .centred = true}),
            2 * ICON - 8, 8, 0.5);
    }

    void press() {
        ground->fill = C.cellPressed;
        // The slot is emptied before its handler runs, so each closer is called once. A row that
        // rests open itself leaves the slot alone here, and its own tap closes it.
        if (*opened && rest == 0) std::exchange(*opened, {})();
    }

    // Child 0 is the left half and child 1 the right one, in the order in which listen() adds
    // them.
    void show(double x) {
        front->x = x;
        below->visible = x != 0;
        below->child(0).visible = x > 0;
        below->child(1).visible = x < 0;
    }

    // `rest` takes the new place at once, before the motion ends, so a finger that comes down
    // meanwhile counts from where the row is going. Rows without sides end at the check for
    // `below`.
    void slide(double x) {
        rest = x;
        if (!below || front->x == x) return;
        if (!motion::enabled()) return show(x);
        engine::move(front, {.x = x}, {.time = 220, .easing = ease::outCubic, .done = [self = shared_from_this()] {
                                           if (self->front) self->show(self->front->x);
                                       }});
    }

    // `dx` counts from where the row rested. At a width of 390 letting go beyond 136.5 marks,
    // beyond -175.5 removes, and more than 40 to either side rests open at 86. A row resting at 86
    // and pulled back by 50 stands at 36 and falls shut.
    void move(double dx, bool ended) {
        constexpr double OPEN = 86, STAYS = 40;        // how far it rests open, and from where on
        constexpr double MARKS = 0.35, REMOVES = 0.45; // parts of the width
        double x = rest + dx;
        // A slide still under way would pull the front away from the finger.
        engine::cancelMotions(front);
        ground->fill = C.ground;
        show(x);
        if (!ended) return;
        if (x < -REMOVES * width) return remove();
        if (x > MARKS * width) return mark();
        slide(x < -STAYS ? -OPEN : x > STAYS ? OPEN : 0);
        // The closer holds the row weakly: the row owns the slot, and a strong pointer in it would
        // close a ring that keeps both alive.
        if (rest != 0)
            *opened = [row = weak_from_this()] {
                if (auto self = row.lock(); self && self->front) self->slide(0);
            };
    }

    void mark() {
        slide(0);
        sides->first.act();
        changed();
    }

    // The action comes before the motion, so it is done even if the row vanishes on the way. The
    // front is out after 180 ms and the halves have faded at 340 ms; only then is the list told.
    void remove() {
        sides->second.act();
        if (!motion::enabled()) return changed();
        engine::move(front, {.x = -width}, {.time = 180, .easing = ease::inQuad});
        engine::move(below, {.alpha = 0}, {.time = 220, .delay = 120, .done = changed});
    }

    const double width;
    const std::optional<std::pair<Row::Side, Row::Side>> sides;
    const Handler open, changed;
    const Opened opened;
    Ref<Group> below, front;
    Ref<Rect> ground;
    double rest = 0; // where it lies when no finger holds it
};

} // namespace

void row(Group& parent, double width, const Row& row, const Opened& opened) {
    std::make_shared<Swiped>(parent, width, row, opened)->listen();
}

// The bar grows only by what the home indicator needs beyond the room below the screen's bottom.
// With no room there it is 46 + 14 = 60 high; with 34 of it the sum is negative and 46 remain.
double toolbarHeight() {
    constexpr double INDICATOR = 14; // the bar that leads home
    theme::ScreenRect screen = theme::screen();
    return TOOLBAR + std::max(0.0, screen.bottom - screen.fullBottom + INDICATOR);
}

// The kit's own areas can be seen on a light ground.
Ref<Rect> area(Group& parent, double x, double y, double width, Handler onTap, Ref<Object> scaled) {
    constexpr double HEIGHT = 44;
    Ref<Rect> area = kit::rect(parent, x, y, width, HEIGHT, ios::UNSEEN);
    kit::onTap(area, std::move(onTap), scaled);
    return area;
}

Ref<Group> toolbar(Group& layer) {
    theme::ScreenRect screen = theme::screen();
    Ref<Group> bar = layer.add<Group>();
    bar->x = screen.left;
    bar->y = screen.bottom - toolbarHeight();
    // Painted down to the full bottom, so nothing of the list shows below the tools. It reads
    // bar->y, which must be set before.
    kit::rect(bar, 0, 0, screen.width, screen.fullBottom - bar->y, C.bar);
    kit::rect(bar, 0, 0, screen.width, 0.5, C.separator);
    return bar;
}

void tool(Group& toolbar, double x, const std::string& icon, Handler onTap, std::optional<Color> color) {
    constexpr double AREA = 44, SIZE = 21;
    Ref<Image> picture = icons::draw(toolbar, icon, x, TOOLBAR / 2, SIZE, color.value_or(C.blue));
    // From 1 to 45, so its middle is the icon's at 23. The icon's name becomes the area's name.
    area(toolbar, x - AREA / 2, 1, AREA, std::move(onTap), picture)->name = icon;
}

} // namespace game::mail::look
