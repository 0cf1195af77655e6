#include "world/world/look.h"

#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "ui/kit.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>

namespace game::world::look {

using catalog::LIST;

void flag(Group& parent, size_t country, double x, double y, double width) {
    double height = width / 1.5;
    Ref<Rect> flag = ui::kit::rect(parent, x - width / 2, y - height / 2, width, height, engine::WHITE, width / 9);
    flag->fill = engine::PictureFill{std::string(LIST[country].flag)};
}

std::vector<ui::MapDot> dots(const std::vector<store::CountrySummary>& countries) {
    std::vector<ui::MapDot> dots;
    for (const store::CountrySummary& country : countries) {
        const catalog::Country& place = LIST[country.country];
        dots.push_back({.lat = place.lat,
                        .lon = place.lon,
                        .colour = ui::flatmap::reachColour(country.reach),
                        .size = 3.5 + 5 * place.market,
                        .glow = country.reach,
                        .home = country.home,
                        .pulse = country.now == 1 && ui::motion::enabled(),
                        .code = std::string(place.code)});
    }
    return dots;
}

Facing facing(size_t country) {
    return {.lon = LIST[country].lon, .tilt = std::clamp(0.6 * LIST[country].lat, -35.0, 35.0)};
}

const char* uncharted(const store::CountrySummary& country) {
    return country.albums ? "Not on the chart now" : "Not charted yet";
}

std::string status(const store::CountrySummary& country) {
    std::string peak = country.peak > 0 ? i18n::tr("Peak #" + std::to_string(country.peak)) : "",
                text = country.now > 0 ? i18n::tr("Now #" + std::to_string(country.now)) + "  ·  " + peak
                       : !peak.empty() ? peak
                                       : i18n::tr(uncharted(country));
    if (country.number1 > 0) text += "  ·  #1 ×" + std::to_string(country.number1);
    return text;
}

} // namespace game::world::look
