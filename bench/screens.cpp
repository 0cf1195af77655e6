// Draws the heaviest screens of the game with made-up content and tells how long they take. With a screen's name it
// measures that one; without, each in a process of its own, as rows of a table.
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/inside.h"
#include "engine/paint/threads.h"
#include "engine/photo.h"
#include "engine/shapes.h"
#include "engine/text.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <functional>
#include <numbers>

using namespace engine;

namespace {

constexpr double W = 320, H = 640; // content units; 1080 x 2160 pixels
const char *REGULAR = "fonts/Inter-Regular.ttf", *BOLD = "fonts/Inter-SemiBold.ttf",
           *TITLE = "fonts/InterDisplay-Bold.ttf";
constexpr Color CARD{0.11, 0.11, 0.118}, DIM{0.557, 0.557, 0.576}, TEAL{0, 0.74, 0.63}, PINK{0.97, 0.45, 0.5};

using Step = std::function<void(int frame)>; // what moves from frame to frame

// The same start in every process gives the same content, as long as the calls come in the same
// order. A new call to chance() in a screen changes everything made after it.
uint32_t state = 7;
// The unsigned product wraps at 2^32, and dividing by 2^32 gives 0 up to, but not including, 1.
// The first call turns 7 into 1025555898, which is about 0.239.
double chance() { return (state = state * 1664525 + 1013904223) / 4294967296.0; }
Color anyColor(double alpha = 1) {
    double r = chance(), g = chance(), b = chance();
    return {r, g, b, alpha};
}

template <class T>
Ref<T> at(Ref<T> object, double x, double y) {
    // With both anchors at 0, x and y mean the upper left corner. The handle comes back with its
    // own type, so that callers can go on setting members of it.
    object->anchorX = object->anchorY = 0;
    object->x = x;
    object->y = y;
    return object;
}

Ref<Rect> rect(Group& in, double x, double y, double w, double h, Paint fill, double radius = 0) {
    Ref<Rect> rect = at(in.add<Rect>(w, h, radius), x, y);
    rect->fill = fill;
    return rect;
}

Ref<Label> label(Group& in, const std::string& text, double x, double y, double size, const char* font = REGULAR,
                 Color color = WHITE, double wrap = 0) {
    Ref<Label> label = at(in.add<Label>(text, TextStyle{.font = font, .size = size, .wrap = wrap}), x, y);
    label->fill = color;
    return label;
}

// Doesn't go through at(), so the circle keeps its own anchors and x, y place its middle.
Ref<Circle> disc(Group& in, double x, double y, double radius, Paint fill) {
    Ref<Circle> circle = in.add<Circle>(radius);
    circle->x = x;
    circle->y = y;
    circle->fill = fill;
    return circle;
}

// ---- made-up pictures

void photo(const std::string& file, double width, double height) {
    // A picture made earlier is kept, and then no random numbers are used up either. That's how
    // the run with `prepare` takes the painting out of the measured run.
    if (files::exists(file)) return;
    // This group never joins the stage; it lives just long enough to be written to the file.
    Group group;
    rect(group, 0, 0, width, height, Gradient{anyColor(), anyColor()});
    for (int i = 0; i < 14; i++)
        disc(group, chance() * width, chance() * height, width * 0.2 * chance(), anyColor(0.6));
    photo::snapshot(group, {0, 0, width, height}, 1, file, 0.86);
}

std::string cover(int i) {
    // The names repeat after 120, so row 120 of a long list shows cover0.jpg again and 1000 rows
    // need no more than 120 files.
    std::string file = "cover" + std::to_string(i % 120) + ".jpg";
    photo(file, 600, 600);
    return file;
}

// ---- pieces

void glass(Group& in, double x, double y, double w, double h, Color tint) {
    Ref<Group> panel = in.add<Group>();
    panel->x = x;
    panel->y = y;
    // Later objects lie on top, so the order matters: two faint shadows that reach beyond the
    // panel, the dark plate, the tint, a sheen that fades out, the rim, and the texts last. Each
    // panel costs eight objects.
    rect(*panel, -3, 2, w + 6, h + 6, Color{0, 0, 0, 0.12}, 22);
    rect(*panel, -2, 1, w + 4, h + 4, Color{0, 0, 0, 0.15}, 21);
    rect(*panel, 0, 0, w, h, Color{0.118, 0.118, 0.125, 0.78}, 20);
    rect(*panel, 0, 0, w, h, tint.withAlpha(0.3), 20);
    rect(*panel, 0, 0, w, h, Gradient{{1, 1, 1, 0.1}, {1, 1, 1, 0}}, 20);
    // The empty fill leaves just the outline; a filled one would cover the layers below.
    rect(*panel, 0, 0, w, h, {}, 20)->stroke =
        Stroke{.paint = Gradient{{1, 1, 1, 0.3}, {1, 1, 1, 0.08}}, .width = 1};
    label(*panel, "NEXT SHOW", 14, 8, 11, BOLD, DIM);
    label(*panel, "$1,240,000", 14, 22, 20, TITLE);
}

// A list of rows under a title, scrolled by some units each frame.
Step list(int rows, double pitch, double speed, const std::function<void(Group& row, int i)>& build) {
    rect(stage(), 0, 0, W, H, BLACK);
    label(stage(), "CHARTS", 16, 16, 34, TITLE);
    Ref<Group> window = stage().add<Group>();
    window->y = 70;
    // The clip is in the window's own units, so it begins at its top, 70 below the screen's, and
    // ends at the lower edge. Rows pass under the title without covering it.
    window->clip = Box{0, 0, W, H - 70};
    Ref<Group> content = window->add<Group>();
    content->snaps = true;
    // All rows are made before the first frame, also those far out of sight. Their making counts
    // as building, and whatever the painter needs to pass over them counts in each frame.
    for (int i = 0; i < rows; i++) {
        Ref<Group> row = content->add<Group>();
        row->y = i * pitch;
        build(*row, i);
    }
    // Starts over before the last row leaves the bottom of the screen. 200 rows of 60 give 11360
    // units of way, and frame 60 at speed 23 is at 1380. The rows together must be taller than H,
    // or the remainder is taken by zero or less.
    return [=](int frame) { content->y = -std::fmod(frame * speed, rows * pitch - H); };
}

// A person of many tinted layers, standing on (x, bottom).
void person(Group& in, double x, double bottom, double scale, double look) {
    // Painted in this order, from the hair behind the head to the hair in front of it. Names with
    // %d take the hair's number; the others ignore the extra argument.
    static const char* layers[] = {"hair/%dcb",  "hair/%dbb",   "body/neckC", "body/neckB", "body/bodyC1",
                                   "body/headC", "body/bodyB1", "body/headB", "eyes/1w",    "eyes/1c",
                                   "eyes/1b",    "nose/1",      "lips/1",     "hair/%dcf",  "hair/%dbf"};
    for (const char* layer : layers) {
        char name[64];
        // `look` goes from 0 to below 1 and gives hair 1 to 60. The last cell of hairEditor has
        // 68/69, which makes 59 + 1 = 60.
        std::snprintf(name, sizeof name, layer, 1 + int(look * 60));
        Ref<Image> image = addImage(in, std::string("look/") + name + ".png", scale);
        // A layer that has no image is left out, and the person is made of the others.
        if (!image) continue;
        // Standing on their lower edges, layers of different heights share one ground line.
        image->anchorY = 1;
        image->x = x;
        image->y = bottom;
        // The pattern decides, not the finished name: hair/%dcb has a c and is tinted, hair/%dbb
        // has none and keeps its colours.
        if (std::strpbrk(layer, "cC")) image->tint = Color{0.5 + look / 2, 0.5, 0.4};
    }
}

// ---- the screens

Step usual() {
    rect(stage(), 0, 0, W, H, Gradient{{0.05, 0.12, 0.14}, BLACK});
    Ref<Group> view = stage().add<Group>();
    // Two columns and ten rows: panel 3 is at x 16 + 148 = 164 and y 30 + 58 = 88. The integer
    // division has to come before the product, or the rows would slant.
    for (int i = 0; i < 20; i++) glass(*view, 16 + i % 2 * 148, 30 + i / 2 * 58, 140, 52, anyColor());
    return [=](int frame) {
        // A cycle of six frames: the view rises from 12 to 2 while its alpha goes from 0.5 to 1,
        // then the fade begins again. So all 60 frames show the same kind of work.
        view->y = 12 - frame % 6 * 2;
        view->alpha = 0.5 + frame % 6 * 0.1;
    };
}

Step songChart() {
    return list(200, 60, 23, [](Group& row, int i) {
        rect(row, 16, 0, 288, 54, CARD, 14);
        label(row, std::to_string(i + 1), 26, 17, 17, TITLE);
        rect(row, 60, 7, 40, 40, Gradient{anyColor(), anyColor()}, 8);
        label(row, "Song " + std::to_string(i), 110, 9, 15, BOLD);
        label(row, "Somebody feat. Another", 110, 30, 12, REGULAR, DIM);
        label(row, "+" + std::to_string(i % 9), 262, 12, 13, BOLD, TEAL);
        // Each bar begins 3 higher and is 3 taller than the one before, so all five stand on the
        // line at 49.
        for (int k = 0; k < 5; k++) rect(row, 260 + k * 4, 45 - k * 3, 2.5, 4 + k * 3, TEAL);
    });
}

Step artists() {
    return list(400, 80, 23, [](Group& row, int i) {
        rect(row, 16, 0, 288, 72, CARD, 20);
        disc(row, 52, 36, 24, Gradient{anyColor(), anyColor()});
        label(row, std::string(1, char('A' + i % 26)), 46, 25, 17, BOLD);
        label(row, "Artist number " + std::to_string(i), 88, 10, 17, BOLD);
        label(row, std::to_string(i * 7919 % 100000) + " listeners", 88, 33, 13, REGULAR, DIM);
        // i % 6 runs from 0 to 5, so the rows show everything from no lit disc to all five.
        for (int star = 0; star < 5; star++) disc(row, 92 + star * 10, 59, 3.5, star < i % 6 ? TEAL : DIM);
        rect(row, 150, 57, 80, 5, Color{1, 1, 1, 0.1}, 2.5);
        // The filled part is 20 to 79 wide and stays within its track of 80.
        rect(row, 150, 57, 20 + i * 13 % 60, 5, PINK, 2.5);
        rect(row, 246, 20, 46, 30, TEAL, 15);
        label(row, "ADD", 256, 28, 12, BOLD);
        for (int dot = 0; dot < 4; dot++) disc(row, 260 + dot * 6, 62, 1.5, DIM);
    });
}

Step career() {
    return list(1000, 64, 23, [](Group& row, int i) {
        rect(row, 16, 0, 288, 58, CARD, 14);
        at(row.add<Image>(cover(i), 48, 48), 24, 5);
        label(row, "Song number " + std::to_string(i), 84, 10, 15, BOLD);
        label(row, std::to_string(i * 977) + " streams", 84, 32, 12, REGULAR, DIM);
    });
}

Step feed() {
    return list(40, 230, 23, [](Group& card, int i) {
        disc(card, 36, 24, 16, PictureFill{.file = cover(i)});
        label(card, "somebody_" + std::to_string(i), 60, 8, 14, BOLD);
        label(card, "I just heard the new single and can't stop playing it, what a chorus!", 60, 28, 14, REGULAR,
              WHITE, 240);
        // Card 0 shows here the file that card 3 has as its round portrait, so the same picture is
        // needed in two sizes.
        rect(card, 60, 84, 240, 100, PictureFill{.file = cover(i + 3)}, 16);
        for (int k = 0; k < 4; k++) {
            // Nothing but the ring is drawn, as the fill is empty.
            disc(card, 70 + k * 60, 202, 7, {})->stroke = Stroke{.paint = DIM, .width = 1.5};
            label(card, std::to_string(k * 37 + i), 82 + k * 60, 195, 12, REGULAR, DIM);
        }
        for (int k = 0; k < 20; k++) rect(card, 60 + k * 12, 220, 10, 1, Color{1, 1, 1, 0.2});
    });
}

Step upload() {
    // Shared, because the rows fill it while list() runs and the returned step still reads it
    // after this function has ended.
    auto pulses = std::make_shared<std::vector<Ref<Circle>>>();
    // Capturing by reference is fine here, as list() calls the builder before it returns and its
    // step doesn't keep it.
    Step scroll = list(25, 110, 23, [&](Group& row, int i) {
        std::vector<Bars::Bar> bars(140);
        // Heights from 4 to below 34 fit the strip of 36. The first 50 of 140 bars are pink.
        for (size_t k = 0; k < bars.size(); k++) bars[k] = {4 + 30 * chance(), k < 50 ? PINK : DIM};
        rect(row, 16, 0, 288, 100, CARD, 16);
        Ref<Bars> strip = at(row.add<Bars>(264, 36, 1.2, bars), 28, 36);
        strip->base = 0.5;
        label(row, "demo_" + std::to_string(i) + ".wav", 28, 10, 15, BOLD);
        for (int k = 0; k < 4; k++) pulses->push_back(disc(row, 40 + k * 20, 86, 4, TEAL));
    });
    return [=](int frame) {
        scroll(frame);
        for (size_t i = 0; i < pulses->size(); i++) {
            Circle& pulse = *(*pulses)[i];
            // Each dot swings between 0.7 and 1.3 of its size. The index shifts the phase, so the
            // 100 dots don't move in step.
            pulse.xScale = pulse.yScale = 1 + 0.3 * std::sin(frame * 0.3 + double(i));
        }
    };
}

Step nominations() {
    rect(stage(), 0, 0, W, H, BLACK);
    for (int i = 0; i < 250; i++) {
        // Five columns and 50 rows. i / 5 is a whole number before it meets 12.5, so the last row
        // begins at 620.5 and ends at 631.5, still on the screen.
        double x = 8 + i % 5 * 61, y = 8 + i / 5 * 12.5;
        rect(stage(), x, y, 58, 11, CARD, 5);
        rect(stage(), x, y, 58, 11, Gradient{{1, 1, 1, 0.1}, {1, 1, 1, 0}}, 5);
        disc(stage(), x + 6, y + 5.5, 3, PINK);
        std::string name = "Nominee with the long name " + std::to_string(i);
        fitText(*label(stage(), name, x + 12, y + 2, 9, BOLD),
                {.width = 42, .smallest = 3, .step = 0.5, .ending = "…"});
    }
    // Nothing moves, so the time of a frame is what drawFrame takes for a stage that no step has
    // touched.
    return [](int) {}; // it rests
}

Step hairEditor() {
    return list(23, 98, 9, [](Group& row, int i) {
        for (int k = 0; k < 3; k++) {
            rect(row, 16 + k * 98, 0, 92, 92, CARD, 16);
            Ref<Group> cell = row.add<Group>();
            cell->x = 16 + k * 98;
            // The person stands at 268, far below the cell's 92, so the clip leaves the upper part
            // of the figure and rounds it like the card behind it.
            cell->clip = Box{0, 0, 92, 92};
            cell->clipRadius = 16;
            person(*cell, 46, 268, 0.3, (i * 3 + k) / 69.0);
        }
    });
}

Step photos() {
    return list(30, 470, 31, [](Group& row, int i) {
        std::string file = "photo" + std::to_string(i) + ".jpg";
        // Each row has a file of its own, unlike the shared covers, so scrolling keeps meeting new
        // pictures: 60 frames of 31 units pass about four rows. 960 x 1280 has the proportions of
        // the 320 x 427 shown.
        photo(file, 960, 1280);
        at(row.add<Image>(file, 320, 427), 0, 0);
        label(row, "Backstage, day " + std::to_string(i), 16, 436, 14, BOLD);
    });
}

Step phoneHome() {
    // Eight frames in one picture: 4 columns and 2 rows of a 1280 square are 320 x 640 each, just
    // the size of the screen.
    photo("wall.jpg", 1280, 1280);
    Ref<Sheet> ground = at(
        stage().add<Sheet>(Sheet::Frames{.files = {"wall.jpg"}, .columns = 4, .rows = 2, .count = 8}, W, H), 0, 0);
    Ref<Group> all = stage().add<Group>();
    std::vector<Ref<Group>> icons;
    for (int i = 0; i < 24; i++) {
        Ref<Group> icon = all->add<Group>();
        icon->x = 48 + i % 4 * 75;
        icon->y = 90 + i / 4 * 86;
        rect(*icon, -29, -29, 58, 58, Gradient{anyColor(), anyColor()}, 14);
        for (int k = 0; k < 10; k++) disc(*icon, -15 + k * 3.3, std::sin(k) * 10, 4, Color{1, 1, 1, 0.8});
        icon->add<Label>("App " + std::to_string(i), TextStyle{.font = REGULAR, .size = 12})->y = 40;
        icons.push_back(icon);
    }
    return [=](int frame) {
        // Each picture of the sheet stays for three frames, and frame 24 begins again with the
        // first.
        ground->show(frame / 3 % 8);
        // The first 16 icons wiggle up to frame 30 and then keep their last angle.
        for (int i = 0; i < 16 && frame <= 30; i++) icons[size_t(i)]->rotation = 2.5 * std::sin(frame * 0.9 + i);
        // From frame 31 everything grows by 0.03 a frame, up to 1.9 at frame 60. Frame 1 of the
        // next round sets it back to 1.
        all->xScale = all->yScale = frame > 30 ? 1 + (frame - 30) * 0.03 : 1;
    };
}

Step awards() {
    rect(stage(), 0, 0, W, H, Gradient{{0.2, 0.1, 0.02}, BLACK});
    for (int i = 0; i < 10; i++) glass(stage(), 30, 80 + i * 52, 260, 46, Color{1, 0.84, 0.04});
    std::vector<Ref<Rect>> streamers;
    for (int i = 0; i < 60; i++) streamers.push_back(rect(stage(), i * 5.3, 0, 5, 11, anyColor()));
    return [=](int frame) {
        for (size_t i = 0; i < streamers.size(); i++) {
            // Five speeds, from 4 to 8 units a frame, and back to the top after H. Streamer 7 at
            // frame 50 is at 371 + 300 = 671, which becomes 31.
            streamers[i]->y = std::fmod(double(i) * 53 + frame * (4 + double(i % 5)), H);
            streamers[i]->rotation = frame * 9.0 + double(i) * 20;
        }
    };
}

Step weekRuns() {
    rect(stage(), 0, 0, W, H, BLACK);
    std::vector<Ref<Circle>> discs;
    // Radii from 40 to 278 around one centre, so the middle of the screen is covered 18 times by
    // see-through paint.
    for (int i = 0; i < 18; i++) discs.push_back(disc(stage(), W / 2, H / 2, 40 + i * 14, TEAL.withAlpha(0.06)));
    return [=](int frame) {
        for (size_t i = 0; i < discs.size(); i++) {
            discs[i]->xScale = discs[i]->yScale = 1 + 0.2 * std::sin(frame * 0.2 + double(i) * 0.4);
            discs[i]->alpha = 0.6 + 0.4 * std::sin(frame * 0.13 + double(i));
        }
    };
}

Color sphere(const PixelImage::Source& source, double u, double v, double longitude, double tilt) {
    // Turns the square of 0 to 1 into -1 to 1 with y upwards. Points outside the unit circle are
    // transparent, and leaving here also keeps the square root below from a negative number.
    double px = 2 * u - 1, py = 1 - 2 * v, far = px * px + py * py;
    if (far > 1) return {0, 0, 0, 0};
    // Keeps the sine and cosine of the last tilt, as it's the same from pixel to pixel. Each
    // thread has its own copy, so painting threads don't disturb each other. The starting values
    // are those of tilt 0.
    thread_local double known = 0, sine = 0, cosine = 1;
    if (known != tilt) known = tilt, sine = std::sin(tilt), cosine = std::cos(tilt);
    double nz = std::sqrt(1 - far);
    // Tips the point on the ball about the horizontal axis, so the picture is read where the
    // tilted globe would show it.
    double qy = py * cosine + nz * sine, qz = -py * sine + nz * cosine;
    // Rounding can push qy a little over 1, where asin gives no number; hence the clamp.
    double latitude = std::asin(std::clamp(qy, -1.0, 1.0)), east = std::atan2(px, qz) + longitude;
    // Angle 0 falls on the middle of the map, at 0.5. Turning by 1.8, as in frame 60 of globe,
    // takes the right edge to about 1.04, so the map is read past its end there.
    Color color = source.at(east / (2 * std::numbers::pi) + 0.5, 0.5 - latitude / std::numbers::pi);
    // 1.034 is about the length of the light's direction, so the term reaches about 1 and the
    // light runs from 0.45 to 1.1. It uses the point before tilting and turning, so the light
    // stays at the upper left while the map moves.
    double light = 0.45 + 0.65 * std::max(0.0, (-0.45 * px + 0.55 * py + 0.75 * nz) / 1.034);
    // A smooth step from 0 at 0.72 to its full 0.45 at the edge: at 0.86, t is 0.5 and the rim
    // 0.225. Blue gets most of it.
    double t = std::clamp((far - 0.72) / 0.28, 0.0, 1.0), rim = t * t * (3 - 2 * t) * 0.45;
    return {color.r * light + 0.25 * rim, color.g * light + 0.55 * rim, color.b * light + rim, 1};
}

Step globe() {
    photo("world.jpg", 1024, 512);
    rect(stage(), 0, 0, W, H, BLACK);
    Ref<PixelImage> ball = at(stage().add<PixelImage>("world.jpg", 224, 224, sphere), 48, 88);
    ball->b = 0.35;
    std::vector<Ref<Circle>> dots;
    for (int i = 0; i < 12; i++) dots.push_back(disc(stage(), 100 + i * 10, 200, 5, PINK));
    return [=](int frame) {
        ball->a = frame * 0.03;
        for (size_t i = 0; i < dots.size(); i++) dots[i]->x = W / 2 + 100 * std::sin(frame * 0.03 + double(i));
    };
}

Step title() {
    rect(stage(), 0, 0, W, H, BLACK);
    for (int i = 0; i < 600; i++)
        rect(stage(), 20 + i % 300 * 0.95, 220 + i / 300 * 90 + 20 * std::sin(i * 0.1), 0.7, 50,
             Gradient{PINK, TEAL});
    Ref<Polyline> string = stage().add<Polyline>(std::vector<Point>(49), Stroke{.paint = WHITE, .width = 2});
    return [=](int frame) {
        // These discs stay on the stage, so unlike the other screens this one grows: 780 more
        // after each round of 60 frames. The rounds with four threads begin with 3120 of them.
        for (int i = 0; i < 13; i++) disc(stage(), chance() * W, chance() * H, 1 + chance() * 3, anyColor(0.7));
        std::vector<Point> points;
        for (int i = 0; i < 49; i++) points.push_back({20 + i * 5.8, 480 + 14 * std::sin(i * 0.4 + frame)});
        string->points = points;
    };
}

Step priceChart() {
    rect(stage(), 0, 0, W, H, BLACK);
    std::vector<Point> prices;
    // 880 points, 0.327 apart, span about 287 units, so many of them share a pixel column.
    for (int i = 0; i < 880; i++) prices.push_back({16 + i * 0.327, 200 + 60 * std::sin(i * 0.02) + 12 * chance()});
    stage().add<Area>(prices, 320)->fill = Gradient{TEAL.withAlpha(0.5), TEAL.withAlpha(0)};
    stage().add<Polyline>(prices, Stroke{.paint = TEAL, .width = 2});
    Ref<Rect> cursor = rect(stage(), 0, 120, 1, 200, WHITE);
    Ref<Label> price = label(stage(), "$0", 16, 60, 34, TITLE);
    return [=](int frame) {
        cursor->x = 16 + frame * 4.7;
        // A new text each frame makes the label work each time, as a price under a moving finger
        // does.
        price->text = "$" + std::to_string(frame * 977 % 100000);
    };
}

Step street(int grades) {
    rect(stage(), -10, -10, W + 20, H + 20, Gradient{{0.04, 0.04, 0.12}, {0.2, 0.1, 0.2}});
    // Holds the houses, the lights and the figures in that order; the step takes the speed from
    // the index.
    std::vector<Ref<Group>> layers;
    for (int depth = 0; depth < 10; depth++) {
        Ref<Group> layer = layers.emplace_back(stage().add<Group>());
        for (int i = 0; i < 5; i++) {
            double x = -100 + i * 110 + chance() * 30, height = 120 + chance() * 200;
            rect(*layer, x, 520 - height, 60, height, Color{0.05 + depth * 0.01, 0.05, 0.1});
            for (int k = 0; k < 6; k++)
                rect(*layer, x + 5 + k % 3 * 18, 530 - height + k / 3 * 20, 10, 12, Color{1, 0.8, 0.4, 0.8});
        }
    }
    for (int i = 0; i < 2; i++) {
        Ref<Group> light = layers.emplace_back(stage().add<Group>());
        light->blend = Blend::ADD;
        // Six discs on one centre, from 190 down to 40, add up to a light that is brightest in the
        // middle.
        for (int k = 0; k < 6; k++)
            disc(*light, 80 + i * 160, 300, 190 - k * 30, Color{i ? 0.1 : 0.3, 0.05, i ? 0.3 : 0.1, 0.15});
    }
    for (int i = 0; i < 3; i++) {
        Ref<Group> figure = layers.emplace_back(stage().add<Group>());
        // Built with the feet at the group's origin, so that moving the group sets where the
        // figure stands.
        person(*figure, 0, 0, 0.3, i * 0.3);
        figure->x = 70 + i * 90;
        figure->y = 600;
    }
    std::vector<Ref<Rect>> rain;
    for (int i = 0; i < 58; i++) {
        rain.push_back(rect(stage(), chance() * W, 0, 1.2, 18, Color{0.78, 0.85, 1, 0.3}));
        rain.back()->rotation = 8;
    }
    Ref<Rect> grain;
    if (grades) {
        rect(stage(), -1, -1, W + 2, H + 2, Color{1, 0.74, 0.72})->blend = Blend::MULTIPLY;
        // Begins at 1, as the multiplied layer above is the first grade: street(4) has three more
        // of these.
        for (int i = 1; i < grades; i++) rect(stage(), -1, -1, W + 2, H + 2, Color{0.1, 0.05, 0.2, 0.1});
        photo("grain.jpg", 128, 128);
        grain = rect(stage(), 0, 0, W, H, {});
        grain->alpha = 0.07;
    }
    return [=](int frame) {
        // Adds to the last position instead of working it out from the frame. The sines of 60
        // frames add up to only about 0.26, so each round ends nearly where it began. Later layers
        // move farther: 0.2 for the first house layer, 2.3 for the last figure.
        for (size_t i = 0; i < layers.size(); i++) layers[i]->x += std::sin(frame * 0.1) * (0.2 + double(i) * 0.15);
        for (size_t i = 0; i < rain.size(); i++) rain[i]->y = std::fmod(double(i) * 31 + frame * 17.0, H);
        // `grain` is empty when street was called with 0. Otherwise it gets a new random offset on
        // odd frames and rests on the even ones.
        if (grain && frame % 2) {
            double x = chance(), y = chance();
            grain->fill = PictureFill{.file = "grain.jpg", .offsetX = x, .offsetY = y, .tile = 128};
        }
    };
}

// A name serves as the row's title and as the argument for the screen's own process. main puts it
// in single quotes for the shell, so it must not contain one. The position here names the PNG that
// measure writes.
const std::vector<std::pair<std::string, std::function<Step()>>> SCREENS = {
    {"usual screen, fading in", usual},
    {"song chart, scrolling", songChart},
    {"artist cards, scrolling", artists},
    {"songs with covers, scrolling", career},
    {"social feed, scrolling", feed},
    {"upload feed, scrolling", upload},
    {"nominations, at rest", nominations},
    {"hair editor, scrolling", hairEditor},
    {"photo feed, scrolling", photos},
    {"phone home, wiggling, then zooming", phoneHome},
    {"awards night", awards},
    {"weekly run, large discs", weekRuns},
    {"globe", globe},
    {"title, adding discs", title},
    {"price chart, scrubbed", priceChart},
    {"film, street at night", [] { return street(0); }},
    {"film, graded", [] { return street(4); }},
};

// ---- measuring

size_t countOf(const Group& group) {
    // Counts groups as well as what's in them: a group that holds one group of eight counts 9.
    size_t count = group.count();
    for (size_t i = 0; i < group.count(); i++)
        if (auto* inner = dynamic_cast<const Group*>(&group.child(i))) count += countOf(*inner);
    return count;
}

// Milliseconds. With one thread the processor's own count: other programs on the machine don't disturb it.
double clockOf(int threads) {
    // The processor's count adds up the work of all threads, so with four of them it would hide
    // the gain; the monotonic clock tells the time that passed.
    timespec time{};
    clock_gettime(threads == 1 ? CLOCK_PROCESS_CPUTIME_ID : CLOCK_MONOTONIC, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// `prepare`: only makes the pictures that the screen shows, so that measuring starts with cold caches.
int measure(const std::string& name, bool prepare) {
    auto screen = std::find_if(SCREENS.begin(), SCREENS.end(), [&](auto& entry) { return entry.first == name; });
    if (screen == SCREENS.end()) return 1;
    std::string folder = std::filesystem::temp_directory_path() / "bench-screens";
    // 360 x 720 at scale 3 are 1080 x 2160 pixels. The folder is the same for every process, so
    // the pictures made by the run with `prepare` are there for the measured one.
    app::start({.window = false, .width = 360, .height = 720, .scale = 3, .documents = folder});
    if (prepare) {
        screen->second();
        return 0;
    }

    setThreads(1);
    for (const char* font : {REGULAR, BOLD, TITLE}) label(stage(), "0", 0, 0, 14, font); // the game has them ready
    inside::drawFrame();
    stage().clear();
    double begun = clockOf(1);
    Step step = screen->second();
    double built = clockOf(1);
    inside::drawFrame();
    double drawn = clockOf(1);
    // Counted before the first step, as title adds objects while it runs.
    size_t objects = countOf(stage());

    constexpr int FRAMES = 60, ROUNDS = 4;
    double slowest = 0, best[2] = {1e9, 1e9}; // what else runs on the machine disturbs some rounds more than others
    for (int threads : {1, 4}) {
        setThreads(threads);
        for (int round = 0; round < ROUNDS; round++) {
            double sum = 0;
            for (int frame = 1; frame <= FRAMES; frame++) {
                double start = clockOf(threads);
                step(frame);
                inside::drawFrame();
                double took = clockOf(threads) - start;
                sum += took;
                // Taken from the very first round alone, when pictures and texts come into view
                // for the first time. Later rounds repeat the same frames.
                if (threads == 1 && round == 0) slowest = std::max(slowest, took);
            }
            // The comparison is the index: 0 for one thread, 1 for four. Each keeps the average of
            // its best round.
            best[threads > 1] = std::min(best[threads > 1], sum / FRAMES);
        }
    }
    std::ifstream statm("/proc/self/statm");
    long pages = 0, resident = 0;
    // Both numbers count pages; reckoned at 4 KB each, 25600 resident pages are 100 MB.
    statm >> pages >> resident;
    std::printf("| %s | %zu | %.1f | %.1f | %.1f | %.1f | %.1f | %ld |\n", name.c_str(), objects, built - begun,
                drawn - built, best[0], slowest, best[1], resident * 4 / 1024);
    if (const char* pictures = std::getenv("PICTURES"))
        inside::writeFrame(std::string(pictures) + "/" + std::to_string(screen - SCREENS.begin()) + ".png");
    return 0;
}

} // namespace

int main(int count, char** arguments) {
    if (count > 1) return measure(arguments[1], count > 2);
    std::printf(
        "| screen | objects | build, ms | first picture, ms | a frame, ms | slowest | 4 threads | memory, MB |\n"
        "|---|---:|---:|---:|---:|---:|---:|---:|\n");
    // The processes started below write to the same output, so the head must be out of this one's
    // buffer first, or it could come after their rows.
    std::fflush(stdout);
    for (auto& [name, make] : SCREENS) {
        std::string command = "'" + std::string(arguments[0]) + "' '" + name + "'";
        // The pictures are made in one process and the measuring is done in the next. If either
        // fails, the table ends there.
        if (std::system((command + " prepare").c_str()) || std::system(command.c_str())) return 1;
    }
    return 0;
}
