#include "engine/window.h"

#include "engine/app.h"
#include "engine/inside.h"
#include "engine/paint/frame.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace engine::window {

namespace {

constexpr double WHEEL_STEP = 48; // content units

SDL_Window* window = nullptr;
uint32_t wakeEvent = 0;
bool everythingAgain = false; // the window's own picture is lost: it was covered, or has another size
std::unordered_map<SDL_FingerID, int> fingers;

Point toContent(double x, double y) { // from device pixels
    const frame::Screen& screen = frame::screen();
    return {(x - screen.left) / screen.pixelsPerUnit, (y - screen.top) / screen.pixelsPerUnit};
}

Point mouse(double x, double y) { // from the window's own units, which may be larger than pixels
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    const frame::Screen& screen = frame::screen();
    return toContent(x * screen.width / std::max(1, width), y * screen.height / std::max(1, height));
}

void touch(const SDL_TouchFingerEvent& event, Touch::Phase phase) {
    Point at = toContent(event.x * frame::screen().width, event.y * frame::screen().height);
    // Fingers are numbered from 2: the mouse is the first one.
    auto [finger, fresh] = fingers.try_emplace(event.fingerId, 2);
    if (fresh)
        while (std::any_of(fingers.begin(), fingers.end(),
                           [&](auto& f) { return f.first != event.fingerId && f.second == finger->second; }))
            finger->second++;
    inside::finger(phase, finger->second, at.x, at.y);
    if (phase == Touch::ENDED) fingers.erase(event.fingerId);
}

bool edit(const SDL_Keysym& key) {
    using inside::EditKey;
    static const std::unordered_map<SDL_Keycode, EditKey> plain = {
        {SDLK_BACKSPACE, EditKey::BACKSPACE}, {SDLK_DELETE, EditKey::DELETE}, {SDLK_LEFT, EditKey::LEFT},
        {SDLK_RIGHT, EditKey::RIGHT},         {SDLK_UP, EditKey::UP},         {SDLK_DOWN, EditKey::DOWN},
        {SDLK_HOME, EditKey::HOME},           {SDLK_END, EditKey::END},       {SDLK_RETURN, EditKey::RETURN},
        {SDLK_KP_ENTER, EditKey::RETURN},     {SDLK_ESCAPE, EditKey::ESCAPE}};
    static const std::unordered_map<SDL_Keycode, EditKey> withControl = {
        {SDLK_a, EditKey::SELECT_ALL}, {SDLK_c, EditKey::COPY}, {SDLK_v, EditKey::PASTE}, {SDLK_x, EditKey::CUT}};
    const auto& keys = key.mod & (KMOD_CTRL | KMOD_GUI) ? withControl : plain;
    auto found = keys.find(key.sym);
    if (found == keys.end()) return false;
    inside::pressed(found->second, key.mod & KMOD_SHIFT);
    return true;
}

void press(const SDL_Keysym& key) {
    if (inside::wantsKeyboard() && key.sym != SDLK_AC_BACK) {
        edit(key);
        return;
    }
    inside::key(key.sym == SDLK_ESCAPE || key.sym == SDLK_AC_BACK ? app::Key::BACK
                : key.sym == SDLK_VOLUMEUP                        ? app::Key::VOLUME_UP
                : key.sym == SDLK_VOLUMEDOWN                      ? app::Key::VOLUME_DOWN
                                                                  : app::Key::OTHER);
}

void handle(const SDL_Event& event) {
    switch (event.type) {
    case SDL_QUIT: app::quit(); break;
    case SDL_FINGERDOWN: touch(event.tfinger, Touch::BEGAN); break;
    case SDL_FINGERMOTION: touch(event.tfinger, Touch::MOVED); break;
    case SDL_FINGERUP: touch(event.tfinger, Touch::ENDED); break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT) {
            Point at = mouse(event.button.x, event.button.y);
            inside::finger(event.type == SDL_MOUSEBUTTONDOWN ? Touch::BEGAN : Touch::ENDED, 1, at.x, at.y);
        }
        break;
    case SDL_MOUSEMOTION:
        if (event.motion.state & SDL_BUTTON_LMASK) {
            Point at = mouse(event.motion.x, event.motion.y);
            inside::finger(Touch::MOVED, 1, at.x, at.y);
        }
        break;
    case SDL_MOUSEWHEEL: {
        Point at = mouse(event.wheel.mouseX, event.wheel.mouseY);
        inside::wheel(at.x, at.y, event.wheel.preciseX * WHEEL_STEP, -event.wheel.preciseY * WHEEL_STEP);
        break;
    }
    case SDL_KEYDOWN: press(event.key.keysym); break;
    case SDL_TEXTINPUT: inside::typed(event.text.text); break;
    case SDL_TEXTEDITING: inside::composing(event.edit.text); break;
    case SDL_APP_LOWMEMORY: inside::event(app::Event::LOW_MEMORY); break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) inside::event(app::Event::SUSPEND);
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) inside::event(app::Event::RESUME);
        if (event.window.event == SDL_WINDOWEVENT_EXPOSED || event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
            everythingAgain = true;
        break;
    default: break;
    }
}

// An on-screen keyboard or input method is there while a field wants it.
void followKeyboard() {
    bool wanted = inside::wantsKeyboard();
    if (wanted != bool(SDL_IsTextInputActive())) wanted ? SDL_StartTextInput() : SDL_StopTextInput();
    if (!wanted) return;
    Box caret = inside::caretOnScreen();
    const frame::Screen& screen = frame::screen();
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    double unit = screen.pixelsPerUnit * width / std::max(1, screen.width);
    SDL_Rect place{int(caret.x * unit), int(caret.y * unit), int(caret.width * unit) + 1, int(caret.height * unit)};
    SDL_SetTextInputRect(&place);
}

} // namespace

Size open(const std::string& title, Size size) {
    close();
    // Wayland without an input device ends SDL's own code: X comes first where there is one.
    if (SDL_getenv("DISPLAY")) SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland");
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO | SDL_INIT_EVENTS))
        throw std::runtime_error(std::string("no display: ") + SDL_GetError());
    SDL_Rect room{};
    if (SDL_GetDisplayUsableBounds(0, &room) == 0 && (size.width > room.w || size.height > room.h)) {
        double scale = std::min(double(room.w) / size.width, double(room.h) / size.height);
        size = {int(size.width * scale), int(size.height * scale)};
    }
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.width,
                              size.height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) throw std::runtime_error(std::string("no window: ") + SDL_GetError());
    if (!wakeEvent) wakeEvent = SDL_RegisterEvents(1);
    SDL_StopTextInput();
    SDL_GetWindowSizeInPixels(window, &size.width, &size.height);
    everythingAgain = true;
    return size;
}

void close() {
    if (!window) return;
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO | SDL_INIT_EVENTS);
    window = nullptr;
}

bool isOpen() { return window != nullptr; }

void show(const Pixels& picture, const std::vector<PixelBox>& rows) {
    if (!window) return;
    SDL_Surface* surface = SDL_GetWindowSurface(window);
    if (!surface) return;
    std::vector<PixelBox> parts = rows;
    if (everythingAgain) parts = {{0, 0, picture.width, picture.height}};
    everythingAgain = false;
    std::vector<SDL_Rect> areas;
    for (const PixelBox& part : parts) {
        SDL_Rect area{0, part.top, std::min(picture.width, surface->w),
                      std::min(part.bottom, surface->h) - part.top};
        if (area.h <= 0) continue;
        SDL_ConvertPixels(area.w, area.h, SDL_PIXELFORMAT_RGB888, picture.row(part.top), picture.width * 4,
                          surface->format->format, static_cast<char*>(surface->pixels) + area.y * surface->pitch,
                          surface->pitch);
        areas.push_back(area);
    }
    SDL_UpdateWindowSurfaceRects(window, areas.data(), int(areas.size()));
}

void handleEvents(double milliseconds) {
    followKeyboard();
    SDL_Event event;
    int patience = int(std::ceil(std::clamp(milliseconds, 0.0, 60000.0)));
    bool any = patience > 0 ? SDL_WaitEventTimeout(&event, patience) : SDL_PollEvent(&event);
    for (; any; any = SDL_PollEvent(&event)) handle(event);
    if (!everythingAgain || !window) return;
    int width = 0, height = 0;
    SDL_GetWindowSizeInPixels(window, &width, &height);
    if (width != frame::screen().width || height != frame::screen().height)
        inside::resized(width, height);
    else
        show(frame::picture(), {});
}

void wake() {
    SDL_Event event{.type = wakeEvent};
    SDL_PushEvent(&event);
}

} // namespace engine::window
