// Infections break out, medicine is paid, and partners find out.
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "character/life/store.h"
#include "character/relationship/health/model.h"
#include "character/relationship/health/store.h"
#include "character/relationship/store.h"
#include "core/db/connection.h"
#include "core/random.h"
#include "music/streams/schema.h"

#include <algorithm>

namespace game::relationship::health {

namespace {

void note(db::Connection& db, int who, const std::string& text) {
    week::notify(db, who, text, week::Weight::ROUTINE, "relantionship");
}

void breakOut(db::Connection& db, int who, const WeekState& state) {
    for (auto& [key, since] : db.rows<std::string, int>(
             "SELECT infection, infectedAbs FROM std_status WHERE who = ? AND status = 'incubating' ORDER BY rowid",
             who)) {
        const model::InfectionDef* known = model::find(key);
        if (state.abs() - since < (known ? known->incubation : 2)) continue;
        db.exec("UPDATE std_status SET status = 'active', symptomaticAbs = ? WHERE who = ? AND infection = ?",
                state.abs(), who, key);
        note(db, who, "You feel ill: " + model::label(key) + ". Get tested and treated in HEALTH.");
    }
}

void partners(db::Connection& db, int who, const WeekState& state) {
    struct Partner {
        int64_t id;
        std::string name;
        bool aware;
        int awareAbs;
    };
    for (const Partner& partner :
         db.rows<Partner>("SELECT partners.id, name, aware, awareAbs FROM partners JOIN partner_meta ON partnerId "
                          "= partners.id WHERE partners.who = ? AND ended = 0 AND std <> '' ORDER BY partners.id",
                          who)) {
        if (partner.aware) {
            if (state.abs() - partner.awareAbs < model::PARTNER_TREAT_WEEKS) continue;
            db.exec("UPDATE partner_meta SET std = '', aware = 0, awareAbs = 0 WHERE partnerId = ?", partner.id);
            db.exec("UPDATE partners SET affinity = MIN(100, affinity + 5) WHERE id = ?", partner.id);
            note(db, who, partner.name + " is treated and doing fine.");
        } else if (chance().fraction() < model::DISCOVER_CHANCE) {
            db.exec("UPDATE partners SET affinity = MAX(0, affinity + ?), upset = 1 WHERE id = ?",
                    model::DISCOVER_AFFINITY, partner.id);
            db.exec("UPDATE partner_meta SET aware = 1, awareAbs = ? WHERE partnerId = ?", state.abs(), partner.id);
            relationship::store::tell(db, who, partner.id, state.abs(), "discovered", model::DISCOVER_AFFINITY,
                                      partner.name + " found out about your health.");
            note(db, who, partner.name + " found out you were ill and is upset.");
        }
    }
}

void update(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!schema::enabled) return;
    breakOut(db, who, state);
    life::store::strain(db, who, double(store::active(db, who).size()) * model::SYMPTOM_STRESS);
    int64_t managed =
        db.value<int64_t>("SELECT COUNT(*) FROM std_status WHERE who = ? AND status = 'managed'", who);
    int64_t held = std::max<int64_t>(0, career::record(db, who).cash); // medicine leads nobody into debt
    totals.spend("HEALTH", std::min(held, managed * model::MANAGED_UPKEEP));
    partners(db, who, state);
    schema::refresh(db, who);
}

const week::pipeline::Part part("week.std.update", update);

} // namespace
} // namespace game::relationship::health
