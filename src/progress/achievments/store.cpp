#include "progress/achievments/store.h"

#include "business/wealth/lifestyle.h"
#include "career/era.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/numbers.h"
#include "music/awards/schema.h"
#include "music/certifications/model.h"
#include "music/charts/data.h"
#include "music/scene/places.h"
#include "music/scene/schema.h"
#include "progress/achievments/strings.h"
#include "world/world/schema.h"
#include "world/world/store.h"

#include <algorithm>
#include <cmath>

namespace game::achievments::store {

double Record::progress() const {
    if (target <= 0) return own > 0;
    return std::clamp(own / target, 0.0, 1.0);
}

std::vector<Record> records(db::Connection& db, int who) {
    struct Best {
        double value = 0;
        std::string item = "-";
    };
    // The first row of "value, title", the highest first.
    auto best = [&](const char* select) { return db.row<Best>(select, who).value_or(Best{}); };
    auto count = [&](const char* select) { return db.value<double>(select, who); };
    career::Record me = career::record(db, who);
    std::vector<Record> records;
    auto add = [&](std::string title, const char* record, const std::string& holder, double target, const Best& own,
                   std::string shown) {
        records.push_back({std::move(title), record, holder, target, own.value, std::move(shown), own.item});
    };
    auto amount = [&](std::string title, const char* record, const std::string& holder, double target,
                      const Best& own) {
        add(std::move(title), record, holder, target, own, functions::short_yt(own.value));
    };
    auto number = [&](std::string title, const char* record, const std::string& holder, double target,
                      const Best& own) {
        add(std::move(title), record, holder, target, own, functions::fixed(own.value, 0));
    };

    bool analog = era::store::isAnalog(db, who);
    amount(analog ? strings::VIDEO_VIEWERS : strings::VIDEO_VIEWS, "9.16B", "The Bathtub Song", 9'160'000'000,
           best("SELECT views, title FROM videos WHERE who = ? AND released = 1 ORDER BY views DESC"));
    amount(analog ? strings::SONG_PLAYS : strings::SONG_STREAMS, "5.45B", "Neon Eyelids", 5'450'000'000,
           best("SELECT views, title FROM songs WHERE who = ? AND released = 1 ORDER BY views DESC"));
    amount(strings::ALBUM_SALES, "67M", "Werewolf Ballroom", 67'000'000,
           best("SELECT sales, name FROM albums WHERE who = ? AND released = 1 AND id > 1 ORDER BY sales DESC"));
    amount(strings::FIRST_WEEK, "4.0M", "Diary of a Night Owl", 4'000'000,
           best("SELECT firstWeek, name FROM albums WHERE who = ? AND released = 1 AND id > 1 ORDER BY firstWeek "
                "DESC"));
    number(strings::HITS_AT_ONCE, "42", "Willa Windowsill", 42,
           {count("SELECT on100 FROM records WHERE who = ?"), me.name});

    wealth::lifestyle::Worth own = wealth::lifestyle::worth(db, who);
    double worth = double(own.cash + own.assets);
    add("NET WORTH", "$2.8B", "Avery Applause", 2'800'000'000, {worth, me.name}, "$" + functions::short_yt(worth));
    Best tour = best("SELECT profit, name FROM tours WHERE who = ? ORDER BY profit DESC");
    add("BIGGEST TOUR (GROSS)", "$2.2B", "The Four Seasons Twice Tour", 2'200'000'000, tour,
        "$" + functions::short_yt(std::max(0.0, tour.value)));
    if (awards::schema::enabled)
        number("MOST GRAMOPHONES (AWARDS WON)", "35", "Malik Monsoon", 35,
               {count("SELECT COUNT(*) FROM awards WHERE who = ? AND win = 1 AND awardID BETWEEN 100 AND 199"),
                me.name});
    else
        number("MOST AWARDS WON", "35", "Malik Monsoon", 35,
               {count("SELECT COUNT(*) FROM awards WHERE who = ? AND win = 1"), me.name});

    scene::places::Peaks songs = scene::places::peaks(db, who, charts::data::Kind::SONGS);
    number("MOST HOT 100 NO. 1 HITS", "20", "The Polite Hooligans", 20, {double(songs.number1), me.name});
    number("MOST NO. 1 ALBUMS (BILLBOARD 200)", "19", "The Polite Hooligans", 19,
           {double(scene::places::peaks(db, who, charts::data::Kind::ALBUMS).number1), me.name});
    number("MOST HOT 100 ENTRIES (CAREER)", "402", "Captain Corduroy", 402, {double(songs.total), me.name});
    Best longest;
    if (db.has("chart_stat"))
        longest = db.row<Best>("SELECT weeks, title FROM chart_stat JOIN songs ON songs.id = ref AND songs.who = "
                               "chart_stat.who WHERE chart_stat.who = ? AND kind = 'songs' AND ref > 0 AND ref < ? "
                               "ORDER BY weeks DESC",
                               who, scene::schema::NPC_OFFSET)
                      .value_or(Best{});
    for (const charts::data::ChartRow& row : charts::data::chart(db, who, charts::data::Kind::SONGS))
        if (row.player && row.weeks > longest.value) longest = {double(row.weeks), row.title}; // this week included
    number("MOST WEEKS ON THE HOT 100 (ONE SONG)", "112", "Hot Weather Again", 112, longest);
    Best single = best("SELECT views2, title FROM songs WHERE who = ? AND released = 1 ORDER BY views2 DESC");
    single.value = std::floor(single.value / certifications::model::SINGLE.streamsPerUnit); // as its plaques count
    amount("BEST-SELLING SINGLE", "50M", "Snow on the Jukebox", 50'000'000, single);
    if (world::schema::enabled) {
        world::store::WorldTotals world = world::store::totals(db, who, "songs");
        number("COUNTRIES CHARTED IN (OF 12)", "12", i18n::tr("Every market"), 12,
               {double(world.charted), me.name});
        number("COUNTRIES WITH A NO. 1 (OF 12)", "12", i18n::tr("A world star"), 12,
               {double(world.number1), me.name});
    }
    return records;
}

} // namespace game::achievments::store
