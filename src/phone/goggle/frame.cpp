// Around every page of the web: the browser's bars, and the head and foot of the site; and what the papers' own
// pages hold.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "phone/goggle/browser.h"
#include "phone/goggle/schema.h"
#include "phone/goggle/web.h"
#include "phone/goggle/webdata.h"
#include "ui/icons.h"
#include "ui/ios/list.h"

#include <algorithm>
#include <ranges>

namespace game::goggle::frame {

namespace kit = ui::kit;
namespace font = ui::theme::font;
using news::sites::NewsSite;
using news::sites::Story;

// Looks the story up by player as well as by id, so an id belonging to another player's news gives
// an empty optional. Both draw and bookmark go through here, and both have to handle the empty
// case.
std::optional<Story> story(Browser& browser, int64_t id) {
    return browser.db().row<Story>("SELECT id, year, week, kind, headline FROM news WHERE who = ? AND id = ?",
                                   browser.who(), id);
}

namespace {

// The bar that leaves the app lies below the tools.
constexpr double TOP_BAR = 50, TOOL = 36, TOOLBAR = TOOL + 32, MASTHEAD = 58, STRIP = 38, FOOT = 92;

// What a paper and a web site have alike.
struct Site {
    // Owned copies of the text, so a Site can be copied into a tap handler and used after draw has
    // returned.
    std::string key, name, domain, tagline;
    Color ink, paper, accent;
    // Null marks a web site. The masthead, bookmark and draw choose their branch by it, while
    // sections, articleBody and frontPage dereference it and so must be called for a paper. It
    // points at the caller's NewsSite, which has to outlive this Site and its copies.
    const NewsSite* paperSite = nullptr;
};

// The accent alone goes through look::readable, since it is used for text; ink and paper are taken
// over as they are. The address of the argument is kept, so don't pass a temporary.
Site of(const NewsSite& site) {
    return {std::string(site.key),
            std::string(site.name),
            std::string(site.domain),
            std::string(site.tagline),
            site.ink,
            site.paper,
            look::readable(site.accent),
            &site};
}
// Leaves paperSite out, so it stays null, and that is how the rest of the frame knows it is not
// dealing with a paper.
Site of(const webdata::WebSite& site) {
    return {std::string(site.key),
            std::string(site.name),
            std::string(site.domain),
            std::string(site.tagline),
            site.ink,
            site.paper,
            look::readable(site.accent)};
}

// The shade starts at fullTop, above the usable screen, and ends at top + 50, where the scrolled
// list begins. Both heights come from TOP_BAR, so changing one place alone would open a gap or an
// overlap.
void topBar(Browser& browser, Group& layer, const Site& site) {
    ui::theme::ScreenRect screen = ui::theme::screen();
    kit::rect(layer, screen.left, screen.fullTop, screen.width, screen.top + TOP_BAR - screen.fullTop, look::SHADE);
    double middle = screen.top + TOP_BAR / 2, width = screen.width - 24;
    Ref<Rect> bar =
        kit::rect(layer, screen.left + 12, middle - 18, width, 36, look::FIELD, look::isPlain() ? 3 : 12);
    look::text(layer, "AA", screen.left + 26, middle, {.size = 13, .anchorY = 0.5, .name = true});
    // Made before the lock, because the lock's place depends on the label's measured width. The
    // text is centred 8 right of the middle, so its left edge is at centerX + 8 - width / 2, and
    // the lock's point lies 12 further left.
    Ref<Label> domain = look::text(layer, site.domain, screen.centerX + 8, middle,
                                   {.size = 15, .fit = width - 120, .anchorX = 0.5, .anchorY = 0.5, .name = true});
    ui::icons::draw(layer, "lock", screen.centerX - domain->width() / 2 - 4, middle, 12, look::GREY);
    // The ring of "load again" with its arrow's head.
    Ref<engine::Arc> ring = layer.add<engine::Arc>(6.2, 7.8, 40, 340);
    ring->x = screen.right - 34;
    ring->y = middle;
    ring->fill = look::INK;
    Ref<engine::Polygon> head = layer.add<engine::Polygon>(std::vector<engine::Point>{{0, -3.6}, {6, 0}, {0, 3.6}});
    head->x = screen.right - 34;
    head->y = middle - 7;
    head->fill = look::INK;
    // The whole address field takes the tap, not just the ring. It draws the current page again
    // and leaves the page history alone.
    kit::onTap(bar, [&browser] { browser.render(); });
}

// Starts from a bookmark for the site and replaces it with one for the story when an article is
// open. If the story's row can't be found, the site's bookmark is what gets stored.
void bookmark(Browser& browser, const BrowserPage& page, const Site& site) {
    store::Bookmark bookmark{.kind = site.paperSite ? "site" : "web", .title = site.name};
    if (page.kind == BrowserPage::ARTICLE)
        if (auto shown = story(browser, page.id)) bookmark = {0, "article", page.id, shown->headline};
    // The store reports whether a new entry was made, and that result picks the message, so a
    // repeated tap says that the bookmark is already there.
    bool added = store::bookmark(browser.db(), browser.who(), bookmark);
    browser.say(added ? "Added to Bookmarks" : "Already in your Bookmarks");
}

// Lays the tools out in equal columns from a table. An empty handler means a disabled tool: it is
// drawn grey and gets no tap area, as with "next".
void toolbar(Browser& browser, Group& layer, const BrowserPage& page, const Site& site) {
    constexpr Color SKY{0, 0.48, 1};
    ui::theme::ScreenRect screen = ui::theme::screen();
    double top = screen.bottom - TOOLBAR;
    kit::rect(layer, screen.left, top, screen.width, screen.fullBottom - top, look::SHADE);
    kit::rect(layer, screen.left, top, screen.width, 1, look::LINE);
    struct Tool {
        const char* icon;
        kit::Handler onTap;
    };
    // The bookmark handler copies page and site because it runs after draw has ended, when the
    // local Site is gone. The browser is held by reference and must outlive the layer.
    const Tool TOOLS[] = {{"back", [&browser] { browser.closePage(); }},
                          {"next", {}},
                          {"share", [&browser] { browser.say("Link copied"); }},
                          {"bookmark", [&browser, page, site] { bookmark(browser, page, site); }},
                          {"copy", [&browser] { browser.closePages(); }}};
    // Five tools on a screen 390 wide give columns of 78, so the first icon is centred 39 from the
    // left edge and the next at 117. Adding a row to the table narrows the columns by itself.
    double column = screen.width / double(std::size(TOOLS)), x = screen.left + column / 2;
    for (const Tool& tool : TOOLS) {
        Ref<Image> icon =
            ui::icons::draw(layer, tool.icon, x, top + TOOL / 2 + 2, 22, tool.onTap ? SKY : look::GREY);
        if (tool.onTap) kit::tapArea(layer, x - column / 2, top, column, TOOL, tool.onTap, icon)->name = tool.icon;
        x += column;
    }
}

// Draws the strip with the site's name and returns the y below it, as the other parts of the page
// do, so that draw can chain them. The name leads to the front page unless that is already open.
double masthead(Browser& browser, Group& content, double width, const Site& site, const BrowserPage& page) {
    kit::rect(content, 0, 0, width, MASTHEAD, site.paper);
    // Three bars, 2 high and 6 apart, centred on the strip: with MASTHEAD at 58 they start at 22,
    // 28 and 34.
    for (int line : {-1, 0, 1}) kit::rect(content, 18, MASTHEAD / 2 + line * 6 - 1, 18, 2, site.ink);
    ui::icons::draw(content, "search", width - 27, MASTHEAD / 2, 18, site.ink);
    // The tap target for the name. It keeps 60 free on either side for the icons, and the name is
    // fitted to the same width, so a long name stays inside it.
    Ref<Rect> ground = kit::rect(content, 60, 0, width - 120, MASTHEAD, site.paper);
    Ref<Label> name = look::text(content, site.name, width / 2, MASTHEAD / 2,
                                 {.size = 27,
                                  .color = site.ink,
                                  .fit = width - 120,
                                  .anchorX = 0.5,
                                  .anchorY = 0.5,
                                  .font = font::brand,
                                  .name = true});
    // A paper has a page kind of its own for its front, while a web site's front is the page with
    // an empty view. On the front no handler is attached, so tapping the name doesn't open the
    // same page again.
    bool front = site.paperSite ? page.kind == BrowserPage::SITE : page.view.empty();
    if (!front) {
        BrowserPage home{.kind = site.paperSite ? BrowserPage::SITE : BrowserPage::WEB, .site = site.key};
        kit::onTap(
            ground, [&browser, home] { browser.openPage(home); }, name);
    }
    return MASTHEAD;
}

double sections(Browser& browser, Group& content, double y, double width, const Site& site,
                const BrowserPage& page) {
    kit::rect(content, 0, y, width, STRIP, look::FIELD);
    double x = 16;
    // Titles are placed one after another by measured width, so a translation may change how many
    // fit. The page's view is compared with the English title, which keeps the current section
    // marked in every language.
    for (const i18n::Text& title : site.paperSite->sections) {
        bool current = page.kind == BrowserPage::SECTION && page.view == title.english;
        Ref<Label> label = kit::label(content, title, x, y + STRIP / 2,
                                      {.font = current ? look::black() : font::bold,
                                       .size = 12,
                                       .color = current ? site.accent : look::INK,
                                       .anchorY = 0.5});
        double length = label->width();
        // The width is known once the label exists, so a title that would run past the edge is
        // made and then removed. At width 390 the limit is 382: a title 60 long at x = 330 would
        // reach 390, so it and the titles after it are left out.
        if (x + length > width - 8) {
            label->remove();
            break;
        }
        if (current) kit::rect(content, x, y + STRIP - 3, length, 3, site.accent);
        BrowserPage section{.kind = BrowserPage::SECTION, .site = site.key, .view = title.english};
        // The area reaches 9 beyond the title on both sides and the step is length + 18, so
        // neighbours touch without overlapping. A title 50 long at x = 16 takes 7 to 75; the next
        // one starts at 84 with its area from 75.
        look::hit(content, x - 9, y, length + 18, STRIP, [&browser, section] { browser.openPage(section); });
        x += length + 18;
    }
    kit::rect(content, 0, y + STRIP - 1, width, 1, look::LINE);
    return y + STRIP;
}

double foot(Browser& browser, Group& content, double y, double width, const Site& site) {
    // The foot's text is near white, so pale paper is swapped for a dark ground. Blue isn't
    // tested, which makes a cream such as {1, 0.95, 0.8} count as pale too.
    bool white = site.paper.r > 0.9 && site.paper.g > 0.9;
    kit::rect(content, 0, y, width, FOOT, white ? Color{0.1, 0.1, 0.1} : site.paper);
    look::text(content, site.name, width / 2, y + 34,
               {.size = 20,
                .color = look::WHITE,
                .fit = width - 60,
                .anchorX = 0.5,
                .anchorY = 0.5,
                .font = font::brand,
                .name = true});
    // A year of 0 counts as not set and falls back to a fixed one.
    std::string year = std::to_string(browser.me.year ? browser.me.year : 2026);
    look::text(content, "© " + year + " " + site.name + ". All rights reserved.", width / 2, y + 64,
               {.size = 11, .color = {0.85, 0.85, 0.85}, .fit = width - 32, .anchorX = 0.5, .anchorY = 0.5});
    return y + FOOT;
}

std::string byline(const news::sites::Article& article) { return i18n::format("By #", i18n::tr(article.writer)); }

// Needs a paper's Site. Downwards come section, headline, byline, date, picture, text and further
// stories, with y carried along; the headline may wrap, so its measured height is added instead of
// a fixed step.
double articleBody(Browser& browser, Group& content, double y, double width, const Site& site, const Story& story) {
    news::sites::Article article =
        news::sites::article(story, news::sites::research(browser.db(), browser.who(), story));
    double inner = width - 2 * look::MARGIN;
    kit::label(content, site.paperSite->sections[0], look::MARGIN, y + 20,
               {.font = font::bold, .size = 12, .color = site.accent});
    y += 42;
    y += look::text(content, story.headline, look::MARGIN, y, {.size = 27, .width = inner, .font = look::black()})
             ->height();
    look::text(content, byline(article), look::MARGIN, y + 14, {.size = 13.5, .semi = true, .fit = inner});
    look::text(content, look::date(story.year, story.week), look::MARGIN, y + 34,
               {.size = 12.5, .color = look::GREY});
    y += 62;
    look::picture(content, 0, y, width, width * 0.56, story.kind, story.id);
    y += width * 0.56 + 8;
    look::text(content, "Photo: " + site.name, look::MARGIN, y, {.size = 11, .color = look::GREY});
    y += 30;
    for (const std::string& paragraph : article.paragraphs | std::views::drop(1)) // the headline stands above
        y = look::paragraph(content, y, width, paragraph, {.size = 16.5}) + 6;
    look::rule(content, y + 6, width, look::MARGIN);
    std::string more = "More from " + site.name;
    // The open story's id is passed as the exception, so that it isn't offered again beneath
    // itself.
    return stories(browser, content, y + 24, width, *site.paperSite, more.c_str(), 4, story.id);
}

// Builds the inside of an SQL IN list: the kinds a and b become 'a', 'b'. Nothing is escaped, so a
// kind must not contain a quote.
std::string quotedKinds(const std::vector<std::string_view>& kinds) { // our own words, never a player's
    std::string list;
    for (std::string_view kind : kinds) list += (list.empty() ? "'" : ", '") + std::string(kind) + "'";
    return list;
}

// Shows the newest story large and up to eight others below it. With no news yet it shows the
// tagline and returns a y beneath it, so the foot still has a place to start.
double frontPage(Browser& browser, Group& content, double y, double width, const Site& site) {
    std::vector<Story> newest = newestOf(browser, site.paperSite->kinds, 1);
    if (newest.empty())
        return y + 40 +
               look::text(content, site.tagline, width / 2, y + 28, {.color = look::GREY, .anchorX = 0.5})
                   ->height() +
               28;
    const Story& lead = newest[0];
    double top = y, inner = width - 2 * look::MARGIN;
    look::picture(content, 0, y, width, width * 0.56, lead.kind, lead.id);
    y += width * 0.56 + 16;
    y += look::text(content, lead.headline, look::MARGIN, y, {.size = 25, .width = inner, .font = look::black()})
             ->height();
    // Only the writer is needed here, so the article is made without the research that articleBody
    // passes in.
    look::text(content, byline(news::sites::article(lead)) + "  ·  " + look::date(lead.year, lead.week),
               look::MARGIN, y + 12, {.size = 12.5, .color = look::GREY, .fit = inner});
    y += 44;
    // Added once y is final, so one area covers picture, headline and byline. The id is copied,
    // because lead refers into a vector that is gone by the time of a tap.
    look::hit(content, 0, top, width, y - top, [&browser, id = lead.id] { browser.openPage({.id = id}); });
    look::rule(content, y, width, look::MARGIN);
    return stories(browser, content, y + 18, width, *site.paperSite, "Latest", 8, lead.id);
}

} // namespace

// Newest means the highest id, not a comparison of year and week. The number of kinds varies, so
// they are written into the statement, while the player and the limit are bound.
std::vector<Story> newestOf(Browser& browser, const std::vector<std::string_view>& kinds, int most) {
    return browser.db().rows<Story>("SELECT id, year, week, kind, headline FROM news WHERE who = ? AND kind IN (" +
                                        quotedKinds(kinds) + ") ORDER BY id DESC LIMIT ?",
                                    browser.who(), most);
}

double stories(Browser& browser, Group& content, double y, double width, const NewsSite& site, const char* heading,
               int most, int64_t except) {
    constexpr double PICTURE = 78;
    // One more than wanted is fetched, because the excepted story may be among them. For most = 4,
    // five rows come back: if the exception is there, four remain; if it isn't, the resize below
    // drops the fifth.
    std::vector<Story> all = newestOf(browser, site.kinds, most + 1);
    std::erase_if(all, [&](const Story& story) { return story.id == except; });
    if (int(all.size()) > most) all.resize(size_t(most));
    // With nothing to list, y comes back unchanged and no heading is drawn.
    if (all.empty()) return y;
    look::text(content, heading, look::MARGIN, y, {.size = 19, .font = look::black()});
    y += 36;
    double inner = width - 2 * look::MARGIN - PICTURE - 14;
    for (const Story& story : all) {
        double top = y;
        look::picture(content, width - look::MARGIN - PICTURE, y, PICTURE, PICTURE, story.kind, story.id, 8);
        kit::label(content, site.sections[0], look::MARGIN, y,
                   {.font = font::bold, .size = 10.5, .color = look::readable(site.accent)});
        double text = y + 16;
        text += look::text(content, story.headline, look::MARGIN, text,
                           {.size = 15, .width = inner, .font = font::bold})
                    ->height();
        look::text(content, look::date(story.year, story.week), look::MARGIN, text + 6,
                   {.size = 12, .color = look::GREY});
        // The row ends below the taller of text and picture. From y = 100, a headline 36 high
        // brings text to 152, so the picture's 178 beats 176 and the row ends at 190; a headline
        // 72 high brings text to 188 and the end to 224.
        y = std::max(text + 24, y + PICTURE) + 12;
        look::hit(content, 0, top, width, y - top, [&browser, id = story.id] { browser.openPage({.id = id}); });
        look::rule(content, y, width, look::MARGIN);
        y += 14;
    }
    return y;
}

// Returns false when the story or the paper can't be found, and does so before anything is added
// to the layer. Kinds other than ARTICLE and WEB must name a paper in page.site.
bool draw(Browser& browser, Group& layer, const BrowserPage& page) {
    Site site;
    std::optional<Story> shown;
    if (page.kind == BrowserPage::ARTICLE) {
        shown = story(browser, page.id);
        if (!shown) return false;
        // An article's paper follows from the story's kind; page.site isn't read for it.
        site = of(news::sites::forKind(shown->kind));
    } else if (page.kind == BrowserPage::WEB) {
        site = of(webdata::site(page.site));
    } else {
        const NewsSite* paper = news::sites::get(page.site);
        if (!paper) return false;
        site = of(*paper);
    }
    ui::theme::ScreenRect screen = ui::theme::screen();
    // The closure borrows page, site and shown by reference, so it has to run while draw is still
    // active.
    Ref<ScrollView> list = ui::ios::scroll(
        layer, screen.top + TOP_BAR,
        [&](Group& content, double width) {
            double y = masthead(browser, content, width, site, page);
            if (site.paperSite) {
                y = sections(browser, content, y, width, site, page);
            } else {
                // Takes the place of the section strip and uses the same height, so the body
                // starts at 58 + 38 = 96 on papers and web sites alike.
                look::text(content, site.tagline, width / 2, y + 19,
                           {.size = 12.5, .color = look::GREY, .fit = width - 32, .anchorX = 0.5, .anchorY = 0.5});
                y += STRIP;
            }
            if (page.kind == BrowserPage::ARTICLE)
                y = articleBody(browser, content, y, width, site, *shown);
            else if (page.kind == BrowserPage::SITE)
                y = frontPage(browser, content, y, width, site);
            else
                y = web::draw(browser, content, y, width, page);
            // Keeps the foot at the bottom of the view on short pages. On a screen 800 high it
            // starts no higher than 800 - 50 - 68 - 92 = 590 and so ends at 682, where the
            // toolbar's space begins.
            return foot(browser, content, std::max(y + 20, screen.height - TOP_BAR - TOOLBAR - FOOT), width, site);
        },
        TOOLBAR);
    list->endReserve = 0;
    topBar(browser, layer, site);
    toolbar(browser, layer, page, site);
    return true;
}

} // namespace game::goggle::frame
