// PROMO: albums or singles that aren't out yet, and how far each is announced.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/promotion/store.h"
#include "music/sleeve/sleeve.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::promotion {

namespace {

using namespace ui;
using store::Coming;
namespace color = theme::color;
namespace font = theme::font;

constexpr double HEIGHT = 72, COVER = 52;

template <Coming COMING>
class ComingReleases : public Scene {
    static constexpr bool ALBUMS = COMING == Coming::ALBUM;
    static constexpr Color TINT = ALBUMS ? page::accent::purple : page::accent::pink;

    void create(const Params&) override {
        std::vector<store::Announced> releases = store::coming(db(), who(), COMING);
        page::backdrop(view());
        double top = page::header(
            view(), "PROMO",
            {.onBack = [this] { leaveTo("third"); }, .subtitle = std::to_string(releases.size()) + " in progress"});
        if (releases.empty())
            page::nothing(view(), top, "Nothing in progress", icons::get("promo"), TINT);
        else
            page::rows(view(), top, releases.size(), HEIGHT,
                       [this, releases](Group& row, double width, size_t i) { draw(row, width, releases[i]); });
        if (!releases.empty())
            page::ornament(view(), top + double(releases.size()) * (HEIGHT + page::GAP), "images/a8.png", TINT);
        functions::mask(view());
    }

    void draw(Group& parent, double width, const store::Announced& release) {
        int steps = store::stepCount(COMING);
        bool done = release.steps >= steps;
        constexpr double LEFT = COVER + 22;
        page::Row row = page::row(parent, 0, width, HEIGHT, {.chevron = !done});
        if (done) {
            kit::surface(parent, 0, 0, width, HEIGHT,
                         {.radius = page::ROW_RADIUS, .paint = color::tint, .alpha = 0.25});
            icons::draw(parent, "check", width - 22, HEIGHT / 2, 20, color::tint);
        }
        sleeve::small(parent,
                      ALBUMS ? sleeve::ofAlbum(db(), who(), release.id) : sleeve::ofSong(db(), who(), release.id),
                      10, 10, COVER);
        Ref<engine::Label> count =
            kit::label(parent, std::to_string(release.steps) + "/" + std::to_string(steps), width - 40, HEIGHT / 2,
                       {.font = font::black, .size = 15, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        double room = width - 40 - count->width() - 12 - LEFT;
        Ref<engine::Label> name = kit::label(parent, i18n::named(release.name), LEFT, HEIGHT / 2 - 8,
                                             {.font = font::semi, .size = 16, .anchorY = 0.5});
        engine::fitText(name, {.width = room, .smallest = 12, .ending = "…"});
        kit::progressBar(parent, LEFT, HEIGHT / 2 + 11, room, 4, double(release.steps) / steps, TINT);
        if (!done)
            kit::onTap(row.surface, [this, release] {
                leaveTo(ALBUMS ? "prepromo2" : "prepromo2_s", {{"id", release.id}, {"name", release.name}});
            });
    }
};

const scenes::Entry<ComingReleases<Coming::ALBUM>> albums("prepromo");
const scenes::Entry<ComingReleases<Coming::SINGLE>> singles("prepromo_s");

} // namespace
} // namespace game::promotion
