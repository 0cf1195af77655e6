#include "ui/phone_apps.h"

#include "engine/shapes.h"
#include "ui/phone_apps/glyphs.h"

#include <algorithm>
#include <map>

namespace game::ui::phone_apps {

namespace {

std::map<std::string, bool (*)()>& conditions() {
    static std::map<std::string, bool (*)()> all;
    return all;
}

template <auto PhoneApp::*FIELD>
const PhoneApp* first(const std::string& value) {
    auto found = std::find_if(LIST.begin(), LIST.end(), [&](const PhoneApp& app) { return app.*FIELD == value; });
    return value.empty() || found == LIST.end() ? nullptr : &*found;
}

} // namespace

const std::vector<PhoneApp> LIST = {
    {"soundify", "soundify", "Soundify", Color{0.12, 0.84, 0.38}, glyphs::soundify, "soundify_home"},
    {"amazone", "amazone", "Amazone", Color{0.16, 0.74, 0.96}, glyphs::amazone, "amazone"},
    {"pear", "pear", "Pear Music", Color{0.98, 0.26, 0.4}, glyphs::pear, "pear"},
    {"platforms", "platforms", "Streaming", Gradient{{0.1, 0.82, 0.72}, {0, 0.52, 0.48}}, glyphs::platforms,
     "platforms"},
    {"fakebook", "fakebook", "Fakebook", Gradient{{0.1, 0.5, 1}, {0.02, 0.36, 0.96}}, glyphs::fakebook, "fakebook"},
    {"goggle", "goggle", "Goggle", engine::WHITE, glyphs::goggle, "goggle"},
    {"mail", "mail", "Mail", Gradient{{0.22, 0.66, 1}, {0.04, 0.42, 0.95}}, glyphs::mail, "mail"},
    {"settings", "", "Settings", Gradient{{0.7, 0.71, 0.74}, {0.48, 0.49, 0.52}}, glyphs::settings,
     "phone_settings"},
    {"rizidi", "rizidi", "Rizidi", Color{0.04, 0.08, 0.09}, glyphs::rizidi, "rizidi"},
    {"maps", "maps", "Maps", Gradient{{0.3, 0.78, 0.52}, {0.1, 0.5, 0.85}}, glyphs::maps, "maps"},
    {"vudevodoro", "vudevodoro", "VudevOdoro", Gradient{{1, 0.52, 0.12}, {0.92, 0.3, 0.04}}, glyphs::vudevodoro,
     "vudevodoro"},
    {"vevedizir", "vevedizir", "Vevedizir", Gradient{{0.12, 0.11, 0.11}, {0.02, 0.02, 0.03}}, glyphs::vevedizir,
     "vevedizir"},
    {"yt", "utube", "UTube", Color{0.93, 0.11, 0.14}, glyphs::utube, "yt", true},
    {"ig", "instagram", "InstaGraph", Gradient{{0.7, 0.16, 0.72}, {0.99, 0.72, 0.22}}, glyphs::instagraph, "ig",
     true},
    {"twitter", "x", "X", engine::WHITE, glyphs::x, "twitter", true},
    {"tiktok", "tiktok", "TicTok", Color{0.04, 0.04, 0.05}, glyphs::tictok, "tiktok", true},
};

Availability::Availability(const char* app, bool (*there)()) { conditions()[app] = there; }

const PhoneApp* get(const std::string& key) { return first<&PhoneApp::key>(key); }
const PhoneApp* byNotify(const std::string& id) { return first<&PhoneApp::notify>(id); }
const PhoneApp* find(const std::string& app) {
    const PhoneApp* found = get(app);
    return found ? found : byNotify(app);
}

std::string label(const std::string& app) {
    const PhoneApp* found = find(app);
    return found ? found->name : "";
}

std::vector<const PhoneApp*> available() {
    std::vector<const PhoneApp*> apps;
    for (const PhoneApp& app : LIST) {
        auto found = conditions().find(app.key);
        if (found == conditions().end() || found->second()) apps.push_back(&app);
    }
    return apps;
}

std::optional<PhoneAppDef> def(const std::string& key) {
    const PhoneApp* app = get(key);
    if (!app) return {};
    return PhoneAppDef{.label = app->name, .tile = app->tile, .draw = app->draw, .docked = app->docked};
}

Ref<Rect> darkTile(Group& group, double size) {
    auto square = [&](const Paint& paint) {
        Ref<Rect> rect = group.add<Rect>(size, size, size * 0.24);
        rect->fill = paint;
        return rect;
    };
    Ref<Rect> base = square(Gradient{{0.2, 0.2, 0.22}, {0.06, 0.06, 0.07}});
    Ref<Rect> sheen = square(Gradient{engine::WHITE.withAlpha(0.1), engine::WHITE.withAlpha(0)});
    sheen->stroke = engine::Stroke{engine::WHITE.withAlpha(0.14), 1};
    return base;
}

Ref<Group> icon(Group& parent, const std::string& app, double x, double y, double size) {
    const PhoneApp* found = find(app);
    if (!found) return {};
    Ref<Group> group = parent.add<Group>();
    group->x = x;
    group->y = y;
    group->xScale = group->yScale = size / ICON;
    darkTile(group);
    found->draw(group);
    return group;
}

} // namespace game::ui::phone_apps
