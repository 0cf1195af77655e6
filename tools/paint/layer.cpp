/*
 * Wraps a cairo image and its context as a sheet that is drawn on, combined with others and
 * written as PNG. Points first pass through the optional bend, then through the context's matrix,
 * which also holds the origin. Matrix, clip and operator are shared state, so methods that change
 * them save and restore the context. `blur` and `painted` go to the pixels directly and must flush
 * cairo first; `blur` also reports its changes afterwards.
 */
#include "paint/layer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <stdexcept>
#include <utility>
#include <vector>

namespace paint {

Layer::Layer(int width, int height, double originX, double originY) : w(width), h(height) {
    sheet = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, w, h);
    pen = cairo_create(sheet);
    cairo_translate(pen, originX, originY);
}

Layer::Layer(Layer&& other) noexcept
    : sheet(other.sheet), pen(other.pen), w(other.w), h(other.h), bend(other.bend) {
    // The emptied layer keeps null handles, which its destructor skips; otherwise both would
    // release the same sheet.
    other.sheet = nullptr;
    other.pen = nullptr;
}

Layer& Layer::operator=(Layer&& other) noexcept {
    // Swapping hands the old sheet to `other`, whose destructor releases it.
    std::swap(sheet, other.sheet);
    std::swap(pen, other.pen);
    std::swap(w, other.w);
    std::swap(h, other.h);
    std::swap(bend, other.bend);
    return *this;
}

Layer::~Layer() {
    if (pen) cairo_destroy(pen);
    if (sheet) cairo_surface_destroy(sheet);
}

// Copies the matrix and the bend, but neither the pixels nor the clip or operator in force.
Layer Layer::sibling() const {
    Layer other(w, h);
    cairo_matrix_t m;
    cairo_get_matrix(pen, &m);
    cairo_set_matrix(other.pen, &m);
    other.bend = bend;
    return other;
}

double Layer::scale() const {
    cairo_matrix_t m;
    cairo_get_matrix(pen, &m);
    // The length of one x unit after the matrix, so turning does not alter it: a quarter turn at
    // double size has xx = 0, yx = 2 and gives 2. Where x and y are scaled differently, this is
    // the x scale.
    return std::hypot(m.xx, m.yx);
}

void Layer::path(const Points& outline) {
    // Without a new sub-path the first point would be joined to whatever the path held before.
    // Only the points are bent; the edges between them stay straight, so long edges need points in
    // between to follow a bend.
    cairo_new_sub_path(pen);
    for (const Point& p : outline) {
        Point to = moved(p);
        cairo_line_to(pen, to.x, to.y);
    }
    cairo_close_path(pen);
}

void Layer::fill(const Points& outline, Colour c) {
    if (outline.size() < 3) return;
    cairo_new_path(pen);
    path(outline);
    source(c);
    cairo_fill(pen);
}

void Layer::erase(const Points& outline, double strength) {
    cairo_save(pen);
    // Takes opacity away instead of adding colour: strength .25 leaves three quarters of what was
    // there. `fill` keeps the operator it finds, which is why this works, and why it must be
    // restored.
    cairo_set_operator(pen, CAIRO_OPERATOR_DEST_OUT);
    fill(outline, {0, 0, 0, strength});
    cairo_restore(pen);
}

void Layer::oval(double x, double y, double rx, double ry, Colour c) {
    // A scale of zero would put the cairo context into a lasting error state.
    if (rx <= 0 || ry <= 0) return;
    cairo_save(pen);
    Point middle = moved({x, y});
    cairo_translate(pen, middle.x, middle.y);
    cairo_scale(pen, rx, ry);
    cairo_new_path(pen);
    cairo_arc(pen, 0, 0, 1, 0, 2 * M_PI);
    // The path survives the restore while the scale does not. The source is set afterwards because
    // a restore would undo it. A bend moves the middle only, not the form of the oval.
    cairo_restore(pen);
    source(c);
    cairo_fill(pen);
}

void Layer::line(const Points& points, double width, Colour c) {
    cairo_new_path(pen);
    for (const Point& p : points) {
        Point to = moved(p);
        cairo_line_to(pen, to.x, to.y);
    }
    source(c);
    cairo_set_line_width(pen, width);
    cairo_set_line_join(pen, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(pen, CAIRO_LINE_CAP_ROUND);
    cairo_stroke(pen);
}

void Layer::dashes(const Points& points, double width, Colour c, double on, double off) {
    double pattern[2] = {on, off};
    cairo_new_path(pen);
    for (const Point& p : points) {
        Point to = moved(p);
        cairo_line_to(pen, to.x, to.y);
    }
    source(c);
    cairo_set_line_width(pen, width);
    // Round caps would lengthen each dash by the line's width: at width 4, a gap of 3.4 would
    // close.
    cairo_set_line_cap(pen, CAIRO_LINE_CAP_BUTT);
    cairo_set_dash(pen, pattern, 2, 0);
    cairo_stroke(pen);
    // The dash pattern stays in the context, so it is switched off or the next `line` would be
    // broken too.
    cairo_set_dash(pen, nullptr, 0, 0);
}

void Layer::gradient(const Points& outline, Point from, Point to, Colour a, Colour b) {
    // `from` and `to` are not bent, though the outline is. Past both ends the end colours
    // continue.
    cairo_pattern_t* tones = cairo_pattern_create_linear(from.x, from.y, to.x, to.y);
    cairo_pattern_add_color_stop_rgba(tones, 0, a.r, a.g, a.b, a.a);
    cairo_pattern_add_color_stop_rgba(tones, 1, b.r, b.g, b.b, b.a);
    cairo_new_path(pen);
    path(outline);
    cairo_set_source(pen, tones);
    cairo_fill(pen);
    cairo_pattern_destroy(tones);
}

void Layer::glow(double x, double y, double radius, Colour c, double radiusY) {
    cairo_pattern_t* tones = cairo_pattern_create_radial(0, 0, 0, 0, 0, radius);
    // Nine stops imitate a curved fall-off: halfway out about .29 of the opacity is left, at the
    // rim none, so no edge shows.
    for (int i = 0; i <= 8; i++)
        cairo_pattern_add_color_stop_rgba(tones, i / 8., c.r, c.g, c.b, c.a * std::pow(1 - i / 8., 1.8));
    cairo_save(pen);
    Point middle = moved({x, y});
    cairo_translate(pen, middle.x, middle.y);
    if (radiusY) cairo_scale(pen, 1, radiusY / radius);
    // cairo ties a pattern to the matrix in force when it is set, so this must follow the
    // translation and scaling; the tones then become an ellipse along with the circle. `radiusY` 0
    // keeps the circle.
    cairo_set_source(pen, tones);
    cairo_new_path(pen);
    cairo_arc(pen, 0, 0, radius, 0, 2 * M_PI);
    cairo_fill(pen);
    cairo_restore(pen);
    cairo_pattern_destroy(tones);
}

void Layer::clipped(const Points& outline, const std::function<void()>& paint) {
    cairo_save(pen);
    cairo_new_path(pen);
    path(outline);
    // Narrows a clip already in force, so nested calls keep to the overlap. Other sheets painted
    // on meanwhile are not clipped.
    cairo_clip(pen);
    paint();
    cairo_restore(pen);
}

void Layer::placed(double x, double y, double radians, double size, const std::function<void()>& paint) {
    cairo_save(pen);
    Point middle = moved({x, y});
    // Scaling and turning happen about the new origin because the translation comes first. A bend
    // inside `paint` sees these local coordinates.
    cairo_translate(pen, middle.x, middle.y);
    cairo_rotate(pen, radians);
    cairo_scale(pen, size, size);
    paint();
    cairo_restore(pen);
}

void Layer::put(const Layer& other, double alpha, cairo_operator_t how, double dx, double dy) {
    cairo_save(pen);
    // Makes the sheets match pixel for pixel and `dx`, `dy` count in pixels. A clip set earlier
    // still holds, which `soft` relies on.
    cairo_identity_matrix(pen);
    cairo_set_operator(pen, how);
    cairo_set_source_surface(pen, other.sheet, dx, dy);
    cairo_paint_with_alpha(pen, alpha);
    cairo_restore(pen);
}

// Three passes of a moving average come close to a Gaussian.
void Layer::blur(double sigma) {
    cairo_surface_flush(sheet);
    // `sigma` is in pixels, and the radius is at least 1, so even 0 blurs a little. A sigma of 4
    // gives r = 4, a window of 9 pixels.
    int stride = cairo_image_surface_get_stride(sheet), r = std::max(1, int(sigma * .95 + .5));
    uint8_t* data = cairo_image_surface_get_data(sheet);
    std::vector<uint8_t> done(size_t(std::max(w, h)) * 4);
    // Slides a window along one row (step 4) or column (step `stride`), adding the pixel that
    // enters and subtracting the one that leaves. Results wait in `done`, since the subtraction
    // still needs the old values.
    auto average = [&](uint8_t* p, int n, int step) {
        for (int channel = 0; channel < 4; channel++) {
            int sum = 0;
            for (int i = 0; i <= std::min(r, n - 1); i++) sum += p[i * step + channel];
            for (int i = 0; i < n; i++) {
                // Dividing by the full window even at the border treats everything outside the
                // sheet as transparent. With r = 1, the row 0 0 90 0 0 becomes 0 30 30 30 0.
                done[i * 4 + channel] = uint8_t(sum / (2 * r + 1));
                if (i + r + 1 < n) sum += p[(i + r + 1) * step + channel];
                if (i - r >= 0) sum -= p[(i - r) * step + channel];
            }
        }
        for (int i = 0; i < n; i++)
            for (int channel = 0; channel < 4; channel++) p[i * step + channel] = done[i * 4 + channel];
    };
    for (int pass = 0; pass < 3; pass++) {
        for (int y = 0; y < h; y++) average(data + y * stride, w, 4);
        for (int x = 0; x < w; x++) average(data + x * 4, h, stride);
    }
    cairo_surface_mark_dirty(sheet);
}

Layer::Area Layer::painted() const {
    cairo_surface_flush(sheet);
    const uint8_t* data = cairo_image_surface_get_data(sheet);
    int stride = cairo_image_surface_get_stride(sheet), left = w, right = -1, top = h, bottom = -1;
    for (int y = 0; y < h; y++) {
        // Read as a whole 32-bit number, a pixel has its opacity in the top byte on any byte
        // order.
        auto row = reinterpret_cast<const uint32_t*>(data + size_t(y) * stride);
        int from = 0, to = w - 1;
        while (from < w && !(row[from] >> 24)) from++;
        // Skipping empty rows also guarantees that the search from the right meets a painted pixel
        // and stops.
        if (from == w) continue;
        while (!(row[to] >> 24)) to--;
        left = std::min(left, from);
        right = std::max(right, to);
        top = std::min(top, y);
        bottom = y;
    }
    return right < 0 ? Area{} : Area{left, top, right - left + 1, bottom - top + 1};
}

void Layer::save(const std::string& file) const {
    if (cairo_surface_write_to_png(sheet, file.c_str()) != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error("cannot write " + file);
}

namespace {

using Bytes = std::vector<uint8_t>;

void number(Bytes& out, uint32_t value) {
    // Highest byte first, as PNG wants it: 734 becomes 0, 0, 2, 222.
    for (int shift = 24; shift >= 0; shift -= 8) out.push_back(uint8_t(value >> shift));
}

// The CRC-32 that PNG puts at the end of each chunk. The table is built once, on the first call.
uint32_t checksum(const uint8_t* data, size_t size) {
    static const std::array<uint32_t, 256> table = [] {
        std::array<uint32_t, 256> t{};
        for (uint32_t n = 0; n < 256; n++) {
            uint32_t c = n;
            for (int k = 0; k < 8; k++) c = c & 1 ? 0xedb88320u ^ (c >> 1) : c >> 1;
            t[n] = c;
        }
        return t;
    }();
    uint32_t c = 0xffffffffu;
    for (size_t i = 0; i < size; i++) c = table[(c ^ data[i]) & 255] ^ (c >> 8);
    return c ^ 0xffffffffu;
}

void chunk(Bytes& out, const std::string& name, const Bytes& content) {
    number(out, uint32_t(content.size()));
    // The length counts the content alone, but the checksum covers name and content, so its start
    // lies after the length.
    size_t start = out.size();
    out.insert(out.end(), name.begin(), name.end());
    out.insert(out.end(), content.begin(), content.end());
    number(out, checksum(out.data() + start, out.size() - start));
}

} // namespace

void Layer::saveTrimmed(const std::string& file) const {
    Area area = painted();
    area.width = std::max(1, area.width); // an empty sheet becomes one transparent pixel
    area.height = std::max(1, area.height);
    cairo_surface_t* part = cairo_surface_create_for_rectangle(sheet, area.x, area.y, area.width, area.height);
    cairo_surface_t* copy = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, area.width, area.height);
    cairo_t* c = cairo_create(copy);
    cairo_set_source_surface(c, part, 0, 0);
    cairo_paint(c);
    cairo_destroy(c);
    Bytes png;
    // The PNG is gathered in memory because the extra chunks must be inserted before it goes to
    // the file.
    auto collect = [](void* to, const unsigned char* data, unsigned size) {
        static_cast<Bytes*>(to)->insert(static_cast<Bytes*>(to)->end(), data, data + size);
        return CAIRO_STATUS_SUCCESS;
    };
    cairo_surface_write_to_png_stream(copy, collect, &png);
    cairo_surface_destroy(copy);
    cairo_surface_destroy(part);

    // The 25 bytes are length 4, name 4, content 13 and checksum 4. oFFs has to come before the
    // image data, and right after IHDR it does.
    constexpr size_t AFTER_HEADER = 8 + 25; // signature and IHDR
    if (png.size() < AFTER_HEADER) throw std::runtime_error("cannot paint " + file);
    Bytes place, size, extra;
    number(place, uint32_t(area.x));
    number(place, uint32_t(area.y));
    place.push_back(0); // in pixels
    // The zero byte separates the keyword from its text in a tEXt chunk.
    std::string text = std::string("canvas") + '\0' + std::to_string(w) + "x" + std::to_string(h);
    size.assign(text.begin(), text.end());
    chunk(extra, "oFFs", place);
    chunk(extra, "tEXt", size);
    png.insert(png.begin() + AFTER_HEADER, extra.begin(), extra.end());

    FILE* out = std::fopen(file.c_str(), "wb");
    bool written = out && std::fwrite(png.data(), 1, png.size(), out) == png.size();
    // Buffered bytes may reach the disk only on closing, so a failure there counts as not written.
    if (out && std::fclose(out)) written = false;
    if (!written) throw std::runtime_error("cannot write " + file);
}

void soft(Layer& layer, const Points& shape, Colour c, double sigma, const Points& inside) {
    // Blurring works on a whole sheet, so the shape gets its own; the clip then cuts the blurred
    // edge sharply at `inside`.
    Layer own = layer.sibling();
    own.fill(shape, c);
    own.blur(sigma);
    layer.clipped(inside, [&] { layer.put(own); });
}

} // namespace paint
