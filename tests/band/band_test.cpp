// A career as a band: founded on the form, led from week to week.
#include "career.h"
#include "career/week/advance.h"
#include "career_player.h"
#include "world/band/schema.h"
#include "world/band/setup.h"
#include "world/band/store.h"

#include <set>

using namespace game;
using namespace band;

namespace {

// A band of the player and three others on a wage, with cash for a few weeks.
struct BandCareer : Career {
    explicit BandCareer(size_t members = 4) : Career(2010) {
        setup::BandDraft draft = setup::new_("Test", int(members), chance());
        store::BandSpec spec{"The Ferries", {}};
        for (const setup::DraftMember& each : draft.members)
            spec.members.push_back(
                {each.name, each.sex, each.age, each.role, "CHARMING", each.points, each.isPlayer});
        EXPECT_TRUE(store::createBand(db, who, spec));
        open();
        for (size_t id = 2; id <= members; id++) store::setWage(db, who, int(id));
        db.exec("UPDATE band_meta SET lastEventAbs = 999999"); // no surprises
    }
    void week() {
        WeekState state = week::state::load(db, who);
        for (const auto& step : week::pipeline::new_(db, who, state).steps) step.run();
    }
    double number(const std::string& select) { return db.value<double>(select); }
};

} // namespace

TEST(BandRules, NobodyIsTakenForASibling) {
    for (int i = 0; i < 200; i++) {
        setup::BandDraft draft = setup::new_("Rosa Cruz", 5, chance());
        setup::reroll(draft, 2, chance());
        std::set<std::string> surnames;
        for (const setup::DraftMember& each : draft.members) surnames.insert(each.name.substr(each.name.find(' ')));
        EXPECT_EQ(surnames.size(), 5u);
    }
}

TEST(BandRules, PointsWagesAndEventsFollowTheirTables) {
    auto refusal = [](int lyrics, int flow, int voice, int prod) {
        return model::allocate({{"lyrics", lyrics}, {"flow", flow}, {"voice", voice}, {"prod", prod}}).message;
    };
    EXPECT_EQ(refusal(8, 2, 2, 2), "");
    EXPECT_EQ(refusal(9, 1, 2, 2), "TOO MUCH IN ONE SKILL");
    EXPECT_EQ(refusal(8, 2, 2, 1), "Spend all 14 points first.");
    EXPECT_EQ(refusal(-1, 9, 4, 2), "NEGATIVE");
    std::vector<int> wages;
    for (int tier : {0, 1, 9, 10, 12}) wages.push_back(model::wage(tier));
    EXPECT_EQ(wages, (std::vector{300, 400, 1200, 1400, 1600}));
    EXPECT_EQ(model::shareOf(999), 99);
    EXPECT_EQ(model::shareOf(-500), -50);

    EXPECT_EQ(events::describe(events::byId("FEUD")->choices[0].effects),
              "MORALE +4, THEIR BANDMATE -6, CHEMISTRY -3");
    EXPECT_EQ(events::describe({.wages = 2}), "PAYS 2 WAGES");
    for (double luck : {0.0, 0.5, 0.99}) {
        scriptChance({luck});
        EXPECT_EQ(events::pick("PERFECTIONIST", false, chance())->id, "BURNOUT");
    }
    for (auto [luck, id] : {std::pair{0.59, "CLASH"}, {0.61, "FEUD"}, {0.99, "BURNOUT"}}) {
        scriptChance({luck});
        EXPECT_EQ(events::pick("PERFECTIONIST", true, chance())->id, id);
    }
}

TEST(BandSetup, FoundsABandAlsoAfterAnInterruption) {
    CareerPlayer player;
    globals.Who = 2;
    player.enter("newgame").tap("BAND").tap("play.png").wait();
    EXPECT_EQ(player.scene(), "bandsetup");
    EXPECT_TRUE(schema::isPlanned(player.save(), 2));
    EXPECT_FALSE(schema::isBand(player.save(), 2));
    player.enter("bandsetup").type("BAND NAME", "").tap("NEXT").wait(200);
    EXPECT_TRUE(player.sees("Name your band first."));
    player.type("BAND NAME", "O'Hara \"9\"").tap("2").wait().tap("NEXT").wait();
    player.tap("LYRICIST").wait().tap("LYRICS -").wait().tap("NEXT").wait(200);
    EXPECT_TRUE(player.sees("Spend all 14 points first."));
    player.tap("VOICE +").wait().tap("NEXT").wait().type("NAME", "").tap("START THE BAND").wait(200);
    EXPECT_TRUE(player.sees("NAME MEMBER 2"));
    player.type("NAME", "Bo").tap("START THE BAND").wait();
    EXPECT_EQ(player.scene(), "chrap");
    db::Connection& db = player.save();
    EXPECT_EQ(db.value<std::string>("SELECT name FROM data WHERE who = 2"), "O'Hara \"9\"");
    EXPECT_EQ(player.number("SELECT lyrics * 1000 + flow * 100 + voice * 10 + prod FROM data WHERE who = 2"), 7232);
    player.tap("DONE").wait();
    std::vector<model::BandMember> members = store::members(db, 2);
    ASSERT_EQ(members.size(), 2u);
    EXPECT_EQ(members[0].name, "Young Glowmont");
    EXPECT_EQ(members[0].skill("lyrics"), 7);
    EXPECT_EQ(members[1].name, "Bo");
    EXPECT_EQ(members[1].share, 10);
    EXPECT_FALSE(schema::isBand(db, 1));
}

TEST(BandWeek, PaysInOrderAndRemembersWhoWasnt) {
    BandCareer career;
    int wage = model::wage(week::state::tierScore(career.db, career.who));
    career.db.exec("UPDATE data SET cash = ?", wage + wage / 2);
    career.week();
    EXPECT_EQ(career.number("SELECT cash FROM data"), wage / 2);
    EXPECT_EQ(career.number("SELECT amount FROM week_money WHERE line = 'BAND'"), wage);
    // paid and forgotten: +2 -2; neither paid nor spoken to: -3 -2
    EXPECT_EQ(career.db.rows<double>("SELECT morale FROM band_member WHERE isPlayer = 0 ORDER BY id"),
              (std::vector<double>{60, 55, 55}));
    EXPECT_EQ(store::chemistry(career.db, career.who), 47);
}

TEST(BandWeek, TheUnhappyLeaveUntilTwoAreLeft) {
    BandCareer career(3);
    career.db.exec("UPDATE data SET cash = 0");
    career.db.exec("UPDATE band_member SET morale = 21 WHERE isPlayer = 0");
    career.db.exec("INSERT INTO band_coach (who, member, id, weeks) VALUES (?, 2, 'voice', 8)", career.who);
    for (int week = 0; week < 2; week++) career.week();
    EXPECT_EQ(store::members(career.db, career.who).size(), 3u);
    for (int week = 0; week < 3; week++) career.week();
    std::vector<model::BandMember> left = store::members(career.db, career.who);
    ASSERT_EQ(left.size(), 2u);
    EXPECT_EQ(left[1].id, 3);
    EXPECT_EQ(career.number("SELECT COUNT(*) FROM band_coach"), 0);
    career.db.exec("UPDATE data SET cash = 100000");
    store::refreshPool(career.db, career.who, 0, chance());
    EXPECT_TRUE(store::hire(career.db, career.who, store::pool(career.db, career.who)[0].id));
    EXPECT_EQ(store::members(career.db, career.who).back().id, 4); // nobody gets another one's number
}

TEST(BandWeek, AnEventWithoutAnswerEndsByItself) {
    BandCareer career;
    career.db.exec("UPDATE data SET cash = 1000000");
    int abs = week::state::load(career.db, career.who).abs();
    store::addEvent(career.db, career.who, abs, 2, "CLASH", 3);
    for (int week = 0; week < 4; week++) career.week();
    std::optional<store::OpenBandEvent> open = store::openEvent(career.db, career.who);
    ASSERT_TRUE(open && open->event);
    EXPECT_EQ(open->second, 3);
    int64_t wages = career.db.value<int64_t>("SELECT amount FROM week_money WHERE line = 'BAND'");
    career.week();
    EXPECT_FALSE(store::openEvent(career.db, career.who));
    EXPECT_EQ(career.number("SELECT amount FROM week_money WHERE line = 'BAND'"), double(wages + wages / 3));
    EXPECT_FALSE(store::resolve(career.db, career.who, 1));
}

TEST(BandWeek, ItsEventsTakeTurnsInTheirWordsAndTheLeaderIsYou) {
    BandCareer career;
    int abs = week::state::load(career.db, career.who).abs();
    const events::BandEventDef& feud = *events::byId("FEUD");
    std::set<std::string> told;
    for (size_t i = 0; i < feud.wordings.size(); i++) {
        store::addEvent(career.db, career.who, abs, 2, feud.id, 3);
        told.insert(store::openEvent(career.db, career.who)->wording->text);
        ASSERT_TRUE(store::resolve(career.db, career.who, 2));
    }
    EXPECT_EQ(told.size(), feud.wordings.size());

    events::Person sasha{"Sasha Cruz"}, tam{"Tam Ferrow"}, me{"Jo March", true};
    EXPECT_EQ(events::text(feud.wordings[0], sasha, tam),
              "Sasha Cruz and Tam Ferrow are not speaking. The rest of the band feels it.");
    EXPECT_EQ(events::text(feud.wordings[0], sasha, me),
              "You and Sasha Cruz are not speaking. The rest of the band feels it.");
    EXPECT_EQ(events::label(feud.choices[0], sasha, tam), "TAKE THE SIDE OF SASHA CRUZ");
}

TEST(BandWeek, ADeadLeaderOwesNothing) {
    BandCareer career;
    career.db.exec("UPDATE data SET cash = 5000, jail = 2");
    career.week();
    EXPECT_EQ(career.number("SELECT COUNT(*) FROM week_money WHERE line = 'BAND'"), 0);
}

TEST(BandMember, PractisesTalksAndIsPaidAsTheLeaderSays) {
    BandCareer career;
    db::Connection& db = career.db;
    int who = career.who, abs = week::state::load(db, who).abs();
    int level = db.value<int>("SELECT level FROM band_move WHERE member = 2 AND move = 'HOOKS'");
    EXPECT_EQ(store::practice(db, who, 2, "lyrics", "HOOKS", abs).level, level + 1);
    EXPECT_EQ(store::practice(db, who, 2, "lyrics", "HOOKS", abs).level, level + 3); // on a streak
    EXPECT_EQ(store::practice(db, who, 3, "lyrics", "HOOKS", abs).levels, 1);        // not that member's
    db.exec("UPDATE data SET weekpoints = 10");
    EXPECT_EQ(store::practice(db, who, 2, "lyrics", "HOOKS", abs).lack, Outcome::Lack::ENERGY);
    EXPECT_EQ(skills::store::week(db, who, abs).sessions, 3);

    EXPECT_TRUE(store::talk(db, who, 2, abs));
    EXPECT_EQ(store::talk(db, who, 2, abs).message, "You already talked this week.");
    EXPECT_EQ(store::member(db, who, 2)->morale, 63);
    EXPECT_EQ(store::release(db, who, 1).message, "The leader stays.");
    store::setShare(db, who, 2, 30);
    EXPECT_EQ(store::member(db, who, 2)->share, 20);
}
