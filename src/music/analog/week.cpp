#include "music/analog/week.h"

#include "business/contracts/store.h"
#include "business/labelco/rights.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/batch.h"
#include "core/difficulty/profiles.h"
#include "music/analog/catalog.h"
#include "music/analog/model.h"
#include "music/analog/schema.h"
#include "music/analog/store.h"
#include "music/analog/strings.h"
#include "music/era/model.h"
#include "music/era/store.h"
#include "music/origins/store.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace game::analog {

using game::listeners::audience::Kind;
using game::listeners::audience::StreamItem;

namespace {

constexpr double NO_TV_LIFT = 0.6; // of videos that nobody can show
constexpr int FIRST_PRESSING = 2;  // weeks after the release in which it is paid

// Pressed formats by record. One without a row is pressed on all there are.
using Record = std::pair<std::string, int64_t>;
struct Pressing {
    model::Formats on{};
    bool done = false;
};
std::map<Record, Pressing> pressings(db::Connection& db, int who) {
    std::map<Record, Pressing> found;
    for (auto& [kind, id, vinyl, cassette, cd, pressed] : db.rows<std::string, int64_t, bool, bool, bool, bool>(
             "SELECT kind, id, vinyl, cassette, cd, pressed FROM release_format WHERE who = ?", who))
        found[{kind, id}] = {{vinyl, cassette, cd}, pressed};
    return found;
}

std::optional<model::Formats> formatsOf(const std::map<Record, Pressing>& pressings, const Record& record) {
    auto found = pressings.find(record);
    return found == pressings.end() ? std::nullopt : std::optional(found->second.on);
}

// The first pressings of new records are paid, and their formats stay as they are.
void update(db::Connection& db, int who, const WeekState&, WeekTotals& totals) {
    if (!active(db, who)) return;
    career::Record me = career::record(db, who);
    if (!me.exists()) return;
    double prices = difficulty::profiles::get(me.level).prices;
    model::Formats all = store::formatsOf(me.year);
    std::map<Record, Pressing> known = pressings(db, who);

    struct Release {
        std::string kind;
        int64_t id;
        std::string name;
        int abs;
    };
    std::vector<Release> releases = db.rows<Release>("SELECT 'album', id, name, year * 48 + month FROM albums "
                                                     "WHERE who = ? AND id > 1 AND released = 1 ORDER BY id",
                                                     who);
    for (Release& single :
         db.rows<Release>("SELECT 'song', id, title, year * 48 + month FROM songs WHERE who = ? AND "
                          "released = 1 AND album = 1 ORDER BY id",
                          who))
        releases.push_back(std::move(single));

    int64_t bill = 0;
    std::string names;
    for (const Release& release : releases) {
        auto found = known.find({release.kind, release.id});
        if (found != known.end() && found->second.done) continue;
        model::Formats chosen = found == known.end() ? all : found->second.on;
        for (size_t i = 0; i < chosen.size(); i++) chosen[i] = chosen[i] && all[i];
        if (me.abs() - release.abs <= FIRST_PRESSING) {
            bill += model::pressingCost(chosen, prices, release.kind == "song");
            names += (names.empty() ? "" : ", ") + release.name;
        }
        if (found == known.end())
            db.exec("INSERT INTO release_format (who, kind, id, vinyl, cassette, cd, pressed) "
                    "VALUES (?, ?, ?, ?, ?, ?, 1)",
                    who, release.kind, release.id, chosen[0], chosen[1], chosen[2]);
        else
            db.exec("UPDATE release_format SET pressed = 1 WHERE who = ? AND kind = ? AND id = ?", who,
                    release.kind, release.id);
    }
    if (bill == 0) return;
    totals.spend("PRESSING OF RECORDS", bill);
    week::notify(db, who, strings::PRESSED(names, functions::comma(bill)), week::Weight::RECEIPT);
}

const week::pipeline::Part part("week.analog.update", update);

} // namespace

bool active(db::Connection& db, int who) { return schema::enabled && era::store::isAnalog(db, who); }

std::optional<AnalogContext> context(db::Connection& db, int who, const WeekState& state,
                                     std::span<const StreamItem> items) {
    if (!active(db, who)) return {};
    auto [tourSong, tourUntil] =
        db.row<int64_t, int>("SELECT tourSong, tourUntil FROM analog_meta WHERE who = ?", who)
            .value_or(std::tuple{0, 0});
    bool touring = state.abs() <= tourUntil, tv = era::model::hasTv(state.year);
    struct Before {
        int peak = 0;
        int64_t total = 0;
    };
    std::map<std::pair<int64_t, std::string>, Before> before;
    for (auto& [song, station, peak, total] : db.rows<int64_t, std::string, int, int64_t>(
             "SELECT songId, station, peak, total FROM airplay WHERE who = ?", who))
        before[{song, station}] = {peak, total};

    AnalogContext context;
    std::vector<std::tuple<int, int64_t, std::string, int, int, int64_t>> airplay;
    std::vector<std::tuple<int, int64_t, int, int64_t, int>> rotation;
    std::map<std::string_view, std::vector<int64_t>> reached; // by each song of a station
    for (const StreamItem& item : items) {
        if (item.key.kind == Kind::SONG) {
            double appeal = game::listeners::audience::appeal(item.appeal);
            double lift = touring && tourSong == item.key.id ? catalog::TOUR_LIFT : 1;
            size_t genre = size_t(std::max(0, genres::indexOf(item.genre)));
            int sum = 0;
            for (const catalog::Station& station : catalog::STATIONS) {
                int spins = model::spins(appeal, item.age, state.popularity, station.fit[genre], lift);
                std::string key(station.key);
                Before last = before[{item.key.id, key}];
                if (spins > 0 || last.total > 0)
                    airplay.emplace_back(who, item.key.id, key, spins, std::max(last.peak, spins),
                                         last.total + spins);
                sum += spins;
                reached[station.key].push_back(model::radioReach(spins, station.audience, state.popularity));
            }
            context.boosts[item.key] = model::lift(sum, 0);
        } else {
            int level = tv ? model::tvLevel(item.appeal.skill, state.popularity, item.age, state.year) : 1;
            int64_t viewers = model::tvViewers(level, state.popularity);
            context.social += double(viewers);
            rotation.emplace_back(who, item.key.id, level, viewers, item.age);
            context.boosts[item.key] = tv ? model::lift(0, model::plays(level)) : NO_TV_LIFT;
        }
    }
    for (auto& [station, songs] : reached) {
        std::ranges::sort(songs, std::greater());
        songs.resize(std::min(songs.size(), catalog::HEARD_SONGS));
        for (int64_t listeners : songs) context.social += double(listeners);
    }
    db.exec("DELETE FROM airplay WHERE who = ?", who);
    db::batch::insertAll(db, "airplay (who, songId, station, spins, peak, total)", airplay);
    db.exec("DELETE FROM tv_rotation WHERE who = ?", who);
    db::batch::insertAll(db, "tv_rotation (who, videoId, level, viewers, weeks)", rotation);
    return context;
}

void shops(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    std::array<double, 3> shares = era::model::formatShare(era::model::yearFloat(state.year, state.week));
    std::map<Record, Pressing> pressed = pressings(db, who);
    // An album in its release week counts the orders that came before.
    std::map<int64_t, int64_t> ordered;
    for (auto [album, units] : db.rows<int64_t, int64_t>(
             "SELECT id, newSales FROM albums WHERE who = ? AND released = 1 AND newSales > 0", who)) {
        ordered[album] = units;
        totals.albumUnits[album] += units;
    }
    for (auto& [album, units] : totals.albumUnits) {
        model::Split split = model::splitFormats(units, shares, formatsOf(pressed, {"album", album}));
        totals.albumFormats[album] = split.units;
        units = split.total - ordered[album];
    }
}

static void revenue(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!totals.analog) return;
    std::array<double, 3> shares = era::model::formatShare(era::model::yearFloat(state.year, state.week));
    std::map<Record, Pressing> pressed = pressings(db, who);
    std::map<int64_t, double> royalties = origins::store::royalties(db, who);
    auto kept = contracts::store::shares(db, who);
    std::set<int64_t> mine = labelco::rights::bought(db, who);
    model::Units sold{};
    int64_t singles = 0, albums = 0, earned = 0;
    auto sell = [&](const model::Units& units, bool single, int64_t id, int64_t label) {
        for (size_t i = 0; i < sold.size(); i++) {
            sold[i] += units[i];
            (single ? singles : albums) += units[i];
        }
        int64_t pay = model::pay(units, single);
        if (auto owed = royalties.find(id); single && owed != royalties.end())
            pay = int64_t(std::floor(double(pay) * (1 - owed->second)));
        if (label > 0 && !(single && mine.contains(id))) pay = int64_t(std::floor(double(pay) * kept(label)));
        earned += pay;
    };
    for (auto [id, plays, label] : db.rows<int64_t, int64_t, int64_t>(
             "SELECT id, newviews, label FROM songs WHERE who = ? AND released = 1 AND album = 1 ORDER BY id", who))
        if (int64_t units = model::singleUnits(plays))
            sell(model::splitFormats(units, shares, formatsOf(pressed, {"song", id})).units, true, id, label);
    for (const auto& [id, units] : totals.albumFormats)
        sell(units, false, id, db.value<int64_t>("SELECT label FROM albums WHERE who = ? AND id = ?", who, id));

    db.exec("INSERT INTO physical_week (who, year, week, vinyl, cassette, cd, singles, albums, earned) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)",
            who, state.year, state.week, sold[0], sold[1], sold[2], singles, albums, earned);
    totals.earn("RECORD SALES", earned);
}

static const week::pipeline::Part sales("week.analog.revenue", revenue);

} // namespace game::analog
