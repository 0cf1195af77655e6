#include "music/industry/store.h"

#include "career/purse.h"
#include "career/week/state.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "music/industry/model.h"
#include "music/industry/schema.h"
#include "music/industry/strings.h"

namespace game::industry::store {

std::optional<CampaignView> view(db::Connection& db, int who) {
    if (!career::record(db, who).exists()) return {};
    WeekState state = week::state::load(db, who);
    CampaignView view{state.week, state.year, model::isOpen(state.week)};
    view.bought = db.value<int>("SELECT level FROM campaign WHERE who = ? AND year = ?", who, state.year);
    view.cash = state.cash;
    view.energy = state.energy;
    for (int level = 1; level <= int(model::CAMPAIGNS.size()); level++) {
        const model::Campaign& campaign = model::CAMPAIGNS[level - 1];
        CampaignOption option{level, std::string(campaign.label)};
        option.cost = model::cost(level, week::state::NO_FAME_TIER - state.fameTier,
                                  difficulty::profiles::get(state.level).prices);
        option.energy = campaign.energy;
        option.factor = campaign.factor;
        option.blocked = !view.open ? strings::CLOSED : view.bought > 0 ? strings::ALREADY : "";
        view.options.push_back(std::move(option));
    }
    return view;
}

Outcome buy(db::Connection& db, int who, int level) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto now = view(db, who);
        if (!now || level < 1 || level > int(now->options.size())) return refuse("NOT AVAILABLE");
        const CampaignOption& option = now->options[level - 1];
        if (!option.blocked.empty()) return refuse(option.blocked);
        if (Outcome paid = purse::pay(db, who, {option.cost, option.energy}); !paid) return paid;
        db.exec("INSERT INTO campaign (who, year, level) VALUES (?, ?, ?)", who, now->year, level);
        return done(strings::BOUGHT);
    });
}

double factorFor(db::Connection& db, int who, int year) {
    if (!schema::enabled) return 1;
    return model::factor(db.value<int>("SELECT level FROM campaign WHERE who = ? AND year = ?", who, year));
}

std::vector<genres::Trend> eras(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return db.rows<genres::Trend>("SELECT genre, mult, '' FROM era WHERE who = ? ORDER BY id", who);
}

} // namespace game::industry::store
