// The pages of the forum, the ticket shop, the stream counts and the lyrics site. A vote or an opened note lasts as
// long as the browser stays open.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "phone/goggle/cards.h"
#include "phone/goggle/strings.h"
#include "phone/goggle/web.h"
#include "phone/goggle/webdata.h"

#include <algorithm>

namespace game::goggle::web {

namespace kit = ui::kit;
namespace font = ui::theme::font;
using functions::comma;
using functions::short3;

static constexpr double SIDE = look::MARGIN;
static constexpr Color ORANGE{1, 0.27, 0}, TICKET{0.02, 0.38, 0.92}, TICKET_TEXT{0.36, 0.62, 1},
    STATS{0.11, 0.73, 0.4}, LYRICS{1, 1, 0.39}, HURRY{0.9, 0.35, 0.05};

struct Tab {
    std::string key, label;
};
static double tabs(Group& content, double y, double width, const std::vector<Tab>& all, const std::string& chosen,
                   Color color, std::function<void(const std::string& key)> onSelect) {
    constexpr double HEIGHT = 42;
    kit::rect(content, 0, y, width, HEIGHT, look::FIELD);
    double x = SIDE;
    for (const Tab& tab : all) {
        bool current = tab.key == chosen;
        Ref<Label> label = kit::label(content, tab.label, x, y + HEIGHT / 2,
                                      {.font = current ? look::black() : font::medium,
                                       .size = 13,
                                       .color = current ? color : look::GREY,
                                       .anchorY = 0.5});
        double length = label->width();
        if (x + length > width - 8) {
            label->remove();
            break;
        }
        if (current) kit::rect(content, x, y + HEIGHT - 3, length, 3, color);
        look::hit(content, x - 9, y, length + 18, HEIGHT, [onSelect, key = tab.key] { onSelect(key); });
        x += length + 20;
    }
    kit::rect(content, 0, y + HEIGHT - 1, width, 1, look::LINE);
    return y + HEIGHT;
}

static double band(Group& content, double y, double width) {
    kit::rect(content, 0, y, width, 8, look::SHADE);
    return y + 8;
}

// ---- the forum

static void flip(std::set<std::string>& marks, const std::string& key) {
    if (!marks.erase(key)) marks.insert(key);
}

// Around x, with the arrow's point at `y`.
static void vote(Browser& browser, Group& content, double x, double y, const std::string& key, int64_t score) {
    bool voted = browser.votes.contains(key);
    Color color = voted ? ORANGE : look::GREY;
    Ref<engine::Polygon> arrow =
        content.add<engine::Polygon>(std::vector<engine::Point>{{-8, 12}, {0, 0}, {8, 12}});
    arrow->x = x;
    arrow->y = y;
    arrow->fill = color;
    look::text(content, short3(double(score + voted)), x, y + 17,
               {.size = 12, .color = color, .semi = true, .anchorX = 0.5, .name = true});
    look::hit(content, x - 26, y - 12, 52, 56, [&browser, key] {
        flip(browser.votes, key);
        browser.render();
    })->name = "vote " + key;
}

static std::string writer(const webdata::ForumThread& thread) { return "u/" + thread.author.substr(1); }

static double forumThread(Browser& browser, Group& content, double y, double width, const std::string& id) {
    auto thread = webdata::thread(browser.db(), browser.who(), id);
    if (!thread) return y;
    double inner = width - 2 * SIDE;
    look::text(content, "f/" + thread->board + "  ·  Posted by " + writer(*thread), SIDE, y + 18,
               {.size = 12, .color = look::GREY, .fit = inner});
    y += 40;
    y +=
        look::text(content, thread->title, SIDE, y, {.size = 21, .width = inner, .font = look::black()})->height() +
        10;
    y += look::text(content, thread->body, SIDE, y, {.size = 15.5, .width = inner})->height() + 20;
    vote(browser, content, SIDE + 14, y, "t" + thread->id, thread->score);
    look::text(content, i18n::english("# {comment|comments}", short3(double(thread->comments))), SIDE + 52, y + 14,
               {.size = 13, .color = look::GREY, .semi = true, .anchorY = 0.5});
    y += 46;
    constexpr const char* LINKED[] = {"scandal", "beef", "release", "chart", "trend", "goal", "life"};
    if (std::ranges::find(LINKED, thread->kind) != std::end(LINKED)) {
        double bottom = look::link(content, "Read the story ›", SIDE, y, {.size = 15});
        look::hit(content, 0, y - 10, 190, bottom - y + 20,
                  [&browser, ref = thread->ref] { browser.openPage({.id = ref}); });
        y = bottom + 18;
    }
    y = heading(content, band(content, y, width) + 20, "Top comments");
    for (size_t i = 0; i < thread->replies.size(); i++) {
        const webdata::ForumReply& reply = thread->replies[i];
        double left = reply.reply ? SIDE + 26 : SIDE, top = y;
        std::string key = "c" + thread->id + "_" + std::to_string(i + 1);
        bool voted = browser.votes.contains(key);
        look::text(content, "u/" + reply.author.substr(1), left, y,
                   {.size = 12, .color = look::GREY, .semi = true, .name = true});
        y += 19;
        y += look::text(content, reply.grade + reply.text, left, y, {.size = 15, .width = width - left - SIDE})
                 ->height();
        Color color = voted ? ORANGE : look::GREY;
        look::text(content, "▲ " + short3(double(reply.score + voted)), left, y + 7,
                   {.size = 12, .color = color, .semi = true, .name = true});
        look::hit(content, left - 10, y - 4, 90, 36, [&browser, key] {
            flip(browser.votes, key);
            browser.render();
        })->name = "vote " + key;
        y += 32;
        if (reply.reply) kit::rect(content, SIDE + 8, top, 2, y - top - 8, look::LINE);
        y += 8;
    }
    return y;
}

double fanthread(Browser& browser, Group& content, double y, double width, const BrowserPage& page) {
    constexpr size_t THREADS = 20;
    if (!page.thread.empty()) return forumThread(browser, content, y, width, page.thread);
    std::string board = page.view.empty() ? "hot" : page.view;
    std::vector<Tab> boards;
    for (const webdata::ForumBoard& each : webdata::boards(browser.db(), browser.who()))
        boards.push_back({each.key, each.key == "hot"    ? "HOT"
                                    : each.key == "fans" ? "f/YourFans"
                                                         : "f/" + each.title});
    y = tabs(content, y, width, boards, board, ORANGE, [&browser](const std::string& key) {
        browser.openPage({.kind = BrowserPage::WEB, .site = "fanthread", .view = key});
    });
    std::vector<webdata::ForumThread> threads = webdata::threads(browser.db(), browser.who(), board);
    if (threads.empty())
        return look::paragraph(content, y + 24, width, "No threads yet. Make some news.", {.color = look::GREY});
    if (threads.size() > THREADS) threads.resize(THREADS);
    for (const webdata::ForumThread& thread : threads) {
        constexpr double LEFT = 66;
        double inner = width - LEFT - SIDE, text = y + 34;
        look::text(content, "f/" + thread.board + "  ·  " + writer(thread), LEFT, y + 14,
                   {.size = 11.5, .color = look::GREY, .fit = inner, .name = true});
        text += look::text(content, thread.title, LEFT, text, {.size = 16, .semi = true, .width = inner})->height();
        look::text(content, i18n::english("# {comment|comments}", short3(double(thread.comments))), LEFT, text + 7,
                   {.size = 12, .color = look::GREY});
        double bottom = text + 34;
        look::hit(content, LEFT - 8, y, width - LEFT + 8, bottom - y, [&browser, id = thread.id] {
            browser.openPage({.kind = BrowserPage::WEB, .site = "fanthread", .view = "thread", .thread = id});
        });
        vote(browser, content, 33, y + 20, "t" + thread.id, thread.score);
        y = band(content, bottom, width);
    }
    return y;
}

// ---- the ticket shop

static double ticketEvent(Browser& browser, Group& content, double y, double width, int64_t ref) {
    constexpr double BANNER = 112;
    using webdata::ShowDate;
    auto event = webdata::event(browser.db(), browser.who(), ref);
    if (!event) return y;
    double inner = width - 2 * SIDE;
    Ref<Rect> banner = kit::rect(content, 0, y, width, BANNER, look::WHITE);
    banner->fill = engine::Gradient{TICKET, {0.02, 0.12, 0.34}, engine::Toward::RIGHT};
    look::text(content, event->artist, SIDE, y + 30,
               {.size = 14, .color = look::WHITE, .fit = inner, .name = true});
    look::text(content, event->title, SIDE, y + 52,
               {.size = 26, .color = look::WHITE, .fit = inner, .font = look::black(), .name = true});
    y += BANNER + 20;
    if (event->mine)
        y = look::paragraph(content, y, width, "This is your tour. Ticket sales show here as the shows are played.",
                            {.size = 14.5, .color = TICKET_TEXT}) +
            8;
    y = heading(content, y, "Dates");
    for (const ShowDate& show : event->dates) {
        look::text(content, show.date, SIDE, y + 10, {.size = 13, .color = TICKET_TEXT, .semi = true});
        look::text(content, show.city + " " + show.venue, SIDE, y + 29, {.size = 15.5, .fit = inner - 110});
        const char* state = show.state == ShowDate::SOLD_OUT   ? "Sold out"
                            : show.state == ShowDate::FEW_LEFT ? "Few left"
                                                               : "On sale";
        Color color = show.state == ShowDate::SOLD_OUT   ? look::GREY
                      : show.state == ShowDate::FEW_LEFT ? HURRY
                                                         : look::GREEN;
        look::text(content, state, width - SIDE, y + 10, {.size = 13, .color = color, .semi = true, .anchorX = 1});
        if (show.state != ShowDate::SOLD_OUT)
            look::text(content, short3(double(show.left)) + " left", width - SIDE, y + 31,
                       {.size = 12, .color = look::GREY, .anchorX = 1});
        look::rule(content, y + 58, width, SIDE);
        y += 59;
    }
    y = heading(content, y + 22, "Seats");
    for (const auto& section : event->sections) {
        look::text(content, std::string(section.name), SIDE, y + 12, {.size = 15.5});
        look::text(content, "$" + comma(section.price), width - SIDE, y + 12,
                   {.size = 15.5, .semi = true, .anchorX = 1});
        look::rule(content, y + 42, width, SIDE);
        y += 43;
    }
    if (event->mine) return y;
    look::button(content, SIDE, y + 20, "Buy tickets",
                 {.primary = true,
                  .onTap =
                      [&browser, artist = event->artist] {
                          browser.say("Tickets are in your cart. You're going to see " + artist + "!",
                                      kit::Kind::GOOD);
                      },
                  .height = 44});
    return y + 80;
}

double ticketbooth(Browser& browser, Group& content, double y, double width, const BrowserPage& page) {
    constexpr double HEIGHT = 88, SOLD_OUT = 0.98, HURRIES = 0.88;
    if (page.view == "event") return ticketEvent(browser, content, y, width, page.id);
    y = heading(content, y + 20, "On sale now");
    std::vector<webdata::TicketEvent> events = webdata::events(browser.db(), browser.who());
    if (events.empty())
        return look::paragraph(content, y, width, "No shows on sale right now.", {.color = look::GREY});
    for (const webdata::TicketEvent& event : events) {
        double inner = width - 2 * SIDE;
        Ref<Rect> card = kit::rect(content, SIDE, y, inner, HEIGHT, look::CARD, 12);
        card->stroke = engine::Stroke{.paint = event.mine ? TICKET : look::LINE, .width = event.mine ? 2.5 : 1.0};
        double text = inner - 130;
        look::text(content, event.mine ? "YOUR TOUR" : event.artist, SIDE + 14, y + 13,
                   {.size = 12,
                    .color = event.mine ? TICKET_TEXT : look::GREY,
                    .semi = true,
                    .fit = text,
                    .name = !event.mine});
        look::text(content, event.title, SIDE + 14, y + 32,
                   {.size = 17, .fit = inner - 28, .font = font::bold, .name = true});
        std::string shows = std::to_string(event.shows) + (event.shows == 1 ? " show" : " shows");
        look::text(content, shows + " · from $" + std::to_string(event.price), SIDE + 14, y + 60,
                   {.size = 12.5, .color = look::GREY});
        bool soldOut = event.sold >= SOLD_OUT, hurries = event.sold >= HURRIES;
        look::text(content,
                   soldOut   ? "Sold out"
                   : hurries ? "Selling fast"
                             : "On sale",
                   width - SIDE - 14, y + 13,
                   {.size = 12,
                    .color = soldOut   ? look::GREY
                             : hurries ? HURRY
                                       : look::GREEN,
                    .semi = true,
                    .anchorX = 1});
        BrowserPage inside{.kind = BrowserPage::WEB, .site = "ticketbooth", .view = "event", .id = event.ref};
        kit::onTap(card, [&browser, inside] { browser.openPage(inside); });
        y += HEIGHT + 10;
    }
    return y;
}

// ---- stream counts

static double statsArtist(Browser& browser, Group& content, double y, double width, int64_t ref) {
    constexpr double ROW = 44, COLUMN = 104, BELOW = 21;
    webdata::ArtistStats stats = webdata::artistStats(browser.db(), browser.who(), ref);
    bool mine = ref == 0;
    look::text(content, stats.listed ? stats.listed->name : "", SIDE, y + 20,
               {.size = 28, .fit = width - 2 * SIDE, .font = look::black(), .name = true});
    y += 66;
    y = look::fact(content, y, width, "Monthly listeners",
                   short3(stats.listed ? double(stats.listed->listeners) : 0));
    y = look::fact(content, y, width, "Global rank",
                   "#" + (stats.listed ? std::to_string(stats.listed->rank) : "-"));
    if (mine) y = look::fact(content, y, width, "All-time streams", comma(stats.total));
    y = heading(content, y + 20, "Songs");
    if (stats.songs.empty()) return look::paragraph(content, y, width, "No songs yet.", {.color = look::GREY});
    auto column = [&](const std::string& text, double right, double size, Color color) {
        look::text(content, text, right, y + ROW / 2,
                   {.size = size, .color = color, .fit = COLUMN - 8, .anchorX = 1, .anchorY = 0.5});
    };
    double last = width - SIDE, before = last - COLUMN;
    y -= 14;
    if (mine) column("ALL TIME", before, 10.5, look::GREY);
    column("THIS WEEK", last, 10.5, look::GREY);
    y += 34;
    for (size_t i = 0; i < stats.songs.size(); i++) {
        const webdata::StatsSong& song = stats.songs[i];
        look::text(content, std::to_string(i + 1) + ". " + song.title, SIDE, y + ROW / 2,
                   {.size = 15, .fit = (mine ? width : last - COLUMN) - 2 * SIDE, .anchorY = 0.5, .name = true});
        if (mine) {
            y += BELOW; // there is no room for two figures beside a title
            column(comma(song.total), before, 13.5, look::INK);
        }
        column(comma(song.weekly), last, 13.5, STATS);
        look::rule(content, y + ROW, width, SIDE);
        y += ROW + 1;
    }
    return y;
}

double streamstats(Browser& browser, Group& content, double y, double width, const BrowserPage& page) {
    constexpr double ROW = 50, LEFT = 58;
    if (page.view == "artist") return statsArtist(browser, content, y, width, page.id);
    bool songs = page.view == "songs";
    y = tabs(content, y, width, {{"artists", "TOP ARTISTS"}, {"songs", "TOP SONGS"}}, songs ? "songs" : "artists",
             STATS, [&browser](const std::string& key) {
                 browser.openPage({.kind = BrowserPage::WEB, .site = "streamstats", .view = key});
             });
    look::text(content, songs ? "Streams this week" : "Monthly listeners", width - SIDE, y + 14,
               {.size = 12, .color = look::GREY, .anchorX = 1});
    y += 40;
    auto rank = [&](int place, bool mine) {
        look::text(content, std::to_string(place), SIDE + 14, y + ROW / 2,
                   {.size = 16, .color = mine ? STATS : look::GREY, .semi = true, .anchorX = 0.5, .anchorY = 0.5});
    };
    auto count = [&](int64_t n) {
        return look::text(content, comma(n), width - SIDE, y + ROW / 2,
                          {.size = 14, .color = STATS, .anchorX = 1, .anchorY = 0.5, .name = true})
            ->width();
    };
    if (songs) {
        for (const webdata::StatsSong& song : webdata::topSongs(browser.db(), browser.who())) {
            rank(song.rank, song.mine);
            double inner = width - LEFT - SIDE - 12 - count(song.weekly);
            look::text(content, song.title, LEFT, y + 8, {.size = 15, .semi = true, .fit = inner, .name = true});
            look::text(content, song.artist, LEFT, y + 28,
                       {.size = 12, .color = look::GREY, .fit = inner, .name = true});
            look::rule(content, y + ROW, width, SIDE);
            y += ROW + 1;
        }
        return y;
    }
    for (const webdata::StatsArtist& artist : webdata::topArtists(browser.db(), browser.who())) {
        if (artist.mine()) kit::rect(content, 0, y, width, ROW, {0.08, 0.2, 0.12});
        rank(artist.rank, artist.mine());
        double inner = width - LEFT - SIDE - 12 - count(artist.listeners);
        look::text(content, artist.name, LEFT, y + ROW / 2,
                   {.size = 15.5,
                    .fit = inner,
                    .anchorY = 0.5,
                    .font = artist.mine() ? look::black() : nullptr,
                    .name = true});
        BrowserPage inside{.kind = BrowserPage::WEB, .site = "streamstats", .view = "artist", .id = artist.ref};
        look::hit(content, 0, y, width, ROW, [&browser, inside] { browser.openPage(inside); });
        look::rule(content, y + ROW, width, SIDE);
        y += ROW + 1;
    }
    return y;
}

// ---- lyrics

static std::string joined(const std::vector<std::string>& names) {
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? "" : ", ") + name;
    return list;
}

static double lyrics(Browser& browser, Group& content, double y, double width, const BrowserPage& page) {
    constexpr double BANNER = 138;
    auto song = webdata::songPage(browser.db(), browser.who(), {page.mine, page.id});
    if (!song) return y;
    double inner = width - 2 * SIDE;
    Ref<Rect> banner = kit::rect(content, 0, y, width, BANNER, look::WHITE);
    banner->fill = engine::Gradient{{0.24, 0.22, 0.06}, {0.1, 0.1, 0.11}};
    look::text(content, song->title, SIDE, y + 32,
               {.size = 28, .color = look::WHITE, .fit = inner, .font = look::black(), .name = true});
    std::string by = song->artist + (song->feats.empty() ? "" : " (feat. " + joined(song->feats) + ")");
    look::text(content, by, SIDE, y + 74, {.size = 15, .color = LYRICS, .fit = inner, .name = true});
    look::text(content, i18n::english("# {view|views}", short3(double(song->views))), SIDE, y + 100,
               {.size = 12.5, .color = look::GREY});
    y = heading(content, y + BANNER + 24, "Credits");
    y = look::fact(content, y, width, "Written by", joined(song->writers));
    y = look::fact(content, y, width, "Produced by", song->producer);
    if (!song->feats.empty()) y = look::fact(content, y, width, "Featuring", joined(song->feats));
    if (!song->album.empty()) y = look::fact(content, y, width, "Album", song->album);
    if (song->year > 0) y = look::fact(content, y, width, strings::RELEASED, std::to_string(song->year));
    y = heading(content, y + 20, "About");
    y = look::paragraph(content, y, width, song->about, {.size = 15.5});
    y = heading(content, y + 14, "Lyrics");
    for (size_t i = 0; i < song->lines.size(); i++) {
        const webdata::LyricLine& line = song->lines[i];
        std::string key = song->title + std::to_string(i + 1);
        Ref<Rect> ground = kit::rect(content, SIDE - 6, y, inner + 12, 1, {1, 1, 0.75}, 4);
        Ref<Label> text =
            look::text(content, line.text, SIDE, y + 7,
                       {.size = 17, .color = line.note.empty() ? look::INK : Color{0.1, 0.1, 0.1}, .width = inner});
        double height = text->height() + 14;
        ground->setSize(inner + 12, height);
        y += height;
        if (line.note.empty()) {
            ground->remove();
            continue;
        }
        kit::onTap(ground, [&browser, key] {
            flip(browser.notes, key);
            browser.render();
        });
        if (!browser.notes.contains(key)) continue;
        double note = look::text(content, line.note, SIDE + 16, y + 10,
                                 {.size = 14, .color = look::GREY, .width = inner - 16})
                          ->height();
        kit::rect(content, SIDE, y + 8, 4, note + 6, {0.55, 0.45, 0});
        y += note + 24;
    }
    return look::paragraph(content, y + 18, width, "Tap a highlighted line to read what it means.",
                           {.size = 12.5, .color = look::GREY});
}

double versed(Browser& browser, Group& content, double y, double width, const BrowserPage& page) {
    constexpr int SCENE = 10;
    constexpr double ROW = 54, LEFT = 54;
    if (page.view == "song") return lyrics(browser, content, y, width, page);
    struct Song {
        webdata::Work work;
        std::string title, by;
    };
    std::vector<Song> songs;
    for (auto& [id, title] : browser.db().rows<int64_t, std::string>(
             "SELECT id, title FROM songs WHERE who = ? AND released = 1 ORDER BY id DESC LIMIT 5", browser.who()))
        songs.push_back({{true, id}, title, browser.playerName()});
    for (const store::SceneSong& song : store::sceneSongs(browser.db(), browser.who(), "", SCENE))
        songs.push_back({{false, song.id}, song.title, song.by});
    y = heading(content, y + 20, "New on Versed");
    for (size_t i = 0; i < songs.size(); i++) {
        const Song& song = songs[i];
        double inner = width - LEFT - SIDE;
        look::text(content, std::to_string(i + 1), SIDE + 12, y + ROW / 2,
                   {.size = 16, .color = look::GREY, .semi = true, .anchorX = 0.5, .anchorY = 0.5});
        look::text(content, song.title, LEFT, y + 9, {.size = 16, .semi = true, .fit = inner, .name = true});
        look::text(content, song.by, LEFT, y + 30, {.size = 12.5, .color = look::GREY, .fit = inner, .name = true});
        BrowserPage inside{
            .kind = BrowserPage::WEB, .site = "versed", .view = "song", .id = song.work.id, .mine = song.work.mine};
        look::hit(content, 0, y, width, ROW, [&browser, inside] { browser.openPage(inside); });
        look::rule(content, y + ROW, width, SIDE);
        y += ROW + 1;
    }
    return y;
}

} // namespace game::goggle::web
