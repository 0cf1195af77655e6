#include "music/collab/store.h"

#include "career/news.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/batch.h"
#include "core/random.h"
#include "core/releases.h"
#include "music/collab/schema.h"
#include "music/collab/strings.h"
#include "music/era/store.h"
#include "music/scene/schema.h"

#include <algorithm>
#include <set>
#include <unordered_map>

namespace game::collab::store {

using model::Rival;

namespace {

constexpr auto ALBUM =
    "SELECT c.album, artist, rapper, c.name, split, startedAbs, releasedAbs, income, share, a.name "
    "FROM collab_album c JOIN albums a ON a.who = c.who AND a.id = c.album WHERE c.who = ? ";
constexpr auto OFFER = "SELECT id, rapper, name, split, expiresAbs FROM collab_offer WHERE who = ? ";

// A feud that still runs weighs more than any that is over.
std::unordered_map<int64_t, Rival> rivals(db::Connection& db, int who) {
    std::unordered_map<int64_t, Rival> found;
    if (!db.has("rival")) return found;
    for (auto& [rapper, state] :
         db.rows<int64_t, std::string>("SELECT rapper, state FROM rival WHERE who = ? ORDER BY id", who)) {
        Rival& now = found.try_emplace(rapper, Rival::NEVER).first->second;
        if (now != Rival::BEEF) now = state == "beef" ? Rival::BEEF : Rival::OVER;
    }
    return found;
}

} // namespace

std::vector<CollabCandidate> candidates(db::Connection& db, int who) {
    auto feuds = rivals(db, who);
    std::unordered_map<int64_t, int64_t> artists;
    if (scene::schema::enabled)
        for (auto [id, rapper] : db.rows<int64_t, int64_t>(
                 "SELECT id, rapper FROM npc_artist WHERE who = ? AND rapper > 0 ORDER BY id", who))
            artists.try_emplace(rapper, id);
    std::vector<CollabCandidate> all =
        db.rows<CollabCandidate>("SELECT id, name, COALESCE(price, 0), COALESCE(relationship, 0), 0, 0, 0 FROM "
                                 "rappers WHERE who = ? ORDER BY "
                                 "price DESC, id",
                                 who);
    for (CollabCandidate& each : all) {
        if (auto feud = feuds.find(each.rapper); feud != feuds.end()) each.rivalState = feud->second;
        if (auto artist = artists.find(each.rapper); artist != artists.end()) each.artist = artist->second;
        each.eligible = model::eligible(each.relationship, each.rivalState);
    }
    return all;
}

std::vector<CollabCandidate> eligibleArtists(db::Connection& db, int who) {
    std::vector<CollabCandidate> found = candidates(db, who);
    std::erase_if(found, [](const CollabCandidate& each) { return !each.eligible; });
    return found;
}

std::vector<Offer> offers(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return db.rows<Offer>(std::string(OFFER) + "ORDER BY id", who);
}
std::optional<Offer> offer(db::Connection& db, int who, int64_t id) {
    if (!schema::enabled) return {};
    return db.row<Offer>(std::string(OFFER) + "AND id = ?", who, id);
}

std::vector<CollabAlbum> albums(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return db.rows<CollabAlbum>(std::string(ALBUM) + "ORDER BY c.album DESC", who);
}
std::optional<CollabAlbum> partnerOf(db::Connection& db, int who, int64_t album) {
    if (!schema::enabled) return {};
    return db.row<CollabAlbum>(std::string(ALBUM) + "AND c.album = ?", who, album);
}

std::vector<UnreleasedAlbum> unreleasedAlbums(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return db.rows<UnreleasedAlbum>(
        "SELECT id, name, (SELECT COUNT(*) FROM songs WHERE songs.who = albums.who AND (album = albums.id OR "
        "album2 = albums.id)) FROM albums WHERE who = ?1 AND released = 0 AND id > 1 AND id NOT IN (SELECT album "
        "FROM collab_album WHERE who = ?1) ORDER BY id DESC",
        who);
}

CollabTotals totals(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return db
        .row<CollabTotals>(
            "SELECT COUNT(*), SUM(releasedAbs > 0), SUM(income), SUM(share) FROM collab_album WHERE who = ?", who)
        .value_or(CollabTotals{});
}

// ---- an agreement

Outcome tag(db::Connection& db, int who, int64_t album, int64_t rapper, std::optional<double> split) {
    if (!schema::enabled) return refuse(strings::RELATIONSHIP_NEEDED);
    return db::transaction::run(db, [&]() -> Outcome {
        std::vector<CollabCandidate> all = candidates(db, who);
        auto partner = std::ranges::find(all, rapper, &CollabCandidate::rapper);
        if (partner == all.end()) return refuse(strings::NO_PARTNER);
        if (!partner->eligible) return refuse(strings::RELATIONSHIP_NEEDED);
        auto released = db.row<bool>("SELECT released FROM albums WHERE who = ? AND id = ?", who, album);
        if (!released) return refuse("NO ALBUM");
        if (*released) return refuse("ALBUM RELEASED");
        if (partnerOf(db, who, album)) return refuse("ALREADY TAGGED");
        db.exec("INSERT INTO collab_album (who, album, artist, rapper, name, split, startedAbs, releasedAbs) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, 0)",
                who, album, partner->artist, rapper, partner->name, split.value_or(model::OFFER_SPLIT),
                week::state::stored(db, who).abs());
        return done();
    });
}

Outcome acceptOffer(db::Connection& db, int who, int64_t id, int64_t album, std::optional<double> split) {
    if (!schema::enabled) return refuse(strings::RELATIONSHIP_NEEDED);
    return db::transaction::run(db, [&]() -> Outcome {
        auto made = offer(db, who, id);
        if (!made) return refuse("NO OFFER");
        if (Outcome agreed = tag(db, who, album, made->rapper, split.value_or(made->split)); !agreed) return agreed;
        declineOffer(db, who, id);
        return done();
    });
}

bool declineOffer(db::Connection& db, int who, int64_t id) {
    if (!schema::enabled) return false;
    db.exec("DELETE FROM collab_offer WHERE who = ? AND id = ?", who, id);
    return true;
}

// ---- the release

void release(db::Connection& db, int who, int64_t id, int64_t units) {
    auto album = partnerOf(db, who, id);
    if (!album) return;
    StoredWeek now = week::state::stored(db, who);
    db.exec("UPDATE collab_album SET releasedAbs = ? WHERE who = ? AND album = ?", now.abs(), who, id);
    if (!scene::schema::enabled || album->artist <= 0) return;
    // The partner's part of the orders stands in the charts under the partner's own name.
    if (int64_t part = model::shareOf(units, 1 - album->split / 100); part > 0)
        db.exec("INSERT INTO npc_albums (who, artist, title, genre, t0, strength) VALUES (?1, ?2, ?3, "
                "COALESCE((SELECT genre FROM npc_artist WHERE id = ?2), 'Hip-Hop'), ?4, ?5)",
                who, album->artist, album->title, now.abs(), part);
    career::report(db, who, now.year, now.week, "collab",
                   strings::RELEASED(career::record(db, who).name, album->name, album->title), album->artist);
}

// ---- the week

namespace {

struct Song {
    int64_t id, streams, label;
};

// The partner's fans listen, the album sells for it, and both are paid. Once there is a newer one they play that.
void earn(db::Connection& db, int who, const CollabAlbum& album, bool newest, int now, WeekTotals& totals) {
    auto price =
        db.row<int64_t>("SELECT COALESCE(price, 0) FROM rappers WHERE who = ? AND id = ?", who, album.rapper);
    double roll = chance().fraction();
    int64_t streams = model::partnerStreams(price.value_or(0), std::max(0, now - album.releasedAbs), roll);
    if (streams == 0) return;
    if (!newest) streams = 0;

    std::vector<Song> songs =
        db.rows<Song>("SELECT id, COALESCE(newviews, 0), COALESCE(label, 0) FROM songs WHERE who "
                      "= ?1 AND released = 1 AND (album = ?2 OR album2 = ?2)",
                      who, album.album);
    int64_t each = songs.empty() ? 0 : streams / int64_t(songs.size()), own = 0, brought = 0;
    std::vector<std::tuple<int64_t, int64_t, int64_t, int64_t>> gains;
    for (const Song& song : songs) {
        own += model::payFor(song.streams, song.label);
        brought += model::payFor(each, song.label);
        if (each > 0) gains.emplace_back(song.id, each, each, each);
    }
    using db::batch::ADD;
    db::batch::updateMany(db, who, "songs", gains, {{"views", ADD}, {"newviews", ADD}, {"views2", ADD}});
    db.exec("UPDATE albums SET sales = sales + ?1, newSales = newSales + ?1 WHERE who = ?2 AND id = ?3 AND "
            "released = 1 AND type <> ?4",
            model::unitsFor(streams), who, album.album, releases::MIXTAPE);

    int64_t share = model::shareOf(own + brought, 1 - album.split / 100);
    totals.earn("COLLABORATIONS", brought);
    totals.spend("COLLABORATION PARTNERS", share);
    db.exec("UPDATE collab_album SET income = income + ?, share = share + ? WHERE who = ? AND album = ?", brought,
            share, who, album.album);
}

void makeOffer(db::Connection& db, int who, const WeekState& state) {
    int now = state.abs(), last = db.value<int>("SELECT lastOfferAbs FROM collab_state WHERE who = ?", who);
    db.exec("DELETE FROM collab_offer WHERE who = ? AND expiresAbs <= ?", who, now);
    std::optional<int> since = last > 0 ? std::optional(now - last) : std::nullopt;
    double likely = model::offerChance(state.fameTier, since);
    if (likely == 0 || !state.free() || chance().fraction() >= likely) return;
    std::vector<CollabCandidate> artists = eligibleArtists(db, who);
    int year = week::state::stored(db, who).year; // a new one may have begun
    std::erase_if(artists, [left = era::store::leftContacts(db, who, year)](const CollabCandidate& artist) {
        return left.contains(artist.rapper); // the stage
    });
    if (artists.empty()) return;
    const CollabCandidate& artist = chance().pick(artists);
    db.exec("INSERT INTO collab_offer (who, rapper, name, split, madeAbs, expiresAbs) VALUES (?, ?, ?, ?, ?, ?)",
            who, artist.rapper, artist.name, model::OFFER_SPLIT, now, now + model::OFFER_WEEKS);
    db.exec("INSERT OR REPLACE INTO collab_state (who, lastOfferAbs) VALUES (?, ?)", who, now);
    week::notify(db, who, strings::OFFERED(artist.name), week::Weight::NEWS, "collabs");
}

} // namespace

void weekly(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!schema::enabled) return;
    std::set<int64_t> partners;
    for (const CollabAlbum& album :
         db.rows<CollabAlbum>(std::string(ALBUM) + "AND releasedAbs > 0 AND releasedAbs >= ? ORDER BY releasedAbs "
                                                   "DESC, c.album DESC",
                              who, state.abs() - model::MAX_AGE))
        earn(db, who, album, partners.insert(album.rapper).second, state.abs(), totals);
    makeOffer(db, who, state);
}

static const week::pipeline::Part part("collab.store.weekly", weekly);

} // namespace game::collab::store
