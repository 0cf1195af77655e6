#include "shell/options/look.h"

#include "core/db/connection.h"

namespace game::options::look {

void openResolution(Scene& scene) {
    struct Factors {
        double x, y;
    };
    Factors stored = scene.db().row<Factors>("SELECT x, y FROM game").value_or(Factors{1, 1});
    scenes::variables()["testW"] = stored.x;
    scenes::variables()["testH"] = stored.y;
    scene.leaveTo("resolution");
}

} // namespace game::options::look
