// SEARCH on Soundify: artists, songs and albums, found while one types, or a genre to browse.
#include "career/genres.h"
#include "engine/shapes.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "music/platforms/soundify_strings.h"
#include "music/platforms/soundify_view.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/statkit.h"

namespace game::platforms {

namespace {

using namespace ui;
using engine::WHITE;
namespace strings = soundify_strings;

class SoundifySearch : public Scene {
    const appkit::AppSkin app = soundify_view::skin();
    Ref<engine::TextField> field;
    Ref<Group> results; // below the bars
    double top = 0;

    void create(const Params& params) override {
        app.backdrop(view());
        top = app.header(view(), strings::SEARCH, [this] { leaveTo("soundify_home"); });
        results = view().add<Group>();
        top += 4;
        top = input(params["q"].text());
        show();
        app.nav(view(), "search", {.scene = name()});
        functions::mask(view());
    }

    double input(const std::string& text) {
        constexpr double HEIGHT = 46, ICON = 42;
        constexpr Color DARK{0.07, 0.07, 0.07};
        theme::ScreenRect screen = theme::screen();
        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
        kit::rect(view(), left, top, width, HEIGHT, WHITE, 8);
        icons::draw(view(), "search", left + ICON / 2, top + HEIGHT / 2, 20, DARK);
        field = view().add<engine::TextField>(width - ICON - 10, HEIGHT,
                                              engine::FieldOptions{.placeholder = strings::TYPE_TO_SEARCH,
                                                                   .text = text,
                                                                   .font = theme::font::medium,
                                                                   .size = 14,
                                                                   .color = DARK,
                                                                   .noEmoji = true,
                                                                   .most = 60});
        field->anchorX = 0;
        field->x = left + ICON;
        field->y = top + HEIGHT / 2;
        field->onChanged = [this](const std::string&) { show(); };
        field->onSubmitted = [this] { field->blur(); };
        return top + HEIGHT + 14;
    }

    void look(const std::string& text) {
        field->blur();
        field->setText(text);
        show();
    }

    void show() {
        results->clear();
        page::scroll(
            *results, top,
            [this](Group& content, double width) {
                const std::string& text = field->text();
                return text.empty() ? browse(content, width) : found(content, width, text);
            },
            app.NAV_HEIGHT);
    }

    double browse(Group& content, double width) {
        constexpr double HEIGHT = 92, GAP = 10;
        double y = app.section(content, 0, strings::BROWSE), each = (width - GAP) / 2;
        for (size_t i = 0; i < genres::LIST.size(); i++) {
            std::string genre(genres::LIST[i]);
            double x = double(i % 2) * (each + GAP), row = y + double(i / 2) * (HEIGHT + GAP);
            Color tone = statkit::GENRE_COLORS.at(genre);
            Ref<Rect> tile = kit::rect(content, x, row, each, HEIGHT, tone, 10);
            tile->fill =
                Gradient{{tone.r * 0.85, tone.g * 0.85, tone.b * 0.85}, {tone.r * 0.4, tone.g * 0.4, tone.b * 0.4}};
            kit::label(content, genre, x + 12, row + 20, {.font = theme::font::black, .size = 18, .anchorY = 0.5});
            if (Ref<Image> note =
                    icons::draw(content, "music", x + each - 32, row + HEIGHT - 32, 46, WHITE.withAlpha(0.85)))
                note->rotation = 22;
            kit::onTap(tile, [this, genre] { look(genre); });
        }
        return y + 3 * (HEIGHT + GAP);
    }

    void page(int64_t id) { leaveTo("soundify_artist", {{"id", id}, {"from", name()}}); }

    double found(Group& content, double width, const std::string& text) {
        soundify_store::Found found = soundify_store::search(db(), who(), text);
        if (found.nothing())
            return app.empty(content, 0, width, "search", strings::NO_RESULTS,
                             {strings::BROWSE_ACTION, [this] { look(""); }});
        double y = 0;
        if (!found.artists.empty()) y = app.section(content, y, strings::ARTISTS);
        for (const soundify_store::Listened& artist : found.artists)
            y = app.row(content, y, width,
                        {.onTap = [this, id = artist.id] { page(id); },
                         .title = artist.name,
                         .subtitle = soundify_view::described(artist),
                         .chevron = true,
                         .picture = soundify_view::face(artist)});
        if (!found.mine.empty() || !found.songs.empty()) y = app.section(content, y + 8, strings::SONGS);
        for (const soundify_store::Song& song : found.mine)
            y = app.row(content, y, width,
                        {.onTap = [this] { page(0); },
                         .cover = song.cover(),
                         .title = song.title,
                         .subtitle = strings::SINGLE});
        for (const soundify_store::Charted& song : found.songs)
            y = app.row(content, y, width,
                        {.onTap = [this, id = song.artistId] { page(id); },
                         .title = song.title,
                         .subtitle = strings::SINGLE + " · " + song.artist,
                         .picture = soundify_view::sleeve(song.title, song.genre, song.year)});
        if (!found.albums.empty()) y = app.section(content, y + 8, strings::ALBUMS);
        for (const soundify_store::Album& album : found.albums)
            y = app.row(content, y, width,
                        {.onTap =
                             [this, id = album.id] {
                                 leaveTo("soundify_album", {{"id", id}, {"from", name()}});
                             },
                         .cover = album.cover(),
                         .title = album.name,
                         .subtitle = strings::ALBUM,
                         .chevron = true});
        return y;
    }
};

const scenes::Entry<SoundifySearch> soundifySearch("soundify_search");

} // namespace
} // namespace game::platforms
