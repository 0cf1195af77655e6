// UNRELEASED: the songs that wait for their release, and the way to a new one.
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/time/months.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/origins/schema.h"
#include "music/releases/look.h"
#include "music/sleeve/sleeve.h"
#include "music/songs/store.h"
#include "music/songs/strings.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::songs {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double HEIGHT = 72;

class Unreleased : public Scene {
    std::vector<store::Song> songs;

    void create(const Params&) override {
        const career::Record me = career::record(db(), who());
        songs = store::unreleased(db(), who());
        page::backdrop(view());
        double top = page::header(view(), "UNRELEASED",
                                  {.onBack = [this] { goBack("third"); },
                                   .subtitle = songs.empty() ? "" : std::to_string(songs.size()) + " in progress",
                                   .rightReserve = 50});
        page::headerAction(
            view(), icons::get("create"),
            [this] {
                leaveTo("newsong", {{"diss", 0}, {"id", 0}});
            },
            me.free());
        theme::ScreenRect screen = theme::screen();
        if (me.jailed()) {
            Ref<engine::Label> line =
                kit::label(view(), strings::NOT_FROM_PRISON, screen.left + page::MARGIN, top,
                           {.size = 13, .color = color::bad, .width = screen.width - 2 * page::MARGIN});
            top += line->height() + 12;
        }
        if (origins::schema::enabled) {
            Ref<Group> covers = view().add<Group>();
            covers->x = screen.left + page::MARGIN;
            covers->y = top;
            page::Row row =
                page::row(covers, 0, screen.width - 2 * page::MARGIN, 52,
                          {.accent = Color{0.72, 0.36, 0.98}, .icon = icons::get("create"), .chevron = true});
            kit::label(covers, "COVERS & REMIXES", row.contentLeft, 26,
                       {.font = font::black, .size = 15, .anchorY = 0.5});
            kit::onTap(row.surface, [this] { leaveTo("covers"); });
            top += 52 + page::GAP;
        }
        if (songs.empty())
            page::nothing(view(), top, "No unreleased songs", icons::get("song"), page::accent::pink);
        else
            page::rows(view(), top, songs.size(), HEIGHT,
                       [this](Group& row, double width, size_t i) { draw(row, width, songs[i]); });
        functions::mask(view());
    }

    void draw(Group& parent, double width, const store::Song& song) {
        constexpr double COVER = 48, LEFT = 54, TEXT = LEFT + COVER + 10, END = 30;
        page::Row row = page::row(parent, 0, width, HEIGHT, {.chevron = true});
        double rating = song.rating();
        kit::label(parent, functions::fixed(rating, 1), 30, HEIGHT / 2,
                   {.font = font::black,
                    .size = 20,
                    .color = releases::look::ratingColor(rating),
                    .anchorX = 0.5,
                    .anchorY = 0.5});
        sleeve::small(parent, sleeve::ofSong(db(), who(), song.id), LEFT, (HEIGHT - COVER) / 2, COVER);
        double room = width - TEXT - END;
        engine::fitText(kit::label(parent, i18n::named(song.title), TEXT, HEIGHT / 2 - 11,
                                   {.font = font::black, .size = 15, .anchorY = 0.5}),
                        {.width = room, .smallest = 12, .ending = "…"});
        std::string names = model::names({song.feat1, song.feat2, song.feat3});
        std::string line =
            time::month(song.week) + " " + std::to_string(song.year) + (names.empty() ? "" : " • ft. " + names);
        engine::fitText(
            kit::label(parent, line, TEXT, HEIGHT / 2 + 12, {.size = 12, .color = color::textDim, .anchorY = 0.5}),
            {.width = room, .smallest = 12, .ending = "…"});
        kit::onTap(row.surface, [this, id = song.id] { leaveTo("song", {{"id", id}}); });
    }
};

const scenes::Entry<Unreleased> entry("unreleased");

} // namespace
} // namespace game::songs
