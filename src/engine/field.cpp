// Text fields and boxes: the keyboard, the caret and what a finger does in them.
#include "engine/app.h"
#include "engine/base/utf8.h"
#include "engine/inside.h"
#include "engine/paint/canvas.h"
#include "engine/time.h"
#include "engine/widgets.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

namespace engine {

namespace {

constexpr double BLINK = 530;      // milliseconds
constexpr double DOUBLE_TAP = 350; // milliseconds
constexpr double CARET = 1.5;      // width, units
constexpr double DRAG_FROM = 4;    // units along a line that select text

// The one field that has the keyboard. Typed text, keys and unfinished input all go to whatever
// this handle names, and an empty handle makes them fall away.
Ref<TextField> focusedField;
// With a window it is in use too: copying writes it beside the system's clipboard, and pasting
// refreshes it from there first.
std::string clipboard; // without a window

// Covers the invisible helpers as well: variation selector, joiner, keycap mark and tags. Without
// them a refused emoji would leave its unseen remains in the text.
bool isEmoji(char32_t c) {
    return (c >= 0x1F000 && c <= 0x1FAFF) || (c >= 0x2600 && c <= 0x27BF) || (c >= 0x2B00 && c <= 0x2BFF) ||
           c == 0xFE0F || c == 0x200D || c == 0x20E3 || (c >= 0xE0020 && c <= 0xE007F);
}

// The line break has to be asked for first, as the next test refuses it with the other control
// characters. Letters pass one code point at a time, so the rules know nothing of their
// neighbours.
bool allowed(char32_t c, const FieldOptions& options) {
    if (c == '\n') return options.several;
    if (c < 0x20 || c == 0x7F) return false;
    if (options.noEmoji && isEmoji(c)) return false;
    // strchr looks only at the low byte, so without the test for 0x80 a letter such as U+0130
    // would pass as "0" (0x30).
    auto among = [c](const char* few) { return c < 0x80 && std::strchr(few, int(c)); };
    switch (options.keyboard) {
    case Keyboard::NUMBER: return among("0123456789.,-");
    case Keyboard::PHONE: return among("0123456789+*#,;-() ");
    case Keyboard::EMAIL: return c != ' ';
    case Keyboard::TEXT: return true;
    }
    return true;
}

} // namespace

struct TextField::State {
    FieldOptions options;
    std::string text;
    std::string composed;        // what an input method is still making, drawn at the caret
    // The caret is the end that moves, the other stays where the selection began. Either can be
    // the greater: selecting one step left from 5 gives caret 4, fixed 5, hence from() and to().
    size_t caret = 0, fixed = 0; // bytes; the selection lies between them
    double scrolled = 0;         // along the line, or down in a box
    bool caretShown = true;
    Timer blink = 0;
    // So far back that a first tap can't count as the second of a pair.
    double tapped = -1e9; // when, for double taps
    double dragFrom = 0;
    enum { NOTHING, SELECTS, SCROLLS } drag = NOTHING;
    Label placeholder; // passes the game's hooks for texts and fonts; never on the display

    // Relies on the order of the members: `options` comes first, so it is filled by the time the
    // text and the placeholder are read from it.
    explicit State(FieldOptions given)
        : options(std::move(given)), text(options.text), placeholder(options.placeholder, {options.font}) {
        caret = fixed = text.size();
    }

    size_t from() const { return std::min(caret, fixed); }
    size_t to() const { return std::max(caret, fixed); }
};

TextField::TextField(double width, double height, FieldOptions options)
    : w(this, width), h(this, height), state_(std::make_unique<State>(std::move(options))) {
    name = state_->options.placeholder;
    anchorX = anchorY = 0.5;
    onTouch([this](const Touch& touch) { return touched(touch); });
    onTap([this](const Tap& tap) { return tapped(tap); });
}

// The timer's function uses its handle without asking whether the field still exists, so it must
// not outlive the field.
TextField::~TextField() { cancel(state_->blink); }

const std::string& TextField::text() const { return state_->text; }
size_t TextField::length() const { return utf8::count(state_->text); }
Box TextField::bounds() const { return {-anchorX * w, -anchorY * h, w, h}; }
void TextField::setSize(double width, double height) { w = width, h = height; }
bool TextField::hit(Point own) const { return bounds().contains(own); }

// Neither asks `onEdit` nor tells `onChanged`, and applies no limit or keyboard rules; those
// belong to what the player enters. With the caret at 2, cutting "hello" to "hel" leaves it at 2,
// cutting to "h" moves it to 1, and any other text puts it at the end.
void TextField::setText(const std::string& text) {
    State& s = *state_;
    bool onlyCut = s.text.starts_with(text); // then the caret stays where the player types
    s.text = utf8::valid(text) ? text : utf8::repair(text);
    s.composed.clear();
    s.caret = s.fixed = onlyCut ? std::min(s.caret, s.text.size()) : s.text.size();
    follow();
}

// ---- where things stand

std::string TextField::shown() const {
    std::string text = line();
    return text.empty() ? state_->placeholder.text : text;
}

// The text as it is drawn and measured: unfinished input stands at the caret, and a hidden field
// has one dot for each code point. Places in it differ from those in the stored text, so they must
// pass through toShown() and fromShown().
std::string TextField::line() const {
    const State& s = *state_;
    std::string text = s.text;
    text.insert(s.caret, s.composed);
    if (!s.options.hidden) return text;
    std::string dots;
    for (size_t i = utf8::count(text); i > 0; --i) dots += "•";
    return dots;
}

// From a place in the text to the same place in what is shown, and back.
size_t TextField::toShown(size_t at) const {
    if (!state_->options.hidden) return at;
    // A dot takes three bytes: place 3 in a hidden "aé", after two characters, becomes 6.
    // Unfinished input isn't counted here; callers add it.
    return utf8::count(std::string_view(state_->text).substr(0, at)) * std::string_view("•").size();
}

size_t TextField::fromShown(size_t at) const {
    if (!state_->options.hidden) return std::min(at, state_->text.size());
    // The way back: byte 6 of the dots is two characters, and those take three bytes in "aé".
    return utf8::cut(state_->text, at / std::string_view("•").size()).size();
}

TextStyle TextField::style() const {
    const State& s = *state_;
    TextStyle style{.font = s.placeholder.font, .size = s.options.size};
    // Only a box wraps. A single line may grow wider than the field and is then scrolled, and its
    // alignment is worked out in origin().
    if (s.options.several) style.wrap = w, style.align = s.options.align;
    return style;
}

// Top left of the text in the field's own coordinates; drawing, the caret's place and touches all
// start from it, so that they agree.
Point TextField::origin(const std::string& text) const {
    const State& s = *state_;
    Box box = bounds();
    if (s.options.several) return {box.x, box.y - s.scrolled};
    // An empty line is as high as one with letters.
    Size size = measure(text.empty() ? "X" : text, style());
    double width = text.empty() ? 0 : size.width, free = w - width;
    // Alignment counts only while line and caret fit; after that the scroll decides. With w 200
    // and a line of 120, 80 are free: centred it starts at 40, on the right at 78.5, which leaves
    // the caret its 1.5 inside the clip.
    double left = free < CARET                       ? -s.scrolled
                  : s.options.align == Align::CENTER ? free / 2
                  : s.options.align == Align::RIGHT  ? free - CARET
                                                     : 0;
    return {box.x + left, box.y + (h - size.height) / 2};
}

// Scrolls so that the caret is seen, and shows it at once.
void TextField::follow() {
    State& s = *state_;
    std::string text = line();
    Size size = measure(text, style());
    Box caret = inside::caret(text, style(), toShown(s.caret) + s.composed.size());
    double at = s.options.several ? caret.y : caret.x, end = s.options.several ? caret.bottom() : caret.x + CARET;
    double window = s.options.several ? h : w, length = s.options.several ? size.height : size.width + CARET;
    // Moves no further than needed. In a window of 100, a caret from 150 to 151.5 pulls a scroll
    // of 0 to 51.5, while a scroll of 60 stays. The inner max keeps the limits in order when the
    // window is smaller than the caret.
    s.scrolled = std::clamp(s.scrolled, end - window, std::max(at, end - window));
    // Afterwards the scroll is held within the text, so that no gap stays at the end when letters
    // are deleted.
    s.scrolled = std::clamp(s.scrolled, 0.0, std::max(0.0, length - window));
    s.caretShown = true;
    changed();
}

// Paints from back to front within the clip: hint, selection, letters, the line under unfinished
// input, caret. Selection and caret show only with the focus.
void TextField::draw(Canvas& canvas) const {
    const State& s = *state_;
    bool focus = focused();
    std::string text = line();
    TextStyle style = this->style();
    canvas.pushClip(bounds(), 0);
    Point from = origin(text);
    if (text.empty()) {
        // Fades behind the caret, but stays: the player still sees what is asked for.
        Point place = from;
        const std::string& hint = s.placeholder.text;
        if (!s.options.several) {
            // origin() counted an empty line as 0 wide, so the hint has to be aligned by its own
            // width. In a box the style already aligns it.
            double free = std::max(0.0, w - measure(hint, style).width);
            place.x = bounds().x + (s.options.align == Align::CENTER  ? free / 2
                                    : s.options.align == Align::RIGHT ? free
                                                                      : 0);
        }
        canvas.text(hint, style, s.options.color.withAlpha(s.options.color.a * 0.45), place);
    }
    // Takes places relative to the text's top left, as inside::caret and inside::marked give them.
    auto bar = [&](double x, double y, double width, double height, const Color& color) {
        Path path;
        path.box = {from.x + x, from.y + y, width, height};
        canvas.shape(path, color, {});
    };
    if (focus)
        for (const Box& box : inside::marked(text, style, toShown(s.from()), toShown(s.to())))
            bar(box.x, box.y, box.width, box.height, {0.25, 0.5, 1, 0.45});
    // A very long line is drawn in pieces, and only where it can be seen: as a whole it fits into no picture.
    constexpr size_t PIECE = 256; // characters
    size_t drawn = 0;
    // Compares bytes, while a piece is cut by characters. 600 plain letters give pieces of 256 and
    // 256 and leave 88 for below; with longer characters a piece may already take all that is
    // left.
    while (!s.options.several && text.size() - drawn > PIECE) {
        std::string piece = utf8::cut(std::string_view(text).substr(drawn), PIECE);
        // Measured in the whole line rather than summed up from the pieces, so that each piece
        // lies where the caret and the selection expect it.
        double x = from.x + inside::caret(text, style, drawn).x;
        if (x < bounds().right() && x + measure(piece, style).width > bounds().x)
            canvas.text(piece, style, s.options.color, {x, from.y});
        drawn += piece.size();
    }
    // Draws the rest of a line, or a box's text as a whole, since the loop passes boxes by.
    if (drawn < text.size()) {
        double x = drawn > 0 ? inside::caret(text, style, drawn).x : 0;
        canvas.text(text.substr(drawn), style, s.options.color, {from.x + x, from.y});
    }
    if (focus)
        for (const Box& box : inside::marked(text, style, toShown(s.caret), toShown(s.caret) + s.composed.size()))
            bar(box.x, box.bottom() - 1, box.width, 1, s.options.color);
    if (focus && s.caretShown) {
        // An empty text borrows the height of a letter, as origin() does, so the caret stands
        // where the first letter will.
        Box caret = inside::caret(text.empty() ? "X" : text, style,
                                  text.empty() ? 0 : toShown(s.caret) + s.composed.size());
        bar(caret.x, caret.y, CARET, caret.height, s.options.color);
    }
    canvas.pop();
}

// ---- focus

bool TextField::focused() const { return focusedField.get() == this; }

// The former field hears that it has ended before this one hears that it has begun. A field that
// already has the focus returns at once, so its listener isn't told twice and no second blink
// timer starts.
void TextField::focus() {
    if (focused()) return;
    inside::dropFocus(true);
    focusedField = *this;
    State& s = *state_;
    s.caretShown = true;
    s.blink = every(
        BLINK, 0,
        [self = Ref<TextField>(*this)](int) {
            self->state_->caretShown = !self->state_->caretShown;
            self->changed();
        },
        Owner::NONE);
    changed();
    tell(onBegan);
}

void TextField::blur() {
    // Without the question, a field that isn't focused would take the keyboard from another one.
    if (focused()) inside::dropFocus(true);
}

void TextField::tell(const std::function<void()>& listener) {
    // Runs a copy, because the listener may assign another function to the very property it was
    // called from.
    if (auto copy = listener) inside::call(inside::ownerOf(*this), "text field", copy);
}

void inside::dropFocus(bool withEvents) {
    // The focus is emptied before any listener runs, so `onEnded` finds the field without it and
    // may focus another. Unfinished input is dropped, not entered, and the selection shrinks to
    // the caret.
    TextField* field = std::exchange(focusedField, nullptr).get();
    if (!field) return;
    TextField::State& s = *field->state_;
    cancel(s.blink);
    s.composed.clear();
    s.fixed = s.caret;
    field->changed();
    if (withEvents) field->tell(field->onEnded);
}

bool inside::wantsKeyboard() { return bool(focusedField); }

Box inside::caretOnScreen() { return focusedField ? focusedField->caretOnScreen() : Box{}; }

Box TextField::caretOnScreen() const {
    std::string text = line();
    // Leaves out the length of the unfinished input, so the place given is where that input starts
    // and doesn't wander as it grows.
    Box caret = inside::caret(text, style(), toShown(state_->caret));
    Point from = origin(text), place = toScreen({from.x + caret.x, from.y + caret.y});
    return {place.x, place.y, CARET, caret.height};
}

// ---- edits

// Replaces the bytes between two places, unless the game refuses.
bool TextField::replace(size_t from, size_t to, const std::string& with) {
    State& s = *state_;
    std::string next = s.text.substr(0, from) + with + s.text.substr(to);
    // With a selection it goes on even if the text stays the same: typing "a" over a marked "a"
    // must still end the selection and move the caret.
    if (next == s.text && s.from() == s.to()) return false;
    if (auto ask = onEdit) {
        bool agreed = false;
        // The game may remove the field while it is asked, hence the handle. `agreed` starts as
        // false, so a call that fails before it answers counts as a refusal. Until then nothing in
        // the field has changed.
        Ref<TextField> self = *this;
        inside::call(inside::ownerOf(*this), "text field", [&] { agreed = ask(next); });
        if (!self || !agreed) return false;
    }
    s.text = std::move(next);
    s.caret = s.fixed = from + with.size();
    follow();
    // Passes a copy of the text, so the listener's argument stays the same even if it sets the
    // field's text anew.
    if (auto told = onChanged) tell([told, text = s.text] { told(text); });
    return true;
}

// The way in for typed and pasted text and for a box's line breaks: repairs it, drops what the
// field doesn't allow, cuts it to the room left and puts it in place of the selection.
void TextField::insert(const std::string& typed) {
    State& s = *state_;
    std::string fits;
    // Nobody writes more by hand, and a pasted book would stop whatever draws it or looks for it.
    const size_t usual = s.options.several ? 2000 : 200, most = s.options.most > 0 ? s.options.most : usual;
    // Marked characters are about to go, so they don't use up room: with a limit of 10, ten
    // characters and three of them marked, three new ones fit.
    const size_t others =
        utf8::count(s.text) - utf8::count(std::string_view(s.text).substr(s.from(), s.to() - s.from()));
    // setText() may have gone beyond the limit; a plain difference would then wrap round to a huge
    // number.
    size_t room = most > others ? most - others : 0;
    std::string text = utf8::valid(typed) ? typed : utf8::repair(typed);
    for (size_t at = 0; at < text.size() && room > 0; at = utf8::next(text, at)) {
        char32_t c = utf8::decode(text, at);
        // Has to come before allowed(), which would drop the break and join the words on both
        // sides of it.
        if (c == '\n' && !s.options.several) c = ' '; // pasted lines become one
        // Refused characters cost no room, so later ones can still take it.
        if (!allowed(c, s.options)) continue;
        fits += utf8::encode(c);
        --room;
    }
    s.composed.clear();
    if (!fits.empty()) {
        replace(s.from(), s.to(), fits);
    } else {
        // Nothing is entered and the selection stays, but unfinished input may just have vanished
        // from the line, so scroll and picture must follow.
        follow();
    }
}

void TextField::moveCaret(size_t to, bool selecting) {
    State& s = *state_;
    s.caret = to;
    if (!selecting) s.fixed = to;
    follow();
}

void TextField::press(inside::EditKey key, bool selecting) {
    using inside::EditKey;
    State& s = *state_;
    bool selected = s.from() != s.to();
    const std::string& text = s.text;
    auto line = [&](int down) {
        if (!s.options.several) return down < 0 ? size_t(0) : text.size();
        Box caret = inside::caret(text, style(), s.caret);
        // Aims at the middle of the neighbouring line. From a caret at y 40 with height 20, down
        // gives 70 and up gives 30. Beyond the first or last line the caret goes to the start or
        // end of the text, as it does in a single line.
        double y = caret.y + caret.height * (0.5 + down);
        if (y < 0) return size_t(0);
        if (y > measure(text, style()).height) return text.size();
        return inside::caretAt(text, style(), {caret.x, y});
    };
    auto lineEnd = [&](double x) {
        if (!s.options.several) return x > 0 ? text.size() : size_t(0);
        Box caret = inside::caret(text, style(), s.caret);
        // Asks for the place at this x at the caret's own height, so in a wrapped text Home and
        // End stop at the line as it is seen.
        return inside::caretAt(text, style(), {x, caret.y + caret.height / 2});
    };
    auto copy = [&] {
        if (!selected || s.options.hidden) return; // hidden letters stay hidden
        clipboard = text.substr(s.from(), s.to() - s.from());
        if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(clipboard.c_str());
    };
    switch (key) {
    case EditKey::BACKSPACE:
        if (selected) {
            replace(s.from(), s.to(), "");
        } else if (s.caret > 0) {
            replace(inside::stopBefore(text, s.caret), s.caret, "");
        }
        break;
    case EditKey::DELETE:
        if (selected) {
            replace(s.from(), s.to(), "");
        } else if (s.caret < text.size()) {
            replace(s.caret, inside::nextStop(text, s.caret), "");
        }
        break;
    case EditKey::LEFT:
        // Without selecting, an arrow only closes the selection at its own side: with 2 to 5
        // marked, left leads to 2 and right to 5, with no further step.
        if (selected && !selecting) {
            moveCaret(s.from(), false);
        } else if (s.caret > 0) {
            moveCaret(inside::stopBefore(text, s.caret), selecting);
        }
        break;
    case EditKey::RIGHT:
        if (selected && !selecting) {
            moveCaret(s.to(), false);
        } else if (s.caret < text.size()) {
            moveCaret(inside::nextStop(text, s.caret), selecting);
        }
        break;
    case EditKey::UP: moveCaret(line(-1), selecting); break;
    case EditKey::DOWN: moveCaret(line(1), selecting); break;
    case EditKey::HOME: moveCaret(lineEnd(0), selecting); break;
    case EditKey::END: moveCaret(lineEnd(w), selecting); break;
    case EditKey::RETURN:
        if (s.options.several) {
            // Goes through insert(), so a line break counts towards the limit and can be refused
            // by the game.
            insert("\n");
        } else if (onSubmitted) {
            // The field keeps the keyboard after this; only a field without such a listener gives
            // it up on return.
            tell(onSubmitted);
        } else {
            blur();
        }
        break;
    case EditKey::ESCAPE: blur(); break;
    case EditKey::SELECT_ALL:
        // The fixed end goes to the start first; moving the caret as a selecting step then leaves
        // it there.
        s.fixed = 0;
        moveCaret(text.size(), true);
        break;
    case EditKey::COPY: copy(); break;
    case EditKey::CUT:
        copy();
        // A hidden field isn't cut, since copy() has kept nothing of it and the text would be
        // lost.
        if (selected && !s.options.hidden) replace(s.from(), s.to(), "");
        break;
    case EditKey::PASTE:
        if (SDL_WasInit(SDL_INIT_VIDEO))
            if (char* pasted = SDL_GetClipboardText()) {
                // Copied at once, because SDL's string has to be given back with SDL_free. When
                // SDL gives none, the last own copy is pasted.
                clipboard = pasted;
                SDL_free(pasted);
            }
        insert(clipboard);
        break;
    }
}

void inside::typed(const std::string& text) {
    // The outer call keeps a field that a listener removes from being destroyed while insert() is
    // still working on it.
    call(0, "typing", [&] {
        if (TextField* field = focusedField.get()) field->insert(text);
    });
}

// Replaces the whole of the earlier unfinished input and leaves the stored text alone, so the game
// is neither asked nor told until the input arrives through insert().
void TextField::compose(const std::string& unfinished) {
    state_->composed = utf8::valid(unfinished) ? unfinished : utf8::repair(unfinished);
    follow();
}

void inside::composing(const std::string& text) {
    if (TextField* field = focusedField.get()) field->compose(text);
}

void inside::pressed(EditKey key, bool selecting) {
    call(0, "typing", [&] {
        if (TextField* field = focusedField.get()) field->press(key, selecting);
    });
}

// ---- fingers

size_t TextField::placeAt(Point screen) const {
    Point own = fromScreen(screen);
    std::string text = line();
    if (text.empty()) return 0;
    Point from = origin(text);
    return fromShown(inside::caretAt(text, style(), {own.x - from.x, own.y - from.y}));
}

bool TextField::tapped(const Tap& tap) {
    State& s = *state_;
    double now = clock::running();
    // Must be asked before focus() below, or a quick second tap on a field that had lost the
    // keyboard in between would mark a word.
    bool twice = focused() && now - s.tapped < DOUBLE_TAP;
    s.tapped = now;
    size_t place = placeAt({tap.x, tap.y});
    Ref<TextField> self = *this;
    focus();
    // Listeners of this field or the former one ran in focus() and may have removed this field.
    if (!self) return true;
    if (twice) { // the word
        auto blank = [&](size_t at) { return s.text[at] == ' ' || s.text[at] == '\n'; };
        // Widens to the nearest blanks: a place of 5 in "see the sea" gives 4 to 7, "the". Going
        // by bytes is fine, as no byte of a longer UTF-8 character equals a space or line break.
        size_t from = place, to = place;
        while (from > 0 && !blank(from - 1)) --from;
        while (to < s.text.size() && !blank(to)) ++to;
        s.fixed = from;
        moveCaret(to, true);
    } else {
        moveCaret(place, false);
    }
    return true;
}

// A finger that moves along the text of a field that has the keyboard selects; one that moves up or down in a box
// scrolls its text, as long as there is more of it. All else is the list's around it.
bool TextField::touched(const Touch& touch) {
    State& s = *state_;
    // Only forgets the last drag. The event isn't consumed, so a list around the field can still
    // start to scroll with this finger.
    if (touch.phase == Touch::BEGAN) {
        s.drag = State::NOTHING;
        return false;
    }
    if (touch.phase != Touch::MOVED) return false;
    double dx = touch.x - touch.startX, dy = touch.y - touch.startY;
    // What a drag does is settled once and holds until the next touch begins, even if the finger
    // changes direction.
    if (s.drag == State::NOTHING) {
        double hidden = s.options.several ? measure(line(), style()).height - h : 0;
        if (focused() && std::abs(dx) > DRAG_FROM && std::abs(dx) > std::abs(dy)) {
            s.drag = State::SELECTS;
            // Starts where the finger came down, not where it is after the first 4 units, so the
            // first letters aren't missed.
            s.fixed = placeAt({touch.startX, touch.startY});
            capture();
        } else if (std::abs(dy) > DRAG_FROM && std::abs(dy) > std::abs(dx) &&
                   (dy > 0 ? s.scrolled > 0 : s.scrolled < hidden)) {
            s.drag = State::SCROLLS;
            // Keeps the text under the finger: scrolled 30 with the finger at 100 gives 130, and
            // at 80 the scroll becomes 50.
            s.dragFrom = s.scrolled + touch.y;
            capture();
        }
    }
    // moveCaret() scrolls to the caret as well, so selecting past the edge brings more of the text
    // into sight.
    if (s.drag == State::SELECTS) moveCaret(placeAt({touch.x, touch.y}), true);
    if (s.drag == State::SCROLLS) {
        double hidden = std::max(0.0, measure(line(), style()).height - h);
        s.scrolled = std::clamp(s.dragFrom - touch.y, 0.0, hidden);
        changed();
    }
    return s.drag != State::NOTHING;
}

} // namespace engine
