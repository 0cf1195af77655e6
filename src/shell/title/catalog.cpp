#include "shell/title/catalog.h"

namespace game::title::catalog {

namespace {

namespace color = ui::theme::color;

constexpr Color ORANGE{1, 0.4, 0.08}, SKY{0.35, 0.72, 1}, ROSE{1, 0.45, 0.62};

} // namespace

const std::vector<Version>& versions() {
    static const std::vector<Version> all = {
        {{"VERSION 2.7", color::hot, "A phone of your own, new faces and a living genre market",
          "The world stopped waiting for you. Genres rise and fall while you sleep, the artists around you lead "
          "lives of their own, and your phone never stops buzzing."},
         {{"VUDEVODORO", ORANGE, "The underground has an app",
           "Up to 400 bedroom artists upload, like, repost and fight every week. Put your own tracks there and "
           "watch "
           "for the name that labels will be chasing next year. On your phone from 2007 on."},
          {"PHONE", ORANGE, "It fits in your pocket",
           "Post, scroll, and read what people say about you. Wallpapers move, apps go where you want them, and "
           "every app has a look of its own."},
          {"SANDBOX", color::purple, "Your career, your rules",
           "Start rich, start famous, or start a riot. A Sandbox career lets you edit cash, skills, fans and the "
           "genre market whenever you like. It keeps its own slot, away from your honest lives."},
          {"GENRES", color::accent, "A market that moves",
           "Every genre has its share of the listeners, and it shifts week by week. Ride the wave, or record what "
           "nobody wants yet and be there when they do."},
          {"CHARTS", color::gold, "Neighbours with careers",
           "The artists above and below you now write albums, take breaks, switch genres and retire. Newcomers "
           "appear every year."},
          {"WORLD", SKY, "Twelve countries, twelve tastes",
           "Pick where you come from, then see where you are loved. Each country has its own charts, plaques and "
           "idea of what a hit is."},
          {"HEALTH", color::good, "Even stars need sleep",
           "Stress builds up while you work. Rest, see somebody, or find out what a burnout does to a release "
           "week."},
          {"NEW LOOK", color::blue, "Everything drawn anew",
           "New faces, new clothes, a studio you can nearly smell, and a soundtrack of eighteen tunes from five "
           "decades."}}},
        {{"VERSION 2.6", color::purple, "Money learned to run",
          "Stocks, taxes, loans and the long way down. Your accountant would like a word."},
         {{"STOCKS", color::good, "Buy low, brag high",
           "A market with shares, funds, bonds and coins, open every week. Insider tips exist. So do judges."},
          {"LABELS", color::gold, "Sign yourself",
           "Found a label, scout artists, plan their releases and take the cut you used to complain about."},
          {"BANKRUPTCY", color::bad, "Gone, all gone",
           "Debts now end somewhere. First the cars, then the house, then the story everybody tells."}}},
        {{"VERSION 2.5", color::blue, "Before the internet",
          "Start in 1970 and live through radio, music television and the smell of fresh vinyl."},
         {{"RADIO", ORANGE, "Please play my record",
           "No streams before 2001: charm the stations, tour their studios and pray for rotation."},
          {"VINYL", color::purple, "Press it",
           "Vinyl, cassette or CD: choose what your next record is pressed on. Half of those who miss their format "
           "go home without one."}}},
        {{"VERSION 2.4", color::accent, "Bands", "Two to five people, one van, and one of them is always late."},
         {{"BAND LIFE", ROSE, "Share the stage, share the money",
           "Members have traits, moods and opinions about your songs. Keep them happy, or keep auditioning."},
          {"TOURS", SKY, "From cellars to stadiums",
           "Book the cities, mind the deposits, sell the tickets and try to stay on your feet."}}},
        {{"VERSION 2.3", color::gold, "The other side of fame",
          "Courts, cells and rivals. Some careers are louder outside the studio."},
         {}}};
    return all;
}

} // namespace game::title::catalog
