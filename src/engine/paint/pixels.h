// Ready pictures in memory and the small tools they share: hashes to find them by, whole-pixel boxes.
#pragma once

#include "engine/value.h"

#include <bit>
#include <cstring>
#include <memory>
#include <string_view>
#include <vector>

namespace engine {

// Mixes numbers and texts into one value that stands for all of them.
class Hash {
public:
    template <class... Parts>
    explicit Hash(const Parts&... parts) {
        (add(parts), ...);
    }
    template <class Number>
    requires std::is_arithmetic_v<Number> || std::is_enum_v<Number> Hash& add(Number number) {
        if constexpr (std::is_floating_point_v<Number>)
            mix(std::bit_cast<uint64_t>(double(number) + 0.0)); // -0 is 0
        else
            mix(uint64_t(number));
        return *this;
    }
    Hash& add(const Color& c) { return add(c.r).add(c.g).add(c.b).add(c.a); }
    Hash& add(Point p) { return add(p.x).add(p.y); }
    Hash& add(const Box& b) { return add(b.x).add(b.y).add(b.width).add(b.height); }
    Hash& add(std::string_view text) {
        add(text.size());
        for (; text.size() > 8; text.remove_prefix(8)) mix(word(text.data(), 8));
        mix(word(text.data(), text.size()));
        return *this;
    }
    operator uint64_t() const { return value_; }

private:
    static uint64_t word(const char* bytes, size_t count) {
        uint64_t result = 0;
        if (count) std::memcpy(&result, bytes, count);
        return result;
    }
    void mix(uint64_t more) {
        __extension__ using Wide = unsigned __int128;
        Wide product = Wide(value_ ^ more) * 0x9E3779B97F4A7C15ull;
        value_ = (uint64_t(product) ^ uint64_t(product >> 64)) + 0x632BE59BD9B4E019ull;
    }
    uint64_t value_ = 0x2545F4914F6CDD1Dull;
};

// Whole device pixels.
struct PixelBox {
    int left = 0, top = 0, right = 0, bottom = 0;
    bool empty() const { return left >= right || top >= bottom; }
    bool holds(const PixelBox& o) const {
        return o.left >= left && o.top >= top && o.right <= right && o.bottom <= bottom;
    }
    PixelBox cut(const PixelBox& o) const {
        return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right), std::min(bottom, o.bottom)};
    }
    bool operator==(const PixelBox&) const = default;
};

// Memory for pictures. It isn't set to anything before its first use, since most are written in full right after,
// and large blocks come in large pages: handing them out small page by small page can take longer than painting.
void* pictureMemory(size_t bytes);
void freePictureMemory(void* memory, size_t bytes);
void giveMemoryBack(); // what the heap holds without use, to other programs; takes longer than a frame

template <class T>
struct PictureMemory {
    using value_type = T;
    PictureMemory() = default;
    template <class Other>
    PictureMemory(const PictureMemory<Other>&) {}
    T* allocate(size_t count) { return static_cast<T*>(pictureMemory(count * sizeof(T))); }
    void deallocate(T* memory, size_t count) { freePictureMemory(memory, count * sizeof(T)); }
    void construct(T* place) { ::new (place) T; }
    void construct(T* place, const T& value) { ::new (place) T(value); }
    bool operator==(const PictureMemory&) const { return true; }
};

// A picture ready to be painted: opacity, red, green, blue in each number, colours multiplied by the opacity. It
// may be a part of a larger canvas whose margins are empty.
struct Pixels {
    using Data = std::vector<uint32_t, PictureMemory<uint32_t>>;
    explicit Pixels(int width, int height, bool clear = true)
        : width(width), height(height), canvasWidth(width), canvasHeight(height) {
        clear ? data.assign(size_t(width) * size_t(height), 0) : data.resize(size_t(width) * size_t(height));
    }
    int width, height;
    int x = 0, y = 0;                 // of its top left on the canvas
    double canvasWidth, canvasHeight; // in its pixels
    uint64_t key = 0;                 // stands for its contents
    bool opaque = false;
    Data data;

    uint32_t* row(int y) { return data.data() + size_t(y) * size_t(width); }
    const uint32_t* row(int y) const { return data.data() + size_t(y) * size_t(width); }
    size_t bytes() const { return data.size() * 4; }
};
using Picture = std::shared_ptr<const Pixels>;

} // namespace engine
