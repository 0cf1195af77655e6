// ROSTER PICK: whom a new career knows from its first day. It ends the creation of the career.
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "music/artist_catalog/catalog.h"
#include "music/artist_catalog/store.h"
#include "music/charts/look.h"
#include "music/roster/look.h"
#include "music/roster/store.h"
#include "shell/challenges/catalog.h"
#include "shell/newgame/look.h"
#include "shell/slots/store.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/phone_prefs.h"
#include "ui/scene.h"
#include "world/world/store.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <set>

namespace game::roster {

using namespace ui;
using store::Artist;
namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr double CARD = 58, FACE = 42, TALL = 142;
constexpr size_t NEAR = 4;

class Pick : public Scene {
    std::vector<Artist> artists;
    std::set<int64_t> picked;
    std::map<std::string, std::string_view, std::less<>> genres; // by name, of those that aren't "Hip-Hop"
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
        top +=
            6 +
            kit::label(view(), "Your address book, with the price of a verse. Tap whoever you don't want to meet.",
                       left + 64, top + 6,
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

    // First those whom a newcomer could ask for a verse, then everybody by name.
    void list() {
        artists = store::artists(db());
        for (const Artist& artist : artists) picked.insert(artist.id);
        for (const auto& tag : artist_catalog::catalog::rosterGenres()) genres[std::string(tag.name)] = tag.genre;
        for (const auto& artist : artist_catalog::catalog::tagged())
            genres[std::string(artist.name)] = artist.genre;
        std::vector<Artist> near = artists;
        std::ranges::stable_sort(near, {}, &Artist::price);
        near.resize(std::min(near.size(), NEAR));
        auto isNear = [&](const Artist& artist) { return std::ranges::count(near, artist.id, &Artist::id) > 0; };
        std::vector<Artist> others;
        std::ranges::remove_copy_if(artists, std::back_inserter(others), isNear);

        double head = 0;
        Ref<ScrollView> list = page::scroll(view(), top, [&](Group& content, double width) {
            kit::label(content, "WITHIN REACH", 4, 0, {.font = font::black, .size = 13, .color = color::textDim});
            double w = (width - page::GAP * double(NEAR - 1)) / double(NEAR), x = 0;
            for (const Artist& artist : near) {
                friendly(content, x, 24, w, artist);
                x += w + page::GAP;
            }
            kit::label(content, "EVERYBODY ELSE", 4, 24 + TALL + 18,
                       {.font = font::black, .size = 13, .color = color::textDim});
            return head = 24 + TALL + 42;
        });
        double width = list->width() - 2 * page::MARGIN;
        if (!others.empty())
            list->rows(
                others.size(), CARD + page::GAP,
                [this, others, width](Group& row, size_t index) { card(row, width, others[index]); }, head);
        functions::mask(view());
        wait->remove();
        count();
    }

    void count() { counter->text = std::to_string(picked.size()) + "/" + std::to_string(artists.size()); }

    std::string genre(const Artist& artist) const {
        auto found = genres.find(artist.nick);
        return found == genres.end() || found->second.empty() ? "Hip-Hop" : std::string(found->second);
    }

    void portrait(Group& card, const Artist& artist, double x, double y, double size) {
        look::portrait(card, artist.nick, genre(artist), artist.id, x, y, size);
    }

    // Tapped, the card shows whether its artist is in.
    void choose(Ref<Group> card, Ref<Rect> ground, double x, double y, int64_t id) {
        Ref<Circle> mark = card->add<Circle>(9);
        mark->x = x;
        mark->y = y;
        Ref<Image> tick = engine::addImage(card, "images/accept.png", 11, 11);
        if (tick) tick->x = x, tick->y = y;
        auto show = [=, this] {
            bool in = picked.contains(id);
            mark->fill = in ? Paint(color::good) : Paint(color::surfaceRaised);
            mark->stroke = engine::Stroke{.paint = in ? color::good : color::gray, .width = 1.5};
            if (tick) tick->visible = in;
            card->alpha = in ? 1 : 0.55;
        };
        show();
        kit::onTap(ground, [=, this] {
            if (!picked.erase(id)) picked.insert(id);
            show();
            count();
        });
    }

    void friendly(Group& content, double x, double y, double width, const Artist& artist) {
        Ref<Group> card = content.add<Group>();
        card->x = x;
        card->y = y;
        Color tint = charts::look::artistColor(artist.id);
        Ref<Rect> ground = kit::surface(card, 0, 0, width, TALL, {.radius = 20});
        ground->fill = Gradient{tint.withAlpha(0.34), color::surface};
        double face = std::min(width - 16, 66.0);
        portrait(card, artist, width / 2, 12 + face / 2, face);
        Ref<Label> name = kit::label(card, "", width / 2, 12 + face + 20,
                                     {.font = font::bold,
                                      .size = 12,
                                      .width = width - 10,
                                      .align = Align::CENTER,
                                      .anchorX = 0.5,
                                      .anchorY = 0.5});
        name->text = artist.nick; // not for translation
        engine::fitText(name, {.height = 32, .smallest = 8, .step = 0.5});
        kit::shrink(kit::label(card, genre(artist), width / 2, TALL - 26,
                               {.font = font::medium, .size = 10, .color = color::secondaryLabel, .centred = true}),
                    width - 10, 7, 0.5);
        kit::label(card, "$" + functions::comma(functions::plain(artist.price)), width / 2, TALL - 12,
                   {.font = font::semi, .size = 11, .color = color::good, .centred = true});
        choose(card, ground, width - 15, 15, artist.id);
    }

    void card(Group& row, double width, const Artist& artist) {
        Ref<Group> card = row.add<Group>();
        Ref<Rect> ground = kit::surface(card, 0, 0, width, CARD, {.radius = 16});
        constexpr double TEXT = 66;
        portrait(card, artist, 12 + FACE / 2, CARD / 2, FACE);
        Ref<Label> name =
            kit::label(card, "", TEXT, CARD / 2 - 9, {.font = font::semi, .size = 15, .anchorY = 0.5});
        name->text = artist.nick;
        engine::fitText(name, {.width = width - TEXT - 48, .smallest = 12, .ending = "…"});
        kit::label(card, genre(artist) + " · $" + functions::comma(functions::plain(artist.price)), TEXT,
                   CARD / 2 + 11,
                   {.font = font::medium,
                    .size = 12,
                    .color = color::secondaryLabel,
                    .anchorY = 0.5,
                    .fit = width - TEXT - 48});
        choose(card, ground, width - 26, CARD / 2, artist.id);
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
        db::transaction::run(db(), [this] { // a career that has its artists counts as begun
            store::fillAddressBook(db(), who(), {picked.begin(), picked.end()});
            int start = db().value<int>("SELECT start FROM data WHERE who = ?", who());
            if (!challenges::catalog::apply(db(), who(), start)) throw std::runtime_error("the start wasn't given");
            world::store::askForHome(db(), who());
        });
        slots::store::open(db(), who());
        phone_prefs::applyAudio();
        leaveTo("world_pick");
    }
};

const scenes::Entry<Pick> pick("chrap");

} // namespace
} // namespace game::roster
