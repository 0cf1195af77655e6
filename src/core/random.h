// Chance. `chance()` is the one source for everything that needn't happen the same way twice; a week or a page that
// must replay draws from a generator of its own, started from slot, week and ids.
//
//     int64_t luck = chance().integer(1, 100);
//     ChartRandom random(who * 104729 + abs);
//
// One draw a statement: C++ doesn't fix the order in which arguments are computed.
#pragma once

#include <cmath>
#include <cstddef>
#include <cstdint>
#include <initializer_list>

namespace game {

class Random {
public:
    virtual ~Random() = default;
    virtual double fraction() = 0; // from 0 to below 1
    // A whole number from a to b, both included.
    int64_t integer(int64_t a, int64_t b) {
        int64_t drawn = a + int64_t(std::floor(fraction() * double(b - a + 1)));
        return drawn > b ? b : drawn;
    }
    // One element of a list that isn't empty.
    template <class List>
    auto& pick(List& list) {
        return list[size_t(integer(0, int64_t(list.size()) - 1))];
    }
};

// The minimal-standard generator, as the simulated scene uses it.
class ChartRandom : public Random {
public:
    explicit ChartRandom(int64_t seed) : state((seed % 2147483646 + 2147483646) % 2147483646 + 1) {}
    double fraction() override {
        state = state * 16807 % 2147483647;
        return double(state) / 2147483647.0;
    }

private:
    int64_t state;
};

// The same generator with another start and five values thrown away, as the social worlds use it.
class SeededRandom : public Random {
public:
    explicit SeededRandom(int64_t seed) : state((seed % 2147483647 + 2147483647) % 2147483647) {
        if (state == 0) state = 2147483646;
        for (int i = 0; i < 5; i++) fraction();
    }
    double fraction() final {
        state = state * 16807 % 2147483647;
        return double(state) / 2147483647.0;
    }

private:
    int64_t state;
};

Random& chance(); // seeded from the clock
// For tests and scripts: the same luck every time ...
void seedChance(uint64_t seed);
// ... and the next values of `fraction`, before it goes on as usual. A new list replaces what is left of the old
// one.
void scriptChance(std::initializer_list<double> fractions);

} // namespace game
