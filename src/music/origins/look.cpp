#include "music/origins/look.h"

namespace game::origins::look {

bool write(Scene& scene, const store::Origin& origin) {
    if (!store::begin(scene.db(), scene.who(), origin)) return false;
    scene.visit(
        "newsong",
        {{"diss", 0}, {"id", 0}, {"origin", origin.kind}, {"srcKind", origin.srcKind}, {"srcId", origin.srcId}});
    return true;
}

} // namespace game::origins::look
