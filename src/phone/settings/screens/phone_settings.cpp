// The Settings app: how its pages come, go and find back.
#include "phone/settings/settings.h"

#include "engine/shapes.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "ui/motion.h"

#include <utility>

namespace game::phone::settings {

// An unknown id, such as one from the scene's params, falls back to the root page, so "root"
// itself must be registered.
static const SettingsPage& pageOf(const std::string& id) {
    auto found = pages().find(id);
    return found == pages().end() ? pages().at("root") : found->second;
}

static std::string titleOf(const SettingsStackEntry& entry) {
    const SettingsPage& page = pageOf(entry.id);
    return page.titleOf ? page.titleOf(entry.arg) : page.title;
}

void SettingsNav::create(const Params& params) {
    // The facts are read before the first render because page builders use them through nav.me.
    me = store::facts(db(), who());
    // The app can open on a given page. That page is then alone on the stack, so its back button
    // leads home and not to the root page.
    stack = {{.id = params["page"].text("root")}};
    shown = view().add<Group>();
    functions::mask(view()); // above the pages that slide
    render(Slide::NONE);
}

// ---- the way through the pages

void SettingsNav::keepPlace() { stack.back().scrollY = scroll->position(); }

// The scroll position belongs to the entry at the back, so it is saved before the new entry takes
// that place.
void SettingsNav::push(const std::string& id, const std::string& arg) {
    keepPlace();
    stack.push_back({.id = id, .arg = arg});
    render(Slide::FORWARD);
}

void SettingsNav::pop() {
    if (stack.size() < 2) return;
    // Only going back from the search forgets the query. Opening a result leaves it, so coming
    // back from there shows the same results again.
    if (stack.back().id == "search") query.clear();
    stack.pop_back();
    render(Slide::BACK);
}

void SettingsNav::root() {
    stack = {{.id = "root"}};
    render(Slide::BACK);
}

void SettingsNav::refresh() {
    keepPlace();
    render(Slide::NONE);
}

// Hangs on the view and not on the page's layer, so a redraw right after it doesn't take it away.
void SettingsNav::toast(const std::string& text) {
    i18n::InEnglish english;
    kit::toast(view(), text);
}

// The phone's home screen waits behind the app, and still shows the settings that it was drawn with.
void SettingsNav::leave(const std::string& scene, const Params& params) {
    if (changed) scenes::remove("socialmedia");
    leaveTo(scene, params);
}

void SettingsNav::home() { leave("socialmedia"); }
void SettingsNav::gameHelp() { leave("help", {{"back", name()}}); }

void SettingsNav::dim(double brightness) {
    // The old veil goes first, or the two would lie over each other and darken the page twice.
    if (veil) veil->remove();
    veil = ios::dim(layer, brightness);
}

// ---- a page

void SettingsNav::render(Slide direction) {
    spoken = globals.L;
    i18n::InEnglish english;
    ios::applyAppearance();
    const SettingsStackEntry& entry = stack.back();
    const SettingsPage& page = pageOf(entry.id);
    // The old layer stays on screen until the new one is complete, and slide then removes it.
    // There is none on the first render.
    Ref<Group> old = std::exchange(layer, shown->add<Group>());
    // Drops the action of the last page's field, so that commit() does nothing on a page without
    // one.
    submit = {};
    ios::ground(layer);

    ios::NavBarOptions bar{.back = "Home", .onBack = [this] { home(); }};
    if (stack.size() > 1) {
        bar.title = titleOf(entry);
        bar.back = titleOf(stack[stack.size() - 2]);
        bar.onBack = [this] { pop(); };
        if (page.done) bar.right = {.label = "Done", .bold = true, .onTap = [this] { commit(); }};
    }
    // Lists pass below the bar, and below what a page hangs under it.
    Ref<Group> list = layer->add<Group>();
    top = ios::navBar(layer, bar);
    // content(), width and y must be set before build runs, since the builder draws with them. The
    // y it leaves behind is returned as the content's height.
    scroll = ios::scroll(list, top, [&](Group& content, double pageWidth) {
        drawn = &content;
        width = pageWidth;
        // The root page sets its own large title, so it starts at the very top. Comparing
        // addresses also covers an unknown id that fell back to the root.
        y = &page == &pageOf("root") ? 0 : 16;
        page.build(*this);
        return y;
    });
    // Going back and refreshing return to the saved place, while a page just opened starts at its
    // top.
    if (entry.scrollY != 0 && direction != Slide::FORWARD) scroll->scrollTo(entry.scrollY);
    veil = ios::dim(layer);
    ios::homeIndicator(layer, [this] { home(); });
    if (old) slide(old, direction);
}

// On a screen 400 wide, a new page comes in from 400 while the old one moves to -120 and fades.
// Going back, the lower page returns from -120 and the old one leaves to 400.
void SettingsNav::slide(Ref<Group> old, Slide direction) {
    if (direction == Slide::NONE || !motion::enabled()) return old->remove();
    constexpr double BEHIND = -0.3; // so far the lower page gives way
    double screen = theme::screen().width;
    bool forward = direction == Slide::FORWARD;
    old->takesTouches = false; // a second tap is meant for what comes
    // The new layer was added last and so lies on top, but on the way back the leaving page has to
    // cover it.
    if (!forward) old->toFront();
    layer->x = (forward ? 1 : BEHIND) * screen;
    engine::Course course{.time = 300, .easing = engine::ease::outCubic};
    engine::move(layer, {.x = 0}, course);
    // Set after the first move was started, so only the old layer's move carries the removal.
    course.done = [old] { old->remove(); };
    old->kept = forward; // fades as one picture
    engine::move(old, forward ? engine::Target{.x = BEHIND * screen, .alpha = 0.6} : engine::Target{.x = screen},
                 course);
}

Ref<engine::TextField> SettingsNav::field(double x, double y, double fieldWidth, const FieldOptions& options) {
    constexpr double HEIGHT = 30;
    engine::FieldOptions look{.placeholder = options.placeholder,
                              .text = options.text,
                              .font = theme::font::regular,
                              .size = 15,
                              .color = C.text};
    Ref<engine::TextField> field;
    // A field in the content scrolls with the page and uses x and y. The other kind ignores them
    // and sits in a box fixed under the bar.
    if (options.inContent) {
        field = content().add<engine::TextField>(fieldWidth - 32, HEIGHT, look);
        field->x = x + fieldWidth / 2;
        field->y = y + 22;
    } else {
        constexpr double BOX = 48;
        Ref<Group> box = layer->add<Group>();
        box->x = theme::screen().left;
        box->y = top;
        kit::rect(box, 0, 0, width, BOX, C.ground);
        Ref<Rect> ground = ios::searchBox(box, 6, width);
        field = box->add<engine::TextField>(ground->width() - 40, HEIGHT, look);
        field->x = ios::MARGIN + 30 + field->width() / 2;
        field->y = ground->y;
    }
    // Both typed and submit hold a single field, so with several on a page the last one made is
    // the one that type() and commit() act on.
    typed = field;
    // Keeps its own copies, as it runs after options is gone. onChange gets the final text first,
    // so the refresh or onSubmit that follows already finds it stored.
    submit = [this, field, options] {
        std::string text = field->text();
        if (options.onChange) options.onChange(text);
        field->blur();
        options.onSubmit ? options.onSubmit(text) : refresh();
    };
    if (options.onChange) field->onChanged = options.onChange;
    field->onSubmitted = [this] { commit(); };
    return field;
}

void SettingsNav::type() { typed->focus(); }

void SettingsNav::commit() {
    // Runs a copy: the action may render, which clears submit and would destroy the function in
    // the middle of its own call.
    if (std::function<void()> act = submit) act();
}

static const scenes::Entry<SettingsNav> entry("phone_settings");

} // namespace game::phone::settings
