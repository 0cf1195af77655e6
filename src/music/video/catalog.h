// What videos can be made of: kinds, concepts, themes, places, casts and directors, and what can happen on the set.
#pragma once

#include "career/genres.h"
#include "career/platform.h"

#include <array>
#include <cstdint>
#include <string_view>

namespace game::video::catalog {

using Fit = genres::PerGenre<int>; // 1 poor, 2 fair, 3 great

struct Kind {
    std::string_view key, name;
    int weeks;     // 0: made at once
    int64_t price; // 0: the plan has its own
    std::string_view note;
};
inline constexpr std::array<Kind, 4> KINDS{
    {{"music", "Music video", 2, 0,
      "Your full official video: concept, theme, location, cast and a director. Builds fans, popularity and "
      "subscribers."},
     {"lyric", "Lyric video", 0, 2500, "Cheap and instant: a small boost. Every single can have one."},
     {"live", "Live session", 1, 18'000,
      "A filmed live performance. Needs your skills; builds your fans' loyalty more than reach."},
     {"short", "Short clip", 0, 300,
      "15 seconds for TicTok or InstaGraph. Can go viral and lift the song's streams for weeks."}}};

struct Concept {
    std::string_view key, name;
    double cost; // times the production
    int base, weeks;
    Fit fit;
};
inline constexpr std::array<Concept, 8> CONCEPTS{{{"performance", "Performance", 1, 50, 1, {2, 2, 3, 2, 3, 3}},
                                                  {"story", "Story", 1.4, 58, 2, {3, 3, 2, 3, 2, 2}},
                                                  {"dance", "Dance", 1.3, 55, 2, {3, 3, 1, 2, 1, 1}},
                                                  {"animated", "Animated", 1.6, 60, 3, {2, 3, 2, 1, 2, 2}},
                                                  {"onetake", "One-take", 1.2, 56, 1, {2, 2, 3, 2, 2, 3}},
                                                  {"viral", "Low-budget viral", 0.4, 42, 1, {3, 2, 2, 2, 2, 1}},
                                                  {"documentary", "Documentary", 1.1, 52, 2, {3, 1, 2, 3, 2, 3}},
                                                  {"artfilm", "Art film", 1.8, 62, 3, {1, 2, 2, 1, 2, 3}}}};

struct Theme {
    std::string_view key, name;
    Fit fit;
    double risk = 0; // of a stir before the video is out
};
inline constexpr std::array<Theme, 10> THEMES{{{"love", "Love", {2, 3, 2, 3, 1, 3}},
                                               {"heartbreak", "Heartbreak", {2, 3, 3, 3, 2, 3}},
                                               {"party", "Party", {3, 3, 2, 2, 1, 1}},
                                               {"street", "Street", {3, 1, 2, 1, 2, 2}},
                                               {"luxury", "Luxury", {3, 3, 1, 1, 1, 2}},
                                               {"fantasy", "Fantasy", {1, 3, 2, 1, 3, 2}},
                                               {"retro", "Retro", {2, 2, 3, 3, 2, 3}},
                                               {"futuristic", "Futuristic", {2, 3, 2, 1, 3, 1}},
                                               {"dark", "Dark / horror", {2, 1, 3, 1, 3, 1}, 0.25},
                                               {"social", "Social message", {3, 2, 3, 2, 2, 2}}}};

struct Location {
    std::string_view key, name;
    int64_t cost;
    int flair, weeks;
    double weather; // chance that it stops the shoot
};
inline constexpr std::array<Location, 8> LOCATIONS{{{"studio", "Studio set", 5000, 0, 0, 0},
                                                    {"streets", "City streets", 12'000, 4, 0, 0.15},
                                                    {"desert", "Desert", 40'000, 7, 1, 0.05},
                                                    {"beach", "Beach", 30'000, 6, 0, 0.3},
                                                    {"mansion", "Mansion", 60'000, 6, 0, 0},
                                                    {"club", "Club", 15'000, 3, 0, 0},
                                                    {"abroad", "Abroad", 90'000, 9, 1, 0.15},
                                                    {"stadium", "Stadium", 150'000, 10, 0, 0.1}}};

// What a diary says of a week in which nothing goes wrong, by concept and by location.
struct QuietWeek {
    std::string_view of, text;
};
inline constexpr std::array<QuietWeek, 40> QUIET_WEEKS{
    {{"performance", "The band mimed for eleven hours. Nobody will know."},
     {"performance", "\"One more from the top,\" said the director. Nine times."},
     {"story", "The villain's moustache came off in the key scene. It stays off."},
     {"story", "Shot scene twelve before scene three. Everybody cried on time."},
     {"dance", "Eight counts of eight, all day. The knees have filed a complaint."},
     {"dance", "The choreographer smiled once. We have it on film."},
     {"animated", "Four hundred drawings today. In one of them you blink."},
     {"animated", "You are blue now. The director says it is about feelings."},
     {"onetake", "Take nineteen was perfect until somebody sneezed."},
     {"onetake", "Rehearsed the walk all day. It is a good walk."},
     {"viral", "Shot on a cousin's camera. It looks like it, and that is the idea."},
     {"viral", "The idea was free. The cake for scene two was not."},
     {"documentary", "The camera came along to lunch. Lunch was not good."},
     {"documentary", "They interviewed your first teacher. Most of it has to go."},
     {"artfilm", "Filmed a chair for three hours. The chair was wonderful."},
     {"artfilm", "Nobody knows what the egg means. Everybody nodded."},
     {"studio", "The set is up. From the right side it even looks expensive."},
     {"studio", "Fourteen takes in front of the same wall. The twelfth had something."},
     {"studio", "Somebody leaned on the skyline. It is standing again."},
     {"streets", "Half the block watched. The other half wanted to be in it."},
     {"streets", "A bus drove through the best take. The director says it stays."},
     {"streets", "Night shoot. The neighbours know the chorus by now."},
     {"desert", "Sand in the cameras, sand in the sandwiches. The light was worth it."},
     {"desert", "Up at four for a sunrise of six minutes. Got it."},
     {"desert", "Nothing for forty miles but us and a very loud playback."},
     {"beach", "Golden light until eight, and one shoe lost to the tide."},
     {"beach", "A seagull has more screen time than the second lead."},
     {"beach", "Three takes in the water. The water was not warm."},
     {"mansion", "Nobody may sit on anything. All of it looks wonderful."},
     {"mansion", "The owner dropped by to count the vases. All there."},
     {"mansion", "Shot the staircase from every side it has."},
     {"club", "A night club at nine in the morning. With smoke, it works."},
     {"club", "Two hundred extras danced to silence for half the day."},
     {"club", "The mirror ball got its own lighting crew."},
     {"abroad", "The crew landed; most of the cases did, too."},
     {"abroad", "Found an alley that wasn't in the plan. It is now."},
     {"abroad", "Everybody here hums the hook. Nobody knows what it says."},
     {"stadium", "Sixty thousand empty seats, and still a case of nerves."},
     {"stadium", "The helicopter found its way back on the third try."},
     {"stadium", "All the floodlights at once. They saw us from the airport."}}};

struct Cast {
    std::string_view key, name;
    int64_t cost;
    int quality;
    bool needsFeature = false; // on the song
};
inline constexpr std::array<Cast, 4> CASTS{{{"none", "Just you", 0, 0},
                                            {"dancers", "Dancers", 20'000, 4},
                                            {"actor", "An actor", 75'000, 7},
                                            {"cameo", "A featured cameo", 0, 9, true}}};

struct Director {
    std::string_view name;
    int sex; // 1 a man, 2 a woman
    int64_t price;
    double dir; // how much further the video reaches
};
inline constexpr std::array<Director, 27> DIRECTORS{{{"Kip Dunmorrow", 1, 150, 1.02},
                                                     {"Zella Farrowby", 2, 380, 1.035},
                                                     {"Otis Penhallock", 1, 640, 1.05},
                                                     {"Marisol Teaguely", 2, 2800, 1.11},
                                                     {"Bram Okonsby", 1, 5850, 1.19},
                                                     {"Lettie Vancemoor", 2, 8200, 1.23},
                                                     {"Dario Fenwickle", 1, 16'500, 1.28},
                                                     {"Ines Callowell", 2, 39'000, 1.45},
                                                     {"Tobias Rourkelind", 1, 58'000, 1.56},
                                                     {"Yuna Haldane-Oki", 2, 78'500, 1.68},
                                                     {"Cosmo Vargandi", 1, 125'000, 1.94},
                                                     {"Priscilla Oduyemba", 2, 190'000, 2.1},
                                                     {"Milo Strandquill", 1, 275'000, 2.35},
                                                     {"Odette Marchbanner", 2, 465'000, 2.8},
                                                     {"Ravi Castellanor", 1, 775'000, 3.15},
                                                     {"Greta Hollenquist", 2, 1'450'000, 3.65},
                                                     {"Lucian Abarrow", 1, 1'855'000, 3.95},
                                                     {"Saoirse Pellmane", 2, 2'200'000, 4},
                                                     {"Enzo Whitlockery", 1, 2'575'000, 4.2},
                                                     {"Naoko Verhaest", 2, 4'100'000, 4.8},
                                                     {"Theo Blackmantle", 1, 5'900'000, 5.2},
                                                     {"Camille Derovaux", 2, 7'250'000, 5.7},
                                                     {"Anselm Quayebridge", 1, 9'500'000, 5.95},
                                                     {"Imogen Starkvale", 2, 12'000'000, 6.4},
                                                     {"Viktor Lazenne", 1, 17'500'000, 6.8},
                                                     {"Aurelio Montserrand", 1, 37'500'000, 12},
                                                     {"Delphine Okarro", 2, 60'000'000, 15}}};

struct Split {
    int key; // per cent of the budget that go into the production; marketing gets the rest
    std::string_view name;
};
inline constexpr std::array<Split, 4> SPLITS{
    {{25, "25 / 75"}, {50, "50 / 50"}, {75, "75 / 25"}, {100, "All production"}}};

struct Budget {
    double key; // times the director's fee
    std::string_view name;
};
inline constexpr std::array<Budget, 4> BUDGETS{{{0.5, "Tight"}, {1, "Standard"}, {2, "Big"}, {4, "Blockbuster"}}};

enum class When { ANY, WEATHER, OUTSIDE, DANCERS, DARK };
struct Choice {
    std::string_view label;
    double cost = 0; // part of the production
    int quality = 0, weeks = 0;
    double marketing = 0;
    double scandal = 0; // chance of a backlash
};
struct Event {
    std::string_view key, text;
    When when;
    std::array<Choice, 2> choices;
};
inline constexpr double EVENT_CHANCE = 0.55; // in a week of shooting
inline constexpr std::array<Event, 8> EVENTS{
    {{"rain",
      "Rain on set. The forecast says it will not stop this week.",
      When::WEATHER,
      {{{.label = "Wait a week", .weeks = 1}, {.label = "Shoot anyway", .quality = -6}}}},
     {"injury",
      "A lead dancer twisted an ankle in rehearsal.",
      When::DANCERS,
      {{{.label = "Recast", .cost = 0.08}, {.label = "Cut the dance", .quality = -5}}}},
     {"cameo",
      "A big name heard about the shoot and offers to appear.",
      When::ANY,
      {{{.label = "Say yes", .quality = 6, .marketing = 0.2}, {.label = "Keep the vision", .quality = 1}}}},
     {"permit",
      "The location's permit was pulled at the last minute.",
      When::OUTSIDE,
      {{{.label = "Pay the fine", .cost = 0.1}, {.label = "Move to a studio", .quality = -4}}}},
     {"viral_set",
      "A clip from the set is going viral before the video is even out.",
      When::ANY,
      {{{.label = "Lean into it", .marketing = 0.3}, {.label = "Ask fans to wait", .quality = 2}}}},
     {"overbudget",
      "The shoot is running over budget.",
      When::ANY,
      {{{.label = "Pay the difference", .cost = 0.2}, {.label = "Cut scenes", .quality = -5}}}},
     {"reshoot",
      "The director wants to reshoot the final scene.",
      When::ANY,
      {{{.label = "Reshoot", .cost = 0.15, .quality = 7, .weeks = 1}, {.label = "Keep what we have"}}}},
     {"controversy",
      "Early stills are causing a stir. Some call the imagery too much.",
      When::DARK,
      {{{.label = "Keep it", .marketing = 0.4, .scandal = 0.35}, {.label = "Tone it down", .quality = -3}}}}}};

// ---- short clips

struct Hook {
    std::string_view key, name;
    double viral;
    int weeks; // for which it lifts the song
};
inline constexpr std::array<Hook, 5> HOOKS{{{"dance", "Dance challenge", 1.6, 5},
                                            {"bts", "Behind the scenes", 0.7, 2},
                                            {"lipsync", "Lip-sync", 1, 3},
                                            {"snippet", "Snippet tease", 1.1, 3},
                                            {"trend", "Trend sound", 1.4, 4}}};

inline constexpr Platform CLIPS_ON[] = {Platform::TICTOK, Platform::INSTAGRAPH};
constexpr Platform clipOn(std::string_view id) { return platformOf(id).value_or(Platform::TICTOK); } // as kept

// The part of the song that a clip plays.
struct Moment {
    std::string_view name;
    double factor;
};
inline constexpr std::array<Moment, 4> MOMENTS{
    {{"Intro", 0.9}, {"The hook", 1.15}, {"The bridge", 1}, {"Outro", 0.8}}};
inline constexpr int THE_HOOK = 2; // counted from 1

// ---- what many views bring

struct Plaque {
    std::string_view name;
    int64_t views;
};
inline constexpr std::array<Plaque, 3> PLAQUES{
    {{"SILVER PLAY", 100'000'000}, {"GOLD PLAY", 1'000'000'000}, {"DIAMOND PLAY", 5'000'000'000}}};
inline constexpr std::array<int64_t, 3> MILESTONES{10'000'000, 100'000'000, 1'000'000'000};

// The entry with that key, or nullptr.
template <class List>
constexpr auto find(const List& list, std::string_view key) -> decltype(list.data()) {
    for (const auto& each : list)
        if (each.key == key) return &each;
    return nullptr;
}

} // namespace game::video::catalog
