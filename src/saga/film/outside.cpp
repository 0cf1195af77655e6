// The streets of the films, by foot and from the back of a police car.
#include "saga/film/kit.h"

namespace game::saga::film::sets {

using namespace kit;

namespace {
constexpr Color WARM{1, 0.85, 0.5}, COLD{0.6, 0.8, 1}, ROSE{1, 0.6, 0.7};
// Anything but a number counts as 0, so a scroll state that holds null or an unknown word halts
// the street, where get<double>() would throw.
double speedOf(const nlohmann::json& value) { return value.is_number() ? value.get<double>() : 0; }
} // namespace

// Shapes are added from far to near, and each covers what was added to its group before it, so the
// order of the calls is the depth of the picture: driver, roof and mirror, seats, then the grille
// over them all. The scene reaches 0.4 of a screen's width past both sides, 1.8 widths in all.
void squadcar(FilmSet& set) {
    const ScreenRect& s = set.screen;
    const double W = s.width, H = s.height, top = s.top, x0 = s.left - 0.4 * W, x1 = s.right + 0.4 * W,
                 width = x1 - x0;
    constexpr double TILE = 640;
    set.people = {0.6, 0.56, 0.8};

    gradient(set.layer(0.5), x0, top - 60, width, 0.66 * H, {0.05, 0.05, 0.2}, {0.36, 0.18, 0.42});
    // The generator is made inside the builder from a fixed seed, so the tile comes out the same
    // however often it is built.
    Speed city = tiles(set, set.layer(0.6), TILE, [&set, x0, top, H](Group& tile) {
        SetRandom random(77);
        skyline(set, tile, random,
                {.x0 = x0,
                 .x1 = x0 + TILE,
                 .baseY = top + 0.56 * H,
                 .walls = {{0.09, 0.08, 0.2}},
                 .lowest = 40,
                 .highest = 120,
                 .chance = 0.25,
                 .lights = {WARM, COLD},
                 .cell = {16, 20},
                 .air = {0.36, 0.18, 0.42},
                 .haze = 0.6,
                 .blur = 1});
        for (int i = 0; i < 8; i++) {
            const double x = x0 + random() * TILE;
            glow(tile, x, top + (0.35 + random() * 0.15) * H, 26, {1, 0.88, 0.6}, 0.55);
        }
    });
    // The city rolls at 60 from the start, until a scroll state sets another speed.
    city(60);
    set.onState("scroll", [city](const nlohmann::json& value) { city(speedOf(value)); });
    gradient(set.layer(0.7), x0, top + 0.55 * H, width, 0.12 * H, {0.2, 0.11, 0.25}, {0.05, 0.035, 0.1});

    Group& car = set.layer(0.9);
    const Color dark{0.025, 0.02, 0.045};
    // Somebody drives: seen from behind between his guests, under a cap, with the mirror that shows them to him.
    const double dx = s.centerX - 0.01 * W, dy = top + 0.335 * H;
    const Color skin{0.4, 0.25, 0.32}, hair{0.17, 0.1, 0.15}, cloth{0.12, 0.13, 0.29};
    // The driver's parts are centred on dx: a part of width w starts at dx - w / 2, here 124 / 2 =
    // 62. The ears come before the head so that the hair covers their inner edge.
    rect(car, dx - 62, dy + 44, 124, 0.26 * H,
         Gradient{mix(cloth, engine::WHITE, 0.05), mix(cloth, engine::BLACK, 0.6)}, 28);
    rect(car, dx - 13, dy + 16, 26, 34, mix(skin, engine::BLACK, 0.25), 6);
    rect(car, dx - 21, dy + 38, 42, 13, mix(cloth, engine::WHITE, 0.12), 5);
    for (double side : {-1, 1}) disc(car, dx + 26 * side, dy + 6, 6, skin);
    rect(car, dx - 25, dy - 22, 50, 50, hair, 18);
    rect(car, dx - 35, dy - 42, 70, 24, Gradient{mix(cloth, engine::WHITE, 0.16), cloth}, 11);
    rect(car, dx - 28, dy - 24, 56, 14, mix(cloth, engine::BLACK, 0.45), 4);
    rect(car, dx - 28, dy - 22, 56, 2, Color{0.75, 0.62, 0.35, 0.7});
    const double roof = 0.145 * H;
    // The roof's lower edge lies at top + roof, and the mirror hangs from there: a stem, a housing
    // of 100 by 28, and a glass of 92 by 20 that leaves a rim of 4 all round.
    rect(car, x0, top - 60, width, roof + 60, dark);
    rect(car, x0, top + roof - 2, width, 3, Color{0.5, 0.45, 0.62, 0.35});
    rect(car, dx - 2, top + roof - 2, 4, 12, dark);
    rect(car, dx - 50, top + roof + 6, 100, 28, dark, 9);
    rect(car, dx - 46, top + roof + 10, 92, 20, Gradient{{0.34, 0.3, 0.5}, {0.13, 0.1, 0.24}}, 7);
    gradient(car, x0, top + 0.64 * H, width, 0.5 * H, dark, {0.01, 0.01, 0.02});
    glow(car, s.centerX, top + 0.62 * H, 120, {0.2, 0.5, 1}, 0.25);
    // The seats cover 0.1 to 0.4 and 0.6 to 0.9 of the screen's width, which leaves the middle
    // open for the driver at about 0.49.
    for (double x : {0.1, 0.6})
        rect(car, s.left + x * W, top + 0.5 * H, 0.3 * W, 0.3 * H,
             Gradient{{0.07, 0.055, 0.11}, {0.02, 0.015, 0.04}}, 20);
    Ref<Group> grille = car.add<Group>();
    grille->kept = true;
    const Color wire{0.42, 0.4, 0.5, 0.55};
    // Nineteen bars make eighteen gaps, so the first stands at x0 and the last at x1. The cross
    // wires lie from 0.08 to 0.64 of the height, within the bars' 0.06 to 0.66.
    for (int i = 0; i < 19; i++) rect(grille, x0 + i * width / 18 - 1, top + 0.06 * H, 1.6, 0.6 * H, wire);
    for (int i = 0; i < 9; i++) rect(grille, x0, top + (0.08 + 0.07 * i) * H, width, 1.6, wire);

    Switch lights = siren(set, set.layer(1), s.left, s.right, top + 0.4 * H, 230);
    lights(true);
    // Only a literal false switches the siren off; null, 0 or a string switch it on. street() asks
    // the other way round: there only a literal true does.
    set.onState("siren", [lights](const nlohmann::json& value) { lights(value != false); });
    Group& pillars = set.foreLayer(1.25);
    for (double x : {x0, x1 - 30}) rect(pillars, x, top - 60, 30, H + 140, Color{0, 0, 0, 0.8});
}

// Where people hide.
static void bridge(Group& parent, const ScreenRect& s) {
    // All positions are those of the finished stop: with its group's x at 0 the bridge stands in
    // its place, and street() brings it there by changing that x alone. low is the underside of
    // the deck.
    const double W = s.width, H = s.height, low = s.top + 0.33 * H;
    Ref<Group> still = parent.add<Group>();
    still->kept = true;
    // The walls cover -0.62 to 0.1 and 0.9 to 1.62 of the width, so the middle 0.8 stays open. The
    // deck above spans the same -0.62 to 1.62.
    for (double x : {-0.62, 0.9})
        gradient(still, s.left + x * W, low - 10, 0.72 * W, 0.42 * H, {0.085, 0.06, 0.13}, {0.15, 0.09, 0.2});
    gradient(still, s.left - 0.62 * W, s.top - 60, 2.24 * W, low - s.top + 60, {0.06, 0.045, 0.1},
             {0.13, 0.09, 0.18});
    rect(still, s.left - 0.62 * W, low - 12, 2.24 * W, 12, Color{0.2, 0.14, 0.27});
    for (int i = 0; i < 15; i++) {
        const double x = s.left - 0.6 * W + i * 0.16 * W;
        rect(still, x, s.top + 0.1 * H, 5, low - 12 - s.top - 0.1 * H, Color{0.19, 0.13, 0.25});
        disc(still, x + 2.5, low - 6, 2, {0.34, 0.26, 0.42});
    }
    const double lamp = s.left + 0.62 * W;
    rect(still, lamp - 13, low, 26, 7, Color{1, 0.9, 0.66}, 3);
    glow(parent, lamp, low + 6, 90, WARM, 0.5);
}
static void bins(Group& parent, const ScreenRect& s) {
    const double W = s.width, H = s.height, high = s.top + 0.765 * H;
    Ref<Group> still = parent.add<Group>();
    still->kept = true;
    const Color colors[] = {{0.13, 0.24, 0.27}, {0.2, 0.16, 0.3}, {0.12, 0.22, 0.2}};
    for (int i = 0; i < 3; i++) {
        const double x = s.left + (0.02 + 0.325 * i) * W, y = high + 9 * (i % 2), w = 0.31 * W;
        const Color color = colors[i];
        rect(still, x + 4, y + 12, w - 8, 0.3 * H, Gradient{color, mix(color, engine::BLACK, 0.6)}, 8);
        for (int k = 1; k < 4; k++) rect(still, x + k * w / 4 - 1, y + 34, 3, 0.25 * H, Color{0, 0, 0, 0.2});
        rect(still, x, y, w, 18, Gradient{mix(color, engine::WHITE, 0.22), mix(color, engine::WHITE, 0.05)}, 8);
        rect(still, x + w / 2 - 16, y + 7, 32, 4, Color{0, 0, 0, 0.35}, 2);
    }
}

// One street for four moods: dusk picks the sky, the colours and the edge light, wet adds
// reflections, a tint and falling rain. Reflections and tint are built once, so a later rain state
// starts or stops the drops and leaves the ground as it was.
void street(FilmSet& set, bool dusk, bool wet) {
    const ScreenRect& s = set.screen;
    const double W = s.width, H = s.height, top = s.top, x0 = s.left - 0.5 * W, x1 = s.right + 0.5 * W,
                 width = x1 - x0;
    const double ground = top + 0.72 * H;
    const Color air = dusk ? Color{0.92, 0.5, 0.36} : Color{0.44, 0.2, 0.42};
    set.people = dusk ? Color{0.98, 0.8, 0.76} : Color{0.74, 0.66, 0.88};

    Group& sky = set.layer(0.25);
    // The sky ends 2 below the ground line, under the road that is drawn later, so that no gap can
    // show between them.
    gradient(sky, x0, top - 60, width, ground - top + 62, dusk ? Color{0.3, 0.16, 0.32} : Color{0.05, 0.05, 0.17},
             dusk ? Color{0.98, 0.58, 0.36} : Color{0.36, 0.16, 0.4});
    // With a fixed seed the stars stand in the same places each time the street is built.
    SetRandom random(11);
    if (dusk) {
        glow(sky, s.left + 0.3 * W, ground - 40, 140, {1, 0.7, 0.4}, 0.5);
        disc(sky, s.left + 0.3 * W, ground - 60, 26, {1, 0.86, 0.6});
    } else {
        for (int i = 0; i < 44; i++) {
            const double x = x0 + random() * width, y = top + random() * 0.35 * H;
            disc(sky, x, y, 0.8, {1, 1, 1, 0.3 + random() * 0.5});
        }
        glow(sky, s.right - 50, top + 80, 70, {0.9, 0.92, 1}, 0.35);
        disc(sky, s.right - 50, top + 80, 20, {0.95, 0.94, 0.98});
        disc(sky, s.right - 56, top + 75, 4, {0.86, 0.85, 0.92});
        disc(sky, s.right - 44, top + 87, 3, {0.87, 0.86, 0.93});
    }

    constexpr double FAR = 640, NEAR = 640, CLOSE = 360;
    Speed distant = tiles(set, set.layer(0.35), FAR, [=, &set](Group& tile) {
        SetRandom random(31);
        skyline(set, tile, random,
                {.x0 = x0,
                 .x1 = x0 + FAR,
                 .baseY = ground - 10,
                 .walls = dusk ? std::vector<Color>{{0.42, 0.22, 0.36}, {0.48, 0.26, 0.38}}
                               : std::vector<Color>{{0.15, 0.13, 0.34}, {0.19, 0.15, 0.38}},
                 .lowest = 110,
                 .highest = 300,
                 .chance = 0.22,
                 .lights = {WARM, COLD},
                 .cell = {13, 18},
                 .air = air,
                 .haze = 0.75,
                 .blur = 1.1});
    });
    Speed buildings = tiles(set, set.layer(0.6), NEAR, [=](Group& tile) {
        SetRandom random(41);
        Ref<Group> still = tile.add<Group>();
        still->kept = true;
        still->blur = 0.8;
        const Color wall = dusk ? Color{0.27, 0.15, 0.27} : Color{0.11, 0.1, 0.19};
        // A house is added as long as its left edge lies inside the tile, so the last one may
        // stick out past the tile's end and no hole is left there.
        for (double x = x0; x < x0 + NEAR;) {
            const double w = 70 + random() * 70, h = 190 + random() * 190; // they look over people's heads
            gradient(still, x, ground - h, w, h + 2, wall, mix(wall, air, 0.6));
            // Sizes, windows and signs draw from one sequence. One more or one fewer call to
            // random() here changes all the houses that follow.
            windows(still, x, ground - h, w, h - 30, random, 0.4, {WARM, COLD, ROSE}, {20, 26});
            if (random() < 0.5) {
                const Color signs[] = {{0.95, 0.3, 0.55}, {0.2, 0.85, 0.8}, {0.98, 0.78, 0.2}};
                // 0.5 * 3 gives index 1; the cap at 2 keeps a draw of exactly 1 inside the array.
                const Color sign = signs[std::min(2, int(random() * 3))];
                const double y = ground - h + 36;
                rect(tile, x + 8, y, w - 16, 16, Gradient{mix(sign, engine::WHITE, 0.3), sign}, 4);
                glow(tile, x + w / 2, y + 8, 0.7 * w, mix(sign, {1, 0.4, 0.6}, 0.4), 0.3);
            }
            x += w + 4;
        }
    });
    Group& road = set.layer(0.9);
    gradient(road, x0, ground, width, s.bottom + 60 - ground,
             dusk ? Color{0.36, 0.2, 0.26} : Color{0.29, 0.14, 0.31}, {0.045, 0.03, 0.083});
    rect(road, x0, ground, width, 3, Color{1, 1, 1, 0.08});
    if (wet) // lights lie on the wet ground
        for (int i = 0; i < 7; i++) {
            const Color lights[] = {WARM, ROSE, COLD};
            // Each light stands in the middle of one of seven equal parts. The narrow xScale turns
            // the round glow into an upright streak.
            Ref<Image> mirrored = glow(road, x0 + (i + 0.5) * width / 7, ground + 34, 44, lights[i % 3], 0.26);
            mirrored->xScale = 0.35;
        }
    Speed furniture = tiles(set, set.layer(0.95), CLOSE, [=](Group& tile) {
        // The lamp post stands 120 into the tile and the car fills 230 to 326, so neither reaches
        // the joint at CLOSE = 360.
        const double post = 0.37 * H, lx = x0 + 120, ly = ground - post, cx = x0 + 230, cy = ground - 8;
        const Color iron{0.05, 0.04, 0.08};
        rect(tile, lx - 2, ly, 4, post, iron);
        rect(tile, lx - 2, ly, 24, 4, iron, 2);
        glow(tile, lx + 20, ly + 5, 70, WARM, 0.55);
        disc(tile, lx + 20, ly + 5, 3.5, {1, 0.95, 0.8});
        Ref<Image> pool = glow(tile, lx + 20, ground + 20, 60, WARM, 0.16);
        pool->yScale = 0.4;
        rect(tile, cx + 16, cy - 20, 62, 26, Gradient{{0.16, 0.15, 0.27}, {0.08, 0.07, 0.15}}, 9);
        rect(tile, cx + 22, cy - 15, 50, 12, Color{0.36, 0.3, 0.5, 0.7}, 4);
        rect(tile, cx, cy, 96, 30, Gradient{{0.2, 0.12, 0.24}, {0.07, 0.045, 0.1}}, 10);
        for (double x : {cx + 20, cx + 76}) disc(tile, x, cy + 29, 9, {0.02, 0.02, 0.03});
        glow(tile, cx, cy + 12, 12, {1, 0.3, 0.3}, 0.7);
    });
    // Whoever runs may also stop at something: the last steps lead there.
    std::map<std::string, Ref<Group>> stops{{"bridge", set.layer(0.98).add<Group>()},
                                            {"bins", set.foreLayer(1.1).add<Group>()}};
    // The bridge is in a layer behind the people and the bins are in one before them, so that one
    // hides under the first and behind the second.
    bridge(stops["bridge"], s);
    bins(stops["bins"], s);
    for (auto& [name, stop] : stops) stop->visible = false;
    // What is far away passes more slowly, which gives depth: at 260 the skyline moves at 65, the
    // houses at 143 and the lamps at 260. Go through here for a new speed, or the layers come
    // apart.
    auto run = [=](double speed) {
        distant(speed * 0.25);
        buildings(speed * 0.55);
        furniture(speed);
    };
    // Both callbacks below hold copies of what they capture. The pointers make them share one
    // speed and one stop that is being approached; an empty *at means there is none.
    auto speed = std::make_shared<double>(0);
    auto at = std::make_shared<Ref<Group>>();
    set.onUpdate([=](double seconds) {
        // Brakes in step with the way that is left: from 260 this begins at x = 43, since 6 * 43 +
        // 2 = 260. The 2 keeps the last bit from taking forever, as the speed would otherwise sink
        // to 0 together with x.
        if (*at) run(*speed = std::min(*speed, 6 * (*at)->x + 2));
        for (const auto& [name, stop] : stops) {
            if (!stop->visible) continue;
            // Each visible stop moves, also one that is being left behind after a new scroll
            // state, until it is two widths to the left. The bridge's deck then ends at 1.62 - 2 =
            // -0.38 of the width, off the screen.
            stop->x = stop->x - *speed * seconds;
            if (stop == *at && stop->x <= 0.5) {
                *at = {};
                run(*speed = 0);
            }
            if (stop->x < -2 * W) stop->visible = false;
        }
    });
    set.onState("scroll", [=](const nlohmann::json& value) {
        // A string that names a stop starts an approach; a number sets the speed. Any other value
        // is no stop and has speed 0, so the street halts. Each of them first gives up an approach
        // that is under way.
        const auto stop = value.is_string() ? stops.find(value.get<std::string>()) : stops.end();
        *at = {};
        if (stop == stops.end()) return run(*speed = speedOf(value));
        *at = stop->second;
        *speed = std::max(*speed, 260.0);
        stop->second->visible = true;
        // The stop starts one and a half widths to the right of its place. The layers get their
        // speed at the next update, which sees that *at is set.
        stop->second->x = 1.5 * W;
    });

    Switch lights = siren(set, set.layer(1), s.left, s.right, top + 0.5 * H, 190);
    // Callbacks must stay in this order: the siren sets its edge light first, and this one fills
    // in where that has faded below 0.05. Dusk gives -1, as the sun stands on the left, and night
    // 1, as the moon stands on the right.
    set.onUpdate([&set, dusk](double) { // after the siren's own
        if (set.edge.alpha < 0.05)
            set.edge = dusk ? Edge{{1, 0.66, 0.4}, 0.55, -1} : Edge{{0.95, 0.55, 0.85}, 0.32, 1};
    });
    set.onState("siren", [lights](const nlohmann::json& value) { lights(value == true); });

    // Two curtains, one behind the people and one before them, so that they stand in the rain.
    // They are switched together.
    Switch behind = rain(set, set.layer(0.9), x0, x1, top - 40, s.bottom + 40, 36, 99);
    if (wet) rect(set.layer(0.9), x0, top - 60, width, H + 120, Color{0.1, 0.12, 0.2, 0.22});
    Switch before = rain(set, set.foreLayer(1.2), x0, x1, top - 40, s.bottom + 40, 22, 7);
    for (const Switch& curtain : {behind, before}) curtain(wet);
    set.onState("rain", [=](const nlohmann::json& value) {
        for (const Switch& curtain : {behind, before}) curtain(value == true);
    });
    gradient(set.foreLayer(1.3), x0, s.bottom - 60, width, 130, {0, 0, 0, 0}, {0, 0, 0, 0.64});
}

} // namespace game::saga::film::sets
