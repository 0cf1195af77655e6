// The results of a search: a card for the best match, then everything that the web knows about it.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "phone/goggle/matches.h"
#include "phone/goggle/panels.h"
#include "phone/goggle/schema.h"
#include "phone/goggle/webdata.h"
#include "ui/icons.h"
#include "ui/ios/list.h"
#include "world/band/schema.h"
#include "world/world/catalog.h"

#include <algorithm>

namespace game::goggle::results {

namespace kit = ui::kit;
namespace utf8 = engine::utf8;
using functions::short3;
using news::sites::Story;

namespace {

constexpr Color SOUNDIFY{0.12, 0.84, 0.38}, WIKI{0.35, 0.35, 0.38};

// ---- rows

struct Result {
    std::string source;
    Color color;
    std::string address, title, snippet;
    kit::Handler onTap;
    bool told = false; // the title is in the player's language already
};
double row(Group& content, double y, double width, const Result& result) {
    constexpr double SIZE = 28;
    double inner = width - 2 * look::MARGIN, top = y;
    Ref<Circle> circle = content.add<Circle>(SIZE / 2);
    circle->x = look::MARGIN + SIZE / 2;
    circle->y = y + SIZE / 2;
    circle->fill = result.color;
    circle->stroke = engine::Stroke{.paint = look::LINE, .width = 1};
    look::text(content, utf8::upper(result.source.substr(0, 1)), look::MARGIN + SIZE / 2, y + SIZE / 2,
               {.size = 14,
                .color = look::WHITE,
                .anchorX = 0.5,
                .anchorY = 0.5,
                .font = ui::theme::font::bold,
                .name = true});
    double left = look::MARGIN + SIZE + 10;
    look::text(content, result.source, left, y - 1, {.size = 13.5, .fit = inner - SIZE - 10, .name = true});
    look::text(content, result.address, left, y + 16,
               {.size = 11.5, .color = look::GREY, .fit = inner - SIZE - 10, .name = true});
    y += SIZE + 11;
    y = look::link(content, result.title, look::MARGIN, y, {.size = 19, .width = inner, .name = result.told}) + 6;
    y += look::text(content, result.snippet, look::MARGIN, y, {.size = 13.5, .color = look::GREY, .width = inner})
             ->height();
    if (result.onTap) look::hit(content, 0, top - 12, width, y - top + 24, result.onTap);
    return look::divider(content, y + 14, width);
}

double topStories(Browser& browser, Group& content, double y, double width, const std::vector<Story>& stories) {
    constexpr double PICTURE = 76;
    if (stories.empty()) return y;
    y = look::section(content, y, "Top stories");
    double inner = width - 2 * look::MARGIN - PICTURE - 14;
    for (const Story& story : stories) {
        double top = y;
        look::text(content, std::string(news::sites::forKind(story.kind).name), look::MARGIN, y,
                   {.size = 12, .color = look::GREY, .name = true});
        double text = y + 19;
        text += look::text(content, story.headline, look::MARGIN, text, {.size = 16, .width = inner})->height();
        look::text(content, look::date(story.year, story.week), look::MARGIN, text + 7,
                   {.size = 12, .color = look::GREY});
        look::picture(content, width - look::MARGIN - PICTURE, y, PICTURE, PICTURE, story.kind, story.id, 10);
        y = std::max(text + 26, y + PICTURE) + 12;
        look::hit(content, 0, top, width, y - top, [&browser, id = story.id] { browser.openPage({.id = id}); });
        look::rule(content, y, width, look::MARGIN);
        y += 14;
    }
    return look::divider(content, y, width);
}

// The best match that is no person: what is named exactly so, then what is rarer.
double card(Browser& browser, Group& content, double y, double width, const store::FindResult& found) {
    db::Connection& db = browser.db();
    int who = browser.who();
    std::string wanted = utf8::lower(browser.query);
    auto exact = [&](const auto& list, auto name) { return !list.empty() && utf8::lower(list[0].*name) == wanted; };
    auto draw = [&](const auto& card, auto panel) { return card ? panel(browser, content, y, width, *card) : y; };
    auto song = [&] { return draw(store::card::song(db, who, found.songs[0].work), panels::song); };
    auto album = [&] { return draw(store::card::album(db, who, found.albums[0].work), panels::album); };
    auto label = [&] { return draw(store::card::label(db, who, found.labels[0].id), panels::label); };
    // What the player has made under that name comes first: many others use the same titles.
    bool ownAlbum = exact(found.albums, &store::FindResult::Title::title) && found.albums[0].work.mine;
    bool exactSong = exact(found.songs, &store::FindResult::Title::title);
    if (exactSong && (found.songs[0].work.mine || !ownAlbum)) return song();
    if (exact(found.albums, &store::FindResult::Title::title)) return album();
    if (exact(found.labels, &store::FindResult::Label::name)) return label();
    if (!found.stocks.empty()) return draw(store::card::stock(db, who, found.stocks[0].ticker), panels::stock);
    if (!found.ceremonies.empty())
        return draw(store::card::awards(db, who, found.ceremonies[0].id), panels::awards);
    if (!found.albums.empty()) return album();
    if (!found.songs.empty()) return song();
    return found.labels.empty() ? y : label();
}

// ---- all results

std::string squeezed(std::string text) {
    std::erase_if(text, [](char c) { return c == ' ' || c == '\t' || c == '\n'; });
    return text;
}

std::string dashed(const std::string& title) {
    std::string slug;
    for (char c : utf8::lower(std::string(title)))
        if (std::isalnum(uint8_t(c)) || (c & 0x80))
            slug += c;
        else if (!slug.ends_with('-'))
            slug += '-';
    return slug;
}

class All {
public:
    All(Browser& browser, Group& content, double width, const SearchMatches& found)
        : browser(browser), content(content), width(width), found(found) {}

    double draw() {
        sponsored();
        if (found.me)
            y = panels::me(browser, content, y, width);
        else if (found.panel)
            y = panels::artist(browser, content, y, width, *found.panel);
        else if (found.starPanel)
            y = panels::star(browser, content, y, width, *found.starPanel);
        else
            y = card(browser, content, y, width, found.more);
        sites();
        stories();
        people();
        songs();
        y = topStories(browser, content, y, width, found.news);
        if (found.me) profiles();
        fanSites();
        works();
        return y;
    }

private:
    Browser& browser;
    Group& content;
    const double width;
    const SearchMatches& found;
    double y = 18;

    void add(const Result& result) { y = row(content, y, width, result); }
    kit::Handler to(const BrowserPage& page) {
        return [&browser = browser, page] { browser.openPage(page); };
    }

    void sponsored() {
        for (const store::Ad& ad : store::ads(browser.db(), browser.who(), 100)) {
            bool matches = found.me || utf8::lower(ad.title).find(utf8::lower(browser.query)) != std::string::npos;
            if (ad.weeksLeft <= 0 || ad.title.empty() || !matches) continue;
            std::string name = browser.playerName();
            look::text(content, "Sponsored", look::MARGIN, y, {.size = 13, .font = ui::theme::font::bold});
            y += 26;
            add({"Soundify", SOUNDIFY, "soundify.glow › track", ad.title + " - " + name + " | Listen now",
                 "New music from " + name + ". Stream " + ad.title + " on Soundify.",
                 [&browser = browser] { browser.leaveTo("soundify_home"); }});
            return;
        }
    }

    template <class Site>
    Result site(const Site& site, const std::string& snippet, const BrowserPage& page) {
        std::string name(site.name);
        return {name,
                site.accent,
                "https://www." + std::string(site.domain),
                name + " - " + i18n::tr(std::string(site.tagline)),
                snippet,
                to(page)};
    }
    void sites() {
        if (found.paper) {
            std::string sections;
            for (const i18n::Text& title : found.paper->sections)
                sections += (sections.empty() ? "" : ", ") + utf8::lower(std::string(title));
            add(site(*found.paper, i18n::format("The latest from #: #.", std::string(found.paper->name), sections),
                     {.kind = BrowserPage::SITE, .site = std::string(found.paper->key)}));
        }
        if (found.site)
            add(site(*found.site, std::string(found.site->tagline) + ".",
                     {.kind = BrowserPage::WEB, .site = std::string(found.site->key)}));
    }

    void stories() {
        std::string before; // papers often open two stories of a kind alike
        for (size_t i = 0; i < std::min<size_t>(2, found.news.size()); i++) {
            const Story& story = found.news[i];
            news::sites::Article article =
                news::sites::article(story, news::sites::research(browser.db(), browser.who(), story));
            std::string beginning = article.paragraphs[article.paragraphs[1] == before ? 2 : 1];
            add({std::string(article.site->name), article.site->accent,
                 std::string(article.site->domain) + " › news › " + article.slug, story.headline, beginning,
                 to({.id = story.id})});
            before = beginning;
        }
    }

    void encyclopedia(const std::string& name, const std::string& about, kit::Handler onTap) {
        std::string address = name;
        std::ranges::replace(address, ' ', '_');
        add({look::ENCYCLOPEDIA, WIKI, "musicencyclopedia.glow › wiki › " + address,
             name + " - " + i18n::tr(look::ENCYCLOPEDIA),
             name + " is a " + about + ". Read about their career, songs and albums.", std::move(onTap)});
    }
    void people() {
        for (size_t i = 0; i < std::min<size_t>(4, found.artists.size()); i++) {
            const auto& artist = found.artists[i];
            encyclopedia(artist.name, (artist.genre.empty() ? "music" : artist.genre) + " artist",
                         [&browser = browser, id = artist.id] { browser.openArtist(id); });
        }
        for (size_t i = 0; i < std::min<size_t>(3, found.stars.size()); i++) {
            const Star& star = found.stars[i];
            encyclopedia(star.name, star.genre + " artist from " + world::catalog::within(star.country),
                         [&browser = browser, id = star.id] { browser.openArtist(id, true); });
        }
    }

    void songs() {
        for (size_t i = 0; i < std::min<size_t>(4, found.songs.size()); i++) {
            const Song& song = found.songs[i];
            Result result{"Soundify", SOUNDIFY, "soundify.glow › track",
                          i18n::format("# - song by #", song.title, song.by),
                          i18n::format("Listen to # by # on Soundify.", song.title, song.by)};
            if (song.mine())
                result.snippet = i18n::format("Listen to # on Soundify. # {stream|streams}.", song.title,
                                              short3(double(song.views)));
            else
                result.onTap = [&browser = browser, song] {
                    browser.openArtist(song.star ? song.star : song.artist, song.star != 0);
                };
            add(result);
        }
    }

    void profiles() {
        std::string name = browser.playerName(), handle = utf8::lower(squeezed(name));
        add({"InstaGraph",
             {0.88, 0.25, 0.52},
             "instagraph.glow › " + handle,
             i18n::named(name) + " (@" + handle + ")",
             i18n::english(band::schema::isBand(browser.db(), browser.who()) ? "# {follower|followers}. Band."
                                                                             : "# {follower|followers}. Musician.",
                           short3(double(browser.me.igFollowers)))});
        add({"UTube",
             {0.93, 0.11, 0.14},
             "utube.glow › @" + squeezed(name),
             name + " - UTube",
             i18n::english("# {subscriber|subscribers}. Official channel.", short3(double(browser.me.subs)))});
    }

    Result fan(const char* key, const std::string& path, const std::string& title, const std::string& snippet,
               BrowserPage page) {
        const webdata::WebSite& site = webdata::site(key);
        page.kind = BrowserPage::WEB;
        page.site = key;
        return {
            std::string(site.name), site.accent, std::string(site.domain) + " › " + path, title, snippet, to(page)};
    }
    void fanSites() {
        std::string key = utf8::lower(squeezed(browser.query));
        if (found.me) {
            std::string name = browser.playerName();
            Result forum =
                fan("fanthread", "f › " + key + "fans", i18n::format("f/#Fans - the fan community", squeezed(name)),
                    "Threads, ratings and arguments about every song and album. Join the conversation.",
                    {.view = "fans"});
            forum.told = true;
            add(forum);
            add(fan("streamstats", "artist › " + key, name + " - streaming stats",
                    "Monthly listeners, global rank and the all-time streams of every song.", {.view = "artist"}));
            for (const auto& event : webdata::events(browser.db(), browser.who()))
                if (event.mine)
                    add(fan("ticketbooth", "event › " + key, event.title + " - Tickets",
                            i18n::english("# {show|shows} on sale now, from $", event.shows) +
                                std::to_string(event.price) + ".",
                            {.view = "event"}));
        } else if (found.panel) {
            const auto& artist = *found.panel;
            add(fan("streamstats", "artist › " + key, artist.name + " - streaming stats",
                    "Monthly listeners, global rank and their most streamed songs this week.",
                    {.view = "artist", .id = artist.id}));
            for (const auto& event : webdata::events(browser.db(), browser.who()))
                if (event.ref == artist.id)
                    add(fan("ticketbooth", "event", event.title + " - Tickets",
                            i18n::english("# {date|dates}, from $", event.shows) + std::to_string(event.price) +
                                ". " + (event.sold >= 0.95 ? "Selling fast." : "On sale now."),
                            {.view = "event", .id = event.ref}));
        }
    }

    void works() {
        for (size_t i = 0; i < std::min<size_t>(2, found.more.songs.size()); i++) {
            const auto& song = found.more.songs[i];
            add(fan("versed", dashed(song.title) + "-lyrics",
                    i18n::format("# Lyrics, Meaning & Credits", song.title),
                    "Who wrote it, who produced it, and what every line means.",
                    {.view = "song", .id = song.work.id, .mine = song.work.mine}));
        }
        if (found.more.albums.empty()) return;
        const webdata::Work& album = found.more.albums[0].work;
        if (auto review = webdata::review(browser.db(), browser.who(), album)) {
            const auto& paper = *news::sites::get("pitchfolk");
            add({std::string(paper.name), paper.accent, std::string(paper.domain) + " › reviews › albums",
                 i18n::format("# - Album Review", review->title),
                 functions::fixed(review->score, 1) + "/10" + (review->best() ? " · Best New Music. " : ". ") +
                     review->paragraphs[1],
                 to({.kind = BrowserPage::REVIEW, .site = "pitchfolk", .id = album.id, .mine = album.mine})});
        }
    }
};

// ---- the other tabs

double nothing(Browser& browser, Group& content, double width) {
    double y = look::paragraph(content, 24, width,
                               "Your search - " + browser.query + " - did not match any documents.", {.size = 16});
    y = look::paragraph(content, y + 10, width, "Suggestions:", {.size = 15, .semi = true});
    for (const char* advice : {"Make sure that all words are spelled correctly.", "Try different keywords.",
                               "Try an artist's name or a song title."})
        y = look::paragraph(content, y, width, std::string("•  ") + advice, {.size = 14.5}) - 4;
    return y;
}

double trendsTab(Browser& browser, Group& content, double width, const SearchMatches& found) {
    constexpr int WEEKS = 48;
    constexpr double HEIGHT = 170;
    store::Name subject{"me", 0, browser.playerName()};
    if (!found.me && found.panel) subject = {"artist", found.panel->id, found.panel->name};
    if (!found.me && !found.panel)
        return look::paragraph(content, 24, width, "Trends follow people: search for an artist or for yourself.",
                               {.color = look::GREY});
    double y = look::section(content, 22, "Interest over time: " + subject.name) + 8;
    look::chart(content, look::MARGIN, y, width - 2 * look::MARGIN - 18, HEIGHT,
                {{store::series(browser.db(), browser.who(), subject, WEEKS), look::BLUE}});
    y = look::paragraph(content, y + HEIGHT + 18, width,
                        "100 is the most searched name of a week. The last 48 weeks.",
                        {.size = 12.5, .color = look::GREY});
    look::button(content, look::MARGIN, y + 4, "Compare in Trends",
                 {.primary = true, .onTap = [&browser, subject] {
                      browser.openPage({.kind = BrowserPage::TRENDS, .compare = {subject}});
                  }});
    return y + 60;
}

double tabs(Browser& browser, Group& layer, double y) {
    constexpr double HEIGHT = 40;
    using Tab = Browser::Tab;
    ui::theme::ScreenRect screen = ui::theme::screen();
    double x = screen.left + look::MARGIN;
    for (auto [tab, name] :
         {std::pair(Tab::ALL, "All"), std::pair(Tab::NEWS, "News"), std::pair(Tab::TRENDS, "Trends")}) {
        bool chosen = browser.tab == tab;
        double width =
            look::text(layer, name, x, y + HEIGHT / 2,
                       {.size = 15, .color = chosen ? look::INK : look::GREY, .semi = chosen, .anchorY = 0.5})
                ->width();
        if (chosen) kit::rect(layer, x, y + HEIGHT - 3, width, 3, look::INK, 1.5);
        look::hit(layer, x - 12, y, width + 24, HEIGHT, [&browser, tab = tab] { browser.turn(tab); });
        x += width + 28;
    }
    kit::rect(layer, screen.left, y + HEIGHT, screen.width, 1, look::LINE);
    return y + HEIGHT + 1;
}

} // namespace

void draw(Browser& browser, Group& layer) {
    ui::theme::ScreenRect screen = ui::theme::screen();
    constexpr double PILL = 46;
    double top = screen.top + 6;
    SearchMatches found(browser);
    ui::ios::scroll(layer, top + PILL + 6 + 41, [&](Group& content, double width) {
        if (found.empty()) return nothing(browser, content, width);
        if (browser.tab == Browser::Tab::TRENDS) return trendsTab(browser, content, width, found);
        if (browser.tab == Browser::Tab::ALL) return All(browser, content, width, found).draw();
        if (!found.news.empty()) return topStories(browser, content, 20, width, found.news);
        return look::paragraph(content, 24, width, "No news about \"" + browser.query + "\" yet.",
                               {.color = look::GREY});
    });
    tabs(browser, layer, top + PILL + 6);
    Ref<Image> back = ui::icons::draw(layer, "back", screen.left + 22, top + PILL / 2, 20, look::GREY);
    kit::tapArea(
        layer, screen.left, top, 42, PILL, [&browser] { browser.runSearch(""); }, back)
        ->name = "back";
    browser.searchPill(layer, screen.left + 44, top, screen.width - 44 - 14, browser.query);
}

} // namespace game::goggle::results
