// The charts of every country, and the one of the whole world.
#include "career/era.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/look.h"
#include "ui/hints.h"
#include "ui/icons.h"
#include "ui/scene.h"
#include "world/world/look.h"
#include "world/world/strings.h"

namespace game::charts {

namespace {

using namespace ui;
using data::Kind;
namespace countries = world::catalog;

// Stands among the country codes in `markets` as a key of its own. It has no entry in the
// catalog's list, so code that looks up a flag or a name must check for it first.
const std::string GLOBAL = "global";

// One scene for all markets: `market` and `kind` choose the chart, and a tap on a chip or on the
// menu changes one of them and draws everything again. create() can set both from its parameters,
// which is how an artist's page finds its way back to the same chart.
class WorldCharts : public Scene {
    std::vector<std::string> markets; // the home, the world, then everybody else
    std::string market;
    Kind kind = Kind::SONGS;

    void create(const Params& params) override {
        std::string home(countries::LIST[world::store::home(db(), who())].code);
        markets = {home, GLOBAL};
        // The home country already stands first, so it is left out here and gets a single chip.
        for (const countries::Country& country : countries::LIST)
            if (country.code != home) markets.emplace_back(country.code);
        market = params["country"].text(home);
        // A code that is not on the list falls back to the home country, so one chip is always
        // selected.
        if (std::ranges::find(markets, market) == markets.end()) market = home;
        if (params["kind"].text() == "albums") kind = Kind::ALBUMS;
        draw();
        // Has to follow draw(), which clears the view and would take the card away.
        hints::card(view(), "world", world::strings::HINT_TITLE,
                    world::strings::hints(era::store::isAnalog(db(), who())));
    }

    void draw() {
        view().clear();
        look::page(view());
        double top = look::topBar(view(), [this] { leaveTo("billboard"); });
        top = chips(top);
        top = look::menu(view(), top, {"Songs", "Albums", "Where you chart"}, size_t(kind), [this](size_t i) {
            // The third label is no Kind but a way to another scene, so it must be caught before
            // the cast below.
            if (i == 2) return leaveTo("world_map", {{"back", "world_charts"}});
            kind = Kind(i);
            draw();
        });
        look::scroll(view(), top, [this](ScrollView& list, double width) { return chart(list, width); });
        functions::mask(view());
    }

    double chips(double top) {
        constexpr double HEIGHT = 66, SIDE = 54, PITCH = SIDE + 8;
        theme::ScreenRect screen = theme::screen();
        Ref<ScrollView> strip = view().add<ScrollView>(screen.width, HEIGHT, true);
        strip->x = screen.left;
        strip->y = top;
        strip->endReserve = page::MARGIN;
        double x = page::MARGIN;
        for (size_t i = 0; i < markets.size(); i++, x += PITCH) {
            const std::string& code = markets[i];
            bool selected = code == market;
            Ref<Rect> chip = kit::rect(strip->content(), x, 2, SIDE, HEIGHT - 10, look::SOFT, 14);
            if (selected) chip->stroke = engine::Stroke{.paint = theme::color::tint, .width = 2};
            double middle = x + SIDE / 2;
            if (code == GLOBAL)
                icons::draw(strip->content(), "world", middle, 22, 22, look::INK);
            else
                world::look::flag(strip->content(), size_t(countries::indexOf(code)), middle, 21, 30);
            kit::label(strip->content(), code == "gb" ? "UK" : engine::utf8::upper(code), middle, 44,
                       {.font = selected ? theme::font::bold : theme::font::medium,
                        .size = 10,
                        .color = selected ? look::INK : look::MUTED,
                        .centred = true,
                        .fit = SIDE - 6});
            // Index 0 is the home country, marked whether it is selected or not.
            if (i == 0) kit::rect(strip->content(), middle - 7, 52, 14, 2, look::YELLOW, 1);
            if (!selected)
                kit::onTap(chip, [=, this] {
                    // `code` is a reference into `markets`, but the capture by value gives the
                    // handler a string of its own.
                    market = code;
                    draw();
                });
            // Keeps two chips to the left of the selected one in sight. The chip at index 5
            // scrolls the strip by 3 * 62 = 186; the first three need no scrolling.
            if (selected && i >= 3) strip->scrollTo(double(i - 2) * PITCH);
        }
        kit::rect(view(), screen.left, top + HEIGHT, screen.width, 1, look::LINE);
        return top + HEIGHT + 1;
    }

    std::string subtitle() const {
        std::string week = data::weekOf(db(), who());
        if (market == GLOBAL) return week;
        std::string text = countries::name(market) + "  ·  ";
        // create() puts the home country first, so this comparison is enough to recognise it.
        if (market == markets[0]) text += world::strings::HOME + "  ·  ";
        return text + week;
    }

    double chart(ScrollView& list, double width) {
        std::vector<data::ChartRow> rows = data::worldChart(db(), who(), market, kind);
        Group& content = list.content();
        double y = look::header(content, 0, width, look::title(market, kind), subtitle());
        if (rows.empty()) return look::empty(content, y, width, "Nothing on the chart yet");
        look::RowOptions options;
        // Artists tapped in the "us" chart lead back to the default, "billboard". Those of other
        // markets return here, with the country and kind that create() reads again.
        if (market != "us") {
            options.from = "world_charts";
            options.fromParams = {{"country", market}, {"kind", kind == Kind::SONGS ? "songs" : "albums"}};
        }
        y = look::hero(content, y, width, rows[0], options);
        y = look::strip(content, y, width);
        size_t count = rows.size() - 1;
        // The rows are built later, so the lambda takes over `rows` and a copy of `options`; both
        // are locals of this call.
        return look::fill(list, y, count, look::HEIGHT, [=, rows = std::move(rows)](Group& row, size_t i) {
            look::chartRow(row, width, rows[i + 1], options);
        });
    }
};

const scenes::Entry<WorldCharts> worldCharts("world_charts");

} // namespace
} // namespace game::charts
