#include "business/labelco/rights.h"

#include "business/contracts/store.h"
#include "business/contracts/terms.h"
#include "business/labelco/catalog.h"
#include "business/labelco/deals.h"
#include "business/labelco/empire.h"
#include "business/labelco/schema.h"
#include "business/labelco/store.h"
#include "business/labelco/strings.h"
#include "career/pay.h"
#include "career/purse.h"
#include "career/week/notices.h"
#include "career/week/state.h"
#include "core/db/transaction.h"
#include "core/numbers.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace game::labelco::rights {

namespace terms = contracts::terms;
using empire::kv;

static std::string signedKey(int64_t contract) { return "signed:" + std::to_string(contract); }
static int now(db::Connection& db, int who) { return week::state::stored(db, who).abs(); }

std::optional<Contract> active(db::Connection& db, int who) {
    return db.row<Contract>(
        "SELECT id, name, COALESCE(key, ''), COALESCE(share, 0) FROM labels l LEFT JOIN label_terms "
        "t ON t.who = l.who AND labelId = id WHERE l.who = ? AND now = 1 ORDER BY id DESC LIMIT 1",
        who);
}

void onSign(db::Connection& db, int who, int64_t contract) {
    if (schema::enabled) kv(db, who, signedKey(contract), now(db, who));
}

double cut360(db::Connection& db, int who) {
    if (!schema::enabled) return 0;
    auto contract = active(db, who);
    const terms::TermOption* deal = contract ? terms::rights(contract->key) : nullptr;
    return deal ? deal->cut360 : 0;
}

int64_t take(db::Connection& db, int who, double amount) {
    int64_t whole = int64_t(std::floor(amount));
    if (whole <= 0) return whole;
    int64_t part = int64_t(std::floor(double(whole) * cut360(db, who)));
    if (part > 0) empire::add(db, who, "stmt:cut", double(part));
    return whole - part;
}

std::set<int64_t> bought(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    auto songs = db.rows<int64_t>("SELECT song FROM label_rights WHERE who = ? AND owner = 'player'", who);
    return {songs.begin(), songs.end()};
}

std::set<int64_t> owned(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    std::set<int64_t> songs = bought(db, who);
    for (auto& [contract, key] :
         db.rows<int64_t, std::string>("SELECT labelId, key FROM label_terms WHERE who = ?", who)) {
        const terms::TermOption* deal = terms::rights(key);
        if (!deal || deal->masters != terms::TermOption::Masters::ARTIST) continue;
        if (deal->licenseWeeks > 0) {
            auto since = kv(db, who, signedKey(contract));
            if (!since || *since + deal->licenseWeeks > now(db, who)) continue;
        }
        auto under = db.rows<int64_t>("SELECT id FROM songs WHERE who = ? AND label = ?", who, contract);
        songs.insert(under.begin(), under.end());
    }
    return songs;
}

void count(db::Connection& db, int who, int64_t labelPart, int64_t playerPart) {
    if (!schema::enabled) return;
    empire::add(db, who, "stmt:label", double(std::max<int64_t>(0, labelPart)));
    empire::add(db, who, "stmt:mine", double(std::max<int64_t>(0, playerPart)));
}

std::vector<Master> masters(db::Connection& db, int who) {
    constexpr double PRESTIGE = 50; // of labels that are gone
    constexpr int TOO_FAMOUS_TO_REFUSE = 8;
    if (!schema::enabled) return {};
    std::set<int64_t> mine = owned(db, who);
    auto running = active(db, who);
    bool famous = week::state::tierScore(db, who) >= TOO_FAMOUS_TO_REFUSE;
    int today = now(db, who);
    auto share = contracts::store::shares(db, who);
    std::map<int64_t, std::pair<std::string, double>> contracts;
    for (auto& [id, name, prestige] : db.rows<int64_t, std::string, std::optional<double>>(
             "SELECT l.id, l.name, (SELECT prestige FROM label_co c WHERE c.who = l.who AND c.name = l.name) FROM "
             "labels l WHERE who = ?",
             who))
        contracts[id] = {name, prestige.value_or(PRESTIGE)};

    std::vector<Master> list;
    double prices = store::priceFactor(db, who);
    for (auto& [id, title, label, views, released] : db.rows<int64_t, std::string, int64_t, int64_t, int>(
             "SELECT id, title, label, newviews, year * 48 + month FROM songs WHERE who = ? AND released = 1 AND "
             "label > 0 ORDER BY id DESC",
             who)) {
        auto contract = contracts.find(label);
        auto [name, prestige] =
            contract == contracts.end() ? std::pair(std::string("?"), PRESTIGE) : contract->second;
        Master master{.song = id, .title = title, .label = name, .owned = mine.contains(id)};
        if (!master.owned) {
            double year = std::floor(double(views) * career::STREAM_PAY) * 48;
            int64_t price =
                deals::mastersPrice(int64_t(std::floor(year * (1 - share(label)))), today - released, prestige);
            master.price = int64_t(std::floor(double(price) * prices));
            // Before its first week a song would be had for next to nothing.
            master.heard = released < today;
            master.canBuy = master.heard && (famous || !running || running->id != label);
        }
        list.push_back(std::move(master));
    }
    return list;
}

Outcome buyMaster(db::Connection& db, int who, int64_t song) {
    return db::transaction::run(db, [&]() -> Outcome {
        std::vector<Master> all = masters(db, who);
        auto master = std::ranges::find(all, song, &Master::song);
        if (master == all.end() || master->owned) return refuse(strings::GONE);
        if (!master->canBuy) return refuse(master->heard ? strings::MASTERS_BOUND : strings::MASTERS_UNHEARD);
        if (Outcome paid = purse::pay(db, who, {.cash = master->price}); !paid) return paid;
        db.exec("INSERT INTO label_rights (who, song, owner, labelId, revertAbs) "
                "VALUES (?, ?, 'player', 0, 0)",
                who, song);
        return done(strings::MASTER_BOUGHT);
    });
}

void week(db::Connection& db, int who, const WeekState& state) {
    int today = now(db, who);
    for (auto& [contract, key] :
         db.rows<int64_t, std::string>("SELECT labelId, key FROM label_terms WHERE who = ?", who))
        if (const terms::TermOption* deal = terms::rights(key); deal && deal->licenseWeeks > 0)
            if (auto since = kv(db, who, signedKey(contract)); since && int(*since) + deal->licenseWeeks == today)
                week::notify(db, who, strings::MASTERS_BACK, week::Weight::NEWS);

    if (state.week % time::calendar::WEEKS_IN_MONTH != 0) return;
    auto dollars = [&](const char* counter) {
        return functions::dollars(int64_t(kv(db, who, counter).value_or(0)));
    };
    if (kv(db, who, "stmt:label").value_or(0) > 0 || kv(db, who, "stmt:cut").value_or(0) > 0) {
        std::string label = dollars("stmt:label"), mine = dollars("stmt:mine"), cut = dollars("stmt:cut");
        week::notify(db, who, strings::STATEMENT(label, mine, cut));
    }
    db.exec("UPDATE label_kv SET value = 0 WHERE who = ? AND key IN ('stmt:label', 'stmt:mine', 'stmt:cut')", who);
}

} // namespace game::labelco::rights
