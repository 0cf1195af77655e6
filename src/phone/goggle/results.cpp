// The results of a search: a card for the best match, then everything that the web knows about it.
#include "core/db/connection.h"
#include "core/functions.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/artist/store.h"
#include "phone/device/list.h"
#include "phone/goggle/browser.h"
#include "phone/goggle/cards.h"
#include "phone/goggle/panels.h"
#include "phone/goggle/schema.h"
#include "phone/goggle/webdata.h"
#include "ui/icons.h"
#include "ui/people.h"
#include "world/world/look.h"

#include <algorithm>

namespace game::goggle::results {

namespace kit = ui::kit;
namespace utf8 = engine::utf8;
using functions::short3;
using news::sites::Story;

namespace {

constexpr Color SOUNDIFY{0.12, 0.84, 0.38}, WIKI{0.35, 0.35, 0.38};
constexpr const char* ENCYCLOPEDIA = "The Music Encyclopedia";

struct Star { // of another country
    int64_t id = 0;
    std::string name, genre, country;
    int power = 0;
};
struct Song {
    std::string title, by;
    int64_t views = 0;            // of the player's
    int64_t artist = 0, star = 0; // who else made it
    bool mine() const { return !artist && !star; }
};

std::string country(const std::string& code) { return world::catalog::within(code); }

struct SearchMatches {
    bool me = false;
    std::vector<artist::store::Artist> artists;
    std::vector<Star> stars;
    std::vector<Song> songs;
    std::vector<Story> news;
    const artist::store::Artist* panel = nullptr;
    const Star* starPanel = nullptr;
    store::FindResult more;
    const news::sites::NewsSite* paper = nullptr;
    const webdata::WebSite* site = nullptr;

    SearchMatches(Browser& browser, db::Connection& db, int who) {
        const std::string& query = browser.query;
        more = store::find(db, who, query);
        std::string wanted = utf8::lower(query), name = utf8::lower(browser.me.name);
        me = name.find(wanted) != std::string::npos || (!name.empty() && wanted.find(name) != std::string::npos);
        auto keep = [&](auto& all, size_t most, auto text) {
            std::erase_if(all, [&](const auto& each) { return !model::holds(each.*text, query); });
            if (all.size() > most) all.resize(most);
        };
        for (auto& [title, views] : db.rows<std::string, int64_t>(
                 "SELECT title, views FROM songs WHERE who = ? AND released = 1 ORDER BY id DESC", who))
            if (songs.size() < 5 && model::holds(title, query))
                songs.push_back({title, browser.playerName(), views});
        if (db.has("npc_artist")) {
            artists = artist::store::scene(db, who);
            keep(artists, 8, &artist::store::Artist::name);
            for (const store::SceneSong& song : more.scene) songs.push_back({song.title, song.by, 0, song.artist});
        }
        if (db.has("world_artist")) {
            stars = db.rows<Star>(
                "SELECT id, name, genre, country, power FROM world_artist WHERE who = ? ORDER BY power DESC, id",
                who);
            keep(stars, 6, &Star::name);
            for (auto& [title, star, code, id] : db.rows<std::string, std::string, std::string, int64_t>(
                     "SELECT title, a.name, a.country, a.id FROM world_release r JOIN world_artist a ON a.id = "
                     "r.artist "
                     "WHERE r.who = ? AND kind = 'songs' AND title LIKE ? LIMIT 4",
                     who, "%" + query + "%"))
                songs.push_back({title, star + " · " + world::catalog::name(code), 0, 0, id});
        }
        if (db.has("news")) {
            news = db.rows<Story>("SELECT id, year, week, kind, headline FROM news WHERE who = ? ORDER BY id DESC",
                                  who);
            keep(news, 6, &Story::headline);
        }
        if (!artists.empty() && utf8::lower(artists[0].name) == wanted) panel = &artists[0];
        if (!panel && !stars.empty() && utf8::lower(stars[0].name) == wanted) starPanel = &stars[0];
        paper = news::sites::find(query);
        site = webdata::find(query);
    }
    SearchMatches(const SearchMatches&) = delete;
    bool empty() const {
        return !me && artists.empty() && stars.empty() && songs.empty() && news.empty() && more.empty() && !paper &&
               !site;
    }
};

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

// ---- panels about people

void face(Group& content, double width, double y, const std::string& name, Color color) {
    ui::people::avatar(content, width - look::MARGIN - 36, y + 36, 72, {.name = name, .ground = color});
}

double alerts(Browser& browser, Group& content, double y, const store::Name& name, double& x) {
    bool follows = store::following(browser.db(), browser.who(), name);
    x = look::MARGIN + 8 +
        look::button(content, look::MARGIN, y, follows ? "Following" : "Get alerts",
                     {.primary = !follows, .onTap = [&browser, name, follows] {
                          (follows ? store::unfollow : store::follow)(browser.db(), browser.who(), name);
                          browser.render();
                      }});
    return y + 56;
}

double titles(Group& content, double y, double width, const std::string& name, const std::string& below) {
    double inner = width - 2 * look::MARGIN - 86;
    double height =
        look::text(content, name, look::MARGIN, y, {.size = 28, .width = inner, .name = true})->height();
    look::text(content, below, look::MARGIN, y + height + 4, {.size = 14, .color = look::GREY, .fit = inner});
    return std::max(y + height + 30, y + 84);
}

int64_t netWorth(Browser& browser) {
    int64_t worth = browser.me.cash;
    for (const char* goods : {"houses", "vehicles", "merch", "clothes", "jew"})
        worth += browser.db().value<int64_t>(
            std::string("SELECT SUM(price) FROM ") + goods + " WHERE who = ? AND bought = 1", browser.who());
    return worth;
}

std::string money(int64_t amount) { return "$" + short3(double(amount)); }

double myPanel(Browser& browser, Group& content, double y, double width) {
    db::Connection& db = browser.db();
    int who = browser.who();
    const career::Record& me = browser.me;
    std::string name = browser.playerName();
    look::avatar(content, width - look::MARGIN - 36, y + 36, 72, name, browser.picture(), look::VIOLET);
    y = titles(content, y, width, name, "Musician");
    look::rule(content, y, width, look::MARGIN);
    y += 14;
    int64_t worth = netWorth(browser);
    std::string label = db.value<std::string>("SELECT name FROM labels WHERE who = ? AND now = 1", who);
    y = look::fact(content, y, width, "Born",
                   std::to_string(me.birth) + " (age " + std::to_string(me.age()) + " years)");
    y = look::fact(content, y, width, "Net worth", money(worth));
    y = look::fact(content, y, width, "Record label", label.empty() ? "Independent" : label);
    y = look::fact(content, y, width, "Songs",
                   std::to_string(db.value<int>("SELECT COUNT(*) FROM songs WHERE who = ? AND released = 1", who)) +
                       " released");
    y = look::fact(content, y, width, "Albums",
                   std::to_string(db.value<int>(
                       "SELECT COUNT(*) FROM albums WHERE who = ? AND released = 1 AND id > 1", who)));
    y = look::fact(content, y, width, "Followers", short3(double(me.igFollowers)) + " on InstaGraph");

    struct Hit {
        std::string title;
        int year;
        int64_t views;
    };
    auto hits = db.rows<Hit>(
        "SELECT title, year, views FROM songs WHERE who = ? AND released = 1 ORDER BY views DESC, id LIMIT 4", who);
    if (!hits.empty()) {
        y = look::section(content, y + 14, "Songs");
        for (const Hit& song : hits) {
            std::string figures = std::to_string(song.year) + "  ·  " + short3(double(song.views)) + " streams";
            Ref<Label> right = look::text(content, figures, width - look::MARGIN, y + 2,
                                          {.size = 13, .color = look::GREY, .anchorX = 1});
            look::text(content, song.title, look::MARGIN, y,
                       {.size = 15.5,
                        .color = look::LINK,
                        .fit = width - 2 * look::MARGIN - right->width() - 14,
                        .name = true});
            y += 30;
        }
    }
    if (!schema::enabled) return look::divider(content, y + 10, width);

    int score = store::reputation(db, who).score;
    double bottom =
        look::link(content, "Reputation: " + pages::word(score) + " (" + pages::signedScore(score) + ")",
                   look::MARGIN, y + 10, {.size = 15});
    look::hit(content, 0, y, width, bottom - y + 10,
              [&browser] { browser.openPage({.kind = BrowserPage::REPUTATION}); });
    y = bottom + 18;
    double x = 0, next = alerts(browser, content, y, {"me", 0, name}, x);
    look::button(content, x, y, "Wiki", {.onTap = [&browser] { browser.leaveTo("wiki"); }});
    y = next;

    auto album = db.row<std::string, int>(
        "SELECT name, year FROM albums WHERE who = ? AND released = 1 AND id > 1 ORDER BY year DESC, id DESC", who);
    return panels::ask(browser, content, y, width,
                       {{"How rich is " + name + "?", name + "'s net worth is about " + money(worth) + "."},
                        {"What is " + name + "'s latest album?",
                         album ? std::get<0>(*album) + " (" + std::to_string(std::get<1>(*album)) + ")."
                               : name + " has not released an album yet."},
                        {"What is " + name + "'s biggest song?",
                         hits.empty() ? name + " has not released a song yet."
                                      : hits[0].title + ", with " + short3(double(hits[0].views)) + " streams."}});
}

double artistPanel(Browser& browser, Group& content, double y, double width, const artist::store::Artist& artist) {
    db::Connection& db = browser.db();
    double top = y;
    std::string genre = artist.genre.empty() ? "music" : artist.genre;
    face(content, width, y, artist.name,
         {0.2 + double(artist.id % 5) * 0.12, 0.45, 0.8 - double(artist.id % 4) * 0.1});
    y = titles(content, y, width, artist.name, look::capital(genre) + " artist");
    int songs = db.value<int>("SELECT COUNT(*) FROM npc_songs WHERE artist = ?", artist.id);
    look::text(content,
               "Songs on the charts: " + std::to_string(songs) + "     Popularity: " + std::to_string(artist.power),
               look::MARGIN, y, {.size = 14, .fit = width - 2 * look::MARGIN});
    y = look::link(content, std::string(ENCYCLOPEDIA) + "  ›", look::MARGIN, y + 28, {.size = 15});
    look::hit(content, 0, top, width, y - top + 6, [&browser, id = artist.id] { browser.openArtist(id); });
    if (!schema::enabled) return look::divider(content, y + 16, width);
    double x = 0;
    y = alerts(browser, content, y + 18, {"artist", artist.id, artist.name}, x);
    std::string best = db.value<std::string>(
        "SELECT title FROM npc_songs WHERE artist = ? AND score > 0 ORDER BY score DESC, id LIMIT 1", artist.id);
    int out = db.value<int>("SELECT COUNT(*) FROM npc_songs WHERE artist = ? AND score > 0", artist.id);
    return panels::ask(
        browser, content, y, width,
        {{"What genre is " + artist.name + "?", artist.name + " makes " + genre + "."},
         {"What is " + artist.name + "'s biggest song right now?",
          best.empty() ? "Nothing of theirs is out right now." : best + "."},
         {"How many songs does " + artist.name + " have out this week?",
          std::to_string(out) + (out == 1 ? " song is" : " songs are") + " being streamed this week."}});
}

double starPanel(Browser& browser, Group& content, double y, double width, const Star& star) {
    db::Connection& db = browser.db();
    double top = y;
    std::string genre = star.genre.empty() ? "Music" : look::capital(star.genre);
    face(content, width, y, star.name, {0.2 + double(star.id % 5) * 0.12, 0.55, 0.7 - double(star.id % 4) * 0.1});
    if (int place = world::catalog::indexOf(star.country); place >= 0)
        world::look::flag(content, size_t(place), width - look::MARGIN - 36, y + 92, 30);
    y = titles(content, y, width, star.name, genre + " artist from " + country(star.country));
    int songs = db.value<int>(
        "SELECT COUNT(*) FROM world_release WHERE artist = ? AND kind = 'songs' AND score > 0", star.id);
    int peak = db.value<int>("SELECT peak FROM world_artist_stat WHERE who = ? AND artist = ? AND country = ?",
                             browser.who(), star.id, star.country);
    std::string line =
        "Songs on the " + world::catalog::name(star.country, i18n::ENGLISH) + " chart: " + std::to_string(songs);
    if (peak) line += "     Peak: #" + std::to_string(peak);
    y = std::max(y, top + 104);
    look::text(content, line, look::MARGIN, y, {.size = 14, .fit = width - 2 * look::MARGIN});
    y = look::link(content, std::string(ENCYCLOPEDIA) + "  ›", look::MARGIN, y + 28, {.size = 15});
    look::hit(content, 0, top, width, y - top + 6, [&browser, id = star.id] { browser.openArtist(id, true); });
    return look::divider(content, y + 16, width);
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
    for (char c : utf8::lower(title))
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
            y = myPanel(browser, content, y, width);
        else if (found.panel)
            y = artistPanel(browser, content, y, width, *found.panel);
        else if (found.starPanel)
            y = starPanel(browser, content, y, width, *found.starPanel);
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
        if (!schema::enabled) return;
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
                name + " - " + std::string(site.tagline),
                snippet,
                to(page)};
    }
    void sites() {
        if (found.paper) {
            std::string sections;
            for (std::string_view title : found.paper->sections)
                sections += (sections.empty() ? "" : ", ") + utf8::lower(title);
            add(site(*found.paper, "The latest from " + std::string(found.paper->name) + ": " + sections + ".",
                     {.kind = BrowserPage::SITE, .site = std::string(found.paper->key)}));
        }
        if (found.site)
            add(site(*found.site, std::string(found.site->tagline) + ".",
                     {.kind = BrowserPage::WEB, .site = std::string(found.site->key)}));
    }

    void stories() {
        for (size_t i = 0; i < std::min<size_t>(2, found.news.size()); i++) {
            const Story& story = found.news[i];
            news::sites::Article article = news::sites::article(story);
            add({std::string(article.site->name), article.site->accent,
                 std::string(article.site->domain) + " › news › " + article.slug, story.headline,
                 article.paragraphs[1], to({.id = story.id})});
        }
    }

    void encyclopedia(const std::string& name, const std::string& about, kit::Handler onTap) {
        std::string address = name;
        std::ranges::replace(address, ' ', '_');
        add({ENCYCLOPEDIA, WIKI, "musicencyclopedia.glow › wiki › " + address, name + " - " + ENCYCLOPEDIA,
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
            encyclopedia(star.name, star.genre + " artist from " + country(star.country),
                         [&browser = browser, id = star.id] { browser.openArtist(id, true); });
        }
    }

    void songs() {
        for (size_t i = 0; i < std::min<size_t>(4, found.songs.size()); i++) {
            const Song& song = found.songs[i];
            Result result{"Soundify", SOUNDIFY, "soundify.glow › track", song.title + " - song by " + song.by,
                          "Listen to " + song.title + " by " + song.by + " on Soundify."};
            if (song.mine())
                result.snippet =
                    "Listen to " + song.title + " on Soundify. " + short3(double(song.views)) + " streams.";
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
             name + " (@" + handle + ")",
             short3(double(browser.me.igFollowers)) + " followers. Musician."});
        add({"UTube",
             {0.93, 0.11, 0.14},
             "utube.glow › @" + squeezed(name),
             name + " - UTube",
             short3(double(browser.me.subs)) + " subscribers. Official channel."});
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
                            std::to_string(event.shows) + " shows on sale now, from $" +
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
                            std::to_string(event.shows) + " dates, from $" + std::to_string(event.price) + ". " +
                                (event.sold >= 0.95 ? "Selling fast." : "On sale now."),
                            {.view = "event", .id = event.ref}));
        }
    }

    void works() {
        for (size_t i = 0; i < std::min<size_t>(2, found.more.songs.size()); i++) {
            const auto& song = found.more.songs[i];
            add(fan("versed", dashed(song.title) + "-lyrics", song.title + " Lyrics, Meaning & Credits",
                    "Who wrote it, who produced it, and what every line means.",
                    {.view = "song", .id = song.work.id, .mine = song.work.mine}));
        }
        if (found.more.albums.empty()) return;
        const webdata::Work& album = found.more.albums[0].work;
        if (auto review = webdata::review(browser.db(), browser.who(), album)) {
            const auto& paper = *news::sites::get("pitchfolk");
            add({std::string(paper.name), paper.accent, std::string(paper.domain) + " › reviews › albums",
                 review->title + " - Album Review",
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
        if (tab == Tab::TRENDS && !schema::enabled) break;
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
    SearchMatches found(browser, browser.db(), browser.who());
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
