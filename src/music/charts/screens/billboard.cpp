// CHARTS: the Hot 100, the Hot 200, the Hot Videos, and everything of the player's that ever stood in them.
#include "career/record.h"
#include "core/game.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/look.h"
#include "music/video/schema.h"
#include "music/video/store.h"
#include "ui/scene.h"

namespace game::charts {

namespace {

using namespace ui;
using data::Kind;

struct Tab {
    std::string label, key;
};

// "Videos" shifts the tabs behind it: "History" has index 4 without it and 5 with it. So a tab is
// told by its key, not by its position.
std::vector<Tab> tabs() {
    std::vector<Tab> tabs{{"Hot 100", "hot100"}, {"Hot 200", "hot200"}};
    if (video::schema::enabled) tabs.push_back({"Videos", "videos"});
    for (const Tab& tab : {Tab{"Genres", "genres"}, Tab{"World", "world"}, Tab{"History", "history"}})
        tabs.push_back(tab);
    return tabs;
}

// Shows the weekly charts and the player's history in one scene. `tab` and `kind` are its whole
// state: a tap changes one of them and calls draw(), which clears the view and loads the data
// again.
class Billboard : public Scene {
    std::string tab = "hot100";
    Kind kind = Kind::SONGS; // of the history

    void create(const Params& params) override {
        tab = params["tab"].text(tab);
        draw();
    }

    void draw() {
        view().clear();
        look::page(view());
        double top = look::topBar(view(), [this] { goBack("actions"); });
        std::vector<Tab> all = tabs();
        std::vector<std::string> labels;
        // Stays 0, the first tab, if no tab has the key that was asked for, as with "videos" while
        // videos are switched off.
        size_t selected = 0;
        for (const Tab& each : all) {
            if (each.key == tab) selected = labels.size();
            labels.push_back(each.label);
        }
        // The handler runs long after draw() has returned, so it holds its own copy of `all`; the
        // indices it gets are those of this drawing.
        top = look::menu(view(), top, labels, selected, [=, this](size_t i) { choose(all[i].key); });
        look::scroll(view(), top, [this](ScrollView& list, double width) {
            return tab == "history" ? history(list, width) : chart(list, width);
        });
        functions::mask(view());
    }

    // Genres and world are scenes of their own, so these two leave without touching `tab`. The
    // other keys are drawn here, and whatever is neither "videos", "hot200" nor "history" ends up
    // as the Hot 100 in chart().
    void choose(const std::string& key) {
        if (key == "genres") return leaveTo("billboard_genres");
        if (key == "world") return leaveTo("world_charts");
        tab = key;
        draw();
    }

    double chart(ScrollView& list, double width) {
        bool videos = tab == "videos", albums = tab == "hot200";
        std::vector<data::ChartRow> rows = videos ? video::store::chartEntries(db(), who())
                                                  : data::chart(db(), who(), albums ? Kind::ALBUMS : Kind::SONGS);
        Group& content = list.content();
        double y = look::header(content, 0, width,
                                videos   ? "HOT VIDEOS"
                                : albums ? "THE HOT 200"
                                         : "THE HOT 100",
                                data::weekOf(db(), who()));
        if (rows.empty()) return look::empty(content, y, width, "Nothing on the chart yet");
        y = look::hero(content, y, width, rows[0]);
        y = look::strip(content, y, width);
        // The first row is already on the large card. The return for an empty chart above keeps
        // this unsigned subtraction from wrapping round.
        size_t count = rows.size() - 1;
        // `count` is taken beforehand because `rows` is moved into the lambda in this same call.
        // The lambda must own the rows, as it is called again while the list scrolls, and it skips
        // the first: index 0 draws rows[1].
        return look::fill(list, y, count, look::HEIGHT, [width, rows = std::move(rows)](Group& row, size_t i) {
            look::chartRow(row, width, rows[i + 1]);
        });
    }

    double history(ScrollView& list, double width) {
        constexpr double MARGIN = page::MARGIN;
        data::History history = data::history(db(), who(), kind);
        std::string player = career::record(db(), who()).name;
        Group& content = list.content();
        double y = look::header(content, 0, width, "CHART HISTORY", player);

        bool songs = kind == Kind::SONGS;
        double box = (width - 2 * MARGIN - 2 * page::GAP) / 3, x = MARGIN;
        // Draws one box and moves `x` on to the next, so the order of the calls is the order from
        // left to right. It holds `x` and `y` by reference; `y` may only move on once all three
        // boxes are drawn.
        auto figure = [&](int value, const char* caption, Color color) {
            kit::rect(content, x, y, box, 62, look::SOFT, 16);
            kit::label(content, std::to_string(value), x + box / 2, y + 24,
                       {.font = look::DISPLAY, .size = 24, .color = color, .anchorX = 0.5, .anchorY = 0.5});
            kit::shrink(kit::label(content, caption, x + box / 2, y + 46,
                                   {.font = theme::font::medium,
                                    .size = 11,
                                    .color = look::MUTED,
                                    .anchorX = 0.5,
                                    .anchorY = 0.5}),
                        box - 8, 8, 0.5);
            x += box + page::GAP;
        };
        figure(history.number1, songs ? "No. 1 Hits" : "No. 1 Albums",
               history.number1 > 0 ? look::YELLOW : look::INK);
        figure(history.top10, songs ? "Top 10 Hits" : "Top 10 Albums", look::INK);
        figure(history.total, songs ? "Songs" : "Albums", look::INK);
        y += 62 + 10;

        // The boxes have left `x` beyond the right edge, so the switch starts again from the
        // margin.
        x = MARGIN;
        for (Kind each : {Kind::SONGS, Kind::ALBUMS}) {
            bool current = each == kind;
            Ref<Label> text = kit::label(content, each == Kind::SONGS ? "SONGS" : "ALBUMS", x, y + 18,
                                         {.font = current ? theme::font::bold : theme::font::medium,
                                          .size = 13,
                                          .color = current ? look::INK : look::MUTED,
                                          .anchorY = 0.5});
            // The switch is laid out by the measured text: the underline is as wide as the word,
            // and the tap area reaches 8 beyond it on both sides. The current kind gets the
            // underline and no tap area.
            double wide = text->width();
            if (current)
                kit::rect(content, x, y + 28, wide, 2, look::INK, 1);
            else
                kit::tapArea(
                    content, x - 8, y, wide + 16, 38,
                    [=, this] {
                        kind = each;
                        draw();
                    },
                    text);
            x += wide + 24;
        }
        y += 38;

        std::vector<data::Entry> entries;
        // Entries whose item no longer exists get no card. The three figures above come from the
        // history's own totals and are not counted again here, so they need not match the number
        // of cards. The entries are moved out, so `history.entries` must not be read after this.
        for (data::Entry& entry : history.entries)
            if (entry.exists) entries.push_back(std::move(entry));
        if (entries.empty()) return look::empty(content, y, width, "Nothing has charted yet");
        size_t count = entries.size();
        // The rows keep the kind and the player's name they were loaded with, copied into the
        // lambda, rather than reading the scene's `kind` when they are built.
        return look::fill(list, y, count, look::HISTORY_HEIGHT,
                          [=, kind = kind, entries = std::move(entries)](Group& row, size_t i) {
                              look::historyCard(row, width, kind, entries[i], player);
                          });
    }
};

const scenes::Entry<Billboard> billboard("billboard");

} // namespace
} // namespace game::charts
