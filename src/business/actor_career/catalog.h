// The film and television business: ranks, agents, kinds of jobs and roles, how a take can be played, what happens
// on a set, and who makes it all. The order of each list belongs to the draws that compose a week's auditions.
#pragma once

#include "business/sidecareer/catalog.h"

#include <array>
#include <string_view>

namespace game::actor_career::catalog {

using sidecareer::Rank;

inline constexpr int ACTING_TO_JOIN = 15, BOARD_SLOTS = 5;
inline constexpr int AUDITION_ENERGY = 20, PREPARE_ENERGY = 15, REHEARSE_ENERGY = 15;
inline constexpr int OFFER_WEEKS = 2;                  // that an answer stays on the board
inline constexpr int POST_WEEKS = 4, TV_GAP_WEEKS = 2; // from the wrap to the audience
inline constexpr int BOX_OFFICE_WEEKS = 10;
inline constexpr int FIRED_MOOD = 15; // of the director, below which a production lets go
inline constexpr int AWARDS_WEEK = 46;
inline constexpr int PHONED_IN = 38; // quality of a scene shot without the player

inline constexpr std::array<Rank, 7> RANKS{{{"Extra", 0},
                                            {"Bit Player", 60},
                                            {"Supporting Actor", 200},
                                            {"Lead", 500},
                                            {"Leading Star", 1100},
                                            {"A-List", 2200},
                                            {"Legend", 4000}}};

struct Agent {
    std::string_view name;
    int tier;
    double commission;
    int fee, minXp;
    std::string_view note;
};
inline constexpr std::array<Agent, 4> AGENTS{
    {{"No agent", 0, 0, 0, 0, "You find your own auditions: commercials, cameos, small parts."},
     {"Brightside Talent", 1, 0.10, 5'000, 0, "A local agency: studio films and sitcoms send them scripts."},
     {"Marlowe & Kent Agency", 2, 0.12, 60'000, 200,
      "A real talent agency: drama and streaming series, better odds, safer deals."},
     {"Crown Artists Group", 3, 0.15, 600'000, 1100,
      "The powerhouse: blockbusters, the best deals, the studio heads on speed dial."}}};

struct Type {
    std::string_view id, name, kind; // "ad", "tv" or "film"
    int acting, agent, pop;          // skill asked for, agent's tier and popularity needed
    int least, most;                 // episodes of a series; weeks of a shoot
    int minPay, maxPay;              // of the whole, or of an episode
    int backend;                     // most per cent of the box office
    int budget;
    double fame;
    int xp;
    bool callback;
    int options; // further seasons
};
inline constexpr std::array<Type, 9> TYPES{
    {{"commercial", "Commercial", "ad", 15, 0, 0, 1, 1, 2'000, 6'000, 0, 0, 0.5, 12, false, 0},
     {"cameo", "Music Video Cameo", "ad", 15, 0, 5, 1, 1, 3'000, 9'000, 0, 0, 0.8, 14, false, 0},
     {"guest", "TV Guest Spot", "tv", 22, 0, 0, 1, 2, 6'000, 20'000, 0, 0, 1, 20, false, 0},
     {"indie", "Indie Film", "film", 25, 0, 0, 3, 3, 15'000, 60'000, 4, 600'000, 1.5, 45, false, 0},
     {"sitcom", "Sitcom", "tv", 38, 1, 10, 13, 22, 15'000, 80'000, 0, 0, 2.5, 80, true, 3},
     {"studio", "Studio Film", "film", 42, 1, 20, 5, 5, 150'000, 600'000, 6, 30'000'000, 3, 110, true, 0},
     {"drama", "Drama Series", "tv", 55, 2, 25, 8, 13, 40'000, 220'000, 0, 0, 3, 140, true, 3},
     {"streaming", "Streaming Series", "tv", 62, 2, 35, 6, 10, 120'000, 550'000, 0, 0, 3.5, 170, true, 2},
     {"blockbuster", "Blockbuster", "film", 72, 3, 55, 8, 8, 2'000'000, 9'000'000, 8, 160'000'000, 6, 320, true,
      0}}};

struct Size {
    std::string_view id;
    double pay;
    int acting, scenes; // a week
    double xp, fame;
};
inline constexpr std::array<Size, 3> SIZES{
    {{"CAMEO", 0.35, -8, 1, 0.5, 0.35}, {"SUPPORTING", 1, 0, 2, 1, 0.7}, {"LEAD", 2.4, 10, 3, 1.8, 1.4}}};

struct Genre {
    std::string_view name, move; // the one that it asks for
};
inline constexpr std::array<Genre, 9> GENRES{{{"Drama", "EMOTION"},
                                              {"Comedy", "DELIVERY"},
                                              {"Action", "PRESENCE"},
                                              {"Thriller", "PRESENCE"},
                                              {"Romance", "EMOTION"},
                                              {"Crime", "DELIVERY"},
                                              {"Sci-Fi", "PRESENCE"},
                                              {"Horror", "EMOTION"},
                                              {"Musical", "DELIVERY"}}};

struct Approach {
    std::string_view id;
    int energy, base;
    double skill;
    int spread;
    std::string_view move, note;
};
inline constexpr std::array<Approach, 3> APPROACHES{
    {{"SAFE", 12, 38, 0.5, 6, "DELIVERY", "steady, close to what you can do"},
     {"METHOD", 26, 42, 0.6, 9, "EMOTION", "you live the part: better, but it costs"},
     {"IMPROVISE", 16, 30, 0.65, 24, "PRESENCE", "brilliant or a mess"}}};

inline constexpr std::array<std::string_view, 7> STUDIOS{
    "Starlight Pictures", "Northlight Studios", "Golden Hill Pictures", "Apex Films",
    "Sunset & Vine",      "Bluebird Features",  "Paragon Pictures"},
    NETWORKS{"NBX", "Flixnet", "HBX", "Pear TV+", "Amazone Prime Video", "Channel 9", "Huludo"},
    BRANDS{"Fizzle Cola", "Pear", "Velocity Motors", "Glow Skincare", "Burger Barn", "Nimbus Phones", "Sprintz"};
inline constexpr std::array<std::string_view, 3> OLD_NETWORKS{"NBX", "HBX", "Channel 9"}; // before the internet
inline constexpr std::array<std::string_view, 5> OLD_BRANDS{"Fizzle Cola", "Velocity Motors", "Glow Skincare",
                                                            "Burger Barn", "Sprintz"};
inline constexpr std::array<std::string_view, 5> INDIES{"Small Hours Films", "Lantern House", "Driftwood Pictures",
                                                        "Basement Reel", "Kite & Key"};
inline constexpr std::array<std::string_view, 14> DIRECTORS{
    "Ines Calloway",  "Viktor Halden",   "Mara Ostrander", "Julian Threlkeld", "Suki Narimoto",
    "Desmond Quarry", "Philippa Voss",   "Teo Marchetti",  "Ruth Ellingboe",   "Anders Kivela",
    "Camila Duarte",  "Wendell Prosper", "Noor Hakimzada", "Gideon Sharrow"},
    COSTARS{"Lena Marbury",   "Caspar Wynne",  "Odette Fairlie",  "Marlon Teague",   "Yuki Tanahara",
            "Bastian Crewe",  "Simone Adeyo",  "Felix Rowntree",  "Tamsin Hollis",   "Rafael Ibarro",
            "Greta Lindqvar", "Dominic Ashby", "Priyanka Solane", "Theodora Winslow"},
    OPENERS{"The Last", "Midnight",  "Crimson", "A Quiet",     "Broken",       "Beyond the", "Eleven Days of",
            "Paper",    "The Other", "Silver",  "Against the", "Her Father's", "Northbound", "Almost"},
    NOUNS{"Summer", "Highway",  "Kingdom",     "Harvest",    "Witness", "Horizon", "Verdict",
          "Waltz",  "Frontier", "Inheritance", "Lighthouse", "Storm",   "Alibi",   "Homecoming"};
inline constexpr std::array<std::string_view, 12> SERIES{"Precinct",  "Diner",  "Hospital", "Heights",
                                                         "Academy",   "Motel",  "District", "Harbor",
                                                         "Firehouse", "Estate", "Newsroom", "Avenue"};

// What an answer on the set changes.
struct Choice {
    std::string_view label, note;
    int mood = 0, rep = 0, energy = 0, popularity = 0, prep = 0, injuryRisk = 0;
};
struct Event {
    std::string_view name, text;
    std::array<Choice, 2> choices;
};
inline constexpr std::array<Event, 6> EVENTS{
    // the last one needs the internet
    {{"A co-star is late again",
      "{costar} has kept the crew waiting for the third morning running.",
      {{{.label = "SAY SOMETHING", .note = "The director nods at you. {costar} does not.", .mood = 4, .rep = -2},
        {.label = "LET IT GO", .note = "The crew likes you for it; the schedule slips.", .mood = -3, .rep = 2}}}},
     {"The director wants a stunt",
      "{director} wants you to do the jump yourself. No double.",
      {{{.label = "DO IT", .note = "The shot is in the trailer.", .mood = 8, .energy = -20, .injuryRisk = 25},
        {.label = "USE THE DOUBLE", .note = "Safe. {director} sighs.", .mood = -4}}}},
     {"A paparazzo on set",
      "Photos of your costume leak. The studio is furious.",
      {{{.label = "POST A TEASER", .note = "The fans love it. The studio does not.", .mood = -5, .popularity = 1},
        {.label = "STAY QUIET", .note = "The studio thanks you.", .mood = 2}}}},
     {"Script rewrite overnight",
      "New pages for tomorrow's scene arrived at 2 a.m.",
      {{{.label = "LEARN THEM ALL NIGHT", .note = "You walk in word perfect.", .energy = -15, .prep = 6},
        {.label = "WING IT", .note = "You'll find it on the day.", .prep = -4}}}},
     {"A clash with the director",
      "{director} and you see the character differently.",
      {{{.label = "DO IT THEIR WAY", .note = "Smooth, a little flat.", .mood = 6, .prep = -2},
        {.label = "FIGHT FOR YOUR CHOICE", .note = "It's your character now.", .mood = -8, .rep = 2, .prep = 6}}}},
     {"A scene goes viral",
      "A clip from the set is everywhere online.",
      {{{.label = "ENJOY IT", .note = "Your name trends for a day.", .popularity = 2},
        {.label = "KEEP FOCUSED", .note = "Back to work.", .mood = 2, .prep = 3}}}}}};

} // namespace game::actor_career::catalog
