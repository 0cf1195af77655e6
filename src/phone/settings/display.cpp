// How the phone looks and moves: text, light, wallpaper.
#include "core/numbers.h"
#include "engine/base/files.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "phone/settings/settings.h"
#include "ui/iphone/clock.h"
#include "ui/iphone/draw.h"
#include "ui/iphone/wallpapers.h"
#include "ui/motion.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>

namespace game::phone::settings {

namespace font = theme::font;
using iphone::draw::box, iphone::draw::disc, iphone::draw::line;

// Builds the pages for accessibility, motion, text size, brightness, auto-lock and wallpaper.
// Simple switches are rows, while the sliders, the two small phones and the wallpaper tiles are
// drawn by hand on cards and take touches through shapes of their own. A tap stores its choice and
// then refreshes, so the marks are drawn from the stored state; the brightness slider moves its
// own parts during a drag and stores at the end. The photo wallpaper is two settings, the
// picture's file and the choice to use it, and the file has to be stored first.
static constexpr Color RIM{0.4, 0.4, 0.42};

// The x and y are the knob's centre. It is handed back so that the brightness slider can move it
// during a drag; the text size slider lets a refresh place it anew.
static Ref<Circle> knob(Group& group, double x, double y) {
    Ref<Circle> knob = disc(group, x, y, 13, engine::WHITE);
    knob->stroke = engine::Stroke{Color{0.5, 0.5, 0.5, 0.6}, 0.5};
    return knob;
}

// One row for three pages, so that the switch is the same on Accessibility, Text Size and Display
// & Brightness.
static PhoneRow boldText(SettingsNav& nav) { return nav.toggle("Bold Text", "bold", {.redraws = true}); }

// ---- accessibility

static const Page accessibility("accessibility", {"Accessibility"}, [](SettingsNav& nav) {
    nav.section({nav.link("Display & Text Size", "textsize", {.icon = {"text-size", C.blue}}),
                 nav.link("Motion", "motion", {.icon = {"energy", C.green}}),
                 nav.link("Audio & Visual", "sounds", {.icon = {"sound-on", C.pink}})},
                {.header = "Vision"});
    nav.section({boldText(nav)});
});

static const Page motion_("motion", {"Motion"}, [](SettingsNav& nav) {
    // The switch runs opposite to the flag behind it: Reduce Motion on means motion off. The flag
    // is the whole game's and isn't stored through nav.set, which is why resetting the phone has
    // to restore it separately.
    auto reduce = [&nav](bool on) {
        motion::set(!on);
        nav.dirty();
    };
    nav.section({{.title = "Reduce Motion", .toggle = PhoneRow::Toggle{!motion::enabled(), reduce}},
                 nav.toggle("Auto-Play Animated Images", "autoplay", {.subtitle = "The live wallpaper"})},
                {.footer = "Reduce Motion turns off the game's animations (the same as MOTION on STATS)."});
});

static const Page textsize("textsize", {"Text Size"}, [](SettingsNav& nav) {
    constexpr double ENDS = 40, MIDDLE = 30;
    auto [sample, width] = nav.card(120);
    kit::label(sample, "Apps that support Dynamic Type will adjust to your preferred reading size below.", 16, 16,
               {.font = ios::font(), .size = ios::textSize(15), .color = C.text, .width = width - 32});
    // Moves the next card up by 16, so that the slider sits close under the sample text it
    // changes.
    nav.y -= 16;
    Group& slider = nav.card(60).group;
    kit::label(slider, "A", 16, MIDDLE, {.size = 12, .color = C.text, .centred = true});
    kit::label(slider, "A", width - 16, MIDDLE, {.size = 22, .color = C.text, .centred = true});
    // Five stops make four steps. On a card 360 wide the track is 280 and a step 70, so stop 0
    // lies at 40, stop 2 at 180 and stop 4 at 320.
    double track = width - 2 * ENDS, step = track / 4;
    box(slider, width / 2, MIDDLE, track, 2, 1, C.tertiary);
    // Unset means 2, the middle stop. The number isn't clamped here: the knob stays on the track
    // for 0 to 4, the values that the taps below store.
    int chosen = int(phone_prefs::number("textSize", 2));
    for (int stop = 0; stop <= 4; stop++) box(slider, ENDS + stop * step, MIDDLE, 2, 16, 1, C.tertiary);
    knob(slider, ENDS + chosen * step, MIDDLE);
    // A second loop, after the knob, so that the touch areas lie over it. Each is one step wide
    // and meets its neighbours: with a step of 70, stop 1 takes 75 to 145 and stop 2 takes 145 to
    // 215.
    for (int stop = 0; stop <= 4; stop++) {
        Ref<Rect> area = box(slider, ENDS + stop * step, MIDDLE, step, 56, 0, ios::UNSEEN);
        area->name = "text size " + std::to_string(stop);
        area->onTap([&nav, stop](const engine::Tap&) {
            kit::haptic();
            nav.set("textSize", stop);
            nav.refresh();
            return true;
        });
    }
    nav.section({boldText(nav)});
});

// ---- display

static void caption(SettingsNav& nav, const char* text) {
    kit::label(nav.content(), text, 2 * ios::MARGIN, nav.y, {.size = 12.5, .color = C.secondary});
    // The text goes straight onto the page without a card, so the room it takes has to be added by
    // hand or the next card would cover it.
    nav.y += 22;
}

// A small phone by day or by night, to choose from.
static void appearance(SettingsNav& nav, Group& card, double x, bool day) {
    std::string value = day ? "light" : "dark";
    bool current = ios::light == day;
    constexpr double TOP = 58;
    Ref<Rect> phone = box(card, x, TOP, 50, 92, 9,
                          day ? Gradient{{0.96, 0.96, 0.98}, {0.78, 0.82, 0.92}}
                              : Gradient{{0.12, 0.14, 0.22}, {0.02, 0.02, 0.05}});
    phone->stroke = engine::Stroke{RIM, 1};
    Color ink = day ? Color{0.2, 0.22, 0.3} : engine::WHITE;
    box(card, x, TOP - 39, 14, 4, 2, day ? engine::BLACK : Color{0, 0, 0});
    kit::label(card, iphone::time(), x, TOP - 22, {.font = font::black, .size = 11, .color = ink, .centred = true});
    for (int row = 0; row < 2; row++) box(card, x, TOP + 12 + row * 13, 38, 10, 3, ink.withAlpha(0.16));
    box(card, x, TOP + 41, 16, 1.5, 0.75, ink.withAlpha(0.6));
    kit::label(card, day ? "Light" : "Dark", x, 118, {.size = 14, .color = C.text, .centred = true});
    // The empty ring is drawn smaller to look as large as the filled disc: 10.25 plus half its
    // stroke of 1.5 makes 11.
    Ref<Circle> mark = disc(card, x, 144, current ? 11 : 10.25, current ? Paint(C.blue) : Paint());
    if (current)
        line(card, {{x - 5, 144}, {x - 1.5, 147.5}, {x + 5, 140}}, 2, engine::WHITE);
    else
        mark->stroke = engine::Stroke{C.tertiary, 1.5};
    // One unseen area over phone, label and mark, so that a tap on any of them counts. The two
    // columns' areas are 90 wide and must not overlap.
    Ref<Rect> area = box(card, x, 84, 90, 170, 0, ios::UNSEEN);
    area->name = value + " appearance";
    area->onTap([&nav, value, current](const engine::Tap&) {
        // A tap on the look already in use is taken but changes nothing, which spares a needless
        // refresh.
        if (current) return true;
        kit::haptic();
        nav.set("appearance", value);
        nav.refresh();
        return true;
    });
}

static void brightness(SettingsNav& nav) {
    constexpr double ENDS = 44, MIDDLE = 28, LEAST = 0.3;
    auto [card, width] = nav.card(56);
    double track = width - 2 * ENDS, value = phone_prefs::number("brightness", 1);
    disc(card, 20, MIDDLE, 4, C.secondary);
    disc(card, width - 20, MIDDLE, 6.5, C.secondary);
    box(card, width / 2, MIDDLE, track, 4, 2, C.tertiary);
    // kit::rect places by the left edge, unlike box(), so the fill grows to the right from the
    // track's start when its width changes.
    Ref<Rect> fill = kit::rect(card, ENDS, MIDDLE - 2, std::max(4.0, value * track), 4, C.blue, 2);
    Ref<Circle> handle = knob(card, ENDS + value * track, MIDDLE);
    // Reaches 15 past both ends of the track, enough to cover the knob, whose radius is 13, when
    // it stands at an end.
    Ref<Rect> area = box(card, width / 2, MIDDLE, track + 30, 56, 0, ios::UNSEEN);
    area->name = "brightness";
    area->onTouch([=, &nav, ground = Ref<Group>(card)](const engine::Touch& touch) {
        using engine::Touch;
        // Holds on to the touch, so that the drag goes on when the finger slides off the area.
        if (touch.phase == Touch::BEGAN) area->capture();
        // Turns the finger's place on the screen into a share of the track. With a track of 272, x
        // = 180 gives (180 - 44) / 272 = 0.5. Left of 0.3 the value stays at 0.3, so the owner
        // can't dim the screen until the slider is lost to sight.
        double value = std::clamp((ground->fromScreen({touch.x, touch.y}).x - ENDS) / track, LEAST, 1.0);
        handle->x = ENDS + value * track;
        fill->w = std::max(4.0, value * track);
        nav.dim(value);
        // Saving waits for the end of the drag because the refresh builds the page anew, and with
        // it the very shapes being dragged. A cancelled touch saves as well, so the stored value
        // matches what the screen shows.
        if (touch.phase == Touch::ENDED || touch.phase == Touch::CANCELLED) {
            nav.set("brightness", functions::fixed(value, 2));
            nav.refresh();
        }
        return true;
    });
}

// Stored value first, shown label second. The Auto-Lock page offers these and the Display page
// looks up its label here.
static const std::vector<Choice> LOCKS{
    {"30s", "30 Seconds"}, {"1m", "1 Minute"}, {"2m", "2 Minutes"}, {"5m", "5 Minutes"}, {"never", "Never"}};

static const Page display("display", {"Display & Brightness"}, [](SettingsNav& nav) {
    caption(nav, "APPEARANCE");
    auto [card, width] = nav.card(168);
    // The columns stand at 0.3 and 0.7 of the card. At a width of 343 that is 102.9 and 240.1,
    // which leaves 47.2 between their touch areas.
    appearance(nav, card, 0.3 * width, true);
    appearance(nav, card, 0.7 * width, false);
    caption(nav, "BRIGHTNESS");
    brightness(nav);
    // An unset or unknown value matches nothing; the row then reads "Never" instead of reading
    // past the end of the list.
    auto lock = std::find_if(LOCKS.begin(), LOCKS.end(),
                             [](const auto& choice) { return choice.value == phone_prefs::get("autoLock"); });
    nav.section({nav.toggle("True Tone", "truetone", {.subtitle = "A warmer screen on the phone"}),
                 nav.link("Auto-Lock", "autolock", {.value = lock == LOCKS.end() ? "Never" : lock->label})});
    nav.section({nav.link("Text Size", "textsize"), boldText(nav)});
});

static const Page autolock("autolock", {"Auto-Lock", true}, [](SettingsNav& nav) {
    nav.choices("autoLock", LOCKS,
                {.footer = "Away from your phone longer than this, it wakes on its lock screen again."});
});

// ---- wallpaper

static std::string chosenPhoto() { // or ""
    std::string file = phone_prefs::get("wallpaperPhoto").value_or("");
    // A stored name whose file is gone counts as no photo, so the page offers to choose one
    // instead of drawing a missing picture.
    return !file.empty() && photo::exists(file) ? file : "";
}

// Switches to the photo already stored under "wallpaperPhoto"; a new pick has to store its file
// before calling this.
static void usePhoto(SettingsNav& nav) {
    nav.set("wallpaper", "photo");
    nav.refresh();
    nav.toast("Wallpaper set: your photo");
}

static void choosePhoto(SettingsNav& nav) {
    // The time in the name gives a later pick a file of its own, so it doesn't write over the
    // picture in use.
    std::string file = "phone_wallpaper_" + std::to_string(engine::clock::seconds()) + ".jpg";
    photo::pick(file, [&nav, file, here = nav.view().id(), who = nav.who()] {
        // The answer may come much later. By then the page may be closed or another person may be
        // playing, and a pick that was given up leaves no file; in those cases nothing is stored.
        // The checks come before nav is used.
        if (!engine::lookUp(here) || who != globals.Who || !photo::exists(file)) return;
        nav.set("wallpaperPhoto", file);
        usePhoto(nav);
    });
}

namespace {
// tiles() decides what a tile shows and does, and drawTile() draws it without knowing about
// wallpapers or settings.
struct Tile {
    std::string name;
    Paint paint; // none: a plus
    bool current = false;
    kit::Handler onTap;
};
} // namespace

static void drawTile(Group& group, double x, double y, double w, double h, const Tile& tile) {
    // Everything is placed around this group's own centre, so that the tile can move as one piece
    // when pressed.
    Ref<Group> swing = group.add<Group>();
    swing->x = x;
    swing->y = y;
    bool empty = std::holds_alternative<std::monostate>(tile.paint);
    Ref<Rect> ground = box(swing, 0, 0, w, h, 10, empty ? Paint(C.field) : tile.paint);
    if (empty) {
        box(swing, 0, 0, 24, 3, 1.5, C.blue);
        box(swing, 0, 0, 3, 24, 1.5, C.blue);
    } else {
        kit::label(swing, iphone::time(), 0, -0.28 * h, {.font = font::black, .size = 15, .centred = true});
    }
    Ref<Rect> rim = box(swing, 0, 0, w, h, 10, Paint{});
    // The rim covers the whole tile and is added after the ground, which holds the tap handler;
    // taking touches, it would keep them from getting there.
    rim->takesTouches = false;
    rim->stroke = tile.current ? engine::Stroke{C.blue, 3} : engine::Stroke{Color{0.45, 0.45, 0.47}, 1};
    kit::shrink(
        kit::label(swing, tile.name, 0, h / 2 + 14,
                   {.font = font::semi, .size = 12, .color = tile.current ? C.blue : C.text, .centred = true}),
        w, 8, 0.5);
    ground->name = tile.name;
    kit::onTap(ground, tile.onTap, swing);
}

static std::vector<Tile> tiles(SettingsNav& nav, const std::string& photo) {
    std::vector<Tile> tiles;
    std::string chosen = phone_prefs::get("wallpaper").value_or("");
    for (const iphone::Wallpaper& paper : iphone::WALLPAPERS) {
        bool current = chosen == paper.key;
        Paint paint = Gradient{paper.top, paper.bottom};
        // A live wallpaper shows its still picture when that file is found, and otherwise keeps
        // the gradient set above.
        if (paper.live() && engine::files::find(paper.thumb())) paint = engine::PictureFill{.file = paper.thumb()};
        tiles.push_back(
            {paper.name + std::string(paper.live() ? " · Live" : ""), paint, current, [&nav, &paper, current] {
                 if (current) return;
                 nav.set("wallpaper", paper.key);
                 nav.refresh();
                 nav.toast(std::string("Wallpaper set: ") + paper.name);
             }});
    }
    // Both must hold: with "photo" chosen but its file gone, the last tile becomes the plus and
    // isn't marked as current.
    bool current = chosen == "photo" && !photo.empty();
    tiles.push_back({photo.empty() ? "Choose..." : "Photo",
                     photo.empty() ? Paint{} : Paint(engine::PictureFill{.file = photo}), current,
                     [&nav, photo, current] {
                         // The same tile has two uses: without a photo it opens the picker, and
                         // with one it goes back to that photo.
                         if (photo.empty()) return choosePhoto(nav);
                         if (!current) usePhoto(nav);
                     }});
    return tiles;
}

static const Page wallpaper("wallpaper", {"Wallpaper"}, [](SettingsNav& nav) {
    constexpr double INSET = 16, BETWEEN = 12, TOP = 34;
    constexpr size_t COLUMNS = 3;
    std::string photo = chosenPhoto();
    std::vector<Tile> all = tiles(nav, photo);
    // Three columns share what the insets and the two gaps leave. A card 344 wide gives (344 - 32
    // - 24) / 3 = 96, then a height of 172 and a row of 206 with the name below.
    double w = std::floor((nav.width - 2 * ios::MARGIN - 2 * INSET - 2 * BETWEEN) / COLUMNS);
    double h = std::floor(1.8 * w), row = h + 34;
    // Rounded up so that a part-filled row gets its room: 7 tiles make 3 rows, and with rows of
    // 206 the card is 34 + 618 + 8 = 660 high.
    Group& card = nav.card(TOP + std::ceil(double(all.size()) / COLUMNS) * row + 8).group;
    kit::label(card, "CHOOSE A WALLPAPER", INSET, 12, {.size = 12, .color = C.secondary});
    // The remainder gives the column and the whole division the row. With tiles 96 by 172, number
    // 4 lands in column 1 of row 1, its centre at 172, 326.
    for (size_t i = 0; i < all.size(); i++)
        drawTile(card, INSET + w / 2 + double(i % COLUMNS) * (w + BETWEEN), TOP + h / 2 + double(i / COLUMNS) * row,
                 w, h, all[i]);

    std::vector<PhoneRow> rows{{.title = photo.empty() ? "Choose a Photo..." : "Choose a New Photo...",
                                .color = C.blue,
                                .onTap = [&nav] { choosePhoto(nav); }}};
    if (!photo.empty())
        rows.push_back({.title = "Remove Photo", .color = C.red, .onTap = [&nav] {
                            nav.set("wallpaperPhoto", "");
                            // Falls back to a built-in wallpaper if the photo was in use; another
                            // wallpaper stays as chosen.
                            if (phone_prefs::get("wallpaper") == "photo") nav.set("wallpaper", "waves");
                            nav.refresh();
                            nav.toast("Photo removed.");
                        }});
    nav.section(rows, {.header = "Your Photo",
                       .footer = "Any picture from your phone's photo library becomes the home screen and the lock "
                                 "screen."});
    nav.section({nav.toggle("Play Live Wallpaper", "autoplay", {.subtitle = "Off: the wallpaper stays still"})});
});

} // namespace game::phone::settings
