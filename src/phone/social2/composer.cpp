#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/widgets.h"
#include "phone/social2/view.h"
#include "ui/icons.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/photo.h"

#include <algorithm>

namespace game::social2::view {

using namespace game::ui;
using kit::label;
using kit::rect;
namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr Color PANEL{0.11, 0.11, 0.12}, FIELD{0.18, 0.18, 0.19}, LINE{0.2, 0.2, 0.21}, MUTED{0.6, 0.6, 0.62};

// "10 energy · $1,500"
std::string cost(const Composer& composer, const model::PostKind& kind, const std::string& energy,
                 const std::string& between) {
    std::string cost = std::to_string(kind.energy) + " " + energy;
    if (kind.cash == 0) return cost;
    return cost + between + "$" +
           functions::comma(store::price(composer.scene.db(), composer.scene.who(), kind.cash));
}

constexpr i18n::TextOf<"what a post is about"> ABOUT = "about #"; // no rough number
std::string about(const std::string& between, const model::PostKind& kind, const store::PostTarget& target) {
    if (target.subject().empty()) return "";
    bool together = kind.key == "collab" || kind.key == "duet"; // with somebody, not about them
    return between + (together ? target.subject() : std::string(ABOUT(target.subject())));
}

// ---- the picture of the next post

bool attached(const Composer& composer) { return photo::exists(photo::pendingName(about(composer.platform).key)); }

void changePicture(const Composer& composer) {
    std::string key = about(composer.platform).key;
    if (attached(composer)) {
        photo::clearPending(key);
        return composer.scene.reload(composer.changes);
    }
    photo::attach(key, [composer, view = Ref<Group>(composer.scene.view())] {
        if (view) composer.scene.reload(composer.changes); // the player may have gone elsewhere
    });
}

} // namespace

// ---- the sheet of all that can be posted

static const char* iconOf(std::string_view kind) {
    constexpr std::pair<std::string_view, const char*> ICONS[] = {
        {"short", "reels"},    {"lyric", "text-size"}, {"bts", "camera"},      {"vlog", "user"},
        {"live", "radio"},     {"post", "image"},      {"story", "hourglass"}, {"reel", "reels"},
        {"collab", "artists"}, {"sponsored", "deals"}, {"snippet", "music"},   {"challenge", "fame"},
        {"duet", "feature"},   {"clip", "video"}};
    auto found = std::ranges::find(ICONS, kind, &std::pair<std::string_view, const char*>::first);
    return found == std::end(ICONS) ? "compose" : found->second;
}

void sheet(const Composer& composer, const std::string& title, const std::vector<Row>& more) {
    constexpr double TITLE = 58, ROW = 54, BOTTOM = 16, ICON = 28;
    theme::ScreenRect screen = theme::screen();
    double left = screen.left + page::MARGIN, right = screen.right - page::MARGIN;

    auto kinds = model::kinds(composer.platform);
    size_t rows = 1 + more.size() + kinds.size();
    // On a low screen the rows move together.
    double row = std::min(ROW, (screen.height - 40 - TITLE - BOTTOM) / double(rows)), y = TITLE;
    ui::sheet::Sheet sheet = ui::sheet::open(composer.scene.view(), TITLE + row * double(rows) + BOTTOM, PANEL);
    label(sheet.panel, title, screen.centerX, 34, {.font = font::bold, .size = 15, .anchorX = 0.5, .anchorY = 0.5});

    auto add = [&](const char* icon, const std::string& title, const std::string& subtitle,
                   std::function<void()> onTap) {
        bool enabled = bool(onTap);
        double middle = y + row / 2, text = left + ICON + 14, room = right - text;
        rect(sheet.panel, left, y, right - left, 0.5, LINE);
        rect(sheet.panel, left, middle - ICON / 2, ICON, ICON, enabled ? composer.accent : color::outline, 8);
        icons::draw(sheet.panel, icon, left + ICON / 2, middle, 17, enabled ? engine::WHITE : MUTED);
        label(sheet.panel, title, text, middle - 9,
              {.font = font::semi, .size = 15, .color = enabled ? engine::WHITE : MUTED, .anchorY = 0.5});
        kit::shrink(label(sheet.panel, subtitle, text, middle + 10,
                          {.size = 12, .color = enabled ? MUTED : color::bad, .anchorY = 0.5}),
                    room, 8);
        if (enabled) kit::tapArea(sheet.panel, screen.left, y, screen.width, row, std::move(onTap));
        y += row;
    };
    bool picture = attached(composer);
    add("add", picture ? "Picture attached" : "Add a picture",
        picture ? "Tap to remove it" : "From the phone's library, for the next post",
        [composer] { changePicture(composer); });
    for (const Row& row : more) add("video", row.title, row.subtitle, row.onTap);
    for (const model::PostKind& kind : kinds) {
        store::Check check = store::check(composer.scene.db(), composer.scene.who(), composer.platform, kind.key);
        std::string name = sentence(std::string(kind.name));
        if (!check) {
            add(iconOf(kind.key), name, sentence(check.message), {});
            continue;
        }
        add(iconOf(kind.key), name, cost(composer, kind, "energy", " · ") + about(" · ", kind, check.target),
            [composer, sheet, &kind] {
                sheet.group->remove();
                caption(composer, kind.key);
            });
    }
}

// ---- the sheet for a post's words

namespace {

// The line that the player hasn't posted for longest, and not the one that is shown.
std::string suggestion(const Composer& composer, const model::PostKind& kind, const store::PostTarget& target,
                       const std::string& shown = "") {
    static SeededRandom random(engine::clock::seconds()); // leaves the career's own luck alone
    constexpr size_t REMEMBERED = 200;
    constexpr int TRIES = 200;
    std::vector<std::string> used{shown}; // the newest first
    for (store::Post& post : store::posts(composer.scene.db(), composer.scene.who(), composer.platform,
                                          {std::string(kind.key)}, REMEMBERED))
        used.push_back(std::move(post.caption));
    std::string best, subject = store::captionSubject(composer.scene.db(), composer.scene.who(), target);
    ptrdiff_t longest = -1;
    for (int i = 0; i < TRIES && longest < ptrdiff_t(used.size()); i++) {
        std::string line = model::caption(kind.key, random, subject, target.titleB);
        ptrdiff_t ago = std::ranges::find(used, line) - used.begin();
        if (ago > longest) {
            longest = ago;
            best = std::move(line);
        }
    }
    return best;
}

void publish(const Composer& composer, const model::PostKind& kind, const std::string& text) {
    Scene& scene = composer.scene;
    if (engine::utf8::count(text) > CAPTION_MAX) {
        kit::toast(scene.view(), i18n::format("Too long: # characters at most.", CAPTION_MAX), kit::Kind::BAD);
        return;
    }
    // The words stay on the sheet when the post is refused.
    store::Posted posted = store::post(scene.db(), scene.who(), composer.platform, kind.key, {.caption = text});
    if (posted && attached(composer)) photo::finalize(about(composer.platform).key, scene.who(), posted.id);
    // What was posted stands first.
    if (ScrollView* list = page::list(scene.view()); posted && list) list->scrollTo(0);
    scene.answer(posted, composer.changes);
}

} // namespace

void caption(const Composer& composer, std::string_view key) {
    constexpr double HEAD = 36, BOX = 96, THUMB = 72;
    Scene& scene = composer.scene;
    store::Check check = store::check(scene.db(), scene.who(), composer.platform, key);
    if (!check) return scene.answer(check);
    const model::PostKind& kind = *model::find(composer.platform, key);

    theme::ScreenRect screen = theme::screen();
    double left = screen.left + page::MARGIN, right = screen.right - page::MARGIN;
    ui::sheet::Sheet sheet = ui::sheet::open(scene.view(), screen.height - 40, PANEL);
    sheet.veil->clearHandlers(); // a tap beside the sheet must not throw away what was written
    sheet.veil->onTouch([](const engine::Touch&) { return true; });

    Ref<Label> cancel = label(sheet.panel, "Cancel", left, HEAD, {.size = 15, .anchorY = 0.5});
    kit::shrink(label(sheet.panel, sentence(std::string(kind.name)), screen.centerX, HEAD,
                      {.font = font::bold, .size = 16, .anchorX = 0.5, .anchorY = 0.5}),
                screen.width - 190, 10);
    Ref<Rect> post = rect(sheet.panel, right - 68, HEAD - 16, 68, 32, composer.accent, 16);
    label(sheet.panel, "Post", right - 34, HEAD, {.font = font::bold, .size = 14, .anchorX = 0.5, .anchorY = 0.5});

    double y = 72;
    if (attached(composer)) {
        rect(sheet.panel, left, y, THUMB, THUMB, engine::WHITE, 10)->fill =
            photo::paint(photo::pendingName(about(composer.platform).key));
        left += THUMB + 14;
    }
    double width = right - left;
    label(sheet.panel, "Caption", left, y, {.font = font::semi, .size = 12, .color = MUTED, .anchorY = 0.5});
    Ref<Label> counter = label(sheet.panel, "", right, y, {.size = 12, .anchorX = 1, .anchorY = 0.5});
    auto tell = [counter](const std::string& text) {
        size_t length = engine::utf8::count(text);
        counter->text = std::to_string(length) + " / " + std::to_string(CAPTION_MAX);
        counter->fill = length > CAPTION_MAX ? color::bad : MUTED;
    };
    y += 14;
    rect(sheet.panel, left, y, width, BOX, FIELD, 10);
    Ref<engine::TextField> box =
        sheet.panel->add<engine::TextField>(width - 20, BOX - 14,
                                            engine::FieldOptions{.placeholder = "Write a caption...",
                                                                 .text = suggestion(composer, kind, check.target),
                                                                 .font = font::regular,
                                                                 .size = 15,
                                                                 .several = true});
    box->anchorX = box->anchorY = 0;
    box->x = left + 10;
    box->y = y + 7;
    box->onChanged = tell;
    tell(box->text());
    y += BOX + 20;

    Ref<Label> shuffle = label(sheet.panel, "Shuffle suggestion", left, y,
                               {.font = font::semi, .size = 13, .color = composer.accent, .anchorY = 0.5});
    kit::tapArea(
        sheet.panel, left - 8, y - 18, shuffle->width() + 16, 36,
        [composer, &kind, target = check.target, box, tell] {
            box->setText(suggestion(composer, kind, target, box->text()));
            tell(box->text());
        },
        shuffle);
    y += 30;
    kit::shrink(label(sheet.panel, cost(composer, kind, "energy", " - ") + about(" - ", kind, check.target), left,
                      y, {.size = 12, .color = MUTED, .anchorY = 0.5}),
                width, 8);

    kit::tapArea(
        sheet.panel, screen.left, HEAD - 22, cancel->width() + 2 * page::MARGIN, 44,
        [sheet, box] {
            box->blur();
            sheet.close();
        },
        cancel)
        ->name = "back";
    kit::onTap(post,
               [composer, &kind, box] { publish(composer, kind, std::string(engine::utf8::trim(box->text()))); });
}

} // namespace game::social2::view
