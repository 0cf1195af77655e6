// CERTIFICATIONS: the wall of the player's plaques, the most certified first.
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/certifications/look.h"
#include "music/video/schema.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "world/world/look.h"
#include "world/world/rules.h"
#include "world/world/schema.h"

#include <algorithm>

namespace game::certifications {

namespace {

using namespace ui;
namespace countries = world::catalog;
using store::CertifiedItem;
using store::Kind;
using store::Tier;
namespace font = theme::font;

class Cert : public Scene {
    Kind kind = Kind::SONGS;
    size_t home = 0, country = 0; // whose plaques hang here
    double begin = 0;             // of what a tab changes
    double stripAt = 0;           // how far the countries are scrolled
    Ref<Group> wall;

    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), "CERTIFICATIONS", {.onBack = [this] { goBack("settings"); }});
        home = country = world::store::home(db(), who());
        wall = view().add<Group>();
        begin = top;
        showTab(top);
        functions::mask(view());
    }

    void showTab(double top) {
        wall->clear();
        std::vector<CertifiedItem> items = store::plaques(db(), who(), kind, countries::LIST[country].code);
        double y = tabs(world::schema::enabled ? strip(top) : top);
        y = summary(y, items);
        if (items.empty()) {
            page::scroll(wall, y, nothing);
            return;
        }
        constexpr double HEIGHT = 88;
        page::rows(wall, y, items.size(), HEIGHT,
                   [items](Group& group, double width, size_t i) { row(group, width, HEIGHT, items[i]); });
    }

    // The countries, the player's own first, and who certifies there.
    double strip(double top) {
        constexpr double HEIGHT = 58, SIDE = 50, PITCH = SIDE + 6;
        theme::ScreenRect screen = theme::screen();
        Ref<ScrollView> strip = wall->add<ScrollView>(screen.width, HEIGHT, true);
        strip->x = screen.left;
        strip->y = top;
        strip->endReserve = page::MARGIN;
        std::vector<size_t> order{home};
        for (size_t c = 0; c < countries::COUNT; c++)
            if (c != home) order.push_back(c);
        double x = page::MARGIN;
        for (size_t c : order) {
            std::string code(countries::LIST[c].code);
            bool selected = c == country;
            Ref<Rect> tile = kit::rect(strip->content(), x, 2, SIDE, HEIGHT - 8, theme::color::surface, 13);
            if (selected) tile->stroke = engine::Stroke{.paint = theme::color::accent, .width = 2};
            world::look::flag(strip->content(), c, x + SIDE / 2, 20, 27);
            kit::label(strip->content(), code == "gb" ? "UK" : engine::utf8::upper(code), x + SIDE / 2, 40,
                       {.font = selected ? font::bold : font::medium,
                        .size = 10,
                        .color = selected ? theme::color::text : theme::color::textDim,
                        .centred = true});
            if (!selected)
                kit::onTap(tile, [=, this] {
                    stripAt = strip->position();
                    country = c;
                    showTab(top);
                });
            x += PITCH;
        }
        strip->scrollTo(stripAt);
        const world::rules::Country& rules = world::rules::get(country);
        kit::label(wall, std::string(rules.body) + " - " + std::string(rules.full), screen.left + page::MARGIN,
                   top + HEIGHT + 8,
                   {.font = font::medium,
                    .size = 11,
                    .color = theme::color::textDim,
                    .anchorY = 0.5,
                    .fit = screen.width - 2 * page::MARGIN});
        return top + HEIGHT + 22;
    }

    // What can be reached in the country, rising.
    std::vector<Tier> tiers() const {
        if (kind == Kind::VIDEOS) return {Tier::SILVER, Tier::GOLD, Tier::DIAMOND};
        std::vector<Tier> tiers;
        for (const world::rules::Level& level : world::rules::get(country).levels)
            tiers.push_back(level.name == "SILVER"     ? Tier::SILVER
                            : level.name == "GOLD"     ? Tier::GOLD
                            : level.name == "PLATINUM" ? Tier::PLATINUM
                                                       : Tier::DIAMOND);
        return tiers;
    }

    double tabs(double top) {
        constexpr double HEIGHT = 34;
        double x = theme::screen().left + page::MARGIN;
        struct Tab {
            Kind kind;
            const char* name;
        };
        std::vector<Tab> tabs{{Kind::SONGS, "SONGS"}, {Kind::ALBUMS, "ALBUMS"}};
        if (video::schema::enabled) tabs.push_back({Kind::VIDEOS, "VIDEOS"});
        constexpr double BETWEEN = 20;
        double room = theme::screen().width - 2 * page::MARGIN - BETWEEN * double(tabs.size() - 1), size = 17;
        auto widths = [&] {
            double sum = 0;
            for (const Tab& tab : tabs) sum += engine::measure(i18n::tr(tab.name), {font::black, size}).width;
            return sum;
        };
        while (widths() > room && size > 9) size -= 0.5;
        for (auto [each, name] : tabs) {
            Ref<Label> text = kit::label(wall, name, x, top + HEIGHT / 2 - 2,
                                         {.font = font::black, .size = size, .anchorY = 0.5});
            double width = text->width();
            if (each != kind) {
                text->alpha = 0.45;
                kit::tapArea(
                    wall, x - 8, top - 6, width + 16, HEIGHT + 8,
                    [this, each = each] {
                        kind = each;
                        showTab(begin);
                    },
                    text);
            }
            x += width + BETWEEN;
        }
        return top + HEIGHT;
    }

    // One plaque of each tier, hung under its lamp, with the number of its kind.
    double summary(double y, const std::vector<CertifiedItem>& items) {
        constexpr double HEIGHT = 128, PLAQUE = 66, RADIUS = 20;
        constexpr Color WALL_TOP{0.21, 0.13, 0.24}, WALL_FOOT{0.1, 0.07, 0.14}, LIGHT{1, 0.9, 0.72};
        theme::ScreenRect screen = theme::screen();
        double width = screen.width - 2 * page::MARGIN;
        std::vector<Tier> tiers = this->tiers();
        double third = width / double(tiers.size());
        Ref<Group> panel = wall->add<Group>();
        panel->x = screen.left + page::MARGIN;
        panel->y = y;
        panel->clip = engine::Box{0, 0, width, HEIGHT};
        panel->clipRadius = RADIUS;
        kit::rect(panel, 0, 0, width, HEIGHT, engine::WHITE)->fill = engine::Gradient{WALL_TOP, WALL_FOOT};

        Ref<Group> glow = panel->add<Group>();
        glow->blur = 9;
        double x = third / 2;
        for (size_t lamp = 0; lamp < tiers.size(); lamp++, x += third)
            glow->add<engine::Polygon>(std::vector<engine::Point>{
                                           {x - 8, -6}, {x + 8, -6}, {x + 46, HEIGHT - 24}, {x - 46, HEIGHT - 24}})
                ->fill = engine::Gradient{LIGHT.withAlpha(0.34), LIGHT.withAlpha(0.03)};

        x = third / 2;
        for (Tier tier : tiers) {
            auto count = std::ranges::count(items, tier, &CertifiedItem::tierName);
            kit::rect(panel, x - PLAQUE / 2 + 3, 20, PLAQUE, PLAQUE, engine::BLACK.withAlpha(0.35), 3);
            look::plaque(panel, tier, x, 16 + PLAQUE / 2, PLAQUE);
            kit::label(panel, std::to_string(count), x, HEIGHT - 23,
                       {.font = font::black,
                        .size = count > 99 ? 17.0 : 22.0,
                        .color = look::colorOf(tier),
                        .alpha = count > 0 ? 1 : 0.55,
                        .anchorX = 0.5,
                        .anchorY = 0.5});
            x += third;
        }
        return y + HEIGHT + page::GAP + 4;
    }

    static void row(Group& row, double width, double height, const CertifiedItem& item) {
        constexpr double INSET = 10, PLAQUE = 36;
        double cover = height - 2 * INSET, left = INSET + cover + PLAQUE / 2 + 6, room = width - left - 14;
        kit::surface(row, 0, 0, width, height, {.radius = page::ROW_RADIUS, .paint = theme::color::surfaceRaised});
        page::cover(row, item.coverFile, INSET, INSET, cover)->radius = page::ROW_RADIUS - INSET;
        look::plaque(row, item.tierName, INSET + cover - 4, height - INSET - PLAQUE / 2 + 3, PLAQUE);

        Ref<Label> line = kit::label(row, item.line, left, 0, {.font = font::medium, .size = 13, .width = room});
        constexpr double LABEL = 22;
        engine::fitText(line, {.height = height - 2 * INSET - LABEL, .smallest = 9, .step = 0.5, .ending = "…"});
        double top = (height - LABEL - line->height()) / 2;
        line->y = top + LABEL;
        kit::label(row, item.label, left, top + LABEL / 2 - 1,
                   {.font = font::black, .size = 16, .color = look::colorOf(item.tierName), .anchorY = 0.5});
    }

    static double nothing(Group& content, double width) {
        constexpr double HEIGHT = 76;
        kit::surface(content, 0, 0, width, HEIGHT,
                     {.radius = page::ROW_RADIUS, .paint = theme::color::surfaceRaised});
        look::plaque(content, Tier::GOLD, 40, HEIGHT / 2, 48);
        kit::label(
            content, "Nothing certified yet", 78, HEIGHT / 2,
            {.style = theme::type::headline, .color = theme::color::textDim, .anchorY = 0.5, .fit = width - 94});
        return HEIGHT;
    }
};

const scenes::Entry<Cert> cert("cert");

} // namespace
} // namespace game::certifications
