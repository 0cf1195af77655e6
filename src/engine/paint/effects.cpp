/*
 * Scales, blurs, hollows, masks, repeats and tints pictures whose colours are already multiplied
 * by their opacity, which sits in the top byte. A picture may store only a part of its canvas: x
 * and y say where that part begins, and the loops convert between the two kinds of coordinates.
 * Scaling first halves, then mixes rows and columns by weights worked out beforehand for each
 * direction. Blurring, hollowing and masking change the picture in place, while repeating and
 * tinting make a new one and keep it in the cache under a hash of their input.
 */
#include "engine/paint/effects.h"

#include "engine/paint/cache.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <type_traits>

namespace engine::effects {

namespace {

// The four parts of a pixel side by side; the compiler turns each operation into one instruction.
typedef float Four __attribute__((vector_size(16)));
typedef int32_t Ints __attribute__((vector_size(16)));

// Gives the bytes as floats from 0 to 255, lowest byte first: 0x80402010 becomes 16, 32, 64, 128.
// Opacity is therefore part 3, which `shut` relies on.
Four open(uint32_t p) {
    typedef uint8_t Bytes __attribute__((vector_size(16)));
    typedef uint16_t Words __attribute__((vector_size(16)));
    // Zeros between the bytes, then between the words: the order that processors have an instruction for.
    Bytes bytes = Bytes(Ints{int32_t(p), 0, 0, 0});
    bytes = __builtin_shuffle(bytes, Bytes{}, Bytes{0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23});
    Words words = __builtin_shuffle(Words(bytes), Words{}, Words{0, 8, 1, 9, 2, 10, 3, 11});
    return __builtin_convertvector(Ints(words), Four);
}

// Rounds by adding a half and cutting off the rest, then brings each part back into range, since
// the negative weights of `cubic` can push sums below 0 or above 255.
uint32_t shut(Four f) {
    typedef int16_t Shorts __attribute__((vector_size(8)));
    typedef uint8_t Bytes __attribute__((vector_size(4)));
    Shorts parts = __builtin_convertvector(__builtin_convertvector(f + 0.5f, Ints), Shorts);
    // Sharpening must not make a colour brighter than its opacity allows.
    parts = parts > 255 ? 255 : parts;
    Shorts opacity = __builtin_shuffle(parts, Shorts{3, 3, 3, 3});
    parts = parts > opacity ? opacity : parts;
    // Zero comes last: an opacity below zero has just pulled the other parts down with it.
    parts = parts < 0 ? 0 : parts;
    return std::bit_cast<uint32_t>(__builtin_convertvector(parts, Bytes));
}

// For one row or column of the result: which pixels of the source it mixes, and how much of each.
struct Mix {
    // `first` counts in stored pixels, not in those of the canvas. `weight` is an index and not a
    // pointer, because the list of weights still grows while spans are made.
    struct Span {
        int first = 0;
        size_t weight = 0;
        int count = 0;
    };
    std::vector<Span> spans;
    std::vector<float> weights;
    int start = 0; // of the result on its canvas
};

// The weight of a pixel at distance x. Halfway between two pixels the four neighbours get -0.0625,
// 0.5625, 0.5625 and -0.0625, which add up to 1; at whole distances other than 0 the weight is 0.
float cubic(double x) { // Catmull-Rom: sharp, and exact where nothing is scaled
    x = std::abs(x);
    if (x < 1) return float((1.5 * x - 2.5) * x * x + 1);
    if (x < 2) return float(((-0.5 * x + 2.5) * x - 4) * x + 2);
    return 0;
}

// `offset` and `length`: what the source holds of its canvas.
Mix mix(int offset, int length, double canvas, double target) {
    int edge = int(std::ceil(canvas)), size = std::max(1, int(std::lround(target)));
    // When reducing, the curve is widened so that no source pixel is passed over: from 100 to 50
    // the reach is 2, and a result pixel mixes source pixels up to 4 away on either side. When
    // enlarging it stays at 1.
    double scale = size / canvas, reach = std::max(1.0, 1 / scale);
    Mix result;
    // Where the stored part ends inside the canvas, one more result pixel is made on that side, as
    // the curve carries colour past the edge. The clamps leave at least one pixel.
    result.start = std::clamp(int(std::floor(offset * scale)) - (offset > 0 ? 1 : 0), 0, size - 1);
    int end = std::clamp(int(std::ceil((offset + length) * scale)) + (offset + length < edge ? 1 : 0),
                         result.start + 1, size);
    for (int i = result.start; i < end; i++) {
        // Pixels are matched by their centres: at half the size, result pixel 0 lies at 0.5,
        // between source pixels 0 and 1.
        double centre = (i + 0.5) / scale - 0.5;
        int first = std::max(0, int(std::ceil(centre - 2 * reach)));
        int last = std::min(edge - 1, int(std::floor(centre + 2 * reach)));
        float sum = 0;
        // The sum takes in all canvas pixels within reach, stored or not. What isn't stored thus
        // counts as see-through and fades the edge, while at the rim of the canvas the remaining
        // weights are raised to add up to 1.
        for (int p = first; p <= last; p++) sum += cubic((p - centre) / reach);
        Mix::Span span{std::max(first, offset) - offset, result.weights.size(), 0};
        for (int p = std::max(first, offset); p <= std::min(last, offset + length - 1); p++, span.count++)
            result.weights.push_back(cubic((p - centre) / reach) / sum);
        result.spans.push_back(span);
    }
    return result;
}

// Half as wide and high, by whole pixels of its canvas: the quick first step of a strong reduction.
std::shared_ptr<Pixels> halved(const Pixels& source) {
    // Rounds outward, so that pixels only half covered are made as well: stored columns 3 to 6
    // give result columns 1 to 3.
    int left = source.x / 2, right = (source.x + source.width + 1) / 2;
    int top = source.y / 2, bottom = (source.y + source.height + 1) / 2;
    auto result = std::make_shared<Pixels>(right - left, bottom - top, false);
    result->x = left;
    result->y = top;
    result->canvasWidth = source.canvasWidth / 2;
    result->canvasHeight = source.canvasHeight / 2;
    bool wholeWidth = source.width == source.canvasWidth, wholeHeight = source.height == source.canvasHeight;
    for (int y = 0; y < result->height; y++) {
        // Beyond the edge of what is stored lies nothing; beyond the edge of the canvas, more of the same.
        auto rowAt = [&](int v) {
            if (wholeHeight) v = std::clamp(v, 0, source.height - 1);
            return v >= 0 && v < source.height ? source.row(v) : nullptr;
        };
        const uint32_t* rows[] = {rowAt(2 * (top + y) - source.y), rowAt(2 * (top + y) + 1 - source.y)};
        uint32_t* out = result->row(y);
        for (int x = 0; x < result->width; x++) {
            int u = 2 * (left + x) - source.x;
            // Two bytes are summed in each number, 16 bits apart. Four of them and the 2 that
            // rounds the division come to at most 1022, so the lower sum can't run into the upper
            // one.
            uint32_t odd = 0x20002, even = 0x20002;
            for (const uint32_t* row : rows)
                for (int i = u; row && i < u + 2; i++) {
                    // With 5 stored columns on a canvas of 5, the last result column mixes column
                    // 4 with itself and doesn't fade.
                    int column = wholeWidth ? std::min(i, source.width - 1) : i;
                    if (column < 0 || column >= source.width) continue;
                    odd += row[column] >> 8 & 0xFF00FF;
                    even += row[column] & 0xFF00FF;
                }
            out[x] = (odd >> 2 & 0xFF00FF) << 8 | (even >> 2 & 0xFF00FF);
        }
    }
    return result;
}

// Sums that run along a line: each result is the mean of the `size` pixels around it.
void boxBlur(const uint32_t* in, uint32_t* out, int count, int size) {
    // `in` and `out` must not overlap, as pixels leaving the window are read again after their
    // place in `out` is written. Beyond the ends lies nothing, yet the sum is still divided by the
    // full size, so a line fades there.
    typedef uint32_t Sum __attribute__((vector_size(16)));
    auto parts = [](uint32_t p) { return Sum{p & 255, p >> 8 & 255, p >> 16 & 255, p >> 24}; };
    Sum sum{};
    // The window runs from i - before to i + after - 1; only an odd size has the pixel in its
    // middle.
    int before = size / 2, after = size - before;
    for (int i = 0; i < std::min(after, count); i++) sum += parts(in[i]);
    // One over the size as a fraction of 2^32, which spares a division for each part of each
    // pixel. With size 3, a sum of 765 gives 255.
    uint64_t factor = ((1ull << 32) + uint64_t(size) / 2) / uint64_t(size);
    for (int i = 0; i < count; i++) {
        auto mean = [&](int part) { return uint32_t((sum[part] * factor + (1u << 31)) >> 32); };
        out[i] = mean(3) << 24 | mean(2) << 16 | mean(1) << 8 | mean(0);
        if (i + after < count) sum += parts(in[i + after]);
        if (i - before >= 0) sum -= parts(in[i - before]);
    }
}

void turn(const Pixels& in, Pixels& out) { // rows become columns
    // Small squares keep the rows being written near at hand in the processor's cache; whole rows
    // would touch a different line of memory with each pixel. `out` must be as wide as `in` is
    // high, and the other way round.
    constexpr int TILE = 16;
    for (int top = 0; top < in.height; top += TILE)
        for (int left = 0; left < in.width; left += TILE)
            for (int y = top; y < std::min(top + TILE, in.height); y++)
                for (int x = left; x < std::min(left + TILE, in.width); x++) out.row(x)[y] = in.row(y)[x];
}

} // namespace

Picture resized(const Pixels& original, double width, double height) {
    std::shared_ptr<Pixels> smaller;
    const Pixels* source = &original;
    // Halving stops while the curve still has some reduction to do: from 1000 to 100 it passes 500
    // and 250 and ends at 125. Both directions must allow it. `smaller` owns the current source,
    // which is released only after the next half is made from it.
    while (source->canvasWidth >= 2.5 * width && source->canvasHeight >= 2.5 * height) {
        smaller = halved(*source);
        source = smaller.get();
    }
    Mix across = mix(source->x, source->width, source->canvasWidth, width);
    Mix down = mix(source->y, source->height, source->canvasHeight, height);
    const size_t columns = across.spans.size();
    auto result = std::make_shared<Pixels>(int(columns), int(down.spans.size()), false);
    result->x = across.start;
    result->y = down.start;
    result->canvasWidth = std::max(1.0, std::round(width));
    result->canvasHeight = std::max(1.0, std::round(height));

    // Rows of the source in the new width. Each is made once and kept while rows of the result need it.
    size_t most = 1;
    for (const Mix::Span& span : down.spans) most = std::max(most, size_t(span.count));
    std::vector<Four> rows(most * columns);
    std::vector<const Four*> column(most);
    int made = 0;
    uint32_t least = 255;
    for (int y = 0; y < result->height; y++) {
        const Mix::Span& span = down.spans[size_t(y)];
        // Row n lies in slot n % most. As `first` never goes back and no span is longer than
        // `most`, a row is overwritten only when it is no longer needed. Rows before the span are
        // skipped.
        for (made = std::max(made, span.first); made < span.first + span.count; made++) {
            const uint32_t* in = source->row(made);
            Four* out = &rows[size_t(made) % most * columns];
            for (const Mix::Span& part : across.spans) {
                Four sum{};
                const float* weights = &across.weights[part.weight];
                for (int i = 0; i < part.count; i++) sum += open(in[part.first + i]) * weights[i];
                *out++ = sum;
            }
        }
        // Puts the slots back into the order of the weights, wherever the ring has wrapped.
        for (int i = 0; i < span.count; i++) column[size_t(i)] = &rows[size_t(span.first + i) % most * columns];
        const float* weights = &down.weights[span.weight];
        uint32_t* out = result->row(y);
        auto mixRows = [&](auto count) {
            for (size_t x = 0; x < columns; x++) {
                Four sum{};
                for (int i = 0; i < count; i++) sum += column[size_t(i)][x] * weights[i];
                out[x] = shut(sum);
                least = std::min(least, out[x] >> 24);
            }
        };
        if (span.count == 4) // whatever is made larger
            mixRows(std::integral_constant<int, 4>());
        else
            mixRows(span.count);
    }
    // This speaks of the stored pixels only; the canvas around them may still be empty.
    result->opaque = least == 255;
    return result;
}

// Clears each pixel that is the middle of a fully opaque square with sides of 2 * rim + 1. With a
// rim of 2, the square ending at (4, 4) clears (2, 2). A rim of 0 clears every opaque pixel.
void hollow(Pixels& picture, int rim) {
    // How many opaque pixels in a row end here, to the left and from above.
    const int width = picture.width, height = picture.height, length = 2 * rim + 1;
    std::vector<int> column(size_t(width), 0);
    std::vector<uint32_t> inside(size_t(width) * size_t(height), 0);
    for (int y = 0; y < height; y++) {
        const uint32_t* row = picture.row(y);
        for (int x = 0, run = 0; x < width; x++) {
            run = row[x] >> 24 == 255 ? run + 1 : 0;
            int& high = column[size_t(x)];
            high = run >= length ? high + 1 : 0; // the square that ends here holds nothing see-through
            if (high >= length) inside[size_t(y - rim) * size_t(width) + size_t(x - rim)] = 1;
        }
    }
    for (size_t i = 0; i < inside.size(); i++)
        if (inside[i]) picture.data[i] = 0;
}

void blur(Pixels& picture, double sigma) {
    if (!(sigma > 0)) return;
    // Three running means come close to the bell curve; their widths are chosen so that their spread is `sigma`.
    double ideal = std::sqrt(4 * sigma * sigma + 1);
    // The widths must be odd to stay centred, so the passes share out the two odd numbers around
    // the ideal. A sigma of 2 has an ideal of about 4.1 and gets widths of 3, 3 and 5.
    int lower = int(ideal);
    if (lower % 2 == 0) lower--;
    lower = std::max(1, lower);
    int small = int(std::lround((12 * sigma * sigma - 3 * lower * lower - 12 * lower - 9) / (-4.0 * lower - 4)));
    Pixels turned(picture.height, picture.width, false);
    std::vector<uint32_t> line;
    auto along = [&](Pixels& rows) {
        line.resize(size_t(rows.width));
        for (int y = 0; y < rows.height; y++)
            for (int pass = 0; pass < 3; pass++) {
                int size = pass < small ? lower : lower + 2;
                if (size < 2) continue;
                std::copy_n(rows.row(y), rows.width, line.begin());
                boxBlur(line.data(), rows.row(y), rows.width, size);
            }
    };
    along(picture);
    // Columns are blurred as rows of a turned copy, so that one running sum serves both
    // directions.
    turn(picture, turned);
    along(turned);
    turn(turned, picture);
    // Pixels near the edges have taken in some of the nothing outside.
    picture.opaque = false;
}

void cutOut(Pixels& picture, const Pixels& mask, const Transform& place) {
    // The mask was made in the size at which it is shown; here it is only moved, and turned over where its scale is
    // negative.
    int left = int(std::lround(place.x)), top = int(std::lround(place.y));
    for (int y = 0; y < picture.height; y++) {
        uint32_t* row = picture.row(y);
        // Turned over, the mask reaches upwards from `top`: row top - 1 shows its row 0.
        // Subtracting mask.y then leads from its canvas to its stored rows.
        int v = (place.d < 0 ? top - 1 - y : y - top) - mask.y;
        for (int x = 0; x < picture.width; x++) {
            int u = (place.a < 0 ? left - 1 - x : x - left) - mask.x;
            bool outside = u < 0 || v < 0 || u >= mask.width || v >= mask.height;
            uint32_t keep = outside ? 0 : mask.row(v)[u] >> 24;
            if (keep == 255) continue;
            // Multiplies by keep / 255 with rounding, two bytes at a time: 200 at a keep of 128
            // becomes 100. The opacity shrinks along with the colours, so they never exceed it.
            uint32_t odd = (row[x] >> 8 & 0xFF00FF) * keep + 0x800080, even = (row[x] & 0xFF00FF) * keep + 0x800080;
            odd = (odd + (odd >> 8 & 0xFF00FF)) & 0xFF00FF00;
            even = (even + (even >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF;
            row[x] = odd | even;
        }
    }
}

Picture wrapped(const Picture& picture, const PixelBox& part, bool repeatX, bool repeatY) {
    Hash key("wrapped", picture->key, part.left, part.top, part.right, part.bottom, repeatX, repeatY);
    if (Picture ready = cache::find(key)) return ready;
    auto result = std::make_shared<Pixels>(part.right - part.left, part.bottom - part.top);
    int width = int(picture->canvasWidth), height = int(picture->canvasHeight);
    auto wrap = [](int at, int size, bool repeat) {
        // The remainder of a negative number is negative in C++, hence the second step: -1 in a
        // size of 10 becomes 9. Without repeating, the outermost pixel goes on.
        return repeat ? ((at % size) + size) % size : std::clamp(at, 0, size - 1);
    };
    for (int y = 0; y < result->height; y++) {
        int v = wrap(part.top + y, height, repeatY) - picture->y;
        if (v < 0 || v >= picture->height) continue;
        for (int x = 0; x < result->width; x++) {
            int u = wrap(part.left + x, width, repeatX) - picture->x;
            if (u >= 0 && u < picture->width) result->row(y)[x] = picture->row(v)[u];
        }
    }
    // Gaps in the canvas leave gaps in the result, so the picture must also fill its canvas.
    result->opaque = picture->opaque && picture->width == width && picture->height == height;
    // The key has to be set before `keep`, which files the picture under it.
    result->key = key;
    cache::keep(result);
    return result;
}

Picture treated(const Picture& picture, const Color& tint, int filter, double sigma) {
    Hash key("treated", picture->key, tint.r, tint.g, tint.b, filter, sigma);
    if (Picture ready = cache::find(key)) return ready;
    // Room on each side for the blur to spread into, 6 pixels for a sigma of 2. The canvas keeps
    // its size, so x and y may fall below zero.
    int margin = int(std::ceil(3 * sigma));
    auto result = std::make_shared<Pixels>(picture->width + 2 * margin, picture->height + 2 * margin, margin > 0);
    result->x = picture->x - margin;
    result->y = picture->y - margin;
    result->canvasWidth = picture->canvasWidth;
    result->canvasHeight = picture->canvasHeight;
    result->opaque = picture->opaque;
    // Full strength is 256, so that the shift by 8 leaves an untinted 255 as it is.
    auto part = [](double value) { return uint32_t(std::clamp(value, 0.0, 1.0) * 256 + 0.5); };
    uint32_t r = part(tint.r), g = part(tint.g), b = part(tint.b);
    for (int y = 0; y < picture->height; y++) {
        const uint32_t* in = picture->row(y);
        uint32_t* out = result->row(y + margin) + margin;
        for (int x = 0; x < picture->width; x++) {
            uint32_t p = in[x], a = p >> 24;
            uint32_t red = (p >> 16 & 255) * r >> 8, green = (p >> 8 & 255) * g >> 8, blue = (p & 255) * b >> 8;
            // The weights add up to 256, so white stays white. The tint has already been applied.
            if (filter == 1) red = green = blue = (red * 54 + green * 183 + blue * 19) >> 8;
            // White is as high as the opacity in such pixels, so colours are taken from that and
            // not from 255.
            if (filter == 2) red = a - red, green = a - green, blue = a - blue;
            out[x] = a << 24 | red << 16 | green << 8 | blue;
        }
    }
    // Without a sigma this does nothing and `opaque` stands as copied above; otherwise it is set
    // to false.
    blur(*result, sigma);
    result->key = key;
    cache::keep(result);
    return result;
}

} // namespace engine::effects
