#include "world/world/breakdown.h"

#include "career/era.h"
#include "core/db/connection.h"
#include "core/game.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/scene/places.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/statkit.h"
#include "world/world/look.h"
#include "world/world/schema.h"
#include "world/world/store.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game::world::breakdown {

std::vector<BreakdownRow> rows(db::Connection& db, int who, std::string_view kind, int64_t id) {
    std::vector<BreakdownRow> rows;
    if (!schema::enabled) return rows;
    model::PerCountry<int64_t> sold = store::sold(db, who, kind, id);
    int64_t all = std::accumulate(sold.begin(), sold.end(), int64_t{0});
    for (size_t c = 0; c < sold.size(); c++) {
        if (sold[c] <= 0) continue;
        BreakdownRow row{.country = c, .total = sold[c], .share = double(sold[c]) / double(all)};
        if (c == catalog::US) {
            using scene::catalog::Kind;
            scene::places::Run run = scene::places::run(db, who, kind == "albums" ? Kind::ALBUMS : Kind::SONGS, id);
            row.peak = run.peak;
            row.weeks = run.weeks;
        } else if (auto stat =
                       db.row<int, int, int>("SELECT peak, weeks, number1 FROM world_stat WHERE who = ? AND "
                                             "country = ? AND kind = ? AND ref = ?",
                                             who, catalog::LIST[c].code, kind, id)) {
            std::tie(row.peak, row.weeks, row.number1) = *stat;
        }
        rows.push_back(row);
    }
    std::ranges::sort(
        rows, {}, [](const BreakdownRow& row) { return std::pair(-row.total, catalog::LIST[row.country].code); });
    return rows;
}

double card(Group& parent, double y, double width, std::string_view kind, int64_t id) {
    using namespace ui;
    namespace color = theme::color;
    namespace font = theme::font;
    constexpr size_t SHOWN = 8;
    constexpr double ROW = 44, PAD = 12, INSET = 14, FLAG = 26, MORE = 18;
    std::vector<BreakdownRow> all = rows(*globals.db, globals.Who, kind, id);
    const char* unit = kind == "albums"                                 ? "# SOLD"
                       : era::store::isAnalog(*globals.db, globals.Who) ? "# {PLAY|PLAYS}"
                                                                        : "# {STREAM|STREAMS}";
    if (all.empty()) return y;

    size_t shown = std::min(SHOWN, all.size());
    double height = double(shown) * ROW + 2 * PAD + (all.size() > shown ? MORE : 0);
    y = statkit::section(parent, y, "WHERE IT SOLD");
    kit::surface(parent, 0, y, width, height, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
    double left = INSET + FLAG + 10, line = y + PAD;
    for (size_t i = 0; i < shown; i++, line += ROW) {
        const BreakdownRow& row = all[i];
        const catalog::Country& country = catalog::LIST[row.country];
        look::flag(parent, row.country, INSET + FLAG / 2, line + 17, FLAG);
        Ref<Label> name = kit::label(parent, catalog::name(std::string(country.code)), left, line + 10,
                                     {.font = font::semi, .size = 13, .anchorY = 0.5});
        kit::shrink(name, width * 0.45, 9);
        std::string record = "NOT CHARTED";
        if (row.peak > 0) {
            record = "#" + std::to_string(row.peak) + " BEST";
            if (row.weeks > 0) record += " · " + std::to_string(row.weeks) + (row.weeks == 1 ? " WEEK" : " WEEKS");
        }
        kit::label(parent, functions::percent(row.share), width - INSET, line + 10,
                   {.font = font::black, .size = 15, .anchorX = 1, .anchorY = 0.5});
        Ref<Label> total =
            kit::label(parent, i18n::english(unit, numbers::short_(double(row.total))), width - INSET, line + 25,
                       {.font = font::medium, .size = 10, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        kit::shrink(kit::label(parent, record, left, line + 25,
                               {.font = font::medium, .size = 10, .color = color::textDim, .anchorY = 0.5}),
                    width - INSET - total->width() - 8 - left, 7, 0.5);
        double track = width - 2 * INSET;
        kit::rect(parent, INSET, line + 36, track, 3, color::fill, 1.5);
        kit::rect(parent, INSET, line + 36, track * std::max(0.01, row.share), 3, page::accent::teal, 1.5);
    }
    if (all.size() > shown)
        kit::label(parent, "+" + std::to_string(all.size() - shown) + " MORE", width / 2, line + MORE / 2,
                   {.font = font::semi, .size = 10, .color = color::textDim, .centred = true});
    return y + height + page::GAP;
}

} // namespace game::world::breakdown
