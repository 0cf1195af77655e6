// Once in years a genre enters a golden era or a dry spell; every week the featured artists of new songs are heard.
#include "career/audience.h"
#include "career/genres.h"
#include "career/news.h"
#include "career/week/pipeline.h"
#include "core/db/connection.h"
#include "core/decimals.h"
#include "core/numbers.h"
#include "music/industry/model.h"
#include "music/industry/schema.h"
#include "music/industry/strings.h"
#include "music/listeners/lifecycle.h"
#include "music/songs/record.h"
#include "music/streams/state.h"

namespace game::industry {

static void tell(db::Connection& db, int who, const WeekState& state, const std::string& story) {
    career::report(db, who, state.year, state.week, "trend", story);
}

static void turnEra(db::Connection& db, int who, const WeekState& state) {
    db.exec("UPDATE era SET weeksLeft = weeksLeft - 1 WHERE who = ?", who);
    auto running = db.row<std::string, int>("SELECT genre, weeksLeft FROM era WHERE who = ?", who);
    if (running && std::get<int>(*running) <= 0) {
        db.exec("DELETE FROM era WHERE who = ?", who);
        tell(db, who, state, std::get<std::string>(*running) + " " + strings::ERA_OVER);
        running.reset();
    }
    auto era = model::rollEra(chance(), game::genres::LIST, running.has_value());
    if (!era) return;
    std::string genre(era->genre);
    db.exec("INSERT INTO era (who, id, genre, mult, weeksLeft, startedYear, startedWeek) "
            "VALUES (?, NULL, ?, ?, ?, ?, ?)",
            who, genre, decimals(era->mult, 3), era->weeks, state.year, state.week);
    tell(db, who, state, genre + " " + (era->mult > 1 ? strings::ERA_BOOM : strings::ERA_SLUMP) + " " + genre);
}

static void crossOver(db::Connection& db, int who, const WeekState& state) {
    auto listeners = game::streams::state::listeners(db, who);
    if (!listeners) return;
    double casual = listeners->casual;
    auto songs = game::songs::all(db, who);
    for (const game::songs::Song& song : *songs) {
        if (!song.out() || song.feat1 == "-" ||
            game::listeners::lifecycle::age(state.week, state.year, song.week.value_or(state.week),
                                            song.year.value_or(state.year)) > 1 ||
            db.value<bool>("SELECT EXISTS (SELECT 1 FROM crossover WHERE who = ? AND song = ?)", who, song.id))
            continue;
        db.exec("INSERT INTO crossover (who, song) VALUES (?, ?)", who, song.id);
        const double powers[] = {song.power1.value_or(1), song.power2.value_or(1), song.power3.value_or(1)};
        double gain = casual * model::crossover(powers);
        if (gain <= 0) continue;
        casual += gain;
        const auto& wordings = strings::CROSSOVERS; // one after the other
        size_t told = db.value<size_t>("SELECT COUNT(*) FROM crossover WHERE who = ?", who);
        tell(db, who, state,
             wordings[told % wordings.size()](song.feat1, song.title, functions::comma(int64_t(gain))));
    }
    game::audience::change(db, who, {.casual = casual - listeners->casual});
}

static void update(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled) return;
    turnEra(db, who, state);
    crossOver(db, who, state);
}

static const week::pipeline::Part entry("week.industry.update", update);

} // namespace game::industry
