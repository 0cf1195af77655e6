// Once in years a genre enters a golden era or a dry spell; every week the featured artists of new songs are heard.
#include "career/audience.h"
#include "career/news.h"
#include "career/pipeline.h"
#include "core/db/connection.h"
#include "core/decimals.h"
#include "core/functions.h"
#include "music/charts/genres.h"
#include "music/industry/model.h"
#include "music/industry/schema.h"
#include "music/industry/strings.h"
#include "music/streams/lifecycle.h"
#include "music/streams/state.h"

namespace game::week::industry {

namespace model = game::industry::model;

static void tell(db::Connection& db, int who, const WeekState& state, const std::string& story) {
    career::report(db, who, state.year, state.week, "trend", story);
}

static void turnEra(db::Connection& db, int who, const WeekState& state) {
    db.exec("UPDATE era SET weeksLeft = weeksLeft - 1 WHERE who = ?", who);
    auto running = db.row<std::string, int>("SELECT genre, weeksLeft FROM era WHERE who = ?", who);
    if (running && std::get<int>(*running) <= 0) {
        db.exec("DELETE FROM era WHERE who = ?", who);
        tell(db, who, state, std::get<std::string>(*running) + " " + game::industry::strings::ERA_OVER);
        running.reset();
    }
    auto era = model::rollEra(chance(), game::charts::genres::LIST, running.has_value());
    if (!era) return;
    std::string genre(era->genre);
    db.exec("INSERT INTO era VALUES (?, NULL, ?, ?, ?, ?, ?)", who, genre, decimals(era->mult, 3), era->weeks,
            state.year, state.week);
    tell(db, who, state,
         genre + " " + (era->mult > 1 ? game::industry::strings::ERA_BOOM : game::industry::strings::ERA_SLUMP) +
             " " + genre);
}

static void crossOver(db::Connection& db, int who, const WeekState& state) {
    auto listeners = game::streams::state::listeners(db, who);
    if (!listeners) return;
    double casual = listeners->casual;
    auto songs = db.same<int64_t, std::string, std::string, double, double, double, std::optional<int>,
                         std::optional<int>>(
        "SELECT id, title, feat1, COALESCE(feat1power, 1), COALESCE(feat2power, 1), COALESCE(feat3power, 1), "
        "month, "
        "year FROM songs WHERE who = ?1 AND released IN (1, 2) AND feat1 != '-' AND id NOT IN (SELECT song FROM "
        "crossover WHERE who = ?1) ORDER BY id",
        who);
    for (const auto& [id, title, feat1, power1, power2, power3, week, year] : *songs) {
        if (game::streams::lifecycle::age(state.week, state.year, week.value_or(state.week),
                                          year.value_or(state.year)) > 1)
            continue;
        db.exec("INSERT INTO crossover VALUES (?, ?)", who, id);
        const double powers[] = {power1, power2, power3};
        double gain = casual * model::crossover(powers);
        if (gain <= 0) continue;
        casual += gain;
        tell(db, who, state,
             feat1 + " " + game::industry::strings::CROSSOVER + " \"" + title + "\" (+" +
                 functions::comma(int64_t(gain)) + ")");
    }
    game::audience::change(db, who, {.casual = casual - listeners->casual});
}

static void update(db::Connection& db, int who, const WeekState& state) {
    if (!game::industry::schema::enabled) return;
    turnEra(db, who, state);
    crossOver(db, who, state);
}

static const pipeline::Part entry("week.industry.update", update);

} // namespace game::week::industry
