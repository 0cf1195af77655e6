#include "music/awards/classic.h"

#include "career/purse.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "core/random.h"
#include "music/industry/store.h"

#include <array>

namespace game::awards::classic {

namespace {

struct Figure {
    double value = 0;
    std::string work;
};

struct Category {
    const char* name;
    int least, most; // of the bar that is drawn
    double scale;
};
constexpr std::array<Category, 10> CATEGORIES{{{"Artist of the Year", 2000, 4400, 1'000'000},
                                               {"Album of the Year", 3500, 6000, 100},
                                               {"Favourite Music Video", 800, 1800, 1'000'000},
                                               {"Favourite Social Artist", 100, 400, 100'000},
                                               {"Favourite Artist", 1000, 3000, 1'000'000},
                                               {"Favourite Song", 1200, 5000, 100'000},
                                               {"Best Tour", 50, 150, 1000},
                                               {"Best Collaboration", 500, 1500, 1'000'000},
                                               {"Best Live Performance", 2, 10, 1000},
                                               {"Producer of the Year", 10, 30, 1}}};

std::array<Figure, CATEGORIES.size()> figures(db::Connection& db, int who, const std::string& me, int year) {
    auto best = [&](const std::string& select) {
        return db.row<Figure>(select + " ORDER BY 1 DESC LIMIT 1", who, year).value_or(Figure{});
    };
    auto followers = [&](int week) {
        return db.value<double>("SELECT ig + twitter FROM stats WHERE who = ? AND year = ? AND week = ?", who, year,
                                week);
    };
    const std::string songs = " FROM songs WHERE who = ? AND year = ?",
                      tours = " FROM tours t WHERE who = ? AND year = ?";
    double streams = db.value<double>("SELECT SUM(views2)" + songs, who, year);
    Figure song = best("SELECT views2, title" + songs), tour = best("SELECT profit, name" + tours);
    Figure duet = best("SELECT views2, title" + songs + " AND feat1 NOT IN ('-', '')");
    Figure craft = best("SELECT CAST(quality * 100 AS INT), title" + songs);
    if (tour.work.empty()) tour.work = me;
    if (duet.work.empty()) duet.work = song.work;
    if (craft.work.empty()) craft.work = song.work;
    Figure live{0, tour.work};
    if (db.has("tour_state"))
        live.value =
            best("SELECT (SELECT SUM(sold) FROM tour_state s WHERE s.who = t.who AND tourId = t.id), name" + tours)
                .value;
    return {Figure{streams, me},
            best("SELECT firstWeek, name FROM albums WHERE who = ? AND year = ?"),
            best("SELECT views, title FROM videos WHERE who = ? AND year = ?"),
            Figure{followers(48) - followers(1), me},
            Figure{streams, me},
            song,
            tour,
            duet,
            live,
            craft};
}

} // namespace

std::vector<Verdict> judge(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    double factor = difficulty::effects::bars(me.level) * industry::store::factorFor(db, who, me.year - 1);
    auto reached = figures(db, who, me.name, me.year - 1);
    std::vector<Verdict> verdicts;
    for (size_t i = 0; i < CATEGORIES.size(); i++) {
        const Category& category = CATEGORIES[i];
        double bar = double(chance().integer(category.least, category.most)) * category.scale * factor;
        verdicts.push_back(
            {int(i) + 1, category.name, reached[i].work, reached[i].value > bar / 2, reached[i].value > bar});
    }
    return verdicts;
}

void nominate(db::Connection& db, int who, const Verdict& verdict) {
    db.exec(
        "INSERT INTO awards (who, awardID, year, what, win) SELECT who, ?, year - 1, ?, 0 FROM data WHERE who = ?",
        verdict.id, verdict.work, who);
}

void win(db::Connection& db, int who, const Verdict& verdict) {
    constexpr int POPULARITY = 15;
    constexpr purse::Bill REWARD{5000, 5};
    db::transaction::run(db, [&] {
        db.exec(
            "UPDATE awards SET win = 1 WHERE who = ?1 AND awardID = ?2 AND year = (SELECT year - 1 FROM data WHERE "
            "who = ?1)",
            who, verdict.id);
        career::addPopularity(db, who, POPULARITY);
        purse::earn(db, who, REWARD);
        week::notify(db, who, std::string("Award win: ") + verdict.category, week::Weight::TRIUMPH);
    });
}

} // namespace game::awards::classic
