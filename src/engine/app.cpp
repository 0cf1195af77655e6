/*
 * Keeps the program's one state and drives its life. start drops the listeners and the state of a
 * former run, sets the folders, opens a window on real time or sets a virtual clock, and fits the
 * content to the pixels. run then alternates between waiting for events and doing what is due,
 * until quit. Keys and events come in through inside::key and inside::event, which hand them to
 * the listeners. Since start clears these, they have to be registered after it.
 */
#include "engine/app.h"

#include "engine/base/files.h"
#include "engine/base/utf8.h"
#include "engine/display.h"
#include "engine/inside.h"
#include "engine/pace.h"
#include "engine/paint/cache.h"
#include "engine/paint/frame.h"
#include "engine/paint/pictures.h"
#include "engine/time.h"
#include "engine/window.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <set>

namespace engine {

namespace app {

namespace {

// width and height are the content's size in its own units, while screen is the whole visible area
// in the same units, margins included.
struct App {
    Config config;
    double width = 320, height = 480;
    Box screen;
    Device device{.platform = "linux", .model = "computer"};
    std::vector<std::function<bool(Key)>> onKey;
    std::map<Event, std::vector<std::function<void()>>> on;
    std::vector<std::function<void(const std::string&)>> onError;
    std::vector<std::function<void(std::exception_ptr)>> onFailure;
    std::set<std::string> reported;
    std::atomic<bool> picturesCame = false;
    bool running = false, away = false;
};
App& app() {
    static App app;
    return app;
}

// The content lies in the middle of so many device pixels, as large as it fits.
void fit(int width, int height) {
    App& a = app();
    // The smaller of the two scales lets both sides fit. Content of 320 by 480 on 800 by 960
    // pixels gets min(2.5, 2) = 2, which leaves 80 pixels at the left and right, so the visible
    // area begins at -40 and is 400 units wide.
    double unit = std::min(width / a.width, height / a.height);
    // Starting from the present screen keeps its background; setBackground keeps the geometry in
    // the same way.
    frame::Screen screen = frame::screen();
    screen.width = width;
    screen.height = height;
    screen.pixelsPerUnit = unit;
    screen.left = (width - a.width * unit) / 2;
    screen.top = (height - a.height * unit) / 2;
    frame::setScreen(screen);
    a.screen = {-screen.left / unit, -screen.top / unit, width / unit, height / unit};
}

// The player's own folders, or those below the one that was named. A script that names none plays in temporary
// ones.
void findFolders(const Config& config) {
    if (!config.documents.empty()) {
        files::setFolder("documents", config.documents);
        files::setFolder("caches", config.documents + "/.caches");
        files::setFolder("temporary", config.documents + "/.temporary");
    } else if (config.window) {
        const std::string name = "/" + utf8::lower(config.title);
        // An empty variable counts as unset. With the title "Game", XDG_DATA_HOME=/data gives
        // /data/game; without it the folder lies below HOME.
        auto own = [&](const char* variable, const char* otherwise) {
            const char *folder = std::getenv(variable), *home = std::getenv("HOME");
            return (folder && *folder ? folder : std::string(home ? home : "/tmp") + otherwise) + name;
        };
        files::setFolder("documents", own("XDG_DATA_HOME", "/.local/share"));
        files::setFolder("caches", own("XDG_CACHE_HOME", "/.cache"));
        files::setFolder("temporary", own("XDG_CACHE_HOME", "/.cache") + "/temporary");
    }
}

} // namespace

void start(const Config& config) {
    App& a = app();
    a.config = config;
    a.running = a.away = false;
    a.onKey.clear();
    a.on.clear();
    a.onError.clear();
    a.onFailure.clear();
    a.reported.clear();
    findFolders(config);
    // The former callback wakes the window, so it is taken away before that window closes.
    pictures::loadBeside({});
    window::close();
    inside::startOver();
    inside::setFramePainter({});
    window::Size size{int(std::lround(config.width * config.scale)),
                      int(std::lround(config.height * config.scale))};
    if (config.window) {
        // From here on the size that the window really got counts, not the one asked for.
        size = window::open(config.title, size);
        // The callback only raises a flag and wakes the loop; the display itself is marked as
        // changed in run.
        pictures::loadBeside([] {
            app().picturesCame = true;
            window::wake();
        });
        inside::followRealTime();
        inside::setFramePainter([] {
            if (inside::drawFrame()) window::show(frame::picture(), frame::changedRows());
        });
    } else {
        inside::setDate(config.date);
    }
    double ratio = double(size.height) / size.width;
    a.width = ratio > 1.5 ? 320 : std::ceil(480 / ratio);
    // 390 by 844 has a ratio of 2.16 and gives 320 by 693 units; 1280 by 720 has 0.56 and gives
    // 854 by 480. Rounding up keeps the units whole. A later resize keeps this size and only fits
    // it anew.
    a.height = ratio > 1.5 ? std::ceil(320 * ratio) : 480;
    fit(size.width, size.height);
}

int run() {
    App& a = app();
    // A quit that came before run must hold, so the flag isn't simply set to true.
    a.running = !inside::left();
    if (window::isOpen()) inside::runUntil(clock::running()); // the window opens with its first picture
    while (a.running) {
        double now = clock::running(), due = inside::nextDue();
        if (window::isOpen()) {
            // Waits for events no longer than until the next thing is due.
            window::handleEvents(due - now);
            // The flag is cleared before the display is told, so a picture that arrives afterwards
            // raises it again and isn't lost.
            if (a.picturesCame.exchange(false)) stage().changed();
            inside::runUntil(clock::running());
        } else {
            // Without a window nothing comes from outside: when nothing is due any more, the
            // script is over. Otherwise the clock jumps straight to the next due time.
            if (std::isinf(due)) break;
            inside::runUntil(due);
        }
    }
    // Needed for a script that ran out of work, as nobody has called quit then.
    quit();
    return 0;
}

void quit() {
    app().running = false;
    inside::leave();
}

double contentWidth() { return app().width; }
double contentHeight() { return app().height; }
Box screen() { return app().screen; }
Box safeArea() { return {}; }
double pixelsPerUnit() { return frame::screen().pixelsPerUnit; }

void setBackground(Color color) {
    frame::Screen screen = frame::screen();
    screen.background = color;
    frame::setScreen(screen);
}

void onKey(std::function<bool(Key key)> listener) { app().onKey.push_back(std::move(listener)); }
void on(Event event, std::function<void()> listener) { app().on[event].push_back(std::move(listener)); }
void hideSystemBars() {} // a window has none

const Device& device() { return app().device; }
const std::string& version() { return app().config.version; }

bool guarded(const std::string& what, const std::function<void()>& work) {
    std::string problem;
    std::exception_ptr failure;
    try {
        work();
        return true;
    } catch (const Gone&) {
        return false; // an object has left the display: nothing is wrong
    } catch (const std::exception& error) {
        problem = error.what();
        failure = std::current_exception();
    } catch (...) {
        problem = "unknown error";
        failure = std::current_exception();
    }
    std::string message = what + ": " + problem;
    // insert succeeds only for a message that is new since start, so a failure repeated in every
    // frame is printed once. The onFailure listeners below are told each time.
    if (app().reported.insert(message).second) {
        std::fprintf(stderr, "%s\n", message.c_str());
        for (auto& listener : app().onError) listener(message);
    }
    for (auto& listener : app().onFailure) listener(failure);
    return false;
}

void onError(std::function<void(const std::string& message)> listener) {
    app().onError.push_back(std::move(listener));
}

void onFailure(std::function<void(std::exception_ptr failure)> listener) {
    app().onFailure.push_back(std::move(listener));
}

} // namespace app

bool away() { return app::app().away; }

namespace inside {

void resized(int width, int height) { app::fit(width, height); }

bool key(app::Key key) {
    if (key == app::Key::BACK && wantsKeyboard()) { // the first press only puts the keyboard away
        dropFocus(true);
        return true;
    }
    // The copy keeps the iterators valid when a listener registers another, which is then first
    // asked at the next key.
    auto listeners = app::app().onKey; // one may add another
    for (auto listener = listeners.rbegin(); listener != listeners.rend(); ++listener) {
        bool consumed = false;
        call(0, "key", [&] { consumed = (*listener)(key); });
        if (consumed) return true;
    }
    return false;
}

void event(app::Event event) {
    // Set before the listeners run, so that away() already gives them the new state.
    if (event == app::Event::SUSPEND || event == app::Event::RESUME) app::app().away = event == app::Event::SUSPEND;
    if (event == app::Event::SUSPEND) dropFingers();
    if (event == app::Event::LOW_MEMORY) cache::clear();
    // The cache is emptied first, so that its memory can be among what is given back.
    if (event == app::Event::LOW_MEMORY || event == app::Event::SUSPEND) giveMemoryBack();
    auto listeners = app::app().on[event];
    for (auto& listener : listeners) call(0, "event", listener);
}

} // namespace inside
} // namespace engine
