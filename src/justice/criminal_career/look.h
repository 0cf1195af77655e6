// What the pages of the underworld have in common.
#pragma once

#include "business/sidecareer/look.h"
#include "career/record.h"
#include "justice/criminal_career/store.h"

namespace game::criminal_career::look {

using namespace sidecareer::look;

// The street at night with the career's standing on it. The hotter the ground, the more blue light.
double street(Group& content, double width, const store::CriminalCareerRecord&, const career::Record&);

Sign face(int member); // of the crew

} // namespace game::criminal_career::look
