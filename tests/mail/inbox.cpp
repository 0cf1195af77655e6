// The inbox: which mails a career brings, what they say, and what the player did with them.
#include "career.h"
#include "core/game.h"
#include "phone/mail/letters.h"
#include "phone/mail/store.h"
#include "world/world/schema.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

using namespace game;
using mail::MailMessage, mail::store::Mark;
namespace model = mail::model;

namespace {

constexpr int YEAR = 2024, WEEK = 10, NOW = YEAR * 48 + WEEK;

struct Inbox : Career {
    Inbox() : Career(YEAR) {
        open();
        db.exec("UPDATE data SET week = ?", WEEK);
        db.exec("DELETE FROM news");
    }
    ~Inbox() { world::schema::enabled = false; }
    std::vector<MailMessage> all() { return mail::store::messages(db, who).messages; }
    int unread() { return mail::store::unread(db, who); }
    MailMessage mail(const std::string& key) {
        auto all = this->all();
        auto found = std::ranges::find(all, key, &MailMessage::key);
        return found == all.end() ? MailMessage{} : *found;
    }
    std::string keys() {
        std::string keys;
        for (const MailMessage& mail : all()) keys += mail.key + " ";
        return keys;
    }
};

} // namespace

TEST(Inbox, WritesDatesFiguresAndNamesInItsOwnWay) {
    for (auto [abs, text] : {std::pair(2024 * 48 + 1, "1/1/24"),
                             {2024 * 48 + 8, "2/22/24"},
                             {2024 * 48 + 48, "12/22/24"},
                             {2005 * 48 + 5, "2/1/05"},
                             {3000 * 48 - 1, "Yesterday"},
                             {3000 * 48 + 3, "Today"}})
        EXPECT_EQ(model::date(abs, 3000 * 48), text);
    for (auto [value, text] : {std::pair(999.0, "999"), {1000, "1.0K"}, {2.5e6, "2.5M"}, {1e9, "1.0B"}, {0, "0"}})
        EXPECT_EQ(model::shortCount(value), text);
    for (auto [name, initials] : {std::pair("Sync Licensing Desk", "SL"),
                                  {"jordan_k", "JK"},
                                  {"Nico", "N"},
                                  {"Łucja Ąę", "ŁĄ"},
                                  {"мара лунд", "МЛ"},
                                  {"— !", "?"}})
        EXPECT_EQ(model::initials(name), initials);
    EXPECT_EQ(model::senderColor("Pear"), model::SENDER_COLORS[0]);
    EXPECT_EQ(model::senderColor("TicTok"), model::SENDER_COLORS[2]);
    EXPECT_EQ(model::shortened("a \n\n b"), "a b");
    EXPECT_EQ(model::shortened("嘿！\n\n你好。\nAnn"), "嘿！你好。Ann");
    std::string cut = model::shortened(std::string(74, 'a') + std::string(20, ' ') + "żżżżżż");
    EXPECT_EQ(cut, std::string(74, 'a') + " ...");
    EXPECT_EQ(model::shortened(std::string(74, 'a') + "żżżżżż"), std::string(74, 'a') + "...");
}

TEST(Inbox, BeginsWithTheInternet) {
    Inbox inbox;
    inbox.db.exec("UPDATE data SET year = 2001, week = 2");
    inbox.db.exec("INSERT INTO stats (who, year, week, money) VALUES (1, 2000, 48, 10), (1, 2001, 1, 20)");
    int statements = 0;
    for (const MailMessage& mail : inbox.all()) {
        EXPECT_GE(mail.abs, 2001 * 48 + 1) << mail.key;
        statements += mail.key.starts_with("stmt:");
    }
    EXPECT_EQ(statements, 1);
    EXPECT_FALSE(inbox.mail("welcome").key.empty());
}

TEST(Inbox, IsNeverEmptyAndKnowsWhatWasRead) {
    Inbox inbox;
    EXPECT_EQ(inbox.keys(), "promo:amazone promo:tictok promo:merch welcome ");
    EXPECT_EQ(inbox.unread(), 1); // what is older than two weeks counts as read
    inbox.db.exec(
        "INSERT INTO songs (who, id, title, album, released, views) VALUES (1, 7, 'Night \"Bus\"', 1, 1, 40)");
    inbox.db.exec("UPDATE data SET week = 46");
    EXPECT_EQ(inbox.keys(), "promo:wrapped:2024 fan:7:24299 promo:amazone promo:tictok promo:merch welcome ");
    EXPECT_EQ(inbox.unread(), 3);

    // A first mark of another kind leaves a mail as read as it was.
    auto mark = [&](const char* key, Mark mark, bool value) { mail::store::mark(inbox.db, 1, key, mark, value); };
    mark("welcome", Mark::FLAGGED, true);
    EXPECT_TRUE(inbox.mail("welcome").read && inbox.mail("welcome").flagged);
    mark("fan:7:24299", Mark::DELETED, true);
    EXPECT_FALSE(inbox.mail("fan:7:24299").read);
    EXPECT_EQ(inbox.unread(), 2);
    mark("promo:merch", Mark::READ, false);
    inbox.db.exec("UPDATE data SET year = 2025");
    EXPECT_FALSE(inbox.mail("promo:merch").read);
    mark("it's", Mark::FLAGGED, true); // gone from the inbox, but it may come back
    EXPECT_EQ(inbox.db.value<int>("SELECT COUNT(*) FROM mail_state WHERE key = 'it''s' AND read = 0"), 1);

    mail::store::send(inbox.db, 1, "Mum", "It's me", "Hi\n");
    mail::store::send(inbox.db, 9, "Mum", "", "");
    EXPECT_EQ(mail::store::sent(inbox.db, 1).at(0).subject, "It's me");
    EXPECT_EQ(mail::store::sent(inbox.db, 9).at(0).abs, 0); // a slot without a career
    EXPECT_EQ(mail::store::messages(inbox.db, 9).now, 2000 * 48 + 1);
}

TEST(Inbox, KeepsItsFirstMailWhereItIsAndLetsEachFanWriteOnce) {
    Inbox inbox;
    inbox.db.exec("INSERT INTO stats (who, year, week) VALUES (1, 2024, 1), (1, 2024, 9)");
    EXPECT_EQ(inbox.mail("welcome").abs, 2024 * 48 + 1 - 40);
    for (int id : {5, 13, 21})
        inbox.db.exec("INSERT INTO songs (who, id, title, album, released, views, year, month) SELECT 1, ?, 'Bus', "
                      "1, 1, 40, year, week FROM data",
                      id);
    EXPECT_EQ(inbox.keys().find("fan:"), std::string::npos) << "nobody has lived with the songs yet";
    inbox.db.exec("UPDATE data SET week = week + 4");
    std::set<std::string> fans, texts;
    for (const MailMessage& mail : inbox.all())
        if (mail.key.starts_with("fan:")) {
            fans.insert(mail.from);
            EXPECT_GE(mail.abs, NOW + 4);
            texts.insert(mail.body.substr(0, mail.body.rfind('-')));
        }
    EXPECT_EQ(fans.size(), 3);
    EXPECT_EQ(texts.size(), 3);
}

TEST(Inbox, TellsTheCareer) {
    Inbox inbox;
    db::Connection& db = inbox.db;
    db.exec("UPDATE data SET cash = -500, jobID = 3, jobWeeks = 2");
    db.exec(
        "INSERT INTO songs (who, id, title, album, released, views) VALUES (1, 13, 'Night Bus', 1, 1, 1200000), "
        "(1, 14, 'Home', 1, 0, 0)");
    db.exec("INSERT INTO labels (who, id, now, name, lp, ep, singles) VALUES (1, 5, 1, 'Tall Antenna', 2, 0, 3)");
    db.exec(
        "INSERT INTO rappers (who, id, name, relationship) VALUES (1, 90, 'Ivy Dunn', 80), (1, 91, 'Wade', 79)");
    db.exec("INSERT INTO platform_deal (who, id, platform, kind, songId, advance, weeks, startAbs, endAbs, state) "
            "VALUES (1, 4, 'pear', 'exclusive', 14, 12500, 8, 0, 0, 'offer'), "
            "(1, 5, 'pear', 'exclusive', 13, 1, 8, 0, 0, 'active'), "
            "(1, 8, 'pear', 'exclusive', 13, 1, 8, 0, 0, 'offer')"); // the song came out without it
    db.exec("INSERT INTO offer (who, id, kind, song, pay, weeksLeft, year, week) "
            "VALUES (1, 6, 1, 13, 9000, 1, 2024, 9), (1, 7, 1, 99, 800, 3, 2024, 9)");
    db.exec(
        "INSERT INTO stats (who, id, week, year, money, streams) VALUES (1, 1, 8, 2024, 4000, 10), (1, 2, 9, 2024, "
        "1500, 2500000)");
    db.exec("UPDATE houses SET bought = 0");
    db.exec("INSERT INTO houses (who, id, price, bought) VALUES (1, 900, 250000, 1)");
    db.exec("INSERT INTO news (who, id, year, week, kind, headline, ref) "
            "VALUES (1, 1, 2024, 10, 'video', 'A new video is out', 0)");
    db.exec("INSERT INTO awards (who, awardID, year, what, win) "
            "VALUES (1, 101, 2023, 'Night Bus', 1), (1, 201, 2023, 'Test', 1), "
            "(1, 3, 2022, 'Night Bus', 1), (1, 102, 2023, 'Night Bus', 0), (1, 101, 2021, 'Paper Moon', 1), "
            "(1, 102, 2021, 'Wet Shoes', 1)");

    struct Expected {
        const char *key, *from, *subject, *line;
        int abs;
        bool vip = false;
    };
    for (const Expected& want : std::initializer_list<Expected>{
             {"fan:13:24290", "Ari P.", "\"Night Bus\"",
              "\"Night Bus\" is on repeat in my car. My little sister knows every word.", NOW - 1},
             {"fan:13:24290", "Ari P.", "\"Night Bus\"", "1.2M streams and counting - you deserve every one.",
              NOW - 1},
             {"label:5", "Tall Antenna", "Welcome to the family",
              "We are excited to have you with us. As agreed, this is what we are looking forward to: 2 albums, 3 "
              "singles.",
              NOW - 3, true},
             {"friend:90:"
              "24290",
              "Ivy Dunn", "I kept the bad take", "Yo Test,", NOW - 1, true},
             {"deal:4", "Pear Music for Artists", "An offer for you: exclusive",
              "Our editors would love to work with you: exclusive, 8 weeks, with an advance of $12,500.", NOW},
             {"sync:6", "Sync Licensing Desk", "Licensing request: Night Bus",
              "A brand would like to license \"Night Bus\" for $9,000. The offer stands for 1 more week.", NOW - 1},
             {"sync:7", "Sync Licensing Desk", "Licensing request: your song",
              "A brand would like to license \"your song\" for $800. The offer stands for 3 more weeks.", NOW - 1},
             {"stmt:2", "Pear Card", "Your weekly statement", "Net: -$2,500", NOW - 1},
             {"stmt:1", "Pear Card", "Your weekly statement", "Balance today: $-500", NOW - 2},
             {"pay:"
              "97162",
              "Payroll", "Payday: $", "2 weeks left on the contract.", NOW},
             {"houses:900", "Prime Realty", "Receipt for your new home", "Total: $250,000", NOW - 908},
             {"news:1", "Music News", "A new video is out", "Read more in NEWS.", NOW},
             {"award:101:2023:Night Bus", "The Gramophones", "Congratulations, winner!",
              "On behalf of The Gramophones, congratulations on Record of the Year (2023) for Night Bus. Your "
              "trophy is on its way.",
              2023 * 48 + 6, true},
             {"award:101:2021:Paper Moon", "The Gramophones", "Congratulations, winner!", // one letter for a night
              "Album of the Year for \"Wet Shoes\"", 2021 * 48 + 6, true},
             {"award:201:2023:Test", "The Crown Awards", "Congratulations, winner!",
              "On behalf of The Crown Awards, congratulations on Artist of the Year (2023). Your trophy is on its "
              "way.",
              2023 * 48 + 9, true},
             {"award:3:2022:Night Bus", "The Music Awards", "Congratulations, winner!",
              "On behalf of the Academy, congratulations on your win in 2022. Your trophy is on its way.",
              2022 * 48 + 46, true}}) {
        MailMessage mail = inbox.mail(want.key);
        EXPECT_EQ(mail.from, want.from) << want.key;
        EXPECT_TRUE(mail.subject.starts_with(want.subject)) << mail.subject;
        EXPECT_NE(("\n" + mail.body + "\n").find("\n" + std::string(want.line) + "\n"), std::string::npos)
            << mail.body;
        EXPECT_EQ(mail.abs, want.abs) << want.key;
        EXPECT_EQ(mail.vip, want.vip) << want.key;
    }
    EXPECT_EQ(inbox.mail("stmt:2").preview, "-$2,500 this week. 2.5M streams.");
    EXPECT_EQ(inbox.mail("sync:6").action.scene, "offers");
    EXPECT_FALSE(inbox.mail("sync:6").preview.starts_with("Hello")) << "the list has no room for greetings";
    db.exec("UPDATE stats SET streams = 1 WHERE id = 2");
    EXPECT_EQ(inbox.mail("stmt:2").preview, "-$2,500 this week. 1 stream.");
    EXPECT_EQ(inbox.mail("deal:4").action.scene, "platforms");
    std::string keys = inbox.keys();
    for (const char* none : {"friend:91", "deal:5", "deal:8", "award:102"})
        EXPECT_EQ(keys.find(none), std::string::npos) << none;

    db.exec("UPDATE data SET jobID = 88, jail = 2"); // training isn't paid
    keys = inbox.keys();
    for (const char* none : {"pay:", "friend:"}) EXPECT_EQ(keys.find(none), std::string::npos) << none;
}

TEST(Inbox, ReportsFromAbroad) {
    Inbox inbox;
    db::Connection& db = inbox.db;
    for (const char* table : {"world_reach", "world_reach_week", "world_moment", "world_cert_log", "world_stat"})
        db.exec(std::string("DELETE FROM ") + table);
    auto report = [&] { return inbox.mail("world:" + std::to_string(NOW / 4)).body; };
    db.exec("INSERT INTO world_reach (who, country, reach) "
            "VALUES (1, 'jp', 0.4049), (1, 'gb', 0.31), (1, 'de', 0.9)");
    db.exec("INSERT INTO world_reach_week (who, abs, country, reach) "
            "VALUES (1, ?1 - 6, 'jp', 0.4), (1, ?1 - 6, 'gb', 0.3051), (1, ?1 - 20, "
            "'de', 0)",
            NOW);
    EXPECT_EQ(report(), "");

    db.exec("INSERT INTO songs (who, id, title, album, released, views) VALUES (1, 13, 'Night Bus', 1, 0, 0)");
    db.exec("INSERT INTO world_cert_log (who, abs, kind, id, country, level) "
            "VALUES (1, ?, 'songs', 13, 'gb', 'PLATINUM'), (1, ?, 'songs', 13, 'de', "
            "'GOLD')",
            NOW, NOW - 20);
    EXPECT_EQ(report(), "Hi Test,\n\nHere is how your music travelled this month.\n\n\nCertified abroad:\n"
                        "  Night Bus - PLATINUM in the United Kingdom\n\nThe Worldwide Desk");

    db.exec("UPDATE world_reach SET reach = reach + 0.05");
    db.exec("INSERT INTO world_moment (who, abs, kind, country, ref) "
            "VALUES (1, ?1, 'number1', 'jp', 13), (1, ?1, 'star', 'de', 13)",
            NOW);
    db.exec("INSERT INTO world_stat (who, country, kind, ref, peak) VALUES (1, 'global', 'songs', 13, 3)");
    EXPECT_EQ(report(),
              "Hi Test,\n\nHere is how your music travelled this month.\n\nWhere you grew this month:\n"
              "  United Kingdom: 36% known (+5)\n  Japan: 45% known (+5)\n\nBreakthroughs:\n  #1 in Japan\n\n"
              "Certified abroad:\n  Night Bus - PLATINUM in the United Kingdom\n\n"
              "Your best place on the Global 200 so far: #3\n\nThe Worldwide Desk");
}
