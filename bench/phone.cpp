// Times a frame of the phone on one core: over a moving wallpaper, while all icons wiggle, while a page is swept
// aside, while an app opens and while the phone rises. For 60 frames a second each may take 16 ms.
#include "engine/inside.h"
#include "engine/paint/threads.h"
#include "engine/time.h"
#include "measure.h"
#include "shell/script/commands.h"
#include "shell/start.h"
#include "ui/phone_apps.h"
#include "ui/scene.h"

#include <ctime>
#include <iostream>
#include <sstream>

namespace {

using namespace engine;

// What the processor worked for this program: others on the machine don't disturb it.
double worked() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

void play(const std::string& lines) {
    std::istringstream commands(lines);
    std::ostringstream answers;
    script::play(commands, answers);
    if (answers.str().find("failed") != std::string::npos) std::cerr << answers.str();
}

void frames(const char* what, int count, const std::function<void(int)>& step = {}) {
    std::vector<double> times;
    for (int frame = 0; frame < count; frame++) {
        double start = worked();
        script::wait(1000.0 / 30);
        if (step) step(frame);
        inside::drawFrame();
        times.push_back(worked() - start);
    }
    std::printf("%-34s %8.1f ms, at most %.1f\n", what, measure::middle(times),
                *std::max_element(times.begin(), times.end()));
}

struct Empty : game::Scene {};

} // namespace

int main() {
    setThreads(1);
    app::start({.window = false, .width = 1080, .height = 2160, .date = "2026-01-05", .seed = 1});
    game::ui::start();
    game::shell::start();
    game::shell::commands::define();
    for (const auto& app : game::ui::phone_apps::LIST) // all doors are open
        if (!scenes::defined(app.scene)) scenes::define(app.scene, [] { return std::make_unique<Empty>(); });
    play("career 2004\nweeks 4\n");

    double tap = worked();
    scenes::leaveTo("socialmedia");
    inside::drawFrame();
    std::printf("%-34s %8.1f ms\n", "from the tap to the first picture", worked() - tap);
    frames("rising, with its lock screen", 12);
    script::wait(3000);
    inside::drawFrame();
    frames("over a moving wallpaper", 90);

    script::Seen icon = *script::find("Goggle");
    double x = icon.x + icon.width / 2, y = icon.y + icon.height / 2;
    script::down(x, y);
    script::wait(700);
    inside::drawFrame();
    frames("all icons wiggle, one is dragged", 60, [&](int frame) { script::moveTo(x + frame, y - frame / 2.0); });
    script::up(x + 60, y - 30);
    frames("all icons wiggle", 60);
    script::down(300, 560);
    frames("a page is swept aside", 30, [](int frame) { script::moveTo(300 - 6.0 * frame, 560); });
    script::up(126, 560);
    play("wait 800\ntap Done\nwait 800\n");
    script::down(40, 560);
    script::moveTo(240, 560);
    script::up(240, 560);
    script::wait(800);
    play("tap Mail\n");
    frames("an app opens", 13);

    scenes::leaveTo("phone_settings");
    play("wait 800\n");
    inside::drawFrame();
    script::down(200, 400);
    frames("Settings scroll", 30, [](int frame) { script::moveTo(200, 400 - 6.0 * frame); });
    script::up(200, 220);
    play("wait 800\nscroll Wallpaper\ntap Wallpaper\n");
    frames("a page of Settings slides in", 10);
    play("wait 800\ntap back\n");
    frames("and out", 10);
}
