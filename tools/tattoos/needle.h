// Draws tattoos from their descriptions. A sheet is 400 by 400 with (0,0) in its middle.
//
//     shape    closed smooth form through its points (`!` makes a corner, `sharp` makes all of them corners);
//              `both`: the points are its right half from top to bottom
//     oval     round `at=x/y`, with `r=20` or `r=20/30`
//     star     `at=`, `r=`, `tips=`, `inner=`: with many tips it is a sun
//     box      `at=` its middle, `size=width/height`, `round=`
//     leaf     a band along points with half widths (`x,y:w`), with a vein unless it is `plain`
//     scales   the same band as a snake or a fish wears it: `step=` from scale to scale, `belly` for its underside
//              These six take `fill=` (skin, ink, none, bone, a name of PALETTE or rrggbb), `line=` its width,
//              `shade=` how far dots darken it from below (0 to 1), `turn=` in degrees.
//     line     ink that ends thin; `even` keeps its width; points with widths swell as they say; `w=` the width
//     dots     dots that stand at the points, as large as their widths
//     bars     upright bars with round ends: `heights=10/30/20`, `step=`, `w=`
//     text     NO_RULES `at=` `size=` `font=script|serif|block` `bend=` radius of an arc, negative below its middle
//     clear    takes away what is below its form: a gap
//
//     use      another drawing: `at=` `size=` `turn=` `flip`; `red=blue` gives it another colour, `black` takes all
//     of them around   repeats its parts in a ring: `count=` `r=` `at=` `from=` `to=` in degrees, 0 is up row
//     repeats its parts: `count=` `step=x/y` `at=` the first; `sway` turns every second one round mirror   draws
//     its parts on both sides inside   draws its parts within its form
#pragma once

#include "paint/description.h"
#include "paint/layer.h"

#include <map>
#include <string>

namespace tattoos {

using Drawings = std::map<std::string, paint::Entry>;

inline constexpr int SIDE = 400; // pixels of a picture

class Fonts { // the game's own, from their folder
public:
    explicit Fonts(const std::string& folder) : folder(folder) {}
    ~Fonts();
    cairo_font_face_t* face(const std::string& name);

private:
    std::string folder;
    struct Library;
    Library* library = nullptr;
    std::map<std::string, cairo_font_face_t*> faces;
};

// On bare skin, with a faint light round it by which ink can be read on dark skin, too.
paint::Layer draw(const paint::Entry& tattoo, const Drawings& drawings, Fonts& fonts);

} // namespace tattoos
