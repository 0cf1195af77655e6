// OPTIONS: the settings of the game and a few things of the open career.
#include "career/record.h"
#include "core/db/connection.h"
#include "core/difficulty/profiles.h"
#include "core/i18n/i18n.h"
#include "engine/app.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "shell/options/codes.h"
#include "shell/options/look.h"
#include "shell/options/retire.h"
#include "shell/options/store.h"
#include "shell/options/strings.h"
#include "ui/chrome.h"
#include "ui/difficulty_bar.h"
#include "ui/kit.h"
#include "ui/textrow.h"
#include "week/frame/tabscene.h"

#include <algorithm>

namespace game::options {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

namespace {

constexpr double ROW = 52;
constexpr Color RED{1, 0, 0, 0.7}, GREEN{0.2, 0.74, 0.1};

class Options : public Scene {
    career::Record character;
    Ref<Label> status;
    Ref<ScrollView> list;
    int endTaps = 0;

    void create(const Params&) override {
        character = career::record(db(), who());
        page::backdrop(view());
        chrome::TopBar top = frame::topBar(view(), character);
        list = page::scroll(
            view(), top.contentTop + 4, [this](Group& content, double width) { return rows(content, width); },
            theme::screen().bottom - chrome::dockTop() + page::GAP);
        status = kit::label(view(), "", theme::screen().centerX, top.contentTop - 4,
                            {.font = font::bold, .size = 12, .anchorX = 0.5, .anchorY = 0.5});
        if (hasCodes()) say("GIVEAWAYS ON @KELMOGAMES", accent::gold);
        chrome::dock(view(), "options", [this](const std::string& tab) { leaveTo(tab); });
        functions::mask(view());
    }

    static bool hasCodes() { return engine::app::device().platform == "android"; }

    void say(const std::string& text, Color color) {
        engine::cancelMotions(status);
        status->text = i18n::tr(text);
        status->fill = color;
        status->alpha = 1;
        status->size = 12;
        kit::shrink(status, theme::screen().width - 2 * page::MARGIN, 8);
        engine::move(status, {.alpha = 0}, {.time = 5000, .easing = engine::ease::linear});
    }

    double rows(Group& content, double width) {
        double y = 0;
        auto row = [&](const std::string& text, const page::RowOptions& look, kit::Handler onTap) {
            Ref<Group> row = content.add<Group>();
            row->y = y;
            page::Row drawn = page::row(row, 0, width, ROW, look);
            Ref<Label> label = kit::label(row, engine::utf8::upper(i18n::tr(text)), drawn.contentLeft, ROW / 2,
                                          {.font = font::semi, .size = 15, .anchorY = 0.5});
            kit::shrink(label, width - drawn.contentLeft - 34, 10);
            kit::onTap(drawn.surface, std::move(onTap));
            y += ROW + page::GAP;
            return std::pair{row, label};
        };
        auto to = [this](const char* scene) { return [this, scene] { leaveTo(scene); }; };
        auto icon = [](Color color, const char* file) {
            return page::RowOptions{.accent = color, .icon = file, .chevron = true};
        };

        if (hasCodes())
            row(strings::ENTER_CODE, icon(accent::gold, "images/a1.png"), [this, &content, y, width] {
                edit(content, y, width, {.placeholder = "enter code...", .size = 15},
                     [this](const std::string& code) { redeem(code); });
            });
        row(strings::HELP, {.accent = accent::blue, .glyph = "?", .chevron = true}, [this] {
            leaveTo("help", {{"back", name()}});
        });
        music(content, y, width);
        y += ROW + page::GAP;
        row("SOUNDTRACK", icon(accent::pink, "images/ui/music.png"), to("soundtrack"));
        row("IMPORT ARTISTS", icon(accent::teal, "images/friends.png"), to("import"));
        row("GLOBAL LEADERBOARD", icon(accent::gold, "images/cup.png"), to("global_leaderboard"));
        row(strings::EDIT_NICK, icon(accent::blue, "images/edit.png"), [this, &content, y, width] {
            edit(content, y, width, {.text = character.name, .size = 15}, [this](const std::string& name) {
                store::setName(db(), who(), name);
                reload();
            });
        });
        row(strings::RESOLUTION, icon(accent::gray, "images/resolution.png"),
            [this] { look::openResolution(*this); });
        constexpr double FLAG = 26 / 1.5; // with its frame as wide as an icon
        row(engine::utf8::upper(i18n::language().word),
            {.flagImage = i18n::flagImage(), .flagHeight = FLAG, .chevron = true}, [this] {
                leaveTo("language", {{"from", "options"}});
            });
        end = row(strings::END_CAREER, icon(accent::pink, "images/delete.png"), [this] { endCareer(); }).second;
        row(strings::LOG_OUT, icon(accent::gray, "images/logout.png"), to("welcomeScreen"));
        return difficulty(content, y + 18, width);
    }

    double difficulty(Group& content, double y, double width) {
        constexpr double WIDTH = 168, HEIGHT = 26;
        auto positionOf = difficulty::bar::draw(content, width / 2, y + HEIGHT / 2, WIDTH, HEIGHT);
        double x = positionOf(difficulty::profiles::position(character.level));
        kit::rect(content, x - 3, y - 3, 6, HEIGHT + 6, color::text, 3);
        kit::label(content, "@kelmogames", width / 2, y + HEIGHT + 44,
                   {.font = font::medium, .size = 11, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        return y + HEIGHT + 54;
    }

    void music(Group& content, double y, double width) {
        bool on = store::musicOn(db());
        double half = (width - page::GAP) / 2, x = 0;
        for (bool button : {true, false}) {
            bool current = button == on;
            Ref<Rect> ground =
                kit::surface(content, x, y, half, ROW,
                             {.radius = theme::radius::group, .paint = current ? color::accent : color::surface});
            const char* file = button ? "images/vol.png" : "images/mute.png";
            ground->name = button ? "music on" : "music off";
            if (Ref<Image> icon = engine::addImage(content, file, 24, 24)) {
                icon->x = x + 26;
                icon->y = y + ROW / 2;
                icon->alpha = current ? 1 : 0.4;
            }
            kit::label(content, button ? "MUSIC ON" : "MUSIC OFF", x + 46, y + ROW / 2,
                       {.font = font::bold,
                        .size = 13,
                        .color = current ? color::text : color::secondaryLabel,
                        .anchorY = 0.5,
                        .fit = half - 54});
            kit::onTap(ground, [this, button] {
                store::setMusic(db(), button);
                reload();
            });
            x += half + page::GAP;
        }
    }

    // In place of a row; the list rests while something is typed.
    void edit(Group& content, double y, double width, engine::FieldOptions field,
              std::function<void(const std::string&)> onOk) {
        field.noEmoji = true;
        kit::rect(content, 0, y, width, ROW, color::background, theme::radius::group);
        textrow::draw(content, 0, y, width, ROW, std::move(field), std::move(onOk))->focus();
        list->locked = true;
    }

    void redeem(const std::string& code) {
        if (code.empty()) return;
        codes::redeem(who(), code, [this, here = view().id()](const Outcome& result) {
            if (engine::lookUp(here)) say(result.message, result ? GREEN : RED);
        });
    }

    Ref<Label> end;

    void endCareer() {
        if (++endTaps < 3) {
            end->text = strings::FOR_SURE + " (" + std::to_string(endTaps) + "/3)";
            kit::toast(view(), strings::NO_HALL);
            kit::holdForAnswer();
            return;
        }
        // Read again: a code may have added money since this screen was drawn.
        if (auto character = retire::characterOf(db(), who())) retire::run(db(), who(), *character);
        leaveTo("history");
    }
};

const scenes::Entry<Options> options("options");

} // namespace
} // namespace game::options
