#include "career/schema.h"

#include "core/db/transaction.h"

#include <array>

namespace game::career::schema {

namespace {

// AUTOINCREMENT where other rows or files remember an id for good: a new song must not inherit a deleted one's
// video.
constexpr const char* TABLES[] = {
    "game (language INT, tutorial INT, who INT, id INT, x INT, y INT)",
    "data (who INT, name, fullname, cash INT, popularity INT, week INT, year INT, birth INT, weekpoints "
    "INT, deathyear INT, deathWeek INT, crimePoints INT, crimeLimit INT, jail INT, out INT, outWeek INT, "
    "sex INT, label INT, lyrics INT, flow INT, prod INT, voice INT, jobID INT, jobCash INT, jobWP INT, "
    "jobWeeks INT, subs INT, ig_followers INT, tw_followers INT, level INT, buzzMax INT, buzzX INT, start INT)",
    "studio (who INT, micro INT, monitors INT, adapt INT, laptop INT, walls INT, desk INT)",
    "awards (who INT, awardID INT, year INT, what, win INT)",
    "archive (id INT, name, fullname, age INT, networth INT, active, singles INT, albums INT, yt INT, ig "
    "INT, twitter INT, views INT)",
    "songs (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, title, album INT, power INT, newviews INT, luck "
    "INT, feat1, feat1power INT, feat1price INT, feat2, feat2power INT, feat2price INT, feat3, feat3power "
    "INT, feat3price INT, quality INT, released INT, views INT, month INT, year INT, promo INT, cert INT, "
    "views2 INT, label INT, album2 INT, lyrics INT, prod INT, flow INT, voice INT, track INT, sales INT)",
    "albums (who INT, id INT, name, released INT, type INT, month INT, year INT, coverx INT, covery INT, "
    "size INT, sales INT, time INT, firstWeek INT, firstMonth INT, promo INT, newSales INT, cert INT, "
    "label INT)",
    "videos (who INT, id INT, title, power INT, luck INT, feat1, feat1power INT, feat1price INT, feat2, "
    "feat2power INT, feat2price INT, feat3, feat3power INT, feat3price INT, quality INT, views INT, year "
    "INT, week INT, dir INT, album INT, director, released INT, promo INT, album2 INT)",
    "hot (who INT, id INT, score INT)",
    "chartsHistory (who INT, id INT, best INT, last INT)",
    "hot200 (who INT, id INT, score INT)",
    "albumsHistory (who INT, id INT, best INT, last INT)",
    "stats (who INT, id INTEGER PRIMARY KEY, week INT, year INT, money INT, streams INT, sales INT, yt "
    "INT, ig INT, twitter INT, tictok INT)",
    "records (who INT, sales INT, views INT, on100 INT, viewst)",
    "houses (who INT, id INT, price INT, faxes INT, prestige INT, bought INT, flex INT)",
    "vehicles (who INT, id INT, price INT, faxes INT, prestige INT, bought INT, flex INT)",
    "merch (who INT, id INT, name, price INT, taxes INT, gain INT, bought INT)",
    "rappers (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, name, minBuzz INT, price INT, relationship "
    "INT, songs INT, selected INT, reach INT)",
    "rappers2 (id INTEGER PRIMARY KEY, nick, price INT, type INT)",
    "requests (who INT, id INTEGER PRIMARY KEY, name, weeks INT, canPay INT)",
    "noti (who INT, id INTEGER PRIMARY KEY, message, weight INT, scene)",
    "week_money (who INT, side INT, line TEXT, amount INT)", // the lines of SUMMARY
    "week_summary (who INT)",                                // its OK is still to come
    "unwanted (file)",                                       // pictures of careers that have ended
    "instagram (who INT, id INT, likes INT, month INT, year INT)",
    "twitter (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, text, likes INT, shares INT, comments INT, "
    "month INT, year INT)",
    "ava_actions (who INT, type INT, x1 INT, x2 INT, x3 INT)",
    "labels (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, now INT, name, lp INT, ep INT, singles INT, "
    "weeks INT, fine INT, studio INT, promo INT, off INT, fee INT, year INT)",
    "look (who INT, skin_r INT, skin_g INT, skin_b INT, tits INT, eyes INT, nose INT, ears INT, mouth INT, "
    "hair INT, hair_r INT, hair_g INT, hair_b INT, eyeb INT, eyeb_r INT, eyeb_g INT, eyeb_b INT, beard "
    "INT, beard_r INT, beard_g INT, beard_b INT, eyes_r INT, eyes_g INT, eyes_b INT, chest INT)",
    "clothes (who INT, id INT, price INT, prestige INT, bought INT, now INT, flex INT)",
    "jew (who INT, id INT, price INT, prestige INT, bought INT, now INT, flex INT)",
    "tours (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, name, weeksLeft INT, tickets INT, finished INT, "
    "profit INT, year INT)",
    "codes2 (id INTEGER PRIMARY KEY, code)",
    "contracts (who INT, id INTEGER PRIMARY KEY, lid INT, lp INT, ep INT, si INT, money INT, weeks INT)",
    "tattoos (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, type INT, image INT, x INT, y INT, size INT, "
    "rotation INT, opacity INT, laser INT)",
    "tiktok (who INT, id INT, likes INT, month INT, year INT)",
    "tiktok_account (who INT, followers INT, since INT)",
    "listener_base (who INT, fans REAL, casual REAL, loyalty REAL, scale REAL, lastTotal INT)",
    "news (who INT, id INTEGER PRIMARY KEY, year INT, week INT, kind, headline, ref INT)",
    "action_slot (who INT, type INT, day INT)", // on which day of the week an offer of `ava_actions` falls due
    "hall (who INT, name TEXT, score INT, tier TEXT, year INT, week INT, uid TEXT, submitted INT DEFAULT 0, "
    "figures TEXT)", // careers that retired from music, of all slots; one whose save is gone has slot 0
};

struct Index {
    const char *table, *columns;
};
constexpr Index INDEXES[] = {
    {"songs", "who, released"},
    {"songs", "who, album"},
    {"albums", "who, released"},
    {"albums", "who, id"},
    {"videos", "who, released"},
    {"videos", "who, album"},
    {"rappers", "who, selected"},
    {"rappers", "who, relationship"},
    {"hot", "who, id"},
    {"hot200", "who, id"},
    {"chartsHistory", "who, id"},
    {"albumsHistory", "who, id"},
    {"stats", "who"}, // the newest week, which half the game asks for
    {"stats", "who, year, week"},
    {"stats", "who, streams"},
    {"songs", "who, year, month"},
    {"noti", "who"},
    {"requests", "who"},
    {"instagram", "who"},
    {"twitter", "who"},
    {"tiktok", "who"},
    {"awards", "who, year"},
    {"tours", "who, finished"},
    {"labels", "who, now"},
    {"ava_actions", "who"},
    {"action_slot", "who"},
    {"listener_base", "who"},
    {"news", "who, kind"},
    {"houses", "who, bought"},
    {"vehicles", "who, bought"},
    {"merch", "who, bought"},
    {"clothes", "who, bought"},
    {"jew", "who, bought"},
};

} // namespace

void ensure(db::Connection& db) {
    for (const char* table : TABLES) db.exec("CREATE TABLE IF NOT EXISTS " + std::string(table));
    for (auto [table, column] :
         std::initializer_list<std::array<const char*, 2>>{{"noti", "weight INT"},
                                                           {"noti", "scene"},
                                                           {"stats", "tictok INT"},
                                                           {"data", "start INT"},
                                                           {"labels", "week INT"},
                                                           {"requests", "fee"},
                                                           {"hall", "uid TEXT"},
                                                           {"hall", "submitted INT DEFAULT 0"},
                                                           {"hall", "figures TEXT"}})
        db.column(table, column);
    for (const Index& index : INDEXES) db.index(index.table, index.columns);
}

} // namespace game::career::schema
