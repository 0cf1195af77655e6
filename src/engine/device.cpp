// What a phone's system shows or does for a program. Here the engine draws it, or does what a computer can do, and
// notes what was asked for.
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/base/utf8.h"
#include "engine/inside.h"
#include "engine/pace.h"
#include "engine/shapes.h"
#include "engine/time.h"
#include "engine/widgets.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <map>
#include <optional>
#include <sstream>
#include <utility>

namespace engine::device {

namespace {

constexpr Color GROUND{0.13, 0.12, 0.15}, LINE{1, 1, 1, 0.12}, ACTION{0.42, 0.68, 1}, QUIET{1, 1, 1, 0.65};
constexpr size_t KEPT_REQUESTS = 200;

std::vector<Request> asked;
std::map<std::string, bool> answers;
std::optional<std::string> photo;
std::vector<Ref<Group>> panels; // alerts and pickers that are open, topmost last
bool listens = false;           // to the back key

void note(const std::string& kind, const std::string& text = {}) {
    if (asked.size() >= KEPT_REQUESTS) asked.erase(asked.begin());
    asked.push_back({kind, text});
}

bool can(const std::string& kind, bool otherwise) {
    auto found = answers.find(kind);
    return found == answers.end() ? otherwise : found->second;
}

// A ground over the whole screen that lets nothing through, above all else.
Ref<Group> panel(double dimmed) {
    if (!std::exchange(listens, true))
        app::onKey([](app::Key key) {
            std::erase_if(panels, [](auto& panel) { return !panel; });
            return key == app::Key::BACK && !panels.empty();
        });
    inside::dropFingers();
    inside::dropFocus(true);
    Ref<Group> group = stage().add<Group>();
    Box screen = app::screen();
    Ref<Rect> veil = group->add<Rect>(screen.width + 2, screen.height + 2);
    veil->x = screen.x + screen.width / 2;
    veil->y = screen.y + screen.height / 2;
    veil->fill = BLACK.withAlpha(dimmed);
    veil->onTouch([](const Touch&) { return true; });
    veil->onTap([](const Tap&) { return true; });
    panels.push_back(group);
    return group;
}

Ref<Label> write(Group& group, const std::string& text, const TextStyle& style, Color color, double x, double y) {
    Ref<Label> label = group.add<Label>("", style);
    label->text = text; // as given: it is translated already
    label->fill = color;
    label->anchorX = style.align == Align::LEFT ? 0 : 0.5;
    label->anchorY = 0;
    label->x = x;
    label->y = y;
    label->takesTouches = false;
    return label;
}

// Answers the press with a lighter ground, the tap with `act`.
Ref<Rect> button(Group& group, const Box& box, std::function<void()> act) {
    Ref<Rect> ground = group.add<Rect>(box.width, box.height);
    ground->x = box.x + box.width / 2;
    ground->y = box.y + box.height / 2;
    ground->fill = WHITE.withAlpha(0.01);
    ground->onTouch([ground](const Touch& touch) {
        ground->fill = WHITE.withAlpha(touch.phase == Touch::BEGAN || touch.phase == Touch::MOVED ? 0.08 : 0.01);
        return false;
    });
    ground->onTap([act = std::move(act)](const Tap&) {
        act();
        return true;
    });
    return ground;
}

std::optional<std::string> readWhole(const std::string& path) {
    if (path.empty() || path[0] != '/') return files::read(path);
    std::ifstream file(path, std::ios::binary);
    if (!file) return {};
    std::ostringstream contents;
    contents << file.rdbuf();
    return contents.str();
}

bool isPicture(const std::string& name) {
    std::string lower = utf8::lower(name);
    for (const char* ending : {".jpg", ".jpeg", ".png"})
        if (lower.ends_with(ending)) return true;
    return false;
}

// The user's own pictures, in a list.
void showPhotos(const std::string& file, std::function<void(bool)> answer) {
    const char* home = std::getenv("HOME");
    std::vector<std::string> names;
    if (home) {
        files::setFolder("pictures", std::string(home) + "/Pictures");
        for (const files::Entry& entry : files::list("pictures:"))
            if (!entry.folder && isPicture(entry.name)) names.push_back(entry.name);
    }
    Ref<Group> group = panel(1);
    auto choose = [=](const std::string& name) {
        group->remove();
        answer(!name.empty() && files::copy("pictures:" + name, file));
    };
    Box screen = app::screen(), safe = app::safeArea();
    double top = safe.height > 0 ? safe.y : screen.y, left = screen.x + 16;
    write(group, "PHOTOS", {.size = 18}, WHITE, left, top + 14);
    write(group, "Cancel", {.size = 15, .align = Align::CENTER}, ACTION, screen.right() - 50, top + 16);
    button(group, {screen.right() - 96, top + 4, 92, 44}, [=] { choose(""); });
    if (names.empty()) {
        write(group, "No pictures in " + std::string(home ? home : "") + "/Pictures",
              {.size = 14, .wrap = screen.width - 64, .align = Align::CENTER}, QUIET, screen.x + screen.width / 2,
              screen.y + screen.height / 2 - 20);
        return;
    }
    Ref<ScrollView> list = group->add<ScrollView>(screen.width, screen.bottom() - top - 56);
    list->x = screen.x;
    list->y = top + 56;
    list->endReserve = 24;
    list->rows(names.size(), 72, [=, width = screen.width](Group& row, size_t index) {
        button(row, {0, 0, width, 72}, [=] { choose(names[index]); });
        Ref<Rect> picture = row.add<Rect>(56, 56, 8);
        picture->x = 16 + 28;
        picture->y = 36;
        picture->fill = PictureFill{.file = "pictures:" + names[index]};
        picture->takesTouches = false;
        write(row, names[index], {.size = 14, .wrap = width - 104, .lines = 2}, WHITE, 88, 26);
    });
}

} // namespace

void alert(const std::string& title, const std::string& text, const std::vector<std::string>& buttons,
           std::function<void(size_t)> answer) {
    note("alert", title + "\n" + text);
    constexpr double WIDTH = 270, EDGE = 20, BUTTON = 46;
    Ref<Group> group = panel(0.55);
    Box screen = app::screen();
    Ref<Group> card = group->add<Group>();
    TextStyle heading{.size = 16.5, .wrap = WIDTH - 2 * EDGE, .align = Align::CENTER};
    TextStyle body{.size = 13.5, .wrap = WIDTH - 2 * EDGE, .align = Align::CENTER};
    double titleHeight = title.empty() ? 0 : measure(title, heading).height;
    double textHeight = text.empty() ? 0 : measure(text, body).height;
    double between = titleHeight > 0 && textHeight > 0 ? 6 : 0;
    double line = EDGE + titleHeight + between + textHeight + EDGE, height = line + BUTTON;
    Ref<Rect> ground = card->add<Rect>(WIDTH, height, 16);
    ground->anchorX = ground->anchorY = 0;
    ground->fill = GROUND;
    ground->stroke = Stroke{LINE, 1};
    if (titleHeight > 0) write(card, title, heading, WHITE, WIDTH / 2, EDGE);
    if (textHeight > 0) write(card, text, body, QUIET, WIDTH / 2, EDGE + titleHeight + between);
    auto rule = [&](double x, double y, double width, double height) {
        Ref<Rect> rect = card->add<Rect>(width, height);
        rect->anchorX = rect->anchorY = 0;
        rect->x = x;
        rect->y = y;
        rect->fill = LINE;
    };
    rule(0, line, WIDTH, 0.5);
    std::vector<std::string> names = buttons.empty() ? std::vector<std::string>{"OK"} : buttons;
    double wide = WIDTH / double(names.size());
    for (size_t i = 0; i < names.size(); ++i) {
        double left = wide * double(i);
        if (i > 0) rule(left, line, 0.5, BUTTON);
        button(card, {left, line, wide, BUTTON}, [=] {
            group->remove();
            if (answer) answer(i);
        });
        Ref<Label> name = write(card, names[i], {.size = 15.5, .align = Align::CENTER}, ACTION, left + wide / 2, 0);
        fitText(name, {.width = wide - 12, .ending = "…"});
        name->anchorY = 0.5;
        name->y = line + BUTTON / 2;
    }
    card->x = screen.x + (screen.width - WIDTH) / 2;
    card->y = screen.y + (screen.height - height) / 2;
    group->alpha = 0;
    move(group, {.alpha = 1}, {.time = 120, .easing = ease::outQuad, .owner = Owner::NONE});
}

void pickPhoto(const std::string& file, std::function<void(bool)> answer) {
    note("photo", file);
    if (!photo && inside::hasWindow()) return showPhotos(file, std::move(answer));
    // Later, as a player would: never before this call has returned.
    after(
        1,
        [file, answer = std::move(answer), path = photo.value_or("")] {
            std::optional<std::string> contents = path.empty() ? std::nullopt : readWhole(path);
            bool chosen = contents && files::write(file, *contents);
            if (answer) answer(chosen);
        },
        Owner::NONE);
}

// A computer has no share sheet: the text goes to the clipboard, and the player is told so.
bool share(const std::string& text) {
    note("share", text);
    if (!can("share", true)) return false;
    if (inside::hasWindow()) {
        if (SDL_SetClipboardText(text.c_str()) != 0) return false;
        alert("Copied", text, {"OK"});
    }
    return true;
}

bool askForReview() {
    note("review");
    return can("review", !inside::hasWindow());
}

bool askForStorage() {
    note("storage");
    return can("storage", true);
}

bool openLink(const std::string& address) {
    note("link", address);
    std::string start = utf8::lower(address.substr(0, 8));
    if (!start.starts_with("http://") && !start.starts_with("https://")) return false;
    if (!can("link", true)) return false;
    return !inside::hasWindow() || SDL_OpenURL(address.c_str()) == 0;
}

void vibrate() { note("vibrate"); }

const std::vector<Request>& requests() { return asked; }
void answerPhotos(const std::string& path) { photo = path; }
void answer(const std::string& kind, bool can) { answers[kind] = can; }

} // namespace engine::device

bool engine::watched() {
    return !away() && std::ranges::none_of(device::panels, [](const auto& panel) { return bool(panel); });
}

void engine::inside::forgetRequests() {
    using namespace device;
    asked.clear();
    answers.clear();
    panels.clear();
    listens = false;
    photo.reset();
}
