#include "music/discography/look.h"

#include "engine/shapes.h"
#include "engine/time.h"
#include "ui/page.h"
#include "ui/photo.h"

namespace game::discography::look {

Ref<Rect> cover(Group& parent, const std::string& file, double x, double y, double size) {
    for (int layer = 1; layer <= 3; layer++) {
        double spread = 3 * layer;
        ui::kit::rect(parent, x - spread / 2, y + spread, size + spread, size - spread / 2,
                      engine::BLACK.withAlpha(0.12), 10 + spread);
    }
    Ref<Rect> cover = ui::page::cover(parent, file, x, y, size);
    cover->radius = 10;
    return cover;
}

void replacePicture(Scene& scene, const std::string& file, const std::string& list) {
    constexpr double PICKER = 800;
    scenes::holdTaps(PICKER);
    ui::photo::select(file, [list](bool chosen) {
        if (chosen && scenes::current() == list) scenes::leaveTo("refresh", {{"scene", list}});
    });
    engine::after(PICKER, [&scene, list] { scene.leaveTo(list); });
}

} // namespace game::discography::look
