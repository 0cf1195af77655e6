#include "music/strategy/store.h"

#include "career/era.h"
#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "core/time/calendar.h"
#include "music/streams/state.h"
#include "music/streams/strings.h"
#include "music/streams/view.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace game::strategy::store {

using model::Kind;
namespace effects = difficulty::effects;

namespace {

constexpr double ORDINARY_PLAYLISTS = 0.02; // the profiles' chance that counts as 1 here

void tell(db::Connection& db, int who, int now, int64_t song, const char* kind, const std::string& text) {
    db.exec("INSERT INTO stream_event (who, year, week, kind, ref, text) VALUES (?, ?, ?, ?, ?, ?)", who,
            time::calendar::yearOf(now), time::calendar::weekOf(now), kind, song, text);
}

// Draws in this order: the answer, then how long, then how much.
Outcome pitch(db::Connection& db, int who, int64_t song, const StrategyOptions& options, double chance,
              Random& random) {
    if (random.fraction() >= chance) return inVain("THEY PASSED. TRY AGAIN LATER");
    int weeks = 5 + int(std::floor(random.fraction() * 7));
    double multiplier = 1.4 + 1.6 * random.fraction();
    db.exec("UPDATE song_state SET plWeeks = ?, plMult = ROUND(?, 3) WHERE who = ? AND kind = 'song' AND id = ?",
            weeks, multiplier, who, song);
    if (era::store::isAnalog(db, who)) {
        tell(db, who, options.now, song, "playlist", options.title + " " + streams::strings::ROTATION);
        return done("IN HEAVY ROTATION");
    }
    tell(db, who, options.now, song, "playlist", options.title + " was added to a playlist (your pitch)");
    return done("ADDED TO A PLAYLIST");
}

Outcome push(db::Connection& db, int who, int64_t song, const StrategyOptions& options, Kind kind) {
    db.exec("UPDATE song_state SET heat = heat + ? WHERE who = ? AND kind = 'song' AND id = ?",
            model::rules(kind).heat, who, song);
    if (kind == Kind::RADIO) {
        db.exec("UPDATE song_state SET plWeeks = 4, plMult = 1.25 WHERE who = ? AND kind = 'song' AND id = ? AND "
                "plWeeks <= 0",
                who, song);
        tell(db, who, options.now, song, "resurgence",
             options.title + ": the radio campaign puts it back on the air");
        return done("ON THE RADIO");
    }
    bool remix = kind == Kind::REMIX;
    if (!remix && era::store::isAnalog(db, who)) {
        tell(db, who, options.now, song, "resurgence",
             options.title + ": posters all over town bring the fans back");
        return done("POSTERS ARE UP");
    }
    tell(db, who, options.now, song, "resurgence",
         options.title + ": a new " + (remix ? "remix" : "lyric video") + " brings the fans back");
    return done(remix ? "REMIX RELEASED" : "LYRIC VIDEO RELEASED");
}

} // namespace

std::optional<StrategyOptions> options(db::Connection& db, int who, int64_t song) {
    career::Record me = career::record(db, who);
    auto found = db.row<std::string, int64_t>(
        "SELECT title, newviews FROM songs WHERE who = ? AND id = ? AND released IN (1, 2)", who, song);
    if (!found) return std::nullopt;
    auto items = streams::state::items(db, who, me.week, me.year);
    auto item = std::ranges::find(items, listeners::audience::ItemKey{listeners::audience::Kind::SONG, song},
                                  &listeners::audience::StreamItem::key);
    if (item == items.end()) return std::nullopt;

    StrategyOptions options{.title = std::get<0>(*found), .now = me.abs(), .cash = me.cash, .energy = me.energy};
    options.peak = std::max(item->peak, std::get<1>(*found));
    for (int64_t newest : streams::view::history(db, who, item->key, 1))
        options.peak = std::max(options.peak, newest);

    std::map<std::string, int> last;
    for (auto& [kind, abs] : db.rows<std::string, int>(
             "SELECT kind, MAX(year * 48 + week) FROM release_plan WHERE who = ? AND id = ? AND "
             "kind <> 'teaser' GROUP BY kind",
             who, song))
        last[kind] = abs;

    double prices = effects::prices(effects::levelOf(db, who), 1000) / 1000;
    double playlists = difficulty::profiles::get(me.level).playlist / ORDINARY_PLAYLISTS;
    for (Kind kind : model::ORDER) {
        auto before = last.find(model::rules(kind).key);
        int left = model::cooldownLeft(kind, before == last.end() ? std::nullopt : std::optional(before->second),
                                       options.now);
        options.actions.push_back(
            {.kind = kind,
             .cost = model::cost(kind, double(options.peak), prices),
             .chance = kind == Kind::PITCH
                           ? model::pitchChance(listeners::audience::appeal(item->appeal), item->promo, playlists)
                           : 0,
             .blocked = model::blocked(kind, item->age, left, item->playlistWeeks)});
    }
    return options;
}

void recordTeaser(db::Connection& db, int who, int64_t song, int year, int week, int level) {
    if (level > 0)
        db.exec("INSERT INTO release_plan (who, id, kind, year, week, level) VALUES (?, ?, 'teaser', ?, ?, ?)", who,
                song, year, week, level);
}

Outcome perform(db::Connection& db, int who, int64_t song, Kind kind, Random& random) {
    return db::transaction::run(db, [&]() -> Outcome {
        std::optional<StrategyOptions> options = store::options(db, who, song);
        if (!options) return refuse("NOT AVAILABLE");
        const StrategyAction& action = options->actions[size_t(kind)];
        const model::Rules& rules = model::rules(kind);
        if (!action.blocked.empty()) return refuse(action.blocked);
        if (Outcome paid = purse::pay(db, who, {action.cost, rules.energy}); !paid) return paid;

        db.exec("INSERT INTO release_plan (who, id, kind, year, week, level) "
                "SELECT who, ?, ?, year, week, 0 FROM data WHERE who = ?",
                song, rules.key, who);
        db.exec("INSERT INTO song_state (who, kind, id, heat, peak, evergreen, plWeeks, plMult, noise) "
                "SELECT ?1, 'song', ?2, 0, ?3, 0, 0, 1, 0 WHERE NOT EXISTS (SELECT 1 FROM "
                "song_state WHERE who = ?1 AND kind = 'song' AND id = ?2)",
                who, song, options->peak);
        return kind == Kind::PITCH ? pitch(db, who, song, *options, action.chance, random)
                                   : push(db, who, song, *options, kind);
    });
}

} // namespace game::strategy::store
