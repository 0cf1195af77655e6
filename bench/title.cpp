// Times the living title: from the tap on PLAY to its first picture, and its frames while it moves.
#include "measure.h"
#include "shell/start.h"
#include "ui/scene.h"

namespace {

void print(const char* what, std::vector<double> values) {
    double most = *std::max_element(values.begin(), values.end());
    std::printf("%-34s %8.1f ms, at most %.1f\n", what, measure::middle(values), most);
}

} // namespace

int main() {
    using namespace engine;
    app::start({.window = false, .width = 1080, .height = 2160, .date = "2026-01-05", .seed = 1});
    game::ui::start();
    game::shell::start();
    game::shell::enter();
    print("the first picture of all", {measure::milliseconds([] { inside::drawFrame(); })});
    auto frames = [](int count) {
        std::vector<double> times;
        for (int i = 0; i < count; i++) {
            script::wait(100.0 / 3);
            times.push_back(measure::milliseconds([] { inside::drawFrame(); }));
        }
        return times;
    };
    print("a frame of the signature", frames(180));
    Box play = script::find("PLAY")->object->screenBounds();
    double x = play.x + play.width / 2, y = play.y + play.height / 2;
    script::down(x, y);
    double building = measure::milliseconds([&] { script::up(x, y); });
    print("title, tap", {building});
    print("title, first picture", {measure::milliseconds([] { inside::drawFrame(); })});
    print("a frame while the name is written", frames(60));
    print("a frame of the title", frames(300));

    std::vector<double> again, picture;
    for (int i = 0; i < 9; i++) {
        scenes::leaveTo("options2");
        frames(5);
        again.push_back(measure::milliseconds([] { scenes::leaveTo("welcomeScreen"); }));
        picture.push_back(measure::milliseconds([] { inside::drawFrame(); }));
        frames(5);
    }
    print("back to the title", again);
    print("its first picture", picture);
}
