// ROSTER PICK: whom a new career knows from its first day. It ends the creation of the career.
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "music/artist_catalog/store.h"
#include "music/charts/look.h"
#include "music/roster/store.h"
#include "shell/challenges/catalog.h"
#include "shell/newgame/look.h"
#include "shell/slots/store.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/phone_prefs.h"
#include "ui/scene.h"
#include "world/world/schema.h"

#include <set>

namespace game::roster {

using namespace ui;
using store::Artist;
namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr const char* CHALLENGE = "challenge"; // chosen on the form
constexpr double CARD = 54, FACE = 36;

class Pick : public Scene {
    std::vector<Artist> artists;
    std::set<int64_t> picked;
    Ref<Label> counter, wait;
    double top = 0; // of the list
    bool saving = false;

    void create(const Params&) override {
        artist_catalog::store::ensure(db());
        theme::ScreenRect screen = theme::screen();
        page::backdrop(view());
        top = page::header(view(), "WHO YOU KNOW", {.rightReserve = 108});
        double left = screen.left + page::MARGIN;
        counter = kit::label(view(), "", left, top + 6, {.font = font::bold, .size = 13, .color = color::tint});
        top += 6 +
               kit::label(view(), "Your address book. Tap whoever you don't want to meet.", left + 64, top + 6,
                          {.style = theme::type::footnote, .width = screen.width - 2 * page::MARGIN - 64})
                   ->height() +
               14;
        kit::button(view(), {.label = "DONE",
                             .left = screen.right - page::MARGIN - 92,
                             .top = screen.top + 14,
                             .width = 92,
                             .height = 40,
                             .size = 15,
                             .onTap = [this] { done(); }});
        wait = kit::label(
            view(), "LOADING...", screen.centerX, screen.centerY,
            {.font = font::semi, .size = 14, .color = color::secondaryLabel, .anchorX = 0.5, .anchorY = 0.5});
        functions::mask(view());
        engine::after(50, [this] { list(); });
    }

    void list() {
        artists = store::artists(db());
        for (const Artist& artist : artists) picked.insert(artist.id);
        page::rows(view(), top, artists.size(), CARD,
                   [this](Group& row, double width, size_t index) { card(row, width, artists[index]); });
        functions::mask(view());
        wait->remove();
        count();
    }

    void count() { counter->text = std::to_string(picked.size()) + "/" + std::to_string(artists.size()); }

    void card(Group& row, double width, const Artist& artist) {
        Ref<Group> card = row.add<Group>();
        Ref<Rect> ground = kit::surface(card, 0, 0, width, CARD, {.radius = 16});
        Ref<Circle> mark = card->add<Circle>(9);
        mark->x = 24;
        mark->y = CARD / 2;
        Ref<Image> tick = engine::addImage(card, "images/accept.png", 11, 11);
        if (tick) tick->x = 24, tick->y = CARD / 2;
        constexpr double TEXT = 90;
        charts::look::avatar(card, artist.nick, artist.id, 44, (CARD - FACE) / 2, FACE, FACE / 2);
        Ref<Label> name =
            kit::label(card, artist.nick, TEXT, CARD / 2 - 9, {.font = font::semi, .size = 15, .anchorY = 0.5});
        engine::fitText(name, {.width = width - TEXT - 14, .smallest = 15, .ending = "…"});
        kit::label(card, "$" + functions::comma(functions::plain(artist.price)), TEXT, CARD / 2 + 11,
                   {.font = font::medium, .size = 12, .color = color::secondaryLabel, .anchorY = 0.5});
        auto show = [=, this, id = artist.id] {
            bool in = picked.contains(id);
            mark->fill = in ? Paint(color::good) : Paint();
            mark->stroke = engine::Stroke{.paint = in ? color::good : color::gray, .width = 1.5};
            if (tick) tick->visible = in;
            card->alpha = in ? 1 : 0.55;
        };
        show();
        kit::onTap(ground, [=, this, id = artist.id] {
            if (!picked.erase(id)) picked.insert(id);
            show();
            count();
        });
    }

    // ---- the career begins

    void done() {
        if (saving) return;
        if (picked.empty()) return void(kit::toast(view(), "Pick at least one artist.", kit::Kind::BAD));
        saving = true;
        Ref<Group> cover = newgame::look::loading(view());
        engine::after(50, [this, cover] {
            try {
                begin();
            } catch (const std::exception& error) {
                saving = false;
                cover->remove();
                db::transaction::report("the artists of a new career", error);
                std::string problem = i18n::tr("Could not save. Try again.");
                if (auto* refusal = dynamic_cast<const db::Error*>(&error))
                    problem += " " + i18n::tr(refusal->message());
                kit::toast(view(), problem, kit::Kind::BAD);
            }
        });
    }

    void begin() {
        store::fillAddressBook(db(), who(), {picked.begin(), picked.end()});
        std::any& challenge = scenes::variables()[CHALLENGE];
        challenges::catalog::apply(db(), who(), challenge.has_value() ? std::any_cast<int>(challenge) : 1);
        slots::store::open(db(), who());
        challenge = 1;
        phone_prefs::applyAudio();
        bool abroad = world::schema::enabled && scenes::defined("world_pick");
        leaveTo(abroad ? "world_pick" : "home");
    }
};

const scenes::Entry<Pick> pick("chrap");

} // namespace
} // namespace game::roster
