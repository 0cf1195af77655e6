// The live market with two careers and one server: what they trade, what a broken line leaves, and what a changed
// game would gain.
#include "online.h"

#include "business/stocks/online.h"
#include "business/stocks/store.h"
#include "business/stocks/strings.h"
#include "career/week/state.h"
#include "core/difficulty/effects.h"
#include "engine/net.h"
#include "online/market_rules.h"
#include "progress/sandbox/schema.h"

#include <cmath>

namespace game::stocks::online {

using backend::Fault;
using market::Side;
using Json = nlohmann::json;
namespace net = game::online::net;
namespace amm = game::online::amm;
namespace market_rules = game::online::market_rules;

struct LiveCareers : game::online::Online {
    static constexpr int ANN = 1, BOB = 2;
    static constexpr int64_t DAY = 86'400'000, MINUTE = 60'000;
    static constexpr double WORTH = 1.8;
    db::Connection& db = player.save();
    std::string ann, bob; // their accounts
    std::map<int, int64_t> start;

    LiveCareers() {
        shell::commands::career(2010);
        player.wait();
        difficulty::effects::inflation = WORTH;
        label(ANN, "Night Owl Records");
        label(BOB, "Lamp Light Music");
        for (int who : {ANN, BOB}) {
            db.exec("UPDATE data SET cash = 900000 WHERE who = ?", who);
            start[who] = cash(who);
        }
        ann = as("Ann", true).uid;
        look(ANN);
        bob = as("Bob", true).uid;
        EXPECT_TRUE(look(BOB).tooNew);
        later(DAY + MINUTE);
        look(BOB);
    }
    ~LiveCareers() override { difficulty::effects::inflation = 1; }

    void later(int64_t milliseconds) { // for both
        pass(double(milliseconds));
        server.advance(milliseconds);
    }

    void label(int who, const std::string& name) {
        int now = week::state::stored(db, who).abs();
        db.exec("DELETE FROM label_co WHERE who = ? AND id = 100", who);
        db.exec("INSERT INTO label_co (who, id, name, owner, prestige, founded, genre, share) "
                "VALUES (?, 100, ?, 'player', 72, ?, 'Pop', 0.05)",
                who, name, now / 48 - 3);
        for (int i = 0; i < 3; i++)
            db.exec("INSERT INTO label_roster (who, labelId, artist, state) VALUES (?, 100, ?, 'active')", who,
                    9000 + i);
        for (int i = 1; i <= 48; i++)
            db.exec("INSERT INTO label_week (who, abs, income, costs, own) "
                    "VALUES (?, ?, 250000, 120000, 0)",
                    who, now - i);
    }

    int64_t cash(int who) { return db.value<int64_t>("SELECT cash FROM data WHERE who = ?", who); }
    int64_t open(int who) { return db.value<int64_t>("SELECT COUNT(*) FROM online_pending WHERE who = ?", who); }
    LiveSnapshot look(int who, const std::string& expected = "") {
        return value<LiveSnapshot>([&](auto done) { load(db, who, done); }, expected);
    }
    std::string go(int who, const std::string& expected = "") {
        return value<market::Listed>([&](auto done) { list(db, who, "label", 0.25, "", done); }, expected).id;
    }
    std::string order(int who, const std::string& co, Side side, double amount) {
        std::optional<std::string> answer;
        trade(db, who, co, side, amount, [&](const Error& error, const LiveTrade&) { answer = error; });
        until([&] { return answer.has_value(); });
        return answer.value_or("no answer");
    }
    double number(const std::string& path) {
        Json found = server.look("mkt/" + path);
        return found.is_number() ? found.get<double>() : 0;
    }

    // What the market says that this career has paid and got, to the dollar.
    int64_t booked(int who, const std::string& uid) {
        double sum = 0;
        const Json all = server.look("mkt/trades"), feed = server.look("mkt/feed");
        for (const auto& [co, trades] : all.items())
            for (const auto& [tid, record] : trades.items()) {
                if (record["uid"] != uid) continue;
                double paid = record["cash"].get<double>(), claim = record["div"].get<double>();
                sum += std::floor((std::max(0.0, -paid) + claim) * WORTH + 1e-6) -
                       std::ceil(std::max(0.0, paid) * WORTH - 1e-6);
            }
        for (const auto& [id, item] : feed.items())
            if (item["kind"] == "div" && item["uid"] == uid)
                sum -= std::ceil(item["amount"].get<double>() * WORTH - 1e-6);
        return start[who] + int64_t(sum);
    }
    // No share and no dollar from nothing.
    void balanced(const std::string& co) {
        double shares = number("cos/" + co + "/pool/shares"), paid = 0, claims = 0, parts = 0;
        const Json holders = server.look("mkt/holders/" + co), trades = server.look("mkt/trades/" + co),
                   feed = server.look("mkt/feed");
        for (const auto& [uid, holding] : holders.items()) shares += holding["shares"].get<double>();
        EXPECT_NEAR(shares, amm::SHARES, 0.001);
        for (const auto& [tid, record] : trades.items()) {
            paid += record["cash"].get<double>();
            claims += record["div"].get<double>();
        }
        for (const auto& [id, item] : feed.items())
            if (item["kind"] == "div" && item["co"] == co) parts += item["amount"].get<double>();
        EXPECT_NEAR(number("cos/" + co + "/pool/cash") + number("cos/" + co + "/divPool"), paid + parts - claims,
                    0.1);
    }
};

TEST_F(LiveCareers, TwoPlayersTradeInEachOthersLabels) {
    std::string lamp = go(BOB);
    EXPECT_EQ(lamp, bob + "_label");
    EXPECT_EQ(server.look("mkt/cos/" + lamp + "/ticker"), "LLM");
    EXPECT_EQ(order(BOB, lamp, Side::BUY, 90'000), "LIVE_OWN");
    as("Ann");
    std::string owl = go(ANN);
    EXPECT_EQ(order(ANN, lamp, Side::BUY, 900'001), "NEED_CASH");
    EXPECT_EQ(order(ANN, lamp, Side::BUY, 90'000), "");
    EXPECT_EQ(cash(ANN), 810'000);
    EXPECT_EQ(stocks::store::invested(db, ANN).shares, 90'000) << "for the income tax";
    EXPECT_NEAR(number("cos/" + lamp + "/pool/cash"), 50'000, 0.001);

    as("Bob");
    EXPECT_EQ(order(BOB, owl, Side::BUY, 180'000), "");
    weekly(db, BOB, week::state::stored(db, BOB).abs() + 1);
    EXPECT_EQ(db.value<double>("SELECT amount FROM online_outbox WHERE kind = 'report'"), 288'888.89); // 520,000
    EXPECT_EQ(db.value<double>("SELECT amount FROM online_outbox WHERE kind = 'dividend'"), 86'666.67);
    int64_t before = cash(BOB);
    LiveSnapshot bobs = look(BOB);
    // The owner has three quarters of the shares, and the others get a tenth of what Ann has paid.
    EXPECT_EQ(bobs.paid, 4 * 9'000);
    EXPECT_EQ(bobs.claimed, 3 * 9'000);
    EXPECT_EQ(cash(BOB), before - bobs.paid + bobs.claimed);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM online_outbox"), 0);
    ASSERT_EQ(bobs.mine.size(), 1u);
    EXPECT_EQ(bobs.companies.size(), 2u);
    EXPECT_EQ(bobs.portfolio.size(), 2u);
    EXPECT_EQ(bobs.feed.size(), 4u); // two listings, the larger purchase and the dividend

    as("Ann");
    before = cash(ANN);
    LiveSnapshot anns = look(ANN);
    EXPECT_GT(anns.claimed, 0);
    EXPECT_EQ(look(ANN).claimed, 0) << "twice";
    double held = number("holders/" + lamp + "/" + ann + "/shares");
    EXPECT_EQ(order(ANN, lamp, Side::SELL, held / 2), "");
    EXPECT_GT(cash(ANN), before + 40'000);
    EXPECT_LT(stocks::store::invested(db, ANN).shares, 50'000);
    EXPECT_EQ(cash(ANN), booked(ANN, ann));
    EXPECT_EQ(cash(BOB), booked(BOB, bob));
    balanced(owl);
    balanced(lamp);
    EXPECT_EQ(stocks::ipo::launch(db, ANN, 0.25).message, "Your label is on a market already.");
}

TEST_F(LiveCareers, AnOlderCopyOfTheSaveIsToldWhatItHasBought) {
    std::string lamp = go(BOB);
    as("Ann");
    int64_t before = cash(ANN);
    ASSERT_EQ(order(ANN, lamp, Side::BUY, 90'000), "");
    auto putBack = [&] {
        db.exec("DELETE FROM online_booked WHERE who = ?", ANN);
        db.exec("UPDATE data SET cash = ? WHERE who = ?", before, ANN);
    };
    catchUp(db, ANN);
    EXPECT_EQ(cash(ANN), before - 90'000) << "it knew";
    putBack();
    for (int opened = 0; opened < 2; opened++) {
        catchUp(db, ANN);
        EXPECT_EQ(cash(ANN), before - 90'000);
    }
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM noti WHERE who = ? AND message LIKE '%You paid $90,000%'", ANN),
              1);
    putBack();
    stocks::store::kv(db, ANN, "career", 7); // somebody else's
    catchUp(db, ANN);
    EXPECT_EQ(cash(ANN), before);
}

// What is owed can be more than a day may bring.
TEST_F(LiveCareers, LargeDividendsComeBack) {
    db.exec("UPDATE label_week SET income = 20000000, costs = 0");
    db.exec("UPDATE data SET cash = 90000000");
    start[ANN] = start[BOB] = 90'000'000;
    std::string lamp = go(BOB);
    as("Ann");
    look(ANN);
    server.put("mkt/holders/" + lamp + "/" + ann, {{"shares", 100'000}, {"cost", 1e8}, {"div", 0}});
    server.put("mkt/port/" + ann + "/" + lamp, 100'000);
    server.put("mkt/holders/" + lamp + "/" + bob + "/shares", 650'000);
    server.put("mkt/port/" + bob + "/" + lamp, 650'000);

    as("Bob");
    weekly(db, BOB, week::state::stored(db, BOB).abs() + 1);
    weekly(db, BOB, week::state::stored(db, BOB).abs() + 2);
    LiveSnapshot bobs = look(BOB);
    EXPECT_NEAR(double(bobs.paid), 48e6, 1);           // two weeks of 30% of 80 million
    EXPECT_NEAR(double(bobs.claimed), 48e6 * 0.65, 2); // the owner's own money
    EXPECT_EQ(cash(BOB), booked(BOB, bob));

    as("Ann"); // is owed 2.67 million of the market's dollars
    EXPECT_NEAR(double(look(ANN).claimed), 2e6 * WORTH, 2);
    EXPECT_EQ(look(ANN).claimed, 0);
    later(DAY + MINUTE);
    EXPECT_NEAR(double(look(ANN).claimed), 48e6 * 0.1 - 2e6 * WORTH, 4);
    balanced(lamp);
}

// A report may be five times the last one. Whoever has grown more while they were away gets there step by step.
TEST_F(LiveCareers, ALabelThatBoomsGoesOnReporting) {
    std::string lamp = go(BOB), profit = "cos/" + lamp + "/report/profit";
    double last = 0, expected = 80e6 / WORTH;
    for (int week = 1; last < expected - 1 && week < 9; week++) {
        weekly(db, BOB, week::state::stored(db, BOB).abs() + week);
        look(BOB);
        EXPECT_GT(number(profit), last);
        last = number(profit);
        db.exec("UPDATE label_week SET income = 20000000, costs = 0 WHERE who = ?", BOB);
        later(11 * MINUTE);
    }
    EXPECT_NEAR(last, expected, 1);
}

TEST_F(LiveCareers, ABrokenLineNeitherLosesNorDoublesMoney) {
    std::string lamp = go(BOB);
    as("Ann");
    EXPECT_EQ(order(ANN, lamp, Side::BUY, 400'000), "");
    struct Case {
        Fault::Kind kind;
        Side side;
        const char* answer;
        bool made;
    };
    for (const Case& each : std::vector<Case>{{Fault::LOST_AFTER, Side::BUY, "", true},
                                              {Fault::LOST_BEFORE, Side::BUY, "LIVE_NO_ANSWER", false},
                                              {Fault::REFUSED, Side::BUY, "LIVE_NO_ANSWER", false},
                                              {Fault::LATE, Side::BUY, "", true},
                                              {Fault::LOST_AFTER, Side::SELL, "", true},
                                              {Fault::LOST_BEFORE, Side::SELL, "LIVE_NO_ANSWER", false}}) {
        SCOPED_TRACE(std::string(market::key(each.side)) + std::to_string(each.kind));
        int64_t before = cash(ANN);
        server.fail({.kind = each.kind, .method = "PATCH", .part = "/.json", .milliseconds = 300});
        EXPECT_EQ(order(ANN, lamp, each.side, each.side == Side::BUY ? 18'000 : 500), each.answer);
        EXPECT_EQ(cash(ANN) != before, each.made);
        EXPECT_EQ(open(ANN), !each.made) << "it may still arrive";
        later(2 * MINUTE);
        look(ANN);
        EXPECT_EQ(open(ANN), 0);
        EXPECT_EQ(cash(ANN), booked(ANN, ann));
    }

    // The line breaks for good right after the order has arrived. The player goes on, and looks again later.
    server.fail({.kind = Fault::LOST_AFTER, .method = "PATCH", .part = "/.json"});
    server.fail({.kind = Fault::LOST_BEFORE, .part = "/mkt/trades/"});
    int64_t before = cash(ANN);
    EXPECT_EQ(order(ANN, lamp, Side::BUY, 18'000), "LIVE_NO_ANSWER");
    EXPECT_EQ(cash(ANN), before);
    EXPECT_EQ(order(ANN, lamp, Side::BUY, double(before)), "NEED_CASH") << "spent already";
    EXPECT_EQ(cash(ANN), before - 18'000);

    // The game is killed after an order was sent: the next one finds its row in the journal, and books it once.
    std::string tid = market::newTid(ann);
    db.exec("INSERT INTO online_pending (who, tid, co, side, factor, state) "
            "VALUES (?, ?, ?, 'buy', ?, 'sent')",
            ANN, tid, lamp, WORTH);
    value<market::LiveTrade>([&](auto done) { market::trade(lamp, Side::BUY, 5'000, tid, done); });
    int answers = 0;
    for (int i = 0; i < 2; i++) load(db, ANN, [&](const Error&, const LiveSnapshot&) { answers++; });
    until([&] { return answers == 2; });
    EXPECT_EQ(cash(ANN), before - 18'000 - 9'000);

    // Without a line nothing is sent, and nothing stays open.
    server.fail({.kind = Fault::LOST_BEFORE, .method = "GET", .part = "/mkt/cos"});
    EXPECT_EQ(order(ANN, lamp, Side::CLAIM, 0), "LIVE_OFFLINE");
    EXPECT_EQ(open(ANN), 0);
    EXPECT_EQ(cash(ANN), booked(ANN, ann));
    balanced(lamp);
}

TEST_F(LiveCareers, ListingsAndDividendsSurviveABrokenLine) {
    server.fail({.kind = Fault::LOST_AFTER, .method = "PATCH", .part = "/.json", .skip = 1}); // the first one joins
    std::string lamp = go(BOB);
    EXPECT_TRUE(listedKind(db, BOB, "label"));
    go(BOB, "LIVE_LISTED");
    as("Ann");
    EXPECT_EQ(order(ANN, lamp, Side::BUY, 900'000), "");
    as("Bob");
    for (Fault::Kind kind : {Fault::LOST_AFTER, Fault::LOST_BEFORE}) {
        later(11 * MINUTE);
        weekly(db, BOB, 0);
        double index = number("cos/" + lamp + "/index");
        server.fail({.kind = kind, .method = "PATCH", .part = "/.json", .skip = 2}); // it joins and reports
        bool arrives = kind == Fault::LOST_AFTER;
        EXPECT_EQ(look(BOB).paid > 0, arrives);
        EXPECT_EQ(number("cos/" + lamp + "/index") > index, arrives);
        later(2 * MINUTE);
        look(BOB);
        EXPECT_EQ(open(BOB), 0);
        EXPECT_EQ(cash(BOB), booked(BOB, bob));
    }
    // Somebody else was faster with the initials.
    as("Ann");
    server.put("mkt/tickers/NOR", lamp);
    EXPECT_EQ(go(ANN), ann + "_label");
    std::string ticker = server.look("mkt/cos/" + ann + "_label/ticker");
    EXPECT_TRUE(ticker.starts_with("NOR") && ticker.size() > 3) << ticker;
    balanced(lamp);
}

// A changed game speaks to the server as it likes. Each of these is an honest order with one lie in it.
TEST_F(LiveCareers, AChangedGameGainsNothing) {
    std::string lamp = go(BOB);
    as("Ann");
    EXPECT_EQ(order(ANN, lamp, Side::BUY, 90'000), "");
    std::string holding = "mkt/holders/" + lamp + "/" + ann, company = "mkt/cos/" + lamp + "/";
    auto honest = [&](const std::string& tid) {
        auto now = value<market::TradeSnapshot>([&](auto done) { market::snapshot(lamp, done); });
        return market::build::trade(now, ann, "Ann", Side::BUY, 1'000, tid, market::serverNow()).update;
    };
    auto send = [&](const Json& update) {
        std::optional<std::string> answer;
        net::patch("/", update, [&](const Error& error, const Json&) { answer = error; });
        until([&] { return answer.has_value(); });
        return answer.value_or("no answer");
    };
    Json all = server.look("mkt");
    struct Lie {
        std::string path, field;
        Json value; // a number is added to what is there
    };
    std::string tid = market::newTid(ann), made = all["cos"][lamp]["last"], old = "mkt/trades/" + lamp + "/" + made;
    for (const Lie& lie :
         std::vector<Lie>{{company + "price", "", -5},
                          {company + "pool", "cash", 100'000},
                          {company + "pool", "shares", 5'000},
                          {company + "status", "", "delisted"},
                          {holding, "shares", 1'000},
                          {holding, "div", -1},
                          {"mkt/port/" + ann + "/" + lamp, "", 1'000},
                          {"mkt/trades/" + lamp + "/" + tid, "cash", 1'000},
                          {"mkt/trades/" + lamp + "/" + tid, "uid", bob},
                          {"mkt/limits/" + ann, "bought", -1'000},
                          {"mkt/limits/" + ann, "day", 0.5 * DAY},
                          {"mkt/stats/" + ann, "gains", 1e6},
                          {"mkt/stats/" + ann, "nick", "Bob"},
                          {"mkt/holders/" + lamp + "/" + bob, "", {{"shares", 0}, {"cost", 0}, {"div", 0}}},
                          {"mkt/port/" + bob + "/" + lamp, "", 0},
                          {"mkt/limits/" + bob, "", {{"co", lamp}}},
                          {"mkt/members/" + ann, "", {{"joined", 1}, {"seen", net::TIMESTAMP}, {"nick", "Ann"}}},
                          {"mkt/feed/t1",
                           "",
                           {{"kind", "trade"},
                            {"uid", ann},
                            {"nick", "Bob"},
                            {"co", lamp},
                            {"amount", 1e9},
                            {"at", net::TIMESTAMP}}},
                          {old + "/cash", "", -1e6}, // the journal of a phone would book it again
                          {company + "last", "", made},
                          {"admins/" + ann, "", true}}) {
        Json update = honest(tid);
        Json& value = lie.field.empty() ? update[lie.path] : update[lie.path][lie.field];
        value = lie.value.is_number() && value.is_number() ? Json(value.get<double>() + lie.value.get<double>())
                                                           : lie.value;
        EXPECT_EQ(send(update), "denied") << lie.path << " " << lie.field;
    }
    for (const Json& alone : std::vector<Json>{
             {{holding, {{"shares", 9e5}, {"cost", 0}, {"div", 0}}}},
             {{company + "owner", ann}},
             {{company + "report", {{"profit", 1e6}, {"at", net::TIMESTAMP}}}},
             {{"mkt/limits/" + ann, nullptr}},
             {{old, nullptr}},
             {{old + "/cash", -1e6}},
             {{"mkt/members/" + ann + "/joined", 1}},
             {{"mkt/holders/" + lamp, nullptr}},
             {{"mkt/trades", nullptr}},
             {{"mkt", nullptr}},
             {{"mkt/cos/" + lamp, nullptr}},
             {{"mkt/feed/l1", {{"kind", "list"}, {"uid", ann}, {"nick", "Bob"}, {"at", net::TIMESTAMP}}}}})
        EXPECT_EQ(send(alone), "denied") << alone;
    EXPECT_EQ(server.look("mkt"), all);
    Json once = honest(tid);
    EXPECT_EQ(send(once), "");
    EXPECT_EQ(send(once), "denied") << "the same order again";
    EXPECT_EQ(send(honest(tid)), "denied") << "under the same name";
    balanced(lamp);

    difficulty::effects::inflation = 1.2098304; // the most that the ticket offers is taken
    EXPECT_EQ(order(ANN, lamp, Side::BUY, std::floor(market_rules::MAX_TRADE * factor() * 100) / 100), "");
}

TEST_F(LiveCareers, OfTwoOrdersOnOnePoolOneIsMadeAnew) {
    std::string lamp = go(BOB);
    as("Ann");
    EXPECT_EQ(order(ANN, lamp, Side::BUY, 90'000), "");
    // Ann's phone has read the pool when another order, from her second one, arrives.
    auto now = value<market::TradeSnapshot>([&](auto done) { market::snapshot(lamp, done); });
    Json first =
        market::build::trade(now, ann, "Ann", Side::BUY, 5'000, market::newTid(ann), market::serverNow()).update;
    server.fail({.kind = Fault::LATE, .method = "GET", .part = "/mkt/stats/", .milliseconds = 200});
    size_t reads = server.requests("/mkt/stats/");
    std::optional<std::string> answer;
    trade(db, ANN, lamp, Side::BUY, 36'000, [&](const Error& error, const LiveTrade&) { answer = error; });
    until([&] { return server.requests("/mkt/stats/") > reads; });
    usleep(50'000);
    bool sent = false;
    net::patch("/", first, [&](const Error& error, const Json&) {
        EXPECT_EQ(error, "");
        sent = true;
    });
    until([&] { return sent && answer; });
    EXPECT_EQ(*answer, "");
    EXPECT_EQ(server.requests("/mkt/stats/"), reads + 2) << "it was built on the new pool";
    EXPECT_EQ(cash(ANN), 900'000 - 90'000 - 36'000);
    balanced(lamp);

    // Whoever is refused again and again is told so, and pays nothing.
    server.fail({.kind = Fault::REFUSED, .method = "PATCH", .part = "/.json", .times = 3, .status = 401});
    EXPECT_EQ(order(ANN, lamp, Side::BUY, 36'000), "LIVE_BUSY");
    EXPECT_EQ(open(ANN), 0);
    EXPECT_EQ(cash(ANN), 900'000 - 90'000 - 36'000);
}

// Several accounts that trade in turn are always faster than one phone.
TEST_F(LiveCareers, WhatOthersOvertakeCountsOnTheNewPrice) {
    std::string lamp = go(BOB), eve = as("Eve", true).uid;
    value<market::LiveMember>(market::join);
    later(DAY + MINUTE);
    auto trades = [&](double dollars) {
        value<market::LiveTrade>(
            [&](auto done) { market::trade(lamp, Side::BUY, dollars, market::newTid(net::user->uid), done); });
    };
    auto send = [&](const Json& update) {
        return error(
            [&](auto done) { net::patch("/", update, [=](const Error& error, const Json&) { done(error); }); });
    };
    as("Ann");
    look(ANN);
    trades(50'000);
    auto now = value<market::TradeSnapshot>([&](auto done) { market::snapshot(lamp, done); });
    market::build::Trade order =
        market::build::trade(now, ann, "Ann", Side::BUY, 5'000, market::newTid(ann), market::serverNow());
    as("Eve");
    trades(400'000);
    as("Ann");
    EXPECT_EQ(send(order.update), "");
    double got = number("holders/" + lamp + "/" + ann + "/shares") - now.holding->shares;
    EXPECT_GT(got, order.trade.shares * 0.5);
    EXPECT_LT(got, order.trade.shares * 0.99);

    as("Bob");
    EXPECT_EQ(error([&](auto done) { market::report(lamp, 50'000, done); }), "");
    auto page = value<market::LivePage>([&](auto done) { market::company(lamp, done); });
    Json paid = market::build::dividend(page.company, server.look("mkt/holders/" + lamp), 20'000, bob, "Bob",
                                        market::newFeedId())
                    .update;
    as("Ann");
    trades(1'000);
    as("Eve");
    trades(1'000);
    as("Bob");
    EXPECT_EQ(send(paid), "");
    EXPECT_NEAR(number("cos/" + lamp + "/index"), 0.02, 1e-9);
    balanced(lamp);
}

TEST_F(LiveCareers, AClockThatIsSetForwardStopsNobody) {
    std::string lamp = go(BOB);
    as("Ann");
    look(ANN);
    pass(double(10 * MINUTE)); // on the phone alone
    EXPECT_EQ(order(ANN, lamp, Side::BUY, 360'000), "");
    EXPECT_EQ(server.look("mkt/feed").size(), 2u) << "such an order is in the news";
}

// Somebody whose phone reads and sends faster than any other.
TEST_F(LiveCareers, ATraderWithoutPauseLeavesTheCompanyToOthers) {
    std::string lamp = go(BOB), eve = as("Eve", true).uid;
    value<market::LiveMember>(market::join);
    later(DAY + MINUTE);
    as("Ann");
    look(ANN);
    std::string token; // from her other phone
    engine::net::send(
        {.method = "POST",
         .address = server.address() + "/v1/accounts:signInWithPassword?key=key",
         .body = R"({"email":"Eve@example.org","password":"secret of Eve"})"},
        [&](const engine::net::Answer& answer) { token = Json::parse(answer.body).value("idToken", "-"); });
    until([&] { return !token.empty(); });
    int made = 0;
    bool goesOn = true;
    std::function<void()> buy = [&] {
        const Json all = server.look("mkt"), *limits = &market_rules::get(all, "limits/" + eve),
                   *stats = &market_rules::get(all, "stats/" + eve);
        market::TradeSnapshot now{.id = lamp,
                                  .company = market::company(lamp, all["cos"][lamp]),
                                  .holding =
                                      market::holding(market_rules::get(all, "holders/" + lamp + "/" + eve))};
        if (limits->is_object()) now.limits = {(*limits)["day"], (*limits)["bought"], (*limits)["received"]};
        if (stats->is_object()) now.stats = {"Eve", (*stats)["gains"], (*stats)["divs"]};
        double time = market::serverNow();
        Json update = market::build::trade(now, eve, "Eve", Side::BUY, 100, market::newTid(eve), time).update;
        engine::net::send(
            {.method = "PATCH", .address = server.address() + "/.json?auth=" + token, .body = update.dump()},
            [&](const engine::net::Answer& answer) {
                made += answer.status == 200;
                if (goesOn) buy();
            });
    };
    buy();
    for (int i = 0; i < 12; i++) EXPECT_EQ(order(ANN, lamp, Side::BUY, 1'000), "");
    EXPECT_GE(made, 10);
    goesOn = false;
    pass(50);
}

// Whatever breaks, and whenever: in the end the careers have what the market's books say.
TEST_F(LiveCareers, MoneySurvivesAnyBreak) {
    std::string lamp = go(BOB);
    seedChance(std::getenv("SEED") ? std::atoi(std::getenv("SEED")) : 7);
    int who = BOB, made = 0;
    for (int i = 0; i < 24; i++) {
        if (i == 0 || i == 16 || i == 20) as((who = ANN + BOB - who) == ANN ? "Ann" : "Bob");
        Fault::Kind kind = Fault::Kind(chance().integer(0, 2));
        int skip = int(chance().integer(0, 5)), act = int(chance().integer(1, 6)),
            where = int(chance().integer(1, 3));
        if (where == 1) server.fail({.kind = kind, .part = "/mkt/", .skip = skip});
        if (where == 2) server.fail({.kind = kind, .part = "/.json", .skip = skip / 3});
        std::optional<std::string> answer;
        auto done = [&](const Error& error, const auto&) { answer = error; };
        if (act == 1) weekly(db, who, 0);
        if (act == 1 || act == 2) {
            later(11 * MINUTE);
            load(db, who, done);
        } else {
            trade(db, who, lamp, act < 6 ? Side::BUY : Side::SELL, act < 6 ? 20'000 : 100, done);
        }
        until([&] { return answer.has_value(); });
        made += act > 2 && answer == "";
    }
    for (auto [who, name] : {std::pair(ANN, "Ann"), {BOB, "Bob"}}) {
        as(name);
        later(2 * MINUTE);
        std::optional<std::string> answer = "first";
        for (int i = 0; i < 20 && (answer != "" || open(who)); i++) { // until the faults are used up
            answer.reset();
            load(db, who, [&](const Error& error, const LiveSnapshot&) { answer = error; });
            until([&] { return answer.has_value(); });
        }
        EXPECT_EQ(open(who), 0);
        EXPECT_EQ(cash(who), booked(who, who == ANN ? ann : bob));
    }
    balanced(lamp);
    EXPECT_GT(made, 0);
}

struct LiveScreens : LiveCareers {
    void see(const std::string& text) {
        until([&] { return player.sees(text); });
        ASSERT_TRUE(player.sees(text)) << player.texts();
        player.wait();
    }
    void slide() {
        auto knob = engine::script::find("slider");
        ASSERT_TRUE(knob);
        player.drag(knob->x + knob->width / 2, knob->y + 20, knob->x + 400, knob->y + 20, 200);
    }
    void career(int who) {
        globals.Who = who;
        player.enter("vevedizir", {{"tab", "live"}});
        see("The market");
    }
};

TEST_F(LiveScreens, TheTabKnowsWhatIsMissing) {
    server.fail({.kind = Fault::LOST_BEFORE, .part = "/mkt/members/"});
    player.enter("vevedizir", {{"tab", "live"}});
    EXPECT_TRUE(player.sees("Connecting to Vevedizir Live") || player.sees("You're offline"));
    see("You're offline. The others trade on without you.");
    player.tap("Try again");
    see("No companies yet. Somebody has to be the first.");
    size_t before = server.requests(":signOut");
    net::signOut();
    until([&] { return server.requests(":signOut") > before; });
    before = server.requests("");
    player.enter("vevedizir", {{"tab", "live"}});
    see("On Vevedizir Live, players list");
    EXPECT_TRUE(player.sees("Open RIZIDI"));
    settings::set("DATABASE_URL", "");
    player.enter("vevedizir", {{"tab", "live"}});
    see("This game isn't connected to a server yet. Everything else plays on.");
    EXPECT_FALSE(player.sees("Open RIZIDI") || player.sees("Try again"));
    player.enter("stock_ipo");
    EXPECT_FALSE(player.sees("Vevedizir Live"));
    settings::set("DATABASE_URL", server.address());
    sandbox::schema::mark(db, globals.Who);
    player.enter("vevedizir", {{"tab", "live"}});
    EXPECT_TRUE(player.sees("Vevedizir Live is closed to Sandbox careers."));
    player.enter("stock_ipo");
    EXPECT_FALSE(player.sees("Vevedizir Live"));
    sandbox::schema::unmark(db, globals.Who);
    EXPECT_EQ(server.requests(""), before);

    // Whoever leaves before the answer comes isn't called back.
    as("Bob");
    before = server.requests("/mkt/");
    player.enter("vevedizir", {{"tab", "live"}});
    player.enter("home");
    until([&] { return server.requests("/mkt/") > before + 4; });
    EXPECT_EQ(player.scene(), "home");
}

TEST_F(LiveScreens, ALabelIsListedBoughtAndSoldByHand) {
    career(BOB);
    player.tap("Go public on Vevedizir Live").wait();
    EXPECT_TRUE(player.sees("Not listed on Vevedizir"));
    player.tap("Go public").tap("Go public"); // a nervous finger
    see("Shareholders");
    player.scrollTo("7 days"); // until the owner may sell
    EXPECT_FALSE(player.sees("Buy"));
    EXPECT_EQ(server.requests("/mkt/tickers/"), 1u);
    player.tap("back").wait();
    see("worth $70.4M");

    as("Ann");
    career(ANN);
    player.tap("Lamp Light Music");
    see("The chart begins with the first trades");
    player.tap("Buy").wait();
    player.tap("Max");
    EXPECT_TRUE(player.sees("$900,000.00  ($500,000.00 there)")) << player.texts(); // the most for one order
    for (int i = 0; i < 6; i++) player.tap("erase");
    for (const char* key : {"1", "0", "0"}) player.tap(key);
    EXPECT_TRUE(player.sees("That's too little for one order."));
    for (int i = 0; i < 3; i++) player.tap("0");
    EXPECT_TRUE(player.sees("$100,000.00  ($55,555.56 there)")) << player.texts();
    server.fail({.kind = Fault::REFUSED, .method = "PATCH", .part = "/.json", .times = 3, .status = 401});
    slide();
    see("Too many orders at once. Try again.");
    slide();
    see("Your position");
    EXPECT_EQ(cash(ANN), 800'000);
    player.tap("Sell").wait().tap("Max").wait();
    server.fail({.kind = Fault::LATE, .method = "PATCH", .part = "/.json", .milliseconds = 400});
    slide();
    EXPECT_TRUE(player.sees("Sending it to the market"));
    player.tap(195, 20).wait(); // nobody has to wait for it
    EXPECT_FALSE(player.sees("Sending it to the market"));
    player.tap("back").wait();
    until([&] { return cash(ANN) > 800'000; });
    EXPECT_EQ(cash(ANN), booked(ANN, ann));

    career(ANN);
    player.scrollTo("Leaderboards").tap("Leaderboards");
    see("LLM · Lamp Light Music");
    player.tap("Investors");
    see("@Ann");
    player.tap("Dividends");
    see("No dividends yet.");
    player.tap("Companies");
    see("LLM · Lamp Light Music");
    player.tap("LLM · Lamp Light Music");
    see("Shareholders");
    EXPECT_FALSE(player.sees("Your position"));

    // An admin takes it off the market; whoever holds shares gets their part.
    EXPECT_EQ(order(ANN, bob + "_label", Side::BUY, 90'000), "");
    server.setAdmin("Ann", true);
    player.enter("online_company", {{"id", bob + "_label"}});
    see("Your position");
    player.scrollTo("Halt trading").tap("Halt trading");
    see("Trading is halted while an admin takes a look.");
    EXPECT_FALSE(player.sees("Buy"));
    player.scrollTo("Take it off the market").tap("Take it off the market").wait(500).tap("FOR SURE?");
    see("Cash out");
    // More than one order may bring: the rest goes out with the next.
    std::string place = bob + "_label", holding = "holders/" + place + "/" + ann + "/shares";
    double outside = amm::SHARES - number("cos/" + place + "/pool/shares"), part = number(holding) / outside;
    server.put("mkt/cos/" + place + "/pool/cash", 800'000 / part);
    player.enter("online_company", {{"id", place}});
    see("Cash out");
    int64_t before = cash(ANN);
    player.tap("Cash out");
    until([&] { return cash(ANN) > before; });
    EXPECT_NEAR(double(cash(ANN) - before), 500'000 * WORTH, 1);
    see("Shareholders");
    player.tap("Cash out");
    until([&] { return !player.sees("Cash out"); });
    EXPECT_NEAR(double(cash(ANN) - before), 800'000 * WORTH, 2);
    EXPECT_EQ(cash(ANN), booked(ANN, ann));
}

// What nobody has paid for may claim any worth.
TEST_F(LiveScreens, ClaimedWorthHidesNobody) {
    std::string lamp = go(BOB);
    for (int i = 0; i < 60; i++)
        server.put("mkt/cos/x" + std::to_string(i) + "_label",
                   {{"owner", "x" + std::to_string(i)},
                    {"nick", "x"},
                    {"kind", "label"},
                    {"name", "Empty " + std::to_string(i)},
                    {"ticker", "E" + std::to_string(i)},
                    {"createdAt", server.now()},
                    {"status", "listed"},
                    {"pool", {{"cash", 0}, {"virtual", 2.45e8}, {"shares", 490'000}}}});
    as("Ann");
    career(ANN);
    EXPECT_TRUE(player.sees("Lamp Light Music")) << "the oldest";
    server.put("mkt/cos/" + lamp + "/createdAt", server.now() + 1);
    EXPECT_EQ(order(ANN, lamp, Side::BUY, 1'000), "");
    career(ANN);
    player.scrollTo("Empty 0");
    EXPECT_TRUE(player.sees("@Bob · $")) << player.texts();
    player.enter("online_board");
    see("E0 · Empty 0");
    player.scrollTo("LLM · Lamp Light Music");
    EXPECT_TRUE(player.sees("61")) << "below all that claim more";
}

TEST_F(LiveScreens, TheMostOfASaleIsWhatOneOrderTakes) {
    std::string lamp = go(BOB), company = "mkt/cos/" + lamp + "/pool/";
    as("Ann");
    for (auto [pool, shares, brings] : std::vector<std::tuple<double, double, double>>{
             {9e6, 200'000, 500'000}, {70'000, 200'000, 70'000}, {9e6, 1000, 0}}) { // the last: all of them
        server.put(company + "cash", pool);
        server.put("mkt/holders/" + lamp + "/" + ann, {{"shares", shares}, {"cost", 0}, {"div", 0}});
        server.put("mkt/port/" + ann + "/" + lamp, shares);
        career(ANN);
        player.enter("online_company", {{"id", lamp}});
        see("Your position");
        int64_t before = cash(ANN);
        player.tap("Sell").wait().tap("Max").wait();
        slide();
        until([&] { return cash(ANN) > before; });
        double got = double(cash(ANN) - before), left = number("holders/" + lamp + "/" + ann + "/shares");
        EXPECT_TRUE(brings > 0 ? std::abs(got - brings * WORTH) < 100 : left < 1e-6) << got << " " << left;
        see("Shareholders");
    }
}

TEST_F(LiveScreens, AnOlderSaveFindsItsCompanyAlsoWhenItHasLeftTheMarket) {
    std::string lamp = go(BOB);
    db.exec("DELETE FROM online_listing"); // as it was before
    EXPECT_TRUE(look(ANN).mine.empty()) << "another career of the same player";
    career(BOB);
    see("worth $70.4M");
    EXPECT_FALSE(player.sees("Your investments"));
    ASSERT_TRUE(listedKind(db, BOB, "label"));
    EXPECT_EQ(listedKind(db, BOB, "label")->ticker, "LLM");
    EXPECT_EQ(look(BOB).mine.size(), 1u);
    EXPECT_EQ(listings(db, BOB).size(), 1u);

    server.put("mkt/cos/" + lamp + "/status", "delisted");
    career(BOB);
    see("Cash out");
    EXPECT_TRUE(player.sees("Your investments"));
    player.tap("Lamp Light Music");
    see("It has left the market.");
    EXPECT_TRUE(player.sees("Cash out"));
    player.enter("stock_ipo", {{"market", "live"}});
    see("It has left the market.");
    EXPECT_FALSE(player.sees("Other players trade in it already."));
}

} // namespace game::stocks::online
