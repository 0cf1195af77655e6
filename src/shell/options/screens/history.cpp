// CAREERS: all that have ended, the newest first.
#include "career/era.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/kit.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <vector>

namespace game::options {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

namespace {

struct Past {
    std::string name, fullName;
    int age;
    double worth;
    std::string active;
    int singles, albums;
    double subs, instagram, twitter;
    int64_t views;
};

class History : public Scene {
    void create(const Params&) override {
        std::vector<Past> careers = db().rows<Past>(
            "SELECT name, fullname, age, networth, active, singles, albums, yt, ig, twitter, views FROM archive "
            "ORDER BY id DESC, rowid DESC");
        page::backdrop(view());
        std::string subtitle =
            careers.empty() ? "" : i18n::format(careers.size() == 1 ? "# career" : "# careers", careers.size());
        double top = page::header(
            view(), "CAREERS",
            {.onBack = [this] { leaveTo("welcomeScreen"); }, .subtitle = subtitle, .rightReserve = 40});
        theme::ScreenRect screen = theme::screen();
        if (Ref<Image> icon = engine::addImage(view(), "images/archive.png", 22, 22)) {
            icon->x = screen.right - page::MARGIN - 12;
            icon->y = screen.top + 30;
            icon->alpha = 0.4;
        }
        page::scroll(view(), top, [&](Group& content, double width) {
            if (careers.empty())
                return page::blank(content, width, 0, "No finished careers yet", "images/archive.png",
                                   page::accent::purple);
            double y = 0;
            for (const Past& career : careers) {
                Ref<Group> card = content.add<Group>();
                card->y = y;
                y += this->card(card, width, career) + page::GAP;
            }
            return y - page::GAP;
        });
        functions::mask(view());
    }

    double card(Group& card, double width, const Past& career) {
        constexpr double HEIGHT = 164, INSET = 16;
        double right = width - INSET, half = width / 2;
        kit::surface(card, 0, 0, width, HEIGHT, {.paint = color::surfaceRaised});
        auto text = [&](const std::string& text, double x, double y, double room, kit::LabelOptions options) {
            options.anchorY = 0.5;
            Ref<Label> label = kit::label(card, text, x, y, options);
            engine::fitText(label, {.width = room, .smallest = 10, .ending = "…"});
        };
        text(career.name.empty() ? "-" : career.name, INSET, 26, half, {.font = font::black, .size = 18});
        text(career.active, right, 26, half - 2 * INSET,
             {.font = font::bold, .size = 13, .color = color::gold, .anchorX = 1});
        std::string releases = i18n::format("# {album|albums}", career.albums) + " · " +
                               i18n::format("# {single|singles}", career.singles);
        text(career.fullName + " (" + std::to_string(career.age) + ")", INSET, 50, half - 8,
             {.style = theme::type::footnote});
        text(releases, right, 50, half - INSET - 8, {.style = theme::type::footnote, .anchorX = 1});
        text(i18n::format("Net worth: $#", numbers::short_(career.worth)), INSET, 76, width - 2 * INSET,
             {.font = font::semi, .size = 14, .color = color::good});
        kit::rect(card, INSET, 94, width - 2 * INSET, 1, color::separator);

        struct Figure {
            const char* icon;
            std::string text;
        };
        std::vector<Figure> figures{
            {"images/play.png", i18n::format("# {view|views}", functions::comma(career.views))},
            {"images/play.png", i18n::format("# {sub|subs}", numbers::short_(career.subs))},
            {"images/insta.png", numbers::short_(career.instagram)},
            {"images/twitter.png", numbers::short_(career.twitter)}};
        int end = std::atoi(career.active.substr(career.active.rfind(' ') + 1).c_str());
        if (end > 0 && era::model::isAnalog(end)) // over before there was an internet
            figures = {{"images/play.png", i18n::format("# {play|plays}", functions::comma(career.views))}};
        for (size_t i = 0; i < figures.size(); i++) {
            double x = i % 2 ? half + 8 : INSET, y = 114 + 26 * double(i / 2);
            if (Ref<Image> icon = engine::addImage(card, figures[i].icon, 14, 14)) {
                icon->x = x + 7;
                icon->y = y;
                icon->alpha = 0.6;
            }
            text(figures[i].text, x + 22, y, half - 46, {.font = font::medium, .size = 13});
        }
        return HEIGHT;
    }
};

const scenes::Entry<History> history("history");

} // namespace
} // namespace game::options
