#include "music/platforms/store.h"

#include "career/audience.h"
#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "music/listeners/lifecycle.h"
#include "music/platforms/heard.h"
#include "music/platforms/strings.h"
#include "music/songs/record.h"
#include "music/streams/state.h"

#include <algorithm>
#include <cmath>

namespace game::platforms::store {

namespace {

std::string_view key(int service) { return catalog::DATA[size_t(service)].key; }

listeners::audience::ListenerBase listeners(db::Connection& db, int who) {
    return streams::state::listeners(db, who).value_or(listeners::audience::ListenerBase{});
}

const difficulty::profiles::DifficultyProfile& difficultyOf(db::Connection& db, int who) {
    return difficulty::profiles::get(career::record(db, who).level);
}

std::vector<Listened> everybody(db::Connection& db, int who) {
    std::vector<Listened> all;
    if (!db.has("npc_artist")) return all;
    for (auto [id, name, genre, power] : db.rows<int64_t, std::string, std::string, double>(
             "SELECT id, name, genre, power FROM npc_artist WHERE who = ? ORDER BY id", who))
        all.push_back({id, name, genre, model::npcMonthly(power)});
    return all;
}

std::vector<Deal> dealsIn(db::Connection& db, int who, const std::string& condition) {
    std::vector<Deal> deals;
    for (auto& [id, platform, kind, song, title, advance, weeks, end] :
         db.rows<int64_t, std::string, std::string, int64_t, std::string, int64_t, int, int>(
             "SELECT id, platform, kind, songId, COALESCE((SELECT title FROM songs WHERE songs.id = songId AND "
             "songs.who = d.who), ''), advance, weeks, endAbs FROM platform_deal d WHERE who = ? AND " +
                 condition + " ORDER BY id",
             who))
        deals.push_back({id, std::max(0, catalog::indexOf(platform)), kind, song, title, advance, weeks, end});
    return deals;
}

std::optional<int64_t> newestReleased(db::Connection& db, int who) {
    return db.row<int64_t>(
        "SELECT id FROM songs WHERE who = ? AND released = 1 ORDER BY year DESC, month DESC, id DESC LIMIT 1", who);
}

// What every paid or tiring action asks first.
Outcome charge(db::Connection& db, int who, const purse::Bill& bill) {
    career::Record me = career::record(db, who);
    if (me.jailed()) return refuse(strings::IN_JAIL);
    if (!me.alive() && bill.energy > 0) return refuse("THE SHOW IS OVER");
    return purse::pay(db, who, bill);
}

void impress(db::Connection& db, int who, int editors) {
    db.exec("UPDATE platform_profile SET editorRel = MIN(100, editorRel + ?) WHERE who = ? AND platform = 'pear'",
            editors, who);
}

void begin(db::Connection& db, int who, int service, const char* kind, int64_t song, int64_t price, int weeks) {
    int now = career::record(db, who).abs();
    db.exec("INSERT INTO platform_deal (who, id, platform, kind, songId, advance, weeks, startAbs, endAbs, state) "
            "VALUES (?, NULL, ?, ?, ?, ?, ?, ?, ?, 'active')",
            who, key(service), kind, song, price, weeks, now, now + weeks - 1);
}

} // namespace

Profile profile(db::Connection& db, int who, int service) {
    Profile profile;
    auto row = db.row<int64_t, double, bool, int64_t, double>(
        "SELECT monthly, followers, verified, monthly - COALESCE(prevMonthly, monthly), editorRel FROM "
        "platform_profile WHERE who = ? AND platform = ?",
        who, key(service));
    if (!row) return profile;
    double followers;
    std::tie(profile.monthly, followers, profile.verified, profile.change, profile.editors) = *row;
    profile.followers = int64_t(std::floor(followers));
    std::vector<int64_t> others;
    for (const Listened& artist : everybody(db, who)) others.push_back(artist.monthly);
    profile.rank = model::worldRank(double(profile.monthly), others).rank;
    return profile;
}

History history(db::Connection& db, int who, int service, int weeks) {
    constexpr int WINDOW = 4; // weeks that make monthly listeners
    auto rows = db.rows<int64_t, int64_t, int64_t>(
        "SELECT streams, listeners, COALESCE(arrived, earned) FROM platform_week WHERE who = ? AND "
        "platform = ? ORDER BY year DESC, week DESC LIMIT ?",
        who, key(service), weeks + WINDOW - 1);
    double loyalty = listeners(db, who).loyalty;
    History history;
    for (size_t i = std::min(rows.size(), size_t(weeks)); i-- > 0;) {
        std::vector<int64_t> window;
        for (size_t w = i; w < std::min(rows.size(), i + WINDOW); w++) window.push_back(std::get<1>(rows[w]));
        history.streams.push_back(double(std::get<0>(rows[i])));
        history.earned.push_back(double(std::get<2>(rows[i])));
        history.monthly.push_back(double(model::monthly(window, loyalty)));
    }
    return history;
}

std::string Song::cover() const { return covers::song(id, album); }

std::vector<Song> songs(db::Connection& db, int who, int service) {
    career::Record me = career::record(db, who);
    struct Row {
        int64_t id;
        std::string title;
        int64_t album;
        int week, year;
        double luck, quality, skill;
        bool discovery, canvas, spatial, lyrics;
    };
    auto all = heard::songs(db, who);
    std::vector<Song> songs;
    for (Row& row :
         db.rows<Row>("SELECT s.id, title, album, month, year, COALESCE(luck, 1), COALESCE(quality, 1), "
                      "(COALESCE(s.lyrics, 5) + COALESCE(flow, 5) + COALESCE(prod, 5) + COALESCE(voice, 5)) / 4.0, "
                      "discovery, canvas, spatial, o.lyrics FROM songs s LEFT JOIN platform_opt o ON o.who = s.who "
                      "AND o.songId = s.id WHERE s.who = ? AND released = 1 ORDER BY s.id DESC",
                      who)) {
        const heard::Song* known = heard::find(*all, row.id);
        heard::OnService streams = known ? known->on[service] : heard::OnService{};
        Options options{row.discovery, row.canvas, row.spatial, row.lyrics};
        int age = listeners::lifecycle::age(me.week, me.year, row.week, row.year);
        double appeal = listeners::audience::appeal({row.luck, row.quality, row.skill});
        int score = model::algorithmScore(appeal, age, options);
        songs.push_back({.id = row.id,
                         .title = std::move(row.title),
                         .album = row.album,
                         .age = age,
                         .quality = row.quality,
                         .week = streams.weeks[0],
                         .month = streams.month(),
                         .total = streams.total,
                         .saves = streams.saves / 100,
                         .saveRate = model::saveRate(appeal, options),
                         .score = score,
                         .lists = model::algorithmLift(score, age, options.discovery).names,
                         .options = options});
    }
    std::ranges::stable_sort(songs, std::greater(), &Song::month);
    return songs;
}

std::vector<Playlist> playlists(db::Connection& db, int who, int service) {
    std::vector<Playlist> lists;
    for (auto& [name, kind, song, title, followers] :
         db.rows<std::string, std::string, int64_t, std::string, int64_t>(
             "SELECT name, kind, songId, COALESCE((SELECT title FROM songs WHERE songs.id = songId AND songs.who = "
             "p.who), ''), followers FROM platform_playlist p WHERE who = ? AND platform = ? ORDER BY followers "
             "DESC, id",
             who, key(service)))
        lists.push_back({name, kind, service, song, title, followers});
    return lists;
}

std::vector<Unreleased> unreleased(db::Connection& db, int who, int service) {
    return db.rows<Unreleased>(
        "SELECT id, title, EXISTS (SELECT 1 FROM platform_pitch p WHERE p.who = s.who AND platform = ? "
        "AND songId = s.id AND result = 'pending') FROM songs s WHERE who = ? AND released = 0 ORDER "
        "BY id DESC",
        key(service), who);
}

std::vector<Answered> answered(db::Connection& db, int who, int service) {
    return db.rows<Answered>(
        "SELECT title, result = 'won' FROM platform_pitch p JOIN songs s ON s.id = songId AND s.who = "
        "p.who WHERE p.who = ? AND platform = ? AND result != 'pending' ORDER BY abs DESC LIMIT 6",
        who, key(service));
}

catalog::PerService<Summary> overview(db::Connection& db, int who) {
    catalog::PerService<Summary> all;
    int newest = db.value<int>("SELECT MAX(year * 48 + week) FROM platform_week WHERE who = ?", who);
    int64_t sum = 0;
    for (size_t i = 0; i < all.size(); i++) {
        std::string_view service = catalog::DATA[i].key;
        if (auto row = db.row<int64_t, int64_t>(
                "SELECT streams, COALESCE(arrived, earned) FROM platform_week WHERE who = ? AND platform = ? AND "
                "year * 48 + week = ?",
                who, service, newest))
            std::tie(all[i].streams, all[i].earned) = *row;
        all[i].monthly =
            db.value<int64_t>("SELECT monthly FROM platform_profile WHERE who = ? AND platform = ?", who, service);
        sum += all[i].streams;
    }
    for (size_t i = 0; i < all.size(); i++)
        all[i].share = sum > 0 ? double(all[i].streams) / double(sum) : catalog::DATA[i].share;
    return all;
}

// Nobody can have a song alone that is out already.
std::vector<Deal> offers(db::Connection& db, int who) {
    return dealsIn(
        db, who,
        "state = 'offer' AND (kind != 'exclusive' OR EXISTS (SELECT 1 FROM songs WHERE songs.who = d.who "
        "AND songs.id = songId AND songs.released = 0))");
}
std::vector<Deal> deals(db::Connection& db, int who) { return dealsIn(db, who, "state = 'active'"); }

std::optional<Deal> running(db::Connection& db, int who, std::string_view kind) {
    std::vector<Deal> found =
        dealsIn(db, who,
                "state = 'active' AND startAbs > 0 AND endAbs >= " + std::to_string(career::record(db, who).abs()));
    auto deal = std::ranges::find(found, kind, &Deal::kind);
    return deal == found.end() ? std::nullopt : std::optional(*deal);
}

Meta meta(db::Connection& db, int who) {
    return db
        .row<Meta>("SELECT artistPick, upNextOffered, storeUnits, storeCash FROM platform_meta WHERE who = ?", who)
        .value_or(Meta{});
}

std::optional<Wrapped> wrapped(db::Connection& db, int who) {
    constexpr int SHOWN = 12; // weeks
    career::Record me = career::record(db, who);
    if (me.week > SHOWN) return {};
    return db.row<Wrapped>("SELECT wrappedYear, wrappedMinutes, wrappedTopFans, wrappedListeners, wrappedSong FROM "
                           "platform_meta WHERE who = ? AND wrappedYear = ? AND wrappedMinutes > 0",
                           who, me.year - 1);
}

int64_t price(db::Connection& db, int who, std::string_view what) {
    double full = what == "canvas"    ? catalog::CANVAS_COST
                  : what == "lyrics"  ? catalog::LYRICS_COST
                  : what == "spatial" ? catalog::SPATIAL_COST
                  : what == "marquee"
                      ? catalog::MARQUEE_COST + catalog::MARQUEE_PER_POPULARITY * career::record(db, who).popularity
                      : 0;
    return int64_t(std::floor(full * difficultyOf(db, who).prices));
}

int cooldown(db::Connection& db, int who, bool live) {
    int last = db.value<int>(
        std::string("SELECT ") + (live ? "lastLive" : "lastInterview") + " FROM platform_meta WHERE who = ?", who);
    int weeks = live ? catalog::LIVE_COOLDOWN : catalog::INTERVIEW_COOLDOWN;
    return std::max(0, last + weeks - career::record(db, who).abs());
}

std::array<Source, 5> sources(db::Connection& db, int who, int service) {
    std::array<Source, 5> parts{
        {{"Your profile and library"}, {"Editorial playlists"}, {"Algorithm"}, {"Listener playlists"}, {"Other"}}};
    enum { PROFILE, EDITORIAL, ALGORITHM, LISTENER, OTHER };
    std::map<int64_t, std::string> placed;
    for (const Playlist& list : playlists(db, who, service)) placed.emplace(list.song, list.kind);
    std::map<int64_t, double> lifts;
    for (auto [song, lift] : db.rows<int64_t, double>(
             "SELECT id, plMult FROM song_state WHERE who = ? AND kind = 'song' AND plMult > 1", who))
        lifts[song] = lift;
    double own = std::clamp(0.25 + 0.5 * listeners(db, who).loyalty, 0.2, 0.8), total = 0;
    for (const Song& song : songs(db, who, service)) {
        double left = double(song.week);
        total += left;
        auto move = [&](int to, double streams) {
            parts[size_t(to)].part += streams;
            left -= streams;
        };
        if (placed.contains(song.id) && lifts.contains(song.id))
            move(placed[song.id] == "editorial" ? EDITORIAL : LISTENER, left * (1 - 1 / lifts[song.id]));
        if (service == catalog::SOUNDIFY) {
            double lift = model::algorithmLift(song.score, song.age, song.options.discovery).lift;
            move(ALGORITHM, left * (1 - 1 / lift) + left * 0.12);
        }
        double rest = left;
        move(PROFILE, rest * own);
        move(OTHER, rest * (1 - own));
    }
    for (Source& source : parts) source.part = total > 0 ? source.part / total : 0;
    return parts;
}

std::vector<AlbumStreams> albums(db::Connection& db, int who, int service) {
    auto all = heard::songs(db, who);
    std::map<int64_t, int64_t> streams;
    for (auto [song, album, second] :
         db.rows<int64_t, int64_t, int64_t>("SELECT id, album, album2 FROM songs WHERE who = ?", who))
        if (const heard::Song* known = heard::find(*all, song)) {
            streams[album] += known->on[service].total;
            if (second != album) streams[second] += known->on[service].total; // a single that is on it, too
        }
    auto albums = db.rows<AlbumStreams>("SELECT id, name, 0 FROM albums WHERE who = ? AND released = 1 AND id > 1 "
                                        "ORDER BY year DESC, month DESC, id DESC",
                                        who);
    for (AlbumStreams& album : albums) album.streams = streams[album.id];
    return albums;
}

std::vector<Listened> fansAlsoLike(db::Connection& db, int who, int64_t monthly, int64_t except) {
    std::vector<Listened> artists = everybody(db, who);
    std::erase_if(artists, [&](const Listened& artist) { return artist.id == except; });
    double level = std::log10(double(monthly) + 1);
    std::ranges::stable_sort(
        artists, {}, [&](const Listened& a) { return std::abs(std::log10(double(a.monthly) + 1) - level); });
    if (artists.size() > 5) artists.resize(5);
    return artists;
}

// ---- what can be done

static void ensureOptions(db::Connection& db, int who, int64_t song) {
    db.exec("INSERT INTO platform_opt (who, songId, discovery, canvas, spatial, lyrics) "
            "SELECT ?1, ?2, 0, 0, 0, 0 WHERE NOT EXISTS (SELECT 1 FROM platform_opt WHERE "
            "who = ?1 AND songId = ?2)",
            who, song);
}

Outcome toggleDiscovery(db::Connection& db, int who, int64_t song) {
    return db::transaction::run(db, [&]() -> Outcome {
        ensureOptions(db, who, song);
        db.exec("UPDATE platform_opt SET discovery = 1 - discovery WHERE who = ? AND songId = ?", who, song);
        return done(strings::DONE);
    });
}

Outcome buyOption(db::Connection& db, int who, int64_t song, std::string_view option) {
    std::string column(option);
    if (column != "canvas" && column != "spatial" && column != "lyrics") return refuse("");
    return db::transaction::run(db, [&]() -> Outcome {
        ensureOptions(db, who, song);
        if (db.value<bool>("SELECT " + column + " FROM platform_opt WHERE who = ? AND songId = ?", who, song))
            return refuse(strings::ALREADY);
        if (Outcome paid = charge(db, who, {.cash = price(db, who, option)}); !paid) return paid;
        db.exec("UPDATE platform_opt SET " + column + " = 1 WHERE who = ? AND songId = ?", who, song);
        return done(strings::DONE);
    });
}

Outcome pitch(db::Connection& db, int who, int service, int64_t song) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (db.row<int>("SELECT 1 FROM platform_pitch WHERE who = ? AND platform = ? AND result = 'pending'", who,
                        key(service)))
            return refuse(strings::ONE_PITCH);
        if (!db.row<int>("SELECT 1 FROM songs WHERE who = ? AND id = ? AND released = 0", who, song))
            return refuse(strings::NO_UNRELEASED);
        db.exec("INSERT INTO platform_pitch (who, platform, songId, abs, result) "
                "VALUES (?, ?, ?, ?, 'pending')",
                who, key(service), song, career::record(db, who).abs());
        return done(strings::PITCHED);
    });
}

Outcome setPick(db::Connection& db, int who, int64_t song) {
    db.exec("UPDATE platform_meta SET artistPick = ? WHERE who = ?", song, who);
    return done(strings::PINNED);
}

Outcome marquee(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (running(db, who, "marquee")) return refuse(strings::RUNNING);
        auto song = newestReleased(db, who);
        if (!song) return refuse(strings::NEED_RELEASE);
        int64_t cost = price(db, who, "marquee");
        if (Outcome paid = charge(db, who, {.cash = cost}); !paid) return paid;
        begin(db, who, catalog::SOUNDIFY, "marquee", *song, cost, catalog::MARQUEE_WEEKS);
        return done(strings::DONE);
    });
}

Outcome interview(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        career::Record me = career::record(db, who);
        if (me.popularity < catalog::INTERVIEW_POPULARITY) return refuse(strings::RADIO_NEED);
        if (int weeks = cooldown(db, who, false)) return refuse(strings::COOLDOWN(weeks));
        auto song = newestReleased(db, who);
        if (!song) return refuse(strings::NEED_RELEASE);
        if (Outcome paid = charge(db, who, {.energy = catalog::INTERVIEW_ENERGY}); !paid) return paid;
        begin(db, who, catalog::PEAR, "interview", *song, 0, 1);
        db.exec("UPDATE platform_meta SET lastInterview = ? WHERE who = ?", me.abs(), who);
        impress(db, who, 10);
        return done(strings::DONE);
    });
}

Outcome live(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (int weeks = cooldown(db, who, true)) return refuse(strings::COOLDOWN(weeks));
        if (Outcome paid = charge(db, who, {.energy = catalog::LIVE_ENERGY}); !paid) return paid;
        double fans = listeners(db, who).fans;
        auto cash = int64_t(std::floor((500 + fans * 0.02) * difficultyOf(db, who).pay));
        auto won = int64_t(std::floor(audience::change(db, who, {.fans = fans * 0.01 + 50})));
        purse::earn(db, who, cash);
        db.exec("UPDATE platform_meta SET lastLive = ? WHERE who = ?", career::record(db, who).abs(), who);
        return done(strings::LIVE_DONE(functions::comma(cash), functions::comma(won)));
    });
}

Outcome answer(db::Connection& db, int who, int64_t id, bool accept) {
    return db::transaction::run(db, [&]() -> Outcome {
        std::vector<Deal> open = offers(db, who);
        auto deal = std::ranges::find(open, id, &Deal::id);
        if (deal == open.end()) return refuse("");
        bool exclusive = deal->kind == "exclusive";
        if (!accept) {
            db.exec("UPDATE platform_deal SET state = 'declined' WHERE id = ?", id);
            return done(strings::DECLINED);
        }
        int now = career::record(db, who).abs();
        // An exclusive begins, and pays, when the song comes out.
        db.exec("UPDATE platform_deal SET state = 'active', startAbs = ?, endAbs = ? WHERE id = ?",
                exclusive ? 0 : now, exclusive ? 0 : now + deal->weeks - 1, id);
        if (exclusive)
            db.exec("UPDATE platform_deal SET state = 'declined' WHERE who = ? AND kind = 'exclusive' AND state = "
                    "'offer' AND songId = ?",
                    who, deal->song);
        if (!exclusive) purse::earn(db, who, deal->advance);
        if (deal->service == catalog::PEAR) impress(db, who, exclusive ? 15 : 20);
        return done(strings::ACCEPTED);
    });
}

} // namespace game::platforms::store
