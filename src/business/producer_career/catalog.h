// A producer's world: ranks, specialties, people to hire, commissions, studios and the decisions that come up.
#pragma once

#include "business/sidecareer/catalog.h"

#include <array>
#include <cstdint>
#include <string_view>

namespace game::producer_career::catalog {

using sidecareer::Rank, sidecareer::Path, sidecareer::Member, sidecareer::Choice, sidecareer::Event;

inline constexpr std::array<Rank, 6> RANKS{{{"Bedroom Producer", 0},
                                            {"Beatmaker", 100},
                                            {"Producer", 300},
                                            {"Hitmaker", 700},
                                            {"Super Producer", 1500},
                                            {"Legend", 3000}}};
inline constexpr int SUPER_PRODUCER = 1500;

inline constexpr std::array<Path, 4> PATHS{
    {{"beatmaker", "Beatmaker", 0, "Faster productions on beat work; the board closes the deal sooner."},
     {"songwriter", "Songwriter", 100, "Topline work lands higher quality; your catalog earns better royalties."},
     {"executive", "Executive", 300, "Better fees and one more seat on staff; upkeep costs more."},
     {"sound_designer", "Sound Designer", 700, "Gear matters more; studio tiers boost your quality further."}}};

inline constexpr std::array<Member, 8> STAFF{{{1, "Oren 'Patchbay' Lisle", "Engineer", 7, 65, 850},
                                              {2, "Mina 'Faders' Okoro", "Mixer", 8, 60, 1200},
                                              {3, "Josephine 'Third Take' Marr", "Vocal", 9, 50, 1500},
                                              {4, "Teddy 'Two Phones' Valdane", "A&R", 8, 55, 1300},
                                              {5, "Bruno 'Ground Loop' Haske", "Engineer", 6, 70, 700},
                                              {6, "Priya 'Low Shelf' Anand", "Mixer", 7, 55, 1000},
                                              {7, "Cal 'Harmony' Winslet", "Vocal", 6, 72, 650},
                                              {8, "Lena 'Backstage' Frost", "A&R", 7, 58, 1150}}};

struct Job {
    int id;
    std::string_view name, type; // "BEAT", "TOPLINE" or "FULL"
    int minXp, deadline, difficulty;
    int minPay, maxPay, xp;
};
inline constexpr std::array<Job, 7> JOBS{{{1, "Demo Beat", "BEAT", 0, 1, 1, 1'500, 3'000, 20},
                                          {6, "Local Single", "BEAT", 0, 2, 2, 3'000, 6'500, 30},
                                          {7, "Album Cut", "TOPLINE", 0, 2, 3, 5'000, 10'000, 35},
                                          {2, "EP Production", "FULL", 100, 3, 5, 15'000, 32'000, 55},
                                          {3, "Album Slots", "FULL", 300, 4, 7, 40'000, 80'000, 90},
                                          {4, "Star Feature", "TOPLINE", 700, 4, 9, 80'000, 150'000, 140},
                                          {5, "Label Project", "FULL", 1500, 5, 11, 180'000, 320'000, 220}}};

struct Gear {
    std::string_view name;
    int cost, upkeep; // a week
    double quality, speed;
};
inline constexpr std::array<Gear, 4> GEAR{{{"Laptop Rig", 0, 0, 0, 0},
                                           {"Home Studio", 120'000, 4'000, 0.6, 5},
                                           {"Pro Studio", 600'000, 18'000, 1.2, 10},
                                           {"Legend Studio", 2'500'000, 70'000, 2, 15}}};
inline constexpr int DEAL_COST = 500'000, DEAL_UPKEEP = 25'000;

inline constexpr std::array<std::string_view, 12> CLIENTS{
    "Nadia Crane", "Tobias Wren",  "Juno Halloway",   "KID PARALLEL", "Marcus Thornbury", "Lila Santoro",
    "Dex Moreau",  "VELVET TALLY", "Priscilla Boone", "Otis Farrow",  "GHOST ON LINE 2",  "Amara Quist"};

inline constexpr int RECONCILE_COST = 2'000;
inline constexpr std::array<Event, 4> EVENTS{
    {{"A sample clearance flag",
      "A label lawyer says your newest production uses an uncleared sample.",
      {{{"clear", "Pay to clear it", "Spend cash and keep your reputation clean.", 8'000},
        {"ship", "Ship it anyway", "Save the money; the owners may notice."}}}},
     {"The artist disputes a delivery",
      "The client says the final mix is not what was agreed and wants an answer.",
      {{{"refund", "Refund the work", "Lose the production; your reputation holds."},
        {"hold", "Hold your ground", "The fee stays yours; the word may travel."}}}},
     {"An offer for your newest beat",
      "A label wants to buy your newest unreleased production outright.",
      {{{"sell", "Sell it outright", "A big check today; the royalties go away."},
        {"retain", "Keep publishing it", "The royalties double instead."}}}},
     {"Creative differences",
      "One of your staff disagrees with the direction of the next production.",
      {{{"reconcile", "Sit them out", "Pay a wage and win their loyalty back.", RECONCILE_COST},
        {"replace", "Let them go", "The seat frees up; chemistry suffers."}}}}}};

// Each of them comes several times a year: told in turns.
inline constexpr std::array<std::array<std::string_view, 3>, EVENTS.size()> TELLINGS{
    {{EVENTS[0].text,
      "Somebody's uncle played that trumpet in 1974, and the family has heard your newest production.",
      "Two bars of your newest production are older than the client, and a letter asks who was asked."},
     {EVENTS[1].text, "The client has played the mix in three cars, and it was a different song in each.",
      "The client's manager misses a bass line that nobody ever ordered."},
     {EVENTS[2].text,
      "A label wants your newest production for itself, and has already moved the furniture for it.",
      "Somebody from a label hummed your newest production in a lift. Now they want to own it."},
     {EVENTS[3].text, "Half the studio wants more drums, and one of your staff has packed a bag.",
      "One of your staff has stopped saying good morning. It's about the next production."}}};

} // namespace game::producer_career::catalog
