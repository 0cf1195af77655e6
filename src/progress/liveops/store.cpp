#include "progress/liveops/store.h"

#include "career/genres.h"
#include "career/record.h"
#include "career/week/state.h"
#include "core/db/connection.h"
#include "music/era/store.h"
#include "progress/liveops/schema.h"

namespace game::liveops::store {

SeasonView season(db::Connection& db, int who) {
    int week = week::state::stored(db, who).week;
    const model::Season& season = model::seasonOf(week);
    return {season.name, season.line, model::weeksLeft(week)};
}

std::vector<genres::Trend> trends(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return model::trends(week::state::stored(db, who).week, genres::LIST);
}

bool possible(db::Connection& db, int who, const model::Challenge& challenge) {
    career::Record me = career::record(db, who);
    bool makesMusic = challenge.kind == model::Challenge::ADD; // which nobody does in prison
    return me.alive() && (me.free() || !makesMusic) && !(challenge.online && era::store::isAnalog(db, who));
}

double figure(db::Connection& db, int who, const model::Challenge& challenge, const model::CareerFigures* known) {
    if (challenge.metric) return (known ? *known : goals::metrics::read(db, who)).*challenge.metric;
    return db.value<double>(std::string("SELECT COUNT(*) FROM songs WHERE who = ? AND ") + challenge.songs, who);
}

std::optional<WeeklyChallenge> current(db::Connection& db, int who, const model::CareerFigures* known) {
    if (!schema::enabled) return std::nullopt;
    struct Row {
        int64_t id;
        std::string key;
        double start;
        int end;
    };
    auto row =
        db.row<Row>("SELECT id, key, startValue, endAbs FROM weekly_challenge WHERE who = ? AND state = 'open' "
                    "ORDER BY id DESC",
                    who);
    const model::Challenge* challenge = row ? model::weekly(row->key) : nullptr;
    if (!challenge) return std::nullopt;
    double progress = model::progress(*challenge, row->start, figure(db, who, *challenge, known));
    if (progress < 1 && !possible(db, who, *challenge)) return std::nullopt;
    return WeeklyChallenge{row->id, row->key, model::text(*challenge, era::store::isAnalog(db, who)), progress,
                           row->end - week::state::stored(db, who).abs()};
}

std::optional<DailyChallenge> daily(db::Connection& db, int who, const model::CareerFigures* known) {
    if (!schema::enabled) return std::nullopt;
    struct Row {
        int64_t id;
        std::string key;
        double start;
        std::optional<int> streak;
        std::string state;
    };
    auto row =
        db.row<Row>("SELECT id, key, startValue, streak, state FROM daily_challenge WHERE who = ? AND irlDay = ? "
                    "ORDER BY id DESC",
                    who, model::today());
    const model::Challenge* challenge = row ? model::daily(row->key) : nullptr;
    if (!challenge) return std::nullopt;
    double progress =
        row->state == "done" ? 1 : model::progress(*challenge, row->start, figure(db, who, *challenge, known));
    if (progress < 1 && !possible(db, who, *challenge)) return std::nullopt;
    return DailyChallenge{row->id, row->key, challenge->text, progress, row->streak.value_or(1), row->state};
}

} // namespace game::liveops::store
