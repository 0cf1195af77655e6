// The page of a released album: its sales, its tracks, and its deluxe edition.
#include "career/era.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/data.h"
#include "music/collab/schema.h"
#include "music/collab/store.h"
#include "music/discography/look.h"
#include "music/discography/store.h"
#include "music/discography/strings.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "world/world/breakdown.h"

namespace game::discography {

namespace {

using namespace ui;
using store::Song;
namespace strings = discography::strings::album;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 14;

class AlbumPage : public Scene {
    int64_t id = 0;
    std::optional<store::Album> album;
    std::vector<Song> tracks, videos;
    bool analog = false;

    void create(const Params& params) override {
        id = int64_t(params["albumId"].number());
        album = store::album(db(), who(), id);
        tracks = store::tracks(db(), who(), id);
        videos = store::videos(db(), who(), id);
        analog = era::store::isAnalog(db(), who());
        page::backdrop(view());
        double top = page::header(view(), album ? i18n::named(album->name) : "",
                                  {.onBack = [this] { leaveTo("albums"); }, .subtitle = subtitle()});
        page::scroll(view(), top, [this](Group& content, double width) { return draw(content, width); });
        functions::mask(view());
    }

    std::string subtitle() const {
        if (!album) return "";
        std::string text = i18n::named(career::record(db(), who()).name) + " · " + std::to_string(album->year);
        if (collab::schema::enabled)
            if (auto partner = collab::store::partnerOf(db(), who(), id)) text += " · with " + partner->name;
        return text;
    }

    double draw(Group& content, double width) {
        double y = 0;
        if (album) {
            y = figures(content, width);
            if (store::canBeDeluxe(db(), who(), *album)) y = deluxe(content, y, width);
        }
        int64_t views = 0;
        for (const Song& track : tracks) {
            y = row(content, y, width, track, false);
            views += track.views;
        }
        for (const Song& video : videos) {
            y = row(content, y, width, video, true);
            views += video.views;
        }
        y = total(content, y, width, views);
        return album ? world::breakdown::card(content, y, width, "albums", id) : y;
    }

    double figures(Group& content, double width) {
        constexpr double COVER = 96, HEIGHT = COVER + 2 * INSET, TEXT = COVER + 2 * INSET + 2, LINE = 31;
        kit::surface(content, 0, 0, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        std::string file = covers::album(id);
        Ref<Rect> cover = look::cover(content, file, INSET, INSET, COVER);
        kit::onTap(cover, [this, file] { look::replacePicture(*this, file, "albums"); });
        cover->name = "cover";

        double y = INSET + 17;
        auto line = [&](const std::string& text, Color color = color::text) {
            Ref<engine::Label> label = kit::label(content, text, TEXT, y,
                                                  {.font = font::bold, .size = 17, .color = color, .anchorY = 0.5});
            kit::shrink(label, width - TEXT - INSET, 9);
            y += LINE;
        };
        auto figure = [](const std::string& name, int64_t value) {
            return name + ": " + functions::short_yt(double(value));
        };
        if (album->type == releases::MIXTAPE) {
            int64_t streams = 0;
            for (const Song& track : tracks) streams += track.views;
            line(i18n::tr("FREE MIXTAPE"), page::accent::pink);
            line(figure(i18n::tr(analog ? "Plays" : "Streams"), streams));
            line(i18n::tr("Tracks") + ": " + std::to_string(tracks.size()));
        } else {
            line(figure(strings::SALES, album->sales));
            line(figure(strings::DEBUT, album->firstWeek));
            line(figure(strings::LAST_WEEK, album->lastWeek));
        }
        return HEIGHT + page::GAP;
    }

    double deluxe(Group& content, double y, double width) {
        constexpr double HEIGHT = 46;
        std::optional<store::Deluxe> edition = store::deluxe(db(), who(), *album);
        bool exists = edition && edition->released;
        kit::Glass glass = kit::glass(content, 0, y, width, HEIGHT,
                                      {.radius = HEIGHT / 2,
                                       .soft = true,
                                       .tint = exists ? color::disabled : page::accent::purple,
                                       .tintAlpha = 0.6});
        kit::shrink(
            kit::label(glass.group,
                       exists    ? strings::DELUXE_EXISTS
                       : edition ? strings::CONTINUE_DELUXE
                                 : strings::MAKE_DELUXE,
                       width / 2, HEIGHT / 2,
                       {.font = font::semi, .size = 15, .alpha = exists ? 0.4 : 1, .anchorX = 0.5, .anchorY = 0.5}),
            width - 40, 9);
        if (!exists)
            kit::onTap(glass.ground, [this] {
                leaveTo("u_album", {{"id", store::makeDeluxe(db(), who(), *album)}});
            });
        return y + HEIGHT + page::GAP;
    }

    double row(Group& content, double y, double width, const Song& song, bool isVideo) {
        constexpr double HEIGHT = 62, TEXT = 48, ARROW = 32;
        double middle = y + HEIGHT / 2;
        Ref<Rect> card =
            kit::surface(content, 0, y, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        if (isVideo)
            icons::draw(content, "video", 26, middle, 20, page::accent::blue);
        else
            kit::label(content, std::to_string(&song - tracks.data() + 1), 26, middle,
                       {.font = font::black, .size = 17, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        auto text = [&](const std::string& text, double y, const char* font, double size, Color color) {
            engine::fitText(
                kit::label(content, text, TEXT, y, {.font = font, .size = size, .color = color, .anchorY = 0.5}),
                {.width = width - TEXT - ARROW, .smallest = size, .ending = "…"});
        };
        text(i18n::named(song.title) + (isVideo ? "" : " (Audio)"), middle - 10, font::semi, 15, color::text);
        std::string names = songs::model::names(song.features());
        text(functions::comma(song.views) + (names.empty() ? "" : " · " + names), middle + 11, font::medium, 12,
             color::textDim);
        kit::chevron(content, width - 18, middle);
        kit::onTap(card, [this, song = song.id] {
            leaveTo("single", {{"from", 2}, {"albumId", id}, {"singleId", song}});
        });
        return y + HEIGHT + page::GAP;
    }

    double total(Group& content, double y, double width, int64_t views) {
        constexpr double HEIGHT = 78;
        kit::surface(content, 0, y, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        kit::shrink(kit::label(content, functions::comma(views), width / 2, y + HEIGHT / 2 - 8,
                               {.font = font::black, .size = 26, .anchorX = 0.5, .anchorY = 0.5}),
                    width - 2 * INSET, 12);
        kit::label(content, analog ? strings::TOTAL_PLAYS : strings::TOTAL_VIEWS, width / 2, y + HEIGHT - 19,
                   {.font = font::bold, .size = 12, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<AlbumPage> entry("album", "SELECT id AS albumId FROM albums WHERE released = 1 AND id > 1");

} // namespace
} // namespace game::discography
