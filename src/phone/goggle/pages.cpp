// The browser's own pages: the player's account, the reputation with its PR team, ads for songs, and the trends.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "phone/goggle/browser.h"
#include "phone/reputation/store.h"
#include "ui/icons.h"
#include "ui/ios/list.h"
#include "ui/photo.h"

#include <algorithm>

namespace game::goggle::pages {

namespace kit = ui::kit;
using functions::comma;
using functions::short3;

namespace {

using Build = std::function<double(Group& content, double width)>;

void page(Browser& browser, Group& layer, const char* title, const Build& build) {
    constexpr double BAR = 48;
    ui::theme::ScreenRect screen = ui::theme::screen();
    Ref<Image> back = ui::icons::draw(layer, "back", screen.left + 24, screen.top + BAR / 2, 20, look::BLUE);
    kit::tapArea(
        layer, screen.left, screen.top, 60, BAR, [&browser] { browser.closePage(); }, back)
        ->name = "back";
    look::text(layer, title, screen.centerX, screen.top + BAR / 2,
               {.size = 17, .semi = true, .fit = screen.width - 120, .anchorX = 0.5, .anchorY = 0.5});
    kit::rect(layer, screen.left, screen.top + BAR, screen.width, 1, look::LINE);
    ui::ios::scroll(layer, screen.top + BAR + 1, build);
}

struct RowOptions {
    std::string title, subtitle;
    bool name = false; // the title is somebody's
    kit::Handler onTap;
    std::string action;
    Color actionColor = look::BLUE;
    kit::Handler onAction;
};
double row(Group& content, double y, double width, const RowOptions& options) {
    constexpr double ACTION = 90;
    double inner = width - 2 * look::MARGIN - (options.onAction ? ACTION : 0);
    double height = look::text(content, options.title, look::MARGIN, y + 12,
                               {.size = 15.5, .width = inner, .name = options.name})
                        ->height() +
                    24;
    if (!options.subtitle.empty())
        height += look::text(content, options.subtitle, look::MARGIN, y + height - 10,
                             {.size = 12.5, .color = look::GREY, .width = inner})
                      ->height() +
                  2;
    if (options.onTap) look::hit(content, 0, y, width - (options.onAction ? ACTION : 0), height, options.onTap);
    if (options.onAction) {
        Ref<Label> label = look::text(
            content, options.action, width - look::MARGIN, y + height / 2,
            {.size = 14, .color = options.actionColor, .fit = ACTION - 12, .anchorX = 1, .anchorY = 0.5});
        double length = label->width() + 20;
        look::hit(content, width - look::MARGIN + 10 - length, y + 2, length, height - 4, options.onAction);
    }
    look::rule(content, y + height, width, look::MARGIN);
    return y + height + 1;
}

double note(Group& content, double y, double width, const std::string& text, Color color = look::GREY) {
    return look::paragraph(content, y, width, text, {.size = 13.5, .color = color});
}

Color colorOf(int score) { return score >= 20 ? look::GREEN : score > -20 ? look::YELLOW : look::RED; }

std::string weeks(int count, const char* one, const char* many) {
    return std::to_string(count) + (count == 1 ? one : many);
}

// ---- the account

double face(Browser& browser, Group& content, double width) {
    constexpr double RADIUS = 42;
    std::string file = browser.picture(), name = browser.playerName();
    auto pick = [&browser, file] {
        ui::photo::pick(file, [&browser, view = Ref<Group>(browser.view())] {
            if (view) browser.render(); // it may have been closed meanwhile
        });
    };
    look::avatar(content, width / 2, 24 + RADIUS, 2 * RADIUS, name, file, look::VIOLET);
    look::hit(content, width / 2 - RADIUS, 24, 2 * RADIUS, 2 * RADIUS, pick);
    double y = 24 + 2 * RADIUS + 14;
    look::text(content, name, width / 2, y, {.size = 20, .fit = width - 60, .anchorX = 0.5, .name = true});
    y += 38;
    auto action = [&](const char* text, double x, Color color, kit::Handler onTap) {
        Ref<Label> label = look::text(content, text, x, y, {.size = 14, .color = color, .anchorX = 0.5});
        look::hit(content, x - label->width() / 2 - 12, y - 10, label->width() + 24, 38, std::move(onTap));
    };
    if (ui::photo::exists(file)) {
        action("Change photo", width / 2 - 62, look::LINK, pick);
        action("Remove", width / 2 + 70, look::RED, [&browser, file] {
            engine::files::remove(file);
            browser.render();
        });
    } else {
        action("Add a photo", width / 2, look::LINK, pick);
    }
    look::text(content, "Your Goggle picture is only for Goggle.", width / 2, y + 30,
               {.size = 12, .color = look::GREY, .fit = width - 40, .anchorX = 0.5});
    return look::divider(content, y + 62, width);
}

double yourAds(Browser& browser, Group& content, double y, double width) {
    y = look::section(content, y, "Your ads");
    std::vector<store::Ad> ads = store::ads(browser.db(), browser.who(), 6);
    if (ads.empty()) y = note(content, y, width, "Promote a new song from its search result.");
    for (const store::Ad& ad : ads)
        y = row(content, y, width,
                {.title = ad.title.empty() ? "?" : ad.title,
                 .subtitle = (ad.weeksLeft ? weeks(ad.weeksLeft, " week left", " weeks left") : "Ended") + " · " +
                             short3(double(ad.impressions)) +
                             i18n::english(" impressions · # {click|clicks}", short3(double(ad.clicks))),
                 .name = true});
    return look::divider(content, y + 10, width);
}

double followed(Browser& browser, Group& content, double y, double width) {
    y = look::section(content, y, "Alerts");
    std::vector<store::Name> names = store::alerts(browser.db(), browser.who());
    if (names.empty())
        y = note(content, y, width,
                 "Get an alert when the news names you or an artist: GET ALERTS on their result.");
    for (const store::Name& name : names)
        y = row(content, y, width,
                {.title = name.name,
                 .subtitle = "News about this name",
                 .name = true,
                 .action = "Stop",
                 .actionColor = look::RED,
                 .onAction = [&browser, name] {
                     store::unfollow(browser.db(), browser.who(), name);
                     browser.render();
                 }});
    return look::divider(content, y + 10, width);
}

double marked(Browser& browser, Group& content, double y, double width) {
    y = look::section(content, y, "Bookmarks");
    std::vector<store::Bookmark> all = store::bookmarks(browser.db(), browser.who());
    if (all.empty()) y = note(content, y, width, "Save a page with the bookmark button of the browser.");
    for (const store::Bookmark& bookmark : all)
        y = row(content, y, width,
                {.title = bookmark.title,
                 .subtitle = bookmark.kind == "site" ? "News site" : "Article",
                 .onTap = [&browser, bookmark] { browser.openBookmark(bookmark); },
                 .action = "Remove",
                 .actionColor = look::RED,
                 .onAction =
                     [&browser, id = bookmark.id] {
                         store::unbookmark(browser.db(), browser.who(), id);
                         browser.render();
                     }});
    return look::divider(content, y + 10, width);
}

double searched(Browser& browser, Group& content, double y, double width) {
    constexpr int SEARCHES = 12;
    y = look::section(content, y, "Search history");
    std::vector<std::string> all = store::history(browser.db(), browser.who(), SEARCHES);
    if (all.empty()) return note(content, y, width, "Nothing searched yet.");
    for (const std::string& query : all)
        y = row(content, y, width,
                {.title = query, .name = true, .onTap = [&browser, query] { browser.runSearch(query); }});
    look::button(content, look::MARGIN, y + 14, "Clear history", {.onTap = [&browser] {
                     store::clearHistory(browser.db(), browser.who());
                     browser.render();
                 }});
    return y + 60;
}

} // namespace

std::string word(int score) {
    static constexpr i18n::TextOf<"a good reputation"> GOOD = "Good"; // no quality of songs
    if (score >= 20 && score < 60) return GOOD;
    return i18n::tr(score >= 60 ? "Excellent" : score > -20 ? "Mixed" : score > -60 ? "Poor" : "Damaged");
}
std::string signedScore(int score) { return (score > 0 ? "+" : "") + std::to_string(score); }

void account(Browser& browser, Group& layer) {
    page(browser, layer, "Your Goggle account", [&](Group& content, double width) {
        double y = face(browser, content, width);
        int score = reputation::store::reputation(browser.db(), browser.who()).score;
        y = row(content, y - 12, width,
                {.title = "Your reputation",
                 .subtitle = word(score) + " (" + signedScore(score) + ")",
                 .onTap = [&browser] { browser.openPage({.kind = BrowserPage::REPUTATION}); }});
        y = row(content, y, width,
                {.title = "Trends",
                 .subtitle = "How much people search for you and the artists",
                 .onTap = [&browser] { browser.openPage({.kind = BrowserPage::TRENDS}); }});
        y = yourAds(browser, content, look::divider(content, y, width), width);
        y = followed(browser, content, y, width);
        y = marked(browser, content, y, width);
        return searched(browser, content, y, width);
    });
}

// ---- reputation

static double prTeam(Browser& browser, Group& content, double y, double width,
                     const reputation::store::PrState& pr) {
    y = look::section(content, y, "PR");
    int now = store::now(browser.db(), browser.who());
    if (pr.active)
        return note(content, y, width,
                    "Your PR team is working: the bad stories count half for " +
                        weeks(pr.untilAbs - now, " more week.", " more weeks."),
                    look::INK);
    y = note(content, y, width,
             "A PR team pushes the bad stories down for " + std::to_string(reputation::model::PR_WEEKS) +
                 " weeks: they count half. It does not answer a scandal.",
             look::INK);
    if (!pr.ready)
        return note(content, y, width,
                    "Your PR team can start again in " + weeks(pr.readyAbs - now, " week.", " weeks."));
    look::button(content, look::MARGIN, y + 4, "Hire PR · $" + comma(pr.cost),
                 {.primary = true,
                  .onTap =
                      [&browser] {
                          Outcome hired = reputation::store::hirePR(browser.db(), browser.who());
                          browser.render();
                          browser.say(hired);
                          kit::holdForAnswer();
                      },
                  .height = 40});
    return y + 60;
}

void reputation(Browser& browser, Group& layer) {
    page(browser, layer, "Your reputation", [&](Group& content, double width) {
        constexpr double SIDE = 36;
        reputation::store::Reputation now = reputation::store::reputation(browser.db(), browser.who());
        Color color = colorOf(now.score);
        look::text(content, signedScore(now.score), width / 2, 20,
                   {.size = 52, .color = color, .semi = true, .anchorX = 0.5, .name = true});
        look::text(content, word(now.score), width / 2, 86, {.size = 18, .semi = true, .anchorX = 0.5});
        double bar = width - 2 * SIDE, y = 132;
        kit::rect(content, SIDE, y, bar, 8, look::FIELD, 4);
        Ref<Circle> marker = content.add<Circle>(9);
        marker->x = SIDE + bar * (now.score + 100) / 200;
        marker->y = y + 4;
        marker->fill = color;
        marker->stroke = engine::Stroke{.paint = look::WHITE, .width = 3};
        look::text(content, "-100", SIDE, y + 18, {.size = 11, .color = look::GREY});
        look::text(content, "+100", width - SIDE, y + 18, {.size = 11, .color = look::GREY, .anchorX = 1});
        y += 52;
        y = look::fact(content, y, width, "Good stories (48 weeks)", std::to_string(now.good));
        y = look::fact(content, y, width, "Bad stories (48 weeks)", std::to_string(now.bad));
        y = look::fact(content, y, width, "Open scandals", std::to_string(now.open));
        y = note(content, y + 6, width, "Newer stories count more. Answer a scandal from WELLBEING to close it.");

        y = look::section(content, look::divider(content, y, width), "What it changes");
        y = look::fact(content, y, width, "Brand deals",
                       "offers come x" + functions::fixed(reputation::model::offerFactor(now.score), 2) +
                           " as often");
        y = look::fact(content, y, width, "Morality clauses",
                       reputation::model::moralsAllowed(now.score) ? "brands will still sign one"
                                                                   : "no brand will sign one now");
        std::string buzz = functions::fixed(std::abs(reputation::model::buzzShift(now.score)) * 100, 0);
        y = look::fact(content, y, width, "Award juries", (now.score >= 0 ? "+" : "-") + buzz + "% buzz");
        return prTeam(browser, content, look::divider(content, y + 6, width), width, now.pr);
    });
}

// ---- ads

void promote(Browser& browser, Group& layer, BrowserPage& record) {
    page(browser, layer, "Promote on Goggle", [&](Group& content, double width) {
        constexpr double CARD = 60, PITCH = 70;
        constexpr Color PALE{0.92, 0.95, 1}, DARK{0.1, 0.11, 0.13}, DIM{0.36, 0.38, 0.42}, RISE{0.1, 0.52, 0.26};
        db::Connection& db = browser.db();
        int who = browser.who();
        std::string title =
            db.value<std::string>("SELECT title FROM songs WHERE who = ? AND id = ?", who, record.id);
        double inner = width - 2 * look::MARGIN, y = 20;
        y += look::text(content, title.empty() ? "?" : title, look::MARGIN, y,
                        {.size = 24, .width = inner, .name = true})
                 ->height() +
             10;
        y = note(
            content, y, width,
            "Your song shows first, marked Sponsored, when people search for it, you or its genre. The streams it "
            "brings come on top of your other promotion.");
        y = look::section(content, y + 8, "Budget a week");
        for (int tier = 1; tier <= int(model::AD_TIERS.size()); tier++) {
            const model::AdTier& ad = *model::tier(tier);
            bool chosen = record.tier == tier;
            Ref<Rect> card = kit::rect(content, look::MARGIN, y, inner, CARD, chosen ? PALE : look::WHITE, 12);
            card->stroke = engine::Stroke{.paint = chosen ? look::BLUE : look::LINE, .width = chosen ? 2.0 : 1.0};
            look::text(content, ad.name, look::MARGIN + 14, y + 10, {.size = 15, .color = DARK, .semi = true});
            look::text(content,
                       "$" + comma(store::adPrice(db, who, tier, 1)) + " a week · about " +
                           short3(double(ad.reach)) + " people",
                       look::MARGIN + 14, y + 33, {.size = 12.5, .color = DIM, .fit = inner - 28});
            look::text(content, "+" + functions::percent(ad.lift) + " streams", width - look::MARGIN - 14, y + 18,
                       {.size = 13.5, .color = RISE, .semi = true, .anchorX = 1, .anchorY = 0.5});
            kit::onTap(card, [&browser, &record, tier] {
                record.tier = tier;
                browser.render();
            });
            y += PITCH;
        }
        y = look::section(content, y + 8, "How long");
        double x = look::MARGIN;
        for (int length : model::AD_WEEKS)
            x += 10 + look::button(content, x, y, std::to_string(length) + " weeks",
                                   {.primary = record.weeks == length, .onTap = [&browser, &record, length] {
                                        record.weeks = length;
                                        browser.render();
                                    }});
        y += 54;
        int64_t cash = career::record(db, who).cash;
        y = look::fact(content, y, width, "Total",
                       "$" + comma(store::adPrice(db, who, record.tier, record.weeks)) + "  (you have $" +
                           short3(double(cash)) + ")");
        Outcome able = store::adCheck(db, who, record.id);
        if (!able) return note(content, y + 8, width, able.message, look::RED);
        look::button(content, look::MARGIN, y + 8, "Start ad",
                     {.primary = true,
                      .onTap =
                          [&browser, &record] {
                              Outcome bought =
                                  store::buyAd(browser.db(), browser.who(), record.id, record.tier, record.weeks);
                              if (bought) browser.closePage();
                              browser.say(bought);
                              kit::holdForAnswer();
                          },
                      .height = 40});
        return y + 64;
    });
}

// ---- trends

static double compared(Browser& browser, Group& content, double y, double width, BrowserPage& record) {
    constexpr double HEIGHT = 150;
    std::vector<look::Series> lines;
    for (size_t i = 0; i < record.compare.size(); i++)
        lines.push_back(
            {store::series(browser.db(), browser.who(), record.compare[i], record.range), look::SERIES[i % 3]});
    look::chart(content, look::MARGIN, y, width - 2 * look::MARGIN - 18, HEIGHT, lines);
    y += HEIGHT + 22;
    for (size_t i = 0; i < record.compare.size(); i++) {
        Ref<Circle> dot = content.add<Circle>(5);
        dot->x = look::MARGIN + 5;
        dot->y = y + 10;
        dot->fill = lines[i].color;
        look::text(content, record.compare[i].name + "  " + std::to_string(int(lines[i].values.back())),
                   look::MARGIN + 20, y, {.size = 15, .fit = width - 140, .name = true});
        if (i > 0) {
            look::text(content, "Remove", width - look::MARGIN, y + 1,
                       {.size = 13.5, .color = look::RED, .anchorX = 1});
            look::hit(content, width - 90, y - 6, 90, 32, [&browser, &record, i] {
                record.compare.erase(record.compare.begin() + ptrdiff_t(i));
                browser.render();
            });
        }
        y += 32;
    }
    return y;
}

void trends(Browser& browser, Group& layer, BrowserPage& record) {
    page(browser, layer, "Trends", [&](Group& content, double width) {
        constexpr size_t MOST = 3, GENRES = 8;
        store::Trends now = store::trends(browser.db(), browser.who());
        if (!now.abs) return note(content, 28, width, "Trends fill in as the weeks go by. Come back next week.");
        if (record.compare.empty()) record.compare.push_back({"me", 0, browser.playerName()});
        double x = look::MARGIN, y = 20;
        for (int range : {12, 48})
            x += 10 + look::button(content, x, y, std::to_string(range) + " weeks",
                                   {.primary = record.range == range, .onTap = [&browser, &record, range] {
                                        record.range = range;
                                        browser.render();
                                    }});
        y = compared(browser, content, y + 60, width, record);

        y = look::section(content, look::divider(content, y + 6, width), "Most searched this week");
        for (const store::Trends::Searched& searched : now.names) {
            bool mine = searched.kind == "me";
            store::Name name{searched.kind, searched.ref, mine ? browser.playerName() : searched.name};
            bool there = std::ranges::any_of(record.compare, [&](const store::Name& each) {
                return each.kind == name.kind && each.ref == name.ref;
            });
            kit::Handler compare;
            if (!there && record.compare.size() < MOST)
                compare = [&browser, &record, name] {
                    record.compare.push_back(name);
                    browser.render();
                };
            y = row(content, y, width,
                    {.title = name.name,
                     .subtitle = "Interest " + std::to_string(searched.value) + (mine ? " · you" : ""),
                     .name = true,
                     .action = "Compare",
                     .onAction = std::move(compare)});
        }
        y = look::section(content, look::divider(content, y + 10, width), "Genres");
        if (now.genres.size() > GENRES) now.genres.resize(GENRES);
        for (const store::Trends::Genre& genre : now.genres) {
            std::string change = genre.change > 0   ? "Rising +" + std::to_string(genre.change)
                                 : genre.change < 0 ? "Falling " + std::to_string(genre.change)
                                                    : "Steady";
            y = row(content, y, width,
                    {.title = look::capital(genre.name),
                     .subtitle = "Interest " + std::to_string(genre.value) + " · " + change});
        }
        return y;
    });
}

} // namespace game::goggle::pages
