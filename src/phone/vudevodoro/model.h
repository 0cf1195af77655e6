// The rules of the upload platform's scene: who comes, uploads, grows, quarrels, quits or breaks through. They know
// no database. Every draw comes from the generator that the caller hands in, in a fixed order, so that a world can
// be played again.
//
//     ScWorld world{.abs = 96336};
//     ChartRandom random(5);
//     model::seed(world, random);
//     for (const ScEvent& event : model::step(world, random, profile)) ...
#pragma once

#include "career/genres.h"
#include "core/random.h"

#include <algorithm>
#include <cstdint>
#include <deque>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace game::difficulty::profiles {
struct DifficultyProfile;
}

namespace game::vudevodoro {

inline constexpr int64_t PLAYER = 0; // among the artists; the others count from 1

enum Stage : int { BEDROOM = 1, BUZZING, RISING, BLOWING, SIGNED, PLATEAU, FADING, QUIT };

// All weeks here are the platform's own: year x 48 + week - 1, so that a week divided by 48 is its year. 0: never.
struct ScArtist {
    int64_t id = 0;
    std::string name, handle, genre, style, city;
    double talent = 0, consistency = 0, ambition = 0, network = 0, volatility = 0; // 0 to 1
    Stage stage = BEDROOM;
    double followers = 0, plays = 0;
    int lastUpload = 0, joined = 0, quitAt = 0;
    int64_t crew = 0; // the id of the artist who founded it
    double peak = 0;
    double momentum = 0; // plays of recent weeks, each counting half of the one after it
    int64_t beef = 0;    // with that artist
    int beefSince = 0;
    bool signed_ = false, broke = false; // to a label; into the charts
    // Only of the player, and not stored: listeners from outside, and what the algorithm makes of new tracks.
    double reach = 0, trust = 1;
    uint64_t stored = 0, counted = 0; // stand for what the save holds, 0 nothing; its counts by themselves
    uint64_t exact = 0;               // for the counts that `counted` was made from

    bool quit() const { return stage == QUIT; }
    bool player() const { return id == PLAYER; }
};

struct ScTrack {
    int64_t id = 0, artist = 0;
    std::string title, kind;
    double quality = 0;
    int64_t seed = 1; // of its cover, its waveform and its length
    int week = 0;     // of the upload
    double plays = 0, likes = 0, reposts = 0, comments = 0;
    double last = 0; // plays of the latest week
    bool hot = true; // it still earns plays
    int64_t feat = 0;
    double viral = 0; // multiplies the plays until that week; 0 if it never was
    int viralUntil = 0;
    int64_t song = 0; // the player's own one that it carries
    uint64_t stored = 0, counted = 0;
};

struct ScEvent {
    int abs = 0, hour = 0; // of the week, 0 to 167
    std::string kind;
    int64_t actor = 0, target = 0, track = 0;
    std::string text;
};

struct StyleWave {
    std::string style, genre;
    double heat = 0; // 0 to 1
    int born = 0;
    int peakAt = 20; // weeks after its birth
};

// Listeners from elsewhere who hear a track.
struct ScBoost {
    double audience = 0, share = 0.35;
    int untilAbs = 0; // the last week in which it counts
};

// Artists or tracks in the order of their ids. They keep their places in memory while others join.
template <class Row>
class ById {
public:
    Row* find(int64_t id) {
        if (rows.empty() || id < rows.front().id) return nullptr;
        size_t near = std::min(size_t(id - rows.front().id), rows.size() - 1); // there, unless one was dropped
        if (rows[near].id == id) return &rows[near];
        auto found =
            std::lower_bound(rows.begin(), rows.end(), id, [](const Row& a, int64_t b) { return a.id < b; });
        return found != rows.end() && found->id == id ? &*found : nullptr;
    }
    const Row* find(int64_t id) const { return const_cast<ById*>(this)->find(id); }
    Row& add(Row row) { // with an id below or above all others
        if (!rows.empty() && row.id < rows.front().id) return rows.emplace_front(std::move(row));
        return rows.emplace_back(std::move(row));
    }
    template <class Test>
    void drop(Test test) {
        std::erase_if(rows, test);
    }
    size_t size() const { return rows.size(); }
    auto begin() { return rows.begin(); }
    auto end() { return rows.end(); }
    auto begin() const { return rows.begin(); }
    auto end() const { return rows.end(); }

private:
    std::deque<Row> rows;
};

struct ScWorld {
    int abs = 0;   // this week
    int start = 0; // the week in which it opened
    int64_t seed = 1;
    ById<ScArtist> artists; // all there ever were
    ById<ScTrack> tracks;   // the hot ones
    std::vector<StyleWave> waves;
    int64_t nextArtist = 1, nextTrack = 1;
    std::vector<ScEvent> events; // of the latest step
    int breakthroughs = 0;
    int btYear = 0, btCount = 0; // those of a year
    std::vector<size_t> ranks;   // places of the artists, by their followers in the latest step
    // For the next step: who is simulated every week, and tracks with more listeners.
    std::set<int64_t> watch;
    std::map<int64_t, std::vector<ScBoost>> boosts;
};

namespace model {

inline constexpr std::array<const char*, 9> STAGE_NAMES{"",       "Bedroom", "Buzzing", "Rising", "Blowing up",
                                                        "Signed", "Plateau", "Fading",  "Quit"};
inline constexpr int POPULATION_START = 150, POPULATION_CAP = 400;
inline constexpr size_t FULL = 80;   // artists simulated every week; the others one week in four
inline constexpr int HOT_WEEKS = 16; // a track earns plays
inline constexpr struct { double buzzing = 800, rising = 8000, blowing = 80'000; } THRESHOLDS; // followers
inline constexpr double BREAKTHROUGH_FOLLOWERS = 100'000, BREAKTHROUGH_CHANCE = 0.035, VIRAL_CHANCE = 0.02;

// By chart genre.
inline const genres::PerGenre<std::vector<std::string>> STYLES{
    {{"Drill", "Trap", "Boom Bap", "Phonk", "Plugg", "Rage", "Jersey Club"},
     {"Hyperpop", "Bedroom Pop", "Synthpop", "Afrobeats", "Amapiano"},
     {"Emo", "Indie", "Punk", "Shoegaze"},
     {"Country Trap", "Folk", "Americana"},
     {"Metalcore", "Nu Metal", "Doom"},
     {"Lo-Fi", "Neo Soul", "Jazz Rap"}}};

double fresh(int age); // what a track still draws so many weeks after its upload

std::string handle(const std::string& name, Random&);
std::string handleOf(const std::string& name); // its small letters and digits, or "artist"

ScEvent& event(ScWorld&, const std::string& kind, int64_t actor, int64_t target, int64_t track,
               const std::string& text, Random&);

struct Known { // of a new artist
    double followers = 0;
    Stage stage = BEDROOM;
};
ScArtist& newArtist(ScWorld&, Random&, int abs, const std::optional<Known>& = {});

void seed(ScWorld&, Random&); // fills an empty world with its first artists

double wave(const ScWorld&, const std::string& style); // its heat, 0 while none runs

struct Upload { // what isn't left to chance
    std::optional<double> quality;
    std::string title;
    int64_t song = 0, feat = 0;
};
ScTrack& addTrack(ScWorld&, Random&, ScArtist&, const std::string& kind, const Upload& = {});

// One week. Answers what happened, which stays in `world.events` until the next one.
const std::vector<ScEvent>& step(ScWorld&, Random&, const difficulty::profiles::DifficultyProfile&);

} // namespace model
} // namespace game::vudevodoro
