// REFRESH: draws another screen anew in its place, without an entrance.
//     leaveTo("refresh", {{"scene", "home"}, {"params2", Params{...}}});
#include "ui/scene.h"

namespace game::ui {

namespace {

class Refresh : public Scene {
    void create(const Params& params) override {
        std::string scene = params["scene"].text();
        scenes::remove(scene);
        leaveTo(scene, params["params2"].record());
    }
};

const scenes::Entry<Refresh> refresh("refresh");

} // namespace
} // namespace game::ui
