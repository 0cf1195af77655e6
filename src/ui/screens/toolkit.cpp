// TOOLKIT: all the pieces that screens are made of, on one page. For whoever draws a new screen, and for measuring
// how fast a full one is.
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/appkit.h"
#include "ui/chrome.h"
#include "ui/coverchoice.h"
#include "ui/emoji.h"
#include "ui/fame.h"
#include "ui/globe.h"
#include "ui/hints.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/photo.h"
#include "ui/profile_editor.h"
#include "ui/scene.h"
#include "ui/statkit.h"

#include <algorithm>
#include <cmath>

namespace game::ui {

namespace {

constexpr double GAP = page::GAP;

// A career's figures, invented.
std::vector<double> weeks(size_t count, double start, double growth, double swing) {
    // A straight line with two waves of different length on it, so it looks uneven yet comes out
    // the same at each draw. With start 200000, growth 90000 and swing 160000, week 0 gives
    // 200000, as the sine is 0 there, and week 1 gives 290000 plus about 142000.
    std::vector<double> values;
    for (size_t i = 0; i < count; i++)
        values.push_back(start + growth * double(i) +
                         swing * std::sin(double(i) * 1.3) * std::cos(double(i) * 0.4));
    return values;
}

// Each drawing method from buttons to world takes the y at which it begins and returns the y at
// which the next may begin. The order of the calls in create is therefore the order on the page,
// and a new block needs only to pass y on.
class Toolkit : public Scene {
    void create(const Params&) override {
        page::backdrop(view());
        // The bar is drawn first because its contentTop says where the list may start.
        chrome::TopBar top =
            chrome::topBar(view(), {.cash = 1284500, .energy = 85, .monthText = "September", .yearText = "1999"});
        auto build = [this](Group& content, double width) {
            double y = buttons(content, 0, width);
            y = lists(content, y, width);
            y = figures(content, y, width);
            y = charts(content, y, width);
            return world(content, y, width);
        };
        // The last argument is the strip from the dock's upper edge to the screen's bottom plus a
        // gap: the part of the screen that the dock takes from the list.
        page::scroll(view(), top.contentTop + 4, build, theme::screen().bottom - chrome::dockTop() + GAP);
        // A tab's key is used as the name of a scene, and leaveTo goes home if there is no such
        // scene.
        chrome::dock(view(), "home", [this](const std::string& tab) { leaveTo(tab); });
        functions::mask(view());
    }

    void say(const std::string& text, kit::Kind kind = kit::Kind::INFO) { kit::toast(view(), text, kind); }

    double buttons(Group& content, double y, double width) {
        // Two halves and the gap between them fill the width exactly. A line is a button's row
        // together with the gap below it.
        double half = (width - GAP) / 2, line = 44 + GAP;
        // Reads y by reference, so a button lands on the row at which y stands when it is called;
        // two calls without a step of y in between share a row. The parameter named width hides
        // the width of the page.
        auto button = [&](const char* text, double left, double width, kit::ButtonStyle style) {
            kit::button(content,
                        {.label = text, .left = left, .top = y, .width = width, .style = style, .onTap = [=, this] {
                             say("The week is over.", kit::Kind::GOOD);
                         }});
        };
        button("PLAY THE WEEK", 0, width, kit::ButtonStyle::PRIMARY);
        y += line;
        button("RECORD", 0, half, kit::ButtonStyle::FILLED);
        button("REHEARSE", half + GAP, half, kit::ButtonStyle::SECONDARY);
        y += line;
        button("DELETE", 0, half, kit::ButtonStyle::DESTRUCTIVE);
        button("LATER", half + GAP, half, kit::ButtonStyle::GHOST);
        y += line;
        // A disabled button has a handler of its own for taps, so the player is told why nothing
        // happens.
        kit::button(content, {.label = "TOUR", .top = y, .width = half, .disabled = true, .onDisabledTap = [this] {
                                  say("NOT ENOUGH ENERGY", kit::Kind::BAD);
                              }});
        button("See all", half + GAP, half, kit::ButtonStyle::PLAIN);
        y += line + GAP;

        kit::segmented(content, {.items = {"Singles", "Albums", "Videos"}, .top = y, .width = width});
        y += 32 + 16;
        // A chip's width is known only once it is drawn, so x moves on by what each call returns,
        // and the bar gets the rest. Chips of 40, 60 and 40 put x at 46, 112 and 168, which leaves
        // a bar of 172 on a page 340 wide.
        double x = kit::chip(content, "NEW", 0, y).width + 6;
        x += kit::chip(content, "HOT 100", x, y, page::accent::pink).width + 6;
        x += kit::chip(content, "LIVE", x, y, page::accent::blue).width + 16;
        kit::progressBar(content, x, y + 8, width - x, 6, 0.62);
        return y + 22 + 16;
    }

    double lists(Group& content, double y, double width) {
        y = page::sectionHeader(content, y, "CAREER");
        std::vector<page::GroupRow> rows{
            {.title = "Royalties",
             .value = "$48.2k",
             .icon = icons::get("cash"),
             .onTap = [this] { say("Not today."); }},
            {.title = "Profile",
             .subtitle = "Picture, name and bio",
             .icon = icons::get("user"),
             .tint = page::accent::purple,
             .onTap =
                 [this] {
                     // A tap on the row starts with these texts each time; only a reopened sheet
                     // starts with what was typed.
                     editProfile({"Nova Reyes", "Singer, dreamer, night owl."});
                 }},
            {.title = "Cover of the single",
             .icon = icons::get("image"),
             .tint = page::accent::pink,
             .onTap = [this] { leaveTo("toolkit_cover"); }},
            {.title = "Soundify",
             .value = "2.1M",
             .icon = icons::get("music"),
             .tint = theme::color::good,
             .onTap = [this] { leaveTo("toolkit_app"); }},
            {.title = "Explain this page",
             .icon = icons::get("help"),
             .tint = page::accent::blue,
             .onTap = [this] { explain(); }},
            {.title = "End career", .destructive = true, .onTap = [this] { say("Not today."); }}};
        y = page::group(content, y, width, rows).bottom;

        // The same index picks the colour and label here and the name below, so the three must
        // change together.
        fame::FameStyle badge = fame::style(2);
        page::Row row =
            page::row(content, y, width, 60, {.accent = badge.color, .glyph = badge.label, .chevron = true});
        kit::label(content, fame::names[2], row.contentLeft, y + 30,
                   {.style = theme::type::headline, .anchorY = 0.5});
        y += 60 + GAP;

        std::vector<page::Song> songs{
            {.id = 1, .album = 1, .title = "Night Bus to Nowhere", .month = 33, .year = 1999},
            {.id = 2, .album = 7, .title = "Paper Moons", .month = 48, .year = 1998}};
        // Told apart by album alone: a further song with an album other than 1 would show the
        // second text.
        auto streams = [](const page::Song& song) { return song.album == 1 ? "12.4M streams" : "820K streams"; };
        // The songs are drawn from the upper edge of their parent, so they get a group that is
        // moved to y. What songRows returns is a height, and it is added to y.
        Ref<Group> rest = content.add<Group>();
        rest->y = y;
        return y + page::songRows(rest, width, songs, streams) + 16;
    }

    double figures(Group& content, double y, double width) {
        double half = (width - GAP) / 2;
        kit::statTile(content, 0, y, half, 76, numbers::short_(4812000), "Monthly listeners");
        kit::statTile(content, half + GAP, y, half, 76, "#3", "Best chart place", {.tint = page::accent::gold});
        y += 76 + GAP;
        // 270000 more than 980000 is 27.6 percent, which from 10 percent on is written without
        // decimals: "+28%" in the good colour.
        statkit::figure(
            content, 0, y, half, 84, "STREAMS", numbers::short_(1250000),
            {.accent = page::accent::teal, .delta = statkit::delta(1250000, 980000.0), .note = "a week"});
        // 1500 fewer than 19900 is 7.5 percent, so this reads "-7.5%" in the bad colour. Without a
        // note the lower right corner stays empty.
        statkit::figure(content, half + GAP, y, half, 84, "SALES", numbers::short_(18400),
                        {.accent = page::accent::pink, .delta = statkit::delta(18400, 19900.0)});
        y += 84 + 20;
        emoji::inline_(content, "Peak #3   \U0001F3C6 2   \U0001F947 1   \U0001F525 On fire", width / 2, y,
                       {.font = theme::font::semi, .anchorX = 0.5, .maxWidth = width});
        return y + 20;
    }

    double charts(Group& content, double y, double width) {
        constexpr double INSET = 14;
        double inside = width - 2 * INSET;
        // The choice is stored under the key before the handler runs, so the scene that is drawn
        // anew finds it through statkit::weeks with the same key. The key here and in the next
        // line must match.
        y += statkit::range(content, 0, y, width, "toolkit", [this](auto) { leaveTo("toolkit"); });
        // A range without a limit has no number of weeks; the sample then shows 96.
        size_t count = size_t(statkit::weeks("toolkit").weeks.value_or(96));
        statkit::Labels ends{std::to_string(count) + " weeks ago", "now"};

        // card returns the y below its title, here y + 34. The line then runs from y + 42 to y +
        // 154 and its end labels are centred at y + 166, inside a card that ends at y + 190. A
        // taller chart needs a taller card and a larger step below.
        double top = statkit::card(content, 0, y, width, 190, "STREAMS");
        statkit::line(content, INSET, top + 8, inside, 112, weeks(count, 200000, 90000, 160000), {.labels = ends});
        y += 190 + GAP;
        top = statkit::card(content, 0, y, width, 160, "NEW FANS");
        statkit::bars(content, INSET, top + 4, inside, 90, weeks(count, 4000, 300, 2500), {.labels = ends});
        y += 160 + GAP;

        // at throws for a genre that isn't in the map, so these names have to be spelled as they
        // are there. The lines and the share bar take the same colours, so that a genre looks
        // alike in both.
        Color pop = statkit::GENRE_COLORS.at("Pop"), rock = statkit::GENRE_COLORS.at("Rock"),
              jazz = statkit::GENRE_COLORS.at("Jazz");
        top = statkit::card(content, 0, y, width, 230, "GENRES");
        statkit::multiLine(content, INSET, top + 4, inside, 100,
                           {{"Pop", weeks(count, 40, 2, 12), pop},
                            {"Rock", weeks(count, 60, -1, 9), rock},
                            {"Jazz", weeks(count, 20, 0.4, 6), jazz}});
        // The chart above is 100 high from top + 4, its legend starts 14 below it and a row takes
        // 20, so one row ends at top + 138 and this bar starts 8 further down. The three shares
        // add up to 1 and fill the bar.
        statkit::share(content, INSET, top + 146, inside,
                       {{"Pop", 0.46, pop}, {"Rock", 0.33, rock}, {"Jazz", 0.21, jazz}});
        return y + 230 + 24;
    }

    double world(Group& content, double y, double width) {
        // Filled once and given to both the globe and the flat map, so both show the same places.
        std::vector<MapDot> dots;
        // One number sets both the colour and the glow of a dot. Only the home dot may pulse, and
        // only while motion is enabled.
        auto place = [&](const char* code, double lat, double lon, double reach, bool home = false) {
            Color colour = flatmap::reachColour(reach);
            bool pulse = home && motion::enabled();
            dots.push_back({.lat = lat,
                            .lon = lon,
                            .colour = colour,
                            .glow = reach,
                            .home = home,
                            .pulse = pulse,
                            .code = code});
        };
        // South and west are negative, so "br" lies at -10, -52. This is the one call that sets
        // home.
        place("us", 39, -98, 1, true);
        place("gb", 53, -2, 0.6);
        place("br", -10, -52, 0.4);
        place("jp", 36, 138, 0.15);
        place("za", -29, 24, 0.05);
        auto greet = [this](const std::string& code) { say(code); };

        // From a width of 288 on the radius stays at 120. The air then reaches 14.4 beyond the
        // globe, within the 24 that are left free at each side, and y moves on by 2 * 134.4 + 24 =
        // 292.8.
        double radius = std::min(width / 2 - 24, 120.0), reach = 1.12 * radius; // with the air around it
        globe::Options options{.lon = -50, .dots = dots, .onTap = greet};
        // If no globe comes back, y stays where it is and the flat map moves up into the free
        // place.
        if (globe::new_(content, width / 2, y + reach, radius, options)) y += 2 * reach + 24;
        return y + flatmap::draw(content, y, width, dots, greet) + GAP;
    }

    void explain() {
        hints::card(view(), "toolkit", "HOW IT WORKS",
                    {"Every week costs energy.", "Songs earn long after their release.",
                     "Fans forget an artist who is silent for too long."});
    }

    void editProfile(const profile_editor::Draft& texts) {
        // A changed picture closes the circle: onReopen calls this method again with the texts
        // typed so far. No onSave is given, so the texts are kept nowhere.
        profile_editor::open(view(), {.picture = "toolkit.jpg",
                                      .banner = "toolkit_banner.jpg",
                                      .appName = "Soundify",
                                      .name = texts.name,
                                      .bio = texts.bio,
                                      .onReopen = [this](const auto& draft) { editProfile(draft); }});
    }
};

// Back, the plain cover and a finished upload all lead to the toolkit through the one handler. The
// upload names the file that the profile sheet shows as its picture, so a photo picked here
// appears there too.
class ToolkitCover : public Scene {
    void create(const Params&) override {
        auto next = [this] { leaveTo("toolkit"); };
        coverchoice::build(view(), {.title = "CHOOSE A COVER",
                                    .onBack = next,
                                    .plainFile = "nophoto.jpg",
                                    .orText = "OR",
                                    .onPlain = next,
                                    .onUpload = [=] { photo::pick("toolkit.jpg", next); }});
        functions::mask(view());
    }
};

// The skin is a member because both create and draw need it. All three tabs name this same scene,
// so a tap on one never leaves the sample app; the way out is the header's handler.
class ToolkitApp : public Scene {
    const appkit::AppSkin skin{
        {.accent = {0.11, 0.84, 0.38},
         .tabs = {{.key = "home", .label = "Home", .icon = "home", .scene = "toolkit_app"},
                  {.key = "search", .label = "Search", .icon = "search", .scene = "toolkit_app"},
                  {.key = "library", .label = "Library", .icon = "library", .scene = "toolkit_app"}}}};

    void create(const Params&) override {
        skin.backdrop(view());
        double top = skin.header(
            view(), "Good evening", [this] { leaveTo("toolkit"); }, "Made for the night");
        auto build = [this](Group& content, double width) { return draw(content, width); };
        page::scroll(view(), top, build, skin.NAV_HEIGHT);
        skin.nav(view(), "home", {.scene = name()});
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        auto nothing = [] {};
        double y = skin.chips(content, 0, 0, width, {{"All"}, {"Music", 12}, {"Podcasts"}}, 0, [](size_t) {}) + 16;
        // Four tiles for the four ways to fill one: an icon, initials with a seed, an icon on a
        // tone, and a cover file.
        y = skin.shortcuts(content, y, width,
                           {{.title = "Liked Songs", .icon = "heart-fill", .onTap = nothing},
                            {.title = "Night Bus", .initials = "Night Bus", .seed = 4, .onTap = nothing},
                            {.title = "Top 50", .tone = skin.toneOf(1), .icon = "chart", .onTap = nothing},
                            {.title = "Paper Moons", .cover = "album7.jpg", .onTap = nothing}});
        // The entries show what may be left out: the second has no colour for its change, and the
        // third has no change at all.
        y = skin.stats(
            content, y, width,
            {{"4.8M", "listeners", "+12%", theme::color::good}, {"61", "playlists", "+3"}, {"#3", "in the chart"}},
            "This week");
        y = skin.shelf(content, y, width, "Artists for you",
                       {{.initials = "Nova Reyes", .title = "Nova Reyes", .subtitle = "Pop", .seed = 2},
                        {.initials = "The Harbour", .title = "The Harbour", .subtitle = "Rock", .seed = 6},
                        {.initials = "Ada K", .title = "Ada K", .subtitle = "Jazz", .seed = 3}},
                       {.onTap = nothing});
        y = skin.shelf(content, y, width, "New releases",
                       {{.title = "Night Bus to Nowhere", .subtitle = "Single", .seed = 5},
                        {.title = "Paper Moons", .subtitle = "Album", .seed = 1},
                        {.title = "Harbour Lights", .subtitle = "Album", .seed = 9}});
        y = skin.section(content, y, "Popular");
        // Moves y on by reference, so the order of the calls is the order of the rows. The ids
        // repeat the seeds of the same titles on the shelf above, which gives a song the same seed
        // in both places.
        auto song = [&](int id, const char* title, const char* streams) {
            y = skin.row(content, y, width,
                         {.onTap = nothing,
                          .tile = true,
                          .seed = id,
                          .title = title,
                          .subtitle = "Nova Reyes",
                          .right = streams});
        };
        song(5, "Night Bus to Nowhere", "12.4M");
        song(1, "Paper Moons", "3.1M");
        song(9, "Harbour Lights", "820K");
        return skin.empty(content, y, width, "album", "No podcasts yet", {"Find some", nothing});
    }
};

// These objects register the scenes when the program starts. Their names must be the ones that the
// leaveTo calls and the tabs above use, or a tap ends at home.
const scenes::Entry<Toolkit> toolkit("toolkit");
const scenes::Entry<ToolkitCover> cover("toolkit_cover");
const scenes::Entry<ToolkitApp> app("toolkit_app");

} // namespace
} // namespace game::ui
