// An artist's page on Soundify: the player's own as listeners see it, or that of somebody whom one can follow.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/artist/look.h"
#include "music/charts/look.h"
#include "music/platforms/soundify_strings.h"
#include "music/platforms/soundify_view.h"
#include "music/platforms/view.h"
#include "ui/avatar.h"
#include "ui/page.h"
#include "ui/photo.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::platforms {

namespace {

using namespace ui;
using engine::BLACK, engine::WHITE;
using kit::label;
namespace strings = soundify_strings;
namespace color = theme::color;
namespace font = theme::font;

constexpr std::array<Color, 6> TONES{{{0.1, 0.55, 0.34},
                                      {0.5, 0.22, 0.62},
                                      {0.72, 0.28, 0.2},
                                      {0.16, 0.36, 0.72},
                                      {0.68, 0.5, 0.14},
                                      {0.12, 0.5, 0.56}}};

class SoundifyArtist : public Scene {
    const appkit::AppSkin app = soundify_view::skin();
    soundify_store::ArtistPage artist;
    Color tone;
    static constexpr double HEAD = 290; // its picture
    double overlap = 0;                 // how far the head reaches behind the screen's notch

    bool own() const { return artist.id == 0; }

    void create(const Params& params) override {
        auto id = int64_t(params["id"].number());
        theme::ScreenRect screen = theme::screen();
        auto found = soundify_store::artist(db(), who(), id);
        if (!found) {
            app.backdrop(view());
            double top = app.header(view(), strings::NOT_FOUND, [this] { back(); });
            label(view(), strings::NOT_FOUND, screen.left + page::MARGIN, top, {.color = app.MUTED});
            functions::mask(view());
            return;
        }
        artist = *found;
        tone = TONES[size_t(id % int64_t(TONES.size()))];
        kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, app.INK);
        overlap = screen.top - screen.fullTop;
        Ref<ScrollView> list = page::scroll(view(), screen.fullTop,
                                            [this](Group& content, double width) { return draw(content, width); });
        constexpr double NAME = 80; // with the sign above it
        page::backOverPicture(view(), list, overlap + HEAD - NAME, app.INK, [this] { back(); });
        functions::mask(view());
    }

    void back() { leaveTo(params()["from"].text("soundify_home"), params()["fromParams"].record()); }

    // For a page that leads back to this one.
    Params there(int64_t id) {
        return {{"id", id},
                {"from", name()},
                {"fromParams",
                 Params{{"id", artist.id}, {"from", params()["from"]}, {"fromParams", params()["fromParams"]}}}};
    }

    double draw(Group& content, double width) {
        double y = head(content, width);
        label(content, i18n::english("# monthly {listener|listeners}", functions::comma(artist.monthly)), 0, y + 10,
              {.size = 14, .color = app.MUTED, .anchorY = 0.5, .fit = width});
        y = buttons(content, y + 30, width);
        if (!own())
            y += label(content, strings::FOLLOW_GAIN, 0, y, {.size = 13, .color = app.MUTED, .width = width})
                     ->height() +
                 14;
        y = popular(content, app.section(content, y, strings::POPULAR), width);
        y = discography(content, app.section(content, y + 12, strings::DISCOGRAPHY), width);
        // Who is reached from here takes this page's place: the way back stays short.
        y = soundify_view::shelf(content, y + 12, width, strings::FANS, artist.fans, [this](int64_t id) {
            leaveTo("soundify_artist",
                    {{"id", id}, {"from", params()["from"]}, {"fromParams", params()["fromParams"]}});
        });
        return about(content, app.section(content, y, strings::ABOUT), width);
    }

    double head(Group& content, double width) {
        theme::ScreenRect screen = theme::screen();
        double height = overlap + HEAD, left = -page::MARGIN, middle = width / 2;
        Ref<Rect> picture = kit::rect(content, left, 0, screen.width, height, tone);
        std::string file = "soundify" + std::to_string(who()) + ".jpg";
        if (own() && photo::exists(file)) {
            picture->fill = photo::paint(file);
        } else {
            picture->fill = Gradient{tone, {tone.r * 0.3, tone.g * 0.3, tone.b * 0.3}};
            double size = height - 20; // the face fills the picture; below, the page's ink swallows it
            if (own()) {
                Ref<Circle> face = content.add<Circle>(size / 2);
                face->x = middle;
                face->y = 14 + size / 2;
                face->fill = photo::paint(ui::avatar::photo(db(), who()));
            } else {
                charts::look::avatar(content, artist.name, artist.id, middle - size / 2, 14, size, size / 2);
            }
        }
        kit::rect(content, left, height * 0.4, screen.width, height * 0.6 + 1, BLACK)->fill =
            Gradient{app.INK.withAlpha(0), app.INK};

        Ref<Label> name = label(content, i18n::named(artist.name), 0, height - 26,
                                {.font = font::black, .size = 44, .anchorY = 0.5, .fit = width});
        if (artist.verified) {
            constexpr double SIGN = 20;
            double y = height - 26 - name->height() / 2 - 12;
            if (Ref<Image> sign = engine::addImage(content, "images/verifed.png", SIGN, SIGN)) {
                sign->x = SIGN / 2;
                sign->y = y;
            }
            label(content, strings::VERIFIED, SIGN + 7, y, {.font = font::semi, .size = 13, .anchorY = 0.5});
        }
        if (own()) {
            constexpr double WIDE = 56, HIGH = 30;
            Ref<Rect> edit =
                kit::rect(content, width - WIDE, overlap + 16, WIDE, HIGH, BLACK.withAlpha(0.5), HIGH / 2);
            label(content, "Edit", width - WIDE / 2, overlap + 16 + HIGH / 2,
                  {.font = font::semi, .size = 13, .centred = true});
            kit::onTap(edit, [this, file] { photo::pick(file, [this] { reload(); }); });
        }
        return height + 2;
    }

    double buttons(Group& content, double y, double) {
        constexpr double HEIGHT = 36, BETWEEN = 10;
        appkit::ButtonOptions first{.top = y, .height = HEIGHT},
            second{.top = y, .height = HEIGHT, .outline = true};
        if (own()) {
            first.label = strings::PROMOTE;
            first.onTap = [this] { leaveTo("promo", {{"from", 2}}); };
            second.label = "Soundify for Artists";
            second.onTap = [this] { leaveTo("soundify_artists", there(0)); };
        } else {
            first.label = artist.following ? strings::FOLLOWING : strings::FOLLOW;
            if (artist.following) {
                first.outline = true;
                first.edge = first.ink = app.ACCENT;
            }
            first.onTap = [this] {
                soundify_store::toggleFollow(db(), who(), artist.id);
                reload();
            };
            second.label = strings::PROFILE;
            second.onTap = [this] { leaveTo("artist_profile", there(artist.id)); };
        }
        second.left = app.button(content, first).width + BETWEEN;
        app.button(content, second);
        return y + HEIGHT + 16;
    }

    double popular(Group& content, double y, double width) {
        constexpr double ROW = 58, PICTURE = 44, NUMBER = 26, LEFT = NUMBER + PICTURE + 12;
        if (artist.popular.empty()) return none(content, y);
        for (size_t i = 0; i < artist.popular.size(); i++, y += ROW) {
            const auto& song = artist.popular[i];
            double middle = y + ROW / 2;
            label(content, std::to_string(i + 1), NUMBER / 2 - 3, middle,
                  {.font = font::semi, .size = 15, .color = app.MUTED, .centred = true});
            if (own())
                app.cover(content, song.cover, NUMBER, middle - PICTURE / 2, PICTURE);
            else
                soundify_view::sleeve(song.title, song.genre, song.year)(content, NUMBER, middle - PICTURE / 2,
                                                                         PICTURE);
            view::title(content, song.title, LEFT, middle - 9, width - LEFT);
            label(content, i18n::english("# {stream|streams}", functions::comma(song.streams)), LEFT, middle + 11,
                  {.size = 13, .color = app.MUTED, .anchorY = 0.5, .fit = width - LEFT});
        }
        return y;
    }

    double discography(Group& content, double y, double width) {
        if (artist.albums.empty()) return none(content, y);
        for (const auto& album : artist.albums) {
            appkit::RowOptions row{.title = i18n::named(album.name)};
            if (own()) {
                row.cover = soundify_store::Album{album.id}.cover();
                row.subtitle =
                    strings::ALBUM + i18n::english(" · # {stream|streams}", functions::comma(album.streams));
                row.chevron = true;
                row.onTap = [this, id = album.id] { leaveTo("soundify_album", there(id)); };
            } else {
                row.picture = soundify_view::sleeve(album.name, album.genre, album.year);
                row.subtitle = std::to_string(album.year) + " · " + strings::ALBUM;
            }
            y = app.row(content, y, width, row);
        }
        return y;
    }

    double none(Group& content, double y) {
        label(content, "Nothing released yet", 0, y, {.size = 15, .color = app.MUTED});
        return y + 28;
    }

    double about(Group& content, double y, double width) {
        constexpr double INSET = 18;
        double room = width - 2 * INSET, at = y + 34;
        Ref<Rect> card = kit::rect(content, 0, y, width, 10, tone, 16);
        card->fill = Gradient{{tone.r * 0.75, tone.g * 0.75, tone.b * 0.75}, app.PANEL};
        label(content, functions::comma(artist.monthly), INSET, at,
              {.font = font::black, .size = 32, .anchorY = 0.5, .fit = room});
        label(content, engine::utf8::upper(std::string(strings::MONTHLY)), INSET, at + 26,
              {.font = font::semi, .size = 11, .color = WHITE.withAlpha(0.75), .anchorY = 0.5, .fit = room});
        at += 48;
        auto line = [&](const std::string& text, double size, double alpha) {
            at += label(content, text, INSET, at, {.size = size, .color = WHITE.withAlpha(alpha), .width = room})
                      ->height() +
                  6;
        };
        if (own()) line(i18n::english("# {Follower|Followers}", functions::comma(artist.followers)), 15, 1);
        if (artist.about) {
            line(game::artist::look::life(artist.about->bio, artist.about->tag), 14, 0.85);
            at += 4;
            line(strings::CITY + ": " + i18n::tr(artist.about->city), 14, 1);
            line(strings::LABEL + ": " + artist.about->label, 14, 1);
            line(strings::DEBUT + ": " + std::to_string(artist.about->debut), 14, 1);
            app.button(
                content,
                {.label = strings::FULL_PROFILE, .left = INSET, .top = at + 8, .outline = true, .onTap = [this] {
                     leaveTo("artist_profile", there(artist.id));
                 }});
            at += 8 + 34;
        }
        card->setSize(width, at + INSET - y);
        return at + INSET;
    }
};

const scenes::Entry<SoundifyArtist> soundifyArtist("soundify_artist", "SELECT id FROM npc_artist");

} // namespace
} // namespace game::platforms
