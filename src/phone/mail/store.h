// The inbox. It isn't stored: each reading tells it anew from the career. The save only keeps what the player did
// with a mail, and what the player wrote.
//
//     store::Inbox inbox = store::messages(db, who);
//     store::mark(db, who, inbox.messages[0].key, store::Mark::FLAGGED, true);
#pragma once

#include "phone/mail/model.h"

#include <vector>

namespace game::db {
class Connection;
}

namespace game::mail::store {

struct Inbox {
    std::vector<MailMessage> messages; // newest first
    int now = 0;                       // absolute week
};
Inbox messages(db::Connection&, int who);
int unread(db::Connection&, int who);

enum class Mark { READ, FLAGGED, DELETED };
void mark(db::Connection&, int who, const std::string& key, Mark, bool value);

struct Sent {
    int64_t id = 0;
    std::string recipient, subject, body;
    int abs = 0;
};
void send(db::Connection&, int who, const std::string& recipient, const std::string& subject,
          const std::string& body);
std::vector<Sent> sent(db::Connection&, int who); // newest first

} // namespace game::mail::store
