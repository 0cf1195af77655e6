/*
 * Holds the shared source of chance, which plays scripted values before generated ones, and the
 * mixing of seeds for scattered.
 */
#include "core/random.h"

#include "core/scattered.h"

#include <deque>
#include <random>

namespace game {

namespace {

class Chance : public Random {
public:
    double fraction() override {
        if (!script.empty()) {
            double next = script.front();
            script.pop_front();
            return next;
        }
        // The upper 53 bits, as many as a double holds exactly, times 2 to the power of -53: the
        // result stays below 1.
        return double(generator() >> 11) * 0x1p-53; // not the library's distribution, which differs by machine
    }
    std::mt19937_64 generator{std::random_device{}()};
    std::deque<double> script;
};

Chance source;

} // namespace

ChartRandom scattered(int64_t seed) {
    // Unsigned, so that overflow wraps; multiplying carries differences upwards, and the shifts
    // bring them back down.
    uint64_t mixed = uint64_t(seed) * 0x9e3779b97f4a7c15;
    mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
    mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
    return ChartRandom(int64_t((mixed ^ (mixed >> 31)) % 2147483646));
}

Random& chance() { return source; }

void seedChance(uint64_t seed) {
    source.generator.seed(seed);
    // Otherwise leftover scripted values would come before the newly seeded ones.
    source.script.clear();
}

void scriptChance(std::initializer_list<double> fractions) { source.script = fractions; }

} // namespace game
