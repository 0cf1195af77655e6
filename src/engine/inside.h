// What the parts of the engine ask of each other. The game never includes this.
#pragma once

#include "engine/app.h"
#include "engine/touch.h"

#include <memory>

typedef struct _cairo_surface cairo_surface_t;

namespace engine {

struct TextStyle;

// What an object does with touches; the functions of Object that fill it are in touch.cpp.
struct Object::Handlers {
    std::vector<std::function<bool(const Touch&)>> touch;
    std::vector<std::function<bool(const Tap&)>> tap;
};

namespace inside {

// ---- a new start: forgets scenes, timers, motions, fingers, the focus and what was asked of the device
void startOver();
void forgetTimers();
void forgetFingers();
void forgetRequests();
void forgetSounds();
void forgetCalls(); // of the network
void awaitCalls();  // in real time, until each has its answer; these come with the next `runUntil`

// ---- time: timers, transitions and frame handlers, run in the order in which they are due
bool hasWindow();      // `followRealTime` was called
void followRealTime(); // with a window; without one the running clock stands until `runUntil` moves it
// Runs what is due until then. A frame that is due comes before the next timer, however long timers take:
// the loop of a window calls runUntil(clock::running()) and sleeps until `nextDue`.
void runUntil(double now);
void setDate(const std::string& date); // "2026-01-05" or "2026-01-05 20:15" in local time; anything else: today
double nextDue();                      // running milliseconds; infinity when nothing waits
bool onlyEndless();                    // nothing is left but motion and timers that never end
void setFramePainter(std::function<void()> paint); // at the end of each frame in which the display may have changed

// ---- input: from the window or a script, in content units
void finger(Touch::Phase phase, int id, double x, double y);
void wheel(double x, double y, double dx, double dy); // content units that the list under the mouse shall move
void typed(const std::string& text);                  // UTF-8, from any keyboard or input method
enum class EditKey {
    BACKSPACE,
    DELETE,
    LEFT,
    RIGHT,
    UP,
    DOWN,
    HOME,
    END,
    RETURN,
    ESCAPE,
    SELECT_ALL,
    COPY,
    PASTE,
    CUT
};
void pressed(EditKey key, bool selecting = false);
void composing(const std::string& text); // what an input method is still making
Box caretOnScreen();                     // for the input method's window
bool wantsKeyboard();                    // a field has the focus
bool inHand();      // a finger is on the screen, or a list still runs from one: nothing there is drawn anew now
void dropFingers(); // the screen below them changes: running touches end as cancelled
void dropFocus(bool withEvents);                  // the field that has the keyboard loses it
Ref<Object> takerAt(Point screen);                // the topmost object there that acts on fingers
bool reaches(const Object& object, Point screen); // would a tap there act on what this object belongs to?
bool tapsHeld(); // between the tap that leaves a scene and the first picture of the next

bool key(app::Key key);       // asks the listeners for keys; true = consumed
void event(app::Event event); // tells the listeners; SUSPEND also lets go of running touches

// ---- running code: every callback runs through `call`. Timers that it starts belong to the scene that owns it,
// and what it removes (objects, scenes, itself) is destroyed when the outermost call has returned.
enum class Ended { WELL, GONE, FAILED }; // GONE: it met an object that has left the display
Ended call(uint64_t owner, const std::string& what, const std::function<void()>& work);
uint64_t ownerNow();                    // the scene whose code is running; 0 = none
uint64_t ownerOf(const Object& object); // the scene that an object lies in; 0 = none
void endOwner(uint64_t owner);          // a scene is destroyed: its timers, frames and transitions end
void leave();                           // the game ends: the exit listeners run as soon as no other code does ...
bool left();                            // ... and after them `call` does nothing

// ---- display: objects that were removed are destroyed when no event is running
void sweep();
uint64_t revision(); // counts up with every change to the display

// ---- text: a ready picture of a text for the painter, in device pixels; kept by its contents
struct TextPicture {
    cairo_surface_t* letters = nullptr; // A8: coverage, to be filled with any paint
    cairo_surface_t* colours = nullptr; // ARGB32: emoji, or none
    double x = 0, y = 0;                // of the pictures' top left from the text's, in pixels
    double scale = 1;                   // pixels a unit
    ~TextPicture();
};
std::shared_ptr<const TextPicture> textPicture(const std::string& text, const TextStyle& style, double scale);

// Where a caret can stand in a text, as bytes from its start. A step goes over a whole character as people see it,
// also over an emoji of several code points.
Box caret(const std::string& text, const TextStyle& style, size_t at); // from the text's top left; width 0
std::vector<Box> marked(const std::string& text, const TextStyle& style, size_t from, size_t to); // line by line
size_t caretAt(const std::string& text, const TextStyle& style, Point place);
size_t nextStop(const std::string& text, size_t at);
size_t stopBefore(const std::string& text, size_t at);

// ---- the screen
void resized(int width, int height); // the window has so many device pixels now

// ---- paint
bool drawFrame();                         // paints what has changed; false when nothing had
bool writeFrame(const std::string& path); // the screen as PNG

} // namespace inside
} // namespace engine
