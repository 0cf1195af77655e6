// SETTINGS: what can be changed from the title, without a career.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "shell/options/look.h"
#include "shell/options/store.h"
#include "shell/title/catalog.h"
#include "ui/kit.h"

namespace game::options {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

namespace {

class Settings : public Scene {
    struct Music {
        Ref<Rect> ground;
        Ref<Label> caption;
        Color tint;
    } music[2]; // off, on

    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), "SETTINGS", {.onBack = [this] { leaveTo("welcomeScreen"); }});
        theme::ScreenRect screen = theme::screen();
        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
        greeting(left, top, width);
        top += 66 + 14;
        kit::label(view(), "AUDIO", left + 6, top,
                   {.font = font::bold, .size = 11, .color = color::secondaryLabel});
        top += 18;
        double half = (width - page::GAP) / 2;
        musicButton(true, "MUSIC ON", left, top, half, accent::teal);
        musicButton(false, "MUSIC OFF", left + half + page::GAP, top, half, accent::pink);
        showMusic(store::musicOn(db()));
        page::scroll(view(), top + 44 + 10, [this](Group& content, double width) { return rows(content, width); });
        functions::mask(view());
    }

    void greeting(double left, double top, double width) {
        constexpr double HEIGHT = 66;
        kit::surface(view(), left, top, width, HEIGHT,
                     {.paint = engine::Gradient{{0.3, 0.14, 0.42}, {0.13, 0.11, 0.2}, engine::Toward::RIGHT}});
        kit::shrink(kit::label(view(), "MAKE IT YOURS", left + 16, top + 24,
                               {.font = font::black, .size = 17, .anchorY = 0.5}),
                    width - 80, 11);
        Ref<Label> line = kit::label(view(), "Tune your studio before the next take.", left + 16, top + 45,
                                     {.style = theme::type::footnote, .anchorY = 0.5});
        kit::shrink(line, width - 80, 9, 0.5);
        Ref<Group> close = view().add<Group>();
        close->x = left + width - 32;
        close->y = top + HEIGHT / 2;
        Ref<engine::Circle> disc = close->add<engine::Circle>(17);
        disc->fill = accent::pink;
        kit::label(close, "×", 0, -1, {.font = font::semi, .size = 22, .anchorX = 0.5, .anchorY = 0.5});
        kit::onTap(
            disc, [this] { leaveTo("welcomeScreen"); }, close);
    }

    void musicButton(bool on, const char* text, double x, double y, double width, Color tint) {
        constexpr double HEIGHT = 44;
        Music& button = music[on];
        button.tint = tint;
        button.ground = kit::rect(view(), x, y, width, HEIGHT, tint, HEIGHT / 2);
        button.caption = kit::label(view(), text, x + width / 2, y + HEIGHT / 2,
                                    {.font = font::bold, .size = 14, .anchorX = 0.5, .anchorY = 0.5});
        kit::shrink(button.caption, width - 16, 9, 0.5);
        button.ground->onTap([this, on](const auto&) {
            kit::haptic();
            store::setMusic(db(), on);
            showMusic(on);
            return true;
        });
    }

    void showMusic(bool on) {
        for (bool button : {false, true}) {
            music[button].ground->fill = button == on ? music[button].tint : color::surfaceRaised;
            music[button].ground->alpha = music[button].caption->alpha = button == on ? 1 : 0.5;
        }
    }

    double rows(Group& content, double width) {
        constexpr double ROW = 60;
        double y = 0;
        auto caption = [&](const char* text) {
            kit::label(content, text, 6, y + 2, {.font = font::bold, .size = 11, .color = color::secondaryLabel});
            y += 20;
        };
        auto row = [&](const std::string& text, page::RowOptions look, kit::Handler onTap) {
            look.chevron = true;
            page::Row drawn = page::row(content, y, width, ROW, look);
            Ref<Label> label = kit::label(content, text, drawn.contentLeft, y + ROW / 2,
                                          {.font = font::semi, .size = 16, .anchorY = 0.5});
            kit::shrink(label, width - drawn.contentLeft - 34, 10);
            kit::onTap(drawn.surface, std::move(onTap));
            y += ROW + page::GAP;
        };
        auto to = [this](const char* scene) { return [this, scene] { leaveTo(scene); }; };

        caption("GAME");
        row("Resolution", {.accent = accent::gray, .icon = "images/resolution.png"},
            [this] { look::openResolution(*this); });
        constexpr double FLAG = 20; // with its frame as wide as an icon
        row(i18n::language().word, {.flagImage = i18n::flagImage(), .flagHeight = FLAG}, [this] {
            leaveTo("language", {{"from", "options2"}});
        });
        row("Edit Rappers", {.accent = accent::teal, .icon = "images/friends.png"}, to("editrap"));
        y += 8;
        caption("ABOUT");
        row("Credits", {.accent = accent::blue, .icon = "images/info.png"}, to("credits"));
        row("History", {.accent = accent::gold, .icon = "images/archive.png"}, to("history"));
        row("Help", {.accent = accent::purple, .glyph = "?"}, [this] { leaveTo("help", {{"back", "options2"}}); });
        kit::label(content, "VERSION", width / 2, y + 14,
                   {.font = font::bold, .size = 10, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        kit::label(content, title::catalog::VERSION, width / 2, y + 32,
                   {.font = "fonts/BrownBold.ttf", .size = 16, .anchorX = 0.5, .anchorY = 0.5});
        return y + 42;
    }
};

const scenes::Entry<Settings> settings("options2");

} // namespace
} // namespace game::options
