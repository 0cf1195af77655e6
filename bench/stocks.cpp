// The stock market: its first opening, its weeks through 58 years, and its screens at 1080 x 2160 after them.
#include "business/stocks/schema.h"
#include "business/stocks/store.h"
#include "career.h"
#include "core/db/transaction.h"
#include "core/game.h"
#include "lived.h"
#include "measure.h"

#include <filesystem>

using namespace game;
using measure::now;

int main() {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / "bench-stocks",
                          file = folder / "data.db";
    // What an earlier run left would make the first opening below no longer a first one.
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);

    std::vector<double> times;
    // Each round gets a folder and a career of its own, because the market's tables can be new to
    // a save just once. Making the career isn't timed.
    for (int round = 0; round < 9; round++) {
        std::filesystem::path fresh = folder / ("fresh" + std::to_string(round));
        Career modern(2024, 0.6, fresh.string());
        double begun = now();
        stocks::schema::ensure(modern.db, modern.who);
        times.push_back(now() - begun);
        if (round == 0)
            std::printf("a save of 2024 meets the market: %d quotes, ",
                        modern.db.value<int>("SELECT COUNT(*) FROM stock_quote"));
    }
    std::printf("%.1f ms, at most %.1f\n", measure::middle(times), *std::ranges::max_element(times));

    {
        Career investor(1970, 0.6, file.string());
        investor.open();
        db::Connection& db = investor.db;
        for (int year = 1970; year < 2028; year++) {
            times.clear();
            // Fills up the cash each year, so that the purchases below have money to draw on.
            db.exec("UPDATE data SET cash = 5000000");
            // Buys each instrument in the year it's listed; those with a year outside 1970 to 2027
            // are passed over.
            for (const stocks::Instrument& each : stocks::catalog::INSTRUMENTS)
                if (each.listed == year) stocks::store::buy(db, 1, each.ticker, 10'000);
            stocks::store::buyBond(db, 1, "TN5", 10'000);
            for (int week = 0; week < 48; week++) {
                // SQL reads the old values on the right-hand sides, so both parts see the same
                // week: week 48 of 1970 becomes week 1 of 1971, and week 5 becomes week 6 of the
                // same year.
                db.exec("UPDATE data SET year = year + week / 48, week = week % 48 + 1");
                double begun = now();
                // The whole week is one transaction, and its end is part of the time.
                db::transaction::run(
                    db, [&] { stocks::store::weekly(db, 1, week::state::stored(db, 1).abs(), {.drift = 0.55}); });
                times.push_back(now() - begun);
            }
            // `times` is cleared each year, so a line tells of that year's 48 weeks. Lines come
            // for 1977, 1987 and so on to 2027, to show how the cost grows with the quotes.
            if (year % 10 == 7)
                std::printf("a week's market in %d: %.2f ms, at most %.2f\n", year, measure::middle(times),
                            *std::ranges::max_element(times));
        }
        std::printf("%d quotes after 58 years\n", db.value<int>("SELECT COUNT(*) FROM stock_quote"));
    }

    // `investor` has gone with the end of its block, before the same folder is opened as a lived
    // career.
    measure::openLived(folder);
    engine::script::run("slot 1");
    measure::head();
    measure::scene("home"); // from where everybody comes
    for (const char* tab : {"home", "markets", "activity", "live"})
        measure::scene("vevedizir", {{"tab", tab}, {"range", "ALL"}}, std::string("vevedizir, ") + tab);
    measure::scene("stock", {{"ticker", "STAR"}, {"range", "ALL"}}, "stock, 58 years");
    measure::scene("stock", {{"ticker", "TN5"}}, "stock, a bond");
    for (const char* scene : {"trade", "stock_options", "stock_inbox", "stock_wrapped", "stock_ipo", "broker"})
        measure::scene(scene, {{"ticker", "STAR"}});

    engine::scenes::leaveTo("stock", {{"ticker", "STAR"}, {"range", "ALL"}});
    engine::script::wait(1500);
    engine::inside::drawFrame();
    times.clear();
    engine::script::down(40, 260);
    // The finger moves one unit to the right each time, from 40 to 239, and each time includes
    // both the touch and the picture.
    for (int step = 0; step < 200; step++) {
        double begun = now();
        engine::script::moveTo(40 + step, 260);
        engine::inside::drawFrame();
        times.push_back(now() - begun);
    }
    std::printf("a finger on 58 years of quotes: %.1f ms a frame, at most %.1f\n", measure::middle(times),
                *std::ranges::max_element(times));
    engine::pictures::loadBeside({});
}
