// The tours of a career: what can be booked, the booking itself, promoters' offers, and the rest afterwards.
#pragma once

#include "core/outcome.h"
#include "world/tours/access.h"

#include <string>

namespace game {
struct WeekState;
namespace db {
class Connection;
}
} // namespace game

namespace game::tours::store {

double credit(db::Connection&, int who); // 0 to 100
void setCredit(db::Connection&, int who, double value);
access::TourFacts facts(db::Connection&, int who);
access::AccessCheck check(db::Connection&, int who, int area);
int64_t depositFor(db::Connection&, int who, int area);
int restLeft(db::Connection&, int who); // weeks

int64_t ticketsFor(db::Connection&, int who, int area); // a show, as things are now

// ---- promoters

struct TourOffer {
    int64_t id = 0;
    int area = 1, shows = 0;
    double bonus = 1;
    int weeksLeft = 0;
};
std::vector<TourOffer> offers(db::Connection&, int who);
std::optional<TourOffer> offer(db::Connection&, int who, int64_t id);
// What a show of it brings; nothing when the promoter would lose money by now.
std::optional<int64_t> offeredRevenue(db::Connection&, int who, const TourOffer&);
void takeOffer(db::Connection&, int who, int64_t id);

// ---- booking

struct Booking {
    std::string name;
    int area = 1, shows = 0, showsAWeek = 1;
    int64_t revenue = 0; // of a show
    int64_t offer = 0;   // a promoter's, or 0
    std::vector<std::string> countries;
};
int64_t visas(db::Connection&, int who, const std::vector<std::string>& countries);
double ticketsAbroad(db::Connection&, int who, const std::vector<std::string>& countries); // 1 is a tour at home
int ticketBonus(int area, int shows);                                                      // in percent
Outcome free(db::Connection&, int who); // to go on tour at all: no other work, no rest, no prison
Outcome book(db::Connection&, int who, const Booking&);

struct RunningTour {
    std::string name;
    int area = 1, showsAWeek = 1;
    int weeks = 0, left = 0; // all of them, and those to come
    int64_t sold = 0, profit = 0;
    int cancelled = 0;
    double fatigue = 0; // above 70 shows are cancelled
};
std::optional<RunningTour> running(db::Connection&, int who);
std::string city(db::Connection&, int who, const RunningTour&); // in which it plays this week

// ---- its end

// After a tour has ended, for whichever reason.
void applyRest(db::Connection&, int who, bool cutShort);
// An arrest or worse ends the running tour. Without one nothing happens.
void cutShort(db::Connection&, int who);

void weekly(db::Connection&, int who, const WeekState&, Random&); // rest and offers

} // namespace game::tours::store
