// REFRESH: draws a screen anew in its place, without an entrance. Screens call `reload` for themselves.
//     leaveTo("refresh", {{"scene", "home"}, {"params2", Params{...}}});
#include "engine/touch.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::ui {

namespace {

class Refresh : public Scene {
    void create(const Params& params) override {
        std::string scene = params["scene"].text();
        double place = params["place"].number();
        scenes::remove(scene);
        leaveTo(scene, params["params2"].record());
        if (Ref<Group> drawn = scenes::view(scene); drawn && place > 0)
            if (engine::ScrollView* list = page::list(*drawn)) list->scrollTo(place);
    }
};

const scenes::Entry<Refresh> refresh("refresh", scenes::NO_SCREEN);

} // namespace
} // namespace game::ui
