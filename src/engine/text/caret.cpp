// Where a caret stands in a text, and which place of a text a finger means.
#include "engine/base/utf8.h"
#include "engine/inside.h"
#include "engine/text/lines.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

using text::UNIT;

// What a line is moved by, in parts of the text size.
double indent(PangoLayout* lines, PangoLayoutLine* line, const TextStyle& style) {
    double part = text::indent(line, style.align);
    if (part == 0) return 0;
    auto widthOf = [](PangoLayoutLine* line) {
        PangoRectangle box;
        pango_layout_line_get_extents(line, nullptr, &box);
        return box.width / UNIT;
    };
    double width = style.wrap / style.size;
    if (style.wrap <= 0)
        for (GSList* each = pango_layout_get_lines_readonly(lines); each; each = each->next)
            width = std::max(width, widthOf(static_cast<PangoLayoutLine*>(each->data)));
    return (width - widthOf(line)) * part;
}

// From bytes of a text to those of what is shown of it.
int toShown(const std::string& original, size_t at) {
    // A skin tone has four bytes, so what stands behind one moves forward by 4: behind a four-byte
    // emoji and its tone, 8 becomes 4.
    return int(text::withoutSkinTones(original.substr(0, at)).size());
}

// The nearest place in one direction where a caret may stand.
size_t stop(const std::string& text, size_t from, int direction) {
    from = std::min(from, text.size());
    // Font and wrap don't matter for where a caret may stand, so the default style does. `broken`
    // hands out one shared layout: lines that a caller got from it earlier must not be used after
    // this.
    PangoLayout* layout = text::broken(text, {});
    int count = 0;
    const PangoLogAttr* places = pango_layout_get_log_attrs_readonly(layout, &count);
    size_t at = from;
    // Pango lists its places by character, not by byte, so both are counted along. From 0 in an
    // "e" with a two-byte combining accent, character 1 is no place for a caret, and the loop goes
    // on to byte 3.
    int character = int(utf8::count(std::string_view(text).substr(0, from)));
    do {
        if (direction < 0 ? at == 0 : at >= text.size()) return at;
        at = direction < 0 ? utf8::previous(text, at) : utf8::next(text, at);
        character += direction;
    } while (character >= 0 && character < count && !places[character].is_cursor_position);
    return at;
}

} // namespace

Box inside::caret(const std::string& original, const TextStyle& style, size_t at) {
    std::string shown = text::withoutSkinTones(original);
    // A cut inside a skin tone leaves its first bytes in: 7 in a four-byte emoji and its tone
    // stays 7, though only 4 bytes are shown. The limit keeps the index within the text.
    int place = std::min(toShown(original, at), int(shown.size()));
    PangoLayout* lines = text::broken(shown, style);
    int number = 0, x = 0;
    pango_layout_index_to_line_x(lines, place, FALSE, &number, &x);
    PangoLayoutLine* line = pango_layout_get_line_readonly(lines, number);
    // Behind the last letter of a line that runs to the left.
    if (place >= line->start_index + line->length && line->resolved_dir == PANGO_DIRECTION_RTL) x = 0;
    text::LineHeight height = text::lineHeight(style.font);
    double high = (height.above + height.below) * style.size;
    return {(x / UNIT + indent(lines, line, style)) * style.size, number * high, 0, high};
}

std::vector<Box> inside::marked(const std::string& original, const TextStyle& style, size_t from, size_t to) {
    int start = toShown(original, from), end = toShown(original, to);
    PangoLayout* lines = text::broken(text::withoutSkinTones(original), style);
    text::LineHeight height = text::lineHeight(style.font);
    double high = (height.above + height.below) * style.size;
    std::vector<Box> boxes;
    for (int number = 0; number < pango_layout_get_line_count(lines); ++number) {
        PangoLayoutLine* line = pango_layout_get_line_readonly(lines, number);
        // The part of the range on this line: 15 to 30 on a line of bytes 10 to 20 gives 15 to 20.
        // An empty range meets no line and gives no box.
        int first = std::max(start, line->start_index), last = std::min(end, line->start_index + line->length);
        if (first >= last) continue;
        int *places = nullptr, count = 0; // left and right of each piece: a line may hold both directions
        pango_layout_line_get_x_ranges(line, first, last, &places, &count);
        // They count from the layout's edge, where Pango moves lines that run to the left.
        PangoRectangle edge;
        pango_layout_line_get_extents(line, nullptr, &edge);
        int width = pango_layout_get_width(lines);
        double moved = width > 0 && line->resolved_dir == PANGO_DIRECTION_RTL ? width - edge.width : 0;
        double left = indent(lines, line, style);
        for (int i = 0; i < count; ++i)
            boxes.push_back({((places[2 * i] - moved) / UNIT + left) * style.size, number * high,
                             (places[2 * i + 1] - places[2 * i]) / UNIT * style.size, high});
        g_free(places);
    }
    return boxes;
}

size_t inside::caretAt(const std::string& original, const TextStyle& style, Point where) {
    std::string shown = text::withoutSkinTones(original);
    PangoLayout* lines = text::broken(shown, style);
    text::LineHeight height = text::lineHeight(style.font);
    int number = int(std::clamp(std::floor(where.y / ((height.above + height.below) * style.size)), 0.0,
                                pango_layout_get_line_count(lines) - 1.0));
    PangoLayoutLine* line = pango_layout_get_line_readonly(lines, number);
    int index = 0, characters = 0;
    pango_layout_line_x_to_index(line, int((where.x / style.size - indent(lines, line, style)) * UNIT), &index,
                                 &characters);
    // `characters` is above 0 where the finger is nearer the far edge of a letter; the caret then
    // goes behind all characters that form it.
    size_t place = size_t(index);
    for (; characters > 0; --characters) place = utf8::next(shown, place);
    if (shown.size() == original.size()) return place;
    // A tone was taken out, so the original is walked from stop to stop until as much of it is
    // shown as `place` asks: 4 ends at 8, behind an emoji and its tone. `line` is of no use from
    // here on, as `nextStop` fills the shared layout anew.
    size_t at = 0;
    while (at < original.size() && text::withoutSkinTones(original.substr(0, at)).size() < place)
        at = nextStop(original, at);
    return at;
}

size_t inside::nextStop(const std::string& text, size_t at) { return stop(text, at, 1); }
size_t inside::stopBefore(const std::string& text, size_t at) { return stop(text, at, -1); }

} // namespace engine
