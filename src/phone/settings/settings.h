// The phone's Settings: pages of rows, one on top of another. Each page is an entry of its own and only says what
// stands on it:
//
//     const Page findmy("findmy", {"Find My"}, [](SettingsNav& nav) {
//         nav.section({nav.toggle("Find My iPear", "findMy", {.redraws = true}),
//                      nav.toggle("Send Last Location", "lastLocation")},
//                     {.footer = "Locate this iPear on a map and play a sound if it's lost."});
//     });
#pragma once

#include "phone/settings/store.h"
#include "ui/ios/list.h"
#include "ui/phone_prefs.h"
#include "ui/scene.h"

namespace engine {
class TextField;
}

namespace game::phone::settings {

using namespace ui;
using ios::C, ios::PhoneRow;

class SettingsNav;

struct SettingsPage {
    std::string title;
    bool hidden = false; // reached from another page only: search doesn't know it
    std::string (*titleOf)(const std::string& arg) = nullptr; // in place of `title`
    bool done = false;                                        // a button that submits the page's field
    void (*build)(SettingsNav& nav) = nullptr;
};
using SettingsPages = std::map<std::string, SettingsPage>;
const SettingsPages& pages();

struct Page {
    Page(const std::string& id, SettingsPage page, void (*build)(SettingsNav& nav));
};

struct SettingsStackEntry {
    std::string id, arg; // `arg`: which app, tone, focus or permission
    double scrollY = 0;
    bool armed = false; // the next tap does what can't be undone
};

// ---- what stands on a page

struct LinkOptions {
    PhoneRow::Icon icon{};
    std::string value, subtitle, arg;
};
struct ToggleOptions {
    PhoneRow::Icon icon{};
    std::string subtitle;
    bool redraws = false, inverted = false;
    std::function<void()> also{}; // after it was stored
};
struct Choice {
    std::string value, label;
};
struct FieldOptions {
    std::string placeholder = "Search", text;
    std::function<void(const std::string&)> onChange{}, onSubmit{};
    bool inContent = false; // the page has drawn its ground, 44 high at (x, y)
};

// The app's one screen, and all that a page can ask of it.
class SettingsNav : public Scene {
public:
    SettingsFacts me; // as of the moment when the app was opened
    std::string query;

    void push(const std::string& id, const std::string& arg = {});
    void pop();
    void root();
    void refresh(); // draws the shown page anew, in its place
    void toast(const std::string& text);
    void dirty() { changed = true; } // the phone's home screen is to be drawn anew
    void home();                     // leaves the app
    void gameHelp();
    void dim(double brightness);                                // for a look at it
    void set(const std::string& key, const i18n::Value& value); // a setting of the phone, `dirty` where it matters

    // ---- while a page is drawn
    int spoken = i18n::ENGLISH; // the game's language; the phone's own texts are English
    const std::string& arg() const { return stack.back().arg; }
    bool& armed() { return stack.back().armed; }
    Group& content() { return *drawn; }
    double width = 0; // of the page
    double y = 0;     // where its next piece goes

    void section(const std::vector<PhoneRow>& rows, const ios::SectionOptions& options = {});
    struct Card {
        Group& group; // its top left is (0, 0)
        double width;
    };
    Card card(double height, std::optional<Paint> paint = {}, double radius = 10);
    void note(const std::string& text); // small, below what came last
    void choices(const std::string& key, const std::vector<Choice>& choices,
                 const ios::SectionOptions& options = {},
                 std::function<void(const std::string& value)> onPick = {});
    PhoneRow link(const std::string& title, const std::string& page, const LinkOptions& options = {});
    PhoneRow toggle(const std::string& title, const std::string& key, const ToggleOptions& options = {});

    Ref<engine::TextField> field(double x, double y, double width, const FieldOptions& options);
    void type();   // puts the keyboard into the field
    void commit(); // what was typed

private:
    enum class Slide { NONE, FORWARD, BACK };
    void create(const Params& params) override;
    void render(Slide direction);
    void slide(Ref<Group> old, Slide direction);
    void keepPlace();
    void leave(const std::string& scene, const Params& params = {});

    std::vector<SettingsStackEntry> stack;
    Ref<Group> shown, layer; // all pages on the screen, and the topmost one
    Ref<ScrollView> scroll;
    Group* drawn = nullptr;
    double top = 0; // below the bar
    Ref<Rect> veil;
    Ref<engine::TextField> typed;
    std::function<void()> submit;
    bool changed = false;
};

// ---- pieces of several pages

PhoneRow::Icon appIcon(const std::string& app);
void avatar(Group& group, double x, double y, double size, const std::string& artist); // the initials

} // namespace game::phone::settings
