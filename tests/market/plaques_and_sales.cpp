// Plaques, and the older sales that count for a career without an audience.
#include "week_rules.h"

using namespace game;

TEST(WeekRules, Certifications) {
    auto single = [](const char* streams) {
        return std::string(
                   "INSERT INTO songs (who, id, title, released, album, cert, views2) VALUES (1, 90, 'A', 1, 1, "
                   "0, ") +
               streams + ")";
    };
    auto album = [](const char* units) {
        return std::string("INSERT INTO albums (who, id, name, released, cert, sales) VALUES (1, 90, 'A', 1, 0, ") +
               units + ")";
    };
    const char song[] = "SELECT cert FROM songs", record[] = "SELECT cert FROM albums WHERE id = 90";
    check("week.certifications.update", {{"nothing", single("74999999"), song, 0},
                                         {"gold", single("75000000"), song, 1},
                                         {"platinum", single("150000000"), song, 2},
                                         {"twice", single("300000000"), song, 3},
                                         {"diamond", single("1500000000"), song, 11},
                                         {"an album without", album("499999"), record, 0},
                                         {"with gold", album("500000"), record, 1},
                                         {"with platinum", album("1000000"), record, 2},
                                         {"twice", album("1950001"), record, 3},
                                         {"with diamond", album("10000000"), record, 11}});
}

TEST(WeekRules, OlderSales) {
    auto song = [](int label) {
        return "INSERT INTO songs (who, id, title, released, label, newviews) VALUES (1, 90, 'A', 1, " +
               std::to_string(label) + ", 1000000)";
    };
    const char cash[] = "SELECT cash FROM data";
    check("week.sales.revenue", {{"a stream pays half a cent", song(0), cash, 5'000},
                                 {"a fifth of it under a label", song(3), cash, 1'000}});

    // With even luck: 10 x 0.5 x 2 x 3.5 x 93 x 5 x 40 x 0.6 streams of a song, and 7 by chance.
    const std::string
        heard = "UPDATE data SET popularity = 40; DELETE FROM songs; INSERT INTO songs (who, id, title, "
                "released, album, album2, luck, quality, promo, power) VALUES (1, 90, 'A', 1, 1, 0, 2, 5, "
                "2, 100)",
        streams = "SELECT newviews FROM songs", power = "SELECT power FROM songs";
    check("week.sales.songs", {{"a song", heard, streams, 390'607, 8, 13, 0.5},
                               {"its guest brings listeners", heard + "; UPDATE songs SET feat1price = 1000",
                                streams, 391'607, 8, 13, 0.5},
                               {"fades", heard, power, 93, 8, 13, 0.5},
                               {"nobody hears a nobody", heard + "; UPDATE data SET popularity = 0", streams, 0}});
}
