#include "music/requests/model.h"

#include <algorithm>
#include <array>

namespace game::requests::model {

Bases bases(double tier) {
    struct Row {
        double tier;
        Bases bases;
    };
    static constexpr std::array<Row, 18> ROWS{{{5, {16, 18}},
                                               {4.75, {14, 16}},
                                               {4.5, {13, 14}},
                                               {4.25, {12, 12}},
                                               {4, {11, 10}},
                                               {3.75, {10, 10}},
                                               {3.5, {10, 10}},
                                               {3.25, {10, 10}},
                                               {3, {10, 10}},
                                               {2.75, {10, 10}},
                                               {2.5, {10, 9}},
                                               {2.25, {10, 9}},
                                               {2, {8.5, 8}},
                                               {1.75, {6.5, 7}},
                                               {1.5, {5.5, 6}},
                                               {1.25, {4, 5}},
                                               {1, {3, 4}},
                                               {0, {2.5, 3}}}};
    return std::ranges::find_if(ROWS, [tier](const Row& row) { return row.tier <= tier; })->bases;
}

double canPay(double price, int64_t offer) { return price * double(offer) * 0.1 * 0.5; }

} // namespace game::requests::model
