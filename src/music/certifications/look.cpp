#include "music/certifications/look.h"

#include "engine/app.h"
#include "engine/shapes.h"

namespace game::certifications::look {

using store::Tier;

Color colorOf(Tier tier) {
    switch (tier) {
    case Tier::SILVER: return {0.78, 0.79, 0.82};
    case Tier::GOLD: return {0.85, 0.66, 0.08};
    case Tier::PLATINUM: return {0.72, 0.89, 0.87};
    default: return {0.6, 0.77, 0.95};
    }
}

void plaque(Group& parent, Tier tier, double x, double y, double size) {
    constexpr double FINE = 64; // pixels; below it a plainer drawing reads better
    std::string name = tier == Tier::GOLD ? "gold" : tier == Tier::DIAMOND ? "diamond" : "platinum";
    if (size * engine::app::pixelsPerUnit() < FINE) name += "_small";
    Ref<Image> picture = engine::addImage(parent, "images/" + name + ".png", size, size);
    if (!picture) return;
    picture->x = x;
    picture->y = y;
    if (tier == Tier::SILVER) {
        picture->filter = Image::Filter::GREY;
        picture->tint = Color{0.8, 0.8, 0.84};
    }
}

} // namespace game::certifications::look
