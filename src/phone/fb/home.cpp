// The feed of the friends network with its stories.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "phone/fb/app.h"
#include "phone/fb/model.h"
#include "phone/fb/texts.h"
#include "phone/social/shots.h"
#include "ui/icons.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace game::fb {

namespace shots = social::shots;

bool App::drawHome(Group& layer) {
    constexpr double BUTTON = 18, STEP = 44, COMPOSER = 60, FACE = 40, PILL = 38;
    theme::ScreenRect screen = theme::screen();
    double top = homeBack(layer, ""), middle = screen.top + 26, right = screen.right - MARGIN - BUTTON;
    for (auto& [icon, onTap] :
         {std::pair<const char*, kit::Handler>{"comment", [this] { toast("You have no new messages."); }},
          {"search", [this] { openSearch(); }},
          {"add", [this] { openCompose(); }}}) {
        Ref<Circle> ground = layer.add<Circle>(BUTTON);
        ground->x = right;
        ground->y = middle;
        ground->fill = look::PANEL;
        icons::draw(layer, icon, right, middle, 19, look::TEXT);
        kit::tapArea(layer, right - STEP / 2, screen.top, STEP, top - screen.top, onTap, ground);
        right -= STEP;
    }
    Ref<Label> mark = label(layer, "", screen.left + 52, middle,
                            {.font = font::black, .size = 30, .color = look::ACCENT, .anchorY = 0.5});
    mark->text = "fakebook";
    kit::shrink(mark, right + BUTTON - screen.left - 52, 16);

    std::vector<store::Post> posts = store::feed(db(), who());
    Ref<ScrollView> list = scroller(layer, top, tabBar(layer));
    Group& content = list->content();
    double width = list->width();

    people::avatar(content, MARGIN + FACE / 2, COMPOSER / 2, FACE, faceOf(0, name));
    double left = MARGIN + FACE + 10, end = width - MARGIN - 44;
    Ref<Rect> pill = rect(content, left, (COMPOSER - PILL) / 2, end - left, PILL, look::PANEL, PILL / 2);
    pill->stroke = engine::Stroke{.paint = look::LINE, .width = 1};
    label(content, "What's on your mind?", left + 16, COMPOSER / 2,
          {.size = 15, .color = look::TEXT, .anchorY = 0.5, .fit = end - left - 28});
    kit::onTap(pill, [this] { openCompose(); });
    Ref<Group> photo = content.add<Group>();
    photo->x = width - MARGIN - 14;
    photo->y = COMPOSER / 2;
    rect(photo, -14, -11, 28, 22, look::GREEN, 6);
    Ref<engine::Polygon> mountain =
        photo->add<engine::Polygon>(std::vector<engine::Point>{{-10, 7}, {-3, -3}, {1, 2}, {4, -1}, {10, 7}});
    mountain->fill = WHITE;
    Ref<Circle> sun = photo->add<Circle>(2);
    sun->x = 6;
    sun->y = -6;
    sun->fill = WHITE;
    kit::tapArea(
        content, end, 0, width - end, COMPOSER,
        [this] { photo::pick(pendingPhoto(who()), [this] { openCompose(); }); }, photo);
    double y = look::band(content, COMPOSER, width);
    y = look::band(content, stories(content, y, width), width);

    if (posts.empty()) {
        look::nothing(content, y, width, "Add friends to see their posts here.");
        return true;
    }
    std::erase_if(posts, [this](const store::Post& post) { return hidden.contains(post.id); });
    feed(*list, y, std::move(posts));
    return true;
}

double App::stories(Group& content, double y, double width) {
    constexpr double GAP = 8, TALL = 1.75, RADIUS = 14;
    double each = (width - 2 * MARGIN - 2 * GAP) / 3, height = std::floor(each * TALL), top = y + 10;
    auto card = [&](int place) {
        Ref<Group> card = content.add<Group>();
        card->x = MARGIN + place * (each + GAP);
        card->y = top;
        return card;
    };

    Ref<Group> create = card(0);
    Ref<Rect> ground = rect(create, 0, 0, each, height, look::RAISED, RADIUS);
    ground->stroke = engine::Stroke{.paint = look::DIVIDER, .width = 1};
    double cut = std::floor(height * 2 / 3);
    Ref<Rect> picture = rect(create, 0, 0, each, cut, WHITE);
    picture->corners = std::array<double, 4>{RADIUS, RADIUS, 0, 0};
    Paint own = photo::paint("ig" + std::to_string(who()) + ".jpg");
    picture->fill = own != Paint{} ? own : Paint(Gradient{{0.55, 0.4, 0.9}, {0.3, 0.2, 0.6}});
    if (own == Paint{} && !portrait.empty()) picture->fill = engine::PictureFill{.file = portrait};
    Ref<Circle> plus = create->add<Circle>(15);
    plus->x = each / 2;
    plus->y = cut;
    plus->fill = look::ACCENT;
    plus->stroke = engine::Stroke{.paint = WHITE, .width = 2};
    icons::draw(create, "add", each / 2, cut, 16);
    kit::shrink(label(create, "Create story", each / 2, (height + cut + 15) / 2,
                      {.font = font::semi, .size = 13, .color = look::TEXT, .centred = true}),
                each - 10, 8, 0.5);
    kit::onTap(create, [this] { openCompose(); });

    storyAuthors = store::stories(db(), who());
    for (int place = 1; place <= 2; place++) {
        size_t index = 2 * storyPage + size_t(place) - 1;
        if (index >= storyAuthors.size()) break;
        const store::Story& story = storyAuthors[index];
        auto post = store::post(db(), who(), story.id);
        std::string author = post ? post->authorName : "";
        Ref<Group> tile = card(place);
        rect(tile, 0, 0, each, height, WHITE, RADIUS)->fill = look::tone(story.author % 8 + 1);
        shots::Shot shot = shots::find(texts::PHOTO_SHOTS, post ? post->text : "");
        if (shot.place)
            shots::framed(tile, each / 2, height / 2 - 8, each - 16, shot, story.id, look::tone(post->tone));
        else
            icons::draw(tile, model::PHOTO_ICONS[story.id % 8], each / 2, height / 2, 40, WHITE.withAlpha(0.7));
        people::Avatar face = faceOf(story.author, author);
        face.ring = look::ACCENT;
        people::avatar(tile, 24, 24, 28, face);
        Ref<Label> name =
            label(tile, "", 10, height - 10, {.font = font::semi, .size = 13, .width = each - 20, .anchorY = 1});
        name->text = author;
        // No name is broken within a word.
        double longest = 1;
        for (auto word : std::views::split(author, ' '))
            longest = std::max(longest, engine::measure(std::string(word.begin(), word.end()),
                                                        {.font = name->font, .size = name->size})
                                            .width);
        if (longest > each - 20) name->size = std::floor(2 * name->size * (each - 21) / longest) / 2;
        kit::onTap(tile, [=, this] { drawStory(index); });
    }
    if (storyAuthors.size() > 2 * storyPage + 2 || storyPage > 0) {
        Ref<Group> next = content.add<Group>();
        next->x = width - MARGIN - 6;
        next->y = top + height / 2;
        Ref<Circle> disc = next->add<Circle>(16);
        disc->fill = look::RAISED;
        disc->stroke = engine::Stroke{.paint = look::LINE, .width = 1};
        kit::chevron(next, 0, 0, look::TEXT, 1.5);
        kit::tapArea(
            content, next->x - 22, next->y - 24, 44, 48,
            [this] {
                size_t count = std::max<size_t>(1, (storyAuthors.size() + 1) / 2);
                storyPage = (storyPage + 1) % count;
                render();
            },
            next);
    }
    return top + height + 10;
}

void App::drawStory(size_t index) {
    people::stories(view(), {.count = storyAuthors.size(),
                             .first = index,
                             .slide =
                                 [this](size_t i) {
                                     const store::Story& story = storyAuthors[i];
                                     store::Post post = store::post(db(), who(), story.id).value_or(store::Post{});
                                     Gradient tone = look::tone(story.author % 8 + 1);
                                     people::Draw scene;
                                     if (shots::Shot shot = shots::find(texts::PHOTO_SHOTS, post.text); shot.place)
                                         scene = [=](Group& slide, double x, double y, double size) {
                                             shots::framed(slide, x, y, size, shot, story.id,
                                                           look::tone(post.tone));
                                         };
                                     return people::Slide{.ground = tone,
                                                          .avatar = faceOf(story.author, post.authorName),
                                                          .author = post.authorName,
                                                          .icon = model::PHOTO_ICONS[story.id % 8],
                                                          .text = i18n::tr(post.text),
                                                          .foot = age(post),
                                                          .scene = scene};
                                 },
                             .milliseconds = 4500});
}

} // namespace game::fb
