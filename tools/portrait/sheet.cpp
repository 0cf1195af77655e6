// People put together as the game does it, side by side, for human eyes.
//
//     sheet hair FILE [from] [to]     every hairstyle, on changing skins
//     sheet faces FILE [kind]         eyes, eyebrows, nose, lips; one kind is shown larger
//     sheet beards FILE
//     sheet clothes FILE [from] [to]  every outfit
//     sheet jewels FILE
//     sheet chests FILE
//     sheet people FILE [seed]        ten people, whole
//     sheet crowd FILE [seed]         seventy-two, small
//     sheet cast FILE [seed]          forty heads: would you know them all again?
//     sheet one FILE side x y size hair=4 cloth=5 ...    one person, a square of the canvas
#include "portrait/jobs.h"
#include "ui/pose.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <map>
#include <optional>
#include <set>
#include <stdexcept>
#include <thread>

namespace portrait {

using namespace paint;

namespace {

// The skin and eye colours that the game offers.
const Colour SKINS[] = {hex(0xffe8da), hex(0xfcdac6), hex(0xf6ccb0), hex(0xf0bf9e), hex(0xe7b08c),
                        hex(0xdda079), hex(0xd09068), hex(0xc18058), hex(0xb0704a), hex(0x9e613f),
                        hex(0x8c5437), hex(0x7b4930), hex(0x714432), hex(0x663b2c), hex(0x5b3529)};
// Indexed directly by Person::iris, which must stay within 0 to 11. The first four are browns, and
// the cast sheet relies on that for darker skins.
const Colour IRISES[] = {{.18, .1, .05},  {.24, .13, .06}, {.28, .16, .07}, {.33, .19, .09},
                         {.28, .38, .41}, {.25, .38, .34}, {.26, .4, .5},   {.17, .3, .39},
                         {.43, .43, .5},  {.15, .55, .15}, {.52, .12, .12}, {.72, .1, .45}};
const Colour HAIRS[] = {{.72, .59, .47}, hex(0x4a3028), hex(0x33262c), hex(0xa8492c), hex(0xe8c07a), hex(0x2c2632),
                        hex(0x7a4a34),   hex(0xd8d2d0), hex(0xd0507a), hex(0x3f8f9a), hex(0x5a3a2c), hex(0x9e999e)};

struct Person {
    Sex sex = MALE;
    int skin = 4, hair = 1, hairColour = 0, eyes = 1, iris = 6, brows = 1, nose = 1, lips = 1, beard = 1, chest = 1;
    std::string cloth;
    std::vector<int> jewels;
};

// Finds jobs by name and paints them when first asked. It keeps pointers into the vector given to
// the constructor, so that vector must outlive it and stay unchanged. Lookups add to the maps, so
// one Wardrobe must not be used by several threads at once.
class Wardrobe {
public:
    explicit Wardrobe(const std::vector<Job>& jobs) {
        for (const Job& job : jobs) {
            byName[job.kind + "/" + job.number] = &job;
            // `atoi` gives 0 for words too, so a real 0 is recognised by its text. A job numbered
            // "head" stays out of the list but can still be found by name.
            if (std::atoi(job.number.c_str()) > 0 || job.number == "0")
                numbers[job.kind].push_back(std::atoi(job.number.c_str()));
        }
        for (auto& [kind, list] : numbers) std::sort(list.begin(), list.end());
    }
    const std::vector<int>& all(const std::string& kind) { return numbers[kind]; }
    std::string title(const std::string& kind, int number) {
        // Looking up with [] leaves a null entry for a number that has no job, which is why
        // `picture` tests the pointer as well as the iterator.
        const Job* job = byName[kind + "/" + std::to_string(number)];
        return job ? job->title : "";
    }

    // Nothing when no description makes it.
    const Layer* picture(const std::string& name) {
        // One job paints several pictures, and all are kept, so asking for one layer of a
        // hairstyle makes the others ready too. The pointer stays good while more are added, since
        // map nodes do not move, until `forget` erases its picture.
        auto found = painted.find(name);
        if (found != painted.end()) return &found->second;
        std::string kind = name.substr(0, name.find('/')), number = name.substr(name.find('/') + 1);
        // Cuts a name down to its job. In hair/4cf the first non-digit is at 1, which gives
        // hair/4; cloth/110 has none and stays whole, as `substr` takes npos for everything.
        // Bodies do not go by number: body/head12C belongs to body/head, body/neckC to body/ with
        // nothing after it.
        size_t digits = number.find_first_not_of("0123456789");
        std::string key = kind == "body" ? (number.starts_with("head") ? "body/head" : "body/")
                                         : kind + "/" + (digits == 0 ? number : number.substr(0, digits));
        auto job = byName.find(key);
        if (job == byName.end() || !job->second) return nullptr;
        for (Picture& picture : job->second->paint()) painted.emplace(picture.name, std::move(picture.layer));
        found = painted.find(name);
        return found == painted.end() ? nullptr : &found->second;
    }
    void forget() { // all but the heads, which take long
        // Necks and bodies begin with body/ as well and stay. Pointers to the other pictures are
        // dead after this, so call it between two people.
        std::erase_if(painted, [](const auto& one) { return !one.first.starts_with("body/"); });
    }

private:
    std::map<std::string, const Job*> byName;
    std::map<std::string, std::vector<int>> numbers;
    std::map<std::string, Layer> painted;
};

// The picture's colours multiplied by the tint, over what is there.
void tinted(Layer& onto, const Layer& picture, Colour tint) {
    cairo_surface_flush(picture.surface());
    cairo_surface_flush(onto.surface());
    // One stride serves both surfaces, so picture and target must have the same size and format.
    int stride = cairo_image_surface_get_stride(onto.surface());
    const uint8_t* from = cairo_image_surface_get_data(picture.surface());
    uint8_t* to = cairo_image_surface_get_data(onto.surface());
    // On a little-endian machine the bytes of a pixel lie as blue, green, red, alpha, and the tint
    // is put in that order.
    const double by[3] = {tint.b, tint.g, tint.r};
    for (int y = 0; y < HEIGHT; y++)
        for (int x = 0; x < WIDTH; x++) {
            size_t i = size_t(y) * stride + x * 4;
            int cover = from[i + 3];
            if (!cover) continue;
            // Cairo's colours are already multiplied by their alpha, so only what lies below is
            // weighted, by 255 - cover. Colour 100 with tint .5 and cover 128 over 200 gives 50 +
            // 99.6 + .5, cut to 150.
            for (int k = 0; k < 3; k++)
                to[i + k] = uint8_t(std::min(255., from[i + k] * by[k] + to[i + k] * (255 - cover) / 255. + .5));
            to[i + 3] = uint8_t(std::min(255, cover + to[i + 3] * (255 - cover) / 255));
        }
    cairo_surface_mark_dirty(onto.surface());
}

// Stacks a person from back to front. What belongs to the head comes in three groups, back hair,
// face and front hair with its neighbours, because the body lies between the first two and the
// clothes between the last two. `headed` tilts each group in the same way, so they still fit
// together. A picture the wardrobe does not have is left out without a word.
Layer compose(Wardrobe& wardrobe, const Person& who) {
    Layer out = canvas();
    auto put = [&](const std::string& name, Colour tint = grey(1)) {
        if (const Layer* picture = wardrobe.picture(name)) tinted(out, *picture, tint);
    };
    auto number = [](int n) { return std::to_string(n); };
    Colour skin = SKINS[who.skin], hair = HAIRS[who.hairColour], brow = mix(hair, hex(0x3a2226), .35);
    // The head is named by the sex and the lips modulo 7: sex 2 with lips 9 gives 22. Lips 1 and 8
    // with sex 1 both give 11, which is the head without a suffix. A man's beard follows his head,
    // so beard/4_12 goes with head12.
    std::string sex = number(who.sex), head = sex + number(who.lips % 7), her = who.sex == FEMALE ? "f" : "";
    if (head == "11") head = "";
    std::string beard = "beard/" + number(who.beard) + (who.sex == MALE && !head.empty() ? "_" + head : "");
    namespace pose = game::ui::avatar;
    pose::Pose held = pose::poseOf(who.sex, who.eyes, who.lips);
    // `onHead` paints wherever this points. `headed` turns it to a fresh canvas while its callback
    // runs and then back, so `onHead` belongs inside `headed`, or the tilt is missing.
    Layer* target = &out;
    auto headed = [&](auto paint) {
        Layer part = canvas();
        target = &part;
        paint();
        target = &out;
        cairo_t* c = out.cairo();
        cairo_save(c);
        // Clears the layer's own matrix, so that the turn is made in plain pixels. Moving to the
        // pivot, rotating and moving back leaves the pivot where it was. The source is set after
        // that, as it takes the matrix of that moment.
        cairo_identity_matrix(c);
        cairo_translate(c, pose::PIVOT_X, pose::PIVOT_Y);
        cairo_rotate(c, held.tilt * M_PI / 180);
        cairo_translate(c, -pose::PIVOT_X, -pose::PIVOT_Y);
        cairo_set_source_surface(c, part.surface(), 0, 0);
        cairo_paint(c);
        cairo_restore(c);
    };
    auto onHead = [&](const std::string& name, Colour tint, double dx) {
        const Layer* picture = wardrobe.picture(name);
        if (!picture) return;
        // `tinted` knows no offset, so the shift is made on a canvas in between. The pose's turn
        // scales the feature's own dx: a turn of .5 and a dx of 3 make 1.5, rounded to 2 pixels.
        Layer moved = canvas();
        moved.put(*picture, 1, CAIRO_OPERATOR_OVER, std::round(dx * held.turn), held.low);
        tinted(*target, moved, tint);
    };
    const Colour plain = grey(1);
    namespace turning = pose::turning;
    headed([&] {
        onHead("hair/" + number(who.hair) + "cb", hair, turning::BEHIND);
        onHead("hair/" + number(who.hair) + "bb", plain, turning::BEHIND);
    });
    put("body/neckC", skin);
    put("body/neckB");
    put("body/bodyC" + sex, skin);
    put("body/bodyB" + sex);
    put("chest/" + sex + number(who.chest));
    headed([&] {
        onHead("body/head" + head + "C", skin, 0);
        onHead("body/head" + head + "B", plain, 0);
        onHead("eyebrows/" + number(who.brows) + her + "c", brow, turning::BROWS);
        onHead("eyebrows/" + number(who.brows) + her + "b", plain, turning::BROWS);
        onHead("eyes/" + number(who.eyes) + her + "w", plain, turning::EYES);
        onHead("eyes/" + number(who.eyes) + her + "c", IRISES[who.iris], turning::EYES);
        onHead("eyes/" + number(who.eyes) + her + "b", plain, turning::EYES);
        onHead("nose/" + number(who.nose) + her, plain, turning::NOSE);
        onHead("lips/" + number(who.lips), plain, turning::MOUTH);
    });
    if (!who.cloth.empty()) put("cloth/" + who.cloth);
    for (int jewel : who.jewels)
        if (!turning::ofJewel(jewel)) put("jew/" + number(jewel));
    headed([&] {
        // Goes round twice: jewels off the ears lie under beard and front hair, those on the ears
        // over both.
        auto jewels = [&](bool onEars) {
            for (int jewel : who.jewels)
                if (auto turn = turning::ofJewel(jewel); turn && turning::onEars(jewel) == onEars)
                    onHead("jew/" + number(jewel), plain, *turn);
        };
        jewels(false);
        onHead(beard + "c", hair, turning::BEARD);
        onHead(beard + "b", plain, turning::BEARD);
        onHead("hair/" + number(who.hair) + "cf", hair, turning::FRINGE);
        onHead("hair/" + number(who.hair) + "bf", plain, turning::FRINGE);
        jewels(true);
    });
    return out;
}

// x and y are the middle of the square shown, side its length: CHEST runs from 130 to 570 across
// and from 640 to 1080 down.
const Window EYES{349, 535, 240}, BROWS{349, 507, 270}, CHEST{350, 860, 440}, JEWEL{350, 813, 260},
    JEWEL_FACE{349, 564, 340};

// Fills a grid of cells row by row, one for each call of `place`. The caller must provide enough
// rows, as a cell after the last lies off the layer and is not seen.
class Paper {
public:
    Paper(int columns, int rows, double cell)
        : cell(cell), columns(columns), layer(int(columns * cell), int(rows * cell)) {
        layer.gradient(box(0, 0, layer.width(), layer.height()), {0, 0}, {0, double(layer.height())},
                       {.085, .10, .17}, {.05, .06, .11});
    }
    void place(const Layer& picture, const Window& window, const std::string& label = "") {
        // With 5 columns and cells of 300 the eighth picture has next = 7 and lands at 600, 300. k
        // fits the window into the cell less a margin of 2 on each side.
        double x = next % columns * cell, y = next / columns * cell, k = (cell - 4) / window.side;
        next++;
        cairo_t* c = layer.cairo();
        cairo_save(c);
        // Keeps what lies outside the window from running into neighbouring cells. The restore
        // lifts the clip and the scale before the label is written.
        cairo_rectangle(c, x + 2, y + 2, cell - 4, cell - 4);
        cairo_clip(c);
        cairo_translate(c, x + 2 - (window.x - window.side / 2) * k, y + 2 - (window.y - window.side / 2) * k);
        cairo_scale(c, k, k);
        cairo_set_source_surface(c, picture.surface(), 0, 0);
        cairo_pattern_set_filter(cairo_get_source(c), CAIRO_FILTER_GOOD);
        cairo_paint(c);
        cairo_restore(c);
        if (label.empty()) return;
        cairo_select_font_face(c, "DejaVu Sans", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
        cairo_set_font_size(c, 11);
        layer.source(hex(0x9a93b8));
        cairo_move_to(c, x + 5, y + 14);
        cairo_show_text(c, label.c_str());
    }
    void save(const std::string& file) { layer.save(file); }

private:
    double cell;
    int columns, next = 0;
    Layer layer;
};

bool womansMouth(int n) { return n == 9 || n == 10 || (n >= 12 && n != 16); }

// A style in neither set, such as 1, is usual for nobody, so the cast sheet allows it for both.
bool usualFor(int hair, Sex sex) {
    static const std::set<int> MEN = {2, 8, 9, 11, 12, 13, 14, 15, 31, 33, 34, 37, 38, 56, 60, 61, 66},
                               WOMEN = {5,  18, 20, 21, 22, 23, 24, 25, 27, 28, 29, 35, 39, 41,
                                        43, 44, 45, 46, 47, 49, 51, 52, 59, 63, 64, 67, 68};
    return (sex == MALE ? MEN : WOMEN).count(hair) > 0;
}

// Both ends are included, and either may be left out: a single 10 means 10 to 999. The list is
// taken by value, as the wardrobe's own must stay whole.
std::vector<int> within(std::vector<int> all, const std::vector<std::string>& what, size_t at) {
    int from = what.size() > at ? std::atoi(what[at].c_str()) : 0,
        to = what.size() > at + 1 ? std::atoi(what[at + 1].c_str()) : 999;
    std::erase_if(all, [&](int n) { return n < from || n > to; });
    return all;
}

} // namespace

int sheet(const std::vector<Job>& jobs, const std::vector<std::string>& what) {
    if (what.size() < 2) throw std::runtime_error("sheet KIND FILE");
    Wardrobe wardrobe(jobs);
    const std::string &kind = what[0], &file = what[1];
    auto label = [&](const std::string& of, int n) { return std::to_string(n) + " " + wardrobe.title(of, n); };
    auto grid = [](size_t count, int columns) { return int((count + columns - 1) / columns); };
    if (kind == "hair") {
        std::vector<int> all = within(wardrobe.all("hair"), what, 2);
        int columns = std::min<int>(7, int(all.size()));
        Paper paper(columns, grid(all.size(), columns), 230);
        for (int n : all) {
            Person who;
            who.sex = n % 2 ? FEMALE : MALE;
            who.hair = n;
            // 4 and 13 share no factor, so thirteen styles in a row get thirteen different skins;
            // style 5 gets 20 % 13 = 7.
            who.skin = n * 4 % 13;
            who.hairColour = (n * 7 + 1) % 11;
            who.lips = who.sex == FEMALE ? 9 : 1;
            who.eyes = who.sex == FEMALE ? 3 : 1;
            who.nose = n % 3 + 1;
            who.cloth = who.sex == FEMALE ? "110" : "54";
            paper.place(compose(wardrobe, who), {352, 500, 660}, label("hair", n));
        }
        paper.save(file);
    } else if (kind == "faces") {
        std::string only = what.size() > 2 ? what[2] : "";
        bool large = !only.empty();
        Paper paper(large ? 5 : 10, large ? 4 : 8, large ? 310 : 150);
        // Builds a face whose sex and colours follow from i. The lists below add a different shift
        // to their number, so the same number does not show the same person in each.
        auto face = [&](int i) {
            Person who;
            who.hair = 0;
            who.skin = i * 4 % 14;
            who.iris = i % 10;
            who.hairColour = 1 + i % 3;
            who.sex = i % 2 ? FEMALE : MALE;
            return who;
        };
        for (int n : wardrobe.all("eyes")) {
            if (large && only != "eyes") break;
            Person who = face(n);
            who.eyes = n;
            paper.place(compose(wardrobe, who), EYES, label("eyes", n));
        }
        for (int n : wardrobe.all("eyebrows")) {
            if (large && only != "eyebrows") break;
            Person who = face(n + 2);
            who.brows = n;
            paper.place(compose(wardrobe, who), BROWS, label("eyebrows", n));
        }
        for (int n : wardrobe.all("nose")) {
            if (large && only != "nose") break;
            Person who = face(n + 1);
            who.nose = n;
            paper.place(compose(wardrobe, who), {349, 569, 190}, label("nose", n));
        }
        for (int n : wardrobe.all("lips")) {
            if (large && only != "lips") break;
            Person who = face(n + 3);
            who.lips = n;
            paper.place(compose(wardrobe, who), {349, 634, 150}, label("lips", n));
        }
        for (int i = 0; i < 15 && !large; i++) {
            Person who = face(i);
            who.skin = i;
            who.sex = i % 2 ? FEMALE : MALE;
            who.eyes = 1 + i;
            who.nose = 1 + i % 10;
            who.brows = 1 + i % 11;
            who.lips = i % 2 ? 9 : 3;
            paper.place(compose(wardrobe, who), {349, 520, 420}, "skin " + std::to_string(i + 1));
        }
        paper.save(file);
    } else if (kind == "beards") {
        Paper paper(5, 3, 300);
        for (int n : wardrobe.all("beard")) {
            Person who;
            who.beard = n;
            who.hair = 2;
            who.skin = n * 4 % 13;
            who.hairColour = n * 3 % 8;
            paper.place(compose(wardrobe, who), {349, 560, 460}, label("beard", n));
        }
        paper.save(file);
    } else if (kind == "clothes") {
        std::vector<int> all = within(wardrobe.all("cloth"), what, 2);
        int columns = std::min<int>(8, int(all.size()));
        Paper paper(columns, grid(all.size(), columns), 240);
        for (int n : all) {
            Person who;
            who.sex = n > 56 ? FEMALE : MALE;
            who.cloth = std::to_string(n);
            who.hair = 0;
            who.skin = n * 5 % 13;
            paper.place(compose(wardrobe, who), {349, 845, 470}, label("cloth", n));
        }
        paper.save(file);
    } else if (kind == "jewels") {
        Paper paper(7, 5, 250);
        for (int n : wardrobe.all("jew")) {
            Person who;
            who.jewels = {n};
            who.hair = 0;
            who.skin = n * 4 % 13;
            // The painted area tells where the jewel sits: a y under 660 brings the face into
            // view, otherwise the window lies lower. The picture is painted by this question, and
            // `compose` finds it ready.
            bool face = wardrobe.picture("jew/" + std::to_string(n))->painted().y < 660;
            paper.place(compose(wardrobe, who), face ? JEWEL_FACE : JEWEL, label("jew", n));
        }
        paper.save(file);
    } else if (kind == "chests") {
        Paper paper(4, 2, 300);
        for (int i = 0; i < 8; i++) {
            Person who;
            who.sex = i < 4 ? MALE : FEMALE;
            who.chest = i % 4 + 1;
            who.skin = i * 2;
            paper.place(compose(wardrobe, who), CHEST, std::to_string(who.sex) + std::to_string(who.chest));
        }
        paper.save(file);
    } else if (kind == "people" || kind == "crowd" || kind == "cast") {
        bool small = kind == "crowd", heads = kind == "cast";
        unsigned chance = what.size() > 2 ? unsigned(std::atoi(what[2].c_str())) : 1;
        auto pick = [&](const std::vector<int>& all) {
            // A linear congruential generator that wraps round as unsigned numbers do. Its low
            // bits repeat soon, so the upper ones choose: seed 1 becomes 1103527590, which shifted
            // is 16838 and picks place 8 of 15. The same seed gives the same people only while the
            // calls keep their number and order.
            chance = chance * 1103515245u + 12345u;
            return all.empty() ? 0 : all[(chance >> 16) % all.size()];
        };
        Paper paper(small ? 12 : heads ? 8 : 5, small ? 6 : heads ? 5 : 2, small ? 150 : heads ? 300 : 400);
        struct Guest {
            Person who;
            std::string label;
            std::optional<Layer> picture;
        };
        std::vector<Guest> guests;
        for (int i = 0; i < (small ? 72 : heads ? 40 : 10); i++) {
            Person who;
            who.sex = i % 2 ? FEMALE : MALE;
            // Any hair suits anybody, but not when the question is whether a face is a man's or a woman's.
            do who.hair = pick(wardrobe.all("hair"));
            while (heads && usualFor(who.hair, who.sex == MALE ? FEMALE : MALE));
            // Works from left to right: i * 23 % 40 meets each number from 0 to 39 once in forty
            // heads, and * 62 / 39 stretches that to 0 to 62. Ages run from 18 to 80; i = 1 gives
            // 18 + 36 = 54.
            int age = 18 + i * 23 % 40 * 62 / 39;
            bool old = heads && age > 55, man = who.sex == MALE;
            // A number listed twice is twice as likely: old eyes are 12 in two places of six.
            who.eyes = pick(!heads ? wardrobe.all("eyes")
                            : old  ? std::vector{1, 6, 8, 11, 12, 12}
                            : man  ? std::vector{1, 2, 4, 5, 6, 7, 8, 9, 14}
                                   : std::vector{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 13, 14, 15});
            who.brows = pick(wardrobe.all("eyebrows"));
            who.nose = old ? pick({2, 3, 5, 8, 10, 10, 10}) : pick({1, 2, 3, 4, 5, 6, 7, 8, 9});
            // Draws again until the mouth fits the sex, so the descriptions must hold at least one
            // for men and one for women, or this never ends.
            do who.lips = pick(wardrobe.all("lips"));
            while (womansMouth(who.lips) != (who.sex == FEMALE));
            if (old && man && pick({0, 1})) who.lips = 16;
            if (man && pick({0, 1, 2})) who.beard = pick(wardrobe.all("beard"));
            int cloth;
            // Outfit 0 suits both sexes and ends the search, and so does an empty list, for which
            // `pick` gives 0.
            do cloth = pick(wardrobe.all("cloth"));
            while (cloth && (cloth > 56) != (who.sex == FEMALE));
            who.cloth = std::to_string(cloth);
            who.skin = heads ? i * 7 % 15 : pick({0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14});
            who.hairColour = pick({0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 1, 2, 5, 6});
            // The cast replaces the colour just drawn: grey 7 above 62, mostly grey 11 from 51 to
            // 62, and below that a list chosen by skin. The earlier draw has still moved the
            // generator on.
            if (heads)
                who.hairColour = age > 62       ? 7
                                 : age > 50     ? pick({7, 11, 11})
                                 : who.skin > 7 ? pick({1, 2, 5, 5, 10, 3})
                                                : pick({0, 1, 2, 3, 4, 5, 6, 10, 8, 9});
            who.iris = pick({0, 1, 2, 3, 4, 5, 6, 7, 8, 9});
            if (heads) who.iris = who.skin > 7 ? pick({0, 1, 2, 3}) : pick({1, 3, 4, 5, 6, 7, 8});
            if (pick({0, 1, 2}) == 0) who.jewels = {pick(wardrobe.all("jew"))};
            std::string label = std::to_string(who.hair) + " " + who.cloth;
            if (heads)
                label = std::to_string(age) + ": e" + std::to_string(who.eyes) + " b" + std::to_string(who.brows) +
                        " n" + std::to_string(who.nose) + " l" + std::to_string(who.lips) + " h" +
                        std::to_string(who.hair);
            guests.push_back({who, label, {}});
        }
        // Each worker takes the next free index, so no two write to the same guest, and the vector
        // keeps its size while they run.
        std::atomic<size_t> next{0};
        auto work = [&] {
            // Each thread has its own cache, which therefore needs no lock. The jobs are shared,
            // so their `paint` must bear being run by several threads at once.
            Wardrobe own(jobs);
            for (size_t i; (i = next++) < guests.size(); own.forget())
                guests[i].picture = compose(own, guests[i].who);
        };
        std::vector<std::thread> threads;
        for (unsigned i = 0; i < std::thread::hardware_concurrency(); i++) threads.emplace_back(work);
        for (std::thread& thread : threads) thread.join();
        // Placed after the join and in the order of the guests, so the sheet does not depend on
        // which thread finished first.
        for (const Guest& guest : guests)
            paper.place(*guest.picture, heads ? Window{352, 570, 640} : Window{352, 590, 876}, guest.label);
        paper.save(file);
    } else if (kind == "one" && what.size() >= 6) {
        // what[2] is the side of the result in pixels, the next three are the middle and side of
        // the square on the canvas, and settings start at 6.
        Person who;
        Window window{std::atof(what[3].c_str()), std::atof(what[4].c_str()), std::atof(what[5].c_str())};
        // Points straight into `who`, so a value is written where it belongs and a repeated
        // setting replaces the first. Jewels are handled apart and add up instead.
        std::map<std::string, int*> settings = {
            {"skin", &who.skin},   {"hair", &who.hair},   {"colour", &who.hairColour}, {"eyes", &who.eyes},
            {"iris", &who.iris},   {"brows", &who.brows}, {"nose", &who.nose},         {"lips", &who.lips},
            {"beard", &who.beard}, {"chest", &who.chest}};
        for (size_t i = 6; i < what.size(); i++) {
            std::string name = what[i].substr(0, what[i].find('=')), value = what[i].substr(what[i].find('=') + 1);
            if (name == "cloth")
                who.cloth = value;
            else if (name == "jewel")
                who.jewels.push_back(std::atoi(value.c_str()));
            else if (name == "sex")
                who.sex = value == "2" ? FEMALE : MALE;
            else if (settings.count(name))
                *settings[name] = std::atoi(value.c_str());
            else
                throw std::runtime_error("no such setting: " + name);
        }
        Paper paper(1, 1, std::atof(what[2].c_str()));
        paper.place(compose(wardrobe, who), window);
        paper.save(file);
    } else {
        throw std::runtime_error("no such sheet: " + kind);
    }
    return 0;
}

} // namespace portrait
