// The career in figures, computed anew from the save on every call: what goals, challenges and the legacy measure.
#pragma once

namespace game::db {
class Connection;
}

namespace game::goals::metrics {

// What a feature that isn't there would count is 0.
struct CareerFigures {
    double streams = 0, bestWeek = 0; // in total, and in the best week
    double songs = 0, videos = 0, albums = 0, features = 0;
    double hot100Best = 0, hot100 = 0; // place; and 101 minus it, so that more is better. Both 0 without one
    double hot100n1 = 0;               // songs that were number one
    double hot200Best = 0, hot200 = 0;
    double certs = 0, diamonds = 0;
    double fans = 0, cash = 0, followers = 0, assets = 0;
    double awards = 0, tours = 0, weeks = 0;
    double tierScore = 0; // 13 minus the fame tier
    double productions = 0;
    double partner = 0; // affinity of the closest one
    double married = 0, children = 0, celebrityRomance = 0;
    double tests = 0; // clean ones
    double band = 0, bandSize = 0;
    double soundifyMonthly = 0, soundifyVerified = 0;
    double viralTweets = 0;
    double genres = 0;   // of the charts, among the songs
    double promoTop = 0; // highest tier of promotion ever bought
    // Of the life besides music.
    double roles = 0, reels = 0; // on film and television, and the awards for them
    double crimes = 0, arrests = 0;
    double died = 0;               // at that age
    double signings = 0, born = 0; // of the own label, and children
};

CareerFigures read(db::Connection&, int who);

} // namespace game::goals::metrics
