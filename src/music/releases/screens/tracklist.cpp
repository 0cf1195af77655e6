// TRACKLIST: the order of an album's tracks.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/releases/look.h"
#include "music/releases/store.h"
#include "music/releases/strings.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::releases {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Tracklist : public Scene {
    int64_t album = 0;

    void create(const Params& params) override {
        album = int64_t(params["id"].number());
        std::vector<store::Track> tracks = store::tracks(db(), who(), album);
        page::backdrop(view());
        double top = page::header(view(), strings::u_album::TRACKLIST,
                                  {.onBack =
                                       [this] {
                                           leaveTo("u_album", {{"id", album}});
                                       },
                                   .subtitle = look::count(int(tracks.size()))});
        int last = tracks.empty() ? 0 : tracks.back().position;
        page::rows(view(), top, tracks.size(), 56,
                   [=, this](Group& row, double width, size_t i) { draw(row, width, tracks[i], last); });
        page::ornament(view(), top + double(tracks.size()) * (56 + page::GAP), "images/cassette.png", color::gold);
        functions::mask(view());
    }

    void draw(Group& row, double width, const store::Track& track, int last) {
        constexpr double HEIGHT = 56, TITLE = 48, ARROWS = 96;
        kit::surface(row, 0, 0, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surface});
        kit::label(row, std::to_string(track.position) + ".", TITLE - 10, HEIGHT / 2,
                   {.font = font::black, .size = 15, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        Ref<engine::Label> title = kit::label(row, i18n::named(track.title), TITLE, HEIGHT / 2,
                                              {.font = font::semi, .size = 16, .anchorY = 0.5});
        engine::fitText(title, {.width = width - TITLE - ARROWS - 8, .smallest = 16, .ending = "…"});
        arrow(row, width - ARROWS + 22, track, -1, track.position > 1);
        arrow(row, width - ARROWS + 68, track, 1, track.position < last);
    }

    void arrow(Group& row, double x, const store::Track& track, int by, bool enabled) {
        constexpr double MIDDLE = 28, RADIUS = 19;
        Ref<Circle> ground = row.add<Circle>(RADIUS);
        ground->x = x;
        ground->y = MIDDLE;
        ground->fill = enabled ? color::tint.withAlpha(0.22) : color::text.withAlpha(0.05);
        Ref<Group> glyph = kit::chevron(row, x, MIDDLE, enabled ? color::tint : color::tertiaryLabel, 1.4);
        glyph->rotation = by < 0 ? -90 : 90;
        if (!enabled) return;
        kit::onTap(ground, [this, id = track.id, by] {
            store::move(db(), who(), album, id, by);
            reload();
        });
        ground->name = (by < 0 ? "up " : "down ") + track.title;
    }
};

const scenes::Entry<Tracklist> entry("tracklist", "SELECT id FROM albums WHERE released = 0");

} // namespace
} // namespace game::releases
