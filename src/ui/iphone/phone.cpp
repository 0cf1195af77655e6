// The device itself: its body, the ground of its screen, the signs at the top, its pages and what stands on them.
#include "ui/iphone/phone.h"

#include "engine/touch.h"
#include "ui/iphone/draw.h"
#include "ui/motion.h"
#include "ui/phone_prefs.h"

#include <algorithm>
#include <cmath>

namespace game::ui::iphone {

namespace ease = engine::ease;
using draw::box, draw::text;
using engine::BLACK, engine::WHITE;

namespace {

// The constructor takes it off twice, on both sides, to get the screen's width and height, and the
// rings add it to the corner radius.
constexpr double EDGE = 8; // from the body's edge to the screen

// Can this picture be shown?
bool readable(Group& group, const std::string& file) {
    // The only test is to load the picture. The trial is removed again, so the group is left as it
    // was.
    Ref<Image> trial = engine::addImage(group, file);
    if (!trial) return false;
    trial->remove();
    return true;
}

} // namespace

// W and H must be declared ahead of R and dotsY, which are computed from them, since members are
// initialised in the order of their declaration. What is added later lies on top: the ground, then
// home, the status signs and the indicator, and over the whole screen the veils.
PhoneDevice::PhoneDevice(Group& parent, double cx, double cy, double width, double height, const Options& options)
    : cx(cx), cy(cy), W(width - 2 * EDGE), H(height - 2 * EDGE), R(std::floor(W * 0.15)), bodyHeight(height),
      scale(options.scale), dotsY(H - 100) {
    root = parent.add<Group>();
    root->x = cx;
    root->y = cy;
    root->xScale = root->yScale = scale;
    drawBody(width, height);
    screen = root->add<Group>();
    // The root's origin is the middle of the body. From here on the screen's children count from
    // its upper left corner, 0 to W and 0 to H.
    screen->x = -W / 2;
    screen->y = -H / 2;
    screen->clip = engine::Box{0, 0, W, H};
    screen->clipRadius = R;
    drawGround(options.live);
    home = screen->add<Group>();
    status = screen->add<Group>();
    drawStatus(options.energy);
    island_ = std::make_unique<island::Island>(*this, status);
    indicator_ = box(screen, W / 2, H - 7, 96, 4, 2, WHITE.withAlpha(0.75));
    drawVeils();
}

// ---- body and ground

void PhoneDevice::drawBody(double width, double height) {
    constexpr Color BUTTON{0.42, 0.41, 0.39};
    struct Key {
        double side, up, length;
    };
    // Side is -1 for left and 1 for right, and up is a share of the height above the middle. The
    // buttons are centred on the body's edge, and the rings drawn afterwards cover their inner
    // half.
    for (auto [side, up, length] :
         {Key{-1, 0.27, 16}, {-1, 0.17, 30}, {-1, 0.06, 30}, {1, 0.13, 48}, {1, -0.13, 24}}) {
        Gradient metal{BUTTON, {0.62, 0.6, 0.57}, engine::Toward::RIGHT};
        box(root, side * width / 2, -up * height, 4, length, 1.5, metal);
    }
    // Rings, since the screen covers what would lie inside them. Light runs along the metal's outer edge and falls
    // off to where it meets the glass.
    auto ring = [&](double from, double to, const Paint& paint) {
        // A stroke lies half to each side of its outline, so the outline runs midway: a ring from
        // 2 to 9 is drawn 5.5 inside the edge and 7 wide. The radius shrinks by the same depth and
        // equals R at the screen's edge, so the corners stay parallel.
        double middle = (from + to) / 2;
        Ref<Rect> rect = box(root, 0, 0, width - 2 * middle, height - 2 * middle, R + EDGE - middle, Paint{});
        rect->stroke = engine::Stroke{paint, to - from};
    };
    ring(2, EDGE + 1, BLACK);
    ring(0, 3, Gradient{{0.74, 0.72, 0.68}, {0.48, 0.47, 0.45}, engine::Toward::RIGHT});
    ring(0, 1, Gradient{{1, 0.99, 0.96, 0.85}, {0.3, 0.29, 0.28, 0.9}});
    ring(2.5, 3.5, Gradient{{0.16, 0.15, 0.15}, {0.3, 0.29, 0.28}});
}

// Tries the player's photo first, then the live wallpaper, and paints a gradient with two drifting
// glows if neither can be shown. An unknown choice falls back to dusk.
void PhoneDevice::drawGround(const std::string& live) {
    std::string chosen = phone_prefs::get("wallpaper").value_or("");
    const Wallpaper* paper = wallpaper(chosen);
    if (!paper) paper = wallpaper("dusk");
    pictured_ = (chosen == "photo" && drawPhoto(screen)) || (!live.empty() && drawLive(screen, live));
    if (pictured_) return;
    box(screen, W / 2, H / 2, W, H, 0, Gradient{paper->top, paper->bottom});
    struct Orb {
        double x, y, radius, dx, time;
        Color color;
    };
    for (const Orb& orb :
         {Orb{0.36, 0.3, 74, 14, 6100, {0.45, 0.35, 0.98}}, {0.62, 0.68, 64, -14, 7000, {1, 0.62, 0.3}}}) {
        Ref<Image> light = engine::addImage(screen, "images/ui/glow.png", 4 * orb.radius, 4 * orb.radius);
        if (!light) continue;
        light->x = orb.x * W;
        light->y = orb.y * H;
        light->tint = orb.color;
        light->alpha = 0.5;
        // The way given is relative to where the light stands, and it drifts there and back
        // without end.
        if (motion::enabled())
            engine::move(
                light, {.x = orb.dx, .y = 12},
                {.time = orb.time, .easing = ease::inOutSine, .times = 0, .thereAndBack = true, .by = true});
    }
}

bool PhoneDevice::drawPhoto(Group& group) {
    std::string file = phone_prefs::get("wallpaperPhoto").value_or("");
    // Checked before anything is drawn, so after a false the caller can paint another ground on a
    // clean group.
    if (file.empty() || !readable(group, file)) return false;
    box(group, W / 2, H / 2, W, H, 0, engine::PictureFill{.file = file});
    box(group, W / 2, H / 2, W, H, 0, Gradient{BLACK.withAlpha(0.3), BLACK.withAlpha(0.12)});
    return true;
}

bool PhoneDevice::drawLive(Group& group, const std::string& key) {
    const Wallpaper* paper = wallpaper(key);
    if (!paper || !paper->live()) return false;
    // A single unreadable sheet rules out the whole clip, and this is settled before the first box
    // is drawn.
    for (const std::string& sheet : paper->sheets())
        if (!readable(group, sheet)) return false;
    box(group, W / 2, H / 2, W, H, 0, paper->bottom); // until the first frame is there
    // The larger ratio fills the screen in both directions: with 0.9 across and 1.1 down the clip
    // is scaled by 1.1, and the screen cuts off what hangs over at the sides.
    double cover = std::max(W / Wallpaper::WIDTH, H / Wallpaper::HEIGHT);
    clip_ = group.add<engine::Sheet>(engine::Sheet::Frames{.files = paper->sheets(),
                                                           .columns = Wallpaper::COLUMNS,
                                                           .rows = Wallpaper::ROWS,
                                                           .count = paper->frames,
                                                           .perSecond = Wallpaper::PER_SECOND},
                                     Wallpaper::WIDTH * cover, Wallpaper::HEIGHT * cover);
    clip_->x = W / 2;
    clip_->y = H / 2;
    livePlaying(true);
    return true;
}

// A request to play is only a wish: low power, low data, autoplay switched off or motion switched
// off each leave the clip paused. Without a clip nothing happens.
void PhoneDevice::livePlaying(bool on) {
    if (!clip_) return;
    bool saves = phone_prefs::on("lowPower") || phone_prefs::on("lowData") || !phone_prefs::on("autoplay");
    if (on && !saves && motion::enabled())
        clip_->play();
    else
        clip_->pause();
}

void PhoneDevice::drawStatus(double energy) {
    Group& bar = status;
    auto centred = [&](Group& group, const std::string& words, double x, double size, Color color) {
        return text(group, words, x, 20, {.font = FONT.bold, .size = size, .color = color, .align = Align::CENTER});
    };
    Ref<Label> clock = centred(bar, time(), 38, 13.5, WHITE);
    // The clock is looked at every 15 seconds, so a new minute may show that much late. The
    // callback holds the label alone and not the phone.
    engine::every(15'000, 0, [clock](int) { clock->text = time(); });

    if (phone_prefs::on("airplane")) {
        if (Ref<Image> plane = engine::addImage(bar, "images/ui/airplane.png", 15, 15)) {
            plane->x = W - 60;
            plane->y = 20;
            plane->rotation = 45;
        }
    } else {
        constexpr double HEIGHTS[] = {4, 6, 8.5, 11};
        // Each bar's centre is raised by half its height, so all four stand on the same line at
        // 24.5. The fourth is dimmed.
        for (int i = 0; i < 4; i++)
            box(bar, W - 84 + i * 4.6, 24.5 - HEIGHTS[i] / 2, 3.2, HEIGHTS[i], 1,
                WHITE.withAlpha(i < 3 ? 1 : 0.35));
        if (phone_prefs::on("wifi"))
            for (auto [inner, outer] : {std::pair{0.0, 0.32}, {0.47, 0.69}, {0.84, 1.06}}) {
                // Each pair is the inner and outer radius as a share of this reach. The first
                // starts at 0 and so becomes the solid wedge at the foot of the sign.
                constexpr double REACH = 11.5;
                Ref<engine::Arc> arc = bar.add<engine::Arc>(inner * REACH, outer * REACH, -45, 45);
                arc->x = W - 58;
                arc->y = 25;
            }
    }

    // Energy counts to 100. Anything below 6 is drawn as 6, so a little charge is always left to
    // see.
    double level = std::clamp(energy / 100, 0.06, 1.0);
    // A level of a fifth or less takes the warning colour even in low power mode, because it is
    // asked first.
    Color charge = level <= 0.2 ? theme::color::bad : phone_prefs::on("lowPower") ? Color{1, 0.84, 0.04} : WHITE;
    // Half the energy fills 12.5 of the 25. The fill never gets narrower than 5, which is what a
    // level of 0.2 gives.
    double left = W - 44, fill = std::max(5.0, 25 * level);
    box(bar, left + 12.5, 20, 25, 12, 4, WHITE.withAlpha(0.35));
    Ref<Group> charged = bar.add<Group>(); // cut off, so that its left end keeps the battery's shape
    charged->clip = engine::Box{left, 14, fill, 12};
    box(charged, left + 12.5, 20, 25, 12, 4, charge);
    box(bar, left + 27.4, 20, 1.8, 4.8, 0.9, WHITE.withAlpha(0.4));
    if (phone_prefs::on("batteryPercent")) {
        std::string percent = std::to_string(std::lround(level * 100));
        // The number is written twice in the same spot: in white behind the battery, and in black
        // inside the clipped charge. Its digits thus change colour exactly where the charge ends.
        centred(bar, percent, left + 12.5, 8.5, WHITE)->toBack();
        centred(charged, percent, left + 12.5, 8.5, BLACK); // as much of it as the charge lies under
    }

    if (phone_prefs::focus())
        if (Ref<Image> moon = engine::addImage(bar, "images/ui/moon.png", 11, 11)) {
            moon->x = 64;
            moon->y = 20;
            moon->tint = {0.62, 0.6, 1};
        }
}

// The veils are children of the root, added after the screen, so they tint the status signs and
// icons as well. A brightness of 0.5 lays black at 0.35 over it all, and full brightness adds no
// veil.
void PhoneDevice::drawVeils() {
    auto veil = [&](Color color) { box(root, 0, 0, W, H, R, color); };
    if (phone_prefs::on("truetone")) veil({1, 0.72, 0.35, 0.07});
    double brightness = phone_prefs::number("brightness", 1);
    if (brightness < 0.99) veil(BLACK.withAlpha((1 - brightness) * 0.7));
}

void PhoneDevice::statusToFront() {
    // The order counts: the indicator goes last and ends up above the signs.
    status->toFront();
    indicator_->toFront();
}

// ---- what stands on the screen

Group& PhoneDevice::target() { return target_ > 0 ? *pages_[size_t(target_) - 1] : *home; }

// Lands on the page last chosen with onPage, or on the home ground. x and y are the upper left
// corner, while box takes a centre, hence the halves.
Ref<Group> PhoneDevice::widget(double x, double y, double w, double h) {
    Ref<Group> group = target().add<Group>();
    group->x = x;
    group->y = y;
    Ref<Rect> ground = box(group, w / 2, h / 2, w, h, 18, Color{0.05, 0.04, 0.12, 0.42});
    ground->stroke = engine::Stroke{Gradient{WHITE.withAlpha(0.2), WHITE.withAlpha(0.04)}, 0.75};
    return group;
}

// Goes on home and not on the target, so it stands still while the pages slide. y is the upper
// edge.
Ref<Rect> PhoneDevice::dock(double y, double h) {
    Ref<Rect> bar = box(home, W / 2, y + h / 2, W - 16, h, 26, WHITE.withAlpha(0.24));
    bar->stroke = engine::Stroke{WHITE.withAlpha(0.14), 1};
    return bar;
}

// Three nested groups keep movements apart: the outer one holds the position, swing the wiggle,
// and body the zoom of a press. Calling again with the same key replaces what was drawn but keeps
// the entry in icons.
PhoneIcon& PhoneDevice::icon(const std::string& key, const PhoneAppDef& def, double x, double y,
                             const OnIcon& onTap) {
    PhoneIcon& icon = icons[key];
    if (icon.group) icon.group->remove();
    icon = {.key = key, .group = target().add<Group>(), .cx = x, .cy = y, .page = target_, .def = def};
    icon.group->x = x;
    icon.group->y = y;
    icon.swing = icon.group->add<Group>();
    icon.body = icon.swing->add<Group>();
    icon.body->kept = true; // a picture wiggles and zooms faster than its many shapes
    Group& body = icon.body;
    phone_apps::darkTile(body);
    if (def.draw) def.draw(body);
    // Only possible now, since badge finds the icon by its key and draws into its body.
    badge(key, def.badge);
    if (!def.label.empty()) {
        icon.label = text(icon.group, def.label, 0, ICON / 2 + 9,
                          {.font = FONT.medium, .size = 9.5, .align = Align::CENTER, .width = 62});
        // A first guess from the definition. In an arranged layout place decides it anew whenever
        // the icon goes to a page or the dock.
        icon.label->visible = !def.docked;
    }
    // The surface for the finger is larger than the picture, 60 by 70, and sits 6 lower so that it
    // takes in the label.
    icon.tile = box(icon.group, 0, 6, ICON + 14, ICON + 24, 0, BLACK.withAlpha(0.01));
    icon.tile->name = def.label;
    // The key is kept instead of a reference, and the icon is looked up at the moment of the tap.
    // While icons are being moved, or the phone is busy, a tap opens nothing.
    auto tapped = [this, key, onTap] {
        if (onTap && !editing_ && !busy) onTap(icons.at(key));
    };
    kit::onTap(icon.tile, tapped, icon.body);
    icon.tile->onTouch([this, key](const engine::Touch& touch) { return iconTouch(icons.at(key), touch); });
    return icon;
}

// Replaces the earlier badge, and a count of zero or less just takes it away. An unknown key is
// ignored.
void PhoneDevice::badge(const std::string& key, int64_t count) {
    auto found = icons.find(key);
    if (found == icons.end()) return;
    PhoneIcon& icon = found->second;
    if (icon.badge) icon.badge->remove();
    if (count <= 0) return;
    std::string text = count > 99 ? "99+" : std::to_string(count);
    // One digit would need 14.5 and gets 16, which makes a circle. Two take 20, and "99+" takes
    // 25.5.
    double width = std::max(16.0, 9 + 5.5 * double(text.size()));
    icon.badge = icon.body->add<Group>();
    icon.badge->x = ICON / 2 - 2;
    icon.badge->y = 2 - ICON / 2;
    box(icon.badge, 0, 0, width, 16, 8, Color{1, 0.23, 0.19});
    draw::text(icon.badge, text, 0, 0, {.font = FONT.bold, .size = 10, .align = Align::CENTER});
}

// ---- pages

void PhoneDevice::onPage(int n) {
    // Everything made afterwards goes to this page until the next call, so callers return to 0
    // when they are done. Missing pages up to n are created along the way.
    target_ = n;
    if (n == 0) return;
    if (!view_) {
        view_ = home->add<Group>();
        view_->clip = engine::Box{0, 0, W, H};
        // Added before the strip and so beneath it: it lies behind the icons and widgets, over the
        // whole view.
        swipeArea_ = box(view_, W / 2, H / 2, W, H, 0, WHITE.withAlpha(0.01));
        strip_ = view_->add<Group>();
        strip_->snaps = true;
    }
    while (int(pages_.size()) < n) {
        Ref<Group> page = strip_->add<Group>();
        // Pages stand side by side, one screen width apart, so moving the strip by -W brings up
        // the next one.
        page->x = double(pages_.size()) * W;
        pages_.push_back(page);
    }
}

// To be called once the pages are filled. Empty groups at the end that the layout doesn't count
// are dropped, but one page always stays.
void PhoneDevice::pagesReady() {
    onPage(0);
    if (pages_.empty()) return;
    while (pages_.size() > 1 && pages_.back()->count() == 0 && pages_.size() > layout_.pages.size()) {
        pages_.back()->remove();
        pages_.pop_back();
    }
    swipeArea_->onTouch([this](const engine::Touch& touch) { return swipe(touch); });
    swipeArea_->onTap([this](const engine::Tap&) {
        finishEditing();
        return true;
    });
    // The page shown last may no longer exist, and showPage brings the number back into range.
    showPage(lastPage, true);
}

bool PhoneDevice::swipe(const engine::Touch& touch) {
    using engine::Touch;
    double x = screen->fromScreen({touch.x, touch.y}).x;
    if (touch.phase == Touch::BEGAN) {
        swiping_ = !busy && pages_.size() > 1;
        if (!swiping_) return false;
        // A page still gliding is caught where it is. The strip's position is read only after
        // that, so it doesn't jump under the finger.
        engine::cancelMotion(scrolling_);
        swipeFrom_ = x;
        stripFrom_ = strip_->x;
        return false;
    }
    if (!swiping_) return false;
    double dx = x - swipeFrom_;
    if (touch.phase == Touch::MOVED) {
        // Past 8 the touch is claimed for the swipe.
        if (std::abs(dx) > 8) swipeArea_->capture();
        double to = stripFrom_ + dx, last = -double(pages_.size() - 1) * W;
        // The part beyond the first or last page counts for three tenths: pulled 50 past the end,
        // the strip moves 15.
        double over = to - std::clamp(to, last, 0.0);
        strip_->x = to - 0.7 * over; // past the ends it follows unwillingly
        return false;
    }
    swiping_ = false;
    // Less than 18 percent of the width lets the strip glide back to the same page. showPage
    // limits the number, so a swipe past either end springs back as well.
    int step = dx < -0.18 * W ? 1 : dx > 0.18 * W ? -1 : 0;
    showPage(page_ + step);
    return false;
}

void PhoneDevice::showPage(int n, bool instant) {
    if (pages_.empty()) return;
    // Both numbers change at once, ahead of the glide, so the dots and a drag in progress already
    // go by the new page.
    page_ = lastPage = std::clamp(n, 1, int(pages_.size()));
    engine::cancelMotion(scrolling_);
    double x = -(page_ - 1) * W;
    if (instant || !motion::enabled())
        strip_->x = x;
    else
        scrolling_ = engine::move(strip_, {.x = x}, {.time = 260, .easing = ease::outCubic});
    drawDots();
}

// Drawn from scratch on each call and placed on home, so the dots don't slide with the pages. With
// a single page the search pill takes their place.
void PhoneDevice::drawDots() {
    if (dots_) dots_->remove();
    if (pages_.empty()) return;
    dots_ = home->add<Group>();
    dots_->x = W / 2;
    dots_->y = dotsY;
    if (pages_.size() < 2) {
        box(dots_, 0, 0, 74, 20, 10, WHITE.withAlpha(0.2));
        if (Ref<Image> glass = engine::addImage(dots_, "images/ui/search.png", 9, 9)) glass->x = -21;
        text(dots_, "Search", 5, 0, {.font = FONT.semi, .size = 10, .align = Align::CENTER});
        return;
    }
    double count = double(pages_.size());
    box(dots_, 0, 0, 12 * count + 10, 16, 8, WHITE.withAlpha(0.16));
    for (int i = 1; i <= int(count); i++) {
        Ref<Circle> dot = dots_->add<Circle>(3.2);
        // Centred around the middle: three dots stand at -12, 0 and 12.
        dot->x = (i - (count + 1) / 2) * 12;
        dot->fill = WHITE.withAlpha(i == page_ ? 0.95 : 0.38);
    }
}

// ---- the island

void PhoneDevice::notify(const std::string& title, const std::string& words, double delay, const std::string& app) {
    // Whether the app may notify at all is asked first. With previews off the title is still
    // shown, but the words are replaced.
    if (phone_prefs::notificationsShow(app))
        island_->notify(title, phone_prefs::on("previews") ? words : "Notification", delay, app);
}

} // namespace game::ui::iphone
