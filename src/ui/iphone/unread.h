// What waits unread in an app: it stands on the app's icon, and the phone tells of it. An app enters itself:
//
//     static const ui::iphone::Unread entry("mail", "unread message", store::unread);
#pragma once

#include <map>
#include <string>

namespace game::db {
class Connection;
}

namespace game::ui::iphone {

struct Unread {
    using Count = int (*)(db::Connection&, int who);
    // The app by its key on the home screen. `what` is one of them, such as "new notification"; without it they
    // only stand on the icon.
    Unread(const char* app, const char* what, Count count);
};

struct Waiting {
    int count = 0;
    std::string what;
    bool operator==(const Waiting&) const = default;
};
std::map<std::string, Waiting> unread(db::Connection&, int who); // by app; those that have nothing aren't in it

} // namespace game::ui::iphone
