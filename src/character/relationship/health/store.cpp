#include "character/relationship/health/store.h"

#include "career/record.h"
#include "character/relationship/health/model.h"
#include "character/relationship/store.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"

#include <algorithm>

namespace game::relationship::health {

namespace store {

using relationship::store::charge;
using relationship::store::FAILED;

std::vector<std::string> active(db::Connection& db, int who) {
    return db.rows<std::string>("SELECT infection FROM std_status WHERE who = ? AND status = 'active'", who);
}

bool infect(db::Connection& db, int who, std::string_view infection, int abs) {
    if (!model::find(infection) ||
        db.row<int>("SELECT infectedAbs FROM std_status WHERE who = ? AND infection = ?", who, infection))
        return false;
    db.exec("INSERT INTO std_status (who, infection, status, infectedAbs, symptomaticAbs, treatedAbs) "
            "VALUES (?, ?, 'incubating', ?, 0, 0)",
            who, infection, abs);
    return true;
}

bool covered(db::Connection& db, int who, int abs) {
    auto last = db.row<int, bool>("SELECT atWeek, clean FROM std_tests WHERE who = ? ORDER BY atWeek DESC", who);
    return last && std::get<1>(*last) && abs - std::get<0>(*last) <= 2 * model::TEST_COOLDOWN;
}

std::optional<HealthView> view(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    if (!me.exists()) return {};
    double factor = difficulty::effects::prices(me.level, 1'000) / 1'000;
    HealthView view;
    view.now = me.abs();
    view.energy = me.energy;
    view.cash = me.cash;
    int last = db.row<int>("SELECT atWeek FROM std_tests WHERE who = ? ORDER BY atWeek DESC", who).value_or(0);
    view.test = {model::cost(model::TEST_COST, factor), model::TEST_ENERGY,
                 std::max(0, last + model::TEST_COOLDOWN - view.now)};
    bool ill = false, managed = false;
    for (auto& [key, status, since] : db.rows<std::string, std::string, int>(
             "SELECT infection, status, infectedAbs FROM std_status WHERE who = ? ORDER BY rowid", who)) {
        const model::InfectionDef* known = model::find(key);
        view.infections.push_back({key, model::label(key), status, known ? model::cost(known->price, factor) : 0,
                                   known ? known->energy : 0, view.now - since});
        ill = ill || status == "active";
        managed = managed || status == "managed";
    }
    view.word = ill ? "ILL" : managed ? "MANAGED" : "HEALTHY";
    view.partner = db.row<HealthView::Partner>("SELECT partners.id, name, std, aware FROM partners JOIN "
                                               "partner_meta ON partnerId = partners.id WHERE partners.who "
                                               "= ? AND ended = 0 ORDER BY partners.id DESC",
                                               who);
    return view;
}

// The price is asked for before the energy.
static Outcome covers(db::Connection& db, int who, const purse::Bill& bill) {
    Outcome able = relationship::store::afford(db, who, {.cash = bill.cash});
    return able ? relationship::store::afford(db, who, {.energy = bill.energy}) : able;
}

Outcome test(db::Connection& db, int who) {
    if (auto no = relationship::store::barred(db, who)) return *no;
    std::optional<HealthView> now = view(db, who);
    if (!now) return refuse("No character found.");
    if (now->test.left > 0) return refuse(i18n::english("WAIT # {WEEK|WEEKS}", now->test.left));
    purse::Bill bill{now->test.cost, now->test.energy};
    if (Outcome able = covers(db, who, bill); !able) return able;
    int64_t found = 0;
    bool written = db::transaction::attempt(db, "test panel", [&] {
        charge(db, who, bill);
        found = db.exec(
            "UPDATE std_status SET status = 'active', symptomaticAbs = ? WHERE who = ? AND status = 'incubating'",
            now->now, who);
        db.exec("INSERT INTO std_tests (who, atWeek, clean) VALUES (?, ?, ?)", who, now->now, found == 0);
    });
    if (!written) return refuse(FAILED);
    schema::refresh(db, who);
    if (found == 0) return done("All clear.");
    return done("The panel found " + std::to_string(found) + (found == 1 ? " infection." : " infections."));
}

Outcome treat(db::Connection& db, int who, std::string_view infection) {
    if (auto no = relationship::store::barred(db, who)) return *no;
    std::optional<HealthView> now = view(db, who);
    if (!now) return refuse("No character found.");
    auto found = std::ranges::find(now->infections, infection, &HealthView::Infection::key);
    if (found == now->infections.end()) return refuse("Nothing to treat.");
    if (found->status == "treated") return refuse("Already treated.");
    if (found->status == "managed") return refuse("Already managed.");
    purse::Bill bill{found->cost, found->energy};
    if (Outcome able = covers(db, who, bill); !able) return able;
    const model::InfectionDef* known = model::find(infection);
    bool chronic = known && known->chronic;
    bool written = db::transaction::attempt(db, "treatment", [&] {
        charge(db, who, bill);
        db.exec("UPDATE std_status SET status = ?, treatedAbs = ? WHERE who = ? AND infection = ?",
                chronic ? "managed" : "treated", now->now, who, infection);
    });
    if (!written) return refuse(FAILED);
    schema::refresh(db, who);
    if (!chronic) return done("Treated. You are clean again.");
    return done("Managed. The medicine costs $" + std::to_string(model::MANAGED_UPKEEP) + " a week.");
}

Outcome tellPartner(db::Connection& db, int who) {
    if (auto no = relationship::store::barred(db, who)) return *no;
    std::optional<HealthView> now = view(db, who);
    if (!now || !now->partner) return refuse("You're not seeing anyone.");
    const HealthView::Partner& partner = *now->partner;
    if (partner.aware) return refuse("They already know.");
    bool something = std::ranges::any_of(
        now->infections, [](const auto& each) { return each.status == "active" || each.status == "incubating"; });
    if (!something) return refuse("Nothing to tell.");
    bool written = db::transaction::attempt(db, "telling the partner", [&] {
        db.exec("UPDATE partners SET affinity = MAX(0, affinity + ?) WHERE id = ?", model::TELL_AFFINITY,
                partner.id);
        db.exec("UPDATE partner_meta SET aware = 1, awareAbs = ? WHERE partnerId = ?", now->now, partner.id);
        relationship::store::tell(db, who, partner.id, now->now, "told", model::TELL_AFFINITY,
                                  "You told " + partner.name + " about your health.");
    });
    if (!written) return refuse(FAILED);
    return done("You told " + partner.name + ".");
}

} // namespace store
} // namespace game::relationship::health
