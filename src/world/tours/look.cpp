/*
 * Gives the booking steps a shared area picture and a shared wording for access items. itemText
 * looks up the name by the item's key, then picks a format by that key: a bare name, a single
 * figure, or have against need.
 */
#include "world/tours/look.h"

#include "core/numbers.h"
#include "engine/shapes.h"
#include "ui/fame.h"
#include "world/tours/strings.h"

#include <cstdlib>
#include <map>

namespace game::tours::look {

void picture(Group& parent, int area, double x, double y, double size, double alpha) {
    Ref<Image> image = engine::addImage(parent, "images/tour" + std::to_string(area) + ".png", size, size);
    // Without an image there is nothing to place, and the assignments below would have no target.
    if (!image) return;
    image->x = x;
    image->y = y;
    image->alpha = alpha;
    image->takesTouches = false;
}

std::string itemText(const access::AccessItem& item, bool abroad) {
    static const std::map<std::string_view, strings::Text> NAMES{
        {"tier", strings::TIER},       {"songs", strings::SONGS},   {"albums", strings::ALBUMS},
        {"rank", strings::RANK},       {"fans", strings::FANS},     {"followers", strings::FOLLOWERS},
        {"manager", strings::MANAGER}, {"credit", strings::CREDIT}, {"beef", strings::BEEF},
        {"scandal", strings::SCANDAL}, {"stress", strings::STRESS}};
    // at() throws for a key outside the table, so a new item in access::check needs an entry here
    // as well.
    std::string name = NAMES.at(item.key);
    int64_t have = item.have.value_or(0);
    if (item.key == "beef" || item.key == "scandal") return name;
    if (item.key == "stress") return name + " (" + std::to_string(have) + ")";
    auto tier = [](int64_t tier) { // with the level that HOME shows
        // Larger tiers are shown as NO_TIER, which keeps the index from running past that entry.
        int known = int(std::min<int64_t>(tier, ui::fame::NO_TIER));
        return i18n::tr(ui::fame::names[size_t(known)]) + " (" + ui::fame::style(known).label + ")";
    };
    if (item.key == "tier") return name + ": " + tier(have) + " / " + tier(item.need);
    if (item.key == "rank")
        return std::string(abroad ? strings::RANK_ABROAD : strings::RANK) + ": " +
               (item.have ? "#" + std::to_string(have) : "-") + " / #" + std::to_string(item.need);
    return name + ": " + functions::comma(have) + " / " + functions::comma(item.need);
}

} // namespace game::tours::look
