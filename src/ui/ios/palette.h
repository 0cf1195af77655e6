// The colours of lists and bars in the phone's own apps. They follow the appearance that the player chose.
//
//     ios::applyAppearance(); // before a page is drawn
//     kit::rect(view(), x, y, w, h, ios::C.cell, 10);
#pragma once

#include "ui/theme.h"

namespace game::ui::ios {

struct Palette {
    Color ground{0, 0, 0};
    Color cell{0.11, 0.11, 0.118}, cellPressed{0.17, 0.17, 0.18};
    Color separator{0.33, 0.33, 0.35, 0.65};
    Color text{1, 1, 1}, secondary{0.56, 0.56, 0.58}, tertiary{0.36, 0.36, 0.38};
    Color blue{0.04, 0.52, 1}, green{0.19, 0.82, 0.35};
    Color switchOff{0.22, 0.22, 0.24};
    Color field{0.46, 0.46, 0.5, 0.24}, bar{0.07, 0.07, 0.08, 0.94};
    // The same by day and by night.
    Color red{1, 0.27, 0.23}, orange{1, 0.62, 0.04}, yellow{1, 0.84, 0.04}, indigo{0.37, 0.36, 0.9},
        purple{0.75, 0.35, 0.95}, pink{1, 0.22, 0.37}, teal{0.25, 0.78, 0.88}, gray{0.56, 0.56, 0.58};
};
inline Palette C;          // changed in place
inline bool light = false; // the appearance that it holds

bool applyAppearance(); // answers `light`

} // namespace game::ui::ios
