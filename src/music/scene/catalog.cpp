#include "music/scene/catalog.h"

#include "core/difficulty/profiles.h"
#include "music/listeners/lifecycle.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string_view>

namespace game::scene::catalog {

namespace {

constexpr int SONG_LIFE = 40;
constexpr int ALBUM_LIFE = 100;

constexpr double ALBUM_SECOND_WEEK = 0.42;
constexpr double ALBUM_FADE = 0.93;
constexpr double ALBUM_FLOOR = 0.07;
constexpr double ALBUM_BASE = 3000;
constexpr double ALBUM_SPAN = 175'000;

constexpr std::array<std::string_view, 20> FIRST{
    "Midnight", "Golden", "Broken",  "Silent", "Velvet",   "Electric", "Hollow", "Crimson", "Lonely",  "Wild",
    "Paper",    "Frozen", "Burning", "Faded",  "Restless", "Neon",     "Bitter", "Holy",    "Distant", "Reckless"};
constexpr std::array<std::string_view, 20> NOUN{
    "Hearts", "Highway", "Summer",  "Ghosts", "Letters", "Rain",  "Mirror", "Kingdom", "Fever", "Skyline",
    "River",  "Promise", "Thunder", "Roses",  "Shadows", "Money", "Harbor", "Dreams",  "Motel", "Gravity"};
constexpr std::array<std::string_view, 14> PHRASE{
    "Call Me Back",   "No Sleep",       "Last Train Home", "Stay Gone",     "Two Cups Down",
    "Not Your Fault", "Back To Zero",   "Sunday Again",    "Watch Me",      "Leave The Light",
    "Half Awake",     "One More Round", "Outside",         "Kiss The Floor"};

template <size_t N>
std::string_view pick(Random& random, const std::array<std::string_view, N>& pool) {
    return pool[random.integer(1, N) - 1];
}

std::array<double, SONG_LIFE> songCurves() {
    // The scene's songs fade as those of a Medium career, whatever the player's level.
    const auto& medium = difficulty::profiles::get(0.6);
    std::array<double, SONG_LIFE> curve;
    for (int age = 0; age < SONG_LIFE; age++)
        curve[age] = 0.55 * listeners::lifecycle::fanFresh(age, medium) +
                     0.45 * listeners::lifecycle::casualFresh(age, medium);
    double top = *std::max_element(curve.begin(), curve.end());
    for (double& value : curve) value /= top;
    return curve;
}

} // namespace

double songCurve(int age) {
    static const std::array<double, SONG_LIFE> CURVE = songCurves();
    return age < 0 || age >= SONG_LIFE ? 0 : CURVE[age];
}

double albumCurve(int age) {
    if (age < 0 || age >= ALBUM_LIFE) return 0;
    if (age == 0) return 1;
    return std::max(ALBUM_FLOOR, ALBUM_SECOND_WEEK * std::pow(ALBUM_FADE, age - 1));
}

int64_t songStrength(double power) {
    return int64_t(std::floor(2'500'000 + std::pow(power / 1000, 0.6) * 15'000'000));
}

int64_t albumStrength(double power) {
    return int64_t(std::floor(ALBUM_BASE + std::pow(power / 1000, 0.6) * ALBUM_SPAN));
}

double albumBlockbuster(double power, double r) {
    if (power < 500 || r < 0.9) return 1;
    return 1 + 30 * (r - 0.9) * power / 1000;
}

std::string title(Random& random) {
    if (random.integer(1, 4) == 1) return std::string(pick(random, PHRASE));
    std::string first(pick(random, FIRST));
    return first + " " + std::string(pick(random, NOUN));
}

std::string title(Random& random, std::set<std::string>& taken) {
    std::string fresh = title(random);
    for (int draw = 0; draw < 40 && taken.contains(fresh); draw++) {
        if (draw < 10) {
            fresh = title(random);
            continue;
        }
        std::string_view one = pick(random, NOUN), other = pick(random, NOUN); // "Roses & Thunder"
        if (one != other) fresh = std::string(one) + " & " + std::string(other);
    }
    taken.insert(fresh);
    return fresh;
}

const Chart& chart(Kind kind) {
    static const Chart SONGS{Kind::SONGS, "songs",       "hot",        "chartsHistory",
                             "npc_songs", "heard_songs", 100,          SONG_LIFE,
                             0.07,        songCurve,     songStrength, [](double, double) { return 1.0; }};
    static const Chart ALBUMS{Kind::ALBUMS, "albums",   "hot200", "albumsHistory", "npc_albums",  "heard_albums",
                              200,          ALBUM_LIFE, 0.02,     albumCurve,      albumStrength, albumBlockbuster};
    return kind == Kind::SONGS ? SONGS : ALBUMS;
}

} // namespace game::scene::catalog
