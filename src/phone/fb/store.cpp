#include "phone/fb/store.h"

#include "career/platform.h"
#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "core/random.h"
#include "engine/base/utf8.h"
#include "phone/fb/model.h"
#include "phone/fb/schema.h"
#include "phone/social/profile.h"
#include "ui/iphone/unread.h"

#include <algorithm>
#include <cmath>

namespace game::fb::store {

namespace {

const std::string ACCOUNT =
    "SELECT id, kind, name, relation, mutual, town, work, followers, note FROM fb_account WHERE who = ?1 ";
const std::string POST =
    "SELECT p.id, author, text, abs, p.kind, p.ref, likes, loves, hahas, wows, comments, shares, tone, a.name, "
    "(SELECT r.kind FROM fb_react r WHERE r.who = p.who AND r.post = p.id) FROM fb_post p LEFT JOIN fb_account a "
    "ON a.id = author AND a.who = p.who WHERE p.who = ?1 ";
const std::string NEWEST_FIRST = "ORDER BY abs DESC, p.id DESC LIMIT ";

// Seven ways to react are counted in four columns.
std::string counter(std::string_view reaction) {
    if (reaction == "love" || reaction == "care") return "loves";
    return reaction == "haha" ? "hahas" : reaction == "wow" ? "wows" : "likes";
}

} // namespace

int now(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    return me.exists() ? me.abs() : 0;
}

// ---- accounts

std::optional<Account> account(db::Connection& db, int who, int64_t id) {
    if (id != 0) return db.row<Account>(ACCOUNT + "AND id = ?2", who, id);
    std::string name = career::record(db, who).name;
    return Account{.kind = "me",
                   .name = social::profile::name(db, who, Platform::FAKEBOOK, name.empty() ? "You" : name),
                   .relation = "me"};
}

std::vector<Account> accounts(db::Connection& db, int who, std::string_view relation, std::string_view kind) {
    return db.rows<Account>(
        ACCOUNT +
            "AND relation = ?2 AND ?3 IN (kind, '') ORDER BY CASE WHEN relation = 'request' THEN -id END, name, id",
        who, relation, kind);
}

std::vector<Account> search(db::Connection& db, int who, const std::string& query) {
    constexpr int MOST = 30;
    return db.rows<Account>(ACCOUNT + "AND relation != 'none' AND name LIKE ?2 ORDER BY kind, name, id LIMIT ?3",
                            who, "%" + query + "%", MOST);
}

int64_t addPerson(db::Connection& db, int who, Random& random, std::string_view relation, int most) {
    std::string name = model::name(random);
    int64_t mutual = random.integer(0, most);
    std::string town = model::town(random);
    std::string work = model::work(random);
    std::string note = model::relation(random);
    db.exec("INSERT INTO fb_account (who, kind, ref, name, relation, mutual, town, work, followers, note) VALUES "
            "(?, 'person', 0, ?, ?, ?, ?, ?, 0, ?)",
            who, name, relation, mutual, town, work, note);
    return db.lastId();
}

void friend_(db::Connection& db, int who, int64_t account, Tie tie) {
    constexpr const char* RELATIONS[] = {"friend", "none",   "sent",      "suggested",
                                         "none",   "follow", "suggested", "none"};
    db.exec("UPDATE fb_account SET relation = ? WHERE who = ? AND id = ?", RELATIONS[size_t(tie)], who, account);
}

FakebookCounts profile(db::Connection& db, int who) {
    return db
        .row<FakebookCounts>(
            "SELECT (SELECT COUNT(*) FROM fb_account WHERE who = ?1 AND relation = 'friend'), (SELECT "
            "COUNT(*) FROM fb_account WHERE who = ?1 AND relation = 'request'), (SELECT COUNT(*) FROM "
            "fb_post WHERE who = ?1 AND author = 0), (SELECT followers FROM fb_profile WHERE who = ?1)",
            who)
        .value_or(FakebookCounts{});
}

int requests(db::Connection& db, int who) {
    return db.value<int>("SELECT COUNT(*) FROM fb_account WHERE who = ? AND relation = 'request'", who);
}

// ---- posts

std::vector<Post> feed(db::Connection& db, int who, int limit) {
    // The plus lets SQLite go back week by week until the page is full.
    return db.rows<Post>(POST + "AND (+author = 0 OR relation IN ('friend', 'follow')) " + NEWEST_FIRST + "?2", who,
                         limit);
}

std::vector<Post> postsOf(db::Connection& db, int who, int64_t author, int limit) {
    return db.rows<Post>(POST + "AND author = ?2 " + NEWEST_FIRST + "?3", who, author, limit);
}

std::vector<Post> videos(db::Connection& db, int who, int limit) {
    return db.rows<Post>(POST + "AND a.kind = 'artist' " + NEWEST_FIRST + "?2", who, limit);
}

std::optional<Post> post(db::Connection& db, int who, int64_t id) {
    return db.row<Post>(POST + "AND p.id = ?2", who, id);
}

std::vector<Story> stories(db::Connection& db, int who, int limit) {
    return db.rows<Story>(
        "SELECT author, newest FROM (SELECT author, MAX(p.id) AS newest, MAX(abs) AS last FROM "
        "fb_account a JOIN fb_post p ON p.who = a.who AND author = a.id WHERE a.who = ? AND author > 0 AND "
        "relation IN ('friend', 'follow') GROUP BY author) ORDER BY last DESC, newest DESC LIMIT ?",
        who, limit);
}

void Post::react(std::string_view kind) {
    auto count = [this](std::string_view reaction) -> int64_t& {
        std::string column = counter(reaction);
        return column == "loves" ? loves : column == "hahas" ? hahas : column == "wows" ? wows : likes;
    };
    if (!mine.empty()) count(mine) = std::max<int64_t>(0, count(mine) - 1);
    if (!kind.empty()) count(kind)++;
    mine = kind;
}

void react(db::Connection& db, int who, int64_t post, std::string_view kind) {
    db::transaction::run(db, [&] {
        auto change = [&](std::string_view reaction, int by) {
            std::string column = counter(reaction);
            db.exec("UPDATE fb_post SET " + column + " = MAX(0, " + column + " + ?) WHERE who = ? AND id = ?", by,
                    who, post);
        };
        if (auto old = db.row<std::string>("SELECT kind FROM fb_react WHERE who = ? AND post = ?", who, post)) {
            change(*old, -1);
            db.exec("DELETE FROM fb_react WHERE who = ? AND post = ?", who, post);
        }
        if (kind.empty()) return;
        db.exec("INSERT INTO fb_react (who, post, kind) VALUES (?, ?, ?)", who, post, kind);
        change(kind, 1);
    });
}

std::vector<Comment> comments(db::Connection& db, int who, int64_t post) {
    return db.rows<Comment>(
        "SELECT c.id, author, text, abs, a.name FROM fb_comment c LEFT JOIN fb_account a ON a.id "
        "= author AND a.who = c.who WHERE c.who = ? AND post = ? ORDER BY c.id",
        who, post);
}

void addComment(db::Connection& db, int who, int64_t post, int64_t author, std::string_view text, int abs) {
    db.exec("INSERT INTO fb_comment (who, post, author, text, abs) VALUES (?, ?, ?, ?, ?)", who, post, author, text,
            abs);
    db.exec("UPDATE fb_post SET comments = comments + 1 WHERE who = ? AND id = ?", who, post);
}

bool comment(db::Connection& db, int who, int64_t post, std::string_view text) {
    std::string said(engine::utf8::trim(text));
    if (said.empty() || !career::record(db, who).alive()) return false;
    db::transaction::run(db, [&] { addComment(db, who, post, 0, said, now(db, who)); });
    return true;
}

static int postsThisWeek(db::Connection& db, int who) {
    return db.value<int>("SELECT COUNT(*) FROM fb_post WHERE who = ? AND author = 0 AND abs = ?", who,
                         now(db, who));
}

Outcome check(db::Connection& db, int who) {
    if (!schema::enabled) return refuse("Fakebook is not on in this save.");
    career::Record me = career::record(db, who);
    if (!me.alive()) return refuse("Too late for that.");
    if (!me.free()) return refuse("No posting from prison.");
    if (!purse::afford(db, who, {.energy = COST}))
        return refuse("Not enough energy (" + std::to_string(COST) + " needed).", Outcome::Lack::ENERGY);
    if (postsThisWeek(db, who) >= PER_WEEK)
        return refuse("You've posted " + std::to_string(PER_WEEK) + " times this week. Try again next week.");
    return done();
}

namespace {

// The first ones to see a post write at once.
void firstComments(db::Connection& db, int who, int64_t post, int64_t likes, int abs, SeededRandom& random) {
    constexpr int64_t MOST = 6, LIKES = 120; // for each comment
    auto friends =
        db.rows<int64_t>("SELECT id FROM fb_account WHERE who = ? AND relation = 'friend' ORDER BY id", who);
    int64_t count = std::min(int64_t(friends.size()), random.integer(1, 2) + likes / LIKES);
    model::Said said;
    social::talk::Standing standing = social::talk::standing(db, who);
    for (int64_t left = std::min(count, MOST); left > 0; left--) {
        int64_t author = random.pick(friends);
        bool fan = random.integer(1, 3) == 1;
        addComment(db, who, post, author, model::comment(random, fan, said, standing), abs);
    }
}

} // namespace

Posted publish(db::Connection& db, int who, const Draft& draft) {
    return db::transaction::run(db, [&]() -> Posted {
        if (Outcome may = check(db, who); !may) return {may};
        std::string text(engine::utf8::trim(draft.text));
        if (text.empty() && draft.kind != "song" && draft.kind != "share" && draft.kind != "photo")
            return {refuse("Write something first.")};
        career::Record me = career::record(db, who);
        FakebookCounts counts = profile(db, who);
        SeededRandom random(int64_t(who) * 7907 + me.abs() * 97 + postsThisWeek(db, who) * 13 +
                            int64_t(text.size()));
        double reach = 3.0 * double(counts.friends) + 0.04 * double(counts.followers) +
                       0.002 * double(me.igFollowers) + 6 * me.popularity;
        int64_t likes = int64_t(std::floor(reach * (0.25 + random.fraction() * 0.35)));
        likes += random.integer(2, 12);
        int64_t loves = int64_t(std::floor(double(likes) * (0.15 + random.fraction() * 0.2)));
        int64_t shares = int64_t(std::floor(double(likes) * (0.02 + random.fraction() * 0.05)));
        int64_t hahas = random.integer(0, 4);
        int64_t wows = random.integer(0, 3);
        db.exec(
            "INSERT INTO fb_post (who, author, text, abs, kind, ref, likes, loves, hahas, wows, comments, shares, "
            "tone) VALUES (?, 0, ?, ?, ?, ?, ?, ?, ?, ?, 0, ?, ?)",
            who, text, me.abs(), draft.kind, draft.ref, likes, loves, hahas, wows, shares, draft.tone);
        int64_t id = db.lastId();
        firstComments(db, who, id, likes, me.abs(), random);
        int64_t gain = int64_t(std::floor(double(likes) * 0.08));
        gain += random.integer(0, 5);
        addFollowers(db, who, Platform::FAKEBOOK, double(gain));
        if (Outcome paid = purse::pay(db, who, {.energy = COST}); !paid) return {paid};
        return {done(i18n::english("Posted. # {reaction|reactions} so far, +# {follower|followers}.", likes + loves,
                                   gain)),
                id};
    });
}

Outcome share(db::Connection& db, int who, int64_t id) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (!post(db, who, id)) return refuse("This post is gone.");
        if (Outcome posted = publish(db, who, {.kind = "share", .ref = id}); !posted) return posted;
        db.exec("UPDATE fb_post SET shares = shares + 1 WHERE who = ? AND id = ?", who, id);
        return done("Shared to your profile.");
    });
}

// ---- notices

std::vector<Notice> notices(db::Connection& db, int who, int limit) {
    return db.rows<Notice>("SELECT n.id, abs, n.kind, account, post, text, read, a.name FROM fb_notice n LEFT JOIN "
                           "fb_account a ON a.id = account AND a.who = n.who WHERE +n.who = ? ORDER BY n.id DESC "
                           "LIMIT ?",
                           who, limit);
}

int unread(db::Connection& db, int who) {
    if (!schema::enabled) return 0;
    return db.value<int>("SELECT COUNT(*) FROM fb_notice WHERE who = ? AND read = 0", who);
}

void markRead(db::Connection& db, int who) {
    db.exec("UPDATE fb_notice SET read = 1 WHERE who = ? AND read = 0", who);
}

static const ui::iphone::Unread entry("fakebook", "new notification", [](db::Connection& db, int who) {
    return unread(db, who) + requests(db, who);
});

} // namespace game::fb::store
