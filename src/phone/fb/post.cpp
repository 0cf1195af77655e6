// One post of the friends network on a page of its own, with what people say to it.
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/fb/app.h"
#include "ui/icons.h"

#include <algorithm>
#include <utility>

namespace game::fb {

using namespace game::ui;
using engine::WHITE;
using kit::label;
using kit::rect;
using look::MARGIN;
namespace font = theme::font;

namespace {
constexpr double BAR = 56, INDICATOR = 16;
}

void App::openPost(int64_t post, bool focus) {
    auto once = std::make_shared<bool>(focus);
    push([=, this](Group& layer) { return drawPostPage(layer, post, *once); });
}

bool App::drawPostPage(Group& layer, int64_t id, bool& focus) {
    auto post = store::post(db(), who(), id);
    if (!post) return false;
    theme::ScreenRect screen = theme::screen();
    double top = pageBar(layer, i18n::format("#'s post", nameOf(*post))), edge = bottom() - INDICATOR - BAR;

    // The bar to write in lies above the list, but the list's buttons lead to it.
    auto field = std::make_shared<Ref<engine::TextField>>();
    scroller(layer, top, edge, [&](Group& content, double width) {
        auto write = [field] {
            if (*field) (*field)->focus();
        };
        double y = drawPost(content, 0, width, *post, {.single = true, .onComment = write});
        y = look::hairline(content, y, width) + 10;
        std::vector<store::Comment> comments = store::comments(db(), who(), id);
        if (comments.empty()) return look::nothing(content, y, width, "No comments yet. Be the first to comment.");
        // Nobody answers before the post, nor before the answer above.
        int since = post->abs < now ? look::DAY : post->author ? look::hours(newest - post->id) : 0;
        int count = int(comments.size()), index = 0;
        for (const store::Comment& said : comments) {
            int hours = since - since * ++index / (count + 1);
            y = comment(content, y, width, said, look::age(said.abs, now, said.author ? hours : 0),
                        [=](const std::string& author) {
                            if (!*field) return;
                            (*field)->setText("@" + author + " ");
                            (*field)->focus();
                        });
        }
        return y;
    });

    rect(layer, screen.left, edge, screen.width, screen.fullBottom - edge, look::INK);
    rect(layer, screen.left, edge, screen.width, 1, look::DIVIDER);
    double middle = edge + BAR / 2, left = screen.left + MARGIN + 34 + 10, right = screen.right - MARGIN - 34;
    people::avatar(layer, screen.left + MARGIN + 17, middle, 34, faceOf(0, name));
    rect(layer, left, middle - 19, right - left, 38, look::PANEL, 19);
    *field = layer.add<engine::TextField>(
        right - left - 30, 38.0,
        engine::FieldOptions{
            .placeholder = "Write a comment...", .font = font::regular, .size = 15, .color = look::TEXT});
    (*field)->x = (left + right) / 2;
    (*field)->y = middle;
    auto send = [=, this] {
        if (!career::record(db(), who()).alive()) return toast("Too late for that.");
        if (!*field || !store::comment(db(), who(), id, (*field)->text())) return;
        (*field)->setText("");
        (*field)->blur();
        heights.erase(id);
        render();
    };
    (*field)->onSubmitted = send;
    Ref<Image> arrow = icons::draw(layer, "send", screen.right - MARGIN - 10, middle, 22, look::ACCENT);
    kit::tapArea(layer, right, edge, screen.right - right, BAR, send, arrow);
    if (std::exchange(focus, false)) (*field)->focus();
    return true;
}

double App::comment(Group& parent, double y, double width, const store::Comment& said, const std::string& age,
                    const std::function<void(const std::string& author)>& reply) {
    constexpr double FACE = 36, PAD = 12, LINE = 28;
    std::string author = said.author ? said.authorName : name;
    double left = MARGIN + FACE + 8, most = width - left - MARGIN - 2 * PAD;
    Ref<Circle> face = people::avatar(parent, MARGIN + FACE / 2, y + FACE / 2, FACE, faceOf(said.author, author));

    Ref<Rect> bubble = rect(parent, left, y, 0, 0, look::PANEL, 18);
    Ref<Label> who = label(parent, "", left + PAD, y + 8, {.font = font::semi, .size = 14, .color = look::TEXT});
    who->text = author;
    kit::shrink(who, most, 10, 0.5);
    Ref<Label> text = label(parent, "", left + PAD, y + 8 + who->height() + 1, {.size = 15, .color = look::TEXT});
    text->text = said.author ? i18n::tr(said.text) : said.text;
    if (text->width() > most) text->wrap = most;
    bubble->w = std::max(who->width(), text->width()) + 2 * PAD;
    bubble->h = who->height() + text->height() + 18;
    kit::onTap(face, [this, id = said.author] { openProfile(id); });
    kit::tapArea(
        parent, left, y, who->width() + 2 * PAD, who->height() + 8, [this, id = said.author] { openProfile(id); },
        who);
    y += bubble->h;

    bool liked = likedComments.contains(said.id);
    if (liked) look::emblem(parent, left + bubble->w - 8, y, 18, "like");
    double x = left + PAD, middle = y + LINE / 2;
    x += label(parent, age, x, middle, {.size = 13, .color = look::MUTED, .anchorY = 0.5})->width() + 18;
    auto word = [&](const char* text, Color color, kit::Handler onTap) {
        Ref<Label> word =
            label(parent, text, x, middle, {.font = font::semi, .size = 13, .color = color, .anchorY = 0.5});
        kit::tapArea(parent, x - 9, y, word->width() + 18, LINE + 4, std::move(onTap), word);
        x += word->width() + 18;
    };
    word("Like", liked ? look::ACCENT : look::MUTED, [=, this, id = said.id] {
        if (!likedComments.erase(id)) likedComments.insert(id);
        render();
    });
    word("Reply", look::MUTED, [=] { reply(author); });
    return y + LINE + 8;
}

} // namespace game::fb
