/*
 * Supplies the common parts of screens that change a look: the frame with the character at the
 * lower edge, grids of choices, colour swatches, sliders and close-ups. open returns an
 * EditorFrame, whose top and bottomInset tell list where to scroll between header and figure.
 * reload stores the list's position under "at" before the scene is built again, and list reads it
 * back. For close-ups, functions such as head and eyes return layers ordered from back to front,
 * operator+ stacks them, and crop draws the part that a window shows.
 */
#include "character/look/editor.h"

#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/jewelry_slots.h"

#include <algorithm>
#include <cmath>

namespace game::look::editor {

using namespace ui;
namespace color = theme::color;

namespace {

// Returns an empty reference when the picture can't be added. The icon takes no touches, so a tap
// on it reaches the surface below.
Ref<Image> icon(Group& parent, const std::string& file, double x, double y, double size, double alpha = 1) {
    Ref<Image> image = engine::addImage(parent, file, size, size);
    if (!image) return {};
    image->x = x;
    image->y = y;
    image->alpha = alpha;
    image->takesTouches = false;
    return image;
}

// A light and the rings of a loudspeaker, which the character stands before.
void stageLight(Group& parent, double x, double y, double size) {
    Ref<Group> glow = parent.add<Group>();
    glow->blur = 0.3 * size;
    Ref<Circle> disc = glow->add<Circle>(0.55 * size);
    disc->x = x;
    disc->y = y;
    disc->fill = page::accent::purple.withAlpha(0.4);
    // Four rings with radii of 0.55, 0.75, 0.95 and 1.15 times the size, each fainter than the
    // last: the alpha falls from 0.12 to 0.036.
    for (int i = 0; i < 4; i++) {
        Ref<Circle> ring = parent.add<Circle>(size * (0.55 + 0.2 * i));
        ring->x = x;
        ring->y = y;
        // The empty paint leaves just the outline, so the rings don't cover the glow.
        ring->fill = Paint{};
        ring->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.12 - 0.028 * i), .width = 1.2};
    }
}

// The character on the screen's lower edge, so large that `rows` of its canvas are `height` high.
std::optional<avatar::AvatarParts> stand(Group& parent, double height, double rows,
                                         const std::optional<avatar::Tattoo>& draft = {}) {
    constexpr double AXIS = 0.515; // of the screen's width; brings the face to its middle
    db::Connection& db = *globals.db;
    std::optional<avatar::AvatarLook> look = avatar::load(db, globals.Who);
    // Without a look nothing is drawn, not even the light, and open then keeps no room for a
    // figure.
    if (!look) return {};
    look->draft = draft;
    career::Record me = career::record(db, globals.Who);
    theme::ScreenRect screen = theme::screen();
    // Drawn before the character, which puts it behind.
    stageLight(parent, screen.centerX, screen.bottom - 0.62 * height, height);
    return avatar::draw(parent, *look,
                        {.x = screen.left + AXIS * screen.width,
                         .baseY = screen.bottom,
                         .scale = avatar::readyScale(height / rows),
                         .sex = me.sex,
                         .jail = me.jail,
                         .shadow = false});
}

void drawTabs(Group& parent, double y, const std::vector<Tab>& tabs) {
    constexpr double HEIGHT = 40, ICON = 24, GAP = 8;
    theme::ScreenRect screen = theme::screen();
    // Shares out what margins and gaps leave: three tabs in 328 units get (328 - 16) / 3 = 104
    // each. There must be at least one tab, which open checks before it calls.
    double width = (screen.width - 2 * page::MARGIN - GAP * double(tabs.size() - 1)) / double(tabs.size());
    double x = screen.left + page::MARGIN;
    for (const Tab& tab : tabs) {
        Ref<Rect> ground =
            kit::surface(parent, x, y, width, HEIGHT,
                         {.radius = HEIGHT / 2, .paint = tab.active ? page::accent::purple : color::surfaceRaised});
        icon(parent, tab.icon, x + width / 2, y + HEIGHT / 2, ICON, tab.active ? 1 : 0.6);
        kit::onTap(ground, tab.onTap);
        x += width + GAP;
    }
}

} // namespace

// Draws backdrop, figure and header in this order and returns the room that is left. The caller
// adds its own content between top and bottomInset.
EditorFrame open(Group& parent, const OpenOptions& options) {
    constexpr double SHARE = 0.34; // of the screen's height is the character's
    constexpr double SHOWN = 765;  // rows of the canvas fill it, enough for all but the tallest hair
    constexpr double BESIDE_ACTION = 52, TABS = 50;
    EditorFrame frame;
    page::backdrop(parent);
    double height = std::floor(SHARE * theme::screen().height);
    frame.figure = stand(parent, height, SHOWN, options.draft);
    // The height counts only if there is a figure; otherwise the list may run on to the lower
    // edge.
    if (frame.figure) frame.previewHeight = height;
    frame.bottomInset += frame.previewHeight;
    // A reserve given by the caller wins, then comes the usual room for an action button, and
    // without either there is none.
    double reserve = options.reserve > 0 ? options.reserve : options.action ? BESIDE_ACTION : 0;
    frame.top = page::header(parent, engine::utf8::upper(i18n::tr(options.title)),
                             {.onBack = options.onBack, .rightReserve = reserve});
    if (options.action) page::headerAction(parent, options.action->icon, options.action->onTap);
    if (!options.tabs.empty()) {
        drawTabs(parent, frame.top, options.tabs);
        // The tabs are 40 high, which leaves 10 units before the content.
        frame.top += TABS;
    }
    return frame;
}

// Fills the room under a short page with the character. Less than 140 units stays empty and more
// than 360 isn't used: 200 units over 800 rows ask for a scale of 0.25, and the cap for 0.45.
void standBelow(Group& parent, double y) {
    constexpr double LEAST = 140, MOST = 360, WITH_HAIR = 800; // units; rows of the canvas
    double height = theme::screen().bottom - y;
    if (height >= LEAST) stand(parent, std::min(height, MOST), WITH_HAIR);
}

// Builds the content first and then goes back to the position that reload put into the parameters.
Ref<ScrollView> list(Group& parent, const EditorFrame& frame, const Params& params, const page::Build& build) {
    Ref<ScrollView> list = page::scroll(parent, frame.top, build, frame.bottomInset);
    list->scrollTo(params["at"].number());
    return list;
}

// Takes its own copy of the parameters, so adding the position leaves the caller's as they were.
// Scene name and parameters travel along so that the same page can come back.
void reload(Scene& scene, Ref<ScrollView> list, Params params) {
    params.set("at", list->position());
    scene.leaveTo("refresh", {{"scene", scene.name()}, {"params2", params}});
}

// ---- choices

namespace {
constexpr double CELL_RADIUS = 12;
}

// Returns the ground so that the caller can name it and attach the tap; the accent outline is
// there only when selected.
Ref<Rect> cell(Group& parent, double x, double y, double size, bool selected) {
    Ref<Rect> ground =
        kit::surface(parent, x, y, size, size, {.radius = CELL_RADIUS, .paint = color::surfaceRaised});
    if (selected) ground->stroke = engine::Stroke{.paint = color::accent, .width = 2};
    return ground;
}

// Sits 11 units in from the cell's upper right corner. Neither dot nor tick takes touches, so the
// cell can be tapped there too.
void mark(Group& parent, double x, double y, double size) {
    constexpr double RADIUS = 9, INSET = 11;
    Ref<Circle> dot = parent.add<Circle>(RADIUS);
    dot->x = x + size - INSET;
    dot->y = y + INSET;
    dot->fill = color::accent;
    dot->takesTouches = false;
    icon(parent, "images/accept.png", x + size - INSET, y + INSET, 11);
}

namespace {

constexpr double CELL_GAP = 8;

// Rounds down to whole units so that the columns fit: 350 wide with 4 columns is (350 - 24) / 4 =
// 81.5 and becomes 81.
double cellSize(double width, int columns) { return std::floor((width - CELL_GAP * (columns - 1)) / columns); }

void drawChoice(Group& parent, double x, double y, double size, const Choice& choice) {
    Ref<Group> group = parent.add<Group>(); // shrinks under the finger
    // The group's origin is the middle of the cell, so it shrinks towards its centre, and
    // everything inside is placed from there. choice.draw gets 0, 0 as the middle for the same
    // reason.
    group->x = x + size / 2;
    group->y = y + size / 2;
    Ref<Rect> ground = cell(group, -size / 2, -size / 2, size, choice.selected);
    ground->name = choice.name;
    choice.draw(group, 0, 0, size);
    // Comes after the picture, which would otherwise cover the mark.
    if (choice.selected) mark(group, -size / 2, -size / 2, size);
    kit::onTap(ground, choice.onTap, group);
}

} // namespace

// Draws all choices at once and returns the y below them, with a last gap included: 10 choices in
// 4 columns take 3 rows. For long lists, the list that takes a Grid builds its rows one by one.
double grid(Group& parent, double y, double width, const std::vector<Choice>& choices, int columns) {
    double size = cellSize(width, columns), pitch = size + CELL_GAP;
    for (size_t i = 0; i < choices.size(); i++)
        drawChoice(parent, double(i % size_t(columns)) * pitch, y + double(i / size_t(columns)) * pitch, size,
                   choices[i]);
    return y + std::ceil(double(choices.size()) / columns) * pitch;
}

Ref<ScrollView> list(Group& parent, const EditorFrame& frame, const Params& params, const Grid& grid) {
    // Both are set from within the callback below, and the cell size depends on width, so the
    // callback has to run before page::scroll returns.
    double top = 0, width = 0;
    Ref<ScrollView> list = page::scroll(
        parent, frame.top, [&](Group& content, double w) { return top = grid.above(content, width = w); },
        frame.bottomInset);
    // Rounds the rows up: 10 choices in 4 columns give (10 + 3) / 4 = 3.
    size_t columns = size_t(grid.columns), rows = (grid.choices.size() + columns - 1) / columns;
    double size = cellSize(width, grid.columns), pitch = size + CELL_GAP;
    // What stands below is as long as a few more rows, and built with the first of them.
    size_t more = size_t(std::ceil(grid.belowHeight / pitch));
    // Captures by value, because rows may be built while scrolling, long after the caller's grid
    // is gone. Row 2 of 10 choices in 4 columns draws numbers 8 and 9; the rows past the choices
    // draw none, and the first of them builds what stands below.
    auto build = [=](Group& row, size_t index) {
        if (index == rows && grid.below) grid.below(row, width);
        for (size_t i = index * columns; i < std::min(grid.choices.size(), (index + 1) * columns); i++)
            drawChoice(row, double(i % columns) * pitch, 0, size, grid.choices[i]);
    };
    double length = top + pitch * double(rows) + grid.belowHeight;
    list->setLength(length); // known before the rows: none is built in vain
    list->scrollTo(params["at"].number());
    list->rows(rows + more, pitch, build, top);
    // Sets the exact length again after the rows are in: `more` is rounded up, so with 200 units
    // below and a pitch of 89 it stands for 3 rows, or 267 units.
    list->setLength(length);
    return list;
}

double swatches(Group& parent, double y, double width, std::span<const Color> colours, const Color& current,
                const std::string& name, const std::function<void(const Color&)>& onTap) {
    constexpr double LEAST = 44, RING = 3;
    // Starts with two rows and takes colours out of a row until each has at least 38 units. With
    // 14 colours in 260 units, 7 a row would get 37.1, so it becomes 6 with 43.3, and three rows.
    int perRow = int((colours.size() + 1) / 2);
    while (perRow > 1 && width / perRow < LEAST - 6) perRow--;
    // Leaves room for the ring and 1 unit beside the disc, so neighbours don't touch: a cell of
    // 43.3 gives a radius of about 17.7, and 20 is the most.
    double cell = width / perRow, radius = std::min(20.0, cell / 2 - RING - 1);
    for (size_t i = 0; i < colours.size(); i++) {
        Color colour = colours[i];
        double x = (double(i % size_t(perRow)) + 0.5) * cell, row = double(i / size_t(perRow));
        Ref<Group> group = parent.add<Group>(); // shrinks under the finger
        group->x = x;
        group->y = y + (row + 0.5) * LEAST;
        // All but invisible, it makes the whole cell tappable and not just the disc, which takes
        // no touches itself.
        Ref<Rect> area = kit::rect(group, -cell / 2, -LEAST / 2, cell, LEAST, engine::WHITE.withAlpha(0.01));
        area->name = name + " " + std::to_string(i + 1);
        Ref<Circle> disc = group->add<Circle>(radius);
        disc->fill = colour;
        disc->takesTouches = false;
        // Allows for small differences in stored decimals: 0.17 and 0.172 count as the same, 0.17
        // and 0.18 don't.
        auto near = [](double a, double b) { return std::fabs(a - b) < 0.005; };
        bool chosen = near(colour.r, current.r) && near(colour.g, current.g) && near(colour.b, current.b);
        disc->stroke = engine::Stroke{.paint = chosen ? color::accent : engine::WHITE.withAlpha(0.14),
                                      .width = chosen ? RING : 1};
        // Copies callback and colour, since the span of colours may be gone by the time of the
        // tap.
        kit::onTap(
            area, [onTap, colour] { onTap(colour); }, group);
    }
    return y + std::ceil(double(colours.size()) / perRow) * LEAST + 8;
}

// ---- close-ups

Ref<Group> crop(Group& parent, double centerX, double centerY, double size, const std::vector<CropLayer>& layers,
                const Window& window) {
    constexpr double RADIUS = CELL_RADIUS - 4; // the cell's, less the room around the close-up
    // Units on the screen for one of the canvas: a window with a side of 474 shown at 94.8 gives
    // 0.2.
    double f = size / window.side;
    Ref<Group> square = parent.add<Group>();
    square->x = centerX - size / 2;
    square->y = centerY - size / 2;
    square->clip = engine::Box{0, 0, size, size};
    square->clipRadius = RADIUS;
    square->kept = true;
    square->takesTouches = false;
    kit::rect(square, 0, 0, size, size, engine::WHITE)->fill =
        engine::Gradient{{0.36, 0.33, 0.42}, {0.2, 0.18, 0.25}};
    for (const CropLayer& layer : layers) {
        Ref<Image> image;
        double x = size / 2, y = size / 2;
        // A picture already cut to this window is tried first. It fills the square and needs no
        // shifting. substr(4) drops "look" but keeps the slash: "look/a.png" becomes
        // "look/thumb/", the window's name and "/a.png".
        if (window.name && layer.file.starts_with("look/"))
            image = engine::addImage(square, "look/thumb/" + std::string(window.name) + layer.file.substr(4), size,
                                     size);
        if (!image) {
            // Otherwise the whole canvas is drawn to scale and shifted until the window's middle
            // lies in the middle of the square. If that point is 100 canvas units left of the
            // canvas's middle, the picture moves 20 to the right at a scale of 0.2. The clip cuts
            // off the rest.
            image = engine::addImage(square, layer.file, CANVAS_WIDTH * f, CANVAS_HEIGHT * f);
            x += (CANVAS_WIDTH / 2 - window.x) * f;
            y += (CANVAS_HEIGHT / 2 - window.y) * f;
        }
        // A layer without a picture is left out and the others are still drawn.
        if (!image) continue;
        image->x = x;
        image->y = y;
        image->tint = layer.tint.value_or(engine::WHITE);
        image->alpha = layer.alpha;
    }
    return square;
}

Layers head(const Features& look, int sex) {
    std::string file = "look/" + avatar::facePictures(look, sex).head;
    // Skin in its tint below, the untinted picture on top; the order must stay, or the tint would
    // cover it.
    return {{file + "C.png", avatar::skinTint(look.skin)}, {file + "B.png"}};
}

Layers eyes(const Features& look, int sex) {
    std::string file = "look/" + avatar::facePictures(look, sex).eyes;
    // Three pictures of one eye shape from back to front, of which only the middle one takes the
    // colour of the iris.
    return {{file + "w.png"}, {file + "c.png", look.iris}, {file + "b.png"}};
}

Layers nose(const Features& look, int sex) { return {{"look/" + avatar::facePictures(look, sex).nose + ".png"}}; }
Layers lips(const Features& look, int sex) { return {{"look/" + avatar::facePictures(look, sex).lips + ".png"}}; }

Layers brows(const Features& look, int sex) {
    return tinted("look/" + avatar::facePictures(look, sex).brows, look.browsTint);
}

Layers beard(const Features& look, int sex) {
    return tinted("look/" + avatar::facePictures(look, sex).beard, look.beardTint);
}

// Head first, since it would hide the rest. Brows, beard and hair are left to the caller, who may
// need them in another place in the stack.
Layers face(const Features& look, int sex) {
    return head(look, sex) + eyes(look, sex) + nose(look, sex) + lips(look, sex);
}

// Chooses the window and as much of the character as the piece needs. Being small is tested first,
// so a small piece on the face gets the closest view, without eyes, brows and hair.
void jewel(Group& parent, double centerX, double centerY, double size, const Features& look, int sex, int id) {
    namespace slots = jewelry_slots;
    Layers piece{{"look/jew/" + std::to_string(id) + ".png"}};
    if (slots::small(id))
        crop(parent, centerX, centerY, size, head(look, sex) + nose(look, sex) + lips(look, sex) + piece,
             windows::jewelClose);
    else if (slots::onFace(id)) // above the hair, which would hide an earring
        crop(parent, centerX, centerY, size,
             hairBehind(look) + face(look, sex) + brows(look, sex) + hairInFront(look) + piece, windows::jewelFace);
    else
        crop(parent, centerX, centerY, size, bodyOf(sex, avatar::skinTint(look.skin)) + piece, windows::jewelry);
}

void outfit(Group& parent, double centerX, double centerY, double size, const Features& look, int sex, int id) {
    // The first two numbers are the middle of the cut and the third its side, so it covers 112 to
    // 586 across the canvas and 552 to 1026 down.
    constexpr Window WORN{349, 789, 474};
    Color skin = avatar::skinTint(look.skin);
    std::string body = "look/body/body", number = std::to_string(sex), head = avatar::facePictures(look, sex).head;
    // Both tinted skins, body and head, come before the untinted pictures of both, so the skin of
    // the head can't hide the lines of the body. The clothes follow the face, and beard and front
    // hair fall over the clothes.
    crop(parent, centerX, centerY, size,
         hairBehind(look) +
             Layers{{"look/body/neckC.png", skin},
                    {"look/body/neckB.png"},
                    {body + "C" + number + ".png", skin},
                    {"look/" + head + "C.png", skin},
                    {body + "B" + number + ".png"},
                    {"look/" + head + "B.png"}} +
             nose(look, sex) + lips(look, sex) + Layers{{"look/cloth/" + std::to_string(id) + ".png"}} +
             beard(look, sex) + hairInFront(look),
         WORN);
}

// Hair comes in two halves, as the head lies between them: this one goes below the head in the
// stack, hairInFront above the face. Both must use the same hair number and tint to fit together.
Layers hairBehind(const Features& look) {
    std::string file = "look/hair/" + std::to_string(look.hair);
    return {{file + "cb.png", look.hairTint}, {file + "bb.png"}};
}

Layers hairInFront(const Features& look) {
    std::string file = "look/hair/" + std::to_string(look.hair);
    return {{file + "cf.png", look.hairTint}, {file + "bf.png"}};
}

Layers bodyOf(int sex, const Color& tint) {
    std::string number = std::to_string(sex);
    return {{"look/body/bodyC" + number + ".png", tint}, {"look/body/bodyB" + number + ".png"}};
}

// The common pattern for brows and beard: the "c" picture takes the tint, the "b" picture lies
// over it unchanged.
Layers tinted(const std::string& file, const Color& tint) { return {{file + "c.png", tint}, {file + "b.png"}}; }

// Takes the lower stack by value and appends to that copy, so in a + b + c the layers end up in
// drawing order, c on top.
Layers operator+(Layers below, const Layers& above) {
    below.insert(below.end(), above.begin(), above.end());
    return below;
}

// ---- sliders

Ref<Label> slider(Group& parent, double x, double y, double width, const SliderOptions& options) {
    constexpr double TRACK = 30, THICK = 8, KNOB = 12, AROUND = 14, HEIGHT = 40;
    // Holds a copy of the options, because the touch handler uses it after the caller's options
    // are gone.
    auto text = [options](double value) {
        return options.label + " " + std::to_string(int(value)) + options.suffix;
    };
    // Rounded so that the label shows the number nearest to the value; int alone would cut 49.6
    // down to 49.
    double start = std::floor(options.value + 0.5);
    Ref<Label> label = kit::label(parent, text(start), x, y + 8,
                                  {.font = theme::font::semi, .size = 12, .color = options.tint, .anchorY = 0.5});
    kit::rect(parent, x, y + TRACK - THICK / 2, width, THICK, engine::WHITE.withAlpha(0.12), THICK / 2);
    // At least 1 wide, so that a value of 0 doesn't ask for an empty rectangle; the touch handler
    // keeps the same limit.
    Ref<Rect> fill = kit::rect(parent, x, y + TRACK - THICK / 2, std::max(1.0, width * options.value / 100), THICK,
                               options.tint, THICK / 2);
    Ref<Circle> knob = parent.add<Circle>(KNOB);
    knob->x = x + width * options.value / 100;
    knob->y = y + TRACK;
    knob->fill = engine::WHITE;
    knob->stroke = engine::Stroke{.paint = options.tint, .width = 3};

    // Reaches 14 units past both ends of the track, more than the knob's radius of 12, so the knob
    // can be taken hold of at 0 and at 100.
    Ref<Rect> area = kit::rect(parent, x - AROUND, y + TRACK - HEIGHT / 2, width + 2 * AROUND, HEIGHT,
                               engine::WHITE.withAlpha(0.01));
    area->onTouch([=](const engine::Touch& touch) {
        // The area starts 14 units left of the track, which is taken off again: on a track of 200,
        // a touch at 114 gives 0.5 and so 50. A touch beyond the ends is held at 0 or 100.
        double part = std::clamp((area->fromScreen({touch.x, touch.y}).x - AROUND) / width, 0.0, 1.0);
        double value = std::floor(100 * part + 0.5);
        // Keeps the drag with this slider when the finger strays from the area.
        if (touch.phase == engine::Touch::BEGAN) area->capture();
        knob->x = x + width * value / 100;
        fill->setSize(std::max(1.0, width * value / 100), THICK);
        label->text = i18n::tr(text(value));
        // Called for each touch event, the first and the last included, while onEnd follows once
        // the finger is lifted or the touch is cancelled. Costly work such as saving belongs in
        // onEnd.
        if (options.onChange) options.onChange(value);
        if (touch.phase == engine::Touch::ENDED || touch.phase == engine::Touch::CANCELLED)
            if (options.onEnd) options.onEnd(value);
        return true;
    });
    return label;
}

} // namespace game::look::editor
