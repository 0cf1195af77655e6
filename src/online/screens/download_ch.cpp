// One pack: its artists, and the way into the player's own roster.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/text.h"
#include "music/roster/look.h"
#include "music/roster/store.h"
#include "online/firebase_packs.h"
#include "online/look.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/words.h"

namespace game::online {

using namespace game::ui;

namespace {

// Shows one pack, looked up by the id that came with the scene's parameters, and puts its artists
// into the player's roster. create fills `pack` once, before anything is drawn; the rows and the
// button read it from there. add checks the pack, stores its artists and leaves for the "editrap"
// scene.
class Pack : public Scene {
    firebase_packs::PackRecord pack;

    void create(const Params& params) override {
        constexpr double ROW = 52, BUTTON = 50;
        pack = firebase_packs::listed(params["pack"].text());
        theme::ScreenRect screen = theme::screen();
        page::backdrop(view());
        double top = page::header(
            view(), pack.name.empty() ? "PACK" : pack.name,
            {.onBack = [this] { leaveTo("downloads"); },
             .subtitle = i18n::format("by #", pack.author.empty() ? std::string(words::UNKNOWN) : pack.author)});
        // The last argument keeps room below the rows for the button, with a gap above and below
        // it, so that it doesn't cover the last artist.
        page::rows(
            view(), top, pack.artists.size(), ROW,
            [this](Group& row, double width, size_t index) { artist(row, width, ROW, pack.artists[index]); },
            BUTTON + 2 * page::GAP);
        kit::button(view(), {.label = "ADD TO MY ARTISTS",
                             .left = screen.left + page::MARGIN,
                             .top = screen.bottom - BUTTON - page::GAP,
                             .width = screen.width - 2 * page::MARGIN,
                             .height = BUTTON,
                             .style = kit::ButtonStyle::FILLED,
                             .onTap = [this] { add(); }});
        functions::mask(view());
    }

    // The name used for a missing nick is for the display only; add passes the nick on as it is.
    void artist(Group& parent, double width, double height, const firebase_packs::PackArtist& artist) {
        constexpr double FACE = 38, TEXT = 9 + FACE + 12;
        page::row(parent, 0, width, height);
        const std::string nick = artist.nick.empty() ? "Unknown artist" : artist.nick;
        roster::look::portrait(parent, nick, "", int64_t(nick.size()), 9 + FACE / 2, height / 2, FACE);
        Ref<Label> price =
            kit::label(parent, "$" + functions::comma(artist.price), width - 16, height / 2,
                       {.size = 15, .color = theme::color::secondaryLabel, .anchorX = 1, .anchorY = 0.5});
        // The price is drawn first because its width decides how much the name gets. With a width
        // of 358 and a price of 60 the name has 358 - 59 - 60 - 28 = 211 and ends at 270, 12
        // before the price.
        look::words(
            parent, nick, TEXT, height / 2,
            {.font = theme::font::semi, .size = 16, .anchorY = 0.5, .fit = width - TEXT - price->width() - 28});
    }

    void add() {
        auto refuse = [this](const std::string& title, const std::string& why) {
            kit::dialog(view(), {.title = title, .text = why, .answers = {{"OK"}}});
        };
        // Both refusals come before anything is stored, so a pack with a problem adds none of its
        // artists.
        if (pack.artists.empty()) return refuse("Empty pack", "This pack has no artists.");
        if (!pack.problem.empty()) return refuse("Nothing was added", pack.problem);
        std::vector<roster::store::Artist> artists;
        for (const firebase_packs::PackArtist& each : pack.artists)
            artists.push_back({.nick = each.nick, .price = double(each.price)});
        roster::store::addPack(db(), artists);
        leaveTo("editrap");
    }
};

// The name under which the rows of Downloads open this scene.
const scenes::Entry<Pack> entry("download_ch");

} // namespace
} // namespace game::online
