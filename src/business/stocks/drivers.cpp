#include "business/stocks/drivers.h"

#include "business/labelco/store.h"
#include "business/stocks/model.h"
#include "business/stocks/store.h"
#include "core/db/connection.h"
#include "music/scene/schema.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game::stocks::drivers {

namespace {

// How a figure has grown since it was last asked for, within the cap. What the cap cut off counts in the weeks
// after, or a figure that jumps up and creeps down, as a label's share does, would drag its paper to nothing over
// the years.
double growth(db::Connection& db, int who, const std::string& key, double now, double cap = 0.2) {
    std::optional<double> before = store::kv(db, who, key);
    if (!before || *before <= 0) return store::kv(db, who, key, now), 0;
    if (now <= 0) return 0; // a week without any
    double ratio = std::clamp(now / *before, 1 / (1 + cap), 1 + cap);
    store::kv(db, who, key, *before * ratio);
    return ratio - 1;
}

// Half of it, so that what rises and falls back again leaves nothing behind.
double half(double growth) { return std::sqrt(1 + growth) - 1; }

// The share of the market that a label has, while it has one.
double shareGrowth(db::Connection& db, int who, const Instrument& instrument, const std::map<int, double>& shares) {
    auto share = shares.find(instrument.labelId);
    return share == shares.end() ? 0 : growth(db, who, "share:" + instrument.ticker, share->second, 0.12);
}

std::vector<std::string> dealBrands(db::Connection& db, int who) {
    if (!db.has("brand_deal")) return {};
    return db.rows<std::string>("SELECT brand FROM brand_deal WHERE who = ? AND weeksLeft > 0 ORDER BY id", who);
}

} // namespace

std::map<std::string, double> pushes(db::Connection& db, int who, const MarketWeekContext& now) {
    double streams = 0;
    if (db.has("heard_songs")) {
        auto heard = scene::schema::heard(db, who, scene::catalog::Kind::SONGS);
        int64_t sum = 0;
        for (const scene::schema::Heard& song : *heard) sum += song.score;
        streams = growth(db, who, "streams", double(sum), 0.15);
    }
    game::career::Record me = game::career::record(db, who);
    double followers = 0;
    if (me.exists()) followers = growth(db, who, "followers", double(me.igFollowers + me.twFollowers + me.subs));
    double views = growth(db, who, "views", db.value<double>("SELECT SUM(views) FROM videos WHERE who = ?", who));
    int touring = db.value<int>("SELECT COUNT(*) FROM tours WHERE who = ? AND weeksLeft > 0", who);
    bool season = now.week >= 17 && now.week <= 36;
    int fame = me.exists() ? week::state::NO_FAME_TIER - week::state::load(db, who).fameTier : 0;
    std::vector<std::string> brands = dealBrands(db, who);
    std::map<int, double> shares;
    if (db.has("label_co"))
        for (auto [label, share] : db.rows<int, double>("SELECT id, share FROM label_co WHERE who = ?", who))
            shares[label] = share;

    auto push = [&](const Instrument& each) -> double {
        switch (each.driver) {
        case Driver::STREAMS: return 0.25 * streams + (now.year >= 2015 ? 0.0004 : 0);
        case Driver::TECH: return (now.year >= 2001 ? 0.0004 : 0) + 0.05 * streams;
        case Driver::VIDEO: return 0.05 * views + (now.year >= 2005 ? 0.0003 : 0);
        case Driver::SOCIAL: return 0.08 * followers;
        case Driver::TV: return now.year < 2001 ? 0.0004 : now.year <= 2012 ? -0.0006 : -0.0002;
        case Driver::TOURS: return 0.003 * std::min(touring, 2) + (season ? 0.0006 : -0.0005);
        case Driver::LABEL: return half(shareGrowth(db, who, each, shares));
        case Driver::BRAND: return std::ranges::find(brands, each.brand) != brands.end() ? 0.0015 * fame / 12 : 0;
        case Driver::MYLABEL: {
            std::vector<double> profits = labelco::store::profits(db, who, 4);
            double sum = std::accumulate(profits.begin(), profits.end(), 1'000'000.0);
            return 0.25 * growth(db, who, "labelprofit", std::max(1.0, sum), 0.3) +
                   half(shareGrowth(db, who, each, shares));
        }
        default: return 0;
        }
    };
    constexpr double MOST = 0.06;
    std::map<std::string, double> all;
    for (const auto& [ticker, instrument] : now.listed) all[ticker] = std::clamp(push(instrument), -MOST, MOST);
    return all;
}

std::vector<Event> events(db::Connection& db, int who, const MarketWeekContext& now) {
    std::vector<Event> all;
    auto each = [&](Driver driver, double shock, std::string_view key) {
        for (const auto& [ticker, instrument] : now.listed)
            if (instrument.driver == driver) all.push_back({ticker, shock, key});
    };
    auto labelOf = [&](int64_t artist) -> std::string { // its ticker
        if (!db.has("label_roster")) return "";
        int label = db.value<int>("SELECT labelId FROM label_roster WHERE who = ? AND artist = ? AND state = "
                                  "'active' ORDER BY rowid LIMIT 1",
                                  who, artist);
        for (const auto& [ticker, instrument] : now.listed)
            if (label > 0 && instrument.labelId == label) return ticker;
        return "";
    };

    if (now.year == 2001 && now.week == 1) {
        each(Driver::TECH, 0.15, "internet");
        each(Driver::VIDEO, 0.15, "internet");
        each(Driver::TV, -0.1, "internet");
    }

    if (db.has("award_ceremony")) {
        constexpr int VIDEO_AWARDS = 5;
        std::map<std::string, double> honoured;
        for (auto [year, ceremony] :
             db.rows<int, int>("SELECT year, ceremony FROM award_ceremony WHERE who = ? AND "
                               "heldAbs = ? AND state IN ('decided', 'shown') ORDER BY rowid",
                               who, now.abs)) {
            if (ceremony == VIDEO_AWARDS) each(Driver::TV, 0.03, "awards");
            for (const std::string& artist : db.rows<std::string>(
                     "SELECT artist FROM award_nominee WHERE who = ? AND year = ? AND ceremony = ? "
                     "AND won = 1 AND npc = 1 ORDER BY rowid",
                     who, year, ceremony)) {
                size_t digits = artist.find_first_of("0123456789");
                if (digits == std::string::npos) continue;
                std::string ticker = labelOf(std::atoll(artist.c_str() + digits));
                if (!ticker.empty()) honoured[ticker] = std::min(0.06, honoured[ticker] + 0.015);
            }
        }
        for (const auto& [ticker, shock] : honoured) all.push_back({ticker, shock, "awards"});
    }

    constexpr int HALFTIME = 5;
    if (now.week == HALFTIME && db.has("superbowl_year")) {
        auto headliner =
            db.value<int64_t>("SELECT headliner FROM superbowl_year WHERE who = ? AND year = ?", who, now.year);
        std::string ticker = headliner > 0 ? labelOf(headliner) : "";
        if (!ticker.empty()) all.push_back({ticker, 0.03, "superbowl"});
    }

    if (db.has("scandal") && db.has("brand_deal")) {
        double newest = db.value<double>("SELECT MAX(id) FROM scandal WHERE who = ? AND open = 1", who);
        std::optional<double> before = store::kv(db, who, "scandal");
        store::kv(db, who, "scandal", newest);
        if (before && *before < newest)
            for (const std::string& brand : dealBrands(db, who))
                for (const auto& [ticker, instrument] : now.listed)
                    if (instrument.brand == brand) all.push_back({ticker, -0.08, "scandal"});
    }
    return all;
}

} // namespace game::stocks::drivers
