// YOUR LIBRARY on Soundify: saved songs and albums, artists one follows, and playlists with the player's songs.
#include "core/releases.h"
#include "engine/shapes.h"
#include "engine/touch.h"
#include "music/platforms/soundify_strings.h"
#include "music/platforms/soundify_view.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::platforms {

namespace {

using namespace ui;
namespace strings = soundify_strings;

// Shows one of the player's four Soundify lists, with a row of chips to switch between them.
// create() loads all four whichever is open, because each chip shows its count, and then passes
// the chosen one to list() with a function that turns an item into a row. list() draws either the
// rows or, through nothing(), a message with a button leading on. The open tab travels in the
// scene's parameters: turnTo() changes it, and enter() sends it along to the next page.
class SoundifyLibrary : public Scene {
    // Starts at 1 to match the "tab" parameter that other scenes send, such as the start page's 1
    // to 4. Chips count from 0, which is why chips() converts in both directions.
    enum Tab { SONGS = 1, ALBUMS, ARTISTS, PLAYLISTS };
    const appkit::AppSkin app = soundify_view::skin();
    int tab = SONGS;

    void create(const Params& params) override {
        // Out of range values go to the nearest tab: 0 opens SONGS and 7 opens PLAYLISTS. The rest
        // of the class relies on this when it treats the last case as playlists.
        tab = std::clamp(params["tab"].whole(SONGS), int(SONGS), int(PLAYLISTS));
        auto songs = soundify_store::savedSongs(db(), who());
        auto albums = soundify_store::savedAlbums(db(), who());
        auto artists = soundify_store::followed(db(), who());
        auto playlists = store::playlists(db(), who(), catalog::SOUNDIFY);

        app.backdrop(view());
        double top = app.header(view(), strings::LIBRARY, [this] { leaveTo("soundify_home"); });
        top = chips(top, {{strings::SONGS, int(songs.size())},
                          {strings::ALBUMS, int(albums.size())},
                          {strings::ARTISTS, int(artists.size())},
                          {strings::PLAYLISTS, int(playlists.size())}});
        if (tab == SONGS)
            list(top, songs, [this](const soundify_store::Song& song) {
                return appkit::RowOptions{.onTap = page(0),
                                          .cover = song.cover(),
                                          .title = song.title,
                                          .subtitle =
                                              song.album == releases::SINGLES ? strings::SINGLE : strings::ALBUM};
            });
        else if (tab == ALBUMS)
            list(top, albums, [this](const soundify_store::Album& album) {
                // The id is copied into the handler because the album is only a reference, valid
                // while the row is being made.
                return appkit::RowOptions{.onTap = [this, id = album.id] { enter("soundify_album", id); },
                                          .cover = album.cover(),
                                          .title = album.name,
                                          .subtitle = strings::ALBUM,
                                          .chevron = true};
            });
        else if (tab == ARTISTS)
            list(top, artists, [this](const soundify_store::Listened& artist) {
                return appkit::RowOptions{.onTap = page(artist.id),
                                          .title = artist.name,
                                          .subtitle = soundify_view::described(artist),
                                          .chevron = true,
                                          .picture = soundify_view::face(artist)};
            });
        else
            list(top, playlists, [this](const store::Playlist& list) {
                return appkit::RowOptions{.onTap = page(0),
                                          .cover = soundify_store::cover(db(), who(), list.song),
                                          .title = list.name,
                                          .subtitle = list.title};
            });
        app.nav(view(), "library", {.scene = name()});
        functions::mask(view());
    }

    // Packs the current tab into "fromParams" so the way back can restore it: an artist opened
    // from tab 3 can return to tab 3 and not to the songs.
    void enter(const std::string& scene, int64_t id) {
        leaveTo(scene, {{"id", id}, {"from", name()}, {"fromParams", Params{{"tab", tab}}}});
    }
    // Returns a handler for later and doesn't leave at once. As on the start page, id 0 is the
    // player.
    kit::Handler page(int64_t id) {
        return [this, id] { enter("soundify_artist", id); };
    }

    // All four can be reached: what is wider than the screen scrolls.
    double chips(double y, const std::vector<appkit::ChipItem>& items) {
        // ANY is a width far beyond the screen's, given to the chips so that they are laid out in
        // one line that the bar scrolls. It also serves below as a scroll position past the end.
        constexpr double HEIGHT = 32, ANY = 2000;
        theme::ScreenRect screen = theme::screen();
        Ref<ScrollView> bar = view().add<ScrollView>(screen.width, HEIGHT, true);
        bar->x = screen.left;
        bar->y = y + 4;
        bar->endReserve = page::MARGIN;
        app.chips(bar->content(), page::MARGIN, 0, ANY, items, size_t(tab - 1), [this](size_t i) {
            turnTo({{"tab", int(i) + 1}});
        });
        // The last chip may lie outside the screen, so when it is the chosen one the bar is moved
        // to the end to show it.
        if (tab == PLAYLISTS) bar->scrollTo(ANY);
        return y + HEIGHT + 16;
    }

    // Hundreds of them: those in sight are drawn.
    template <class Item, class RowOf>
    void list(double top, const std::vector<Item>& items, const RowOf& rowOf) {
        // The callback only draws something for an empty list; otherwise it returns 0 and the rows
        // start at the top. It holds references to the arguments, so it has to run within this
        // call.
        Ref<ScrollView> list = page::scroll(
            view(), top, [&](Group& content, double width) { return items.empty() ? nothing(content, width) : 0; },
            app.NAV_HEIGHT);
        double width = list->width() - 2 * page::MARGIN;
        // Adds one row for the hint: with 12 artists there are 13 rows, and index 12 draws the
        // text. An empty list gets none, as nothing() already includes the same hint.
        bool note = tab == ARTISTS && !items.empty(); // behind the last one
        // Captures by value on purpose: items and rowOf are copied into the callback, because rows
        // are drawn while scrolling, long after create() and its local lists are gone. Capturing
        // by reference would leave them dangling.
        list->rows(items.size() + note, app.ROW, [=, this](Group& row, size_t i) {
            if (i < items.size())
                app.row(row, 0, width, rowOf(items[i]));
            else
                kit::label(row, strings::FOLLOW_GAIN, 0, 14, {.size = 13, .color = app.MUTED, .width = width});
        });
    }

    double nothing(Group& content, double width) {
        // Fills in what the four messages share. It refers to content and width by reference,
        // which is fine as it is called only before this method returns.
        auto say = [&](const char* icon, const std::string& text, const std::string& label, kit::Handler onTap) {
            return app.empty(content, 0, width, icon, text, {label, std::move(onTap)});
        };
        if (tab == SONGS)
            return say("music", strings::NOTHING_SAVED, strings::YOUR_ALBUMS, [this] {
                turnTo({{"tab", int(ALBUMS)}});
            });
        if (tab == ALBUMS)
            return say("album", strings::NOTHING_SAVED, strings::HOME, [this] { leaveTo("soundify_home"); });
        if (tab == ARTISTS)
            return say("artists", strings::NOTHING_FOLLOWED + " " + strings::FOLLOW_GAIN, strings::FIND_ARTISTS,
                       [this] { leaveTo("soundify_search"); });
        // Reached only for PLAYLISTS, since the other three tabs have returned above.
        return say("library", strings::NO_PLAYLISTS, strings::PROMOTE, [this] { leaveTo("promo", {{"from", 2}}); });
    }
};

const scenes::Entry<SoundifyLibrary> soundifyLibrary("soundify_library");

} // namespace
} // namespace game::platforms
