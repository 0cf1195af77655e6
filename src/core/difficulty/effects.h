// What the difficulty of a career does to money, chances and sentences, together with what other features add to
// it.
#pragma once

#include "core/difficulty/profiles.h"

namespace game::db {
class Connection;
}

namespace game::difficulty::effects {

// Raised by the streams feature when a save is opened; until then every amount comes back as it is.
inline bool enabled = false;

// What the open career's staff, stress, health and prices do to its money; the features that own them keep them
// fresh.
struct Staff {
    double manager = 1, accountant = 1, lawyer = 1;
};
inline Staff staff;
inline double stressPay = 1, healthPay = 1, inflation = 1;

using Factor = double profiles::DifficultyProfile::*;

std::optional<double> levelOf(db::Connection&, int who); // nothing while off

double pay(double level, double amount);
double upkeep(double level, double amount);
double fines(double level, double amount);
double tax(double amount);
double prices(std::optional<double> level, double amount);
double rivals(std::optional<double> level, double amount);
double risk(double level, double percent);
double sentence(double level, double weeks);
double income(double level, Factor, double amount);
double factor(double level, Factor, double default_);
double factorOf(db::Connection&, int who, Factor, double default_);
double bars(double level);

} // namespace game::difficulty::effects
