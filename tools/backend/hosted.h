// The rules of Rizidi for a hosted realtime database, in its own language, made from the tables of the game.
#pragma once

#include "backend/tree.h"

namespace backend {

Json hostedRules();

} // namespace backend
