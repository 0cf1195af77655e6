// GENRE MARKET: how all listening is split between the genres, what moves it, and what it does to the player.
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/time/calendar.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/era/dynamics.h"
#include "music/era/store.h"
#include "music/era/strings.h"
#include "progress/sandbox/schema.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/statkit.h"

#include <algorithm>
#include <cmath>

namespace game::era {

namespace {

using namespace ui;
using genres::LIST;
using model::Shares;
namespace color = theme::color;
namespace font = theme::font;
constexpr double INSET = 14, GAP = page::GAP;

std::string percent(double share) { return functions::fixed(share * 100, 1) + "%"; }
std::string times(double factor) { return "x" + functions::fixed(factor, 2); }
Color colorOf(std::string_view genre) { return statkit::GENRE_COLORS.at(std::string(genre)); }
Color colorOf(double factor) { return factor > 0.995 ? color::good : color::bad; } // as `times` rounds it

void dot(Group& parent, double x, double y, Color tint) {
    Ref<Circle> dot = parent.add<Circle>(5);
    dot->x = x;
    dot->y = y;
    dot->fill = tint;
}

Ref<Label> text(Group& parent, const std::string& words, double x, double y, const char* font, double size,
                Color tint = color::text, double anchorX = 0) {
    return kit::label(parent, words, x, y,
                      {.font = font, .size = size, .color = tint, .anchorX = anchorX, .anchorY = 0.5});
}

class GenreMarket : public Scene {
    int year = model::DEFAULT_YEAR, week = 1;
    Shares now{}, before{};
    std::vector<store::ShareSnapshot> history;

    void create(const Params&) override {
        read();
        page::backdrop(view());
        std::string era = model::isAnalog(year) ? strings::SUB_ANALOG : strings::SUB_DIGITAL;
        double top = page::header(
            view(), strings::TITLE,
            {.onBack = [this] { goBack("stats_intro"); }, .subtitle = era + " · " + std::to_string(year)});
        page::scroll(view(), top, [this](Group& content, double width) {
            double y = shares(content, 0, width) + GAP;
            y = moves(content, y, width) + GAP;
            y = since(content, y, width) + GAP;
            y = decades(content, y + GAP, width) + GAP;
            return yourGenre(content, y, width) + GAP;
        });
        functions::mask(view());
    }

    void read() {
        constexpr size_t QUARTER = 4; // snapshots back
        if (career::Record me = career::record(db(), who()); me.exists()) {
            year = me.year;
            week = me.week;
        }
        now = store::shares(db(), who()).value_or(model::targetShares(model::yearFloat(year, week)));
        history = store::history(db(), who());
        before = history.empty()             ? now
                 : history.size() >= QUARTER ? history[history.size() - QUARTER].shares
                                             : history.front().shares;
    }

    double shares(Group& content, double y, double width) {
        constexpr double ROW = 42, BAR = 16;
        std::vector<size_t> order(LIST.size());
        for (size_t i = 0; i < order.size(); i++) order[i] = i;
        std::ranges::stable_sort(order, [this](size_t a, size_t b) { return now[a] > now[b]; });

        double height = 34 + BAR + 10 + ROW * double(order.size()) + 4;
        double inside = statkit::card(content, 0, y, width, height, strings::NOW);
        std::vector<statkit::SharePart> parts;
        for (size_t genre : order) parts.push_back({std::string(LIST[genre]), now[genre], colorOf(LIST[genre])});
        statkit::share(content, INSET, inside, width - 2 * INSET, parts, {.height = BAR, .legend = false});

        double middle = inside + BAR + 8 + ROW / 2;
        for (size_t genre : order) {
            const double COLUMN = std::min(168.0, width - INSET - 72); // right end of the share and its change
            double change = now[genre] - before[genre], factor = model::genreFactor(LIST[genre], now[genre]);
            bool moved = std::abs(change) > 0.0005;
            std::string mark = !moved ? "=" : change > 0 ? "▲" : "▼";
            dot(content, INSET + 5, middle, colorOf(LIST[genre]));
            Ref<Label> share =
                text(content, percent(now[genre]), COLUMN, middle - 7, font::black, 15, color::text, 1);
            kit::shrink(text(content, std::string(LIST[genre]), INSET + 18, middle, font::semi, 15),
                        COLUMN - share->width() - 6 - INSET - 18, 9, 0.5);
            text(content, mark + " " + functions::fixed(std::abs(change) * 100, 1), COLUMN, middle + 9, font::semi,
                 10,
                 !moved       ? color::textDim
                 : change > 0 ? color::good
                              : color::bad,
                 1);
            text(content, times(factor), width - INSET, middle - 7, font::bold, 15, colorOf(factor), 1);
            kit::shrink(
                text(content, strings::BOOST, width - INSET, middle + 9, font::regular, 9.5, color::textDim, 1),
                width - INSET - COLUMN - 8, 7, 0.5);
            middle += ROW;
        }
        return y + height;
    }

    double moves(Group& content, double y, double width) {
        auto moves = active();
        double room = width - 2 * INSET - 18, line = 0; // as high as the longest headline
        std::vector<std::string> headlines;
        for (const dynamics::GenreMove& move : moves) {
            headlines.push_back(i18n::format(std::string(dynamics::headline(move)), i18n::tr(move.genre),
                                             i18n::tr(std::string(dynamics::cause(move)))));
            line = std::max(line, engine::measure(headlines.back(), {font::semi, 13, room}).height);
        }
        const double ROW = 26 + std::max(16.0, line);
        double height = 34 + ROW * std::max<double>(1, double(moves.size())) + 6;
        double middle = statkit::card(content, 0, y, width, height, "WHAT MOVES THE MARKET") + ROW / 2 - 2;
        if (moves.empty()) {
            std::string mode = sandbox::schema::market(db(), who());
            kit::label(content,
                       mode == "frozen"    ? "Frozen in your sandbox: the shares stay as you set them."
                       : mode == "history" ? "History mode: the market drifts with music history."
                                           : "A calm market: history and this week's hits set the shares.",
                       INSET, middle - 2, {.size = 13, .width = width - 2 * INSET, .anchorY = 0.5});
            return y + height;
        }
        for (const dynamics::GenreMove& move : moves) {
            Color tint = move.boom ? color::good : color::bad;
            int left = dynamics::weeksLeft(move, time::calendar::absWeek(year, week));
            dot(content, INSET + 5, middle, colorOf(move.genre));
            kit::label(content, headlines[size_t(&move - moves.data())], INSET + 18, middle - 8,
                       {.font = font::semi, .size = 13, .width = room, .anchorY = 0.5});
            // Its releases are worth what its size says, and a slump may begin high above the usual one.
            int genre = genres::indexOf(move.genre);
            double size = genre < 0 ? 1 : model::genreFactor(move.genre, now[size_t(genre)]);
            std::string still = move.boom && size < 1    ? strings::STILL_SMALL(left)
                                : !move.boom && size > 1 ? strings::STILL_BIG(left)
                                                         : i18n::format("# {week|weeks} left", left);
            kit::shrink(text(content, (move.boom ? "▲ " : "▼ ") + still, INSET + 18, middle + ROW / 2 - 12,
                             font::medium, 11, tint),
                        room, 8, 0.5);
            middle += ROW;
        }
        return y + height;
    }
    std::vector<dynamics::GenreMove> active() {
        if (!db().has("genre_move")) return {};
        return db().rows<dynamics::GenreMove>("SELECT id, genre, kind = 'boom', strength, startAbs, length, cause "
                                              "FROM genre_move WHERE who = ? ORDER "
                                              "BY startAbs DESC, id DESC",
                                              who());
    }

    double since(Group& content, double y, double width) {
        constexpr double CHART = 118;
        if (history.size() < 2) {
            double inside = statkit::card(content, 0, y, width, 68, strings::SINCE);
            text(content, strings::NO_HISTORY, INSET, inside + 12, font::regular, 13);
            return y + 68;
        }
        std::vector<statkit::Series> lines;
        for (size_t genre = 0; genre < LIST.size(); genre++) {
            lines.push_back({std::string(LIST[genre]), {}, colorOf(LIST[genre])});
            for (const store::ShareSnapshot& each : history)
                lines.back().values.push_back(each.shares[genre] * 100);
        }
        // The card lies below the chart that tells its height.
        Ref<Group> card = content.add<Group>();
        double drawn = statkit::multiLine(content, INSET, y + 42, width - 2 * INSET, CHART, lines,
                                          {.zero = true,
                                           .labels = {std::to_string(time::calendar::yearOf(history.front().abs)),
                                                      std::to_string(year)},
                                           .format = [](double value) { return functions::fixed(value, 1) + "%"; }})
                           .height;
        statkit::card(card, 0, y, width, 42 + drawn + 10, strings::SINCE);
        return y + 42 + drawn + 10;
    }

    double decades(Group& content, double y, double width) {
        constexpr double ROW = 46;
        constexpr int FIRST = 1970;
        y = page::sectionHeader(content, y, strings::DECADES);
        int current = year / 10 * 10, count = std::max(1, (current - FIRST) / 10 + 1);
        kit::surface(content, 0, y, width, ROW * count,
                     {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        for (int i = 0; i < count; i++) {
            int decade = current - 10 * (count - 1 - i);
            store::Leader leader = store::leader(decade == current ? now : model::targetShares(decade + 5));
            Color tint = colorOf(leader.genre);
            double middle = y + ROW / 2;
            text(content, std::to_string(decade) + "s", INSET, middle, font::black, 15);
            dot(content, 82, middle, tint);
            Ref<Label> genre = text(content, std::string(leader.genre), 95, middle, font::semi, 15);
            Ref<Label> share =
                text(content, percent(leader.share), width - INSET, middle, font::black, 15, tint, 1);
            double left = 95 + genre->width() + 5, room = width - INSET - share->width() - 6 - left;
            if (room > 20) // not in a narrow play area
                kit::shrink(text(content, strings::LEADS, left, middle, font::regular, 13, color::textDim), room,
                            8);
            y += ROW;
            if (i + 1 < count)
                kit::rect(content, INSET, y - 0.5, width - INSET, 1, color::separator.withAlpha(0.4));
        }
        return y + GAP;
    }

    double yourGenre(Group& content, double y, double width) {
        size_t mine = size_t(std::max(0, genres::indexOf(playersGenre())));
        double share = now[mine], factor = model::genreFactor(LIST[mine], share);
        Ref<Rect> ground =
            kit::surface(content, 0, y, width, 0, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        text(content, strings::YOUR_GENRE, INSET, y + 18, font::black, 11, color::textDim);
        Ref<Label> effect =
            text(content, times(factor), width - INSET, y + 44, font::black, 22, colorOf(factor), 1);
        kit::shrink(text(content, std::string(LIST[mine]) + " · " + percent(share), INSET, y + 44, font::black, 22,
                         colorOf(LIST[mine])),
                    width - 2 * INSET - effect->width() - 10, 10);
        Ref<Label> info = kit::label(content, strings::YOUR_GENRE_INFO, INSET, y + 66,
                                     {.size = 12.5, .color = color::textDim, .width = width - 2 * INSET});
        ground->h = 66 + info->height() + INSET;
        return y + ground->h;
    }
    // What most of the player's songs are; of equals the one that got there first.
    std::string playersGenre() {
        std::string best(genres::DEFAULT);
        genres::PerGenre<int> counts{};
        int most = 0;
        for (const std::string& genre : db().rows<std::string>(
                 "SELECT genre FROM item_genre WHERE who = ? AND kind = 'song' ORDER BY rowid", who())) {
            int index = genres::indexOf(genre);
            if (index < 0 || ++counts[size_t(index)] <= most) continue;
            most = counts[size_t(index)];
            best = genre;
        }
        return best;
    }
};

const scenes::Entry<GenreMarket> genremarket("genremarket");

} // namespace
} // namespace game::era
