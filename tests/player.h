// Plays the game in a test, the way a player would.
//
//     Player player("cert");
//     player.tap("SONGS").type("enter a title...", "Night Bus").tap("OK");
//     EXPECT_TRUE(player.sees("Night Bus"));
//
// What can't be done ends the test with the line that asked for it and a list of the texts on the screen. What
// fails inside the game fails the test too.
#pragma once

#include "core/random.h"
#include "engine/app.h"
#include "engine/scene.h"
#include "engine/script.h"
#include "ui/scene.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <source_location>
#include <unistd.h>

class Player {
public:
    using Place = std::source_location;

    explicit Player(const std::string& scene = {}, const engine::Params& params = {}, engine::Config config = {}) {
        static int count = 0;
        folder_ = std::filesystem::temp_directory_path() /
                  ("player-" + std::to_string(getpid()) + "-" + std::to_string(++count));
        config.window = false;
        config.documents = folder_;
        if (config.date.empty()) config.date = "2026-01-05";
        if (config.seed == 0) config.seed = 1;
        engine::app::start(config);
        game::ui::start();
        game::seedChance(config.seed);
        engine::app::onError([expected = expected_](const std::string& message) {
            if (!*expected) ADD_FAILURE() << message;
        });
        try {
            if (!scene.empty()) engine::scenes::enter(scene, params);
        } catch (...) {
            *expected_ = true;
            throw;
        }
    }
    ~Player() {
        *expected_ = true; // the listener outlives this player
        std::error_code error;
        std::filesystem::remove_all(folder_, error);
    }
    Player(const Player&) = delete;

    Player& tap(const std::string& text, int nth = 1, Place place = Place::current()) {
        if (!engine::script::tap(text, nth))
            stop(engine::script::find(text, nth, false) ? "a tap doesn't reach" : "there is no", text, place);
        return *this;
    }
    Player& tap(double x, double y) {
        engine::script::tap(x, y);
        return *this;
    }
    // As a nervous finger does: three times on the same place, whatever comes there.
    Player& tapThrice(const std::string& text, Place place = Place::current()) {
        std::optional<engine::script::Seen> there = engine::script::find(text);
        if (!there) stop("there is no", text, place);
        for (int i = 0; i < 3; i++) tap(there->x + there->width / 2, there->y + there->height / 2);
        return wait(place);
    }
    Player& drag(double x, double y, double toX, double toY, double milliseconds = 200) {
        engine::script::drag(x, y, toX, toY, milliseconds);
        return *this;
    }
    Player& scrollTo(const std::string& text, Place place = Place::current()) {
        if (!engine::script::scrollTo(text)) stop("no list holds", text, place);
        return *this;
    }
    Player& type(const std::string& field, const std::string& text, Place place = Place::current()) {
        if (!engine::script::type(field, text)) stop("there is no field", field, place);
        return *this;
    }
    Player& submit() {
        engine::script::submit();
        return *this;
    }
    Player& back() {
        engine::script::back();
        return *this;
    }
    Player& wait(double milliseconds) {
        engine::script::wait(milliseconds);
        return *this;
    }
    // Until only endless motion is left: a toast has gone by then.
    Player& wait(Place place = Place::current()) {
        if (!engine::script::settle()) stop("something still moves in", scene(), place);
        return *this;
    }

    bool sees(const std::string& text) const { return engine::script::find(text, 1, false).has_value(); }
    std::string scene() const { return engine::scenes::current(); }
    std::string texts() const { // one a line
        std::string all;
        for (const engine::script::Seen& seen : engine::script::texts()) all += seen.text + "\n";
        return all;
    }

    // From here on errors inside the game don't fail the test.
    Player& expectErrors() {
        *expected_ = true;
        return *this;
    }

private:
    [[noreturn]] void stop(const std::string& problem, const std::string& text, const Place& place) const {
        throw std::runtime_error(std::string(place.file_name()) + ":" + std::to_string(place.line()) + ": " +
                                 problem + " \"" + text + "\" in scene \"" + scene() + "\", which shows:\n" +
                                 texts());
    }

    std::filesystem::path folder_;
    std::shared_ptr<bool> expected_ = std::make_shared<bool>(false);
};
