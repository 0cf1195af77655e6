// DELETE ARTISTS: many at once.
#include "core/db/connection.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/charts/look.h"
#include "music/roster/store.h"
#include "ui/fit.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <map>
#include <set>

namespace game::roster {

using namespace ui;
using store::Artist;
namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr Color RED{0.9, 0.22, 0.35};
constexpr double CARD = 50, FACE = 32, SELECT = 84;

class DeleteArtists : public Scene {
    std::vector<Artist> artists;
    std::set<int64_t> marked;
    std::map<int64_t, std::function<void()>> shown; // how to draw a card that is on the display again
    Ref<Label> counter, question;
    Ref<Image> icon;
    bool armed = false;

    void create(const Params&) override {
        artists = store::artists(db());
        page::backdrop(view());
        double top = page::header(view(), "DELETE ARTISTS",
                                  {.onBack = [this] { leaveTo("editrap"); },
                                   .rightReserve = 48 + SELECT + 36,
                                   .large = theme::screen().width - 2 * page::MARGIN < fit::NARROW});
        tools();
        top += 8; // below "YOU SURE?"
        page::rows(view(), top, artists.size(), CARD,
                   [this](Group& row, double width, size_t index) { card(row, width, artists[index]); });
        functions::mask(view());
    }

    void tools() {
        constexpr double SIZE = 36;
        theme::ScreenRect screen = theme::screen();
        double x = screen.right - page::MARGIN - SIZE, y = screen.top + 12, middle = y + SIZE / 2;
        Ref<Rect> ground = kit::rect(view(), x, y, SIZE, SIZE, RED, SIZE / 2);
        ground->name = "delete marked";
        icon = engine::addImage(view(), "images/trash.png", 18, 18);
        if (icon) {
            icon->x = x + SIZE / 2;
            icon->y = middle;
            icon->alpha = 0.5;
        }
        kit::onTap(ground, [this] { remove(); });
        question = kit::label(view(), "YOU SURE?", screen.right - page::MARGIN, y + SIZE + 10,
                              {.font = font::bold, .size = 10, .color = RED, .anchorX = 1, .anchorY = 0.5});
        question->visible = false;
        counter =
            kit::label(view(), "0", x - 10, middle, {.font = font::bold, .size = 14, .anchorX = 1, .anchorY = 0.5});
        counter->alpha = 0.5;
        kit::button(view(), {.label = "Select All",
                             .left = x - 38 - SELECT,
                             .top = middle - 14,
                             .width = SELECT,
                             .height = 28,
                             .size = 10,
                             .style = kit::ButtonStyle::GHOST,
                             .onTap = [this] {
                                 for (const Artist& artist : artists) marked.insert(artist.id);
                                 for (auto& [id, show] : shown) show();
                                 count();
                             }});
    }

    void count() { counter->text = std::to_string(marked.size()); }

    void card(Group& row, double width, const Artist& artist) {
        Ref<Rect> ground = kit::surface(row, 0, 0, width, CARD, {.radius = 16});
        charts::look::avatar(row, artist.nick, artist.id, 12, (CARD - FACE) / 2, FACE, FACE / 2);
        Ref<Label> name =
            kit::label(row, artist.nick, 54, CARD / 2, {.font = font::semi, .size = 15, .anchorY = 0.5});
        engine::fitText(name, {.width = width - 102, .smallest = 9, .ending = "…"});
        Ref<Image> idle = engine::addImage(row, "images/ui/close.png", 16, 16),
                   trash = engine::addImage(row, "images/trash.png", 18, 18);
        for (Ref<Image> image : {idle, trash})
            if (image) {
                image->x = width - 24;
                image->y = CARD / 2;
            }
        if (idle) idle->alpha = 0.45;
        auto show = [=, this, id = artist.id] {
            if (!ground) return; // scrolled far away; it is drawn anew when it comes back
            bool gone = marked.contains(id);
            ground->fill = gone ? RED.withAlpha(0.35) : color::surface;
            name->alpha = gone ? 0.95 : 0.7;
            if (idle) idle->visible = !gone;
            if (trash) trash->visible = gone;
        };
        show();
        shown[artist.id] = show;
        kit::onTap(ground, [=, this, id = artist.id] {
            if (!marked.erase(id)) marked.insert(id);
            show();
            count();
        });
    }

    void remove() {
        if (marked.empty()) return;
        if (armed) {
            store::remove(db(), {marked.begin(), marked.end()});
            return leaveTo("editrap");
        }
        armed = true;
        kit::holdForAnswer();
        question->visible = true;
        counter->alpha = 1;
        if (icon) icon->alpha = 1;
    }
};

const scenes::Entry<DeleteArtists> deleteArtists("delrap");

} // namespace
} // namespace game::roster
