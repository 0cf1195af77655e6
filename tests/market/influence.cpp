// What lifts a week's streams from outside.
#include "music/streams/influence.h"
#include "market.h"
#include "phone/social2/sounds.h"

#include <gtest/gtest.h>

using namespace game;

TEST(Influences, LiftASongAtMostTwice) {
    struct {
        int videos; // with its sound, by other people
        double clip, before, lift;
    } cases[] = {{0, 1.5, 1, 1.5},
                 {0, 1.5, 1.2, 1.5 * 1.2},
                 {25'000, 1.2, 1, 1.4 * 1.2},
                 {25'000, 1.5, 1, 2},
                 {100'000, 1, 1, 1.8}};
    for (const auto& [videos, clip, before, lift] : cases) {
        Market career(2018);
        career.open();
        int64_t song = career.release({});
        social2::sounds::write(career.db, 1, {{.song = song, .creations = videos}});
        career.db.exec("INSERT INTO short_clip (who, song, viral, boostLeft, lift) VALUES (1, ?, 1, 3, ?)", song,
                       clip);
        WeekTotals totals{.model = std::make_shared<streams::Model>()};
        double& boost = totals.model->context.boosts[{listeners::audience::Kind::SONG, song}] = before;
        streams::Influence::lifts(career.db, 1, career.state(), totals);
        EXPECT_DOUBLE_EQ(boost, lift) << videos << ", " << clip;
    }
}
