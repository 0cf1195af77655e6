// One of the player's albums on Soundify: its songs, and what a listener saves of them.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/platforms/soundify_strings.h"
#include "music/platforms/soundify_view.h"
#include "music/platforms/view.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::platforms {

namespace {

using namespace ui;
using engine::WHITE;
using kit::label;
using soundify_store::Kind;
namespace strings = soundify_strings;
namespace font = theme::font;

class SoundifyAlbum : public Scene {
    const appkit::AppSkin app = soundify_view::skin();
    soundify_store::AlbumPage album;

    void create(const Params& params) override {
        auto found = soundify_store::album(db(), who(), int64_t(params["id"].number()));
        theme::ScreenRect screen = theme::screen();
        app.backdrop(view());
        if (!found) {
            double top = app.header(view(), strings::NOT_FOUND, [this] { back(); });
            label(view(), strings::NOT_FOUND, screen.left + page::MARGIN, top, {.color = app.MUTED});
            functions::mask(view());
            return;
        }
        album = *found;
        kit::roundBack(view(), screen.left + page::MARGIN, screen.top + 12, [this] { back(); });
        page::scroll(view(), screen.top + 54, [this](Group& content, double width) {
            double y = head(content, width);
            for (const auto& track : album.tracks) y = row(content, y, width, track);
            if (album.tracks.empty()) label(content, "-", 0, y, {.size = 15, .color = app.MUTED});
            return y;
        });
        functions::mask(view());
    }

    void back() { leaveTo(params()["from"].text("soundify_home"), params()["fromParams"].record()); }

    void toggle(Kind kind, int64_t id) {
        soundify_store::toggleSave(db(), who(), kind, id);
        reload();
    }

    double head(Group& content, double width) {
        constexpr double COVER = 200;
        double size = std::min(COVER, width);
        app.cover(content, album.cover(), (width - size) / 2, 0, size, 8);
        double y = size + 30;
        label(content, i18n::named(album.name), 0, y,
              {.font = font::black, .size = 28, .anchorY = 0.5, .fit = width});
        std::string songs = album.tracks.size() == 1 ? "song" : "songs";
        std::string line = strings::ALBUM + " · " + std::to_string(album.tracks.size()) + " " + i18n::tr(songs) +
                           i18n::english(" · # {stream|streams}", functions::comma(album.streams));
        label(content, line, 0, y + 28, {.size = 13, .color = app.MUTED, .anchorY = 0.5, .fit = width});
        appkit::ButtonOptions save{.label = album.saved ? strings::SAVED : strings::SAVE,
                                   .top = y + 48,
                                   .height = 36,
                                   .onTap = [this] { toggle(Kind::ALBUM, album.id); }};
        if (album.saved) {
            save.outline = true;
            save.edge = save.ink = app.ACCENT;
        }
        app.button(content, save);
        return y + 48 + 36 + 14;
    }

    double row(Group& content, double y, double width, const soundify_store::AlbumPage::Track& track) {
        constexpr double ROW = 58, MARK = 11;
        double middle = y + ROW / 2, room = width - 2 * MARK - 14;
        kit::tapArea(content, 0, y, width, ROW, [this, id = track.id] { toggle(Kind::SONG, id); });
        view::title(content, track.title, 0, middle - 10, room, track.saved ? app.ACCENT : theme::color::text);
        label(content, i18n::english("# {stream|streams}", functions::comma(track.streams)), 0, middle + 11,
              {.size = 13, .color = app.MUTED, .anchorY = 0.5, .fit = room});
        Ref<Circle> mark = content.add<Circle>(MARK);
        mark->x = width - MARK - 2;
        mark->y = middle;
        mark->fill = track.saved ? app.ACCENT : WHITE.withAlpha(0.01);
        if (!track.saved) mark->stroke = engine::Stroke{.paint = app.MUTED, .width = 1.5};
        icons::draw(content, track.saved ? "check" : "add", mark->x, middle, 13,
                    track.saved ? app.ON_ACCENT : app.MUTED);
        return y + ROW;
    }
};

const scenes::Entry<SoundifyAlbum> soundifyAlbum("soundify_album",
                                                 "SELECT id FROM albums WHERE released = 1 AND id > 1");

} // namespace
} // namespace game::platforms
