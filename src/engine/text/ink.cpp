// Turns laid-out texts into pictures for the painter. Glyphs are drawn from their outlines at any fraction of a
// pixel, so that a text neither jumps nor changes its spacing while it grows.
#include "engine/inside.h"
#include "engine/text/layout.h"

#include <cairo.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>

namespace engine {

namespace text {
namespace {

// One byte of coverage per pixel, the top row first. `stride` is the distance between rows in
// bytes and may be more than `width`.
struct Sheet {
    unsigned char* pixels;
    int width, height, stride;
};

// Adds the coverage of one row, so that glyphs which touch don't cut into each other.
void addSpans(int y, int count, const FT_Span* spans, void* target) {
    const Sheet& sheet = *static_cast<Sheet*>(target);
    // FreeType counts rows upwards and the sheet downwards: with a height of 10, y = 0 is row 9.
    int row = sheet.height - 1 - y;
    if (row < 0 || row >= sheet.height) return;
    unsigned char* line = sheet.pixels + row * sheet.stride;
    for (const FT_Span* span = spans; span < spans + count; span++)
        for (int x = std::max(0, int(span->x)); x < std::min(sheet.width, span->x + span->len); x++)
            line[x] = uint8_t(std::min(255, line[x] + span->coverage));
}

// `x` and `y` are the glyph's origin in pixels, `y` counted up from the bottom of the sheet,
// unlike in `drawEmoji`.
void drawGlyph(const Outline& shape, double size, double x, double y, Sheet& sheet) {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    static std::vector<FT_Vector> points;
    points.clear();
    // FreeType wants 64ths of a pixel: an origin at 10 and a point at 0.5 with size 20 give 20
    // pixels, so 1280. This keeps the fractions of a position.
    for (const Outline::Point& point : shape.points)
        points.push_back({std::lround((x + point.x * size) * 64), std::lround((y + point.y * size) * 64)});
    FT_Outline outline{};
    outline.n_points = short(points.size()), outline.n_contours = short(shape.contours.size());
    // The outline only borrows these arrays and must not be freed through FreeType. Rendering just
    // reads them, which allows the casts.
    outline.points = points.data();
    outline.tags = const_cast<char*>(shape.tags.data());
    outline.contours = const_cast<short*>(shape.contours.data());
    FT_Raster_Params raster{};
    // In direct mode FreeType fills no bitmap but hands each row's spans to `addSpans`, which can
    // add to what is already there.
    raster.flags = FT_RASTER_FLAG_AA | FT_RASTER_FLAG_DIRECT;
    raster.gray_spans = addSpans;
    raster.user = &sheet;
    raster.clip_box = {0, 0, sheet.width, sheet.height};
    FT_Outline_Render(library, &outline, &raster);
}

void drawEmoji(const Picture& picture, double size, double x, double y, cairo_t* cairo) {
    // This also keeps a width of 0 out of the division below.
    if (picture.pixels.empty()) return;
    // The surface uses the cached pixels without a copy, so it must be gone before they are.
    cairo_surface_t* surface = cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(const_cast<uint32_t*>(picture.pixels.data())), CAIRO_FORMAT_ARGB32,
        picture.width, picture.height, picture.width * 4);
    double scale = picture.size * size / picture.width;
    cairo_save(cairo);
    cairo_translate(cairo, x + picture.x * size, y - picture.rise * size);
    cairo_scale(cairo, scale, scale);
    cairo_set_source_surface(cairo, surface, 0, 0);
    cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_GOOD);
    cairo_paint(cairo);
    cairo_restore(cairo);
    cairo_surface_destroy(surface);
}

// The box of all that is drawn, in parts of the text size, y downwards.
Box inkOf(const Layout& layout, bool& colours) {
    // The limits start the wrong way round, so the first glyph sets them all. If nothing is drawn,
    // left stays above right and the box is empty.
    double left = 1e9, right = -1e9, top = 1e9, bottom = -1e9;
    auto include = [&](double l, double t, double r, double b) {
        left = std::min(left, l), top = std::min(top, t), right = std::max(right, r), bottom = std::max(bottom, b);
    };
    for (const Glyph& glyph : layout.glyphs) {
        if (isPictures(glyph.font)) {
            const Picture& picture = text::picture(glyph.font, glyph.index);
            if (picture.pixels.empty()) continue;
            double x = glyph.x + picture.x, y = glyph.y - picture.rise;
            include(x, y, x + picture.size, y + picture.size * picture.height / picture.width);
            colours = true;
        } else if (const Outline& shape = outline(glyph.font, glyph.index); !shape.points.empty())
            include(glyph.x + shape.left, glyph.y - shape.top, glyph.x + shape.right, glyph.y - shape.bottom);
    }
    return left > right ? Box{} : Box{left, top, right - left, bottom - top};
}

std::shared_ptr<inside::TextPicture> paint(const Layout& layout, double size) {
    auto result = std::make_shared<inside::TextPicture>();
    bool colours = false;
    Box ink = inkOf(layout, colours);
    // A text of spaces only gets a picture without surfaces.
    if (ink.width <= 0) return result;
    // One pixel is left free on each side for soft edges. Ink from 2.5 to 45 gives x = 1 and a
    // width of 45 + 1 - 1 = 45, so the picture reaches to 46.
    result->x = std::floor(ink.x * size) - 1, result->y = std::floor(ink.y * size) - 1;
    // Cairo's pictures end at 32,767 pixels.
    int width = int(std::min(32000.0, std::ceil(ink.right() * size) + 1 - result->x));
    int height = int(std::min(32000.0, std::ceil(ink.bottom() * size) + 1 - result->y));
    result->letters = cairo_image_surface_create(CAIRO_FORMAT_A8, width, height);
    Sheet sheet{cairo_image_surface_get_data(result->letters), width, height,
                cairo_image_surface_get_stride(result->letters)};
    // Stays null unless some picture has pixels; `drawEmoji` returns before using it for those
    // that have none.
    cairo_t* cairo = nullptr;
    if (colours) {
        result->colours = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
        cairo = cairo_create(result->colours);
    }
    for (const Glyph& glyph : layout.glyphs) {
        // Both surfaces share this origin and size. Emoji take `y` from the top as it is, while
        // outlines need it turned into `height - y`.
        double x = glyph.x * size - result->x, y = glyph.y * size - result->y;
        if (isPictures(glyph.font))
            drawEmoji(picture(glyph.font, glyph.index), size, x, y, cairo);
        else
            drawGlyph(outline(glyph.font, glyph.index), size, x, height - y, sheet);
    }
    if (cairo) cairo_destroy(cairo);
    // The letters were written straight into memory, which Cairo has to be told before it uses the
    // surface.
    cairo_surface_mark_dirty(result->letters);
    return result;
}

} // namespace
} // namespace text

namespace inside {

TextPicture::~TextPicture() {
    // Either may be null, which Cairo accepts.
    cairo_surface_destroy(letters);
    cairo_surface_destroy(colours);
}

std::shared_ptr<const TextPicture> textPicture(const std::string& text, const TextStyle& style, double scale) {
    static text::Kept<std::string, std::shared_ptr<const TextPicture>> kept(32 << 20); // bytes
    // The bytes of this struct become part of the key. Three doubles and two four-byte values
    // leave no gap; a member that made one would bring in undefined bytes, and equal styles could
    // miss each other.
    struct {
        double size, wrap, scale;
        int lines;
        Align align;
    } rest{style.size, style.wrap, scale, style.lines, style.align};
    std::string key(reinterpret_cast<const char*>(&rest), sizeof rest);
    // The zero byte parts font and text, so that "ab" with "c" differs from "a" with "bc".
    key.append(style.font).append(1, '\0').append(text);
    if (const auto* ready = kept.find(key)) return *ready;
    // Lines are broken for the style's own size, and only the painting is scaled: size 14 at scale
    // 2 is drawn at 28 pixels with the same line ends.
    auto made = text::paint(*text::layout(text, style), style.size * scale);
    made->scale = scale;
    // A basic cost, so that pictures without surfaces count as well.
    size_t bytes = 200;
    for (cairo_surface_t* surface : {made->letters, made->colours})
        if (surface)
            bytes += size_t(cairo_image_surface_get_stride(surface)) * cairo_image_surface_get_height(surface);
    return kept.add(key, std::move(made), bytes);
}

} // namespace inside
} // namespace engine
