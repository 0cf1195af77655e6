// WHERE YOU CHART: the player's name on the globe, country by country.
#include "career/era.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/globe.h"
#include "ui/hints.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "world/world/look.h"
#include "world/world/strings.h"

#include <algorithm>
#include <cmath>

namespace game::world {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

// Draws an overview of the player's chart success in each country and leads on to the page of a
// single one. create() loads the summaries once, and the map dots and the list rows are both made
// from them. Where a globe is supported it stays fixed above the scrolling part; otherwise a flat
// map is the first thing inside it. Below come the home card with the totals and then one row per
// country. Taps on the map and on the rows all go through show().
class WorldMap : public Scene {
    // Filled at the start of create(), before the map and the rows read it. Each entry's country
    // is an index into catalog::LIST.
    std::vector<store::CountrySummary> countries;

    void create(const Params& params) override {
        countries = store::summary(db(), who());
        page::backdrop(view());
        double top =
            page::header(view(), "WHERE YOU CHART",
                         {.onBack = [this, back = params["back"].text("world_charts")] { leaveTo(back); }});
        // Shared by the globe and the flat map, of which only one is drawn.
        auto onTap = [this](const std::string& code) { show(code); };
        bool round = globe::supported();
        // Moves top below the globe, so the scrolling area starts under it.
        if (round) top = turning(top, onTap);
        // The builder captures round and onTap by reference, so it is valid only while create() is
        // running.
        page::scroll(view(), top, [&](Group& content, double width) {
            // The gap belongs to the flat map alone: with a globe, the content starts at 0.
            double y = round ? 0 : flatmap::draw(content, 0, width, look::dots(countries), onTap) + page::GAP;
            y = home(content, y, width);
            for (const store::CountrySummary& country : countries) y = row(content, y, width, country);
            Ref<Label> note = kit::label(
                content, "The bar is how well known you are there. Hits, tours, collabs and your fame spread it.",
                width / 2, y + 6,
                {.size = 12, .color = color::textDim, .width = width - 24, .align = Align::CENTER, .anchorX = 0.5});
            return y + 6 + note->height();
        });
        functions::mask(view());
        hints::card(view(), "world", strings::HINT_TITLE, strings::hints(era::store::isAnalog(db(), who())));
    }

    // Passes "world_map" as the way back, so the country page returns here.
    void show(const std::string& code) { leaveTo("world_country", {{"country", code}, {"back", "world_map"}}); }

    // Places the globe in the middle of the screen, with its hint line below, and returns where
    // the content may start. The height is about a third of the screen, at most 260: a screen of
    // 700 gives 238, one of 800 gives 272 and is cut to 260.
    double turning(double top, const std::function<void(const std::string&)>& onTap) {
        theme::ScreenRect screen = theme::screen();
        double height = std::min(260.0, std::floor(0.34 * screen.height)), middle = screen.left + screen.width / 2;
        // The globe starts out turned according to the player's home country.
        look::Facing facing = look::facing(store::home(db(), who()));
        // The centre is raised by 6 to leave room for the hint. With a height of 238 it lies at
        // top + 113, and the size is floor(102.34) = 102.
        globe::new_(view(), middle, top + height / 2 - 6, std::floor(0.43 * height),
                    {.lon = facing.lon, .tilt = facing.tilt, .dots = look::dots(countries), .onTap = onTap});
        kit::label(view(), "Drag to turn the world  ·  tap a country", middle, top + height - 4,
                   {.size = 11, .color = color::textDim, .centred = true});
        return top + height + 8;
    }

    // Draws the home country's flag and name, then a line of figures for songs and, if there is
    // anything to show, one for albums.
    double home(Group& content, double y, double width) {
        constexpr double INSET = 16, TOP = 72, ROW = 30, CAPTIONS = 18, TITLES = 70;
        size_t home = store::home(db(), who());
        store::WorldTotals songs = store::totals(db(), who(), "songs"),
                           albums = store::totals(db(), who(), "albums");
        // Decides the layout as well as the second line: with albums, the card grows by one ROW
        // and a column for the titles opens on the left.
        bool both = albums.charted > 0 || albums.globalPeak > 0; // songs alone need no title
        // Songs alone give 72 + 30 + 18 + 12 = 132; with albums it is 162. The last 12 is the
        // margin under the captions.
        double height = TOP + (both ? 2 : 1) * ROW + CAPTIONS + 12;
        kit::surface(content, 0, y, width, height, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        look::flag(content, home, INSET + 27, y + 37, 54);
        kit::label(content, strings::HOME, INSET + 68, y + 28,
                   {.font = font::semi, .size = 11, .color = color::accent, .anchorY = 0.5});
        kit::label(content, catalog::name(std::string(catalog::LIST[home].code)), INSET + 68, y + 47,
                   {.font = font::black, .size = 20, .anchorY = 0.5, .fit = width - 2 * INSET - 68});
        // The three columns share what the titles leave over. For a width of 378 with both lines
        // that is (378 - 70 - 8) / 3 = 100; without titles it is the full 378 / 3 = 126.
        double left = both ? TITLES : 0, third = (width - left - (both ? INSET / 2 : 0)) / 3,
               line = y + TOP + ROW / 2;
        // Writes one line of figures and then moves line down by ROW, so the calls must follow the
        // order on the card and the captions must come after them.
        auto figures = [&](const char* title, const store::WorldTotals& totals) {
            if (both)
                kit::label(content, title, INSET, line,
                           {.font = font::semi, .size = 12, .anchorY = 0.5, .fit = TITLES - INSET - 4});
            double x = left + third / 2;
            // The list's elements must all have one type for the loop to compile, hence the
            // explicit std::string around the dash. A global peak of 0 means none was reached.
            for (const std::string& value :
                 {std::to_string(totals.charted) + " / 12", std::to_string(totals.number1),
                  totals.globalPeak > 0 ? "#" + std::to_string(totals.globalPeak) : std::string("-")}) {
                kit::label(content, value, x, line, {.font = font::black, .size = 20, .centred = true});
                x += third;
            }
            line += ROW;
        };
        figures("Songs", songs);
        if (both) figures("Albums", albums);
        double x = left + third / 2;
        for (const char* caption : {"COUNTRIES", "NUMBER ONES", "GLOBAL PEAK"}) {
            // line already stands one ROW past the last figures. Half a ROW back is the lower edge
            // of that line, and half of CAPTIONS further is the middle of the caption strip: for
            // songs alone, 117 - 15 + 9 = 111 below the card's top.
            kit::label(
                content, caption, x, line - ROW / 2 + CAPTIONS / 2,
                {.font = font::semi, .size = 10, .color = color::textDim, .centred = true, .fit = third - 8});
            x += third;
        }
        return y + height + page::GAP;
    }

    // Draws one country as a card that can be tapped as a whole, and returns the y for the next.
    double row(Group& content, double y, double width, const store::CountrySummary& country) {
        constexpr double HEIGHT = 76, INSET = 14, FLAG = 40, VALUE = 40;
        std::string code(catalog::LIST[country.country].code);
        Ref<Rect> ground =
            kit::surface(content, 0, y, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surface});
        // Copies code into the handler, because the local string is gone by the time of the tap.
        kit::onTap(ground, [=, this] { show(code); });
        look::flag(content, country.country, INSET + FLAG / 2, y + 30, FLAG);
        double left = INSET + FLAG + 12, right = width - 30;
        // Fitted to 60 less than the space available, which keeps room for the home chip behind a
        // long name.
        Ref<Label> name = kit::label(content, catalog::name(code), left, y + 21,
                                     {.font = font::bold, .size = 15, .anchorY = 0.5, .fit = right - left - 60});
        // Placed from the finished label's width, so it has to come after the name.
        if (country.home) kit::chip(content, strings::HOME, left + name->width() + 8, y + 10);
        kit::label(content, look::status(country), left, y + 41,
                   {.size = 12,
                    .color = country.now > 0 ? color::text : color::textDim,
                    .anchorY = 0.5,
                    .fit = right - left});
        // The bar never drops below 2%, so a sliver shows even at a reach of 0, while the label
        // beside it gives the unclamped value. VALUE keeps 40 free for that label.
        kit::progressBar(content, left, y + 59, right - left - VALUE, 5, std::clamp(country.reach, 0.02, 1.0),
                         country.home ? color::accent : color::blue);
        kit::label(content, look::percent(country.reach), right, y + 61,
                   {.font = font::semi, .size = 12, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        kit::chevron(content, width - 16, y + 30);
        return y + HEIGHT + page::GAP;
    }
};

// The country page uses this name as its default way back.
const scenes::Entry<WorldMap> entry("world_map");

} // namespace
} // namespace game::world
