// What the player does on the upload platform, and what of it reaches the rest of the career.
#include "phone/vudevodoro/player.h"
#include "business/labelco/store.h"
#include "business/labels/store.h"
#include "career.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/week/advance.h"
#include "career/week/ledger.h"
#include "core/numbers.h"
#include "own_label.h"
#include "phone/vudevodoro/bridge.h"
#include "phone/vudevodoro/reads.h"
#include "phone/vudevodoro/social.h"
#include "phone/vudevodoro/store.h"
#include "world/world/shares.h"
#include "world/world/store.h"

#include <gtest/gtest.h>

using namespace game;
using namespace game::vudevodoro;

namespace {

constexpr double MEDIUM = 0.6;

struct Platform : Career {
    explicit Platform(int year = 2016) : Career(year, MEDIUM) {
        open();
        EXPECT_TRUE(reads::ready(db, who));
    }
    ScWorld& world() { return *store::world(db, who); }
    ScArtist& me() { return *world().artists.find(PLAYER); }
    std::string upload(const std::string& kind, int64_t song = 0, const std::string& title = "") {
        db.exec("UPDATE data SET weekpoints = 100");
        return player::upload(db, who, {kind, song, title}).message;
    }
    int64_t song(const std::string& title, bool released) {
        db.exec("INSERT INTO songs (who, title, released, quality, luck, newviews) VALUES (?, ?, ?, 1.5, 1.2, 0)",
                who, title, released);
        return db.lastId();
    }
    void week(int count = 1) { week::weeks(db, who, count); }
    int64_t message(const std::string& kind, int64_t artist, int64_t track = 0) {
        social::write(db, who, world().abs, kind, artist, track, social::messageText(kind, "Night Bus"));
        return db.value<int64_t>("SELECT MAX(id) FROM sc_dm");
    }
    std::string answer(int64_t message) { return social::answer(db, who, message, true).message; }
    std::string state(int64_t message) {
        return db.value<std::string>("SELECT state FROM sc_dm WHERE id = ?", message);
    }
    int64_t stranger(Stage stage) { // with few followers
        return db.value<int64_t>("SELECT id FROM sc_artist WHERE id > 0 AND stage = ? ORDER BY followers, id",
                                 stage);
    }
};

} // namespace

TEST(PlatformPlayer, OpensWithItsYear) {
    Career early(2006, MEDIUM);
    early.open();
    EXPECT_FALSE(reads::ready(early.db, early.who));
    EXPECT_EQ(player::upload(early.db, early.who, {"demo"}).message, "VudevOdoro opens in 2007.");
    week::weeks(early.db, early.who, 48);
    EXPECT_EQ(early.db.value<int>("SELECT abs FROM sc_meta"), 2007 * 48); // by the week that leads there

    // A scene that has fallen behind catches up, some weeks at a time.
    early.db.exec("UPDATE data SET week = 21");
    for (int weeks : {8, 16, 20, 20}) {
        store::week(early.db, early.who);
        EXPECT_EQ(early.db.value<int>("SELECT abs FROM sc_meta"), 2007 * 48 + weeks);
    }
}

TEST(PlatformPlayer, UploadsForEnergyAndLosesTrustByFlooding) {
    Platform career;
    int64_t released = career.song("Night Bus", true), rough = career.song("Attic \"Two\"", false);
    EXPECT_EQ(career.upload("song", released), "\"Night Bus\" is up. The plays come in over the next weeks.");
    EXPECT_EQ(career::record(career.db, career.who).energy, 90);
    EXPECT_EQ(career.upload("song", released), "\"Night Bus\" is already on VudevOdoro.");
    int64_t verse = career.song("Somebody's Song", false); // with a verse of the player's
    career.db.exec("UPDATE songs SET released = 2 WHERE id = ?", verse);
    EXPECT_EQ(career.upload("song", verse), "Pick a song.");
    EXPECT_EQ(career::record(career.db, career.who).energy, 100); // nothing was taken
    career.upload("song", rough);
    career.upload("snippet", 0, "Toast; jam");
    EXPECT_EQ(player::row(career.db, career.who).trust, 1);
    EXPECT_EQ(career.upload("demo", 0, "Rain"),
              "Uploaded. Many uploads this week: the algorithm shows you to fewer new listeners.");
    EXPECT_EQ(player::row(career.db, career.who).trust, 0.85);

    std::vector<std::string> tracks;
    for (auto& [title, kind] :
         career.db.rows<std::string, std::string>("SELECT title, kind FROM sc_track WHERE artist = 0 ORDER BY id"))
        tracks.push_back(title + ", " + kind);
    EXPECT_EQ(tracks, (std::vector<std::string>{"Night Bus, official", "Attic \"Two\", snippet",
                                                "Toast, jam (snippet), snippet", "Rain, demo"}));
    EXPECT_DOUBLE_EQ(career.db.value<double>("SELECT quality FROM sc_track WHERE song = ?", released), 0.55);
    career.week();
    EXPECT_EQ(player::row(career.db, career.who).trust, 0.9);

    career.db.exec("UPDATE data SET weekpoints = 4");
    Outcome refused = player::upload(career.db, career.who, {"snippet"});
    EXPECT_EQ(refused.message, "Not enough energy (5 needed).");
}

TEST(PlatformPlayer, RecordsNothingNewInPrisonOrAfterDeath) {
    Platform career;
    int64_t song = career.song("Night Bus", false);
    career.upload("demo");
    int64_t asked = career.message("collab", career.stranger(BUZZING));
    career.db.exec("UPDATE data SET jail = 1");
    EXPECT_EQ(career.upload("song", song), "You can't upload from jail.");
    career.db.exec("UPDATE data SET jail = 2");
    EXPECT_EQ(career.upload("demo"), "TOO LATE FOR THAT");
    EXPECT_EQ(career.answer(asked), "TOO LATE FOR THAT");
    EXPECT_EQ(career.upload("song", song), "\"Night Bus\" is up. The plays come in over the next weeks.");
}

TEST(PlatformPlayer, IsPaidForPlaysWhileProRuns) {
    Platform early(2014);
    EXPECT_EQ(player::buyPro(early.db, early.who).message, "VudevOdoro Pro starts in 2015.");

    Platform career(2016);
    career.upload("demo");
    career.db.exec("UPDATE data SET cash = 143");
    EXPECT_EQ(player::buyPro(career.db, career.who).message, "Not enough cash ($144 needed).");
    career.db.exec("UPDATE data SET cash = 1000");
    ASSERT_TRUE(player::buyPro(career.db, career.who));
    EXPECT_EQ(career::record(career.db, career.who).cash, 856);
    EXPECT_EQ(player::row(career.db, career.who).proUntil, 2017 * 48);

    auto played = [&](double plays) {
        for (ScTrack& track : career.world().tracks)
            if (track.artist == PLAYER) track.last = plays;
        player::after(career.db, career.who, career.world(), {});
        player::Row row = player::row(career.db, career.who);
        return std::pair(row.lastPay, row.carry);
    };
    EXPECT_EQ(player::account(career.db, career.who).perPlay, 0.002); // as the plan promises it
    EXPECT_EQ(played(150), std::pair(0.0, 0.3));
    EXPECT_EQ(played(400), std::pair(1.0, 0.1));
    EXPECT_EQ(played(0), std::pair(0.0, 0.1));
    EXPECT_EQ(career::record(career.db, career.who).cash, 857);
    EXPECT_EQ(week::ledger::earned(career.db, career.who, "VUDEVODORO PRO"), 1);
}

TEST(PlatformPlayer, StandsWhereTheFollowersSayAfterABreak) {
    Platform career;
    career.upload("demo");
    career.me().followers = 9000;
    career.week();
    EXPECT_EQ(career.me().stage, RISING);
    career.me().lastUpload -= 16;
    career.week();
    EXPECT_EQ(career.me().stage, FADING);
    career.upload("demo");
    career.week();
    EXPECT_EQ(career.me().stage, RISING);
}

TEST(PlatformPlayer, AWeekGoesOnWithoutWhatFails) {
    Platform career;
    career.upload("demo");
    int before = career.world().abs;
    career.db.exec("UPDATE sc_player SET trust = 0.5");
    career.db.exec("DROP TABLE sc_follow"); // what friends do fails, before and after the scene's week
    career.week();
    EXPECT_EQ(career.db.value<int>("SELECT abs FROM sc_meta"), before + 1);
    EXPECT_EQ(player::row(career.db, career.who).trust, 0.55); // once, although the week was played again
    EXPECT_GT(player::row(career.db, career.who).lastPlays, 0);

    career.db.exec("DROP TABLE sc_event"); // now the scene itself can't be kept
    career.week();
    EXPECT_EQ(career.db.value<int>("SELECT abs FROM sc_meta"), before + 1);
    EXPECT_EQ(career.world().abs, before + 1);
}

TEST(PlatformFriends, AreSeenAtOnceAndStayAfterTheNextSave) {
    Platform career;
    career.upload("demo");
    career.week();
    int64_t artist = career.stranger(BEDROOM),
            track = career.db.value<int64_t>("SELECT id FROM sc_track WHERE artist > 0 AND hot = 1 ORDER BY id");
    double before = reads::artist(career.db, career.who, artist)->followers;
    EXPECT_TRUE(social::follow(career.db, career.who, artist));
    EXPECT_EQ(reads::artist(career.db, career.who, artist)->followers, before + 1);
    EXPECT_TRUE(social::follow(career.db, career.who, artist));
    EXPECT_EQ(reads::artist(career.db, career.who, artist)->followers, before);
    EXPECT_FALSE(social::follow(career.db, career.who, PLAYER));

    double likes = reads::track(career.db, career.who, track)->track.likes;
    social::like(career.db, career.who, track);
    EXPECT_EQ(reads::track(career.db, career.who, track)->track.likes, likes + 1);
    store::save(career.db, career.who, {});
    EXPECT_EQ(reads::track(career.db, career.who, track)->track.likes, likes + 1);

    social::comment(career.db, career.who, track, std::string(79, 'a') + "é", 1.4);
    auto comments = social::comments(career.db, career.who, track);
    ASSERT_EQ(comments.size(), 1u);
    EXPECT_EQ(std::pair(comments[0].at, comments[0].text), std::pair(1.0, std::string(79, 'a')));

    int64_t own = career.db.value<int64_t>("SELECT id FROM sc_track WHERE artist = 0");
    EXPECT_EQ(social::repost(career.db, career.who, own).message, "You can't repost your own track.");
    social::repost(career.db, career.who, track);
    career.me().followers = 500;
    social::before(career.db, career.who, career.world());
    ASSERT_EQ(career.world().boosts[track].size(), 1u);
    EXPECT_EQ(career.world().boosts[track][0].untilAbs, career.world().abs + 3);
}

TEST(PlatformFriends, AskForSongsTogether) {
    Platform career;
    int64_t artist = career.stranger(BUZZING);
    int64_t asked = career.message("collab", artist);
    EXPECT_EQ(career.answer(asked), "Upload something first.");
    career.upload("demo", 0, "Rain");
    career.db.exec("UPDATE data SET weekpoints = 9");
    EXPECT_EQ(career.answer(asked), "Not enough energy (10 needed).");
    EXPECT_EQ(career.state(asked), "open");
    career.db.exec("UPDATE data SET weekpoints = 10");
    EXPECT_TRUE(career.answer(asked).ends_with("is up. Their followers hear it too."));
    EXPECT_EQ(career.db.value<int64_t>("SELECT feat FROM sc_track WHERE kind = 'collab' AND artist = 0"), artist);
    EXPECT_EQ(career.answer(asked), "This message has been answered.");

    int64_t demo = career.db.value<int64_t>("SELECT id FROM sc_track WHERE title = 'Rain'");
    career.answer(career.message("remix", artist, demo));
    std::string name = reads::artist(career.db, career.who, artist)->name;
    EXPECT_EQ(career.db.value<int64_t>("SELECT artist FROM sc_track WHERE title = ?", "Rain (" + name + " Remix)"),
              artist);

    int64_t late = career.message("collab", artist);
    career.week(4);
    EXPECT_EQ(career.state(late), "open");
    career.week();
    EXPECT_EQ(career.state(late), "expired");
}

TEST(PlatformFriends, RememberWhoSharedThemEarly) {
    Platform career;
    career.upload("demo");
    int64_t track = career.db.value<int64_t>("SELECT t.id FROM sc_track t JOIN sc_artist a ON a.id = t.artist "
                                             "WHERE stage <= 2 AND a.id > 0 ORDER BY t.id");
    int64_t artist = career.db.value<int64_t>("SELECT artist FROM sc_track WHERE id = ?", track);
    social::repost(career.db, career.who, track);
    social::after(career.db, career.who, career.world(), {});
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM sc_dm WHERE kind = 'thanks'"), 0);
    career.world().artists.find(artist)->stage = RISING;
    career.world().artists.find(artist)->followers = 9000;
    double before = career.me().followers;
    social::after(career.db, career.who, career.world(), {});
    EXPECT_EQ(career.me().followers, before + 180);
    social::after(career.db, career.who, career.world(), {});
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM sc_dm WHERE kind = 'thanks' AND state = 'info'"), 1);
}

TEST(PlatformBridge, LeadsArtistsIntoTheCharts) {
    Platform career;
    career.upload("demo");
    ScArtist& artist = *career.world().artists.find(career.stranger(BUZZING));
    artist.name = "Lumen of the Attic";
    artist.followers = 100'000;
    social::follow(career.db, career.who, artist.id);
    double popularity = career::record(career.db, career.who).popularity;
    std::vector<ScEvent> events{{career.world().abs, 1, "breakthrough", artist.id}};
    bridge::after(career.db, career.who, career.world(), events);
    int64_t npc = bridge::linked(career.db, career.who, artist.id);
    EXPECT_EQ(career.db.value<int>("SELECT power FROM npc_artist WHERE id = ? AND name = ?", npc, artist.name),
              666);
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM news WHERE headline = 'Lumen of the Attic, discovered on "
                                   "VudevOdoro, left the underground with 100K followers.'"),
              1);
    EXPECT_EQ(career::record(career.db, career.who).popularity, popularity + 1);
}

TEST(PlatformBridge, TheOwnLabelSignsThem) {
    Platform career;
    int64_t id = career.stranger(BUZZING);
    EXPECT_EQ(bridge::quote(career.db, career.who, id).refusal, "Found a label first (BUSINESS).");
    own_label::begin(career.db, career.who);
    EXPECT_EQ(bridge::quote(career.db, career.who, career.stranger(BEDROOM)).refusal,
              "Not ready: labels sign artists from Buzzing on.");
    ScArtist& artist = *career.world().artists.find(id);
    artist.name = "Lumen of the Attic";
    artist.followers = 10'000;
    bridge::ScQuote quote = bridge::quote(career.db, career.who, id);
    EXPECT_EQ(std::pair(quote.advance, quote.power), std::pair(int64_t(15'000), 300));
    career.db.exec("UPDATE data SET cash = 14999");
    EXPECT_EQ(bridge::sign(career.db, career.who, id).message, "Not enough cash ($15,000 needed).");
    career.db.exec("UPDATE data SET cash = 15000");
    ASSERT_TRUE(bridge::sign(career.db, career.who, id));
    EXPECT_EQ(career::record(career.db, career.who).cash, 0);
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM label_roster WHERE labelId = 100 AND artist = ?",
                                   bridge::linked(career.db, career.who, id)),
              1);
    EXPECT_EQ(bridge::sign(career.db, career.who, id).message, "Already signed.");
}

TEST(PlatformBridge, ScoutsSendAnOfferToTheStudio) {
    Platform career;
    career.upload("demo");
    career.db.exec("UPDATE sc_artist SET followers = 5000 WHERE id = 0");
    social::write(career.db, career.who, career.world().abs, "scout", -3, 0,
                  bridge::scoutText("Copper Kettle Music"));
    EXPECT_EQ(social::answer(career.db, career.who, 1, true).message,
              "Copper Kettle Music sent an offer: $4,000. It is in RECORD LABELS (studio).");
    auto offers = labels::store::board(career.db, career.who, 1);
    ASSERT_EQ(offers.size(), 1u);
    EXPECT_EQ(std::pair(offers[0].offer.id, offers[0].offer.money), std::pair(3, int64_t(4000)));
}

TEST(PlatformBridge, PutsUpWhatItDistributes) {
    Platform career;
    career.song("Before", true);
    career.db.exec("UPDATE distribution SET key = 'vudevodoro'");
    career.week();
    EXPECT_TRUE(player::account(career.db, career.who).pro); // without buying it
    int64_t song = career.song("After", true);
    career.song("Rough", false);
    career.week(2);
    auto tracks = career.db.rows<std::string, std::string, double>(
        "SELECT title, kind, plays FROM sc_track WHERE artist = 0");
    ASSERT_EQ(tracks.size(), 1u);
    EXPECT_EQ(std::get<0>(tracks[0]) + ", " + std::get<1>(tracks[0]), "After, official");
    EXPECT_GT(std::get<2>(tracks[0]), 2000); // its launch is heard
    EXPECT_EQ(career.upload("song", song), "\"After\" is already on VudevOdoro.");
}

TEST(PlatformBridge, LiftsSongsThatAreCloseToTheChart) {
    Platform career;
    int64_t near = career.song("Near", true), far = career.song("Far", true);
    career.upload("song", near);
    career.upload("song", far);
    career.db.exec("UPDATE sc_track SET last = 1000 WHERE artist = 0");
    store::forget(); // so that it is read again
    career.db.exec("DELETE FROM hot");
    auto streams = [&](int64_t song) {
        return career.db.value<int64_t>("SELECT newviews FROM songs WHERE id = ?", song);
    };
    for (int place = 1; place <= 99; place++)
        career.db.exec("INSERT INTO hot (who, id, score) VALUES (?, ?, 100000)", career.who, -place);
    career.db.exec("UPDATE songs SET newviews = CASE id WHEN ? THEN 60000 ELSE 59999 END", near);
    bridge::chartLift(career.db, career.who);
    EXPECT_EQ(streams(near), 60'000); // no hundredth place, no lift
    career.db.exec("INSERT INTO hot (who, id, score) VALUES (?, -100, 100000)", career.who);
    bridge::chartLift(career.db, career.who);
    EXPECT_EQ(streams(near), 60'150);
    EXPECT_EQ(streams(far), 59'999);

    // Who lives elsewhere is ranked by what is heard at the home of the charts.
    world::store::setHome(career.db, career.who, "gb");
    career.db.exec("UPDATE songs SET newviews = 900000");
    using namespace world::shares;
    std::vector<Row> there{{near, {60'000}}, {far, {59'999}}};
    std::ranges::sort(there, {}, &Row::id);
    write(career.db, career.who, WEEK, "songs", there);
    bridge::chartLift(career.db, career.who);
    there = read(career.db, career.who, WEEK, "songs");
    EXPECT_EQ(find(there, near)->parts[world::catalog::US], 60'150);
    EXPECT_EQ(find(there, far)->parts[world::catalog::US], 59'999);
}
