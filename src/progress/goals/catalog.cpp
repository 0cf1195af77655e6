#include "progress/goals/catalog.h"

#include "core/db/connection.h"
#include "world/world/store.h"

#include <algorithm>
#include <utility>

namespace game::goals::catalog {

using Figures = CareerFigures;

static constexpr Goal ALL[] = {
    {"first_release", BRONZE, &Figures::songs, 1, "Release your first song"},
    {"first_video", BRONZE, &Figures::videos, 1, "Release a music video"},
    {"first_album", BRONZE, &Figures::albums, 1, "Release an album"},
    {"first_feature", BRONZE, &Figures::features, 1, "Record a song with a featured artist"},
    {"streams_1k", BRONZE, &Figures::streams, 1'000, "1,000 streams in total"},
    {"week_10k", BRONZE, &Figures::bestWeek, 10'000, "10,000 streams in a week"},
    {"followers_1k", BRONZE, &Figures::followers, 1'000, "1,000 followers"},
    {"fans_1k", BRONZE, &Figures::fans, 1'000, "1,000 fans"},
    {"cash_10k", BRONZE, &Figures::cash, 10'000, "Own $10,000"},
    {"first_asset", BRONZE, &Figures::assets, 1, "Buy a car, a house or a factory"},
    {"first_year", BRONZE, &Figures::weeks, 48, "Survive a year in the business"},
    {"first_fame", BRONZE, &Figures::tierScore, 1, "Reach a fame level"},
    {"streams_1m", SILVER, &Figures::streams, 1'000'000, "1 million streams in total"},
    {"week_100k", SILVER, &Figures::bestWeek, 100'000, "100,000 streams in a week"},
    {"hot100_entry", SILVER, &Figures::hot100, 1, "Enter the Hot 100", "Enter the charts"},
    {"hot100_top40", SILVER, &Figures::hot100, 61, "Reach the top 40 of the Hot 100",
     "Reach the top 40 of the charts"},
    {"hot200_entry", SILVER, &Figures::hot200, 1, "Enter the Hot 200", "Enter the album charts"},
    {"albums_3", SILVER, &Figures::albums, 3, "Release three albums"},
    {"songs_10", SILVER, &Figures::songs, 10, "Release ten songs"},
    {"videos_5", SILVER, &Figures::videos, 5, "Release five music videos"},
    {"followers_100k", SILVER, &Figures::followers, 100'000, "100,000 followers"},
    {"fans_100k", SILVER, &Figures::fans, 100'000, "100,000 fans"},
    {"cash_1m", SILVER, &Figures::cash, 1'000'000, "Own $1 million"},
    {"assets_5", SILVER, &Figures::assets, 5, "Own five cars, houses or factories"},
    {"first_award", SILVER, &Figures::awards, 1, "Win an award"},
    {"first_tour", SILVER, &Figures::tours, 1, "Finish a tour"},
    {"first_band", BRONZE, &Figures::band, 1, "Form a band"},
    {"soundify_100k", SILVER, &Figures::soundifyMonthly, 100'000, "100,000 monthly listeners on Soundify"},
    {"soundify_verified", SILVER, &Figures::soundifyVerified, 1, "A verified artist on Soundify"},
    {"viral_tweet", SILVER, &Figures::viralTweets, 1, "A tweet that goes viral on X"},
    {"three_genres", SILVER, &Figures::genres, 3, "Release songs in three genres"},
    {"ultra_promo", SILVER, &Figures::promoTop, 6, "Buy an ULTRA PROMO"},
    {"band_five", SILVER, &Figures::bandSize, 5, "A band of five members"},
    {"first_cert", SILVER, &Figures::certs, 1, "Get a certification"},
    {"fame_8", SILVER, &Figures::tierScore, 5, "Reach fame level 5"},
    {"partner_60", SILVER, &Figures::partner, 60, "A relationship at 60"},
    {"married", SILVER, &Figures::married, 1, "Get married"},
    {"first_child", SILVER, &Figures::children, 1, "Start a family"},
    {"clean_bill", SILVER, &Figures::tests, 1, "A clean health panel"},
    {"streams_100m", GOLD, &Figures::streams, 100'000'000, "100 million streams in total"},
    {"week_2m", GOLD, &Figures::bestWeek, 2'000'000, "2 million streams in a week"},
    {"number_one", GOLD, &Figures::hot100n1, 1, "A number one on the Hot 100", "A number one on the charts"},
    {"hot100_top10", GOLD, &Figures::hot100, 91, "Reach the top 10 of the Hot 100",
     "Reach the top 10 of the charts"},
    {"hot200_top10", GOLD, &Figures::hot200, 191, "Reach the top 10 of the Hot 200",
     "Reach the top 10 of the album charts"},
    {"certs_5", GOLD, &Figures::certs, 5, "Five certifications"},
    {"diamond", GOLD, &Figures::diamonds, 1, "A diamond certification"},
    {"followers_5m", GOLD, &Figures::followers, 5'000'000, "5 million followers"},
    {"fans_1m", GOLD, &Figures::fans, 1'000'000, "1 million fans"},
    {"cash_100m", GOLD, &Figures::cash, 100'000'000, "Own $100 million"},
    {"awards_5", GOLD, &Figures::awards, 5, "Win five awards"},
    {"tours_5", GOLD, &Figures::tours, 5, "Finish five tours"},
    {"fame_4", GOLD, &Figures::tierScore, 9, "Reach fame level 9"},
    {"songs_50", GOLD, &Figures::songs, 50, "Release fifty songs"},
    {"weeks_480", GOLD, &Figures::weeks, 480, "A ten year career"},
    {"celebrity_romance", GOLD, &Figures::celebrityRomance, 1, "Date a star"},
    {"soundify_1m", GOLD, &Figures::soundifyMonthly, 1'000'000, "1 million monthly listeners on Soundify"},
    {"viral_tweets_5", GOLD, &Figures::viralTweets, 5, "Five viral tweets on X"},
    {"genres_6", GOLD, &Figures::genres, 6, "Release songs in six genres"},
    {"mega_promo", GOLD, &Figures::promoTop, 7, "Buy a MEGA PROMO"},
};
const std::span<const Goal> GOALS = ALL;

const Goal* find(std::string_view key) {
    auto found = std::ranges::find(GOALS, key, &Goal::key);
    return found == GOALS.end() ? nullptr : &*found;
}

bool Goal::personal() const {
    constexpr double Figures::*NOBODYS_NEWS[] = {&Figures::partner,          &Figures::married, &Figures::children,
                                                 &Figures::celebrityRomance, &Figures::tests,   &Figures::promoTop,
                                                 &Figures::tierScore};
    return std::ranges::count(NOBODYS_NEWS, metric) > 0;
}

std::string_view place(double Figures::*metric) {
    struct Way {
        double Figures::*figure;
        const char* scene;
    };
    static constexpr Way WAYS[] = {{&Figures::assets, "houses"},
                                   {&Figures::partner, "relantionship"},
                                   {&Figures::married, "relantionship"},
                                   {&Figures::children, "relantionship"},
                                   {&Figures::celebrityRomance, "relantionship"},
                                   {&Figures::tests, "relantionship"},
                                   {&Figures::genres, "newsong"},
                                   {&Figures::features, "newsong"},
                                   {&Figures::songs, "unreleased"},
                                   {&Figures::albums, "unr_albums"},
                                   {&Figures::videos, "unr_vid"},
                                   {&Figures::followers, "socialmedia"},
                                   {&Figures::tours, "tours1"}};
    auto found = std::ranges::find(WAYS, metric, &Way::figure);
    return found == std::end(WAYS) ? "" : found->scene;
}

std::string Goal::words(db::Connection& db, int who, bool analog) const {
    return abroad && world::store::home(db, who) != world::catalog::US ? abroad : words(analog);
}

std::string Goal::words(bool analog) const {
    std::string words = text;
    if (analog)
        for (auto [late, early] :
             {std::pair<std::string, const char*>{"streams", "plays"}, {"followers", "fan club members"}})
            if (size_t at = words.find(late); at != std::string::npos) words.replace(at, late.size(), early);
    return words;
}

std::vector<const Goal*> reached(const CareerFigures& figures) {
    std::vector<const Goal*> reached;
    for (const Goal& goal : GOALS)
        if (goal.figure(figures) >= goal.threshold) reached.push_back(&goal);
    return reached;
}

} // namespace game::goals::catalog
