#include "shell/slots/store.h"

#include "career/boot.h"
#include "career/purge.h"
#include "core/db/transaction.h"
#include "core/numbers.h"
#include "progress/sandbox/schema.h"
#include "saga/schema.h"
#include "ui/photo.h"

namespace game::slots::store {

static const career::boot::Schema photos("ui.photo", [](db::Connection&, int) { ui::photo::shrinkOld(); });

std::map<int, SlotSummary> careers(db::Connection& db) {
    struct Row {
        int who;
        std::string name;
        int year, week;
        int64_t streams;
        bool sandbox;
        int born, died;
    };
    std::map<int, SlotSummary> found;
    for (
        const Row& row : db.rows<Row>(
            "SELECT who, name, year, week, (SELECT streams FROM stats WHERE stats.who = data.who ORDER BY id DESC "
            "LIMIT 1), EXISTS (SELECT 1 FROM sandbox_save WHERE sandbox_save.who = data.who), birth, CASE jail WHEN 2 "
            "THEN deathyear END FROM data"))
        found[row.who] = {.name = row.name,
                          .year = row.year,
                          .week = row.week,
                          .streams = row.streams,
                          .sandbox = row.sandbox,
                          .born = row.born,
                          .died = row.died};
    for (auto [who, uploaded] : db.rows<int, bool>("SELECT who, submitted FROM hall WHERE who > 0"))
        if (auto slot = found.find(who); slot != found.end()) {
            slot->second.retired = true;
            slot->second.uploaded = uploaded;
        }
    return found;
}

void clear(db::Connection& db, int who, bool sandbox) {
    db::transaction::run(db, [&] {
        career::purge(db, who);
        sandbox ? sandbox::schema::mark(db, who) : sandbox::schema::unmark(db, who);
    });
}

void open(db::Connection& db, int who) {
    career::boot::ensureFeatures(db, who);
    ui::photo::shrinkOld();
    saga::schema::activate(db, who);
}

bool unfinished(db::Connection& db, int who) {
    bool opened =
        db.has("artist_catalog_sync") && db.row<int>("SELECT 1 FROM artist_catalog_sync WHERE who = ?", who);
    return !opened && !db.row<int>("SELECT 1 FROM rappers WHERE who = ?", who);
}

std::string streamText(int64_t streams) {
    double n = double(streams);
    if (n >= 1e9) return functions::fixed(n / 1e9, 1) + "B";
    if (n >= 1e6) return functions::fixed(n / 1e6, 1) + "M";
    if (n >= 1e3) return functions::fixed(n / 1e3, 0) + "K";
    return std::to_string(streams);
}

} // namespace game::slots::store
