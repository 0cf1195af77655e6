// DOWNLOAD PACKS: the packs of artists that players have published.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/config.h"
#include "online/firebase_packs.h"
#include "online/look.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/words.h"

namespace game::online {

using namespace game::ui;

namespace {

using firebase_packs::PackRecord;

// Lists the published packs and opens the one that is tapped. create puts up a loading label and
// calls ask, which fetches packs, removes what stood there and has list draw the outcome: rows, an
// empty page or an error. While there are more, a last row SEE MORE calls ask again, this time
// with the rows as what is to be removed. `packs` holds what is shown, and `rows` the view whose
// scroll position outlives the exchange.
class Downloads : public Scene {
    // Only what a row shows, with the artists as a mere count; the scene of a pack looks up the
    // rest by `id`.
    struct Shown {
        std::string id, name, author;
        size_t artists;
    };
    std::vector<Shown> packs;
    Ref<engine::ScrollView> rows;

    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), "DOWNLOAD PACKS", {.onBack = [this] { leaveTo("editrap"); }});
        Ref<Label> loading = kit::label(view(), "Loading published packs…", theme::screen().centerX, top + 40,
                                        {.color = theme::color::secondaryLabel, .centred = true});
        ask(top, loading);
        functions::mask(view());
    }

    // A page more of them; `standing` makes room for the answer.
    void ask(double top, Ref<engine::Object> standing) {
        // The first argument asks for more only if some packs are shown already; after an empty or
        // failed first answer it is false.
        firebase_packs::listPublic(!packs.empty(), [=, this](const std::string& error,
                                                             const std::vector<PackRecord>& found, bool further) {
            if (!standing) return; // the player has left
            // When a further page fails, the rows already there stay and only a toast tells of it.
            // An error of the first one goes on to list, which has the whole page for it.
            if (!packs.empty() && !error.empty()) return void(kit::toast(view(), look::errorText(error)));
            // Read before the old rows are removed, and set again on the new ones, so the player
            // stays at the same place as the list grows.
            double place = rows ? rows->position() : 0;
            standing->remove();
            // The answer replaces the list and isn't added to it, so the rows are always drawn
            // from the latest answer alone.
            packs.clear();
            for (const PackRecord& pack : found)
                packs.push_back({pack.id, pack.name, pack.author, pack.artists.size()});
            list(top, error, further);
            if (rows) rows->scrollTo(place);
        });
    }

    // Draws just one of four outcomes: no connection, another error, no packs, or the rows. An
    // error is looked at first, since `packs` is empty then too and would read as if nobody had
    // published.
    void list(double top, const std::string& error, bool further) {
        constexpr double ROW = 66;
        if (error == config::NOT_CONNECTED)
            page::nothing(view(), top, error, "images/download.png", page::accent::gray);
        else if (!error.empty())
            kit::label(view(), "Could not load packs: " + i18n::tr(look::errorText(error)), theme::screen().centerX,
                       top + 24,
                       {.color = theme::color::warning,
                        .width = theme::screen().width - 2 * page::MARGIN,
                        .align = Align::CENTER,
                        .anchorX = 0.5});
        else if (packs.empty())
            page::scroll(view(), top, [](Group& content, double width) {
                return page::blank(content, width, 0, "No published packs yet", "images/download.png",
                                   page::accent::gray, "Approved packs will appear here");
            });
        else {
            // `further` counts as one more row: 20 packs make 21 rows, and index 20 is the button.
            rows = page::rows(view(), top, packs.size() + further, ROW,
                              [=, this](Group& row, double width, size_t index) {
                                  // The tap on SEE MORE reads `rows` only when it happens. While
                                  // this row is being built, the member doesn't hold the new view
                                  // yet.
                                  if (index < packs.size()) return pack(row, width, ROW, packs[index]);
                                  kit::button(row, {.label = "SEE MORE",
                                                    .left = 0,
                                                    .top = 8,
                                                    .width = width,
                                                    .height = 50,
                                                    .style = kit::ButtonStyle::SECONDARY,
                                                    .onTap = [=, this] { ask(top, rows); }});
                              });
            // Placed below the last row, at the height of all rows with their gaps. It comes only
            // with the final page, where no SEE MORE is left to fetch another.
            if (!further)
                page::ornament(view(), top + double(packs.size()) * (ROW + page::GAP), "images/cassette.png",
                               page::accent::teal);
        }
    }

    // Each row is a parent of its own, so everything here is placed from 0. The 36 keep the words
    // clear of the chevron.
    void pack(Group& parent, double width, double height, const Shown& pack) {
        page::Row row = page::row(parent, 0, width, height,
                                  {.accent = page::accent::teal, .icon = "images/download.png", .chevron = true});
        double room = width - row.contentLeft - 36;
        look::words(parent, pack.name.empty() ? "Untitled pack" : pack.name, row.contentLeft, height / 2 - 11,
                    {.font = theme::font::semi, .size = 16, .anchorY = 0.5, .fit = room});
        kit::label(parent,
                   i18n::format("by #", pack.author.empty() ? std::string(words::UNKNOWN) : pack.author) +
                       i18n::english("  ·  # {artist|artists}", pack.artists),
                   row.contentLeft, height / 2 + 12, {.style = theme::type::footnote, .anchorY = 0.5, .fit = room});
        // The id is held by value, because `packs` is emptied and filled anew with each answer.
        kit::onTap(row.surface, [this, id = pack.id] { leaveTo("download_ch", {{"pack", id}}); });
    }
};

const scenes::Entry<Downloads> downloads("downloads");

} // namespace
} // namespace game::online
