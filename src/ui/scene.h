// A screen of the game. Include this in a screen's file:
//
//     class Cert : public Scene {
//         void create(const Params& params) override { ... }
//     };
//     static scenes::Entry<Cert> cert("cert");
#pragma once

#include "core/game.h"
#include "core/outcome.h"
#include "engine/scene.h"
#include "ui/functions.h"

namespace game {

using engine::Params;
using engine::Value;
namespace scenes = engine::scenes;

class Scene : public engine::Scene {
public:
    db::Connection& db() const { return *globals.db; } // the open save
    int who() const { return globals.Who; }            // the career's slot

    // Goes there and removes this screen.
    void leaveTo(const std::string& scene, const Params& params = {});
    // The same for a screen that leads back here when it is left by `goBack`, and not to its usual place.
    void visit(const std::string& scene, Params with = {});
    void goBack(const std::string& usual);

    // Draws the screen anew from the save, with the parameters that it was entered with and these changes. Its list
    // stays where it was, and no tap lands before the new picture stands.
    void reload(const Params& changes = {});
    // The same for another side of the screen, such as a tab, whose list begins at its top.
    void turnTo(const Params& changes);
    // What follows a tap that may have been refused: reloads and says what was done, or says why not, and the
    // amount that is missing shakes. What stands under the finger by then can't be bought by a second tap.
    void answer(const Outcome& outcome, const Params& changes = {});

private:
    void reload(const Params& changes, double place);
};

namespace ui {
// Hangs the look of the game into the engine. Once, after the engine has started and before the first scene.
void start();
} // namespace ui

} // namespace game
