// Running the player's own label: its departments, new talent, the artists' development, what comes out when, and
// the deals with the rest of the market.
#pragma once

#include "business/labelco/dev.h"
#include "business/labelco/store.h"
#include "core/random.h"

#include <functional>

namespace game::labelco::empire {

// ---- what all of it stands on

int nowAbs(db::Connection&, int who); // the stored week

// Named numbers of the label.
std::optional<double> kv(db::Connection&, int who, std::string_view key);
void kv(db::Connection&, int who, std::string_view key, double value);
void add(db::Connection&, int who, std::string_view key, double amount);

// Draws that stay the same for a slot, a week and a tag: who was refused is refused again until the week is over.
ChartRandom random(db::Connection&, int who, std::string_view tag);

// ---- departments

staff::Levels levels(db::Connection&, int who);
staff::Effects effects(db::Connection&, int who);
struct DepartmentView {
    const staff::Department* department = nullptr;
    int level = 0; // 0: not hired
    std::string head;
    int64_t salary = 0;
    std::optional<int64_t> nextCost; // nothing at the top
};
std::vector<DepartmentView> staff(db::Connection&, int who);
int64_t salaries(db::Connection&, int who);          // a week
Outcome hire(db::Connection&, int who, staff::Dept); // or to the next level
Outcome fire(db::Connection&, int who, staff::Dept);
std::vector<staff::Dept> staffMorale(db::Connection&, int who); // weekly: who walked out on a broke label

// ---- the roster

enum class Mode { MARKET, PLANNED, AUTOPILOT }; // who decides what an artist releases

struct RosterRow {
    int64_t artist = 0;
    std::string name, genre;
    int power = 0, until = 0;
    double royalty = 0, morale = 0;
    int marketing = 1;
    std::string plan; // "" for none
    int potential = 0;
    double image = 1, buzz = 0;
    bool deal360 = false;
    Mode mode = Mode::MARKET;
    int weeksLeft(int now) const { return until > now ? until - now : 0; }
    dev::Talent talent() const { return {double(power), double(potential), image, buzz}; }
};
std::vector<RosterRow> roster(db::Connection&, int who); // strongest first
std::optional<RosterRow> rosterRow(db::Connection&, int who, int64_t artist);

Outcome setPlan(db::Connection&, int who, int64_t artist, std::string_view plan);
Outcome setAutopilot(db::Connection&, int who, int64_t artist, bool on);
int64_t devWeek(db::Connection&, int who); // weekly: what the plans cost

// ---- new talent

struct ProspectView {
    int64_t id = 0;
    std::string name, genre;
    int power = 0, potential = 0, age = 0;
    double buzz = 0;
    dev::Range range; // of the potential, as far as the scouts can tell
    dev::ProspectDeal deal;
};
std::vector<ProspectView> prospects(db::Connection&, int who); // most talked about first
struct Scouted {
    std::string name, genre;
};
std::vector<Scouted> scoutWeek(db::Connection&, int who); // weekly: whom they found
Outcome signProspect(db::Connection&, int who, int64_t prospect);

// ---- releases

std::map<int64_t, Mode> managed(db::Connection&, int who); // artists for whom the label decides

int64_t releaseCost(db::Connection&, int who, const dev::Kind&, int budget, int marketing);
Outcome planRelease(db::Connection&, int who, int64_t artist, std::string_view kind, int weeks, int budget,
                    int marketing);
Outcome cancelRelease(db::Connection&, int who, int64_t release); // pays nothing back

struct Planned {
    int64_t id = 0, artist = 0;
    std::string kind;
    int due = 0, budget = 0;
    std::string state; // "planned", "out", "hit", "flop" or "done"
    std::string title; // "" until it is out
};
std::vector<Planned> releases(db::Connection&, int who, std::optional<int64_t> artist = {}, int limit = 20);

struct Release {
    int64_t artist = 0, ref = 0;
    std::string title;
    int64_t strength = 0;
};
// Writes the releases due by `now` into a release table. `base` is the strength of an artist's release before the
// label adds to it, `name` draws a title.
std::vector<Release> releaseDue(db::Connection&, int who, const std::string& table, int now,
                                const std::function<double(int64_t id, const std::string& genre, int power)>& base,
                                const std::function<std::string()>& name);

struct Judged {
    dev::Verdict verdict;
    std::string artist;
    bool firstHit = false; // with this label
};
std::vector<Judged> releaseWeek(db::Connection&, int who); // weekly: hits and flops; plans what the autopilot wants

// ---- deals

std::optional<int> distribution(db::Connection&, int who); // the label that distributes
double reach(db::Connection&, int who);
std::vector<store::Label> majors(db::Connection&, int who);
Outcome signDistribution(db::Connection&, int who, int label);
Outcome endDistribution(db::Connection&, int who);

struct Imprint {
    std::string name, genre;
};
std::vector<Imprint> imprints(db::Connection&, int who);
Outcome foundImprint(db::Connection&, int who, std::string_view name, std::string_view genre);
double appeal(db::Connection&, int who, std::string_view genre); // to artists of the genre

struct CatalogOffer {
    int64_t artist = 0;
    std::string name, genre;
    int songs = 0;
    int64_t weekly = 0, price = 0;
};
std::vector<CatalogOffer> catalogs(db::Connection&, int who); // best earners first
Outcome buyCatalog(db::Connection&, int who, int64_t artist);

struct Target : store::Label {
    int64_t price = 0;
};
std::vector<Target> targets(db::Connection&, int who);
Outcome acquire(db::Connection&, int who, int label);

struct PoachTarget {
    int64_t artist = 0;
    std::string name;
    int power = 0, until = 0;
    std::string label;
    double prestige = 0; // of that label
    int64_t buyout = 0;
    model::ArtistAsk ask;
    int64_t price() const { return buyout + ask.advance; }
};
std::vector<PoachTarget> poachable(db::Connection&, int who); // strongest first
Outcome poach(db::Connection&, int who, int64_t artist);

struct DealsWeek {
    int64_t income = 0, costs = 0;
};
DealsWeek dealsWeek(db::Connection&, int who, const store::Revenues&);
struct Lured {
    std::string label, artist;
};
std::vector<Lured> retaliation(db::Connection&, int who); // weekly

} // namespace game::labelco::empire
