#include "music/platforms/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "music/listeners/history.h"
#include "music/platforms/heard.h"
#include "music/platforms/model.h"
#include "music/streams/state.h"

#include <algorithm>
#include <cmath>

namespace game::platforms::schema {

namespace {

void createTables(db::Connection& db) {
    db.exec(
        "CREATE TABLE IF NOT EXISTS platform_profile (who INT, platform, followers REAL, monthly INT, peakMonthly "
        "INT, verified INT, u0 INT, u1 INT, u2 INT, u3 INT, editorRel REAL, prevMonthly INT)");
    db.exec("CREATE TABLE IF NOT EXISTS platform_week (who INT, platform, year INT, week INT, streams INT, "
            "listeners INT, earned INT)");
    heard::ensure(db);
    db.exec("CREATE TABLE IF NOT EXISTS platform_opt (who INT, songId INT, discovery INT, canvas INT, spatial INT, "
            "lyrics INT)");
    db.exec("CREATE TABLE IF NOT EXISTS platform_playlist (who INT, id INTEGER PRIMARY KEY, platform, name, kind, "
            "songId INT, followers INT, startAbs INT, endAbs INT)");
    db.exec(
        "CREATE TABLE IF NOT EXISTS platform_deal (who INT, id INTEGER PRIMARY KEY, platform, kind, songId INT, "
        "advance INT, weeks INT, startAbs INT, endAbs INT, state)");
    db.exec("CREATE TABLE IF NOT EXISTS platform_pitch (who INT, platform, songId INT, abs INT, result)");
    db.exec("CREATE TABLE IF NOT EXISTS soundify_saved (who INT, kind, ref INT)");
    db.exec("CREATE TABLE IF NOT EXISTS soundify_follow (who INT, artist INT)");
    db.exec("CREATE TABLE IF NOT EXISTS platform_meta (who INT, artistPick INT, lastLive INT, lastInterview INT, "
            "upNextOffered INT, wrappedYear INT, wrappedMinutes INT, wrappedTopFans INT, wrappedListeners INT, "
            "wrappedSong, yearStreams INT, storeUnits INT, storeCash INT)");
    if (db.column("platform_week", "arrived INT")) { // of what was earned
        // Until then an exclusive was paid when it was accepted.
        db.exec(
            "UPDATE platform_deal SET advance = 0 WHERE kind = 'exclusive' AND state = 'active' AND startAbs = 0");
    }
    db.index("platform_profile", "who, platform");
    db.index("platform_week", "who, platform, year, week");
    db.index("platform_opt", "who, songId");
    db.index("platform_playlist", "who, endAbs");
    db.index("platform_deal", "who, state");
    db.index("platform_pitch", "who, result");
    db.index("platform_meta", "who");
}

// The services know the artist as long as people have streamed the music.
void seed(db::Connection& db, int who) {
    auto audience = streams::state::listeners(db, who).value_or(listeners::audience::ListenerBase{});
    std::vector<int64_t> weeks;
    if (db.has("stream_past")) weeks = listeners::history::totals(db, who, 4);
    weeks.resize(4, audience.lastTotal);
    model::Shares shares = model::shares({.loyalty = audience.loyalty});
    for (size_t i = 0; i < shares.size(); i++) {
        std::array<int64_t, 4> u{};
        for (size_t week = 0; week < u.size(); week++)
            u[week] = model::uniques(double(weeks[week]) * shares[i], audience.fans * shares[i],
                                     audience.casual * shares[i], audience.loyalty);
        int64_t monthly = model::monthly(u, audience.loyalty);
        db.exec("INSERT INTO platform_profile (who, platform, followers, monthly, peakMonthly, verified, u0, u1, "
                "u2, u3, editorRel, prevMonthly) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, 20, ?)",
                who, catalog::DATA[i].key, decimals(double(monthly) * (0.08 + 0.25 * audience.loyalty), 2), monthly,
                monthly, monthly >= catalog::VERIFIED_AT, u[0], u[1], u[2], u[3], monthly);
    }

    std::vector<heard::Song> songs;
    for (auto [id, week, total] : db.rows<int64_t, int64_t, int64_t>(
             "SELECT id, newviews, views2 FROM songs WHERE who = ? AND released = 1 ORDER BY id", who)) {
        heard::Song& song = songs.emplace_back(heard::Song{.id = id, .on = {}});
        for (size_t i = 0; i < shares.size(); i++) {
            auto w = int64_t(std::floor(double(week) * shares[i])),
                 all = int64_t(std::floor(double(total) * shares[i]));
            song.on[i] = {{w, w, w, w}, all, w * 12 * 100, int64_t(std::floor(double(all) * 0.02)) * 100};
        }
    }
    heard::write(db, who, songs);
    db.exec("INSERT INTO platform_meta (who, artistPick, lastLive, lastInterview, upNextOffered, wrappedYear, "
            "wrappedMinutes, wrappedTopFans, wrappedListeners, wrappedSong, yearStreams, storeUnits, storeCash) "
            "VALUES (?, 0, -99, -99, 0, 0, 0, 0, 0, '', 0, 0, 0)",
            who);
}

} // namespace

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        createTables(db);
        if (!db.row<int>("SELECT 1 FROM platform_meta WHERE who = ?", who)) seed(db, who);
    });
    enabled = true;
}

static const career::boot::Schema entry("platforms", ensure);

} // namespace game::platforms::schema
