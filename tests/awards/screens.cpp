// The award screens as a player sees them: the night from its first light to the last trophy, campaigns, the
// cabinet.
#include "career_player.h"
#include "music/awards/night.h"
#include "music/awards/strings.h"

using namespace game;
using namespace game::awards;

namespace {

constexpr int YEAR = 2011;
const engine::Params NIGHT{{"year", YEAR}, {"ceremony", 2}};

// A career in the week of the Crown Awards, for which it has one famous song. HOME lies below.
struct Guest : CareerPlayer {
    explicit Guest(engine::Config config = {}) : CareerPlayer(2010, std::move(config)) {
        save().exec("UPDATE data SET year = ?, week = 9, cash = 9000000", YEAR);
        save().exec(
            "INSERT INTO songs (who, title, album, released, month, year, views, feat1, lyrics, flow, prod, "
            "voice, quality) VALUES (1, 'Night Bus', 1, 1, 20, 2010, 99000000000, '-', 10, 10, 10, 10, 10)");
        save().exec("INSERT INTO chart_stat (who, kind, ref, peak, weeks) "
                    "VALUES (1, 'songs', ?, 1, 40)",
                    save().lastId());
        const catalog::Ceremony& crown = *catalog::ceremony(2);
        int abs = time::calendar::absWeek(YEAR, 9);
        store::nominate(save(), 1, crown, YEAR, abs - 6);
        store::decide(save(), 1, crown, YEAR, abs);
        enter("home");
    }
    std::string state() const {
        return save().value<std::string>("SELECT state FROM award_ceremony WHERE year = ? AND ceremony = 2", YEAR);
    }
    Guest& touchStage() {
        tap(160, 250).wait(60);
        return *this;
    }
};

} // namespace

TEST(AwardsNight, MovesOnWithEveryTapAndLeavesNothingBehind) {
    Guest guest;
    size_t categories = night::runningOrder(*store::edition(guest.save(), 1, YEAR, 2)).size();
    engine::scenes::overlay("ceremony", NIGHT);
    guest.wait(50);
    EXPECT_EQ(guest.state(), "shown");
    guest.touchStage(); // the opening is over
    for (size_t i = 0; i < categories; i++) {
        EXPECT_FALSE(guest.sees(strings::SHOW_TAP)) << i;
        guest.touchStage(); // the envelope is open
        EXPECT_TRUE(guest.sees(strings::SHOW_TAP)) << i;
        guest.touchStage().wait(300); // the page has turned
    }
    guest.wait(3000);
    EXPECT_TRUE(guest.sees(strings::SHOW_DONE));
    std::string results = guest.texts();
    guest.wait(8000); // an old timer would turn the page
    EXPECT_EQ(guest.texts(), results);
    guest.tap(strings::SHOW_DONE).wait(1000);
    EXPECT_FALSE(engine::scenes::overlayOpen());
    EXPECT_EQ(guest.scene(), "home");
}

TEST(AwardsNight, PlaysByItselfCanBeLeftAndWatchedAgain) {
    Guest guest;
    engine::scenes::overlay("ceremony", NIGHT);
    guest.wait(2000 + 140 + 75 * 5 + 300 + 1500 + 1500);
    EXPECT_TRUE(guest.sees(strings::SHOW_TAP));
    guest.touchStage().tap("close.png").wait(6000);
    EXPECT_FALSE(engine::scenes::overlayOpen());

    guest.enter("nominations", NIGHT).tap(strings::HUB_REPLAY).wait(500);
    EXPECT_EQ(guest.scene(), "ceremony");
    guest.tap(strings::SHOW_SKIP).wait(2000).tap(strings::SHOW_DONE).wait();
    EXPECT_EQ(guest.scene(), "nominations");
    EXPECT_TRUE(guest.sees("Crowns"));
    guest.back().wait();
}

TEST(AwardsNight, CountsWhatItHasBrought) {
    store::EditionView edition{catalog::ceremony(1), YEAR, store::State::DECIDED};
    auto add = [&](int category, bool mine, const std::string& winner) {
        store::EditionCategory held{catalog::category(1, category), {}, mine};
        for (const std::string& artist : {model::PLAYER, std::string("n1"), std::string("n2")}) {
            if (artist == model::PLAYER && !mine) continue;
            model::Nominee one;
            one.npc = artist != model::PLAYER;
            one.artist = one.artistName = artist;
            one.won = artist == winner;
            held.nominees.push_back(one);
        }
        edition.categories.push_back(held);
    };
    for (int id : {1, 10}) add(id, true, model::PLAYER);
    EXPECT_EQ(night::results(edition).popularity, 12) << "a general award and another";
    for (int id : {2, 3}) add(id, true, model::PLAYER);
    for (int id : {4, 5, 11, 12}) add(id, false, id == 12 ? "n1" : "n2");
    EXPECT_EQ(night::runningOrder(edition).size(), 5u); // hers, and the last general one
    night::Results results = night::results(edition);
    EXPECT_EQ(results.mine.size(), 4u);
    EXPECT_EQ(results.nominations, 4);
    EXPECT_EQ(results.popularity, 20);
    EXPECT_EQ(results.fans, 10);
    ASSERT_EQ(results.others.size(), 2u);
    EXPECT_EQ(results.others[0].name, "n2");
    EXPECT_EQ(results.others[0].wins, 3);
}

TEST(AwardsHub, CourtsTheVotersOnce) {
    Guest guest;
    guest.save().exec("UPDATE data SET week = 44, weekpoints = 100");
    guest.enter("awards_hub");
    guest.scrollTo(strings::TIERS[0]).wait();
    guest.tap("+12%").wait();
    int64_t cost =
        store::campaignOptions(guest.save(), 1, *catalog::ceremony(1), YEAR + 1, time::calendar::absWeek(YEAR, 44))
            .options[0]
            .cost;
    guest.tapThrice(strings::BOOK("$" + functions::comma(cost))).wait();
    EXPECT_EQ(guest.number("SELECT cash FROM data"), 9'000'000 - cost);
    EXPECT_EQ(guest.number("SELECT level FROM award_campaign"), 1);
}

TEST(AwardsHub, SellsNoCampaignToWhoIsNotNominated) {
    Guest guest;
    guest.save().exec("UPDATE data SET week = 44");
    guest.enter("awards_hub");
    EXPECT_TRUE(engine::script::scrollTo(strings::HUB_FYC));
    for (const catalog::Ceremony& ceremony : catalog::ceremonies())
        guest.save().exec("INSERT INTO award_ceremony (who, year, ceremony, state, nominatedAbs, heldAbs) "
                          "VALUES (1, ?, ?, 'nominated', 0, 0)",
                          YEAR + 1, ceremony.id);
    guest.enter("awards_hub");
    EXPECT_FALSE(engine::script::scrollTo(strings::HUB_FYC));
}

TEST(ClassicAwards, KeepNamesFreeOfTheirMarksInLongerLanguages) {
    constexpr int RUSSIAN = 11;
    CareerPlayer player(2010, {.width = 320, .height = 568});
    i18n::setDictionary(RUSSIAN, "msgid \"Favourite Social Artist\"\nmsgstr \"Любимая звезда соцсетей\"\n");
    globals.L = RUSSIAN;
    player.enter("awards").Player::wait(12000);
    std::optional<engine::script::Seen> name = engine::script::find("Любимая звезда соцсетей", 1, false);
    globals.L = i18n::ENGLISH;
    i18n::setDictionary(RUSSIAN, "");
    ASSERT_TRUE(name);
    for (const engine::script::Seen& mark : engine::script::pictures())
        if (mark.text == "close.png" && std::abs(mark.y + mark.height / 2 - name->y - name->height / 2) < 5)
            EXPECT_LT(name->x + name->width, mark.x);
}
