/*
 * Draws settings-like pages by adding shapes and labels straight to a parent group, so what is
 * added later lies in front. The functions that stack content take a y and answer the next one,
 * and a page chains them inside the builder that it gives to the scroll view. Colours come from
 * the shared palette, text size, weight and brightness from the phone's preferences; both are read
 * while drawing, so a change shows once the page is drawn anew. One file-wide record of the last
 * tapped switch outlives such a redraw and lets the new switch finish the old one's slide.
 */
#include "ui/ios/list.h"

#include "core/i18n/i18n.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "ui/icons.h"
#include "ui/iphone/draw.h"
#include "ui/motion.h"
#include "ui/phone_prefs.h"

#include <algorithm>
#include <cctype>

namespace game::ui::ios {

namespace ease = engine::ease;
using engine::BLACK, engine::WHITE;
using iphone::draw::box, iphone::draw::disc, iphone::draw::line;

// The middle setting, 2, leaves the size as it is and each step adds or takes 1.5: a base of 16
// becomes 19 at 4 and 13 at 0.
double textSize(double base) { return base + (phone_prefs::number("textSize", 2) - 2) * 1.5; }

// The player's preference makes everything semibold; it cannot make a bold row regular.
const char* font(bool bold) { return bold || phone_prefs::on("bold") ? theme::font::semi : theme::font::regular; }

// ---- the page

static Ref<Rect> cover(Group& parent, Color color) {
    // Reaches 2 beyond the screen on each side, so that no edge shows. Touches pass through it,
    // which matters for the dimming layer: that lies over the whole page.
    theme::ScreenRect screen = theme::screen();
    Ref<Rect> rect = box(parent, screen.centerX, screen.fullTop + screen.fullHeight / 2, screen.width + 4,
                         screen.fullHeight + 4, 0, color);
    rect->takesTouches = false;
    return rect;
}

Ref<Rect> ground(Group& parent) { return cover(parent, C.ground); }

// Black at no more than 0.7, so that a page stays readable at brightness 0; at 0.5 it is 0.35.
// From 0.99 on nothing is added and the answer is an empty reference, which a caller has to
// expect.
Ref<Rect> dim(Group& parent, std::optional<double> brightness) {
    double light = brightness.value_or(phone_prefs::number("brightness", 1));
    if (light >= 0.99) return {};
    return cover(parent, BLACK.withAlpha((1 - light) * 0.7));
}

// The title stands in the middle of the screen, so the wider of the two sides is kept free on
// both. That is why both ends are measured before the title is shrunk.
double navBar(Group& parent, const NavBarOptions& options) {
    constexpr double HEIGHT = 44, GAP = 8, BACK = 24;
    theme::ScreenRect screen = theme::screen();
    double bottom = screen.top + HEIGHT, middle = screen.top + HEIGHT / 2, sides = 0;
    box(parent, screen.centerX, (screen.fullTop + bottom) / 2, screen.width + 4, bottom - screen.fullTop, 0,
        C.ground);
    // Lays an invisible area as high as the bar over a small label, so that it is easier to hit.
    auto area = [&](double x, double width, const Handler& onTap, Ref<Object> what) {
        Ref<Rect> area = box(parent, x, middle, width, HEIGHT, 0, UNSEEN);
        kit::onTap(area, onTap, what);
        return area;
    };

    if (const auto& right = options.right; !right.label.empty()) {
        Ref<Label> label = kit::label(parent, right.label, screen.right - 16, middle,
                                      {.font = right.bold ? theme::font::semi : theme::font::regular,
                                       .size = 16,
                                       .color = right.color.value_or(C.blue),
                                       .anchorX = 1,
                                       .anchorY = 0.5});
        sides = 16 + label->width();
        // The area reaches 8 beyond the label on both sides: a label 40 wide gets an area of 56,
        // which ends 8 before the screen's edge.
        area(screen.right - sides / 2 - 8, label->width() + 16, right.onTap, label);
    }

    Ref<Label> title = kit::label(parent, options.title, screen.centerX, middle,
                                  {.font = theme::font::semi, .size = 16, .color = C.text, .centred = true});
    if (!options.back.empty()) {
        Ref<Group> back = parent.add<Group>();
        back->x = screen.left + 18;
        back->y = middle;
        line(back, {{0, -8}, {-7, 0}, {0, 8}}, 2.6, C.blue);
        Ref<Label> where =
            kit::label(back, options.back, BACK - 18, 0, {.size = 16, .color = C.blue, .anchorY = 0.5});
        // A long title has the bar to itself: then the way back goes without its name.
        if (BACK + where->width() + GAP > (screen.width - 0.9 * title->width()) / 2) where->text = i18n::tr("Back");
        // Measured again here, because the text may just have become shorter.
        sides = std::max(sides, BACK + where->width());
        double width = where->width() + 30;
        area(screen.left + 4 + width / 2, width, options.onBack, back)->name = "back";
    }
    // With 64 taken at the wider side of a screen 390 wide, the title gets 390 - 2 * 72 = 246.
    kit::shrink(title, screen.width - 2 * (sides + GAP), 10, 0.5);
    return bottom;
}

// The view ends `reserve` above the bottom of the screen, which leaves room for something fixed
// below it. The builder runs at once, within this call, and draws in the content's own
// coordinates, starting from 0.
Ref<ScrollView> scroll(Group& parent, double top, const std::function<double(Group&, double)>& build,
                       double reserve) {
    constexpr double END = 40; // free room behind the last row
    theme::ScreenRect screen = theme::screen();
    Ref<ScrollView> view = parent.add<ScrollView>(screen.width, screen.bottom - top - reserve);
    view->x = screen.left;
    view->y = top;
    view->endReserve = END;
    double height = build(view->content(), screen.width);
    motion::cascade(view->content());
    // An invisible mark at the height that the builder answered, so that empty room below the last
    // row belongs to the content too. It is added after the cascade, which therefore deals only
    // with the real rows.
    kit::rect(view->content(), 0, height, 1, 0, BLACK.withAlpha(0));
    return view;
}

Ref<Rect> homeIndicator(Group& parent, Handler onSwipe, std::optional<bool> onLight) {
    theme::ScreenRect screen = theme::screen();
    double y = screen.fullTop + screen.fullHeight - 9;
    // Without `onLight` the palette's own appearance decides, so applyAppearance() has to come
    // first.
    Ref<Rect> bar = box(parent, screen.centerX, y, 134, 5, 2.5, onLight.value_or(light) ? BLACK : WHITE);
    bar->alpha = 0.85;
    // The touch area is much larger than the bar: 34 high, from 25 above the bar's middle down to
    // the very edge of the screen.
    Ref<Rect> area = box(parent, screen.centerX, y - 8, 200, 34, 0, UNSEEN);
    area->name = "home indicator";
    area->onTouch([area, onSwipe = std::move(onSwipe)](const engine::Touch& touch) {
        // Captured, so that the end of a swipe arrives here even when the finger has left the
        // area. Neither way nor distance is looked at, so a plain tap counts as well; a cancelled
        // touch does nothing.
        if (touch.phase == engine::Touch::BEGAN) area->capture();
        if (touch.phase == engine::Touch::ENDED && onSwipe) onSwipe();
        return true;
    });
    return bar;
}

// ---- what stands on it

double largeTitle(Group& parent, double y, const std::string& text) {
    kit::shrink(kit::label(parent, text, MARGIN, y + 2, {.font = theme::font::black, .size = 30, .color = C.text}),
                theme::screen().width - 2 * MARGIN, 18);
    return y + 48;
}

// The lens stands at a fixed place from the parent's left, whatever the width. Its handle starts
// where the ring's edge lies at 45 degrees.
Ref<Rect> searchBox(Group& parent, double y, double width) {
    constexpr double HEIGHT = 36;
    Ref<Rect> field = box(parent, width / 2, y + HEIGHT / 2, width - 2 * MARGIN, HEIGHT, 10, C.field);
    Ref<Circle> lens = disc(parent, 31, y + 16.5, 5, Paint{});
    lens->stroke = engine::Stroke{C.secondary, 1.6};
    line(parent, {{34.6, y + 20.2}, {38, y + 23.6}}, 1.8, C.secondary);
    return field;
}

double search(Group& parent, double y, double width, const std::string& text, Handler onTap) {
    Ref<Rect> field = searchBox(parent, y, width);
    kit::label(parent, text, 46, y + 18, {.size = 16, .color = C.secondary, .anchorY = 0.5});
    if (onTap) kit::onTap(field, std::move(onTap));
    return y + 54;
}

namespace {

// Kept outside of any page, because the switch object itself is gone after a redraw; the row's
// title identifies it. The early start time keeps a switch from counting as just tapped when the
// clock begins near 0.
struct Tapped { // the switch that was tapped last
    std::string title;
    double time = -1000;
} tapped;

// What follows the row's title from the right; answers where that leaves off.
double accessories(Group& parent, const PhoneRow& row, double right, double middle) {
    // The order is fixed: chevron outermost, then switch, then check mark. Each moves `right` by
    // its own width and gap, so a chevron and a check mark together take 18 + 22 = 40 from the
    // texts.
    if (row.chevron) {
        chevron(parent, right - 2, middle);
        right -= 18;
    }
    if (row.toggle) {
        // Its page may be drawn anew by the tap on it: then it still slides to its new place.
        bool moves = engine::clock::running() - tapped.time < 50 && tapped.title == row.title;
        // Title and handler are copied, as the row need not live as long as the switch. The tap is
        // noted before the handler is called, because the handler may draw the page anew and that
        // drawing reads the note.
        auto onChange = [title = row.title, onChange = row.toggle->onChange](bool on) {
            tapped = {title, engine::clock::running()};
            if (onChange) onChange(on);
        };
        bool on = row.toggle->on;
        // A switch that was just tapped is built in its former state and then set to the new one,
        // which makes it slide; otherwise it appears in place.
        auto control = switch_(parent, right - 25.5, middle, moves ? !on : on, onChange);
        if (moves) control->set(on);
        right -= 60;
    }
    if (row.check) {
        line(parent, {{right - 14, middle}, {right - 9, middle + 5}, {right, middle - 6}}, 2.4, C.blue);
        right -= 22;
    }
    return right;
}

// The title from the left, the value from the right. Where there is no room for both, both get smaller.
void texts(Group& parent, const PhoneRow& row, double left, double right, double middle) {
    constexpr double BETWEEN = 10, SMALLEST = 9;
    double room = right - left;
    Ref<Label> title = kit::label(
        parent, row.title, left, row.subtitle.empty() ? middle : middle - 9,
        {.font = font(row.bold), .size = textSize(row.size), .color = row.color.value_or(C.text), .anchorY = 0.5});
    if (row.value.empty()) {
        kit::shrink(title, room, SMALLEST, 0.5);
    } else {
        Ref<Label> value = kit::label(parent, row.value, right, middle,
                                      {.font = font(),
                                       .size = textSize(16),
                                       .color = row.valueColor.value_or(C.secondary),
                                       .anchorX = 1,
                                       .anchorY = 0.5});
        // Both lose half a unit per round and are measured again, until they fit with 10 between
        // them. Each stops at 9 for itself, and the loop ends when both are there, whether they
        // fit or not.
        while (title->width() + BETWEEN + value->width() > room &&
               (title->size > SMALLEST || value->size > SMALLEST))
            for (Label* each : {title.get(), value.get()}) each->size = std::max(SMALLEST, each->size - 0.5);
        // The subtitle has to end before the value too, so it gets only what is left of the room.
        room -= value->width() + BETWEEN;
    }
    if (!row.subtitle.empty())
        kit::shrink(kit::label(parent, row.subtitle, left, middle + 10,
                               {.font = font(), .size = textSize(12.5), .color = C.secondary, .anchorY = 0.5}),
                    room, 8, 0.5);
}

// section() calls this once for the card and again for each row, so it must give the same answer
// for the same row. A height set by the row wins over everything else.
double heightOf(const PhoneRow& row) {
    if (row.height > 0) return row.height;
    if (row.subtitle.empty()) return ROW;
    return row.icon.draw || !row.icon.name.empty() ? 58 : 60;
}

} // namespace

double section(Group& parent, double y, double width, const std::vector<PhoneRow>& rows,
               const SectionOptions& options) {
    constexpr double INSET = 16, RADIUS = 10;
    double left = MARGIN, w = width - 2 * MARGIN;
    auto note = [&](const std::string& text, double y, double wrap) {
        return kit::label(parent, text, left + INSET, y, {.size = 12.5, .color = C.secondary, .width = wrap})
            ->height();
    };
    if (!options.header.empty()) {
        std::string capitals = options.header;
        // Only ASCII letters are raised. Bytes from 128 on are parts of longer UTF-8 characters
        // and would be damaged if changed one by one.
        std::transform(capitals.begin(), capitals.end(), capitals.begin(), [](unsigned char letter) {
            return letter < 128 ? char(std::toupper(letter)) : char(letter);
        });
        note(capitals, y + 4, 0);
        y += 26;
    }
    double height = 0;
    // Summed up beforehand, because the card has to be added before the rows that lie on it.
    for (const PhoneRow& row : rows) height += heightOf(row);
    kit::rect(parent, left, y, w, height, C.cell, RADIUS);

    for (size_t i = 0; i < rows.size(); i++) {
        const PhoneRow& row = rows[i];
        double h = heightOf(row), middle = y + h / 2, from = left + INSET, to = left + w - INSET;
        bool hasIcon = true;
        if (row.icon.draw)
            row.icon.draw(parent, left + 30.5, middle);
        else if (!row.icon.name.empty())
            tile(parent, left + 30.5, middle, 29, row.icon.tile, row.icon.name);
        else
            hasIcon = false;
        // An icon 29 wide around 30.5 ends at 45, so the title begins 14 after it. The separator
        // below starts at the same place.
        if (hasIcon) from = left + 59;
        if (row.onTap) {
            Ref<Rect> area = kit::rect(parent, left, y, w, h, C.cellPressed);
            // Only the outer corners of the first and last row are rounded, so that the pressed
            // colour stays within the card; a single row has all four.
            double top = i == 0 ? RADIUS : 0, bottom = i + 1 == rows.size() ? RADIUS : 0;
            area->corners = {top, top, bottom, bottom};
            area->alpha = 0.01;
            // This only colours the row, the tap handler does the work. Cancelling has to be
            // handled as well, or the row would stay lit when the touch is taken away.
            area->onTouch([area](const engine::Touch& touch) {
                if (touch.phase == engine::Touch::BEGAN) area->alpha = 1;
                if (touch.phase == engine::Touch::ENDED || touch.phase == engine::Touch::CANCELLED)
                    area->alpha = 0.01;
                return false;
            });
            area->onTap([onTap = row.onTap](const engine::Tap&) {
                kit::haptic();
                onTap();
                return true;
            });
        }
        // Drawn after the pressed area, so that a switch lies above it and the colour doesn't
        // cover the texts.
        to = accessories(parent, row, to, middle);
        if (row.center)
            kit::label(
                parent, row.title, left + w / 2, middle,
                {.font = font(), .size = textSize(16), .color = row.color.value_or(C.blue), .centred = true});
        else
            texts(parent, row, from, to, middle);
        y += h;
        // Only between rows, and up to the card's right edge. `y` is already that of the next row
        // here, so the line lies at the very bottom of this one.
        if (i + 1 < rows.size()) kit::rect(parent, from, y - 0.5, left + w - from, 0.5, C.separator);
    }
    if (!options.footer.empty()) y += note(options.footer, y + 7, w - 2 * INSET) + 14;
    // A single plain row at y = 16, without header and footer, answers 16 + 44 + 32 = 92.
    return y + 32;
}

// ---- single pieces

Ref<Rect> tile(Group& parent, double x, double y, double side, Color color, const std::string& icon) {
    // Always opaque, whatever alpha the colour has. Corners and icon grow with the side.
    Ref<Rect> square = box(parent, x, y, side, side, 0.23 * side, color.withAlpha(1));
    if (!icon.empty()) icons::draw(parent, icon, x, y, 0.66 * side);
    return square;
}

void chevron(Group& parent, double x, double y) {
    line(parent, {{x - 4, y - 6.5}, {x + 2, y}, {x - 4, y + 6.5}}, 2.2, C.tertiary);
}

Switch::Switch(Group& parent, double x, double y, bool on) {
    Ref<Group> group = parent.add<Group>();
    group->x = x;
    group->y = y;
    track = box(group, 0, 0, 51, 31, 15.5, C.switchOff);
    knob = disc(group, 0, 0, 13.5, WHITE);
    knob->stroke = engine::Stroke{BLACK.withAlpha(0.08), 0.5}; // parts it from a light track
    // A tap on the knob has to reach the track, which holds the handler.
    knob->takesTouches = false;
    set(on, false);
}

// State and colour change at once, only the knob takes its time. The change handler is not called
// from here, so code can set a switch without setting off its effect.
void Switch::set(bool state, bool animate) {
    on = state;
    track->fill = on ? C.green : C.switchOff;
    // At 10 from the middle the knob, 13.5 in radius, keeps 2 to the track's end, the same as
    // above and below it.
    double x = on ? 10 : -10;
    if (animate && motion::enabled())
        engine::move(knob, {.x = x}, {.time = 180, .easing = ease::outCubic});
    else
        knob->x = x;
}

std::shared_ptr<Switch> switch_(Group& parent, double x, double y, bool on, std::function<void(bool)> onChange) {
    auto control = std::make_shared<Switch>(parent, x, y, on);
    // The handler holds the switch, which therefore lives on with its track even if the caller
    // drops the answer. The state is changed before `onChange` runs, so that a redraw from there
    // finds it settled.
    control->track->onTap([control, onChange = std::move(onChange)](const engine::Tap&) {
        kit::haptic();
        control->set(!control->on);
        if (onChange) onChange(control->on);
        return true;
    });
    return control;
}

} // namespace game::ui::ios
