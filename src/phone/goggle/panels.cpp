#include "phone/goggle/panels.h"

#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/sleeve/sleeve.h"
#include "online/share.h"
#include "ui/page.h"

namespace game::goggle::panels {

namespace kit = ui::kit;
using functions::short3;

namespace {

std::string counted(int64_t count, const char* one, const char* many) {
    return std::to_string(count) + (count == 1 ? one : many);
}

constexpr double COVER = 72, ROUND = 8;

// The title, with room for a square at its right.
double head(Group& content, double y, double width, const std::string& title, const std::string& subtitle) {
    constexpr double HEIGHT = 84, RESERVED = 120;
    double inner = width - look::MARGIN - RESERVED;
    Ref<Label> name = look::text(content, title, look::MARGIN, y + 6, {.size = 24, .width = inner, .name = true});
    engine::fitText(name, {.height = 60, .smallest = 14, .step = 1, .ending = "…"});
    look::text(content, subtitle, look::MARGIN, y + 10 + name->height(),
               {.size = 14, .color = look::GREY, .fit = inner});
    double bottom = y + std::max(HEIGHT, name->height() + 38);
    look::rule(content, bottom, width, look::MARGIN);
    return bottom + 14;
}

// A song or album, in the sleeve that it wears everywhere.
template <class Card>
double head(Group& content, double y, double width, const char* what, const Card& card) {
    double left = width - look::MARGIN - COVER;
    if (card.work.mine)
        ui::page::cover(content, card.cover, left, y, COVER)->radius = ROUND;
    else
        sleeve::draw(content, sleeve::ofOthers(card.title, card.genre, card.year), left, y, COVER, ROUND);
    return head(content, y, width, card.title,
                what + card.by + (card.year > 0 ? " · " + std::to_string(card.year) : ""));
}

std::string charted(int peak, int weeks) {
    if (!peak) return "Not on the charts yet";
    return "Peak #" + std::to_string(peak) + " · " + counted(weeks, " week on the chart", " weeks on the chart");
}

double share(Browser& browser, Group& content, double y, const online::ShareItem& item) {
    look::button(content, look::MARGIN, y, "Share", {.onTap = [&browser, item] {
                     online::shared = item;
                     browser.leaveTo("rizidi");
                 }});
    return y + 46;
}

double about(Browser& browser, Group& content, double y, const std::string& by, int64_t artist) {
    look::button(content, look::MARGIN, y + 6, "About " + (by.empty() ? "the artist" : by),
                 {.onTap = [&browser, artist] { browser.openArtist(artist); }});
    return y + 54;
}

double ownSong(Browser& browser, Group& content, double y, double width, const store::SongCard& card) {
    y += 6;
    if (auto ad = store::activeAd(browser.db(), browser.who(), card.work.id)) {
        look::text(content, "Ad running · " + counted(ad->weeksLeft, " week left", " weeks left"), look::MARGIN, y,
                   {.size = 14, .color = look::GREEN, .semi = true});
        y += 30;
    } else {
        double x = look::MARGIN;
        if (store::adCheck(browser.db(), browser.who(), card.work.id))
            x += 8 + look::button(content, x, y, "Promote on Goggle",
                                  {.primary = true, .onTap = [&browser, card] {
                                       browser.openPage({.kind = BrowserPage::PROMOTE, .id = card.work.id});
                                   }});
        const char* LISTEN = "Listen on Soundify";
        if (x + look::buttonWidth(LISTEN) > width - look::MARGIN) {
            x = look::MARGIN;
            y += 44;
        }
        look::button(content, x, y, LISTEN, {.onTap = [&browser] { browser.leaveTo("soundify_home"); }});
        y += 46;
    }
    std::string line = i18n::english("# {stream|streams}", short3(double(card.streams)));
    if (card.peak) line += " · peaked at #" + std::to_string(card.peak);
    return share(browser, content, y, {card.peak ? "chart" : "song", card.title, line});
}

} // namespace

double song(Browser& browser, Group& content, double y, double width, const store::SongCard& card) {
    y = head(content, y, width, "Song by ", card);
    y = look::fact(content, y, width, card.weekly ? "Streams this week" : "Streams", short3(double(card.streams)));
    y = look::fact(content, y, width, "Charts", charted(card.peak, card.weeks));
    if (card.countries > 0)
        y = look::fact(content, y, width, "Worldwide",
                       "Charted in " + counted(card.countries, " country", " countries") +
                           (card.countryOnes > 0
                                ? " · Number one in " + counted(card.countryOnes, " country", " countries")
                                : ""));
    if (!card.cert.empty()) y = look::fact(content, y, width, "Certified", card.cert);
    if (!card.album.empty()) y = look::fact(content, y, width, "Album", card.album);
    if (!card.genre.empty()) y = look::fact(content, y, width, "Genre", look::capital(card.genre));
    if (card.work.mine)
        y = ownSong(browser, content, y, width, card);
    else if (card.artist)
        y = about(browser, content, y, card.by, card.artist);
    return look::divider(content, y + 6, width);
}

double album(Browser& browser, Group& content, double y, double width, const store::AlbumCard& card) {
    constexpr size_t TRACKS = 12;
    y = head(content, y, width, "Album by ", card);
    y = look::fact(content, y, width, card.weekly ? "Sales this week" : "Units sold", short3(double(card.units)));
    y = look::fact(content, y, width, "Charts", charted(card.peak, card.weeks));
    if (!card.cert.empty()) y = look::fact(content, y, width, "Certified", card.cert);
    if (card.work.mine)
        y = share(browser, content, y + 6,
                  {"album", card.title,
                   short3(double(card.units)) + " sold" + (card.cert.empty() ? "" : " · " + card.cert)});
    if (!card.tracks.empty()) {
        look::text(content, "Tracklist", look::MARGIN, y + 8, {.size = 16, .semi = true});
        y += 38;
        for (size_t i = 0; i < std::min(TRACKS, card.tracks.size()); i++) {
            look::text(content, std::to_string(i + 1) + ".  " + card.tracks[i], look::MARGIN, y,
                       {.size = 14.5, .color = look::LINK, .fit = width - 2 * look::MARGIN, .name = true});
            y += 26;
        }
    } else if (card.artist) {
        y = about(browser, content, y, card.by, card.artist);
    }
    return look::divider(content, y + 6, width);
}

double label(Browser& browser, Group& content, double y, double width, const store::LabelCard& card) {
    kit::rect(content, width - look::MARGIN - COVER, y, COVER, COVER, look::WHITE, ROUND)->fill =
        look::shaded(card.mine ? look::YELLOW : look::RED);
    y = head(content, y, width, card.name, card.mine ? "Your record label" : "Record label");
    if (card.founded > 0) y = look::fact(content, y, width, "Founded", std::to_string(card.founded));
    if (!card.genre.empty()) y = look::fact(content, y, width, "Genre", look::capital(card.genre));
    y = look::fact(content, y, width, "Market share", functions::fixed(card.share * 100, 1) + "%");
    y = look::fact(content, y, width, "Artists signed", std::to_string(card.roster));
    if (card.mine) {
        look::button(content, look::MARGIN, y + 6, "Open your label",
                     {.primary = true, .onTap = [&browser] { browser.leaveTo("label_hq"); }});
        y += 54;
    }
    return look::divider(content, y + 6, width);
}

double stock(Browser& browser, Group& content, double y, double width, const store::StockCard& card) {
    constexpr double CHART = 70;
    double inner = width - 2 * look::MARGIN;
    look::text(content, card.name.empty() ? card.ticker : card.name, look::MARGIN, y,
               {.size = 22, .fit = inner, .name = true});
    look::text(content, "Vevedizir: " + card.ticker + (card.delisted ? " · delisted" : ""), look::MARGIN, y + 32,
               {.size = 13, .color = look::GREY});
    y += 60;
    if (card.closes.empty()) {
        y = look::paragraph(content, y, width, "No trading yet.", {.color = look::GREY});
    } else {
        double change = card.change() * 100;
        Color color = change >= 0 ? look::GREEN : look::RED;
        Ref<Label> price =
            look::text(content, functions::fixed(card.last(), 2), look::MARGIN, y, {.size = 34, .name = true});
        look::text(content, (change >= 0 ? "+" : "") + functions::fixed(change, 2) + "% this week",
                   look::MARGIN + price->width() + 14, y + 18, {.size = 14, .color = color, .semi = true});
        y += 56;
        look::spark(content, look::MARGIN, y, inner, CHART, card.closes, color);
        y += CHART + 18;
    }
    look::button(content, look::MARGIN, y, "Open in Vevedizir",
                 {.primary = true, .onTap = [&browser, card] {
                      browser.leaveTo("stock", {{"ticker", card.ticker},
                                                {"back", "goggle"},
                                                {"backParams", Params{{"q", browser.query}}}});
                  }});
    return look::divider(content, y + 52, width);
}

double awards(Browser& browser, Group& content, double y, double width, const store::AwardShowCard& card) {
    double inner = width - 2 * look::MARGIN;
    y += look::text(content, card.name, look::MARGIN, y, {.size = 24, .width = inner, .name = true})->height() + 6;
    look::text(content, "Music award show · since " + std::to_string(card.founded), look::MARGIN, y,
               {.size = 14, .color = look::GREY});
    look::rule(content, y + 28, width, look::MARGIN);
    y += 42;
    if (card.year && !card.winners.empty()) {
        look::text(content, "Winners " + std::to_string(card.year), look::MARGIN, y, {.size = 16, .semi = true});
        y += 30;
        for (const auto& winner : card.winners) {
            look::text(content, winner.category, look::MARGIN, y,
                       {.size = 13, .color = look::GREY, .semi = true, .fit = inner});
            look::text(content, winner.title.empty() ? winner.artist : winner.title + " · " + winner.artist,
                       look::MARGIN, y + 19, {.size = 15, .fit = inner, .name = true});
            y += 48;
        }
    } else {
        y = look::paragraph(content, y, width, "No winners yet this era.", {.color = look::GREY});
    }
    y = look::fact(content, y + 4, width, "Your wins", std::to_string(card.playerWins));
    if (card.playerWins > 0)
        y = share(browser, content, y + 6, {"award", card.name, counted(card.playerWins, " win", " wins")});
    return look::divider(content, y + 6, width);
}

double ask(Browser& browser, Group& content, double y, double width, const std::vector<Question>& questions) {
    if (questions.empty()) return y;
    y = look::section(content, y, "People also ask");
    for (const Question& each : questions) {
        bool open = browser.asked.contains(each.question);
        look::rule(content, y, width, look::MARGIN);
        double height = look::text(content, each.question, look::MARGIN, y + 14,
                                   {.size = 15, .width = width - look::MARGIN - 70})
                            ->height() +
                        28;
        look::text(content, open ? "–" : "+", width - look::MARGIN - 8, y + height / 2,
                   {.size = 20, .color = look::GREY, .anchorX = 0.5, .anchorY = 0.5, .name = true});
        look::hit(content, 0, y, width, height, [&browser, question = each.question] {
            if (!browser.asked.erase(question)) browser.asked.insert(question);
            browser.render();
        });
        y += height;
        if (open) y = look::paragraph(content, y - 4, width, each.answer, {.color = look::GREY});
    }
    look::rule(content, y, width, look::MARGIN);
    return look::divider(content, y + 18, width);
}

} // namespace game::goggle::panels
