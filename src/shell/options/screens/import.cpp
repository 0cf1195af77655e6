// IMPORT ARTISTS: brings artists of the roster into the career's address book.
#include "core/db/connection.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/charts/look.h"
#include "music/roster/store.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <set>

namespace game::options {

using namespace ui;
using roster::store::Artist;
namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr Color CHOSEN{0.133, 0.79, 0.32, 0.5};
constexpr double CARD = 50, FACE = 32;

class Import : public Scene {
    std::vector<Artist> artists;
    std::set<std::string> known;
    std::set<int64_t> chosen;
    Ref<Label> counter;

    void create(const Params&) override {
        artists = roster::store::artists(db());
        for (const std::string& name : db().rows<std::string>("SELECT name FROM rappers WHERE who = ?", who()))
            known.insert(name);
        page::backdrop(view());
        double top =
            page::header(view(), "IMPORT ARTISTS", {.onBack = [this] { leaveTo("options"); }, .rightReserve = 90});
        theme::ScreenRect screen = theme::screen();
        counter =
            kit::label(view(), "0", screen.right - page::MARGIN - 46, screen.top + 30,
                       {.font = font::black, .size = 17, .color = color::accent, .anchorX = 1, .anchorY = 0.5});
        page::headerAction(view(), "images/create.png", [this] { import(); });
        page::rows(view(), top, artists.size(), CARD,
                   [this](Group& row, double width, size_t index) { card(row, width, artists[index]); });
        functions::mask(view());
    }

    void card(Group& row, double width, const Artist& artist) {
        bool friends = known.contains(artist.nick);
        Ref<Rect> ground = kit::surface(row, 0, 0, width, CARD, {.radius = 16, .paint = color::surfaceRaised});
        charts::look::avatar(row, artist.nick, artist.id, 12, (CARD - FACE) / 2, FACE, FACE / 2);
        Ref<Label> name =
            kit::label(row, artist.nick, 54, CARD / 2, {.font = font::semi, .size = 15, .anchorY = 0.5});
        engine::fitText(name, {.width = width - 102, .smallest = 10, .ending = "…"});
        Ref<Image> mark = engine::addImage(row, friends ? "images/friends.png" : "images/accept.png", 18, 18);
        if (mark) {
            mark->x = width - 24;
            mark->y = CARD / 2;
        }
        if (friends) {
            name->alpha = 0.4;
            if (mark) mark->alpha = 0.25;
            return;
        }
        auto show = [=, this, id = artist.id] {
            bool on = chosen.contains(id);
            ground->fill = on ? CHOSEN : color::surfaceRaised;
            if (mark) mark->visible = on;
        };
        show();
        kit::onTap(ground, [=, this, id = artist.id] {
            if (!chosen.erase(id)) chosen.insert(id);
            show();
            counter->text = std::to_string(chosen.size());
        });
    }

    void import() {
        if (chosen.empty()) return;
        roster::store::addToAddressBook(db(), who(), {chosen.begin(), chosen.end()});
        leaveTo("options");
    }
};

const scenes::Entry<Import> import_("import");

} // namespace
} // namespace game::options
