#include "phone/insta/store.h"

#include "career/record.h"
#include "core/db/transaction.h"
#include "core/scattered.h"
#include "engine/base/utf8.h"
#include "phone/insta/model.h"
#include "phone/insta/schema.h"
#include "phone/insta/texts.h"
#include "phone/social/network.h"
#include "ui/iphone/unread.h"

#include <algorithm>
#include <tuple>

namespace game::insta::store {

namespace utf8 = engine::utf8;
namespace talk = social::talk;

namespace {

const std::string ACCOUNT =
    "SELECT id, kind, handle, name, bio, followers, following, followsYou, verified FROM ig_account ";

std::string marks(const char* target) { // whether the player likes the post, and has saved it
    std::string rows;
    for (const char* table : {"ig_like", "ig_saved"})
        rows += ", EXISTS (SELECT 1 FROM " + std::string(table) + " m WHERE m.who = p.who AND m.target = '" +
                target + "' AND m.post = p.id)";
    return rows;
}
const std::string OWN =
    "SELECT 1, id, kind, caption, year * 48 + week, likes, comments, views, shares" + marks("own") +
    ", extra, outcome, 0, 0, 0, '', '', 0, '' FROM social2_post p WHERE who = ? AND platform = 'ig' ";
const std::string WORLD = "SELECT 0, p.id, p.kind, caption, abs, likes, comments, views, likes / 25" + marks("ig") +
                          ", '', '', tone, icon, account, handle, name, verified, CASE WHEN a.kind = 'artist' AND "
                          "p.ref > 0 THEN 'record' "
                          "WHEN a.kind = 'brand' THEN 'gear' WHEN a.kind IN ('artist', 'fan') THEN 'photo' ELSE "
                          "'words' END FROM ig_post p "
                          "CROSS JOIN ig_account a ON a.id = p.account ";

const char* targetOf(const Item& item) { return item.own ? "own" : "ig"; }
std::string tableOf(const Item& item) { return item.own ? "social2_post" : "ig_post"; }

// The newest week first, and in it the player's own posts.
std::vector<Item> sorted(std::vector<Item> items, std::vector<Item> more) {
    std::ranges::move(more, std::back_inserter(items));
    std::ranges::stable_sort(items, [](const Item& a, const Item& b) {
        return std::tuple(a.abs, a.own, a.id) > std::tuple(b.abs, b.own, b.id);
    });
    return items;
}

std::string cleaned(std::string text, size_t bytes) {
    for (char& c : text)
        if ((unsigned char)c < ' ' || c == 127) c = ' ';
    return utf8::cutBytes(utf8::trim(text), bytes);
}

} // namespace

int now(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    return me.exists() ? me.abs() : 0;
}

// ---- accounts

std::optional<Account> account(db::Connection& db, int who, int64_t id) {
    return db.row<Account>(ACCOUNT + "WHERE who = ? AND id = ?", who, id);
}

std::vector<Account> accounts(db::Connection& db, int who, Circle circle, int limit) {
    const char* which = circle == Circle::FOLLOWED    ? "following = 1"
                        : circle == Circle::SUGGESTED ? "following = 0 AND kind != 'fan'"
                                                      : "following = 1 AND kind IN ('artist', 'fan')";
    return db.rows<Account>(ACCOUNT + "WHERE who = ? AND " + which + " ORDER BY followers DESC, id LIMIT ?", who,
                            limit);
}

std::vector<Account> search(db::Connection& db, int who, const std::string& query) {
    constexpr int MOST = 30;
    if (query.empty()) return {};
    return db.rows<Account>(
        ACCOUNT + "WHERE who = ?1 AND (handle LIKE ?2 OR name LIKE ?2) ORDER BY followers DESC, id LIMIT ?3", who,
        "%" + query + "%", MOST);
}

void follow(db::Connection& db, int who, int64_t account, bool on) {
    db.exec("UPDATE ig_account SET following = ?1, followers = MAX(0, followers + ?2) WHERE who = ?3 AND id = ?4",
            on, on ? 1 : -1, who, account);
}

int followingCount(db::Connection& db, int who) {
    return db.value<int>("SELECT COUNT(*) FROM ig_account WHERE who = ? AND following = 1", who);
}

// ---- posts

std::vector<Item> feed(db::Connection& db, int who, int limit) {
    constexpr int OWN_POSTS = 20;
    return sorted(own(db, who, OWN_POSTS),
                  db.rows<Item>(WORLD + "WHERE p.who = ? AND following = 1 ORDER BY abs DESC, p.id DESC LIMIT ?",
                                who, limit));
}

std::vector<Item> reels(db::Connection& db, int who, int limit) {
    constexpr int OWN_REELS = 20;
    return sorted(db.rows<Item>(OWN + "AND kind = 'reel' ORDER BY id DESC LIMIT ?", who, OWN_REELS),
                  db.rows<Item>(WORLD + "WHERE p.who = ? AND p.kind = 'reel' ORDER BY abs DESC, p.id DESC LIMIT ?",
                                who, limit));
}

std::vector<Item> explore(db::Connection& db, int who, int limit) {
    // Whoever lets the songs in, too, sees nothing else: more than a dozen come out each week.
    return db.rows<Item>(WORLD + "WHERE p.who = ? AND p.ref = 0 ORDER BY likes DESC, p.id DESC LIMIT ?", who,
                         limit);
}

std::vector<Item> own(db::Connection& db, int who, int limit) {
    return db.rows<Item>(OWN + "AND kind != 'story' ORDER BY id DESC LIMIT ?", who, limit);
}

std::vector<Item> postsOf(db::Connection& db, int who, int64_t account, int limit) {
    return db.rows<Item>(WORLD + "WHERE p.who = ? AND account = ? ORDER BY abs DESC, p.id DESC LIMIT ?", who,
                         account, limit);
}

std::vector<Item> savedItems(db::Connection& db, int who) {
    constexpr int LATEST = 60;
    std::vector<Item> own = store::own(db, who, LATEST), items;
    for (auto& [target, id] : db.rows<std::string, int64_t>(
             "SELECT target, post FROM ig_saved WHERE who = ? ORDER BY rowid DESC", who)) {
        if (target != "own") {
            if (auto found = item(db, who, false, id)) items.push_back(std::move(*found));
        } else if (auto found = std::ranges::find(own, id, &Item::id); found != own.end()) {
            items.push_back(*found);
        }
    }
    return items;
}

std::optional<Item> item(db::Connection& db, int who, bool own, int64_t id) {
    return own ? db.row<Item>(OWN + "AND id = ?", who, id)
               : db.row<Item>(WORLD + "WHERE p.who = ? AND p.id = ?", who, id);
}

void like(db::Connection& db, int who, const Item& item, bool on) {
    db::transaction::run(db, [&] {
        bool changed = on ? db.exec("INSERT INTO ig_like (who, target, post) "
                                    "SELECT ?1, ?2, ?3 WHERE NOT EXISTS (SELECT 1 FROM ig_like "
                                    "WHERE who = ?1 AND target = ?2 AND post = ?3)",
                                    who, targetOf(item), item.id) > 0
                          : db.exec("DELETE FROM ig_like WHERE who = ? AND target = ? AND post = ?", who,
                                    targetOf(item), item.id) > 0;
        if (changed)
            db.exec("UPDATE " + tableOf(item) + " SET likes = MAX(0, likes + ?) WHERE who = ? AND id = ?",
                    on ? 1 : -1, who, item.id);
    });
}

void save(db::Connection& db, int who, const Item& item, bool on) {
    db::transaction::run(db, [&] {
        db.exec("DELETE FROM ig_saved WHERE who = ? AND target = ? AND post = ?", who, targetOf(item), item.id);
        if (on) db.exec("INSERT INTO ig_saved (who, target, post) VALUES (?, ?, ?)", who, targetOf(item), item.id);
    });
}

std::vector<Comment> comments(db::Connection& db, int who, const Item& item) {
    constexpr int64_t MOST = 10;
    constexpr int POPULARITY = 40;
    auto read = [&] {
        return db.rows<Comment>(
            "SELECT account, handle, text, abs, mine FROM ig_comment WHERE who = ? AND target = ? "
            "AND post = ? ORDER BY id",
            who, targetOf(item), item.id);
    };
    std::vector<Comment> comments = read();
    int64_t missing = std::min(item.comments, MOST) - std::ranges::count(comments, false, &Comment::mine);
    if (missing <= 0) return comments;
    std::set<std::string> said;
    for (const Comment& comment : comments) said.insert(comment.text);
    ChartRandom random = scattered(int64_t(who) * 811 + item.id * 37 + (item.own ? 1 : 2));
    db::transaction::run(db, [&] {
        auto fans = db.rows<int64_t, std::string>(
            "SELECT id, handle FROM ig_account WHERE who = ? AND kind = 'fan' ORDER BY id", who);
        std::erase_if(fans,
                      [&](const auto& fan) { return std::get<0>(fan) == item.account; }); // nobody answers oneself
        if (fans.empty()) fans.emplace_back(0, "fan");
        talk::Standing standing = item.own ? talk::standing(db, who) : talk::Standing::KNOWN;
        for (; missing > 0; missing--) {
            auto& [fan, handle] = random.pick(fans);
            std::string text = model::comment(random, POPULARITY, said, standing);
            db.exec(
                "INSERT INTO ig_comment (who, target, post, account, handle, text, abs, mine) VALUES (?, ?, ?, ?, "
                "?, ?, ?, 0)",
                who, targetOf(item), item.id, fan, handle, text, item.abs);
            said.insert(std::move(text));
        }
    });
    return read();
}

bool comment(db::Connection& db, int who, const Item& item, const std::string& text) {
    constexpr size_t MOST = 220; // bytes
    std::string words = cleaned(text, MOST);
    if (words.empty() || !career::record(db, who).alive()) return false;
    return db::transaction::run(db, [&] {
        career::Record me = career::record(db, who);
        db.exec(
            "INSERT INTO ig_comment (who, target, post, account, handle, text, abs, mine) VALUES (?, ?, ?, 0, ?, "
            "?, ?, 1)",
            who, targetOf(item), item.id, model::handle(me.name), words, me.exists() ? me.abs() : 0);
        db.exec("UPDATE " + tableOf(item) + " SET comments = comments + 1 WHERE who = ? AND id = ?", who, item.id);
        return true;
    });
}

// ---- stories

std::vector<StoryGroup> stories(db::Connection& db, int who) {
    std::vector<StoryGroup> groups;
    for (Story& story : db.rows<Story>(
             "SELECT s.id, account, handle, name, abs, text, tone, seen FROM ig_story s JOIN ig_account a ON a.id "
             "= s.account WHERE s.who = ? AND abs >= ? AND following = 1 ORDER BY abs DESC, s.id",
             who, now(db, who) - 1)) {
        auto group = std::ranges::find(groups, story.account,
                                       [](const StoryGroup& group) { return group.stories[0].account; });
        if (group == groups.end()) group = groups.insert(group, StoryGroup{.seen = true});
        group->seen = group->seen && story.seen;
        group->stories.push_back(std::move(story));
    }
    std::ranges::sort(groups, std::less(),
                      [](const StoryGroup& group) { return std::pair(group.seen, group.stories[0].account); });
    return groups;
}

void seeStory(db::Connection& db, int who, int64_t story) {
    db.exec("UPDATE ig_story SET seen = 1 WHERE who = ? AND id = ? AND seen = 0", who, story);
}

// ---- notices

std::vector<Notice> notices(db::Connection& db, int who, int limit) {
    return db.rows<Notice>(
        "SELECT n.kind, n.account, n.ref, text, handle, abs, following FROM ig_notice n LEFT JOIN "
        "ig_account a ON a.id = n.account WHERE +n.who = ? ORDER BY n.id DESC LIMIT ?",
        who, limit);
}

int unread(db::Connection& db, int who) {
    if (!schema::enabled) return 0;
    return db.value<int>("SELECT COUNT(*) FROM ig_notice WHERE who = ? AND read = 0", who);
}

void markRead(db::Connection& db, int who) {
    db.exec("UPDATE ig_notice SET read = 1 WHERE who = ? AND read = 0", who);
}

// ---- messages

int unreadDms(db::Connection& db, int who) {
    if (!schema::enabled) return 0;
    return db.value<int>("SELECT COUNT(DISTINCT account) FROM ig_dm WHERE who = ? AND fromMe = 0 AND read = 0",
                         who);
}

std::vector<Conversation> inbox(db::Connection& db, int who) {
    // With MAX, SQLite takes the other columns from the row that has it.
    return db.rows<Conversation>("SELECT account, handle, name, text, fromMe, abs, unread FROM (SELECT account, "
                                 "text, fromMe, abs, MAX(id) AS "
                                 "newest, SUM(fromMe = 0 AND read = 0) AS unread FROM ig_dm WHERE who = ? GROUP BY "
                                 "account) JOIN ig_account a "
                                 "ON a.id = account ORDER BY newest DESC",
                                 who);
}

std::vector<Message> thread(db::Connection& db, int who, int64_t account) {
    return db.rows<Message>("SELECT fromMe, text FROM ig_dm WHERE who = ? AND account = ? ORDER BY id", who,
                            account);
}

void readThread(db::Connection& db, int who, int64_t account) {
    db.exec("UPDATE ig_dm SET read = 1 WHERE who = ? AND account = ? AND read = 0", who, account);
}

bool send(db::Connection& db, int who, int64_t id, const std::string& text) {
    constexpr size_t MOST = 300; // bytes
    std::string words = cleaned(text, MOST);
    if (words.empty() || !career::record(db, who).alive()) return false;
    return db::transaction::run(db, [&] {
        constexpr const char* INSERT =
            "INSERT INTO ig_dm (who, account, abs, fromMe, text, read) VALUES (?, ?, ?, ?, ?, 1)";
        int week = now(db, who);
        db.exec(INSERT, who, id, week, 1, words);
        std::optional<Account> person = account(db, who, id);
        if (!person || person->kind == "news" || person->kind == "brand") return true;
        std::vector<std::string> said; // newest first
        std::vector<Message> all = thread(db, who, id);
        for (size_t i = all.size(); i-- > 0;) said.push_back(all[i].text);
        ChartRandom random = scattered(int64_t(who) * 523 + id * 41 + int64_t(all.size()) * 7);
        int chance = person->followsYou ? 80 : person->kind == "artist" ? 45 : 60;
        if (random.integer(1, 100) > chance) return true;
        std::set<std::string_view> heard = social::network::lately(texts::REPLIES, said);
        db.exec(INSERT, who, id, week, 0, texts::REPLIES.pick(random, heard));
        return true;
    });
}

static const ui::iphone::Unread entry("ig", "new notification", [](db::Connection& db, int who) {
    return unread(db, who) + unreadDms(db, who);
});

} // namespace game::insta::store
