// The apps that the phone can show: its home and lock screen, the island and Settings name and draw them from here.
//
//     phone_apps::icon(row, "utube", 30, 22, 29);       // by its key or its notifications' id
//     for (const PhoneApp* app : phone_apps::available()) ...
#pragma once

#include "ui/iphone/fonts.h"
#include "ui/theme.h"

#include <optional>
#include <string>
#include <vector>

namespace game::ui::phone_apps {

using iphone::ICON;

struct PhoneApp {
    std::string key;    // in the home layout
    std::string notify; // of its notifications, permissions and settings; only Settings has none
    std::string name;
    Paint tile;                 // brand paint
    void (*draw)(Group& group); // the glyph around (0, 0), for a tile of ICON
    std::string scene;
    bool docked = false; // stands in the dock at first
};
extern const std::vector<PhoneApp> LIST;

// An app that not every career has. The feature behind it says when:
//
//     static const phone_apps::Availability entry("maps", [] { return schema::enabled; });
struct Availability {
    Availability(const char* app, bool (*there)());
};

const PhoneApp* get(const std::string& key); // or nothing
const PhoneApp* byNotify(const std::string& id);
const PhoneApp* find(const std::string& app); // by either
std::string label(const std::string& app);    // by either; "" for an unknown one
std::vector<const PhoneApp*> available();     // that this career has

// What the phone's home screen puts on its icon.
struct PhoneAppDef {
    std::string label;
    Paint tile;
    void (*draw)(Group& group) = nullptr;
    bool docked = false;
    int64_t badge = 0;             // shown above 0
    Paint splash = Color{0, 0, 0}; // of the window that grows out of the icon
};
std::optional<PhoneAppDef> def(const std::string& key);

Ref<Rect> darkTile(Group& group, double size = ICON); // the ground of every icon
Ref<Group> icon(Group& parent, const std::string& app, double x, double y, double size = ICON);

} // namespace game::ui::phone_apps
