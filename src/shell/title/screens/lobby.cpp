// LOBBY: the first thing that is seen. The game's name, PLAY, and what is new.
#include "core/i18n/i18n.h"
#include "core/preferences.h"
#include "core/security/keyring.h"
#include "core/settings.h"
#include "engine/app.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "shell/title/catalog.h"
#include "shell/title/look.h"
#include "ui/intro.h"
#include "ui/kit.h"
#include "ui/scene.h"
#include "ui/sounds.h"

#include <set>

namespace game::title {

namespace kit = ui::kit;
namespace theme = ui::theme;
namespace sounds = ui::sounds;
using catalog::Note;

namespace {

constexpr const char* PREFERENCES = "lobby_prefs.txt";
constexpr double SOCIAL_SIZE = 42, SOCIAL_GAP = 16;
constexpr double PADDING = 14, GAP = 8;

// Whether the newest notes are seen for the first time; from now on they are not.
bool notesAreNew() {
    bool seen = preferences::read(PREFERENCES)["announcement"] == catalog::ANNOUNCEMENT;
    preferences::write(PREFERENCES, {{"announcement", catalog::ANNOUNCEMENT}});
    return !seen;
}

class Lobby : public Scene {
    void create(const Params&) override {
        isNew = notesAreNew();
        screen = theme::screen();
        ground();
        title = look::name(view());
        double y = playButton(title.bottom + 16);
        listTop = y + 22;
        double footer = social();
        list = view().add<Group>();
        listBottom = footer - 14;
        showNotes();
        functions::mask(view());
        ui::intro::play(view(), [this] { title.write(); });
        engine::after(300, [this] { prepare(); }); // while the signature is being written
    }

    // What takes a moment and is needed right after PLAY.
    void prepare() {
        look::prepare(view());
        sounds::get("audio/cash.mp3");
        engine::app::guarded("the key", [] { security::keyring::key(); });
    }

    void destroy() override {
        ui::intro::cancel();
        title.destroy();
    }

    void ground() {
        kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, theme::color::background);
        Ref<Rect> dusk = kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight / 2, {});
        dusk->fill = Gradient{{0.2, 0.12, 0.36}, theme::color::background};
    }

    double playButton(double top) {
        double width = std::min(220.0, screen.width - 80);
        kit::button(view(), {.label = "PLAY",
                             .left = screen.centerX - width / 2,
                             .top = top,
                             .width = width,
                             .height = 54,
                             .size = 20,
                             .onTap = [this] {
                                 engine::sound::play(sounds::get("audio/cash.mp3"));
                                 leaveTo("welcomeScreen");
                             }});
        return top + 54;
    }

    // A round button for each of the maker's pages, and the version beside them.
    double social() {
        struct Page {
            const char *setting, *icon;
        };
        const Page pages[] = {{look::INSTAGRAM, "images/instagram.png"}, {look::X, "images/twitter.png"}};
        double count = std::size(pages), y = screen.bottom - 16 - SOCIAL_SIZE / 2;
        double x = screen.centerX - (count - 1) * (SOCIAL_SIZE + SOCIAL_GAP) / 2;
        for (const Page& page : pages) {
            Ref<Group> button = view().add<Group>();
            button->x = x;
            button->y = y;
            Ref<Circle> disc = button->add<Circle>(SOCIAL_SIZE / 2);
            disc->fill = Color{0.93, 0.91, 0.96};
            if (Ref<Image> icon = engine::addImage(button, page.icon, 22, 22)) icon->tint = Color{0.16, 0.1, 0.28};
            kit::onTap(
                disc, [this, page] { look::visit(view(), page.setting); }, button);
            x += SOCIAL_SIZE + SOCIAL_GAP;
        }
        std::string version = engine::app::version();
        kit::label(view(), "v" + (version.empty() ? catalog::VERSION : version), screen.right - 16,
                   screen.bottom - 14, {.size = 11, .color = theme::color::textDim, .anchorX = 1, .anchorY = 1});
        return y - SOCIAL_SIZE / 2;
    }

    // ---- WHAT'S NEW. Drawn anew after each tap, at the place where it was scrolled to.

    void showNotes() {
        double position = scroller ? scroller->position() : 0, left = 16, width = screen.width - 2 * left;
        list->clear();
        caption(list, "WHAT'S NEW", screen.left + left, listTop);
        double top = listTop + 20;
        scroller = list->add<ScrollView>(width, listBottom - top);
        scroller->x = screen.left + left;
        scroller->y = top;
        Group& content = scroller->content();
        const std::vector<catalog::Version>& versions = catalog::versions();
        double y = lead(content, 0, width, versions.front().lead);
        for (const Note& note : versions.front().items) y = item(content, y, 0, width, note);
        if (versions.size() > 1) {
            caption(content, "EARLIER UPDATES", 0, y + 10);
            y += 30;
        }
        for (size_t i = 1; i < versions.size(); i++) y = version(content, y, width, versions[i]);
        scroller->setLength(y);
        scroller->scrollTo(position);
    }

    void caption(Group& group, const char* text, double x, double y) {
        kit::label(group, text, x, y, {.font = theme::font::bold, .size = 12, .color = theme::color::textDim});
    }

    void flip(const std::string& card) {
        if (!opened.erase(card)) opened.insert(card);
        showNotes();
    }

    double paragraph(Group& group, double x, double y, double width, const std::string& text) {
        Ref<Label> label =
            kit::label(group, text, x, y, {.size = 12.5, .color = Color{0.78, 0.77, 0.82}, .width = width});
        return y + label->height();
    }

    double lead(Group& content, double y, double width, const Note& note) {
        Ref<Rect> ground =
            kit::surface(content, 0, y, width, 10, {.paint = Gradient{{0.24, 0.13, 0.4}, theme::color::surface}});
        double x = PADDING, bottom = y + PADDING;
        kit::Chip tag = kit::chip(content, note.tag, x, bottom, note.tagColor);
        if (isNew) kit::chip(content, "NEW", x + tag.width + 6, bottom, theme::color::hot);
        Ref<Label> headline = kit::label(content, note.headline, x, bottom + 28,
                                         {.font = theme::font::black, .size = 19, .width = width - 2 * PADDING});
        bottom =
            paragraph(content, x, headline->y + headline->height() + 6, width - 2 * PADDING, note.body) + PADDING;
        resize(ground, y, width, bottom - y);
        return bottom + GAP;
    }

    void resize(Ref<Rect> ground, double top, double width, double height) {
        ground->setSize(width, height);
        ground->y = top + ground->anchorY * height;
    }

    double item(Group& content, double y, double left, double width, const Note& note) {
        bool open = opened.contains(note.tag + note.headline);
        Ref<Rect> ground = kit::surface(content, left, y, width, 10);
        double x = left + PADDING;
        kit::chip(content, note.tag, x, y + 11, note.tagColor);
        sign(content, left + width, y + 10, open);
        Ref<Label> headline = kit::label(content, note.headline, x, y + 36,
                                         {.font = theme::font::bold, .size = 14, .width = width - 2 * PADDING});
        double bottom = headline->y + headline->height();
        if (open) bottom = paragraph(content, x, bottom + 5, width - 2 * PADDING, note.body);
        bottom += 12;
        resize(ground, y, width, bottom - y);
        kit::onTap(ground, [this, card = note.tag + note.headline] { flip(card); });
        return bottom + GAP;
    }

    void sign(Group& content, double right, double y, bool open) {
        kit::label(content, open ? "–" : "+", right - PADDING, y,
                   {.font = theme::font::semi, .size = 17, .color = theme::color::textDim, .anchorX = 1});
    }

    double version(Group& content, double y, double width, const catalog::Version& version) {
        const Note& note = version.lead;
        bool open = opened.contains(note.tag);
        Ref<Rect> ground = kit::surface(content, 0, y, width, 56);
        kit::label(content, note.tag, PADDING, y + 11, {.font = theme::font::bold, .size = 14});
        sign(content, width, y + 9, open);
        if (size_t count = version.items.size() + 1; count > 1)
            kit::label(content, i18n::format("# updates", count), width - PADDING - 20, y + 13,
                       {.size = 11, .color = theme::color::textDim, .anchorX = 1});
        Ref<Label> headline =
            kit::label(content, note.headline, PADDING, y + 32, {.size = 11.5, .color = theme::color::textDim});
        kit::shrink(headline, width - 2 * PADDING, 8, 0.5);
        kit::onTap(ground, [this, card = note.tag] { flip(card); });
        y += 56;
        if (!open) return y + GAP;
        y = paragraph(content, PADDING, y + 8, width - 2 * PADDING, note.body) + 10;
        for (const Note& item : version.items) y = this->item(content, y, PADDING, width - PADDING, item);
        return y + GAP;
    }

    theme::ScreenRect screen;
    look::Name title;
    bool isNew = false;
    double listTop = 0, listBottom = 0;
    Ref<Group> list;
    Ref<ScrollView> scroller;
    std::set<std::string> opened;
};

scenes::Entry<Lobby> lobby("lobby");

} // namespace

} // namespace game::title
