// Changes of a career's look. Each is free and written at once.
#pragma once

#include "engine/value.h"

namespace game::db {
class Connection;
}

namespace game::look::store {

void setSkin(db::Connection& db, int who, const engine::Color& tone);
void setEyes(db::Connection& db, int who, int shape, const engine::Color& iris);

enum class Part { CHEST, NOSE, MOUTH, HAIR, BROWS, BEARD };
void choose(db::Connection& db, int who, Part part, int number);

// Of hair, brows or beard. Brows and beard that have the hair's colour keep it: they follow until they are dyed
// apart.
enum class Channel { RED, GREEN, BLUE };
void tint(db::Connection& db, int who, Part part, Channel channel, double value);
void tint(db::Connection& db, int who, Part part, const engine::Color& colour);

} // namespace game::look::store
