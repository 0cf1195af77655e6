// A career that makes music.
#pragma once

#include "career.h"
#include "career/week/pipeline.h"
#include "core/db/transaction.h"
#include "music/artist_catalog/catalog.h"
#include "music/artist_catalog/model.h"

namespace game {

struct Market : Career {
    static constexpr size_t PICKED = 28; // artists that the player knows from the start

    explicit Market(int year = 2024, double level = 0.6,
                    const std::string& path = ":memory:", size_t contacts = PICKED)
        : Career(year, level, path) {
        auto artists = artist_catalog::catalog::base();
        contacts = std::min(contacts, artists.size());
        for (size_t i = 0; i < contacts; i++) {
            const auto& artist = artists[i * std::min<size_t>(3, artists.size() / contacts)];
            db.exec("INSERT INTO rappers (who, id, name, minBuzz, price, relationship, songs, selected, reach) "
                    "VALUES (?, NULL, ?, ?, ?, 30, 1, 0, 0)",
                    who, artist.name, artist_catalog::model::priceBracket(artist.price), artist.price);
        }
    }

    explicit Market(const Played& save) : Career(save) {}

    // Runs a whole week; answers what its steps added up.
    WeekTotals week() {
        auto run = week::pipeline::new_(db, who, state());
        for (const auto& step : run.steps) db::transaction::run(db, step.run);
        return *run.totals;
    }
    WeekState state() { return week::state::load(db, who); }

    struct Song {
        std::string title = "Night Bus";
        int64_t album = 1;
        std::string genre = "Pop";
        double luck = 1.5, quality = 5;
        int promo = 0;
    };
    // Out in the week that comes next.
    int64_t release(const Song& song) {
        db.exec("INSERT INTO songs (who, title, album, album2, power, newviews, views, views2, cert, luck, "
                "quality, lyrics, "
                "flow, prod, voice, feat1, feat1power, feat2, feat2power, feat3, feat3power, released, month, "
                "year, promo, "
                "label) SELECT who, ?, ?, 0, 100, 0, 0, 0, 0, ?, ?, 5, 5, 5, 5, '-', 1, '-', 1, '-', 1, 1, week, "
                "year, ?, 0 "
                "FROM data WHERE who = ?",
                song.title, song.album, song.luck, song.quality, song.promo, who);
        int64_t id = db.lastId();
        if (db.has("item_genre"))
            db.exec("INSERT INTO item_genre (who, kind, id, genre) "
                    "VALUES (?, 'song', ?, ?)",
                    who, id, song.genre);
        return id;
    }
};

} // namespace game
