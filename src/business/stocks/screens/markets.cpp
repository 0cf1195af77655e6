// The tabs Markets and Activity: all that is traded, by sector and kind, and everything that the player ever did.
#include "business/stocks/app.h"
#include "business/stocks/strings.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"

#include <algorithm>
#include <map>

namespace game::stocks {

using namespace ui;
namespace color = look::color;
namespace font = look::font;

double Vevedizir::markets(Group& content, double width) {
    constexpr double ROW = 58;
    std::vector<store::Quote> quotes = store::quotes(db(), who());
    auto change = [](const store::Quote& each) { return each.price.change(); };
    int year = week::state::stored(db(), who()).year;
    double y = look::heading(content, strings::INDICES, 2, width);

    double third = (width - 16) / 3, x = 0;
    for (const char* ticker : {"STAR", "TUNE", "CHIP", "MDIA", "SHOP"}) {
        auto index = std::ranges::find(quotes, ticker, [](const store::Quote& each) { return each.inst.ticker; });
        if (index == quotes.end() || x > width - third + 1) continue;
        Color tint = look::trend(change(*index));
        Ref<Rect> ground = kit::rect(content, x, y, third, 96, color::card, 14);
        look::text(content, ticker, x + 12, y + 17, {.font = font::bold, .size = 13});
        std::vector<double> closes;
        for (const store::Point& close : store::history(db(), who(), ticker, 24)) closes.push_back(close.value);
        look::spark(content, x + 12, y + 30, third - 24, 28, closes, tint);
        double room = third - 24;
        look::text(content, look::price(index->price.now), x + 12, y + 70,
                   {.font = font::bold, .size = 12, .fit = room});
        look::text(content, look::percent(change(*index)), x + 12, y + 85,
                   {.font = font::bold, .size = 11, .color = tint, .fit = room});
        kit::onTap(ground, [this, ticker] {
            kit::haptic();
            show(ticker);
        });
        x += third + 8;
    }

    std::map<Sector, std::pair<double, int>> sums;
    for (const store::Quote& each : quotes)
        if (each.inst.kind != Kind::BOND && each.inst.sector != Sector::INDEX) {
            sums[each.inst.sector].first += change(each);
            sums[each.inst.sector].second++;
        }
    std::vector<std::pair<double, Sector>> sectors;
    for (auto [sector, sum] : sums) sectors.push_back({sum.first / sum.second, sector});
    std::ranges::stable_sort(sectors, std::ranges::greater(), [](const auto& each) { return each.first; });

    y += 96 + 24;
    if (!sectors.empty()) y = look::heading(content, strings::HEATMAP, y, width);
    double half = width / 2 - 4;
    std::optional<Sector> chosen;
    if (const Value& sector = params()["sector"]; !sector.missing()) chosen = Sector(sector.whole());
    for (size_t i = 0; i < sectors.size(); i++) {
        auto [average, sector] = sectors[i];
        double left = i % 2 ? half + 8 : 0, top = y + double(i / 2) * 70;
        double glow = 0.25 + 0.55 * std::min(1.0, std::abs(average) / 6);
        Color tint = look::trend(average);
        Ref<Rect> tile = kit::rect(content, left, top, half, 62, {tint.r * glow, tint.g * glow, tint.b * glow}, 12);
        if (sector == chosen) tile->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.9), .width = 2};
        look::text(content, look::sector(sector), left + 14, top + 22, {.font = font::bold, .fit = half - 28});
        look::text(content, look::percent(average), left + 14, top + 42,
                   {.font = font::bold, .size = 13, .color = engine::WHITE.withAlpha(0.9)});
        kit::onTap(tile, [this, sector = sector] {
            kit::haptic();
            reload({{"sector", int(sector)}});
        });
    }
    y += double((sectors.size() + 1) / 2) * 70 + 16;

    auto list = [&](const std::string& title, const std::vector<store::Quote>& rows) {
        if (rows.empty()) return;
        y = look::heading(content, title, y, width);
        for (const store::Quote& each : rows) {
            bool bond = each.inst.kind == Kind::BOND;
            Ref<Label> ticker = look::text(content, each.inst.ticker, 0, y + 20, {.font = font::bold, .size = 15});
            look::text(content, each.inst.name, 0, y + 39,
                       {.size = 12, .color = color::dim, .fit = bond ? width - 80 : width * 0.46});
            if (each.held > 0) {
                Ref<Circle> dot = content.add<Circle>(3);
                dot->x = ticker->width() + 10;
                dot->y = y + 20;
                dot->fill = color::ember;
            }
            if (bond) {
                look::text(content, functions::fixed(catalog::rate(year) * 100, 2) + "%", width, y + ROW / 2,
                           {.font = font::bold, .color = color::ember, .anchorX = 1});
            } else {
                look::text(content, look::price(each.price.now), width - 82, y + ROW / 2,
                           {.font = font::bold, .size = 13, .anchorX = 1});
                look::badge(content, change(each), width, y + ROW / 2, 70);
            }
            rowArea(content, y, width, ROW, each.inst.ticker);
            y += ROW;
            look::hairline(content, y, width, 0.06);
        }
        y += 22;
    };
    std::vector<store::Quote> moved = quotes, rows;
    std::erase_if(moved, [](const store::Quote& each) { return each.inst.kind == Kind::BOND; });
    std::ranges::stable_sort(moved, std::ranges::greater(), change);
    if (chosen) {
        std::ranges::copy_if(moved, std::back_inserter(rows),
                             [&](const store::Quote& each) { return each.inst.sector == *chosen; });
        list(look::sector(*chosen), rows);
    }
    size_t most = std::min<size_t>(3, moved.size());
    rows.assign(moved.begin(), moved.begin() + long(most));
    std::erase_if(rows, [&](const store::Quote& each) { return change(each) <= 0; });
    list(strings::GAINERS, rows);
    rows.assign(moved.rbegin(), moved.rbegin() + long(most));
    std::erase_if(rows, [&](const store::Quote& each) { return change(each) >= 0; });
    list(strings::LOSERS, rows);
    for (size_t kind = 0; kind < std::size(strings::KINDS); kind++) {
        rows.clear();
        std::ranges::copy_if(quotes, std::back_inserter(rows),
                             [&](const store::Quote& each) { return each.inst.kind == Kind(kind); });
        list(strings::KINDS[kind], rows);
    }

    std::vector<const Instrument*> upcoming;
    for (const Instrument& each : catalog::INSTRUMENTS)
        if (each.listed > year) upcoming.push_back(&each);
    std::ranges::stable_sort(upcoming, {}, &Instrument::listed);
    if (upcoming.size() > 6) upcoming.resize(6);
    if (!upcoming.empty()) y = look::heading(content, strings::UPCOMING, y, width);
    for (const Instrument* each : upcoming) {
        Ref<Label> when = look::text(content, strings::LISTS_IN(std::to_string(each->listed)), width, y + 16,
                                     {.font = font::bold, .size = 13, .color = color::ember, .anchorX = 1});
        look::text(content, each->name, 0, y + 16, {.font = font::bold, .fit = width - when->width() - 12});
        y += 32;
    }
    return y;
}

double Vevedizir::activity(Group& content, double width) {
    constexpr double ROW = 62;
    std::vector<store::Line> lines = store::activity(db(), who(), 80);
    double y = look::heading(content, strings::TAB_ACTIVITY, 2, width, 30);
    if (lines.empty()) return look::paragraph(content, strings::NO_ACTIVITY, y, width, {.color = color::dim});
    for (const store::Line& line : lines) {
        bool in = line.side == "sell" || line.side == "in", out = line.side == "out";
        Color tint = in ? color::up : out ? color::down : color::ember;
        Ref<Circle> icon = content.add<Circle>(16);
        icon->x = 16;
        icon->y = y + ROW / 2;
        icon->fill = tint.withAlpha(0.18);
        look::text(content,
                   in    ? "+"
                   : out ? "×"
                         : "−",
                   16, y + ROW / 2, {.size = 16, .color = tint, .anchorX = 0.5});

        auto act =
            std::ranges::find(strings::ACTS, line.kind == "trade" ? line.side : line.kind, &strings::Act::key);
        std::string title = act == std::end(strings::ACTS) ? line.kind : std::string(act->text);
        if (!line.ticker.empty()) title += " · " + store::instrument(db(), who(), line.ticker).name;
        Ref<Label> amount = look::text(content,
                                       (in                ? "+"
                                        : line.amount > 0 ? "−"
                                                          : "") +
                                           look::money(line.amount),
                                       width, y + ROW / 2,
                                       {.font = font::bold, .color = in ? color::up : color::text, .anchorX = 1});
        double room = width - 44 - amount->width() - 10;
        look::text(content, title, 44, y + 22, {.font = font::bold, .fit = room});
        look::text(content, look::weekText(line.abs), 44, y + 41, {.size = 12, .color = color::dim});
        y += ROW;
        look::hairline(content, y, width, 0.06);
    }
    return y;
}

} // namespace game::stocks
