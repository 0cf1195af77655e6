#include "core/db/packed.h"

#include <algorithm>

namespace game::db::packed {

static constexpr size_t LONGEST = 10; // bytes of a number

// Seven bits a byte, the lowest first, and the sign before them all: most numbers take two or three bytes.
void add(std::string& value, std::span<const int64_t> numbers) {
    char bytes[256];
    size_t count = 0;
    for (int64_t number : numbers) {
        uint64_t left = uint64_t(number) << 1 ^ uint64_t(number >> 63);
        for (; left >= 0x80; left >>= 7) bytes[count++] = char(left | 0x80);
        bytes[count++] = char(left);
        if (count + LONGEST <= sizeof bytes) continue;
        value.append(bytes, count);
        count = 0;
    }
    value.append(bytes, count);
}

std::vector<int64_t> read(const std::string& value) {
    // The last byte of a number is the one without the highest bit.
    std::vector<int64_t> numbers(size_t(std::ranges::count_if(value, [](char next) { return !(next & 0x80); })));
    const char* next = value.data();
    for (int64_t& result : numbers) {
        uint64_t number = uint64_t(*next & 0x7f);
        for (int shift = 7; *next++ & 0x80; shift += 7)
            if (shift < 64) number |= uint64_t(*next & 0x7f) << shift;
        result = int64_t(number >> 1 ^ (~(number & 1) + 1));
    }
    return numbers;
}

} // namespace game::db::packed
