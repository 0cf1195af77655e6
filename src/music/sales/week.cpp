// The older sales: the same steps of the weekly run by the items' own numbers. They serve while the audience is
// switched off; every career that the game opens has one.
#include "career/era.h"
#include "career/pay.h"
#include "career/week/pipeline.h"
#include "core/db/connection.h"
#include "core/random.h"
#include "core/releases.h"
#include "music/listeners/audience.h"
#include "phone/following/growth.h"

#include <algorithm>
#include <cmath>

namespace game::sales {

namespace {

struct Item {
    int64_t id;
    std::string title;
    int power;
    double appeal; // luck, quality and what the featured artists add, multiplied
    int promo;
    double prices; // of the featured artists
    int64_t album, album2;
};

constexpr auto SONGS =
    "SELECT id, title, power, COALESCE(luck, 1) * COALESCE(feat1power, 1) * COALESCE(feat2power, 1) * "
    "COALESCE(feat3power, 1) * COALESCE(quality, 1), promo, COALESCE(feat1price, 0) + "
    "COALESCE(feat2price, 0) + COALESCE(feat3price, 0), album, album2 "
    "FROM songs WHERE who = ? AND released IN (1, 2) ORDER BY id";
constexpr auto VIDEOS =
    "SELECT id, title, power, COALESCE(luck, 1) * COALESCE(feat1power, 1) * COALESCE(feat2power, 1) * "
    "COALESCE(feat3power, 1) * COALESCE(quality, 1) * COALESCE(dir, 1), promo, COALESCE(feat1price, 0) "
    "+ COALESCE(feat2price, 0) + COALESCE(feat3price, 0), album, album2 "
    "FROM videos WHERE who = ? AND released = 1 ORDER BY id";

int64_t draw(int64_t low, int64_t high) { return chance().integer(low, high); }

int fade(int power) {
    if (power == 100) return 100 - int(draw(4, 10));
    return power > 5 ? power - int(draw(2, 4)) : 5;
}

// What differs between the week of a song and that of a video.
struct Rule {
    double rate;
    int64_t jitter, low, high, scale;
};
constexpr Rule SONG{0.5, 12, 100, 200, 100'000}, VIDEO{0.045, 15, 150, 300, 1'000'000};

int64_t streams(const Item& item, int faded, const Rule& rule, const WeekState& state) {
    double luck = double(draw(8, 12));
    double week = std::floor(luck * rule.rate * item.appeal * game::listeners::audience::promoLift(item.promo) *
                             faded * state.popularity * state.level);
    week += double(draw(1, rule.jitter));
    week += std::floor(item.prices * double(draw(70, 130)) * 0.01 * item.power * 0.01);
    double followers = double(state.igFollowers) * double(draw(1, 5)) * 0.01;
    followers += double(state.twFollowers) * double(draw(1, 5)) * 0.01;
    week += std::floor(followers * item.power * 0.01);
    double limit = double(draw(rule.low, rule.high) * rule.scale);
    limit += double(draw(100, 900)) * 10;
    return int64_t(std::min(week, std::floor(limit * std::floor(state.popularity) * 0.01)));
}

void sellAlbum(db::Connection& db, int who, int64_t album, int64_t week, WeekTotals& totals) {
    if (album <= releases::SINGLES) return;
    double units = double(week) / 1500;
    int64_t sold = int64_t(std::floor(units + units * double(draw(1, 35)) * 0.1));
    totals.albumSales += sold;
    db.exec("UPDATE albums SET sales = sales + ?1, newSales = newSales + ?1 WHERE who = ?2 AND id = ?3 AND "
            "released = 1 AND type != 3",
            sold, who, album);
}

void record(db::Connection& db, int who, const Item& item, int64_t week) {
    db.exec("UPDATE records SET views = ?1, viewst = ?2 WHERE who = ?3 AND views < ?1", week, item.title, who);
}

void songs(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    db.exec("UPDATE albums SET newSales = CASE WHEN month = ? AND year = ? THEN sales ELSE 0 END WHERE who = ? AND "
            "released = 1",
            state.week, state.year, who);
    totals.albumSales +=
        db.value<int64_t>("SELECT SUM(sales) FROM albums WHERE who = ? AND released = 1 AND month = ? AND year = ?",
                          who, state.week, state.year);
    for (const Item& song : db.rows<Item>(SONGS, who)) {
        int power = fade(song.power);
        int64_t week = streams(song, power, SONG, state);
        record(db, who, song, week);
        totals.songViews += week;
        db.exec(
            "UPDATE songs SET views = views + ?1, newviews = ?1, views2 = views2 + ?1, power = ?2 WHERE id = ?3",
            week, power, song.id);
        sellAlbum(db, who, song.album, week, totals);
        sellAlbum(db, who, song.album2, week, totals);
    }
}

void videos(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    for (const Item& video : db.rows<Item>(VIDEOS, who)) {
        int power = fade(video.power);
        int64_t week = streams(video, power, VIDEO, state);
        record(db, who, video, week);
        totals.songViews += week;
        db.exec("UPDATE songs SET newviews = newviews + ?1, views2 = views2 + ?1 WHERE who = ?2 AND id = ?3", week,
                who, video.id);
        db.exec("UPDATE videos SET views = views + ?, power = ? WHERE who = ? AND id = ?", week, power, who,
                video.id);
        sellAlbum(db, who, video.album, week, totals);
        sellAlbum(db, who, video.album2, week, totals);
    }
}

void revenue(db::Connection& db, int who, const WeekState&, WeekTotals& totals) {
    db.exec("UPDATE albums SET firstWeek = CASE WHEN time = 0 THEN sales ELSE firstWeek END, time = time + 1 WHERE "
            "who = ? AND released = 1 AND id > 1",
            who);
    int64_t profit = 0;
    for (auto [views, label] :
         db.rows<int64_t, int64_t>("SELECT newviews, label FROM songs WHERE who = ? AND released = 1", who)) {
        int64_t pay = int64_t(std::floor(double(views) * career::STREAM_PAY));
        if (label > 0) pay = int64_t(std::floor(double(pay) * career::LABEL_SHARE));
        profit += pay;
        totals.viewsTotal += views;
    }
    totals.earn("VIEWS", profit);
}

void subscribers(db::Connection& db, int who, const WeekState& state, WeekTotals&) {
    if (game::era::store::isAnalog(db, who)) return;
    int64_t gained = following::growth::gained(state.subs, state.popularity, state.level, chance());
    db.exec("UPDATE data SET subs = subs + ? WHERE who = ?", gained, who);
}

const week::pipeline::Part entries[] = {{"week.sales.songs", songs},
                                        {"week.sales.videos", videos},
                                        {"week.sales.revenue", revenue},
                                        {"week.sales.subscribers", subscribers}};

} // namespace
} // namespace game::sales
