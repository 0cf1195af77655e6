// Licences: films, games, adverts and trailers that want a song.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace game {
class Random;
}

namespace game::business::sync {

struct Kind {
    std::string_view name;
    double mult; // dollars for a stream of the song's best week
};
inline constexpr std::array<Kind, 4> KINDS{{{"FILM", 0.45}, {"GAME", 0.4}, {"ADVERT", 0.6}, {"TRAILER", 0.5}}};

inline constexpr int64_t MOST_PLAYS = 5'000'000; // that are paid for
inline constexpr int WEEKS_OPEN = 4;             // to answer
inline constexpr double HEAT = 1.2;              // that the song gains

double chance(size_t songs); // of an offer in a week, by the number of songs that could get one
bool eligible(int age, int64_t streams);
int64_t offer(Random&, const Kind&, double baseStreams, double pay = 1); // the fee

} // namespace game::business::sync
