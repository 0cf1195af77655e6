#include "phone/x/store.h"

#include "career/record.h"
#include "career/ties.h"
#include "core/db/transaction.h"
#include "engine/base/utf8.h"
#include "phone/social2/store.h"
#include "ui/iphone/unread.h"

#include <algorithm>

namespace game::x::store {

namespace utf8 = engine::utf8;

namespace {

const std::string ACCOUNT = "SELECT id, kind, ref, handle, name, followers, verified, EXISTS (SELECT 1 FROM "
                            "x_follow f WHERE f.who = a.who AND f.account = a.id), '' FROM x_account a ";
const std::string TWEET =
    "SELECT 0, id, account, text, kind, abs, likes, replies, retweets, views, EXISTS (SELECT 1 FROM x_like l WHERE "
    "l.who = t.who AND l.kind = 'x' AND l.ref = t.id) FROM x_tweet t ";
const std::string OWN =
    "SELECT 1, id, 0, caption, kind, year * 48 + week, likes, comments, shares, views, EXISTS (SELECT 1 FROM "
    "x_like l WHERE l.who = p.who AND l.kind = 'own' AND l.ref = p.id) FROM social2_post p ";

// A fan's name ends with the fan's kind in brackets.
Account withoutPersona(Account account) {
    size_t bracket = account.name.rfind(" (");
    if (account.kind != "fan" || bracket == account.name.npos || !account.name.ends_with(')')) return account;
    account.persona = account.name.substr(bracket + 2, account.name.size() - bracket - 3);
    account.name.resize(bracket);
    return account;
}

std::vector<Account> people(std::vector<Account> rows) {
    for (Account& account : rows) account = withoutPersona(std::move(account));
    return rows;
}

std::vector<Item> own(db::Connection& db, int who, int limit) {
    return db.rows<Item>(OWN + "WHERE who = ? AND platform = 'twitter' ORDER BY id DESC LIMIT ?", who, limit);
}

constexpr int MONTHS = 24; // weeks: so far back goes what people talk about

const char* likeKind(const Item& item) { return item.own ? "own" : "x"; }

} // namespace

int now(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    return me.exists() ? me.abs() : 0;
}

// ---- accounts

std::optional<Account> account(db::Connection& db, int who, int64_t id) {
    auto row = db.row<Account>(ACCOUNT + "WHERE who = ? AND id = ?", who, id);
    if (!row) return {};
    return withoutPersona(std::move(*row));
}

bool toggleFollow(db::Connection& db, int who, int64_t account) {
    return db::transaction::run(db, [&] {
        if (db.exec("DELETE FROM x_follow WHERE who = ? AND account = ?", who, account) > 0) return false;
        db.exec("INSERT INTO x_follow (who, account) VALUES (?, ?)", who, account);
        return true;
    });
}

int followingCount(db::Connection& db, int who) {
    return db.value<int>("SELECT COUNT(*) FROM x_follow WHERE who = ?", who);
}

std::vector<Account> suggestions(db::Connection& db, int who, size_t limit) {
    return people(db.rows<Account>(ACCOUNT + "WHERE who = ? AND kind != 'news' AND NOT EXISTS (SELECT 1 FROM "
                                             "x_follow f WHERE f.who = a.who AND f.account = a.id) ORDER BY "
                                             "followers DESC, id LIMIT ?",
                                   who, limit));
}

// ---- posts

std::vector<Item> timeline(db::Connection& db, int who, int limit, bool followed) {
    std::vector<Item> all = own(db, who, limit);
    std::string which = followed ? "AND account IN (SELECT account FROM x_follow WHERE who = ?1) " : "";
    for (Item& item : db.rows<Item>(
             TWEET + "WHERE who = ?1 AND replyTo = 0 " + which + "ORDER BY abs DESC, id DESC LIMIT ?2", who, limit))
        all.push_back(std::move(item));
    // The world writes as a week begins, the player during it: so a new post stands at the top.
    std::ranges::stable_sort(all, [](const Item& a, const Item& b) {
        return std::tuple(a.abs, a.own, a.id) > std::tuple(b.abs, b.own, b.id);
    });
    return all;
}

std::vector<Item> profileTweets(db::Connection& db, int who, std::optional<int64_t> account, std::string_view tab,
                                const std::function<bool(int64_t post)>& hasPicture) {
    constexpr int SHOWN = 40, SEARCHED = 80;
    if (tab == "likes") {
        std::vector<Item> liked = db.rows<Item>(
            TWEET + "WHERE who = ?1 AND id IN (SELECT ref FROM x_like WHERE who = ?1 AND kind = 'x')", who);
        for (Item& item : db.rows<Item>(OWN + "WHERE who = ?1 AND platform = 'twitter' AND id IN (SELECT ref FROM "
                                              "x_like WHERE who = ?1 AND kind != 'x')",
                                        who))
            liked.push_back(std::move(item));
        std::ranges::stable_sort(liked, std::greater(), &Item::id);
        return liked;
    }
    if (account) {
        std::string which = tab == "replies" ? "replyTo != 0"
                            : tab == "media" ? "replyTo = 0 AND kind IN ('release', 'news')"
                                             : "replyTo = 0";
        return db.rows<Item>(TWEET + "WHERE who = ? AND account = ? AND " + which +
                                 " ORDER BY abs DESC, id DESC LIMIT ?",
                             who, *account, SHOWN);
    }
    if (tab == "replies")
        return db.rows<Item>(TWEET + "WHERE who = ?1 AND replyTo > 0 AND replyTo IN (SELECT id FROM social2_post "
                                     "WHERE who = ?1 AND platform = 'twitter') ORDER BY abs DESC, id DESC LIMIT ?2",
                             who, SHOWN);
    std::vector<Item> posts = own(db, who, tab == "media" ? SEARCHED : SHOWN);
    if (tab == "media") std::erase_if(posts, [&](const Item& item) { return !hasPicture || !hasPicture(item.id); });
    return posts;
}

bool toggleLike(db::Connection& db, int who, const Item& item) {
    return db::transaction::run(db, [&] {
        if (db.exec("DELETE FROM x_like WHERE who = ? AND kind = ? AND ref = ?", who, likeKind(item), item.id) > 0)
            return false;
        db.exec("INSERT INTO x_like (who, kind, ref) VALUES (?, ?, ?)", who, likeKind(item), item.id);
        return true;
    });
}

std::map<std::string, int64_t> knownArtists(db::Connection& db, int who) {
    std::map<std::string, int64_t> known;
    auto names = db.same<int64_t, std::string>("SELECT id, name FROM rappers WHERE who = ? ORDER BY id", who);
    for (const auto& [id, name] : *names) known[model::squash(name)] = id;
    return known;
}

model::Known known(db::Connection& db, int who) {
    model::Known known{.artists = knownArtists(db, who)};
    for (auto& [id, title] : db.rows<int64_t, std::string>(
             "SELECT id, title FROM songs WHERE who = ? AND released = 1 ORDER BY id", who))
        known.songs[model::squash(title)] = id;
    for (const std::string& topic : social2::store::trending(db, who)) known.trends.insert(model::squash(topic));
    return known;
}

Posted post(db::Connection& db, int who, std::string_view kind, const std::string& text, Random& random) {
    if (std::string why = model::lengthRefusal(text); !why.empty()) return {refuse(why)};
    return db::transaction::run(db, [&]() -> Posted {
        model::Parsed parsed = model::parse(text);
        model::Bonuses bonuses;
        if (!parsed.mentions.empty() || !parsed.tags.empty()) bonuses = model::bonuses(parsed, known(db, who));
        social2::store::Posted posted = social2::store::post(
            db, who, Platform::X, kind, {.caption = text, .reach = bonuses.reach, .random = &random});
        if (!posted) return {posted};
        for (int64_t artist : bonuses.artists) ties::change(db, who, artist, model::RELATIONSHIP);
        for (int64_t song : bonuses.songs) social2::store::addHype(db, who, song);
        return {posted, posted.id};
    });
}

void tweet(db::Connection& db, int who, const Tweet& tweet) {
    db.exec("INSERT INTO x_tweet (who, account, text, abs, likes, retweets, replies, views, replyTo, kind, ref) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
            who, tweet.account, tweet.text, tweet.abs, tweet.likes, tweet.retweets, tweet.replies, tweet.views,
            tweet.replyTo, tweet.kind, tweet.ref);
}

std::optional<int64_t> fan(db::Connection& db, int who, int abs) {
    return db.row<int64_t>(
        "SELECT id FROM x_account WHERE who = ? AND kind = 'fan' ORDER BY (id * 7919 + ?) % 101, "
        "id",
        who, abs);
}

int64_t newsDesk(db::Connection& db, int who, const std::string& handle, const std::string& name) {
    constexpr int FOLLOWERS = 180'000;
    if (auto there =
            db.row<int64_t>("SELECT id FROM x_account WHERE who = ? AND kind = 'news' AND handle = ?", who, handle))
        return *there;
    db.exec("INSERT INTO x_account (who, kind, ref, handle, name, followers, verified) VALUES (?, 'news', 0, ?, ?, "
            "?, 1)",
            who, handle, name, FOLLOWERS);
    return db.lastId();
}

// ---- what people talk about

std::vector<std::string> topics(db::Connection& db, int who) {
    std::vector<std::string> topics = social2::store::trending(db, who);
    std::set<std::string> taken;
    std::erase_if(topics, [&](const std::string& topic) { return !taken.insert(utf8::lower(topic)).second; });
    return topics;
}

std::vector<Trend> trends(db::Connection& db, int who) {
    std::vector<Trend> trends;
    std::vector<std::string> squashed;
    for (std::string& topic : topics(db, who)) {
        squashed.push_back(model::squash(topic));
        trends.push_back({std::move(topic)});
    }
    for (const std::string& text :
         db.rows<std::string>("SELECT text FROM x_tweet WHERE who = ? AND abs > ?", who, now(db, who) - MONTHS)) {
        std::string said = model::squash(text);
        for (size_t i = 0; i < trends.size(); i++)
            trends[i].posts += !squashed[i].empty() && said.find(squashed[i]) != said.npos;
    }
    // A handful of friends makes no trend of the player.
    constexpr int64_t FOLLOWERS = 1'000; // for each post that counts
    std::string me = model::squash(career::record(db, who).name);
    int64_t most = followers(db, who, Platform::X) / FOLLOWERS;
    for (size_t i = 0; i < trends.size(); i++)
        if (squashed[i] == me) trends[i].posts = std::min(trends[i].posts, most);
    std::ranges::stable_sort(trends, std::greater(), &Trend::posts);
    return trends;
}

Found search(db::Connection& db, int who, const std::string& query) {
    constexpr int MOST = 20;
    std::string squashed = model::squash(query);
    if (squashed.empty()) return {};
    std::string pattern = "%" + query + "%";
    Found found{people(db.rows<Account>(ACCOUNT + "WHERE who = ?1 AND (name LIKE ?2 OR handle LIKE ?2) ORDER BY "
                                                  "followers DESC, id LIMIT ?3",
                                        who, pattern, MOST)),
                db.rows<Item>(TWEET + "WHERE who = ? AND text LIKE ? ORDER BY abs DESC, id DESC LIMIT ?", who,
                              pattern, MOST)};
    // What people talk about is written in many ways: "#NightBus" also means "Night Bus".
    for (Item& item :
         db.rows<Item>(TWEET + "WHERE who = ? AND abs > ? ORDER BY abs DESC, id DESC", who, now(db, who) - MONTHS))
        if (model::squash(item.text).find(squashed) != std::string::npos &&
            std::ranges::find(found.tweets, item.id, &Item::id) == found.tweets.end())
            found.tweets.push_back(std::move(item));
    std::ranges::stable_sort(found.tweets, [](const Item& a, const Item& b) {
        return std::tuple(a.abs, a.id) > std::tuple(b.abs, b.id);
    });
    if (found.tweets.size() > MOST) found.tweets.resize(MOST);
    return found;
}

// ---- notices

std::vector<Notice> notices(db::Connection& db, int who, int limit) {
    return db.rows<Notice>("SELECT id, kind, account, ref, text, read FROM x_notice WHERE who = ? ORDER BY id DESC "
                           "LIMIT ?",
                           who, limit);
}

int unread(db::Connection& db, int who) {
    return db.value<int>("SELECT COUNT(*) FROM x_notice WHERE who = ? AND read = 0", who);
}

void markRead(db::Connection& db, int who) {
    db.exec("UPDATE x_notice SET read = 1 WHERE who = ? AND read = 0", who);
}

// ---- messages

int unreadDms(db::Connection& db, int who) {
    return db.value<int>("SELECT COUNT(*) FROM x_dm WHERE who = ? AND fromPlayer = 0 AND read = 0", who);
}

std::vector<Conversation> conversations(db::Connection& db, int who) {
    // With MAX, SQLite takes the other columns from the row that has it.
    return db.rows<Conversation>(
        "SELECT account, text, abs, unread FROM (SELECT account, text, abs, MAX(id) AS "
        "newest, SUM(fromPlayer = 0 AND read = 0) AS unread FROM x_dm WHERE who = ? GROUP BY "
        "account) ORDER BY newest DESC",
        who);
}

std::vector<Message> thread(db::Connection& db, int who, int64_t account) {
    return db.rows<Message>("SELECT fromPlayer, text FROM x_dm WHERE who = ? AND account = ? ORDER BY id", who,
                            account);
}

Outcome sendDm(db::Connection& db, int who, int64_t id, std::string_view text) {
    if (std::string why = model::lengthRefusal(utf8::trim(text), DM_MAX); !why.empty()) return refuse(why);
    if (!career::record(db, who).alive()) return refuse("Too late for that.");
    return db::transaction::run(db, [&]() -> Outcome {
        if (!account(db, who, id)) return refuse("NO ACCOUNT");
        int week = now(db, who);
        if (db.value<int>("SELECT COUNT(*) FROM x_dm WHERE who = ? AND fromPlayer = 1 AND abs = ?", who, week) >=
            DM_WEEK)
            return refuse("LIMIT");
        db.exec("INSERT INTO x_dm (who, account, abs, fromPlayer, text, read) VALUES (?, ?, ?, 1, ?, 1)", who, id,
                week, utf8::trim(text));
        return done();
    });
}

void markDmsRead(db::Connection& db, int who, int64_t account) {
    db.exec("UPDATE x_dm SET read = 1 WHERE who = ? AND account = ? AND read = 0", who, account);
}

static const ui::iphone::Unread entry("twitter", "new notification", [](db::Connection& db, int who) {
    return unread(db, who) + unreadDms(db, who);
});

} // namespace game::x::store
