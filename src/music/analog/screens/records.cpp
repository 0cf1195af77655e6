// RECORD STORE: what was sold, on which formats, and what the next albums are pressed on.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/analog/look.h"
#include "music/analog/strings.h"
#include "music/discography/store.h"
#include "music/era/history.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/statkit.h"

#include <cmath>

namespace game::analog {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Records : public Scene {
    store::RecordsOverview records;

    void create(const Params&) override {
        records = store::records(db(), who());
        page::backdrop(view());
        double top =
            page::header(view(), strings::RECORDS,
                         {.onBack = [this] { leaveTo("socialmedia"); },
                          .subtitle = i18n::english("# {unit|units} sold this week",
                                                    functions::comma(records.week.singles + records.week.albums))});
        page::scroll(view(), top, [this](Group& content, double width) { return draw(content, width); });
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        const store::Sales &week = records.week, &all = records.allTime;
        std::vector<look::Tile> formats;
        for (size_t i = 0; i < known(); i++)
            formats.push_back(
                {strings::FORMATS.at(i), functions::comma(week.units[i]),
                 numbers::short_(double(all.units[i])) + " " + engine::utf8::lower(strings::ALL_TIME.in()),
                 look::FORMATS[i], look::FORMAT_PICTURES[i]});
        double y = look::tiles(content, 0, width, formats);
        y = look::tiles(
            content, y, width,
            {{strings::THIS_WEEK, functions::dollars(week.earned),
              functions::comma(week.albums) + " LP · " + functions::comma(week.singles) + " 7\"", color::good},
             {strings::ALL_TIME, functions::dollars(all.earned),
              i18n::english("# {unit|units}", functions::comma(all.albums + all.singles)), color::gold}});
        y = market(content, y, width);
        y = look::title(content, y, strings::YOUR_RELEASES);
        std::vector<discography::store::Single> singles = discography::store::singles(db(), who());
        if (records.albums.empty() && singles.empty()) y = look::hint(content, y, width, strings::NOTHING);
        for (const auto& album : records.albums)
            y = sold(content, y, width, covers::album(album.id), album.name, std::to_string(album.year),
                     album.sales);
        if (!singles.empty()) // the shops count them together
            y = sold(content, y, width, covers::single(singles.front().id), strings::SINGLES,
                     i18n::format("# released", singles.size()), all.singles);
        y = look::title(content, y, strings::PRESS);
        y = look::hint(content, y, width, strings::PRESS_INFO);
        std::vector<store::Unreleased> next = store::unreleased(db(), who());
        if (next.empty()) y = look::hint(content, y, width, strings::NO_UNRELEASED);
        for (const store::Unreleased& record : next) y = pressing(content, y, width, record);
        return y;
    }

    // Formats, the newest last: nobody has heard of a CD before 1983.
    size_t known() const { return records.mix.size() - (records.year < era::history::LAUNCH.cd ? 1 : 0); }

    double market(Group& content, double y, double width) {
        constexpr double INSET = 16, ROW = 30;
        double height = 74 + double(known()) * ROW;
        kit::surface(content, 0, y, width, height, {.paint = color::surfaceRaised});
        Ref<engine::Label> index =
            kit::label(content, std::to_string(std::lround(records.index * 100)) + "% " + strings::MARKET,
                       width - INSET, y + 22, {.size = 12, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        kit::shrink(kit::label(content, strings::MIX(records.year), INSET, y + 22,
                               {.font = font::black, .size = 14, .anchorY = 0.5}),
                    width - 2 * INSET - index->width() - 10, 9);
        std::vector<statkit::SharePart> parts;
        for (size_t i = 0; i < records.mix.size(); i++)
            parts.push_back({strings::FORMATS.at(i), records.mix[i], look::FORMATS[i]});
        statkit::share(content, INSET, y + 40, width - 2 * INSET, parts, {.height = 14, .legend = false});
        double line = y + 66;
        for (size_t i = 0; i < known(); i++, line += ROW) {
            kit::label(content, strings::FORMATS.at(i), INSET, line + ROW / 2,
                       {.font = font::semi, .size = 12, .anchorY = 0.5});
            kit::label(content, std::to_string(std::lround(records.mix[i] * 100)) + "%", width - INSET,
                       line + ROW / 2,
                       {.font = font::black, .size = 12, .color = look::FORMATS[i], .anchorX = 1, .anchorY = 0.5});
            kit::progressBar(content, INSET + 84, line + ROW / 2 - 3, width - 2 * INSET - 84 - 46, 6,
                             records.mix[i], look::FORMATS[i]);
        }
        return y + height + page::GAP;
    }

    static double sold(Group& content, double y, double width, const std::string& cover, const std::string& name,
                       const std::string& line, int64_t count) {
        constexpr double HEIGHT = 72;
        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        page::cover(content, cover, 10, y + 10, 52);
        Ref<engine::Label> units = kit::label(
            content, i18n::english("# {unit|units}", numbers::short_(double(count))), width - 16, y + HEIGHT / 2,
            {.font = font::semi, .size = 13, .color = color::gold, .anchorX = 1, .anchorY = 0.5});
        engine::fitText(
            kit::label(content, i18n::named(name), 76, y + 25, {.font = font::black, .size = 15, .anchorY = 0.5}),
            {.width = width - 104 - units->width(), .smallest = 11, .ending = "…"});
        kit::label(content, line, 76, y + 48,
                   {.font = font::semi, .size = 12, .color = color::textDim, .anchorY = 0.5});
        return y + HEIGHT + page::GAP;
    }

    double pressing(Group& content, double y, double width, const store::Unreleased& record) {
        return look::pressing(content, y, width, i18n::named(record.name),
                              record.kind == "album" ? "Album" : "Single", record, store::formatsOf(records.year),
                              [this, record](size_t format) {
                                  if (store::toggleFormat(db(), who(), record.kind, record.id, format)) reload();
                              });
    }
};

const scenes::Entry<Records> entry("records");

} // namespace
} // namespace game::analog
