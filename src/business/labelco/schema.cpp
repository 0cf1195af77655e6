#include "business/labelco/schema.h"

#include "business/labelco/catalog.h"
#include "business/labelco/model.h"
#include "business/labelco/store.h"
#include "career/boot.h"
#include "career/record.h"
#include "core/db/batch.h"
#include "core/random.h"
#include "core/time/calendar.h"
#include "music/era/store.h"

#include <cmath>

namespace game::labelco::schema {

namespace {

void createTables(db::Connection& db) {
    for (std::string_view table : {
             "label_co (who INT, id INT, name, owner, prestige REAL, founded INT, genre, share REAL)",
             "label_roster (who INT, labelId INT, artist INT, since INT, untilAbs INT, royalty REAL, advance INT, "
             "morale REAL, marketing INT, state)",
             "label_share (who INT, abs INT, labelId INT, share REAL)",
             "label_week (who INT, abs INT, income INT, costs INT, own INT DEFAULT 0)",
             "label_staff (who INT, dept TEXT, level INT, head TEXT, sinceAbs INT)",
             "label_prospect (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT, genre TEXT, power INT, "
             "potential INT, age INT, buzz REAL, foundAbs INT, state TEXT, artist INT)",
             "label_dev (who INT, artist INT, plan TEXT, sinceAbs INT, potential INT, image REAL, buzz REAL)",
             "label_release (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, artist INT, kind TEXT, dueAbs INT, "
             "budget INT, marketing INT, state TEXT, ref INT, strength INT)",
             "label_deal (who INT, artist INT, kind TEXT, cut REAL, sinceAbs INT)",
             "label_imprint (who INT, id INTEGER PRIMARY KEY, name TEXT, genre TEXT, foundedAbs INT)",
             "label_catalog (who INT, artist INT, boughtAbs INT, price INT)",
             "label_rights (who INT, song INT, owner TEXT, labelId INT, revertAbs INT)",
             "label_kv (who INT, key TEXT, value REAL)",
         })
        db.exec("CREATE TABLE IF NOT EXISTS " + std::string(table));
    db.column("label_week", "own INT DEFAULT 0"); // what of the income the player's own songs made
    db.index("label_co", "who, id");
    for (std::string before : {"idx_label_roster_who_state_labelId", "idx_label_roster_who_artist"})
        db.exec("DROP INDEX IF EXISTS " + before);
    db.index("label_roster", "who, state, labelId, artist, untilAbs"); // who is with whom, without the contracts
    db.index("label_roster", "who, artist, state");
    db.index("label_share", "who, labelId, abs");
    db.index("label_week", "who, abs");
    db.index("label_prospect", "who, state");
    db.exec("CREATE INDEX IF NOT EXISTS label_prospect_name ON label_prospect (who, name COLLATE NOCASE)");
    db.index("label_dev", "who, artist");
    db.index("label_release", "who, artist, dueAbs");
    for (std::string before : {"idx_label_release_who_state", "idx_label_release_who_dueAbs"})
        db.exec("DROP INDEX IF EXISTS " + before);
    db.index("label_release", "who, state, dueAbs");
    db.index("label_deal", "who, artist");
    db.index("label_rights", "who, song");
    db.index("label_kv", "who, key");
}

// The generator without the shift that the charts give to theirs.
class SigningRandom : public Random {
public:
    explicit SigningRandom(int64_t seed) : state(seed % 2147483647) {
        if (state <= 0) state += 2147483646;
    }
    double fraction() override {
        state = state * 16807 % 2147483647;
        return double(state) / 2147483647.0;
    }

private:
    int64_t state;
};

// Three artists in four have a contract, most with a label of their size and genre.
void signArtists(db::Connection& db, int who, const career::Record& today) {
    auto inactive = era::store::inactive(db, who, today.year);
    SigningRandom random(int64_t(who) * 7919 + today.year);
    std::vector<std::tuple<int, int, int64_t, int, int, double, int64_t, int, int, std::string>> contracts;
    for (auto& [artist, genre, power] : db.rows<int64_t, std::string, int>(
             "SELECT id, genre, power FROM npc_artist WHERE who = ? ORDER BY power DESC, id", who)) {
        if (inactive.contains(artist) || random.fraction() < 0.25) continue;
        int label = 0;
        double best = -1;
        for (size_t i = 0; i < catalog::LABELS.size(); i++) {
            const auto& [rank, taste] = catalog::LABELS[i];
            double fit = (1 - std::abs(catalog::prestige(rank) / 100.0 - power / 1000.0)) *
                         (taste == genre ? 2 : 1) * (0.6 + 0.8 * random.fraction());
            if (fit <= best) continue;
            best = fit;
            label = int(i) + 1;
        }
        model::ArtistAsk ask = model::ask(power);
        int since = today.abs() - int(std::floor(random.fraction() * 60));
        int until = today.abs() + 4 + int(std::floor(random.fraction() * ask.weeks));
        contracts.emplace_back(who, label, artist, since, until, ask.royalty, ask.advance, 70, 1, "active");
    }
    db::batch::insertAll(
        db, "label_roster (who, labelId, artist, since, untilAbs, royalty, advance, morale, marketing, state)",
        contracts);
}

void seed(db::Connection& db, int who, const career::Record& today) {
    constexpr int AGE = 20; // years, of every label
    for (size_t i = 0; i < catalog::LABELS.size(); i++)
        db.exec("INSERT INTO label_co (who, id, name, owner, prestige, founded, genre, share) "
                "VALUES (?, ?, ?, 'npc', ?, ?, ?, 0)",
                who, i + 1, contracts::catalog::LABELS[i].name, catalog::prestige(catalog::LABELS[i].rank),
                today.year - AGE, catalog::LABELS[i].genre);
    if (db.has("npc_artist")) signArtists(db, who, today);
}

} // namespace

void ensure(db::Connection& db, int who) {
    career::Record today = career::record(db, who);
    if (!today.exists()) return;
    db::transaction::run(db, [&] {
        createTables(db);
        if (!db.value<bool>("SELECT EXISTS (SELECT 1 FROM label_co WHERE who = ?)", who)) seed(db, who, today);
        if (db.has("npc_artist"))
            db.exec("DELETE FROM label_roster WHERE who = ?1 AND artist NOT IN "
                    "(SELECT id FROM npc_artist WHERE who = ?1)",
                    who);
        // In saves of before nobody ever retired, so contracts may last longer than careers.
        for (auto [artist, until] : db.rows<int64_t, int>(
                 "SELECT artist, untilAbs FROM label_roster WHERE who = ? AND state = 'active' AND labelId = ?",
                 who, catalog::PLAYER_ID))
            era::store::stayUntil(db, who, artist, time::calendar::yearOf(until));
        if (db.has("npc_artist")) store::letRetired(db, who);
    });
    enabled = true;
}

static const career::boot::Schema entry("labelco", ensure);

} // namespace game::labelco::schema
