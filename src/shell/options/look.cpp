#include "shell/options/look.h"

#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/sound.h"
#include "ui/music.h"

namespace game::options::look {

bool musicOn(db::Connection& db) { return db.value<bool>("SELECT tutorial FROM game"); }

void setMusic(db::Connection& db, bool on) {
    on ? engine::sound::resume(ui::music::CHANNEL) : engine::sound::pause(ui::music::CHANNEL);
    db.exec("UPDATE game SET tutorial = ?", on);
}

void openResolution(Scene& scene) {
    struct Factors {
        double x, y;
    };
    Factors stored = scene.db().row<Factors>("SELECT x, y FROM game").value_or(Factors{1, 1});
    scenes::variables()["testW"] = stored.x;
    scenes::variables()["testH"] = stored.y;
    scene.open("resolution");
}

} // namespace game::options::look
