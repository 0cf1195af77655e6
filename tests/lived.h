// What the tests that walk through every screen of a lived career need to know of a feature. It stands in the
// feature's own tests:
//
//     static const Lived festival({.rows = "INSERT INTO ava_actions (who, type, x1) VALUES (1, 21, 6480)"});
//     static const Lived awards({.names = {"The Silver Needle"}});
//     static const Lived review({.screens = {"stock_wrapped"}}); // its four pages are tapped through there
#pragma once

#include "engine/scene.h"

#include <string>
#include <vector>

class Lived {
public:
    struct Needs {
        std::string rows;                 // to write: what ten years don't bring by themselves
        std::vector<std::string> names;   // that stay English in all languages, and that the save doesn't hold
        std::vector<std::string> screens; // that only the feature's own tests can walk through
    };
    explicit Lived(Needs needs) { all().push_back(std::move(needs)); }
    static std::vector<Needs>& all() {
        static std::vector<Needs> all;
        return all;
    }
    static std::vector<std::string> screens() {
        std::vector<std::string> screens = engine::scenes::names();
        for (const Needs& feature : all())
            for (const std::string& own : feature.screens) std::erase(screens, own);
        return screens;
    }
};
