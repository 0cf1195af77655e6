// A career without the rest of the game: the base tables, a character and the weeks that the music market needs.
#pragma once

#include "core/db/indexes.h"
#include "core/db/transaction.h"
#include "core/random.h"
#include "music/artist/newcomers.h"
#include "music/artist/schema.h"
#include "music/artist_catalog/catalog.h"
#include "music/artist_catalog/model.h"
#include "music/artist_catalog/store.h"
#include "music/certifications/week.h"
#include "music/charts/schema.h"
#include "music/charts/week.h"
#include "music/era/schema.h"
#include "music/era/week.h"
#include "music/popularity/schema.h"
#include "music/popularity/shadow.h"
#include "music/streams/schema.h"
#include "music/streams/week.h"

namespace game::market {

inline void createBaseTables(db::Connection& db) {
    for (const char* table :
         {"data (who INT, name, cash INT, popularity INT, week INT, year INT, level INT, subs INT, ig_followers "
          "INT, "
          "tw_followers INT, buzzMax INT)",
          "songs (who INT, id INTEGER PRIMARY KEY, title, album INT, power INT, newviews INT, luck INT, feat1, "
          "feat1power INT, feat1price INT, feat2, feat2power INT, feat2price INT, feat3, feat3power INT, "
          "feat3price INT, "
          "quality INT, released INT, views INT, month INT, year INT, promo INT, cert INT, views2 INT, label INT, "
          "album2 "
          "INT, lyrics INT, prod INT, flow INT, voice INT, track INT, sales INT)",
          "albums (who INT, id INT, name, released INT, type INT, month INT, year INT, coverx INT, covery INT, "
          "size INT, "
          "sales INT, time INT, firstWeek INT, firstMonth INT, promo INT, newSales INT, cert INT, label INT)",
          "videos (who INT, id INT, title, power INT, luck INT, feat1, feat1power INT, feat1price INT, feat2, "
          "feat2power "
          "INT, feat2price INT, feat3, feat3power INT, feat3price INT, quality INT, views INT, year INT, week INT, "
          "dir INT, "
          "album INT, director, released INT, promo INT, album2 INT)",
          "hot (who INT, id INT, score INT)", "hot200 (who INT, id INT, score INT)",
          "chartsHistory (who INT, id INT, best INT, last INT)",
          "albumsHistory (who INT, id INT, best INT, last INT)",
          "records (who INT, sales INT, views INT, on100 INT, viewst)",
          "noti (who INT, id INTEGER PRIMARY KEY, message)",
          "awards (who INT, awardID INT, year INT, what INT, win INT)",
          "rappers (who INT, id INTEGER PRIMARY KEY, name, minBuzz INT, price INT, relationship INT, songs INT, "
          "selected "
          "INT, reach INT)",
          "rappers2 (id INTEGER PRIMARY KEY, nick, price INT, type INT)",
          "news (who INT, id INTEGER PRIMARY KEY, year INT, week INT, kind, headline, ref INT)"})
        db.exec(std::string("CREATE TABLE ") + table);
}

class Career {
public:
    Career(int year, int who = 1, double level = 0.6, const std::string& file = ":memory:") : db(file), who(who) {
        db::transaction::run(db, [&] {
            createBaseTables(db);
            db.exec("INSERT INTO data VALUES (?, 'Mara', 50, 1, 1, ?, ?, 0, 0, 0, 0)", who, year, level);
            db.exec("INSERT INTO albums (who, id, name, released, type, month, year, sales, time, newSales, cert, "
                    "label) "
                    "VALUES (?, 1, 'Single', 1, 1, 1, 1, 0, 0, 0, 0, 0)",
                    who);
            db.exec("INSERT INTO records VALUES (?, 0, 0, 0, '-')", who);
            // The artists that the player knows already: every fourth of the catalogue.
            auto artists = artist_catalog::catalog::base();
            for (size_t i = 0; i < artists.size(); i += 4)
                db.exec("INSERT INTO rappers VALUES (?, NULL, ?, ?, ?, 30, 1, 0, 0)", who, artists[i].name,
                        artist_catalog::model::priceBracket(artists[i].price), artists[i].price);
            for (int i = 1; i <= 100; i++) db.exec("INSERT INTO hot VALUES (?, ?, 0)", who, -i);
            for (int i = 1; i <= 200; i++) db.exec("INSERT INTO hot200 VALUES (?, ?, 0)", who, -i);
        });
    }

    // What opening a save does for the music market, in the game's order.
    void open() {
        artist_catalog::store::addToSave(db, who);
        charts::schema::ensure(db, who);
        artist::schema::ensure(db, who);
        streams::schema::ensure(db, who);
        era::schema::ensure(db, who);
        popularity::schema::ensure(db, who);
        db::indexes::ensure(db);
    }

    WeekState state() {
        WeekState state;
        std::tie(state.week, state.year, state.level, state.popularity, state.buzzMax, state.subs,
                 state.instagramFollowers, state.twitterFollowers) =
            *db.row<int, int, double, double, double, int64_t, int64_t, int64_t>(
                "SELECT week, year, level, popularity, buzzMax, subs, ig_followers, tw_followers FROM data WHERE "
                "who = ?",
                who);
        return state;
    }

    // One weekly run of the music market.
    WeekTotals week() {
        WeekState now = state();
        WeekTotals totals;
        auto step = [&](auto work) { db::transaction::run(db, work); };
        step([&] { db.exec("DELETE FROM noti WHERE who = ?", who); });
        step([&] { week::streams::songs(db, who, now, totals); });
        step([&] { week::streams::videos(db, who, now, totals); });
        step([&] { week::streams::revenue(db, who, now, totals); });
        step([&] { week::streams::subscribers(db, who, now, totals); });
        step([&] { week::certifications::update(db, who); });
        step([&] { week::charts::songs(db, who); });
        step([&] { week::charts::albums(db, who); });
        step(
            [&] { db.exec("UPDATE data SET year = year + (week = 48), week = week % 48 + 1 WHERE who = ?", who); });
        step([&] {
            week::era::update(db, who, now);
            artist::newcomers::weekly(db, who);
            popularity::shadow::update(db, who, now);
        });
        return totals;
    }

    struct Song {
        std::string title = "Night Bus";
        double luck = 1.5, quality = 5;
        int64_t album = 1;
        std::string genre = "Pop";
        int promo = 0;
    };
    // Released in the week that comes next.
    int64_t release(const Song& song) {
        db.exec("INSERT INTO songs SELECT who, NULL, ?, ?, 100, 0, ?, '-', 1, 0, '-', 1, 0, '-', 1, 0, ?, 1, 0, "
                "week, year, ?, "
                "0, 0, 0, 0, 5, 5, 5, 5, 0, 0 FROM data WHERE who = ?",
                song.title, song.album, song.luck, song.quality, song.promo, who);
        int64_t id = db.lastId();
        db.exec("INSERT INTO item_genre VALUES (?, 'song', ?, ?)", who, id, song.genre);
        return id;
    }

    db::Connection db;
    int who;
};

} // namespace game::market
