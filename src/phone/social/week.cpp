#include "phone/social/week.h"

#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "music/streams/influence.h"
#include "phone/following/ceiling.h"
#include "phone/following/growth.h"
#include "phone/social/schema.h"
#include "phone/social/text.h"

#include <algorithm>
#include <cmath>

namespace game::social {

namespace ceiling = game::following::ceiling;

namespace {

constexpr int FRESH = 4; // weeks in which a post can go viral
constexpr double VIRAL_CHANCE = 0.03;
constexpr int MOST_COMMENTS = 20; // of one post

int64_t whole(double value) { return int64_t(std::floor(value)); }

int64_t gained(db::Connection& db, int who, const WeekState& state, int64_t followers, Platform platform) {
    return following::growth::gained(double(followers), state.popularity, state.level, chance(), platform,
                                     following::growth::reach(db, who));
}

// The two older feeds, whose followers stand with the character.
struct Feed {
    Platform platform;
    const char *table, *name;
    double likes; // for a new follower, on the newest post
};
constexpr Feed PHOTOS{Platform::INSTAGRAPH, "instagram", "INSTAGRAPH", 0.9},
    BLOG{Platform::X, "twitter", "TWITTER", 0.6};

void addLikes(db::Connection& db, int who, const Feed& feed, int64_t post, int64_t likes) {
    db.exec("UPDATE " + std::string(feed.table) + " SET likes = likes + ? WHERE who = ? AND id = ?", likes, who,
            post);
}

void grow(db::Connection& db, int who, const WeekState& state, const Feed& feed, int64_t followers) {
    int64_t gain = gained(db, who, state, followers, feed.platform);
    addFollowers(db, who, feed.platform, double(gain));
    int place = 0;
    for (int64_t post : db.rows<int64_t>(
             "SELECT id FROM " + std::string(feed.table) + " WHERE who = ? ORDER BY id DESC LIMIT 10", who))
        addLikes(db, who, feed, post, whole(double(gain) * feed.likes / ++place));
}

// The larger the following, the surer somebody writes something.
void comment(db::Connection& db, int who, const WeekState& state, Platform platform,
             const std::vector<int64_t>& posts, int64_t followers) {
    double eager = std::min(0.85, 0.25 + double(followers) / 1'000'000 * 0.1);
    for (size_t i = 0; i < std::min<size_t>(3, posts.size()); i++) {
        if (chance().fraction() >= eager) continue;
        int64_t written =
            db.value<int64_t>("SELECT COUNT(*) FROM social_comment WHERE who = ? AND platform = ? AND post = ?",
                              who, about(platform).key, posts[i]);
        int64_t more = std::min(chance().integer(1, 4), MOST_COMMENTS - written);
        text::insert(db, who, platform, posts[i], int(more), chance(), state.popularity);
    }
}

void shortVideos(db::Connection& db, int who, const WeekState& state) {
    struct Post {
        int64_t id, views, likes, comments, shares;
        bool viral;
        int week, year;
    };
    int64_t followers = game::followers(db, who, Platform::TICTOK);
    int64_t gain = gained(db, who, state, followers, Platform::TICTOK);
    std::vector<int64_t> posts;
    for (const Post& post : db.rows<Post>("SELECT id, views, likes, comments, shares, viral, month, year FROM "
                                          "tiktok_post WHERE who = ? ORDER BY id DESC LIMIT 10",
                                          who)) {
        posts.push_back(post.id);
        int64_t views = whole(double(gain) * 6 / double(posts.size())), likes = whole(double(views) * 0.1),
                comments = whole(double(likes) * 0.04), shares = whole(double(likes) * 0.02);
        bool viral = post.viral;
        int age = state.abs() - (post.year * 48 + post.week);
        if (!viral && age <= FRESH && chance().fraction() < VIRAL_CHANCE) {
            viral = true;
            int64_t times = chance().integer(4, 12);
            auto explode = [&](int64_t before, int64_t& now) { now = (before + now) * times - before; };
            explode(post.views, views);
            explode(post.likes, likes);
            explode(post.comments, comments);
            explode(post.shares, shares);
            double part = double(chance().integer(5, 15)) * 0.01;
            int64_t bonus =
                ceiling::damp(double(followers + gain), std::floor(double(followers) * part), state.level);
            gain += bonus;
            week::notify(
                db, who,
                i18n::english("TICTOK: A VIDEO WENT VIRAL +# {FOLLOWER|FOLLOWERS}", functions::comma(bonus)));
        }
        db.exec("UPDATE tiktok_post SET views = views + ?, likes = likes + ?, comments = comments + ?, shares = "
                "shares + ?, viral = ? WHERE who = ? AND id = ?",
                views, likes, comments, shares, viral, who, post.id);
    }
    addFollowers(db, who, Platform::TICTOK, double(gain));
    comment(db, who, state, Platform::TICTOK, posts, followers);
}

void olderFeed(db::Connection& db, int who, const WeekState& state, const Feed& feed, int64_t followers) {
    struct Post {
        int64_t id, likes;
        int week, year;
    };
    std::vector<int64_t> posts;
    for (const Post& post : db.rows<Post>("SELECT id, likes, month, year FROM " + std::string(feed.table) +
                                              " WHERE who = ? ORDER BY id DESC LIMIT 5",
                                          who)) {
        posts.push_back(post.id);
        int age = state.abs() - (post.year * 48 + post.week);
        if (posts.size() > 3 || age > FRESH || chance().fraction() >= VIRAL_CHANCE) continue;
        if (db.row<int>("SELECT 1 FROM social_viral WHERE who = ? AND platform = ? AND post = ?", who,
                        about(feed.platform).key, post.id))
            continue;
        addLikes(db, who, feed, post.id, post.likes * chance().integer(2, 6));
        double part = double(chance().integer(1, 4)) * 0.01;
        int64_t bonus = ceiling::damp(double(followers), std::floor(double(followers) * part), state.level);
        addFollowers(db, who, feed.platform, double(bonus));
        db.exec("INSERT INTO social_viral (who, platform, post, week) "
                "VALUES (?, ?, ?, ?)",
                who, about(feed.platform).key, post.id, state.abs());
        week::notify(db, who,
                     std::string(feed.name) +
                         i18n::english(": A POST WENT VIRAL +# {FOLLOWER|FOLLOWERS}", functions::comma(bonus)));
    }
    comment(db, who, state, feed.platform, posts, followers);
}

} // namespace

void growInstagram(db::Connection& db, int who, const WeekState& state) {
    grow(db, who, state, PHOTOS, state.igFollowers);
}

void growTwitter(db::Connection& db, int who, const WeekState& state) {
    grow(db, who, state, BLOG, state.twFollowers);
    if (schema::enabled) update(db, who, state);
}

void update(db::Connection& db, int who, const WeekState& state) {
    shortVideos(db, who, state);
    olderFeed(db, who, state, PHOTOS, state.igFollowers);
    olderFeed(db, who, state, BLOG, state.twFollowers);
}

static const week::pipeline::Part entries[] = {{"week.social.growInstagram", growInstagram},
                                               {"week.social.growTwitter", growTwitter}};

static void reach(db::Connection& db, int who, const WeekState& state,
                  game::listeners::audience::AudienceContext& streams) {
    if (!schema::enabled) return;
    streams.social += double(followers(db, who, Platform::TICTOK));
    streams.viralBoost =
        db.value<bool>("SELECT EXISTS (SELECT 1 FROM social_viral WHERE who = ? AND week = ?)", who, state.abs());
}
static const game::streams::Influence influence("social.week.reach", reach);

} // namespace game::social
