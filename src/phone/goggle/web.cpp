// The papers' sections, charts, award nights, reviews and photos.
#include "phone/goggle/web.h"
#include "core/db/connection.h"

#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/awards/catalog.h"
#include "music/charts/data.h"
#include "phone/goggle/cards.h"
#include "phone/goggle/webdata.h"

namespace game::goggle::web {

namespace kit = ui::kit;
namespace font = ui::theme::font;
using news::sites::Page;
using news::sites::Story;

static constexpr Color REVIEW_RED{0.92, 0.2, 0.2};
static constexpr double SIDE = look::MARGIN;

double heading(Group& content, double y, const std::string& text, Color color) {
    look::text(content, text, SIDE, y, {.size = 21, .color = color, .font = look::black()});
    return y + 34;
}

static double storyList(Browser& browser, Group& content, double y, double width,
                        const std::vector<std::string_view>& kinds) {
    constexpr int STORIES = 12;
    constexpr double LEAST = 86, PICTURE = 64;
    std::vector<Story> all = frame::newestOf(browser, kinds, STORIES);
    if (all.empty()) return look::paragraph(content, y + 12, width, "No stories here yet.", {.color = look::GREY});
    for (const Story& story : all) {
        look::picture(content, width - SIDE - PICTURE, y + 11, PICTURE, PICTURE, story.kind, 1, 10);
        double inner = width - 2 * SIDE - PICTURE - 14;
        double text =
            look::text(content, story.headline, SIDE, y + 12, {.size = 15.5, .semi = true, .width = inner})
                ->height();
        look::text(content, look::date(story.year, story.week), SIDE, y + 18 + text,
                   {.size = 12, .color = look::GREY});
        double height = std::max(LEAST, text + 46);
        look::hit(content, 0, y, width, height, [&browser, id = story.id] { browser.openPage({.id = id}); });
        look::rule(content, y + height, width, SIDE);
        y += height + 1;
    }
    return y;
}

// ---- charts

static double chart(Browser& browser, Group& content, double y, double width, const char* title,
                    charts::data::Kind kind, size_t places) {
    constexpr double ROW = 54;
    using charts::data::Move;
    y = heading(content, y, title);
    std::vector<charts::data::ChartRow> rows = charts::data::chart(browser.db(), browser.who(), kind);
    if (rows.empty())
        return look::paragraph(content, y, width, "The chart is published at the end of the week.",
                               {.color = look::GREY});
    if (rows.size() > places) rows.resize(places);
    for (const auto& row : rows) {
        double middle = y + ROW / 2;
        look::text(content, std::to_string(row.position), SIDE + 16, middle,
                   {.size = 20,
                    .color = row.player ? REVIEW_RED : look::INK,
                    .anchorX = 0.5,
                    .anchorY = 0.5,
                    .font = look::black()});
        double inner = width - 2 * SIDE - 48 - 96;
        look::text(content, row.title, SIDE + 48, y + 9, {.size = 15, .semi = true, .fit = inner, .name = true});
        look::text(content, row.artist, SIDE + 48, y + 29,
                   {.size = 12.5, .color = look::GREY, .fit = inner, .name = true});
        std::string move = row.move == Move::NEW       ? "NEW"
                           : row.move == Move::REENTRY ? "RE"
                                                       : "LW " + (row.last ? std::to_string(row.last) : "-");
        bool rises = row.move == Move::NEW || row.move == Move::UP;
        look::text(content, move, width - SIDE, y + 10,
                   {.size = 12, .color = rises ? look::GREEN : look::GREY, .semi = true, .anchorX = 1});
        look::text(content,
                   "Peak " + std::to_string(row.peak ? row.peak : row.position) + " · " +
                       std::to_string(row.weeks ? row.weeks : 1) + " wk",
                   width - SIDE, y + 29, {.size = 11, .color = look::GREY, .anchorX = 1});
        look::rule(content, y + ROW, width, SIDE);
        y += ROW + 1;
    }
    return y + 24;
}

static double awardNights(Browser& browser, Group& content, double y, double width) {
    constexpr size_t WINNERS = 4;
    double top = y;
    for (const auto& ceremony : awards::catalog::ceremonies()) {
        auto card = store::card::awards(browser.db(), browser.who(), ceremony.id);
        if (!card || !card->year || card->winners.empty()) continue;
        y = heading(content, y, card->name + " " + std::to_string(card->year));
        for (size_t i = 0; i < std::min(WINNERS, card->winners.size()); i++) {
            const auto& winner = card->winners[i];
            double inner = width - 2 * SIDE;
            look::text(content, winner.category, SIDE, y, {.size = 11.5, .color = look::GREY, .fit = inner});
            look::text(content, winner.title.empty() ? winner.artist : winner.title + " · " + winner.artist, SIDE,
                       y + 17, {.size = 15, .semi = true, .fit = inner, .name = true});
            y += 46;
        }
        y += 14;
    }
    if (y > top) return y;
    return look::paragraph(content, y, width, "No ceremonies yet this year. Winners appear here after each show.",
                           {.color = look::GREY});
}

// ---- reviews

static void score(Group& content, double x, double y, double size, double value) {
    Color color = value >= webdata::BEST_NEW_MUSIC ? REVIEW_RED : look::INK;
    Ref<Rect> badge = kit::rect(content, x, y, size, size, look::CARD, size * 0.18);
    badge->stroke = engine::Stroke{.paint = color, .width = size > 50 ? 3.0 : 2.0};
    look::text(content, functions::fixed(value, 1), x + size / 2, y + size / 2,
               {.size = size * 0.42, .color = color, .anchorX = 0.5, .anchorY = 0.5, .font = look::black()});
}

static double reviewList(Browser& browser, Group& content, double y, double width, bool best) {
    constexpr double BADGE = 44;
    y = heading(content, y, best ? "Best New Music" : "Album Reviews", best ? REVIEW_RED : look::INK);
    std::vector<webdata::AlbumReview> all = webdata::reviews(browser.db(), browser.who());
    if (best) std::erase_if(all, [](const webdata::AlbumReview& review) { return !review.best(); });
    if (all.empty())
        return look::paragraph(content, y, width,
                               best ? "Nothing has earned the badge lately." : "No albums reviewed yet.",
                               {.color = look::GREY});
    for (const webdata::AlbumReview& review : all) {
        double height = review.best() ? 78 : 66, left = SIDE + BADGE + 14, inner = width - left - SIDE;
        score(content, SIDE, y + (height - BADGE) / 2, BADGE, review.score);
        look::text(content, review.title, left, y + 13, {.size = 16, .semi = true, .fit = inner, .name = true});
        std::string by = review.artist + (review.year > 0 ? " · " + std::to_string(review.year) : "");
        look::text(content, by, left, y + 35, {.size = 12.5, .color = look::GREY, .fit = inner, .name = true});
        if (review.best())
            look::text(content, "BEST NEW MUSIC", left, y + 55,
                       {.size = 10.5, .color = REVIEW_RED, .font = font::bold});
        BrowserPage page{
            .kind = BrowserPage::REVIEW, .site = "pitchfolk", .id = review.album.id, .mine = review.album.mine};
        look::hit(content, 0, y, width, height, [&browser, page] { browser.openPage(page); });
        look::rule(content, y + height, width, SIDE);
        y += height + 1;
    }
    return y;
}

static double reviewPage(Browser& browser, Group& content, double y, double width, const BrowserPage& page) {
    constexpr double BADGE = 70;
    auto review = webdata::review(browser.db(), browser.who(), {page.mine, page.id});
    if (!review) return storyList(browser, content, y, width, {"release"});
    if (review->best()) {
        look::text(content, "BEST NEW MUSIC", SIDE, y, {.size = 13, .color = REVIEW_RED, .font = font::bold});
        y += 26;
    }
    double inner = width - 2 * SIDE;
    look::text(content, review->artist, SIDE, y, {.size = 15, .color = look::GREY, .fit = inner, .name = true});
    y += 24;
    y += look::text(content, review->title, SIDE, y,
                    {.size = 30, .width = inner, .font = look::black(), .name = true})
             ->height();
    y += 18;
    score(content, SIDE, y, BADGE, review->score);
    look::text(content, i18n::format("By #", review->writer), SIDE + BADGE + 16, y + 16,
               {.size = 15, .semi = true});
    if (review->year > 0)
        look::text(content, std::to_string(review->year), SIDE + BADGE + 16, y + 38,
                   {.size = 13, .color = look::GREY});
    y += BADGE + 24;
    for (const std::string& paragraph : review->paragraphs)
        y = look::paragraph(content, y, width, paragraph, {.size = 16.5}) + 6;
    return y;
}

static double photos(Browser& browser, Group& content, double y, double width) {
    constexpr int PHOTOS = 10;
    constexpr double GAP = 8;
    y = heading(content, y, "Photos");
    std::vector<Story> all = frame::newestOf(browser, {"scandal", "beef", "life"}, PHOTOS);
    if (all.empty()) return look::paragraph(content, y, width, "No photos yet.", {.color = look::GREY});
    double size = (width - 2 * SIDE - GAP) / 2;
    for (size_t i = 0; i < all.size(); i++) {
        const Story& story = all[i];
        double x = SIDE + double(i % 2) * (size + GAP), top = y + double(i / 2) * (size + GAP);
        Ref<Rect> tile = kit::rect(content, x, top, size, size, look::WHITE, 6);
        tile->fill = engine::Gradient{look::tone(story.kind, look::RED),
                                      {0.08, 0.08, 0.1},
                                      story.id % 2 ? engine::Toward::DOWN : engine::Toward::RIGHT};
        look::text(content, "EXCLUSIVE", x + 10, top + 10,
                   {.size = 11, .color = {1, 0.85, 0.1}, .font = look::black()});
        Ref<Label> headline =
            look::text(content, story.headline, x + 10, top + size - 10,
                       {.size = 13, .color = look::WHITE, .width = size - 20, .anchorY = 1, .font = font::bold});
        engine::fitText(headline, {.height = size - 44, .smallest = 9, .step = 0.5, .ending = "…"});
        kit::onTap(tile, [&browser, id = story.id] { browser.openPage({.id = id}); });
    }
    return y + double((all.size() + 1) / 2) * (size + GAP);
}

static double section(Browser& browser, Group& content, double y, double width, const BrowserPage& page) {
    const auto* paper = news::sites::get(page.site);
    news::sites::SiteSection section = news::sites::section(*paper, page.view);
    double top = y + 20;
    switch (section.page) {
    case Page::CHARTS:
        top = chart(browser, content, top, width, "The Hot 100", charts::data::Kind::SONGS, 20);
        return chart(browser, content, top, width, "The Billbored 200", charts::data::Kind::ALBUMS, 10);
    case Page::AWARDS: return awardNights(browser, content, top, width);
    case Page::REVIEWS: return reviewList(browser, content, top, width, false);
    case Page::BEST_NEW_MUSIC: return reviewList(browser, content, top, width, true);
    case Page::PHOTOS: return photos(browser, content, top, width);
    case Page::STORIES: break;
    }
    return storyList(browser, content, y + 12, width, section.kinds);
}

double draw(Browser& browser, Group& content, double y, double width, const BrowserPage& page) {
    if (page.kind == BrowserPage::SECTION) return section(browser, content, y, width, page);
    if (page.kind == BrowserPage::REVIEW) return reviewPage(browser, content, y + 24, width, page);
    if (page.site == "fanthread") return fanthread(browser, content, y, width, page);
    if (page.site == "ticketbooth") return ticketbooth(browser, content, y, width, page);
    if (page.site == "streamstats") return streamstats(browser, content, y, width, page);
    return versed(browser, content, y, width, page);
}

} // namespace game::goggle::web
