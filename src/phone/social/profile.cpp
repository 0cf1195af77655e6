/*
 * Cleans, stores and reads the name and bio that a player has on each app, and names the picture
 * files. `set` cleans both texts before it writes them, and `get` returns empty strings for
 * whatever isn't stored; `name` and `bio` put the caller's fallback in their place. The micro-blog
 * differs: its bio lives in `x_profile`, so reading and writing both branch on BLOG.
 */
#include "phone/social/profile.h"

#include "core/db/transaction.h"
#include "engine/base/utf8.h"

#include <algorithm>

namespace game::social::profile {

namespace utf8 = engine::utf8;

namespace {

struct App {
    size_t bioMax;
    std::string_view banner;
};
// The bio's limit in characters, and the prefix of the banner's file; an empty prefix means that
// the app has no banner.
App appOf(Platform platform) {
    switch (platform) {
    case Platform::UTUBE: return {1000, "yt_banner"};
    case Platform::INSTAGRAPH: return {150, ""};
    case Platform::X: return {160, "x_banner"};
    case Platform::TICTOK: return {80, ""};
    case Platform::FAKEBOOK: return {101, "fb_cover"};
    }
    return {};
}

constexpr const char* SPACE = " \t\r\n\f\v";

std::string_view trim(std::string_view text) {
    size_t from = text.find_first_not_of(SPACE);
    return from == text.npos ? std::string_view() : text.substr(from, text.find_last_not_of(SPACE) - from + 1);
}

std::string file(std::string_view prefix, int slot) { return std::string(prefix) + std::to_string(slot) + ".jpg"; }

// The micro-blog keeps its bio with the rest of its profile.
constexpr Platform BLOG = Platform::X;

void setBlogBio(db::Connection& db, int who, const std::string& bio) {
    // Updating first keeps the banner and pinned post of an existing row. Only when no row was
    // changed is one made, with the defaults.
    if (db.exec("UPDATE x_profile SET bio = ? WHERE who = ?", bio, who) == 0)
        db.exec("INSERT INTO x_profile (who, bio, banner, pinned) VALUES (?, ?, 'blue', 0)", who, bio);
}

} // namespace

size_t bioMax(Platform app) { return appOf(app).bioMax; }

std::string cleanName(std::string_view name) {
    std::string line;
    for (char c : name) {
        bool breaks = c == '\r' || c == '\n' || c == '\t';
        // Line breaks serve as a marker here, so that a run of breaks and tabs becomes one space
        // while ordinary double spaces stay: "A\r\n\tB" ends as "A B".
        if (breaks && (line.empty() || line.back() != '\n')) line += '\n'; // one for the whole run
        if (!breaks) line += c;
    }
    std::ranges::replace(line, '\n', ' ');
    return utf8::cut(trim(line), NAME_MAX_);
}

std::string cleanBio(Platform app, std::string_view bio) {
    bio = trim(bio);
    size_t end = 0;
    // Leaves `end` at the third line break, or at npos if there are fewer. In "a\nb\nc\nd" it
    // stops at 1, 3 and then 5, which keeps "a\nb\nc". Blank lines count as well.
    for (int line = 0; line < 3 && end != bio.npos; line++) end = bio.find('\n', line == 0 ? 0 : end + 1);
    return utf8::cut(trim(bio.substr(0, end)), bioMax(app));
}

SocialProfile get(db::Connection& db, int who, Platform app) {
    SocialProfile profile;
    // The table is made by the first `set`, so a save without it just has an empty profile.
    if (db.has("social_profile"))
        profile = db.row<SocialProfile>("SELECT name, bio FROM social_profile WHERE who = ? AND app = ?", who,
                                        about(app).profile)
                      .value_or(profile);
    // The blog's own row wins, even with an empty bio; the general one is used only when that row
    // doesn't exist.
    if (app == BLOG)
        profile.bio = db.row<std::string>("SELECT bio FROM x_profile WHERE who = ?", who).value_or(profile.bio);
    return profile;
}

std::string name(db::Connection& db, int who, Platform app, const std::string& fallback) {
    std::string name = get(db, who, app).name;
    return name.empty() ? fallback : name;
}

std::string bio(db::Connection& db, int who, Platform app, const std::string& fallback) {
    std::string bio = get(db, who, app).bio;
    return bio.empty() ? fallback : bio;
}

SocialProfile set(db::Connection& db, int who, Platform app, std::string_view name, std::string_view bio) {
    SocialProfile clean{cleanName(name), cleanBio(app, bio)};
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS social_profile (who INT, app, name, bio)");
        // The table has no unique key, so the old row is deleted before the new one goes in; the
        // transaction keeps the pair together.
        db.exec("DELETE FROM social_profile WHERE who = ? AND app = ?", who, about(app).profile);
        db.exec("INSERT INTO social_profile (who, app, name, bio) VALUES (?, ?, ?, ?)", who, about(app).profile,
                clean.name, app == BLOG ? std::string() : clean.bio);
        if (app == BLOG) setBlogBio(db, who, clean.bio);
    });
    // What was really stored, which may be shorter than what was typed.
    return clean;
}

std::string picture(Platform app, int slot) { return file(about(app).picture, slot); }
std::string banner(Platform app, int slot) {
    std::string_view prefix = appOf(app).banner;
    return prefix.empty() ? "" : file(prefix, slot);
}

} // namespace game::social::profile
