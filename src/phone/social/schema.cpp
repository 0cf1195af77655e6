/*
 * Prepares a save for the social feeds: `ensure` creates the tables and indexes that aren't there
 * yet and gives the player a short-video account. It can run again on the same save without
 * changing an existing account. `tiktok_account` itself must exist by then, as it is only filled
 * here.
 */
#include "phone/social/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::social::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS tiktok_post (who INT, id INTEGER PRIMARY KEY, caption, views INT, "
                "likes INT, comments INT, shares INT, viral INT, month INT, year INT)");
        db.exec("CREATE TABLE IF NOT EXISTS social_comment (who INT, platform, post INT, author, text)");
        // `week` is absolute: that of the simulated week.
        db.exec("CREATE TABLE IF NOT EXISTS social_viral (who INT, platform, post INT, week INT)");
        db.exec("CREATE TABLE IF NOT EXISTS x_profile (who INT, bio, banner, pinned INT)");
        db.index("tiktok_post", "who");
        db.index("social_comment", "who, platform, post");
        db.index("social_viral", "who, platform, post");

        // Leaves only the lambda: the flag below is set all the same.
        if (db.row<int>("SELECT 1 FROM tiktok_account WHERE who = ?", who)) return;
        // A new account starts with 8% of both older followings together: 3000 and 2000 give 400.
        db.exec("INSERT INTO tiktok_account (who, followers, since) "
                "SELECT who, (ig_followers + tw_followers) * 8 / 100, year * 48 + week "
                "FROM data WHERE who = ?",
                who);
        // Without a row in `data` the SELECT inserts nothing, so an empty account is added.
        if (!db.row<int>("SELECT 1 FROM tiktok_account WHERE who = ?", who))
            db.exec("INSERT INTO tiktok_account (who, followers, since) VALUES (?, 0, 0)", who);
    });
    // Set after the transaction, so a failure that throws leaves it as it was.
    enabled = true;
}

static const career::boot::Schema entry("social", ensure);

} // namespace game::social::schema
