// MUSIC: the tab of everything released.
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/data.h"
#include "music/discography/look.h"
#include "music/discography/store.h"
#include "music/discography/strings.h"
#include "music/songs/record.h"
#include "ui/icons.h"
#include "week/frame/tabscene.h"

namespace game::discography {

namespace {

using namespace ui;
namespace strings = discography::strings::settings;
namespace color = theme::color;
namespace font = theme::font;

class Music : public frame::TabScene {
    double draw(Group& content, double width) override {
        std::vector<store::Album> albums = store::albums(db(), who());
        std::vector<store::Single> singles = store::singles(db(), who());
        double y = albums.empty() && singles.empty()
                       ? firstRelease(content, width)
                       : popular(content, title(content, 0, width, strings::POPULAR), width);

        if (!albums.empty()) {
            y = title(content, y, width, strings::LATEST_ALBUM, strings::ALL_ALBUMS, "albums");
            const store::Album& last = albums.front();
            y = release(content, y, width, covers::album(last.id), last.name, last.year, [this, id = last.id] {
                leaveTo("album", {{"albumId", id}});
            });
        }
        if (!singles.empty()) {
            y = title(content, y, width, strings::LATEST_SINGLE, strings::ALL_SINGLES, "singles");
            const store::Single& last = singles.front();
            y = release(content, y, width, covers::single(last.id), last.title, last.year, [this, id = last.id] {
                leaveTo("single", {{"from", 1}, {"albumId", 0}, {"singleId", id}, {"back", "settings"}});
            });
        }
        y += 8;
        y = row(content, y, width, strings::ALL_SONGS, "song", page::accent::pink, "allsongs");
        y = row(content, y, width, strings::FEATURES, "feature", page::accent::teal, "feat");
        y = row(content, y, width, strings::CERTIFICATIONS, "award", page::accent::blue, "cert");
        return row(content, y, width, "GLOBAL LEADERBOARD", "leaderboard", page::accent::gold,
                   "global_leaderboard");
    }

    // Nothing is out yet: an empty sleeve, and the way to what could be in it.
    double firstRelease(Group& content, double width) {
        constexpr double HEIGHT = 252, SLEEVE = 92, RECORD = 43, BUTTON = 48;
        bool written = db().value<int>("SELECT COUNT(*) FROM songs WHERE who = ? AND released = 0", who()) > 0;
        kit::Glass card =
            kit::glass(content, 0, 0, width, HEIGHT, {.radius = 24, .tint = color::hot, .tintAlpha = 0.14});
        double middle = width / 2, top = 22;
        auto disc = [&](double radius, const Paint& fill) {
            Ref<Circle> circle = card.group->add<Circle>(radius);
            circle->x = middle + 30;
            circle->y = top + SLEEVE / 2;
            circle->fill = fill;
            circle->takesTouches = false;
        };
        disc(RECORD, Color{0.08, 0.07, 0.1});
        for (double radius : {36.0, 29.0, 22.0}) disc(radius, engine::WHITE.withAlpha(0.05));
        disc(14, color::gold);
        disc(3, Color{0.08, 0.07, 0.1});
        Ref<Rect> sleeve = kit::rect(card.group, middle - SLEEVE / 2 - 24, top, SLEEVE, SLEEVE, {}, 6);
        sleeve->fill = engine::Gradient{color::hot, {0.42, 0.16, 0.5}};
        sleeve->takesTouches = false;
        icons::draw(card.group, "song", middle - 24, top + SLEEVE / 2, 34)->takesTouches = false;
        kit::label(card.group, written ? "Your first song is ready." : "Every career begins with one song.", middle,
                   top + SLEEVE + 28,
                   {.font = font::black, .size = 17, .anchorX = 0.5, .anchorY = 0.5, .fit = width - 32});
        kit::label(card.group, written ? "Give it a cover and let it out." : "What you release is kept here.",
                   middle, top + SLEEVE + 50,
                   {.font = font::medium,
                    .size = 13,
                    .color = color::secondaryLabel,
                    .anchorX = 0.5,
                    .anchorY = 0.5,
                    .fit = width - 32});
        bool list = written || !career::record(db(), who()).free(); // which says why nobody writes in a cell
        kit::button(card.group, {.label = written ? "RELEASE IT" : "WRITE A SONG",
                                 .left = 20,
                                 .top = HEIGHT - BUTTON - 16,
                                 .width = width - 40,
                                 .height = BUTTON,
                                 .size = 16,
                                 .onTap = [this, list] { leaveTo(list ? "unreleased" : "newsong"); }});
        return HEIGHT + page::GAP;
    }

    // With the way to the whole list at its right, if there is one.
    double title(Group& content, double y, double width, const strings::Text& text, const strings::Text& all = "",
                 const std::string& scene = "") {
        Ref<engine::Label> heading =
            kit::label(content, text, 4, y + 16, {.font = font::black, .size = 17, .anchorY = 0.5});
        if (!scene.empty()) {
            kit::Chip chip = kit::chip(content, all, 0, y + 5, page::accent::teal);
            double left = width - chip.width;
            kit::shrink(heading, left - 12, 10, 0.5);
            chip.pill->x = left;
            chip.label->x += left;
            kit::tapArea(
                content, left - 8, y - 3, chip.width + 8, 38, [this, scene] { leaveTo(scene); }, chip.pill);
        }
        return y + 36;
    }

    double popular(Group& content, double y, double width) {
        constexpr double LINE = 40, INSET = 16, COVER = 30, TEXT = INSET + 26 + COVER + 10;
        constexpr size_t LONGEST = 23; // bytes of a title
        std::vector<store::Song> songs = store::popular(db(), who());
        if (songs.empty()) return y;
        double height = LINE * double(songs.size()) + 12;
        kit::surface(content, 0, y, width, height, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        double middle = y + 6 + LINE / 2;
        for (size_t i = 0; i < songs.size(); i++, middle += LINE) {
            kit::label(content, std::to_string(i + 1), INSET + 6, middle,
                       {.font = font::black,
                        .size = 15,
                        .color = i == 0 ? page::accent::gold : color::textDim,
                        .anchorX = 0.5,
                        .anchorY = 0.5});
            Ref<engine::Label> total =
                kit::label(content, functions::short_yt(double(songs[i].views)), width - INSET, middle,
                           {.font = font::semi, .size = 14, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
            const std::string& name = songs[i].title;
            page::cover(content, covers::song(songs[i].id, songs[i].album), INSET + 26, middle - COVER / 2, COVER)
                ->radius = 7;
            Ref<engine::Label> title = kit::label(
                content, name.size() > LONGEST ? engine::utf8::cutBytes(name, LONGEST) + "..." : i18n::named(name),
                TEXT, middle, {.font = font::semi, .size = 15, .anchorY = 0.5});
            kit::shrink(title, width - INSET - TEXT - 8 - total->width(), 9);
            if (songs[i].released == releases::OUT) // a verse on somebody else's song has no page
                kit::tapArea(content, 0, middle - LINE / 2, width, LINE, [this, song = songs[i]] {
                    leaveTo("single", {{"from", song.isSingle() ? 1 : 2},
                                       {"albumId", song.isSingle() ? 0 : song.album},
                                       {"singleId", song.id},
                                       {"back", "settings"}});
                });
        }
        return y + height + page::GAP;
    }

    double release(Group& content, double y, double width, const std::string& cover, const std::string& name,
                   int year, kit::Handler onTap) {
        constexpr double HEIGHT = 96, COVER = 72, INSET = 12, TEXT = COVER + 2 * INSET + 4;
        Ref<Rect> card =
            kit::surface(content, 0, y, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        look::cover(content, cover, INSET, y + INSET, COVER)->takesTouches = false;
        Ref<engine::Label> title = kit::label(content, i18n::named(name), TEXT, y + HEIGHT / 2 - 11,
                                              {.font = font::black, .size = 19, .anchorY = 0.5});
        engine::fitText(title,
                        {.width = width - TEXT - 34, .smallest = 9, .step = 0.1, .percent = true, .ending = "…"});
        kit::label(content, std::to_string(year), TEXT, y + HEIGHT / 2 + 14,
                   {.font = font::semi, .size = 14, .color = color::textDim, .anchorY = 0.5});
        kit::chevron(content, width - 18, y + HEIGHT / 2);
        kit::onTap(card, std::move(onTap));
        return y + HEIGHT + page::GAP;
    }

    double row(Group& content, double y, double width, const std::string& text, const std::string& icon, Color tint,
               const std::string& scene) {
        constexpr double HEIGHT = 60;
        page::Row row =
            page::row(content, y, width, HEIGHT, {.accent = tint, .icon = icons::get(icon), .chevron = true});
        kit::shrink(kit::label(content, text, row.contentLeft, y + HEIGHT / 2,
                               {.font = font::black, .size = 15, .anchorY = 0.5}),
                    width - row.contentLeft - 34, 9);
        kit::onTap(row.surface, [this, scene] { leaveTo(scene); });
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Music> entry("settings");

} // namespace
} // namespace game::discography
