// The market in the life of a star: friends who know something, an office that watches, and brands that pay in
// shares.
#pragma once

#include "business/stocks/model.h"

namespace game::db {
class Connection;
}

namespace game::stocks::career {

// ---- what the market tells of; all inside the transaction of the week or the trade

void onWeekEvents(db::Connection&, int who, int abs); // next week's events are known, and may leak
void onTrade(db::Connection&, int who, std::string_view ticker, model::Side, double total);
void onWeekEnd(db::Connection&, int who, int abs, bool quiet); // prices are made

// ---- brands

struct StockOffer {
    double share = 0; // of the pay
    std::string ticker;
    // A week, for a deal of that pay. It is more than the cash that the shares replace.
    double worth(int64_t pay) const { return double(pay) * share * 1.25; }
};
// The part of a brand's offer that it pays in shares of its own, if any.
std::optional<StockOffer> offerStock(db::Connection&, int who, int64_t offer, std::string_view brand);
std::optional<StockOffer> runningStock(db::Connection&, int who, std::string_view brand); // the same, once signed
// What the star agreed to: less cash a week, and shares that come week by week. Answers the new pay.
int64_t onSign(db::Connection&, int who, int64_t offer, const std::string& brand, int64_t pay, int weeks);
void newOffer(db::Connection&, int who, int64_t offer); // undecided, whatever had its number before

// ---- the inbox

struct Tip {
    int64_t id = 0;
    std::string ticker;
    int direction = 1; // -1: down
    std::string source;
    bool insider = false;
    int until = 0; // week
    std::string state;
    bool live(int now) const { return now < until && state != "done" && state != "expired"; }
};
struct Probe {
    int64_t id = 0;
    std::string ticker;
    int end = 0; // week
    bool open = false;
    std::string outcome; // "cleared", "fine" or "case"
    double amount = 0;
};
struct MarketInbox {
    std::vector<Tip> tips; // newest first, both
    std::vector<Probe> probes;
};
MarketInbox inbox(db::Connection&, int who);
int unread(db::Connection&, int who);
void markSeen(db::Connection&, int who);

} // namespace game::stocks::career
