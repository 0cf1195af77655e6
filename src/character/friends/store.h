// What passes between the player and one artist of the address book.
#pragma once

#include "character/friends/catalog.h"
#include "core/outcome.h"

#include <cstdint>
#include <optional>
#include <string>

namespace game::db {
class Connection;
}

namespace game::friends::store {

struct Artist {
    int64_t id = 0;
    std::string name;
    int64_t price = 0;
    double relationship = 0;
    int contacts = 1; // this week, counted from 1: each gain is divided by it
};
std::optional<Artist> artist(db::Connection&, int who, int64_t id);
void visit(db::Connection&, int who, int64_t id); // whoever was looked up once stays within reach

std::span<const catalog::FriendAction> things(double relationship); // to do
double change(const catalog::FriendAction&, const Artist&);         // of the relationship, as it stands now

struct Changed : Outcome {
    double by = 0; // the relationship
};
Changed act(db::Connection&, int who, int64_t artist, const catalog::FriendAction&);

Outcome can(db::Connection&, int who, const Artist&, const catalog::FavorDef&);
Changed ask(db::Connection&, int who, int64_t artist, const catalog::FavorDef&);

// On songs, videos and requests, too.
Outcome rename(db::Connection&, int who, int64_t artist, const std::string& name);

std::optional<Artist> caller(db::Connection&, int who, int fameTier); // a friend, when a week has ended
Changed answer(db::Connection&, int who, int64_t artist, const catalog::FriendActivity&, bool yes);

} // namespace game::friends::store
