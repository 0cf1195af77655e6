// Messages as players see them, in conversations and in rooms: bubbles in groups by sender and time.
#pragma once

#include "online/look.h"

#include <functional>
#include <set>

namespace game::online::bubbles {

struct Talk {
    std::string me, myName; // the player, and the name that others call by
    RizidiStyle style;
    std::set<std::string> blocked;
    std::string with; // the other player of a conversation; "" in a room, where names stand above messages
    int64_t seen = 0; // when the other one last looked
    std::function<void(const Message&)> onTap, onReply, onSender, onAccept, onDecline;
    std::function<void(const std::string& file)> onPhoto;
};
// A message without an id is on its way.
double draw(Group& parent, double width, const std::vector<Message>& messages, const Talk& talk); // their height

std::string cardIcon(const std::string& kind);
std::string quote(const Message& message); // what an answer to it repeats

} // namespace game::online::bubbles
