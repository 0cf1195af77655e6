#include "music/origins/model.h"

#include <cmath>

namespace game::origins::model {

namespace {
double oneDecimal(double value) { return std::floor(value * 10 + 0.5) / 10; }
} // namespace

double nostalgia(int age) {
    double distance = (age - 25) / 9.0;
    return 1 + 0.6 * std::exp(-distance * distance);
}

double factor(std::string_view kind, int age, double power) {
    double part = power / 1000;
    if (kind == REMIX) return 1.08;
    if (kind == OFFICIAL) return 1 + 0.4 * part;
    return kind == COVER ? nostalgia(age) * (0.9 + 0.3 * part) : 1;
}

double royalty(std::string_view kind) { return kind == COVER ? ROYALTY : 0; }
double lyrics(double power) { return oneDecimal(5 + 5 * power / 1000); }
double remixLuck(double luck, Random& random) { return oneDecimal(luck * (0.6 + 0.4 * random.fraction())); }
bool canOfficial(int relationship) { return relationship >= OFFICIAL_RELATIONSHIP; }

} // namespace game::origins::model
