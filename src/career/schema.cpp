#include "career/schema.h"

#include "core/db/transaction.h"

#include <array>

namespace game::career::schema {

namespace {

// AUTOINCREMENT where other rows or files remember an id for good: a new song must not inherit a deleted one's
// video.
constexpr const char* TABLES[] = {
    // The whole game's settings. `tutorial`: the soundtrack; `who`: the slot played last; `id`: how many careers
    // were begun; `x`, `y`: how much of the screen is used.
    "game (language INT, tutorial INT, who INT, id INT, x INT, y INT)",
    // The character. `weekpoints`: energy; `deathyear`: planned; `crimePoints`: grow with every crime;
    // `crimeLimit`: makes bail dearer; `jail`: 0 free, 1 in prison for `out` more weeks, 2 dead; `jobWP`: energy a
    // week; `level`: the difficulty; `buzzMax`: the highest popularity; `buzzX`: divides what the week's next post
    // brings; `start`: the challenge. `outWeek` and `label` hold nothing.
    "data (who INT, name, fullname, cash INT, popularity INT, week INT, year INT, birth INT, weekpoints "
    "INT, deathyear INT, deathWeek INT, crimePoints INT, crimeLimit INT, jail INT, out INT, outWeek INT, "
    "sex INT, label INT, lyrics INT, flow INT, prod INT, voice INT, jobID INT, jobCash INT, jobWP INT, "
    "jobWeeks INT, subs INT, ig_followers INT, tw_followers INT, level INT, buzzMax INT, buzzX INT, start INT)",
    // Levels of what stands at home. `monitors`: speakers; `adapt`: acoustics; `walls`, `desk`: their styles.
    "studio (who INT, micro INT, monitors INT, adapt INT, laptop INT, walls INT, desk INT)",
    // Nominations. `what`: a title or a name.
    "awards (who INT, awardID INT, year INT, what, win INT)",
    // Careers that have ended, of all slots. `active`: "1999 - 2031".
    "archive (id INT, name, fullname, age INT, networth INT, active, singles INT, albums INT, yt INT, ig "
    "INT, twitter INT, views INT)",
    // What the player has written. `album`: 1 for a single; `album2`: another one that has it, too; `released`: 0
    // not yet, 1 out, 2 the player's verse on the song of `feat1`, above it so many weeks before that; `month`:
    // the week, from 1 to 48; `luck`: makes a hit; `power`: the week's streams in percent of its best week's;
    // `views`: streams, `newviews` this week's, `views2` with those of its video; `promo`: steps before the
    // release, afterwards the paid tier; `label`: the contract it came out under.
    "songs (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, title, album INT, power INT, newviews INT, luck "
    "INT, feat1, feat1power INT, feat1price INT, feat2, feat2power INT, feat2price INT, feat3, feat3power "
    "INT, feat3price INT, quality INT, released INT, views INT, month INT, year INT, promo INT, cert INT, "
    "views2 INT, label INT, album2 INT, lyrics INT, prod INT, flow INT, voice INT, track INT, sales INT)",
    // The player's albums. `id`: 1 for the one that holds the singles, in every career; `month`: the week; `time`:
    // weeks since the release; `firstWeek`, `newSales`: copies of the first and of this week. `coverx`, `covery`,
    // `size` and `firstMonth` hold nothing.
    "albums (who INT, id INT, name, released INT, type INT, month INT, year INT, coverx INT, covery INT, "
    "size INT, sales INT, time INT, firstWeek INT, firstMonth INT, promo INT, newSales INT, cert INT, "
    "label INT)",
    // Of the player's songs. `id`: the song's; `dir`: how much further it reaches than a plain one; the rest as in
    // `songs`.
    "videos (who INT, id INT, title, power INT, luck INT, feat1, feat1power INT, feat1price INT, feat2, "
    "feat2power INT, feat2price INT, feat3, feat3power INT, feat3price INT, quality INT, views INT, year "
    "INT, week INT, dir INT, album INT, director, released INT, promo INT, album2 INT)",
    // This week's Hot 100 and the places that the player's songs have had. `id`: below 0 for the others' songs.
    "hot (who INT, id INT, score INT)", "chartsHistory (who INT, id INT, best INT, last INT)",
    // The same for albums.
    "hot200 (who INT, id INT, score INT)", "albumsHistory (who INT, id INT, best INT, last INT)",
    // How each week ended. `money`: cash; `yt`, `ig`, `twitter`, `tictok`: followers.
    "stats (who INT, id INTEGER PRIMARY KEY, week INT, year INT, money INT, streams INT, sales INT, yt "
    "INT, ig INT, twitter INT, tictok INT)",
    // The best week ever. `views`: streams of the song `viewst`; `on100`: songs on the Hot 100 at once. `sales`
    // holds nothing.
    "records (who INT, sales INT, views INT, on100 INT, viewst)",
    // What can be bought. `faxes`: upkeep a week; `flex`: has been shown off.
    "houses (who INT, id INT, price INT, faxes INT, prestige INT, bought INT, flex INT)",
    "vehicles (who INT, id INT, price INT, faxes INT, prestige INT, bought INT, flex INT)",
    // What fans buy. `taxes`: what it costs a week; `gain`: its weight in the income.
    "merch (who INT, id INT, name, price INT, taxes INT, gain INT, bought INT)",
    // The artists whom the player knows. `minBuzz`: their own fame, from 2, the most famous, to 13; `price`: of a
    // verse; `songs`: contacts this week; `selected`: the place on the song being written; `reach`: 1 once they
    // have met.
    "rappers (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, name, minBuzz INT, price INT, relationship "
    "INT, songs INT, selected INT, reach INT)",
    // All artists, for every career. `type`: 1 made by the player, 2 built in.
    "rappers2 (id INTEGER PRIMARY KEY, nick, price INT, type INT)",
    // Artists who want a verse. `canPay`: the most that they would; `fee`: what was agreed.
    "requests (who INT, id INTEGER PRIMARY KEY, name, weeks INT, canPay INT)",
    // The notices on HOME. `scene`: where a tap leads.
    "noti (who INT, id INTEGER PRIMARY KEY, message, weight INT, scene)",
    "week_money (who INT, side INT, line TEXT, amount INT)", // the lines of SUMMARY
    "week_summary (who INT)",                                // its OK is still to come
    "unwanted (file)",                                       // pictures of careers that have ended
    // Posts. `month`: the week, here and below.
    "instagram (who INT, id INT, likes INT, month INT, year INT)",
    "twitter (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, text, likes INT, shares INT, comments INT, "
    "month INT, year INT)",
    // The week's offers. `x1`: money; `x2`: what the type needs; `x3`: energy.
    "ava_actions (who INT, type INT, x1 INT, x2 INT, x3 INT)",
    // Contracts, also ended ones. `now`: 1 while it runs; `lp`, `ep`, `singles`: owed; `studio`: the level of the
    // label's; `promo`: the tier that is free; `off`: percent off other bills; `fee`: the advance, below 0 after a
    // breach.
    "labels (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, now INT, name, lp INT, ep INT, singles INT, "
    "weeks INT, fine INT, studio INT, promo INT, off INT, fee INT, year INT)",
    // Numbers of pictures, and colours from 0 to 1. `eyeb`: eyebrows; `tits` and `ears` hold nothing.
    "look (who INT, skin_r INT, skin_g INT, skin_b INT, tits INT, eyes INT, nose INT, ears INT, mouth INT, "
    "hair INT, hair_r INT, hair_g INT, hair_b INT, eyeb INT, eyeb_r INT, eyeb_g INT, eyeb_b INT, beard "
    "INT, beard_r INT, beard_g INT, beard_b INT, eyes_r INT, eyes_g INT, eyes_b INT, chest INT)",
    // What can be worn. `now`: is worn; `jew`: jewellery.
    "clothes (who INT, id INT, price INT, prestige INT, bought INT, now INT, flex INT)",
    "jew (who INT, id INT, price INT, prestige INT, bought INT, now INT, flex INT)",
    // The player's tours. `weeksLeft`: 100 and the weeks of the tour; once it is over, those of the rest;
    // `tickets`: what they bring on top, in percent.
    "tours (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, name, weeksLeft INT, tickets INT, finished INT, "
    "profit INT, year INT)",
    // Codes that were redeemed.
    "codes2 (id INTEGER PRIMARY KEY, code)",
    // What labels offer. `lid`: the label; `si`: singles; `money`: the advance.
    "contracts (who INT, id INTEGER PRIMARY KEY, lid INT, lp INT, ep INT, si INT, money INT, weeks INT)",
    // On the player's skin. `type`: 0 a design, 1 the player's own picture; `x` to `opacity`: from 0 to 100.
    // `laser` holds nothing.
    "tattoos (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, type INT, image INT, x INT, y INT, size INT, "
    "rotation INT, opacity INT, laser INT)",
    // Nothing is written here any more: see `tiktok_post`.
    "tiktok (who INT, id INT, likes INT, month INT, year INT)",
    "tiktok_account (who INT, followers INT, since INT)",
    // Who listens to the player. `lastTotal`: last week's streams.
    "listener_base (who INT, fans REAL, casual REAL, loyalty REAL, scale REAL, lastTotal INT)",
    // What the world's papers and networks tell. `ref`: the id of what it is about.
    "news (who INT, id INTEGER PRIMARY KEY, year INT, week INT, kind, headline, ref INT)",
    "action_slot (who INT, type INT, day INT)", // on which day of the week an offer of `ava_actions` falls due
    "sandbox_save (who INT PRIMARY KEY, since INT, market TEXT DEFAULT 'dynamic', popLock REAL DEFAULT -1)",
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
                                                           {"sandbox_save", "popLock REAL DEFAULT -1"},
                                                           {"hall", "uid TEXT"},
                                                           {"hall", "submitted INT DEFAULT 0"},
                                                           {"hall", "figures TEXT"}})
        db.column(table, column);
    for (const Index& index : INDEXES) db.index(index.table, index.columns);
}

} // namespace game::career::schema
