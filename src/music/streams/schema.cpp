#include "music/streams/schema.h"

#include "career/boot.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "music/era/model.h"
#include "music/listeners/history.h"
#include "music/streams/state.h"

#include <algorithm>
#include <cmath>

namespace game::streams::schema {

namespace {

void createTables(db::Connection& db) {
    listeners::history::ensure(db);
    db.exec("CREATE TABLE IF NOT EXISTS stream_event (who INT, id INTEGER PRIMARY KEY, year INT, week INT, kind, "
            "ref INT, text)");
    db.exec("CREATE TABLE IF NOT EXISTS release_plan (who INT, id INT, kind, year INT, week INT, level INT)");
    db.index("stream_event", "who, year, week");
    db.index("release_plan", "who, id");
}

struct Even : Random {
    double fraction() override { return 0.5; }
};

// Sizes the audience of a career so that its first week streams about what the last one did.
void calibrate(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    if (!me.exists()) return;
    const auto& profile = difficulty::profiles::get(me.level);
    auto items = state::items(db, who, me.week, me.year);
    int64_t measured = 0;
    for (const auto& item : items) measured += item.newviews;

    listeners::audience::Facts facts{me.popularity, double(me.igFollowers + me.twFollowers), double(me.subs)};
    double scale = 1;
    if (measured > 0) {
        auto trial = listeners::audience::seed(facts, 1, &profile);
        Even even;
        int64_t modelled = 0;
        for (const auto& item : listeners::audience::step(trial, items,
                                                          {.popularity = facts.popularity,
                                                          .social = facts.social,
                                                          .week = me.week,
                                                          .quietWeeks = state::quietWeeks(items)},
                                                          profile, even)
                                    .items)
            modelled += item.streams;
        if (modelled > 0) scale = std::clamp(double(measured) / double(modelled), 0.25, 4.0);
    }

    auto listeners = listeners::audience::seed(facts, scale, &profile);
    db.exec("INSERT INTO listener_base (who, fans, casual, loyalty, scale, lastTotal) "
            "VALUES (?, ROUND(?, 4), ROUND(?, 4), ?, ROUND(?, 6), ?)",
            who, listeners.fans, listeners.casual, listeners.loyalty, listeners.scale, measured);
    for (const auto& item : items) {
        int64_t peak = item.newviews;
        if (item.power > 0 && peak > 0) peak = int64_t(std::floor(double(peak) * 100 / item.power));
        db.exec("INSERT INTO song_state (who, kind, id, heat, peak, evergreen, plWeeks, plMult, noise) "
                "VALUES (?, ?, ?, 0, ?, 0, 0, 1, 0)",
                who, listeners::audience::name(item.key.kind), item.key.id, peak);
    }
}

} // namespace

void forgetEvents(db::Connection& db, int who, int abs) {
    constexpr int KEPT = 96;
    db.exec("DELETE FROM stream_event WHERE who = ?1 AND (year, week) < (?2, ?3) AND id NOT IN (SELECT id FROM "
            "stream_event WHERE who = ?1 ORDER BY year DESC, week DESC, id DESC LIMIT 8)",
            who, time::calendar::yearOf(abs - KEPT), time::calendar::weekOf(abs - KEPT));
}

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        createTables(db);
        if (career::Record me = career::record(db, who); me.exists()) forgetEvents(db, who, me.abs());
        if (!state::listeners(db, who)) calibrate(db, who);
    });
    difficulty::effects::enabled = true;
}

static const career::boot::Schema entry("streams", ensure);

} // namespace game::streams::schema
