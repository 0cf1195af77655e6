// NEW ARTIST: a name and a price for the roster, with help for finding a fair one.
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/roster/look.h"
#include "music/roster/store.h"
#include "music/roster/strings.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/textrow.h"

namespace game::roster {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

namespace {

namespace strings = roster::strings::newrap;

constexpr int64_t LISTENERS_FOR_A_DOLLAR = 100;
struct Example {
    const char* artist;
    int64_t listeners;
    const char* rounded;
};
constexpr Example EXAMPLES[] = {{"Velvet Monsoon", 61'240'000, "612,000"},
                                {"Corner Store Kings", 4'318'000, "43,000"},
                                {"Tape Deck Tina", 187'500, "1,900"}};

class NewArtist : public Scene {
    Ref<engine::TextField> name, price;
    double messageY = 0;

    void create(const Params&) override {
        constexpr double FIELD = 46, OK = 50;
        page::backdrop(view());
        double top = page::header(view(), "NEW ARTIST", {.onBack = [this] { leaveTo("editrap"); }});
        messageY = top + 4;
        auto build = [this](Group& content, double width) {
            double y = caption(content, 0, strings::NAME);
            name =
                textrow::draw(content, 0, y, width, FIELD, {.text = "Young Rapper", .size = 16, .noEmoji = true});
            name->name = "name";
            y = caption(content, y + FIELD + 12, strings::PRICE + " (FEAT)");
            price = textrow::draw(content, 0, y, width, FIELD,
                                  {.text = "500", .size = 16, .keyboard = engine::Keyboard::NUMBER});
            price->name = "price";
            return help(content, y + FIELD + 16, width);
        };
        page::scroll(view(), top + 14, build, OK + 2 * page::GAP);
        theme::ScreenRect screen = theme::screen();
        kit::button(view(), {.label = "OK",
                             .left = screen.left + page::MARGIN,
                             .top = screen.bottom - OK - page::GAP,
                             .width = screen.width - 2 * page::MARGIN,
                             .height = OK,
                             .onTap = [this] { add(); }});
        functions::mask(view());
    }

    double caption(Group& content, double y, const std::string& text) {
        kit::label(content, text, 6, y, {.font = font::bold, .size = 11, .color = color::secondaryLabel});
        return y + 18;
    }

    double help(Group& content, double top, double width) {
        constexpr double INSET = 16;
        double inside = width - 2 * INSET, y = top + 16;
        Ref<Rect> ground = kit::surface(content, 0, top, width, 10);
        if (Ref<Image> icon = engine::addImage(content, "images/info.png", 18, 18)) {
            icon->x = INSET + 9;
            icon->y = y + 8;
            icon->tint = color::tint;
        }
        Ref<Label> heading = kit::label(content, strings::FORMULA, INSET + 26, y + 8,
                                        {.font = font::bold, .size = 13, .anchorY = 0.5});
        kit::shrink(heading, inside - 26, 8, 0.5);
        y += 26;
        Ref<Label> formula = kit::label(
            content, strings::LISTENERS + " (Soundify) / " + std::to_string(LISTENERS_FOR_A_DOLLAR), INSET, y,
            {.font = font::medium, .size = 13, .color = color::secondaryLabel, .width = inside});
        y += formula->height() + 14;
        kit::label(content, strings::EXAMPLE, INSET, y, {.font = font::bold, .size = 13});
        y += 22;
        for (const Example& example : EXAMPLES) {
            Ref<Label> who = kit::label(content, example.artist, INSET, y, {.font = font::semi, .size = 13});
            Ref<Label> listeners = kit::label(content, functions::comma(example.listeners), width - INSET, y,
                                              {.font = font::medium, .size = 13, .anchorX = 1});
            kit::shrink(who, inside - listeners->width() - 10, 9);
            Ref<Label> price = kit::label(content, std::string("~$") + example.rounded, width - INSET, y + 18,
                                          {.font = font::bold, .size = 12, .color = color::good, .anchorX = 1});
            kit::shrink(kit::label(content,
                                   functions::comma(example.listeners) +
                                       " / 100 = " + functions::comma(example.listeners / LISTENERS_FOR_A_DOLLAR),
                                   INSET, y + 18,
                                   {.font = font::regular, .size = 12, .color = color::secondaryLabel}),
                        inside - price->width() - 8, 8, 0.5);
            y += 42;
        }
        ground->setSize(width, y + 4 - top);
        ground->y = top;
        return y + 4;
    }

    void add() {
        name->blur();
        price->blur();
        std::string nick = name->text();
        if (!look::nameIsFree(*this, messageY, nick)) return;
        if (nick.find('&') != std::string::npos) return look::complain(view(), messageY, "CAN'T USE THE &");
        std::optional<double> dollars = look::price(view(), messageY, price->text());
        if (!dollars) return;
        store::add(db(), nick, *dollars);
        leaveTo("editrap");
    }
};

const scenes::Entry<NewArtist> newArtist("newrap");

} // namespace
} // namespace game::roster
