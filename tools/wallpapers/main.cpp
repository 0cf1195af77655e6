// Paints a live wallpaper of the phone: wallpapers NAME FRAMES FOLDER
//
// Each is a function of place and time. Time runs once around the loop: whatever moves takes a whole number of
// turns, and the noise repeats itself after a whole number of cells, so the last frame leads into the first one.
#include <turbojpeg.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <string>
#include <vector>

namespace {

// A sheet holds 66 frames and measures 1980 by 1800 pixels.
constexpr int WIDTH = 180, HEIGHT = 300, COLUMNS = 11, ROWS = 6; // as the game plays them
constexpr int QUALITY = 93;
constexpr float TURN = 6.2831853f;

// Parts run from 0 to 1, but sums may leave that range on the way; `level` cuts them off at the
// end.
struct Rgb {
    float r = 0, g = 0, b = 0;
};
Rgb operator+(Rgb a, Rgb b) { return {a.r + b.r, a.g + b.g, a.b + b.b}; }
Rgb operator*(Rgb a, float by) { return {a.r * by, a.g * by, a.b * by}; }
// Does not limit t: beyond 0 and 1 it would run past both colours.
Rgb mix(Rgb a, Rgb b, float t) { return a * (1 - t) + b * t; }
float smooth(float from, float to, float x) {
    // Flat at both ends, so no edge shows where it sets in. A quarter of the way gives .16, half
    // gives .5. `from` and `to` must differ.
    float t = std::clamp((x - from) / (to - from), 0.f, 1.f);
    return t * t * (3 - 2 * t);
}
// Counts in whole turns: adding t, -t or 2 * t to the argument brings it back to its start when t
// reaches 1.
float wave(float turns) { return std::sin(TURN * turns); }

// ---- noise that repeats itself in time

uint32_t scattered(int x, int y, int z) {
    // Unsigned numbers wrap round on overflow, so negative cells work as well. The same cell gives
    // the same number on each call, which is what holds the noise together between pixels and
    // frames.
    uint32_t h = uint32_t(x) * 0x8da6b343u ^ uint32_t(y) * 0xd8163841u ^ uint32_t(z) * 0xcb1ab31fu;
    h = (h ^ h >> 15) * 0x2c1b3c6du;
    h = (h ^ h >> 12) * 0x297a2d39u;
    return h ^ h >> 15;
}

// Around 0, within -1 and 1. `time` from 0 to 1 passes through `cells` cells.
float noise(float x, float y, float time, int cells) {
    // The slopes that the corners of a cell can have; each points to the middle of an edge of a
    // cube.
    static constexpr float WAYS[12][3] = {{1, 1, 0}, {-1, 1, 0}, {1, -1, 0}, {-1, -1, 0},
                                          {1, 0, 1}, {-1, 0, 1}, {1, 0, -1}, {-1, 0, -1},
                                          {0, 1, 1}, {0, -1, 1}, {0, 1, -1}, {0, -1, -1}};
    float z = time * float(cells);
    // Rounds down, also below 0, so the fractions stay between 0 and 1.
    float left = std::floor(x), top = std::floor(y), from = std::floor(z);
    float fx = x - left, fy = y - top, fz = z - from, sum = 0;
    // Slope and curvature are 0 at both ends, so the borders between cells do not show.
    auto ease = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    float ex = ease(fx), ey = ease(fy), ez = ease(fz);
    for (int corner = 0; corner < 8; corner++) {
        // The three bits of the number pick the side in x, y and time.
        int i = corner & 1, j = corner >> 1 & 1, k = corner >> 2;
        // The remainder makes time go round: with 2 cells, the far corner of the second is cell 0
        // again, so time 1 meets time 0. Place does not repeat. `cells` must be at least 1.
        const float* way = WAYS[scattered(int(left) + i, int(top) + j, (int(from) + k) % cells) % 12];
        // The eight weights add up to 1.
        float weight = (i ? ex : 1 - ex) * (j ? ey : 1 - ey) * (k ? ez : 1 - ez);
        sum += weight * (way[0] * (fx - float(i)) + way[1] * (fy - float(j)) + way[2] * (fz - float(k)));
    }
    return sum;
}

float clouds(float x, float y, float time, int cells, int layers) {
    float sum = 0, part = 1;
    for (int layer = 0; layer < layers; layer++, part /= 2) {
        // Each layer is twice as fine and half as strong as the one before. The shifts keep the
        // layers from lining up, and `cells + layer` remains a whole number, so the loop still
        // closes.
        float fine = float(1 << layer);
        sum += part * noise(x * fine + 17.f * float(layer), y * fine - 9.f * float(layer), time, cells + layer);
    }
    return sum;
}

// ---- the wallpapers: x runs from 0 to 0.6, y from 0 at the top to 1, t from 0 to 1 and on to 0

// Sheets of light that swing behind each other.
Rgb waves(float x, float y, float t) {
    Rgb colour = mix({0.03f, 0.2f, 0.27f}, {0.01f, 0.05f, 0.12f}, smooth(0, 0.9f, y));
    constexpr int SHEETS = 7;
    for (int i = 0; i < SHEETS; i++) {
        // The sheets are laid from the top down, with their middle lines from .06 to .92. `start`
        // puts their swings out of step.
        float depth = float(i) / (SHEETS - 1), start = 0.37f * float(i);
        float edge = 0.06f + 0.86f * depth + 0.075f * wave(0.9f * x + start + t) +
                     0.05f * wave(1.7f * x - 1.3f * start - t) + 0.022f * wave(3.1f * x + start + 2 * t);
        float below = y - edge;
        // `over` is 0 from -0.004 upwards, so skipping here changes nothing and saves the work.
        if (below < -0.01f) continue;
        // The edge is blended over .007 of the height, about two pixels.
        float over = smooth(-0.004f, 0.003f, below), along = 0.55f + 0.45f * wave(0.8f * x - 0.6f * start + t);
        Rgb tone = mix({0.12f, 0.68f, 0.66f}, {0.2f, 0.3f, 0.78f}, depth);
        colour = mix(colour, colour * 0.72f, over); // each sheet lies in the shadow of the one above it
        // A broad glow below the edge and a thin bright line right on it. Both come after the
        // shadow, which would otherwise dim them.
        colour = colour + tone * (over * along * (0.5f * std::exp(-below / 0.075f) + 0.1f)) +
                 Rgb{0.55f, 0.9f, 0.9f} * (over * along * 0.4f * std::exp(-below / 0.006f));
    }
    return colour;
}

// Rose and blue stone with a vein of gold.
Rgb marble(float x, float y, float t) {
    // Two separate fields, b being read from another place in the noise. They push the place at
    // which c is read, and this bends the bands into veins of stone.
    float a = clouds(x * 1.6f, y * 1.6f, t, 2, 2), b = clouds(x * 1.6f + 5, y * 1.6f + 2, t, 2, 2);
    float c = clouds(x * 1.5f + 1.3f * a, y * 1.5f + 1.3f * b, t, 2, 3);
    float band = 0.5f + 0.5f * wave(1.1f * c + 0.5f * y + 0.2f * a);
    Rgb colour = mix({0.16f, 0.17f, 0.5f}, {0.88f, 0.32f, 0.44f}, smooth(0.1f, 0.85f, band));
    colour = mix(colour, {0.98f, 0.76f, 0.7f}, 0.75f * smooth(0.72f, 1, band) * smooth(-0.3f, 0.5f, b));
    colour = mix(colour, {0.07f, 0.07f, 0.26f}, 0.7f * smooth(0.1f, 0.7f, -a));
    // Gold lies where c + 0.12b passes through 0: .022 away from it only .37 is left. The second
    // factor lets the vein run out where a is low.
    float vein = std::exp(-std::pow((c + 0.12f * b) / 0.022f, 2.f)) * smooth(-0.2f, 0.4f, a);
    return mix(colour, {1, 0.86f, 0.55f}, 0.8f * vein);
}

// Ink that spreads in water.
Rgb ink(float x, float y, float t) {
    float a = clouds(x * 2.0f, y * 1.7f, t, 2, 2), b = clouds(x * 2.0f + 8, y * 1.7f + 3, t, 2, 2);
    float smoke = clouds(x * 2.1f + 1.4f * a, y * 1.7f + 1.6f * b, t, 2, 3);
    // The slant in y adds .175 at the top and takes as much away at the bottom, so the ink is
    // thicker above.
    float thick = smooth(-0.45f, 0.55f, smoke + 0.35f * (0.5f - y) + 0.25f * a);
    Rgb water = mix({0.98f, 0.66f, 0.86f}, {0.74f, 0.5f, 0.98f}, smooth(0.f, 1.f, y + 0.4f * b));
    Rgb dye = mix({0.34f, 0.12f, 0.78f}, {0.1f, 0.05f, 0.36f}, smooth(0.3f, 1, thick));
    Rgb colour = mix(water, dye, thick);
    // Strongest where `thick` is .5 and gone at .25 and .8: a coloured rim between ink and water.
    float edge = smooth(0.25f, 0.5f, thick) * (1 - smooth(0.5f, 0.8f, thick));
    return mix(colour, {0.95f, 0.3f, 0.62f}, 0.45f * edge);
}

// The sea runs up a beach, seen from above.
Rgb coast(float x, float y, float t) {
    float bend = 0.05f * wave(x * 0.8f + 0.1f) + 0.035f * noise(x * 5, 3, t, 3) + 0.02f * noise(x * 13, 8, t, 6);
    // The water comes and goes three times in a loop. It has to be a whole number for the loop to
    // close.
    float shore = 0.66f - 0.3f * x + bend + 0.045f * wave(3 * t);
    // Leaves out the beat of the waves, so the wet sand does not move with each of them. It lies
    // .04 beyond the furthest shore.
    float reach = 0.70f - 0.3f * x + bend + 0.045f; // how far it ever comes
    float far = shore - y;                          // into the sea
    // Time is fixed at 0, so the grains lie still.
    float grain = noise(x * 70, y * 70, 0, 1);
    Rgb sand = mix({0.8f, 0.66f, 0.5f}, {0.64f, 0.5f, 0.4f}, smooth(0.6f, 1.05f, y)) * (1 + 0.05f * grain);
    sand = mix(sand, {0.42f, 0.34f, 0.31f}, 0.75f * (1 - smooth(-0.05f, 0.03f, y - reach)));
    // On land only a thin white line is left, .012 wide at the water's edge.
    if (far < 0) return mix(sand, {0.95f, 0.95f, 0.92f}, 0.85f * smooth(-0.012f, 0, far));
    Rgb sea = mix({0.36f, 0.74f, 0.7f}, {0.05f, 0.33f, 0.42f}, smooth(0, 0.3f, far));
    sea = mix(sea, {0.02f, 0.13f, 0.24f}, smooth(0.2f, 0.75f, far));
    // At the very edge the water covers only a fifth, so the sand shines through; from .09 on it
    // covers fully.
    sea = mix(sand, sea, smooth(0, 0.09f, far) * 0.8f + 0.2f);
    // Foam: a lace at the edge, and two lines of surf that run in behind it.
    float lace = std::abs(clouds(x * 16 + 2 * bend, y * 16, t, 5, 2));
    // `lace` is near 0 along thin lines where the noise changes sign, and the foam is white there.
    // The last term adds a closed seam right at the shore.
    float foam = std::exp(-far / 0.035f) * (1 - smooth(0.02f, 0.35f, lace)) + 0.9f * std::exp(-far / 0.008f);
    // As t grows, the same value of `row` moves to a smaller `far`, so the surf runs towards the
    // land. The lines are 1 / 3.4 = .29 apart, and three arrive in a loop.
    float swell = clouds(x * 5, y * 7, t, 5, 2), row = far * 3.4f + 0.3f * swell + 3 * t;
    // The high power leaves narrow crests: halfway up the wave it is only .0002.
    float crest = std::pow(0.5f + 0.5f * wave(row), 12.f) * std::exp(-far / 0.22f) * smooth(0.02f, 0.1f, far);
    foam += crest * (0.95f - smooth(0.0f, 0.5f, lace));
    sea = sea * (1 + 0.22f * swell);
    // The kinds of foam add up and may pass 1, hence the limit.
    return mix(sea, {0.97f, 0.99f, 0.97f}, std::clamp(foam, 0.f, 0.95f));
}

// Soap bubbles in a dark room.
Rgb bubble(float x, float y, float t) {
    struct Bubble {
        float x, y, radius, swayX, swayY, start;
    };
    static constexpr Bubble ALL[] = {
        {0.17f, 0.24f, 0.135f, 0.02f, 0.035f, 0.1f}, {0.47f, 0.45f, 0.17f, 0.03f, 0.03f, 0.45f},
        {0.14f, 0.62f, 0.10f, 0.03f, 0.045f, 0.7f},  {0.40f, 0.82f, 0.12f, 0.025f, 0.04f, 0.2f},
        {0.41f, 0.12f, 0.07f, 0.03f, 0.03f, 0.85f},  {0.24f, 0.43f, 0.045f, 0.04f, 0.05f, 0.35f},
        {0.19f, 0.90f, 0.06f, 0.03f, 0.03f, 0.6f},   {0.31f, 0.66f, 0.035f, 0.05f, 0.06f, 0.0f}};
    float glow = smooth(0.2f, 1.1f, y + 0.25f * clouds(x * 2, y * 2, t, 3, 2));
    Rgb colour = mix({0.02f, 0.02f, 0.05f}, {0.34f, 0.2f, 0.52f}, glow);
    for (const Bubble& each : ALL) {
        // Distances are measured in radii, so the skin of a bubble of any size lies at 1.
        float dx = (x - each.x - each.swayX * wave(t + each.start)) / each.radius;
        // The quarter turn sets up and down off against left and right, so a bubble drifts round
        // instead of along a line.
        float dy = (y - each.y - each.swayY * wave(t + 1.6f * each.start + 0.25f)) / each.radius;
        float far = std::sqrt(dx * dx + dy * dy);
        // Here the glow has sunk to .002 of its strength, so the cut does not show.
        if (far > 1.3f) continue;
        colour =
            colour + Rgb{0.3f, 0.2f, 0.5f} * (0.22f * std::exp(-std::pow((far - 1) / 0.12f, 2.f))); // around it
        float inside = 1 - smooth(0.98f, 1.015f, far);
        if (inside <= 0) continue;
        // The film's thickness decides which colours it throws back.
        float film = 0.9f * far * far + 0.35f * dy + 0.3f * noise(dx * 1.3f + 7 * each.start, dy * 1.3f, t, 4);
        // The three colours are about a third of a turn apart, which makes the film run through
        // the rainbow.
        Rgb shine{0.5f + 0.5f * wave(film), 0.5f + 0.5f * wave(film + 0.36f), 0.5f + 0.5f * wave(film + 0.68f)};
        // The fifth power keeps the middle clear: at half the radius it is .03, so the shine is
        // about .09 there against .69 at the skin.
        float rim = std::pow(std::min(far, 1.f), 5.f);
        colour = colour * (1 - 0.25f * inside * rim) + shine * (inside * (0.07f + 0.62f * rim));
        // Adds an oval patch of light to `colour`, wider than high, in places counted in radii.
        // `inside` cuts it off at the skin.
        auto light = [&](float lx, float ly, float size, float strength) {
            float d = ((dx - lx) * (dx - lx) + 2.2f * (dy - ly) * (dy - ly)) / (size * size);
            colour = colour + Rgb{1, 0.97f, 1} * (inside * strength * std::exp(-d));
        };
        light(-0.42f, -0.55f, 0.2f, 0.8f);
        light(0.5f, 0.6f, 0.16f, 0.28f);
    }
    return colour;
}

// Rain on a lake.
Rgb ripples(float x, float y, float t) {
    struct Drop {
        float x, y, start;
    };
    static constexpr Drop ALL[] = {{0.3f, 0.3f, 0.02f},  {0.14f, 0.7f, 0.16f},  {0.45f, 0.55f, 0.3f},
                                   {0.22f, 0.1f, 0.43f}, {0.38f, 0.86f, 0.55f}, {0.12f, 0.42f, 0.68f},
                                   {0.44f, 0.2f, 0.8f},  {0.28f, 0.6f, 0.91f}};
    // A gentle swell to which the rings add their slopes. Only slopes are kept, since the light
    // below depends on nothing else of the surface.
    float slopeX = 0.5f * noise(x * 3, y * 3, t, 4), slopeY = 0.5f * noise(x * 3 + 9, y * 3 + 4, t, 4);
    for (const Drop& drop : ALL) {
        float age = t - drop.start;
        // Each drop falls once in a loop, and its age wraps round: with start=.91 and t=.05 the
        // difference of -.86 becomes .14, or 1.6 seconds.
        age = (age - std::floor(age)) * 11.4f; // seconds
        // The small addition prevents a division by zero right at the drop.
        float dx = x - drop.x, dy = y - drop.y, far = std::sqrt(dx * dx + dy * dy) + 1e-4f;
        float front = 0.085f * age - far; // rings stand behind it
        if (front < -0.03f) continue;
        // A ring starts from nothing within half a second and has sunk to .002 when the age wraps,
        // so the jump back to 0 is not seen.
        float strength = std::exp(-0.55f * age) * smooth(-0.03f, 0.01f, front) * std::exp(-front / 0.075f) *
                         smooth(0, 0.5f, age);
        float ring = 3.4f * strength * wave(front / 0.036f);
        // The slope points along the line from the drop, so the rings are round.
        slopeX += ring * dx / far;
        slopeY += ring * dy / far;
    }
    // The slopes shift the place at which the sky is mirrored.
    float sky = y + 0.32f * slopeY + 0.1f * slopeX;
    Rgb colour = mix({0.36f, 0.6f, 0.86f}, {0.04f, 0.13f, 0.36f}, smooth(-0.25f, 1.0f, sky));
    float light = slopeX * 0.55f - slopeY * 0.85f;
    // Slopes towards the light gain a glint, those away from it lose a little. The negative colour
    // takes light away.
    return colour + Rgb{0.75f, 0.88f, 1} * (0.4f * smooth(0.25f, 1.5f, light)) +
           Rgb{-0.05f, -0.08f, -0.1f} * smooth(0.2f, 1.2f, -light);
}

// `main` finds a wallpaper by its name in the list below, so a new one needs only its function and
// a line there.
struct Painting {
    const char* name;
    Rgb (*at)(float x, float y, float t);
    int samples; // of a pixel, across and down: soft ones do with one
    float dark;  // how much the sheets are darkened, to stand behind icons; a little more at the top
};
constexpr Painting PAINTINGS[] = {{"waves", waves, 2, 0.3f},    {"marble", marble, 2, 0.34f},
                                  {"ink", ink, 2, 0.38f},       {"coast", coast, 2, 0.3f},
                                  {"bubble", bubble, 2, 0.26f}, {"ripples", ripples, 1, 0.26f}};

// ---- sheets

uint8_t level(float value) { return uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); }

// Paints one frame from `pixels` on. `stride` is the length of a row in bytes in the whole
// picture, so a frame can lie within a sheet.
void paint(const Painting& painting, float t, uint8_t* pixels, int stride, float dark = 0) {
    for (int y = 0; y < HEIGHT; y++) {
        // dark=.3 gives .42 at the top and about .3 at the bottom; 0 leaves the colours as they
        // are, without the extra at the top.
        float night = dark > 0 ? dark + 0.12f * (1 - float(y) / HEIGHT) : 0;
        for (int x = 0; x < WIDTH; x++) {
            Rgb sum;
            const int each = painting.samples;
            for (int sample = 0; sample < each * each; sample++) {
                // The samples sit in the middle of equal parts of the pixel: with 2 across, at .25
                // and .75.
                float dx = (float(sample % each) + 0.5f) / float(each),
                      dy = (float(sample / each) + 0.5f) / float(each);
                // Both are divided by the height, so circles stay round and x ends at 180 / 300 =
                // .6.
                sum = sum + painting.at((float(x) + dx) / HEIGHT, (float(y) + dy) / HEIGHT, t);
            }
            sum = sum * (1 / float(each * each));
            sum = mix(sum, {0, 0.02f, 0.05f}, night);
            uint8_t* pixel = pixels + y * stride + 3 * x;
            pixel[0] = level(sum.r), pixel[1] = level(sum.g), pixel[2] = level(sum.b);
        }
    }
}

bool write(const std::string& file, const std::vector<uint8_t>& pixels, int width, int height) {
    // Left empty, so TurboJPEG allocates the buffer itself; it must go back through `tjFree`.
    unsigned char* data = nullptr;
    unsigned long size = 0;
    tjhandle jpeg = tjInitCompress();
    // The 0 says that the rows follow each other without gaps.
    bool done = tjCompress2(jpeg, pixels.data(), width, 0, height, TJPF_RGB, &data, &size, TJSAMP_444, QUALITY,
                            TJFLAG_ACCURATEDCT) == 0;
    if (done) {
        std::ofstream out(file, std::ios::binary);
        out.write(reinterpret_cast<const char*>(data), long(size));
        // The flush brings out a full disk or a folder that is not there while it can still be
        // reported.
        done = bool(out.flush());
    }
    tjFree(data);
    tjDestroy(jpeg);
    return done;
}

} // namespace

int main(int count, char** words) {
    const Painting* painting = nullptr;
    // With a wrong count of words or an unknown name `painting` stays null and `frames` 0, so one
    // test below covers these and a count that is no number.
    if (count == 4)
        for (const Painting& each : PAINTINGS)
            if (std::string(words[1]) == each.name) painting = &each;
    int frames = painting ? std::atoi(words[2]) : 0;
    if (frames < 1) {
        std::fprintf(stderr, "wallpapers NAME FRAMES FOLDER\n");
        return 2;
    }
    std::string start = std::string(words[3]) + "/" + words[1] + "_";
    constexpr int EACH = COLUMNS * ROWS, STRIDE = 3 * WIDTH * COLUMNS;
    // 150 frames make three sheets, with 66, 66 and 18.
    for (int sheet = 0; sheet * EACH < frames; sheet++) {
        // Starts out as zeros, so unused cells on the last sheet are black.
        std::vector<uint8_t> pixels(size_t(STRIDE) * HEIGHT * ROWS);
        for (int cell = 0; cell < EACH && sheet * EACH + cell < frames; cell++) {
            // Cells fill row by row: cell 13 is in row 1, column 2, both counted from 0.
            uint8_t* corner = pixels.data() + size_t(cell / COLUMNS) * HEIGHT * STRIDE + cell % COLUMNS * 3 * WIDTH;
            // Divided by `frames`, not by one less: the last frame stops a step before 1, which
            // would be the first frame again.
            paint(*painting, float(sheet * EACH + cell) / float(frames), corner, STRIDE, painting->dark);
        }
        if (!write(start + std::to_string(sheet + 1) + ".jpg", pixels, WIDTH * COLUMNS, HEIGHT * ROWS)) return 1;
    }
    std::vector<uint8_t> thumb(3 * WIDTH * HEIGHT);
    // The first moment of the loop, without the darkening that the sheets get.
    paint(*painting, 0, thumb.data(), 3 * WIDTH);
    return write(start + "thumb.jpg", thumb, WIDTH, HEIGHT) ? 0 : 1;
}
