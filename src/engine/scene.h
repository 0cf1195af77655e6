// Scenes: named screens that are entered with parameters and drawn anew each time.
//
//     class Cert : public Scene {
//         void create(const Params& params) override { ... draw into view() ... }
//     };
//     static scenes::Entry<Cert> cert("cert");
#pragma once

#include "engine/display.h"

#include <any>
#include <map>
#include <optional>
#include <variant>

namespace engine {

class Params;

// A parameter: a truth value, number, text, list, record, or function. A missing value differs from an empty one.
class Value {
public:
    using List = std::vector<Value>;
    Value() = default; // missing
    Value(bool value) : data_(value) {}
    Value(int value) : data_(double(value)) {}
    Value(int64_t value) : data_(double(value)) {}
    Value(double value) : data_(value) {}
    Value(const char* value) : data_(std::string(value)) {}
    Value(std::string value) : data_(std::move(value)) {}
    Value(List value) : data_(std::move(value)) {}
    Value(const Params& value);
    Value(std::function<void()> value) : data_(std::move(value)) {}

    bool missing() const { return std::holds_alternative<std::monostate>(data_); }
    bool truth(bool otherwise = false) const;
    double number(double otherwise = 0) const;
    int whole(int otherwise = 0) const;
    std::string text(const std::string& otherwise = {}) const;
    const List& list() const;     // empty when it isn't one
    const Params& record() const; // empty when it isn't one
    void call() const;            // does nothing when it isn't a function

private:
    std::variant<std::monostate, bool, double, std::string, List, std::shared_ptr<const Params>,
                 std::function<void()>>
        data_;
};

// A copied record of parameters: `Params{{"from", 1}, {"title", "Night Bus"}}`.
class Params {
public:
    Params() = default;
    Params(std::initializer_list<std::pair<const std::string, Value>> values) : values_(values) {}
    const Value& operator[](const std::string& name) const; // the missing value for a name it lacks
    void set(const std::string& name, Value value) { values_[name] = std::move(value); }
    bool has(const std::string& name) const { return values_.contains(name); }
    auto begin() const { return values_.begin(); }
    auto end() const { return values_.end(); }

private:
    std::map<std::string, Value> values_;
};

class Scene {
public:
    virtual ~Scene() = default;
    virtual void create(const Params&) {}   // draws the screen; what it throws reaches whoever entered the scene
    virtual void willShow(const Params&) {} // before its first picture
    virtual void didShow(const Params&) {}
    virtual void willHide() {}
    virtual void didHide() {}
    virtual void destroy() {} // its view and its timers go right after

    Group& view() const { return *view_; }
    const std::string& name() const { return name_; }
    const Params& params() const { return params_; } // with which it was built

private:
    friend class Stage;
    std::string name_;
    Params params_;
    Ref<Group> view_;
};

namespace scenes {

struct Change {
    std::string name;
    Params params;
    bool overlay = false;
};

// A scene that needs parameters names a sample of them, for tests that enter every scene: a SELECT whose first row
// holds them under their names.
//     const scenes::Entry<Song> song("song", "SELECT id FROM songs WHERE released = 0");
// What is no screen of its own, since it passes on to another scene or lies over one, says so in its place.
inline constexpr const char* NO_SCREEN = "-";
void define(const std::string& name, std::function<std::unique_ptr<Scene>()> make, const std::string& sample = {});
template <class T>
struct Entry {
    explicit Entry(const std::string& name, const std::string& sample = {}) {
        define(
            name, [] { return std::make_unique<T>(); }, sample);
    }
};
std::string sample(const std::string& name); // "" for a scene that needs none
bool defined(const std::string& name);
std::vector<std::string> names(); // of all screens

// Builds the scene before it returns and shows it. The scene that was shown is hidden and stays loaded until it is
// removed; entering a hidden one shows it as it was left.
void enter(const std::string& name, const Params& params = {});
// The same, and removes the scene that was shown: the usual way from screen to screen.
void leaveTo(const std::string& name, const Params& params = {});
void remove(const std::string& name); // also the one that is running: it goes when its event has returned
void removeHidden();

// Modal: what lies below takes no touch until it has closed. Asked for during another one, it waits its turn.
void overlay(const std::string& name, const Params& params = {});
enum class Closing { AT_ONCE, FADE, SLIDE_DOWN };
void closeOverlay(Closing closing = Closing::AT_ONCE, double milliseconds = 200);
bool overlayOpen();

// From a change of scene until the next one is seen no tap lands, so that a quick second tap can't pay twice. A
// scene that leaves a moment after the tap calls this for the time between.
void holdTaps(double milliseconds);

const std::string& current();                 // the shown scene, "" before the first
Ref<Group> view(const std::string& name);     // no object when it isn't loaded
std::map<std::string, std::any>& variables(); // outlive scenes

// Every change and every overlay passes here; call `go` to let it happen. The motion of the game hangs on it.
void setChangeHook(std::function<void(const Change& change, const std::function<void()>& go)> hook);

} // namespace scenes
} // namespace engine
