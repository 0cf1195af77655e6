// The real window, on a display that lies in memory.
#include "engine/app.h"
#include "engine/inside.h"
#include "engine/paint/frame.h"
#include "engine/photo.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"

#include <SDL2/SDL.h>

#include <csignal>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace engine;

namespace {

// An X server whose screen is also a file.
class Display {
public:
    // Starts the server as a child process and waits for the number of its display, which comes
    // through a pipe. When this returns, the server is ready and DISPLAY leads SDL to it, so the
    // object has to be made before the app opens a window.
    Display() {
        int ready[2];
        if (pipe(ready)) return;
        server_ = fork();
        if (server_ == 0) {
            std::string number = std::to_string(ready[1]), folder = testing::TempDir();
            close(ready[0]);
            // With -displayfd the server picks a free number itself and writes it to the pipe, so
            // no fixed number can clash with another server. With -fbdir it keeps its screen in a
            // file in that folder, which part reads.
            execlp("Xvfb", "Xvfb", "-displayfd", number.c_str(), "-fbdir", folder.c_str(), "-screen", "0",
                   "500x800x24", "-nolisten", "tcp", nullptr);
            // Reached only when the server couldn't be started. _exit leaves without running the
            // clean-up of the test program, of which this child is a copy.
            _exit(1);
        }
        // The reading end sees the end of the data only when no writer is left. Kept open here, it
        // would let the loop below wait forever if the server failed to start.
        close(ready[1]);
        std::string number; // its last sign is a line's end, and the server fails when nobody reads that
        for (char sign; read(ready[0], &sign, 1) == 1 && sign != '\n';) number += sign;
        close(ready[0]);
        if (!number.empty()) setenv("DISPLAY", (":" + number).c_str(), 1);
    }
    ~Display() {
        kill(server_, SIGTERM);
        waitpid(server_, nullptr, 0);
        unsetenv("DISPLAY");
    }

    // Pixels of its screen: a head of big-endian numbers, a table of colours, then the rows.
    std::vector<uint32_t> part(int left, int top, int width, int height) const {
        // Read anew on each call, because the server changes the file as the screen changes.
        std::ifstream file(testing::TempDir() + "Xvfb_screen0", std::ios::binary);
        std::string bytes{std::istreambuf_iterator<char>(file), {}};
        auto number = [&](size_t index) {
            uint32_t result = 0;
            // Puts four bytes together with the highest first, whatever the byte order of this
            // machine. at throws when the file is too short.
            for (size_t i = 0; i < 4; i++) result = result << 8 | uint8_t(bytes.at(index * 4 + i));
            return result;
        };
        // Number 0 is the length of the head, number 19 the count of colours at 12 bytes each, and
        // number 12 the bytes in a row, which may be more than the visible pixels need.
        size_t start = number(0) + number(19) * 12, stride = number(12);
        std::vector<uint32_t> result;
        for (int y = top; y < top + height; y++)
            for (int x = left; x < left + width; x++) {
                uint32_t pixel = 0;
                std::memcpy(&pixel, &bytes.at(start + size_t(y) * stride + size_t(x) * 4), 4);
                // The highest byte holds no colour and is dropped, here as in frameNow, so that
                // the two can be compared.
                result.push_back(pixel & 0xFFFFFF);
            }
        return result;
    }

private:
    pid_t server_ = 0;
};

// Builds the scene for both runs, with and without a window; the pictures can only be equal
// because both come from here. The test below also counts on the order: the card is child 1, with
// the label over it.
void draw() {
    Ref<Rect> ground = stage().add<Rect>(320, 640);
    ground->x = 160;
    ground->y = 320;
    ground->fill = Gradient{{0.1, 0.2, 0.3}, {0.5, 0.1, 0.2}};
    Ref<Rect> card = stage().add<Rect>(200, 80, 20);
    card->x = 160;
    card->y = 200;
    Ref<Label> label = stage().add<Label>("Night Bus", TextStyle{.font = "fonts/Inter-Bold.ttf", .size = 24});
    label->x = 160;
    label->y = 200;
    label->fill = BLACK;
    Ref<Image> photo = addImage(stage(), "photo.jpg", 200, 150); // decoded beside the game when there is a window
    photo->x = 160;
    photo->y = 450;
}

std::vector<uint32_t> frameNow() {
    // Copies the last frame drawn, since the picture changes with the next one.
    const Pixels::Data& data = frame::picture().data;
    std::vector<uint32_t> pixels(data.begin(), data.end());
    for (uint32_t& pixel : pixels) pixel &= 0xFFFFFF;
    return pixels;
}

TEST(Window, ItsContentFollowsTheShapeOfTheScreen) {
    struct {
        int width, height;
        double contentWidth, contentHeight;
    } cases[] = {{1080, 2160, 320, 640}, {390, 844, 320, 693}, {768, 1024, 360, 480}, {640, 960, 320, 480}};
    for (auto& c : cases) {
        app::start({.window = false, .width = c.width, .height = c.height});
        EXPECT_EQ(app::contentWidth(), c.contentWidth);
        EXPECT_EQ(app::contentHeight(), c.contentHeight);
        Box screen = app::screen(); // all that is seen, margins included
        EXPECT_LE(screen.x, 0);
        EXPECT_LE(screen.y, 0);
        EXPECT_NEAR(screen.width * app::pixelsPerUnit(), c.width, 0.01);
        EXPECT_NEAR(screen.x + screen.width / 2, c.contentWidth / 2, 0.01);
    }
}

TEST(Window, ShowsTheSameBytesAsAScriptAndHearsTheMouse) {
    Config config{.window = false, .width = 360, .height = 720, .documents = testing::TempDir() + "documents"};
    app::start(config);
    Group picture;
    picture.add<Circle>(700)->fill = Gradient{{0.9, 0.8, 0.1}, {0.1, 0.4, 0.9}};
    // The photo that draw shows is made first, after app::start has set the folder for documents.
    ASSERT_TRUE(photo::snapshot(picture, {-600, -450, 1200, 900}, 1, "photo.jpg", 0.9));
    draw();
    inside::drawFrame();
    // Taken before the app starts again with a window, and the measure for all that is seen on the
    // display later.
    const std::vector<uint32_t> expected = frameNow();

    Display display;
    config.window = true;
    app::start(config);
    draw();
    int taps = 0;
    stage().child(1).onTap([&](const Tap& tap) {
        taps++;
        // The mouse is at 180, 225 in pixels. With 360 / 320 = 1.125 pixels to a unit this is 160,
        // 200, the middle of the card.
        EXPECT_NEAR(tap.x, 160, 1);
        return true;
    });
    std::vector<uint32_t> seen;
    every(50, 0, [&](int count) { // a busy machine takes its time
        // Asked first, so that the call after the tap ends the run. If no tap comes, it gives up
        // after 300 calls, about 15 seconds.
        if (taps > 0 || count > 300) app::quit();
        // Once the picture was right, the mouse isn't pressed again; this keeps the count of taps
        // at one.
        if (seen == expected) return;
        int x = 0, y = 0;
        // SDL numbers its windows from 1. The window's place on the screen is needed because the
        // file shows the whole screen.
        SDL_GetWindowPosition(SDL_GetWindowFromID(1), &x, &y);
        seen = display.part(x, y, 360, 720);
        // The first pictures may lack the photo, which is decoded beside the game, so the check is
        // made again at the next call.
        if (seen != expected) return;
        for (uint32_t type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
            SDL_Event event{};
            event.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = 180, .y = 225};
            SDL_PushEvent(&event);
        }
    });
    bool exited = false;
    // Set before run, which comes back only when the app has quit.
    app::on(app::Event::EXIT, [&] { exited = true; });
    EXPECT_EQ(app::run(), 0);
    EXPECT_EQ(seen, expected);
    EXPECT_EQ(taps, 1);
    EXPECT_TRUE(exited);
    // This has to come while the server is still running: display ends with this scope, and Xlib
    // ends a program that loses its server.
    app::start({.window = false, .documents = config.documents}); // closes it
}

} // namespace
