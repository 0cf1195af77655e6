#include "music/streams/state.h"

#include "core/db/count.h"
#include "core/db/known.h"
#include "core/decimals.h"
#include "core/in_order.h"
#include "music/craft/model.h"
#include "music/craft/schema.h"
#include "music/listeners/history.h"
#include "music/listeners/lifecycle.h"
#include "music/origins/store.h"
#include "music/songs/record.h"
#include "music/video/model.h"
#include "music/video/schema.h"
#include "music/video/store.h"

#include <algorithm>
#include <set>
#include <unordered_map>

namespace game::streams::state {

using listeners::audience::Kind;

namespace {

struct Video {
    int64_t id;
    std::string title;
    int64_t album, album2;
    double luck, quality;
    int promo;
    double feats;
    std::optional<int> week, year;
    double director;
};

constexpr auto VIDEOS = "SELECT id, title, album, album2, COALESCE(luck, 1), COALESCE(quality, 1), promo, "
                        "COALESCE(feat1power, 1) * COALESCE(feat2power, 1) * COALESCE(feat3power, 1), "
                        "week, year, COALESCE(dir, 1) "
                        "FROM videos WHERE who = ? AND released = 1 ORDER BY id";

struct State {
    int64_t row;
    bool song;
    int64_t id;
    bool evergreen;
    double heat;
    int playlistWeeks;
    double playlistMult, noise;
    int64_t peak;
    listeners::audience::ItemKey key() const { return {song ? Kind::SONG : Kind::VIDEO, id}; }
};
// Others heat a few songs between two weeks or put them on playlists.
db::Known<std::vector<State>> written("SELECT who, kind, id, evergreen, noise, peak FROM song_state");
db::Known<bool> untouched("SELECT heat, plWeeks, plMult FROM song_state");

std::vector<State> states(db::Connection& db, int who) {
    auto known = written.find(db, who);
    if (!known)
        return db.rows<State>(
            "SELECT rowid, kind = 'song', id, evergreen, heat, plWeeks, COALESCE(plMult, 1), noise, peak "
            "FROM song_state WHERE +who = ?",
            who);
    std::vector<State> states = *known;
    if (untouched.find(db, who)) return states;
    for (State& state : states) state.heat = state.playlistWeeks = 0, state.playlistMult = 1;
    InOrder all(states, &State::key);
    for (auto [song, id, heat, weeks, multiplier] : db.rows<bool, int64_t, double, int, double>(
             "SELECT kind = 'song', id, heat, plWeeks, COALESCE(plMult, 1) FROM song_state WHERE +who = ? AND "
             "(heat != 0 OR plWeeks != 0 OR plMult != 1)",
             who))
        if (State* state = all.find(listeners::audience::ItemKey{song ? Kind::SONG : Kind::VIDEO, id}))
            state->heat = heat, state->playlistWeeks = weeks, state->playlistMult = multiplier;
    return states;
}

// What last week left of each item.
void addState(db::Connection& db, int who, std::vector<StreamItem>& items) {
    InOrder all(items, &StreamItem::key);
    for (const State& state : states(db, who)) {
        StreamItem* item = all.find(state.key());
        if (!item) continue;
        item->evergreen = state.evergreen;
        item->heated = item->heat = state.heat;
        item->playlistWeeks = state.playlistWeeks;
        item->playlistMult = state.playlistMult;
        item->noise = state.noise;
        item->peak = state.peak;
        item->state = state.row;
    }
    listeners::history::Drift drift = listeners::history::drift(db, who);
    for (const listeners::history::Streams& noise : drift.noise)
        if (StreamItem* item = all.find(listeners::history::key(noise)))
            item->noise = listeners::history::amount(noise);
    for (const listeners::history::Streams& heat : drift.heat)
        if (StreamItem* item = all.find(listeners::history::key(heat)))
            item->heat += listeners::history::amount(heat);
}

} // namespace

std::optional<ListenerBase> listeners(db::Connection& db, int who) {
    return db.row<ListenerBase>("SELECT fans, casual, COALESCE(loyalty, 0.4), COALESCE(scale, 1), lastTotal FROM "
                                "listener_base WHERE who = ?",
                                who);
}

std::vector<StreamItem> items(db::Connection& db, int who, int week, int year) {
    std::unordered_map<int64_t, int> teasers;
    for (auto [song, level] : db.rows<int64_t, int>(
             "SELECT id, level FROM release_plan WHERE who = ? AND kind = 'teaser' ORDER BY rowid", who))
        teasers[song] = level;
    auto chemistry = craft::schema::chemistry(db, who);
    auto nobody = chemistry.find("-"); // most places
    auto covers = origins::store::factors(db, who, year);

    auto known = db.same<int64_t, std::string>(
        "SELECT id, genre FROM item_genre WHERE kind = 'song' AND genre != '' ORDER BY id");
    InOrder genres(*known, [](const auto& row) { return std::get<0>(row); });

    auto all = game::songs::all(db, who);
    auto videos = db.same<Video>(VIDEOS, who);
    auto played = game::songs::played(db, who);
    InOrder now(*played, &game::songs::Played::id);
    std::vector<StreamItem> items;
    items.reserve(all->size() + videos->size() * 3);
    for (const game::songs::Song& song : *all) {
        if (!song.out()) continue;
        StreamItem& item = items.emplace_back();
        item.key = {Kind::SONG, song.id};
        item.age =
            std::max(0, listeners::lifecycle::age(week, year, song.week.value_or(week), song.year.value_or(year)));
        item.appeal = {song.luck.value_or(1), song.quality.value_or(1), std::clamp(song.skill(), 0.1, 10.0)};
        item.promo = song.promo;
        item.feats = song.power1.value_or(1) * song.power2.value_or(1) * song.power3.value_or(1);
        for (const std::string* name : {&song.feat1, &song.feat2, &song.feat3})
            if (auto known = *name == "-" ? nobody : chemistry.find(*name); known != chemistry.end())
                item.feats *= craft::model::chemistryFactor(known->second);
        if (auto cover = covers.find(song.id); cover != covers.end()) item.feats *= cover->second;
        if (auto genre = genres.find(song.id)) item.genre = std::get<1>(*genre);
        if (auto teaser = teasers.find(song.id); teaser != teasers.end()) item.hype = teaser->second;
        item.song = song.id;
        item.title = song.title;
        item.album = song.album;
        item.album2 = song.album2;
        if (auto week = now.find(song.id)) {
            item.power = week->power.value_or(100);
            item.newviews = week->newStreams;
        }
    }

    std::map<int64_t, double> premieres;
    if (video::schema::enabled) premieres = video::store::hypeOf(db, who);
    InOrder songs(items, &StreamItem::key);
    for (const Video& video : *videos) {
        StreamItem item;
        item.key = {Kind::VIDEO, video.id};
        item.age = std::max(
            0, listeners::lifecycle::age(week, year, video.week.value_or(week), video.year.value_or(year)));
        item.appeal = {video.luck, video.quality, 5};
        if (auto song = songs.find(listeners::audience::ItemKey{Kind::SONG, video.id})) {
            const listeners::audience::Appeal& its = song->appeal;
            item.appeal.skill = its.skill;
            if (video::schema::enabled) item.appeal = its;
        }
        item.promo = video.promo;
        item.feats = video.feats;
        if (auto genre = genres.find(video.id)) item.genre = std::get<1>(*genre);
        if (auto hype = premieres.find(video.id); hype != premieres.end() && hype->second > 0)
            item.hype = hype->second;
        item.director = video.director;
        item.song = video.id;
        item.title = video.title;
        item.album = video.album;
        item.album2 = video.album2;
        items.push_back(std::move(item));
    }

    if (video::schema::enabled)
        for (const video::store::Extra& extra : video::store::extraItems(db, who)) {
            auto song = songs.find(listeners::audience::ItemKey{Kind::SONG, extra.song});
            if (!song) continue;
            StreamItem item = *song;
            int abs = time::calendar::absWeek(year, week);
            item.key = {Kind::VIDEO, video::store::EXTRA_OFFSET + extra.id};
            item.age = std::max(0, abs - extra.abs.value_or(abs));
            item.hype = 0;
            item.director =
                video::model::directorForReach(video::model::extraReach(extra.kind, extra.quality.value_or(50)));
            item.power = 100;
            item.newviews = 0;
            items.push_back(std::move(item));
        }

    addState(db, who, items);
    return items;
}

// Of what isn't out any more.
static void forget(db::Connection& db, int who, const std::vector<StreamItem>& items) {
    std::set<listeners::audience::ItemKey> out;
    for (const StreamItem& item : items) out.insert(item.key);
    for (const State& state : states(db, who))
        if (!out.contains(state.key())) db.exec("DELETE FROM song_state WHERE rowid = ?", state.row);
}

// Most of a long discography stays as it was.
void write(db::Connection& db, int who, const std::vector<StreamItem>& items,
           const std::vector<listeners::audience::ItemWeek>& weeks) {
    std::vector<State> now;
    now.reserve(items.size());
    for (size_t i = 0; i < items.size(); i++) {
        const StreamItem& item = items[i];
        const listeners::audience::ItemWeek& week = weeks[i];
        bool evergreen =
            item.evergreen || (item.age >= listeners::audience::EVERGREEN_AGE &&
                               listeners::audience::appeal(item.appeal) >= listeners::audience::EVERGREEN_APPEAL);
        double multiplier = decimals(week.playlistMult, 4);
        int64_t row = item.state;
        if (!row) {
            db.exec("INSERT INTO song_state (who, kind, id, heat, peak, evergreen, plWeeks, plMult, noise) "
                    "VALUES (?, ?, ?, 0, ?, ?, ?, ?, 0)",
                    who, listeners::audience::name(item.key.kind), item.key.id, week.peak, evergreen,
                    week.playlistWeeks, multiplier);
            row = db.lastId();
        } else if (item.heated != 0 || week.peak != item.peak || evergreen != item.evergreen ||
                   week.playlistWeeks != item.playlistWeeks || multiplier != item.playlistMult) {
            db.exec(
                "UPDATE song_state SET heat = 0, peak = ?, evergreen = ?, plWeeks = ?, plMult = ? WHERE rowid = ?",
                week.peak, evergreen, week.playlistWeeks, multiplier, row);
        }
        now.push_back({row, item.key.kind == Kind::SONG, item.key.id, evergreen, 0, week.playlistWeeks, multiplier,
                       0, week.peak});
    }
    if (db::count(db, "song_state", who) > int64_t(items.size())) forget(db, who, items);
    written.keep(db, who, std::move(now));
    untouched.keep(db, who, true);
}

std::unordered_map<int64_t, double> heats(db::Connection& db, int who) {
    std::unordered_map<int64_t, double> heats;
    if (!untouched.find(db, who))
        for (auto [song, heat] : db.rows<int64_t, double>(
                 "SELECT id, heat FROM song_state WHERE +who = ? AND kind = 'song' AND heat > 0", who))
            heats[song] = heat;
    for (const listeners::history::Streams& left : listeners::history::drift(db, who).heat)
        heats[left.item] += listeners::history::amount(left); // of songs and, below 0, videos
    return heats;
}

int quietWeeks(std::span<const StreamItem> items) {
    if (items.empty()) return 0;
    return std::max(0, std::min_element(items.begin(), items.end(), [](const StreamItem& a, const StreamItem& b) {
                           return a.age < b.age;
                       })->age);
}

} // namespace game::streams::state
