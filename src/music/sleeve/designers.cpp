#include "music/sleeve/designers.h"

#include "career/genres.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/kit.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <span>

namespace game::sleeve {

namespace {

using engine::BLACK;
using engine::Blend;
using engine::Point;
using engine::WHITE;
using genres::PerGenre;

constexpr double PI = std::numbers::pi, HALF = SIDE / 2;

constexpr Color ink(unsigned rgb, double alpha = 1) {
    return {(rgb >> 16) / 255.0, (rgb >> 8 & 255) / 255.0, (rgb & 255) / 255.0, alpha};
}

// Chances that are the same whenever this sleeve is drawn.
struct Dice {
    uint64_t state;
    explicit Dice(int64_t seed) : state(uint64_t(seed) + 0x9e3779b97f4a7c15u) { // far apart for neighbours
        state = (state ^ state >> 30) * 0xbf58476d1ce4e5b9u;
        state = (state ^ state >> 27) * 0x94d049bb133111ebu;
        state ^= state >> 31;
    }
    double operator()(double low, double high) {
        state = state * 6364136223846793005u + 1442695040888963407u;
        return low + (high - low) * double(state >> 33) / double(1ull << 31);
    }
    template <class List>
    const auto& of(const List& list) {
        return list[std::min(size_t((*this)(0, double(std::size(list)))), std::size(list) - 1)];
    }
};

struct Job {
    Group& on;
    const Sleeve& sleeve;
    int genre;
    Dice dice;
};

// ---- what all of them work with

void fill(Group& on, const Paint& paint) { ui::kit::rect(on, 0, 0, SIDE, SIDE, WHITE)->fill = paint; }

void disc(Group& on, double x, double y, double radius, const Paint& paint) {
    Ref<Circle> circle = on.add<Circle>(radius);
    circle->x = x;
    circle->y = y;
    circle->fill = paint;
}

void ring(Group& on, double x, double y, double radius, double width, Color color) {
    Ref<Circle> circle = on.add<Circle>(radius);
    circle->x = x;
    circle->y = y;
    circle->fill = Paint{};
    circle->stroke = engine::Stroke{color, width};
}

void polygon(Group& on, std::vector<Point> points, const Paint& paint) {
    on.add<engine::Polygon>(std::move(points))->fill = paint;
}

void frame(Group& on, double inset, double width, Color color) {
    double side = SIDE - 2 * inset;
    Ref<Rect> rect = ui::kit::rect(on, inset, inset, side, side, color);
    rect->fill = Paint{};
    rect->stroke = engine::Stroke{color, width};
}

void rays(Group& on, double x, double y, int count, double turn, Color color) {
    for (int i = 0; i < count; i++) {
        double from = turn + 2 * PI * i / count, to = from + PI / count;
        polygon(on, {{x, y}, {x + 450 * cos(from), y + 450 * sin(from)}, {x + 450 * cos(to), y + 450 * sin(to)}},
                color);
    }
}

Ref<Image> picture(Group& on, const std::string& file, double x, double y, double width, double height) {
    Ref<Image> image = engine::addImage(on, file, width, height);
    if (image) {
        image->x = x;
        image->y = y;
    }
    return image;
}

// An ink drawing that suits the genre.
std::string drawing(Job& job) {
    static const PerGenre<std::vector<int>> NUMBERS{{
        {5, 10, 15, 37, 81, 82, 87, 88, 92, 105, 106, 108, 113, 115, 124, 125},     // hip-hop
        {14, 19, 20, 25, 32, 35, 43, 44, 51, 57, 70, 78, 84, 86, 87, 96, 101, 129}, // pop
        {2, 8, 9, 10, 13, 16, 36, 40, 63, 65, 75, 80, 89, 103, 119, 120},           // rock
        {3, 27, 31, 33, 59, 60, 68, 72, 73, 74, 83, 95, 121},                       // country
        {6, 13, 37, 46, 48, 49, 55, 56, 59, 79, 80, 85, 90, 104},                   // metal
        {19, 28, 34, 41, 42, 54, 57, 94, 97, 106, 123, 127, 128}                    // jazz
    }};
    return "look/tattoos/" + std::to_string(job.dice.of(NUMBERS[size_t(job.genre)])) + ".png";
}

// A place, as a photographer of the time found it.
std::string place(Job& job) {
    static const PerGenre<std::vector<const char*>> PLACES{{
        {"shoot/streets", "shoot/club", "veh/9", "veh/13", "veh/17", "veh/19", "houses/2", "houses/7", "houses/14"},
        {"shoot/beach", "shoot/club", "shoot/abroad", "shoot/streets", "veh/14", "veh/27", "houses/43", "houses/47",
         "houses/11", "houses/21", "veh/6", "veh/34"},
        {"shoot/desert", "shoot/stadium", "shoot/streets", "veh/3", "veh/6", "veh/10", "houses/9", "houses/36"},
        {"shoot/desert", "veh/5", "veh/6", "houses/1", "houses/3", "houses/8", "houses/44"},
        {"houses/33", "shoot/stadium", "veh/33", "houses/17", "houses/36", "houses/42"},
        {"shoot/streets", "shoot/studio", "shoot/beach", "veh/16", "veh/28", "houses/14", "houses/41"},
    }};
    return "images/" + std::string(job.dice.of(PLACES[size_t(job.genre)])) + ".jpg";
}

// Fills a part of the sleeve with a picture, cropped.
Ref<Group> photograph(Group& on, const std::string& file, engine::Box box, double turn = 0) {
    Ref<Group> print = on.add<Group>();
    print->x = box.x + box.width / 2;
    print->y = box.y + box.height / 2;
    print->rotation = turn;
    print->clip = engine::Box{-box.width / 2, -box.height / 2, box.width, box.height};
    Ref<Rect> rect = ui::kit::rect(print, -box.width / 2, -box.height / 2, box.width, box.height, WHITE);
    rect->fill = engine::PictureFill{.file = file};
    return print;
}

void wash(Group& on, const Paint& paint, Blend blend) {
    Ref<Rect> rect = ui::kit::rect(on, 0, 0, SIDE, SIDE, WHITE);
    rect->fill = paint;
    rect->blend = blend;
}

void grain(Group& on, double alpha) { // printed paper
    Ref<Rect> rect = ui::kit::rect(on, 0, 0, SIDE, SIDE, WHITE);
    rect->fill = engine::PictureFill{.file = "images/film/grain.png", .tile = 200};
    rect->alpha = alpha;
}

namespace type {
constexpr const char *poster = "fonts/sleeves/poster.ttf", *groove = "fonts/sleeves/groove.ttf",
                     *neon = "fonts/sleeves/neon.ttf", *marker = "fonts/sleeves/marker.ttf",
                     *typed = "fonts/sleeves/typed.ttf", *gothic = "fonts/sleeves/gothic.ttf",
                     *saloon = "fonts/sleeves/saloon.ttf", *wide = ui::theme::font::brand,
                     *sans = ui::theme::font::semi, *serif = "fonts/serif.ttf";
}

struct Lettering {
    const char* font = type::poster;
    Color color = WHITE;
    double largest = 90;
    int lines = 3;
    double align = 0, upright = 0.5; // parts of the room left
    double leading = 1;              // parts of the size
    bool upper = true;
    std::optional<Color> shadow;
    double depth = 3; // of the shadow
};

// Sets a text as large as the box allows, broken where that makes it largest. Answers its height.
double letter(Group& on, const std::string& text, engine::Box box, Lettering how) {
    std::string written = how.upper ? engine::utf8::upper(text) : text;
    // The designers' own typefaces know few letters.
    if (std::any_of(written.begin(), written.end(), [](char c) { return c & 0x80; }))
        how.font = how.font == type::typed ? type::serif : type::poster;
    std::vector<std::string> words;
    for (size_t at = 0; at < written.size();) {
        size_t end = std::min(written.find(' ', at), written.size());
        if (end > at) words.push_back(written.substr(at, end - at));
        at = end + 1;
    }
    if (words.empty()) return 0;
    constexpr double TRIAL = 100;
    auto width = [&](const std::string& line) { return engine::measure(line, {how.font, TRIAL}).width; };
    double best = 0;
    std::vector<std::string> lines;
    for (int count = 1; count <= std::min(how.lines, int(words.size())); count++) {
        // Words go on to the next line where this one has its share of the letters.
        std::vector<std::string> set{words[0]};
        double share = width(written) / count;
        for (size_t i = 1; i < words.size(); i++) {
            bool full = width(set.back()) + width(words[i]) / 2 > share;
            if (full && int(set.size()) < count)
                set.push_back(words[i]);
            else
                set.back() += " " + words[i];
        }
        double widest = 1;
        for (const std::string& line : set) widest = std::max(widest, width(line));
        double size =
            std::min({box.width * TRIAL / widest, box.height / (how.leading * double(set.size())), how.largest});
        if (size <= best) continue;
        best = size;
        lines = std::move(set);
    }
    double step = best * how.leading, height = step * double(lines.size());
    double y = box.y + how.upright * (box.height - height) + step / 2;
    for (const std::string& line : lines) {
        auto put = [&](double by, Color color) {
            Ref<Label> label = ui::kit::label(on, "", box.x + how.align * box.width + by, y + by,
                                              {.color = color, .anchorX = how.align, .anchorY = 0.5});
            label->text = line; // titles and names are never translated
            label->font = how.font;
            label->size = best;
        };
        if (how.shadow) put(how.depth, *how.shadow);
        put(0, how.color);
        y += step;
    }
    return height;
}

// ---- the designers

void arches(Job& job) { // the seventies: warm stripes bent round a drawing
    static const Color SETS[][6] = {
        {ink(0xf3e3c3), ink(0x5b2a1c), ink(0xb8432a), ink(0xe0762c), ink(0xf2b13c), ink(0xf3e3c3)},
        {ink(0xf5deb8), ink(0x1f4a4a), ink(0x3b7d70), ink(0xe58a36), ink(0xd5502f), ink(0xf5deb8)},
        {ink(0x4a1f2a), ink(0xf2c14e), ink(0xee8434), ink(0xd64545), ink(0x8c2f4a), ink(0xf7e6c8)},
        {ink(0xefc46a), ink(0x6b2d5c), ink(0xb23a6f), ink(0xe8673c), ink(0xf7a440), ink(0xfbeccb)},
    };
    auto& colors = job.dice.of(SETS);
    fill(job.on, colors[0]);
    double x = job.dice.of(std::array{90.0, 150.0, 210.0});
    for (int i = 1; i < 6; i++) disc(job.on, x, 300, 206 - 27 * i, colors[i]);
    for (int i = 1; i < 5; i++) { // they run on to both edges
        ui::kit::rect(job.on, 0, 300 - 5.5 * (5 - i), SIDE, 5.6, colors[i]);
    }
    picture(job.on, drawing(job), x, 246, 96, 96);
    letter(job.on, job.sleeve.title, {18, 12, 264, 92},
           {.font = type::groove, .color = colors[1], .largest = 74, .lines = 2, .align = 0.5, .upper = false});
    grain(job.on, 0.06);
}

void portrait(Job& job) { // the artist in two colours
    static const Color SETS[][3] = {
        // shadows, lights, letters
        {ink(0x2b1055), ink(0xff9a76), ink(0xfff1d6)}, {ink(0x0b2545), ink(0x7fe3d0), ink(0xffffff)},
        {ink(0x5a0b1f), ink(0xffc2a1), ink(0xffe9a8)}, {ink(0x1d2b16), ink(0xf2e27a), ink(0xffffff)},
        {ink(0x1a1a1a), ink(0xf4efe6), ink(0xffd23f)}, {ink(0x3c0d59), ink(0xf7a8d8), ink(0xd6ff4f)}};
    auto& colors = job.dice.of(SETS);
    double size = job.dice(0, 1) < 0.4 ? 410 : 334;
    Ref<Image> face = picture(job.on, job.sleeve.portrait, HALF, SIDE + 2 - size / 2, size, size);
    if (face) face->filter = Image::Filter::GREY;
    Color dark = colors[0], light = colors[1];
    wash(job.on, ink(0xffffff, 0.22), Blend::ADD); // more contrast: lights burn out, shadows sink
    wash(job.on, Color{light.r - dark.r, light.g - dark.g, light.b - dark.b}, Blend::MULTIPLY);
    wash(job.on, dark, Blend::ADD);
    int year = job.sleeve.year;
    const char* font = year < 1983   ? type::groove
                       : year < 1993 ? type::neon
                       : year < 2008 ? type::poster
                                     : type::wide;
    ui::kit::rect(job.on, 0, 170, SIDE, 130, WHITE)->fill = engine::Gradient{colors[0].withAlpha(0), colors[0]};
    letter(job.on, job.sleeve.title, {16, 206, 268, 82},
           {.font = font,
            .color = colors[2],
            .largest = 70,
            .lines = 2,
            .align = 0.5,
            .upright = 1,
            .upper = font != type::groove});
}

void gigPoster(Job& job) {          // rays, a drawing and a loud line
    static const Color SETS[][4] = {// ground, rays, band, letters
                                    {ink(0xf2d9a2), ink(0xe2542f), ink(0x2a1220), ink(0xf9ead0)},
                                    {ink(0x2f9c95), ink(0x40c9a2), ink(0x1b2a41), ink(0xf6f7d7)},
                                    {ink(0xf6c945), ink(0xf29e38), ink(0x3d1a4f), ink(0xfdf0d5)},
                                    {ink(0xe8e0d0), ink(0xb9c4c9), ink(0xa4161a), ink(0xffffff)},
                                    {ink(0x432371), ink(0x6b3fa0), ink(0xfaae7b), ink(0x2a1220)}};
    auto& colors = job.dice.of(SETS);
    fill(job.on, colors[0]);
    rays(job.on, HALF, 116, 14, job.dice(0, 0.4), colors[1]);
    disc(job.on, HALF, 116, 98, colors[0]);
    ring(job.on, HALF, 116, 98, 5, colors[2]);
    picture(job.on, drawing(job), HALF, 116, 172, 172);
    ui::kit::rect(job.on, 0, 218, SIDE, 82, colors[2]);
    letter(job.on, job.sleeve.title, {14, 224, 272, 70},
           {.color = colors[3], .largest = 66, .lines = 2, .align = 0.5});
    grain(job.on, 0.06);
}

void columns(Job& job) { // small labels: two inks, a grid and letters as the picture
    static const Color SETS[][3] = {{ink(0x12355b), ink(0xf4f1de), ink(0xf2a541)},
                                    {ink(0xd9582f), ink(0x1b1b1e), ink(0xfbf1dc)},
                                    {ink(0xe9c46a), ink(0x264653), ink(0xd1495b)},
                                    {ink(0x1b1b1e), ink(0x8ecae6), ink(0xffffff)},
                                    {ink(0x5f7a61), ink(0xf6f1d1), ink(0x1f2421)}};
    auto& colors = job.dice.of(SETS);
    fill(job.on, colors[0]);
    constexpr double STEP = 22;
    int kind = int(job.dice(0, 2.99));
    for (int i = 0; kind == 1 && i < 18; i++) { // or moons
        double x = 40 + 44.0 * (i % 6), y = 170 + 44.0 * (i / 6);
        disc(job.on, x, y, 18, i == 4 || i == 13 ? colors[2] : colors[1]);
        if (i % 4 != 1) disc(job.on, x + job.dice(-16, 16), y, 18, colors[0]);
    }
    if (kind == 2) { // or one drawing, larger than its sheet
        if (Ref<Image> image = picture(job.on, drawing(job), 196, 206, 210, 210))
            image->rotation = job.dice(-14, 14);
        ui::kit::rect(job.on, 18, 160, 70, 10, colors[1]);
        ui::kit::rect(job.on, 18, 178, 40, 10, colors[2]);
    }
    for (int i = 0; kind == 0 && i < 12; i++) {
        double height = 30 + 84 * std::abs(sin(job.dice(0, 3)));
        ui::kit::rect(job.on, 18 + STEP * i, 282 - height, STEP - 7, height,
                      i == 4 || i == 9 ? colors[2] : colors[1]);
    }
    letter(job.on, job.sleeve.title, {18, 14, 264, 128},
           {.color = colors[2], .largest = 104, .upright = 0, .leading = 1.02, .upper = false});
}

void papercuts(Job& job) { // leaves and seeds, cut out with scissors
    static const Color SETS[][5] = {{ink(0xf6ead7), ink(0x1d4e89), ink(0xf26a4b), ink(0xf7b538), ink(0x2f7f6f)},
                                    {ink(0xfde2d4), ink(0x7b2d56), ink(0x3a86c8), ink(0xf2a541), ink(0xd1495b)},
                                    {ink(0xe6efe3), ink(0x16302b), ink(0xe4572e), ink(0x76b041), ink(0xffc914)}};
    auto& colors = job.dice.of(SETS);
    fill(job.on, colors[0]);
    int first = int(job.dice(0, 3.99));
    for (int i = 0; i < 4; i++)
        ui::kit::rect(job.on, i % 2 * HALF, i / 2 * 102, HALF, 102, colors[1 + size_t(first + i) % 4]);
    auto seaweed = [&](double x, double y, double turn, Color color) { // a stem with round fingers on both sides
        auto petal = [&](double from, double angle, double length, double wide) {
            std::vector<Point> points;
            double middle = 0.5 * length;
            for (int i = 0; i < 28; i++) {
                double t = 2 * PI * i / 28, along = middle + middle * cos(t), across = wide * sin(t);
                double px = from + along * cos(angle) - across * sin(angle);
                double py = along * sin(angle) + across * cos(angle);
                points.push_back({x + px * cos(turn) - py * sin(turn), y + px * sin(turn) + py * cos(turn)});
            }
            polygon(job.on, std::move(points), color);
        };
        petal(-48, 0, 100, 7);
        for (int i = 0; i < 5; i++)
            for (int side : {-1, 1}) petal(-40 + 15.0 * i, side * 0.85, 38 - 4.5 * i, 6.6 - 0.5 * i);
    };
    for (int i = 0; i < 4; i++) {
        Color color = colors[1 + size_t(i + first + 1 + job.dice(0, 1.99)) % 4];
        seaweed(HALF * (i % 2) + 75, 102 * (i / 2) + 51, job.dice(0, 2 * PI), i % 3 ? colors[0] : color);
    }
    letter(job.on, job.sleeve.title, {16, 212, 268, 80},
           {.font = type::groove, .color = colors[1], .largest = 58, .lines = 2, .upper = false});
    grain(job.on, 0.05);
}

void sunset(Job& job) { // the eighties, as they wanted to be
    static const Color SETS[][4] = {{ink(0x1a0b3b), ink(0xc2327f), ink(0xffd166), ink(0xff5d8f)},
                                    {ink(0x05193a), ink(0x2a7fa8), ink(0xfff3b0), ink(0xff7b54)},
                                    {ink(0x2a0845), ink(0xf2684a), ink(0xfff07c), ink(0xff4f79)},
                                    {ink(0x0d2b2e), ink(0x1f9e8f), ink(0xfdf3a7), ink(0xff6f91)}};
    auto& colors = job.dice.of(SETS);
    fill(job.on, engine::Gradient{colors[0], colors[1]});
    disc(job.on, HALF, 156, 82, engine::Gradient{colors[2], colors[3]});
    for (int i = 0; i < 5; i++) // the sun sinks in slices
        ui::kit::rect(job.on, 60, 146 + 13 * i, 180, 2 + 1.4 * i, colors[1]);
    ui::kit::rect(job.on, 0, 206, SIDE, 94, colors[0]);
    Color line = colors[3];
    for (int i = -9; i <= 9; i++)
        job.on.add<engine::Polyline>(std::vector<Point>{{HALF + 14.0 * i, 206}, {HALF + 62.0 * i, 300}},
                                     engine::Stroke{line, 1.8});
    for (double y : {206.0, 213.0, 224.0, 241.0, 266.0}) ui::kit::rect(job.on, 0, y, SIDE, 1.8, line);
    bool script = job.dice(0, 1) < 0.5;
    letter(job.on, job.sleeve.title, {16, 14, 268, 116},
           {.font = script ? "fonts/instagraph/Nelphim-Italic.otf" : type::neon,
            .color = WHITE,
            .largest = 72,
            .lines = 2,
            .align = 0.5,
            .leading = script ? 1.2 : 1.05,
            .upper = !script,
            .shadow = colors[3]});
}

void confetti(Job& job) { // squiggles, triangles and a tilted label
    static const Color SETS[][5] = {{ink(0xf9c6d3), ink(0x1f2041), ink(0x19b5a5), ink(0xffd23f), ink(0xee4266)},
                                    {ink(0x8fe0d4), ink(0x2b2d42), ink(0xff6b6b), ink(0xffe66d), ink(0x6a4c93)},
                                    {ink(0xffe08a), ink(0x27187e), ink(0xf25f5c), ink(0x3fb8d8), ink(0xff8fab)}};
    auto& colors = job.dice.of(SETS);
    fill(job.on, colors[0]);
    for (int i = 0; i < 25; i++) {
        double x = i % 5 * 66 + job.dice(-4, 36), y = i / 5 * 66 + job.dice(-4, 36), turn = job.dice(0, PI);
        Color color = colors[1 + size_t(job.dice(0, 3.99))];
        auto at = [&](double along, double across) {
            return Point{x + along * cos(turn) - across * sin(turn), y + along * sin(turn) + across * cos(turn)};
        };
        switch (int(job.dice(0, 3.99))) {
        case 0: polygon(job.on, {at(-20, 14), at(0, -20), at(20, 14)}, color); break;
        case 1: disc(job.on, x, y, job.dice(8, 18), color); break;
        case 2: ring(job.on, x, y, 14, 6, color); break;
        default:
            job.on.add<engine::Polyline>(
                std::vector<Point>{at(-30, 6), at(-18, -8), at(-6, 6), at(6, -8), at(18, 6), at(30, -8)},
                engine::Stroke{color, 6});
        }
    }
    Ref<Group> label = job.on.add<Group>();
    label->x = HALF;
    label->y = job.dice(120, 180);
    label->rotation = job.dice(-9, 9);
    ui::kit::rect(label, -118, -50, 250, 112, colors[1]);
    ui::kit::rect(label, -125, -57, 250, 112, WHITE);
    letter(label, job.sleeve.title, {-113, -49, 226, 96},
           {.font = type::wide, .color = colors[1], .largest = 52, .align = 0.5, .leading = 1.1});
}

void photocopy(Job& job) { // torn, taped and copied in the night
    static const Color PAPERS[] = {ink(0xf25c54), ink(0xf7d002), ink(0x7bc950),
                                   ink(0x5fa8d3), ink(0xe7e2d8), ink(0xef8ab5)};
    fill(job.on, job.dice.of(PAPERS));
    Ref<Group> scrap = job.on.add<Group>();
    scrap->x = HALF + job.dice(-10, 10);
    scrap->y = 122;
    scrap->rotation = job.dice(-8, 8);
    auto torn = [&](double half, double high, double rough) {
        std::vector<Point> points;
        for (int side = 0; side < 4; side++)
            for (int i = 0; i < 14; i++) {
                double along = -1 + 2 * i / 14.0, off = job.dice(-rough, rough);
                points.push_back(side == 0   ? Point{half * along, -high + off}
                                 : side == 1 ? Point{half + off, high * along}
                                 : side == 2 ? Point{-half * along, high + off}
                                             : Point{-half + off, -high * along});
            }
        return points;
    };
    polygon(scrap, torn(112, 98, 5), ink(0x17141a));
    polygon(scrap, torn(104, 90, 4), ink(0xf4f0e6));
    if (Ref<Image> image = picture(scrap, drawing(job), 0, 0, 168, 168)) image->filter = Image::Filter::GREY;
    for (double x : {-96.0, 96.0}) { // tape
        Ref<Rect> tape = ui::kit::rect(scrap, x - 26, -98, 52, 18, ink(0xf0e2b0, 0.75));
        tape->rotation = x < 0 ? -38 : 38;
    }
    letter(
        job.on, job.sleeve.title, {14, 222, 272, 70},
        {.font = type::marker, .color = ink(0x17141a), .largest = 58, .lines = 2, .align = 0.5, .leading = 1.05});
    grain(job.on, 0.13);
}

void crypt(Job& job) { // one bone-coloured drawing in the dark
    static const Color TINTS[] = {ink(0xe8dcc0), ink(0xd7432f), ink(0xa8c5d8), ink(0xc9b037), ink(0x9fb88a)};
    Color tint = job.dice.of(TINTS);
    fill(job.on, engine::Gradient{ink(0x241d26), ink(0x070508)});
    if (Ref<Image> glow = picture(job.on, "images/ui/glow.png", HALF, 176, 340, 340)) {
        glow->tint = tint;
        glow->alpha = 0.5;
    }
    rays(job.on, HALF, 176, 24, 0, ink(0x070508, 0.5));
    disc(job.on, HALF, 176, 86, ink(0x070508));
    ring(job.on, HALF, 176, 86, 2.5, tint);
    ring(job.on, HALF, 176, 79, 1, tint);
    disc(job.on, HALF, 176, 75, tint);
    if (Ref<Image> image = picture(job.on, drawing(job), HALF, 176, 136, 136)) image->filter = Image::Filter::GREY;
    frame(job.on, 10, 2, tint.withAlpha(0.8));
    letter(job.on, job.sleeve.title, {24, 14, 252, 72},
           {.font = type::gothic,
            .color = tint,
            .largest = 72,
            .lines = 2,
            .align = 0.5,
            .leading = 0.95,
            .upper = false});
}

void woodtype(Job& job) { // a bill on the door of a dance hall
    static const Color SETS[][3] = {{ink(0xf1e1be), ink(0x4a2313), ink(0xb23a1e)},
                                    {ink(0xe9d8a6), ink(0x1f3a4d), ink(0xbb4d22)},
                                    {ink(0xb5482a), ink(0xfbe9c6), ink(0xf4c05b)},
                                    {ink(0x2f4a3c), ink(0xf3e3b6), ink(0xe39b3d)}};
    auto& colors = job.dice.of(SETS);
    fill(job.on, colors[0]);
    frame(job.on, 9, 5, colors[1]);
    frame(job.on, 17, 1.5, colors[1]);
    disc(job.on, HALF, 198, 72, colors[2]);
    picture(job.on, drawing(job), HALF, 196, 138, 138);
    for (double x : {26.0, 232.0})
        for (double y : {184.0, 196.0, 208.0}) ui::kit::rect(job.on, x, y, 42, 4, colors[1]);
    letter(job.on, job.sleeve.title, {28, 26, 244, 90},
           {.font = type::saloon, .color = colors[1], .largest = 62, .lines = 2, .align = 0.5, .leading = 1.12});
    grain(job.on, 0.07);
}

void snapshot(Job& job) { // a place at some hour; the print fades with the years
    int year = job.sleeve.year;
    std::string file = place(job);
    if (year < 1986) { // on white board, warm and a little faded
        fill(job.on, ink(0xf4ead6));
        Ref<Group> print = photograph(job.on, file, {18, 18, 264, 206});
        Ref<Rect> warm = ui::kit::rect(print, -132, -103, 264, 206, ink(0xf2a65a));
        warm->blend = Blend::MULTIPLY;
        warm->alpha = 0.55;
        letter(job.on, job.sleeve.title, {18, 232, 264, 54},
               {.font = type::serif, .color = ink(0x3d2418), .largest = 44, .lines = 2, .upper = false});
        grain(job.on, 0.07);
        return;
    }
    static const Color TINTS[] = {ink(0xff9e80), ink(0x9fc9ff), ink(0xf3a6ff), ink(0xffe0a3), ink(0xa8f0d0)};
    Color tint = job.dice.of(TINTS);
    photograph(job.on, file, {0, 0, SIDE, SIDE});
    wash(job.on, tint, Blend::MULTIPLY);
    ui::kit::rect(job.on, 0, 130, SIDE, 170, WHITE)->fill =
        engine::Gradient{BLACK.withAlpha(0), BLACK.withAlpha(0.82)};
    if (year < 2006)
        letter(job.on, job.sleeve.title, {14, 176, 272, 114},
               {.color = WHITE, .largest = 92, .lines = 2, .align = 0.5, .upright = 1, .leading = 1.04});
    else
        letter(job.on, job.sleeve.title, {18, 190, 264, 94},
               {.font = type::wide, .color = tint, .largest = 42, .upright = 1, .leading = 1.12});
}

void keepsake(Job& job) { // a print pasted on paper, and a few typed words
    static const Color PAPERS[] = {ink(0xe8dfcc), ink(0xd9c7a7), ink(0xbfcfd0), ink(0xe3c9c0), ink(0x2e2a2b)};
    Color paper = job.dice.of(PAPERS);
    Color text = paper.r < 0.5 ? ink(0xefe6d4) : ink(0x2b2320);
    fill(job.on, paper);
    double turn = job.dice(-5, 5), left = job.dice(40, 80);
    Ref<Group> card = job.on.add<Group>();
    card->x = left + 90;
    card->y = 118;
    card->rotation = turn;
    ui::kit::rect(card, -92, -92, 188, 192, BLACK.withAlpha(0.25));
    ui::kit::rect(card, -96, -98, 188, 192, ink(0xfbf8f0));
    Ref<Group> print = photograph(card, place(job), {-86, -88, 168, 148});
    if (job.dice(0, 1) < 0.5) {
        Ref<Rect> faded = ui::kit::rect(print, -84, -74, 168, 148, ink(0x9fc7c0));
        faded->blend = Blend::MULTIPLY;
    }
    letter(job.on, job.sleeve.title, {20, 228, 260, 60},
           {.font = type::typed, .color = text, .largest = 36, .lines = 2, .leading = 1.05, .upper = false});
    grain(job.on, 0.1);
}

void gloss(Job& job) { // the new century: light, rings and shine
    static const Color SETS[][3] = {{ink(0x0077b6), ink(0x90e0ef), ink(0xf72585)},
                                    {ink(0xd00070), ink(0xffb3d9), ink(0xffe45e)},
                                    {ink(0x3a0ca3), ink(0xb8a1ff), ink(0x4cc9f0)},
                                    {ink(0xd9480f), ink(0xffd8a8), ink(0xffffff)},
                                    {ink(0x2b8a3e), ink(0xd8f5a2), ink(0xffffff)}};
    auto& colors = job.dice.of(SETS);
    fill(job.on, colors[0]);
    double x = job.dice(80, 220);
    if (Ref<Image> glow = picture(job.on, "images/ui/glow.png", x, 130, 460, 460)) glow->tint = colors[1];
    for (int i = 0; i < 5; i++) ring(job.on, x, 130, 66 + 30 * i, 13 - 2 * i, WHITE.withAlpha(0.34 - 0.05 * i));
    for (int i = 0; i < 9; i++) { // sparks
        double sx = job.dice(10, 290), sy = job.dice(10, 210), size = job.dice(6, 17);
        polygon(job.on,
                {{sx, sy - size},
                 {sx + size / 6, sy - size / 6},
                 {sx + size, sy},
                 {sx + size / 6, sy + size / 6},
                 {sx, sy + size},
                 {sx - size / 6, sy + size / 6},
                 {sx - size, sy},
                 {sx - size / 6, sy - size / 6}},
                WHITE.withAlpha(0.9));
    }
    picture(job.on, drawing(job), x, 130, 150, 150);
    letter(job.on, job.sleeve.title, {16, 212, 268, 76},
           {.font = type::wide,
            .color = WHITE,
            .largest = 54,
            .lines = 2,
            .align = 0.5,
            .leading = 1.08,
            .shadow = colors[0]});
    polygon(job.on, {{0, 0}, {SIDE, 0}, {SIDE, 30}, {0, 96}}, WHITE.withAlpha(0.12));
}

void sticker(Job& job) { // one small thing, and air
    static const Color GROUNDS[] = {ink(0xf7c8c0), ink(0xbfe3d0), ink(0xcdb9ec), ink(0xfbe29a),
                                    ink(0xb9d7f0), ink(0xe9ecef), ink(0xf2795c), ink(0xf4f1de)};
    Color ground = job.dice.of(GROUNDS);
    Color text = ink(0x231c28);
    fill(job.on, ground);
    double size = job.dice(130, 196);
    picture(job.on, drawing(job), HALF, 134, size, size);
    letter(
        job.on, job.sleeve.title, {20, 248, 260, 34},
        {.font = ui::theme::font::black, .color = text, .largest = 28, .lines = 1, .upright = 1, .upper = false});
}

void aura(Job& job) { // soft light, and letters hardly there
    static const Color SETS[][4] = {{ink(0xff6d4d), ink(0xffd36e), ink(0xb54bd6), ink(0x3b1c8c)},
                                    {ink(0x6fe3c1), ink(0x1b6ca8), ink(0xf7f1a8), ink(0x0b2f5c)},
                                    {ink(0xffb0d0), ink(0xff4f81), ink(0xffe3a9), ink(0x9d1c5a)},
                                    {ink(0x9be15d), ink(0x00b3a4), ink(0xf4ff9c), ink(0x044a42)}};
    auto& colors = job.dice.of(SETS);
    fill(job.on, colors[3]);
    for (int i = 0; i < 5; i++)
        if (Ref<Image> glow = picture(job.on, "images/ui/glow.png", job.dice(20, 280), job.dice(20, 280), 420, 420))
            glow->tint = colors[i % 3];
    if (Ref<Image> glow = picture(job.on, "images/ui/glow.png", HALF, HALF, 260, 260)) glow->tint = WHITE;
    ring(job.on, HALF, HALF, 92, 2.5, WHITE);
    letter(job.on, job.sleeve.title, {72, 96, 156, 108},
           {.font = ui::theme::font::black,
            .color = colors[3],
            .largest = 40,
            .align = 0.5,
            .leading = 1.08,
            .upper = false});
    grain(job.on, 0.12);
}

void shout(Job& job) { // the title until nothing else is left
    static const Color SETS[][2] = {{ink(0xd6ff3f), ink(0x111111)},
                                    {ink(0xff4b1f), ink(0xfff4e6)},
                                    {ink(0x111111), ink(0xff5fa2)},
                                    {ink(0x2d3bff), ink(0xf4f4f4)},
                                    {ink(0xf4f1ea), ink(0xe01e37)}};
    auto& colors = job.dice.of(SETS);
    fill(job.on, colors[0]);
    std::string text = engine::utf8::upper(job.sleeve.title);
    int lines = text.size() > 13 ? 2 : 1, rows = 4 / lines;
    double high = 284.0 / rows;
    for (int i = 0; i < rows; i++)
        letter(job.on, text, {10, 8 + high * i, 280, high},
               {.color = colors[1].withAlpha(i % 2 == 1 && lines == 1 ? 0.4 : 1),
                .largest = 72,
                .lines = lines,
                .align = 0.5});
    picture(job.on, drawing(job), HALF, HALF, 176, 176);
}

// ---- who gets the job

struct Designer {
    void (*draw)(Job&);
    int from, to;         // years
    PerGenre<int> wanted; // how often, of 10: hip-hop, pop, rock, country, metal, jazz
};
constexpr int NOW = 9999;
constexpr Designer DESIGNERS[] = {
    {arches, 0, 1982, {6, 6, 4, 4, 1, 4}},      {portrait, 0, NOW, {8, 9, 4, 5, 1, 6}},
    {gigPoster, 0, NOW, {3, 2, 7, 4, 5, 1}},    {columns, 0, NOW, {4, 3, 1, 0, 2, 9}},
    {papercuts, 0, 1998, {0, 5, 2, 3, 0, 7}},   {sunset, 1981, 1992, {5, 9, 6, 1, 3, 1}},
    {confetti, 1982, 1996, {7, 8, 2, 0, 0, 2}}, {photocopy, 1977, 2012, {3, 3, 9, 1, 6, 0}},
    {crypt, 0, NOW, {1, 0, 3, 0, 7, 0}},        {woodtype, 0, NOW, {0, 0, 1, 10, 0, 1}},
    {snapshot, 0, NOW, {8, 6, 6, 8, 4, 6}},     {keepsake, 1991, 2016, {1, 5, 6, 7, 1, 4}},
    {gloss, 1997, 2010, {7, 9, 3, 2, 1, 2}},    {sticker, 2008, NOW, {4, 8, 4, 3, 1, 4}},
    {aura, 2015, NOW, {5, 8, 2, 1, 1, 5}},      {shout, 2012, NOW, {9, 6, 5, 1, 3, 2}},
};

} // namespace

int designerOf(const Sleeve& sleeve) {
    auto genre = size_t(std::max(0, genres::indexOf(sleeve.genre)));
    auto wanted = [&](const Designer& each) {
        bool there = sleeve.year >= each.from && sleeve.year <= each.to;
        return there && (each.draw != portrait || !sleeve.portrait.empty()) ? each.wanted[genre] : 0;
    };
    int all = 0;
    for (const Designer& each : DESIGNERS) all += wanted(each);
    // Steps of the golden section: the next song hardly ever gets the designer of this one.
    double turn = double(sleeve.seed) * std::numbers::phi, place = (turn - std::floor(turn)) * all;
    int designer = 0;
    while ((place -= wanted(DESIGNERS[designer])) >= 0) designer++;
    return designer;
}

void poster(Group& on, const std::string& title, std::string_view genre) {
    struct Film {
        std::string_view genre;
        Color dark, light, letters;
        const char* font;
        std::array<const char*, 3> places;
        std::array<int, 3> drawings;
    };
    static const Film FILMS[] = {
        {"Drama",
         ink(0x12263a),
         ink(0xf2b880),
         ink(0xfff4e0),
         type::serif,
         {"houses/14", "shoot/streets", "houses/7"},
         {34, 41, 54}},
        {"Comedy",
         ink(0xd9482b),
         ink(0xffd23f),
         ink(0x2a1220),
         type::poster,
         {"shoot/beach", "veh/6", "houses/1"},
         {14, 70, 129}},
        {"Action",
         ink(0x3a0d0d),
         ink(0xff9a3c),
         ink(0xffffff),
         type::poster,
         {"veh/13", "shoot/desert", "veh/33"},
         {13, 37, 120}},
        {"Thriller",
         ink(0x08121f),
         ink(0x6fb3c9),
         ink(0xff4b3e),
         type::poster,
         {"shoot/streets", "houses/17", "veh/19"},
         {41, 106, 123}},
        {"Romance",
         ink(0x7a1f4b),
         ink(0xffb7a8),
         ink(0xfff1ec),
         type::groove,
         {"shoot/abroad", "shoot/beach", "veh/14"},
         {32, 57, 84}},
        {"Crime",
         ink(0x16161d),
         ink(0xe0b25a),
         ink(0xf4efe6),
         type::typed,
         {"shoot/streets", "houses/2", "veh/9"},
         {5, 92, 115}},
        {"Sci-Fi",
         ink(0x1b0f4a),
         ink(0x5fe0d8),
         ink(0xe9fbff),
         type::wide,
         {"shoot/stadium", "shoot/desert", "veh/27"},
         {19, 101, 128}},
        {"Horror",
         ink(0x0c0709),
         ink(0xa8323a),
         ink(0xf0e0d8),
         type::gothic,
         {"houses/33", "houses/36", "houses/42"},
         {6, 46, 59}},
        {"Musical",
         ink(0x5b1a6b),
         ink(0xffcf5a),
         ink(0xffffff),
         type::neon,
         {"shoot/club", "shoot/stadium", "shoot/studio"},
         {25, 78, 86}},
    };
    const Film* film = std::ranges::find(FILMS, genre, &Film::genre);
    if (film == std::end(FILMS)) film = FILMS;
    int64_t seed = 7;
    for (char c : title) seed = (seed * 31 + uint8_t(c)) % 1'000'003;
    Dice dice(seed);
    auto cover = [&](double y, double height, const Paint& paint, Blend blend = Blend::NORMAL) {
        Ref<Rect> rect = ui::kit::rect(on, 0, y, POSTER_WIDTH, height, WHITE);
        rect->fill = paint;
        rect->blend = blend;
    };
    bool photo = dice(0, 1) < 0.6;
    if (photo) { // a place in the colours of the genre, and the dark at its foot
        photograph(on, "images/" + std::string(dice.of(film->places)) + ".jpg",
                   {0, 0, POSTER_WIDTH, POSTER_HEIGHT});
        cover(0, POSTER_HEIGHT, film->light, Blend::MULTIPLY);
        cover(0.3 * POSTER_HEIGHT, 0.7 * POSTER_HEIGHT, engine::Gradient{film->dark.withAlpha(0), film->dark});
    } else { // one thing before a low sun
        cover(0, POSTER_HEIGHT, engine::Gradient{film->dark, film->light});
        disc(on, HALF, 170, 112, film->light);
        picture(on, "look/tattoos/" + std::to_string(dice.of(film->drawings)) + ".png", HALF, 170, 190, 190);
        cover(0.62 * POSTER_HEIGHT, 0.38 * POSTER_HEIGHT, film->dark);
    }
    letter(on, i18n::tr(title), {20, 0.66 * POSTER_HEIGHT, POSTER_WIDTH - 40, 0.28 * POSTER_HEIGHT},
           {.font = film->font, .color = film->letters, .largest = 78, .align = 0.5});
}

void design(Group& on, const Sleeve& sleeve) {
    Job job{on, sleeve, std::max(0, genres::indexOf(sleeve.genre)), Dice(sleeve.seed)};
    DESIGNERS[designerOf(sleeve)].draw(job);
}

} // namespace game::sleeve
