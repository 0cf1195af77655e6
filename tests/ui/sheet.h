// A scene on which a test draws what it looks at:
//
//     Player player = drawn([&](game::Scene& sheet) { kit::button(sheet.view(), {...}); });
#pragma once

#include "player.h"
#include "ui/scene.h"

#include <functional>

inline std::function<void(game::Scene&)> drawing;

class Sheet : public game::Scene {
    void create(const game::Params&) override { drawing(*this); }
};

inline Player drawn(std::function<void(game::Scene&)> draw, engine::Config config = {}) {
    drawing = std::move(draw);
    game::scenes::Entry<Sheet>{"sheet", game::scenes::NO_SCREEN}; // other tests walk all screens
    return Player("sheet", {}, std::move(config));
}
