// One artist of the roster: its name, its price, and its end.
#include "core/db/connection.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/look.h"
#include "music/roster/look.h"
#include "music/roster/store.h"
#include "music/roster/strings.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/textrow.h"

namespace game::roster {

using namespace ui;
namespace font = theme::font;

namespace {

namespace strings = roster::strings::edrapp;

class ArtistPage : public Scene {
    int64_t id = 0;
    double messageY = 0;

    void create(const Params& params) override {
        constexpr double CARD = 196, FACE = 96, ROW = 44, PITCH = ROW + page::GAP;
        id = int64_t(params["id"].number());
        struct Row {
            std::string nick;
            double price;
        };
        std::optional<Row> artist = db().row<Row>("SELECT nick, price FROM rappers2 WHERE id = ?", id);
        if (!artist) return leaveTo("editrap");
        page::backdrop(view());
        double top =
            page::header(view(), engine::utf8::cut(artist->nick, 60), {.onBack = [this] { leaveTo("editrap"); }});
        theme::ScreenRect screen = theme::screen();
        double width = screen.width - 2 * page::MARGIN, left = screen.left + page::MARGIN;
        kit::surface(view(), left, top, width, CARD);
        charts::look::avatar(view(), artist->nick, id, screen.centerX - FACE / 2, top + 20, FACE, FACE / 2);
        Ref<Label> name = kit::label(view(), artist->nick, screen.centerX, top + FACE + 44,
                                     {.font = font::black, .size = 20, .anchorX = 0.5, .anchorY = 0.5});
        engine::fitText(name, {.width = width - 32, .smallest = 9, .ending = "…"});
        kit::label(view(), "$" + functions::comma(functions::plain(artist->price)), screen.centerX, top + FACE + 72,
                   {.style = theme::type::subhead, .anchorX = 0.5, .anchorY = 0.5});
        messageY = top + CARD + 18;

        double y = screen.bottom - 3 * PITCH;
        editor(y, strings::CHANGE_NAME, {.text = artist->nick, .size = 15, .noEmoji = true}, "name",
               [this](const std::string& text) {
                   if (!look::nameIsFree(*this, messageY, text)) return;
                   store::rename(db(), id, text);
                   reload();
               });
        editor(y + PITCH, strings::CHANGE_PRICE,
               {.text = functions::plain(artist->price), .size = 15, .keyboard = engine::Keyboard::NUMBER}, "price",
               [this](const std::string& text) {
                   std::optional<double> price = look::price(view(), messageY, text);
                   if (!price) return;
                   store::reprice(db(), id, *price);
                   reload();
               });
        page::ActionRow deletion =
            page::actionRow(view(), y + 2 * PITCH, strings::DELETE, "delete", page::accent::pink, {});
        kit::onTap(deletion.card, kit::twice(deletion.caption, [this] {
                       store::remove(db(), {id});
                       leaveTo("editrap");
                   }));
        functions::mask(view());
    }

    // A row that becomes a field when it is tapped.
    void editor(double y, const std::string& text, engine::FieldOptions field, const char* name,
                std::function<void(const std::string&)> onOk) {
        page::actionRow(view(), y, text, "edit", page::accent::teal, [=, this](Ref<Group> row) {
            theme::ScreenRect screen = theme::screen();
            row->visible = false;
            Ref<engine::TextField> input = textrow::draw(view(), screen.left + page::MARGIN, y,
                                                         screen.width - 2 * page::MARGIN, 44, field, onOk);
            input->name = name;
            input->focus();
        });
    }
};

const scenes::Entry<ArtistPage> artistPage("edrapp", "SELECT id FROM rappers");

} // namespace
} // namespace game::roster
