// The Chats tab: who the player talks with, newest first.
#include "online/screens/rizidi.h"

namespace game::online {

void Rizidi::drawChats() {}

void Rizidi::openChat(const Person& with) {
    with_ = with;
    render();
}

} // namespace game::online
