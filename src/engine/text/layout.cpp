#include "engine/text/layout.h"

#include "engine/base/utf8.h"
#include "engine/text/lines.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace engine::text {

namespace {

const std::string ELLIPSIS = "…";

PangoLayout* newLayout() {
    PangoLayout* made = pango_layout_new(context());
    pango_layout_set_wrap(made, PANGO_WRAP_WORD_CHAR);
    return made;
}

PangoLayout* shared() {
    static PangoLayout* layout = newLayout();
    return layout;
}

// Where lines may end: nothing is drawn between the parts of a word, and a minus stays with its amount, as in
// "-$300".
PangoAttrList* lineEnds(const std::string& text) {
    PangoAttrList* all = pango_attr_list_new();
    pango_attr_list_insert(all, pango_attr_insert_hyphens_new(FALSE));
    for (size_t at = 0; (at = text.find('-', at)) != std::string::npos; at++) {
        bool minus = at == 0 || std::isspace(uint8_t(text[at - 1])) || text[at - 1] == '(',
             amount = at + 1 < text.size() && (text[at + 1] == '$' || std::isdigit(uint8_t(text[at + 1])));
        if (!minus || !amount) continue;
        PangoAttribute* whole = pango_attr_allow_breaks_new(FALSE);
        whole->start_index = guint(at);
        whole->end_index = guint(at + 2);
        pango_attr_list_insert(all, whole);
    }
    return all;
}

// The rules for line ends keep a bracket with the quotation mark before it: `"Night Bus" (music video)` may end a
// line there, too.
std::string parted(std::string text) {
    constexpr std::string_view TOGETHER = "\" (", MAY_END = "\u200B";
    for (size_t at = 0; (at = text.find(TOGETHER, at)) != std::string::npos; at += TOGETHER.size())
        text.insert(at + TOGETHER.size() - 1, MAY_END);
    return text;
}

// Breaks the text into lines and answers how many there are.
int breakLines(const std::string& text, double wrap, PangoLayout* lines = shared()) {
    pango_layout_set_width(lines, wrap > 0 ? int(std::min(wrap * UNIT, 1e9)) : -1);
    pango_layout_set_text(lines, text.data(), int(text.size()));
    PangoAttrList* ends = lineEnds(text);
    pango_layout_set_attributes(lines, ends);
    pango_attr_list_unref(ends);
    return pango_layout_get_line_count(lines);
}

// What is left of a text that may have so many lines only, with "…" behind it.
std::string shortened(const std::string& text, double wrap, int most) {
    size_t end = size_t(pango_layout_get_line_readonly(shared(), most)->start_index);
    while (end > 0) {
        while (end > 0 && std::isspace(uint8_t(text[end - 1]))) end--;
        std::string shorter = text.substr(0, end) + ELLIPSIS;
        if (breakLines(shorter, wrap) <= most) return shorter;
        end = utf8::previous(text, end);
    }
    return ELLIPSIS;
}

// Whether a line begins where none may: in the middle of a word that is too long for it.
bool tornApart(const std::string& text) {
    int count = 0;
    const PangoLogAttr* places = pango_layout_get_log_attrs_readonly(shared(), &count);
    GSList* lines = pango_layout_get_lines_readonly(shared());
    for (GSList* each = lines ? lines->next : nullptr; each; each = each->next) {
        int start = static_cast<PangoLayoutLine*>(each->data)->start_index;
        auto place = int(utf8::count(text.substr(0, size_t(start))));
        if (place < count && !places[place].is_line_break) return true;
    }
    return false;
}

Layout make(const std::string& original, const TextStyle& style, double wrap) {
    std::string text = parted(withoutSkinTones(utf8::repair(original)));
    pango_layout_set_font_description(shared(), description(style.font));
    Layout result;
    result.lines = breakLines(text, wrap);
    if (style.lines > 0 && result.lines > style.lines)
        result.lines = breakLines(shortened(text, wrap, style.lines), wrap);

    result.torn = result.lines > 1 && tornApart(pango_layout_get_text(shared()));

    // A single line stays with the labels around it, which begin on the left in every script.
    Align align = style.align == Align::START && result.lines == 1 ? Align::LEFT : style.align;
    LineHeight line = lineHeight(style.font);
    struct Line {
        size_t first; // glyph
        double width, indent;
    };
    std::vector<Line> lines;
    double base = line.above;
    for (GSList* each = pango_layout_get_lines_readonly(shared()); each; each = each->next) {
        size_t first = result.glyphs.size();
        double x = 0;
        for (GSList* run = static_cast<PangoLayoutLine*>(each->data)->runs; run; run = run->next) {
            auto item = static_cast<PangoGlyphItem*>(run->data);
            FontId font = idOf(item->item->analysis.font);
            for (int i = 0; i < item->glyphs->num_glyphs; i++) {
                const PangoGlyphInfo& glyph = item->glyphs->glyphs[i];
                // A character that no font has shows as the interface font's empty box.
                bool unknown = glyph.glyph & PANGO_GLYPH_UNKNOWN_FLAG;
                if (glyph.glyph != PANGO_GLYPH_EMPTY)
                    result.glyphs.push_back({font, unknown ? 0 : glyph.glyph,
                                             float(x + glyph.geometry.x_offset / UNIT),
                                             float(base + glyph.geometry.y_offset / UNIT)});
                x += glyph.geometry.width / UNIT;
            }
        }
        lines.push_back({first, x, indent(static_cast<PangoLayoutLine*>(each->data), align)});
        result.width = std::max(result.width, x);
        base += line.above + line.below;
    }
    result.height = result.lines * (line.above + line.below);
    // Several that begin on the right stand together, and so with the labels around them, too.
    double block = wrap > 0 && align != Align::START ? wrap : result.width;
    if (wrap > 0) result.width = wrap;
    for (size_t i = 0; i < lines.size(); i++) {
        double room = (block - lines[i].width) * lines[i].indent;
        size_t end = i + 1 < lines.size() ? lines[i + 1].first : result.glyphs.size();
        for (size_t glyph = lines[i].first; glyph < end; glyph++) result.glyphs[glyph].x += float(room);
    }
    return result;
}

} // namespace

double indent(const PangoLayoutLine* line, Align align) {
    switch (align) {
    case Align::CENTER: return 0.5;
    case Align::RIGHT: return 1;
    case Align::START: return line->resolved_dir == PANGO_DIRECTION_RTL ? 1 : 0;
    default: return 0;
    }
}

std::string withoutSkinTones(std::string text) {
    const char* start = "\xF0\x9F\x8F"; // of U+1F3FB to U+1F3FF, and of others
    for (size_t at = 0; (at = text.find(start, at)) != std::string::npos;)
        if (at + 3 < text.size() && uint8_t(text[at + 3]) >= 0xBB)
            text.erase(at, 4);
        else
            at += 3;
    return text;
}

PangoLayout* broken(const std::string& text, const TextStyle& style) {
    static PangoLayout* lines = newLayout();
    static struct {
        std::string text, font;
        double wrap = -1;
    } now; // a field asks many times about the same text, which may be long
    double wrap = style.wrap > 0 && style.size > 0 ? style.wrap / style.size : 0;
    if (now.text == text && now.font == style.font && now.wrap == wrap) return lines;
    pango_layout_set_font_description(lines, description(style.font));
    breakLines(text, wrap, lines);
    now = {text, style.font, wrap};
    return lines;
}

std::shared_ptr<const Layout> layout(const std::string& text, const TextStyle& style) {
    static Kept<std::string, std::shared_ptr<const Layout>> kept(500'000); // glyphs, about 16 MB
    double wrap = style.wrap > 0 && style.size > 0 ? style.wrap / style.size : 0;
    struct {
        double wrap;
        int lines;
        Align align;
    } rest{wrap, style.lines, style.align};
    std::string key(reinterpret_cast<const char*>(&rest), sizeof rest);
    key.reserve(key.size() + style.font.size() + 1 + text.size());
    key.append(style.font).append(1, '\0').append(text);
    if (const auto* ready = kept.find(key)) return *ready;
    auto made = std::make_shared<const Layout>(make(text, style, wrap));
    return kept.add(key, made, made->glyphs.size() + 8);
}

} // namespace engine::text

engine::Size engine::measure(const std::string& text, const TextStyle& style) {
    std::shared_ptr<const text::Layout> layout = text::layout(text, style);
    return {layout->width * style.size, layout->height * style.size};
}
