// What both settings screens share.
#pragma once

#include "ui/page.h"
#include "ui/scene.h"

namespace game::options::look {

bool musicOn(db::Connection& db);
void setMusic(db::Connection& db, bool on); // at once, and for the next start

void openResolution(Scene& scene); // with the play area that is set now

} // namespace game::options::look
