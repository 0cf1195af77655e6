// Small values that everything on the display is described with: colours, paints, boxes and handles.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <variant>

namespace engine {

// Red, green, blue and opacity, each from 0 to 1.
struct Color {
    double r = 0, g = 0, b = 0, a = 1;
    bool operator==(const Color&) const = default;
    constexpr Color withAlpha(double alpha) const { return {r, g, b, alpha}; }
};

inline constexpr Color WHITE{1, 1, 1}, BLACK{0, 0, 0};

enum class Toward { DOWN, UP, RIGHT };

// Two colours that run into each other, each end with its own opacity.
struct Gradient {
    Color from, to;
    Toward toward = Toward::DOWN;
    bool operator==(const Gradient&) const = default;
};

enum class Wrap { CLAMP, REPEAT };

// A picture as the ground of any shape. It covers the shape and is cropped; scale and offset are on top of that.
struct PictureFill {
    std::string file;
    double scaleX = 1, scaleY = 1;
    double offsetX = 0, offsetY = 0; // parts of the shape's size, or of a tile
    Wrap wrapX = Wrap::CLAMP, wrapY = Wrap::CLAMP;
    double tile = 0; // above 0: the picture is repeated in tiles of this many units
    bool operator==(const PictureFill&) const = default;
};

// What a shape is filled or stroked with; without a value it isn't drawn.
using Paint = std::variant<std::monostate, Color, Gradient, PictureFill>;

struct Stroke {
    Paint paint;
    double width = 1;
    double dash = 0, gap = 0; // dashes when above 0
    bool operator==(const Stroke&) const = default;
};

struct Point {
    double x = 0, y = 0;
    bool operator==(const Point&) const = default;
};

struct Box {
    double x = 0, y = 0, width = 0, height = 0;
    double right() const { return x + width; }
    double bottom() const { return y + height; }
    bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < bottom(); }
    bool operator==(const Box&) const = default;
};

class Object;

// Thrown when a handle is used whose object has left the display. A callback that meets it ends quietly, and a
// repeating timer that meets it stops: a screen that is gone needs no more work.
struct Gone : std::runtime_error {
    Gone() : std::runtime_error("the object has left the display") {}
};

Object* lookUp(uint64_t id); // the live object with this id, or nullptr

// A handle to an object on the display. Keep these, never pointers: timers, transitions and network answers
// outlive screens. Test it (`if (label)`) or just use it and let `Gone` end the callback.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T& object) : id_(object.id()) {}
    template <class Derived>
    requires std::is_base_of_v<T, Derived> Ref(Ref<Derived> other) : id_(other.id()) {}

    T* get() const { return static_cast<T*>(lookUp(id_)); }
    explicit operator bool() const { return lookUp(id_) != nullptr; }
    T& operator*() const {
        if (T* object = get()) return *object;
        throw Gone();
    }
    T* operator->() const { return &**this; }
    operator T&() const { return **this; }
    uint64_t id() const { return id_; }
    template <class Other>
    bool operator==(const Ref<Other>& other) const {
        return id_ == other.id();
    }

private:
    uint64_t id_ = 0;
};

} // namespace engine
