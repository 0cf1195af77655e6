// UNRELEASED ALBUMS: what is in preparation.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/releases/look.h"
#include "music/releases/store.h"
#include "music/sleeve/sleeve.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::releases {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double HEIGHT = 84, COVER = 64;

class UnreleasedAlbums : public Scene {
    void create(const Params&) override {
        std::vector<store::Draft> drafts = store::drafts(db(), who());
        page::backdrop(view());
        std::string count = drafts.empty() ? "" : std::to_string(drafts.size()) + " in progress";
        double top = page::header(view(), "UNRELEASED ALBUMS",
                                  {.onBack = [this] { goBack("third"); }, .subtitle = count, .rightReserve = 50});
        page::headerAction(view(), icons::get("create"), [this] { leaveTo("newalbum"); });
        if (drafts.empty())
            page::nothing(view(), top, "No unreleased albums", icons::get("album"), page::accent::purple);
        else
            page::rows(view(), top, drafts.size(), HEIGHT,
                       [this, drafts](Group& row, double width, size_t i) { draw(row, width, drafts[i]); });
        if (!drafts.empty())
            page::ornament(view(), top + double(drafts.size()) * (HEIGHT + page::GAP), "images/lp.png",
                           page::accent::purple);
        functions::mask(view());
    }

    void draw(Group& parent, double width, const store::Draft& album) {
        constexpr double LEFT = COVER + 24;
        page::Row row = page::row(parent, 0, width, HEIGHT, {.chevron = true});
        sleeve::small(parent, sleeve::ofAlbum(db(), who(), album.id), 10, 10, COVER);
        Ref<engine::Label> name = kit::label(parent, i18n::named(album.name), LEFT, HEIGHT / 2 - 10,
                                             {.font = font::black, .size = 16, .anchorY = 0.5});
        engine::fitText(name, {.width = width - LEFT - 32, .smallest = 12, .ending = "…"});
        std::string mixtape = album.mixtape ? i18n::tr("Mixtape") + " · " : "";
        kit::label(parent, mixtape + look::count(album.tracks), LEFT, HEIGHT / 2 + 12,
                   {.font = font::semi,
                    .size = 13,
                    .color = album.mixtape ? page::accent::pink : color::textDim,
                    .anchorY = 0.5});
        kit::onTap(row.surface, [this, id = album.id] { leaveTo("u_album", {{"id", id}}); });
    }
};

const scenes::Entry<UnreleasedAlbums> entry("unr_albums");

} // namespace
} // namespace game::releases
