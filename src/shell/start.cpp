#include "shell/start.h"

#include "core/db/connection.h"
#include "core/game.h"
#include "core/i18n/i18n.h"
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/scene.h"
#include "engine/widgets.h"
#include "shell/base/schema.h"

#include <filesystem>
#include <memory>

namespace game::shell {

namespace {

std::unique_ptr<db::Connection> save;
bool asking = false; // whether the game shall end

void close() {
    globals.db = nullptr;
    save.reset();
}

// The player can make the play area smaller than the screen.
void measure() {
    struct Factors {
        double x, y;
    };
    Factors size = save->row<Factors>("SELECT x, y FROM game ORDER BY rowid DESC").value_or(Factors{1, 1});
    double width = engine::app::contentWidth(), height = engine::app::contentHeight();
    globals.w = width * size.x;
    globals.h = height * size.y;
    globals.oX = (width - globals.w) / 2;
    globals.oY = (height - globals.h) / 2;
}

void askToLeave() {
    if (asking) return;
    asking = true;
    engine::device::alert(i18n::tr("exit"), i18n::tr("are you sure?"), {i18n::tr("no"), i18n::tr("yes")},
                          [](size_t answer) {
                              asking = false;
                              if (answer == 1) engine::app::quit();
                          });
}

bool pressed(engine::app::Key key) {
    using engine::app::Key;
    if (key == Key::BACK) askToLeave();
    return key != Key::VOLUME_UP && key != Key::VOLUME_DOWN;
}

} // namespace

void reopenSave() {
    close(); // two connections would lock each other out
    std::filesystem::path file = engine::files::path("data.db");
    std::filesystem::create_directories(file.parent_path());
    save = std::make_unique<db::Connection>(file);
    globals.db = save.get();
}

void start() {
    asking = false;
    globals.L = i18n::ENGLISH;
    reopenSave();
    engine::app::on(engine::app::Event::EXIT, close);
    if (base::schema::ensure(*save)) {
        engine::scenes::variables()["testW"] = 1.0;
        engine::scenes::variables()["testH"] = 1.0;
    }
    measure();
    engine::app::hideSystemBars();
    engine::app::onKey(pressed);
    engine::device::askForStorage();
}

} // namespace game::shell
