// How Pango breaks a text into lines: for the layout, and for the caret of a field.
#pragma once

#include "engine/text.h"
#include "engine/text/fonts.h"

#include <pango/pango.h>

namespace engine::text {

constexpr double UNIT = LAYOUT_SIZE * PANGO_SCALE;       // of a Pango layout, for one text size
double indent(const PangoLayoutLine* line, Align align); // the part of a line's free room that lies before it
std::string withoutSkinTones(std::string text); // they aren't shipped; every emoji is shown in its plain form
// The broken lines of a text, as it is shown, until anything else is laid out.
PangoLayout* broken(const std::string& text, const TextStyle& style);

} // namespace engine::text
