#include "phone/classic/store.h"

#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "phone/classic/model.h"
#include "phone/social/profile.h"

namespace game::classic::store {

namespace {

struct Way { // how a post is made on a platform
    Platform platform;
    model::Reach (*reach)(const model::Standing&, Random&);
    double popularity;
    int buzz; // how much the next ones of the week suffer
};
constexpr Way PHOTO{Platform::INSTAGRAPH, model::photo, 3, 5}, TWEET{Platform::X, model::tweet, 3, 1},
    VIDEO{Platform::TICTOK, model::video, 2, 1};

// Pays for the post, lets `write` make its row, and counts what it brings, all together or not at all.
template <class Write>
Posted post(db::Connection& db, int who, const Way& way, Write write) {
    return db::transaction::run(db, [&]() -> Posted {
        career::Record me = career::record(db, who);
        if (!me.alive()) return {refuse("THE SHOW IS OVER")};
        if (Outcome paid = purse::pay(db, who, {.energy = model::ENERGY}); !paid) return {paid};
        double buzz = db.value<double>("SELECT MAX(buzzX, 1) FROM data WHERE who = ?", who);
        model::Standing standing{followers(db, who, way.platform), me.popularity, buzz, me.level};
        model::Reach reach = way.reach(standing, chance());
        int64_t id = write(me, reach);
        addFollowers(db, who, way.platform, double(reach.followers));
        career::addPopularity(db, who, model::popularity(way.popularity, buzz));
        db.exec("UPDATE data SET buzzX = ? WHERE who = ?", buzz + way.buzz, who);
        return {done(i18n::english("+# {FOLLOWER|FOLLOWERS}", reach.followers)), id};
    });
}

} // namespace

Posted photo(db::Connection& db, int who) {
    return post(db, who, PHOTO, [&](const career::Record& me, const model::Reach& reach) {
        int64_t id = db.value<int64_t>("SELECT MAX(id) FROM instagram WHERE who = ?", who) + 1;
        db.exec("INSERT INTO instagram (who, id, likes, month, year) "
                "VALUES (?, ?, ?, ?, ?)",
                who, id, reach.likes, me.week, me.year);
        return id;
    });
}

Posted tweet(db::Connection& db, int who, const std::string& text) {
    return post(db, who, TWEET, [&](const career::Record& me, const model::Reach& reach) {
        db.exec("INSERT INTO twitter (who, id, text, likes, shares, comments, month, year) "
                "VALUES (?, NULL, ?, ?, 0, ?, ?, ?)",
                who, text, reach.likes, reach.comments, me.week, me.year);
        return db.lastId();
    });
}

Posted video(db::Connection& db, int who, const std::string& caption) {
    return post(db, who, VIDEO, [&](const career::Record& me, const model::Reach& reach) {
        db.exec("INSERT INTO tiktok_post (who, id, caption, views, likes, comments, shares, viral, month, year) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?, 0, ?, ?)",
                who, caption, reach.views, reach.likes, reach.comments, reach.shares, me.week, me.year);
        return db.lastId();
    });
}

void remove(db::Connection& db, int who, Platform platform, int64_t id) {
    const char* table = platform == Platform::INSTAGRAPH ? "instagram"
                        : platform == Platform::X        ? "twitter"
                                                         : "tiktok_post";
    db::transaction::run(db, [&] {
        db.exec(std::string("DELETE FROM ") + table + " WHERE who = ? AND id = ?", who, id);
        for (const char* left : {"social_comment", "social_viral"})
            db.exec(std::string("DELETE FROM ") + left + " WHERE who = ? AND platform = ? AND post = ?", who,
                    about(platform).key, id);
    });
}

std::vector<Photo> photos(db::Connection& db, int who) {
    return db.rows<Photo>("SELECT id, likes, month, year FROM instagram WHERE who = ? ORDER BY id DESC", who);
}

std::vector<Tweet> tweets(db::Connection& db, int who) {
    return db.rows<Tweet>(
        "SELECT id, text, likes, comments, month, year FROM twitter WHERE who = ? ORDER BY id DESC", who);
}

std::vector<Video> videos(db::Connection& db, int who) {
    return db.rows<Video>("SELECT id, caption, views, likes, comments, shares, viral, month, year FROM tiktok_post "
                          "WHERE who = ? ORDER BY id DESC",
                          who);
}

std::vector<Comment> comments(db::Connection& db, int who, int64_t video) {
    return db.rows<Comment>(
        "SELECT author, text FROM social_comment WHERE who = ? AND platform = 'tiktok' AND post = ? "
        "ORDER BY rowid DESC LIMIT 6",
        who, video);
}

std::vector<Verse> verses(db::Connection& db, int who) {
    return db.rows<Verse>("SELECT id, feat1, feat2, title, album, views FROM songs WHERE who = ? AND released = 2 "
                          "ORDER BY year DESC, month DESC, id DESC",
                          who);
}

std::vector<Account> following(db::Connection& db, int who) {
    std::vector<Account> accounts;
    for (auto& [name, price] : db.rows<std::string, int64_t>(
             "SELECT name, price FROM rappers WHERE who = ? AND relationship > 90 ORDER BY price DESC", who))
        accounts.push_back({name, "", price > 15'000});
    for (auto& [slot, name, followers] : db.rows<int, std::string, int64_t>(
             "SELECT who, name, ig_followers FROM data WHERE who != ? ORDER BY rowid", who))
        accounts.push_back({name, social::profile::picture(Platform::INSTAGRAPH, slot), followers > 250'000});
    return accounts;
}

} // namespace game::classic::store
