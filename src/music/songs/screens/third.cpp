// PROJECTS: all that is in the making, from unreleased songs to the player's own skills.
#include "character/skills/schema.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/collab/schema.h"
#include "music/releases/store.h"
#include "music/sleeve/sleeve.h"
#include "music/songs/store.h"
#include "music/songs/strings.h"
#include "music/studio/room.h"
#include "ui/icons.h"
#include "week/frame/tabscene.h"

#include <cmath>
#include <optional>
#include <ranges>

namespace game::songs {

namespace {

using namespace ui;
namespace strings = songs::strings::third;
namespace color = theme::color;
namespace font = theme::font;

class Projects : public frame::TabScene {
    static constexpr size_t FAN = 3; // covers on a row

    static double heading(Group& content, double y, const strings::Text& text) {
        kit::label(content, text, 4, y + 14, {.font = font::black, .size = 15, .anchorY = 0.5});
        return y + 32;
    }

    double draw(Group& content, double width) override {
        double y = heading(content, 0, strings::UNRELEASED);
        std::vector<std::optional<sleeve::Sleeve>> songs, albums;
        for (const store::Song& song : store::unreleased(db(), who()) | std::views::take(FAN))
            songs.push_back(sleeve::ofSong(db(), who(), song.id));
        for (const releases::store::Draft& album : releases::store::drafts(db(), who()) | std::views::take(FAN))
            albums.push_back(sleeve::ofAlbum(db(), who(), album.id));
        y = row(content, y, width, strings::SONGS, "song", page::accent::pink, "unreleased", songs);
        y = row(content, y, width, strings::ALBUMS, "album", page::accent::purple, "unr_albums", albums);
        y = row(content, y, width, strings::VIDEOS, "video", page::accent::blue, "unr_vid");
        if (collab::schema::enabled)
            y = row(content, y, width, strings::COLLAB_ALBUMS, "artists", page::accent::gold, "collabs");
        y = studioCard(content, heading(content, y + 8, strings::MY_STUDIO), width);
        y = skills(content, heading(content, y + 8, strings::SKILLS), width);
        y = heading(content, y + 8, strings::PRE_PROMOTION);
        double half = (width - page::GAP) / 2;
        tile(content, 0, y, half, strings::ALBUMS, "prepromo");
        tile(content, half + page::GAP, y, half, strings::SINGLES, "prepromo_s");
        return y + 56;
    }

    double row(Group& content, double y, double width, const strings::Text& text, const std::string& icon,
               Color tint, const std::string& scene,
               const std::vector<std::optional<sleeve::Sleeve>>& covers = {}) {
        constexpr double HEIGHT = 58, COVER = 42, STEP = COVER + 5, END = 36;
        page::Row row =
            page::row(content, y, width, HEIGHT, {.accent = tint, .icon = icons::get(icon), .chevron = true});
        Ref<engine::Label> title = kit::label(content, text, row.contentLeft, y + HEIGHT / 2,
                                              {.font = font::black, .size = 16, .anchorY = 0.5});
        kit::shrink(title, width - END - row.contentLeft, 10, 0.5);
        double room = width - END - COVER - 8 - row.contentLeft - title->width(); // beside one cover
        size_t shown = std::min(covers.size(), size_t(std::max(0.0, room / STEP) + 1));
        for (size_t i = shown; i-- > 0;) // the newest at the end
            sleeve::small(content, covers[i], width - END - COVER - STEP * double(i), y + (HEIGHT - COVER) / 2,
                          COVER);
        kit::onTap(row.surface, [this, scene] { leaveTo(scene); });
        return y + HEIGHT + page::GAP;
    }

    double studioCard(Group& content, double y, double width) {
        constexpr double INSET = 10, FOOT = 56;
        studio::store::Studio studio = studio::store::load(db(), who());
        double height = std::floor((width - 2 * INSET) * 0.5);
        kit::surface(content, 0, y, width, height + INSET + FOOT, {.paint = color::surfaceRaised});
        studio::room::draw(content, studio, INSET, y + INSET, width - 2 * INSET, height);
        double middle = y + height + INSET + FOOT / 2;
        Ref<engine::Label> rating = kit::label(content, functions::plain(std::round(studio.rating() * 10) / 10), 18,
                                               middle, {.font = font::black, .size = 26, .anchorY = 0.5});
        kit::label(content, "/ 10", 18 + rating->width() + 6, middle + 4,
                   {.size = 13, .color = color::textDim, .anchorY = 0.5});
        Ref<Rect> ground = kit::rect(content, width - 54, middle - 20, 40, 40, color::accent, 20);
        kit::chevron(content, width - 33, middle, color::text, 1.25)->takesTouches = false;
        ground->name = "studio2";
        kit::onTap(ground, [this] { leaveTo("studio2"); });
        return y + height + INSET + FOOT + page::GAP;
    }

    double skills(Group& content, double y, double width) {
        constexpr double HEIGHT = 96, FIGURE = 30;
        const double COLUMN = std::min(88.0, (width - 92) / 2);
        bool alive = me.alive();
        Ref<Rect> card =
            kit::surface(content, 0, y, width, HEIGHT, {.paint = alive ? color::surfaceRaised : color::disabled});
        int mean = int(std::floor((me.lyrics + me.flow + me.prod + me.voice) / 4));
        kit::label(content, std::to_string(mean), 46, y + HEIGHT / 2,
                   {.font = font::black,
                    .size = mean == 100 ? 34.0 : 42.0,
                    .color = alive ? color::text : color::textDim,
                    .anchorX = 0.5,
                    .anchorY = 0.5});
        auto figure = [&](double x, double middle, double value, const strings::Text& text) {
            kit::label(content, functions::plain(std::floor(value)), x, middle,
                       {.font = font::black,
                        .size = 17,
                        .color = alive ? color::text : color::textDim,
                        .anchorX = 1,
                        .anchorY = 0.5});
            kit::shrink(kit::label(content, text, x + 6, middle + 1,
                                   {.font = font::semi, .size = 11, .color = color::textDim, .anchorY = 0.5}),
                        COLUMN - FIGURE - 10, 8);
        };
        double first = width - 30 - 2 * COLUMN + FIGURE, second = first + COLUMN;
        figure(first, y + 33, me.lyrics, strings::LYRICS);
        figure(first, y + 63, me.flow, strings::FLOW);
        figure(second, y + 33, me.voice, strings::VOICE);
        figure(second, y + 63, me.prod, strings::PROD);
        Ref<Group> point = kit::chevron(content, width - 18, y + HEIGHT / 2);
        if (!alive) point->alpha = 0.5;
        if (alive) kit::onTap(card, [this] { leaveTo(skills::schema::enabled ? "skills2" : "skills"); });
        return y + HEIGHT + page::GAP;
    }

    void tile(Group& content, double x, double y, double w, const strings::Text& text, const std::string& scene) {
        constexpr double HEIGHT = 56;
        Ref<Rect> ground = kit::surface(content, x, y, w, HEIGHT, {.paint = color::surfaceRaised});
        kit::label(content, text, x + 18, y + HEIGHT / 2, {.font = font::semi, .size = 15, .anchorY = 0.5});
        kit::chevron(content, x + w - 18, y + HEIGHT / 2);
        ground->name = scene;
        kit::onTap(ground, [this, scene] { leaveTo(scene); });
    }
};

const scenes::Entry<Projects> entry("third");

} // namespace
} // namespace game::songs
