#include "music/popularity/shadow.h"

#include "career/audience.h"
#include "career/record.h"
#include "career/week/pipeline.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "music/charts/data.h"
#include "music/listeners/history.h"
#include "music/popularity/schema.h"
#include "music/songs/record.h"

#include <algorithm>
#include <cmath>

namespace game::popularity::shadow {

using model::PopularityInputs;

namespace {

constexpr int KEEP_WEEKS = 480;

std::optional<double> momentum(db::Connection& db, int who) {
    if (!db.has("stream_past")) return {};
    auto weeks = listeners::history::totals(db, who, 5);
    if (weeks.size() < 2) return {};
    double before = 0;
    for (size_t i = 1; i < weeks.size(); i++) before += double(weeks[i]);
    before /= double(weeks.size() - 1);
    if (before > 0) return double(weeks[0]) / before;
    return weeks[0] > 0 ? 2 : 0;
}

// Popularity that other features added since the last computation; what they took doesn't count.
double gainedElsewhere(db::Connection& db, int who, const WeekState& state, double old) {
    auto last =
        db.row<double>("SELECT composite FROM pop_shadow WHERE who = ? ORDER BY abs DESC, rowid DESC LIMIT 1", who);
    return std::max(0.0, old - last.value_or(state.popularity));
}

// A play that somebody paid for is heard by many more on the radio, until the streaming years take its listeners.
double radio(db::Connection& db, int who, int year) {
    constexpr int LISTENERS = 10, LAST_GREAT_YEAR = 2000;
    int listeners = std::min(LISTENERS, LISTENERS - (year - LAST_GREAT_YEAR));
    if (listeners <= 0) return 0;
    return db.value<double>("SELECT lastTotal FROM listener_base WHERE who = ?", who) * listeners;
}

} // namespace

AudienceParts audienceParts(db::Connection& db, int who) {
    AudienceParts parts;
    parts.fans = game::audience::now(db, who).fans;
    career::Record me = career::record(db, who);
    parts.social = {double(me.igFollowers), double(me.twFollowers), double(me.subs),
                    db.value<double>("SELECT followers FROM tiktok_account WHERE who = ?", who)};
    if (db.has("platform_profile"))
        parts.monthly = db.rows<double>("SELECT monthly FROM platform_profile WHERE who = ?", who);
    parts.radio = radio(db, who, me.year);
    parts.sales = db.value<double>("SELECT SUM(sales) FROM albums WHERE who = ? AND id > 1 AND released = 1", who);

    std::vector<double> others = parts.social;
    others.insert(others.end(), parts.monthly.begin(), parts.monthly.end());
    others.push_back(parts.radio);
    others.push_back(parts.sales);
    parts.audience = model::audience(parts.fans, others);
    for (double followers : parts.social) parts.biggestSocial = std::max(parts.biggestSocial, followers);
    for (double listeners : parts.monthly) parts.biggestMonthly = std::max(parts.biggestMonthly, listeners);
    return parts;
}

PopularityInputs read(db::Connection& db, int who, const WeekState* state) {
    PopularityInputs inputs;
    if (career::Record me = career::record(db, who); me.exists()) {
        inputs.old = me.popularity;
        inputs.abs = me.abs();
    }
    inputs.audience = audienceParts(db, who).audience;
    inputs.appeal =
        db.value<double>("SELECT AVG(MAX(COALESCE(luck, 1), 0.05) * MAX(COALESCE(quality, 1), 0.05)) FROM (SELECT "
                         "luck, quality FROM songs "
                         "WHERE who = ? AND released = 1 ORDER BY year DESC, month DESC, id DESC LIMIT 5)",
                         who);
    inputs.wins = db.same<int>("SELECT COUNT(*) FROM awards WHERE who = ? AND win = 1", who)->at(0);
    auto played = songs::played(db, who);
    inputs.plaques = int(std::ranges::count_if(*played, [](const auto& song) { return song.cert > 0; }));
    if (!state) return inputs;

    inputs.released =
        db.value<int>("SELECT (SELECT COUNT(*) FROM songs WHERE who = ?1 AND released = 1 AND year = ?2 AND month "
                      "= ?3) + (SELECT COUNT(*) FROM albums WHERE who = ?1 AND id > 1 AND released = 1 AND year = "
                      "?2 AND month = ?3)",
                      who, state->year, state->week);
    inputs.momentum = momentum(db, who);
    db::transaction::attempt(db, "the chart places of the popularity", [&] {
        for (const charts::data::ChartRow& row : charts::data::chart(db, who, charts::data::Kind::SONGS)) {
            if (!row.player) continue;
            if (!inputs.chartBest) inputs.chartBest = row.position;
            inputs.chartCount++;
        }
    });
    inputs.oldGain = gainedElsewhere(db, who, *state, inputs.old);
    return inputs;
}

void update(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled) return;
    auto before = db.row<double, double, double>("SELECT fame, heat, rep FROM pop_state WHERE who = ?", who);
    if (!before) return;
    auto [fame, heat, rep] = *before;

    PopularityInputs inputs = read(db, who, &state);
    fame = model::fameStep(fame, inputs.audience);
    model::Heat now = model::heatStep(heat, inputs, state.level);
    rep = model::repStep(rep, model::repTarget(inputs.appeal, inputs.wins, inputs.plaques, fame));
    double popularity = model::composite(fame, now.heat, rep);

    db.exec("UPDATE pop_state SET fame = ?, heat = ?, rep = ? WHERE who = ?", decimals(fame, 4),
            decimals(now.heat, 4), decimals(rep, 4), who);
    db.exec("UPDATE data SET popularity = ? WHERE who = ?", decimals(popularity, 2), who);
    db.exec("INSERT INTO pop_shadow (who, abs, old, fame, heat, rep, composite, impulse) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
            who, inputs.abs, decimals(inputs.old, 3), decimals(fame, 3), decimals(now.heat, 3), decimals(rep, 3),
            decimals(popularity, 3), decimals(now.impulse, 3));
    db.exec("DELETE FROM pop_shadow WHERE who = ? AND abs < ?", who, inputs.abs - KEEP_WEEKS);
    db.exec("INSERT OR REPLACE INTO pop_parts (who, abs, release, streams, chart, activity, capped, audience, "
            "appeal, wins, plaques, momentum, chartBest, released) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
            who, inputs.abs, decimals(now.parts.release, 3), decimals(now.parts.streams, 3),
            decimals(now.parts.chart, 3), decimals(now.parts.activity, 3), now.parts.capped,
            std::floor(inputs.audience + 0.5), decimals(inputs.appeal, 4), inputs.wins, inputs.plaques,
            decimals(inputs.momentum.value_or(0), 4), inputs.chartBest, inputs.released);
}

static const week::pipeline::Part entry("popularity.shadow.update", update);

} // namespace game::popularity::shadow
