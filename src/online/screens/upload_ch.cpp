// UPLOAD A PACK: publishes some of the artists that the player has made.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/settings.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/roster/store.h"
#include "online/config.h"
#include "online/firebase_packs.h"
#include "online/look.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/textrow.h"

#include <set>

namespace game::online {

using namespace game::ui;
using roster::store::Artist;

namespace {

// The form where the player names a pack, gives an author and ticks which of their own artists go
// into it. create() copies those artists once and builds the fields and rows; each row's tap
// changes selected, and upload() joins the two when the button is pressed. A successful send opens
// the "upload_s" overlay with the new pack's id, while a failed one leaves the form as it was,
// ready for another try.
class Upload : public Scene {
    std::vector<Artist> artists;
    std::set<int64_t> selected;
    Ref<engine::TextField> name, author;
    bool sending = false;

    void create(const Params&) override {
        constexpr double FIELD = 46, BUTTON = 50;
        // Artists of another type are left out here, so upload() can use the list without checking
        // the type again.
        for (const Artist& artist : roster::store::artists(db()))
            if (artist.type == roster::store::OWN) artists.push_back(artist);
        theme::ScreenRect screen = theme::screen();
        page::backdrop(view());
        double top = page::header(view(), "UPLOAD A PACK", {.onBack = [this] {
                                      dropFocus();
                                      leaveTo("editrap");
                                  }});
        // With no database address the page stops at a notice. The form is not built, so name and
        // author stay null, and dropFocus() has to allow for that when the back button is pressed.
        if (settings::get("DATABASE_URL").empty()) {
            page::nothing(view(), top, config::NOT_CONNECTED, "images/download.png", page::accent::gray);
            return functions::mask(view());
        }
        // The build step works from the top down, with y as the next free position, and returns
        // the bottom of what it drew. It also fills in name and author, which upload() reads
        // without a null check; that holds because the upload button is only created on the path
        // that runs page::scroll.
        auto build = [this](Group& content, double width) {
            double y = page::sectionHeader(content, 0, "PACK NAME");
            name = textrow::draw(content, 0, y, width, FIELD, {.size = 16, .noEmoji = true, .most = 40});
            name->name = "pack name";
            y = page::sectionHeader(content, y + FIELD + 14, "AUTHOR");
            author = textrow::draw(content, 0, y, width, FIELD, {.size = 16, .noEmoji = true, .most = 40});
            author->name = "author";
            y = page::sectionHeader(content, y + FIELD + 14, "SELECT YOUR CREATED ARTISTS");
            if (artists.empty())
                return page::group(content, y, width,
                                   {{.title = "Create an artist before uploading a pack",
                                     .titleColor = theme::color::secondaryLabel}})
                    .bottom;
            for (const Artist& artist : artists) y = row(content, y, width, artist);
            return y;
        };
        // The last argument keeps room for the button and a gap above and below it, so the final
        // artist row can be scrolled clear of it.
        page::scroll(view(), top, build, BUTTON + 2 * page::GAP);
        // The button is added to the view and not to the scrolled content, so it stays at the
        // bottom of the screen.
        kit::button(view(), {.label = "UPLOAD PACK",
                             .left = screen.left + page::MARGIN,
                             .top = screen.bottom - BUTTON - page::GAP,
                             .width = screen.width - 2 * page::MARGIN,
                             .height = BUTTON,
                             .style = kit::ButtonStyle::FILLED,
                             .onTap = [this] { upload(); }});
        functions::mask(view());
    }
    void willHide() override { dropFocus(); }

    void dropFocus() {
        for (Ref<engine::TextField> field : {name, author})
            if (field) field->blur();
    }

    double row(Group& content, double y, double width, const Artist& artist) {
        constexpr double HEIGHT = 56, BOX = 13;
        // With a width of 360 the tick circle is centred at 331 and its left edge is at 318. The
        // name starts at 16 and may take 331 - 13 - 28 = 290, so it ends by 306 and leaves 12 free
        // before the circle.
        double middle = y + HEIGHT / 2, x = width - 16 - BOX;
        page::Row row = page::row(content, y, width, HEIGHT);
        look::words(content, artist.nick, 16, middle - 10,
                    {.font = theme::font::semi, .size = 16, .anchorY = 0.5, .fit = x - BOX - 28});
        kit::label(content, "$" + functions::comma(functions::plain(artist.price)), 16, middle + 11,
                   {.style = theme::type::footnote, .anchorY = 0.5});
        Ref<Circle> box = content.add<Circle>(BOX);
        box->x = x;
        box->y = middle;
        Ref<Image> tick = icons::draw(content, "check", x, middle, 15, page::accent::teal);
        // Redraws the circle and tick from selected, which alone holds the choice. The id is
        // copied because the lambda outlives this call, and the same lambda serves the first draw
        // and every later tap.
        auto show = [=, this, id = artist.id] {
            bool on = selected.contains(id);
            box->fill = page::accent::teal.withAlpha(on ? 0.18 : 0);
            box->stroke =
                engine::Stroke{.paint = on ? page::accent::teal : engine::WHITE.withAlpha(0.25), .width = 2};
            if (tick) tick->visible = on;
        };
        show();
        kit::onTap(row.surface, [=, this, id = artist.id] {
            // erase() returns how many ids it removed, so zero means the artist was not selected
            // and is added now. One line thus switches the choice either way.
            if (!selected.erase(id)) selected.insert(id);
            show();
        });
        return y + HEIGHT + page::GAP;
    }

    // Checks the form, then sends it. The checks come before sending is set, so an incomplete form
    // never blocks a later attempt.
    void upload() {
        dropFocus();
        auto say = [this](const std::string& title, const std::string& text) {
            kit::dialog(view(), {.title = title, .text = text, .answers = {{"OK"}}});
        };
        std::vector<firebase_packs::PackArtist> chosen;
        // Walking artists instead of selected keeps the pack in the order shown on the page, and
        // gives access to the nick and price, which the set of ids does not hold.
        for (const Artist& artist : artists)
            if (selected.contains(artist.id)) chosen.push_back({artist.nick, int64_t(artist.price)});
        if (name->text().empty() || author->text().empty() || chosen.empty())
            return say("Pack incomplete", "Enter a pack name and author, then select at least one artist.");
        // Further taps are ignored until the reply to the first one arrives, so one form is not
        // submitted twice at once.
        if (sending) return;
        sending = true;
        kit::toast(view(), "Please wait...");
        firebase_packs::submit(name->text(), author->text(), chosen,
                               [=, this, field = name](const std::string& error, const std::string& id) {
                                   // This test must stay ahead of the lines below, since sending
                                   // and say() both need the scene to be there still.
                                   if (!field) return; // the player has left
                                   // Cleared before the outcome is looked at, so the button works
                                   // again after a failure as well as after a success.
                                   sending = false;
                                   // An empty error means success. The key "id" must match the one
                                   // that Uploaded reads from its params.
                                   if (error.empty()) return scenes::overlay("upload_s", {{"id", id}});
                                   say("Upload failed", look::errorText(error));
                               });
    }
};

// Over the form: the pack is out.
class Uploaded : public Scene {
    // Stacks the centred lines from 120 above the middle of the screen. Each call of line moves y
    // past the label's real height plus its gap, so the button lands 30 below the last line
    // whatever the heights are.
    void create(const Params& params) override {
        theme::ScreenRect screen = theme::screen();
        page::backdrop(view());
        double y = screen.centerY - 120, width = screen.width - 2 * page::MARGIN;
        auto line = [&](const std::string& text, const char* font, double size, Color color, double gap) {
            Ref<Label> label =
                look::words(view(), text, screen.centerX, y,
                            {.font = font, .size = size, .color = color, .anchorX = 0.5, .fit = width});
            y += label->height() + gap;
        };
        line(i18n::tr("PACK PUBLISHED"), theme::font::black, 28, engine::WHITE, 22);
        line(i18n::tr("Pack ID"), theme::font::regular, 14, theme::color::secondaryLabel, 4);
        line(params["id"].text(), theme::font::semi, 17, page::accent::teal, 22);
        line(i18n::tr("It is now available in Downloads."), theme::font::regular, 15, engine::WHITE, 30);
        kit::button(view(), {.label = "DONE",
                             .left = screen.centerX - 90,
                             .top = y,
                             .width = 180,
                             .height = 50,
                             .style = kit::ButtonStyle::FILLED,
                             .onTap =
                                 [this] {
                                     // The overlay is closed first, and then the form under it is
                                     // left too, so DONE does not return the player to the form
                                     // already sent.
                                     scenes::closeOverlay(scenes::Closing::FADE, 180);
                                     scenes::leaveTo("editrap");
                                 }})
            .background->name = "back";
        functions::mask(view());
    }
};

// These two objects tie the scenes to their names. "upload_s" has to stay the same as the name
// that upload() passes to scenes::overlay.
const scenes::Entry<Upload> upload("upload_ch");
const scenes::Entry<Uploaded> uploaded("upload_s", scenes::NO_SCREEN);

} // namespace
} // namespace game::online
