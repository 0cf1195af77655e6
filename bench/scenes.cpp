// Times the game's own screens.
//     bench_scenes toolkit toolkit_app
#include "measure.h"
#include "ui/scene.h"

int main(int count, char** scenes) {
    engine::app::start({.window = false, .width = 1080, .height = 2160, .date = "2026-01-05", .seed = 1});
    game::ui::start();
    measure::head();
    for (int i = 1; i < count; i++) measure::scene(scenes[i]);
    if (count == 1)
        for (const char* scene : {"toolkit", "toolkit_app"}) measure::scene(scene);
}
