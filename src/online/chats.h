// What this phone remembers of the player's chats: which are pinned, muted or hidden, and how much waits unread.
#pragma once

#include "online/records.h"

#include <set>

namespace game::online::chats {

struct Prefs {
    std::set<std::string> pinned, muted;   // by the other player
    std::map<std::string, int64_t> hidden; // until a message that is newer than this
};
Prefs load();
void save(const Prefs& prefs);

// As the list shows them: pinned ones first, then the newest.
std::vector<InboxEntry> listed(const std::vector<InboxEntry>& inbox, const Prefs& prefs,
                               const std::set<std::string>& blocked);
// Whoever is blocked can't fill the badge: their chat isn't there to be opened.
int unread(const std::vector<InboxEntry>& inbox, const Prefs& prefs, const std::set<std::string>& blocked);
void tellPhone(int unread); // for the badge of the app

} // namespace game::online::chats
