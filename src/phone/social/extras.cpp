/*
 * Gathers the viral marks and comments of one player's posts on one platform into a map; posts
 * with neither have no entry.
 */
#include "phone/social/extras.h"

#include "core/db/connection.h"

namespace game::social::extras {

std::map<int64_t, PostExtras> load(db::Connection& db, int who, Platform platform) {
    std::map<int64_t, PostExtras> extras;
    for (int64_t post :
         db.rows<int64_t>("SELECT post FROM social_viral WHERE who = ? AND platform = ?", who, about(platform).key))
        extras[post].viral = true;
    // Oldest first, so each comment overwrites the one before: after three, `count` is 3 and the
    // text is the third's.
    for (auto& [post, author, text] : db.rows<int64_t, std::string, std::string>(
             "SELECT post, author, text FROM social_comment WHERE who = ? AND platform = ? ORDER BY rowid", who,
             about(platform).key)) {
        PostExtras& entry = extras[post];
        entry.count++;
        entry.author = std::move(author);
        entry.text = std::move(text);
    }
    return extras;
}

} // namespace game::social::extras
