#include "music/analog/store.h"

#include "career/audience.h"
#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "core/numbers.h"
#include "music/analog/schema.h"
#include "music/analog/strings.h"
#include "music/era/history.h"
#include "music/era/model.h"
#include "music/era/store.h"
#include "music/video/store.h"

#include <algorithm>
#include <cmath>

namespace game::analog::store {

namespace {

struct Meta {
    int64_t tourSong = 0;
    int tourUntil = 0, lastTour = -99, lastLive = -99, lastInterview = -99;
};
Meta meta(db::Connection& db, int who) {
    return db
        .row<Meta>("SELECT tourSong, tourUntil, lastTour, lastLive, lastInterview FROM analog_meta WHERE who = ?",
                   who)
        .value_or(Meta{});
}

const catalog::Action& terms(Action action) {
    return action == Action::TOUR   ? catalog::RADIO_TOUR
           : action == Action::LIVE ? catalog::TV_LIVE
                                    : catalog::TV_INTERVIEW;
}

Outcome waits(int weeks) { return refuse(strings::COOLDOWN(weeks)); }

Outcome pay(db::Connection& db, int who, const purse::Bill& bill) {
    career::Record me = career::record(db, who);
    if (!me.alive()) return refuse("THE SHOW IS OVER");
    if (me.jailed()) return refuse(strings::IN_JAIL);
    return purse::pay(db, who, bill);
}

} // namespace

RadioOverview radio(db::Connection& db, int who) {
    career::Record now = career::record(db, who);
    RadioOverview radio;
    for (const catalog::Station& station : catalog::STATIONS) radio.stations.push_back({&station, 0, 0, {}});
    struct Row {
        std::string station;
        Airplay song;
    };
    for (auto& [station, id, title, spins, peak, total] :
         db.rows<std::string, int64_t, std::string, int, int, int64_t>(
             "SELECT station, songId, (SELECT title FROM songs WHERE songs.who = airplay.who AND id = songId), "
             "spins, peak, total FROM airplay WHERE who = ? ORDER BY spins DESC, total DESC, songId DESC",
             who)) {
        auto found =
            std::ranges::find_if(radio.stations, [&](const auto& each) { return each.station->key == station; });
        if (found == radio.stations.end()) continue;
        found->spins += spins;
        found->songs.push_back({id, title, spins, peak, total});
    }
    for (StationOverview& station : radio.stations) {
        station.reach = model::radioReach(station.spins, station.station->audience, now.popularity);
        radio.spins += station.spins;
        radio.reach += station.reach;
    }
    Meta tour = meta(db, who);
    if (tour.tourSong > 0 && now.abs() <= tour.tourUntil)
        radio.tour = {db.value<std::string>("SELECT title FROM songs WHERE who = ? AND id = ?", who, tour.tourSong),
                      tour.tourUntil - now.abs() + 1};
    return radio;
}

std::string_view TvOverview::Video::levelName() const {
    return catalog::TV[level >= 1 && level <= int(catalog::TV.size()) ? size_t(level - 1) : 0].name;
}

TvOverview tv(db::Connection& db, int who) {
    TvOverview tv;
    tv.hasTv = era::model::hasTv(career::record(db, who).year);
    std::string extra =
        db.has("video_extra")
            ? "(SELECT title FROM video_extra WHERE video_extra.who = tv_rotation.who AND id = videoId - " +
                  std::to_string(video::store::EXTRA_OFFSET) + ")"
            : "''";
    constexpr int SHOWN = 30; // what is played, and the newest of what isn't
    tv.videos = db.rows<TvOverview::Video>(
        "SELECT videoId, COALESCE((SELECT title FROM videos WHERE videos.who = tv_rotation.who AND id = "
        "videoId), " +
            extra +
            "), level, viewers FROM tv_rotation WHERE who = ? ORDER BY level DESC, viewers DESC, videoId DESC "
            "LIMIT ?",
        who, SHOWN);
    for (const TvOverview::Video& video : tv.videos) tv.viewers += video.viewers;
    return tv;
}

RecordsOverview records(db::Connection& db, int who) {
    career::Record now = career::record(db, who);
    RecordsOverview records;
    auto read = [&](const std::string& columns, const std::string& order) {
        Sales sales;
        if (auto row = db.row<int64_t, int64_t, int64_t, int64_t, int64_t, int64_t>(
                "SELECT " + columns + " FROM physical_week WHERE who = ?" + order, who))
            std::tie(sales.units[0], sales.units[1], sales.units[2], sales.singles, sales.albums, sales.earned) =
                *row;
        return sales;
    };
    records.week = read("vinyl, cassette, cd, singles, albums, earned", " ORDER BY year DESC, week DESC");
    records.allTime = read("SUM(vinyl), SUM(cassette), SUM(cd), SUM(singles), SUM(albums), SUM(earned)", "");
    double moment = era::model::yearFloat(now.year, now.week);
    records.mix = era::model::formatShare(moment);
    records.index = era::model::physicalIndex(moment);
    records.albums = db.rows<RecordsOverview::Album>("SELECT id, name, sales, year FROM albums WHERE who = ? AND "
                                                     "id > 1 AND released = 1 ORDER BY sales DESC, id DESC",
                                                     who);
    records.year = now.year;
    return records;
}

// ---- pressing

model::Formats formatsOf(int year) {
    model::Formats formats{};
    for (std::string_view name : era::model::formatsOf(year))
        for (size_t i = 0; i < formats.size(); i++)
            if (era::history::FORMAT_NAMES[i] == name) formats[i] = true;
    return formats;
}

// What a record is pressed on until the player chooses: all there is, or the cheapest where the cash isn't enough.
static model::Formats usual(db::Connection& db, int who, const std::string& kind, const model::Formats& all) {
    career::Record me = career::record(db, who);
    if (model::pressingCost(all, difficulty::profiles::get(me.level).prices, kind == "song") <= me.cash) return all;
    model::Formats cheapest{};
    int64_t least = 0;
    for (size_t i = 0; i < all.size(); i++) {
        model::Formats one{};
        one[i] = all[i];
        int64_t price = model::pressingCost(one);
        if (price > 0 && (least == 0 || price < least)) cheapest = one, least = price;
    }
    return cheapest;
}

std::vector<Unreleased> unreleased(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    double prices = difficulty::profiles::get(me.level).prices;
    model::Formats all = formatsOf(me.year), single = usual(db, who, "song", all),
                   album = usual(db, who, "album", all);
    std::vector<Unreleased> found;
    for (auto& [kind, id, name, vinyl, cassette, cd] :
         db.rows<std::string, int64_t, std::string, std::optional<int>, std::optional<int>, std::optional<int>>(
             "SELECT record.kind, record.id, name, vinyl, cassette, cd FROM (SELECT 'album' AS kind, id, name FROM "
             "albums WHERE who = ?1 AND id > 1 AND released = 0 UNION ALL SELECT 'song', id, title FROM songs "
             "WHERE who = ?1 AND album = 1 AND released = 0) record LEFT JOIN release_format f ON f.who = ?1 AND "
             "f.kind = record.kind AND f.id = record.id ORDER BY record.kind, record.id DESC",
             who)) {
        Unreleased record{kind, id, name, kind == "song" ? single : album};
        if (vinyl) record.on = {vinyl == 1, cassette == 1, cd == 1};
        for (size_t i = 0; i < all.size(); i++) {
            record.on[i] = record.on[i] && all[i];
            model::Formats one{};
            one[i] = true;
            record.prices[i] = model::pressingCost(one, prices, kind == "song");
        }
        record.price = model::pressingCost(record.on, prices, kind == "song");
        found.push_back(std::move(record));
    }
    return found;
}

void settleFormats(db::Connection& db, int who, const std::string& kind, int64_t id) {
    if (!schema::enabled || !era::store::isAnalog(db, who)) return;
    model::Formats on = usual(db, who, kind, formatsOf(career::record(db, who).year));
    db.exec("INSERT INTO release_format (who, kind, id, vinyl, cassette, cd, pressed) "
            "SELECT ?1, ?2, ?3, ?4, ?5, ?6, 0 WHERE NOT EXISTS (SELECT 1 FROM "
            "release_format WHERE who = ?1 AND kind = ?2 AND id = ?3)",
            who, kind, id, on[0], on[1], on[2]);
}

bool toggleFormat(db::Connection& db, int who, const std::string& kind, int64_t id, size_t format) {
    return db::transaction::run(db, [&] {
        model::Formats all = formatsOf(career::record(db, who).year);
        constexpr const char* ROW =
            "SELECT vinyl, cassette, cd, pressed FROM release_format WHERE who = ? AND kind = ? AND id = ?";
        auto row = db.row<int, int, int, int>(ROW, who, kind, id);
        if (row && std::get<3>(*row)) return false;
        if (!row) {
            settleFormats(db, who, kind, id);
            row = db.row<int, int, int, int>(ROW, who, kind, id);
        }
        std::array<int, 3> on{std::get<0>(*row), std::get<1>(*row), std::get<2>(*row)};
        int count = 0;
        for (size_t i = 0; i < on.size(); i++) count += all[i] && on[i];
        if (on[format] && count <= 1) return false;
        db.exec("UPDATE release_format SET " + std::string(era::history::FORMAT_NAMES[format]) +
                    " = ? WHERE who = ? AND kind = ? AND id = ?",
                on[format] ? 0 : 1, who, kind, id);
        return true;
    });
}

// ---- promotion

int cooldown(db::Connection& db, int who, Action action) {
    Meta last = meta(db, who);
    int when = action == Action::TOUR ? last.lastTour : action == Action::LIVE ? last.lastLive : last.lastInterview;
    return std::max(when + terms(action).cooldown - career::record(db, who).abs(), 0);
}

int64_t tourCost(db::Connection& db, int who) {
    double level = career::record(db, who).level;
    return int64_t(std::floor(catalog::RADIO_TOUR.cash * difficulty::profiles::get(level).prices));
}

Outcome radioTour(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (int weeks = cooldown(db, who, Action::TOUR)) return waits(weeks);
        auto song = db.row<int64_t>(
            "SELECT id FROM songs WHERE who = ? AND released = 1 ORDER BY year DESC, month DESC, id DESC", who);
        if (!song) return refuse(strings::NEED_RELEASE);
        Outcome paid = pay(db, who, {tourCost(db, who), catalog::RADIO_TOUR.energy});
        if (!paid) return paid;
        int now = career::record(db, who).abs();
        db.exec("UPDATE analog_meta SET tourSong = ?, tourUntil = ?, lastTour = ? WHERE who = ?", *song,
                now + catalog::TOUR_WEEKS - 1, now, who);
        return done(strings::DONE);
    });
}

Outcome tvLive(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        career::Record now = career::record(db, who);
        if (!era::model::hasTv(now.year)) return refuse(strings::NO_TV);
        if (now.popularity < catalog::LIVE_POPULARITY) return refuse(strings::NEED_POP(catalog::LIVE_POPULARITY));
        if (int weeks = cooldown(db, who, Action::LIVE)) return waits(weeks);
        if (Outcome paid = pay(db, who, {.energy = catalog::TV_LIVE.energy}); !paid) return paid;
        double fans = audience::now(db, who).fans;
        auto gain = int64_t(std::floor(audience::change(db, who, {.fans = fans * 0.03 + 200})));
        career::addPopularity(db, who, 1);
        db.exec("UPDATE analog_meta SET lastLive = ? WHERE who = ?", now.abs(), who);
        return done(strings::DONE + ": +" + functions::comma(gain));
    });
}

Outcome tvInterview(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        career::Record now = career::record(db, who);
        if (!era::model::hasTv(now.year)) return refuse(strings::NO_TV);
        if (int weeks = cooldown(db, who, Action::INTERVIEW)) return waits(weeks);
        if (Outcome paid = pay(db, who, {.energy = catalog::TV_INTERVIEW.energy}); !paid) return paid;
        audience::change(db, who, {.loyalty = 0.03});
        db.exec("UPDATE analog_meta SET lastInterview = ? WHERE who = ?", now.abs(), who);
        return done(strings::DONE);
    });
}

} // namespace game::analog::store
