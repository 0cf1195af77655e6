#include "career/boot.h"

#include "core/db/transaction.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>

namespace game::career::boot {

namespace {

// What may fail without keeping the player out of the career.
constexpr std::initializer_list<const char*> BEFORE = {"options.retire", "artist_catalog"},
                                             AFTER = {"ui.photo", "following.ceiling", "saga"};

std::map<std::string, Ensure>& entries() {
    static std::map<std::string, Ensure> all;
    return all;
}

void callProtected(db::Connection& db, int who, std::initializer_list<const char*> places) {
    for (const char* place : places)
        if (auto found = entries().find(place); found != entries().end())
            db::transaction::attempt(db, place, [&] { found->second(db, who); });
}

} // namespace

// Later ones read what earlier ones have seeded: the charts fill the scene whose artists get profiles, labels and
// accounts, and the popularity comes last because it counts them all.
const std::vector<std::string>& features() {
    static const std::vector<std::string> FEATURES = {"charts",
                                                      "social",
                                                      "streams",
                                                      "solvency",
                                                      "year",
                                                      "events",
                                                      "tours",
                                                      "rivals",
                                                      "contracts",
                                                      "business",
                                                      "life",
                                                      "industry",
                                                      "craft",
                                                      "skills",
                                                      "band",
                                                      "wealth",
                                                      "story",
                                                      "liveops",
                                                      "superbowl",
                                                      "awards",
                                                      "platforms",
                                                      "era",
                                                      "artist",
                                                      "analog",
                                                      "origins",
                                                      "distribution",
                                                      "labelco",
                                                      "social2",
                                                      "x",
                                                      "insta",
                                                      "fb",
                                                      "reputation",
                                                      "goggle",
                                                      "time",
                                                      "actions",
                                                      "prison",
                                                      "criminal_career",
                                                      "producer_career",
                                                      "actor_career",
                                                      "collab",
                                                      "relationship",
                                                      "health",
                                                      "stocks",
                                                      "wealth.shares",
                                                      "world",
                                                      "x.abroad",
                                                      "video",
                                                      "vudevodoro",
                                                      "achievments",
                                                      "popularity"};
    return FEATURES;
}

Schema::Schema(const char* place, Ensure ensure) {
    auto among = [&](const auto& list) {
        return std::find(list.begin(), list.end(), std::string(place)) != list.end();
    };
    bool known = among(features()) || among(BEFORE) || among(AFTER);
    if (known && entries().emplace(place, ensure).second) return;
    std::fprintf(stderr, "%s has no free place among the schemas\n", place);
    std::abort();
}

void ensureFeatures(db::Connection& db, int who) {
    // In one transaction: on a phone each one that writes waits for the storage.
    db::transaction::run(db, [&] {
        callProtected(db, who, BEFORE);
        for (const std::string& feature : features())
            if (auto found = entries().find(feature); found != entries().end()) found->second(db, who);
    });
}

void ensureAll(db::Connection& db, int who) {
    ensureFeatures(db, who);
    callProtected(db, who, AFTER);
}

} // namespace game::career::boot
