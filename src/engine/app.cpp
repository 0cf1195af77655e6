#include "engine/app.h"

#include "engine/base/files.h"
#include "engine/display.h"
#include "engine/inside.h"
#include "engine/paint/frame.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <set>

namespace engine::app {

namespace {

struct App {
    Config config;
    double width = 320, height = 480;
    Box screen;
    Device device{.platform = "linux"};
    std::vector<std::function<void(const std::string&)>> onError;
    std::set<std::string> reported;
};
App& app() {
    static App app;
    return app;
}

// The content lies in the middle of so many device pixels, as large as it fits.
void fit(int width, int height) {
    App& a = app();
    double ratio = double(height) / width;
    a.width = ratio > 1.5 ? 320 : std::ceil(480 / ratio);
    a.height = ratio > 1.5 ? std::ceil(320 * ratio) : 480;
    double unit = std::min(width / a.width, height / a.height);
    frame::Screen screen = frame::screen();
    screen.width = width;
    screen.height = height;
    screen.pixelsPerUnit = unit;
    screen.left = (width - a.width * unit) / 2;
    screen.top = (height - a.height * unit) / 2;
    frame::setScreen(screen);
    a.screen = {-screen.left / unit, -screen.top / unit, width / unit, height / unit};
}

} // namespace

void start(const Config& config) {
    app().config = config;
    files::setFolder("resources", RESOURCE_FOLDER);
    fit(int(std::lround(config.width * config.scale)), int(std::lround(config.height * config.scale)));
    stage().clear();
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

const Device& device() { return app().device; }
const std::string& version() { return app().config.version; }

bool guarded(const std::string& what, const std::function<void()>& work) {
    std::string problem;
    try {
        work();
        return true;
    } catch (const Gone&) {
        return false; // an object has left the display: nothing is wrong
    } catch (const std::exception& error) {
        problem = error.what();
    } catch (...) {
        problem = "unknown error";
    }
    std::string message = what + ": " + problem;
    if (app().reported.insert(message).second) {
        std::fprintf(stderr, "%s\n", message.c_str());
        for (auto& listener : app().onError) listener(message);
    }
    return false;
}

void onError(std::function<void(const std::string& message)> listener) {
    app().onError.push_back(std::move(listener));
}

} // namespace engine::app
