// What apps may know of their owner.
#include "phone/settings/catalog.h"
#include "phone/settings/settings.h"
#include "ui/phone_apps.h"

namespace game::phone::settings {

static const Page privacy("privacy", {"Privacy & Security"}, [](SettingsNav& nav) {
    // A kind must stand in PERMISSIONS, because its title is read from there without a check. The
    // same kind goes on as the arg of the shared permission page.
    auto permission = [&](const char* kind, const char* icon, Color tile, const char* value = "") {
        return nav.link(catalog::find(catalog::PERMISSIONS, kind)->title, "permission",
                        {.icon = {icon, tile}, .value = value, .arg = kind});
    };
    nav.section({permission("location", "hand", C.blue, phone_prefs::on("location") ? "On" : "Off"),
                 nav.link("Tracking", "tracking", {.icon = {"share", C.orange}})});
    nav.section({permission("contacts", "artists", C.blue), permission("calendars", "calendar", C.orange),
                 permission("notes", "edit", C.yellow), permission("media", "music", C.pink),
                 permission("camera", "camera", {0.3, 0.3, 0.32})});
});

// The title is also asked for when the page is only the one to go back to, so it is found from the
// arg alone, with a general word for an unknown kind.
static std::string permissionTitle(const std::string& kind) {
    auto* permission = catalog::find(catalog::PERMISSIONS, kind);
    return permission ? permission->title : "Privacy";
}

static const Page permission("permission", {.hidden = true, .titleOf = permissionTitle}, [](SettingsNav& nav) {
    const std::string& kind = nav.arg();
    // Only location has a main switch. While it is off the page ends here, and the redraw brings
    // the app list back when it is turned on.
    if (kind == "location") {
        nav.section({nav.toggle("Location Services", "location", {.redraws = true})});
        if (!phone_prefs::on("location")) return;
    }
    auto* asked = catalog::find(catalog::PERMISSIONS, kind);
    if (!asked) return;
    std::vector<PhoneRow> rows;
    // Empty places in the list and ids that belong to no known app are passed over. The key joins
    // both parts: camera access for "x" would be "perm_camera_x".
    for (const char* id : asked->apps)
        if (auto* app = id ? phone_apps::byNotify(id) : nullptr)
            rows.push_back(nav.toggle(app->name, "perm_" + kind + "_" + id, {.icon = appIcon(id)}));
    nav.section(rows, {.header = "Apps that asked", .footer = "Apps that have asked for access will appear here."});
});

static const Page tracking("tracking", {"Tracking", true}, [](SettingsNav& nav) {
    nav.section(
        {nav.toggle("Allow Apps to Request to Track", "tracking")},
        {.footer = "When this is off, apps can't ask to track your activity across other apps and websites."});
});

} // namespace game::phone::settings
