#include "phone/home/unread.h"

#include "core/db/connection.h"

#include <map>
#include <string>

namespace game::phone::home {

static std::map<std::string, Unread::Count, std::less<>>& counts() {
    static std::map<std::string, Unread::Count, std::less<>> all;
    return all;
}

Unread::Unread(const char* app, const char*, Count count) { counts()[app] = count; }

int unread(db::Connection& db, int who, const char* app) {
    auto found = counts().find(app);
    if (found == counts().end()) return 0;
    try {
        return found->second(db, who);
    } catch (const db::Error&) {
        return 0;
    }
}

} // namespace game::phone::home
