#include "music/distribution/store.h"

#include "career/era.h"
#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "engine/base/utf8.h"

#include <algorithm>
#include <cmath>

namespace game::distribution {

namespace store {

bool active(db::Connection& db, int who) { return schema::enabled && !era::store::isAnalog(db, who); }

std::optional<Current> current(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    auto row = db.row<std::string, int64_t>("SELECT key, lastNet FROM distribution WHERE who = ?", who);
    if (!row) return {};
    const catalog::Distributor* known = catalog::get(std::get<0>(*row));
    return Current{known ? known : catalog::get("distrokidd"), std::get<1>(*row)};
}

bool signed_(db::Connection& db, int who) {
    return db.value<bool>("SELECT EXISTS (SELECT 1 FROM labels WHERE who = ? AND now = 1)", who);
}

int64_t pending(db::Connection& db, int who) {
    return schema::enabled ? db.value<int64_t>("SELECT SUM(amount) FROM dist_pending WHERE who = ?", who) : 0;
}

std::optional<Advance> advance(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return db.row<Advance>(
        "SELECT amount, left, state = 'offer' FROM dist_advance WHERE who = ? AND state IN ('offer', "
        "'active') ORDER BY rowid",
        who);
}

double pitchHelp(db::Connection& db, int who) {
    auto now = current(db, who);
    return now && active(db, who) ? now->entry->pitch : 0;
}

double physical(db::Connection& db, int who) {
    auto now = current(db, who);
    return now && active(db, who) ? now->entry->physical : 0;
}

int64_t price(db::Connection& db, int who, int64_t amount) {
    double factor = difficulty::profiles::get(career::record(db, who).level).prices;
    return int64_t(std::floor(double(amount) * factor));
}

Outcome change(db::Connection& db, int who, std::string_view key) {
    return db::transaction::run(db, [&]() -> Outcome {
        const catalog::Distributor* next = catalog::get(key);
        auto now = current(db, who);
        career::Record me = career::record(db, who);
        if (!next || !now) return refuse("");
        std::string name = engine::utf8::upper(next->name);
        if (next->launch > me.year) return refuse("NOT OPEN YET");
        if (next == now->entry) return refuse("ALREADY WITH " + name);
        auto open = advance(db, who);
        if (open && !open->offer && open->left > 0) return refuse("RECOUP THE ADVANCE FIRST");
        if (Outcome paid = purse::pay(db, who, {.cash = price(db, who, next->yearlyFee)}); !paid) return paid;
        db.exec("UPDATE distribution SET key = ?, since = ? WHERE who = ?", key, me.abs(), who);
        db.exec("UPDATE dist_advance SET state = 'done' WHERE who = ? AND state = 'offer'", who);
        return done("NOW WITH " + name);
    });
}

Outcome answer(db::Connection& db, int who, bool accept) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto open = advance(db, who);
        if (!open || !open->offer) return refuse("");
        db.exec("UPDATE dist_advance SET state = ?, left = amount WHERE who = ? AND state = 'offer'",
                accept ? "active" : "done", who);
        if (!accept) return done("DECLINED");
        purse::earn(db, who, open->amount);
        return done("ADVANCE PAID");
    });
}

} // namespace store
} // namespace game::distribution
