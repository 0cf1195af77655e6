// A long career, played week by week: twenty songs a year, most of them on an album, the studio better from year to
// year, every release with a cover.
#pragma once

#include "band.h"
#include "career/genres.h"
#include "core/releases.h"
#include "engine/base/files.h"
#include "engine/photo.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "market.h"
#include "music/scene/catalog.h"
#include "own_label.h"
#include "phone_life.h"
#include "side_careers.h"
#include "ui/theme.h"
#include "videos.h"
#include "world/world/store.h"

#include <cmath>

namespace game {

struct LongCareer {
    int start = 1975, years = 50;
    int songs = 20;   // a year
    double level = 1; // the easiest: a star by the end
    bool covers = true;
    bool band = false; // of four
    std::string home = "us";
    bool phone = false; // posts, uploads and invests, too
};

class LongCareerPlayer {
public:
    LongCareerPlayer(const std::string& save, const LongCareer& plan)
        : plan(plan), career(plan.start, plan.level, save) {
        career.db.exec("PRAGMA synchronous = OFF"); // it can be made again: no week waits for the disk
        if (plan.band) foundBand(career.db, career.who);
        career::boot::ensureAll(career.db, career.who);
        world::store::setHome(career.db, career.who, plan.home);
    }
    LongCareerPlayer(const Career::Played& save, const LongCareer& plan) : plan(plan), career(save) {
        career.db.exec("PRAGMA synchronous = OFF");
        career::boot::ensureAll(career.db, career.who);
    }

    // `tell` hears of every year that is over.
    void play(const std::function<void(int year)>& tell = {}) {
        for (int year = 0; year < plan.years; year++) {
            for (int week = 0; week < 48; week++) {
                act(year, week);
                career.week();
            }
            if (tell) tell(plan.start + year);
        }
    }
    // What the player does before the week ends.
    void act(int year, int week) {
        int singles = plan.songs * 2 / 5, tracks = plan.songs - singles;
        if (year == plan.years / 3 && week == 0) {
            side_careers::begin(career.db, career.who);
            own_label::begin(career.db, career.who);
        }
        side_careers::act(career.db, career.who);
        side_careers::produce(career.db, career.who);
        videos::make(career.db, career.who);
        own_label::act(career.db, career.who);
        if (plan.phone) phone_life::act(career.db, career.who);
        if (week * singles / 48 != (week - 1) * singles / 48 || week == 0) release(year, 1);
        if (week == 30 && tracks > 0) releaseAlbum(year, tracks);
    }
    Market& market() { return career; }

private:
    int64_t release(int year, int64_t album) {
        Random& luck = chance();
        double quality = std::min(9.5, 2 + 0.6 * year), hit = 0.1 * double(luck.integer(3, 24));
        auto genre = genres::LIST[luck.integer(0, 3) < 3 ? 1 : size_t(luck.integer(0, 5))];
        int64_t song = career.release({.title = scene::catalog::title(luck),
                                       .album = album,
                                       .genre = std::string(genre),
                                       .luck = hit,
                                       .quality = quality,
                                       .promo = std::min(3, year / 4)});
        career.db.exec("UPDATE songs SET lyrics = ?2, flow = ?2, prod = ?2, voice = ?2, track = ?1 WHERE id = ?1",
                       song, quality);
        if (luck.integer(0, 3) == 0)
            career.db.exec("UPDATE songs SET feat1 = (SELECT name FROM rappers WHERE who = ?1 ORDER BY id * "
                           "7919 * ?2 % 1009 LIMIT 1), feat1power = 1.2 WHERE id = ?2",
                           career.who, song);
        if (album == 1) cover(covers::single(song), song);
        return song;
    }

    void releaseAlbum(int year, int tracks) {
        int64_t album = career.db.value<int64_t>("SELECT MAX(2, COALESCE(MAX(id), 1) + 1) FROM albums");
        career.db.exec(
            "INSERT INTO albums (who, id, name, released, type, month, year, size, sales, time, firstWeek, "
            "firstMonth, promo, newSales, cert, label) SELECT who, ?, ?, 1, 2, week, year, ?, 0, 0, 0, 0, "
            "3, 0, 0, 0 FROM data WHERE who = ?",
            album, scene::catalog::title(chance()), tracks, career.who);
        for (int track = 0; track < tracks; track++) release(year, album);
        career.db.exec("UPDATE songs SET album2 = ? WHERE who = ? AND album = 1 AND year = ?", album, career.who,
                       plan.start + year);
        cover(covers::album(album), album * 7 + 3);
    }

    // A sun, hills or bars in a few warm or cold colours.
    void cover(const std::string& file, int64_t seed) {
        if (!plan.covers) return;
        auto tone = [&](int64_t step) {
            double hue = double((seed * 47 + step * 31) % 360) / 60;
            auto part = [&](double shift) {
                return 0.25 + 0.7 * std::clamp(std::abs(std::fmod(hue + shift, 6) - 3) - 1, 0.0, 1.0);
            };
            return Color{part(0), part(4), part(2)};
        };
        engine::Group group;
        auto box = [&](double x, double y, double w, double h, Paint fill) {
            Ref<Rect> rect = group.add<Rect>(w, h);
            rect->anchorX = rect->anchorY = 0;
            rect->x = x;
            rect->y = y;
            rect->fill = fill;
        };
        Color low = tone(0), high = tone(1);
        box(0, 0, 100, 100, engine::Gradient{{high.r * 0.5, high.g * 0.4, high.b * 0.6}, low});
        for (int i = 0; i < 6; i++) {
            double at = double((seed * 13 + i * 37) % 100);
            if (seed % 3 == 0) {
                box(i * 17.0 + 2, 100 - 0.8 * at, 12, 100, tone(i).withAlpha(0.75));
            } else {
                Ref<Circle> disc = group.add<Circle>(seed % 3 == 1 ? 38.0 - 6 * i : 34.0);
                disc->x = seed % 3 == 1 ? 50 : at;
                disc->y = seed % 3 == 1 ? 52 : 92 + 4.0 * i;
                disc->fill = tone(seed % 3 == 1 ? i % 2 + 2 : i).withAlpha(0.8);
            }
        }
        engine::photo::snapshot(group, {0, 0, 100, 100}, 6, file, 0.85);
    }

    LongCareer plan;
    Market career;
};

} // namespace game
