/*
 * Loads the font files among the resources once, at the first call, and gives them to Pango
 * through a Fontconfig list of their own. A layout starts from the families that `description`
 * lists; `idOf` then turns the font Pango chose for a run back into a place in `fonts_`. With that
 * id, `outline` and `picture` read single glyphs through FreeType and keep them. All of this
 * shares one `Fonts` object whose caches fill without a lock, so calls must not overlap between
 * threads.
 */
#include "engine/text/fonts.h"

#include "engine/base/files.h"

#include <fontconfig/fontconfig.h>
//
#include <fontconfig/fcfreetype.h>
#include <ft2build.h>
#include <pango/pangocairo.h>
#include <pango/pangofc-fontmap.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <unordered_map>

namespace engine::text {

namespace {

const std::string INTERFACE = "fonts/Inter-Regular.ttf", INTERFACE_BOLD = "fonts/Inter-Bold.ttf";
// This name decides twice: the font gets the family "emoji" in `add`, and its glyphs are drawn as
// pictures, not outlines.
const std::string EMOJI = "fonts/emoji.ttf";

// One loaded file. The face stays open because glyphs are read from it on demand; the maps may
// grow while callers hold references to their entries, as an unordered_map doesn't move them.
struct Font {
    std::string file; // "fonts/Inter-Bold.ttf"
    bool bold = false, latin = false;
    FT_Face face = nullptr;
    LineHeight height;
    std::unordered_map<uint32_t, Outline> outlines;
    std::unordered_map<uint32_t, Picture> pictures;
};

class Fonts {
public:
    Fonts() {
        FT_Init_FreeType(&library_);
        FcConfig* config = FcConfigCreate();
        FcConfigSetCurrent(config); // or the library would look through all fonts of the machine
        namespace fs = std::filesystem;
        fs::path root = files::path("resources:");
        std::vector<fs::path> found;
        // With an error code a missing folder throws nothing here: the loop has no entries, and
        // the check for an empty list below reports it.
        std::error_code missing;
        fs::path home = fs::canonical(root, missing);
        for (const auto& entry : fs::recursive_directory_iterator(root / "fonts", missing)) {
            if (!entry.is_regular_file()) continue;
            std::string name = entry.path().lexically_relative(root);
            // A link to another file below the resources resolves to a different name and becomes
            // an alias. One that leads outside starts with ".." and is loaded under its own name.
            std::string original = fs::canonical(entry.path()).lexically_relative(home);
            if (original != name && !original.starts_with(".."))
                names_[name] = original; // a second name for a font needs no second font
            else
                found.push_back(name);
        }
        if (found.empty()) throw std::runtime_error("the game's fonts are missing: " + (root / "fonts").string());
        std::sort(found.begin(), found.end()); // the same order on every machine
        for (const fs::path& name : found) add(config, root / name, name);
        // These are pointers into `fonts_`, so they can be taken only after the last `add`; a font
        // added later could move them all.
        for (const Font& font : fonts_)
            if (font.file.starts_with("fonts/scripts/") || !font.latin) scripts_.push_back(&font);

        map_ = pango_cairo_font_map_new_for_font_type(CAIRO_FONT_TYPE_FT);
        pango_fc_font_map_set_config(PANGO_FC_FONT_MAP(map_), config);
        FcConfigDestroy(config); // the map keeps it
        pango_cairo_font_map_set_resolution(PANGO_CAIRO_FONT_MAP(map_), 72);
        context_ = pango_font_map_create_context(map_);
        // Rounding and hinting would fit the advances to whole pixels at the layout's size.
        // Without them they scale evenly to every other size.
        pango_context_set_round_glyph_positions(context_, FALSE);
        cairo_font_options_t* options = cairo_font_options_create();
        cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
        cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
        pango_cairo_context_set_font_options(context_, options);
        cairo_font_options_destroy(options);
    }

    PangoContext* context() const { return context_; }

    // Lists the asked font, the interface font of the same weight, then the other scripts, those
    // of the same weight first. Pango takes the first that has a character. Commas part the names,
    // so a font's file name must have none. The result stays in the cache and isn't the caller's
    // to free.
    const PangoFontDescription* description(const std::string& asked) {
        PangoFontDescription*& ready = descriptions_[asked];
        if (!ready) {
            const Font* font = find(asked);
            bool bold = font && font->bold;
            std::string families = (font ? font->file + "," : "") + (bold ? INTERFACE_BOLD : INTERFACE);
            for (bool weight : {bold, !bold}) // scripts without a bold font help out with their only one
                for (const Font* script : scripts_)
                    if (script->bold == weight && script->file != EMOJI) families += "," + script->file;
            ready = pango_font_description_new();
            pango_font_description_set_family(ready, families.c_str());
            pango_font_description_set_absolute_size(ready, LAYOUT_SIZE * PANGO_SCALE);
        }
        return ready;
    }

    // Unknown fonts and those without an "x" take the interface font's height; if that isn't
    // loaded either, a line is 1.25 text sizes high.
    LineHeight lineHeight(const std::string& asked) {
        const Font* font = find(asked);
        if (!font || !font->latin) font = find(INTERFACE);
        return font ? font->height : LineHeight{1, 0.25};
    }

    std::string asBoldAs(const std::string& before, const std::string& font) {
        const Font* model = find(before);
        // "fonts/scripts/A.ttf" becomes "fonts/scripts/A-Bold.ttf", which is used only if such a
        // font was loaded.
        std::string bold = font.substr(0, font.rfind('.')) + "-Bold.ttf";
        return before != font && model && model->bold && find(bold) ? bold : font;
    }

    FontId idOf(PangoFont* font) {
        // Names are compared only the first time a font is seen. The family is the file name that
        // `add` set; where none matches, the id stays 0, the first font.
        auto [known, isNew] = ids_.try_emplace(font, FontId(0));
        if (isNew) {
            g_object_ref(font); // so that its address stays its own
            FcChar8* family = nullptr;
            FcPatternGetString(pango_fc_font_get_pattern(PANGO_FC_FONT(font)), FC_FAMILY, 0, &family);
            std::string name = reinterpret_cast<const char*>(family);
            for (size_t i = 0; i < fonts_.size(); i++)
                if (fonts_[i].file == name || (name == "emoji" && fonts_[i].file == EMOJI))
                    known->second = FontId(i);
        }
        return known->second;
    }

    Font& at(FontId id) { return fonts_.at(id); }

private:
    void add(FcConfig* config, const std::filesystem::path& path, const std::string& name) {
        auto file = reinterpret_cast<const FcChar8*>(path.c_str());
        Font font{.file = name};
        // A file that can't be read is left out without an error. Its name then finds nothing, and
        // the interface font steps in.
        if (FT_New_Face(library_, path.c_str(), 0, &font.face)) return;
        FcPattern* pattern = FcFreeTypeQueryFace(font.face, file, 0, nullptr);
        if (!pattern) return;
        double weight = FC_WEIGHT_REGULAR, em = font.face->units_per_EM ? font.face->units_per_EM : 1;
        FcPatternGetDouble(pattern, FC_WEIGHT, 0, &weight);
        // The weight must be read before it is deleted from the pattern below.
        font.bold = weight >= FC_WEIGHT_DEMIBOLD;
        font.latin = FT_Get_Char_Index(font.face, 'x') != 0;
        // FreeType's descender is negative below the base line, so its sign is turned: 1900 and
        // -500 at 2000 units per em give 0.95 and 0.25.
        font.height = {font.face->ascender / em, -font.face->descender / em};
        // Each font goes by its file's name, and none is "bold": nothing is ever guessed, slanted or thickened.
        for (const char* property : {FC_FAMILY, FC_FAMILYLANG, FC_STYLE, FC_STYLELANG, FC_FULLNAME, FC_FULLNAMELANG,
                                     FC_WEIGHT, FC_SLANT, FC_WIDTH, FC_POSTSCRIPT_NAME, FC_PIXEL_SIZE})
            FcPatternDel(pattern, property);
        // Pango looks for emoji under the family "emoji", so this font needs no place in the lists
        // of `description`.
        FcPatternAddString(pattern, FC_FAMILY,
                           reinterpret_cast<const FcChar8*>(name == EMOJI ? "emoji" : name.c_str()));
        FcPatternAddDouble(pattern, FC_WEIGHT, FC_WEIGHT_REGULAR);
        FcPatternAddInteger(pattern, FC_SLANT, FC_SLANT_ROMAN);
        FcPatternAddDouble(pattern, FC_WIDTH, FC_WIDTH_NORMAL);
        // Only a first font added by its file makes the list that the others are added to.
        FcFontSet* set = FcConfigGetFonts(config, FcSetApplication);
        if (!set && FcConfigAppFontAddFile(config, file)) {
            set = FcConfigGetFonts(config, FcSetApplication);
            // Fontconfig put in a pattern of its own for the file. It is taken out again, so that
            // only the changed one below stands for the font.
            FcPatternDestroy(set->fonts[--set->nfont]);
        }
        if (!set || !FcFontSetAdd(set, pattern)) return;
        names_[name] = name;
        fonts_.push_back(std::move(font));
    }

    const Font* find(const std::string& asked) const {
        auto name = names_.find(asked);
        if (name == names_.end()) return nullptr;
        // An alias is followed once. If the font it means couldn't be loaded, the answer is null,
        // as for an unknown name.
        for (const Font& font : fonts_)
            if (font.file == name->second) return &font;
        return nullptr;
    }

    FT_Library library_ = nullptr;
    PangoFontMap* map_ = nullptr;
    PangoContext* context_ = nullptr;
    std::vector<Font> fonts_;
    std::vector<const Font*> scripts_;
    std::map<std::string, std::string> names_; // a font's name, and the name of the font that it is
    std::unordered_map<std::string, PangoFontDescription*> descriptions_;
    std::unordered_map<PangoFont*, FontId> ids_;
};

Fonts& fonts() {
    static Fonts* all = new Fonts; // lives as long as the program
    return *all;
}

} // namespace

PangoContext* context() { return fonts().context(); }
const PangoFontDescription* description(const std::string& file) { return fonts().description(file); }
LineHeight lineHeight(const std::string& file) { return fonts().lineHeight(file); }
std::string asBoldAs(const std::string& before, const std::string& font) { return fonts().asBoldAs(before, font); }
FontId idOf(PangoFont* font) { return fonts().idOf(font); }

const Outline& outline(FontId id, uint32_t glyph) {
    Font& font = fonts().at(id);
    auto [place, isNew] = font.outlines.try_emplace(glyph);
    Outline& result = place->second;
    // A glyph that fails to load, like one without points such as a space, stays in the cache as
    // an empty outline and isn't tried again.
    if (!isNew || FT_Load_Glyph(font.face, glyph, FT_LOAD_NO_SCALE)) return result;
    const FT_Outline& shape = font.face->glyph->outline;
    float em = font.face->units_per_EM;
    for (int i = 0; i < shape.n_points; i++) {
        Outline::Point point{shape.points[i].x / em, shape.points[i].y / em};
        // The box holds a curve's control points too, so it may be larger than the shape but
        // doesn't cut it.
        result.left = i ? std::min(result.left, point.x) : point.x;
        result.right = i ? std::max(result.right, point.x) : point.x;
        result.bottom = i ? std::min(result.bottom, point.y) : point.y;
        result.top = i ? std::max(result.top, point.y) : point.y;
        result.points.push_back(point);
    }
    result.tags.assign(shape.tags, shape.tags + shape.n_points);
    result.contours.assign(shape.contours, shape.contours + shape.n_contours);
    return result;
}

bool isPictures(FontId id) { return fonts().at(id).file == EMOJI; }

const Picture& picture(FontId id, uint32_t glyph) {
    Font& font = fonts().at(id);
    auto [place, isNew] = font.pictures.try_emplace(glyph);
    Picture& result = place->second;
    if (!isNew || font.face->num_fixed_sizes == 0 || FT_Select_Size(font.face, 0) ||
        FT_Load_Glyph(font.face, glyph, FT_LOAD_COLOR))
        return result;
    const FT_GlyphSlot slot = font.face->glyph;
    const FT_Bitmap& bitmap = slot->bitmap;
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return result;
    // FreeType gives the size in 64ths of a pixel: 6976 means 109 pixels per em, and a bitmap 136
    // wide is then about 1.25 text sizes wide.
    double em = font.face->available_sizes[0].y_ppem / 64.0;
    result.width = int(bitmap.width), result.height = int(bitmap.rows);
    for (int row = 0; row < result.height; row++) {
        // The slot is overwritten by the next glyph, so its pixels are copied. They go row by row,
        // as `pitch` may be more than the width, while `drawEmoji` expects rows without gaps.
        auto line = reinterpret_cast<const uint32_t*>(bitmap.buffer + row * bitmap.pitch);
        result.pixels.insert(result.pixels.end(), line, line + result.width);
    }
    result.x = slot->bitmap_left / em, result.rise = slot->bitmap_top / em, result.size = bitmap.width / em;
    return result;
}

} // namespace engine::text
