// Lines that the world says by chance, one of them at a time:
//
//     constexpr Pool<2> THANKS({"Thanks!", "Too kind"});
//     std::string text(THANKS.pick(random));
//
// A missing or doubled line doesn't build.
#pragma once

#include "core/random.h"

#include <set>
#include <string_view>

namespace game {

template <size_t SIZE>
struct Pool {
    consteval Pool(const char* const (&lines)[SIZE]) {
        for (size_t i = 0; i < SIZE; i++) {
            if (!lines[i] || !*lines[i]) throw "a line is missing";
            all[i] = lines[i];
            for (size_t j = 0; j < i; j++)
                if (all[j] == all[i]) throw "a line stands there twice";
        }
    }
    static constexpr size_t size() { return SIZE; }
    constexpr std::string_view operator[](size_t i) const { return all[i]; }

    std::string_view pick(Random& random) const { return all[size_t(random.integer(0, int64_t(SIZE) - 1))]; }
    // The same draw, then on to a line that hasn't been said; when all have, it says that one again.
    std::string_view pick(Random& random, std::set<std::string_view>& said) const {
        size_t drawn = size_t(random.integer(0, int64_t(SIZE) - 1));
        for (size_t i = 0; i < SIZE; i++)
            if (std::string_view line = all[(drawn + i) % SIZE]; said.insert(line).second) return line;
        return all[drawn];
    }

private:
    std::string_view all[SIZE];
};

} // namespace game
