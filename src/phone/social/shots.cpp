/*
 * Draws the pictures of posts. `find` turns a caption back into its shot, and `draw` fills a group
 * with that shot, either a thing lying there or a place with something in front. Both ways go
 * through `soon`, which spreads first-time painting over time and fades the result in. `framed`
 * prepares a clipped square with a ground of light and leaves the rest to `draw`.
 */
#include "phone/social/shots.h"

#include "engine/shapes.h"
#include "engine/time.h"
#include "ui/kit.h"
#include "ui/motion.h"

#include <algorithm>
#include <map>
#include <set>

namespace game::social::shots {

using namespace game::ui;
using engine::WHITE;

Shot find(std::span<const Shot> shots, std::string_view caption) {
    // Compared as text, since comparing the pointers wouldn't tell whether the words are equal.
    auto found = std::ranges::find(shots, caption, [](const Shot& shot) { return std::string_view(shot.caption); });
    return found == shots.end() ? Shot{} : *found;
}

void soon(const std::string& what, Ref<Group> place, std::function<void()> draw) {
    constexpr double APART = 50;
    static std::set<std::string> known;
    static std::map<std::string, std::vector<std::function<void()>>> waiting;
    // Painted before under this key: drawn at once, without the delay or the fade.
    if (known.contains(what)) return draw();
    std::vector<std::function<void()>>& all = waiting[what];
    all.push_back([=] {
        if (!place) return;
        draw();
        motion::fadeIn(place, 180);
    });
    // Later requests for the same key join the list, and the first one's timer serves them all.
    if (all.size() > 1) return;
    engine::after(
        APART * double(waiting.size()),
        [what] {
            // Marked before the drawing starts, and the list is taken out of the map first, so a
            // `draw` that asks for the same key again paints directly.
            known.insert(what);
            auto all = waiting.extract(what);
            for (auto& draw : all.mapped()) draw();
        },
        engine::Owner::NONE);
}

void draw(Ref<Group> parent, double width, double height, const Shot& shot, int64_t id, const Gradient& light) {
    constexpr double FILTER = 0.22, THING = 0.62; // of the lower side
    // Needs a shot with a place; what `find` returns for an unknown caption has none.
    std::string place = shot.place;
    if (place.ends_with(".png")) { // a thing that lies there
        soon(place, parent, [=] {
            double size = THING * std::min(width, height);
            Ref<Image> thing = engine::addImage(*parent, place, size, size);
            if (!thing) return;
            thing->x = width / 2;
            thing->y = height / 2;
            // From -8 to 8 degrees by the id, the same each time: 9 % 5 is 4, less 2 is 2, which
            // gives 8.
            thing->rotation = double(id % 5 - 2) * 4;
        });
        return;
    }
    double aside = 0.06 * double(id % 5 - 2);
    soon(place + (shot.before ? shot.before : ""), parent, [=] {
        // The order is the layering: the place, what stands before it, then a thin tint of the
        // light over both. Only the place is shifted, so the front stays centred.
        for (const char* file : {shot.place, shot.before})
            if (file)
                kit::rect(parent, 0, 0, width, height, WHITE)->fill =
                    engine::PictureFill{.file = file, .offsetX = file == shot.place ? aside : 0};
        kit::rect(parent, 0, 0, width, height, WHITE)->fill =
            Gradient{light.from.withAlpha(FILTER), light.to.withAlpha(FILTER), light.toward};
    });
}

void framed(Group& parent, double x, double y, double size, const Shot& shot, int64_t id, const Gradient& light) {
    Ref<Group> frame = parent.add<Group>();
    frame->x = x - size / 2;
    frame->y = y - size / 2;
    frame->clip = engine::Box{0, 0, size, size};
    frame->clipRadius = 18;
    frame->takesTouches = false;
    // The full light is the ground on which a thing lies; a place covers it.
    kit::rect(*frame, 0, 0, size, size, WHITE)->fill = light;
    draw(frame, size, size, shot, id, light);
}

} // namespace game::social::shots
