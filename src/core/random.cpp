#include "core/random.h"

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
        return double(generator() >> 11) * 0x1p-53; // not the library's distribution, which differs by machine
    }
    std::mt19937_64 generator{std::random_device{}()};
    std::deque<double> script;
};

Chance source;

} // namespace

Random& chance() { return source; }

void seedChance(uint64_t seed) {
    source.generator.seed(seed);
    source.script.clear();
}

void scriptChance(std::initializer_list<double> fractions) { source.script = fractions; }

} // namespace game
