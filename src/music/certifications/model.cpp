#include "music/certifications/model.h"

#include <charconv>
#include <cmath>

namespace game::certifications::model {

int multiple(double units) {
    // Rounded as a number text is: by the value the machine really holds, so that 1.95 millions are 1.9.
    char text[64];
    auto end = std::to_chars(text, text + sizeof text, units / 1'000'000, std::chars_format::fixed, 1).ptr;
    int whole = 0;
    std::from_chars(text, end, whole);
    return whole;
}

Award certify(const Scale& scale, int current, int64_t quantity, std::string_view title) {
    std::string name(title);
    if (quantity < scale.gold) return {};
    if (quantity < scale.platinum) return current == 0 ? Award{GOLD, "GOLD: " + name} : Award{};
    if (quantity >= scale.diamond) return current < DIAMOND ? Award{DIAMOND, "DIAMOND: " + name} : Award{};
    int times = multiple(double(quantity) / scale.streamsPerUnit);
    if (current >= times + 1 || current >= 10) return {};
    return {times + 1, std::to_string(times) + "x PLATINUM: " + name};
}

} // namespace game::certifications::model
