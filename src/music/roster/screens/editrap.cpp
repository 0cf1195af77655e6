// MY ARTISTS: the roster from which every new career takes the artists it knows.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/charts/look.h"
#include "music/roster/store.h"
#include "ui/fit.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::roster {

using namespace ui;
using store::Artist;
namespace font = theme::font;

namespace {

class MyArtists : public Scene {
    std::vector<Artist> artists;

    void create(const Params&) override {
        constexpr double ROW = 56, TOOLS = 4 * 36;
        artists = store::artists(db());
        page::backdrop(view());
        double top = page::header(view(), "MY ARTISTS",
                                  {.onBack = [this] { leaveTo("options2"); },
                                   .subtitle = i18n::format("# {artist|artists}", artists.size()),
                                   .rightReserve = TOOLS,
                                   .large = theme::screen().width - 2 * page::MARGIN < fit::NARROW});
        tool(3, "images/download.png", page::accent::blue, "downloads");
        if (Ref<Image> icon = tool(2, "images/download.png", page::accent::teal, "upload_ch")) icon->rotation = 180;
        tool(1, "images/create.png", page::accent::purple, "newrap");
        tool(0, "images/trash.png", page::accent::pink, "delrap");

        if (artists.empty())
            page::nothing(view(), top, "No custom artists yet", "images/friends.png", page::accent::gray);
        else
            page::rows(view(), top, artists.size(), ROW,
                       [this](Group& row, double width, size_t index) { artist(row, width, ROW, artists[index]); });
        functions::mask(view());
    }

    // A square button; `place` counts from the right.
    Ref<Image> tool(int place, const char* icon, Color color, const char* scene) {
        constexpr double SIZE = 32, PITCH = 36;
        theme::ScreenRect screen = theme::screen();
        double x = screen.right - page::MARGIN - SIZE - place * PITCH, y = screen.top + 14;
        Ref<Rect> ground = kit::rect(view(), x, y, SIZE, SIZE, color.withAlpha(0.24), 10);
        ground->name = scene;
        Ref<Image> image = engine::addImage(view(), icon, 17, 17);
        if (image) {
            image->x = x + SIZE / 2;
            image->y = y + SIZE / 2;
            image->tint = color;
        }
        kit::onTap(ground, [this, scene] { leaveTo(scene); });
        return image;
    }

    void artist(Group& parent, double width, double height, const Artist& artist) {
        constexpr double FACE = 38, LEFT = 62, KIND = 46;
        bool builtIn = artist.type == store::BUILT_IN;
        page::Row row = page::row(parent, 0, width, height, {.chevron = true});
        charts::look::avatar(parent, artist.nick, artist.id, 12, (height - FACE) / 2, FACE, FACE / 2);
        if (Ref<Image> kind =
                engine::addImage(parent, builtIn ? "images/download.png" : "images/create.png", 15, 15)) {
            kind->x = width - KIND;
            kind->y = height / 2;
            kind->tint = builtIn ? page::accent::teal : page::accent::blue;
        }
        Ref<Label> name =
            kit::label(parent, artist.nick, LEFT, height / 2 - 9, {.font = font::semi, .size = 15, .anchorY = 0.5});
        engine::fitText(name, {.width = width - LEFT - KIND - 14, .smallest = 15, .ending = "…"});
        kit::label(parent, "$" + functions::comma(functions::plain(artist.price)), LEFT, height / 2 + 11,
                   {.style = theme::type::footnote, .anchorY = 0.5});
        kit::onTap(row.surface, [this, id = artist.id] { leaveTo("edrapp", {{"id", id}}); });
    }
};

const scenes::Entry<MyArtists> myArtists("editrap");

} // namespace
} // namespace game::roster
