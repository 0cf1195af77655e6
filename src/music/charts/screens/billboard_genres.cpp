// GENRE CHARTS: a card for each genre with its number one, and behind it the genre's own top 100.
#include "career/genres.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/look.h"
#include "ui/even.h"
#include "ui/scene.h"
#include "ui/statkit.h"

namespace game::charts {

namespace {

using namespace ui;
using data::ChartRow;
using data::Kind;

// Two pages in one scene: an empty `genre` shows the cards, any other its chart. `kind` survives
// the way back to the cards, so the next genre opens on the songs or albums chosen last.
class BillboardGenres : public Scene {
    std::string genre; // none: the cards
    Kind kind = Kind::SONGS;

    void create(const Params&) override { draw(); }

    void draw() {
        view().clear();
        look::page(view());
        genre.empty() ? cards() : chart();
        functions::mask(view());
    }

    // An empty string leads back to the cards. The name is copied into `genre` first, because
    // `chosen` may belong to the tapped card's handler and draw() clears the view.
    void show(const std::string& chosen) {
        genre = chosen;
        draw();
    }

    void cards() {
        double top = look::topBar(view(), [this] { leaveTo("billboard"); });
        look::scroll(view(), top, [this](ScrollView& list, double width) {
            Group& content = list.content();
            double y = look::header(content, 0, width, "GENRE CHARTS", data::weekOf(db(), who()));
            // The labels of the previous drawing went with the cleared view, so the list starts
            // afresh before the cards add theirs.
            leaders.clear();
            for (std::string_view each : genres::LIST) y = card(content, y, width, std::string(each)) + page::GAP;
            // Comes after the loop, as it needs the lines of all cards at once.
            even(leaders);
            return y;
        });
    }

    // The number one lines of the cards now on the page; a genre without releases adds none.
    std::vector<Ref<Label>> leaders;

    // Answers the bottom edge of the card itself; the gap to the next one is added by the caller.
    double card(Group& content, double y, double width, const std::string& name) {
        constexpr double HEIGHT = 96, INSET = 14, ART = HEIGHT - 2 * INSET;
        Color tone = statkit::GENRE_COLORS.at(name);
        double left = page::MARGIN, w = width - 2 * left, text = left + INSET, art = left + w - INSET - 18 - ART;
        Ref<Rect> ground = kit::rect(content, left, y, w, HEIGHT, look::SOFT, page::ROW_RADIUS);
        // The tint is see-through, so it needs the solid ground below it. The tap handler sits on
        // the ground, not on this layer.
        Ref<Rect> light = kit::rect(content, left, y, w, HEIGHT, engine::WHITE, page::ROW_RADIUS);
        light->fill = engine::Gradient{tone.withAlpha(0.5), tone.withAlpha(0.08), engine::Toward::RIGHT};
        kit::onTap(ground, [=, this] { show(name); });

        // What is left for text, ending 10 before the artwork. In a card 358 wide the artwork
        // starts at 358 - 14 - 18 - 68 = 258 and the text at 14, which leaves 258 - 14 - 10 = 234.
        double room = art - text - 10;
        // Made before the genre's name, which may only use the room that this label's width
        // leaves.
        Ref<Label> top = kit::label(content, "TOP 100", text + room, y + 25,
                                    {.font = theme::font::semi,
                                     .size = 10,
                                     .color = look::INK.withAlpha(0.6),
                                     .anchorX = 1,
                                     .anchorY = 0.5});
        kit::shrink(kit::label(content, engine::utf8::upper(name), text, y + 24,
                               {.font = look::DISPLAY, .size = 22, .anchorY = 0.5}),
                    room - top->width() - 8, 10, 0.5);
        // One row is enough for a card, and it is a song even while `kind` stands on albums.
        std::vector<ChartRow> rows = data::genreChart(db(), who(), Kind::SONGS, name, 1);
        if (rows.empty()) {
            kit::label(content, "No releases yet", text, y + 62,
                       {.size = 13, .color = look::MUTED, .anchorY = 0.5});
        } else {
            const ChartRow& first = rows[0];
            kit::Chip badge = kit::chip(content, "No. 1", text, y + 51, tone);
            badge.label->fill = look::ON_YELLOW;
            // The line starts behind the badge, so its place and width are known only once the
            // badge is built.
            double beside = text + badge.width + 8;
            Ref<Label> line = kit::label(
                content, first.title + " - " + first.artist, beside, y + 62,
                {.font = theme::font::medium, .size = 12.5, .width = text + room - beside, .anchorY = 0.5});
            engine::fitText(line, {.height = 32, .smallest = 9, .step = 0.5, .ending = "…"}); // two lines
            leaders.push_back(line);
            look::artwork(content, first, art, y + INSET, ART, 12);
        }
        kit::chevron(content, left + w - 16, y + HEIGHT / 2, look::INK.withAlpha(0.5));
        return y + HEIGHT;
    }

    void chart() {
        double top = look::topBar(view(), [this] { show(""); });
        // The index is cast to Kind and back, so the labels must keep the order of Kind's values.
        top = look::menu(view(), top, {"Songs", "Albums"}, size_t(kind), [this](size_t i) {
            kind = Kind(i);
            draw();
        });
        look::scroll(view(), top, [this](ScrollView& list, double width) {
            std::vector<ChartRow> rows = data::genreChart(db(), who(), kind, genre);
            Group& content = list.content();
            double y = look::header(content, 0, width, engine::utf8::upper(genre),
                                    "Top 100 · " + data::weekOf(db(), who()));
            if (rows.empty()) return look::empty(content, y, width, "Nothing on this chart yet");
            y = look::strip(content, y, width, false);
            size_t count = rows.size();
            // This page has no large card, so row 0 is rows[0], the number one included.
            return look::fill(list, y, count, look::HEIGHT, [width, rows = std::move(rows)](Group& row, size_t i) {
                look::chartRow(row, width, rows[i], {.stats = false});
            });
        });
    }
};

const scenes::Entry<BillboardGenres> billboardGenres("billboard_genres");

} // namespace
} // namespace game::charts
