// The player's phone: a drawn device with a screen that lives. A scene makes one, fills it and lets it rise:
//
//     phone = std::make_unique<PhoneDevice>(view(), cx, cy, width, height, PhoneDevice::Options{.energy = 80});
//     phone->onPage(1);
//     Ref<Group> card = phone->widget(12, 54, phone->W - 24, 112);
//     phone->onPage(0);
//     phone->dock(phone->H - 82, 66);
//     phone->homeLayout(options); // makes all icons
//     phone->pagesReady();
//     phone->activities(list);
//     phone->raise("May 2004", notifications);
//
// Everything on it is placed on its screen: (0, 0) is the screen's top left, `W` and `H` are its size. What it
// starts ends with the scene.
#pragma once

#include "engine/time.h"
#include "ui/iphone/clock.h"
#include "ui/iphone/layout.h"
#include "ui/iphone/wallpapers.h"
#include "ui/island.h"
#include "ui/phone_apps.h"

#include <map>

namespace engine {
class Sheet;
struct Touch;
} // namespace engine

namespace game::ui::iphone {

using phone_apps::PhoneAppDef;

// What outlives a visit to the phone.
inline std::string opened;    // the app that was launched last, until the home screen shows again
inline bool unlocked = false; // the lock screen has been passed
inline int lastPage = 1;
inline int64_t lastSeen = 0; // when the player left the phone, in seconds

struct PhoneIcon {
    std::string key;
    Ref<Group> group; // around the middle of its tile
    Ref<Group> swing; // wiggles while icons are being moved
    Ref<Group> body;  // gives way under the finger
    Ref<Rect> tile;   // takes the fingers, also on the label
    Ref<Label> label;
    Ref<Group> badge;      // none without a number
    double cx = 0, cy = 0; // its place on its page or in the dock
    int page = 0;          // 0: it stands in the dock
    PhoneAppDef def;
    engine::Motion move = 0;
};
using OnIcon = std::function<void(PhoneIcon& icon)>;

struct Notification {
    std::string title, text, app; // the app's notifications' id
};

struct HomeLayoutOptions {
    struct App {
        PhoneAppDef def;
        OnIcon onTap;
    };
    std::map<std::string, App> apps; // of this career
    HomeLayout standard;
    std::function<double(int column)> column; // x of its middle, columns count from 1
    double row = 76;
    std::function<double(int page)> gridTop;
    double dockY = 0; // middle of the dock's icons
    int maxPages = 3, minPages = 1;
    std::set<int> fixedPages;
    std::string saved;
    std::function<void(const std::string& text)> onSave;
};

class PhoneDevice {
public:
    struct Options {
        double energy = 100; // fills the battery
        std::string live;    // wallpaper to play
        double scale = 1;    // of the whole device
    };
    PhoneDevice(Group& parent, double cx, double cy, double width, double height, const Options& options);
    PhoneDevice(const PhoneDevice&) = delete;

    const double cx, cy, W, H, R, bodyHeight, scale;
    Ref<Group> root, screen, home, status;
    std::map<std::string, PhoneIcon> icons;
    bool busy = false; // comes, goes, or opens an app: takes no taps

    // Set by whoever fills the phone.
    std::string dateText;                // on the lock screen
    Ref<Object> under;                   // steps back while a notification lies over it
    double dotsY;                        // of the pages' dots
    std::function<void()> onEditWidgets; // offered while icons are being moved

    // ---- drawing
    Ref<Group> widget(double x, double y, double w, double h);
    Ref<Rect> dock(double y, double h);
    PhoneIcon& icon(const std::string& key, const PhoneAppDef& def, double x, double y, const OnIcon& onTap = {});
    void badge(const std::string& key, int64_t count); // the number on an icon
    void onPage(int n);                                // what follows is drawn there; 0: on the ground of all pages
    void pagesReady();

    // ---- pages
    int page() const { return page_; }
    int pages() const { return int(pages_.size()); }
    void showPage(int n, bool instant = false);
    void livePlaying(bool on);

    // ---- the player's arrangement
    const HomeLayout& layout() const { return layout_; }
    void homeLayout(HomeLayoutOptions options);
    void startEditing();
    void finishEditing();
    bool editing() const { return editing_; }
    bool dragging() const { return dragged_ != nullptr; }
    int rowsOn(int page) const;

    // ---- coming and going
    // Answers how many notifications the lock screen shows, or nothing when there was none.
    std::optional<int> raise(const std::string& dateText, const std::vector<Notification>& notifications);
    void lock(std::function<void()> onDone);
    void lower(std::function<void()> onDone);
    void launch(PhoneIcon& icon, std::function<void()> onDone);
    void settle(PhoneIcon* icon); // back from an app

    // ---- the island
    island::Island& island() { return *island_; }
    void notify(const std::string& title, const std::string& text, double delay, const std::string& app);
    void activities(std::vector<island::PhoneActivity> list) { island_->set(std::move(list)); }

private:
    void drawBody(double width, double height);
    void drawGround(const std::string& live);
    bool drawPhoto(Group& group);
    bool drawLive(Group& group, const std::string& key);
    void drawStatus(double energy);
    void drawVeils();
    Group& target();
    void drawDots();
    bool swipe(const engine::Touch& touch);

    // editing.cpp
    void relayout(bool instant);
    void place(PhoneIcon& icon, int page, engine::Point at, bool animate);
    engine::Point slotOn(int page, int index) const;
    engine::Point dockSlot(int index, int count) const;
    void saveLayout();
    void wiggle(PhoneIcon& icon, int number);
    void drawEditButtons();
    bool iconTouch(PhoneIcon& icon, const engine::Touch& touch);
    void beginDrag(PhoneIcon& icon, engine::Point finger);
    void updateDrag(engine::Point finger);
    void endDrag();
    HomeLayout::Place dropTarget(engine::Point at) const;
    LayoutRules rules() const;

    // travel.cpp
    struct LockLayer {
        Ref<Group> group;
        Ref<Object> shackle; // the padlock's bow
        double clockBottom = 0;
    };
    LockLayer lockLayer(const std::string& dateText);
    int lockCards(Group& parent, const std::vector<Notification>& notifications, double top);
    void arrive(double delay);
    void window(const PhoneIcon& icon);
    struct Filling {
        double scale, x, y;
    };
    Filling filling() const;
    void statusToFront();

    std::unique_ptr<island::Island> island_;
    Ref<Rect> indicator_;
    Ref<engine::Sheet> clip_; // the live wallpaper
    bool pictured_ = false;   // the ground is a photo or live

    Ref<Group> view_, strip_; // the pages behind their window
    Ref<Rect> swipeArea_;
    std::vector<Ref<Group>> pages_;
    int page_ = 1, target_ = 0;
    Ref<Group> dots_;
    engine::Motion scrolling_ = 0;
    double swipeFrom_ = 0, stripFrom_ = 0;
    bool swiping_ = false;

    HomeLayout layout_;
    HomeLayoutOptions options_;
    bool editing_ = false;
    PhoneIcon* dragged_ = nullptr;
    Ref<Group> dragLayer_, editButtons_;
    engine::Point dragOffset_, pressStart_, lastTouch_;
    std::string pressed_; // the icon under the finger
    engine::Timer pressTimer_ = 0, edgeTimer_ = 0;

    Ref<Rect> window_;
    Ref<Group> glyph_;
};

} // namespace game::ui::iphone
