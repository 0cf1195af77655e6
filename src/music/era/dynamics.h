// Booms and slumps of a genre: how one begins, what it does to the market while it runs, and when it is over.
#pragma once

#include "core/random.h"
#include "music/era/model.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace game::era::dynamics {

struct GenreMove {
    int64_t id = 0;
    std::string genre;
    bool boom = true;
    double strength = 0;
    int startAbs = 0;
    int length = 1; // weeks
    int cause = 1;  // number in the list of its kind
};

// A style that is hot on the upload platform.
struct StyleWave {
    std::string style, genre;
    double heat = 0;
};

std::optional<GenreMove> maybeStart(std::span<const GenreMove> active, const std::optional<model::Shares>&, Random&,
                                    int abs);

double multiplier(const GenreMove&, int abs);
model::PerGenre<double> pulls(std::span<const GenreMove>, int abs, std::span<const StyleWave>);

std::string_view cause(const GenreMove&);
std::string_view headline(const GenreMove&); // "#" stands for the genre, then for the cause
int weeksLeft(const GenreMove&, int abs);
bool finished(const GenreMove&, int abs);

} // namespace game::era::dynamics
