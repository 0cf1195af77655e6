// TROUBLE: in place of the title while the save can't be opened. The file is left as it is.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "shell/rescue.h"
#include "shell/start.h"
#include "ui/icons.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::shell {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

namespace {

const char* advice(db::Error::Kind kind) {
    using Kind = db::Error::Kind;
    switch (kind) {
    case Kind::DAMAGED:
    case Kind::EMPTY:
    case Kind::FOREIGN:
        return "The game left the file as it is. Put a copy of it back, or move it away to begin with an empty "
               "one.";
    case Kind::LOCKED: return "Close the other program, perhaps a second window of this game, and try again.";
    case Kind::READ_ONLY: return "Allow the game to write to this file and its folder, then try again.";
    case Kind::FULL: return "Free some space, then try again. Your careers are safe.";
    default: return "Try again. If it stays like this, keep a copy of the file before you change anything.";
    }
}

class Trouble : public Scene {
    void create(const Params& params) override {
        auto kind = db::Error::Kind(params["kind"].whole());
        page::backdrop(view());
        theme::ScreenRect screen = theme::screen();
        constexpr double INSET = 22, BUTTON = 50;
        double width = std::min(360.0, screen.width - 2 * page::MARGIN), inside = width - 2 * INSET;
        Ref<Group> card = view().add<Group>();
        card->x = screen.centerX - width / 2;
        Ref<Rect> ground = kit::surface(card, 0, 0, width, 10);
        Ref<engine::Circle> disc = card->add<engine::Circle>(28);
        disc->x = width / 2;
        disc->y = INSET + 28;
        disc->fill = color::bad.withAlpha(0.18);
        icons::draw(card, "lock", width / 2, INSET + 28, 26, color::bad);

        double y = INSET + 56 + 18;
        auto text = [&](const std::string& text, kit::LabelOptions options) {
            options.width = inside;
            options.align = Align::CENTER;
            options.anchorX = 0.5;
            y += kit::label(card, text, width / 2, y, options)->height() + 12;
        };
        using Kind = db::Error::Kind;
        const bool missing = kind == Kind::EMPTY && !engine::files::exists("data.db"),
                   useless = kind == Kind::DAMAGED || kind == Kind::EMPTY || kind == Kind::FOREIGN,
                   perhaps = kind == Kind::DISK; // most disks come back, and then nothing is lost
        const std::optional<int64_t> copied = useless || perhaps ? rescue::copied() : std::nullopt;
        const std::optional<int64_t> played = copied ? rescue::played() : std::nullopt;
        const bool readable = kind == Kind::DAMAGED && !copied && rescue::isReadable(),
                   playable = copied || readable;
        const kit::LabelOptions quiet{.font = font::regular, .size = 14, .color = color::secondaryLabel};
        text(missing ? "THE SAVE IS MISSING" : db::Error(kind, "").message(), {.font = font::black, .size = 19});
        if (missing)
            text("It isn't where the game left it.", quiet);
        else if (readable)
            text("You can play on with what can still be read. The damaged file stays beside it.", quiet);
        else if (!useless || !copied) // else the copy is the way out
            text(advice(kind), quiet);
        text(i18n::named(engine::files::path("data.db")), {.font = font::medium, .size = 11, .color = color::gray});
        auto dated = [&](const char* sentence, int64_t time) {
            text(i18n::format(sentence, engine::clock::text("%d.%m.%Y, %H:%M", time)),
                 {.font = font::semi, .size = 14});
        };
        if (played) dated("The save is from #.", *played);
        if (copied)
            dated(missing || perhaps ? "There is a good copy from #."
                                     : "There is a good copy from #. The damaged file stays beside it.",
                  *copied);
        y += 8;
        auto button = [&](kit::ButtonOptions options) {
            options.left = INSET;
            options.top = y;
            options.width = inside;
            options.height = BUTTON;
            kit::button(card, options);
            y += BUTTON + page::GAP;
        };
        kit::ButtonOptions again{.label = "TRY AGAIN", .onTap = [] { retry(); }},
            goBack{.label = readable ? "PLAY ON WITH THE REST" : "PLAY ON FROM THE COPY",
                   .onTap = [this, readable] {
                       Outcome back = readable ? rescue::salvage() : rescue::goBack();
                       if (back) return retry();
                       answer(inVain(back.message)); // a useless copy isn't offered again
                   }};
        (perhaps ? goBack : again).style = playable ? kit::ButtonStyle::PLAIN : kit::ButtonStyle::PRIMARY;
        goBack.twice = readable || played; // what can't be read, or was played since the copy, is lost
        if (perhaps) button(again);
        if (playable) button(goBack);
        if (!perhaps) button(again);
        if (useless)
            kit::button(card, {.label = "NEW GAME",
                               .left = INSET,
                               .top = y,
                               .width = inside / 2,
                               .style = kit::ButtonStyle::PLAIN,
                               .onTap =
                                   [] {
                                       rescue::beginAnew();
                                       retry();
                                   },
                               .twice = true});
        kit::button(card, {.label = "QUIT",
                           .left = useless ? width / 2 : INSET,
                           .top = y,
                           .width = useless ? inside / 2 : inside,
                           .style = kit::ButtonStyle::PLAIN,
                           .onTap = [] { engine::app::quit(); }});
        y += 44 + 10;
        ground->setSize(width, y);
        ground->y = 0;
        card->y = std::max(screen.top + 8, screen.centerY - y / 2);
        functions::mask(view());
    }
};

const scenes::Entry<Trouble> trouble("trouble");

} // namespace
} // namespace game::shell
