// Maps: the countries that know the player, and the cities that listen.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "ui/globe.h"
#include "ui/ios/list.h"
#include "ui/motion.h"
#include "ui/numbers.h"
#include "ui/phone_apps.h"
#include "ui/scene.h"
#include "world/world/look.h"
#include "world/world/schema.h"
#include "world/world/strings.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

namespace game::world {

namespace {

using namespace ui;
namespace font = theme::font;

constexpr Color PINK{1, 0.36, 0.55};
const std::string CITY = "city:";

class Maps : public Scene {
    bool fans = false;
    std::string pending; // the place whose card opens first

    size_t home = 0;
    std::vector<store::CountrySummary> countries;
    int64_t listeners = 0;
    std::vector<model::CityShare> cities; // the largest twelve
    std::map<std::string, int> certified;

    Ref<Group> card;
    Ref<globe::GlobeView> globe;
    Ref<engine::TextField> field;

    void create(const Params& params) override {
        fans = params["mode"].text() == "fans";
        pending = params["place"].text();
        read();
        render();
    }

    void leave() { leaveTo("socialmedia"); }

    void read() {
        constexpr size_t SHOWN = 12;
        home = store::home(db(), who());
        countries = store::summary(db(), who());
        if (db().has("platform_profile"))
            listeners = db().value<int64_t>("SELECT SUM(monthly) FROM platform_profile WHERE who = ?", who());
        if (listeners <= 0)
            listeners =
                int64_t(std::floor(db().value<double>("SELECT fans FROM listener_base WHERE who = ?", who())));
        cities = model::cities(store::reach(db(), who()), home, listeners);
        std::erase_if(cities, [](const model::CityShare& city) { return city.listeners <= 0; });
        if (cities.size() > SHOWN) cities.resize(SHOWN);
        if (db().has("world_cert"))
            for (auto& [country, count] : db().rows<std::string, int>(
                     "SELECT country, COUNT(*) FROM world_cert WHERE who = ? GROUP BY country", who()))
                certified[country] = count;
    }

    void render() {
        ios::applyAppearance();
        view().clear();
        card = {};
        globe = {};
        ios::ground(view());
        double top = ios::navBar(view(), {.title = "Maps", .back = "Home", .onBack = [this] { leave(); }});
        theme::ScreenRect screen = theme::screen();
        Ref<Group> head = view().add<Group>();
        head->x = screen.left;
        top = search(head, top, screen.width);
        top = modes(head, top, screen.width);
        auto onTap = [this](const std::string& code) { openCard(code); };
        bool round = globe::supported();
        if (round) {
            double height = std::min(250.0, std::floor(0.33 * screen.height));
            look::Facing facing = look::facing(home);
            globe = globe::new_(view(), screen.left + screen.width / 2, top + height / 2, std::floor(0.45 * height),
                                {.lon = facing.lon, .tilt = facing.tilt, .dots = dots(), .onTap = onTap});
            top += height + 6;
        }
        constexpr double CARD_ROOM = 140;
        ios::scroll(view(), top, [&](Group& content, double width) {
            double y = 0;
            if (!round) {
                Ref<Group> map = content.add<Group>();
                map->x = ios::MARGIN;
                y = flatmap::draw(map, 0, width - 2 * ios::MARGIN, dots(), onTap) + 10;
            }
            return (fans ? listCities(content, y, width) : listCountries(content, y, width)) + CARD_ROOM;
        });
        ios::dim(view());
        ios::homeIndicator(view(), [this] { leave(); });
        functions::mask(view());
        if (!pending.empty()) visit(std::exchange(pending, ""));
    }

    void visit(const std::string& place) {
        if (const catalog::Country* country = catalog::get(place)) goTo(country->lat, country->lon, place);
        for (const catalog::City& city : catalog::CITIES)
            if (place == CITY + std::string(city.name)) goTo(city.lat, city.lon, place);
    }

    double search(Group& head, double y, double width) {
        Ref<Rect> box = ios::searchBox(head, y + 4, width);
        field = head.add<engine::TextField>(box->width() - 40, 30,
                                            engine::FieldOptions{.placeholder = "Search a country or city",
                                                                 .font = font::regular,
                                                                 .size = 15,
                                                                 .color = ios::C.text});
        field->x = ios::MARGIN + 30 + field->width() / 2;
        field->y = box->y;
        field->onSubmitted = [this] {
            std::string text = field->text();
            field->blur();
            if (!find(text)) kit::toast(view(), "Nothing found", kit::Kind::BAD);
        };
        return y + 48;
    }

    double modes(Group& head, double y, double width) {
        constexpr double HEIGHT = 32;
        double half = (width - 2 * ios::MARGIN) / 2, x = ios::MARGIN;
        kit::rect(head, x, y, 2 * half, HEIGHT, ios::C.field, 9);
        for (bool each : {false, true}) {
            bool current = each == fans;
            Ref<Rect> part =
                kit::rect(head, x + 2, y + 2, half - 4, HEIGHT - 4, current ? ios::C.blue : ios::UNSEEN, 7);
            kit::label(head, each ? "Fans" : "World", x + half / 2, y + HEIGHT / 2,
                       {.font = ios::font(true),
                        .size = 13,
                        .color = current ? engine::WHITE : ios::C.text,
                        .centred = true});
            if (!current)
                kit::onTap(part, [=, this] {
                    fans = each;
                    render();
                });
            x += half;
        }
        return y + HEIGHT + 8;
    }

    std::vector<MapDot> dots() const {
        if (!fans) return look::dots(countries);
        std::vector<MapDot> dots;
        for (const model::CityShare& share : cities) {
            double part = double(share.listeners) / double(std::max<int64_t>(1, cities[0].listeners));
            dots.push_back({.lat = share.city->lat,
                            .lon = share.city->lon,
                            .colour = PINK,
                            .size = 2.5 + 3.5 * part,
                            .glow = 0.2 + 0.4 * part,
                            .pulse = dots.empty() && motion::enabled(),
                            .code = CITY + std::string(share.city->name)});
        }
        return dots;
    }

    static ios::PhoneRow::Icon flag(size_t country) {
        return {.draw = [=](Group& parent, double x, double y) { look::flag(parent, country, x, y, 33); }};
    }

    void goTo(double lat, double lon, const std::string& code) {
        if (globe) globe->focus(lat, lon);
        openCard(code);
    }

    double listCountries(Group& content, double y, double width) {
        std::vector<ios::PhoneRow> rows;
        for (const store::CountrySummary& country : countries) {
            const catalog::Country& place = catalog::LIST[country.country];
            std::string code(place.code);
            rows.push_back({.title = catalog::name(code) + (country.home ? "  ·  " + strings::HOME_IN_A_LIST : ""),
                            .subtitle = country.now > 0    ? "Now #" + std::to_string(country.now)
                                        : country.peak > 0 ? "Peak #" + std::to_string(country.peak)
                                                           : look::uncharted(country),
                            .icon = flag(country.country),
                            .value = look::percent(country.reach),
                            .height = 56,
                            .onTap = [=, this, &place] { goTo(place.lat, place.lon, code); }});
        }
        return ios::section(content, y, width, rows,
                            {.header = "Your countries", .footer = "Reach: how well known you are there."});
    }

    double listCities(Group& content, double y, double width) {
        std::vector<ios::PhoneRow> rows;
        for (const model::CityShare& share : cities) {
            const catalog::City& city = *share.city;
            rows.push_back({.title = std::to_string(rows.size() + 1) + ". " + std::string(city.name),
                            .subtitle = catalog::name(std::string(city.country)),
                            .icon = flag(size_t(catalog::indexOf(city.country))),
                            .value = numbers::short_(double(share.listeners)),
                            .height = 56,
                            .onTap = [this, &city] { goTo(city.lat, city.lon, CITY + std::string(city.name)); }});
        }
        return ios::section(content, y, width, rows,
                            {.header = "Your listeners by city",
                             .footer = listeners > 0 ? i18n::english("# {listener|listeners} in all",
                                                                     numbers::short_(double(listeners)))
                                                     : "No listeners yet"});
    }

    // A place at the bottom of the screen; without a code there is none.
    void openCard(const std::string& code) {
        constexpr double HEIGHT = 150, SIDE = 12, BOTTOM = 26;
        if (card) card->remove();
        card = {};
        if (globe) globe->select(code);
        if (code.empty()) return;
        theme::ScreenRect screen = theme::screen();
        double width = screen.width - 2 * SIDE;
        card = view().add<Group>();
        card->x = screen.left + SIDE;
        card->y = screen.bottom - BOTTOM - HEIGHT;
        Ref<Rect> ground = kit::rect(card, 0, 0, width, HEIGHT, ios::C.cell, 22);
        ground->stroke = engine::Stroke{.paint = ios::C.separator, .width = 1};
        kit::onTap(ground, [] {}); // what lies below hears nothing
        code.starts_with(CITY) ? city(width, code.substr(CITY.size())) : country(width, HEIGHT, code);
        kit::label(card, "×", width - 24, 22, {.size = 24, .color = ios::C.secondary, .centred = true});
        kit::tapArea(card, width - 42, 4, 36, 36, [this] { openCard(""); });
        card->alpha = 0;
        engine::move(card, {.alpha = 1}, {.time = 160});
    }

    void heading(size_t country, const std::string& title, const std::string& subtitle, double width) {
        look::flag(card, country, 42, 36, 48);
        kit::label(card, title, 78, 27,
                   {.font = ios::font(true), .size = 18, .color = ios::C.text, .anchorY = 0.5, .fit = width - 130});
        kit::label(card, subtitle, 78, 48,
                   {.size = 13, .color = ios::C.secondary, .anchorY = 0.5, .fit = width - 96});
    }

    void city(double width, const std::string& name) {
        auto place = std::ranges::find(catalog::CITIES, name, &catalog::City::name);
        if (place == catalog::CITIES.end()) return;
        auto listed = std::ranges::find(cities, &*place, &model::CityShare::city);
        bool known = listed != cities.end();
        heading(size_t(catalog::indexOf(place->country)), name, catalog::name(std::string(place->country)), width);
        auto figure = [&](double x, const std::string& value, const std::string& caption, Color color) {
            kit::label(card, value, x, 96, {.font = font::black, .size = 26, .color = color, .centred = true});
            kit::label(card, caption, x, 122, {.size = 12, .color = ios::C.secondary, .centred = true});
        };
        figure(width / 4, numbers::short_(known ? double(listed->listeners) : 0), "listeners", PINK);
        figure(width * 3 / 4, known ? "#" + std::to_string(listed - cities.begin() + 1) : "-", "of your cities",
               ios::C.text);
    }

    void country(double width, double height, const std::string& code) {
        auto own = std::ranges::find(countries, size_t(std::max(0, catalog::indexOf(code))),
                                     &store::CountrySummary::country);
        if (own == countries.end()) return;
        std::string line = i18n::format("#% reach", int(std::floor(own->reach * 100 + 0.5)));
        if (own->now > 0) line += "  ·  " + i18n::tr("now #" + std::to_string(own->now));
        if (own->peak > 0) line += "  ·  " + i18n::tr("peak #" + std::to_string(own->peak));
        heading(own->country, catalog::name(code), line, width);
        std::string where = i18n::tr(own->home ? "Your home country" : "Abroad");
        if (int plaques = certified[code]; plaques > 0)
            where += "  ·  " + i18n::format(plaques == 1 ? "# certification" : "# certifications", plaques);
        kit::label(card, where, 18, 78, {.size = 13, .color = ios::C.secondary, .anchorY = 0.5, .fit = width - 36});
        kit::button(card, {.label = "OPEN IN WHERE YOU CHART",
                           .left = 16,
                           .top = height - 54,
                           .width = width - 32,
                           .height = 40,
                           .size = 14,
                           .style = kit::ButtonStyle::FILLED,
                           .onTap = [=, this] {
                               leaveTo("world_country", {{"country", code}, {"back", "maps"}});
                           }});
    }

    bool find(const std::string& text) {
        std::vector<model::PlaceHit> hits = model::search(text, globals.L);
        if (hits.empty()) return false;
        const model::PlaceHit& hit = hits[0];
        if (bool city = hit.city != nullptr; city != fans) {
            fans = city;
            render();
        }
        if (hit.city)
            goTo(hit.city->lat, hit.city->lon, CITY + std::string(hit.city->name));
        else
            goTo(hit.country->lat, hit.country->lon, std::string(hit.country->code));
        return true;
    }
};

const scenes::Entry<Maps> entry("maps");
const phone_apps::Availability app("maps", [] { return schema::enabled; });

} // namespace
} // namespace game::world
