#include "core/db/packed.h"

namespace game::db::packed {

// Seven bits a byte, the lowest first, and the sign before them all: most numbers take two or three bytes.
void add(std::string& value, std::span<const int64_t> numbers) {
    for (int64_t number : numbers) {
        uint64_t left = uint64_t(number) << 1 ^ uint64_t(number >> 63);
        for (; left >= 0x80; left >>= 7) value += char(left | 0x80);
        value += char(left);
    }
}

std::vector<int64_t> read(const std::string& value) {
    std::vector<int64_t> numbers;
    numbers.reserve(value.size() / 2);
    uint64_t number = 0;
    int shift = 0;
    for (char next : value) {
        if (shift < 64) number |= uint64_t(next & 0x7f) << shift;
        shift += 7;
        if (next & 0x80) continue;
        numbers.push_back(int64_t(number >> 1 ^ (~(number & 1) + 1)));
        number = 0;
        shift = 0;
    }
    return numbers;
}

} // namespace game::db::packed
