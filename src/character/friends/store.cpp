/*
 * Keeps the dealings between a player and the artists stored in the rappers table. A caller takes
 * actions from things() and hands one to act(), which sizes the effect with change(), takes the
 * energy and writes the result through meet(). Favors go another way: can() checks them, and ask()
 * checks again before it spends relationship on them. The methods act(), ask(), rename() and
 * answer() take an id and load the artist inside a transaction, so they work from the stored row
 * and not from a copy the caller holds.
 */
#include "character/friends/store.h"

#include "career/era.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/ties.h"
#include "character/relationship/rules.h"
#include "character/relationship/store.h"
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "core/random.h"
#include "engine/base/utf8.h"

#include <algorithm>
#include <cmath>

namespace game::friends::store {

using namespace catalog;

namespace {

// The columns stand in the order of Artist's fields, so songs ends up in contacts. The trailing
// space lets callers append further conditions that begin with AND.
constexpr const char* ARTIST = "SELECT id, name, price, relationship, songs FROM rappers WHERE who = ? ";
constexpr const char* NOBODY = "No such artist.";

// Rounds down to one decimal: 10 / 3 becomes 3.3. The tiny addend keeps a product that floating
// point left just under a whole number from losing a tenth.
double tenths(double value) { return std::floor(value * 10 + 1e-6) / 10; }

// Both act() and answer() end here. The raised count is the divisor in change(), so the next gain
// from act() is smaller.
void meet(db::Connection& db, int who, int64_t artist, double by) { // once more this week
    ties::change(db, who, artist, by);
    db.exec("UPDATE rappers SET songs = songs + 1 WHERE who = ? AND id = ?", who, artist);
}

int availableAbs(db::Connection& db, int who, int64_t artist, const FavorDef& favor) {
    return db.value<int>("SELECT availableAbs FROM artist_favors WHERE who = ? AND rapperId = ? AND kind = ?", who,
                         artist, favor.kind);
}

} // namespace

std::optional<Artist> artist(db::Connection& db, int who, int64_t id) {
    return db.row<Artist>(std::string(ARTIST) + "AND id = ?", who, id);
}

// Leaves artists with a negative relationship as they are. Once reach is 1, introduction() no
// longer counts the artist as a stranger.
void visit(db::Connection& db, int who, int64_t id) {
    db.exec("UPDATE rappers SET reach = 1 WHERE who = ? AND id = ? AND relationship >= 0", who, id);
}

// The highest threshold is tested first, so 65 falls in the first group and 64.9 in the second.
// Below 0 the span is empty.
std::span<const FriendAction> things(double relationship) {
    if (relationship >= 65) return WITH_FRIENDS;
    if (relationship >= 35) return WITH_OTHERS;
    if (relationship >= 0) return WITH_RIVALS;
    return {};
}

// A change of 0 marks the action that lifts the relationship to PEACE and never lowers it. A loss
// stops at 0: at 3, a change of -5 gives -3. A gain is divided by the contacts and stops at 100:
// 10 on the second contact gives 5, but only 2 at 98. The loss branch expects a relationship of 0
// or more, the range in which things() offers actions.
double change(const FriendAction& action, const Artist& artist) {
    if (action.change == 0) return std::max(0.0, PEACE - artist.relationship);
    if (action.change < 0) return std::max<double>(action.change, -artist.relationship);
    return std::min(100 - artist.relationship, tenths(double(action.change) / std::max(1, artist.contacts)));
}

Changed act(db::Connection& db, int who, int64_t id, const FriendAction& action) {
    return db::transaction::run(db, [&]() -> Changed {
        std::optional<Artist> with = artist(db, who, id);
        if (!with) return {refuse(NOBODY)};
        double by = change(action, *with);
        // Tested before paying, so a refusal costs no energy. Other actions go through even when
        // their change comes out as 0.
        if (action.change == 0 && by == 0) return {refuse("YOU ARE AT PEACE")};
        if (Outcome paid = purse::pay(db, who, {.energy = action.energy}); !paid) return {paid};
        meet(db, who, id, by);
        return {done(), by};
    });
}

// The first failing check supplies the message: relationship, then waiting time, then energy. The
// wait is counted in absolute weeks: a favor stored as available in week 104 has 2 weeks left in
// week 102 and is free in week 104.
Outcome can(db::Connection& db, int who, const Artist& artist, const FavorDef& favor) {
    career::Record me = career::record(db, who);
    if (artist.relationship < favor.minRelationship)
        return refuse("Needs a relationship of " + std::to_string(favor.minRelationship) + ".");
    if (int weeks = availableAbs(db, who, artist.id, favor) - me.abs(); weeks > 0)
        return refuse(relationship::rules::wait(weeks));
    return relationship::store::afford(db, who, {.energy = favor.energy});
}

static std::string shoutOut(db::Connection& db, int who, const Artist& artist) {
    int gain = relationship::rules::isCelebrityArtist(artist.price) ? 2 : 1;
    career::addPopularity(db, who, gain);
    const char* how = era::store::isAnalog(db, who) ? " praised you on the air. +" : " posted about you. +";
    return artist.name + how + std::to_string(gain) + " popularity.";
}

// Somebody whom the player has never met; nothing when the artist knows nobody new.
static std::optional<std::string> introduction(db::Connection& db, int who, const Artist& artist) {
    // Candidates are unreached artists strictly between 35 and 65, without the one who introduces
    // them.
    auto strangers = db.rows<Artist>(
        std::string(ARTIST) + "AND id <> ? AND reach = 0 AND relationship > 35 AND relationship < 65 ORDER BY id",
        who, artist.id);
    // The empty result makes ask() refuse before energy, relationship or cooldown is touched.
    if (strangers.empty()) return {};
    const Artist& met = chance().pick(strangers);
    visit(db, who, met.id);
    ties::change(db, who, met.id, INTRODUCED);
    return artist.name + " introduced you to " + met.name + ".";
}

Changed ask(db::Connection& db, int who, int64_t id, const FavorDef& favor) {
    return db::transaction::run(db, [&]() -> Changed {
        std::optional<Artist> friend_ = artist(db, who, id);
        if (!friend_) return {refuse(NOBODY)};
        if (Outcome able = can(db, who, *friend_, favor); !able) return {able};
        // Compares the text of the kind. Whatever isn't a shout-out is handled as an introduction.
        std::optional<std::string> told = favor.kind == std::string_view(SHOUTOUT.kind)
                                              ? shoutOut(db, who, *friend_)
                                              : introduction(db, who, *friend_);
        if (!told) return {refuse(friend_->name + " doesn't know anyone you haven't met.")};
        if (Outcome paid = purse::pay(db, who, {.energy = favor.energy}); !paid) return {paid};
        ties::change(db, who, id, -favor.spend);
        // Deleting first leaves a single row per player, artist and kind, which is the one
        // availableAbs() reads.
        db.exec("DELETE FROM artist_favors WHERE who = ? AND rapperId = ? AND kind = ?", who, id, favor.kind);
        db.exec("INSERT INTO artist_favors (who, rapperId, kind, availableAbs) "
                "VALUES (?, ?, ?, ?)",
                who, id, favor.kind, career::record(db, who).abs() + favor.cooldownWeeks);
        return {done(*told), -double(favor.spend)};
    });
}

Outcome rename(db::Connection& db, int who, int64_t id, const std::string& name) {
    // "-" stands for "nobody" among a song's guests.
    std::string_view clean = engine::utf8::trim(name);
    if (clean.empty()) return refuse("ERROR (EMPTY)");
    // The count includes the artist's own row, so the present name is refused as well.
    if (clean == "-" || db.value<bool>("SELECT COUNT(*) FROM rappers WHERE who = ? AND name = ?", who, clean))
        return refuse("ERROR (" + std::string(clean) + ")");
    return db::transaction::run(db, [&]() -> Outcome {
        // The old name must be read before the update, since songs, videos and requests refer to
        // the artist by name and are searched for it below.
        std::optional<Artist> old = artist(db, who, id);
        if (!old) return refuse(NOBODY);
        db.exec("UPDATE rappers SET name = ? WHERE id = ?", clean, id);
        for (const char* table : {"songs", "videos"})
            for (std::string place : {"feat1", "feat2", "feat3"})
                db.exec("UPDATE " + std::string(table) + " SET " + place + " = ? WHERE who = ? AND " + place +
                            " = ?",
                        clean, who, old->name);
        db.exec("UPDATE requests SET name = ? WHERE who = ? AND name = ?", clean, who, old->name);
        return done();
    });
}

// A fame tier of 5 admits artists whose minBuzz is at least 4. The rival table is consulted only
// if it exists, as the query would otherwise name a missing table. Sorting by id leaves the choice
// to the random pick alone.
std::optional<Artist> caller(db::Connection& db, int who, int fameTier) {
    if (!career::record(db, who).free()) return {};
    // Nobody rings in the middle of a feud.
    auto friends = db.rows<Artist>(std::string(ARTIST) + "AND relationship > 64 AND minBuzz + 1 >= ? " +
                                       (db.has("rival") ? "AND id NOT IN (SELECT rapper FROM rival WHERE who = "
                                                          "rappers.who AND state = 'beef') "
                                                        : "") +
                                       "ORDER BY id",
                                   who, fameTier);
    if (friends.empty()) return {};
    return chance().pick(friends);
}

Changed answer(db::Connection& db, int who, int64_t id, const FriendActivity& activity, bool yes) {
    return db::transaction::run(db, [&]() -> Changed {
        std::optional<Artist> asks = artist(db, who, id);
        if (!asks) return {refuse(NOBODY)};
        if (yes)
            if (Outcome paid = purse::pay(db, who, {.energy = activity.energy}); !paid) return {paid};
        // Accepting stops at 100, so a gain of 5 at 97 adds 3; unlike in change(), contacts don't
        // divide it. Declining costs no energy but takes the full gain off, and it still counts as
        // a contact.
        double by = yes ? std::min<double>(activity.gain, 100 - asks->relationship) : -activity.gain;
        meet(db, who, id, by);
        return {done(), by};
    });
}

} // namespace game::friends::store
