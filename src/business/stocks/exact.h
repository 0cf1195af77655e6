// Logarithms, powers and cosines that are the same to the last digit on every machine. C libraries differ there,
// and a market that builds on its own past would drift apart.
#pragma once

namespace game::stocks::exact {

double log(double x); // x > 0
double exp(double x);
double pow(double base, double exponent); // base > 0
double cosOfTurn(double part);            // the cosine of so many whole turns

} // namespace game::stocks::exact
