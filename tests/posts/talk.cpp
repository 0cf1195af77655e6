// What people say of a career on the networks: what has happened in it, and nothing else.
#include "character/death/store.h"
#include "justice/prison/convict.h"
#include "market.h"
#include "phone/fb/store.h"
#include "phone/fb/texts.h"
#include "phone/insta/store.h"
#include "phone/insta/texts.h"
#include "phone/mail/store.h"
#include "phone/social2/store.h"
#include "phone/x/store.h"
#include "phone/x/voices.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace game;
using social::talk::Feat;

namespace {

struct CareerTalk : testing::Test {
    Market career{2010};
    db::Connection& db = career.db;
    int who = career.who;
    void SetUp() override {
        career.open();
        db.exec("UPDATE data SET week = 10");
    }
    int now() { return career::record(db, who).abs(); }
    void weeks(int count) {
        for (int i = 0; i < count; i++) {
            db.exec("UPDATE data SET popularity = 60"); // strangers speak of somebody whom they know
            career.week();
        }
    }
    std::vector<std::string> said(Feat feat) { // on all three networks
        std::vector<std::string> texts;
        for (const char* select :
             {"SELECT text FROM x_tweet WHERE kind = 'talk' AND ref % 16 = ?",
              "SELECT caption FROM ig_post p JOIN ig_account a ON a.id = account WHERE a.kind = 'fan' AND p.ref % "
              "16 = ? AND p.ref > 0",
              "SELECT text FROM fb_post WHERE kind = 'talk' AND ref % 16 = ?"})
            for (std::string& text : db.rows<std::string>(select, int(feat) + 1)) texts.push_back(std::move(text));
        return texts;
    }
    std::vector<std::string> letters() {
        auto texts = db.rows<std::string>("SELECT text FROM x_dm WHERE fromPlayer = 0");
        for (std::string& text : db.rows<std::string>("SELECT text FROM ig_dm WHERE fromMe = 0"))
            texts.push_back(std::move(text));
        return texts;
    }
};

} // namespace

TEST_F(CareerTalk, LettersKnowWhetherThereIsASong) {
    auto aboutSongs = [&] { // of all letters
        std::set<std::string_view> lines;
        auto add = [&](const auto& pool) {
            for (size_t i = 0; i < pool.size(); i++) lines.insert(pool[i]);
        };
        add(x::voices::ARTIST_MESSAGES);
        add(x::voices::FAN_MESSAGES);
        add(insta::texts::MESSAGES);
        return std::ranges::count_if(letters(), [&](const std::string& text) { return lines.contains(text); });
    };
    weeks(24);
    EXPECT_GT(letters().size(), 8u);
    EXPECT_EQ(aboutSongs(), 0);
    size_t before = letters().size();
    career.release({});
    weeks(12);
    EXPECT_EQ(size_t(aboutSongs()), letters().size() - before);
}

TEST_F(CareerTalk, CaptionsNameASongAsLongAsItIsNew) {
    auto subject = [&] { return social2::store::captionSubject(db, who, {}); };
    EXPECT_EQ(subject(), "");
    career.release({.title = "Night Bus"});
    EXPECT_EQ(subject(), "Night Bus");
    db.exec("UPDATE data SET year = year + 1");
    EXPECT_EQ(subject(), "");
}

TEST_F(CareerTalk, EverybodySpeaksOfWhatHappensOnce) {
    career.release({.title = "Night Bus"});
    db.exec("INSERT INTO partners (who, charKey, name, age, affinity, dates, upset, lastAbs, metAbs, ended) VALUES "
            "(?1, 'Test', 'Jo Maple', 30, 99, 30, 0, ?2, ?2, 1)",
            who, now());
    db.exec("INSERT INTO partner_milestones (who, partnerId, kind, abs) "
            "VALUES (?, ?, 'married', ?)",
            who, db.lastId(), now());
    weeks(6);
    for (auto [feat, word] : {std::pair{Feat::SONG, "\"Night Bus\""}, {Feat::MARRIED, "Test"}}) {
        std::vector<std::string> texts = said(feat);
        EXPECT_GE(texts.size(), 3u) << int(feat);
        EXPECT_LE(texts.size(), 6u) << int(feat);
        for (const std::string& text : texts) EXPECT_NE(text.find(word), text.npos) << text;
    }

    prison::convict::writeSentence(db, who, 100, 1, false);
    size_t written = letters().size();
    weeks(12);
    EXPECT_GE(said(Feat::PRISON).size(), 3u);
    EXPECT_LE(said(Feat::PRISON).size(), 6u) << "told once";
    std::vector<std::string> all = letters();
    EXPECT_GT(all.size(), written);
    for (size_t i = written; i < all.size(); i++) EXPECT_EQ(all[i].find("tour"), std::string::npos) << all[i];
}

TEST_F(CareerTalk, KnowsAFaceFromTheScreen) {
    db.exec("INSERT INTO actor_contract (who, type, kind, title, maker, size, phase, reviews, release) VALUES (?, "
            "'indie', 'film', 'Paper Lighthouse', 'Tall House', 'LEAD', 'post', 70, ?)",
            who, now() + 1);
    weeks(24);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM news WHERE kind = 'film' AND headline LIKE '%Test%' AND headline "
                            "LIKE '%\"Paper Lighthouse\"%'"),
              1);
    EXPECT_GE(said(Feat::FILM).size(), 3u);
    size_t written = letters().size();
    weeks(12);
    std::set<std::string_view> toNewcomers;
    for (size_t i = 0; i < x::voices::FANS_TO_NEWCOMERS.size(); i++)
        toNewcomers.insert(x::voices::FANS_TO_NEWCOMERS[i]);
    EXPECT_GT(letters().size(), written);
    for (const std::string& text : db.rows<std::string>("SELECT text FROM x_dm WHERE abs > ?", now() - 12))
        EXPECT_FALSE(toNewcomers.contains(text)) << text;
}

TEST_F(CareerTalk, NobodyWritesToTheDead) {
    career.release({.title = "Night Bus"});
    weeks(4);
    int64_t account = db.value<int64_t>("SELECT MIN(id) FROM x_account WHERE kind = 'fan'");
    death::store::die(db, who);
    int died = now();
    std::vector<std::string> before = letters();
    int requests = fb::store::requests(db, who);
    weeks(6);
    EXPECT_GE(said(Feat::DEATH).size(), 15u);
    weeks(44);
    EXPECT_EQ(letters().size(), before.size());
    EXPECT_EQ(fb::store::requests(db, who), requests);
    for (const mail::MailMessage& letter : mail::store::messages(db, who).messages)
        if (letter.key.starts_with("fan:") || letter.key.starts_with("friend:")) {
            EXPECT_LE(letter.abs, died) << letter.subject;
        }
    EXPECT_EQ(said(Feat::MEMORY).size(), 3u) << "a year later";

    EXPECT_FALSE(fb::store::publish(db, who, {.text = "Hello"}));
    EXPECT_FALSE(x::store::sendDm(db, who, account, "Hello"));
    EXPECT_FALSE(insta::store::send(db, who, 1, "Hello"));
}

// Whoever adds something to speak of finds words for it everywhere, and no line twice.
TEST(TalkLines, AreThereForEverything) {
    for (std::span<const social::talk::Line> lines :
         {std::span<const social::talk::Line>(x::voices::TALK), {insta::texts::TALK}, {fb::texts::TALK}}) {
        std::set<std::string_view> known;
        for (const social::talk::Line& line : lines) EXPECT_TRUE(known.insert(line.text).second) << line.text;
        for (int feat = 0; feat <= int(Feat::FILM); feat++)
            EXPECT_GE(std::ranges::count(lines, Feat(feat), &social::talk::Line::feat), 3) << feat;
    }
}
