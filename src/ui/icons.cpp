/*
 * Turns icon names into picture files and puts the pictures on the screen. get() checks the name
 * against the list and gives "" for an unknown one, which makes draw() return no object. ofNews()
 * picks a name and passes it through get(), while badge() lays a tile and has draw() put the icon
 * on it. thing() works on a finished path instead and finds another picture for it.
 */
#include "ui/icons.h"

#include "engine/shapes.h"

#include <algorithm>
#include <map>
#include <string_view>

namespace game::ui::icons {

std::string get(Name name) { return name.known() ? "images/ui/" + std::string(name.text) + ".png" : ""; }

std::string ofNews(const std::string& kind) {
    // These names are looked up at run time, so the compiler doesn't catch a misspelt one here;
    // get() would return "" for it.
    static const std::map<std::string, std::string, std::less<>> ICONS{
        {"goal", "goals"},        {"trend", "invest"},  {"chart", "chart"},   {"release", "record"},
        {"scandal", "tagged"},    {"life", "flower"},   {"beef", "hand"},     {"rival", "hand"},
        {"tour", "tour"},         {"award", "award"},   {"year", "calendar"}, {"band", "artists"},
        {"world", "world"},       {"era", "stats"},     {"video", "video"},   {"acting", "video"},
        {"relationship", "love"}, {"health", "health"}, {"market", "market"}, {"money", "coins"},
        {"collab", "feature"},    {"artist", "star"},   {"wedding", "love"},  {"birth", "family"},
        {"death", "flower"},      {"farewell", "star"}, {"film", "video"},    {"court", "gavel"}};
    auto found = ICONS.find(kind);
    return get(found == ICONS.end() ? "news" : found->second);
}

Ref<Image> draw(Group& parent, Name name, double x, double y, double size, Color color) {
    std::string file = get(name);
    if (file.empty()) return {};
    Ref<Image> icon = engine::addImage(parent, file, size, size);
    if (icon) {
        icon->x = x;
        icon->y = y;
        // The opacity goes into alpha alone, so that it isn't applied twice.
        icon->tint = color.withAlpha(1);
        icon->alpha = color.a;
    }
    return icon;
}

std::string thing(const std::string& iconFile) {
    constexpr std::pair<std::string_view, const char*> THINGS[] = {
        {"album", "lp"},       {"archive", "cassette"}, {"artists", "a6"},       {"award", "awards/classic"},
        {"bell", "tea"},       {"camera", "snapshot"},  {"deals", "a8"},         {"fame", "awards/crown"},
        {"feature", "a2"},     {"friends", "a6"},       {"history", "notebook"}, {"library", "notebook"},
        {"music", "cassette"}, {"news", "radioset"},    {"offers", "clapper"},   {"producer", "headphones"},
        {"promo", "a8"},       {"record", "gold"},      {"song", "cassette"},    {"video", "clapper"}};
    // Without a slash rfind() gives npos, and npos + 1 wraps to 0, the start of the text. For
    // "images/ui/bell.png" from is 10 and to is 14, so "bell" is compared and "images/tea.png"
    // returned.
    size_t from = iconFile.rfind('/') + 1, to = iconFile.rfind('.');
    if (to == std::string::npos || to < from) return "";
    for (auto [icon, thing] : THINGS)
        if (iconFile.compare(from, to - from, icon) == 0) return std::string("images/") + thing + ".png";
    return "";
}

void badge(Group& parent, Name name, double x, double y, double size, Color tint) {
    Ref<Rect> ground = parent.add<Rect>(size, size, 0.28 * size);
    // The anchor is the top left corner, so half the size is taken off to centre the tile on (x,
    // y), where draw() centres the icon.
    ground->x = x - size / 2;
    ground->y = y - size / 2;
    ground->anchorX = ground->anchorY = 0;
    ground->fill = engine::Gradient{tint, {0.55 * tint.r, 0.42 * tint.g, 0.6 * tint.b}};
    draw(parent, name, x, y, 0.54 * size);
}

} // namespace game::ui::icons
