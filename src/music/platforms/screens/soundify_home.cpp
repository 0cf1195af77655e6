// SOUNDIFY: a listener's start page, with the player's week there.
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "engine/shapes.h"
#include "music/platforms/soundify_strings.h"
#include "music/platforms/soundify_view.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/phone_prefs.h"
#include "ui/scene.h"

#include <cmath>

namespace game::platforms {

namespace {

using namespace ui;
namespace strings = soundify_strings;
namespace color = theme::color;

// Draws the Soundify start page from top to bottom: a greeting chosen by the hour, shortcuts, the
// week's figures, last year's figures if there are any, and then the shelves. create() loads the
// artist's name and the shelves into members before the scroll callback runs, as shortcuts() and
// music() read them. Each section takes a y and returns where the next one begins. Taps on artists
// go through page(), where id 0 stands for the player, and library() makes handlers that open a
// given library tab.
std::string greeting() {
    constexpr int NOON = 12, EVENING = 18;
    // The hour is read as text and turned into a number. Both limits belong to the later part of
    // the day: 11 is morning, 12 afternoon and 18 evening. The hours after midnight count as
    // morning.
    int hour = std::atoi(phone_prefs::time("%H").c_str());
    return hour < NOON ? strings::MORNING : hour < EVENING ? strings::AFTERNOON : strings::EVENING;
}

class SoundifyHome : public Scene {
    const appkit::AppSkin app = soundify_view::skin();
    std::string artist;
    // Loaded once in create() and shared by shortcuts(), which takes the newest album's cover, and
    // music(), which fills the shelves from it.
    soundify_store::Shelves shelves;

    void create(const Params&) override {
        artist = career::record(db(), who()).name;
        // Keeps the first shortcut from having a blank title when the career record has no name
        // yet.
        if (artist.empty()) artist = "-";
        shelves = soundify_store::shelves(db(), who());
        app.backdrop(view());
        double top = app.header(
            view(), greeting(), [this] { goBack("socialmedia"); }, strings::SOUNDIFY);
        constexpr double FACE = 36;
        theme::ScreenRect screen = theme::screen();
        // Centres the photo 30 below the top of the screen: with FACE at 36 its upper edge is at
        // 30 - 18 = 12. A corner radius of half the side then makes the square a circle.
        Ref<Rect> me = page::cover(view(), soundify_view::photo(db(), who()), screen.right - page::MARGIN - FACE,
                                   screen.top + 30 - FACE / 2, FACE);
        me->radius = FACE / 2;
        kit::onTap(me, [this] { page(0); });
        page::scroll(
            view(), top,
            [this](Group& content, double width) {
                double y = app.shortcuts(content, 6, width, shortcuts());
                y = week(content, y, width);
                y = lastYear(content, y, width);
                return music(content, y, width);
            },
            app.NAV_HEIGHT);
        app.nav(view(), "home", {.scene = name()});
        functions::mask(view());
    }

    // Passes its own name as "from", so that the artist's page can tell where it was opened.
    void page(int64_t id) { leaveTo("soundify_artist", {{"id", id}, {"from", name()}}); }
    // Returns a handler and does not leave at once, unlike page(). The tab is copied into it
    // because the argument is gone by the time of the tap. Tabs count from 1: songs, albums,
    // artists, playlists.
    kit::Handler library(int tab) {
        return [this, tab] { leaveTo("soundify_library", {{"tab", tab}}); };
    }

    std::vector<appkit::Shortcut> shortcuts() {
        return {{.title = i18n::named(artist),
                 .cover = soundify_view::photo(db(), who()),
                 .onTap = [this] { page(0); }},
                {.title = strings::SAVED_SONGS, .icon = "music", .onTap = library(1)},
                {.title = strings::YOUR_ALBUMS,
                 .cover = shelves.newest ? shelves.newest->cover() : "",
                 .icon = "album",
                 .onTap = library(2)},
                {.title = strings::PLAYLISTS_SHORT, .icon = "library", .onTap = library(4)},
                {.title = strings::PROMOTE,
                 .icon = "promo",
                 .onTap =
                     [this] {
                         leaveTo("promo", {{"from", 2}});
                     }},
                {.title = strings::FOLLOWING_SHORT, .icon = "artists", .onTap = library(3)}};
    }

    double week(Group& content, double y, double width) {
        store::Profile profile = store::profile(db(), who(), catalog::SOUNDIFY);
        // Three cases: a gain is good, a loss is bad, and no change is muted, though its text
        // still reads as "+" and zero.
        Color tone = profile.change > 0 ? color::good : profile.change < 0 ? color::bad : app.MUTED;
        // The sign is written separately and the number formatted without it, so a change of -1200
        // becomes "-" followed by the short form of 1200.
        std::string change = (profile.change >= 0 ? "+" : "-") + numbers::short_(double(std::abs(profile.change))) +
                             " " + strings::THIS_WEEK;
        // A rank of 0 or less means there is no place to show, so a dash is drawn instead of "#0".
        std::string rank = profile.rank > 0 ? "#" + numbers::short_(double(profile.rank)) : "-";
        return app.stats(content, y, width,
                         {{numbers::short_(double(profile.monthly)), strings::LISTENERS, change, tone},
                          {numbers::short_(double(profile.followers)), strings::FOLLOWERS, "", {}},
                          {rank, strings::WORLD_RANK, "", {}}},
                         strings::YOUR_WEEK);
    }

    double lastYear(Group& content, double y, double width) {
        auto year = store::wrapped(db(), who());
        // With no yearly summary y comes back unchanged, so the shelves move up and leave no gap.
        if (!year) return y;
        return app.stats(content, y, width,
                         {{numbers::short_(double(year->minutes)), strings::MINUTES, "", {}},
                          {numbers::short_(double(year->listeners)), strings::LISTENERS, "", {}},
                          {numbers::short_(double(year->topFans)), strings::TOP_FANS, "", {}}},
                         strings::WRAPPED(year->year, year->song));
    }

    double music(Group& content, double y, double width) {
        std::vector<appkit::ShelfItem> recent, playlists, charts;
        for (const soundify_store::Song& song : shelves.recent)
            recent.push_back({.cover = song.cover(),
                              .title = i18n::named(song.title),
                              .subtitle = song.album == releases::SINGLES ? strings::SINGLE : strings::ALBUM,
                              .onTap = [this, album = song.album] {
                                  // Songs filed under releases::SINGLES have no album page to
                                  // open, so they lead to the player's own page. The album id is
                                  // copied into the handler, since the loop's song is only a
                                  // reference.
                                  if (album == releases::SINGLES) return page(0);
                                  leaveTo("soundify_album", {{"id", album}, {"from", name()}});
                              }});
        // A playlist has no cover of its own here: it borrows that of the player's song in it,
        // whose title is the subtitle. A tap leads to the player's page and not to the playlist.
        for (const store::Playlist& list : shelves.playlists)
            playlists.push_back({.cover = soundify_store::cover(db(), who(), list.song),
                                 .title = list.name,
                                 .subtitle = i18n::named(list.title),
                                 .onTap = [this] { page(0); }});
        // Chart songs can be by others, so the tap uses the song's own artistId, and the picture
        // is made from title, genre and year.
        for (const soundify_store::Charted& song : shelves.charts)
            charts.push_back({.title = i18n::named(song.title),
                              .subtitle = song.artist,
                              .onTap = [this, id = song.artistId] { page(id); },
                              .picture = soundify_view::sleeve(song.title, song.genre, song.year)});
        // Hides the member of the same name for the rest of this method. Both artist shelves use
        // it and pass in the id of the one tapped.
        auto artist = [this](int64_t id) { page(id); };
        y = app.shelf(content, y, width, strings::RECENT, recent);
        y = app.shelf(content, y, width, strings::PLAYLISTS, playlists, {strings::SHOW_ALL, library(4)});
        y = app.shelf(content, y, width, strings::CHARTS, charts);
        y = soundify_view::shelf(content, y, width, strings::FANS, shelves.fans, artist,
                                 {strings::FIND_ARTISTS, [this] { leaveTo("soundify_search"); }});
        return soundify_view::shelf(content, y, width, strings::FOLLOWED, shelves.followed, artist,
                                    {strings::SHOW_ALL, library(3)});
    }
};

// Registers the scene under the name that the library's back button and the artists page's default
// way back both use.
const scenes::Entry<SoundifyHome> soundifyHome("soundify_home");

} // namespace
} // namespace game::platforms
