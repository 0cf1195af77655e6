// What clothes are made of: the weave with its pattern, and how it takes the light.
#pragma once

#include "portrait/figure.h"

namespace portrait {

struct Cloth {
    std::string weave = "plain";
    paint::Material tone;
    Colour second, third; // further colours of a pattern
    double size = 1;      // of the pattern
};

// cloth= colour= second= third= size=, each with the prefix before it ("trim" reads trimcloth, trimcolour ...).
Cloth clothOf(const Entry& entry, const std::string& prefix, const Cloth& otherwise);

enum class Part { BODY, LEFT_SLEEVE, RIGHT_SLEEVE, FLAP };
// Fills the outline with the cloth: colour, pattern, shadows, folds and lights, but no ink round it.
// `folds` chooses how it falls; 0 is a stiff cloth without folds.
void drape(Layer& layer, const Points& outline, const Cloth& cloth, Part part, Sex sex, int folds);

} // namespace portrait
