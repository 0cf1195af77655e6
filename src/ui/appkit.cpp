/*
 * Draws the frame and the building blocks of app-like screens in the colours of one set of
 * options. The drawing methods of the skin are const and add their objects to the group they are
 * given; the skin keeps no reference to what it drew. The methods for content return the y below
 * what they drew, gap included in many cases, so a caller stacks a page by passing one result to
 * the next. nav() instead returns the top of its bar, where content has to end. Texts are fitted
 * to the room they have.
 */
#include "ui/appkit.h"

#include "core/i18n/i18n.h"
#include "engine/base/files.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "ui/even.h"
#include "ui/fit.h"
#include "ui/icons.h"
#include "ui/page.h"

#include <algorithm>
#include <cmath>

namespace game::ui::appkit {

namespace font = theme::font;
namespace type = theme::type;
using engine::WHITE;
using kit::label;
using kit::rect;
using kit::shrink;

// toneOf() picks from this list by the remainder of a seed, so a change in its length or order
// gives existing names and titles other colours.
const std::vector<Color> AppSkin::PALETTE{{0.4, 0.6, 0.98},  {0.72, 0.36, 0.98}, {0, 0.74, 0.63},
                                          {0.98, 0.7, 0.18}, {0.95, 0.4, 0.55},  {0.36, 0.78, 0.92},
                                          {0.98, 0.52, 0.3}};

namespace {

// Scales red, green and blue and leaves the alpha alone: a factor of 0.4 keeps 40 % of the
// brightness.
Color darker(Color color, double factor) { return {color.r * factor, color.g * factor, color.b * factor, color.a}; }

Gradient shaded(Color tone, double factor) { return {tone, darker(tone, factor)}; }

// Initials stay as they are: "GO" is nobody's order to go.
void centredText(Group& parent, const std::string& text, double x, double y, double size, Color color) {
    // The label is made empty and gets its text afterwards, because a text handed to label() would
    // be translated.
    label(parent, "", x, y, {.font = font::black, .size = size, .color = color, .anchorX = 0.5, .anchorY = 0.5})
        ->text = text;
}

// The height that the tab bar takes up at the bottom. A floating bar adds 22: it stands 10 above
// the screen's bottom in nav(), which leaves 12 free above it.
double navHeight(const SkinOptions& options) {
    constexpr double NONE = 24, FLOATING = 22;
    return options.tabs.empty() ? NONE : AppSkin::TAB_BAR + (options.plainBar ? 0 : FLOATING);
}

} // namespace

// The first character of each of the first two words, in capitals: "anna maria lee" gives "AM". A
// name that is empty or all blanks gives "?".
std::string initials(const std::string& name) {
    constexpr const char* BLANKS = " \t\n\r\v\f";
    std::string initials;
    size_t at = 0;
    for (int words = 0; words < 2; words++) {
        at = name.find_first_not_of(BLANKS, at);
        if (at == std::string::npos) break;
        // Cut by characters and not by bytes, so a letter such as "é" stays whole.
        initials += engine::utf8::upper(engine::utf8::cut(std::string_view(name).substr(at), 1));
        // After the last word this is npos, from which the next search finds nothing either, and
        // the loop ends.
        at = name.find_first_of(BLANKS, at);
    }
    return initials.empty() ? "?" : initials;
}

// A small pill centred on x and y. A count of 0 or less draws nothing and gives an empty
// reference; a count above most is shown as most with a plus, so 120 with a limit of 99 reads
// "99+".
Ref<Group> badge(Group& parent, double x, double y, int64_t count, Color ground, int64_t most) {
    constexpr double HEIGHT = 16;
    if (count <= 0) return {};
    Ref<Group> badge = parent.add<Group>();
    badge->x = x;
    badge->y = y;
    badge->takesTouches = false;
    Ref<Rect> pill = rect(badge, 0, -HEIGHT / 2, HEIGHT, HEIGHT, ground, HEIGHT / 2);
    Ref<Label> figure = label(badge, "", 0, 0, {.font = font::bold, .size = 10, .anchorX = 0.5, .anchorY = 0.5});
    figure->text = count > most ? std::to_string(most) + "+" : std::to_string(count);
    // Measured after the text is set. The minimum makes a single narrow digit sit in a circle: a
    // figure 5 wide gives 16, one 12 wide gives 21. The pill is then centred again for its new
    // width.
    pill->w = std::max(HEIGHT, figure->width() + 9);
    pill->x = -pill->w / 2;
    return badge;
}

// Draws the ground, the sign, the field and a cross that is there only while the field has text.
// The callbacks outlive this call, so they hold copies of the references and of the caller's
// functions.
Ref<engine::TextField> searchField(Group& parent, double x, double y, double width, const SearchField& options) {
    constexpr double INSET = 38, CROSS = 36;
    double middle = y + SEARCH_HEIGHT / 2, right = x + width;
    rect(parent, x, y, width, SEARCH_HEIGHT, options.ground, SEARCH_HEIGHT / 2);
    icons::draw(parent, "search", x + 21, middle, 18, options.muted);
    Ref<engine::TextField> field =
        parent.add<engine::TextField>(width - INSET - CROSS, SEARCH_HEIGHT,
                                      engine::FieldOptions{.placeholder = options.placeholder,
                                                           .text = options.text,
                                                           .font = font::regular,
                                                           .size = 15,
                                                           .noEmoji = true,
                                                           .most = 60});
    field->anchorX = 0;
    field->anchorY = 0;
    field->x = x + INSET;
    field->y = y;

    // Empties it and leads back to where nothing was searched for.
    Ref<Group> cross = parent.add<Group>();
    // A field that opens with text in it needs its cross at once, before onChanged has run.
    cross->visible = !options.text.empty();
    icons::draw(cross, "close", right - CROSS / 2, middle, 14, options.muted);
    kit::tapArea(cross, right - CROSS, y, CROSS, SEARCH_HEIGHT, [=, options = options] {
        // The references are tested because the objects may be gone by the time of the tap.
        if (field) field->setText("");
        if (cross) cross->visible = false;
        // Both callbacks are told of the empty text, so the caller can drop its suggestions and
        // its results alike.
        if (options.onChanged) options.onChanged("");
        if (options.onSubmit) options.onSubmit("");
    })->name = "clear";
    field->onChanged = [=, onChanged = options.onChanged](const std::string& text) {
        if (cross) cross->visible = !text.empty();
        if (onChanged) onChanged(text);
    };
    field->onSubmitted = [field, onSubmit = options.onSubmit] {
        if (field && onSubmit) onSubmit(field->text());
    };
    return field;
}

// NAV_HEIGHT is worked out here from the skin's own tabs. Other tabs handed to nav() later don't
// change it.
AppSkin::AppSkin(SkinOptions options)
    : ACCENT(options.accent), ON_ACCENT(options.onAccent), INK(options.ink), PANEL(options.panel),
      MUTED(options.muted), TABS(options.tabs), NAV_HEIGHT(navHeight(options)), plainBar_(options.plainBar),
      iconOnly_(options.iconOnly), current_(options.current), badge_(options.badge), text_(options.text) {}

// A text function from the options answers for every key. Without one, "SHOW_ALL" is the one key
// with words of its own here, and other keys come back as they are.
std::string AppSkin::text(const std::string& key) const {
    if (text_) return text_(key);
    return key == "SHOW_ALL" ? "Show all" : key;
}

Color AppSkin::toneOf(int64_t seed) {
    int64_t count = int64_t(PALETTE.size());
    // The remainder of a negative number is negative in C++, so the count is added and the
    // remainder taken again: with 7 tones, -3 becomes 4, while 8 becomes 1.
    return PALETTE[size_t((seed % count + count) % count)];
}

// ---- the frame

void AppSkin::backdrop(Group& parent) const {
    constexpr double GLOW = 260;
    theme::ScreenRect screen = theme::screen();
    rect(parent, screen.left, screen.fullTop, screen.width, screen.fullHeight, INK);
    // The rectangle is made white just to have its fill replaced: a dark shade of the accent that
    // fades into the ground within 260.
    rect(parent, screen.left, screen.fullTop, screen.width, GLOW, WHITE)->fill =
        Gradient{darker(ACCENT, 0.35).withAlpha(0.55), INK.withAlpha(0)};
}

// Returns the y where the content starts. With screen.top at 40 that is 134, or 154 with a
// subtitle.
double AppSkin::header(Group& parent, const std::string& title, Handler onBack, const std::string& subtitle) const {
    theme::ScreenRect screen = theme::screen();
    double top = screen.top + 8, left = screen.left + page::MARGIN;
    // An empty handler means a screen without a way back, so no button is drawn.
    if (onBack) kit::backButton(parent, std::move(onBack));
    Ref<Label> heading = label(parent, title, left, top + 62, {.font = font::black, .size = 30, .anchorY = 0.5});
    shrink(heading, screen.width - 2 * page::MARGIN - 60, 16);
    if (subtitle.empty()) return top + 86;
    label(parent, subtitle, left, top + 88, {.style = type::subhead, .color = MUTED, .anchorY = 0.5});
    return top + 106;
}

// right is the x at which the action's label ends; at 0 the label is left out. The section takes
// 38 in height either way.
double AppSkin::section(Group& parent, double y, const std::string& title, const Action& action,
                        double right) const {
    Ref<Label> heading = label(parent, title, 0, y + 12, {.font = font::black, .size = 20, .anchorY = 0.5});
    // With no action beside it, the heading may use the full width between the margins.
    if (!action.onTap) kit::shrink(heading, theme::screen().width - 2 * page::MARGIN, 14);
    if (action.onTap && right > 0) {
        Ref<Label> more = label(
            parent, action.label.empty() ? text("SHOW_ALL") : action.label, right, y + 13,
            {.font = font::semi, .size = 13, .color = MUTED, .align = Align::RIGHT, .anchorX = 1, .anchorY = 0.5});
        // The label is measured first, and the heading gets what remains: with right at 340 and a
        // label 50 wide, it has 278. The tap area covers the label and the 12 before it.
        double width = more->width() + 12;
        engine::fitText(heading, {.width = right - width, .smallest = 14, .ending = "…"});
        kit::tapArea(parent, right - width, y - 4, width, 34, action.onTap, more);
    }
    return y + 38;
}

// Draws the tab bar, either across the full width or as floating glass, and returns its top edge.
// With no tabs nothing is drawn and the screen's bottom is returned.
double AppSkin::nav(Group& parent, const std::string& currentKey, const Leaving& leaving) const {
    constexpr double DISTANCE = 10, INSET = 6; // from the screen's bottom; of the slots
    theme::ScreenRect screen = theme::screen();
    // Tabs given for this one call take the place of the skin's own.
    const std::vector<AppTab>& tabs = leaving.tabs ? *leaving.tabs : TABS;
    if (tabs.empty()) return screen.bottom;

    // The floating bar grows with its tabs, 380 wide for four of them, until it meets the margins.
    double width = plainBar_ ? screen.width : std::min(screen.width - 2 * page::MARGIN, 60 + 80.0 * tabs.size());
    double left = screen.centerX - width / 2, top = screen.bottom - TAB_BAR - (plainBar_ ? 0 : DISTANCE);
    if (plainBar_) {
        // Goes on below screen.bottom to the physical edge, so that no content shows under the
        // bar.
        rect(parent, left, top, width, screen.fullBottom - top, INK);
        rect(parent, left, top, width, 0.5, WHITE.withAlpha(0.12));
    } else {
        kit::glass(parent, left, top, width, TAB_BAR, {.radius = TAB_BAR / 2});
    }

    // words ends up as the smallest size that a caption needed; 10 is the size they start from.
    double slot = (width - 2 * INSET) / tabs.size(), words = 10;
    std::vector<Ref<Label>> captions;
    // Icons alone say more than words that nobody can read.
    constexpr double SMALLEST = 8;
    // If one caption is wider than its slot even at the smallest size, all tabs lose their words,
    // so that the bar doesn't mix both kinds. The text is translated before it is measured, as the
    // length differs between languages.
    bool iconsOnly = iconOnly_ || std::ranges::any_of(tabs, [&](const AppTab& tab) {
                         engine::TextStyle smallest{.font = i18n::font(font::medium), .size = SMALLEST};
                         return engine::measure(i18n::tr(text(tab.label)), smallest).width > slot;
                     });
    for (size_t i = 0; i < tabs.size(); i++) {
        const AppTab& tab = tabs[i];
        bool current = tab.key == currentKey;
        // Rounded to a whole number, so that icons and captions aren't placed between two units.
        double center = std::floor(left + INSET + (i + 0.5) * slot + 0.5);
        Color color =
            plainBar_ ? (current ? current_ : WHITE.withAlpha(0.45)) : (current ? ACCENT : WHITE.withAlpha(0.62));
        if (current && !plainBar_) {
            Ref<Rect> spot = rect(parent, center - slot / 2 + 4, top + 6, slot - 8, 46, ACCENT.withAlpha(0.14), 23);
            spot->stroke = engine::Stroke{.paint = ACCENT.withAlpha(0.25), .width = 1};
        }
        Ref<Group> shown = parent.add<Group>();
        shown->x = center;
        shown->y = top + TAB_BAR / 2;
        if (iconsOnly) {
            icons::draw(shown, tab.icon, 0, 0, 24, color);
        } else {
            // The group's origin is the middle of the bar, so half of TAB_BAR is taken off: the
            // icon is 22 and the caption 42 below the bar's top edge.
            icons::draw(shown, tab.icon, 0, 22 - TAB_BAR / 2, 22, color);
            Ref<Label> caption = label(shown, text(tab.label), 0, 42 - TAB_BAR / 2,
                                       {.font = current ? font::semi : font::medium,
                                        .size = 10,
                                        .color = color,
                                        .anchorX = 0.5,
                                        .anchorY = 0.5});
            engine::fitText(
                caption,
                {.width = slot - (plainBar_ ? 5 : 6), .smallest = SMALLEST, .step = 0.5}); // or up to the next one
            words = std::min<double>(words, caption->size);
            captions.push_back(caption);
        }
        badge(shown, 12, (iconsOnly ? 0 : 22 - TAB_BAR / 2) - 9, tab.badge, badge_);
        // The current tab can't be tapped unless it is an action, and a tab with neither handler
        // nor scene gets no tap area.
        if ((!current || tab.action) && (tab.onTap || !tab.scene.empty())) {
            // The tab is copied into the handler, which may run when the list it came from is
            // gone.
            Ref<Rect> area = kit::tapArea(
                parent, center - slot / 2, top, slot, TAB_BAR,
                [=, before = leaving.before, scene = leaving.scene] {
                    // A handler of the tab's own replaces the change of scene, so neither before()
                    // nor the removal takes place then.
                    if (tab.onTap) return tab.onTap();
                    if (before) before();
                    // The scene being left is removed before the next one is entered.
                    if (!scene.empty()) engine::scenes::remove(scene);
                    engine::scenes::enter(tab.scene, tab.params);
                },
                shown);
            if (i == 0) area->name = "home";
        }
    }
    // On one line, one long word makes all of them smaller.
    for (Ref<Label>& caption : captions)
        if (plainBar_) caption->size = words;
    return top;
}

// ---- pictures

Ref<Circle> AppSkin::avatar(Group& parent, double centerX, double centerY, double size, const std::string& name,
                            int64_t seed) const {
    // The seed alone chooses the tone, so the same seed has the same colour wherever it is drawn.
    // The initials scale with the circle: 48 across gives letters of about 16.
    Ref<Circle> circle = parent.add<Circle>(size / 2);
    circle->x = centerX;
    circle->y = centerY;
    circle->fill = shaded(toneOf(seed), 0.45);
    centredText(parent, initials(name), centerX, centerY, size * 0.34, WHITE.withAlpha(0.95));
    return circle;
}

Ref<Rect> AppSkin::tile(Group& parent, double x, double y, double size, const std::string& title, int64_t seed,
                        std::optional<double> radius) const {
    // Without a given radius the corners take 8 % of the size but at least 4: a tile of 40 gets 4,
    // one of 100 gets 8.
    Ref<Rect> square = rect(parent, x, y, size, size, WHITE, radius.value_or(std::max(4.0, size * 0.08)));
    square->fill = shaded(toneOf(seed), 0.4);
    centredText(parent, initials(title), x + size / 2, y + size / 2, size * 0.3, WHITE.withAlpha(0.9));
    return square;
}

Ref<Rect> AppSkin::cover(Group& parent, const std::string& file, double x, double y, double size,
                         std::optional<double> radius) const {
    Ref<Rect> cover = page::cover(parent, file, x, y, size);
    cover->radius = radius.value_or(std::max(4.0, size * 0.06));
    return cover;
}

// ---- content

double AppSkin::shelf(Group& parent, double y, double width, const std::string& title,
                      const std::vector<ShelfItem>& items, const Action& action) const {
    // With no items the heading is left out too, and y comes back unchanged, so the next part
    // closes up.
    constexpr double GAP = 14, TEXTS = 46, RADIUS = 8;
    if (items.empty()) return y;
    y = section(parent, y, title, action, width);
    // Wider than the page's content by one margin, so that cards slide out at the screen's edge
    // and aren't cut off before it.
    Ref<ScrollView> shelf = parent.add<ScrollView>(width + page::MARGIN, CARD + TEXTS, true);
    shelf->y = y;
    Group& content = shelf->content();
    double x = 0;
    for (const ShelfItem& item : items) {
        // Initials alone make an item round as well, which also centres its two lines of text
        // under the picture.
        bool round = item.round || !item.initials.empty();
        // The first that applies wins: a picture the item draws itself, a circle with initials, a
        // cover, and last a tile made from the title.
        Ref<Object> picture;
        if (item.picture) {
            Ref<Group> drawn = content.add<Group>();
            rect(drawn, x, 0, CARD, CARD, WHITE.withAlpha(0.01), round ? CARD / 2 : RADIUS); // takes the taps
            item.picture(drawn, x, 0, CARD);
            picture = drawn;
        } else if (round)
            picture = avatar(content, x + CARD / 2, CARD / 2, CARD, item.initials, item.seed);
        else if (!item.cover.empty())
            picture = cover(content, item.cover, x, 0, CARD, RADIUS);
        else
            picture = tile(content, x, 0, CARD, item.title, item.seed, RADIUS);
        if (item.onTap) kit::onTap(picture, item.onTap);
        auto line = [&](const std::string& text, double y, const char* font, double size, Color color,
                        double smallest) {
            Ref<Label> line =
                label(content, text, round ? x + CARD / 2 : x, y,
                      {.font = font, .size = size, .color = color, .anchorX = round ? 0.5 : 0, .anchorY = 0.5});
            // A little narrower than the card, so that neighbouring texts stay apart. What is
            // still too long at the smallest size is cut.
            engine::fitText(line, {.width = CARD - 4, .smallest = smallest, .step = 0.5, .ending = "…"});
        };
        line(item.title, CARD + 16, font::semi, 13, theme::color::text, 9);
        line(item.subtitle, CARD + 33, font::regular, 12, MUTED, 8);
        x += CARD + GAP;
    }
    rect(content, x - GAP, 0, page::MARGIN, 1,
         engine::BLACK.withAlpha(0)); // the last card scrolls clear of the edge
    return y + CARD + TEXTS + 10;
}

// Draws one line of a list, with everything but title and height optional. Returns the y directly
// below it, without a gap, so rows follow each other closely.
double AppSkin::row(Group& parent, double y, double width, const RowOptions& options) const {
    constexpr double PICTURE = 48, RADIUS = 6;
    double height = options.height > 0 ? options.height : ROW, middle = y + height / 2;
    if (options.onTap) kit::tapArea(parent, 0, y, width, height, options.onTap);

    bool hasPicture = true;
    // The order decides when several are set: tile overrides round, and initials come before a
    // cover. A tile without initials makes them from the title.
    if (options.picture)
        options.picture(parent, 0, middle - PICTURE / 2, PICTURE);
    else if (!options.initials.empty() && options.round && !options.tile)
        avatar(parent, PICTURE / 2, middle, PICTURE, options.initials, options.seed);
    else if (!options.initials.empty() || options.tile)
        tile(parent, 0, middle - PICTURE / 2, PICTURE, options.initials.empty() ? options.title : options.initials,
             options.seed, RADIUS);
    else if (!options.cover.empty())
        cover(parent, options.cover, 0, middle - PICTURE / 2, PICTURE, RADIUS);
    else
        hasPicture = false;

    // With no picture the text starts at the left edge.
    double left = hasPicture ? 60 : 0;
    // The room kept free at the right: a given width wins, then a fixed amount for a text, for a
    // chevron or for nothing. A row 340 wide with picture and right text leaves 340 - 60 - 64 =
    // 216 for the title.
    double reserve = options.rightWidth > 0   ? options.rightWidth
                     : !options.right.empty() ? 64
                     : options.chevron        ? 24
                                              : 8;
    double room = width - left - reserve;
    bool two = !options.subtitle.empty();
    // The smallest size equals the normal one, so a long title is cut and not shrunk, which keeps
    // the titles of a list alike. The subtitle below it is shrunk instead.
    engine::fitText(label(parent, options.title, left, two ? middle - 9 : middle,
                          {.font = font::semi, .size = 15, .color = options.titleColor, .anchorY = 0.5}),
                    {.width = room, .smallest = 15, .ending = "…"});
    if (two)
        kit::shrink(
            label(parent, options.subtitle, left, middle + 11, {.size = 13, .color = MUTED, .anchorY = 0.5}), room,
            9, 0.5);
    // Moved in by 20 if there is a chevron, which takes the outer end.
    if (!options.right.empty())
        label(parent, options.right, options.chevron ? width - 20 : width, middle,
              {.font = font::semi,
               .size = 13,
               .color = options.rightColor.value_or(MUTED),
               .align = Align::RIGHT,
               .anchorX = 1,
               .anchorY = 0.5});
    if (options.chevron) kit::chevron(parent, width - 6, middle, MUTED);
    return y + height;
}

Button AppSkin::button(Group& parent, const ButtonOptions& options) const {
    Button button;
    // Starts with no width, as that may depend on the caption. An outlined button still has an
    // almost clear fill, which takes the taps just as in shelf().
    button.shape = rect(parent, options.left, options.top, 0, options.height,
                        options.outline ? WHITE.withAlpha(0.01) : ACCENT, options.height / 2);
    Ref<Label> caption = label(parent, options.label, 0, options.top + options.height / 2,
                               {.font = font::semi,
                                .size = 13,
                                .color = options.outline ? options.ink : ON_ACCENT,
                                .anchorX = 0.5,
                                .anchorY = 0.5});
    // Without a given width there are 16 on each side of the words: a caption of 60 makes a button
    // of 92.
    button.width = options.width > 0 ? options.width : caption->width() + 32;
    button.shape->w = button.width;
    caption->x = options.left + button.width / 2;
    button.caption = caption;
    if (options.outline) button.shape->stroke = engine::Stroke{.paint = options.edge, .width = 1};
    if (options.onTap) kit::onTap(button.shape, options.onTap);
    return button;
}

// Lays out a single line of chips and stops at the first that doesn't fit. With a width of 200,
// chips of 90 and 80 end at 178; a third of 70 would start at 186 and is dropped, along with those
// after it.
double AppSkin::chips(Group& parent, double x, double y, double width, const std::vector<ChipItem>& items,
                      size_t selected, std::function<void(size_t index)> onSelect) const {
    constexpr double HEIGHT = 32, GAP = 8;
    double at = x;
    for (size_t i = 0; i < items.size(); i++) {
        const ChipItem& item = items[i];
        bool chosen = i == selected;
        Ref<Rect> pill = rect(parent, at, y, 0, HEIGHT, chosen ? ACCENT : PANEL, HEIGHT / 2);
        Ref<Label> caption = label(
            parent, item.count > 0 ? item.label + "  " + std::to_string(item.count) : item.label, 0, y + HEIGHT / 2,
            {.font = font::semi,
             .size = 13,
             .color = chosen ? ON_ACCENT : theme::color::text,
             .anchorX = 0.5,
             .anchorY = 0.5});
        double chip = caption->width() + 26;
        // The size is known only once the caption exists, so both parts are made first and taken
        // away again. The first chip stays however wide it is.
        if (i > 0 && at + chip > x + width) { // no room for this one and those behind it
            pill->remove();
            caption->remove();
            break;
        }
        pill->w = chip;
        caption->x = at + chip / 2;
        // The chosen chip gets no tap. The handler holds copies of onSelect and of the index,
        // since both end with this call.
        if (!chosen) kit::onTap(pill, [=] { onSelect(i); });
        at += chip + GAP;
    }
    return y + HEIGHT;
}

// Fills a page that has nothing to show, with a picture, a message and perhaps a button. Returns
// the y below the last of them.
double AppSkin::empty(Group& parent, double y, double width, const std::string& icon, const std::string& text,
                      const Action& action) const {
    double center = width / 2;
    constexpr double THING = 116, SIGN = 60;
    // An icon that has no larger picture gives an empty file name; then, or if the picture can't
    // be had, the plain sign in a circle is drawn.
    std::string name = icon.empty() ? "music" : icon, file = icons::thing(icons::get(name));
    Ref<Image> thing = file.empty() ? Ref<Image>{} : engine::addImage(parent, file, THING, THING);
    double size = thing ? THING : SIGN, middle = y + 14 + size / 2;
    if (thing) {
        thing->x = center;
        thing->y = middle;
    } else {
        Ref<Circle> ground = parent.add<Circle>(SIGN / 2);
        ground->x = center;
        ground->y = middle;
        ground->fill = WHITE.withAlpha(0.07);
        icons::draw(parent, name, center, middle, 26, MUTED);
    }
    // Moves what follows down by what the picture has over the sign, 56 or 0, so the message
    // starts 18 below either one.
    y += size - SIGN;
    Ref<Label> message = label(
        parent, text, center, y + 92,
        {.style = type::subhead, .color = MUTED, .width = width - 40, .align = Align::CENTER, .anchorX = 0.5});
    // Balanced before the height is read, since this can change how the lines break.
    fit::balance(message);
    double bottom = y + 92 + message->height();
    if (!action.onTap) return bottom + 24;
    Button more =
        button(parent, {.label = action.label, .top = bottom + 14, .outline = true, .onTap = action.onTap});
    // button() lays things out from the left and finds its width itself, so it is centred
    // afterwards. Shape and caption are separate objects, and both have to be moved.
    more.shape->x = center - more.width / 2;
    more.caption->x = center;
    // 14 above the button, 34 for the button and 20 below it.
    return bottom + 14 + 34 + 20;
}

double AppSkin::shortcuts(Group& parent, double y, double width, const std::vector<Shortcut>& items) const {
    constexpr double GAP = 8, CELL = 52, RADIUS = 6;
    double cell = (width - GAP) / 2;
    std::vector<Ref<Label>> titles;
    for (size_t i = 0; i < items.size(); i++) {
        const Shortcut& item = items[i];
        // Two columns, filled row by row: item 3 goes to the second column of the second row.
        double x = (i % 2) * (cell + GAP), top = y + (i / 2) * (CELL + GAP);
        Ref<Rect> ground = rect(parent, x, top, cell, CELL, PANEL, RADIUS);
        if (!item.cover.empty()) {
            cover(parent, item.cover, x, top, CELL, RADIUS);
        } else if (!item.initials.empty()) {
            tile(parent, x, top, CELL, item.initials, item.seed, RADIUS);
        } else {
            rect(parent, x, top, CELL, CELL, WHITE, RADIUS)->fill = shaded(item.tone.value_or(ACCENT), 0.45);
            icons::draw(parent, item.icon.empty() ? "music" : item.icon, x + CELL / 2, top + CELL / 2, 22);
        }
        Ref<Label> title = label(parent, item.title, x + CELL + 10, top + CELL / 2,
                                 {.font = font::semi, .size = 13, .anchorY = 0.5});
        // The title starts 10 after the picture and ends 6 before the edge of the cell.
        double room = cell - CELL - 16;
        engine::fitText(title, {.width = room, .smallest = 11, .step = 0.5});
        if (title->width() > room) { // a long name takes two lines rather than losing its end
            // Back to the full size, so that the fitting on two lines starts afresh and not from
            // the size the single line had shrunk to.
            title->size = 13;
            title->wrap = room;
            engine::fitText(title, {.width = room, .height = CELL - 16, .smallest = 9, .step = 0.5, .ending = "…"});
        }
        titles.push_back(title);
        if (item.onTap) kit::onTap(ground, item.onTap);
    }
    // Comes last, when each title has already been fitted by itself.
    even(titles);
    // An odd last item still takes a full row: five items make three rows, so 3 * 60 + 14 = 194.
    return y + std::ceil(items.size() / 2.0) * (CELL + GAP) + 14;
}

double AppSkin::stats(Group& parent, double y, double width, const std::vector<Stat>& items,
                      const std::string& title) const {
    constexpr double INSET = 16, TITLE = 22;
    // A title adds 22 to the height, 86 to 108, and moves the columns down by as much.
    double height = title.empty() ? 86 : 108, top = title.empty() ? y : y + TITLE;
    rect(parent, 0, y, width, height, WHITE, 14)->fill =
        Gradient{darker(ACCENT, 0.22), PANEL, engine::Toward::RIGHT};
    if (!title.empty())
        shrink(
            label(parent, title, INSET, y + 20, {.font = font::semi, .size = 13, .color = MUTED, .anchorY = 0.5}),
            width - 2 * INSET, 9);
    // Counted as at least one column, so that an empty list doesn't divide by zero.
    double column = (width - 2 * INSET) / std::max<size_t>(items.size(), 1);
    std::vector<Ref<Label>> values;
    for (size_t i = 0; i < items.size(); i++) {
        const Stat& item = items[i];
        double x = INSET + i * column;
        // The line stands 10 before its column, so the first column has none.
        if (i > 0) rect(parent, x - 10, top + 16, 1, 56, WHITE.withAlpha(0.08));
        values.push_back(label(parent, item.value, x, top + 30, {.font = font::black, .size = 22, .anchorY = 0.5}));
        // A value ends 16 before the next column and so at least 6 before the dividing line.
        shrink(values.back(), column - 16, 12);
        shrink(label(parent, item.label, x, top + 52, {.size = 11, .color = MUTED, .anchorY = 0.5}), column - 8, 8,
               0.5);
        if (!item.delta.empty())
            shrink(
                label(parent, item.delta, x, top + 68,
                      {.font = font::semi, .size = 11, .color = item.deltaColor.value_or(MUTED), .anchorY = 0.5}),
                column - 14, 8, 0.5);
    }
    even(values);
    return y + height + 18;
}

} // namespace game::ui::appkit
