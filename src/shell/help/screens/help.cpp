// HELP: the guide's topics, and what is new. All its pages are drawn in place.
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "shell/help/catalog.h"
#include "shell/title/catalog.h"
#include "shell/title/look.h"
#include "ui/chrome.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::help {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;
using catalog::GuideTopic;
using catalog::WhatsNewArea;

namespace {

constexpr double PADDING = 16;
constexpr const char* NEW = "new";
constexpr Color SOFT{0.8, 0.8, 0.84}; // longer texts

std::string version() { return std::string("VERSION ") + title::catalog::VERSION; }

class Help : public Scene {
    void create(const Params& params) override {
        back = params["back"].text("options2");
        show(params["topic"].text());
    }

    void show(const std::string& topic) {
        view().clear();
        scroller = {};
        cards.clear();
        page::backdrop(view());
        const std::vector<GuideTopic>& guide = catalog::guide();
        auto found = std::find_if(guide.begin(), guide.end(), [&](const GuideTopic& t) { return t.key == topic; });
        if (topic == NEW)
            whatsNew();
        else if (found != guide.end())
            this->topic(*found);
        else
            index();
        functions::mask(view());
    }

    // ---- texts

    double text(Group& content, const std::string& text, double x, double y, double width,
                const kit::LabelOptions& look) {
        kit::LabelOptions wrapped = look;
        wrapped.width = width;
        return y + kit::label(content, text, x, y, wrapped)->height();
    }

    void caption(Group& content, const std::string& text, double y) {
        kit::label(content, text, 6, y, {.font = font::bold, .size = 12, .color = color::textDim});
    }

    // A card around what `build` draws; that answers how far it reaches.
    double card(Group& content, double y, double width, const Paint& paint,
                const std::function<double(double top)>& build) {
        Ref<Rect> ground = kit::surface(content, 0, y, width, 10, {.paint = paint});
        double bottom = build(y + PADDING) + PADDING;
        ground->setSize(width, bottom - y);
        ground->y = y + ground->anchorY * (bottom - y);
        return bottom;
    }

    // ---- the index

    void index() {
        double top = page::header(view(), "HELP", {.onBack = [this] { leaveTo(back); }});
        page::scroll(view(), top, [this](Group& content, double width) {
            double y = newCard(content, width) + 18;
            caption(content, "GUIDES", y);
            y += 22;
            const std::vector<GuideTopic>& guide = catalog::guide();
            for (size_t i = 1; i < guide.size(); i++) y = topicRow(content, y, width, guide[i]);
            y += 10;
            caption(content, "STILL STUCK?", y);
            y = writeToUs(content, y + 22, width);
            kit::label(content, version(), width / 2, y + 18,
                       {.font = font::bold, .size = 10, .color = color::textDim, .anchorX = 0.5});
            return y + 40;
        });
    }

    double newCard(Group& content, double width) {
        constexpr double HEIGHT = 104, STAR = 52;
        const GuideTopic& news = catalog::guide().front();
        Ref<Rect> ground =
            kit::surface(content, 0, 0, width, HEIGHT,
                         {.paint = Gradient{{0.36, 0.14, 0.38}, {0.14, 0.11, 0.2}, engine::Toward::RIGHT}});
        double room = width - 2 * PADDING - STAR - 10;
        kit::label(content, version(), PADDING, 16, {.font = font::bold, .size = 11, .color = news.accent});
        kit::label(content, news.title, PADDING, 32, {.font = font::black, .size = 22});
        engine::fitText(kit::label(content, news.subtitle, PADDING, 62, {.size = 12, .color = SOFT, .width = room}),
                        {.height = HEIGHT - 68, .smallest = 8, .step = 0.5});
        if (Ref<Image> star = engine::addImage(content, news.icon, STAR, STAR)) {
            star->x = width - PADDING - STAR / 2;
            star->y = HEIGHT / 2;
            star->takesTouches = false;
        }
        kit::onTap(ground, [this] { show(NEW); });
        return HEIGHT;
    }

    double topicRow(Group& content, double y, double width, const GuideTopic& topic) {
        constexpr double HEIGHT = 62;
        page::Row row =
            page::row(content, y, width, HEIGHT, {.accent = topic.accent, .icon = topic.icon, .chevron = true});
        kit::label(content, topic.title, row.contentLeft, y + 22,
                   {.font = font::semi, .size = 16, .anchorY = 0.5, .fit = width - row.contentLeft - 34});
        Ref<Label> subtitle = kit::label(content, topic.subtitle, row.contentLeft, y + 42,
                                         {.size = 12, .color = color::textDim, .anchorY = 0.5});
        kit::shrink(subtitle, width - row.contentLeft - 34, 8, 0.5);
        kit::onTap(row.surface, [this, key = topic.key] { show(key); });
        return y + HEIGHT + page::GAP;
    }

    double writeToUs(Group& content, double y, double width) {
        constexpr double HEIGHT = 62;
        page::Row row = page::row(content, y, width, HEIGHT,
                                  {.accent = accent::blue, .icon = "images/twitter.png", .chevron = true});
        kit::label(content, "Write to us on X", row.contentLeft, y + 22,
                   {.font = font::semi, .size = 16, .anchorY = 0.5, .fit = width - row.contentLeft - 34});
        kit::label(content, "@kelmogames - every report helps", row.contentLeft, y + 42,
                   {.size = 12, .color = color::textDim, .anchorY = 0.5, .fit = width - row.contentLeft - 34});
        kit::onTap(row.surface, [this] { title::look::visit(view(), title::look::X); });
        return y + HEIGHT;
    }

    // ---- a topic

    void topic(const GuideTopic& topic) {
        double top =
            page::header(view(), engine::utf8::upper(i18n::tr(topic.title)), {.onBack = [this] { show(""); }});
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = text(content, topic.subtitle, 6, 0, width - 12, {.size = 14, .color = color::textDim}) + 14;
            for (const catalog::Section& section : topic.sections)
                y = this->section(content, y, width, section, topic.accent) + 12;
            return y;
        });
    }

    double section(Group& content, double y, double width, const catalog::Section& section, const Color& tint) {
        return card(content, y, width, color::secondaryGroupedBackground, [&](double y) {
            y = text(content, section.heading, PADDING, y, width - 2 * PADDING,
                     {.font = font::bold, .size = 16, .color = tint});
            if (section.dock) y = tabs(content, y + 10, width - 2 * PADDING);
            for (const std::string& line : section.lines) {
                y += 9;
                y += kit::bullet(content, line, PADDING, y, width - 2 * PADDING, tint, {.size = 14, .color = SOFT})
                         ->height();
            }
            return y;
        });
    }

    // The dock itself has only the signs.
    double tabs(Group& content, double y, double width) {
        constexpr size_t COLUMNS = 3;
        constexpr double ICON = 18, LINE = 26;
        const std::vector<catalog::Tab>& tabs = catalog::tabs();
        std::vector<Ref<Label>> names;
        for (size_t i = 0; i < tabs.size(); i++) {
            double x = PADDING + double(i % COLUMNS) * width / COLUMNS,
                   middle = y + LINE / 2 + double(i / COLUMNS) * LINE;
            icons::draw(content, chrome::TAB_ICONS[i], x + ICON / 2, middle, ICON);
            names.push_back(
                kit::label(content, tabs[i].label, x + ICON + 6, middle,
                           {.font = font::bold, .size = 12, .anchorY = 0.5, .fit = width / COLUMNS - ICON - 10}));
        }
        even(names);
        return y + double((tabs.size() + COLUMNS - 1) / COLUMNS) * LINE;
    }

    // ---- what is new

    void whatsNew() {
        double top = page::header(view(), "WHAT'S NEW", {.onBack = [this] { show(""); }});
        scroller = page::scroll(view(), top, [this](Group& content, double width) {
            double y = hero(content, width) + 18;
            caption(content, "JUMP TO", y);
            y = pills(content, y + 20, width) + 14;
            for (const WhatsNewArea& area : catalog::areas()) {
                cards.push_back(y);
                y = this->area(content, y, width, area) + 12;
            }
            for (const catalog::EarlierRelease& release : catalog::earlier())
                y = earlier(content, y, width, release);
            return thanks(content, y + 8, width);
        });
    }

    double hero(Group& content, double width) {
        Gradient dusk{{0.4, 0.15, 0.42}, {0.13, 0.11, 0.2}};
        return card(content, 0, width, dusk, [&](double y) {
            kit::chip(content, version(), PADDING, y, color::hot);
            double room = width - 2 * PADDING;
            y = text(content, "The Living World Update", PADDING, y + 30, room, {.font = font::black, .size = 24});
            y = text(content, "VudevOdoro, Sandbox mode, a living genre market and a new look.", PADDING, y + 6,
                     room, {.size = 13, .color = SOFT});
            size_t changes = 0;
            for (const WhatsNewArea& area : catalog::areas()) changes += area.items.size();
            const std::pair<std::string, const char*> figures[] = {
                {std::to_string(catalog::areas().size()), "areas"},
                {std::to_string(changes / 10 * 10) + "+", "changes"},
                {"14", "languages"}};
            double x = PADDING + room / 6;
            for (const auto& [figure, word] : figures) {
                kit::label(content, figure, x, y + 16, {.font = font::black, .size = 26, .anchorX = 0.5});
                kit::label(content, word, x, y + 48, {.size = 12, .color = SOFT, .anchorX = 0.5});
                x += room / 3;
            }
            return y + 64;
        });
    }

    double pills(Group& content, double y, double width) {
        constexpr double HEIGHT = 32, GAP = 8;
        double x = 0;
        const std::vector<WhatsNewArea>& areas = catalog::areas();
        for (size_t i = 0; i < areas.size(); i++) {
            Ref<Rect> ground = kit::rect(content, 0, 0, 10, HEIGHT, color::surfaceRaised, HEIGHT / 2);
            Ref<Circle> dot = content.add<Circle>(4);
            Ref<Label> title =
                kit::label(content, areas[i].title, 0, 0, {.font = font::semi, .size = 13, .anchorY = 0.5});
            double wide = title->width() + 40;
            if (x > 0 && x + wide > width) x = 0, y += HEIGHT + GAP;
            ground->setSize(wide, HEIGHT);
            ground->x = x + ground->anchorX * wide;
            ground->y = y + ground->anchorY * HEIGHT;
            dot->fill = areas[i].accent;
            dot->x = x + 16;
            dot->y = title->y = y + HEIGHT / 2;
            dot->takesTouches = false;
            title->x = x + 27;
            kit::onTap(ground, [this, i] { scroller->scrollTo(cards[i] - 6, motion::enabled() ? 350 : 0); });
            x += wide + GAP;
        }
        return y + HEIGHT;
    }

    double area(Group& content, double y, double width, const WhatsNewArea& area) {
        constexpr double BADGE = 40;
        return card(content, y, width, color::secondaryGroupedBackground, [&](double y) {
            double left = PADDING + BADGE + 12, room = width - left - PADDING;
            kit::rect(content, PADDING, y, BADGE, BADGE, area.accent.withAlpha(0.22), 12);
            if (Ref<Image> picture = engine::addImage(content, area.picture, 22, 22)) {
                picture->x = PADDING + BADGE / 2;
                picture->y = y + BADGE / 2;
            }
            Ref<Label> title = kit::label(content, area.title, left, y, {.font = font::black, .size = 18});
            kit::shrink(title, room, 12);
            double bottom = text(content, area.tagline, left, y + 23, room, {.size = 13, .color = color::textDim});
            y = std::max(bottom, y + BADGE) + 12;
            kit::rect(content, PADDING, y, width - 2 * PADDING, 1, color::separator);
            y += 2;
            for (const auto& [name, words] : area.items) {
                y += 10;
                Ref<Circle> dot = content.add<Circle>(3);
                dot->fill = area.accent;
                dot->x = PADDING + 4;
                dot->y = y + 9;
                double x = PADDING + 16, wide = width - x - PADDING;
                y = text(content, name, x, y, wide, {.font = font::semi, .size = 14});
                y = text(content, words, x, y + 2, wide, {.size = 13, .color = SOFT});
            }
            return area.key.empty() ? y : guideLink(content, y + 6, width, area);
        });
    }

    double guideLink(Group& content, double y, double width, const WhatsNewArea& area) {
        constexpr double HEIGHT = 34;
        kit::label(content, "Read the guide  ›", PADDING, y + HEIGHT / 2 + 4,
                   {.font = font::semi, .size = 14, .color = area.accent, .anchorY = 0.5});
        kit::tapArea(content, 0, y, width, HEIGHT + PADDING, [this, key = area.key] { show(key); });
        return y + HEIGHT - 6;
    }

    double earlier(Group& content, double y, double width, const catalog::EarlierRelease& release) {
        kit::rect(content, 0, y + 8, width, 1, color::separator);
        caption(content, i18n::tr("EARLIER · VERSION ") + release.version, y + 26);
        y = text(content, release.name, 6, y + 44, width - 12, {.font = font::black, .size = 20}) + 12;
        for (const WhatsNewArea& area : release.areas) y = this->area(content, y, width, area) + 12;
        return y;
    }

    double thanks(Group& content, double y, double width) {
        return card(content, y, width, Gradient{{0.2, 0.13, 0.34}, color::surface}, [&](double y) {
            kit::LabelOptions middle{.align = Align::CENTER, .anchorX = 0.5};
            auto line = [&](const char* words, double y, const char* font, double size, const Color& tint) {
                middle.font = font, middle.size = size, middle.color = tint;
                return text(content, words, width / 2, y, width - 2 * PADDING, middle);
            };
            y = line("Thank you for playing", y, font::black, 18, color::text);
            y = line("Every report helps. Write to us on X: @kelmogames", y + 6, font::regular, 13, SOFT);
            return line("Glowmont 2 in development", y + 10, font::semi, 12, color::gold);
        });
    }

    std::string back;
    Ref<ScrollView> scroller;
    std::vector<double> cards; // where each area of this version begins
};

const scenes::Entry<Help> help("help");

} // namespace

} // namespace game::help
