// The display tree: who lies in whom, where, and which handles still hold.
#include "engine/display.h"

#include "engine/inside.h"
#include "engine/paint/canvas.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

// Every object has a place in this table. Its id names the place and how often the place was used before, so that
// the id of an object that is gone never finds another one.
struct Place {
    Object* object = nullptr;
    uint32_t uses = 0;
};
struct Table {
    std::vector<Place> places;
    std::vector<uint32_t> free;
    std::vector<std::unique_ptr<Object>> removed; // destroyed when no event is running
    uint64_t revision = 1;
};
Table& table() {
    static Table& table = *new Table; // outlives every object
    return table;
}

uint64_t enter(Object& object) {
    Table& t = table();
    if (t.free.empty()) {
        t.free.push_back(uint32_t(t.places.size()));
        t.places.emplace_back();
    }
    uint32_t index = t.free.back();
    t.free.pop_back();
    t.places[index].object = &object;
    return uint64_t(++t.places[index].uses) << 32 | index;
}

void forget(const Object& object) {
    if (lookUp(object.id()) != &object) return;
    Table& t = table();
    uint32_t index = uint32_t(object.id());
    t.places[index].object = nullptr;
    t.free.push_back(index);
}

Box around(const Box& a, const Box& b) {
    double x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.right(), b.right()) - x, std::max(a.bottom(), b.bottom()) - y};
}

Transform toRoot(const Object& object) {
    Transform t = object.place();
    for (const Group* group = object.parent(); group; group = group->parent()) t = t.then(group->place());
    return t;
}

} // namespace

Object* lookUp(uint64_t id) {
    const Table& t = table();
    uint32_t index = uint32_t(id);
    if (index >= t.places.size() || t.places[index].uses != uint32_t(id >> 32)) return nullptr;
    return t.places[index].object;
}

// ---- transforms

Transform Transform::then(const Transform& o) const {
    return {o.a * a + o.c * b, o.b * a + o.d * b,       o.a * c + o.c * d,
            o.b * c + o.d * d, o.a * x + o.c * y + o.x, o.b * x + o.d * y + o.y};
}

Transform Transform::inverse() const {
    double det = a * d - b * c;
    if (det == 0 || !std::isfinite(det)) return {0, 0, 0, 0, 0, 0};
    Transform t{d / det, -b / det, -c / det, a / det, 0, 0};
    t.x = -(t.a * x + t.c * y);
    t.y = -(t.b * x + t.d * y);
    return t;
}

Box Transform::apply(const Box& box) const {
    if (b == 0 && c == 0) {
        double left = a * box.x + x, right = a * box.right() + x;
        double top = d * box.y + y, bottom = d * box.bottom() + y;
        return {std::min(left, right), std::min(top, bottom), std::abs(right - left), std::abs(bottom - top)};
    }
    Point corners[] = {apply(Point{box.x, box.y}), apply(Point{box.right(), box.y}),
                       apply(Point{box.x, box.bottom()}), apply(Point{box.right(), box.bottom()})};
    Box result{corners[0].x, corners[0].y, 0, 0};
    for (Point p : corners) result = around(result, {p.x, p.y, 0, 0});
    return result;
}

// ---- objects

Object::Object() : id_(enter(*this)) {}
Object::~Object() { forget(*this); }

void Object::changed() {
    table().revision++;
    // A group that isn't measured needs no second notice, and nothing above it has relied on its content since.
    for (Group* group = parent_; group && group->measured_; group = group->parent_) group->measured_ = false;
}

void Object::setSize(double, double) {}
bool Object::hit(Point own) const { return bounds().contains(own); }
Box Object::reach() const { return bounds(); }
void Object::leave() { forget(*this); }

Transform Object::place() const {
    Transform t{xScale, 0, 0, yScale, x, y};
    if (rotation != 0) {
        double angle = rotation * std::numbers::pi / 180, sine = std::sin(angle), cosine = std::cos(angle);
        t = {xScale * cosine, xScale * sine, -yScale * sine, yScale * cosine, x, y};
    }
    return t;
}

Transform Group::place() const {
    Transform t = Object::place();
    if (!anchored) return t;
    Box box = bounds();
    Point anchor{box.x + anchorX * box.width, box.y + anchorY * box.height};
    t.x -= t.a * anchor.x + t.c * anchor.y;
    t.y -= t.b * anchor.x + t.d * anchor.y;
    return t;
}

Box Object::screenBounds() const { return toRoot(*this).apply(bounds()); }
Point Object::toScreen(Point own) const { return toRoot(*this).apply(own); }
Point Object::fromScreen(Point screen) const { return toRoot(*this).inverse().apply(screen); }

void Object::remove() {
    if (!parent_) return;
    std::unique_ptr<Object> self = parent_->take(*this);
    leave();
    table().removed.push_back(std::move(self));
}

void Object::toFront() {
    if (parent_ && parent_->children_.back().get() != this) {
        Group& group = *parent_;
        group.insert(group.take(*this), group.count());
    }
}

void Object::toBack() {
    if (parent_ && parent_->children_.front().get() != this) {
        Group& group = *parent_;
        group.insert(group.take(*this), 0);
    }
}

void Object::moveTo(Group& group, bool stayInPlace) {
    for (const Object* above = &group; above; above = above->parent_)
        if (above == this) throw std::logic_error("a group can't move into itself");
    if (!parent_) return;
    if (stayInPlace) {
        Transform t = toRoot(*this).then(toRoot(group).inverse());
        Point anchor; // the own point that lies on (x, y)
        if (auto* self = dynamic_cast<const Group*>(this); self && self->anchored) {
            Box box = self->bounds();
            anchor = {box.x + anchorX * box.width, box.y + anchorY * box.height};
        }
        Point at = t.apply(anchor);
        double wide = std::copysign(std::hypot(t.a, t.b), xScale.get());
        x = at.x;
        y = at.y;
        if (wide != 0) {
            rotation = std::atan2(t.b / wide, t.a / wide) * 180 / std::numbers::pi;
            yScale = (t.a * t.d - t.b * t.c) / wide;
        }
        xScale = wide;
    }
    std::unique_ptr<Object> self = parent_->take(*this);
    group.insert(std::move(self), group.count());
}

bool Object::onDisplay() const {
    const Object* top = this;
    while (top->parent_) top = top->parent_;
    return top == &stage();
}

// ---- groups

Group::Group() {}
Group::~Group() {}

void Group::insert(std::unique_ptr<Object> object, size_t index) {
    object->parent_ = this;
    children_.insert(children_.begin() + ptrdiff_t(std::min(index, children_.size())), std::move(object));
    contentChanged();
}

void Group::clear() {
    for (auto& child : children_) {
        child->parent_ = nullptr;
        child->leave();
        table().removed.push_back(std::move(child));
    }
    children_.clear();
    contentChanged();
}

size_t Group::indexOf(const Object& object) const {
    size_t index = 0;
    while (index < children_.size() && children_[index].get() != &object) index++;
    return index;
}

std::unique_ptr<Object> Group::take(const Object& child) {
    // What was added last is removed most often.
    auto found = std::find_if(children_.rbegin(), children_.rend(), [&](auto& c) { return c.get() == &child; });
    std::unique_ptr<Object> taken = std::move(*found);
    children_.erase(std::next(found).base());
    taken->parent_ = nullptr;
    contentChanged();
    return taken;
}

void Group::contentChanged() {
    if (measured_) {
        measured_ = false;
        changed();
    } else {
        table().revision++;
    }
}

void Group::leave() {
    Object::leave();
    for (auto& child : children_) child->leave();
}

void Group::measure() const {
    if (measured_) return;
    measured_ = true;
    contentBounds_ = contentReach_ = {};
    bool first = true, firstReach = true;
    for (const auto& child : children_) {
        if (!child->visible) continue;
        Transform place = child->place();
        Box bounds = place.apply(child->bounds());
        contentBounds_ = first ? bounds : around(contentBounds_, bounds);
        first = false;
        if (child->alpha <= 0) continue;
        Box reach = place.apply(child->reach());
        contentReach_ = firstReach ? reach : around(contentReach_, reach);
        firstReach = false;
    }
}

Box Group::bounds() const {
    if (clip->width > 0) return clip;
    measure();
    return contentBounds_;
}

Box Group::reach() const {
    Box box = clip;
    if (clip->width <= 0) {
        measure();
        box = contentReach_;
    }
    double soft = 3 * blur; // a Gaussian has faded by then
    return {box.x - soft, box.y - soft, box.width + 2 * soft, box.height + 2 * soft};
}

bool Group::hit(Point own) const {
    if (clip->width > 0 && !clip->contains(own)) return false;
    return std::any_of(children_.begin(), children_.end(), [&](const auto& child) {
        return child->visible && child->hit(child->place().inverse().apply(own));
    });
}

void Group::draw(Canvas& canvas) const {
    int pushed = 0;
    if (snaps) canvas.pushSnap(), pushed++;
    if (blur > 0 || kept) canvas.pushKept(reach(), blur), pushed++;
    if (clip->width > 0) canvas.pushClip(clip, clipRadius), pushed++;
    if (!mask->file.empty()) {
        measure();
        canvas.pushMask(contentReach_, mask->file, {mask->xScale, 0, 0, mask->yScale, mask->x, mask->y}), pushed++;
    }
    for (const auto& child : children_) {
        if (!child->visible || child->alpha <= 0) continue;
        Transform place = child->place();
        if (!canvas.sees(place.apply(child->reach()))) continue;
        canvas.push(place, child->alpha, child->blend);
        child->draw(canvas);
        canvas.pop();
    }
    while (pushed--) canvas.pop();
}

Group& stage() {
    static Group& root = *new Group;
    return root;
}

namespace inside {

void sweep() {
    // What is destroyed may remove more.
    while (!table().removed.empty()) {
        auto removed = std::move(table().removed);
        table().removed.clear();
    }
}

uint64_t revision() { return table().revision; }

} // namespace inside
} // namespace engine
