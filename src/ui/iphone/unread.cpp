/*
 * Keeps a register of counting functions by app, which `Unread` objects fill, and asks them all
 * for the numbers on the icons.
 */
#include "ui/iphone/unread.h"

#include "core/db/connection.h"
#include "core/numbers.h"
#include "engine/base/files.h"

namespace game::ui::iphone {

namespace {

int rizidi(db::Connection&, int) { // the app writes it down
    double count = 0;
    std::string text = engine::files::read("rizidi_unread.txt").value_or("");
    // Only the first line counts, and anything that is no number between 0 and a million gives 0.
    return functions::number(text.substr(0, text.find('\n')), count) && count > 0 && count < 1e6 ? int(count) : 0;
}

struct App {
    const char* what;
    Unread::Count count;
};
std::map<std::string, App>& apps() {
    // Made on first use, so entries constructed during static initialisation find it ready.
    static std::map<std::string, App> all{{"rizidi", {"unread message", rizidi}}};
    return all;
}

} // namespace

Unread::Unread(const char* app, const char* what, Count count) { apps()[app] = {what, count}; }

std::map<std::string, Waiting> unread(db::Connection& db, int who) {
    std::map<std::string, Waiting> all;
    for (const auto& [key, app] : apps()) try {
            if (int count = app.count(db, who); count > 0) all[key] = {count, app.what};
        } catch (const db::Error&) {
            // A badge isn't worth a phone that doesn't open.
        }
    return all;
}

} // namespace game::ui::iphone
