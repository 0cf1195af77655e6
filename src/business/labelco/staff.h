// The five departments of the player's label: what they cost and what they are good for.
#pragma once

#include "business/labelco/strings.h"

#include <array>
#include <cstdint>

namespace game::labelco::staff {

enum class Dept { AR, MARKETING, PROMO, LEGAL, FINANCE };
inline constexpr int MAX = 5; // level

struct Department {
    Dept dept;
    std::string_view key;
    int64_t cost, salary; // of the first level
    strings::Text name, note;
};
inline constexpr std::array<Department, 5> DEPARTMENTS{
    {{Dept::AR, "ar", 60'000, 2000, strings::dept::AR, strings::dept::AR_NOTE},
     {Dept::MARKETING, "marketing", 50'000, 1700, strings::dept::MARKETING, strings::dept::MARKETING_NOTE},
     {Dept::PROMO, "promo", 45'000, 1500, strings::dept::PROMO, strings::dept::PROMO_NOTE},
     {Dept::LEGAL, "legal", 70'000, 2300, strings::dept::LEGAL, strings::dept::LEGAL_NOTE},
     {Dept::FINANCE, "finance", 40'000, 1300, strings::dept::FINANCE, strings::dept::FINANCE_NOTE}}};
constexpr const Department& department(Dept dept) { return DEPARTMENTS[size_t(dept)]; }

int64_t cost(Dept dept, int level);   // of raising the department to this level
int64_t salary(Dept dept, int level); // a week

using Levels = std::array<int, DEPARTMENTS.size()>; // 0: not hired

struct Effects {
    double strength = 1;                         // of releases and of the artists on the charts
    double scouting = 0.4;                       // new talent in a week
    double reveal = 0;                           // how much is known of its potential, to 1
    double develop = 1;                          // pace of the artists' development
    double marketingCost = 1, marketingLift = 1; // of campaigns; the lift's part above 1
    double push = 0;                             // a release's chance to get on the big playlists
    double offer = 1;                            // value of what the label offers to artists
    int legal = 0;                               // level of the department, which opens the bigger deals
    double overhead = 1;
    double valuation = 1; // on the stock market
};
Effects effects(const Levels& levels);

double lift(double campaign, const Effects& effects); // of a campaign with this lift

std::string headName(std::string_view dept, int64_t seed); // who runs the department
int sexOf(std::string_view head);                          // 1 is a man, 2 a woman

} // namespace game::labelco::staff
