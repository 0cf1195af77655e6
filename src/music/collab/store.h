// Albums with other artists: who would make one, what was agreed, and what it earns both.
#pragma once

#include "career/week/state.h"
#include "core/outcome.h"
#include "music/collab/model.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::collab::store {

struct CollabCandidate { // an artist of the address book, the dearest first
    int64_t rapper = 0;
    std::string name;
    int64_t price = 0;
    int relationship = 0;
    model::Rival rivalState = model::Rival::NEVER;
    int64_t artist = 0; // the same one in the charts; 0 for who isn't there
    bool eligible = false;
};
std::vector<CollabCandidate> candidates(db::Connection&, int who);
std::vector<CollabCandidate> eligibleArtists(db::Connection&, int who);

struct Offer {
    int64_t id = 0, rapper = 0;
    std::string name;
    double split = model::OFFER_SPLIT;
    int expiresAbs = 0; // its last week
    int weeksLeft(int now) const { return expiresAbs - now + 1; }
};
std::vector<Offer> offers(db::Connection&, int who);
std::optional<Offer> offer(db::Connection&, int who, int64_t id);

struct CollabAlbum {
    int64_t album = 0, artist = 0, rapper = 0;
    std::string name;  // of the partner
    double split = 50; // the player's share in percent
    int startedAbs = 0, releasedAbs = 0;
    int64_t income = 0, share = 0; // so far: what the partner's fans brought, and what the partner was paid
    std::string title;
    bool released() const { return releasedAbs > 0; }
};
std::vector<CollabAlbum> albums(db::Connection&, int who); // newest first
std::optional<CollabAlbum> partnerOf(db::Connection&, int who, int64_t album);

struct UnreleasedAlbum {
    int64_t id = 0;
    std::string name;
    int tracks = 0;
};
std::vector<UnreleasedAlbum> unreleasedAlbums(db::Connection&, int who); // that have no partner yet, newest first

struct CollabTotals {
    int albums = 0, released = 0;
    int64_t income = 0, share = 0;
};
CollabTotals totals(db::Connection&, int who);

Outcome tag(db::Connection&, int who, int64_t album, int64_t rapper, std::optional<double> split = {});
Outcome acceptOffer(db::Connection&, int who, int64_t offer, int64_t album, std::optional<double> split = {});
bool declineOffer(db::Connection&, int who, int64_t offer);

void release(db::Connection&, int who, int64_t album, int64_t units); // with its pre-sales
void weekly(db::Connection&, int who, const WeekState&, WeekTotals&);

} // namespace game::collab::store
