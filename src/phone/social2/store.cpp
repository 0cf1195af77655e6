#include "phone/social2/store.h"

#include "career/audience.h"
#include "career/fee.h"
#include "career/genres.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/ties.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "music/era/store.h"
#include "music/scene/schema.h"
#include "music/songs/record.h"
#include "phone/following/growth.h"
#include "phone/social/network.h"
#include "phone/social2/schema.h"
#include "phone/social2/sounds.h"

#include <algorithm>
#include <cmath>

namespace game::social2::store {

using career::Record;
using model::Need;
using model::PostKind;

namespace {

int64_t whole(double value) { return int64_t(std::floor(value)); }

const difficulty::profiles::DifficultyProfile& profileOf(db::Connection& db, int who) {
    return difficulty::profiles::get(career::record(db, who).level);
}

} // namespace

bool active(db::Connection& db, int who) { return schema::enabled && !era::store::isAnalog(db, who); }

// ---- the standing on a platform

Meta meta(db::Connection& db, int who, Platform platform) {
    return db
        .row<Meta>("SELECT verified, button, trust, earnings, lastSponsored FROM social2_meta WHERE who = ? AND "
                   "platform = ?",
                   who, about(platform).key)
        .value_or(Meta{});
}

SocialAccount account(db::Connection& db, int who, Platform platform) {
    auto [posts, views, likes] =
        db.row<int64_t, int64_t, int64_t>(
              "SELECT COUNT(*), SUM(views), SUM(likes) FROM social2_post WHERE who = ? AND platform = ?", who,
              about(platform).key)
            .value();
    return {meta(db, who, platform), followers(db, who, platform), posts, views, likes};
}

int64_t following(db::Connection& db, int who) {
    return db.value<int64_t>("SELECT COUNT(*) FROM rappers WHERE who = ? AND relationship > 90", who);
}

std::vector<Post> posts(db::Connection& db, int who, Platform platform,
                        const std::set<std::string, std::less<>>& kinds, size_t limit) {
    std::vector<Post> posts = db.rows<Post>(
        "SELECT id, kind, caption, views, weekViews, likes, comments, shares, year, week, songId, extra, outcome, "
        "expires FROM social2_post WHERE who = ? AND platform = ? ORDER BY id DESC LIMIT ?",
        who, about(platform).key, limit * 3);
    if (!kinds.empty()) std::erase_if(posts, [&](const Post& post) { return !kinds.contains(post.kind); });
    if (posts.size() > limit) posts.resize(limit);
    return posts;
}

std::vector<Week> weeks(db::Connection& db, int who, Platform platform, int count) {
    std::vector<Week> weeks = db.rows<Week>("SELECT abs, views, followers, money FROM social2_week WHERE who = ? "
                                            "AND platform = ? ORDER BY abs DESC LIMIT ?",
                                            who, about(platform).key, count);
    std::ranges::reverse(weeks);
    return weeks;
}

// ---- songs in short videos

std::vector<SoundEntry> sounds(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    std::vector<SoundEntry> found;
    for (auto [song, creations, peak, push, pushWeeks, weeks] : sounds::read(db, who)) {
        auto title = db.row<std::string>("SELECT title FROM songs WHERE who = ? AND id = ?", who, song);
        if (!title) continue;
        std::string_view state = double(creations) >= 0.98 * double(peak) && creations > 100 ? "TRENDING"
                                 : double(creations) < 0.8 * double(peak)                    ? "FADING"
                                 : creations > 0                                             ? "RISING"
                                                                                             : "NEW";
        found.push_back(
            {song, std::move(*title), creations, peak, model::soundLift(double(creations)), state, int(pushWeeks)});
    }
    std::ranges::stable_sort(found, std::greater(), &SoundEntry::creations);
    return found;
}

listeners::audience::ItemBoosts boosts(db::Connection& db, int who) {
    listeners::audience::ItemBoosts boosts;
    if (!active(db, who)) return boosts;
    for (const sounds::Sound& sound : sounds::read(db, who))
        if (sound.creations > 0)
            boosts[{listeners::audience::Kind::SONG, sound.song}] = model::soundLift(double(sound.creations));
    return boosts;
}

// ---- what people talk about

static std::string hashtag(std::string text) {
    std::erase_if(text, [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); });
    return "#" + text;
}

static std::optional<std::string> rival(db::Connection& db, int who) {
    if (!db.has("rival")) return {};
    return db.row<std::string>("SELECT name FROM rival WHERE who = ? AND state = 'beef' ORDER BY rowid", who);
}

// The two strongest songs of the scene with their artists.
static std::vector<std::tuple<std::string, std::string>> leaders(db::Connection& db, int who) {
    constexpr size_t TOLD = 2;
    if (!db.has("heard_songs")) return {};
    std::vector<std::tuple<std::string, std::string>> leaders;
    auto heard = scene::schema::heard(db, who, scene::catalog::Kind::SONGS);
    for (const scene::schema::Heard* song : scene::schema::strongest(*heard, TOLD))
        if (auto name = db.row<std::string>("SELECT name FROM npc_artist WHERE id = ?", song->artist))
            leaders.emplace_back(song->title, *name);
    return leaders;
}

std::vector<std::string> trending(db::Connection& db, int who) {
    constexpr size_t LONGEST = 34, CUT = 32;
    std::vector<std::string> topics;
    if (auto name = rival(db, who)) topics.push_back(hashtag(*name) + "Beef");
    if (auto shares = era::store::shares(db, who)) {
        std::string genre(era::store::leader(*shares).genre);
        std::erase(genre, '-');
        topics.push_back("#" + genre + "Era");
    }
    for (auto& [title, artist] : leaders(db, who)) {
        topics.push_back(hashtag(title));
        topics.push_back(artist);
    }
    std::string name = career::record(db, who).name;
    int stories = 2;
    for (auto& [kind, text] : db.rows<std::string, std::string>(
             "SELECT kind, headline FROM news WHERE who = ? ORDER BY id DESC LIMIT ?", who, 5 * stories)) {
        std::string headline = i18n::tr(social::network::forEverybody(kind, text, name));
        if (headline.empty() || stories-- <= 0) continue;
        if (headline.size() > LONGEST) headline = engine::utf8::cutBytes(headline, CUT) + "...";
        topics.push_back(headline);
    }
    topics.push_back("#NewMusicFriday");
    topics.push_back(hashtag(name.empty() ? "Glowmont" : name));
    return topics;
}

// ---- what can be posted

int64_t price(db::Connection& db, int who, int64_t cash) { return whole(double(cash) * profileOf(db, who).prices); }

static std::optional<PostTarget> newestSong(db::Connection& db, int who, int since = 0) {
    auto newest = songs::released(db, who, 1);
    if (newest.empty() || newest[0].abs() < since) return {};
    return PostTarget{.songId = newest[0].id, .title = newest[0].title};
}

std::string captionSubject(db::Connection& db, int who, const PostTarget& target) {
    constexpr int NEW = 12; // weeks
    if (!target.subject().empty()) return target.subject();
    auto song = newestSong(db, who, career::record(db, who).abs() - NEW);
    return song ? song->title : "";
}

static Check found(std::optional<PostTarget> target, const char* otherwise) {
    if (!target) return {refuse(otherwise)};
    return {done(), std::move(*target)};
}

static Check targetOf(db::Connection& db, int who, const PostKind& kind, int now) {
    constexpr int RELEASE_WEEKS = 2, FRIEND = 50;
    switch (kind.need) {
    case Need::SONG: return found(newestSong(db, who), "RELEASE A SONG FIRST");
    case Need::RELEASE: return found(newestSong(db, who, now - RELEASE_WEEKS), "ONLY IN A RELEASE WEEK");
    case Need::UNRELEASED:
    case Need::TWO_SONGS: {
        auto songs = db.rows<int64_t, std::string>(
            "SELECT id, title FROM songs WHERE who = ? AND released = 0 ORDER BY id DESC LIMIT 2", who);
        bool two = kind.need == Need::TWO_SONGS;
        if (songs.size() < (two ? 2 : 1))
            return {refuse(two ? "NEEDS TWO UNRELEASED SONGS" : "NO UNRELEASED SONG")};
        PostTarget target{.songId = std::get<0>(songs[0]), .title = std::get<1>(songs[0])};
        if (two) std::tie(target.songB, target.titleB) = songs[1];
        return {done(), target};
    }
    case Need::ARTIST: {
        auto artist = db.row<int64_t, std::string, int64_t>(
            "SELECT id, name, price FROM rappers WHERE who = ? AND relationship >= ? ORDER BY relationship DESC, "
            "price DESC",
            who, FRIEND);
        if (!artist) return {refuse("NEEDS A FRIEND (RELATIONSHIP 50+)")};
        PostTarget target;
        std::tie(target.rapperId, target.artist, target.price) = *artist;
        return {done(), target};
    }
    case Need::BEEF: {
        auto name = rival(db, who);
        if (!name) return {refuse("NO BEEF RIGHT NOW")};
        return {done(), {.artist = *name}};
    }
    case Need::NOTHING: break;
    }
    if (kind.cooldown > 0) return {done(), {.artist = std::string(model::brand(now))}};
    return {done()};
}

Check check(db::Connection& db, int who, Platform platform, std::string_view key) {
    const PostKind* kind = model::find(platform, key);
    Record me = career::record(db, who);
    if (!active(db, who) || !kind || !me.exists()) return {refuse("")};
    if (!me.alive()) return {refuse("TOO LATE FOR THAT")};
    if (!me.free()) return {refuse("NOT FROM PRISON")};
    if (me.energy < kind->energy)
        return {refuse("NEEDS " + std::to_string(kind->energy) + " ENERGY", Outcome::Lack::ENERGY)};
    if (me.cash < price(db, who, kind->cash)) return {refuse("NOT ENOUGH CASH", Outcome::Lack::CASH)};
    if (followers(db, who, platform) < kind->minFollowers)
        return {refuse("NEEDS " + functions::comma(kind->minFollowers) + " FOLLOWERS")};
    int left = kind->cooldown > 0 ? meta(db, who, platform).lastSponsored + kind->cooldown - me.abs() : 0;
    if (left > 0) return {refuse(i18n::english("AGAIN IN # {WEEK|WEEKS}", left))};
    return targetOf(db, who, *kind, me.abs());
}

// ---- posting

void addHype(db::Connection& db, int who, int64_t song) {
    constexpr int MOST = 6;
    if (db.exec("UPDATE release_plan SET level = MIN(level + 1, ?) WHERE who = ? AND id = ? AND kind = 'teaser'",
                MOST, who, song) == 0)
        db.exec("INSERT INTO release_plan (who, id, kind, year, week, level) "
                "SELECT who, ?, 'teaser', year, week, 1 FROM data WHERE who = ?",
                song, who);
}

namespace {

// A post on its way: what it reaches, and what it says to the player.
struct Effect {
    const PostKind& kind;
    const PostTarget& target;
    Record me;
    int64_t followers, views;
    std::string message;
};

void listeners(db::Connection& db, int who, const PostKind& kind) {
    double fans = kind.key == "spaces" ? 0.01 * audience::now(db, who).fans : 0;
    if (kind.loyalty != 0) audience::change(db, who, {.fans = fans, .loyalty = kind.loyalty});
}

void sponsor(db::Connection& db, int who, Effect& effect) {
    int64_t pay =
        career::fairFee(db, who, double(effect.followers) * 0.02 * difficulty::profiles::get(effect.me.level).pay);
    purse::earn(db, who, pay);
    db.exec("UPDATE social2_meta SET trust = MAX(trust - 0.15, 0.4), lastSponsored = ? WHERE who = ? AND platform "
            "= ?",
            effect.me.abs(), who, about(effect.kind.platform).key);
    effect.message = "SPONSORED POST: +$" + functions::comma(pay);
}

// The song begins its way through other people's videos, or is pushed on it.
void sound(db::Connection& db, int who, const Effect& effect) {
    constexpr int PUSH = 180, PUSH_WEEKS = 3;
    int64_t song = effect.target.songId;
    std::vector<sounds::Sound> all = sounds::read(db, who);
    auto known = std::ranges::find(all, song, &sounds::Sound::song);
    if (effect.kind.key == "snippet") {
        if (known == all.end()) all.push_back({.song = song, .creations = whole(double(effect.views) * 0.01)});
    } else {
        int64_t videos = whole(double(effect.views) * 0.02);
        if (known == all.end()) known = all.insert(known, {.song = song, .peak = videos});
        known->creations += videos;
        known->push = PUSH;
        known->pushWeeks = PUSH_WEEKS;
    }
    sounds::write(db, who, std::move(all));
}

void sideEffects(db::Connection& db, int who, Effect& effect) {
    std::string_view key = effect.kind.key;
    listeners(db, who, effect.kind);
    if (key == "sponsored") sponsor(db, who, effect);
    if (effect.target.rapperId > 0) ties::change(db, who, effect.target.rapperId, 3);
    if (key == "subtweet")
        db.exec("UPDATE rival SET heat = MIN(heat + 10, 100) WHERE who = ? AND state = 'beef'", who);
    if (key == "snippet" || key == "poll") addHype(db, who, effect.target.songId);
    if (key == "snippet" || key == "challenge") sound(db, who, effect);
}

} // namespace

Posted post(db::Connection& db, int who, Platform platform, std::string_view key, const Writing& writing) {
    return db::transaction::run(db, [&]() -> Posted {
        Check allowed = check(db, who, platform, key);
        if (!allowed) return {allowed};
        const PostKind& kind = *model::find(platform, key);
        const PostTarget& target = allowed.target;
        Record me = career::record(db, who);
        int64_t followers = store::followers(db, who, platform);
        Random& random = writing.random ? *writing.random : chance();

        std::string_view outcome = kind.risky ? model::risk(random) : "";
        double luck = (0.6 + random.fraction()) * (outcome == "viral" ? 4 : 1);
        int64_t base = followers + whole(0.2 * double(target.price));
        int64_t views = model::reach(kind, double(base), me.popularity, luck);
        if (writing.reach != 1) views = whole(double(views) * writing.reach);
        views = std::min(views, whole(model::online(me.year)));
        double eager = model::engagement(double(followers), me.popularity, meta(db, who, platform).trust);
        int64_t likes = whole(double(views) * eager);
        int64_t comments = whole(double(likes) * (0.03 + 0.05 * random.fraction()));
        int64_t shares = whole(double(likes) * (0.05 + 0.1 * random.fraction()));

        double come = model::newcomers(double(followers), double(following::growth::reach(db, who)));
        int64_t won = whole(double(model::followersWon(kind, double(views))) * come);
        Effect effect{
            kind,  target,
            me,    followers,
            views, engine::utf8::upper(kind.name + i18n::english(": # {VIEW|VIEWS}", functions::comma(views)))};
        if (outcome == "ratio") {
            won = -whole(double(followers) * 0.02);
            career::addPopularity(db, who, -1);
            effect.message = i18n::english("RATIOED! # {FOLLOWER|FOLLOWERS}", functions::comma(won));
        } else if (outcome == "viral") {
            won *= 3;
            effect.message = i18n::english("IT WENT VIRAL! +# {FOLLOWER|FOLLOWERS}", functions::comma(won));
        }

        Outcome paid = purse::pay(db, who, {.cash = price(db, who, kind.cash), .energy = kind.energy});
        if (!paid) return {paid};
        addFollowers(db, who, platform, double(won));
        sideEffects(db, who, effect);

        std::string caption = writing.caption;
        if (caption.empty()) caption = model::caption(key, random, captionSubject(db, who, target), target.titleB);
        db.exec("INSERT INTO social2_post (who, id, platform, kind, caption, views, weekViews, likes, comments, "
                "shares, year, week, songId, extra, outcome, expires) "
                "VALUES (?, NULL, ?, ?, ?, ?5, ?5, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                who, about(platform).key, key, caption, views, likes, comments, shares, me.year, me.week,
                target.songId, target.artist.empty() ? target.titleB : target.artist, outcome,
                kind.expires > 0 ? me.abs() + kind.expires : 0);
        int64_t id = db.lastId();
        // The week's history, which the weekly run began with what older posts still get.
        db.exec("UPDATE social2_week SET views = views + ? WHERE who = ? AND platform = ? AND abs = ?", views, who,
                about(platform).key, me.abs());
        return {done(effect.message), id};
    });
}

} // namespace game::social2::store
