#include "phone/social2/view.h"

#include "career/record.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "phone/social/profile.h"
#include "ui/avatar.h"
#include "ui/kit.h"
#include "ui/photo.h"

#include <cmath>

namespace game::social2::view {

using namespace game::ui;
namespace color = theme::color;
namespace font = theme::font;

std::string count(double n) { return functions::short_yt(std::floor(n)); }

std::string ago(int year, int week, const career::Record& now) {
    int weeks = now.abs() - (year * 48 + week);
    if (weeks <= 0) return "this week";
    return weeks < 48 ? std::to_string(weeks) + "w" : std::to_string(weeks / 48) + "y";
}

std::string sentence(std::string_view upper) {
    if (upper != engine::utf8::upper(upper)) return std::string(upper); // German's "Tanz-Challenge"
    std::string first = engine::utf8::cut(upper, 1);
    return first + engine::utf8::lower(upper.substr(first.size()));
}

std::string handle(std::string_view name) {
    std::string handle = "@" + engine::utf8::lower(name);
    std::erase_if(handle, [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); });
    return handle;
}

Ref<Circle> avatar(Scene& scene, Group& parent, double x, double y, double radius, Platform platform,
                   const Params& changes) {
    return photo::circle(parent, x, y, radius,
                         {.file = social::profile::picture(platform, scene.who()),
                          .fallback = ui::avatar::photo(scene.db(), scene.who()),
                          .onPicked = [&scene, changes, view = Ref<Group>(scene.view())] {
                              if (view) scene.reload(changes);
                          }});
}

} // namespace game::social2::view
