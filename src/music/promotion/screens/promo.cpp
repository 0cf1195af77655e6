// PROMO: everything released, and how much promotion each has had.
#include "career/era.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/charts/data.h"
#include "music/promotion/model.h"
#include "music/promotion/store.h"
#include "music/songs/record.h"
#include "music/video/look.h"
#include "ui/icons.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::promotion {

namespace {

using namespace ui;
using store::What;
namespace color = theme::color;
namespace font = theme::font;

constexpr double HEIGHT = 76;

class Promo : public Scene {
    What what = What::SONG;
    int64_t album = 0;
    bool analog = false;
    Ref<ScrollView> list;

    void create(const Params& params) override {
        what = params["from"].whole() == int(What::VIDEO) ? What::VIDEO : What::SONG;
        album = int64_t(params["albumId"].number());
        analog = era::store::isAnalog(db(), who());
        std::vector<store::Item> items = store::items(db(), who(), what, album);
        page::backdrop(view());
        double top = page::header(
            view(), "PROMO",
            {.onBack = [this] { back(); }, .subtitle = what == What::VIDEO ? "Official Music Video" : "Audio"});
        if (items.empty()) return nothing(top);
        list = page::rows(view(), top, items.size(), HEIGHT,
                          [this, items](Group& row, double width, size_t i) { draw(row, width, items[i]); });
        list->scrollTo(params["scrollTo"].number());
        functions::mask(view());
    }

    void nothing(double top) {
        constexpr double BUTTON = 50;
        theme::ScreenRect screen = theme::screen();
        bool film = what == What::VIDEO;
        page::nothing(view(), top,
                      film ? "Promotion begins with a video that is out"
                           : "Promotion begins with a song that is out",
                      icons::get("promo"), page::accent::teal);
        kit::button(view(), {.label = film ? "SHOOT A VIDEO" : "GO TO YOUR SONGS",
                             .left = screen.left + page::MARGIN,
                             .top = screen.bottom - page::MARGIN - BUTTON,
                             .width = screen.width - 2 * page::MARGIN,
                             .height = BUTTON,
                             .onTap = [this, film] { leaveTo(film ? "unr_vid" : "unreleased"); }});
        functions::mask(view());
    }

    void back() {
        if (analog)
            goBack(what == What::VIDEO ? "tv" : "radio");
        else
            goBack(what == What::VIDEO ? "yt_videos" : "soundify_home");
    }

    void draw(Group& row, double width, const store::Item& item) {
        constexpr double INSET = 10, COVER = HEIGHT - 2 * INSET, SIGN = 24;
        Ref<Rect> card =
            kit::surface(row, 0, 0, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        bool promoted = item.tier > 0 && size_t(item.tier) <= model::PROMO_TIERS.size();
        Color tint = promoted ? model::PROMO_TIERS[size_t(item.tier - 1)].color : color::text;
        if (promoted)
            kit::surface(row, 0, 0, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = tint, .alpha = 0.14});
        bool film = what == What::VIDEO;
        double left = INSET + (film ? COVER / video::look::ASPECT : COVER) + 12, room = width - left - SIGN - 16;
        if (film)
            video::look::thumbnail(row, db(), who(), item.id, INSET, INSET, COVER / video::look::ASPECT, 10);
        else
            page::cover(row, covers::song(item.id, item.album), INSET, INSET, COVER)->radius = 10;
        std::string plays = i18n::english(analog ? "# {play|plays} · #" : "# {stream|streams} · #",
                                          numbers::short_(double(item.views)), item.year);
        Ref<Label> title =
            kit::label(row, i18n::named(item.title), left, HEIGHT / 2 - 10,
                       {.font = font::black, .size = 17, .width = room, .align = Align::LEFT, .anchorY = 0.5});
        title->lines = 2;
        if (title->height() > 24) title->size = 15; // two lines
        kit::label(row, plays, left, HEIGHT / 2 - 10 + title->height() / 2 + 11,
                   {.font = font::medium, .size = 12, .color = color::textDim, .width = room, .anchorY = 0.5})
            ->lines = 1;
        if (promoted) {
            icons::draw(row, "check", width - INSET - SIGN / 2, HEIGHT / 2, 20, tint);
            return;
        }
        kit::chevron(row, width - 18, HEIGHT / 2);
        kit::onTap(card, [this, id = item.id, title = item.title] {
            leaveTo("promo2", {{"id", id},
                               {"what", int(what)},
                               {"name", title},
                               {"scrollTo", list->position()},
                               {"albumId", album},
                               {"back", params()["back"]}});
        });
    }
};

const scenes::Entry<Promo> entry("promo");

} // namespace
} // namespace game::promotion
