#include "shell/options/store.h"

#include "core/db/connection.h"
#include "core/game.h"
#include "engine/scene.h"
#include "engine/sound.h"
#include "shell/start.h"
#include "ui/music.h"

namespace game::options {

bool store::musicOn(db::Connection& db) { return db.row<int>("SELECT tutorial FROM game").value_or(1) != 0; }

void store::setMusic(db::Connection& db, bool on) {
    db.exec("UPDATE game SET tutorial = ?", on);
    on ? engine::sound::resume(ui::music::CHANNEL) : engine::sound::pause(ui::music::CHANNEL);
}

void store::setLanguage(db::Connection& db, int number) {
    db.exec("UPDATE game SET language = ?", number);
    globals.L = number;
    engine::scenes::remove("welcomeScreen"); // it is kept, in the old language
}

void store::setPlayArea(db::Connection& db, double width, double height) {
    db.exec("UPDATE game SET x = ?, y = ?", width, height);
    shell::measure();
}

void store::setName(db::Connection& db, int who, const std::string& name) {
    db.exec("UPDATE data SET name = ? WHERE who = ?", name, who);
}

} // namespace game::options
