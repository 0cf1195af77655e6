// What lifts a week's streams from outside.
#include "music/streams/influence.h"
#include "market.h"
#include "phone/social2/sounds.h"

#include <gtest/gtest.h>

using namespace game;

TEST(Influences, LiftASongAtMostTwice) {
    struct {
        int videos; // with its sound, by other people
        double clip, lift;
    } cases[] = {{0, 1.5, 1.5}, {25'000, 1.2, 1.4 * 1.2}, {25'000, 1.5, 2}, {100'000, 1, 1.8}};
    for (const auto& [videos, clip, lift] : cases) {
        Market career(2018);
        career.open();
        int64_t song = career.release({});
        social2::sounds::write(career.db, 1, {{.song = song, .creations = videos}});
        career.db.exec("INSERT INTO short_clip (who, song, viral, boostLeft, lift) VALUES (1, ?, 1, 3, ?)", song,
                       clip);
        WeekTotals totals{.model = std::make_shared<streams::Model>()};
        streams::Influence::lifts(career.db, 1, career.state(), totals);
        EXPECT_DOUBLE_EQ((totals.model->context.boosts[{listeners::audience::Kind::SONG, song}]), lift)
            << videos << ", " << clip;
    }
}
