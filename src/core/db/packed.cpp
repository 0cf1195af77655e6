#include "core/db/packed.h"

#include <algorithm>
#include <bit>
#include <cstring>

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

// SQLite writes a value of the same length over the one before, page by page, and else gives the pages back and
// looks for new ones. What is filled in reads as a number without an end, which doesn't count.
void fill(std::string& value) {
    constexpr size_t SHORT = 4096, STEP = 1024; // bytes
    if (value.size() > SHORT) value.resize((value.size() + STEP - 1) / STEP * STEP, char(0x80));
}

static constexpr uint64_t HIGHEST = 0x8080808080808080u; // the highest bits of eight bytes

// The last byte of a number is the one without the highest bit.
size_t count(std::string_view value) {
    size_t count = 0, next = 0;
    for (uint64_t eight = 0; next + sizeof eight <= value.size(); next += sizeof eight) {
        std::memcpy(&eight, value.data() + next, sizeof eight);
        count += ((~eight & HIGHEST) >> 7) * 0x0101010101010101u >> 56; // the sum of the bytes
    }
    for (; next < value.size(); next++) count += !(value[next] & 0x80);
    return count;
}

static int64_t withSign(uint64_t number) { return int64_t(number >> 1 ^ (~(number & 1) + 1)); }

void take(std::string_view& value, std::span<int64_t> numbers) {
    const char *next = value.data(), *end = next + value.size();
    for (int64_t& result : numbers) {
        uint64_t number = 0;
        if (std::endian::native == std::endian::little && end - next >= 8) {
            // Eight bytes at once: those that belong to the number move together, in pairs, then in fours.
            std::memcpy(&number, next, 8);
            if (uint64_t last = ~number & HIGHEST) {
                next += std::countr_zero(last) / 8 + 1;
                number &= last ^ (last - 1);
                number = (number & 0x007f007f007f007fu) | (number & 0x7f007f007f007f00u) >> 1;
                number = (number & 0x00003fff00003fffu) | (number & 0x3fff00003fff0000u) >> 2;
                number = (number & 0x000000000fffffffu) | (number & 0x0fffffff00000000u) >> 4;
                result = withSign(number);
                continue;
            }
        }
        number = uint64_t(*next & 0x7f);
        for (int shift = 7; *next++ & 0x80; shift += 7)
            if (shift < 64) number |= uint64_t(*next & 0x7f) << shift;
        result = withSign(number);
    }
    value.remove_prefix(size_t(next - value.data()));
}

} // namespace game::db::packed
