/*
 * Moves between screens, and every such move ends in leaveTo, which falls back to "home" for a
 * scene that isn't defined. visit packs this screen's name and parameters into the next one's, and
 * goBack unpacks them. reload goes by way of the "refresh" scene, which draws the same scene anew,
 * and answer adds a toast to that or shakes what is lacking. start hangs translation, fonts,
 * motion and music into the engine.
 */
#include "ui/scene.h"

#include "core/i18n/i18n.h"
#include "engine/app.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/music.h"
#include "ui/page.h"

namespace game {

// A saved notice may lead to a screen of long ago.
void Scene::leaveTo(const std::string& scene, const Params& params) {
    scenes::defined(scene) ? scenes::leaveTo(scene, params) : scenes::leaveTo("home");
}

void Scene::visit(const std::string& scene, Params with) {
    Params here = params();
    here.set("toast", {}); // was said
    with.set("back", name());
    // These may hold a "back" of their own, so a chain of visits unwinds one screen at a time.
    with.set("backParams", here);
    leaveTo(scene, with);
}

void Scene::goBack(const std::string& usual) {
    leaveTo(params()["back"].text(usual), params()["backParams"].record());
}

void Scene::reload(const Params& changes) {
    engine::ScrollView* list = ui::page::list(view());
    // A page without a list counts as standing at its top; refresh scrolls only to a place above
    // 0.
    reload(changes, list ? list->position() : 0);
}
void Scene::turnTo(const Params& changes) { reload(changes, 0); }

void Scene::reload(const Params& changes, double place) {
    Params again = params();
    again.set("toast", {}); // was said
    for (const auto& [name, value] : changes) again.set(name, value);
    leaveTo("refresh", {{"scene", name()}, {"params2", again}, {"place", place}});
}

void Scene::answer(const Outcome& outcome, const Params& changes) {
    if (outcome) {
        // Copied before the reload, which removes this screen: the toast belongs on the new view,
        // found by this name.
        std::string scene = name();
        reload(changes);
        if (Ref<Group> drawn = scenes::view(scene); drawn && !outcome.message.empty())
            ui::kit::toast(drawn, outcome.message, outcome.good ? ui::kit::Kind::GOOD : ui::kit::Kind::BAD);
        ui::kit::holdForAnswer();
        return;
    }
    const ui::page::Amounts& shown = ui::page::amounts();
    Ref<Object> missing = outcome.lack == Outcome::Lack::CASH     ? shown.cash
                          : outcome.lack == Outcome::Lack::ENERGY ? shown.energy
                                                                  : Ref<Object>();
    if (missing) functions::shake(missing);
    if (!outcome.message.empty()) ui::kit::toast(view(), outcome.message, ui::kit::Kind::BAD);
}

namespace ui {
void start() {
    engine::app::setBackground(theme::color::background);
    engine::setTextHooks({.text = [](const std::string& text) { return i18n::tr(text); },
                          .font = [](const std::string& font) { return i18n::font(font); }});
    motion::install();
    music::startOver();
}
} // namespace ui

} // namespace game
