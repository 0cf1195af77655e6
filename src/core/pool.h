// Lines that the world says by chance, one of them at a time:
//
//     constexpr Pool<2> THANKS({"Thanks!", "Too kind"});
//     constexpr Pool<2, 1> GREETINGS({"Hello", "Good morning", "You again"}); // the last one is spare
//     std::string text(THANKS.pick(random));
//
// Spare lines are said when the drawn one has been heard lately. A missing or doubled line doesn't build.
#pragma once

#include "core/random.h"

#include <set>
#include <string_view>

namespace game {

template <size_t SIZE, size_t SPARE = 0>
struct Pool {
    consteval Pool(const char* const (&lines)[SIZE + SPARE]) {
        for (size_t i = 0; i < size(); i++) {
            if (!lines[i] || !*lines[i]) throw "a line is missing";
            all[i] = lines[i];
            for (size_t j = 0; j < i; j++)
                if (all[j] == all[i]) throw "a line stands there twice";
        }
    }
    static constexpr size_t size() { return SIZE + SPARE; }
    constexpr std::string_view operator[](size_t i) const { return all[i]; }

    std::string_view pick(Random& random) const { return all[draw(random)]; }
    // The same draw, then on to a line that hasn't been said, a spare one first; when all have, it says that one
    // again.
    std::string_view pick(Random& random, std::set<std::string_view>& said) const {
        size_t drawn = draw(random);
        if (said.insert(all[drawn]).second) return all[drawn];
        for (size_t i = 0, first = drawn * SPARE / SIZE; i < SPARE; i++)
            if (std::string_view line = all[SIZE + (first + i) % SPARE]; said.insert(line).second) return line;
        for (size_t i = 1; i < SIZE; i++)
            if (std::string_view line = all[(drawn + i) % SIZE]; said.insert(line).second) return line;
        return all[drawn];
    }

private:
    static size_t draw(Random& random) { return size_t(random.integer(0, int64_t(SIZE) - 1)); }

    std::string_view all[SIZE + SPARE];
};

} // namespace game
