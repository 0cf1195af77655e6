#include "ui/scene.h"

#include "core/i18n/i18n.h"
#include "engine/app.h"
#include "engine/text.h"
#include "ui/kit.h"
#include "ui/motion.h"

namespace game {

void Scene::leaveTo(const std::string& scene, const Params& params) {
    if (scenes::defined(scene))
        scenes::leaveTo(scene, params);
    else
        open("home");
}

void Scene::open(const std::string& scene, const Params& params) {
    if (scenes::defined(scene))
        scenes::leaveTo(scene, params);
    else
        ui::kit::toast(view(), "NOT AVAILABLE YET");
}

namespace ui {
void start() {
    engine::app::setBackground(theme::color::background);
    engine::setTextHooks({.text = [](const std::string& text) { return i18n::tr(text); },
                          .font = [](const std::string& font) { return i18n::font(font); }});
    motion::install();
}
} // namespace ui

} // namespace game
