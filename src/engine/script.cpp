/*
 * Plays the running game as a player would: walks the display to learn which texts and pictures
 * can be seen, aims touches and keys at them, and moves the game's clock so that it can react. A
 * look yields boxes with their text; searches pick one of these, and taps and typing go to its
 * middle. Looks aren't kept, so each search walks the display afresh and sees what the last wait
 * has changed. On top lies a table of named commands, from which one line is run at a time and a
 * whole stream is answered line by line.
 */
#include "engine/script.h"

#include "engine/base/utf8.h"
#include "engine/inside.h"
#include "engine/scene.h"
#include "engine/shapes.h"
#include "engine/time.h"
#include "engine/widgets.h"

#include <algorithm>
#include <cmath>
#include <istream>
#include <limits>
#include <map>
#include <ostream>
#include <sstream>

namespace engine::script {

namespace {

// ---- what is seen

constexpr double SEEN_FROM = 0.05; // opacity
// The slack below 1 lets something that has almost finished fading in count as covering.
constexpr double OPAQUE_FROM = 0.97;

// The overlap of two boxes. When they lie apart the size is held at 0 instead of turning negative:
// 0 to 10 and 20 to 30 give x = 20 and a width of max(0, 10 - 20) = 0. Callers therefore test for
// a size above 0.
Box common(const Box& a, const Box& b) {
    double x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::max(0.0, std::min(a.right(), b.right()) - x),
            std::max(0.0, std::min(a.bottom(), b.bottom()) - y)};
}

// A box may fall short by up to 1 on each side and still cover: one from 0 to 100 covers another
// from -1 to 101.
bool covers(const Box& box, const Box& other) {
    constexpr double EDGE = 1;
    return box.x <= other.x + EDGE && box.y <= other.y + EDGE && box.right() >= other.right() - EDGE &&
           box.bottom() >= other.bottom() - EDGE;
}

// Without a slash or colon the search gives npos, and npos + 1 wraps to 0, so the whole path
// stays.
std::string fileName(const std::string& path) { return path.substr(path.find_last_of("/:") + 1); }

// A gradient counts with its more opaque end, since something of it is seen as long as either end
// is. A paint of none of these kinds counts as 0.
double opacity(const Paint& paint) {
    if (auto* color = std::get_if<Color>(&paint)) return color->a;
    if (auto* gradient = std::get_if<Gradient>(&paint)) return std::max(gradient->from.a, gradient->to.a);
    return std::holds_alternative<PictureFill>(paint) ? 1 : 0;
}

// Nothing can be seen through it. Pictures may have holes, but for photographs.
bool opaque(const Object& object, double alpha) {
    // `alpha` already holds the opacity of all groups above. A turned object never covers, because
    // its upright box on the screen is larger than what it paints.
    if (alpha < OPAQUE_FROM || object.blend != Blend::NORMAL || object.rotation != 0) return false;
    auto photograph = [](const std::string& file) { return file.ends_with(".jpg"); };
    if (auto* image = dynamic_cast<const Image*>(&object)) return photograph(image->file);
    auto* rect = dynamic_cast<const Rect*>(&object);
    if (!rect) return false;
    if (auto* fill = std::get_if<PictureFill>(&rect->fill.get())) return photograph(fill->file);
    // Here the more transparent end decides, the other way round from opacity(): one end that lets
    // something through is enough not to cover.
    if (auto* gradient = std::get_if<Gradient>(&rect->fill.get()))
        return std::min(gradient->from.a, gradient->to.a) >= OPAQUE_FROM;
    return opacity(rect->fill) >= OPAQUE_FROM;
}

// Walks the display in the order in which it is painted, so that what lies above can cover what came before.
class Eye {
public:
    explicit Eye(bool pictures) : pictures_(pictures) {}

    // Sorts by the height of the middles first, then cuts that order into rows and sorts each row
    // by x. The list is moved out at the end, so an Eye is good for one look.
    std::vector<Seen> look() {
        visit(stage(), app::screen(), 1);
        std::stable_sort(seen_.begin(), seen_.end(),
                         [](const Seen& a, const Seen& b) { return a.y + a.height / 2 < b.y + b.height / 2; });
        // Texts whose middles lie within the same line are read from the left.
        for (size_t from = 0, to; from < seen_.size(); from = to) {
            // A row ends at the lowest bottom that all its members share, so a tall text doesn't
            // swallow the line below. With y 0 and height 40 the limit is 40; a text at 15 with
            // height 20 has its middle at 25, joins, and lowers the limit to 35; a middle at 38
            // then starts a new row.
            double bottom = seen_[from].y + seen_[from].height;
            for (to = from + 1; to < seen_.size() && seen_[to].y + seen_[to].height / 2 < bottom; ++to)
                bottom = std::min(bottom, seen_[to].y + seen_[to].height);
            std::stable_sort(seen_.begin() + long(from), seen_.begin() + long(to),
                             [](const Seen& a, const Seen& b) { return a.x < b.x; });
        }
        return std::move(seen_);
    }

private:
    // `window` is the part of the screen that the clips above leave over, and `alpha` the product
    // of the opacities above. Both shrink on the way down.
    void visit(const Group& group, const Box& window, double alpha) {
        for (size_t i = 0; i < group.count(); ++i) {
            Object& object = group.child(i);
            double own = alpha * object.alpha;
            // A group that is skipped takes its children with it. Opacities multiply: a child of
            // 0.2 in a group of 0.2 has 0.04 and is left out.
            if (!object.visible || own < SEEN_FROM || object.xScale == 0 || object.yScale == 0) continue;
            Box box = common(object.screenBounds(), window);
            if (auto* inner = dynamic_cast<Group*>(&object)) {
                Box within = window;
                const Box& clip = inner->clip;
                // A clip without width means that the group doesn't clip.
                if (clip.width > 0) {
                    // Under a negative scale the two corners change sides on the screen, hence the
                    // smaller coordinate and the absolute size.
                    Point a = inner->toScreen({clip.x, clip.y}), b = inner->toScreen({clip.right(), clip.bottom()});
                    within = common(
                        window, {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)});
                }
                if (pictures_ && !inner->name.empty()) add(object, box, inner->name);
                // Only the clip decides whether the children are visited. The group's own box
                // doesn't, since children are judged by their own boxes.
                if (within.width > 0 && within.height > 0) visit(*inner, within, own);
                continue;
            }
            if (box.width <= 0 || box.height <= 0) continue;
            // Removing comes before adding, or an opaque picture would cover itself. This happens
            // for objects without a text too: a plain rectangle adds nothing, but hides what was
            // painted before it.
            if (opaque(object, own))
                std::erase_if(seen_, [&](const Seen& seen) { return covers(box, toBox(seen)); });
            add(object, box, pictures_ ? pictureOf(object, own) : textOf(object, own));
        }
    }

    static Box toBox(const Seen& seen) { return {seen.x, seen.y, seen.width, seen.height}; }

    // Every leaf comes through here, and those without a text drop out. At least 2 in width must
    // be left, and in height 4 or half the object, whichever is less: a text 20 high needs 4, one
    // 6 high needs 3.
    void add(Object& object, const Box& box, const std::string& text) {
        // Of what is nearly scrolled away only a sliver is left; nobody reads that.
        if (text.empty() || box.width < 2 || box.height < std::min(4.0, object.screenBounds().height / 2)) return;
        seen_.push_back({box.x, box.y, box.width, box.height, text, object});
    }

    // A label also counts as unseen when its own paint is too faint, even if the object isn't.
    static std::string textOf(const Object& object, double alpha) {
        if (auto* label = dynamic_cast<const Label*>(&object))
            return alpha * opacity(label->fill) < SEEN_FROM ? "" : label->text.get();
        if (auto* field = dynamic_cast<const TextField*>(&object)) return field->shown();
        return {};
    }

    // A name goes before the file. An Image is given its file's name when it is built, so its file
    // is asked only when that name has been emptied. Text fields are left to texts().
    static std::string pictureOf(const Object& object, double alpha) {
        if (dynamic_cast<const TextField*>(&object)) return {};
        if (!object.name.empty()) return object.name;
        if (auto* image = dynamic_cast<const Image*>(&object))
            return alpha * image->tint->a < SEEN_FROM ? "" : fileName(image->file);
        if (auto* shape = dynamic_cast<const Shape*>(&object))
            if (auto* fill = std::get_if<PictureFill>(&shape->fill.get())) return fileName(fill->file);
        return {};
    }

    bool pictures_;
    std::vector<Seen> seen_;
};

Point middle(const Seen& seen) { return {seen.x + seen.width / 2, seen.y + seen.height / 2}; }

// Two passes, so that exact matches come first and each group keeps its reading order: of "Play
// again" and "Play", looking for "Play" gives the second one first.
std::vector<Seen> matches(const std::vector<Seen>& all, const std::string& text) {
    std::vector<Seen> found;
    for (const Seen& seen : all)
        if (seen.text == text) found.push_back(seen);
    for (const Seen& seen : all)
        if (seen.text != text && seen.text.find(text) != std::string::npos) found.push_back(seen);
    return found;
}

// Calls `visit` for all fields on the display, seen or not.
void eachField(const Group& group, const std::function<void(TextField&)>& visit) {
    for (size_t i = 0; i < group.count(); ++i) {
        Object& object = group.child(i);
        if (auto* inner = dynamic_cast<Group*>(&object)) eachField(*inner, visit);
        if (auto* field = dynamic_cast<TextField*>(&object)) visit(*field);
    }
}

// Fields that show something come first, in reading order; empty ones follow in the order of the
// display.
std::vector<Seen> seenFields() {
    std::vector<Seen> fields = texts();
    std::erase_if(fields, [](const Seen& seen) { return !dynamic_cast<TextField*>(seen.object.get()); });
    // An empty field without a placeholder shows no text, but can be typed into.
    eachField(stage(), [&](TextField& field) {
        // A field that shows something was already judged by texts(), and adding it here could
        // list it twice or bring back a covered one.
        if (!field.shown().empty() || !field.onDisplay()) return;
        Box box = common(field.screenBounds(), app::screen());
        // The walk of the Eye gives no entry for an empty field, so whether a touch reaches its
        // middle takes the place of the test for covering.
        if (box.width > 0 && box.height > 0 &&
            inside::reaches(field, {box.x + box.width / 2, box.y + box.height / 2}))
            fields.push_back({box.x, box.y, box.width, box.height, "", field});
    });
    return fields;
}

// Tries the field's own name or shown text before any label, so a label can't draw the choice away
// from a field that is called exactly that.
std::optional<Seen> findField(const std::string& name) {
    std::vector<Seen> fields = seenFields();
    // Without a name there must be exactly one field; with two, nothing is chosen rather than the
    // first.
    if (name.empty()) return fields.size() == 1 ? std::optional(fields[0]) : std::nullopt;
    for (const Seen& field : fields)
        if (field.object->name == name || field.text == name) return field;
    // The field that is nearest to the label: on its right or below it.
    std::optional<Seen> nearest;
    double least = std::numeric_limits<double>::infinity();
    // Exact labels are tried first, and only a smaller distance replaces a choice, so at equal
    // distance the exact label wins.
    for (const Seen& label : matches(texts(), name))
        for (const Seen& field : fields) {
            // The gaps from the label's right and lower edges, where an overlap counts as 0. A
            // label at 10, 100 of size 50 by 20 and a field at 80, 95 give 20 to the right and -25
            // below, so 20 in all.
            double right = field.x - (label.x + label.width), below = field.y - (label.y + label.height);
            double away = std::max(0.0, right) + std::max(0.0, below);
            // A field that ends left of the label or above it belongs to something else.
            if (field.x + field.width < label.x || field.y + field.height < label.y || away >= least) continue;
            least = away;
            nearest = field;
        }
    return nearest;
}

} // namespace

std::vector<Seen> texts() { return Eye(false).look(); }
std::vector<Seen> pictures() { return Eye(true).look(); }

// Texts come before pictures, so even a text that merely contains the words goes before a picture
// of that name. What a tap can't reach isn't counted: with one "OK" covered for touches and one
// free, the free one is the first. An `nth` below 1 finds nothing.
std::optional<Seen> find(const std::string& text, int nth, bool tappable) {
    std::vector<Seen> found = matches(texts(), text);
    for (Seen& seen : matches(pictures(), text)) found.push_back(seen);
    for (const Seen& seen : found)
        if ((!tappable || inside::reaches(*seen.object, middle(seen))) && --nth == 0) return seen;
    return {};
}

// ---- fingers and keys

namespace {
constexpr double PRESS = 60;  // milliseconds that a tapping finger stays
constexpr double BREATH = 70; // and after that until the next: two frames
} // namespace

void down(double x, double y, int finger) { inside::finger(Touch::BEGAN, finger, x, y); }
void moveTo(double x, double y, int finger) { inside::finger(Touch::MOVED, finger, x, y); }
void up(double x, double y, int finger) { inside::finger(Touch::ENDED, finger, x, y); }

// Time passes while the finger is down and after it lifts, so the game has had its frames to react
// when this returns: 130 ms in all, or 200 when taps were held at first.
void tap(double x, double y) {
    if (inside::tapsHeld()) wait(BREATH); // nobody taps on a scene before seeing it
    down(x, y);
    wait(PRESS);
    up(x, y);
    wait(BREATH);
}

namespace {
constexpr double PATIENCE = 1500; // milliseconds that a player waits for what is still moving in
}

// True means that a touch was made there, not that the game did something with it.
bool tap(const std::string& text, int nth) {
    std::optional<Seen> seen = find(text, nth);
    // Time is spent only when the first look fails. Whether it came to rest in that time doesn't
    // matter, since the second look decides.
    if (!seen) settle(PATIENCE), seen = find(text, nth);
    if (!seen) return false;
    Point at = middle(*seen);
    tap(at.x, at.y);
    return true;
}

// Moves about once a frame: 90 ms give 5 steps of 18 ms. At least one step is made, so a duration
// of 0 doesn't divide by 0. Unlike tap, no time passes after the finger lifts; what the drag set
// in motion runs with the next wait.
void drag(double x, double y, double toX, double toY, double milliseconds) {
    constexpr double STEP = 1000.0 / 60;
    down(x, y);
    int steps = std::max(1, int(milliseconds / STEP));
    for (int i = 1; i <= steps; ++i) {
        wait(milliseconds / steps);
        moveTo(x + (toX - x) * i / steps, y + (toY - y) * i / steps);
    }
    up(toX, toY);
}

bool type(const std::string& name, const std::string& text) {
    std::optional<Seen> seen = findField(name);
    if (!seen) settle(PATIENCE), seen = findField(name);
    if (!seen) return false;
    Point at = middle(*seen);
    // The cast holds because findField chooses only among text fields.
    auto* field = static_cast<TextField*>(seen->object.get());
    if (!field->focused()) tap(at.x, at.y);
    // The tap has run the game, which may have removed the field, so the reference is asked before
    // the plain pointer is used. A field that didn't take the focus would leave the keys to
    // something else.
    if (!seen->object || !field->focused()) return false;
    // With everything selected, what is typed replaces the old text. An empty text types nothing,
    // so the selection has to be deleted by a key.
    inside::pressed(inside::EditKey::SELECT_ALL);
    if (text.empty()) {
        inside::pressed(inside::EditKey::BACKSPACE);
    } else {
        inside::typed(text);
    }
    return true;
}

void submit() { inside::pressed(inside::EditKey::RETURN); }

// Works in three steps: look for the object on the display, page through the lists if it isn't
// there yet, then bring it to the middle of every list around it.
bool scrollTo(const std::string& text) {
    if (find(text, 1, false)) return true;
    std::function<Object*(const Group&)> search = [&](const Group& group) -> Object* {
        for (size_t i = 0; i < group.count(); ++i) {
            Object& object = group.child(i);
            if (!object.visible) continue;
            auto* label = dynamic_cast<Label*>(&object);
            // A label is compared by its text alone, other objects by their name, and both must
            // match exactly, while find() also accepts a text that contains the words.
            if (label ? label->text.get() == text : object.name == text) return &object;
            if (auto* inner = dynamic_cast<Group*>(&object))
                if (Object* found = search(*inner)) return found;
        }
        return nullptr;
    };
    Object* wanted = search(stage());
    // A long list has only the rows near its window.
    std::function<void(const Group&)> leaf = [&](const Group& group) {
        for (size_t i = 0; !wanted && i < group.count(); ++i) {
            auto* inner = dynamic_cast<Group*>(&group.child(i));
            if (!inner || !inner->visible) continue;
            auto* list = dynamic_cast<ScrollView*>(inner);
            if (!list) {
                leaf(*inner);
                continue;
            }
            // The old position is kept so that a list without the wanted row is put back as it
            // was.
            double before = list->position(), page = list->horizontal() ? list->width() : list->height();
            // Goes on by one window at a time, so the windows join without a gap: a length of 1000
            // with a window of 400 is looked at from 0, 400 and 800. Locked lists are left alone,
            // as a player couldn't move them.
            for (double at = 0; !wanted && !list->locked && at < list->length(); at += page) {
                list->scrollTo(at);
                wanted = search(*list);
            }
            if (!wanted) list->scrollTo(before);
        }
    };
    if (!wanted) leaf(stage());
    if (!wanted) return false;
    // From the innermost list outwards. The boxes are read anew in each round, because scrolling
    // an inner list has moved the wanted object.
    for (Group* group = wanted->parent(); group; group = group->parent()) {
        auto* list = dynamic_cast<ScrollView*>(group);
        if (!list || list->locked) continue;
        Box window = list->screenBounds(), box = wanted->screenBounds();
        bool sideways = list->horizontal();
        // The distance between the two middles. An object at y 900 with height 40 has its middle
        // at 920, a window at 100 with height 400 has it at 300, so the list moves on by 620.
        double off = sideways ? box.x + box.width / 2 - window.x - window.width / 2
                              : box.y + box.height / 2 - window.y - window.height / 2;
        list->scrollTo(list->position() + off);
    }
    constexpr int APPEARS = 6; // breaths, while a new screen's rows fade in
    for (int i = 0; i < APPEARS && !find(text, 1, false); ++i) wait(BREATH);
    // Finding the object isn't enough: it may still be covered or too faint, so the answer comes
    // from a last look.
    return find(text, 1, false).has_value();
}

void back() {
    inside::key(app::Key::BACK);
    wait(BREATH);
}
void suspend() { inside::event(app::Event::SUSPEND); }
void resume() { inside::event(app::Event::RESUME); }

// ---- the clock

void wait(double milliseconds) { inside::runUntil(clock::running() + std::max(0.0, milliseconds)); }

bool resting() { return inside::onlyEndless(); }

// Jumps from one due moment to the next instead of in fixed steps. False leaves the clock at the
// last moment that still lay within `longest`.
bool settle(double longest) {
    double end = clock::running() + longest;
    while (!resting() || inside::tapsHeld()) { // who has waited can tap
        // At rest with taps still held there may be nothing due to jump to, so the clock goes on
        // by a breath. Something overdue is run at the present time, as the clock mustn't go back.
        double next = resting() ? clock::running() + BREATH : std::max(inside::nextDue(), clock::running());
        if (next > end) return false;
        inside::runUntil(next);
    }
    return true;
}

bool picture(const std::string& path) { return inside::writeFrame(path); }

// ---- commands

namespace {

using Command = std::function<std::string(const std::string&)>;

// All or nothing: one word that isn't a number empties the result, so "10 20x" gives none and
// callers need only check the count.
std::vector<double> numbers(const std::string& text) {
    std::vector<double> found;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        char* end = nullptr;
        double number = std::strtod(word.c_str(), &end);
        // A rest after the number means that the word was something else. strtod also reads "inf"
        // and "nan", which are of no use as places or times.
        if (*end || !std::isfinite(number)) return {};
        found.push_back(number);
    }
    return found;
}

// One line each: x, y, width, height and text, parted by tabs. Breaks and tabs within a text
// become spaces, or they would split the line or shift its columns.
std::string list(const std::vector<Seen>& all) {
    std::string lines;
    for (const Seen& seen : all) {
        std::string text = seen.text;
        std::replace_if(
            text.begin(), text.end(), [](char c) { return c == '\n' || c == '\t'; }, ' ');
        for (double number : {seen.x, seen.y, seen.width, seen.height})
            lines += std::to_string(std::lround(number)) + "\t";
        lines += text + "\n";
    }
    return lines;
}

// Reads "120 40" as a point, "2:OK" as the second "OK", and the rest as a text.
std::string tapCommand(const std::string& rest) {
    if (std::vector<double> at = numbers(rest); at.size() == 2) {
        tap(at[0], at[1]);
        return {};
    }
    int nth = 1;
    std::string text = rest;
    size_t colon = rest.find(':');
    // One to three digits must stand before the first colon, which also keeps stoi within range. A
    // text that itself begins like this needs its count in front: "1:12:30" taps the first
    // "12:30".
    if (colon > 0 && colon < 4 && rest.find_first_not_of("0123456789") == colon) {
        nth = std::stoi(rest);
        text = rest.substr(colon + 1);
    }
    if (tap(text, nth)) return {};
    // A second look without the test for touches tells a thing that is covered for taps from one
    // that isn't there.
    throw Failure(find(text, nth, false) ? "a tap doesn't reach \"" + text + "\"" : "\"" + text + "\" isn't seen");
}

std::string typeCommand(const std::string& rest) {
    size_t equals = rest.find('=');
    // Splits at the first equals sign, so the text may hold others. When no field answers to the
    // left part, the whole line is tried as the text for the only field.
    if (equals != std::string::npos && type(rest.substr(0, equals), rest.substr(equals + 1))) return {};
    if (type("", rest)) return {};
    std::vector<Seen> fields = seenFields();
    if (fields.empty()) throw Failure("there is no field");
    std::string names;
    for (const Seen& field : fields)
        names +=
            (names.empty() ? "" : ", ") + ("\"" + (field.text.empty() ? field.object->name : field.text) + "\"");
    throw Failure("no such field; there are " + names);
}

std::string waitCommand(const std::string& rest) {
    if (rest.empty()) {
        // The message names the default of settle(), so the two have to change together.
        if (!settle()) throw Failure("it still moves after 20 seconds");
        return {};
    }
    std::vector<double> time = numbers(rest);
    if (time.size() != 1) throw Failure("wait takes milliseconds");
    wait(time[0]);
    return {};
}

std::map<std::string, Command>& commands() {
    // Built at the first call, so a command can be defined even while static objects of other
    // files are still being set up.
    static std::map<std::string, Command> all{
        {"texts", [](auto&) { return list(texts()); }},
        {"pictures", [](auto&) { return list(pictures()); }},
        {"tap", tapCommand},
        {"drag",
         [](auto& rest) {
             std::vector<double> way = numbers(rest);
             if (way.size() != 5) throw Failure("drag takes x y x y milliseconds");
             drag(way[0], way[1], way[2], way[3], way[4]);
             return std::string();
         }},
        {"scroll",
         [](auto& rest) {
             if (!scrollTo(rest)) throw Failure("no list holds \"" + rest + "\"");
             return std::string();
         }},
        {"type", typeCommand},
        {"submit", [](auto&) { return submit(), std::string(); }},
        {"back", [](auto&) { return back(), std::string(); }},
        {"suspend", [](auto&) { return suspend(), std::string(); }},
        {"resume", [](auto&) { return resume(), std::string(); }},
        {"wait", waitCommand},
        {"scene", [](auto&) { return scenes::current() + "\n"; }},
        {"picture",
         [](auto& rest) {
             if (rest.empty() || !picture(rest)) throw Failure("the picture can't be written");
             return std::string();
         }},
    };
    return all;
}

} // namespace

// A name that is already there gets the new command in place of the old one, the engine's own
// included.
void define(const std::string& name, Command command) { commands()[name] = std::move(command); }

std::string run(const std::string& line) {
    // For a blank line `start` is npos, and a search from there finds nothing, so `end` can be
    // worked out before the check.
    size_t start = line.find_first_not_of(' '), end = line.find(' ', start);
    if (start == std::string::npos) return {};
    if (inside::left()) throw Failure("the game has been left");
    std::string name = line.substr(start, end - start);
    auto command = commands().find(name);
    if (command == commands().end()) throw Failure("there is no command \"" + name + "\"");
    // Just the one space after the name is dropped; further ones belong to the argument, which
    // matters for typed text.
    return command->second(end == std::string::npos ? "" : line.substr(end + 1));
}

bool play(std::istream& input, std::ostream& answers) {
    bool well = true;
    // What goes wrong inside the game fails the command that set it off.
    auto errors = std::make_shared<std::string>();
    // The handler stays set when play returns, so it shares the string instead of pointing to a
    // local one.
    app::onError([errors](const std::string& message) { *errors += (errors->empty() ? "" : "; ") + message; });
    for (std::string line; std::getline(input, line);) {
        // Lines that end in the Windows way keep a carriage return after getline, which would
        // become part of the argument.
        if (!line.empty() && line.back() == '\r') line.pop_back();
        size_t start = line.find_first_not_of(' ');
        if (start == std::string::npos || line[start] == '#') continue;
        // Each command answers only for errors raised during its own run.
        errors->clear();
        std::string problem;
        try {
            answers << run(line);
        } catch (const std::exception& error) {
            problem = error.what();
        }
        // A command's own failure goes before what the game reported meanwhile.
        if (problem.empty()) problem = *errors;
        std::replace(problem.begin(), problem.end(), '\n', ' ');
        // endl flushes, so a program that waits for this answer before it sends the next line
        // isn't left hanging.
        answers << (problem.empty() ? "ok" : "failed: " + problem) << std::endl;
        // A failure is remembered but doesn't stop the reading; later commands still run.
        well = well && problem.empty();
    }
    return well;
}

} // namespace engine::script
