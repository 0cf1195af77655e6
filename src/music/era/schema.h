// The genre market of a career, the years in which its artists are active, and the day it reaches the internet.
#pragma once

#include "career/era.h" // its switch

namespace game::era::schema {

void ensure(db::Connection&, int who);

} // namespace game::era::schema
