// Who writes to the artist: thirteen kinds of mail, each told from the rows of the save that it is about.
#pragma once

#include "career/record.h"
#include "phone/mail/model.h"

#include <vector>

namespace game::mail::letters {

struct Reader {
    int who = 0;
    career::Record me;
    int now = 0;      // absolute week
    std::string name; // as letters greet
};
std::vector<MailMessage> all(db::Connection&, const Reader&);

// How the music travelled in the last weeks; nothing when it stayed at home.
std::optional<MailMessage> worldReport(db::Connection&, const Reader&);

} // namespace game::mail::letters
