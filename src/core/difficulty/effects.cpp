#include "core/difficulty/effects.h"

#include "core/db/connection.h"

#include <algorithm>
#include <cmath>

namespace game::difficulty::effects {

using profiles::DifficultyProfile;

namespace {

// An amount that nothing changes isn't rounded either.
double scaled(double amount, double factor) { return factor == 1 ? amount : std::floor(amount * factor + 0.5); }

double scaled(std::optional<double> level, Factor factor, double amount) {
    return enabled && level ? scaled(amount, profiles::get(*level).*factor) : amount;
}

} // namespace

std::optional<double> levelOf(db::Connection& db, int who) {
    if (!enabled) return {};
    auto level = db.row<std::optional<double>>("SELECT level FROM data WHERE who = ?", who);
    return level.value_or(std::nullopt).value_or(1);
}

double pay(double level, double amount) {
    return enabled ? scaled(amount, profiles::get(level).pay * staff.manager * stressPay * healthPay) : amount;
}

double upkeep(double level, double amount) {
    return enabled ? scaled(amount, profiles::get(level).upkeep * inflation) : amount;
}

double fines(double level, double amount) {
    return enabled ? scaled(amount, profiles::get(level).fines * staff.lawyer) : amount;
}

double tax(double amount) { return scaled(amount, staff.accountant); }

double prices(std::optional<double> level, double amount) {
    return scaled(level, &DifficultyProfile::prices, amount);
}

double rivals(std::optional<double> level, double amount) {
    return scaled(level, &DifficultyProfile::rivals, amount);
}

double risk(double level, double percent) {
    double changed = scaled(level, &DifficultyProfile::risk, percent);
    return changed == percent ? percent : std::min(changed, 99.0);
}

double sentence(double level, double weeks) {
    return std::max(scaled(level, &DifficultyProfile::risk, weeks), 1.0);
}

double income(double level, Factor key, double amount) { return scaled(amount, factor(level, key, 1)); }

double factor(double level, Factor key, double default_) { return enabled ? profiles::get(level).*key : default_; }

double factorOf(db::Connection& db, int who, Factor key, double default_) {
    auto level = levelOf(db, who);
    return level ? factor(*level, key, default_) : default_;
}

double bars(double level) { return factor(level, &DifficultyProfile::bars, 1); }

} // namespace game::difficulty::effects
