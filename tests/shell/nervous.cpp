// A nervous finger taps again before the answer is there. Whatever costs cash or energy is paid once all the same:
// every place of every screen is tried, in a career that can afford it.
#include "career/purse.h"
#include "career/record.h"
#include "career_player.h"
#include "character/relationship/store.h"
#include "music/video/store.h"
#include "phone/vudevodoro/player.h"
#include "phone/vudevodoro/social.h"
#include "releases/studio.h"
#include "spots.h"
#include "ui/intro.h"

using namespace game;

namespace {

struct Screen {
    std::string name; // of the test
    std::string scene;
    engine::Params params;
    bool sells = false; // it must
    std::function<void(db::Connection&, int who)> prepare;
    bool counts = false; // each tap is one step: a small amount that one gives again and again
};

void PrintTo(const Screen& screen, std::ostream* out) { *out << screen.name; }

constexpr int SONG = 1; // unreleased; the next one is out

struct RichCareer : CareerPlayer {
    RichCareer() {
        db::Connection& db = save();
        int who = globals.Who;
        for (const char* title : {"Night Bus", "Rain"}) write(db, who, {.title = title});
        db.exec("UPDATE songs SET released = 1, newviews = 5000, views = 5000 WHERE title = 'Rain'");
        db.exec("INSERT INTO albums (who, id, name, released, type, month, year, size, sales, time, promo, label) "
                "SELECT who, 2, 'Long Road', 0, 0, 0, 0, 0, 0, 0, 0, 0 FROM data");
        db.exec("UPDATE skill_move SET level = 20");
        db.exec("UPDATE clothes SET bought = 1 WHERE id % 2");
        for (const auto& [type, money, number, energy] : std::initializer_list<std::array<int, 4>>{
                 {4, 500, 0, 10}, {11, 5000, 2, 0}, {21, 5000, 0, 30}, {39, 15000, 0, 0}, {40, 1500, 0, 0}})
            db.exec("INSERT INTO ava_actions (who, type, x1, x2, x3) "
                    "VALUES (?, ?, ?, ?, ?)",
                    who, type, money, number, energy);
        db.exec("INSERT INTO requests (who, name, canPay) VALUES (?, 'Somebody', 5000)", who);
        db.exec("UPDATE data SET cash = 1000000000, popularity = 60, buzzMax = 60");
    }

    purse::Bill held() const {
        career::Record me = career::record(save(), globals.Who);
        return {me.cash, me.energy};
    }
    purse::Bill start;
};

} // namespace

class NervousFinger : public testing::TestWithParam<Screen> {};

TEST_P(NervousFinger, PaysOnce) {
    const Screen& screen = GetParam();
    ui::intro::played = true;
    bool sells = false;
    std::unique_ptr<RichCareer> player;
    auto begin = [&] {
        player = std::make_unique<RichCareer>();
        if (screen.prepare) screen.prepare(player->save(), globals.Who);
        player->start = player->held();
    };
    begin();
    auto tapped = [&](const spots::Spot& spot, int times) {
        // All that follows is undone, so that each tap meets the same career.
        db::Connection& db = player->save();
        db.exec("SAVEPOINT tap");
        player->enter(screen.scene, screen.params);
        spots::scroll(spot.scrolled);
        seedChance(7);
        for (int i = 0; i < times; i++) {
            engine::script::down(spot.x, spot.y);
            player->Player::wait(50);
            engine::script::up(spot.x, spot.y);
            player->Player::wait(70);
        }
        player->Player::wait(1500);
        if (!globals.db || !globals.db->inTransaction() || !career::record(*globals.db, 1).exists()) {
            begin(); // the tap has left the career, or ended it
            return purse::Bill{};
        }
        purse::Bill left = player->held();
        player->save().exec("ROLLBACK TO tap");
        player->save().exec("RELEASE tap");
        return purse::Bill{player->start.cash - left.cash, player->start.energy - left.energy};
    };
    player->enter(screen.scene, screen.params);
    for (const spots::Spot& spot : spots::all()) {
        SCOPED_TRACE("at " + std::to_string(int(spot.x)) + ", " + std::to_string(int(spot.y)) + ", scrolled by " +
                     std::to_string(int(spot.scrolled)));
        purse::Bill once = tapped(spot, 1);
        if (once.cash == 0 && once.energy == 0) continue;
        sells = true;
        purse::Bill thrice = tapped(spot, 3);
        EXPECT_EQ(thrice.cash, once.cash);
        EXPECT_TRUE(thrice.energy == once.energy || (screen.counts && thrice.energy == 3 * once.energy));
    }
    EXPECT_TRUE(sells || !screen.sells) << "nothing is for sale here";
}

static std::vector<Screen> screens() {
    std::vector<Screen> all;
    for (const std::string& name : engine::scenes::names()) all.push_back({name, name});
    auto more = [&](const std::string& scene, const engine::Params& params, const std::string& what,
                    std::function<void(db::Connection&, int who)> prepare = {}) {
        all.push_back({scene + "_" + what, scene, params, true, std::move(prepare)});
    };
    for (int type : {4, 11, 21, 39, 40}) more("action", {{"type", type}}, std::to_string(type));
    for (const char* tab : {"dating", "health", "artists"}) more("relantionship", {{"tab", tab}}, tab);
    more("song", {{"id", SONG}}, "unreleased");
    all.back().counts = true;
    more("prepromo2_s", {{"id", SONG}}, "song");
    more("prepromo2", {{"id", 2}}, "album");
    more("promo2", {{"id", SONG + 1}, {"what", 2}}, "song");
    more("strategy", {{"id", SONG + 1}}, "song");
    more("relantionship", {}, "couple", [](db::Connection& db, int who) {
        relationship::store::meet(db, who);
        db.exec("UPDATE partners SET affinity = 60, dates = 1");
    });
    more("video_plan", {{"id", SONG + 1}}, "song");
    all.back().sells = false; // it asks first
    for (const char* kind : {"lyric", "live"}) more("video_kind", {{"id", SONG + 1}, {"kind", kind}}, kind);
    more("video_short", {{"id", SONG + 1}}, "song");
    more("video_diary", {{"id", 1}}, "decision", [](db::Connection& db, int who) {
        video::store::startShoot(db, who, SONG + 1, {.price = 100'000});
        db.exec("UPDATE video_prod SET eventKey = 'reshoot'");
    });
    more("u_video", {{"id", SONG + 1}}, "premiere", [](db::Connection& db, int who) {
        video::store::hire(db, who, SONG + 1, video::catalog::DIRECTORS[3]);
        db.exec("INSERT INTO video_meta (who, id, quality) VALUES (?, ?, 50)", who, SONG + 1);
    });
    auto uploads = [](db::Connection& db, int who) {
        db.exec("UPDATE data SET year = 2016");
        vudevodoro::player::upload(db, who, {"demo"});
        vudevodoro::social::write(db, who, 2016 * 48, "collab", 1, 0, "");
    };
    more("vudevodoro", {{"tab", 4}}, "pro", uploads);
    more("vudevodoro_inbox", {}, "collab", uploads);
    more("campaign", {}, "autumn", [](db::Connection& db, int) { db.exec("UPDATE data SET week = 40"); });
    return all;
}
INSTANTIATE_TEST_SUITE_P(Screens, NervousFinger, testing::ValuesIn(screens()),
                         [](const auto& screen) { return screen.param.name; });
