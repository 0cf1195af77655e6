// Every kind of part turns a description into pictures, named as the game asks for them below "look/".
#pragma once

#include "portrait/figure.h"

#include <string>
#include <utility>
#include <vector>

namespace portrait {

struct Picture {
    std::string name; // "hair/4cf", without ".png"
    Layer layer;
    bool whole = false; // kept at full size: masks are placed by their edges
};
using Pictures = std::vector<Picture>;

Pictures paintBodies(const Figure& figure); // necks, bodies and masks
Pictures paintHeads(const Figure& figure);
Pictures paintChest(const Entry& style);
Pictures paintEyes(const Entry& style);
Pictures paintBrows(const Entry& style);
Pictures paintNose(const Entry& style);
Pictures paintLips(const Entry& style);
Pictures paintBeard(const Figure& figure, const Entry& style);
Pictures paintHair(const Figure& figure, const Entry& style);
Pictures paintOutfit(const Figure& figure, const Entry& style, const std::vector<Entry>& cuts);
Pictures paintJewel(const Figure& figure, const Entry& style);

} // namespace portrait
