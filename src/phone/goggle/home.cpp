// The browser's first page. In its early years it is a name, a field and a list; later the career's news is on it.
#include "core/db/connection.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/artist/store.h"
#include "phone/goggle/browser.h"
#include "phone/goggle/schema.h"
#include "phone/goggle/webdata.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/ios/list.h"

#include <algorithm>

namespace game::goggle::home {

namespace kit = ui::kit;

// Every letter is a label of its own, since the colours differ. The word's width is known only
// after the last letter, so they are gathered in a group that is centred at the end.
static double logo(Group& content, double y, double width) {
    constexpr const char* SERIF = "fonts/serif.ttf";
    constexpr std::pair<const char*, Color> LETTERS[] = {{"G", look::BLUE}, {"o", look::RED},   {"g", look::YELLOW},
                                                         {"g", look::BLUE}, {"l", look::GREEN}, {"e", look::RED}};
    double size = look::isPlain() ? 46 : 40, x = 0, height = 0;
    Ref<Group> word = content.add<Group>();
    for (auto [letter, color] : LETTERS) {
        auto draw = [&](double by, Color paint) {
            Ref<Label> label =
                kit::label(word, "", x + by, by,
                           {.font = look::isPlain() ? SERIF : look::semi(), .size = size, .color = paint});
            label->text = letter;
            return label;
        };
        // The plain look has a grey copy, 2 right and 2 down, beneath each letter. It must be
        // drawn first so that the coloured one lies over it; both use the same x, which moves on
        // afterwards.
        if (look::isPlain()) draw(2, {0.75, 0.75, 0.75});
        Ref<Label> label = draw(0, color);
        x += label->width();
        height = label->height();
    }
    word->x = (width - x) / 2;
    word->y = y;
    return y + height;
}

// Draws a card with the latest weekly value and a curve of the last twelve, and returns the y
// below it.
static double interest(Browser& browser, Group& content, double y, double width) {
    constexpr int WEEKS = 12;
    constexpr double HEIGHT = 96;
    std::vector<double> values = store::series(browser.db(), browser.who(), {}, WEEKS);
    // Nobody has searched yet, so the card is left out and y stays as it was. The test is also
    // true for an empty series, which is why values.back() further down has a value to read.
    if (std::ranges::all_of(values, [](double value) { return value <= 0; })) return y;
    double inner = width - 2 * look::MARGIN;
    Ref<Rect> card = kit::rect(content, look::MARGIN, y, inner, HEIGHT, look::CARD, 16);
    look::text(content, "Searches for you", look::MARGIN + 16, y + 14, {.size = 13, .color = look::GREY});
    look::text(content, std::to_string(int(values.back())), look::MARGIN + 16, y + 36, {.size = 36, .semi = true});
    look::text(content, "Trends  ›", width - look::MARGIN - 16, y + 14,
               {.size = 13, .color = look::LINK, .anchorX = 1});
    // The curve starts 92 from the card's left edge, clear of the large number, and ends 18 before
    // the right edge. It is 96 - 60 = 36 high and so stops 18 above the card's bottom.
    look::spark(content, look::MARGIN + 92, y + 42, inner - 110, HEIGHT - 60, values, look::BLUE);
    kit::onTap(card, [&browser] { browser.openPage({.kind = BrowserPage::TRENDS}); });
    return y + HEIGHT + 24;
}

// Shows up to six artists as chips that flow over as many rows as they need. With no artists it
// takes up no room and draws no heading.
static double trending(Browser& browser, Group& content, double y, double width) {
    constexpr size_t NAMES = 6;
    constexpr double HEIGHT = 36, GAP = 8;
    std::vector<artist::store::Artist> scene;
    // The table is checked for first, because the query reads the artists from it; without it the
    // scene stays empty.
    if (browser.db().has("npc_artist")) scene = artist::store::active(browser.db(), browser.who());
    if (scene.empty()) return y;
    if (scene.size() > NAMES) scene.resize(NAMES);
    look::text(content, "Trending searches", look::MARGIN, y, {.size = 16, .semi = true});
    y += 32;
    double x = look::MARGIN;
    for (const auto& artist : scene) {
        Ref<Group> chip = content.add<Group>();
        // Made one wide as a placeholder: the ground has to lie beneath the name, but its width
        // depends on the name. It gets its real size once the label has been measured.
        Ref<Rect> ground = kit::rect(chip, 0, 0, 1, HEIGHT, look::CARD, look::isPlain() ? 2 : HEIGHT / 2);
        ground->stroke = engine::Stroke{.paint = look::LINE, .width = 1};
        chip->add<engine::Polyline>(std::vector<engine::Point>{{12, 23}, {17, 17}, {20, 20}, {26, 13}},
                                    engine::Stroke{.paint = look::BLUE, .width = 1.8});
        Ref<Label> name = look::text(chip, artist.name, 34, HEIGHT / 2,
                                     {.size = 13.5, .fit = width - 90, .anchorY = 0.5, .name = true});
        // 34 before the name for the little curve and 12 after it. A name 80 wide makes a chip of
        // 126, and the next one starts 134 further on.
        double length = name->width() + 46;
        ground->setSize(length, HEIGHT);
        // The first half of the test keeps a chip at the start of a row where it is, so one that
        // is too wide can't cause an empty row above itself.
        if (x > look::MARGIN && x + length > width - look::MARGIN) {
            x = look::MARGIN;
            y += HEIGHT + GAP;
        }
        chip->x = x;
        chip->y = y;
        x += length + GAP;
        // The name is copied into the handler, since scene is gone once the page is built.
        kit::onTap(ground, [&browser, name = artist.name] { browser.runSearch(name); });
    }
    return y + HEIGHT + 28;
}

// Papers and web sites are brought into one local shape so that a single loop can draw them; kind
// remembers which sort of page a tap has to open.
static double popular(Browser& browser, Group& content, double y, double width) {
    struct Site {
        std::string_view key, name;
        Color paper, ink;
        BrowserPage::Kind kind;
    };
    std::vector<Site> sites;
    // Picks papers by their position, so reordering news::sites::LIST changes which ones appear
    // here, and it must hold at least three. These two also ensure that the division by
    // sites.size() below is never by zero.
    for (size_t i : {0, 2}) {
        const auto& paper = news::sites::LIST[i];
        sites.push_back({paper.key, paper.name, paper.paper, paper.ink, BrowserPage::SITE});
    }
    for (const auto& site : webdata::SITES)
        sites.push_back({site.key, site.name, site.paper, site.ink, BrowserPage::WEB});
    look::text(content, "Popular sites", look::MARGIN, y, {.size = 16, .semi = true});
    y += 34;
    constexpr double SIZE = 46;
    // The row reaches 6 beyond both margins, hence the 12 added to the width and the 6 taken from
    // the start. x is the middle of a column.
    double column = (width - 2 * look::MARGIN + 12) / double(sites.size()), x = look::MARGIN - 6 + column / 2;
    std::vector<Ref<Label>> names;
    for (const Site& site : sites) {
        Ref<Circle> circle = content.add<Circle>(SIZE / 2);
        circle->x = x;
        circle->y = y + SIZE / 2;
        circle->fill = site.paper;
        circle->stroke = engine::Stroke{.paint = look::LINE, .width = 1}; // a dark one on the dark page
        look::text(content, std::string(site.name.substr(0, 1)), x, y + SIZE / 2,
                   {.size = 20,
                    .color = site.ink,
                    .anchorX = 0.5,
                    .anchorY = 0.5,
                    .font = ui::theme::font::black,
                    .name = true});
        names.push_back(look::text(content, std::string(site.name), x, y + SIZE + 7,
                                   {.size = 10.5, .color = look::GREY, .anchorX = 0.5, .name = true}));
        kit::shrink(names.back(), column - 2, 8, 0.5);
        // The handler's copy of site holds views into the lists, not text of its own, so those
        // lists have to outlive the page. The key becomes an owned string at the tap.
        look::hit(content, x - column / 2, y, column, SIZE + 24,
                  [&browser, site] { browser.openPage({.kind = site.kind, .site = std::string(site.key)}); });
        x += column;
    }
    // Works on the names together, so it waits until the loop has made and shrunk them all.
    ui::even(names);
    return y + SIZE + 44;
}

// Lists the ten newest stories whatever their kind, unlike a paper's page, which asks for its own
// kinds. With no news yet, a sentence stands in for the list.
static double discover(Browser& browser, Group& content, double y, double width) {
    constexpr int STORIES = 10;
    constexpr double HEIGHT = 150;
    y = look::divider(content, y, width);
    y = look::section(content, y, "Discover");
    auto stories = browser.db().rows<news::sites::Story>(
        "SELECT id, year, week, kind, headline FROM news WHERE who = ? ORDER BY id DESC LIMIT ?", browser.who(),
        STORIES);
    if (stories.empty())
        return look::paragraph(content, y, width, "Your stories will show up here as your career makes the news.",
                               {.color = look::GREY});
    double inner = width - 2 * look::MARGIN;
    int64_t card = 0;
    for (const auto& story : stories) {
        double top = y;
        // The number passed here is the card's place in the list, counted from 1, not the story's
        // id.
        look::picture(content, look::MARGIN, y, inner, HEIGHT, story.kind, ++card, 16);
        y += HEIGHT + 12;
        y += look::text(content, story.headline, look::MARGIN, y, {.size = 18, .width = inner})->height() + 10;
        Ref<Circle> dot = content.add<Circle>(4);
        dot->x = look::MARGIN + 4;
        dot->y = y + 8;
        dot->fill = look::tone(story.kind);
        const auto& site = news::sites::forKind(story.kind);
        look::text(content, std::string(site.name) + "  ·  " + look::date(story.year, story.week),
                   look::MARGIN + 16, y, {.size = 12.5, .color = look::GREY});
        look::text(content, "•••", width - look::MARGIN, y, {.size = 11, .color = look::GREY, .anchorX = 1});
        y += 30;
        // Added after the card's height is known. With a headline 44 high it covers 150 + 12 + 44
        // + 10 + 30 = 246, leaving out the rule and the gap below.
        look::hit(content, 0, top, width, y - top, [&browser, id = story.id] { browser.openPage({.id = id}); });
        look::rule(content, y, width, look::MARGIN);
        y += 18;
    }
    return y;
}

// Puts a fixed bar above a scrolled page. What the page holds depends on the era and on whether
// the look is plain, and the sections that have nothing to show hand y back, so the rest moves up.
void draw(Browser& browser, Group& layer) {
    constexpr double BAR = 48, AVATAR = 32;
    ui::theme::ScreenRect screen = ui::theme::screen();
    double middle = screen.top + BAR / 2;
    Ref<Image> back = ui::icons::draw(layer, "back", screen.left + 22, middle, 20, look::BLUE);
    kit::label(layer, "Home", screen.left + 36, middle,
               {.font = ui::theme::font::regular, .size = 17, .color = look::BLUE, .anchorY = 0.5});
    kit::tapArea(
        layer, screen.left, screen.top, 110, BAR, [&browser] { browser.leaveToPhone(); }, back)
        ->name = "back";
    look::avatar(layer, screen.right - 30, middle, AVATAR, browser.playerName(), browser.picture(), look::VIOLET);
    // The area is 56 wide and reaches the screen's edge, so it is easier to hit than the 32 of the
    // picture inside it.
    look::hit(layer, screen.right - 56, screen.top, 56, BAR, [&browser] {
        browser.openPage({.kind = BrowserPage::ACCOUNT});
    })->name = "account";

    ui::ios::scroll(layer, screen.top + BAR, [&](Group& content, double width) {
        // Remembers where the search field belongs. The next line leaves 46 for it and 30 below,
        // and the field itself is added at the end into that space; a change to its height has to
        // be made there as well.
        double y = logo(content, look::isPlain() ? 72 : 34, width) + 22, pill = y;
        y += 46 + 30;
        if (look::era == model::Era::MODERN) y = interest(browser, content, y, width);
        y = trending(browser, content, y, width);
        if (look::isPlain()) {
            look::text(content, "©" + std::to_string(browser.me.year ? browser.me.year : 2001) + " Goggle",
                       width / 2, y + 20, {.size = 12, .color = look::GREY, .anchorX = 0.5});
            y += 60;
        } else {
            y = popular(browser, content, y, width);
            y = discover(browser, content, y, width);
        }
        // Last, since its suggestions lie over the page.
        browser.searchPill(content, look::MARGIN, pill, width - 2 * look::MARGIN, "");
        return y;
    });
}

} // namespace game::goggle::home
