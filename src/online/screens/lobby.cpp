// The Lobby: rooms in which all players talk.
#include "online/screens/rizidi.h"

namespace game::online {

void Rizidi::drawLobby() {}

void Rizidi::refreshLobby() {}

} // namespace game::online
