// What a finger tells an object. `Touch` is the raw stream; `Tap` comes once, after a short and still touch.
//
// The topmost object under the finger hears of it first, then what lies beneath it and the groups around, until a
// handler consumes it. Who has heard that a touch began also hears how it goes on and ends. A list that isn't cut
// off by a consumer takes the finger as soon as it moves along the list; the others then get CANCELLED and no tap
// follows. One finger counts at a time.
#pragma once

#include "engine/display.h"

namespace engine {

struct Touch {
    enum Phase { BEGAN, MOVED, ENDED, CANCELLED };
    Phase phase = BEGAN;
    int id = 0;
    double x = 0, y = 0;           // on the screen, content units
    double startX = 0, startY = 0; // where it began
    double time = 0;               // running milliseconds
    Ref<Object> target;            // the object whose handler is called
};

struct Tap {
    double x = 0, y = 0;
    Ref<Object> target;
};

// What a key does in a finger's place: it taps the uppermost thing of this name, if a finger would reach it. False
// when there is none; while no tap lands anywhere, as during a change of scene, the key is lost like a finger.
bool tapNamed(const std::string& name);

// A vertical or horizontal list: inertia, bounce, clipped. Draw into `content`; its height follows from what lies
// in it, unless `setLength` gives it. What lies outside the window costs nothing.
class ScrollView : public Group {
public:
    ScrollView(double width, double height, bool horizontal = false);
    ~ScrollView() override;
    Group& content() const { return *content_; }
    bool horizontal() const;

    double position() const; // how far it is scrolled, 0 at the start
    // Before the first picture too: a list that is drawn anew takes its old place. `done` comes when it has arrived
    // or a finger has stopped it.
    void scrollTo(double position, double milliseconds = 0, std::function<void()> done = {});
    void setLength(double length); // before the rows exist; 0 = from the content again
    double length() const;
    void setWindow(double width, double height);
    bool locked = false;   // takes no finger
    double endReserve = 0; // room kept free behind the last row
    double page = 0;       // comes to rest on whole pages of this length
    std::function<void(double position)> onScroll;

    // For very long lists: rows of one pitch, from `top` on, that are built when they come near the window and
    // removed when they are far from it, while the list has its full length from the start.
    void rows(size_t count, double pitch, std::function<void(Group& row, size_t index)> build, double top = 0);
    // The same for rows of different heights: where each begins, and the end of the last one.
    void rows(std::vector<double> places, std::function<void(Group& row, size_t index)> build);

    Box bounds() const override;
    bool hit(Point own) const override;

private:
    friend class Input;
    void setPosition(double position);
    double furthest() const;
    void buildRows();
    bool canScroll() const;
    bool runs() const;
    void grip(Point screen); // a finger takes it, moves it, leaves it
    void drag(Point screen);
    void letGo(bool thrown);
    void turn(double by); // the mouse's wheel
    void rest();
    void animate();
    bool step(double now);

    struct State;
    std::unique_ptr<State> state_;
    Group* content_;
};

} // namespace engine
