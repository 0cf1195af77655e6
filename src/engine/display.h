// The display tree: everything that is seen is an object in a group.
//
//     Ref<Group> card = view().add<Group>();
//     Ref<Rect> ground = card->add<Rect>(288, 60, 20);     // width, height, radius
//     ground->fill = Color{0.11, 0.11, 0.118};
//     ground->y = 120;
//     ground->onTap([=](const Tap&) { card->remove(); return true; });
//
// Lengths are content units (the screen is 320 or more wide), fractions included; y grows downwards. Properties are
// read and assigned like plain variables at any time, each frame if need be; what changed is drawn with the next
// frame.
#pragma once

#include "engine/value.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Canvas;
class Group;
struct Transform; // paint/canvas.h
struct Touch;
struct Tap;

// A property of an object. Assigning another value marks the object for the next frame.
template <class T>
class Property {
public:
    Property(Object* owner, T value) : owner_(owner), value_(std::move(value)) {}
    Property(const Property&) = delete;
    operator const T&() const { return value_; }
    const T& get() const { return value_; }
    const T* operator->() const { return &value_; }
    Property& operator=(T value);
    Property& operator=(const Property& other) { return *this = other.value_; }
    Property& operator+=(const T& more) { return *this = value_ + more; }
    Property& operator-=(const T& less) { return *this = value_ - less; }
    Property& operator*=(const T& times) { return *this = value_ * times; }

private:
    Object* owner_;
    T value_;
};

enum class Blend { NORMAL, ADD, MULTIPLY };

class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;

    Property<double> x{this, 0}, y{this, 0};
    // The point of the object that lies on (x, y) and that it turns and scales about: parts of its size, 0 to 1.
    Property<double> anchorX{this, 0.5}, anchorY{this, 0.5};
    Property<double> xScale{this, 1}, yScale{this, 1}; // 0 and below too
    Property<double> rotation{this, 0};                // degrees, clockwise
    Property<double> alpha{this, 1};                   // multiplied down to each single object
    Property<bool> visible{this, true};
    Property<Blend> blend{this, Blend::NORMAL};

    // Touches. Handlers answer whether they consumed the event; what isn't consumed goes on to the groups around
    // the object and to what lies beneath. An object hears them in the order in which they were added.
    void onTouch(std::function<bool(const Touch&)> handler);
    void onTap(std::function<bool(const Tap&)> handler);
    void clearHandlers();
    bool takesTouches = true; // false: the finger goes through, to what lies beneath
    bool takesWhenHidden = false;
    void capture();  // all further events of the running touch come here alone, and no list scrolls
    void handOver(); // gives the running touch to the list around this object

    // Own size before scaling, own content box in own coordinates, and the box on the screen.
    virtual Box bounds() const = 0;
    double width() const { return bounds().width; }
    double height() const { return bounds().height; }
    virtual void setSize(double width, double height); // shapes and pictures; others ignore it
    virtual Box reach() const;       // all that it paints: strokes and blurs lie outside its bounds
    virtual Transform place() const; // from own coordinates to those of the group around it
    Box screenBounds() const;
    Point toScreen(Point own) const;
    Point fromScreen(Point screen) const;

    Group* parent() const { return parent_; }
    void remove(); // gone from the display at once; handles to it answer "no" from now on
    void toFront();
    void toBack();
    void moveTo(Group& group, bool stayInPlace = false);
    bool onDisplay() const;

    // What scripts and tests know an object by, beside its text: a picture's file name, a field's placeholder.
    std::string name;

    uint64_t id() const { return id_; }
    void changed(); // marks the object and its groups for the next frame

    virtual void draw(Canvas& canvas) const = 0; // own shape, in own coordinates with the anchor applied
    virtual bool hit(Point own) const;           // is this point of the own box part of the object?

protected:
    friend class Group;
    friend class Display;
    friend class Input;
    virtual void leave(); // handles to it answer "no" from now on
    uint64_t id_;
    Group* parent_ = nullptr;
    struct Handlers;
    std::unique_ptr<Handlers> handlers_;
};

template <class T>
Property<T>& Property<T>::operator=(T value) {
    if (!(value == value_)) {
        value_ = std::move(value);
        owner_->changed();
    }
    return *this;
}

// Holds objects and moves, scales, fades and hides them together. Later children lie above earlier ones.
class Group : public Object {
public:
    Group();
    ~Group() override;

    template <class T, class... Args>
    Ref<T> add(Args&&... args) {
        auto object = std::make_unique<T>(std::forward<Args>(args)...);
        T& reference = *object;
        insert(std::move(object), children_.size());
        return reference;
    }
    void insert(std::unique_ptr<Object> object, size_t index);
    void clear(); // removes all children

    size_t count() const { return children_.size(); }
    Object& child(size_t index) const { return *children_.at(index); }
    size_t indexOf(const Object& object) const; // `count()` when it isn't a child

    // A group's position is that of its origin. With `anchored`, it is that of the anchor of its content's box.
    Property<bool> anchored{this, false};

    // Shows only what lies in this box of the group's own coordinates.
    Property<Box> clip{this, Box{}}; // no clip while its width is 0
    Property<double> clipRadius{this, 0};

    // Shows the group only where a picture is opaque.
    struct Mask {
        std::string file;
        double x = 0, y = 0, xScale = 1, yScale = 1;
        bool operator==(const Mask&) const = default;
    };
    Property<Mask> mask{this, Mask{}};

    // A group that rests can be kept as one ready picture. Not for groups that blend with what lies below them.
    Property<bool> kept{this, false};
    Property<double> blur{this, 0}; // Gaussian, in content units; the group is kept as a picture too

    // What scrolls lies on whole device pixels, so that it doesn't shimmer.
    bool snaps = false;

    // The box around its visible children, in its own coordinates; of a clipped group the clip.
    Box bounds() const override;
    Box reach() const override;
    Transform place() const override;
    void draw(Canvas& canvas) const override;
    bool hit(Point own) const override;

protected:
    friend class Object;
    friend class Display;
    friend class Input;
    void leave() override;
    void measure() const;
    void contentChanged();
    std::unique_ptr<Object> take(const Object& child);
    std::vector<std::unique_ptr<Object>> children_;
    mutable Box contentBounds_, contentReach_;
    mutable bool measured_ = false;
};

// The root of all that is shown. Scenes and overlays lie in it; whatever is added after them stays above them.
Group& stage();

} // namespace engine
