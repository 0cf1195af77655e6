// Songs that are made from other songs.
#include "career.h"
#include "career_player.h"
#include "market.h"
#include "music/origins/classics.h"
#include "music/origins/store.h"
#include "releases/studio.h"

using namespace game;
namespace origins = game::origins;
using origins::store::Origin;

namespace {

// As the song writer does: the song waits in the slot of unpaid ones, then moves to its career.
int64_t record(db::Connection& db, const Origin& origin) {
    int64_t song = write(db, 1, {.title = "New"});
    db.exec("UPDATE songs SET who = 99 WHERE id = ?", song);
    origins::store::record(db, 1, origin);
    db.exec("UPDATE songs SET who = 1 WHERE id = ?", song);
    return song;
}

} // namespace

TEST(Covers, TheClassicsAreTheSameInEveryCareer) {
    const auto& all = origins::classics::all();
    EXPECT_EQ(all.size(), 198u);
    std::vector<int> counts;
    std::string_view artist;
    for (const auto& song : all) {
        if (song.artist != artist) counts.push_back(0);
        artist = song.artist;
        counts.back()++;
    }
    counts.resize(5);
    EXPECT_EQ(counts, (std::vector<int>{4, 3, 3, 2, 2}));
    EXPECT_EQ(origins::classics::list(2000).back().year, 1990);
}

TEST(Covers, ReachWhatTheirFirstSongLetsThem) {
    struct {
        const char* kind;
        int age;
        double power, factor;
    } cases[] = {
        {"cover", 25, 1000, 1.92}, {"cover", 0, 0, 0.9002}, {"remix", 3, 900, 1.08}, {"official", 3, 500, 1.2}};
    for (auto& each : cases)
        EXPECT_NEAR(origins::model::factor(each.kind, each.age, each.power), each.factor, 1e-3);
    EXPECT_EQ(origins::model::lyrics(655), 8.3);
    scriptChance({0.0, 0.999});
    EXPECT_EQ(origins::model::remixLuck(2, chance()), 1.2);
    EXPECT_EQ(origins::model::remixLuck(2, chance()), 2);
}

TEST(Covers, AnOfficialRemixNeedsAFriend) {
    Market career;
    career.open();
    auto [hit, rapper] = *career.db.row<int64_t, int64_t>(
        "SELECT s.id, a.rapper FROM npc_songs s JOIN npc_artist a ON a.id = s.artist WHERE a.rapper > 0 LIMIT 1");
    Origin origin{"official", "npc", hit};
    career.db.exec("UPDATE rappers SET relationship = 69, selected = 0");
    career.db.exec("UPDATE rappers SET selected = 1 WHERE id = (SELECT MIN(id) FROM rappers WHERE id <> ?)",
                   rapper);
    EXPECT_FALSE(origins::store::begin(career.db, 1, origin));
    EXPECT_EQ(career.db.value<int>("SELECT selected FROM rappers WHERE id = ?", rapper), 0);
    career.db.exec("UPDATE rappers SET relationship = 70");
    EXPECT_TRUE(origins::store::begin(career.db, 1, origin));
    EXPECT_EQ(career.db.value<int64_t>("SELECT id FROM rappers WHERE selected > 0"), rapper);
    EXPECT_FALSE(origins::store::begin(career.db, 1, {"cover", "npc", 99'999'999}));
}

TEST(Covers, ARemixBringsItsFirstSongBackOnce) {
    Market career;
    career.open();
    int64_t first = career.release({.title = "It's 100%"});
    career.week();
    int64_t remix = record(career.db, {"remix", "own", first});
    int64_t cover = record(career.db, {"cover", "classic", 7});
    EXPECT_EQ(origins::store::ownSongs(career.db, 1).size(), 1u);
    EXPECT_EQ(origins::store::royalties(career.db, 1), (std::map<int64_t, double>{{cover, 0.09}}));
    EXPECT_EQ(origins::store::factors(career.db, 1, 2024).at(remix), 1.08);
    auto notices = [&] {
        return career.db.value<int>(
            "SELECT COUNT(*) FROM noti WHERE message = 'The remix brings It''s 100% back!'");
    };
    career.week(); // written, but not out
    EXPECT_EQ(notices(), 0);
    career.db.exec("UPDATE songs SET released = 1 WHERE id = ?", remix);
    career.week();
    EXPECT_EQ(notices(), 1);
    EXPECT_GE(career.db.value<double>("SELECT heat FROM song_state WHERE kind = 'song' AND id = ?", first), 1.8);
    career.week();
    EXPECT_EQ(notices(), 0);
}

TEST(Covers, AreOfferedInThreeLists) {
    CareerPlayer player;
    player.enter("covers");
    EXPECT_TRUE(player.sees("REACH"));
    player.tap("YOUR SONGS").wait();
    EXPECT_TRUE(player.sees("Release a song first."));
    player.save().exec("UPDATE data SET jail = 1");
    player.enter("covers").tap("CLASSICS").wait();
    EXPECT_TRUE(player.sees("You're in prison now. You can't record songs."));
    EXPECT_TRUE(player.sees("COVER"));
    EXPECT_FALSE(engine::script::find("COVER")); // nothing to tap
}
