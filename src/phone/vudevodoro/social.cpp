#include "phone/vudevodoro/social.h"

#include "career/purse.h"
#include "career/record.h"
#include "core/decimals.h"
#include "core/i18n/i18n.h"
#include "core/scattered.h"
#include "engine/base/utf8.h"
#include "music/scene/catalog.h"
#include "phone/vudevodoro/bridge.h"
#include "phone/vudevodoro/counts.h"
#include "phone/vudevodoro/store.h"

#include <cmath>

namespace game::vudevodoro::social {

namespace {

constexpr int HOUR = 12; // of the week, for what the player does

bool exists(db::Connection& db, const char* table, const char* column, int who, int64_t id) {
    return db.value<bool>(
        "SELECT EXISTS (SELECT 1 FROM " + std::string(table) + " WHERE who = ? AND " + column + " = ?)", who, id);
}

// In the world that is held and in the save, so that the screen shows it and no later save takes it back.
void change(db::Connection& db, int who, int64_t track, double ScTrack::*count, const char* column, int by) {
    if (ScWorld* world = store::held(who))
        if (ScTrack* held = world->tracks.find(track)) held->*count = std::max(0.0, held->*count + by);
    counts::settleTrack(db, who, track);
    db.exec("UPDATE sc_track SET " + std::string(column) + " = MAX(0, " + column + " + ?) WHERE who = ? AND id = ?",
            by, who, track);
}

void changeFollowers(db::Connection& db, int who, int64_t artist, int by) {
    if (ScWorld* world = store::held(who))
        if (ScArtist* held = world->artists.find(artist)) held->followers = std::max(0.0, held->followers + by);
    counts::settleArtist(db, who, artist);
    db.exec("UPDATE sc_artist SET followers = MAX(0, followers + ?) WHERE who = ? AND id = ?", by, who, artist);
}

struct Request {
    std::string kind;
    int64_t artist = 0, track = 0;
    std::string state;
};

Outcome collab(db::Connection& db, int who, int64_t message, ScWorld& world, ScArtist& sender, Random& luck) {
    career::Record data = career::record(db, who);
    if (!data.alive()) return refuse("TOO LATE FOR THAT");
    if (Outcome paid = purse::pay(db, who, {.energy = COLLAB_ENERGY}); !paid)
        return refuse(i18n::fill("Not enough energy (# needed).", {COLLAB_ENERGY}), paid.lack);
    ScArtist* player = world.artists.find(PLAYER);
    if (!player) return refuse("Upload something first.");
    double skill = 0.1 + 0.9 * (data.lyrics + data.flow + data.prod + data.voice) / 400;
    double quality = std::clamp((skill + sender.talent) * 0.5 * (0.85 + 0.3 * luck.fraction()), 0.1, 1.15);
    std::string title = scene::catalog::title(luck);
    int64_t track = model::addTrack(world, luck, *player, "collab", {quality, title, 0, sender.id}).id;
    db.exec("UPDATE sc_dm SET state = 'accepted', track = ? WHERE who = ? AND id = ?", track, who, message);
    store::save(db, who, {world.events.back()});
    return done(i18n::fill("\"#\" with # is up. Their followers hear it too.", {title, sender.name}));
}

Outcome remix(db::Connection& db, int who, int64_t message, ScWorld& world, ScArtist& sender, int64_t original,
              Random& luck) {
    auto title = db.row<std::string>("SELECT title FROM sc_track WHERE who = ? AND id = ?", who, original);
    if (!title) return refuse("");
    double quality = std::clamp(sender.talent * (0.8 + 0.4 * luck.fraction()), 0.1, 1.15);
    model::addTrack(world, luck, sender, "remix", {quality, *title + " (" + sender.name + " Remix)"});
    db.exec("UPDATE sc_dm SET state = 'accepted' WHERE who = ? AND id = ?", who, message);
    store::save(db, who, {world.events.back()});
    return done(
        i18n::fill("# put the remix up. Their followers will find your original for a few weeks.", {sender.name}));
}

// A week's chances of new friends.
class Friends {
public:
    Friends(db::Connection& db, int who, ScWorld& world, ScArtist& player, Random& luck)
        : db(db), who(who), world(world), player(player), luck(luck) {}

    void followBack(int64_t id) {
        const ScArtist* artist = id == PLAYER ? nullptr : world.artists.find(id);
        if (!artist || artist->followers >= SMALL ||
            db.value<bool>(
                "SELECT EXISTS (SELECT 1 FROM sc_event WHERE who = ? AND actor = ? AND kind = 'follow' AND "
                "target = 0)",
                who, id))
            return;
        if (luck.fraction() < FOLLOW_BACK) gain(id, 1, "");
    }
    void thank(int64_t id, int64_t track) {
        const ScArtist* artist = world.artists.find(id);
        if (!artist || artist->stage < RISING || artist->quit() ||
            db.value<bool>("SELECT EXISTS (SELECT 1 FROM sc_dm WHERE who = ? AND kind = 'thanks' AND artist = ?)",
                           who, id))
            return;
        write(db, who, world.abs, "thanks", id, track, messageText("thanks", ""));
        gain(id, std::max(1.0, std::floor(0.02 * artist->followers)), "thanks");
    }

private:
    void gain(int64_t artist, double followers, const std::string& text) {
        player.followers += followers;
        store::log(db, who, {world.abs, HOUR, "follow", artist, PLAYER, 0, text});
    }
    db::Connection& db;
    int who;
    ScWorld& world;
    ScArtist& player;
    Random& luck;
};

// Now and then somebody who is about as well known asks for a song together.
void request(db::Connection& db, int who, const ScWorld& world, const ScArtist& player, Random& luck) {
    auto top = db.row<int64_t, std::string, double>(
        "SELECT id, title, plays FROM sc_track WHERE who = ? AND artist = 0 ORDER BY plays DESC, id DESC LIMIT 1",
        who);
    if (!top || openMessages(db, who) >= 2 || luck.fraction() > 0.22) return;
    double target = player.followers + 0.1 * player.reach + 50;
    std::vector<const ScArtist*> near;
    for (const ScArtist& artist : world.artists)
        if (!artist.player() && !artist.quit() && artist.followers >= 0.3 * target &&
            artist.followers <= 6 * target)
            near.push_back(&artist);
    if (near.empty()) return;
    int64_t sender = luck.pick(near)->id;
    if (db.value<bool>("SELECT EXISTS (SELECT 1 FROM sc_dm WHERE who = ? AND artist = ? AND abs > ?)", who, sender,
                       world.abs - 24))
        return;
    auto& [track, title, plays] = *top;
    bool remix = plays >= 300 && luck.fraction() < 0.4;
    std::string kind = remix ? "remix" : "collab";
    write(db, who, world.abs, kind, sender, remix ? track : 0, messageText(kind, title));
}

} // namespace

bool isFollowing(db::Connection& db, int who, int64_t artist) {
    return exists(db, "sc_follow", "artist", who, artist);
}
bool isLiked(db::Connection& db, int who, int64_t track) { return exists(db, "sc_like", "track", who, track); }
bool isReposted(db::Connection& db, int who, int64_t track) { return exists(db, "sc_repost", "track", who, track); }

Outcome follow(db::Connection& db, int who, int64_t artist) {
    if (artist == PLAYER) return refuse("");
    return store::act(db, [&]() -> Outcome {
        if (db.exec("DELETE FROM sc_follow WHERE who = ? AND artist = ?", who, artist)) {
            changeFollowers(db, who, artist, -1);
            return done("Unfollowed.");
        }
        db.exec("INSERT INTO sc_follow (who, artist, abs, checked) "
                "VALUES (?, ?, ?, 0)",
                who, artist, store::now(db, who));
        changeFollowers(db, who, artist, 1);
        return done("Following. Their uploads show in your feed.");
    });
}

Outcome like(db::Connection& db, int who, int64_t track) {
    return store::act(db, [&] {
        bool liked = db.exec("DELETE FROM sc_like WHERE who = ? AND track = ?", who, track) > 0;
        if (!liked)
            db.exec("INSERT INTO sc_like (who, track, abs) "
                    "VALUES (?, ?, ?)",
                    who, track, store::now(db, who));
        change(db, who, track, &ScTrack::likes, "likes", liked ? -1 : 1);
        return done();
    });
}

Outcome repost(db::Connection& db, int who, int64_t track) {
    return store::act(db, [&]() -> Outcome {
        auto artist = db.row<int64_t>("SELECT artist FROM sc_track WHERE who = ? AND id = ?", who, track);
        if (!artist) return refuse("");
        if (*artist == PLAYER) return refuse("You can't repost your own track.");
        if (db.exec("DELETE FROM sc_repost WHERE who = ? AND track = ?", who, track)) {
            change(db, who, track, &ScTrack::reposts, "reposts", -1);
            return done("Repost removed.");
        }
        int now = store::now(db, who);
        int stage =
            db.row<int>("SELECT stage FROM sc_artist WHERE who = ? AND id = ?", who, *artist).value_or(BEDROOM);
        db.exec("INSERT INTO sc_repost (who, track, abs, stage) VALUES (?, ?, ?, ?)", who, track, now, stage);
        change(db, who, track, &ScTrack::reposts, "reposts", 1);
        store::log(db, who, {now, HOUR, "repost", PLAYER, *artist, track, ""});
        return done(i18n::fill("Reposted. Your followers hear it for the next # weeks.", {REPOST_WEEKS}));
    });
}

Outcome comment(db::Connection& db, int who, int64_t track, const std::string& text, double at) {
    std::string kept = store::plain(engine::utf8::cutBytes(text, 80));
    if (kept.empty()) return refuse("");
    if (!career::record(db, who).alive()) return refuse("TOO LATE FOR THAT");
    return store::act(db, [&] {
        db.exec("INSERT INTO sc_comment (who, id, track, at, text, abs, checked) "
                "SELECT ?1, COALESCE(MAX(id), 0) + 1, ?2, ?3, ?4, ?5, 0 FROM sc_comment "
                "WHERE who = ?1",
                who, track, decimals(std::clamp(at, 0.0, 1.0), 3), kept, store::now(db, who));
        change(db, who, track, &ScTrack::comments, "comments", 1);
        return done("Comment posted.");
    });
}

std::vector<Comment> comments(db::Connection& db, int who, int64_t track) {
    return db.rows<Comment>("SELECT at, text, abs FROM sc_comment WHERE who = ? AND track = ? ORDER BY at, id", who,
                            track);
}

int openMessages(db::Connection& db, int who) {
    return db.value<int>("SELECT COUNT(*) FROM sc_dm WHERE who = ? AND state = 'open'", who);
}

std::string messageText(const std::string& kind, const std::string& title) {
    if (kind == "collab")
        return i18n::fill("yo, I've been listening to \"#\". your sound and mine on one track? let's cook.",
                          {title});
    if (kind == "remix")
        return i18n::fill("been playing \"#\" all week. can I put a remix of it up? I'll credit you.", {title});
    return "you reposted me when nobody knew my name. I won't forget it. Followed you back.";
}

void write(db::Connection& db, int who, int abs, const std::string& kind, int64_t artist, int64_t track,
           const std::string& text) {
    db.exec("INSERT INTO sc_dm (who, id, abs, kind, artist, track, state, text) "
            "SELECT ?1, COALESCE(MAX(id), 0) + 1, ?2, ?3, ?4, ?5, ?6, ?7 FROM sc_dm WHERE who = ?1",
            who, abs, kind, artist, track, kind == "thanks" ? "info" : "open", store::plain(text));
}

Outcome answer(db::Connection& db, int who, int64_t message, bool accept) {
    return store::act(db, [&]() -> Outcome {
        auto request =
            db.row<Request>("SELECT kind, artist, track, state FROM sc_dm WHERE who = ? AND id = ?", who, message);
        if (!request || request->state != "open") return refuse("This message has been answered.");
        if (!accept) {
            db.exec("UPDATE sc_dm SET state = 'declined' WHERE who = ? AND id = ?", who, message);
            return done("Declined.");
        }
        if (request->kind == "scout") return bridge::scoutOffer(db, who, message);
        ScWorld* world = store::world(db, who);
        if (!world) return refuse("");
        ScArtist* sender = world->artists.find(request->artist);
        if (!sender) return refuse("They are no longer on VudevOdoro.");
        ChartRandom luck((world->seed * 17 + world->abs * 31 + message * 7919) % 2147483646 + 1);
        if (request->kind == "collab") return collab(db, who, message, *world, *sender, luck);
        if (request->kind == "remix") return remix(db, who, message, *world, *sender, request->track, luck);
        return refuse("");
    });
}

void before(db::Connection& db, int who, ScWorld& world) {
    world.watch.clear();
    auto followed = db.same<int64_t>("SELECT artist FROM sc_follow WHERE who = ?", who);
    world.watch.insert(followed->begin(), followed->end());
    world.boosts.clear();

    const ScArtist* player = world.artists.find(PLAYER);
    if (double audience = player ? player->followers + player->reach : 0; audience > 0)
        for (auto& [track, abs] : db.rows<int64_t, int>(
                 "SELECT track, abs FROM sc_repost WHERE who = ? AND abs >= ?", who, world.abs - REPOST_WEEKS))
            world.boosts[track].push_back({audience, REPOST_SHARE, abs + REPOST_WEEKS});
    constexpr int WEEKS = REMIX_WEEKS + 4; // after the request was written
    for (auto& [artist, track, abs] :
         db.rows<int64_t, int64_t, int>("SELECT artist, track, abs FROM sc_dm INDEXED BY sc_dm_remix WHERE who = ? "
                                        "AND kind = 'remix' AND state = 'accepted' AND "
                                        "abs >= ? ORDER BY id",
                                        who, world.abs - WEEKS))
        if (const ScArtist* sender = world.artists.find(artist))
            world.boosts[track].push_back({sender->followers, REMIX_SHARE, abs + WEEKS});
}

void after(db::Connection& db, int who, ScWorld& world, const std::vector<ScEvent>&) {
    ScArtist* player = world.artists.find(PLAYER);
    if (!player) return;
    ChartRandom luck = scattered((world.seed * 7 + int64_t(world.abs) * 104723) % 2147483646 + 1);
    Friends friends(db, who, world, *player, luck);
    auto followed =
        db.same<int64_t>("SELECT artist FROM sc_follow WHERE who = ? AND checked = 0 ORDER BY rowid", who);
    for (int64_t artist : *followed) friends.followBack(artist);
    if (!followed->empty()) db.exec("UPDATE sc_follow SET checked = 1 WHERE who = ? AND checked = 0", who);
    for (int64_t artist :
         db.rows<int64_t>("SELECT artist FROM sc_comment c CROSS JOIN sc_track t ON t.who = c.who AND "
                          "t.id = track WHERE c.who = ? AND checked = 0 ORDER BY c.id",
                          who))
        friends.followBack(artist);
    db.exec("UPDATE sc_comment SET checked = 1 WHERE who = ? AND checked = 0", who);
    auto early = db.same<int64_t>("SELECT track FROM sc_repost WHERE who = ? AND stage <= ? ORDER BY rowid", who,
                                  int(BUZZING));
    for (int64_t track : *early)
        if (auto artist = db.row<int64_t>("SELECT artist FROM sc_track WHERE who = ? AND id = ?", who, track))
            friends.thank(*artist, track);
    db.exec("UPDATE sc_dm SET state = 'expired' WHERE who = ? AND state = 'open' AND abs < ?", who,
            world.abs - DM_WEEKS);
    if (career::record(db, who).free()) request(db, who, world, *player, luck);
}

} // namespace game::vudevodoro::social
