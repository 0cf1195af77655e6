#include "music/era/store.h"

#include "core/db/connection.h"
#include "core/decimals.h"
#include "music/era/schema.h"

namespace game::era::store {

using genres::indexOf;
using genres::LIST;

std::optional<State> state(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return db.row<State>("SELECT startYear, digitalSince, analogStart FROM era_state WHERE who = ?", who);
}

std::optional<Shares> shares(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    auto rows = db.rows<std::string, double>("SELECT genre, share FROM genre_now WHERE who = ?", who);
    if (rows.empty()) return {};
    Shares shares{};
    for (const auto& [genre, share] : rows)
        if (int index = indexOf(genre); index >= 0) shares[index] = share;
    return shares;
}

std::vector<genres::Trend> trends(db::Connection& db, int who) {
    std::vector<genres::Trend> trends;
    if (auto now = shares(db, who))
        for (size_t g = 0; g < LIST.size(); g++)
            if (double factor = model::genreFactor(LIST[g], (*now)[g]); factor != 1)
                trends.push_back({std::string(LIST[g]), factor, "era"});
    return trends;
}

std::vector<ShareSnapshot> history(db::Connection& db, int who) {
    std::vector<ShareSnapshot> snapshots;
    if (!schema::enabled) return snapshots;
    for (const auto& [abs, genre, share] : db.rows<int, std::string, double>(
             "SELECT abs, genre, share FROM genre_share WHERE who = ? ORDER BY abs", who)) {
        if (snapshots.empty() || snapshots.back().abs != abs) snapshots.push_back({abs});
        if (int index = indexOf(genre); index >= 0) snapshots.back().shares[index] = share;
    }
    return snapshots;
}

std::set<int64_t> inactive(db::Connection& db, int who, int year) {
    if (!schema::enabled) return {};
    auto artists = db.same<int64_t, int, int>("SELECT artist, debut, retire FROM npc_era WHERE who = ?", who);
    std::set<int64_t> inactive;
    for (auto [artist, debut, retire] : *artists)
        if (debut > year || retire < year) inactive.insert(artist);
    return inactive;
}

static std::set<int64_t> contacts(db::Connection& db, int who, int year, const std::string& which) {
    if (!schema::enabled) return {};
    auto contacts = db.rows<int64_t>("SELECT rapper FROM npc_era JOIN npc_artist ON npc_artist.id = artist WHERE "
                                     "npc_era.who = ?1 AND (" +
                                         which + ")",
                                     who, year);
    return {contacts.begin(), contacts.end()};
}

std::set<int64_t> inactiveContacts(db::Connection& db, int who, int year) {
    return contacts(db, who, year, "debut > ?2 OR retire < ?2");
}

std::set<int64_t> leftContacts(db::Connection& db, int who, int year) {
    return contacts(db, who, year, "retire < ?2");
}

void stayUntil(db::Connection& db, int who, int64_t artist, int year) {
    if (!schema::enabled) return;
    db.exec("UPDATE npc_era SET retire = ?1 WHERE who = ?2 AND artist = ?3 AND retire < ?1", year, who, artist);
}

PerGenre<double> releaseWeights(db::Connection& db, int who, int year, const std::set<int64_t>& inactive) {
    auto now = shares(db, who);
    if (!now) return {1, 1, 1, 1, 1, 1};
    PerGenre<int> counts{};
    auto scene = db.same<int64_t, std::string>("SELECT id, genre FROM npc_artist WHERE who = ?", who);
    for (const auto& [id, genre] : *scene)
        if (int index = indexOf(genre); index >= 0 && !inactive.contains(id)) counts[index]++;
    return model::releaseWeights(*now, counts, year);
}

Leader leader(const Shares& shares) {
    size_t best = 0;
    for (size_t g = 1; g < LIST.size(); g++)
        if (shares[g] > shares[best]) best = g;
    return {LIST[best], shares[best]};
}

void setShares(db::Connection& db, int who, const Shares& shares) {
    db.exec("DELETE FROM genre_now WHERE who = ?", who);
    for (size_t g = 0; g < LIST.size(); g++)
        db.exec("INSERT INTO genre_now (who, genre, share) VALUES (?, ?, ?)", who, LIST[g], decimals(shares[g], 6));
}

void addSnapshot(db::Connection& db, int who, int abs, const Shares& shares) {
    for (size_t g = 0; g < LIST.size(); g++)
        db.exec("INSERT INTO genre_share (who, abs, genre, share) "
                "VALUES (?, ?, ?, ?)",
                who, abs, LIST[g], decimals(shares[g], 6));
}

} // namespace game::era::store
