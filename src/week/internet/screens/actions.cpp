// INTERNET: the phone, the player's best places on the charts, and what the world has written down.
#include "career/era.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/look.h"
#include "ui/icons.h"
#include "week/frame/tabscene.h"
#include "week/internet/store.h"
#include "week/internet/strings.h"

#include <algorithm>

namespace game::internet {

namespace {

using namespace ui;
using charts::data::Kind;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

constexpr double GAP = page::GAP, INSET = 16;

class Internet : public frame::TabScene {
    double more = 0; // height for each block on a long screen

    double draw(Group& content, double width) override {
        more = spare(444, 4, 28);
        double y = phone(content, width);
        y = charts(content, heading(content, y, "CHARTS"), width);
        y = heading(content, y, strings::OTHER);
        double w = (width - GAP) / 2;
        tile(content, 0, y, w, era::store::isAnalog(db(), who()) ? "WHO'S WHO" : "WIKI PAGE", "news", accent::blue,
             "wiki");
        return tile(content, w + GAP, y, w, "WORLD RECORDS", "world", accent::gold, "achievments");
    }

    static double heading(Group& content, double y, const std::string& text) {
        kit::label(content, text, 4, y + 14,
                   {.font = font::bold, .size = 12, .color = color::textDim, .anchorY = 0.5});
        return y + 27;
    }

    static kit::Glass surface(Group& content, double x, double y, double w, double h, Color tint) {
        return kit::glass(content, x, y, w, h, {.radius = 22, .soft = true, .tint = tint, .tintAlpha = 0.1});
    }

    kit::Glass card(Group& content, double x, double y, double w, double h, Color tint, const std::string& scene) {
        kit::Glass glass = surface(content, x, y, w, h, tint);
        kit::onTap(glass.ground, [this, scene] { leaveTo(scene); });
        return glass;
    }

    double phone(Group& content, double width) {
        constexpr double TILE = 44;
        double height = 68 + more;
        Ref<Group> group = card(content, 0, 0, width, height, accent::gold, "socialmedia").group;
        double middle = height / 2;
        kit::rect(group, INSET, middle - TILE / 2, TILE, TILE, accent::gold.withAlpha(0.22), 13)->takesTouches =
            false;
        bool analog = era::store::isAnalog(db(), who());
        icons::draw(group, analog ? "radio" : "social", INSET + TILE / 2, middle, 24, accent::gold);
        double x = INSET + TILE + 14;
        kit::label(group, analog ? "MEDIA" : "SOCIAL MEDIA", x, middle - 9,
                   {.font = font::black, .size = 17, .anchorY = 0.5});
        kit::label(group, analog ? "RADIO, TV, RECORDS" : "LOGIN", x, middle + 12,
                   {.font = font::semi, .size = 12, .color = color::textDim, .anchorY = 0.5});
        kit::chevron(group, width - 20, middle, engine::WHITE.withAlpha(0.4));
        return height;
    }

    double charts(Group& content, double y, double width) {
        constexpr double FOOT = 38;
        double part = 106 + more, height = 2 * part + FOOT;
        kit::Glass glass = surface(content, 0, y, width, height, accent::purple);
        Ref<Group> group = glass.group;
        kit::onTap(glass.ground, chart(group, 0, width, part, Kind::SONGS, accent::pink));
        kit::rect(group, INSET, part, width - 2 * INSET, 1, color::separator);
        kit::tapArea(group, 0, part, width, part, chart(group, part, width, part, Kind::ALBUMS, accent::teal));
        kit::label(group, strings::SEE_MORE, width / 2, height - FOOT / 2 - 3,
                   {.font = font::bold, .size = 13, .color = color::accent, .anchorX = 0.5, .anchorY = 0.5});
        return y + height;
    }

    // Answers with the way to the whole chart.
    kit::Handler chart(Group& card, double y, double width, double height, Kind kind, Color tint) {
        std::optional<store::Best> best = store::best(db(), who(), kind);
        // Who hasn't charted looks at the chart at home.
        std::string country = best ? best->country : store::home(db(), who());
        std::string title = kind == Kind::SONGS ? "HOT 100 SONGS" : "HOT 200 ALBUMS";
        bool abroad = !country.empty() && country != "us";
        if (abroad) title = game::charts::look::title(country, kind);
        kit::Handler open = [=, this] {
            if (abroad)
                return leaveTo("world_charts",
                               {{"country", country}, {"kind", kind == Kind::SONGS ? "songs" : "albums"}});
            leaveTo("billboard", {{"tab", kind == Kind::SONGS ? "hot100" : "hot200"}});
        };
        kit::label(card, title, INSET, y + 20, {.font = font::bold, .size = 11, .color = tint, .anchorY = 0.5});
        double middle = y + 28 + (height - 28) / 2 - 3;
        Ref<engine::Label> place = kit::label(card, best ? std::to_string(best->position) : "-", INSET, middle,
                                              {.font = font::black,
                                               .size = best ? 42.0 : 34.0,
                                               .color = best ? color::text : color::textDim,
                                               .anchorY = 0.5});
        double size = std::min(64.0, height - 40), left = INSET + place->width() + 14, right = width - INSET - size;
        if (!best) { // the cover's place waits
            Ref<Rect> frame = kit::rect(card, right, middle - size / 2, size, size, tint.withAlpha(0.06), 12);
            frame->stroke = engine::Stroke{.paint = tint.withAlpha(0.35), .width = 1.5, .dash = 5, .gap = 4};
            frame->takesTouches = false;
            icons::draw(card, "chart", right + size / 2, middle, 24, tint.withAlpha(0.4));
            engine::fitText(kit::label(card, "Not on the chart now", left, middle + 1,
                                       {.font = font::medium, .size = 14, .color = color::textDim, .anchorY = 0.5}),
                            {.width = right - 12 - left, .smallest = 10, .ending = "..."});
            return open;
        }
        page::cover(card, best->cover, right, middle - size / 2, size)->radius = 12;
        auto line = [&](const std::string& text, double y, const char* font, double size, Color ink) {
            Ref<engine::Label> label =
                kit::label(card, text, left, y, {.font = font, .size = size, .color = ink, .anchorY = 0.5});
            engine::fitText(
                label, {.width = right - 12 - left, .smallest = 10, .step = 0.1, .percent = true, .ending = "..."});
        };
        line(i18n::named(best->title), middle - 9, font::black, 17, color::text);
        line(i18n::named(best->artist), middle + 12, font::medium, 13, color::textDim);
        return open;
    }

    double tile(Group& content, double x, double y, double w, const std::string& english, const std::string& icon,
                Color tint, const std::string& scene) {
        constexpr double RADIUS = 21;
        double height = 72 + more;
        Ref<Group> group = card(content, x, y, w, height, tint, scene).group;
        Ref<Circle> circle = group->add<Circle>(RADIUS);
        circle->x = INSET + RADIUS - 2;
        circle->y = height / 2;
        circle->fill = tint.withAlpha(0.22);
        circle->takesTouches = false;
        icons::draw(group, icon, circle->x, height / 2, 22, tint);
        double left = INSET + 2 * RADIUS + 9;
        std::string text = i18n::tr(english);
        size_t blank = text.find(' '); // the first word stands above the others
        auto line = [&](const std::string& words, double offset) {
            Ref<engine::Label> label =
                kit::label(group, "", left, height / 2 + offset, {.font = font::black, .size = 13, .anchorY = 0.5});
            label->text = words; // translated already: "RECORD" alone is an English word again
            kit::shrink(label, w - left - 10, 8);
        };
        line(text.substr(0, blank), blank == std::string::npos ? 0 : -9);
        if (blank != std::string::npos) line(text.substr(blank + 1), 9);
        return y + height;
    }
};

const scenes::Entry<Internet> actions("actions");

} // namespace
} // namespace game::internet
