// A player in a new solo career, standing on HOME.
//
//     CareerPlayer player(1985);
//     player.tap("DAY +1");
//     EXPECT_EQ(player.number("SELECT day FROM clock"), 2);
#pragma once

#include "core/db/connection.h"
#include "core/game.h"
#include "core/random.h"
#include "player.h"
#include "shell/script/commands.h"
#include "shell/start.h"

class CareerPlayer : public Player {
public:
    explicit CareerPlayer(int year = 2010, engine::Config config = {}) : Player({}, {}, std::move(config)) {
        game::shell::start();
        game::seedChance(1);
        game::shell::commands::career(year);
        Player::wait();
        save().exec("UPDATE daily_challenge SET state = 'missed'"); // each real day has another one, which pays
    }
    game::db::Connection& save() const { return *game::globals.db; }
    int64_t number(const std::string& select) const { return save().value<int64_t>(select); }
    // Enters a screen anew, as it is after the save has changed.
    CareerPlayer& enter(const std::string& scene, const engine::Params& params = {}) {
        engine::scenes::leaveTo(scene, params);
        Player::wait();
        return *this;
    }
};
