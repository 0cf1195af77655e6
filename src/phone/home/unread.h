// What waits unread in an app: it stands on the app's icon, and the phone tells of it. An app enters itself:
//
//     static const phone::home::Unread entry("mail", "unread message", store::unread);
#pragma once

namespace game::db {
class Connection;
}

namespace game::phone::home {

struct Unread {
    using Count = int (*)(db::Connection&, int who);
    Unread(const char* app, const char* what, Count count); // the app by its key; one of them, such as "new post"
};

// Of one app; 0 where nothing counts or the count fails: a badge isn't worth a phone that doesn't open.
int unread(db::Connection&, int who, const char* app);

} // namespace game::phone::home
