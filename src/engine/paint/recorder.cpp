/*
 * Turns drawing calls into a list of commands whose places, colours and hashes are already worked
 * out for the device. Push calls save the state and pop restores it, so they must come in pairs.
 * Some pushes also open a layer: what follows goes into a list of its own, and pop paints that
 * list into a picture, or finds it in the cache, and records it as a single command in the list
 * around it. Drawing calls end in add, which cuts the command to the window, decides whether a
 * clip matters and completes the hash.
 */
#include "engine/paint/recorder.h"

#include "engine/pace.h"
#include "engine/paint/cache.h"
#include "engine/paint/effects.h"
#include "engine/paint/painter.h"
#include "engine/paint/pictures.h"
#include "engine/text.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Larger pictures of kept groups aren't worth their memory: device pixels on a side.
constexpr double LARGEST = 4096;
// A blur this soft (in pixels) is painted smaller and stretched; nobody can tell.
constexpr double SOFT = 6;

// Halves go up, below zero too: 2.5 gives 3 and -2.5 gives -2. So moving something by a whole
// number of pixels never changes how it is rounded, which std::round would not keep.
int whole(double value) { return int(std::floor(value + 0.5)); }

// The smallest whole-pixel box around the given one: 1.2 to 3.1 becomes 1 to 4. Infinite sides are
// limited as well, but not-a-number would pass the clamp, which is why add turns such boxes away
// first.
PixelBox touchedBy(const Box& box) {
    static constexpr double FAR = 1e6; // what lies further out is never seen, and an int could not hold it
    auto limit = [](double value) { return std::clamp(value, -FAR, FAR); };
    return {int(std::floor(limit(box.x))), int(std::floor(limit(box.y))), int(std::ceil(limit(box.right()))),
            int(std::ceil(limit(box.bottom())))};
}

// Moves the two sides of a box onto whole pixels. Neighbours keep meeting; thin lines of one width stay alike.
void snap(double& start, double& length) {
    // Below this length the size is rounded by itself and centred: start 10.3, length 1.2 gives
    // length 1 and start whole(10.4) = 10. Wherever such a line lies, it keeps the same thickness.
    constexpr double THIN = 5;
    double end = start + length;
    if (length < THIN) {
        length = std::max(1, whole(length));
        start = whole((start + end - length) / 2);
    } else {
        // Both ends are rounded on their own: start 10.4, length 20.3 ends at 30.7 and becomes 10
        // to 31. A neighbour that starts at 30.7 also moves to 31, so no gap opens between them.
        start = whole(start);
        length = whole(end) - start;
    }
}

Box grown(const Box& box, double by) { return {box.x - by, box.y - by, box.width + 2 * by, box.height + 2 * by}; }

// The longer of the two transformed unit axes, so with uneven scaling there are enough pixels for
// the direction that needs more.
double sizeOf(const Transform& t) { return std::max(std::hypot(t.a, t.b), std::hypot(t.c, t.d)); }
// Mirrored transforms count as upright too; callers that care about direction look at the signs of
// a and d. A quarter turn does not count.
bool upright(const Transform& t) { return t.b == 0 && t.c == 0; }
// The tolerance grows with the numbers, and two zeros are not near each other, since the
// comparison is strict.
bool near(double a, double b) { return std::abs(a - b) < 1e-6 * (std::abs(a) + std::abs(b)); }

Hash& mix(Hash& hash, const Transform& t) { return hash.add(t.a).add(t.b).add(t.c).add(t.d).add(t.x).add(t.y); }

// Adds just the fields that the kind uses. An ink of kind NONE may still hold colours from a paint
// that came to nothing, and these must not change the hash.
Hash& mix(Hash& hash, const Ink& ink) {
    hash.add(ink.kind);
    if (ink.kind == Ink::SOLID) hash.add(ink.from);
    if (ink.kind == Ink::GRADIENT) hash.add(ink.from).add(ink.to).add(ink.start).add(ink.end);
    if (ink.kind == Ink::PICTURE) mix(hash.add(ink.picture->key).add(ink.from).add(ink.repeat), ink.place);
    return hash;
}

// Without the empty columns at its sides, which would be looked through each time it is painted.
std::shared_ptr<Pixels> cropped(const std::shared_ptr<Pixels>& picture) {
    // Fewer spare columns than this don't justify a second picture and the copying.
    constexpr int WORTH = 16;
    int left = picture->width, right = 0;
    for (int y = 0; y < picture->height; y++) {
        const uint32_t* row = picture->row(y);
        // Looks only left of the leftmost pixel found so far, and the loop below only right of the
        // rightmost, so later rows cost little once the span is wide.
        for (int x = 0; x < left; x++)
            if (row[x]) left = x;
        for (int x = picture->width; x > right; x--)
            if (row[x - 1]) right = x;
    }
    // In a picture with nothing in it left stays at the full width and right at 0, and it is
    // returned as it came.
    if (left >= right || picture->width - (right - left) < WORTH) return picture;
    auto part = std::make_shared<Pixels>(right - left, picture->height, false);
    // The offset grows by what was cut off while the canvas size stays, so a transform made for
    // the whole canvas still puts the part in the right place. The key is not carried over; close
    // sets it afterwards.
    part->x = picture->x + left;
    part->y = picture->y;
    part->canvasWidth = picture->canvasWidth;
    part->canvasHeight = picture->canvasHeight;
    for (int y = 0; y < part->height; y++) std::copy_n(picture->row(y) + left, part->width, part->row(y));
    return part;
}

bool covers(const Pixels& picture) {
    constexpr size_t AT_ONCE = 64;
    // Opacity is the top byte. Joined by "and", it remains 255 only if it is 255 in each pixel;
    // one pixel at 254 clears a bit for good.
    uint32_t all = ~0u;
    size_t i = 0;
    for (; i + AT_ONCE <= picture.data.size() && all >> 24 == 255; i += AT_ONCE)
        for (size_t k = 0; k < AT_ONCE; k++) all &= picture.data[i + k];
    for (; i < picture.data.size(); i++) all &= picture.data[i];
    return all >> 24 == 255;
}

} // namespace

bool Ink::opaque() const {
    return (kind == SOLID && from.a >= 1) || (kind == GRADIENT && from.a >= 1 && to.a >= 1) ||
           (kind == PICTURE && picture->opaque && from.a >= 1);
}

// Clips need no extra step: where one cuts a command, add has already put its hash into the
// command's. The order of the commands counts.
uint64_t List::hash() const {
    Hash hash;
    for (const Command& command : commands) hash.add(command.hash);
    return hash;
}

Recorder::Recorder(List& list, const PixelBox& window, const Transform& base) : list_(&list), unit_(base.a) {
    state_.transform = base;
    state_.window = window;
}

void Recorder::push(const Transform& own, double alpha, Blend blend) {
    states_.push_back(state_);
    // The copied state may be that of an open layer. Without this, the pop that belongs to this
    // push would close that layer too early.
    state_.layer = false;
    state_.transform = own.then(state_.transform);
    state_.alpha *= std::clamp(alpha, 0.0, 1.0);
    if (blend != Blend::NORMAL) state_.blend = blend;
}

void Recorder::pushSnap() {
    states_.push_back(state_);
    state_.layer = false;
    state_.transform.x = whole(state_.transform.x);
    state_.transform.y = whole(state_.transform.y);
}

// An upright clip becomes a device-pixel rectangle and its transform is reset; a turned one keeps
// its own coordinates and transform. Either way the window shrinks to the clip's box, which alone
// is enough for upright clips without round corners.
void Recorder::pushClip(const Box& box, double radius) {
    states_.push_back(state_);
    state_.layer = false;
    const Transform& t = state_.transform;
    Box device = t.apply(box);
    Clip clip{.parent = state_.clip, .transform = t, .path = {.kind = Path::RECT, .box = box}};
    if (upright(t)) {
        clip.box = {whole(device.x), whole(device.y), whole(device.right()), whole(device.bottom())};
        double round = std::min({radius * sizeOf(t), device.width / 2, device.height / 2});
        // Hard clips are those the window can't replace: round corners of more than half a pixel,
        // or turned sides.
        clip.hard = round > 0.5;
        clip.transform = {};
        clip.path.box = {double(clip.box.left), double(clip.box.top), double(clip.box.right - clip.box.left),
                         double(clip.box.bottom - clip.box.top)};
        clip.path.corners.fill(round);
    } else {
        clip.box = touchedBy(device);
        clip.hard = true;
        clip.path.corners.fill(std::min({radius, box.width / 2, box.height / 2}));
    }
    Hash hash(clip.hard, clip.path.box, clip.path.corners[0]);
    mix(hash, clip.transform);
    clip.box = clip.box.cut(state_.window);
    hash.add(clip.box.left).add(clip.box.top).add(clip.box.right).add(clip.box.bottom);
    // Takes in the whole chain, as the parent's hash holds that of its own parent. Commands
    // therefore add just the innermost one.
    if (clip.parent >= 0) hash.add(list_->clips[size_t(clip.parent)].hash);
    clip.hash = hash;
    state_.window = clip.box;
    state_.clip = int(list_->clips.size());
    list_->clips.push_back(clip);
}

void Recorder::pushKept(const Box& reach, double blur, const Color& tint, double rim) {
    open(reach, blur, {}, {});
    // No layer was opened for an empty or too large group. The last entry of layers_ would then
    // belong to a group further out, or not exist.
    if (!state_.layer) return;
    layers_.back()->tint = tint;
    // By now the transform is that of the layer, so the rim is in the pixels of its picture, not
    // of the screen.
    layers_.back()->rim = int(std::ceil(rim * sizeOf(state_.transform)));
}
void Recorder::pushMask(const Box& reach, const std::string& file, const Transform& place) {
    open(reach, 0, file, place);
}

void Recorder::pushCoarse() {
    states_.push_back(state_);
    state_.layer = false;
    // The state was saved before this, so the matching pop still works without a layer.
    if (state_.window.empty()) return;
    const PixelBox window = state_.window;
    auto layer = std::make_unique<Layer>();
    layer->outer = list_;
    layer->state = state_;
    layer->awaited = pictures::awaited();
    layer->passing = true;
    // One pixel of the layer covers two by two around it, starting at the window's corner. A
    // window 101 pixels wide gets (101 + 1) / 2 = 51, so the last odd column is covered too.
    layer->place = {2, 0, 0, 2, double(window.left), double(window.top)};
    state_.transform = state_.transform.then(layer->place.inverse());
    // Opacity, blend and clip start afresh inside, because they are applied once to the finished
    // picture. Clip numbers also refer to one list, and the layer has its own.
    state_.alpha = 1;
    state_.blend = Blend::NORMAL;
    state_.clip = -1;
    state_.window = {0, 0, (window.right - window.left + 1) / 2, (window.bottom - window.top + 1) / 2};
    state_.layer = state_.loose = true;
    list_ = &layer->list;
    layers_.push_back(std::move(layer));
}

void Recorder::pushLens() {
    states_.push_back(state_);
    state_.layer = false;
    state_.lens = true;
}

// Inside a lens the base scale is passed along, elsewhere 0. The key must stay the same from frame
// to frame for the same thing, so callers leave its position out.
double Recorder::steady(uint64_t key, double scale) const {
    return steadyScale(key, scale, state_.lens ? unit_ : 0);
}

// Prepares a layer whose picture has its own scale, independent of where the group lies. Saves the
// state in any case, also when it opens no layer.
void Recorder::open(const Box& reach, double blur, const std::string& mask, const Transform& maskPlace) {
    states_.push_back(state_);
    state_.layer = false;
    double scale = sizeOf(state_.transform);
    bool needed = blur > 0 || !mask.empty();
    double longest = std::max(reach.width, reach.height) * scale;
    // Written so that a scale that isn't a number ends here too. With an empty window add drops
    // whatever is drawn until the pop.
    if (!(scale > 0) || reach.width <= 0 || reach.height <= 0) {
        state_.window = {};
        return;
    }
    if (longest > LARGEST && !needed) return; // painted like any other group
    scale = steady(Hash(reach, blur, mask), scale);
    // A blur of 12 at scale 2 would be 24 pixels; the scale becomes 6 / 12 = 0.5, the blur 6
    // pixels, and the picture is stretched fourfold when painted.
    if (blur * scale > SOFT) scale = SOFT / blur;
    // With a mask or a blur the group can't do without a picture, so a large one gets a coarser
    // scale instead: 16000 units at 0.5 would be 8000 pixels, and the scale drops to 0.256.
    scale *= std::min(1.0, LARGEST / (std::max(reach.width, reach.height) * scale));

    auto layer = std::make_unique<Layer>();
    Box box{reach.x * scale, reach.y * scale, reach.width * scale, reach.height * scale};
    layer->box = touchedBy(box);
    layer->outer = list_;
    // Taken before the changes below and with layer already false, so pop can record the picture
    // with the opacity, blend and clip of the surroundings.
    layer->state = state_;
    layer->blur = blur * scale;
    layer->mask = mask;
    layer->awaited = pictures::awaited();
    // From group coordinates to picture pixels, with the corner of the box at 0, 0. Its inverse
    // followed by the transform around it brings the finished picture to its place.
    Transform own{scale, 0, 0, scale, double(-layer->box.left), double(-layer->box.top)};
    layer->maskPlace = maskPlace.then(own);
    layer->place = own.inverse().then(state_.transform);

    state_.transform = own;
    state_.alpha = 1;
    state_.blend = Blend::NORMAL;
    state_.clip = -1;
    state_.window = {0, 0, layer->box.right - layer->box.left, layer->box.bottom - layer->box.top};
    state_.layer = true;
    state_.loose = false;
    list_ = &layer->list;
    layers_.push_back(std::move(layer));
}

// The size is read from the layer's window before the outer state replaces it. The outer list and
// state must be back before close, since the picture is recorded there.
void Recorder::pop() {
    if (state_.layer) {
        std::unique_ptr<Layer> layer = std::move(layers_.back());
        layers_.pop_back();
        list_ = layer->outer;
        PixelBox size = state_.window;
        state_ = layer->state;
        close(*layer, size.right, size.bottom);
    }
    state_ = states_.back();
    states_.pop_back();
}

void Recorder::close(Layer& layer, int width, int height) {
    Picture mask; // asked for even while there is nothing to cut: both then come at once
    // Place and tint are left out on purpose: they are applied when the picture is painted, so a
    // group that moves or changes its tint can reuse the kept one.
    Hash key(layer.list.hash(), width, height, layer.blur, layer.rim);
    if (!layer.mask.empty()) {
        auto size = pictures::naturalSize(layer.mask);
        // Until the mask is there, the group isn't recorded at all, rather than shown uncut.
        if (!size) return;
        const Transform& t = layer.maskPlace;
        mask = pictures::scaled(layer.mask, size->x * std::abs(t.a), size->y * std::abs(t.d));
        if (!mask) return;
        mix(key.add(mask->key), t);
    }
    // It comes whole: people don't appear limb by limb.
    if (layer.list.commands.empty() || pictures::awaited() != layer.awaited) return;
    // A passing layer is painted anew each time and never enters the cache.
    Picture picture = layer.passing ? nullptr : cache::find(key);
    if (!picture) {
        int top = 0, bottom = height;
        // Blur and mask work on the full height. Otherwise commands with rows 40 to 60 in a layer
        // 500 high need a picture of 20 rows with y = 40.
        if (!mask && layer.blur <= 0) { // only the rows on which there is something
            top = height, bottom = 0;
            for (const Command& command : layer.list.commands)
                top = std::min(top, command.box.top), bottom = std::max(bottom, command.box.bottom);
        }
        // The memory is not cleared here, so paintAll gets whatever it held before.
        auto fresh = std::make_shared<Pixels>(width, bottom - top, false);
        fresh->y = top;
        fresh->canvasHeight = height;
        paintAll(layer.list, *fresh);
        // Worth the look through the pixels for passing layers, which can fill the window; others
        // stay marked as not opaque.
        fresh->opaque = layer.passing && covers(*fresh);
        if (mask) effects::cutOut(*fresh, *mask, layer.maskPlace);
        if (layer.blur > 0) effects::blur(*fresh, layer.blur);
        if (layer.rim > 0) effects::hollow(*fresh, layer.rim);
        if (!layer.passing) fresh = cropped(fresh);
        // Comes after cropping, which may have made a new picture without a key, and before the
        // picture is kept and hashed by it.
        fresh->key = key;
        picture = fresh;
        if (!layer.passing) cache::keep(picture);
    }
    addPicture(picture, layer.place, layer.tint);
}

bool Recorder::sees(const Box& box) const {
    PixelBox touched = touchedBy(state_.transform.apply(box));
    // One pixel more on each side, so that something snapped into the window isn't skipped. It may
    // say yes for a thing just outside.
    touched.left--, touched.top--, touched.right++, touched.bottom++; // edges move to whole pixels
    return !touched.cut(state_.window).empty();
}

// ---- paints

Ink Recorder::ink(const Paint& paint, const Box& box, const Transform& t) {
    // The kind is set last, once the paint is known to show something; until then returning the
    // ink means there is nothing to paint.
    Ink ink;
    if (auto* color = std::get_if<Color>(&paint)) {
        ink.from = color->withAlpha(color->a * state_.alpha);
        if (ink.from.a > 0) ink.kind = Ink::SOLID;
    } else if (auto* gradient = std::get_if<Gradient>(&paint)) {
        ink.from = gradient->from.withAlpha(gradient->from.a * state_.alpha);
        ink.to = gradient->to.withAlpha(gradient->to.a * state_.alpha);
        if (ink.from.a > 0 || ink.to.a > 0) ink.kind = Ink::GRADIENT;
        Point first{box.x, box.y}, last = first;
        (gradient->toward == Toward::RIGHT ? last.x : last.y) +=
            gradient->toward == Toward::RIGHT ? box.width : box.height;
        if (gradient->toward == Toward::UP) std::swap(first, last);
        // The line runs between two corners of the box in device pixels, so the gradient turns and
        // stretches with the shape.
        ink.start = t.apply(first);
        ink.end = t.apply(last);
    } else if (auto* fill = std::get_if<PictureFill>(&paint)) {
        auto size = pictures::naturalSize(fill->file);
        if (!size || size->x <= 0 || size->y <= 0 || box.width <= 0 || box.height <= 0) return ink;
        // A shape is known by its size in content units, also where its box has become pixels.
        double now = sizeOf(state_.transform), unit = sizeOf(t) / now;
        // The box may be in device pixels already. With a scale of 2 and a box 200 pixels wide, t
        // is the identity, unit is 0.5 and the hash sees 100 content units, in steps of an eighth.
        Hash shape(fill->file, whole(box.width * unit * 8), whole(box.height * unit * 8));
        // Picture pixels for one unit of the box: in the same example a steady scale of 2 gives 2
        // * 0.5 = 1.
        double device = steady(shape, now) * unit;
        double width = fill->tile, height = fill->tile;
        double left = box.x + fill->offsetX * fill->tile, top = box.y + fill->offsetY * fill->tile;
        if (fill->tile <= 0) {
            // The larger ratio, so the picture reaches both pairs of sides and sticks out over
            // one: 100 by 50 in a box of 200 by 200 gives 4, not 2.
            double cover = std::max(box.width / size->x, box.height / size->y);
            // Nobody sees a light's exact size: in steps, panels of all widths share a few pictures.
            constexpr double STEP = 80;
            // Upwards only, so the box stays covered: a longer side of 210 pixels becomes 240.
            if (double longer = std::max(size->x, size->y) * cover * device; state_.blend == Blend::ADD)
                cover *= std::ceil(longer / STEP) * STEP / longer;
            width = size->x * cover * fill->scaleX;
            height = size->y * cover * fill->scaleY;
            left = box.x + (box.width - width) / 2 + fill->offsetX * box.width;
            top = box.y + (box.height - height) / 2 + fill->offsetY * box.height;
        }
        // The sizes are made positive because a negative scale mirrors; the sign stays in width
        // and height and reaches the ink's place through them.
        ink.picture = pictures::scaled(fill->file, std::abs(width) * device, std::abs(height) * device);
        if (!ink.picture) return ink;
        bool repeatX = fill->tile > 0 || fill->wrapX == Wrap::REPEAT;
        bool repeatY = fill->tile > 0 || fill->wrapY == Wrap::REPEAT;
        // The ink has a single repeat flag for both directions, and repeating needs a picture that
        // fills its canvas. Other cases are built as one picture first.
        if (repeatX != repeatY || ink.picture->width != int(ink.picture->canvasWidth) ||
            ink.picture->height != int(ink.picture->canvasHeight)) {
            // One picture as large as the shape, with its edges drawn out or repeated as each direction asks.
            double stepX = ink.picture->canvasWidth / width, stepY = ink.picture->canvasHeight / height;
            // The section of the picture's canvas that the box shows. With 1.5 pixels a unit, a
            // box 100 wide that starts 20 units inside the picture takes pixels 30 to 180.
            PixelBox part{whole((box.x - left) * stepX), whole((box.y - top) * stepY), 0, 0};
            part.right = part.left + std::max(1, int(std::ceil(box.width * std::abs(stepX))));
            part.bottom = part.top + std::max(1, int(std::ceil(box.height * std::abs(stepY))));
            ink.picture = effects::wrapped(ink.picture, part, repeatX, repeatY);
            left = box.x, top = box.y;
            // The section was rounded up to whole pixels, so its size is worked back from its
            // pixel count. Fitting it to the box exactly would squeeze it slightly and blur it.
            width = box.width * ink.picture->width / (box.width * std::abs(stepX));
            height = box.height * ink.picture->height / (box.height * std::abs(stepY));
            repeatX = repeatY = false;
        }
        ink.kind = Ink::PICTURE;
        ink.from = WHITE.withAlpha(state_.alpha);
        ink.repeat = repeatX && repeatY;
        ink.place =
            Transform{width / ink.picture->canvasWidth, 0, 0, height / ink.picture->canvasHeight, left, top}.then(
                t);
        settle(ink);
    }
    return ink;
}

// A picture that is nearly in place is moved onto the device's pixels: it stays sharp and is painted faster.
void Recorder::settle(Ink& ink) {
    if (state_.loose) return; // what glides slowly would move in steps
    Transform& t = ink.place;
    const double width = ink.picture->canvasWidth, height = ink.picture->canvasHeight;
    // The limit is the drift over the whole side, not the scale itself: 300 pixels at 1.002 are
    // off by 0.6 and get settled, at 1.003 by 0.9 and stay as they are.
    if (!upright(t) || std::abs(std::abs(t.a) - 1) * width > 0.75 || std::abs(std::abs(t.d) - 1) * height > 0.75)
        return;
    // In a mirrored picture the origin is the far edge. With a = -1, x = 150.3 and width 100 the
    // near edge is 50.3; it is rounded to 50, and the width is added back for x = 150.
    double left = t.a < 0 ? t.x + t.a * width : t.x, top = t.d < 0 ? t.y + t.d * height : t.y;
    t = {t.a < 0 ? -1.0 : 1.0, 0, 0, t.d < 0 ? -1.0 : 1.0, double(whole(left)), double(whole(top))};
    if (t.a < 0) t.x += std::round(width);
    if (t.d < 0) t.y += std::round(height);
    ink.exact = true;
}

// ---- commands

void Recorder::add(Command&& command, const Box& touched, Hash hash) {
    // One infinite or undefined side spoils the sum, so a single test finds it.
    if (!std::isfinite(touched.x + touched.y + touched.width + touched.height)) return;
    PixelBox box = touchedBy(touched);
    command.box = box.cut(state_.window);
    if (command.box.empty()) return;
    command.blend = state_.blend;
    // A clip costs time: it is only used where it cuts something off.
    bool cut = !state_.window.holds(box);
    // Walks out through the enclosing clips and skips those that are not hard, whose work is done
    // by cutting the box to the window.
    for (int i = state_.clip; i >= 0; i = list_->clips[size_t(i)].parent) {
        const Clip& clip = list_->clips[size_t(i)];
        if (!clip.hard) continue;
        int round = int(std::ceil(clip.path.corners[0]));
        const Box& b = clip.path.box;
        // The two bands of a rounded box that its corners don't reach. For 100 by 60 with radius
        // 10 they are columns 10 to 90 and rows 10 to 50; a command within either can't touch a
        // corner.
        PixelBox tall{int(b.x) + round, int(b.y), int(b.right()) - round, int(b.bottom())};
        PixelBox wide{int(b.x), int(b.y) + round, int(b.right()), int(b.bottom()) - round};
        bool turned = !upright(clip.transform);
        if (turned || (!tall.holds(command.box) && !wide.holds(command.box))) {
            cut = command.rounded = true;
            command.turned |= turned;
            // What lies beneath may show at the corners or the slanted sides, so the command can
            // no longer count as hiding it.
            command.covers = false;
        }
    }
    if (cut && state_.clip >= 0) {
        command.clip = state_.clip;
        // Added only where the clip cuts. A command well inside a moving clip keeps its hash.
        hash.add(list_->clips[size_t(state_.clip)].hash);
    }
    const PixelBox& b = command.box;
    hash.add(command.blend).add(b.left).add(b.top).add(b.right).add(b.bottom);
    command.hash = hash;
    list_->commands.push_back(std::move(command));
}

void Recorder::shape(const Path& path, const Paint& fill, const Stroke& stroke) {
    const Transform& t = state_.transform;
    if (path.box.width < 0 || path.box.height < 0) return;
    Command command{.kind = Command::SHAPE, .transform = t, .path = path};
    // The points belong to the caller; they are copied into the list further down.
    command.path.points = nullptr;
    // The square root of the area scale, one factor for stroke widths and dashes: scales 2 and 8
    // give 4. Zero means the shape is flattened to nothing.
    double size = std::sqrt(std::abs(t.a * t.d - t.b * t.c));
    if (size == 0) return;
    bool flat = upright(t), crisp = flat && near(std::abs(t.a), unit_) && near(std::abs(t.d), unit_);
    Box device = t.apply(path.box);
    Box inkBox = path.box;
    Transform inkPlace = t;
    // Round corners need equal scales in both directions, else they would become ellipses that one
    // radius can't describe. Square ones can take any upright scale.
    if (path.kind == Path::RECT && path.box.width > 0 && path.box.height > 0 &&
        (flat && (near(std::abs(t.a), std::abs(t.d)) || path.corners == std::array<double, 4>{}))) {
        if (crisp) {
            snap(device.x, device.width);
            snap(device.y, device.height);
        }
        command.path.box = device;
        for (double& corner : command.path.corners) corner *= std::abs(t.a);
        auto& round = command.path.corners;
        // Corners run clockwise from the top left, so mirroring sideways trades 0 with 1 and 2
        // with 3, mirroring upside down 0 with 3 and 1 with 2.
        if (t.a < 0) std::swap(round[0], round[1]), std::swap(round[2], round[3]);
        if (t.d < 0) std::swap(round[0], round[3]), std::swap(round[1], round[2]);
        command.transform = {};
        // The fill follows the snapped box. In a mirrored shape it keeps the original box and
        // transform, so that it is mirrored along.
        if (t.a > 0 && t.d > 0) inkBox = device, inkPlace = {};
    } else if (path.kind == Path::RECT && (path.box.width == 0 || path.box.height == 0)) {
        return;
    }
    if (path.kind == Path::ELLIPSE && flat) {
        command.path.box = device;
        command.transform = {};
    }

    Hash hash(command.kind, path.kind, command.path.box, path.inner, path.outer, path.start, path.end);
    for (double corner : command.path.corners) hash.add(corner);
    if (path.points) {
        command.firstPoint = list_->points.size();
        command.pointCount = path.points->size();
        for (Point p : *path.points) {
            // Stored in device pixels already, which is why the transform is reset below; keeping
            // it would apply it twice.
            list_->points.push_back(t.apply(p));
            hash.add(list_->points.back());
        }
        command.transform = {};
    }
    mix(hash, command.transform);

    command.fill = ink(fill, inkBox, inkPlace);
    command.stroke = ink(stroke.paint, inkBox, inkPlace);
    if (stroke.width <= 0) command.stroke.kind = Ink::NONE;
    if (command.fill.kind == Ink::NONE && command.stroke.kind == Ink::NONE) return;
    mix(mix(hash, command.fill), command.stroke);

    // A box on whole pixels ends exactly there, while other edges can spread into the next pixel.
    double reach = crisp && path.kind == Path::RECT ? 0 : 1;
    if (command.stroke.kind != Ink::NONE) {
        command.strokeWidth = stroke.width * size;
        command.dash = stroke.dash * size;
        command.gap = stroke.gap * size;
        bool crispBox = crisp && path.kind == Path::RECT;
        command.ring = stroke.dash <= 0 && (crispBox || path.kind == Path::ELLIPSE);
        // At least one pixel, so thin borders don't vanish: 0.4 becomes 1, and 1.5 becomes 2.
        if (crispBox && command.ring) command.strokeWidth = std::max(1, whole(command.strokeWidth));
        hash.add(command.strokeWidth).add(command.dash).add(command.gap).add(command.ring);
        reach += command.strokeWidth * (path.kind == Path::CLOSED ? 2 : 1);
    }
    // Holds for a plain opaque rectangle on whole pixels without a stroke, which fills its box to
    // the edge. A clip in add can still take it back.
    command.covers = crisp && path.kind == Path::RECT && path.corners == std::array<double, 4>{} &&
                     command.stroke.kind == Ink::NONE && command.fill.opaque() && state_.blend == Blend::NORMAL;
    add(std::move(command), grown(device, reach), hash);
}

void Recorder::text(const std::string& text, const TextStyle& style, const Paint& fill, Point topLeft) {
    const Transform& t = state_.transform;
    if (text.empty()) return;
    Hash hash(Command::TEXT, text, style.font, style.size, style.wrap, style.align, style.lines);
    // The fill isn't in the hash yet, so a text that changes colour keeps its scale.
    double scale = steady(hash, sizeOf(t));
    if (!(scale > 0)) return;
    Command command{.kind = Command::TEXT};
    command.text = inside::textPicture(text, style, scale);
    if (!command.text || (!command.text->letters && !command.text->colours)) return;
    const inside::TextPicture& ready = *command.text;
    cairo_surface_t* any = ready.letters ? ready.letters : ready.colours;
    Box box{0, 0, double(cairo_image_surface_get_width(any)), double(cairo_image_surface_get_height(any))};
    // The letters' own scale is used, not the one asked for. At a scale of 2 an offset of 3 pixels
    // puts the picture 1.5 units from the top left.
    Transform place = Transform{1 / ready.scale,
                                0,
                                0,
                                1 / ready.scale,
                                topLeft.x + ready.x / ready.scale,
                                topLeft.y + ready.y / ready.scale}
                          .then(t);
    if (upright(t) && near(place.a, 1) && near(place.d, 1))
        place = {1, 0, 0, 1, double(whole(place.x)), double(whole(place.y))};
    command.transform = place;
    command.alpha = state_.alpha;
    Box filled;
    // A single colour has no need of the text's extent, so measuring is left to the paints that
    // spread over it.
    if (std::holds_alternative<Gradient>(fill) || std::holds_alternative<PictureFill>(fill)) {
        Size size = measure(text, style);
        filled = {topLeft.x, topLeft.y, size.width, size.height};
    }
    command.fill = ink(fill, filled, t);
    if (command.fill.kind == Ink::NONE) return;
    hash.add(ready.scale);
    mix(mix(hash, place), command.fill);
    add(std::move(command), place.apply(box), hash);
}

void Recorder::addPicture(Picture picture, const Transform& place, const Color& tint) {
    Command command{.kind = Command::PICTURE};
    command.fill.kind = Ink::PICTURE;
    command.fill.picture = picture;
    command.fill.place = place;
    command.fill.from = tint.withAlpha(tint.a * state_.alpha);
    // Must come before the choice below, which depends on whether the picture ended up exactly on
    // pixels.
    settle(command.fill);
    // Tinted on the way to the screen where that is possible, else beforehand.
    bool turned = false;
    // Goes through the whole chain, including clips that may turn out not to cut, because add
    // finds that out later.
    for (int i = state_.clip; i >= 0; i = list_->clips[size_t(i)].parent)
        turned |= !upright(list_->clips[size_t(i)].transform);
    bool tinted = tint.r != 1 || tint.g != 1 || tint.b != 1;
    bool slanted = state_.blend == Blend::ADD || (!upright(place) && state_.blend == Blend::NORMAL);
    if (tinted && ((!command.fill.exact && !slanted) || turned || state_.blend == Blend::MULTIPLY)) {
        command.fill.picture = picture = effects::treated(picture, tint, 0, 0);
        // The colour is in the pixels now; only the opacity remains, or the tint would be applied
        // twice.
        command.fill.from = WHITE.withAlpha(command.fill.from.a);
    }
    // The place is meant for canvas pixels, so a cropped picture is touched at its offset and not
    // from 0, 0.
    Box box{double(picture->x), double(picture->y), double(picture->width), double(picture->height)};
    command.covers = command.fill.exact && command.fill.opaque() && state_.blend == Blend::NORMAL;
    Hash hash(command.kind);
    mix(hash, command.fill);
    Box touched = command.fill.place.apply(box);
    add(std::move(command), command.fill.exact ? touched : grown(touched, 1), hash);
}

void Recorder::picture(const std::string& file, const Box& box, const Look& look) {
    const Transform& t = state_.transform;
    if (box.width <= 0 || box.height <= 0 || look.tint.a <= 0) return;
    double wide = std::hypot(t.a, t.b), high = std::hypot(t.c, t.d);
    if (!(wide > 0 && high > 0)) return;
    // The resolution in relation to the screen: 1 means one picture pixel for each device pixel.
    // The proportions are part of the key, the position isn't.
    double scale = steady(Hash(file, box.width, box.height, high / wide), wide) / wide;
    // A blur of 10 at 2 pixels a unit is 20 pixels, so scale becomes 6 / 20 = 0.3 and a box 100
    // units wide gets 60 pixels instead of 200.
    if (look.blur * wide * scale > SOFT) scale = SOFT / (look.blur * wide);
    double width = box.width * wide * scale, height = box.height * high * scale;
    if (Smooth::wanted() && state_.blend == Blend::ADD && look.blur <= 0) { // light is soft at any size
        constexpr double MOST = 2.9;
        auto size = pictures::naturalSize(file);
        // A light of 64 pixels shown at 180 is enlarged 2.8 times and keeps its own size; at 200
        // it is 3.1 times and gets scaled pixels.
        if (size && std::max(width / size->x, height / size->y) < MOST) width = size->x, height = size->y;
    }
    Picture picture;
    if (look.columns * look.rows > 1) {
        picture = pictures::cell(file, {look.columns, look.rows, look.frame}, width, height);
        // The result isn't used: the first frame of the next file is just asked for ahead of time.
        if (look.next) pictures::cell(*look.next, {look.columns, look.rows, 0}, width, height);
        // Remembers the last frame that was ready and falls back on it while the current one
        // isn't, so an animation doesn't flicker.
        if (look.shown) picture ? * look.shown = picture : picture = *look.shown;
    } else {
        picture = pictures::scaled(file, width, height);
    }
    if (!picture) return;
    Color tint = look.tint;
    if (look.filter || look.blur > 0) {
        picture = effects::treated(picture, tint, look.filter, look.blur * wide * scale);
        // The colour went into the treated picture, so just the opacity is left for painting.
        tint = WHITE.withAlpha(tint.a);
    }
    addPicture(
        picture,
        Transform{box.width / picture->canvasWidth, 0, 0, box.height / picture->canvasHeight, box.x, box.y}.then(t),
        tint);
}

void Recorder::bars(const Bars& bars) {
    // The command points at the caller's bars and doesn't copy them, so they must still exist when
    // the list is painted. The values are hashed instead of the address, so a changed height or
    // colour changes the hash.
    Command command{.kind = Command::BARS, .transform = state_.transform, .bars = &bars, .alpha = state_.alpha};
    Hash hash(command.kind, bars.bounds(), bars.barWidth.get(), bars.radius.get(), bars.base.get(), state_.alpha);
    for (const Bars::Bar& bar : bars.bars.get()) hash.add(bar.height).add(bar.color);
    mix(hash, command.transform);
    add(std::move(command), grown(state_.transform.apply(bars.bounds()), 1), hash);
}

void Recorder::pixels(const PixelImage& image) {
    Command command{
        .kind = Command::PIXELS, .transform = state_.transform, .pixels = &image, .alpha = state_.alpha};
    // Asked for at its full size, without regard to the scale. Until it is there nothing is
    // recorded.
    command.fill.picture = pictures::whole(image.file);
    if (!command.fill.picture) return;
    Hash hash(command.kind, command.fill.picture->key, image.bounds(), image.a.get(), image.b.get(), state_.alpha,
              std::bit_cast<uint64_t>(image.effect));
    mix(hash, command.transform);
    add(std::move(command), state_.transform.apply(image.bounds()), hash);
}

} // namespace engine
