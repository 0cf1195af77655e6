// A conversation of two players.
#include "online/screens/rizidi.h"

namespace game::online {

void Rizidi::drawConversation() {}

} // namespace game::online
