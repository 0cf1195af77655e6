// What songs and the people on them cost and score, to the digit.
#include "music/requests/model.h"
#include "music/songs/model.h"
#include "music/songs/store.h"

#include <gtest/gtest.h>

using namespace game;
namespace model = game::songs::model;

TEST(SongRules, Prices) {
    // Each point above a relationship of 90 takes a tenth off: 91 turns 1'000 into 900, 95 halves
    // the fee and 100 makes it free. At 90 the full fee is still due.
    struct {
        int64_t fee;
        int relationship;
        int64_t pays;
    } friends[]{{40'000, 100, 0}, {10'000, 95, 5'000}, {1'000, 91, 900}, {1'000, 90, 1'000}, {0, 100, 0}};
    for (auto& [fee, relationship, pays] : friends)
        EXPECT_EQ(model::discounted(fee, relationship), pays) << fee << " at " << relationship;

    // A label's percentage comes off the whole bill and fractions of a dollar are dropped: 1'999
    // less 20 percent is 1'599.2, so 1'599 is paid.
    struct {
        int64_t bill;
        int percent;
        int64_t pays;
    } labels[]{{1'999, 20, 1'599}, {1'999, 0, 1'999}, {2'150, 6, 2'020}, {500, 100, 0}};
    for (auto& [bill, percent, pays] : labels)
        EXPECT_EQ(model::lowered(bill, percent), pays) << bill << " less " << percent;

    struct {
        double fee, tier, power; // how many more hear the song
    } tiers[]{{-1, 0, 1},       {999, 0, 1},      {1'000, 1, 1.1},
              {40'000, 2, 1.2}, {69'999, 2, 1.2}, {699'999, 4.75, 1.475},
              {9e6, 5, 1.5}};
    // The power is one plus a tenth of the tier: 4.75 gives 1.475. Below 1'000 a guest adds
    // nothing, and the tier ends at 5 however high the fee.
    for (auto& [fee, tier, power] : tiers) {
        EXPECT_EQ(model::priceTier(fee), tier) << fee;
        EXPECT_DOUBLE_EQ(model::featurePower(fee), power) << fee;
    }
}

TEST(SongRules, Work) {
    // Twice the score plus one, cut to a whole number: 9.9 gives 20.8 and costs 20.
    struct {
        double score;
        int cost;
    } costs[]{{0, 1}, {2.5, 6}, {5, 11}, {9.5, 20}, {9.9, 20}};
    for (auto& [score, cost] : costs) EXPECT_EQ(model::boostCost(score), cost) << score;
    // A tenth for each full ten levels of skill, and never less than a tenth: 57 gives 0.5, 19 and
    // 0 both give 0.1.
    struct {
        double skill, gain;
    } gains[]{{0, 0.1}, {19, 0.1}, {57, 0.5}, {60, 0.6}, {100, 1}};
    for (auto& [skill, gain] : gains) EXPECT_DOUBLE_EQ(model::boostGain(skill), gain) << skill;
    songs::store::Song song{.lyrics = 7.99, .flow = 7.99, .prod = 7.99, .voice = 7.99, .quality = 7.99};
    // The rating is cut to one decimal and not rounded, so 7.99 doesn't pass for 8.
    EXPECT_DOUBLE_EQ(song.rating(), 7.9);
}

TEST(SongRules, GuestVersesAreAsGoodAsTheirArtistsAreDear) {
    // The bases are looked up by tier and not by fee, so the price has to go through priceTier
    // first: 999 is tier 0, 40'000 is tier 2.
    EXPECT_EQ(requests::model::bases(model::priceTier(999)).quality, 2.5);
    EXPECT_EQ(requests::model::bases(model::priceTier(40'000)).quality, 8.5);
    EXPECT_EQ(requests::model::bases(model::priceTier(700'000)).production, 18);
    EXPECT_DOUBLE_EQ(requests::model::canPay(500'000, 12), 300'000);
}
