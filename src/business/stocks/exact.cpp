#include "business/stocks/exact.h"

#include <cmath>

// Only operations that every processor rounds alike are used here.
namespace game::stocks::exact {

namespace {
// ln 2 in two parts: the first one times a whole number has no rounding error.
constexpr double LN2_HIGH = 0x1.62e42feep-1, LN2_LOW = 0x1.a39ef35793c76p-33, SQRT_HALF = 0x1.6a09e667f3bcdp-1;
} // namespace

double log(double x) {
    int exponent = 0;
    double m = std::frexp(x, &exponent); // from a half to 1
    if (m < SQRT_HALF) {
        m *= 2;
        exponent--;
    }
    double s = (m - 1) / (m + 1), square = s * s, sum = 0;
    for (int n = 23; n >= 3; n -= 2) sum = (sum + 1.0 / n) * square;
    return exponent * LN2_HIGH + (exponent * LN2_LOW + 2 * s * sum + 2 * s);
}

double exp(double x) {
    if (x < -740) return 0;
    if (x > 709) x = 709;
    double k = std::floor(x / (LN2_HIGH + LN2_LOW) + 0.5), rest = x - k * LN2_HIGH - k * LN2_LOW, sum = 1;
    for (int n = 14; n >= 1; n--) sum = 1 + sum * rest / n;
    return std::ldexp(sum, int(k));
}

double pow(double base, double exponent) { return exp(exponent * log(base)); }

double cosOfTurn(double part) {
    part -= std::floor(part);
    if (part > 0.5) part = 1 - part;
    bool negative = part > 0.25;
    if (negative) part = 0.5 - part;
    // In the upper half of the quarter the sine of what is missing is the more exact way.
    bool sine = part > 0.125;
    double angle = 6.283185307179586476925 * (sine ? 0.25 - part : part), square = angle * angle, sum = 1;
    for (int n = sine ? 17 : 16; n >= 2; n -= 2) sum = 1 - sum * square / (n * (n - 1));
    if (sine) sum *= angle;
    return negative ? -sum : sum;
}

} // namespace game::stocks::exact
