// How music spreads over the countries: shares that sum up, reach that grows where something happens, and each
// country's own rules.
#include "world/world/model.h"
#include "world/world/profile.h"
#include "world/world/rules.h"

#include <gtest/gtest.h>

#include <numeric>

namespace game::world {
namespace {

using catalog::COUNT, catalog::US;

constexpr int HIP_HOP = 0, POP = 1, COUNTRY = 3;
size_t at(const char* code) { return size_t(catalog::indexOf(code)); }

TEST(World, EveryStreamBelongsToOneCountryAndEveryListenerToOneCity) {
    for (const char* home : {"us", "br", "jp"})
        for (int64_t amount : {-5, 0, 1, 7, 999, 123'456'789}) {
            model::Reach reach = model::seedReach(at(home), 50);
            auto parts = model::split(amount, model::weights(reach, POP, at(home)));
            EXPECT_EQ(std::accumulate(parts.begin(), parts.end(), int64_t(0)), std::max<int64_t>(0, amount));
            for (int64_t part : parts) EXPECT_GE(part, 0);
            if (amount < 0) continue;
            int64_t listeners = 0;
            for (const model::CityShare& share : model::cities(reach, at(home), amount)) {
                EXPECT_GE(share.listeners, 0);
                listeners += share.listeners;
            }
            EXPECT_EQ(listeners, amount);
        }
    catalog::PerCountry<double> equal{};
    equal[US] = equal[at("jp")] = equal[at("gb")] = 1;
    auto parts = model::split(10, equal);
    EXPECT_EQ(parts[US], 4);
    EXPECT_EQ(parts[at("gb")], 3);
    EXPECT_EQ(model::cities(model::seedReach(at("jp"), 0), at("jp"), 1000)[0].city->name, "Tokyo");
}

TEST(World, TheHomeCountryListensMost) {
    auto american = model::split(1'000'000, model::weights(model::seedReach(US, 0), HIP_HOP, US));
    EXPECT_GT(american[US], 900'000);
    auto brazilian = model::split(1'000'000, model::weights(model::seedReach(at("br"), 50), POP, at("br")));
    EXPECT_GT(brazilian[at("br")], brazilian[US]);
}

TEST(World, ReachGrowsWhereSongsChartAndToursGoAndFadesElsewhere) {
    const model::Reach start = model::seedReach(US, 0);
    auto after = [&](int weeks, const model::ReachContext& context) {
        model::Reach reach = start;
        for (int week = 0; week < weeks; week++) reach = model::stepReach(reach, US, context);
        return reach;
    };
    model::ReachContext hit;
    hit.positions[at("de")] = 3;
    EXPECT_NEAR(after(1, hit)[at("de")], 0.07096, 1e-9);
    EXPECT_NEAR(after(1, hit)[at("fr")], 0.0298, 1e-9);
    EXPECT_NEAR(after(1, hit)[at("jp")], 0.02, 1e-9);
    EXPECT_NEAR(after(1, hit)[US], 0.996, 1e-9);
    EXPECT_GE(after(200, {})[US], 0.8);

    EXPECT_GT(after(20, {.tourArea = 4})[at("jp")], 0.12);
    EXPECT_GT(after(20, {.tourArea = 3})[at("ca")], 0.16);
    EXPECT_NEAR(after(20, {.tourArea = 3})[at("jp")], 0.02, 0.01);
    model::Reach picked = after(20, {.tourArea = 4, .tourCountries = std::set{at("jp"), at("de")}});
    EXPECT_GT(picked[at("de")], 0.12);
    EXPECT_NEAR(picked[at("fr")], 0.02, 0.01);
    for (double reach : after(500, {.number1 = true, .tourArea = 4, .popularity = 100})) EXPECT_LE(reach, 1);
}

TEST(World, PlacesAreFoundByTheirNamesInEitherLanguage) {
    auto first = [](const char* query, int language) {
        auto hits = model::search(query, language);
        return hits.empty() ? "" : std::string(hits[0].city ? hits[0].city->name : hits[0].country->code);
    };
    EXPECT_EQ(first(" TOK ", 1), "Tokyo");
    EXPECT_EQ(first("japan", 1), "jp");
    EXPECT_EQ(first("niem", 2), "de");
    EXPECT_EQ(first("germany", 2), "de");
    EXPECT_EQ(first("zzzz", 1), "");
    EXPECT_EQ(first("  ", 1), "");
}

TEST(World, EachCountryCertifiesByItsOwnLevels) {
    auto level = [](const char* country, bool albums, int64_t units) {
        rules::Certified reached = rules::certLevel(at(country), albums, units);
        return reached.level + " " + std::to_string(reached.rank);
    };
    EXPECT_EQ(rules::units(at("gb"), false, 60'000'000), 600'000);
    EXPECT_EQ(rules::units(at("jp"), false, 30'000'000), 30'000'000);
    EXPECT_EQ(rules::units(at("de"), true, 12'345), 12'345);
    EXPECT_EQ(level("gb", false, 199'999), " 0");
    EXPECT_EQ(level("gb", false, 200'000), "SILVER 100");
    EXPECT_EQ(level("gb", false, 1'300'000), "2x PLATINUM 302");
    EXPECT_EQ(level("kr", false, 99'999'999), " 0");
    EXPECT_EQ(level("kr", false, 100'000'000), "PLATINUM 100");
    EXPECT_EQ(level("it", true, 100'000), "2x PLATINUM 202");
    EXPECT_EQ(level("it", true, 500'000), "DIAMOND 300");
    EXPECT_EQ(level("fr", false, 400'000), "DIAMOND 300");
}

TEST(World, CrossingABorderCostsAVisaAndPart) {
    EXPECT_EQ(rules::visa(at("de"), at("fr")), 0);
    EXPECT_EQ(rules::visa(at("gb"), at("de")), 3000);
    EXPECT_EQ(rules::visa(at("de"), at("gb")), 2500);
    EXPECT_EQ(rules::visa(US, US), 0);
    EXPECT_NEAR(rules::payFactor(at("jp"), US), 0.92, 1e-9);
    EXPECT_NEAR(rules::payFactor(at("br"), at("br")), 0.4, 1e-9);
    EXPECT_NEAR(rules::contentFactor(at("kr"), US, HIP_HOP), 0.765, 1e-9);
    EXPECT_NEAR(rules::contentFactor(at("kr"), at("kr"), COUNTRY), 1, 1e-9);
    model::Reach known;
    known.fill(1);
    EXPECT_NEAR(rules::tourFactor({at("gb")}, known), 0.8, 1e-9);
    EXPECT_NEAR(rules::tourFactor({}, known), 1, 1e-9);
}

TEST(World, AStarsArticleStaysTheSame) {
    for (size_t country = 1; country < COUNT; country++)
        for (const catalog::Star& star : catalog::LOCAL_STARS[country]) {
            profile::Star who{.id = 7,
                              .who = 1,
                              .name = star.name,
                              .genre = "Pop",
                              .country = country,
                              .power = star.power,
                              .year = 2030};
            auto once = profile::generate(who), again = profile::generate(who);
            EXPECT_EQ(once.bio, again.bio);
            EXPECT_GE(once.debut, 2015);
            EXPECT_LE(once.debut, 2030);
            EXPECT_TRUE(once.bio.find(star.name) != std::string::npos ||
                        once.bio.find(once.city) != std::string::npos)
                << once.bio;
        }
}

} // namespace
} // namespace game::world
