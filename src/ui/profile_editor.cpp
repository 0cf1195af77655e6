#include "ui/profile_editor.h"

#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/photo.h"

#include <algorithm>

namespace game::ui::profile_editor {

namespace font = theme::font;
using engine::TextField;
using engine::WHITE;
using kit::label;
using kit::rect;

namespace {

constexpr Color PANEL{0.09, 0.09, 0.1}, MUTED{0.6, 0.61, 0.64}, FIELD{0.16, 0.16, 0.18}, LINE{0.22, 0.22, 0.24};
constexpr double DIM = 0.65, MARGIN = 16;

void swallowTouches(Object& object) {
    object.onTouch([](const engine::Touch&) { return true; });
    object.onTap([](const engine::Tap&) { return true; });
}

Ref<Circle> disc(Group& parent, double x, double y, double radius, Color color) {
    Ref<Circle> disc = parent.add<Circle>(radius);
    disc->x = x;
    disc->y = y;
    disc->fill = color;
    return disc;
}

Ref<Label> plus(Group& parent, double x, double y, double size) {
    return label(parent, "+", x, y, {.font = font::bold, .size = size, .anchorX = 0.5, .anchorY = 0.5});
}

// A word that can be tapped, with some room around it. `anchorX` 0: it starts at x, 1: it ends there.
Ref<Label> link(Group& parent, const std::string& text, double x, double y, double size, Color color,
                double anchorX, double spare, kit::Handler handler) {
    constexpr double HEIGHT = 28;
    Ref<Label> word = label(parent, text, x, y,
                            {.font = font::semi, .size = size, .color = color, .anchorX = anchorX, .anchorY = 0.5});
    double width = word->width();
    kit::tapArea(parent, x - width * anchorX - spare, y - HEIGHT / 2, width + 2 * spare, HEIGHT, std::move(handler),
                 word);
    return word;
}

Paint bannerGround(const Options& options) {
    if (photo::exists(options.banner)) return photo::paint(options.banner);
    Color accent = options.accent;
    return Gradient{accent, {accent.r * 0.4, accent.g * 0.4, accent.b * 0.5}, engine::Toward::RIGHT};
}

// The sheet while it is drawn; y counts from its top.
struct Drawing {
    const Options& options;
    theme::ScreenRect screen = theme::screen();
    double left = screen.left + MARGIN, right = screen.right - MARGIN, width = screen.width - 2 * MARGIN;
    Sheet sheet{};
    Ref<Group> panel{};

    void ground(Group& parent) {
        sheet.group = parent.add<Group>();
        engine::Box all = engine::app::screen();
        Ref<Rect> veil = rect(sheet.group, all.x, all.y, all.width, all.height, engine::BLACK.withAlpha(DIM));
        swallowTouches(veil);
        motion::fadeIn(veil, 200);

        panel = sheet.group->add<Group>();
        panel->y = screen.top + 18;
        double height = screen.fullBottom + 30 - panel->y; // the lower corners lie outside the screen
        swallowTouches(rect(panel, screen.left, 0, screen.width, height, PANEL, 18));
        rect(panel, screen.centerX - 18, 7, 36, 4, LINE, 2);
    }

    Ref<TextField> field(double x, double y, double w, double h, engine::FieldOptions how) {
        how.font = font::regular;
        Ref<TextField> field = panel->add<TextField>(w, h, std::move(how));
        field->x = x;
        field->y = y;
        field->anchorX = 0;
        field->anchorY = 0;
        return field;
    }

    void texts(double y) {
        constexpr double NAME = 42, BIO = 104, RADIUS = 10;
        auto caption = [&](const std::string& text, double y) {
            label(panel, text, left, y, {.font = font::semi, .size = 12, .color = MUTED, .anchorY = 0.5});
        };
        caption(options.nameLabel, y);
        y += 14;
        rect(panel, left, y, width, NAME, FIELD, RADIUS);
        sheet.nameField =
            field(left + 10, y + 5, width - 20, 32,
                  {.placeholder = options.namePlaceholder, .text = options.name, .size = 16, .noEmoji = true});
        y += 58;
        caption(options.bioLabel, y);
        Ref<Label> counter =
            label(panel, "", right, y, {.size = 12, .align = Align::RIGHT, .anchorX = 1, .anchorY = 0.5});
        auto count = [counter, most = options.bioMax](const std::string& bio) {
            size_t length = engine::utf8::count(bio);
            counter->text = std::to_string(length) + " / " + std::to_string(most);
            counter->fill = length > most ? theme::color::bad : MUTED;
        };
        count(options.bio);
        y += 14;
        rect(panel, left, y, width, BIO, FIELD, RADIUS);
        sheet.bioBox =
            field(left + 8, y + 7, width - 16, 90,
                  {.placeholder = "Tell people about yourself", .text = options.bio, .size = 15, .several = true});
        sheet.bioBox->onChanged = count;
        kit::shrink(label(panel, "Your " + options.appName + " picture, name and bio are only for this app.", left,
                          y + BIO + 14, {.size = 11, .color = MUTED, .anchorY = 0.5}),
                    width, 8);
    }

    // What has been typed so far, for after the sheet has closed.
    std::function<Draft()> draft() const {
        return [sheet = sheet, name = options.name, bio = options.bio]() -> Draft {
            return {sheet.nameField ? sheet.nameField->text() : name, sheet.bioBox ? sheet.bioBox->text() : bio};
        };
    }

    void topRow() {
        constexpr double Y = 34, HEIGHT = 40;
        auto word = [&](const std::string& text, const char* font, Color color, bool atLeft, kit::Handler handler) {
            double side = atLeft ? 0 : 1;
            Ref<Label> word = label(panel, text, atLeft ? left : right, Y,
                                    {.font = font, .size = 15, .color = color, .anchorX = side, .anchorY = 0.5});
            double area = word->width() + 2 * MARGIN;
            kit::tapArea(panel, atLeft ? screen.left : screen.right - area, Y - HEIGHT / 2, area, HEIGHT,
                         std::move(handler), word)
                ->name = atLeft ? "back" : "save";
            return area;
        };
        double cancel = word("Cancel", font::regular, WHITE, true, [sheet = sheet, onClose = options.onClose] {
            sheet.close();
            if (onClose) onClose();
        });
        double save = word("Save", font::bold, options.accent, false,
                           [sheet = sheet, draft = draft(), onSave = options.onSave] {
                               Draft texts = draft();
                               sheet.close();
                               if (onSave) onSave(texts.name, texts.bio);
                           });
        label(panel, options.title, screen.centerX, Y,
              {.font = font::bold,
               .size = 16,
               .anchorX = 0.5,
               .anchorY = 0.5,
               .fit = screen.width - 2 * std::max(cancel, save) + MARGIN});
        rect(panel, screen.left, 58, screen.width, 0.5, LINE);
    }

    kit::Handler change(const std::string& file) const {
        return [=, sheet = sheet, draft = draft(), onReopen = options.onReopen] {
            Draft texts = draft();
            photo::pick(file, [=] {
                sheet.close();
                if (onReopen) onReopen(texts);
            });
        };
    }
    kit::Handler removal(const std::string& file) const {
        return [=, sheet = sheet, draft = draft(), onReopen = options.onReopen] {
            Draft texts = draft();
            engine::files::remove(file);
            sheet.close();
            if (onReopen) onReopen(texts);
        };
    }

    // "Remove  Change banner" at the right.
    void links(double y, const std::string& change, const std::string& remove, const std::string& file) {
        Ref<Label> changing = link(panel, change, right, y, 13, options.accent, 1, 8, this->change(file));
        if (photo::exists(file))
            link(panel, remove, right - changing->width() - 20, y, 13, theme::color::bad, 1, 8, removal(file));
    }

    void banner(double y, double height) {
        double middle = y + height / 2;
        rect(panel, screen.left, y, screen.width, height, WHITE)->fill = bannerGround(options);
        kit::onTap(rect(panel, screen.left, y, screen.width, height, engine::BLACK.withAlpha(0.28)),
                   change(options.banner));
        disc(panel, screen.centerX, middle, 20, engine::BLACK.withAlpha(0.55))->takesTouches = false;
        plus(panel, screen.centerX, middle, 22)->takesTouches = false;
        links(y + height + 16, "Change " + engine::utf8::lower(options.bannerLabel), "Remove", options.banner);
    }

    void picture(double y) {
        constexpr double BADGE = 0.7 * RADIUS;
        double x = left + RADIUS;
        disc(panel, x, y, RADIUS + 4, PANEL);
        Ref<Circle> face = disc(panel, x, y, RADIUS, WHITE);
        bool own = photo::exists(options.picture);
        face->fill = engine::PictureFill{.file = own ? options.picture : options.fallback};
        kit::onTap(face, change(options.picture));
        kit::onTap(disc(panel, x + BADGE, y + BADGE, 12, options.accent), change(options.picture));
        plus(panel, x + BADGE, y + BADGE, 16)->takesTouches = false;

        if (!options.banner.empty()) {
            links(y + RADIUS + 4, "Change photo", "Remove photo", options.picture);
            return;
        }
        double textLeft = x + RADIUS + 18;
        link(panel, "Change photo", textLeft, own ? y - 11 : y, 14, options.accent, 0, 6, change(options.picture));
        if (own)
            link(panel, "Remove photo", textLeft, y + 13, 13, theme::color::bad, 0, 6, removal(options.picture));
    }

    static constexpr double RADIUS = 42; // of the picture
};

} // namespace

void Sheet::close() const {
    if (!group) return;
    if (nameField) nameField->blur();
    if (bioBox) bioBox->blur();
    group->remove();
}

Sheet open(Group& parent, const Options& options) {
    constexpr double TOP = 58, BANNER = 112;
    bool hasBanner = !options.banner.empty();
    // The picture overlaps the banner's lower edge.
    double picture = hasBanner ? TOP + BANNER - 6 : 84 + Drawing::RADIUS;
    Drawing drawing{.options = options};
    drawing.ground(parent);
    drawing.texts(picture + Drawing::RADIUS + (hasBanner ? 28 : 22));
    drawing.topRow();
    if (hasBanner) drawing.banner(TOP, BANNER);
    drawing.picture(picture);
    return drawing.sheet;
}

} // namespace game::ui::profile_editor
